import { Component, computed, input } from '@angular/core';
import { Validators } from '@angular/forms';
import { concat, find, forkJoin, map, of, tap } from 'rxjs';
import { businessPage } from '@app/core/address';
import type { CountryPortSelection } from '@app/common/country-single/country-single.page';
import { portTag } from '@app/common/ports-by-mode';
import { Draft } from '@app/core/draft';
import { LoadedRecord } from '@app/core/loaded-record';
import { countryOfPort } from '@app/core/names';
import { orElse } from '@app/core/pending-request';
import { firstPicture } from '@app/core/pictures';
import { atMost } from '@app/core/plain-text';
import { storage } from '@app/core/storage';
import { toUploaded, Uploads } from '@app/core/uploads';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import { fileName } from '@app/device/files';
import type { Country, Currency, Port, Unit } from '@app/records/lists';
import type { EnquiryCreateBody, ItemRecord, RequirementRecord, SalesDocumentRecord } from '@app/records/market';
import type { ProfileRef } from '@app/records/people';
import { currencyIdFinder } from '@app/services/rates.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { FormModule } from '@app/ui/form.module';
import { TileComponent } from '@app/ui/tile.component';
import { RequirementTermsComponent } from '../requirement-terms.component';
import { dayUnlessPast } from '../send-proposal-create/proposal-draft';
import { isTooLarge, MAX_TEXT_LENGTH, TradeForm } from '../trade-form';

/** The product that the enquiry is about, with the fields that the opening page has. */
type EnquiredProduct = Pick<ItemRecord, '_id' | 'item_type' | 'item_sales_info' | 'media'> & {
  item_name?: string;
  manufacturing_location?: Country[] | null;
  product_price?: number | null;
};
interface Seller {
  organization_id?: { organization_name?: string; organization_country?: Country; _id?: Partial<ProfileRef> };
}

/** The records from which the form is filled in. */
interface PrefillSources {
  offer?: RequirementRecord;
  last?: SalesDocumentRecord;
}

/**
 * Sends an enquiry to a seller, about an offer (`id`, a requirement) or about a product (`productValue`).
 * Closes with `{ sended_inquiry: true }` once the enquiry was sent.
 */
@Component({
  selector: 'app-send-enquiry',
  imports: [BaseModule, FormModule, RequirementTermsComponent, TileComponent],
  templateUrl: './send-enquiry.page.html',
})
export class SendEnquiryPage extends TradeForm {
  readonly id = input<string>();
  /** When the offer was posted. `RequirementActions` passes it, but it isn't needed here. */
  readonly createdBefore = input<string>();
  /** Called if the user had already closed the form when the enquiry was sent. */
  readonly sentLate = input<() => void>();
  readonly productValue = input<EnquiredProduct>();
  readonly productDetails = input<Seller>();
  readonly productOraganizationId = input<string>();
  readonly enquiryType = input<string>();

  readonly name = 'Send Enquiry Form Page';
  get heading(): string {
    return 'send-enquiry';
  }
  readonly exit = new PageExit({ fallbackKey: 'RequirementsListPage' });
  readonly form = this.fb.group({
    quantity: [null as number | null, Validators.required],
    unit: [null as Unit | null, Validators.required],
    item_description: ['', [Validators.required, atMost(MAX_TEXT_LENGTH)]],
    expected_price: [null as number | null],
    currency: [null as Currency | null],
    rate_unit: [null as Unit | null],
    destination_of_supply: [null as Country | null],
    port_of_destination: [null as Port | null, Validators.required],
    delivery_date: [null as string | null, Validators.required],
    inco_term: ['', Validators.required],
    enquiry_valid_date: [null as string | null, Validators.required],
    terms_and_cond: ['', [Validators.required, atMost(MAX_TEXT_LENGTH)]],
  });
  override readonly uploads = new Uploads(file => this.web.fileUpload(file));
  private readonly currencyId = currencyIdFinder();

  readonly sources = new LoadedRecord<PrefillSources>(
    () => {
      this.incotermList.restart();
      const id = this.id();
      const aboutProduct = orElse(this.requirements.myEnquiryList({ skip: 0, limit: 1 }), undefined).pipe(
        map(sent => sent?.my_inquiry?.[0]),
      );
      const aboutOffer = this.lastSent(answer => !!answer.destination_port);
      return forkJoin({
        offer: id ? this.requirements.getRequirementDetail(id).pipe(map(({ data }) => data)) : of(undefined),
        last: (id ? concat(aboutOffer, aboutProduct) : concat(aboutProduct, aboutOffer)).pipe(find(answer => !!answer)),
      }).pipe(tap(start => this.prefill(start)));
    },
    { once: true },
  );
  readonly requirementDetail = computed(() => this.sources.value()?.offer);
  readonly isTooLarge = isTooLarge;

  /** Fills in the terms of the offer, with its currency and units. What the offer leaves out comes from the last enquiry. */
  private prefill({ offer, last }: PrefillSources): void {
    const product = this.productValue();
    const { quantity, items, incoterms, payment_terms, destination_of_supply, port_of_destination } = offer ?? {};
    // If the seller names several countries, the goods mostly go to the buyer's own.
    const own = storage.record('organization')?.organization_country;
    const destination = destination_of_supply?.find(({ _id }) => _id === own?._id) ?? destination_of_supply?.[0] ?? own;
    // Some services don't say in which country a port is. Then only a single port is certain.
    const [onlyPort, otherPort] = port_of_destination ?? [];
    const port = port_of_destination?.find(({ country }) => country === destination?._id) ?? (otherPort ? undefined : onlyPort);
    const usualPort =
      destination?._id === own?._id && portTag(offer?.mode_of_shipment?.category_name) === 'SEA' ? last?.destination_port : undefined;
    const { unit, currency } = offer ?? product?.item_sales_info ?? {};
    this.form.patchValue({
      quantity: quantity ?? null,
      unit: unit ?? null,
      currency: currency ?? storage.record('defaultCurrency') ?? null,
      rate_unit: items?.[0]?.rate_unit_id ?? unit ?? null,
      item_description: offer?.description ?? '',
      expected_price: product?.product_price ?? null,
      destination_of_supply: destination ?? null,
      port_of_destination: port ?? usualPort ?? null,
      inco_term: (incoterms ?? last?.inco_term)?._id ?? '',
      terms_and_cond: payment_terms || (last?.terms_and_cond ?? ''),
    });
    // The offer doesn't include a withdrawn enquiry, so that one comes from the list of sent enquiries.
    const lastForOffer = offer?.proposal ?? (offer && last?.source_id?._id === offer._id ? last : undefined);
    if (lastForOffer) this.applyLastEnquiry(lastForOffer);
    const about = [this.id(), product?._id, this.productOraganizationId()].filter(Boolean).join();
    if (about) this.restore(new Draft('SendEnquiryPage', about));
  }
  /** Fills in the last enquiry about the same offer, since users change an enquiry by withdrawing it and sending a new one. */
  private applyLastEnquiry(last: SalesDocumentRecord): void {
    const { quantity, unit_id, rate_unit_id = unit_id, item_description } = last.items?.[0] ?? {};
    this.form.patchValue({
      quantity,
      unit: unit_id,
      rate_unit: rate_unit_id,
      item_description,
      expected_price: last.expected_price,
      currency: last.currency,
      destination_of_supply: countryOfPort(last.destination_port, this.form.value.destination_of_supply),
      port_of_destination: last.destination_port,
      delivery_date: dayUnlessPast(last.delivery_date),
      inco_term: last.inco_term?._id,
      enquiry_valid_date: dayUnlessPast(last.enquiry_valid_date),
      terms_and_cond: last.terms_and_cond,
    });
    const files = (last.attachment ?? []).flatMap(toUploaded);
    this.uploads.restore(files.map(file => ({ ...file, name: fileName(file.mediaURL) })));
  }
  restart(): void {
    this.discardDraft();
    this.prefill(this.sources.value()!);
  }

  // The subject of the enquiry

  get title(): string | undefined {
    return this.requirementDetail()?.title ?? this.productValue()?.item_name;
  }
  get picture(): string | undefined {
    return firstPicture((this.requirementDetail() ?? this.productValue())?.media);
  }
  get seller(): { id?: string; name?: string } {
    const { organization_id, org_detail } = this.requirementDetail() ?? {};
    const seller = this.productDetails()?.organization_id;
    return { id: org_detail?._id ?? seller?._id?._id, name: organization_id?.organization_name ?? seller?.organization_name };
  }

  // Where the goods go

  /** The mode of shipment of the offer. Products have none. */
  private get modeOfShip(): string | undefined {
    return this.requirementDetail()?.mode_of_shipment?.category_name;
  }

  async countrySingle(type = 'destination_country'): Promise<void> {
    const inputs = { requirement_type: 'Buy', type, modeOfShip: this.modeOfShip };
    const chosen = await this.overlays.modal<CountryPortSelection>('CountrySinglePage', inputs);
    if (!chosen) return;
    this.setPicked(this.form.controls.destination_of_supply, chosen.country);
    this.setPicked(this.form.controls.port_of_destination, chosen.portList);
  }
  async portSingle(): Promise<void> {
    const { destination_of_supply, port_of_destination } = this.form.controls;
    const port = await this.pickPort('Port Of Destination', [destination_of_supply.value], this.modeOfShip);
    if (port) this.setPicked(port_of_destination, port);
  }

  // Sending

  async createEnquiry(): Promise<void> {
    if (this.saving.isBusy()) return;
    if (this.form.invalid) return this.showValidationError('Kindly fill all mandatory fields');
    if (isTooLarge(this.form.value.quantity)) return this.showValidationError('Quantity is too large ');
    if (!(await this.waitForUploads())) return;

    const sent = await this.send(this.waiting.send(this.requirements.addProductEnquiry(this.body())));
    if (!sent) return;
    if (sent.isFormClosed) {
      this.sentLate()?.();
      return void this.util.presentToast(translate('enquiry-sent'));
    }
    await this.exit.done({ sended_inquiry: true });
    // Opens the list with the new enquiry. Enquiries about products have their own list.
    void this.nav.navigateForward(`/${routingURL[this.id() ? 'MyProposalListPage' : 'MyEnquiryProductsListPage']}`);
  }

  private body(): EnquiryCreateBody {
    const form = this.form.getRawValue();
    const price = form.expected_price;
    const product = this.productValue();
    return {
      item_id: product?._id,
      item_description: form.item_description,
      terms_and_cond: form.terms_and_cond,
      quantity: form.quantity!,
      unit: form.unit?._id,
      rate_unit_id: (form.rate_unit ?? (price ? form.unit : null))?._id ?? null,
      location_of_supply: product?.manufacturing_location?.[0]?._id ?? null,
      delivery_date: form.delivery_date,
      inco_term: form.inco_term,
      destination_port: form.port_of_destination?._id,
      enquiry_valid_date: form.enquiry_valid_date!,
      ...(this.enquiryType() === 'product' ? { type: 'product', ref_org_id: this.productOraganizationId() } : {}),
      // Without these fields the enquiry would belong to no requirement, and its files and its price would be lost.
      sn_requirement_id: this.id(),
      attachment: this.uploads.sent.map(({ name, mediaURL, media_id }) => ({ name, mediaURL, media_id, type: 'attachment' })),
      ...(price ? { expected_price: price, currency: this.currencyId(form.currency) } : {}),
    };
  }

  dismiss(): void {
    void this.exit.leave({ sended_inquiry: false });
  }
  /** Opens the seller's page. The input is restored when the user opens the form again. */
  async profileDetail(id?: string, name?: string): Promise<void> {
    if (!id) return;
    await this.exit.leave({ sended_inquiry: false });
    void this.nav.navigateForward(businessPage(id, name));
  }
}
