import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { timeout } from 'rxjs';
import { entriesOf } from '@app/core/entries';
import { INDIA } from '@app/core/ids';
import { dayAt, dayOf, shortDay } from '@app/core/dates';
import { Loaded } from '@app/core/loaded';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { PagePatience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { whenShownAgain } from '@app/core/shown-again';
import { translate } from '@app/core/words';
import type { MadePayment, PayablesKpiRecord, PaymentDueRecord } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PaymentService } from '@app/services/payment.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService, whenMoneyMoves } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { BEING_CONFIRMED, GatewayPayments, UNPAID } from '../gateway-payments';
import { sentText } from '../payment-status';

/** So many milliseconds the dues wait for what is under way. */
const LATE = 10_000;

/** What the business owes for its orders, what is due next first. */
@Component({
  selector: 'app-payments-list',
  imports: [BaseModule, ListFrameComponent, MoneyComponent, NgTemplateOutlet, RefreshComponent, RetryComponent, StatusComponent],
  templateUrl: './payments-list.page.html',
  styleUrl: './payments-list.page.scss',
})
export class PaymentsListPage implements OnInit {
  private readonly payments = inject(PaymentService);
  private readonly gateway = inject(GatewayPayments);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly waiting = new PagePatience();

  readonly account = routingURL.MenuPage;
  readonly isAbroad = storage.record('organization')?.organization_country?._id !== INDIA;
  readonly say = translate;
  readonly day = shortDay;
  readonly paymentsList = new PagedList<PaymentDueRecord>(
    ({ skip, limit }) => this.payments.getPaymentDueList({ skip, limit, ...UNPAID }),
    10,
  );
  /** Then lenders may have paid sellers for it. */
  readonly hasCreditLine = !!storage.record('bnplLoans')?.length;
  readonly kpi = new Loaded(() => this.payments.getKPIDetails(storage.record('organization')?._id ?? ''));
  private readonly pendingPayments = signal<MadePayment[] | undefined>(undefined);
  /** They were asked for since the page opened. Before that nothing can be paid, or it could be paid twice. */
  readonly isPendingKnown = signal(false);
  /** What is due shows together with what is under way, or its rows would move as that comes. */
  readonly isAnswered = signal(false);
  readonly error = signal<unknown>(undefined);

  constructor() {
    whenShownAgain(() => this.lookAgain());
    whenMoneyMoves(() => this.doRefresh());
  }
  ngOnInit(): void {
    void this.loadPending();
  }
  private lookAgain(): void {
    this.isPendingKnown.set(false);
    void this.loadPending();
  }
  /** What is still being asked for must not open over the next page. */
  ionViewWillLeave(): void {
    this.waiting.leave();
  }
  doRefresh(): void {
    this.pendingPayments.set(undefined);
    this.isAnswered.set(false);
    this.kpi.restart();
    this.paymentsList.restart();
    void this.loadPending();
  }
  async loadPending(): Promise<void> {
    this.waiting.leave(); // An earlier answer that comes late knows less.
    this.error.set(undefined);
    try {
      const answer = await this.waiting.answer(this.payments.getPaymentReceivedList(BEING_CONFIRMED).pipe(timeout(LATE)));
      if (!answer) return;
      this.pendingPayments.set((answer.data ?? []).filter(payment => !!payment));
      this.isPendingKnown.set(true);
    } catch (error) {
      this.error.set(error);
    }
    this.isAnswered.set(true);
  }

  /** Who trades in other currencies would read that they owe nothing. */
  get sums(): PayablesKpiRecord | undefined {
    const { kpiDetails } = this;
    return this.isAbroad && !numberOf(kpiDetails?.totalPayable) ? undefined : kpiDetails;
  }
  private get kpiDetails(): PayablesKpiRecord | undefined {
    return this.kpi.value()?.credit?.find(sums => sums?.currencyCode === 'INR');
  }
  /** What was paid and nothing needed. */
  get unused(): number | undefined {
    return numberOf(this.kpiDetails?.unused);
  }
  /** Payments that nobody has confirmed yet. */
  get pendingTransactionData(): MadePayment[] | undefined {
    return this.pendingPayments()?.filter(payment => !this.gateway.isUnopened(payment));
  }
  private pendingFor({ odrId }: PaymentDueRecord): MadePayment[] {
    const isFor = ({ paymentData }: MadePayment) => entriesOf(paymentData).some(({ orderId }) => String(orderId) === String(odrId));
    return this.pendingTransactionData?.filter(isFor) ?? [];
  }
  /** What the seller has recorded, and the user has yet to confirm. */
  toConfirm(due: PaymentDueRecord): MadePayment | undefined {
    return this.pendingFor(due).find(this.isForUser);
  }
  private isAtBank(due: PaymentDueRecord): boolean {
    return this.pendingFor(due).some(({ paymentModeName }) => paymentModeName === 'Payment Gateway');
  }
  /** While the seller has yet to say whether a part has come, the rest can be paid. */
  isPayable(due: PaymentDueRecord): boolean {
    return !this.isAtBank(due) && (numberOf(due.paymentDueAmount) ?? 0) > 0;
  }
  /** What is still to pay, or what was sent when that is all. */
  amountOf({ paymentDueAmount, sentAmount }: PaymentDueRecord): number | undefined {
    return numberOf(paymentDueAmount) || sentAmount;
  }
  /** What is under way; only of a part it has to be said how much. */
  sentText(due: PaymentDueRecord): string {
    const { sentAmount: amount } = due;
    if (!amount && !this.isAtBank(due)) return '';
    if (amount === 0) return translate('other-part-being-confirmed');
    const isPart = !!amount && !!numberOf(due.paymentDueAmount);
    return isPart ? sentText(amount) : translate('being-confirmed');
  }
  isPart(due: PaymentDueRecord): boolean {
    return this.amountOf(due)! < numberOf(due.odrPaymentDueAmount)!;
  }
  isForUser({ createdOrgId }: MadePayment): boolean {
    return createdOrgId !== storage.record('organization')?._id;
  }
  get confirming(): number {
    return this.pendingTransactionData?.filter(payment => !this.isForUser(payment)).length ?? 0;
  }
  /** What stands below the dues would move away under the finger while more of them load. */
  get isListWhole(): boolean {
    const state = this.paymentsList.state();
    return this.isAnswered() && (state === 'failed' || (state !== 'first' && !this.paymentsList.hasMore));
  }
  /** The one whose button is filled: the first that can be paid. */
  get first(): PaymentDueRecord | undefined {
    return this.paymentsList.rows().find(due => this.isPayable(due));
  }
  isOverdue({ paymentDueDate, paymentDueAmount }: PaymentDueRecord): boolean {
    return !!paymentDueDate && dayOf(paymentDueDate) < dayAt() && numberOf(paymentDueAmount) !== 0;
  }

  navigateToPaymentPrefill(due?: PaymentDueRecord): void {
    this.report(due ? 'Tap on Pay Now' : 'Tap on Pay Advance', 'Payments Prefill Page');
    this.gateway.chosen = due;
    const queryParams = due && { id: due.odrId ?? '' };
    void this.nav.navigateForward(`/${routingURL.PaymentsPrefillPage}`, { queryParams });
  }
  /** What the seller says to have got waits for the buyer's word. */
  openRecorded({ id, orderId: order_id }: MadePayment): void {
    const queryParams = { id, order_id, sourcePage: 'purchase' };
    void this.nav.navigateForward(`/${routingURL.OmsMyOrderTransactionDetailPage}`, { queryParams });
  }
  navigateToPaymentTransactionList(): void {
    this.report('Tap on Payment Transaction Logs', 'Payments Transaction List Page');
    void this.nav.navigateForward(`/${routingURL.PaymentsTransactionListPage}`);
  }
  showOrders(): void {
    void this.nav.navigateForward(`/${routingURL.OmsMyOrderListPage}`);
  }
  openRepayments(): void {
    void this.nav.navigateForward(`/${routingURL.LoanRepaymentListPage}`);
  }
  async getPaymentMilestone({ odrId: orderId }: PaymentDueRecord): Promise<void> {
    try {
      const answer = await this.waiting.answer(this.payments.getPaymentMilestoneList({ skip: 0, limit: -1, orderId }));
      if (answer) void this.overlays.modal('PaymentMilestonePage', { data: answer.data });
    } catch (failure) {
      void this.util.presentToast(serverMessage(failure));
    }
  }
  openPayablesSheet(): void {
    void this.overlays.modal('PayablesBottomSheetPage');
  }
  openUnusedAmountBottomSheet(): void {
    void this.overlays.modal('UnusedAmountsBottomSheetPage');
  }

  private report(buttonName: string, sourcePage: string): void {
    const phoneNumber = this.util.getSnOrgProfile()?.organization_id?.organization_phone_number?.phone_number;
    this._aws.triggerTraderEvent(TraderEventType.Payments_user_actions, { buttonName, sourcePage, phoneNumber });
  }
}
