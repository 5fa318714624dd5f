import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, map, type Observable, tap, throwError } from 'rxjs';
import { fullDay } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { sumText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { isDropped, isMissing } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { fileName, Files } from '@app/device/files';
import { webAddress } from '@app/device/outside';
import type { PaymentProof, PaymentReceivedRecord } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import type { Fact } from '@app/ui/facts.component';
import { dayPaid } from '../order-detail/order-progress';
import { goodsText } from '../order-terms';
import { needsDecision, orderPaymentStatus, type Side, SIDES } from '../order-sides';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { StatusComponent } from '@app/ui/status.component';

interface Decision {
  status: string;
  status_key: string;
  status_code: number;
}
const ACCEPTED: Decision = { status: 'Accepted', status_key: 'accepted', status_code: 1 };
const REJECTED: Decision = { status: 'Rejected', status_key: 'rejected', status_code: 2 };
/** For undoing mistakes: a payment that was recorded by mistake becomes unpaid, and one that was accepted by mistake becomes unanswered. */
const UNPAID: Decision = { status: 'Failed', status_key: 'failed', status_code: 3 };
const UNANSWERED: Decision = { status: 'Initiated', status_key: 'initiated', status_code: 0 };

/** One payment of an order or of a payment request, with its proofs. The side that didn't record it accepts or rejects it. */
@Component({
  selector: 'app-oms-my-order-transaction-detail',
  imports: [BaseModule, FactsComponent, MoneyComponent, OutcomeComponent, StatusComponent],
  templateUrl: './oms-my-order-transaction-detail.page.html',
  styles: '.sum { display: flex; margin: 4px 0 12px; font: var(--zg-t-xxl); }',
})
export class OmsMyOrderTransactionDetailPage {
  private readonly orders = inject(OrdersService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly files = inject(Files);
  private readonly nav = inject(NavController);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;

  readonly order_id = this.query.get('order_id') ?? '';
  readonly transaction_id = this.query.get('id') ?? '';
  /** The side that the user is on. The link may be wrong about it, so the loaded payment decides. */
  readonly sourcePage = signal<Side>(this.query.get('sourcePage') === 'purchase' ? 'purchase' : 'sale');
  /** Currently unused. */
  readonly tradeType = this.query.get('tradeType');
  /** True for the seller, whose money comes in; false for the buyer. */
  get isIncommingOrOutgoing(): boolean {
    return this.sourcePage() === 'sale';
  }
  readonly listPage = routingURL.OmsMyOrderListPage;
  /** The page of the order. If the link doesn't name the order, the payment does. */
  get fallbackPage(): string {
    const payment = this.transactionDetails.value();
    const order = this.order_id || payment?.orderId;
    // A recorded payment without an order belongs to a payment request of the wallet.
    if (!order && payment?.createdOrgId) return routingURL.TransactionListPage;
    return order ? `${routingURL[SIDES[this.sourcePage()].route]}/${encodeURIComponent(order)}` : routingURL.OmsMyOrderListPage;
  }

  readonly getTransactionDetail = () =>
    this.find().pipe(
      map(payment => {
        const { createdOrgName: own, organization_name: other } = payment;
        const [payerName, receiverName] = this.isIncommingOrOutgoing ? [other, own] : [own, other];
        return { ...payment, payerName, receiverName };
      }),
    );
  readonly transactionDetails = new LoadedRecord(this.getTransactionDetail);
  readonly facts = computed((): Fact[] => {
    const payment = this.transactionDetails.value()!;
    return [
      { label: translate('payer'), value: payment.payerName },
      { label: translate('receiver'), value: payment.receiverName },
      { label: translate('order-number'), value: payment.orderNumber },
      { label: translate('goods'), value: goodsText(payment.products) },
      { label: translate('payment-date'), value: fullDay(dayPaid(payment)) },
      { label: translate('how-it-was-paid'), value: payment.paymentModeName && translate(payment.paymentModeName) },
      { label: translate('paid-to-account'), value: payment.paidToAccount },
      { label: translate('reference-number'), value: payment.referenceNumber },
    ];
  });
  readonly sending = new Sending();
  private readonly decision = signal<Decision | undefined>(undefined);
  readonly downloading = signal<PaymentProof | undefined>(undefined);

  private read(side = this.sourcePage()): Observable<PaymentReceivedRecord> {
    return side === 'sale' ? this.orders.paymentReceivedDetail(this.transaction_id) : this.orders.paymentMadeDetail(this.transaction_id);
  }
  /** The payer and the receiver have separate endpoints. If the payment isn't found for one side, this tries the other. */
  private find(): Observable<PaymentReceivedRecord> {
    const other = this.sourcePage() === 'sale' ? 'purchase' : 'sale';
    return this.read().pipe(
      catchError((failure: unknown) => {
        if (!isMissing(failure)) throw failure;
        return this.read(other).pipe(
          tap(() => this.sourcePage.set(other)),
          catchError(() => throwError(() => failure)),
        );
      }),
      tap(({ paidToOrgId: receiver }) => {
        if (receiver) this.sourcePage.set(receiver === storage.record('organization')?._id ? 'sale' : 'purchase');
      }),
    );
  }

  readonly statusOf = orderPaymentStatus;
  get canDecide(): boolean {
    return needsDecision(this.transactionDetails.value() ?? {}, this.sourcePage());
  }
  get heading(): string {
    if (this.canDecide) return 'check-the-payment';
    // An unconfirmed payment doesn't count as received yet.
    if (this.transactionDetails.value()?.paymentStatus !== 'Accepted') return 'payment';
    return this.isIncommingOrOutgoing ? 'payment-received' : 'payment-made';
  }
  /** The other side has rejected a payment that this side recorded. */
  get isDenied(): boolean {
    const { paymentStatus, createdOrgId } = this.transactionDetails.value() ?? {};
    return paymentStatus === 'Rejected' && !!createdOrgId && createdOrgId === storage.record('organization')?._id;
  }
  get partner(): string {
    const { payerName = '', receiverName = '' } = this.transactionDetails.value() ?? {};
    return this.isIncommingOrOutgoing ? payerName : receiverName;
  }
  /** "Did you get USD 500.00 from Palar?" */
  get question(): string {
    const { partner: name } = this;
    const { amount, currencyCode: currency } = this.transactionDetails.value()!;
    const key = this.isIncommingOrOutgoing ? 'did-you-get-this-money' : 'did-you-pay-this-money';
    return translate(key, { name, amount: sumText({ amount, currency }) });
  }
  getName({ mediaDetail }: PaymentProof): string {
    return fileName(mediaDetail.mediaUrl);
  }

  previewFile({ mediaDetail }: PaymentProof): void {
    // The other business provides this URL, so it only opens if it is a web address.
    const address = webAddress(mediaDetail.mediaUrl);
    if (!address) return void this.util.presentToast(translate('something-went-wrong'));
    void this.overlays.modal('PreviewFilePage', { file: { name: address, mediaURL: address }, localFile: address });
  }
  async download(proof: PaymentProof): Promise<void> {
    const address = webAddress(proof.mediaDetail.mediaUrl);
    if (this.downloading()) return;
    this.downloading.set(proof);
    try {
      if (!address) throw new Error('Not a web address');
      await this.files.saveFrom(address, this.getName(proof));
      void this.util.presentToast(translate('Download Successfully'));
    } catch (failure) {
      console.debug('Not downloaded', failure);
      void this.util.presentToast(translate('Download Failed'));
    } finally {
      this.downloading.set(undefined);
    }
  }

  accept(): void {
    this.report('Accept');
    void this.updateTransaction(ACCEPTED);
  }
  async rejectConfirmationPopup(): Promise<void> {
    this.report('Reject');
    const locked = { disableClose: true };
    if (await this.overlays.dialog<boolean>('TransactionRejectDialogComponent', this.isIncommingOrOutgoing, locked))
      await this.updateTransaction(REJECTED);
  }
  takeBack(): void {
    const isOwn = this.transactionDetails.value()?.createdOrgId === storage.record('organization')?._id;
    void this.updateTransaction(isOwn ? UNPAID : UNANSWERED);
  }
  async updateTransaction(decision: Decision): Promise<void> {
    await this.sending.send(async () => {
      this.decision.set(decision);
      const update = this.orders.transactionUpdateStatus({ id: this.transaction_id, ...decision });
      // A colleague may have answered it already.
      const lookAgain = (failure: unknown) => !isDropped(failure) && this.transactionDetails.reload();
      if ((await this.sending.waiting.send(update.pipe(tap({ error: lookAgain })))) === undefined) return;
      // Balances and debts reload.
      this.util.isVirtualPage.next(true);
      if (!(await this.nav.pop())) await this.nav.navigateBack('/' + this.fallbackPage);
    });
  }
  isRunning(status: 'Accepted' | 'Rejected'): boolean {
    return this.sending.isBusy() && this.decision()?.status === status;
  }

  private report(action: 'Accept' | 'Reject'): void {
    this._aws.triggerTraderEvent(TraderEventType.Order_transaction_action, {
      sourcePage: 'Oms My  Order Transaction Detail Page',
      userAction: `Tap on ${action}`,
    });
  }
}
