import type { OrderDocumentRecord } from '@app/records/orders';
import { type Area, type Call, holds, many, page } from '../area';
import { nameOf, organizations } from '../businesses/organizations';
import { isPartner } from '../businesses/partners';
import { businessOf } from '../callers';
import { addressOf, SAMPLE_PDF } from '../files';
import { paymentStatusOf } from '../money/ledger';
import { type PaymentRow, paymentsOf } from '../money/payments';
import { refuse } from '../world';
import { changed, documentId, isAgreed, numberOf, type OrderRow, ownOrder, sideOf } from './orders';
import { documentsOf, goodsOf, orderList } from './orders.view';
import { papersAddedTo, shipmentDocuments } from './shipment-documents';

/** An order without credit or insurance. */
const PLAIN = 'Non-PG Order';

/** What travels with the goods: papers that wait for a yes, and what either side has added to the order. */
const papersOf = (order: OrderRow) => shipmentDocuments.filter(d => d.order === order._id && d.userVisibility);

/** What the other side has recorded as paid, and this one has yet to confirm. */
const unchecked = (order: OrderRow, own: string): PaymentRow[] =>
  paymentsOf(order).filter(p => p.status === 'Initiated' && p.way === 'outside' && p.by !== own);

/** What the other side has done with an order, and this one has yet to answer. */
function waitsFor(order: OrderRow, own: string): string | undefined {
  const side = sideOf(order, own);
  if (order.state === 'closing' && order.closureBy !== side) return 'Closure Pending';
  // Also in a closed order a payment can still wait to be confirmed.
  return isAgreed(order) && unchecked(order, own).length ? 'Payment Pending' : undefined;
}

type Document = ReturnType<typeof documentsOf>[number];

const standingOf = ({ order, documentType, documentStatus }: Document, own: string): string =>
  (/^[PS]O$/.test(documentType) && waitsFor(order, own)) || documentStatus;
const subTypeOf = ({ requestPaymentGuarentee, orderSubType }: OrderRow): string | undefined =>
  orderSubType ?? (requestPaymentGuarentee ? undefined : PLAIN);
const acknowledgementOf = ({ acknowledged, state, buyer }: OrderRow, own: string): string =>
  acknowledged || state === 'closed' ? 'Acknowledged' : buyer === own ? 'Pending' : 'Requested';

/** An order's document as the lists of trade documents show it. */
function viewDocument(shown: Document, own: string): OrderDocumentRecord {
  const { order, amount, ...document } = shown;
  const buyer = organizations.need(order.buyer);
  const seller = organizations.need(order.seller);
  const [toCheck] = unchecked(order, own);
  const paid = paymentStatusOf(order);
  const mayWrite = buyer._id === own || isPartner(own, buyer._id);
  return {
    ...document,
    documentStatus: standingOf(shown, own),
    orderId: Number(order._id),
    parentOrderId: order.parentOrderId,
    orderSubType: subTypeOf(order),
    orderCategory: order.orderCategory,
    purchaseOrderId: documentId(order, 'buyer'),
    saleOrderId: documentId(order, 'seller'),
    consentId: `CN-${order._id}`,
    customerDetails: { customerEmail: mayWrite ? buyer.organization_email.email : '', customerOrganizationId: buyer._id },
    customerOrganizationName: buyer.organization_name,
    vendorOrganizationName: seller.organization_name,
    products: goodsOf(order),
    currencyCode: order.currencyCode,
    grandTotal: amount,
    paymentToCheck: toCheck && { id: Number(toCheck._id), amount: toCheck.amount },
    hasShipmentDocuments: papersOf(order).length + papersAddedTo(order).length > 0,
    paymentShown: /^(Bill|Invoice)$/.test(document.documentType) && paid !== 'Unpaid' ? paid : undefined,
    businessUnit: 'Main office',
    businessUnitId: buyer._id,
    orderDate: order.createdAt,
  };
}

/** What a business has in its files. */
const area: Area = {
  'GET OMS/order/get-order-list': call => {
    const { caller, query } = call;
    // With this filter the app asks for orders, else for their documents.
    if (query['order_status'] !== undefined) return orderList(call);
    const own = businessOf(caller);
    // What nobody asks for isn't worked out for every document.
    const fits = (key: string, value: () => string | undefined) => !many(query[key]).length || many(query[key]).includes(value() ?? '');
    const partnerOf = ({ buyer, seller }: OrderRow) => nameOf(buyer === own ? seller : buyer);
    // Where the buyer is asked whether it is paid, a bill is called invoice.
    const isAsked = query['dueAmountAcknowledgementStatus'] !== undefined;
    const found = documentsOf(own)
      .map(document => (isAsked && document.documentType === 'Bill' ? { ...document, documentType: 'Invoice' } : document))
      .filter(
        ({ order, ...d }) =>
          fits('documentType', () => d.documentType) &&
          fits('documentStatus', () => standingOf({ order, ...d }, own)) &&
          fits('orderSubType', () => subTypeOf(order)) &&
          fits('payment_status', () => paymentStatusOf(order)) &&
          fits('dueAmountAcknowledgementStatus', () => acknowledgementOf(order, own)) &&
          holds(`${d.docNumber} ${goodsOf(order)[0].itemName} ${partnerOf(order)}`, query['search']),
      )
      .sort((a, b) => b.order.createdAt.localeCompare(a.order.createdAt));
    return page(found, query, document => viewDocument(document, own));
  },
  'POST OMS/order/due-amount-acknowledgements': (call: Call<'acknowledgementAccept'>) => {
    const order = ownOrder(call, call.body.orderId);
    if (order.buyer !== businessOf(call.caller)) refuse('Only the buyer can confirm this');
    if (!isAgreed(order)) changed();
    order.acknowledged = true;
    return {};
  },
  'GET OMS/order/logistics-orders/:id': call => {
    const order = ownOrder(call, call.params['id']);
    const waiting = papersOf(order).map(({ _id, documentType, documentStatus, file, userVisibility }) => ({
      id: Number(_id),
      documentType,
      documentStatus,
      mediaUrl: addressOf(call, file),
      userVisibility,
    }));
    const added = papersAddedTo(order).map(({ _id, documentType, mediaUrl }) => ({
      id: parseInt(_id.slice(-8), 16),
      documentType,
      documentStatus: '',
      mediaUrl,
      userVisibility: true,
    }));
    const papers = [...waiting, ...added];
    const invoice = `${call.origin}/dam/files/${SAMPLE_PDF}/Invoice-${numberOf(order)}.pdf`;
    return {
      data: {
        docNumber: numberOf(order),
        convertedFrom: papers.length
          ? [{ shipmentSchedulesRecords: [{ shipping_details: order.form?.shipping_details, shipmentDocuments: papers }] }]
          : [],
        orderValues: { orderDocuments: order.hasInvoice ? [{ visibility: 'Public', mediaId: SAMPLE_PDF, mediaUrl: invoice }] : [] },
      },
    };
  },
  'PATCH OMS/shipment/documents/:id': call => {
    const document = shipmentDocuments.need(call.params['id']);
    ownOrder(call, document.order);
    document.documentStatus = 'Accepted';
    return {};
  },
};
export default area;
