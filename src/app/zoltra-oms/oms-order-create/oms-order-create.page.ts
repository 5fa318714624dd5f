import { Component, computed, ElementRef, inject, input, model, type OnDestroy, type OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, merge, of } from 'rxjs';
import { Draft } from '@app/core/draft';
import { placeName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { orElse } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { OmsOrderDetail, TradeType } from '@app/records/orders';
import { OtpPhoneNumber } from '@app/services/otp-phone-number';
import { AwsEventService, type EventDetails } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { OtpService } from '@app/services/otp.service';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { DateFieldComponent } from '@app/ui/date-field.component';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { FieldComponent } from '@app/ui/field.component';
import { validateForm, showFirstError } from '@app/ui/first-error';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { LaneFieldComponent } from '@app/ui/lane-field.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { OwnCurrencyComponent } from '@app/ui/own-currency.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { SelectComponent } from '@app/ui/select.component';
import { StatusComponent } from '@app/ui/status.component';
import { StepSummaryComponent } from '@app/ui/step-summary.component';
import { StepsComponent } from '@app/ui/steps.component';
import { SwitchComponent } from '@app/ui/switch.component';
import { TileComponent } from '@app/ui/tile.component';
import type { OmsCounterpartyRecord } from '../oms-business-list/counterparty';
import { orderPath } from '../order-sides';
import type { OrderLoan } from '../pg-consent-pdf/pg-consent-pdf.page';
import { lastEnquiry, lastOrder, idempotentOrder } from '../placed-orders';
import { proposalFromEnquiry, type ShortFormValues, isCrossBorder, loanOf, orderBody, formValuesOf } from './order-body';
import { OrderForm, type OrderFormSnapshot } from './order-form';
import { OrderGuarantee } from './order-guarantee';
import { OrderPartner } from './order-partner';
import { OrderPickers } from './order-pickers';

const PAGE = 'Oms Order Create';
const DAY = 864e5;

interface OrderDraft extends OrderFormSnapshot {
  step: number;
  isGuaranteed: boolean;
}

/**
 * The form for a new order with one business. It has a step for the order and one for the shipping. A business that the user
 * has just added gets a step for its details first. The code dialog that follows places the order.
 */
@Component({
  selector: 'app-oms-order-create',
  imports: [
    BaseModule,
    CountryFieldComponent,
    DateFieldComponent,
    DraftNoteComponent,
    FieldComponent,
    FORM_DIRECTIVES,
    SwitchComponent,
    LaneFieldComponent,
    MoneyComponent,
    OwnCurrencyComponent,
    OutcomeComponent,
    PhoneFieldComponent,
    PickFieldComponent,
    SelectComponent,
    StepSummaryComponent,
    StatusComponent,
    StepsComponent,
    TileComponent,
  ],
  templateUrl: './oms-order-create.page.html',
  styleUrl: './oms-order-create.page.scss',
})
export class OmsOrderCreatePage implements OnInit, OnDestroy {
  private readonly requirements = inject(RequirementsService);
  private readonly orders = inject(OrdersService);
  private readonly otp = inject(OtpService);
  private readonly phone = inject(OtpPhoneNumber);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly exit = new PageExit();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly orderType = input<'buy' | 'sell'>('buy');
  readonly receivedUserData = input<OmsCounterpartyRecord | ''>();
  /** Currently unused. */
  readonly sourcePage = input<string>();
  readonly rfq_id = input<string>();
  readonly proposal_id = input<string>();
  /** How the requirement of the proposal is labelled. */
  readonly type = input('');
  /** The values from the short order form, when the buyer comes from there to have the order guaranteed. */
  readonly shortFormValues = input<ShortFormValues>();
  /** The enquiry that the buyer comes from. Without one, the form uses the newest enquiry to the seller, unless an order followed it. */
  readonly enquiry = input<SalesDocumentRecord>();
  /** Called with true when the order was placed, and with false when it may have been placed but the response was lost. */
  readonly onPlaced = input<(isSure: boolean) => void>();
  /** An earlier order that came to nothing. Its values fill the form. */
  readonly copiedOrder = model<OmsOrderDetail>();

  readonly form = new OrderForm();
  readonly pickers = new OrderPickers(this.form);
  readonly guarantee = new OrderGuarantee(() => this.orderType());
  readonly partner = new OrderPartner(this.form, this.guarantee);

  /** The current step: 0 is the other business, 1 the order, 2 the shipping. */
  readonly activeTab = signal(0);
  /** The first step of the form. Only a business that was just added needs step 0. */
  readonly firstStep = computed(() => {
    const partner = this.receivedUserData();
    return partner && partner.isNew ? 0 : 1;
  });
  readonly steps = computed(() =>
    ['order-step-partner', 'order-step-order', 'order-step-shipping'].slice(this.firstStep()).map(key => translate(key)),
  );
  readonly preferredCountries = ['IN', 'US', 'GB'];
  readonly minDate = new Date();
  readonly dueMinDate = new Date(Date.now() + DAY);
  readonly shipErrors = { tooLate: translate('ships-after-arrival') };
  readonly emailErrors = { email: translate('Kindly enter valid email'), pattern: translate('Kindly enter valid email') };

  readonly sending = new Sending();
  private draft!: Draft<OrderDraft>;

  constructor() {
    this.guarantee.changed.subscribe(() => this.form.updateDueDateRule(this.guarantee.isGuaranteed));
    merge(this.form.changes, this.guarantee.changed)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.keepDraft());
  }

  ngOnInit(): void {
    const partner = this.receivedUserData() || undefined;
    this.partner.record.set(partner);
    if (!partner?.isNew) this.form.importer_or_exporter_details.disable();
    // Each copied order, enquiry, partner and proposal has a draft of its own.
    const draftId = this.copiedOrder()?.order_data.id ?? this.enquiry()?._id ?? partner?.organization_id?._id ?? this.proposal_id();
    this.draft = new Draft<OrderDraft>('OmsOrderCreatePage', [this.orderType(), draftId].join(' '));
    this.start();
    const shortFormValues = this.shortFormValues();
    if (shortFormValues) {
      this.form.applyShortForm(shortFormValues);
      this.guarantee.paymentGuranteeToggle(true);
    }
    void this.findLostOrder();
  }
  ngOnDestroy(): void {
    this.guarantee.leave();
  }
  ionViewWillEnter(): void {
    this.guarantee.load(this.partner.record()?._id);
  }

  private get tradeType(): TradeType {
    return this.orderType() === 'buy' ? 'Buy' : 'Sell';
  }
  /** The proposal or the enquiry from which the order comes. */
  private get sourceDocumentId(): string | undefined {
    return this.proposal_id() ?? this.enquiry()?._id ?? this.copiedOrder()?.enquiryId;
  }
  get seller(): string | undefined {
    return this.orderType() === 'buy' ? this.partner.record()?.organization_id?._id : undefined;
  }
  /** What the page shows: the current step, once the agreed terms have loaded. */
  get content(): 'failed' | 'loading' | number {
    if (this.partner.failure()) return 'failed';
    return this.partner.isLoading() ? 'loading' : this.activeTab();
  }
  get subtitle(): string {
    const { business_name, organization_id: o } = this.partner.record() ?? {};
    const name = [business_name, placeName(o?.organization_city, o?.organization_country)].filter(Boolean).join(', ');
    return name && translate(this.orderType() === 'buy' ? 'You buy from {name}' : 'You sell to {name}', { name });
  }
  get summary(): string {
    const [first, ...more] = this.form.lines.map(line => line.itemName);
    return more.length ? translate('{name} and {count} more', { name: first, count: more.length }) : (first ?? '');
  }

  // Initial values and the draft

  private start(): void {
    const record = this.partner.record();
    if (record) this.partner.setPartner(record);
    this.activeTab.set(this.form.importer_or_exporter_details.invalid ? 0 : 1);
    const kept = this.draft.read();
    const copied = this.copiedOrder();
    if (kept) this.restore(kept);
    else if (copied) this.form.restore(formValuesOf(copied));
    else {
      this.form.order_details.controls.currency.setValue(storage.record('defaultCurrency')?.currency_code ?? '');
      if (!this.proposal_id()) this.loadLastOrder();
    }
    this.getInquiry();
  }
  /** Fills in the terms of the last order with this partner, and the goods of a newer enquiry to them. */
  private loadLastOrder(): void {
    const buys = this.orderType() === 'buy';
    const partner = this.partner.record()?.organization_id?._id;
    const orderRequest = lastOrder(this.orders, buys ? 'purchase' : 'sale', partner);
    const enquiryRequest = buys ? lastEnquiry(this.requirements, partner) : of(undefined);
    // The fields wait for the goods, because a late response would move them while the user is tapping.
    this.partner.isLoading.set(buys);
    forkJoin([orElse(orderRequest, undefined), orElse(enquiryRequest, undefined)]).subscribe(([order, newestEnquiry]) => {
      // A domestic order is no template for an export, nor the other way round.
      const template = order && isCrossBorder(order) === this.pickers.isCrossBorder ? order : undefined;
      if (template) this.form.applyLastOrder(template);
      // An order that came after the enquiry has answered it.
      const isEnquiryOpen = (newestEnquiry?.created_at ?? '') > (order?.createdAt ?? '');
      const enquiry = this.enquiry() ?? (isEnquiryOpen ? newestEnquiry : undefined);
      if (enquiry) this.partner.applyProposal(proposalFromEnquiry(enquiry, template));
      this.partner.isLoading.set(false);
    });
  }
  /** Loads the proposal that the order follows, unless the short form has passed it on. */
  getInquiry(): void {
    const proposal_id = this.proposal_id();
    if (!proposal_id) return;
    const shortFormValues = this.shortFormValues();
    this.partner.load(shortFormValues ? of(shortFormValues.proposal) : this.requirements.getInquiry(proposal_id, this.type()));
  }
  /** Tells the user if an earlier order, whose response was lost, was placed after all. The form is then for the next order. */
  private async findLostOrder(): Promise<void> {
    const organization_id = this.partner.record()?.organization_id?._id;
    const last = idempotentOrder(this.orders, { tradeType: this.tradeType, organization_id, proposal_id: this.sourceDocumentId });
    const placed = await last.arrived().catch(() => undefined);
    if (!placed) return;
    if (!this.form.isTouched) this.startAgain();
    const question = {
      title: translate('order-has-arrived'),
      text: translate('order-has-arrived-text', { number: placed.docNumber ?? placed.id }),
    };
    const opensOrder = await this.overlays.ask({ ...question, yes: translate('order-detail'), no: translate('new-order') });
    if (opensOrder && (await this.exit.leave())) await this.nav.navigateForward(orderPath(placed));
  }
  private keepDraft(): void {
    if (this.draft && this.form.isTouched) this.draft.save(this.currentDraft);
  }
  private get currentDraft(): OrderDraft {
    return { ...this.form.snapshot, step: this.activeTab(), isGuaranteed: this.guarantee.paymentGuranteeToggleValue() };
  }
  private restore(kept: OrderDraft): void {
    this.form.restore(kept);
    this.activeTab.set(Math.max(kept.step, this.firstStep()));
    this.guarantee.paymentGuranteeToggle(kept.isGuaranteed);
  }
  startAgain(): void {
    this.copiedOrder.set(undefined);
    this.form.clear();
    this.pickers.load();
    this.guarantee.paymentGuranteeToggle(false);
    // Must come last, because clearing the form saves a draft.
    this.draft.remove();
    this.start();
  }

  isMissing(control: AbstractControl): boolean {
    return control.touched && control.invalid;
  }

  get enterPriceText(): string {
    return translate('enter-price-in', { currency: this.form.currency });
  }
  /** What is wrong with the prices: they are in the old currency, or one is missing after a tap on "Next". */
  get priceError(): string {
    const line = this.form.lines.find(line => !this.form.isPriced(line));
    if (line?.rate) return translate('prices-in-new-currency', { currency: this.form.currency });
    return line && this.isMissing(this.form.order_details.controls.order_amount) ? this.enterPriceText : '';
  }

  // The payment guarantee

  clickToggle(): void {
    this.report(TraderEventType.PG_order_toggle);
  }
  pgConsentPDF(): Promise<boolean> {
    return this.guarantee.pgConsentPDF(this.loan);
  }
  /** Whether the buyer has agreed to the loan with the current values of the form. */
  get hasConsent(): boolean {
    return this.guarantee.hasConsent(this.loan);
  }
  private get loan(): OrderLoan {
    const own = storage.record('sn-org-profile');
    return loanOf(this.form.values, this.orderType(), own, this.partner.record()?.system_user_id);
  }

  // Steps

  back(step = this.activeTab() - 1): void {
    this.reportStep(this.activeTab() + 1);
    this.show(step);
  }
  private show(step: number): void {
    this.activeTab.set(step);
    this.sending.failure.set('');
    this.keepDraft();
    void this.host.querySelector('ion-content')?.scrollToTop();
  }
  next(): void {
    const activeTab = this.activeTab();
    if (activeTab === 0) this.importerFormSubmitByRef();
    else if (activeTab === 1) this.ordersFormSubmitByRef();
    else this.shippingFormSubmitByRef();
  }
  importerFormSubmitByRef(): void {
    this.reportStep(1);
    if (validateForm(this.form.importer_or_exporter_details, this.host)) this.show(1);
  }
  ordersFormSubmitByRef(): void {
    this.reportStep(2);
    if (this.checkLimit() && validateForm(this.form.order_details, this.host)) this.show(2);
  }
  /** The total is more than the lender would pay. */
  get isAboveLimit(): boolean {
    const factor = this.pickers.currencyConvertList?.conversion_factor;
    const amount = this.form.order_details.value.order_amount ?? 0;
    return this.guarantee.isGuaranteed && !this.guarantee.covers(factor && factor * amount);
  }
  private checkLimit(): boolean {
    if (this.isAboveLimit) void this.util.presentToast(translate('Your PG order amount is greater than the loan limit'));
    return !this.isAboveLimit;
  }
  shippingFormSubmitByRef(): void {
    this.report(TraderEventType.Submit_order_CTA);
    this.form.updatePortRule(this.pickers.needsPorts);
    if (validateForm(this.form.shipping_details, this.host) && this.validateSteps()) void this.omsDocuTrigger();
  }
  /** Opens the first invalid step, if there is one: a restored draft may have one before its last step. */
  private validateSteps(): boolean {
    const wrong = this.form.steps.findIndex(step => step.invalid);
    if (wrong < 0) return true;
    this.form.steps[wrong].markAllAsTouched();
    this.show(wrong);
    showFirstError(this.host);
    return false;
  }

  // Sending

  /** Sends the one-time code, and opens the dialog that places the order with it. A guaranteed order needs the buyer's consent first. */
  private async omsDocuTrigger(): Promise<void> {
    const omsOrderFormValue = await this.sending.send(async () => {
      // The rules for a guaranteed order are known only once the guarantee has loaded, so the form is checked again.
      const isReady = (await this.guarantee.canProceed(this.sending.waiting)) && this.validateSteps() && this.checkLimit();
      if (!isReady) return undefined;
      if (this.guarantee.needsConsent && !this.hasConsent && !(await this.pgConsentPDF())) return undefined;
      if (!(await this.phone.ensureKnown())) return undefined;
      const otpRequest = { otpChannel: 'Phone', deliveredTo: storage.text('sign_up'), actionType: 'Order Initiation' } as const;
      if ((await this.sending.waiting.send(this.otp.omsOtpTrigger(otpRequest))) === undefined) return undefined;
      const order = orderBody(this.form.values, {
        orderType: this.orderType(),
        partner: this.partner.record(),
        rfq_id: this.rfq_id(),
        proposal_id: this.sourceDocumentId,
        choices: this.pickers.choices,
        ...this.guarantee.requestFields,
      });
      await this.exit.leave();
      return order;
    });
    if (!omsOrderFormValue) return;
    const { company_name } = omsOrderFormValue.importer_or_exporter_details;
    const answer = await this.overlays.modal<true | 'unknown'>('OmsOtpPage', { omsOrderFormValue, partner: company_name });
    if (answer) this.onPlaced()?.(answer === true);
    // The draft is kept until the order is placed.
    if (answer === true) this.draft.remove();
    else if (answer) await this.askToOpenOrders();
  }
  private async askToOpenOrders(): Promise<void> {
    const opensOrders = await this.overlays.ask({
      title: translate('was-the-order-placed'),
      text: translate('was-the-order-placed-text'),
      yes: translate('my-orders'),
      no: translate('Close'),
    });
    if (opensOrders) await this.nav.navigateForward(`/${routingURL.OmsMyOrderListPage}`);
  }
  dismiss(): void {
    void this.exit.leave();
  }

  private reportStep(step: number): void {
    this.report(TraderEventType.In_form_type, { sourcePage: `${PAGE} Form ${step}` });
  }
  private report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, { sourcePage: `${PAGE} Page`, ...details });
  }
}
