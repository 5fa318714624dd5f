import { Component, computed, input } from '@angular/core';
import { Validators } from '@angular/forms';
import { forkJoin, map, of, tap } from 'rxjs';
import { businessPage } from '@app/core/address';
import type { CountryPortSelection } from '@app/common/country-single/country-single.page';
import { portTag } from '@app/common/ports-by-mode';
import { Draft } from '@app/core/draft';
import { Loaded } from '@app/core/loaded';
import { countryOfPort } from '@app/core/names';
import { orElse } from '@app/core/patience';
import { firstPicture } from '@app/core/pictures';
import { atMost } from '@app/core/plain-text';
import { storage } from '@app/core/storage';
import { asUploaded, Uploads } from '@app/core/uploads';
import { WayOut } from '@app/core/way-out';
import { translate } from '@app/core/words';
import { fileName } from '@app/device/files';
import type { Country, Currency, Port, Unit } from '@app/records/lists';
import type { EnquiryCreateBody, ItemRecord, RequirementRecord, SalesDocumentRecord } from '@app/records/market';
import type { ProfileRef } from '@app/records/people';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { FormModule } from '@app/ui/form.module';
import { TileComponent } from '@app/ui/tile.component';
import { RequirementTermsComponent } from '../requirement-terms.component';
import { ahead } from '../send-proposal-create/next-proposal';
import { isTooLarge, LONGEST, TradeForm } from '../trade-form';

/** The product that is asked for, as its opener knows it. */
type EnquiredProduct = Pick<ItemRecord, '_id' | 'item_type' | 'item_sales_info' | 'media'> & {
  item_name?: string;
  manufacturing_location?: Country[] | null;
  product_price?: number | null;
};
/** Who sells it. */
interface Seller {
  organization_id?: { organization_name?: string; organization_country?: Country; _id?: Partial<ProfileRef> };
}

/** What the form begins with. */
interface Start {
  offer?: RequirementRecord;
  last?: SalesDocumentRecord;
}

/**
 * Asks a business for its terms: for what it wants to sell (`id`, a requirement) or for a product (`productValue`).
 * Closes with `{ sended_inquiry: true }` once it was sent.
 */
@Component({
  selector: 'app-send-enquiry',
  imports: [BaseModule, FormModule, RequirementTermsComponent, TileComponent],
  templateUrl: './send-enquiry.page.html',
})
export class SendEnquiryPage extends TradeForm {
  readonly id = input<string>();
  readonly createdBefore = input<string>();
  /** Tells the opener of an answer that was sent although its user had closed the form by then. */
  readonly sentLate = input<() => void>();
  readonly productValue = input<EnquiredProduct>();
  readonly productDetails = input<Seller>();
  readonly productOraganizationId = input<string>();
  readonly enquiryType = input<string>();

  readonly name = 'Send Enquiry Form Page';
  get heading(): string {
    return 'send-enquiry';
  }
  readonly way = new WayOut({ home: 'RequirementsListPage' });
  readonly form = this.fb.group({
    quantity: [null as number | null, Validators.required],
    unit: [null as Unit | null, Validators.required],
    item_description: ['', [Validators.required, atMost(LONGEST)]],
    expected_price: [null as number | null],
    currency: [null as Currency | null],
    rate_unit: [null as Unit | null],
    destination_of_supply: [null as Country | null],
    port_of_destination: [null as Port | null, Validators.required],
    delivery_date: [null as string | null, Validators.required],
    inco_term: ['', Validators.required],
    enquiry_valid_date: [null as string | null, Validators.required],
    terms_and_cond: ['', [Validators.required, atMost(LONGEST)]],
  });
  /** The files that go with it. */
  override readonly uploads = new Uploads(file => this.web.fileUpload(file));

  readonly start = new Loaded<Start>(
    () => {
      this.incotermList.restart();
      const id = this.id();
      const lastAsked = this.requirements.myEnquiryList({ skip: 0, limit: 1 }).pipe(map(({ my_inquiry: [last] }) => last));
      return forkJoin({
        offer: id ? this.requirements.getRequirementDetail(id).pipe(map(({ data }) => data)) : of(undefined),
        last: id ? this.lastSent(answer => !!answer.destination_port) : orElse(lastAsked, undefined),
      }).pipe(tap(start => this.begin(start)));
    },
    { once: true },
  );
  readonly requirementDetail = computed(() => this.start.value()?.offer);
  readonly isTooLarge = isTooLarge;

  /** It begins with what is on offer, in the same currency and units; what nobody has named is as in the last enquiry. */
  private begin({ offer, last }: Start): void {
    const product = this.productValue();
    const { quantity, items, incoterms, payment_terms, destination_of_supply, port_of_destination } = offer ?? {};
    // Of several countries that the seller names, the buyer's own is where the goods mostly go.
    const own = storage.record('organization')?.organization_country;
    const destination = destination_of_supply?.find(({ _id }) => _id === own?._id) ?? destination_of_supply?.[0] ?? own;
    const port = port_of_destination?.find(({ country }) => country === destination?._id) ?? port_of_destination?.[0];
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
    // One that was withdrawn stands only among those that were sent.
    const asked = offer?.proposal ?? (offer && last?.source_id?._id === offer._id ? last : undefined);
    if (asked) this.takeOver(asked);
    const about = [this.id(), product?._id, this.productOraganizationId()].filter(Boolean).join();
    if (about) this.restore(new Draft('SendEnquiryPage', about));
  }
  /** The next enquiry about the same offer begins as the one before it, since that is the way to change it. */
  private takeOver({ items, destination_port, inco_term, delivery_date, enquiry_valid_date, ...asked }: SalesDocumentRecord): void {
    const { quantity, unit_id, rate_unit_id = unit_id, item_description } = items?.[0] ?? {};
    this.form.patchValue({
      quantity,
      unit: unit_id,
      rate_unit: rate_unit_id,
      item_description,
      expected_price: asked.expected_price,
      currency: asked.currency,
      destination_of_supply: countryOfPort(destination_port, this.form.value.destination_of_supply),
      port_of_destination: destination_port,
      delivery_date: ahead(delivery_date),
      inco_term: inco_term?._id,
      enquiry_valid_date: ahead(enquiry_valid_date),
      terms_and_cond: asked.terms_and_cond,
    });
    const files = (asked.attachment ?? []).flatMap(asUploaded);
    this.uploads.restore(files.map(file => ({ ...file, name: fileName(file.mediaURL) })));
  }
  restart(): void {
    this.forget();
    this.begin(this.start.value()!);
  }

  // What it is about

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

  /** How they are offered to go. Of a product nobody has said it. */
  private get modeOfShip(): string | undefined {
    return this.requirementDetail()?.mode_of_shipment?.category_name;
  }

  async countrySingle(type = 'destination_country'): Promise<void> {
    const inputs = { requirement_type: 'Buy', type, modeOfShip: this.modeOfShip };
    const chosen = await this.overlays.modal<CountryPortSelection>('CountrySinglePage', inputs);
    if (!chosen) return;
    this.take(this.form.controls.destination_of_supply, chosen.country);
    this.take(this.form.controls.port_of_destination, chosen.portList);
  }
  async portSingle(): Promise<void> {
    const { destination_of_supply, port_of_destination } = this.form.controls;
    const port = await this.pickPort('Port Of Destination', [destination_of_supply.value], this.modeOfShip);
    if (port) this.take(port_of_destination, port);
  }

  // Sending

  async createEnquiry(): Promise<void> {
    if (this.saving.isBusy()) return;
    if (this.form.invalid) return this.refuse('Kindly fill all mandatory fields');
    if (isTooLarge(this.form.value.quantity)) return this.refuse('Quantity is too large ');
    if (!(await this.filesAreThere())) return;

    const sent = await this.send(this.waiting.answer(this.requirements.addProductEnquiry(this.body())));
    if (!sent) return;
    if (sent.isGone) {
      this.sentLate()?.();
      return void this.util.presentToast(translate('enquiry-sent'));
    }
    await this.way.done({ sended_inquiry: true });
    // Where it shows: enquiries about products have a list of their own.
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
      // Without them the enquiry would belong to no requirement, and its files and price would be lost.
      sn_requirement_id: this.id(),
      attachment: this.uploads.sent.map(({ name, mediaURL, media_id }) => ({ name, mediaURL, media_id, type: 'attachment' })),
      ...(price ? { expected_price: price, currency: form.currency?._id } : {}),
    };
  }

  dismiss(): void {
    void this.way.out({ sended_inquiry: false });
  }
  /** The business page of the seller. What was typed is there again afterwards. */
  async profileDetail(id?: string, name?: string): Promise<void> {
    if (!id) return;
    await this.way.out({ sended_inquiry: false });
    void this.nav.navigateForward(businessPage(id, name));
  }
}
