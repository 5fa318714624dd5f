import { inject, signal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { ConsentDocument } from '@app/records/app';
import type { OmsOrderDetail, OmsStatusUpdateRequest, OrderConsent, OrderDispute } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { CodePhone } from '@app/services/code-phone';
import { OrdersService } from '@app/services/orders.service';
import { OtpService } from '@app/services/otp.service';
import type { Commitment } from '@app/ui/commitment.component';
import { openAmount } from './order-detail/order-standing';
import { CODE_FOR, type Move, movesOf, roadOf } from './order-moves';
import { readOrder, type Side, SIDES } from './order-sides';
import { commitmentOf, goodsText } from './order-terms';

/** What the page knows of an order besides its record. */
export interface OrderContext {
  side: Side;
  /** There while the two sides disagree. */
  dispute?: OrderDispute | null;
  /** The names of the loan product of such orders, and of the buyer's own loan. They may still come. */
  loan: { product?: string; own?: string };
  /** Told to the page for the code, where that differs. */
  corePage?: 'LogisticsOrderDetail';
}
/** What is left to the page: to load the order again, with the sign of loading or quietly, or to record a payment of it. */
type Outcome = 'reload' | 'reload-quietly' | { toPay: OmsOrderDetail };

/** The way of an order from the request to its closure, as one side goes it. One action runs at a time. */
export class OrderActions {
  private readonly orders = inject(OrdersService);
  private readonly otp = inject(OtpService);
  private readonly phone = inject(CodePhone);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);

  readonly sending = new Sending({ waiting: new Patience() });
  /** The button that was tapped, until its action ends. */
  readonly running = signal<Move | undefined>(undefined);
  /** Of the action that runs. */
  private context!: OrderContext;

  async updateStatus(move: Move, record: Pick<OmsOrderDetail, 'id'>, context: OrderContext): Promise<Outcome | undefined> {
    this.running.set(move);
    this.context = context;
    const outcome = await this.sending.send(async () => {
      const now = await this.lookAgain(record);
      if (!now) return undefined;
      // The other side may have closed it since: then this tap ends it, and no longer asks them to.
      const current = movesOf(now, context.side).find(({ name }) => name === move.name) ?? move;
      const request = await this.request(current, now);
      return request && (await this.go(current, request, now));
    });
    this.running.set(undefined);
    if (outcome) this.orders.answered++;
    return outcome;
  }

  /** What somebody is about to end or to accept they read as it stands now: the page may have been open since before the last payment. */
  private async lookAgain({ id }: Pick<OmsOrderDetail, 'id'>): Promise<OmsOrderDetail | undefined> {
    return (await this.sending.waiting.answer(readOrder(this.orders, this.context.side, id)))?.data;
  }
  /** Nothing when the user has gone on meanwhile. */
  private async request(move: Move, record: OmsOrderDetail): Promise<OmsStatusUpdateRequest | undefined> {
    const states = await this.sending.waiting.answer(this.orders.omsOrderDocStatusList({ skip: 0, limit: 10, type: 'Order' }));
    if (!states) return undefined;
    const state = states.find(s => s.stateName === move.state);
    if (!state) throw new Error(`No state ${move.state}`);
    const { id, order_data, requestPaymentGuarentee, customerOrganizationId } = record;
    const isAccepted = state.stateName === 'Accepted';
    return {
      id: String(id),
      status: state.stateName,
      status_key: state.stateKey,
      status_code: state.stateCode,
      orderId: order_data.referenceNumber,
      consentId: order_data.consentId,
      isPgEnabled: !!requestPaymentGuarentee,
      ...((isAccepted || state.stateName === 'Closed') && { customer_organization_id: customerOrganizationId }),
    };
  }

  private async go(move: Move, request: OmsStatusUpdateRequest, record: OmsOrderDetail): Promise<Outcome | undefined> {
    const { side } = this.context;
    const isCustomer = record.customerOrganizationId === storage.record('organization')?._id;
    const standing = { side, isCustomer, isPaid: record.order_data.paymentStatusName === 'Paid', isGuaranteed: request.isPgEnabled };
    const road = roadOf(move.control, request.status, standing);
    const sourcePage = SIDES[side].dialogPage;
    const locked = { disableClose: true };
    switch (road) {
      case 'consent': {
        const agreed = await this.agrees(record);
        return agreed && this.otpGenerate({ ...request, input: consentTo(agreed) }, record);
      }
      case 'code':
        return this.otpGenerate(request, record);
      case 'rejectDialog':
      case 'withdrawDialog': {
        const isReject = road === 'rejectDialog';
        const what = request.status === (isReject ? 'Rejected' : 'Withdrawn') ? 'Order' : 'Closure';
        const goods = { label: translate('goods'), value: goodsText(record.itemDocuments) };
        const about = { ...this.commitment(record, what === 'Closure'), ...(what === 'Order' && { facts: [goods] }) };
        const data = { bodyValue: request, sourcePage, about, actionType: `${what} ${isReject ? 'Reject' : 'Withdraw'}` };
        const dialog = isReject ? 'OmsOrderRejectDialogComponent' : 'OmsOrderWithdrawDialogComponent';
        return (await this.overlays.dialog(dialog, data, locked)) ? 'reload' : undefined;
      }
      case 'closeDialog': {
        const about = this.commitment(record, true, true);
        if (!about.facts.some(({ value }) => value)) return this.otpGenerate(request, record);
        const data = { bodyValue: request, about, sourcePage: this.context.corePage ? SIDES.sale.dialogPage : sourcePage };
        const confirmed = await this.overlays.dialog<OmsStatusUpdateRequest>('OmsCloseOrderDialogComponent', data, locked);
        return confirmed && this.otpGenerate(confirmed, record);
      }
      case 'closeSheet':
        return this.closeOrder(request, record);
    }
  }

  /** What the buyer has read and agreed to. */
  private agrees({
    createdAt,
    currencyCode,
    order_data,
    customer_data,
    vendor_data,
  }: OmsOrderDetail): Promise<ConsentDocument | undefined> {
    const data = {
      createdAt,
      amount: order_data.grandTotal,
      currencyCode: this.context.corePage ? currencyCode : order_data.currencyCode,
      vendorOrganizationName: vendor_data.business_name,
      customerOrganizationName: customer_data.business_name,
      loanProduct: this.context.loan.product,
      paymentDueDate: order_data.paymentDueDate,
      customerOrganizationId: customer_data.system_user_id,
      vendorOrganizationId: vendor_data.system_user_id,
    };
    return this.overlays.modal<ConsentDocument>('PgConsentPdfPage', { data, productsDeta: this.context.loan.own });
  }

  private commitment(record: OmsOrderDetail, isEnding: boolean, isClosing = false): Required<Commitment> {
    const { side } = this.context;
    const { partner, from } = SIDES[side];
    const about = commitmentOf(record, translate(from, { name: record[partner].business_name }), isEnding, isClosing);
    // Whoever ends an order with an open dispute isn't told that nothing is left to do.
    const dispute = isEnding && this.context.dispute ? [{ label: translate('dispute'), value: translate('still-open') }] : [];
    return { ...about, facts: [...about.facts, ...dispute] };
  }

  private async closeOrder(request: OmsStatusUpdateRequest, record: OmsOrderDetail): Promise<Outcome | undefined> {
    const about = this.commitment(record, true, true);
    const { corePage } = this.context;
    const canRecord = !corePage && openAmount(record) > 0;
    const inputs = { about, canRecord, ...(corePage && { sourcePage: 'logisticsDetailPage' as const }) };
    const choice = await this.overlays.modal<'close_it_anyway' | 'record_payment'>('OmsMyOrderDetailCloseBottomPage', inputs);
    if (corePage) this._aws.triggerTraderEvent(TraderEventType.Logistics_force_close, { sourcePage: 'Logistics Orders Detail Page' });
    if (choice === 'close_it_anyway') return this.otpGenerate(request, record);
    return choice && { toPay: record };
  }

  private async otpGenerate(request: OmsStatusUpdateRequest, record: OmsOrderDetail): Promise<Outcome | undefined> {
    if (!(await this.phone.isKnown())) return undefined;
    const { order_data } = record;
    const { side, corePage } = this.context;
    const orderId = String(order_data.id);
    const actionType = CODE_FOR[request.status];
    const asked = { otpChannel: 'Phone', deliveredTo: storage.text('sign_up'), ...(actionType && { actionType }), orderId } as const;
    if ((await this.sending.waiting.answer(this.otp.omsOtpTrigger(asked))) === undefined) return undefined;
    const answer = await this.overlays.modal('OmsOtpPage', {
      omsStatusValue: request,
      sourcePage: SIDES[side].codePage,
      orderId,
      ...(corePage && { corePage }),
      sum: { amount: order_data.grandTotal, currency: order_data.currencyCode },
      // Whoever asks to close it has just read what is still open.
      facts: request.status === 'Initialized' ? [] : this.commitment(record, request.status !== 'Accepted', true).facts,
      partner: record[SIDES[side].partner].business_name,
    });
    return answer || !corePage ? 'reload-quietly' : undefined;
  }
}

/** The consent of the signed-in business, as the services keep it. */
export const consentTo = ({ docname, doctype, docversion, docscript }: ConsentDocument): OrderConsent => ({
  user_id: storage.record('organization')?._id,
  document_name: docname,
  document_type: doctype,
  document_version: docversion,
  document_script: docscript,
  approval_status: 'Approved',
});
