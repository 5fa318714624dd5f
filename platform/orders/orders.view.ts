import type {
  AmendmentDecision,
  OmsAmendmentRecord,
  OmsOrderDetail,
  OmsOrderRecord,
  OrderData,
  OrderOutcome,
  OrderParties,
  OrderParty,
  OrderPayment,
  OrderStatusResponse,
} from '@app/records/orders';
import { isGoods, writtenTerms } from '@app/zoltra-oms/order-terms';
import { nameOf } from '../businesses/organizations';
import { isPartner } from '../businesses/partners';
import { profileOf } from '../businesses/profiles';
import { organizationFor } from '../businesses/profiles.view';
import { businessOf } from '../callers';
import { type Call, firstValue, pageOf } from '../endpoint';
import { answers } from '../market/answers';
import { partDueDateOf } from '../money/instalments';
import { paymentStatusOf } from '../money/ledger';
import { unpaidAmountOf, hasArrived, type PaymentRow, paymentsOf } from '../money/payments';
import { type AmendmentRow, openAmendment } from './amendments';
import {
  consentIdOf,
  documentId,
  isAgreed,
  isLogistics,
  isRunning,
  orderNumberOf,
  type OrderRow,
  orders,
  type OrderState,
  referenceOf,
  type Side,
  sideOf,
} from './orders';

/** The status of an order as one side reads it. */
export function statusOf(order: OrderRow, side: Side): string {
  const isOwn = order.placedBy === side;
  const words: Record<OrderState, string> = {
    created: isOwn ? 'Order Initiated' : 'Order Pending',
    confirmed: openAmendment(order) ? 'Amendment Pending' : 'Order Confirmed',
    rejected: 'Order Rejected',
    withdrawn: 'Order Withdrawn',
    cancelled: 'Order Cancelled',
    closing: order.closureBy === side ? 'Closure Initiated' : 'Closure Pending',
    closed: 'Order Closed',
  };
  return words[order.state];
}
/** The statuses of orders and of their payments, in the order in which they occur. */
export const ORDER_STATUSES = [
  'Order Initiated',
  'Order Pending',
  'Order Confirmed',
  'Amendment Pending',
  'Closure Initiated',
  'Closure Pending',
  'Order Closed',
  'Order Rejected',
  'Order Withdrawn',
  'Order Cancelled',
];
export const PAYMENT_STATUSES = ['Unpaid', 'Partially Paid', 'Payment sent', 'Paid'];

/** The goods of an order in short, without added charges. */
export const goodsOf = ({ lines }: OrderRow) =>
  lines.filter(isGoods).map(({ itemName, quantity, unitCode }) => ({ itemName, quantity, unitCode }));

/** The fields that lists and details of orders share. */
const viewBasics = (order: OrderRow): Omit<OrderData, 'id' | 'referenceNumber'> => ({
  docNumber: orderNumberOf(order),
  tradeType: order.placedBy === 'buyer' ? 'Buy' : 'Sell',
  buyerStatus: statusOf(order, 'buyer'),
  sellerStatus: statusOf(order, 'seller'),
  paymentStatusName: paymentStatusOf(order),
  grandTotal: order.grandTotal,
  currencyCode: order.currencyCode,
});
const viewParties = (order: OrderRow): OrderParties => ({
  customerOrganizationId: order.buyer,
  customerOrganizationName: nameOf(order.buyer),
  vendorOrganizationId: order.seller,
  vendorOrganizationName: nameOf(order.seller),
  createdAt: order.createdAt,
});

const viewOrderRow = (order: OrderRow): OmsOrderRecord => ({
  id: Number(order._id),
  productKey: isLogistics(order) ? 'logistics' : 'commerce',
  ...viewBasics(order),
  ...viewParties(order),
  puchase_order: { id: documentId(order, 'buyer') },
  sale_order: { id: documentId(order, 'seller') },
  products: goodsOf(order),
});

const paymentWord = (payment: PaymentRow): string => {
  if (hasArrived(payment)) return 'Accepted';
  return payment.status === 'Initiated' ? 'Waiting' : 'Rejected';
};
export const viewPayments = (order: OrderRow) =>
  paymentsOf(order).map((p): OrderPayment => ({
    id: Number(p._id),
    paymentStatus: hasArrived(p) ? 'Accepted' : p.status,
    paymentStatusName: paymentWord(p),
    transactionType: p.paymentModeName,
    amount: p.amount,
    currencyCode: p.currencyCode,
    paymentDate: p.paymentDate,
    paymentModeName: p.paymentModeName,
    // Only payments made elsewhere have to be confirmed by the other side.
    createdOrgId: p.channel === 'outside' ? p.recordedBy : undefined,
    settledAt: p.settledAt,
  }));

/** The details of an order, as one side reads them. */
export function viewOrder(call: Call, order: OrderRow, side: Side): OmsOrderDetail {
  const party = (who: Side): OrderParty => {
    const row = profileOf(order[who]);
    const { _id, business_name, system_user_id } = row;
    const organization_id = organizationFor(call, row, who === side || isPartner(order[side], order[who]));
    return { _id, business_name, system_user_id, organization_id };
  };
  const answer = answers.get(order.answer?._id);
  const isEnquiry = answer?.kind === 'enquiry';
  return {
    ...viewParties(order),
    ...order.transport,
    id: documentId(order, side),
    orderId: Number(order._id),
    orderCategory: order.orderCategory,
    requestPaymentGuarentee: order.requestPaymentGuarentee,
    currencyCode: order.currencyCode,
    paymentStatusName: paymentStatusOf(order),
    customer_data: party('buyer'),
    vendor_data: party('seller'),
    order_data: {
      ...viewBasics(order),
      id: Number(order._id),
      referenceNumber: referenceOf(order),
      consentId: consentIdOf(order),
      paymentDueDate: order.paymentDueDate,
      partDueDate: partDueDateOf(order),
      paymentDueAmount: unpaidAmountOf(order),
      amendmentId: openAmendment(order)?._id,
    },
    itemDocuments: order.lines,
    order_details: order.form?.order_details,
    shipping_details: order.form?.shipping_details,
    proposalId: isEnquiry ? undefined : order.answer?._id,
    enquiryId: isEnquiry && answer.status === 'Open' ? answer._id : undefined,
    steps: order.steps,
    debitNote: isRunning(order) ? order.debitNote : undefined,
    payments: viewPayments(order),
  };
}

/** The response to a user who has just changed an order's state. `createdAt` is the time of that change. */
export function viewStateChange(order: OrderRow, side: Side, createdAt: string): OrderStatusResponse {
  const { buyer, seller, grandTotal, currencyCode } = order;
  const { docNumber, tradeType } = viewBasics(order);
  const purchaseOrderId = documentId(order, 'buyer');
  const saleOrderId = documentId(order, 'seller');
  if (order.state === 'closed')
    return {
      order: {
        docNumber,
        tradeType,
        customerOrganizationId: buyer,
        vendorOrganizationId: seller,
        customer_data: { organization_id: { organization_name: nameOf(buyer) } },
        vendor_data: { organization_id: { organization_name: nameOf(seller) } },
        createdAt,
        grandTotal,
        currencyCode,
        purchaseOrderId,
        saleOrderId,
      },
    };
  const shown: OrderOutcome = { order: { docNumber }, createdAt, grandTotal, currencyCode };
  return side === 'buyer'
    ? { purchaseOrderId, purchaseOrder: { ...shown, vendor_data: nameOf(seller) } }
    : { saleOrderId, saleOrder: { ...shown, customer_data: nameOf(buyer) } };
}

/** A change with the values that it would replace. */
export function viewAmendment(amendment: AmendmentRow): OmsAmendmentRecord {
  const order = orders.need(amendment.order);
  const { order_details, shipping_details } = order.form ?? {};
  return {
    id: Number(amendment._id),
    amendmentData: {
      previousValue: {
        departureDate: shipping_details?.expected_ship_date,
        ...order.transport,
        customerOrganizationId: order.buyer,
        vendorOrganizationId: order.seller,
        orderCategory: order.orderCategory,
        paymentTerms: writtenTerms(order_details),
        paymentDueDate: order.paymentDueDate,
        shipmentExpectedArrivalDate: shipping_details?.expected_date_of_arrival,
        shipmentIncoTermsName: shipping_details?.incoterms?.category_name,
        placeOfDischarge: shipping_details?.port_of_arrival?.[0]?.name,
      },
      proposedValue: amendment.proposedValue,
    },
    // Each side's decision has an id of its own.
    amendmentRequestStatusData: ([order.buyer, order.seller] as const).map((organizationId, i): AmendmentDecision => ({
      id: Number(amendment._id) * 10 + i + 1,
      organizationId,
      status: amendment.decisions[organizationId],
    })),
  };
}

/** The caller's orders, newest first. */
export function orderList({ caller, query }: Call) {
  const own = businessOf(caller);
  // `value` is a function, so that only the requested filters are worked out for every order.
  const fits = (key: string, value: () => string) => !firstValue(query[key]) || firstValue(query[key]) === value();
  const found = orders
    .filter(
      o =>
        [o.buyer, o.seller].includes(own) &&
        fits('order_status', () => statusOf(o, sideOf(o, own))) &&
        // Nobody has to pay for an order that was never agreed.
        fits('payment_status', () => (['rejected', 'withdrawn'].includes(o.state) ? '' : paymentStatusOf(o))) &&
        (firstValue(query['request_payment_guarentee']) !== 'true' || o.requestPaymentGuarentee) &&
        (firstValue(query['productKey']) !== 'logistics' || isLogistics(o)),
    )
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt));
  return pageOf(found, query, order => viewOrderRow(order));
}

const NUMBER_PREFIXES: Record<string, string> = {
  Invoice: 'INV',
  Bill: 'INV',
  'Invoice Debit Note': 'IDN',
  'Credit Note': 'CRN',
  'Debit Note': 'CRN',
};

/** The documents of a business's orders: purchase or sale order, bill or invoice, credit and debit notes. */
export function documentsOf(organization: string) {
  return orders
    .filter(o => o.buyer === organization || o.seller === organization)
    .flatMap(order => {
      const side = sideOf(order, organization);
      const isBuyer = side === 'buyer';
      const isOwn = order.placedBy === side;
      const status: Record<OrderState, string> = {
        created: isOwn ? 'Requested' : 'Initialized',
        confirmed: 'Confirmed',
        closing: 'Confirmed',
        rejected: 'Rejected',
        withdrawn: 'Withdrawn',
        cancelled: 'Cancelled',
        closed: 'Closed',
      };
      const agreed = isAgreed(order);
      const document = (id: number, documentType: string, documentStatus: string, amount = order.grandTotal) => ({
        order,
        id,
        documentType,
        documentStatus,
        docNumber: documentType in NUMBER_PREFIXES ? `${NUMBER_PREFIXES[documentType]}-${order._id}` : orderNumberOf(order),
        amount,
      });
      // The order's number and a last digit for the kind of document.
      const idOf = (digit: number) => Number(order._id) * 10 + digit;
      const { creditNote, debitNote } = order;
      return [
        document(documentId(order, side), isBuyer ? 'PO' : 'SO', status[order.state]),
        // The seller's invoice is a bill for the buyer.
        ...(agreed ? [document(idOf(3), isBuyer ? 'Bill' : 'Invoice', order.state === 'closed' ? 'Closed' : 'Confirmed')] : []),
        // What the seller credits is a debit note in the buyer's books.
        ...(creditNote
          ? [document(idOf(5), isBuyer ? 'Debit Note' : 'Credit Note', creditNote.isSettled ? 'Closed' : 'Confirmed', creditNote.amount)]
          : []),
        ...(debitNote && isRunning(order)
          ? [document(idOf(4), 'Invoice Debit Note', isBuyer ? 'Initialized' : 'Requested', debitNote.amount)]
          : []),
      ];
    });
}
