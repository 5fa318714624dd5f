import { Component, ElementRef, inject, Input, type OnDestroy, type OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormBuilder, Validators } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable } from 'rxjs';
import { fullDay } from '@app/core/dates';
import { sumsOf, sumText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { SentOnce } from '@app/core/sent-once';
import { isDropped, isRefused, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { type Upload, Uploads } from '@app/core/uploads';
import { WayOut } from '@app/core/way-out';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { PaymentMode } from '@app/records/lists';
import type { OmsOrderAnswer, OmsOrderDetail, OrderPayment, OrderPaymentRecord, TradeType } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { isRight } from '@app/ui/first-error';
import { ownStatus } from '../order-sides';
import { preview, proofOf } from '../proof';

const PAGE = 'Oms Record Payment';

/**
 * Records a payment that went outside the app. Closes with true once the platform has it, and with the payment of the other
 * side that is the same one.
 */
@Component({
  selector: 'app-oms-record-payment',
  standalone: false,
  templateUrl: './oms-record-payment.page.html',
  styles: '.full { width: 100%; margin: -8px 0 12px; }',
})
export class OmsRecordPaymentPage implements OnInit, OnDestroy {
  private readonly orders = inject(OrdersService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  @Input() order_id!: number;
  @Input() type?: TradeType;
  @Input() sourceType!: 'purchase-order' | 'sale-order';
  @Input({ required: true }) sourceId!: number;
  @Input() paymentDueAmount?: number;
  @Input() orderStatusDetail!: OmsOrderDetail;

  readonly record_payment_form = inject(FormBuilder).group({
    payment_initiation_date: [null as string | null, Validators.required],
    amnt_transfered: [null as number | null, Validators.required],
    mode_of_payment: ['', Validators.required],
    ref_number: [''],
  });
  readonly amountErrors = { min: translate('at-least-one') };
  readonly paymentModes = new WholeList<PaymentMode>(() => this.orders.getPaymentModes('Order'));
  readonly nameOf = (mode: PaymentMode) => mode.payment_mode_name;
  readonly uploadedDocs = new Uploads(form => this.web.fileUpload(form));
  /** A payment that was made can't lie ahead. */
  readonly today = new Date();
  fullPaymentDueAmount = false;
  disableBtn = false;
  /** Why the payment wasn't recorded. */
  failure = '';
  /** The order was taken back meanwhile. */
  isWithdrawn = false;
  /** What was sent last time and has arrived since. */
  before?: OrderPayment;
  private once!: SentOnce<OrderPaymentRecord, OrderPayment>;
  readonly waiting = new Patience();
  readonly way = new WayOut({ isUnsaved: () => this.record_payment_form.dirty || !!this.uploadedDocs.all.length });

  constructor() {
    // Whoever types another amount no longer pays all.
    const { valueChanges } = this.record_payment_form.controls.amnt_transfered;
    valueChanges.pipe(takeUntilDestroyed()).subscribe(amount => (this.fullPaymentDueAmount &&= amount === this.wholeDue));
  }
  ngOnInit(): void {
    this.paymentModes.restart();
    // The last bit of a debt may be less than 1.
    const least = this.wholeDue > 0 ? Math.min(1, this.wholeDue) : 1;
    this.record_payment_form.controls.amnt_transfered.addValidators(Validators.min(least));
    this.once = new SentOnce(
      'RecordPayment',
      String(this.order_id),
      {
        latest: () => this.read().pipe(map(({ data }) => data.payments ?? [])),
        isSame: (payment, { amount, organization_id }) => payment.amount === amount && payment.createdOrgId === organization_id,
      },
      this.waiting,
    );
    void this.once.arrived().then(
      payment => (this.before = payment),
      () => undefined,
    );
  }
  ngOnDestroy(): void {
    this.paymentModes.stop();
    this.waiting.leave();
  }

  /** The buyer says what it paid, the seller what it got. */
  get paymentMadeText(): boolean {
    return this.sourceType === 'purchase-order';
  }
  get currency(): string {
    return this.orderStatusDetail.currencyCode ?? this.orderStatusDetail.order_data.currencyCode;
  }

  changeEvent(isFull: boolean): void {
    this.record_payment_form.controls.amnt_transfered.setValue(isFull ? this.wholeDue : null);
    this.fullPaymentDueAmount = isFull;
  }
  /** To the last cent, and without what waits for an answer. */
  get wholeDue(): number {
    const waiting = (this.orderStatusDetail.payments ?? []).filter(payment => payment.paymentStatus === 'Initiated');
    const open = [{ amount: this.paymentDueAmount }, ...waiting.map(({ amount = 0 }) => ({ amount: -amount }))];
    return Math.max(0, sumsOf(open.map(({ amount }) => ({ amount, currency: this.currency })))[0]?.amount ?? 0);
  }
  get beforeText(): string {
    const { amount = 0 } = this.before ?? {};
    return translate('payment-has-arrived', { amount: sumText({ amount, currency: this.currency }) });
  }

  triggerFilePicker(): void {
    this._aws.triggerTraderEvent(TraderEventType.Add_proof, { sourcePage: `${PAGE} Page` });
  }
  previewFile(upload: Upload): void {
    preview(this.overlays, upload);
  }

  recPaymentSubmitByRef(): void {
    this._aws.triggerTraderEvent(TraderEventType.Order_record_payment_confirm, { sourcePage: `${PAGE} Page` });
    void this.recPayFormSubmit();
  }
  async recPayFormSubmit(): Promise<void> {
    if (this.disableBtn || !isRight(this.record_payment_form, this.host)) return;
    this.disableBtn = true;
    this.failure = '';
    try {
      // A proof that the user has picked belongs to the record.
      await this.uploadedDocs.settled();
      if (this.uploadedDocs.hasFailed) return void this.util.presentToast(translate('some-files-were-not-uploaded'));
      const record = this.record();
      const theirs = this.sameOfPartner(record);
      if (theirs) return void (await this.offer(theirs));
      const post = this.paymentMadeText ? this.orders.recordPaymentMade : this.orders.recordPaymentReceived;
      const sent = await this.once.send(record, post);
      if (!sent) return;
      if (sent.isOther)
        await this.overlays.ask({ title: translate('sent-before'), text: translate('sent-before-text'), yes: translate('Ok') });
      await this.way.done(true);
    } catch (failure) {
      this.failure = isDropped(failure) ? translate('payment-is-recorded-once') : serverMessage(failure);
      void this.util.presentToast(this.failure);
      if (isRefused(failure)) this.lookAtOrder();
    } finally {
      this.disableBtn = false;
    }
  }
  private read(): Observable<OmsOrderAnswer> {
    return this.paymentMadeText ? this.orders.omsPurchaseOrderDetail(this.sourceId) : this.orders.omsSaleOrderDetail(this.sourceId);
  }
  private lookAtOrder(): void {
    this.read().subscribe({ next: ({ data }) => (this.isWithdrawn = ownStatus(data) === 'Order Withdrawn'), error: () => undefined });
  }

  /** One transfer that both sides write down would count twice: the second record is the answer to the first. */
  private sameOfPartner({ amount, organization_id }: OrderPaymentRecord): OrderPayment | undefined {
    const isTheirs = ({ createdOrgId }: OrderPayment) => !!createdOrgId && createdOrgId !== organization_id;
    return this.orderStatusDetail.payments?.find(p => p.paymentStatus === 'Initiated' && p.amount === amount && isTheirs(p));
  }
  private async offer(theirs: OrderPayment): Promise<void> {
    const name = this.orderStatusDetail[this.paymentMadeText ? 'vendor_data' : 'customer_data'].business_name;
    const checks = await this.overlays.ask({
      title: translate('they-have-recorded-it', { name }),
      text: translate('they-have-recorded-it-text'),
      sums: [{ amount: theirs.amount ?? 0, currency: this.currency }],
      facts: [{ label: translate('payment-date'), value: fullDay(theirs.paymentDate) }],
      yes: translate('check-the-payment'),
      no: translate('cancel'),
    });
    if (checks) await this.way.done(theirs);
  }
  private record(): OrderPaymentRecord {
    const { payment_initiation_date, amnt_transfered, mode_of_payment, ref_number } = this.record_payment_form.getRawValue();
    const mode = this.paymentModes.rows.find(m => m._id === mode_of_payment)!;
    return {
      sourceId: String(this.order_id),
      sourceType: this.sourceType,
      orderId: Math.trunc(Number(this.order_id)),
      paymentDate: payment_initiation_date!,
      amount: amnt_transfered!,
      paymentModeName: mode.payment_mode_name,
      paymentModeId: mode._id,
      referenceNumber: ref_number ?? '',
      media: this.uploadedDocs.sent.map(proofOf),
      organization_id: storage.record('organization')?._id ?? '',
      currencyCode: this.currency,
      type: this.paymentMadeText ? 'payment-made' : 'payment-received',
    };
  }

  /** The order may have got the payment although nobody heard of it. */
  dismiss(): void {
    void this.way.out(this.once.isUnsure);
  }
  async orderWithdrawn(): Promise<void> {
    if (!(await this.way.out())) return;
    void this.nav.navigateForward(`/${routingURL.OmsOrderWithdrawPage}`);
  }
}
