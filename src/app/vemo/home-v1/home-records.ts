import { Injectable } from '@angular/core';
import { INDIA, MALAYSIA } from '@app/core/ids';
import { storage } from '@app/core/storage';
import type { BucketDetails, Organization, Profile, User } from '@app/records/people';

/** What all parts of the home know of the user and their business. These are copies: a part that needs the newest reads again. */
@Injectable()
export class HomeRecords {
  token = '';
  snOrgProfile?: Profile;
  organization?: Organization;
  user_cred?: User;
  systemUserId = '';
  BucketDetails?: BucketDetails;

  read(): void {
    this.token = storage.text('accessToken');
    this.snOrgProfile = storage.record('sn-org-profile');
    this.organization = storage.record('organization');
    this.user_cred = storage.record('user_cred');
    this.systemUserId = storage.text('systemUserId');
    this.BucketDetails = storage.record('BucketDetails');
  }

  get isIndia(): boolean {
    return this.organization?.organization_country?._id === INDIA;
  }
  get isMalaysia(): boolean {
    return this.organization?.organization_country?._id === MALAYSIA;
  }
}
