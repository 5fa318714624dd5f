import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { of, switchMap, timeout } from 'rxjs';
import { entriesOf } from '@app/core/entries';
import { localDay, storedDay, shortDay } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { sumsOf } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { PagePendingRequest } from '@app/core/pending-request';
import { serverMessage } from '@app/core/server-message';
import { isAbroad } from '@app/core/session';
import { storage } from '@app/core/storage';
import { whenShownAgain } from '@app/core/shown-again';
import { translate } from '@app/core/words';
import type { MadePayment, PaymentDueRecord } from '@app/records/orders';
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
import { needsDecision } from '@app/zoltra-oms/order-sides';
import { InvoicePayments, UNPAID_QUERY } from '../invoice-payments';
import type { PrefillInfo } from '../payment-prefill/payment-prefill.page';
import { unconfirmedText } from '../payment-status';

/** The query for payments that the bank hasn't confirmed yet. */
const UNCONFIRMED_QUERY = { skip: 0, limit: -1, paymentStatus: 'Initiated' };
/** How many milliseconds the dues wait for the list of unconfirmed payments. */
const UNCONFIRMED_TIMEOUT = 10_000;

const isFromSeller = (payment: MadePayment): boolean => needsDecision(payment, 'purchase');
const currencyOf = ({ odrCurrencyCode }: PaymentDueRecord): string => odrCurrencyCode ?? 'INR';

/** The amounts that the business owes for its orders, the next due first. */
@Component({
  selector: 'app-payments-list',
  imports: [BaseModule, ListFrameComponent, MoneyComponent, RefreshComponent, RetryComponent, StatusComponent],
  templateUrl: './payments-list.page.html',
  styleUrl: './payments-list.page.scss',
})
export class PaymentsListPage implements OnInit {
  private readonly payments = inject(PaymentService);
  private readonly invoicePayments = inject(InvoicePayments);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly waiting = new PagePendingRequest();

  readonly menuPage = routingURL.MenuPage;
  private readonly ownCurrency = storage.record('organization')?.organization_currency?.currency_code ?? 'INR';
  /** Businesses abroad have no wallet, and advances are paid in rupees. */
  readonly isAbroad = isAbroad();
  readonly translate = translate;
  readonly day = shortDay;
  readonly currencyOf = currencyOf;
  readonly urgent = [
    { field: 'overdue', word: 'overdue' },
    { field: 'dueThisWeek', word: 'due-this-week' },
  ] as const;
  readonly paymentsList = new PagedList<PaymentDueRecord>(({ skip, limit }) => {
    const query = { skip, limit, ...UNPAID_QUERY };
    return this.payments.getPaymentDueList(query).pipe(
      // If the service doesn't name the currencies, only dues in rupees can be shown.
      switchMap(page =>
        entriesOf(page.data).every(due => due.odrCurrencyCode)
          ? of(page)
          : this.payments.getPaymentDueList({ ...query, currencyCode: 'INR' }),
      ),
    );
  }, 10);
  /** The totals of what the business owes. */
  readonly kpi = new LoadedRecord(() => this.payments.getKPIDetails(storage.record('organization')?._id ?? ''));
  private readonly pendingPayments = signal<MadePayment[] | undefined>(undefined);
  /** Whether the unconfirmed payments are known. Until then paying is disabled, to prevent double payments. */
  readonly isPendingKnown = signal(false);
  /** Whether the request for unconfirmed payments has ended, successfully or not. The dues show only then, or their rows would move. */
  readonly isPendingChecked = signal(false);
  readonly error = signal<unknown>(undefined);

  constructor() {
    whenShownAgain(() => this.refreshPending());
    whenMoneyMoves(() => this.doRefresh());
  }
  ngOnInit(): void {
    void this.loadPending();
  }
  /** Checks the unconfirmed payments again while the list stays visible. */
  private refreshPending(): void {
    this.isPendingKnown.set(false);
    void this.loadPending();
  }
  /** Cancels pending requests, whose sheets must not open over the next page. */
  ionViewWillLeave(): void {
    this.waiting.cancel();
  }
  doRefresh(): void {
    this.pendingPayments.set(undefined);
    this.isPendingChecked.set(false);
    this.kpi.restart();
    this.paymentsList.restart();
    void this.loadPending();
  }
  async loadPending(): Promise<void> {
    this.waiting.cancel(); // A late response to an earlier request would be outdated.
    this.error.set(undefined);
    try {
      const answer = await this.waiting.send(this.payments.getPaymentReceivedList(UNCONFIRMED_QUERY).pipe(timeout(UNCONFIRMED_TIMEOUT)));
      if (!answer) return;
      const payments = entriesOf(answer.data);
      this.pendingPayments.set(payments);
      this.invoicePayments.reportUnopened(payments);
      this.isPendingKnown.set(true);
    } catch (error) {
      this.error.set(error);
    }
    this.isPendingChecked.set(true);
  }

  private readonly totals = computed(() => entriesOf(this.kpi.value()?.credit));
  /** What the business owes in each currency, or what of it is urgent. Without an amount until the totals have loaded. */
  sumsOf(field: 'totalPayable' | 'overdue' | 'dueThisWeek'): { amount?: number; currency: string }[] {
    const all = this.totals().map(total => ({ amount: total[field], currency: total.currencyCode }));
    const sums = sumsOf(all);
    const owed = this.totals().find(({ totalPayable }) => !!numberOf(totalPayable));
    return sums.length ? sums : [{ amount: numberOf(all[0]?.amount), currency: owed?.currencyCode ?? this.ownCurrency }];
  }
  /** The amount paid that isn't assigned to any invoice. */
  get unused(): number | undefined {
    return numberOf(this.totals().find(({ currencyCode }) => currencyCode === 'INR')?.unused);
  }
  /** The payments that the bank or a business has yet to confirm. */
  readonly pendingTransactionData = computed(() => this.pendingPayments()?.filter(payment => !this.invoicePayments.isUnfinished(payment)));
  private pendingFor({ odrId }: PaymentDueRecord): MadePayment[] {
    const isFor = ({ paymentData }: MadePayment) => entriesOf(paymentData).some(({ orderId }) => String(orderId) === String(odrId));
    return this.pendingTransactionData()?.filter(isFor) ?? [];
  }
  /** A payment that the seller has recorded and the user has yet to confirm. */
  paymentToConfirm(due: PaymentDueRecord): MadePayment | undefined {
    return this.pendingFor(due).find(isFromSeller);
  }
  /** Whether a payment is under way that the due still includes: one at the bank, or any from a service that doesn't deduct them. */
  private isUnderWay(due: PaymentDueRecord): boolean {
    return this.pendingFor(due).some(({ paymentModeName }) => paymentModeName === 'Payment Gateway' || due.sentAmount === undefined);
  }
  /** Whether the due can be paid now. A part that the seller has yet to confirm doesn't block the rest. */
  isPayable(due: PaymentDueRecord): boolean {
    return !this.isUnderWay(due) && (numberOf(due.paymentDueAmount) ?? 0) > 0;
  }
  /** The amount left to pay, or the amount being confirmed if nothing is left. */
  amountOf({ paymentDueAmount, sentAmount }: PaymentDueRecord): number | undefined {
    return numberOf(paymentDueAmount) || sentAmount;
  }
  /** The text about unconfirmed payments, with the amount only if it is a part of the due. */
  unconfirmedText(due: PaymentDueRecord): string {
    const { sentAmount: amount } = due;
    if (!amount && !this.isUnderWay(due)) return '';
    if (amount === 0) return translate('other-part-being-confirmed');
    const isPart = !!amount && !!numberOf(due.paymentDueAmount);
    return isPart ? unconfirmedText(amount, currencyOf(due)) : translate('being-confirmed');
  }
  isPart(due: PaymentDueRecord): boolean {
    return this.amountOf(due)! < numberOf(due.odrPaymentDueAmount)!;
  }
  get unconfirmedCount(): number {
    return this.pendingTransactionData()?.filter(payment => !isFromSeller(payment)).length ?? 0;
  }
  /** Whether all dues have loaded. The content below them shows only then, or it would move under the user's finger. */
  get isListComplete(): boolean {
    const state = this.paymentsList.state();
    return this.isPendingChecked() && (state === 'failed' || (state !== 'first' && !this.paymentsList.hasMore));
  }
  /** The due that gets the highlighted button. */
  get firstPayable(): PaymentDueRecord | undefined {
    return this.paymentsList.rows().find(due => this.isPayable(due));
  }
  isOverdue({ paymentDueDate, paymentDueAmount }: PaymentDueRecord): boolean {
    return !!paymentDueDate && storedDay(paymentDueDate) < localDay() && numberOf(paymentDueAmount) !== 0;
  }

  /** The gateway takes only rupees, from banks in India. How other dues are paid stands on their order. */
  isPaidHere(due: PaymentDueRecord): boolean {
    return currencyOf(due) === 'INR' && !this.isAbroad;
  }
  payDue(due: PaymentDueRecord): void {
    if (this.isPaidHere(due)) return this.navigateToPaymentPrefill(due);
    if (!due.purchaseOrderId) return this.showOrders();
    void this.nav.navigateForward([`/${routingURL.OmsMyPurchaseOrderDetailPage}`, due.purchaseOrderId]);
  }
  navigateToPaymentPrefill(due?: PaymentDueRecord): void {
    this.report(due ? 'Tap on Pay Now' : 'Tap on Pay Advance', 'Payments Prefill Page');
    const info: PrefillInfo = { chosenDue: due };
    const queryParams = due && { id: due.odrId ?? '' };
    void this.nav.navigateForward(`/${routingURL.PaymentsPrefillPage}`, { queryParams, info });
  }
  /** Opens a payment that the seller has recorded, for the buyer to confirm. */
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
  go(page: 'ZgLoanDashboardPage' | 'MyPaymentRequestListPage'): void {
    void this.nav.navigateForward(`/${routingURL[page]}`);
  }
  async getPaymentMilestone(due: PaymentDueRecord): Promise<void> {
    try {
      const answer = await this.waiting.send(this.payments.getPaymentMilestoneList({ skip: 0, limit: -1, orderId: due.odrId }));
      if (answer) void this.overlays.modal('PaymentMilestonePage', { data: answer.data, currency: currencyOf(due) });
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
