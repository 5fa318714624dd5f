import { inject, signal } from '@angular/core';
import { finalize, map, type Observable, of, switchMap } from 'rxjs';
import { fillIn } from '@app/core/fill-in';
import { LatestRequest } from '@app/core/latest-request';
import { countryOfPort } from '@app/core/names';
import { orElse } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import type { SalesDocumentRecord } from '@app/records/market';
import type { Profile } from '@app/records/people';
import { WebService } from '@app/services/web.service';
import type { OmsCounterpartyRecord } from '../oms-business-list/counterparty';
import { partnerFields, proposalFields } from './order-body';
import type { OrderForm } from './order-form';
import type { OrderGuarantee } from './order-guarantee';

/** The other side of a new order, and the proposal on which both have agreed. */
export class OrderPartner {
  private readonly web = inject(WebService);

  readonly record = signal<OmsCounterpartyRecord | undefined>(undefined);
  /** Why the proposal didn't load. Without it, the other business and the agreed terms are unknown. */
  readonly failure = signal<unknown>(undefined);
  /** The agreed terms are still loading. The form waits, because they fill it in. */
  readonly isLoading = signal(false);
  private readonly loading = new LatestRequest();

  constructor(
    private readonly form: OrderForm,
    private readonly guarantee: OrderGuarantee,
  ) {}

  setPartner(partner: OmsCounterpartyRecord): void {
    this.record.set(partner);
    this.form.importer_or_exporter_details.patchValue(partnerFields(partner));
  }
  load(proposal: Observable<SalesDocumentRecord>): void {
    this.failure.set(undefined);
    this.isLoading.set(true);
    const known = proposal.pipe(
      switchMap(answer => {
        this.applyProposal(answer);
        const id = (answer.org_detail ?? answer.organization_id?.org_detail)?._id;
        const profile = id ? orElse(this.web.getProfileDetail(id), undefined) : of(undefined);
        return profile.pipe(map(found => this.setProposalOwner(answer, found?.data)));
      }),
      finalize(() => this.isLoading.set(false)),
    );
    this.loading.latest = known.subscribe({ error: (failure: unknown) => this.failure.set(failure) });
  }
  private setProposalOwner({ organization_id: o, org_detail }: SalesDocumentRecord, profile?: Profile): void {
    if (!o) return;
    const { _id, organization_name, organization_country, organization_phone_number } = o;
    const { _id: profileId, system_user_id, organization_id } = profile ?? {};
    this.setPartner({
      _id: profileId,
      system_user_id,
      business_name: org_detail?.business_name ?? organization_name,
      organization_id: { organization_country, organization_phone_number, ...organization_id, _id },
    });
    if (profile) this.guarantee.setBuyerProfile(profile);
  }
  /** Fills in the values of the proposal, unless the user has already typed something. */
  applyProposal(proposal: SalesDocumentRecord): void {
    if (this.form.isRestored() || this.form.isTouched) return;
    const { currency, lines, terms, shipping, destination_of_country: from, destination_of_arrival: to } = proposalFields(proposal);
    if (currency) {
      this.form.order_details.controls.currency.setValue(currency);
      this.form.isCurrencyAgreed = true;
    }
    this.form.setLines(lines);
    fillIn(this.form.order_details, terms);
    fillIn(this.form.shipping_details, shipping);
    if (shipping.port_of_destination) this.form.destination_of_country.set(from);
    const [port] = shipping.port_of_arrival ?? [];
    // An enquiry names only the port, which is mostly in the buyer's own country.
    const home = countryOfPort(port, storage.record('organization')?.organization_country);
    if (port) this.form.destination_of_arrival.set(to.length || !home ? to : [home]);
  }
}
