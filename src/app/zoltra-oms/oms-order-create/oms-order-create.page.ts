import { Component, ElementRef, inject, Input, type OnDestroy, type OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type AbstractControl, FormBuilder, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { finalize, firstValueFrom, from, map, merge, type Observable, type Subscription, tap } from 'rxjs';
import type { CountryPortSelection } from '@app/common/country-single/country-single.page';
import { PortsByMode } from '@app/common/ports-by-mode';
import { Draft } from '@app/core/draft';
import { addIcons } from '@app/core/icons';
import { wordsOf } from '@app/core/marks';
import { sumsOf } from '@app/core/money';
import { notBlank } from '@app/core/not-blank';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { WayOut } from '@app/core/way-out';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { ConsentDocument } from '@app/records/app';
import type { CreditLine } from '@app/records/credit';
import type { Choice, City, Country, Currency, State } from '@app/records/lists';
import type { ItemRecord, SalesDocumentRecord } from '@app/records/market';
import type { OmsOrderBody, OrderLine } from '@app/records/orders';
import type { Profile } from '@app/records/people';
import { AwsEventService, type EventDetails, type EventReferences, NOBODY } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OtpService } from '@app/services/otp.service';
import { PgService } from '@app/services/pg.service';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { isRight, showFirstError } from '@app/ui/first-error';
import type { LaneEnd } from '@app/ui/lane.component';
import type { Change } from '@app/ui/select.component';
import addOutline from '@icons/add-outline.svg';
import closeOutline from '@icons/close-outline.svg';
import { guaranteeOf, isReady } from '../guarantee';
import type { OmsCounterpartyRecord } from '../oms-business-list/counterparty';
import { consentOn } from '../order-actions';
import { portsOf } from '../place-order/parties';
import { amountOf, orderForms } from './forms';

const PAGE = 'Oms Order Create';
const DAY = 864e5;

interface Typed {
  step: number;
  forms: unknown[];
  places: [Country?, Country?];
  isGuaranteed: boolean;
  /** What was there before the order was sent, when nobody heard what became of it. */
  known?: number[];
}

/** A new order with one business, in three steps. The code page that follows places it. */
@Component({
  selector: 'app-oms-order-create',
  standalone: false,
  templateUrl: './oms-order-create.page.html',
  styleUrl: './oms-order-create.page.scss',
})
export class OmsOrderCreatePage implements OnInit, OnDestroy {
  private readonly web = inject(WebService);
  private readonly requirements = inject(RequirementsService);
  private readonly pg = inject(PgService);
  private readonly otp = inject(OtpService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly way = new WayOut();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  @Input() orderType: 'buy' | 'sell' = 'buy';
  @Input() receivedUserData?: OmsCounterpartyRecord | '';
  @Input() sourcePage?: string;
  @Input() rfq_id?: string;
  @Input() proposal_id?: string;

  private readonly forms = orderForms(inject(FormBuilder));
  readonly importer_or_exporter_details = this.forms.importer_or_exporter_details;
  readonly order_details = this.forms.order_details;
  readonly shipping_details = this.forms.shipping_details;
  private readonly all = Object.values(this.forms);
  private readonly ports = new PortsByMode([
    this.shipping_details.controls.port_of_destination,
    this.shipping_details.controls.port_of_arrival,
  ]);

  /** The step that shows, from 0. */
  activeTab = 0;
  readonly steps = ['order-step-partner', 'order-step-order', 'order-step-shipping'].map(key => translate(key));
  readonly preferredCountries = ['IN', 'US', 'GB'];
  readonly minDate = new Date();
  readonly dueMinDate = new Date(Date.now() + DAY);
  readonly emailErrors = { email: translate('Kindly enter valid email'), pattern: translate('Kindly enter valid email') };

  readonly orderTypeList = new WholeList<Choice>(() => this.web.getOrderType());
  readonly modeOfShipList = new WholeList<Choice>(() => this.web.getModeOfShipment());
  readonly incotermList = new WholeList<Choice>(() => this.requirements.getIncoterm('incoterm'));
  readonly processDocumentatonValue = new WholeList<Choice>(() =>
    this.requirements.getIncoterm('shipment-required-documents').pipe(tap(documents => this.chooseAll(documents))),
  );
  /** Known by their codes, since that is what an order keeps. */
  readonly currencies = new WholeList<Currency>(() =>
    this.web.getCurrencyConvert().pipe(map(({ data }) => data.map(currency => ({ ...currency, _id: currency.currency_code })))),
  );
  readonly currencyCode = (currency: Currency) => currency.currency_code;
  destination_of_arrival: Country[] = [];
  destination_of_country: Country[] = [];

  pgData?: CreditLine;
  eSignStatus = '';
  eNachStatus = '';
  showPgUiEnable = false;
  paymentGuranteeToggleValue = false;
  toggleclicked = false;
  profileDetail?: Profile;
  paymentAssuredEnabled = false;
  private orderConsent?: ConsentDocument;
  private loanProduct?: string;
  private loanProductId?: number;

  disableSubmitBtn = false;
  readonly waiting = new Patience();
  hasDraft = false;
  private draft!: Draft<Typed>;
  /** The other side, once it is known. */
  private partner?: OmsCounterpartyRecord;
  private known?: number[];
  private readonly loading: Subscription[] = [];
  /** Each ends when its answer has come, or will never come. */
  private readonly asked: Promise<void>[] = [];

  constructor() {
    addIcons({ addOutline, closeOutline });
    merge(...this.all.map(form => form.valueChanges as Observable<unknown>))
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.keepDraft());
  }

  ngOnInit(): void {
    this.partner = this.receivedUserData || undefined;
    this.draft = new Draft<Typed>('OmsOrderCreatePage', [this.orderType, this.partner?.organization_id?._id ?? this.proposal_id].join(' '));
    for (const list of [this.orderTypeList, this.modeOfShipList, this.incotermList, this.processDocumentatonValue, this.currencies])
      list.restart();
    this.start();
    this.fetchPgDetails();
    this.read(this.web.getAnnexureType(), ({ value }) => (this.loanProduct = value.commerce));
  }
  ngOnDestroy(): void {
    for (const list of [this.orderTypeList, this.modeOfShipList, this.incotermList, this.processDocumentatonValue, this.currencies])
      list.stop();
    for (const loading of this.loading) loading.unsubscribe();
    this.waiting.leave();
  }
  ionViewWillEnter(): void {
    this.util.getStatusBar('#fff');
    this.util.getStatusBartextDark();
    const own = storage.record('sn-org-profile')?._id;
    if (own) this.read(this.web.getProfileDetail(own), ({ data }) => this.take({ profileDetail: data }));
    if (this.orderType === 'sell' && this.partner?._id) this.readPartner(this.partner._id);
    this.read(this.pg.fetchPgProductList(), ({ data }) => (this.loanProductId = data?.pgEnabledLoanProducts?.[0]?.id));
    this.read(this.web.getOrderConsentApi('order-consent'), ({ value }) => (this.orderConsent = value));
  }
  /** What the form can do without. */
  private read<T>(request: Observable<T>, next: (answer: T) => void): void {
    const ended = (resolve: () => void) => this.loading.push(request.pipe(finalize(resolve)).subscribe({ next, error: () => undefined }));
    this.asked.push(new Promise(ended));
  }

  private readPartner(id: string, next?: (profile: Profile) => void): void {
    this.read(this.web.getProfileDetail(id), ({ data }) => {
      if (this.orderType === 'sell') this.take({ paymentAssuredEnabled: !!data.payment_assured });
      next?.(data);
    });
  }
  get sub(): string {
    const name = this.importer_or_exporter_details.value.company_name || this.partner?.business_name;
    return name ? translate(this.orderType === 'buy' ? 'You buy from {name}' : 'You sell to {name}', { name }) : '';
  }
  get summary(): string {
    const [first, ...more] = this.selectedProduct.map(line => line.itemName);
    return more.length ? translate('{name} and {count} more', { name: first, count: more.length }) : (first ?? '');
  }
  get currency(): string {
    return this.order_details.value.currency ?? '';
  }
  /** The order's currency, with what it is worth in the business's own. */
  get currencyConvertList(): Currency | undefined {
    return this.currencies.rows.find(c => c.currency_code === this.currency);
  }

  // What the form begins with

  private start(): void {
    const kept = this.draft.read();
    if (kept) this.restore(kept);
    else {
      this.order_details.controls.currency.setValue(storage.record('defaultCurrency')?.currency_code ?? '');
      if (this.partner) this.fillPartner(this.partner);
    }
    if (this.proposal_id)
      this.read(this.requirements.getInquiry(this.proposal_id, this.orderType), proposal => this.fillFromProposal(proposal));
  }
  private fillPartner({ business_name, organization_id: o }: OmsCounterpartyRecord): void {
    const phone = o?.organization_phone_number;
    this.importer_or_exporter_details.patchValue({
      business_email: o?.organization_email?.email ?? '',
      company_name: business_name,
      phone_number: phone ? { number: phone.phone_number, countryCode: phone.country ?? '', dialCode: phone.ext ?? '' } : null,
      address_line_one: o?.organization_address_line1 ?? '',
      address_line_two: o?.organization_address_line2 ?? '',
      country: o?.organization_country ?? null,
      state: o?.organization_state ?? null,
      city: o?.organization_city ?? null,
      zip_code: o?.organization_pin_code ?? '',
      // The order goes to this business, whatever the field would say.
      isReadOnly: !!business_name,
    });
  }
  private fillFromProposal(proposal: SalesDocumentRecord): void {
    const { organization_id: o, org_detail, items, currency, terms_and_cond, mode_of_shipment, inco_term, delivery_date } = proposal;
    // What was typed meanwhile stays.
    const isUntouched = () => !this.hasDraft && !this.all.some(form => form.dirty);
    if (o) {
      const { _id, organization_name, organization_country, organization_phone_number } = o;
      const business_name = org_detail?.business_name ?? organization_name;
      this.partner = { business_name, organization_id: { _id, organization_country, organization_phone_number } };
      if (isUntouched()) this.fillPartner(this.partner);
      this.readPartner(_id, ({ _id: profile, system_user_id, organization_id }) => {
        this.partner = {
          _id: profile,
          system_user_id,
          business_name,
          organization_id: { organization_phone_number, ...organization_id, _id },
        };
        if (isUntouched()) this.fillPartner(this.partner);
      });
    }
    if (!isUntouched()) return;
    if (currency) this.order_details.controls.currency.setValue(currency.currency_code);
    const lines = (items ?? []).map(({ item_id = '', item_name = '', item_description, quantity, rate = 0, unit_id }): OrderLine => ({
      itemSourceId: item_id,
      itemSourceType: 'Product',
      itemName: item_name,
      itemDescription: item_description,
      quantity,
      unitName: unit_id?.unit_description,
      unitCode: unit_id?.unit_code ?? '',
      rate,
      amount: amountOf(quantity, rate),
      amountWithTax: 0,
    }));
    this.setLines(lines.filter(line => line.rate > 0));
    // Their answer may have marks, this form has none.
    this.order_details.patchValue({
      quality_description: wordsOf(items?.[0]?.item_description).trim(),
      payment_terms: wordsOf(terms_and_cond).trim(),
    });
    const isAhead = !!delivery_date && Date.parse(delivery_date) > Date.now();
    const { from, to } = portsOf(proposal);
    this.destination_of_country = from ? [proposal.source_country ?? proposal.location_of_supply ?? []].flat() : [];
    this.destination_of_arrival = to ? (proposal.requirement_data?.destination_of_supply?.slice(0, 1) ?? []) : [];
    this.shipping_details.patchValue({
      port_of_destination: from ? [from] : [],
      port_of_arrival: to ? [to] : [],
      mode_of_shipment: mode_of_shipment?._id ?? '',
      incoterms: inco_term?._id ?? '',
      expected_date_of_arrival: isAhead ? delivery_date : null,
    });
  }

  private keepDraft(): void {
    if (this.draft && this.all.some(form => form.dirty)) this.draft.keep(this.typed);
  }
  private get typed(): Typed {
    return {
      step: this.activeTab,
      forms: this.all.map(form => form.getRawValue() as unknown),
      places: [this.destination_of_country[0], this.destination_of_arrival[0]],
      isGuaranteed: this.paymentGuranteeToggleValue,
      known: this.known,
    };
  }
  private restore({ step, forms, places: [from, to], isGuaranteed, known }: Typed): void {
    this.known = known;
    this.all.forEach((form, i) => form.patchValue((forms[i] ?? {}) as object));
    this.destination_of_country = from ? [from] : [];
    this.destination_of_arrival = to ? [to] : [];
    this.activeTab = step;
    this.hasDraft = true;
    this.paymentGuranteeToggleValue = isGuaranteed;
    const { payment_due_date } = this.order_details.controls;
    if (Date.parse(payment_due_date.value ?? '') < Date.now()) payment_due_date.setValue(null);
    this.dueDateRule();
  }
  startAgain(): void {
    this.draft.drop();
    this.hasDraft = false;
    this.known = undefined;
    this.ports.forget();
    for (const form of this.all) form.reset();
    this.setLines([]);
    this.shipping_details.patchValue({ port_of_arrival: [], port_of_destination: [] });
    this.chooseAll();
    this.destination_of_country = this.destination_of_arrival = [];
    this.paymentGuranteeToggle(false);
    for (const form of this.all) form.markAsPristine();
    this.activeTab = 0;
    this.start();
  }

  // Step 1

  async countrySingle(): Promise<void> {
    const country = await this.overlays.modal<Country>('CountrySinglePage');
    if (country) this.change(this.importer_or_exporter_details, { country, state: null, city: null });
  }
  async stateSingle(): Promise<void> {
    const countryId = this.importer_or_exporter_details.value.country?._id;
    if (!countryId) return void this.util.presentToast(translate('Please Select Country First'));
    const state = await this.overlays.modal<State>('StateListPage', { countryId });
    this.change(this.importer_or_exporter_details, { state: state ?? null, city: null });
  }
  async citySingle(): Promise<void> {
    const { country, state } = this.importer_or_exporter_details.value;
    if (!state?._id) return void this.util.presentToast(translate('Please Select State'));
    const city = await this.overlays.modal<City>('CityListPage', { countryId: country?._id, stateId: state._id });
    this.change(this.importer_or_exporter_details, { city: city ?? null });
  }
  /** A choice is something that the user did, as typing is. */
  private change(form: AbstractControl, values: object): void {
    form.markAsDirty();
    form.patchValue(values);
  }
  isMissing(control: AbstractControl): boolean {
    return control.touched && control.invalid;
  }

  // Step 2

  get selectedProduct(): OrderLine[] {
    return this.order_details.value.product ?? [];
  }
  async showProduct(): Promise<void> {
    const item = await this.overlays.modal<ItemRecord>('TagProductListPage', { isProductAll: false, isAddProducNeed: true });
    if (item) await this.openEditProductInfo(item);
  }
  private async openEditProductInfo(item: ItemRecord): Promise<void> {
    const sales = item.item_sales_info;
    const theirs = sales?.currency?.currency_code;
    // The first goods say in which currency they are sold; the price of others counts only in the same one.
    if (theirs && !this.selectedProduct.length) this.order_details.controls.currency.setValue(theirs);
    const data = theirs && theirs !== this.currency ? { ...item, item_sales_info: { ...sales, selling_price: undefined } } : item;
    const inputs = { data, currencyConvertList: this.currencyConvertList };
    const look = { width: '500px', disableClose: true };
    const line = await this.overlays.dialog<OrderLine>('OmsOrderCreateProductInfoDialogComponent', inputs, look);
    if (line) this.itemChange(line);
  }
  /** The same goods again take the place of what was said of them before. */
  itemChange(line: OrderLine): void {
    const others = this.selectedProduct.filter(other => other.itemSourceId !== line.itemSourceId);
    this.order_details.markAsDirty();
    this.setLines([...others, line]);
  }
  removeProduct(line: OrderLine): void {
    this.order_details.markAsDirty();
    this.setLines(this.selectedProduct.filter(other => other !== line));
  }
  private setLines(product: OrderLine[]): void {
    this.order_details.patchValue({ product, order_amount: this.totalOf(product) });
  }
  private totalOf(lines: readonly OrderLine[]): number | null {
    return sumsOf(lines.map(({ amount }) => ({ amount, currency: this.currency })))[0]?.amount ?? null;
  }

  // The payment guarantee

  private fetchPgDetails(): void {
    this.read(this.web.getFinancialMetaDataRes(), products => {
      const guarantee = guaranteeOf(products);
      if (guarantee) this.take(guarantee);
      else if (storage.has('fetchPgErrorMessage')) void this.util.presentToast(translate(storage.text('fetchPgErrorMessage')));
    });
  }
  private take(known: Partial<Pick<this, 'pgData' | 'eSignStatus' | 'eNachStatus' | 'profileDetail' | 'paymentAssuredEnabled'>>): void {
    Object.assign(this, known);
    this.pgCardEnbled();
  }
  /** Whichever answer comes last decides. */
  private pgCardEnbled(): void {
    const isAssured = this.orderType === 'buy' ? !!this.profileDetail?.payment_assured : this.paymentAssuredEnabled;
    this.showPgUiEnable = isAssured && isReady(this);
    this.dueDateRule();
  }
  get isGuaranteed(): boolean {
    return this.showPgUiEnable && this.paymentGuranteeToggleValue;
  }
  paymentGuranteeToggle(isOn: boolean): void {
    this.paymentGuranteeToggleValue = isOn;
    this.dueDateRule();
    this.keepDraft();
  }
  private dueDateRule(): void {
    const { payment_due_date } = this.order_details.controls;
    payment_due_date.setValidators(this.isGuaranteed ? Validators.required : null);
    payment_due_date.updateValueAndValidity();
  }
  clickToggle(): void {
    this.toggleclicked = !this.toggleclicked;
    this.report(TraderEventType.PG_order_toggle, { formType: 'Order Create', toggeType: this.toggleclicked ? 'On' : 'Off' });
  }
  pgConsentPDF(): Promise<boolean | undefined> {
    const own = storage.record('sn-org-profile');
    const partner = { name: this.importer_or_exporter_details.value.company_name ?? '', id: this.partner?.system_user_id };
    const self = { name: own?.business_name ?? '', id: own?.system_user_id };
    const [buyer, seller] = this.orderType === 'buy' ? [self, partner] : [partner, self];
    const data = {
      createdAt: new Date().toISOString(),
      amount: this.order_details.value.order_amount,
      currencyCode: this.currency,
      vendorOrganizationName: seller.name,
      customerOrganizationName: buyer.name,
      loanProduct: this.loanProduct,
      paymentDueDate: this.order_details.value.payment_due_date,
      customerOrganizationId: buyer.id,
      vendorOrganizationId: seller.id,
    };
    return this.overlays.modal<boolean>('PgConsentPdfPage', { data });
  }
  /** Whether the lender would pay so much. What isn't known refuses nothing. */
  private get isWithinLimit(): boolean {
    const limit = this.pgData?.loans?.[0]?.allowedLimit;
    const factor = this.currencyConvertList?.conversion_factor;
    if (!this.isGuaranteed || limit === undefined || factor === undefined) return true;
    return factor * (this.order_details.value.order_amount ?? 0) <= limit;
  }

  // Step 3

  /** Most orders need nearly all of them, so the user takes away what his doesn't need. */
  private chooseAll(documents: readonly Choice[] = this.processDocumentatonValue.rows): void {
    if (!this.hasDraft) this.shipping_details.patchValue({ requiredDocuments: documents.map(document => document.category_name) });
  }
  get requiredDocs(): string[] {
    return this.shipping_details.value.requiredDocuments ?? [];
  }
  processDocumentaton(name: string): void {
    const chosen = this.requiredDocs;
    const requiredDocuments = chosen.includes(name) ? chosen.filter(other => other !== name) : [...chosen, name];
    this.change(this.shipping_details, { requiredDocuments });
    this.shipping_details.controls.requiredDocuments.markAsTouched();
    this.othersRule();
  }
  private othersRule(): void {
    const { other_description } = this.shipping_details.controls;
    other_description.setValidators(this.requiredDocs.includes('Others') ? notBlank : null);
    other_description.updateValueAndValidity();
  }

  get from(): LaneEnd {
    return this.end('Port Of Loading', this.shipping_details.value.port_of_destination?.[0]?.name, this.destination_of_country);
  }
  get to(): LaneEnd {
    return this.end('Port Of Arrival', this.shipping_details.value.port_of_arrival?.[0]?.name, this.destination_of_arrival);
  }
  private end(label: string, name: string | undefined, [country]: Country[]): LaneEnd {
    return { label: translate(label), name, country: country?.country_code };
  }
  get modeName(): string | undefined {
    return this.nameOf(this.shipping_details.value.mode_of_shipment);
  }
  private nameOf(mode?: string | null): string | undefined {
    return this.modeOfShipList.rows.find(({ _id }) => _id === mode)?.category_name;
  }
  changeMode({ before, now }: Change): void {
    if (this.ports.change(this.nameOf(before), this.nameOf(now))) void this.util.presentToast(translate('choose-ports-again'));
  }
  async destinationPort(kind: 'from' | 'to'): Promise<void> {
    const isArrival = kind === 'to';
    const inputs = {
      requirement_type: 'Buy',
      type: 'destination_country',
      isArrival: isArrival ? 'arrival' : 'destination',
      sourcePage: 'OrderCreate',
      modeOfShip: this.modeName,
    };
    const chosen = await this.overlays.modal<CountryPortSelection>('CountrySinglePage', inputs);
    if (!chosen) return;
    if (isArrival) this.destination_of_arrival = [chosen.country];
    else this.destination_of_country = [chosen.country];
    this.change(this.shipping_details, { [isArrival ? 'port_of_arrival' : 'port_of_destination']: [chosen.portList] });
  }

  // From step to step

  back(step = this.activeTab - 1): void {
    this.report(TraderEventType.In_form_type, {
      formType: 'Order Create',
      actionType: 'Tab On Previous',
      sourcePage: `${PAGE} Form ${this.activeTab + 1}`,
    });
    this.show(step);
  }
  private show(step: number): void {
    this.activeTab = step;
    this.keepDraft();
    void this.host.querySelector('ion-content')?.scrollToTop();
  }
  next(): void {
    if (this.activeTab === 0) this.importerFormSubmitByRef();
    else if (this.activeTab === 1) this.ordersFormSubmitByRef();
    else this.shippingFormSubmitByRef();
  }
  importerFormSubmitByRef(): void {
    this.reportNext(1);
    if (isRight(this.importer_or_exporter_details, this.host)) this.show(1);
  }
  ordersFormSubmitByRef(): void {
    this.reportNext(2);
    if (!this.isWithinLimit) {
      this.disableSubmitBtn = false;
      return void this.util.presentToast(translate('Your PG order amount is greater than the loan limit'));
    }
    if (isRight(this.order_details, this.host)) this.show(2);
  }
  shippingFormSubmitByRef(): void {
    const partner = this.receivedUserData || undefined;
    this.report(
      TraderEventType.Submit_order_CTA,
      { pgEnabled: null, sourceTraderType: this.util.getSnOrgProfile()?.trader_type },
      {
        referenceProfile: partner?.business_name ?? null,
        referenceProfileId: null,
        referenceOrganizationId: partner?.organization_id?._id ?? null,
      },
    );
    if (!isRight(this.shipping_details, this.host)) return;
    // A draft may come back at its last step while an earlier one is no longer right.
    const wrong = this.all.findIndex(form => form.invalid);
    if (wrong >= 0) {
      this.all[wrong].markAllAsTouched();
      this.show(wrong);
      return showFirstError(this.host);
    }
    void this.omsDocuTrigger();
  }

  private body(): OmsOrderBody {
    const { phone_number, country, state, city, ...party } = this.importer_or_exporter_details.getRawValue();
    const order = this.order_details.getRawValue();
    const shipping = this.shipping_details.getRawValue();
    const { partner, isGuaranteed, rfq_id, proposal_id } = this;
    return {
      tradeType: this.orderType === 'buy' ? 'Buy' : 'Sell',
      organization_id: partner?.organization_id?._id,
      profile_id: partner?._id,
      ...(rfq_id && { rfq_id }),
      ...(proposal_id && { proposal_id }),
      importer_or_exporter_details: {
        business_email: party.business_email ?? '',
        company_name: party.company_name ?? '',
        phone_number: { phone_number: phone_number!.number, country: phone_number!.countryCode, ext: phone_number!.dialCode },
        address_line_one: party.address_line_one ?? '',
        address_line_two: party.address_line_two ?? '',
        country: country!,
        ...(state && { state }),
        ...(city && { city }),
        zip_code: party.zip_code ?? '',
      },
      order_details: {
        order_type: this.orderTypeList.rows.find(type => type._id === order.order_type),
        quality_description: order.quality_description ?? '',
        payment_terms: order.payment_terms ?? '',
      },
      itemDocuments: order.product ?? [],
      grandTotal: order.order_amount!,
      currencyCode: this.currency,
      paymentDueDate: order.payment_due_date,
      shipping_details: {
        mode_of_shipment: this.modeOfShipList.rows.find(mode => mode._id === shipping.mode_of_shipment),
        port_of_destination: shipping.port_of_destination ?? [],
        destination_of_country: this.destination_of_country,
        port_of_arrival: shipping.port_of_arrival ?? [],
        destination_of_arrival: this.destination_of_arrival,
        expected_date_of_arrival: shipping.expected_date_of_arrival,
        incoterms: this.incotermList.rows.find(term => term._id === shipping.incoterms),
        requiredDocuments: shipping.requiredDocuments ?? [],
        other_description: shipping.other_description ?? '',
      },
      requestPaymentGuarentee: isGuaranteed,
      ...(isGuaranteed && { loanProduct: this.loanProduct, loanProductId: this.loanProductId }),
      ...(this.needsConsent && { input: consentOn(this.orderConsent!) }),
    };
  }

  /** The guarantee that its user wants may still be on its way. Without it the order goes only if he says so. */
  private async isGuaranteeSettled(): Promise<boolean> {
    if (!this.paymentGuranteeToggleValue) return true;
    if (!(await this.waiting.answer(from(Promise.all(this.asked))))) return false;
    if (this.showPgUiEnable) return true;
    const goesWithout = await this.overlays.ask({
      title: translate('The payment guarantee is not ready yet'),
      text: translate('order-without-guarantee'),
      yes: translate('place-the-order'),
      no: translate('cancel'),
    });
    if (!goesWithout) {
      this.fetchPgDetails();
      this.ionViewWillEnter();
    }
    return goesWithout;
  }
  /** The loan behind the order is the buyer's. Nobody may have agreed to one without being asked. */
  private get needsConsent(): boolean {
    return this.isGuaranteed && this.orderType === 'buy';
  }
  private async omsDocuTrigger(): Promise<void> {
    if (this.disableSubmitBtn) return;
    this.disableSubmitBtn = true;
    try {
      if (!(await this.isGuaranteeSettled())) return void (this.disableSubmitBtn = false);
      if (this.needsConsent) {
        this.orderConsent ??= (await firstValueFrom(this.web.getOrderConsentApi('order-consent'))).value;
        if (!(await this.pgConsentPDF())) return void (this.disableSubmitBtn = false);
      }
      const asked = { otpChannel: 'Phone', deliveredTo: storage.text('sign_up'), actionType: 'Order Initiation' } as const;
      if ((await this.waiting.answer(this.otp.omsOtpTrigger(asked))) === undefined) return;
    } catch (failure) {
      this.disableSubmitBtn = false;
      return void this.util.presentToast(serverMessage(failure));
    }
    const omsOrderFormValue = this.body();
    await this.way.out();
    const { company_name: partner } = omsOrderFormValue.importer_or_exporter_details;
    // Also when the app is closed before the answer comes.
    const sending = (known: number[]) => this.keepKnown(known);
    const answer = await this.overlays.modal<true | number[]>('OmsOtpPage', { omsOrderFormValue, partner, known: this.known, sending });
    // Until it is placed the order waits in the form.
    if (answer === true) this.draft.drop();
    else this.keepKnown(answer);
    if (Array.isArray(answer)) await this.askToLook();
  }
  /** The next try will look for the order before it places another one. */
  private keepKnown(known: number[] | undefined): void {
    this.known = known;
    this.draft.keep(this.typed);
  }
  private async askToLook(): Promise<void> {
    const looks = await this.overlays.ask({
      title: translate('was-the-order-placed'),
      text: translate('was-the-order-placed-text'),
      yes: translate('my-orders'),
      no: translate('Close'),
    });
    if (looks) await this.nav.navigateForward(`/${routingURL.OmsMyOrderListPage}`);
  }
  dismiss(): void {
    void this.way.out();
  }

  private reportNext(step: number): void {
    this.report(TraderEventType.In_form_type, {
      formType: 'Order Create',
      actionType: 'Tab On Next',
      sourcePage: `${PAGE} Form ${step}`,
    });
  }
  private report(type: TraderEventType, details: EventDetails, references: EventReferences = NOBODY): void {
    this._aws.triggerTraderEvent(type, { sourcePage: `${PAGE} Page`, ...details }, undefined, PAGE, references);
  }
}
