import { Injectable } from '@angular/core';
import { path } from '@app/core/address';
import { BackEnd, bases } from '@app/core/back-end';
import type { DirectorInviteAnswer, DirectorInviteRequest, FundingApplication, PartnerListAnswer } from '@app/records/directors';

const { baseurl, social_network_base_url } = bases;

/** The directors of a business (in every country, not only Malaysia) and its application with the external lender. */
@Injectable({ providedIn: 'root' })
export class MalaysiaService extends BackEnd {
  readonly getPartnersList = (orgId: string) => this.get<PartnerListAnswer>(baseurl, path`/onboard-business-users/list/${orgId}`);
  readonly inviteDirectors = (body: DirectorInviteRequest) =>
    this.post<DirectorInviteAnswer>(baseurl, '/onboard-business-users/invite', body);
  readonly removePartner = (id: string) => this.delete<unknown>(baseurl, path`/onboard-business-users/${id}`);
  readonly getFundingSocieties = () => this.get<FundingApplication>(social_network_base_url, '/funding-societies');
}
