import { inject, signal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { ConsentDocument } from '@app/records/app';
import type { OmsOrderDetail, OmsStatusUpdateRequest, OrderConsent, OrderDispute } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OtpPhoneNumber } from '@app/services/otp-phone-number';
import { OrdersService } from '@app/services/orders.service';
import { OtpService } from '@app/services/otp.service';
import { UtilService } from '@app/services/util.service';
import type { Commitment } from '@app/ui/commitment.component';
import { openAmount } from './order-detail/order-status';
import { OTP_ACTION_TYPES, type StatusAction, statusActionsOf, confirmationOf } from './status-actions';
import { readOrder, type Side, SIDES } from './order-sides';
import { commitmentOf, goodsText, type OrderDecision } from './order-terms';

/** What the page knows about an order besides its record. */
export interface OrderContext {
  side: Side;
  /** Set while a dispute is open. */
  dispute?: OrderDispute | null;
  /** The loan product for this kind of order, and that of the buyer's credit line. They may still be loading. */
  loan: { product?: string; creditLineProduct?: string };
  /** Set for transport orders. The code dialog needs it, because it opens no success page for them. */
  corePage?: 'LogisticsOrderDetail';
}
/** What the page has to do next: reload the order, with or without a loading indicator, or record a payment. */
type Outcome = 'reload' | 'reload-quietly' | { recordPaymentFor: OmsOrderDetail };

/** Runs the actions that change the status of an order, for one of its two sides. One action runs at a time. */
export class OrderStatusUpdater {
  private readonly orders = inject(OrdersService);
  private readonly otp = inject(OtpService);
  private readonly phone = inject(OtpPhoneNumber);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);

  readonly sending = new Sending({ waiting: new PendingRequest() });
  /** The button that was tapped, until its action ends. */
  readonly running = signal<StatusAction | undefined>(undefined);
  /** The context of the running action. */
  private context!: OrderContext;

  async updateStatus(action: StatusAction, record: Pick<OmsOrderDetail, 'id'>, context: OrderContext): Promise<Outcome | undefined> {
    this.running.set(action);
    this.context = context;
    const outcome = await this.sending.send(async () => {
      const now = await this.reloadOrder(record);
      if (!now) return undefined;
      // The other side may have closed the order since the page loaded it. Then this tap completes the closure instead of requesting it.
      const current = statusActionsOf(now, context.side).find(({ name }) => name === action.name) ?? action;
      const request = await this.createRequest(current, now);
      return request && (await this.confirm(current, request, now));
    });
    this.running.set(undefined);
    // Balances and debts reload. After a change with a one-time code, `OmsOtpPage` does this.
    if (outcome === 'reload') this.util.isVirtualPage.next(true);
    return outcome;
  }

  /** Loads the order again before the user confirms anything, because the page may have been open since before the last payment. */
  private async reloadOrder({ id }: Pick<OmsOrderDetail, 'id'>): Promise<OmsOrderDetail | undefined> {
    return (await this.sending.waiting.send(readOrder(this.orders, this.context.side, id)))?.data;
  }
  /** Returns undefined when the user has left in the meantime. */
  private async createRequest(action: StatusAction, record: OmsOrderDetail): Promise<OmsStatusUpdateRequest | undefined> {
    const states = await this.sending.waiting.send(this.orders.omsOrderDocStatusList({ skip: 0, limit: 10, type: 'Order' }));
    if (!states) return undefined;
    const state = states.find(s => s.stateName === action.state);
    if (!state) throw new Error(`No state ${action.state}`);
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

  private async confirm(action: StatusAction, request: OmsStatusUpdateRequest, record: OmsOrderDetail): Promise<Outcome | undefined> {
    const { side } = this.context;
    const isCustomer = record.customerOrganizationId === storage.record('organization')?._id;
    const confirmationContext = {
      side,
      isCustomer,
      isPaid: record.order_data.paymentStatusName === 'Paid',
      isGuaranteed: request.isPgEnabled,
    };
    const confirmation = confirmationOf(action.control, request.status, confirmationContext);
    const sourcePage = SIDES[side].dialogPage;
    const locked = { disableClose: true };
    switch (confirmation) {
      case 'consent': {
        const consentDocument = await this.requestLoanConsent(record);
        return consentDocument && this.otpGenerate({ ...request, input: toOrderConsent(consentDocument) }, record);
      }
      case 'code':
        return this.otpGenerate(request, record);
      case 'rejectDialog':
      case 'withdrawDialog': {
        // These dialogs reject or withdraw either the order itself or the request to close it.
        const isReject = confirmation === 'rejectDialog';
        const isOrder = request.status === (isReject ? 'Rejected' : 'Withdrawn');
        // Whoever rejects or withdraws an order only has to recognise it: by its total, the partner and the goods.
        const goods = { label: translate('goods'), value: goodsText(record.itemDocuments) };
        const about = isOrder ? { ...this.commitment(record, 'agree'), facts: [goods] } : this.commitment(record, 'keep-open');
        const actionType = `${isOrder ? 'Order' : 'Closure'} ${isReject ? 'Reject' : 'Withdraw'}`;
        const data = { bodyValue: request, sourcePage, about, actionType };
        const dialog = isReject ? 'OmsOrderRejectDialogComponent' : 'OmsOrderWithdrawDialogComponent';
        return (await this.overlays.dialog(dialog, data, locked)) ? 'reload' : undefined;
      }
      case 'closeDialog': {
        const about = this.commitment(record, 'close');
        const isAnythingOpen = about.facts.some(({ value }) => value);
        if (!isAnythingOpen) return this.otpGenerate(request, record);
        const data = { bodyValue: request, about, sourcePage: this.context.corePage ? SIDES.sale.dialogPage : sourcePage };
        const confirmed = await this.overlays.dialog<OmsStatusUpdateRequest>('OmsCloseOrderDialogComponent', data, locked);
        return confirmed && this.otpGenerate(confirmed, record);
      }
      case 'closeSheet':
        return this.closeOrder(request, record);
    }
  }

  /** Asks the buyer to agree to the loan, and returns the text that they have agreed to. */
  private requestLoanConsent({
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
    return this.overlays.modal<ConsentDocument>('PgConsentPdfPage', { data, productsDeta: this.context.loan.creditLineProduct });
  }

  /** The summary of the order that the user reads before this decision. */
  private commitment(record: OmsOrderDetail, decision: OrderDecision): Required<Commitment> {
    const { side } = this.context;
    const { partner, partnerText } = SIDES[side];
    const about = commitmentOf(record, translate(partnerText, { name: record[partner].business_name }), decision);
    // An open dispute is listed with what else is still open.
    const dispute = decision !== 'agree' && this.context.dispute ? [{ label: translate('dispute'), value: translate('still-open') }] : [];
    return { ...about, facts: [...about.facts, ...dispute] };
  }

  /** Asks what to do about an order that isn't fully paid: close it anyway, or record a payment first. */
  private async closeOrder(request: OmsStatusUpdateRequest, record: OmsOrderDetail): Promise<Outcome | undefined> {
    const about = this.commitment(record, 'close');
    const { corePage } = this.context;
    const canRecord = !corePage && openAmount(record) > 0;
    const inputs = { about, canRecord, ...(corePage && { sourcePage: 'logisticsDetailPage' as const }) };
    const choice = await this.overlays.modal<'close_it_anyway' | 'record_payment'>('OmsMyOrderDetailCloseBottomPage', inputs);
    if (corePage) this._aws.triggerTraderEvent(TraderEventType.Logistics_force_close, { sourcePage: 'Logistics Orders Detail Page' });
    if (choice === 'close_it_anyway') return this.otpGenerate(request, record);
    return choice && { recordPaymentFor: record };
  }

  /** Sends the one-time code, and opens the dialog that changes the status with it. */
  private async otpGenerate(request: OmsStatusUpdateRequest, record: OmsOrderDetail): Promise<Outcome | undefined> {
    if (!(await this.phone.ensureKnown())) return undefined;
    const { order_data } = record;
    const { side, corePage } = this.context;
    const orderId = String(order_data.id);
    const actionType = OTP_ACTION_TYPES[request.status];
    const otpRequest = { otpChannel: 'Phone', deliveredTo: storage.text('sign_up'), ...(actionType && { actionType }), orderId } as const;
    if ((await this.sending.waiting.send(this.otp.omsOtpTrigger(otpRequest))) === undefined) return undefined;
    const answer = await this.overlays.modal('OmsOtpPage', {
      omsStatusValue: request,
      sourcePage: SIDES[side].codePage,
      orderId,
      ...(corePage && { corePage }),
      // An amount would look as if the closure had to be paid.
      ...(request.status === 'Accepted' && { sum: { amount: order_data.grandTotal, currency: order_data.currencyCode } }),
      // When requesting a closure, the user has just read what is still open.
      facts: request.status === 'Initialized' ? [] : this.commitment(record, request.status === 'Accepted' ? 'agree' : 'close').facts,
      partner: record[SIDES[side].partner].business_name,
    });
    // An order of goods also reloads if the dialog was only closed: the other side may have changed it meanwhile.
    return answer || !corePage ? 'reload-quietly' : undefined;
  }
}

/** The consent of the signed-in business, in the format of the services. */
export const toOrderConsent = ({ docname, doctype, docversion, docscript }: ConsentDocument): OrderConsent => ({
  user_id: storage.record('organization')?._id,
  document_name: docname,
  document_type: doctype,
  document_version: docversion,
  document_script: docscript,
  approval_status: 'Approved',
});
