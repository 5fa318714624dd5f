import { inject } from '@angular/core';
import { finalize, type Observable, type Subscription } from 'rxjs';
import type { SalesDocumentRecord } from '@app/records/market';
import { WebService } from '@app/services/web.service';
import type { OmsCounterpartyRecord } from '../oms-business-list/counterparty';
import { partnerFields, proposalFields } from './order-body';
import type { OrderForm } from './order-form';
import type { OrderGuarantee } from './order-guarantee';

/** The other side of a new order, and the proposal on which both have agreed. They fill what its user hasn't filled yet. */
export class OrderPartner {
  private readonly web = inject(WebService);

  /** What is known of it so far. */
  record?: OmsCounterpartyRecord;
  /** Why the proposal didn't load. Without it nobody knows whom the order is for, nor what was agreed. */
  failure?: unknown;
  /** What was agreed fills the form, so nothing is typed before it is there. */
  isAwaited = false;
  private proposal?: Subscription;
  private profile?: Subscription;

  constructor(
    private readonly form: OrderForm,
    private readonly guarantee: OrderGuarantee,
  ) {}

  leave(): void {
    this.proposal?.unsubscribe();
    this.profile?.unsubscribe();
  }
  load(proposal: Observable<SalesDocumentRecord>): void {
    this.proposal?.unsubscribe();
    this.failure = undefined;
    this.isAwaited = !this.form.isRestored;
    this.proposal = proposal.pipe(finalize(() => (this.isAwaited = false))).subscribe({
      next: answer => this.take(answer),
      error: (failure: unknown) => (this.failure = failure),
    });
  }
  private take(proposal: SalesDocumentRecord): void {
    const { organization_id: o, org_detail } = proposal;
    if (o) {
      const { _id, organization_name, organization_country, organization_phone_number } = o;
      const business_name = org_detail?.business_name ?? organization_name;
      this.meet({ business_name, organization_id: { _id, organization_country, organization_phone_number } });
      this.profile?.unsubscribe();
      this.profile = this.web.getProfileDetail(_id).subscribe({
        next: ({ data }) => {
          const organization_id = { organization_phone_number, ...data.organization_id, _id };
          this.meet({ _id: data._id, system_user_id: data.system_user_id, business_name, organization_id });
          this.guarantee.isAssured(data);
        },
        error: () => undefined,
      });
    }
    // What was typed meanwhile stays.
    if (this.form.isRestored || this.form.isTouched) return;
    const { currency, lines, terms, shipping, ...places } = proposalFields(proposal);
    if (currency) {
      this.form.order_details.controls.currency.setValue(currency);
      this.form.isCurrencyAgreed = true;
    }
    this.form.setLines(lines);
    this.form.order_details.patchValue(terms);
    Object.assign(this.form, places);
    this.form.shipping_details.patchValue(shipping);
  }
  private meet(partner: OmsCounterpartyRecord): void {
    this.record = partner;
    if (!this.form.isRestored) this.form.fillPartner(partnerFields(partner));
  }
}
