import { Component, computed, inject, input, model, type OnDestroy, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable } from 'rxjs';
import { fullDay } from '@app/core/dates';
import { isSameAmount, sumText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { isRefused } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { OmsOrderAnswer, OmsOrderDetail, OrderPayment, OrderPaymentRecord, TradeType } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { openAmount } from '../order-detail/order-standing';
import { ownStatus } from '../order-sides';
import { OutsidePayment } from '../outside-payment';
import { OutsidePaymentComponent } from '../outside-payment.component';

const PAGE = 'Oms Record Payment';
/** What banks on the way keep of a transfer is less than this part of it. */
const FEE = 0.1;

/**
 * Records a payment that went outside the app. Closes with true once the platform has it, and with the payment of the other
 * side that is the same one.
 */
@Component({
  selector: 'app-oms-record-payment',
  imports: [BaseModule, MoneyComponent, OutcomeComponent, OutsidePaymentComponent],
  templateUrl: './oms-record-payment.page.html',
  styles: `
    .full {
      width: 100%;
      margin: -8px 0 12px;
    }
    /* It opens filled in, with this button where the one was that opened it: a second, slow tap must not send it. */
    app-act {
      animation: rest 0.8s !important;
    }
    @keyframes rest {
      from,
      to {
        pointer-events: none;
      }
    }
  `,
})
export class OmsRecordPaymentPage implements OnInit, OnDestroy {
  private readonly orders = inject(OrdersService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  readonly order_id = input.required<number>();
  readonly type = input<TradeType>();
  readonly sourceType = input.required<'purchase-order' | 'sale-order'>();
  readonly sourceId = input.required<number>();
  /** To the last cent, and without what is under way. */
  readonly paymentDueAmount = model(0);
  readonly orderStatusDetail = model.required<OmsOrderDetail>();

  readonly payment = new OutsidePayment<OrderPaymentRecord, OrderPayment, 'amount' | 'organization_id'>({
    name: 'RecordPayment',
    lasting: ['amount', 'organization_id'],
    modes: 'Order',
    latest: () => this.read().pipe(map(({ data }) => data.payments ?? [])),
    isSame: ({ amount, currencyCode, createdOrgId }, sent) =>
      isSameAmount(amount, sent.amount, currencyCode) && createdOrgId === sent.organization_id,
  });
  /** The order was taken back meanwhile. */
  readonly isWithdrawn = signal(false);

  ngOnInit(): void {
    this.payment.begin(String(this.order_id()), this.paymentDueAmount());
  }
  ngOnDestroy(): void {
    this.payment.leave();
  }

  /** The buyer says what it paid, the seller what it got. */
  get paymentMadeText(): boolean {
    return this.sourceType() === 'purchase-order';
  }
  get currency(): string {
    const { currencyCode, order_data } = this.orderStatusDetail();
    return currencyCode ?? order_data.currencyCode;
  }

  get fullPaymentDueAmount(): boolean {
    return this.payment.record_payment_form.value.amnt_transfered === this.paymentDueAmount();
  }
  changeEvent(isFull: boolean): void {
    const amount = this.payment.record_payment_form.controls.amnt_transfered;
    amount.markAsDirty();
    amount.setValue(isFull ? this.paymentDueAmount() : null);
  }

  triggerFilePicker(): void {
    this._aws.triggerTraderEvent(TraderEventType.Add_proof, { sourcePage: `${PAGE} Page` });
  }

  recPaymentSubmitByRef(): void {
    this._aws.triggerTraderEvent(TraderEventType.Order_record_payment_confirm, { sourcePage: `${PAGE} Page` });
    void this.recPayFormSubmit();
  }
  recPayFormSubmit(): Promise<void> {
    return this.payment.submit(async () => {
      if (!(await this.isOther())) return;
      const post = this.paymentMadeText ? this.orders.recordPaymentMade : this.orders.recordPaymentReceived;
      try {
        if (await this.payment.send(() => this.record(), post)) await this.payment.done(true);
      } catch (failure) {
        if (isRefused(failure)) this.lookAtOrder();
        throw failure;
      }
    });
  }
  private read(): Observable<OmsOrderAnswer> {
    return this.paymentMadeText ? this.orders.omsPurchaseOrderDetail(this.sourceId()) : this.orders.omsSaleOrderDetail(this.sourceId());
  }
  /** What a refusal speaks of, such as a payment that the other side has recorded meanwhile, shows here. */
  private lookAtOrder(): void {
    this.read().subscribe({
      next: ({ data }) => {
        this.isWithdrawn.set(ownStatus(data) === 'Order Withdrawn');
        this.orderStatusDetail.set(data);
        this.paymentDueAmount.set(openAmount(data));
      },
      error: () => undefined,
    });
  }

  /** What the other side has recorded, and this one hasn't answered. */
  readonly theirs = computed(() => {
    const isTheirs = ({ createdOrgId }: OrderPayment) => !!createdOrgId && createdOrgId !== storage.record('organization')?._id;
    return this.orderStatusDetail().payments?.filter(payment => payment.paymentStatus === 'Initiated' && isTheirs(payment)) ?? [];
  });
  theirsText({ amount = 0 }: OrderPayment): string {
    return translate('check-the-payment-text', { name: this.partner, amount: sumText({ amount, currency: this.currency }) });
  }
  check(theirs: OrderPayment): void {
    void this.payment.done(theirs);
  }
  private get partner(): string | undefined {
    return this.orderStatusDetail()[this.paymentMadeText ? 'vendor_data' : 'customer_data'].business_name;
  }
  /**
   * One transfer that both sides write down would count twice: the second record is the answer to the first. Where a bank has
   * kept a fee on the way, only the user knows whether it is the same one.
   */
  private async isOther(): Promise<boolean> {
    const { amount } = this.payment.made;
    const same = this.theirs().find(theirs => isSameAmount(theirs.amount, amount, this.currency));
    if (same) return this.offer(same);
    const near = this.theirs().find(theirs => Math.abs((theirs.amount ?? 0) - amount) <= amount * FEE);
    if (!near) return true;
    return this.overlays.ask({
      title: translate('is-it-another-payment'),
      text: `${this.theirsText(near)} ${translate('is-it-another-payment-text')}`,
      yes: translate('record-another-payment'),
      no: translate('cancel'),
    });
  }
  private async offer(theirs: OrderPayment): Promise<false> {
    const checks = await this.overlays.ask({
      title: translate('they-have-recorded-it', { name: this.partner }),
      text: translate('they-have-recorded-it-text'),
      sums: [{ amount: theirs.amount ?? 0, currency: this.currency }],
      facts: [{ label: translate('payment-date'), value: fullDay(theirs.paymentDate) }],
      yes: translate('check-the-payment'),
      no: translate('cancel'),
    });
    if (checks) await this.payment.done(theirs);
    return false;
  }
  private record(): OrderPaymentRecord {
    return {
      ...this.payment.made,
      sourceId: String(this.order_id()),
      sourceType: this.sourceType(),
      orderId: Math.trunc(Number(this.order_id())),
      paymentDate: this.payment.record_payment_form.value.payment_initiation_date!,
      organization_id: storage.record('organization')?._id ?? '',
      currencyCode: this.currency,
      type: this.paymentMadeText ? 'payment-made' : 'payment-received',
    };
  }

  /** The order may have got the payment although nobody heard of it. */
  dismiss(): void {
    void this.payment.way.out(this.payment.isUnsure);
  }
  async orderWithdrawn(): Promise<void> {
    if (!(await this.payment.way.out())) return;
    void this.nav.navigateForward(`/${routingURL.OmsOrderWithdrawPage}`);
  }
}
