// The lists of a business's orders and trade documents, and the shipping documents of an order.

import type { OrderDocumentRecord } from '@app/records/orders';
import { nameOf, organizations } from '../businesses/organizations';
import { isPartner } from '../businesses/partners';
import { businessOf } from '../callers';
import { type Area, type Call, matchesSearch, allValues, pageOf } from '../endpoint';
import { fileUrl, SAMPLE_PDF } from '../files';
import { paymentStatusOf } from '../money/ledger';
import { hasArrived, type PaymentRow, paymentsOf } from '../money/payments';
import { requireValues } from '../read-input';
import { refuse } from '../world';
import { refuseAsChanged, consentIdOf, documentId, isAgreed, orderNumberOf, type OrderRow, ownOrder, sideOf } from './orders';
import { documentsOf, goodsOf, orderList } from './orders.view';
import { addedDocumentsOf, shipmentDocuments } from './shipment-documents';

/** The type of an order without a payment guarantee or another type of its own. */
const PLAIN = 'Non-PG Order';

const shownShipmentDocuments = (order: OrderRow) => shipmentDocuments.filter(d => d.order === order._id && d.userVisibility);

/** The payments that the other side has recorded and this one still has to confirm. */
const unconfirmedPayments = (order: OrderRow, own: string): PaymentRow[] =>
  paymentsOf(order).filter(p => p.status === 'Initiated' && p.channel === 'outside' && p.recordedBy !== own);

/** The status of an order in which the other side waits for this one. */
function pendingStatusOf(order: OrderRow, own: string): string | undefined {
  const side = sideOf(order, own);
  if (order.state === 'closing' && order.closureBy !== side) return 'Closure Pending';
  // Even in a closed order, a payment may still have to be confirmed.
  return isAgreed(order) && unconfirmedPayments(order, own).length ? 'Payment Pending' : undefined;
}

type Document = ReturnType<typeof documentsOf>[number];

const shownStatusOf = ({ order, documentType, documentStatus }: Document, own: string): string =>
  (/^[PS]O$/.test(documentType) && pendingStatusOf(order, own)) || documentStatus;
const subTypeOf = ({ requestPaymentGuarentee, orderSubType }: OrderRow): string | undefined =>
  orderSubType ?? (requestPaymentGuarentee ? undefined : PLAIN);
/**
 * Whether the buyer has confirmed that nothing is left to pay, as one side reads it. Only buyers for whom the seller has recorded a payment
 * are asked: the others have paid in the app, or recorded it themselves.
 */
function acknowledgementOf(order: OrderRow, own: string): string {
  const isAsked = paymentsOf(order).some(p => hasArrived(p) && p.recordedBy === order.seller);
  if (!isAsked || order.acknowledged || order.state === 'closed') return 'Acknowledged';
  return order.buyer === own ? 'Pending' : 'Requested';
}

/** An order's document as lists of trade documents show it. */
function viewDocument(shown: Document, own: string): OrderDocumentRecord {
  const { order, amount, ...document } = shown;
  const buyer = organizations.need(order.buyer);
  const seller = organizations.need(order.seller);
  const [toCheck] = unconfirmedPayments(order, own);
  const paid = paymentStatusOf(order);
  const canContact = buyer._id === own || isPartner(own, buyer._id);
  return {
    ...document,
    documentStatus: shownStatusOf(shown, own),
    orderId: Number(order._id),
    parentOrderId: order.parentOrderId,
    orderSubType: subTypeOf(order),
    orderCategory: order.orderCategory,
    purchaseOrderId: documentId(order, 'buyer'),
    saleOrderId: documentId(order, 'seller'),
    consentId: consentIdOf(order),
    customerDetails: { customerEmail: canContact ? buyer.organization_email.email : '', customerOrganizationId: buyer._id },
    customerOrganizationName: buyer.organization_name,
    vendorOrganizationName: seller.organization_name,
    products: goodsOf(order),
    currencyCode: order.currencyCode,
    grandTotal: amount,
    paymentToCheck: toCheck && { id: Number(toCheck._id), amount: toCheck.amount },
    hasShipmentDocuments: shownShipmentDocuments(order).length + addedDocumentsOf(order).length > 0,
    paymentShown: /^(Bill|Invoice)$/.test(document.documentType) && paid !== 'Unpaid' ? paid : undefined,
    businessUnit: 'Main office',
    businessUnitId: buyer._id,
    orderDate: Date.parse(order.createdAt),
  };
}

const area: Area = {
  'GET OMS/order/get-order-list': call => {
    const { caller, query } = call;
    // With this filter the app requests orders, otherwise their documents.
    if (query['order_status'] !== undefined) return orderList(call);
    const own = businessOf(caller);
    // `value` is a function, so that only the requested filters are worked out for every document.
    const fits = (key: string, ...values: (() => string | undefined)[]) =>
      !allValues(query[key]).length || values.some(value => allValues(query[key]).includes(value() ?? ''));
    const partnerOf = ({ buyer, seller }: OrderRow) => nameOf(buyer === own ? seller : buyer);
    // The list in which buyers confirm that nothing is left to pay calls a bill an invoice.
    const isAsked = query['dueAmountAcknowledgementStatus'] !== undefined;
    const found = documentsOf(own)
      .map(document => (isAsked && document.documentType === 'Bill' ? { ...document, documentType: 'Invoice' } : document))
      .filter(
        ({ order, ...d }) =>
          fits('documentType', () => d.documentType) &&
          fits(
            'documentStatus',
            () => shownStatusOf({ order, ...d }, own),
            () => d.documentStatus,
          ) &&
          fits('orderSubType', () => subTypeOf(order)) &&
          fits('payment_status', () => paymentStatusOf(order)) &&
          fits('dueAmountAcknowledgementStatus', () => acknowledgementOf(order, own)) &&
          matchesSearch(`${d.docNumber} ${goodsOf(order)[0].itemName} ${partnerOf(order)}`, query['search']),
      )
      .sort((a, b) => b.order.createdAt.localeCompare(a.order.createdAt));
    return pageOf(found, query, document => viewDocument(document, own));
  },
  'POST OMS/order/due-amount-acknowledgements': (call: Call<'acknowledgementAccept'>) => {
    const order = ownOrder(call, call.body.orderId);
    if (order.buyer !== businessOf(call.caller)) refuse('Only the buyer can confirm this');
    if (!isAgreed(order)) refuseAsChanged();
    const bill = documentsOf(order.buyer).find(d => d.order === order && d.documentType === 'Bill')!;
    const { id, orderDate } = viewDocument(bill, order.buyer);
    requireValues(call.body, { id, orderDate });
    order.acknowledged = true;
    return {};
  },
  'GET OMS/order/logistics-orders/:id': call => {
    const order = ownOrder(call, call.params['id']);
    const ofShipment = shownShipmentDocuments(order).map(({ _id, documentType, documentStatus, file, userVisibility }) => ({
      id: Number(_id),
      documentType,
      documentStatus,
      mediaUrl: fileUrl(call, file),
      userVisibility,
    }));
    const added = addedDocumentsOf(order).map(({ _id, documentType, mediaUrl }) => ({
      id: parseInt(_id.slice(-8), 16),
      documentType,
      documentStatus: '',
      mediaUrl,
      userVisibility: true,
    }));
    const papers = [...ofShipment, ...added];
    const invoice = `${call.origin}/dam/files/${SAMPLE_PDF}/Invoice-${orderNumberOf(order)}.pdf`;
    return {
      data: {
        docNumber: orderNumberOf(order),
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
