import type {
  AmendmentPart,
  OmsAmendmentRecord,
  OmsOrderDetail,
  OmsOrderRecord,
  OrderData,
  OrderOutcome,
  OrderParties,
  OrderParty,
  OrderPayment,
  OrderStatusAnswer,
} from '@app/records/orders';
import { isGoods, writtenTerms } from '@app/zoltra-oms/order-terms';
import { type Call, one, page } from '../area';
import { nameOf } from '../businesses/organizations';
import { isPartner } from '../businesses/partners';
import { profileOf } from '../businesses/profiles';
import { organizationFor } from '../businesses/profiles.view';
import { businessOf } from '../callers';
import { answers } from '../market/answers';
import { paymentStatusOf } from '../money/ledger';
import { dueOf, hasArrived, paymentsOf } from '../money/payments';
import { type AmendmentRow, openAmendment } from './amendments';
import {
  documentId,
  isAgreed,
  isLogistics,
  isRunning,
  numberOf,
  type OrderRow,
  orders,
  type OrderState,
  type Side,
  sideOf,
} from './orders';

/** How an order stands, in the words of one side. */
export function statusOf(order: OrderRow, side: Side): string {
  const isOwn = order.by === side;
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
/** What an order can be called and how it can be paid, in the order in which it happens. */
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

/** All that is sold with an order, in short. */
export const goodsOf = ({ lines }: OrderRow) =>
  lines.filter(isGoods).map(({ itemName, quantity, unitCode }) => ({ itemName, quantity, unitCode }));

/** What lists and details of orders have in common. */
const viewBasics = (order: OrderRow): Omit<OrderData, 'id' | 'referenceNumber'> => ({
  docNumber: numberOf(order),
  tradeType: order.by === 'buyer' ? 'Buy' : 'Sell',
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

export const viewPayments = (order: OrderRow) =>
  paymentsOf(order).map((p): OrderPayment => ({
    id: Number(p._id),
    paymentStatus: hasArrived(p) ? 'Accepted' : p.status,
    paymentStatusName: hasArrived(p) ? 'Accepted' : p.status === 'Initiated' ? 'Waiting' : 'Rejected',
    transactionType: p.paymentModeName,
    amount: p.amount,
    currencyCode: p.currencyCode,
    paymentDate: p.paymentDate,
    paymentModeName: p.paymentModeName,
    // Only payments made elsewhere have to be confirmed by the other side.
    createdOrgId: p.way === 'outside' ? p.by : undefined,
    settledAt: p.settledAt,
  }));

/** An order as the document of one side shows it. */
export function viewOrder(call: Call, order: OrderRow, side: Side): OmsOrderDetail {
  const party = (who: Side): OrderParty => {
    const row = profileOf(order[who]);
    const { _id, business_name, system_user_id } = row;
    const organization_id = organizationFor(call, row, who === side || isPartner(order[side], order[who]));
    return { _id, business_name, system_user_id, organization_id };
  };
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
      referenceNumber: `REF-${order._id}`,
      consentId: `CN-${order._id}`,
      paymentDueDate: order.paymentDueDate,
      paymentDueAmount: dueOf(order),
      amendmentId: openAmendment(order)?._id,
    },
    itemDocuments: order.lines,
    order_details: order.form?.order_details,
    shipping_details: order.form?.shipping_details,
    proposalId: answers.get(order.answer?._id)?.kind === 'enquiry' ? undefined : order.answer?._id,
    steps: order.steps,
    debitNote: isRunning(order) ? order.debit : undefined,
    payments: viewPayments(order),
  };
}

/** What somebody reads of an order that they have just moved on. */
export function viewMoved(order: OrderRow, side: Side, createdAt: string): OrderStatusAnswer {
  const { buyer, seller, grandTotal, currencyCode } = order;
  const { docNumber, tradeType } = viewBasics(order);
  const [purchaseOrderId, saleOrderId] = [documentId(order, 'buyer'), documentId(order, 'seller')];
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

/** A change, beside the values that it would replace. */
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
    // Each side's part of the decision has a number of its own.
    amendmentRequestStatusData: ([order.buyer, order.seller] as const).map((organizationId, i): AmendmentPart => ({
      id: Number(amendment._id) * 10 + i + 1,
      organizationId,
      status: amendment.answers[organizationId],
    })),
  };
}

/** The caller's orders, the latest first. */
export function orderList({ caller, query }: Call) {
  const own = businessOf(caller);
  // What nobody asks for isn't worked out for every order.
  const fits = (key: string, value: () => string) => !one(query[key]) || one(query[key]) === value();
  const found = orders
    .filter(
      o =>
        [o.buyer, o.seller].includes(own) &&
        fits('order_status', () => statusOf(o, sideOf(o, own))) &&
        // Nobody is to pay for an order that was never agreed.
        fits('payment_status', () => (['rejected', 'withdrawn'].includes(o.state) ? '' : paymentStatusOf(o))) &&
        (one(query['request_payment_guarentee']) !== 'true' || o.requestPaymentGuarentee) &&
        (one(query['productKey']) !== 'logistics' || isLogistics(o)),
    )
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt));
  return page(found, query, order => viewOrderRow(order));
}

const SHORT: Record<string, string> = {
  Invoice: 'INV',
  Bill: 'INV',
  'Invoice Debit Note': 'IDN',
  'Credit Note': 'CRN',
  'Debit Note': 'CRN',
};

/** The documents that a business has of its orders: purchase or sale order, bill or invoice, notes. */
export function documentsOf(organization: string) {
  return orders
    .filter(o => o.buyer === organization || o.seller === organization)
    .flatMap(order => {
      const buying = order.buyer === organization;
      const own = (order.by === 'buyer') === buying;
      const status: Record<OrderState, string> = {
        created: own ? 'Requested' : 'Initialized',
        confirmed: 'Confirmed',
        closing: 'Confirmed',
        rejected: 'Rejected',
        withdrawn: 'Withdrawn',
        cancelled: 'Cancelled',
        closed: 'Closed',
      };
      const agreed = isAgreed(order);
      const document = (n: number, documentType: string, documentStatus: string, amount = order.grandTotal) => ({
        order,
        id: Number(order._id) * 10 + n,
        documentType,
        documentStatus,
        docNumber: documentType in SHORT ? `${SHORT[documentType]}-${order._id}` : numberOf(order),
        amount,
      });
      const { creditNote, debit } = order;
      return [
        document(buying ? 1 : 2, buying ? 'PO' : 'SO', status[order.state]),
        // What the seller calls an invoice is a bill in the buyer's files.
        ...(agreed ? [document(3, buying ? 'Bill' : 'Invoice', order.state === 'closed' ? 'Closed' : 'Confirmed')] : []),
        ...(creditNote
          ? [document(5, buying ? 'Debit Note' : 'Credit Note', creditNote.isSettled ? 'Closed' : 'Confirmed', creditNote.amount)]
          : []),
        ...(debit && isRunning(order) ? [document(4, 'Invoice Debit Note', buying ? 'Initialized' : 'Requested', debit.amount)] : []),
      ];
    });
}
