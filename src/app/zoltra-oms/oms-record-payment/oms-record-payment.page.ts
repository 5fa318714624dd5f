import { Component, computed, inject, input, model, type OnDestroy, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable } from 'rxjs';
import { fullDay } from '@app/core/dates';
import { isSameAmount, sumText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { isRefused } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { OmsOrderResponse, OmsOrderDetail, OrderPayment, OrderPaymentRecord, TradeType } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { openAmount, waitingPayments } from '../order-detail/order-status';
import { ownStatus } from '../order-sides';
import { RecordedPaymentForm } from '../recorded-payment-form';
import { RecordedPaymentFormComponent } from '../recorded-payment-form.component';

const PAGE = 'Oms Record Payment';
/** Banks keep less than this share of a transfer as their fee. */
const MAX_FEE_SHARE = 0.1;

/**
 * Records a payment that was made outside the app. Closes with true once it is recorded, or with the other side's record of
 * the same payment.
 */
@Component({
  selector: 'app-oms-record-payment',
  imports: [BaseModule, MoneyComponent, OutcomeComponent, RecordedPaymentFormComponent],
  templateUrl: './oms-record-payment.page.html',
  styles: `
    .full {
      width: 100%;
      margin: -8px 0 12px;
    }
    /* The form opens filled in, so a double tap on the button that opens it must not submit it. */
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
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  readonly order_id = input.required<number>();
  /** Currently unused: `sourceType` tells which side records the payment. */
  readonly type = input<TradeType>();
  readonly sourceType = input.required<'purchase-order' | 'sale-order'>();
  readonly sourceId = input.required<number>();
  /** The exact open amount, without unconfirmed payments. */
  readonly paymentDueAmount = model(0);
  readonly orderStatusDetail = model.required<OmsOrderDetail>();

  readonly payment = new RecordedPaymentForm<OrderPaymentRecord, OrderPayment, 'amount' | 'organization_id'>({
    name: 'RecordPayment',
    storedMembers: ['amount', 'organization_id'],
    modes: 'Order',
    latest: () => this.read().pipe(map(({ data }) => data.payments ?? [])),
    // An order may list its payments without their amounts, or without who has recorded them.
    isSame: ({ amount, currencyCode, createdOrgId }, sent) =>
      isSameAmount(amount ?? sent.amount, sent.amount, currencyCode) && (createdOrgId ?? sent.organization_id) === sent.organization_id,
  });
  /** The order was withdrawn in the meantime. */
  readonly isWithdrawn = signal(false);

  ngOnInit(): void {
    this.payment.begin(String(this.order_id()), this.paymentDueAmount());
  }
  ngOnDestroy(): void {
    this.payment.leave();
  }

  /** True for the buyer, who records a payment made. The seller records a payment received. */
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
      if (!(await this.isNewPayment())) return;
      const post = this.paymentMadeText ? this.orders.recordPaymentMade : this.orders.recordPaymentReceived;
      try {
        if (!(await this.payment.send(() => this.createRecord(), post))) return;
        // Balances and debts reload.
        this.util.isVirtualPage.next(true);
        await this.payment.done(true);
      } catch (failure) {
        if (isRefused(failure)) this.reloadOrder();
        throw failure;
      }
    });
  }
  private read(): Observable<OmsOrderResponse> {
    return this.paymentMadeText ? this.orders.omsPurchaseOrderDetail(this.sourceId()) : this.orders.omsSaleOrderDetail(this.sourceId());
  }
  /** Reloads the order after a refusal, to show the reason, such as a payment that the other side has recorded in the meantime. */
  private reloadOrder(): void {
    this.read().subscribe({
      next: ({ data }) => {
        this.isWithdrawn.set(ownStatus(data) === 'Order Withdrawn');
        this.orderStatusDetail.set(data);
        this.paymentDueAmount.set(openAmount(data));
      },
      error: () => undefined,
    });
  }

  /** The payments that the other side has recorded and this side hasn't answered yet. */
  readonly partnerPayments = computed(() => waitingPayments(this.orderStatusDetail(), this.paymentMadeText ? 'purchase' : 'sale').toDecide);
  partnerPaymentText({ amount = 0 }: OrderPayment): string {
    return translate('check-the-payment-text', { name: this.partner, amount: sumText({ amount, currency: this.currency }) });
  }
  /** Leaves the form, for the page on which the user accepts or rejects that payment. */
  check(theirs: OrderPayment): void {
    void this.payment.done(theirs);
  }
  private get partner(): string | undefined {
    return this.orderStatusDetail()[this.paymentMadeText ? 'vendor_data' : 'customer_data'].business_name;
  }
  /**
   * Whether this is a different payment from those that the other side has recorded. If both sides recorded the same transfer,
   * it would count twice. If the amounts differ by no more than a bank's fee, only the user can tell.
   */
  private async isNewPayment(): Promise<boolean> {
    const { amount } = this.payment.commonFields;
    const same = this.partnerPayments().find(theirs => isSameAmount(theirs.amount, amount, this.currency));
    if (same) return this.offerToCheck(same);
    const near = this.partnerPayments().find(theirs => Math.abs((theirs.amount ?? 0) - amount) <= amount * MAX_FEE_SHARE);
    if (!near) return true;
    return this.overlays.ask({
      title: translate('is-it-another-payment'),
      text: `${this.partnerPaymentText(near)} ${translate('is-it-another-payment-text')}`,
      yes: translate('record-another-payment'),
      no: translate('cancel'),
    });
  }
  private async offerToCheck(theirs: OrderPayment): Promise<false> {
    const wantsToCheck = await this.overlays.ask({
      title: translate('they-have-recorded-it', { name: this.partner }),
      text: translate('they-have-recorded-it-text'),
      sums: [{ amount: theirs.amount ?? 0, currency: this.currency }],
      facts: [{ label: translate('payment-date'), value: fullDay(theirs.paymentDate) }],
      yes: translate('check-the-payment'),
      no: translate('cancel'),
    });
    if (wantsToCheck) await this.payment.done(theirs);
    return false;
  }
  private createRecord(): OrderPaymentRecord {
    return {
      ...this.payment.commonFields,
      sourceId: String(this.order_id()),
      sourceType: this.sourceType(),
      orderId: Math.trunc(Number(this.order_id())),
      paymentDate: this.payment.record_payment_form.value.payment_initiation_date!,
      organization_id: storage.record('organization')?._id ?? '',
      currencyCode: this.currency,
      type: this.paymentMadeText ? 'payment-made' : 'payment-received',
    };
  }

  /** If the response was lost, the payment may still be recorded, so the order's page must reload. */
  dismiss(): void {
    void this.payment.exit.leave(this.payment.isUnsure);
  }
  async orderWithdrawn(): Promise<void> {
    if (!(await this.payment.exit.leave())) return;
    void this.nav.navigateForward(`/${routingURL.OmsOrderWithdrawPage}`);
  }
}
