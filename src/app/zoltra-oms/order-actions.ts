import { inject } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { ConsentDocument } from '@app/records/app';
import type { OmsOrderDetail, OmsStatusUpdateRequest, OrderConsent, OrderDispute } from '@app/records/orders';
import { CodePhone } from '@app/services/code-phone';
import { OrdersService } from '@app/services/orders.service';
import { OtpService } from '@app/services/otp.service';
import { UtilService } from '@app/services/util.service';
import type { Commitment } from '@app/ui/commitment.component';
import { openAmount } from './order-detail/progress';
import { readOrder } from './order-reached';
import { CODE_FOR, type Control, type Move, roadOf } from './order-moves';
import { type Side, SIDES } from './order-sides';
import { commitmentOf } from './order-terms';

/** What a page that shows an order does around its actions. */
export interface OrderActionsHost {
  side: Side;
  /** Reports the tap on a button. */
  reportAction(move: Move): void;
  /** Loads the order again, with the sign of loading or quietly. */
  reload(isQuiet: boolean): void;
  recordPayment(record: OmsOrderDetail): void;
  /** The names of the loan product of such orders, and of the buyer's own loan. */
  loanProduct?: string;
  productsDeta?: string;
  /** There while the two sides disagree. */
  dispute?: OrderDispute | null;
  /** Told to the page for the code, where that differs. */
  corePage?: 'LogisticsOrderDetail';
  /** The question before an unpaid order is closed is gone, whatever was chosen. */
  closeSheetClosed?(): void;
}

/** The way of an order from the request to its closure, as one side goes it. One action runs at a time. */
export class OrderActions {
  private readonly orders = inject(OrdersService);
  private readonly otp = inject(OtpService);
  private readonly phone = inject(CodePhone);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);

  orderAcceptBtnDisabled = false;
  orderRejectBtnDisabled = false;
  orderWithdrawBtnDisabled = false;
  orderCloseBtnDisabled = false;
  /** The button that was tapped, until its action asks or ends. */
  running?: Move;
  /** Why nothing came of the last one. */
  failure = '';
  readonly waiting = new Patience();

  constructor(private readonly host: OrderActionsHost) {}

  isDisabled(control: Control): boolean {
    return {
      acceptBtn: this.orderAcceptBtnDisabled,
      rejectBtn: this.orderRejectBtnDisabled,
      withdrawBtn: this.orderWithdrawBtnDisabled,
      closeOrderBtn: this.orderCloseBtnDisabled,
    }[control];
  }
  private lock(isLocked: boolean): void {
    this.orderAcceptBtnDisabled = this.orderRejectBtnDisabled = this.orderWithdrawBtnDisabled = this.orderCloseBtnDisabled = isLocked;
  }

  async updateStatus(move: Move, record: OmsOrderDetail): Promise<void> {
    if (this.running || this.isDisabled(move.control)) return;
    this.lock(true);
    this.running = move;
    this.failure = '';
    this.host.reportAction(move);
    try {
      const now = await this.lookAgain(record);
      const request = now && (await this.request(move, now));
      if (request) await this.go(move, request, now);
    } catch (failure) {
      void this.util.presentToast((this.failure = serverMessage(failure)));
    } finally {
      this.lock(false);
      this.running = undefined;
    }
  }

  /** What somebody is about to end or to accept they read as it stands now: the page may have been open since before the last payment. */
  private async lookAgain({ id }: OmsOrderDetail): Promise<OmsOrderDetail | undefined> {
    return (await this.waiting.answer(readOrder(this.orders, this.host.side, id)))?.data;
  }
  /** Nothing when the user has gone on meanwhile. */
  private async request(move: Move, record: OmsOrderDetail): Promise<OmsStatusUpdateRequest | undefined> {
    const states = await this.waiting.answer(this.orders.omsOrderDocStatusList({ skip: 0, limit: 10, type: 'Order' }));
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

  private async go(move: Move, request: OmsStatusUpdateRequest, record: OmsOrderDetail): Promise<void> {
    const { side } = this.host;
    const isCustomer = record.customerOrganizationId === storage.record('organization')?._id;
    const standing = { side, isCustomer, isPaid: record.order_data.paymentStatusName === 'Paid', isGuaranteed: request.isPgEnabled };
    const road = roadOf(move.control, request.status, standing);
    const sourcePage = SIDES[side].dialogPage;
    const locked = { disableClose: true, panelClass: 'custom-dialog' };
    switch (road) {
      case 'consent': {
        const agreed = await this.agrees(record);
        if (agreed) await this.otpGenerate({ ...request, input: consentTo(agreed) }, record);
        return;
      }
      case 'code':
        return this.otpGenerate(request, record);
      case 'rejectDialog':
      case 'withdrawDialog': {
        const isReject = road === 'rejectDialog';
        const what = request.status === (isReject ? 'Rejected' : 'Withdrawn') ? 'Order' : 'Closure';
        const about = this.commitment(record, what === 'Closure');
        const data = { bodyValue: request, sourcePage, about, actionType: `${what} ${isReject ? 'Reject' : 'Withdraw'}` };
        const dialog = isReject ? 'OmsOrderRejectDialogComponent' : 'OmsOrderWithdrawDialogComponent';
        if (await this.overlays.dialog(dialog, data, locked)) this.host.reload(false);
        return;
      }
      case 'closeDialog': {
        const about = this.commitment(record, true, true);
        const data = { bodyValue: request, about, sourcePage: this.host.corePage ? SIDES.sale.dialogPage : sourcePage };
        const confirmed = await this.overlays.dialog<OmsStatusUpdateRequest>('OmsCloseOrderDialogComponent', data, locked);
        if (confirmed) await this.otpGenerate(confirmed, record);
        return;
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
      currencyCode: this.host.corePage ? currencyCode : order_data.currencyCode,
      vendorOrganizationName: vendor_data.business_name,
      customerOrganizationName: customer_data.business_name,
      loanProduct: this.host.loanProduct,
      paymentDueDate: order_data.paymentDueDate,
      customerOrganizationId: customer_data.system_user_id,
      vendorOrganizationId: vendor_data.system_user_id,
    };
    return this.overlays.modal<ConsentDocument>('PgConsentPdfPage', { data, productsDeta: this.host.productsDeta });
  }

  private commitment(record: OmsOrderDetail, isEnding: boolean, isClosing = false): Required<Commitment> {
    const { side } = this.host;
    const { partner, from } = SIDES[side];
    const about = commitmentOf(record, translate(from, { name: record[partner].business_name }), isEnding, isClosing);
    // Whoever ends an order with an open dispute isn't told that nothing is left to do.
    const dispute = isEnding && this.host.dispute ? [{ label: translate('dispute'), value: translate('still-open') }] : [];
    return { ...about, facts: [...about.facts, ...dispute] };
  }

  private async closeOrder(request: OmsStatusUpdateRequest, record: OmsOrderDetail): Promise<void> {
    const about = this.commitment(record, true, true);
    const canRecord = !this.host.corePage && openAmount(record) > 0;
    const inputs = { about, canRecord, ...(this.host.corePage && { sourcePage: 'logisticsDetailPage' }) };
    const choice = await this.overlays.modal<'close_it_anyway' | 'record_payment'>('OmsMyOrderDetailCloseBottomPage', inputs, 'sheet');
    this.host.closeSheetClosed?.();
    if (choice === 'close_it_anyway') await this.otpGenerate(request, record);
    else if (choice === 'record_payment') this.host.recordPayment(record);
  }

  private async otpGenerate(request: OmsStatusUpdateRequest, record: OmsOrderDetail): Promise<void> {
    if (!(await this.phone.isKnown())) return;
    const { order_data } = record;
    const { side, corePage } = this.host;
    const orderId = String(order_data.id);
    const actionType = CODE_FOR[request.status];
    const asked = { otpChannel: 'Phone', deliveredTo: storage.text('sign_up'), ...(actionType && { actionType }), orderId } as const;
    if ((await this.waiting.answer(this.otp.omsOtpTrigger(asked))) === undefined) return;
    const answer = await this.overlays.modal('OmsOtpPage', {
      omsStatusValue: request,
      sourcePage: SIDES[side].codePage,
      orderId,
      ...(corePage && { corePage }),
      sum: { amount: order_data.grandTotal, currency: order_data.currencyCode },
      facts: this.commitment(record, request.status !== 'Accepted', true).facts,
      partner: record[SIDES[side].partner].business_name,
    });
    if (answer || !corePage) this.host.reload(true);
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
