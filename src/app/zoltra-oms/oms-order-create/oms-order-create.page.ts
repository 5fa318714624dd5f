import { Component, computed, ElementRef, inject, input, model, type OnDestroy, type OnInit, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, merge, of } from 'rxjs';
import { Draft } from '@app/core/draft';
import { placeName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { orElse } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { WayOut } from '@app/core/way-out';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { OmsOrderDetail, TradeType } from '@app/records/orders';
import { CodePhone } from '@app/services/code-phone';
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
import { isRight, showFirstError } from '@app/ui/first-error';
import { FORMS } from '@app/ui/forms';
import { LaneFieldComponent } from '@app/ui/lane-field.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { OwnWorthComponent } from '@app/ui/own-worth.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { SelectComponent } from '@app/ui/select.component';
import { StatusComponent } from '@app/ui/status.component';
import { StepSummaryComponent } from '@app/ui/step-summary.component';
import { StepsComponent } from '@app/ui/steps.component';
import { SwitchComponent } from '@app/ui/switch.component';
import { TileComponent } from '@app/ui/tile.component';
import type { OmsCounterpartyRecord } from '../oms-business-list/counterparty';
import { orderAddress } from '../order-sides';
import type { GuaranteedOrder } from '../pg-consent-pdf/pg-consent-pdf.page';
import { lastEnquiry, lastOrder, placedOnce } from '../placed-orders';
import { askedFor, type BegunOrder, isAbroad, loanOf, orderBody, typedBefore } from './order-body';
import { OrderForm, type TypedOrder } from './order-form';
import { OrderGuarantee } from './order-guarantee';
import { OrderPartner } from './order-partner';
import { OrderPicks } from './order-picks';

const PAGE = 'Oms Order Create';
const DAY = 864e5;

interface Kept extends TypedOrder {
  step: number;
  isGuaranteed: boolean;
}

/**
 * A new order with one business: what, and on which way. Only for a business that was just entered there is a step before these.
 * The code page that follows places it.
 */
@Component({
  selector: 'app-oms-order-create',
  imports: [
    BaseModule,
    CountryFieldComponent,
    DateFieldComponent,
    DraftNoteComponent,
    FieldComponent,
    FORMS,
    SwitchComponent,
    LaneFieldComponent,
    MoneyComponent,
    OwnWorthComponent,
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
  private readonly phone = inject(CodePhone);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly way = new WayOut();
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly orderType = input<'buy' | 'sell'>('buy');
  readonly receivedUserData = input<OmsCounterpartyRecord | ''>();
  readonly sourcePage = input<string>();
  readonly rfq_id = input<string>();
  readonly proposal_id = input<string>();
  /** The buyer comes from the short form, to have the order guaranteed. */
  readonly begun = input<BegunOrder>();
  /** The buyer comes from it. Otherwise the newest one to the seller counts, unless there was an order since. */
  readonly enquiry = input<SalesDocumentRecord>();
  /** Called once the order is placed, or may be: then nobody has heard. */
  readonly placed = input<(isSure: boolean) => void>();
  /** An order that came to nothing: this one begins as it did. */
  readonly copied = model<OmsOrderDetail>();

  readonly form = new OrderForm();
  readonly picks = new OrderPicks(this.form);
  readonly guarantee = new OrderGuarantee(() => this.orderType());
  readonly partner = new OrderPartner(this.form, this.guarantee);

  /** The step that shows: the other side, the order, its shipping. */
  readonly activeTab = signal(0);
  /** Where the form begins: a partner who was chosen has no step. */
  readonly first = computed(() => {
    const partner = this.receivedUserData();
    return partner && partner.isNew ? 0 : 1;
  });
  readonly steps = computed(() =>
    ['order-step-partner', 'order-step-order', 'order-step-shipping'].slice(this.first()).map(key => translate(key)),
  );
  readonly preferredCountries = ['IN', 'US', 'GB'];
  readonly minDate = new Date();
  readonly dueMinDate = new Date(Date.now() + DAY);
  readonly shipErrors = { tooLate: translate('ships-after-arrival') };
  readonly emailErrors = { email: translate('Kindly enter valid email'), pattern: translate('Kindly enter valid email') };

  readonly sending = new Sending();
  toggleclicked = false;
  private draft!: Draft<Kept>;

  constructor() {
    this.guarantee.changed.subscribe(() => this.form.dueDateRule(this.guarantee.isGuaranteed));
    merge(this.form.changes, this.guarantee.changed)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.keepDraft());
  }

  ngOnInit(): void {
    const partner = this.receivedUserData() || undefined;
    this.partner.record.set(partner);
    if (!partner?.isNew) this.form.importer_or_exporter_details.disable();
    const about = this.copied()?.order_data.id ?? this.enquiry()?._id ?? partner?.organization_id?._id ?? this.proposal_id();
    this.draft = new Draft<Kept>('OmsOrderCreatePage', [this.orderType(), about].join(' '));
    this.start();
    const begun = this.begun();
    if (begun) {
      this.form.goOnWith(begun);
      this.guarantee.paymentGuranteeToggle(true);
    }
    void this.lookForLast();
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
  private get followed(): string | undefined {
    return this.proposal_id() ?? this.enquiry()?._id;
  }
  get seller(): string | undefined {
    return this.orderType() === 'buy' ? this.partner.record()?.organization_id?._id : undefined;
  }
  get sub(): string {
    const { business_name, organization_id: o } = this.partner.record() ?? {};
    const name = [business_name, placeName(o?.organization_city, o?.organization_country)].filter(Boolean).join(', ');
    return name && translate(this.orderType() === 'buy' ? 'You buy from {name}' : 'You sell to {name}', { name });
  }
  get summary(): string {
    const [first, ...more] = this.form.lines.map(line => line.itemName);
    return more.length ? translate('{name} and {count} more', { name: first, count: more.length }) : (first ?? '');
  }

  // What the form begins with, and what is kept of it

  private start(): void {
    const record = this.partner.record();
    if (record) this.partner.meet(record);
    this.activeTab.set(this.form.importer_or_exporter_details.invalid ? 0 : 1);
    const kept = this.draft.read();
    const copied = this.copied();
    if (kept) this.restore(kept);
    else if (copied) this.form.restore(typedBefore(copied));
    else {
      this.form.order_details.controls.currency.setValue(storage.record('defaultCurrency')?.currency_code ?? '');
      if (!this.proposal_id()) this.beginLikeLast();
    }
    this.getInquiry();
  }
  private beginLikeLast(): void {
    const buys = this.orderType() === 'buy';
    const partner = this.partner.record()?.organization_id?._id;
    const last = lastOrder(this.orders, buys ? 'purchase' : 'sale', partner);
    const asked = buys ? lastEnquiry(this.requirements, partner) : of(undefined);
    // Goods that come later would push the fields away from the finger.
    this.partner.isAwaited.set(buys);
    forkJoin([orElse(last, undefined), orElse(asked, undefined)]).subscribe(([order, newest]) => {
      // An order at home is no model for an export, nor the other way round.
      const usual = order && isAbroad(order) === this.picks.isAbroad ? order : undefined;
      if (usual) this.form.beginLike(usual);
      const isSince = (newest?.created_at ?? '') > (order?.createdAt ?? '');
      const enquiry = this.enquiry() ?? (isSince ? newest : undefined);
      if (enquiry) this.partner.takeOver(askedFor(enquiry, usual));
      this.partner.isAwaited.set(false);
    });
  }
  getInquiry(): void {
    const proposal_id = this.proposal_id();
    if (!proposal_id) return;
    const begun = this.begun();
    this.partner.load(begun ? of(begun.proposal) : this.requirements.getInquiry(proposal_id, this.orderType()));
  }
  /** What was sent last time and has arrived needs no second order; what stands in the form is for the next one. */
  private async lookForLast(): Promise<void> {
    const organization_id = this.partner.record()?.organization_id?._id;
    const last = placedOnce(this.orders, { tradeType: this.tradeType, organization_id, proposal_id: this.followed });
    const placed = await last.arrived().catch(() => undefined);
    if (!placed) return;
    if (!this.form.isTouched) this.startAgain();
    const question = {
      title: translate('order-has-arrived'),
      text: translate('order-has-arrived-text', { number: placed.docNumber ?? placed.id }),
    };
    const looks = await this.overlays.ask({ ...question, yes: translate('order-detail'), no: translate('new-order') });
    if (looks && (await this.way.out())) await this.nav.navigateForward(orderAddress(placed));
  }
  private keepDraft(): void {
    if (this.draft && this.form.isTouched) this.draft.keep(this.typed);
  }
  private get typed(): Kept {
    return { ...this.form.typed, step: this.activeTab(), isGuaranteed: this.guarantee.paymentGuranteeToggleValue() };
  }
  private restore(kept: Kept): void {
    this.form.restore(kept);
    this.activeTab.set(Math.max(kept.step, this.first()));
    this.guarantee.paymentGuranteeToggle(kept.isGuaranteed);
  }
  startAgain(): void {
    this.copied.set(undefined);
    this.form.clear();
    this.picks.load();
    this.guarantee.paymentGuranteeToggle(false);
    // Last, since a form that is being cleared still keeps a draft.
    this.draft.drop();
    this.start();
  }

  isMissing(control: AbstractControl): boolean {
    return control.touched && control.invalid;
  }

  get newPrice(): string {
    return translate('enter-price-in', { currency: this.form.currency });
  }
  /** What is wrong with the prices: they are in the old currency, or one is missing after a tap on "Next". */
  get unpriced(): string {
    const line = this.form.lines.find(line => !this.form.isPriced(line));
    if (line?.rate) return translate('prices-in-new-currency', { currency: this.form.currency });
    return line && this.isMissing(this.form.order_details.controls.order_amount) ? this.newPrice : '';
  }

  // The payment guarantee

  clickToggle(): void {
    this.toggleclicked = !this.toggleclicked;
    this.report(TraderEventType.PG_order_toggle);
  }
  pgConsentPDF(): Promise<boolean> {
    return this.guarantee.pgConsentPDF(this.loan);
  }
  /** What is being typed may have changed since. */
  get hasConsent(): boolean {
    return this.guarantee.hasConsent(this.loan);
  }
  private get loan(): GuaranteedOrder {
    const own = storage.record('sn-org-profile');
    return loanOf(this.form.values, this.orderType(), own, this.partner.record()?.system_user_id);
  }

  // From step to step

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
    if (isRight(this.form.importer_or_exporter_details, this.host)) this.show(1);
  }
  ordersFormSubmitByRef(): void {
    this.reportStep(2);
    if (this.isWithinLimit() && isRight(this.form.order_details, this.host)) this.show(2);
  }
  /** The lender would not pay all of it. */
  get isTooMuch(): boolean {
    const factor = this.picks.currencyConvertList?.conversion_factor;
    const amount = this.form.order_details.value.order_amount ?? 0;
    return this.guarantee.isGuaranteed && !this.guarantee.covers(factor && factor * amount);
  }
  private isWithinLimit(): boolean {
    if (this.isTooMuch) void this.util.presentToast(translate('Your PG order amount is greater than the loan limit'));
    return !this.isTooMuch;
  }
  shippingFormSubmitByRef(): void {
    this.report(TraderEventType.Submit_order_CTA);
    this.form.portRule(this.picks.needsPorts);
    if (isRight(this.form.shipping_details, this.host) && this.isComplete()) void this.omsDocuTrigger();
  }
  /** A draft may come back at its last step while an earlier one is no longer right. */
  private isComplete(): boolean {
    const wrong = this.form.steps.findIndex(step => step.invalid);
    if (wrong < 0) return true;
    this.form.steps[wrong].markAllAsTouched();
    this.show(wrong);
    showFirstError(this.host);
    return false;
  }

  // Sending

  private async omsDocuTrigger(): Promise<void> {
    const omsOrderFormValue = await this.sending.send(async () => {
      // What a guaranteed order needs is known only once the guarantee is.
      const isReady = (await this.guarantee.isSettled(this.sending.waiting)) && this.isComplete() && this.isWithinLimit();
      if (!isReady) return undefined;
      if (this.guarantee.needsConsent && !this.hasConsent && !(await this.pgConsentPDF())) return undefined;
      if (!(await this.phone.isKnown())) return undefined;
      const asked = { otpChannel: 'Phone', deliveredTo: storage.text('sign_up'), actionType: 'Order Initiation' } as const;
      if ((await this.sending.waiting.answer(this.otp.omsOtpTrigger(asked))) === undefined) return undefined;
      const order = orderBody(this.form.values, {
        orderType: this.orderType(),
        partner: this.partner.record(),
        rfq_id: this.rfq_id(),
        proposal_id: this.followed,
        choices: this.picks.choices,
        ...this.guarantee.terms,
      });
      await this.way.out();
      return order;
    });
    if (!omsOrderFormValue) return;
    const { company_name } = omsOrderFormValue.importer_or_exporter_details;
    const answer = await this.overlays.modal<true | 'unknown'>('OmsOtpPage', { omsOrderFormValue, partner: company_name });
    if (answer) this.placed()?.(answer === true);
    // Until it is placed the order waits in the form.
    if (answer === true) this.draft.drop();
    else if (answer) await this.askToLook();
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

  private reportStep(step: number): void {
    this.report(TraderEventType.In_form_type, { sourcePage: `${PAGE} Form ${step}` });
  }
  private report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, { sourcePage: `${PAGE} Page`, ...details });
  }
}
