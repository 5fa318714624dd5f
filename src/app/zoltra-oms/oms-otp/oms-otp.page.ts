import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { map, type Observable, of } from 'rxjs';
import { type Sum, sumsOf, sumText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { OmsOrderBody, OmsOrderRecord, OmsOtpRequest, OmsStatusUpdateRequest, OrderStatusResponse } from '@app/records/orders';
import type { Data } from '@app/records/app';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { OtpService } from '@app/services/otp.service';
import { UtilService } from '@app/services/util.service';
import { CodeDialogComponent } from '@app/ui/code-dialog.component';
import type { Fact } from '@app/ui/facts.component';
import { OTP_ACTION_TYPES } from '../status-actions';
import { newOrderTerms } from '../order-terms';
import { idempotentOrder } from '../placed-orders';

/** The response when an order was created. */
export type NewOrderResponse = Partial<Data<{ vemo_order: { purchaseOrderId?: number; saleOrderId?: number } }>>;
export type OrderSourcePage = 'purchaseOrderDetailPage' | 'saleOrderDetailPage';

type OrderResponse = NewOrderResponse & OrderStatusResponse;

/** The titles for a change of an order's status. "Initialized" asks the other side to close the order, "Closed" agrees to it. */
const TITLES: Record<string, string> = { Accepted: 'accept-the-order', Closed: 'close-the-order', Initialized: 'close-the-order' };

/**
 * Confirms placing, accepting or closing an order with a one-time code. The opener must have requested the first code. Closes
 * with true when it is done, and with "unknown" when the response was lost.
 */
@Component({
  selector: 'app-oms-otp',
  imports: [CodeDialogComponent, PipeModule],
  template: `
    <app-code-dialog
      [title]="title | notTranslate"
      [sums]="sums()"
      [whom]="whom"
      [facts]="terms()"
      [yes]="yes"
      [sendCode]="reSendOtp"
      [confirm]="verify"
      [findLostResult]="findOrder"
      (done)="finish($event)"
      (closed)="dismiss($event)"
      (helpOpened)="troubleInGetOtp()"
    />
  `,
})
export class OmsOtpPage implements OnInit {
  private readonly orders = inject(OrdersService);
  private readonly otp = inject(OtpService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);

  readonly omsOrderFormValue = input<OmsOrderBody>();
  readonly omsStatusValue = input<OmsStatusUpdateRequest>();
  readonly sourcePage = input<OrderSourcePage>();
  readonly orderId = input<string>();
  readonly corePage = input<'LogisticsOrderDetail'>();
  /** The total of an existing order. For a new order, the total comes from the form. */
  readonly sum = input<Partial<Sum>>();
  /** The other side of the trade. */
  readonly partner = input<string>();
  /** The terms that the user agrees to, besides the total. */
  readonly facts = input<readonly Fact[]>();

  readonly terms = computed(() => {
    const order = this.omsOrderFormValue();
    return this.facts() ?? (order ? newOrderTerms(order) : []);
  });
  /** Places a new order only once, even if a response is lost. */
  private once?: ReturnType<typeof idempotentOrder>;
  /** The order was placed by an earlier request, which had other values than the current one. */
  private isOutdated = false;
  private readonly exit = new PageExit();

  ngOnInit(): void {
    const order = this.omsOrderFormValue();
    if (order) this.once = idempotentOrder(this.orders, order);
  }

  get title(): string {
    return this.omsOrderFormValue() ? 'place-the-order' : (TITLES[this.omsStatusValue()?.status ?? ''] ?? 'otp-verification');
  }
  readonly sums = computed((): Sum[] => {
    const { grandTotal: amount, currencyCode: currency } = this.omsOrderFormValue() ?? {};
    return sumsOf([this.sum() ?? { amount, currency }]);
  });
  /** The label of the button: the action, with the amount that the user commits to. Closing an order commits them to none. */
  get yes(): string {
    const [sum] = this.sums();
    const isCommitment = ['place-the-order', 'accept-the-order'].includes(this.title);
    return sum && isCommitment ? translate(`${this.title}-for`, { amount: sumText(sum) }) : translate(this.title);
  }
  get whom(): string {
    const order = this.omsOrderFormValue();
    const isBuyer = order ? order.tradeType === 'Buy' : this.sourcePage() === 'purchaseOrderDetailPage';
    const name = this.partner() ?? order?.importer_or_exporter_details?.company_name;
    return name ? translate(isBuyer ? 'You buy from {name}' : 'You sell to {name}', { name }) : '';
  }

  /** The request for a code. The platform finds the user's phone by their e-mail address, which is stored as "sign_up". */
  private get request(): OmsOtpRequest {
    const [order, orderId] = [this.omsOrderFormValue(), this.orderId()];
    const actionType = order ? 'Order Initiation' : OTP_ACTION_TYPES[this.omsStatusValue()?.status ?? ''];
    return {
      otpChannel: 'Phone',
      deliveredTo: storage.text('sign_up'),
      ...(actionType && { actionType }),
      ...(!order && this.sourcePage() && orderId && { orderId: String(orderId) }),
    };
  }
  readonly reSendOtp = (): Observable<unknown> => {
    this.report('Tap On Resend OTP');
    return this.otp.omsOtpTrigger(this.request);
  };

  readonly verify = (otp: string): Observable<OrderResponse> => {
    const { otpChannel, deliveredTo, actionType } = this.request;
    const code = { otp, otpChannel, deliveredTo };
    const order = this.omsOrderFormValue();
    if (order) return this.place(order, code);
    const update = { ...this.omsStatusValue()!, ...code, ...(actionType && { actionType }) };
    return this.sourcePage() === 'saleOrderDetailPage'
      ? this.orders.omsUpdateSaleOrderStatus(update)
      : this.orders.omsUpdatePurchaseOrderStatus(update);
  };

  private place(order: OmsOrderBody, code: Pick<OmsOtpRequest, 'otpChannel' | 'deliveredTo'> & { otp: string }): Observable<OrderResponse> {
    const post = (body: OmsOrderBody) => this.orders.createOmsOrder({ ...body, ...code, actionType: 'Order Initiation' });
    return this.once!.deliver(order, post).pipe(
      map(sent => {
        this.isOutdated = !!sent.isOther;
        return sent.found ? responseOf(sent.found) : sent.answer;
      }),
    );
  }
  /** Looks for a new order whose response was lost. */
  readonly findOrder = (): Observable<OrderResponse | undefined> =>
    this.once?.findArrived().pipe(map(order => order && responseOf(order))) ?? of(undefined);

  async finish(orderResponse: OrderResponse): Promise<void> {
    await this.exit.leave(true);
    this.once?.forget();
    if (this.isOutdated)
      await this.overlays.ask({ title: translate('sent-before'), text: translate('sent-before-text'), yes: translate('Ok') });
    // An accepted or closed order changes what the business owes and can borrow, so balances and debts reload.
    if (!this.omsOrderFormValue()) this.util.isVirtualPage.next(true);
    // The success pages only link to orders of goods. For a transport order, the page below shows the new status.
    if (this.corePage() === 'LogisticsOrderDetail') return;
    const [orderCreateBody, sourcePage, status] = [this.omsOrderFormValue(), this.sourcePage(), this.omsStatusValue()?.status];
    if (orderCreateBody) void this.overlays.modal('OrderInitiatedSuccessfullyPage', { orderResponse, orderCreateBody });
    else if (status === 'Accepted') void this.overlays.modal('OmsOrderPlacedSuccessfullyPage', { orderResponse });
    else if (status === 'Initialized') void this.overlays.modal('OmsOrderCloseInitiatedPage');
    else if (status === 'Closed') void this.overlays.modal('OmsOrderCloseSuccessfullyPage', { orderResponse, sourcePage });
  }
  dismiss(isUnknown: boolean): void {
    void this.exit.leave(isUnknown ? 'unknown' : undefined);
  }

  troubleInGetOtp(): void {
    this.report('Tap On Trouble In Get OTP');
  }
  private report(userAction: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Add_order_actions, { userAction, sourcePage: 'Oms Otp Page' });
  }
}

const responseOf = ({ puchase_order, sale_order }: OmsOrderRecord): NewOrderResponse => ({
  data: { vemo_order: { purchaseOrderId: puchase_order?.id, saleOrderId: sale_order?.id } },
});
