import { Component, input } from '@angular/core';
import { Validators } from '@angular/forms';
import { EMPTY, forkJoin, map, type Observable, of } from 'rxjs';
import { businessPage } from '@app/core/address';
import type { CountryPortSelection } from '@app/common/country-single/country-single.page';
import { PortsByMode, portTag } from '@app/common/ports-by-mode';
import { fullDay } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { amountText } from '@app/core/money';
import { aboveZero } from '@app/core/not-blank';
import { firstPicture } from '@app/core/pictures';
import { atMost } from '@app/core/plain-text';
import { isOwn } from '@app/core/session';
import { storage } from '@app/core/storage';
import { priceIn, totalOf } from '@app/core/units';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import type { Country, Currency, Port, Unit } from '@app/records/lists';
import type { ProposalCreateBody, RequirementRecord, SalesDocumentRecord } from '@app/records/market';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { isTooLarge, MAX_TEXT_LENGTH, TradeForm } from '../trade-form';
import { proposalDraft } from './proposal-draft';
import { BaseModule } from '@app/ui/base.module';
import { FormModule } from '@app/ui/form.module';
import { RequirementTermsComponent } from '../requirement-terms.component';
import { TileComponent } from '@app/ui/tile.component';

const PAGE = 'Send Proposal Page';

/**
 * Sends a proposal for another business's demand, or a quotation for an enquiry (`enquiry_id`) about the user's own offer.
 * Closes with `{ sended_proposal: true }` once it was sent.
 */
@Component({
  selector: 'app-send-proposal-create',
  imports: [BaseModule, FormModule, RequirementTermsComponent, TileComponent],
  templateUrl: './send-proposal-create.page.html',
})
export class SendProposalCreatePage extends TradeForm {
  readonly id = input<string>();
  /** When the demand was posted. `RequirementActions` passes it, but it isn't needed here. */
  readonly createdBefore = input<string>();
  /** Called if the user had already closed the form when the proposal was sent. */
  readonly sentLate = input<() => void>();
  readonly enquiry_id = input<string>();

  readonly name = 'Send Proposal Form Page';
  get heading(): string {
    return this.enquiry_id() ? 'send-quotation' : 'send-proposal';
  }
  readonly exit = new PageExit({ fallbackKey: 'RequirementsListPage' });
  readonly form = this.fb.group({
    estimated_price: [null as number | null, [Validators.required, aboveZero]],
    currency: [null as Currency | null],
    rate_unit_id: [null as Unit | null, Validators.required],
    quantity: [null as number | null, [Validators.required, Validators.min(1)]],
    unit: [null as Unit | null, Validators.required],
    item_description: ['', atMost(MAX_TEXT_LENGTH)],
    location_of_supply: [null as Country | null, Validators.required],
    source_country: [null as Country | null],
    source_port: [null as Port | null],
    mode_of_shipment: ['', Validators.required],
    inco_term: ['', Validators.required],
    delivery_date: [null as string | null],
    proposal_valid_date: [null as string | null, Validators.required],
    terms_and_cond: ['', [Validators.required, atMost(MAX_TEXT_LENGTH)]],
  });

  protected override readonly ports = new PortsByMode([this.form.controls.source_port]);

  /** What the buyer wants: the requirement, or an enquiry in the same shape. */
  readonly requirementDetail = new LoadedRecord(() => this.load(), { once: true });
  readonly isTooLarge = isTooLarge;

  private load(): Observable<RequirementRecord> {
    const id = this.id();
    const enquiry_id = this.enquiry_id();
    if (!id) return EMPTY;
    this.incotermList.restart();
    this.modeOfShipList.restart();
    return forkJoin({
      requirement: this.requirements.getRequirementDetail(id),
      enquiry: enquiry_id ? this.requirements.getInquiryQuotation(enquiry_id) : of(undefined),
      enquiryDetail: enquiry_id ? this.requirements.getRequirementDetailSell(enquiry_id) : of(undefined),
      last: this.lastSent(answer => answer.document_type_name === 'SN-Estimation' && isOwn(answer)),
    }).pipe(
      map(({ requirement, enquiry, enquiryDetail, last }) => {
        const wanted = enquiry ? demandFromEnquiry(requirement.data, { ...enquiryDetail?.data, ...enquiry }) : requirement.data;
        this.prefill(wanted, last);
        if (enquiry_id) this.form.patchValue({ estimated_price: priceFor(wanted, requirement.data) });
        this.restore(proposalDraft(id, enquiry_id && wanted.organization_id?._id));
        return wanted;
      }),
    );
  }

  /** Fills in what the buyer wants, with the same currency and units. What the buyer leaves out comes from the last proposal. */
  private prefill(wanted: RequirementRecord, last?: SalesDocumentRecord): void {
    const { quantity, unit, items, currency, source_of_supply, expected_delivery_date } = wanted;
    const rateUnit = items?.[0]?.rate_unit_id ?? unit;
    // If the buyer names several countries, the goods mostly come from the seller's own.
    const own = storage.record('organization')?.organization_country;
    const origin = source_of_supply?.find(country => country._id === own?._id) ?? source_of_supply?.[0] ?? own;
    const mode = wanted.mode_of_shipment ?? last?.mode_of_shipment;
    const isSameRoute =
      last?.location_of_supply?._id === origin?._id && portTag(last?.mode_of_shipment?.category_name) === portTag(mode?.category_name);
    this.form.patchValue({
      currency: currency ?? storage.record('defaultCurrency') ?? null,
      quantity: quantity ?? null,
      unit: unit ?? rateUnit ?? null,
      rate_unit_id: rateUnit ?? null,
      delivery_date: this.enquiry_id() ? (expected_delivery_date ?? null) : null,
      location_of_supply: origin ?? null,
      source_port: (isSameRoute && last?.source_port) || null,
      mode_of_shipment: mode?._id ?? '',
      inco_term: (wanted.incoterms ?? last?.inco_term)?._id ?? '',
      item_description: wanted.description ?? '',
      terms_and_cond: wanted.payment_terms || (last?.terms_and_cond ?? ''),
    });
  }
  restart(): void {
    this.discardDraft();
    this.requirementDetail.restart();
  }

  // What the page shows of the requirement

  get picture(): string | undefined {
    return firstPicture(this.requirementDetail.value()?.media);
  }
  /** The buyer's wish, shown below the field if the user has chosen something else. */
  get incotermHint(): string | null {
    const { _id, category_name: term } = this.requirementDetail.value()?.incoterms ?? {};
    return term && _id !== this.form.value.inco_term ? translate('buyer-asks-for', { term }) : null;
  }
  get deliveryDateHint(): string | null {
    const term = fullDay(this.requirementDetail.value()?.expected_delivery_date);
    return term && term !== fullDay(this.form.value.delivery_date) ? translate('buyer-asks-for', { term }) : null;
  }

  /** The total, so that the user notices a wrong number or unit before sending. */
  get total(): string | null {
    const { estimated_price: price, rate_unit_id, quantity, unit, currency } = this.form.getRawValue();
    if (!price || !quantity || !unit || !rate_unit_id) return null;
    const code = currency?.currency_code;
    const total = totalOf({ quantity, unit: unit.unit_code, price, per: rate_unit_id.unit_code, currency: code });
    if (total === undefined) return translate('units-differ', { unit: unit.unit_code, per: rate_unit_id.unit_code });
    return `${translate('you-get')} ${code ?? ''} ${amountText(total, code)}`;
  }

  // Where the goods come from

  /** Picks the country of origin and its port. The picker asks for a port only with the type "destination_country". */
  async showCountry(type = 'destination_country'): Promise<void> {
    const modeOfShip = this.modeName(this.form.value.mode_of_shipment);
    const inputs = { requirement_type: 'Buy', type, sourcePage: 'OrderCreate', modeOfShip };
    const chosen = await this.overlays.modal<CountryPortSelection>('CountrySinglePage', inputs);
    if (!chosen) return;
    const { location_of_supply, source_country, source_port } = this.form.controls;
    this.setPicked(location_of_supply, chosen.country);
    this.setPicked(source_country, chosen.country);
    this.setPicked(source_port, chosen.portList);
  }
  async sourcePort(): Promise<void> {
    const { location_of_supply, source_port, mode_of_shipment } = this.form.controls;
    if (!location_of_supply.value) return this.showCountry();
    const port = await this.pickPort('Port Of Source', [location_of_supply.value], this.modeName(mode_of_shipment.value));
    if (port) this.setPicked(source_port, port);
  }

  // Sending

  async createProposal(): Promise<void> {
    const id = this.id();
    if (this.saving.isBusy() || !id) return;
    const { quantity, item_description, source_port } = this.form.getRawValue();
    if (this.form.invalid) return this.showValidationError('Kindly fill all mandatory fields');
    if (isTooLarge(quantity)) return this.showValidationError('Quantity is too large ');
    if (!source_port) return this.showValidationError('Select Source Country and Port');
    if (!item_description) return this.showValidationError('Kindly Fill Quality Parameters ');

    const sent = await this.send(this.waiting.send(this.requirements.createProposal(this.body(id))));
    if (!sent) return;
    this._aws.triggerTraderEvent(TraderEventType.Post_proposal, { sourcePage: PAGE });
    if (sent.isFormClosed) this.sentLate()?.();
    else {
      await this.exit.done({ sended_proposal: true, ...(this.enquiry_id() ? { quotation_id: sent.answer?._id } : {}) });
      if (!this.enquiry_id()) void this.nav.navigateForward(`/${routingURL.MyProposalListPage}`);
    }
    void this.util.presentToast(translate('Proposal created successfully!'));
  }

  private body(sn_requirement_id: string): ProposalCreateBody {
    const form = this.form.getRawValue();
    return {
      estimated_price: form.estimated_price!,
      sn_requirement_id,
      enquiry_id: this.enquiry_id(),
      quantity: form.quantity!,
      item_description: form.item_description,
      unit: form.unit?._id,
      location_of_supply: form.location_of_supply?._id,
      terms_and_cond: form.terms_and_cond,
      delivery_date: form.delivery_date,
      currency: form.currency?._id ?? null,
      inco_term: form.inco_term,
      source_port: form.source_port?._id,
      rate_unit_id: form.rate_unit_id?._id,
      mode_of_shipment: form.mode_of_shipment,
      proposal_valid_date: form.proposal_valid_date!,
      source_country: form.source_country?._id,
    };
  }

  /** Opens the buyer's page. The input is restored when the user opens the form again. */
  async profileDetail(id?: string): Promise<void> {
    if (!id) return;
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_business_profile, { sourcePage: PAGE });
    await this.exit.leave({ sended_proposal: false });
    const name = this.requirementDetail.value()?.organization_id?.organization_name;
    void this.nav.navigateForward(businessPage(id, name));
  }
}

/** The price of the user's own offer, converted to the unit of an enquiry about it. Null if the currencies differ. */
function priceFor(enquiry: RequirementRecord, offer: RequirementRecord): number | null {
  const [per, other] = [offer, enquiry].map(({ items, unit }) => (items?.[0]?.rate_unit_id ?? unit)?.unit_code);
  if (!offer.tgt_price || offer.currency?._id !== enquiry.currency?._id) return null;
  return priceIn(offer.tgt_price, per, other) ?? null;
}

/** Converts an enquiry about the user's own offer to the shape of a demand, so that the form can treat both alike. */
function demandFromEnquiry(offer: RequirementRecord, enquiry: Partial<SalesDocumentRecord>): RequirementRecord {
  const { items, organization_id, org_detail, currency = offer.currency, expected_price, delivery_date, destination_port } = enquiry;
  const { quantity, unit_id: unit, rate_unit_id = unit } = items?.[0] ?? {};
  return {
    ...offer,
    requirement_type: 'Buy',
    organization_id,
    org_detail,
    currency,
    quantity,
    unit: unit ?? offer.unit,
    items: [{ rate_unit_id: rate_unit_id ?? offer.unit }],
    tgt_price: expected_price,
    incoterms: enquiry.inco_term,
    description: items?.[0]?.item_description,
    payment_terms: enquiry.terms_and_cond,
    expected_delivery_date: delivery_date,
    destination_of_supply: [],
    port_of_destination: destination_port ? [destination_port] : [],
  };
}
