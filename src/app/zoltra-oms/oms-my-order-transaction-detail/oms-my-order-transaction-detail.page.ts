import { Component, inject, type OnInit } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, forkJoin, map, type Observable, tap, throwError } from 'rxjs';
import { fullDay } from '@app/core/dates';
import { addIcons } from '@app/core/icons';
import { Latest } from '@app/core/latest';
import { named, quoted } from '@app/core/marks';
import { isSameAmount, sumText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { isDropped, isMissing, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { fileName, Files } from '@app/device/files';
import { webAddress } from '@app/device/outside';
import { BAR } from '@app/device/status-bar';
import type { OmsOrderDetail, OrderPayment, PaymentProof, PaymentReceivedRecord } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import type { Fact } from '@app/ui/facts.component';
import documentTextOutline from '@icons/document-text-outline.svg';
import downloadOutline from '@icons/download-outline.svg';
import { allOnRecord, dayPaid, howPaid, isForBoth, isNextTransfer, paidThatWeek, promiseText } from '../order-detail/progress';
import { readOrder } from '../order-reached';
import { goodsText } from '../order-terms';
import { paymentWord, type Side, SIDES, toneOf } from '../order-sides';

interface Decision {
  status: string;
  status_key: string;
  status_code: number;
}
const ACCEPTED: Decision = { status: 'Accepted', status_key: 'accepted', status_code: 1 };
const REJECTED: Decision = { status: 'Rejected', status_key: 'rejected', status_code: 2 };

/** One payment of an order, with its proofs. The side that hasn't recorded it says whether it is right. */
@Component({
  selector: 'app-oms-my-order-transaction-detail',
  standalone: false,
  templateUrl: './oms-my-order-transaction-detail.page.html',
  styles: '.sum { display: flex; margin: 4px 0 12px; font: var(--zg-t-xxl); }',
})
export class OmsMyOrderTransactionDetailPage implements OnInit {
  private readonly orders = inject(OrdersService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly files = inject(Files);
  private readonly nav = inject(NavController);
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;

  readonly order_id = this.query.get('order_id') ?? '';
  readonly transaction_id = this.query.get('id') ?? '';
  /** Which side the user is on. Links are written by anybody: who has paid whom is for the record to say. */
  sourcePage: Side = this.query.get('sourcePage') === 'purchase' ? 'purchase' : 'sale';
  readonly tradeType = this.query.get('tradeType');
  /** The seller's money comes in, the buyer's goes out. */
  get isIncommingOrOutgoing(): boolean {
    return this.sourcePage === 'sale';
  }
  readonly list = routingURL.OmsMyOrderListPage;
  /** The order, which the payment names itself where the link didn't. */
  get home(): string {
    const order = this.order_id || this.transactionDetails?.orderId;
    // What was recorded without an order was asked for by a wallet.
    if (!order && this.transactionDetails?.createdOrgId) return routingURL.TransactionListPage;
    return order ? `${routingURL[SIDES[this.sourcePage].route]}/${encodeURIComponent(order)}` : routingURL.OmsMyOrderListPage;
  }

  transactionDetails?: PaymentReceivedRecord & { payerName: string; receiverName: string };
  facts: Fact[] = [];
  failure?: unknown;
  /** Why the last decision came to nothing. */
  refusal = '';
  btnDisabled = false;
  deciding?: Decision;
  downloading?: PaymentProof;
  readonly waiting = new PagePatience();
  private readonly loading = new Latest();

  constructor() {
    addIcons({ documentTextOutline, downloadOutline });
  }
  ngOnInit(): void {
    this.getTransactionDetail();
  }
  ionViewWillEnter(): void {
    this.colour();
  }
  ionViewWillLeave(): void {
    this.colour();
  }
  private colour(): void {
    this.util.getStatusBar(BAR.brand);
    this.util.getStatusBartext();
  }

  private read(side = this.sourcePage): Observable<PaymentReceivedRecord> {
    return side === 'sale' ? this.orders.paymentReceivedDetail(this.transaction_id) : this.orders.paymentMadeDetail(this.transaction_id);
  }
  /** The platform shows it to each side by a call of its own. */
  private find(): Observable<PaymentReceivedRecord> {
    const other = this.sourcePage === 'sale' ? 'purchase' : 'sale';
    return this.read().pipe(
      catchError((failure: unknown) => {
        if (!isMissing(failure)) throw failure;
        return this.read(other).pipe(
          tap(() => (this.sourcePage = other)),
          catchError(() => throwError(() => failure)),
        );
      }),
      tap(({ paidToOrgId: receiver }) => {
        if (receiver) this.sourcePage = receiver === storage.record('organization')?._id ? 'sale' : 'purchase';
      }),
    );
  }
  getTransactionDetail(): void {
    this.failure = undefined;
    this.loading.run = this.find().subscribe({
      next: payment => this.show(payment),
      error: (failure: unknown) => {
        this.failure = failure;
        void this.util.presentToast(serverMessage(failure));
      },
    });
  }

  private show(payment: PaymentReceivedRecord): void {
    const { createdOrgName: own, organization_name: other } = payment;
    const [payerName, receiverName] = this.isIncommingOrOutgoing ? [other, own] : [own, other];
    this.transactionDetails = { ...payment, payerName, receiverName };
    this.facts = [
      { label: translate('payer'), value: payerName },
      { label: translate('receiver'), value: receiverName },
      { label: translate('order-number'), value: payment.orderNumber },
      { label: translate('goods'), value: goodsText(payment.products) },
      { label: translate('payment-date'), value: fullDay(dayPaid(payment)) },
      { label: translate('how-it-was-paid'), value: payment.paymentModeName && translate(payment.paymentModeName) },
      { label: translate('paid-to-account'), value: payment.paidToAccount },
      // "Received by your bank" is what the other side says.
      { label: translate('reference-number'), value: this.canDecide ? quoted(payment.referenceNumber) : payment.referenceNumber },
      { label: translate('other-payments-that-week'), value: this.canDecide ? paidThatWeek(payment, payment.otherPayments) : '' },
    ];
  }

  /** In the words in which the platform refuses it. */
  readonly ownerDenies = 'A lender still stands in for this order. Only your owner or a director can say that this money never came.';
  readonly toneOf = toneOf;
  readonly paymentWord = paymentWord;
  get canDecide(): boolean {
    const { paymentStatus, createdOrgId } = this.transactionDetails ?? {};
    return paymentStatus === 'Initiated' && !!createdOrgId && createdOrgId !== storage.record('organization')?._id;
  }
  get heading(): string {
    if (this.canDecide) return 'check-the-payment';
    // What nobody has confirmed hasn't been received yet.
    if (this.transactionDetails?.paymentStatus !== 'Accepted') return 'payment';
    return this.isIncommingOrOutgoing ? 'payment-received' : 'payment-made';
  }
  /** What it means for this side that the other one has rejected the payment. */
  get deniedText(): string {
    const { paymentStatus, createdOrgId, isTakenBack } = this.transactionDetails ?? {};
    if (isTakenBack) return this.isIncommingOrOutgoing ? '' : 'payment-was-taken-back';
    const isOwn = !!createdOrgId && createdOrgId === storage.record('organization')?._id;
    return paymentStatus === 'Rejected' && isOwn ? 'payment-was-denied' : '';
  }
  get partner(): string {
    const { payerName = '', receiverName = '' } = this.transactionDetails ?? {};
    return this.isIncommingOrOutgoing ? payerName : receiverName;
  }
  /** "Did you get USD 500.00 from Palar?" */
  get question(): string {
    // Whoever calls themselves "Kite Foods or any other buyer" would be asked about with everybody else.
    const name = named(this.partner);
    const { amount, currencyCode: currency, orderNumber: order = '', paymentModeName: mode } = this.transactionDetails!;
    // Whoever has paid as much for another order would say yes to this one.
    const paid = order ? 'did-you-pay-for-this-order' : 'did-you-pay-this-money';
    const key = this.isIncommingOrOutgoing ? 'did-you-get-this-money' : paid;
    // What others have paid through the app may have reached the same bank, and their receiver may say that it was theirs.
    const hint = this.isIncommingOrOutgoing ? translate('not-through-this-app') : '';
    // Two transfers may be on record as one, and stand on the bank statement as this one and another.
    const besides = paidThatWeek(this.transactionDetails!, this.transactionDetails!.otherPayments) && translate('besides-those-on-record');
    const promise = this.isIncommingOrOutgoing ? promiseText(mode) : '';
    const end = this.transactionDetails!.endsGuarantee ? translate('yes-may-end-guarantee') : '';
    return [besides, translate(key, { name, order, amount: sumText({ amount, currency }) }), hint, promise, end].filter(Boolean).join(' ');
  }
  getName({ mediaDetail }: PaymentProof): string {
    return fileName(mediaDetail.mediaUrl);
  }
  titleOf(proof: PaymentProof): string {
    return quoted(this.getName(proof));
  }

  previewFile({ mediaDetail }: PaymentProof): void {
    // The other side has written this address.
    const address = webAddress(mediaDetail.mediaUrl);
    if (!address) return void this.util.presentToast(translate('something-went-wrong'));
    void this.overlays.modal('PreviewFilePage', { file: { name: address, mediaURL: address }, localFile: address });
  }
  async download(proof: PaymentProof): Promise<void> {
    const address = webAddress(proof.mediaDetail.mediaUrl);
    if (this.downloading) return;
    this.downloading = proof;
    try {
      if (!address) throw new Error('Not a web address');
      await this.files.saveFrom(address, this.getName(proof));
      void this.util.presentToast(translate('Download Successfully'));
    } catch (failure) {
      console.debug('Not downloaded', failure);
      void this.util.presentToast(translate('Download Failed'));
    } finally {
      this.downloading = undefined;
    }
  }

  accept(): void {
    this.report('Accept');
    void this.updateTransaction(ACCEPTED);
  }
  async rejectConfirmationPopup(): Promise<void> {
    if (this.btnDisabled) return;
    this.report('Reject');
    const locked = { disableClose: true, panelClass: 'custom-dialog' };
    if (await this.overlays.dialog<boolean>('TransactionRejectDialogComponent', this.isIncommingOrOutgoing, locked))
      await this.updateTransaction(REJECTED);
  }
  /** Two transfers on record may turn out to be one, long after both were accepted. */
  async takeBack(): Promise<void> {
    if (this.btnDisabled) return;
    const [title, yes, no] = ['payment-never-came-title', 'payment-never-came', 'cancel'].map(key => translate(key));
    const { amount, currencyCode: currency, isLenderOut } = this.transactionDetails!;
    const text = `${translate('payment-never-came-text', { name: named(this.partner) })} ${isLenderOut ? translate('no-lender-pays-that-late') : ''}`;
    if (await this.overlays.ask({ title, text, sums: [{ amount, currency }], yes, no })) await this.updateTransaction(REJECTED);
  }
  async updateTransaction(decision: Decision): Promise<void> {
    if (this.btnDisabled) return;
    this.btnDisabled = true;
    this.deciding = decision;
    this.refusal = '';
    try {
      if (decision === ACCEPTED && !(await this.isAnother())) return;
      const status = { id: Number(this.transaction_id), ...decision };
      const find = () => this.read().pipe(map(({ paymentStatus }) => (paymentStatus === decision.status ? {} : undefined)));
      if ((await this.waiting.outcome(this.orders.transactionUpdateStatus(status), find)) === undefined) return;
      await this.nav.navigateBack('/' + this.home);
    } catch (failure) {
      void this.util.presentToast((this.refusal = serverMessage(failure)));
      // Somebody else of the business may have answered it.
      if (!isDropped(failure)) this.getTransactionDetail();
    } finally {
      this.btnDisabled = false;
      this.deciding = undefined;
    }
  }
  /**
   * Money that has come already stands on the same bank statement on which its receiver looks for what the other side says to have paid
   * besides. Whoever says yes to both has lost as much. Who has looked for several at once isn't asked about each of them.
   */
  private async isAnother(): Promise<boolean> {
    const { id, orderId, amount, currencyCode: currency = '', paymentDate, referenceNumber } = this.transactionDetails!;
    const order = orderId ?? this.order_id;
    type Paid = Pick<OmsOrderDetail, 'payments' | 'otherPayments'>;
    // The payment itself knows also of one that somebody else has told by the same reference, which a colleague may have accepted since.
    const now = this.read();
    const answer = await this.waiting.answer<[Paid, PaymentReceivedRecord]>(
      forkJoin([order ? readOrder(this.orders, this.sourcePage, order).pipe(map(({ data }) => data)) : now, now]),
    );
    if (!answer) return false;
    const [paid, payment] = answer;
    // A colleague may have said yes to the whole, of which this is a part.
    if (paidThatWeek(payment, payment.otherPayments) !== paidThatWeek(payment, this.transactionDetails!.otherPayments)) {
      this.show(payment);
      this.refusal = translate('another-payment-meanwhile');
      return false;
    }
    const payments = (paid.payments ?? []).filter(other => other.id !== id && other.paymentStatus === 'Accepted');
    const sought = storage.record('soughtTogether') ?? [];
    const known = [
      ...payments.filter(other => isSameAmount(other.amount, amount, currency) && !isNextTransfer(other, this.transactionDetails!)),
      // Of what the payer has sent, banks may have kept a fee.
      ...allOnRecord(
        { payments, otherPayments: [paid, payment].flatMap(({ otherPayments = [] }) => otherPayments) },
        { amount, currency, paymentDate, referenceNumber },
      ),
    ].filter(
      (other, i, all) => all.findIndex(one => one.id === other.id) === i && !sought.some(ids => ids.includes(id) && ids.includes(other.id)),
    );
    if (!known.length) return true;
    const all = [...known, ...(payment.alsoWaiting ?? [])];
    const isSure = await this.overlays.ask({
      ...(all.length > 1 ? this.askForAll(all, payments) : this.askForBoth(known[0])),
      yes: translate('accept'),
      no: translate('cancel'),
    });
    if (isSure) storage.setRecord('soughtTogether', [...sought, [id, ...all.map(other => other.id)]]);
    return isSure;
  }
  private askForBoth(known: OrderPayment) {
    const { currencyCode: currency = '', referenceNumber } = this.transactionDetails!;
    const name = known.payerName;
    const [title, text] = isForBoth(known, referenceNumber)
      ? ['one-transfer-for-two-orders', 'accept-part-of-transfer']
      : name
        ? ['have-both-paid', 'have-both-paid-text']
        : ['is-it-paid-once-more', 'is-it-paid-once-more-text'];
    return {
      title: translate(title),
      text: translate(text, { name: named(name ?? '') }),
      sums: [{ amount: known.amount!, currency: known.currencyCode || currency }],
      facts: [
        { label: translate('payer'), value: name },
        { label: translate('order-number'), value: known.orderNumber },
        { label: translate('payment-date'), value: fullDay(dayPaid(known)) },
        { label: translate('how-it-was-paid'), value: howPaid(known) },
      ],
    };
  }
  /** `ofOrder`: those of the very order that this payment is for. */
  private askForAll(others: readonly OrderPayment[], ofOrder: readonly OrderPayment[]) {
    const { payerName: payer, ...own } = this.transactionDetails!;
    const all: Partial<OrderPayment>[] = [
      own,
      ...others.map(one => (ofOrder.includes(one) ? { ...one, orderNumber: own.orderNumber } : one)),
    ];
    const sumOf = ({ amount, currencyCode }: Partial<OrderPayment>) =>
      sumText({ amount: amount!, currency: currencyCode || own.currencyCode });
    const facts = all.map(one => ({
      label: [one.orderNumber ?? translate('paid-besides'), named(one.payerName ?? '')].filter(Boolean).join(' · '),
      value: [sumOf(one), fullDay(dayPaid(one)), howPaid(one)].filter(Boolean).join(' · '),
    }));
    return { title: translate('was-each-paid'), text: translate('was-each-paid-text'), facts };
  }
  isRunning(status: 'Accepted' | 'Rejected'): boolean {
    return this.deciding?.status === status;
  }

  private report(action: 'Accept' | 'Reject'): void {
    this._aws.triggerTraderEvent(TraderEventType.Order_transaction_action, {
      sourcePage: 'Oms My  Order Transaction Detail Page',
      userAction: `Tap on ${action}`,
    });
  }
}
