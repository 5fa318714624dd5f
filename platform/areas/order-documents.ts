/*
 * Lists the trade documents of the caller's business and lets a buyer acknowledge the amount due
 * on an order. Each document is joined with its order, both businesses and the payment status, and
 * only then filtered, sorted and paged. The acknowledgement is kept on the order, where the list
 * reads it again.
 */
import { type Area, type Call, holds, many, page } from '../area';
import { businessOf } from '../callers';
import { ownOrder } from '../orders';
import { documentsOf } from '../seeds/orders';
import { organizations } from '../seeds/organizations';
import { paymentStatusOf } from '../seeds/payments';
import { refuse } from '../world';
import { orderList } from './orders';

/** An order's document as the lists of trade documents show it. */
function viewDocument({ world, caller }: Call, { order, ...document }: ReturnType<typeof documentsOf>[number]) {
  const buyer = organizations(world).need(order.buyer);
  const seller = organizations(world).need(order.seller);
  // The document's own fields come first, so a field of the same name below replaces them.
  // Purchase and sale ids are derived from the order's number: order 12 gives 121 and 122, which
  // no other whole number shares. Until the amount is acknowledged, the buyer reads Pending and
  // the other side Requested.
  return {
    ...document,
    orderId: Number(order._id),
    parentOrderId: order.parentOrderId ?? null,
    orderSubType: order.orderSubType ?? null,
    orderCategory: order.orderCategory,
    purchaseOrderId: Number(order._id) * 10 + 1,
    saleOrderId: Number(order._id) * 10 + 2,
    consentId: `CN-${order._id}`,
    customerDetails: { customerEmail: buyer.organization_email.email, customerOrganizationId: buyer._id },
    customerOrganizationName: buyer.organization_name,
    vendorOrganizationName: seller.organization_name,
    products: [{ itemName: order.goods, quantity: order.quantity, unitCode: order.unit }],
    currencyCode: order.currencyCode,
    grandTotal: order.grandTotal,
    paymentStatusName: paymentStatusOf(world, order),
    dueAmountAcknowledgementStatus: order.acknowledged ? 'Acknowledged' : buyer._id === businessOf(caller) ? 'Pending' : 'Requested',
    businessUnit: 'Main office',
    businessUnitId: buyer._id,
    orderDate: order.createdAt,
  };
}

/** What a business has in its files. */
const area: Area = {
  'GET OMS/order/get-order-list': call => {
    const { world, caller, query } = call;
    // Asked for by their own status, whole orders are meant and not their documents.
    if (query['order_status'] !== undefined) return orderList(call);
    // A filter without values lets everything through; with several, matching one is enough.
    const fits = (key: string, value: string) => !many(query[key]).length || many(query[key]).includes(value);
    // Filtering has to follow the mapping, since the payment and acknowledgement statuses exist
    // only on the finished view.
    const found = documentsOf(world, businessOf(caller))
      .map(document => viewDocument(call, document))
      .filter(
        d =>
          fits('documentType', d.documentType) &&
          fits('documentStatus', d.documentStatus) &&
          fits('payment_status', d.paymentStatusName) &&
          fits('dueAmountAcknowledgementStatus', d.dueAmountAcknowledgementStatus) &&
          holds(`${d.docNumber} ${d.products[0].itemName}`, query['search']),
      )
      .sort((a, b) => b.orderDate.localeCompare(a.orderDate));
    return page(found, query);
  },
  'POST OMS/order/due-amount-acknowledgements': call => {
    const order = ownOrder(call, call.body.orderId);
    // Belonging to the order is not enough: a seller who reaches it is refused here, before
    // anything changes.
    if (order.buyer !== businessOf(call.caller)) refuse('Only the buyer can confirm this');
    order.acknowledged = true;
    return {};
  },
};
export default area;
