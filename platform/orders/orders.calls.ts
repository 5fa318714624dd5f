// Reading orders and acting on them. `TRANSITIONS` says who can take which step when.

import type { Port } from '@app/records/lists';
import type { OmsOrderBody, FollowingOrderBody, OrderLine, OrderShipping } from '@app/records/orders';
import { nameOf, organizations } from '../businesses/organizations';
import { hasReviewed } from '../businesses/reviews';
import { businessOf } from '../callers';
import { isPast } from '../credit/lender';
import { RawResponse, type Area, type Call, firstValue, workflowRoute } from '../endpoint';
import { readFileUrl } from '../files';
import { countries } from '../lists/countries';
import { currencies } from '../lists/currencies';
import { choices } from '../lists/master-lists';
import { ports } from '../lists/ports';
import { units } from '../lists/units';
import { answerPage, answers, isSourceOpen, type AnswerRow } from '../market/answers';
import { addPayment, payableAmountOf } from '../money/ledger';
import { requestsTo } from '../money/movements';
import { walletOf } from '../money/wallets';
import { settleNotices } from '../notices/notices';
import { orderPdf } from './order-pdf';
import { readAmount, optionalDate, readDay, optionalPrice, readText, UNREADABLE } from '../read-input';
import { freightFor } from '../services/service-requests';
import { notFound, refuse, world } from '../world';
import { amendments, openAmendment } from './amendments';
import { decideAmendment, checkGuarantees, isTurnOf, applyTransition, TRANSITIONS } from './transitions';
import { sendOrderCode, verifyOrderCode } from './order-codes';
import {
  refuseAsChanged,
  documentId,
  isAgreed,
  hasFailed,
  canConfirmDelivery,
  numberOf,
  orderPage,
  type OrderRow,
  orders,
  otherSide,
  ownOrder,
  type Side,
  sideOf,
  notifyOtherSide,
} from './orders';
import { ORDER_STATUSES, PAYMENT_STATUSES, viewAmendment, viewStateChange, viewOrder, viewPayments } from './orders.view';
import { addedDocuments, hasLeft, addedDocumentsOf } from './shipment-documents';

const area: Area = {
  'GET OMS/order/filter-statuses': ({ query }) =>
    (firstValue(query['type']) === 'payment' ? PAYMENT_STATUSES : ORDER_STATUSES).map((stateName, i) => ({
      _id: String(i + 1),
      stateName,
    })),
  'GET OMS/order/purchase-orders/:id': call => readOrder(call, 'buyer'),
  'GET OMS/order/sale-orders/:id': call => readOrder(call, 'seller'),
  'GET OMS/order/payments/:id': call => ({ data: viewPayments(ownOrder(call, call.params['id'])) }),
  'POST OMS/otp/create-otp': (call: Call<'omsOtpTrigger'>) => {
    sendOrderCode(call, readText(call.body.actionType), call.body.orderId);
    return { message: 'Sent' };
  },
  'GET OMS/order/pdf-files/:id': call => {
    const order = ownOrder(call, call.params['id']);
    return new RawResponse(orderPdf(order), { 'content-type': 'application/pdf' });
  },

  [workflowRoute('vemo-create-order')]: createOrder,
  'POST OMS/order': orderFromAnswer,
  [workflowRoute('vemo-update-purchase-document-status')]: changeOrder,
  [workflowRoute('vemo-update-sales-document-status')]: changeOrder,

  'GET OMS/order/amendment-records/:id': call => {
    const amendment = amendments.need(call.params['id']);
    ownOrder(call, amendment.order);
    return viewAmendment(amendment);
  },
  [workflowRoute('vemo-update-amendment-status')]: updateAmendmentStatus,

  'POST OMS/order/reminders': remind,
  [workflowRoute('vemo-raise-dispute')]: raiseDispute,

  'GET OMS/order/documents/:id': call => addedDocumentsOf(ownOrder(call, call.params['id'])),
  'POST OMS/order/documents/:id': addDocument,
};
export default area;

// Reading

/** An order as one side reads it. The caller's notifications that lead to its page then count as read. */
function readOrder(call: Call, side: Side) {
  const { caller } = call;
  const order = ownOrder(call, call.params['id']);
  if (order[side] !== businessOf(caller)) notFound('This order does not exist');
  settleNotices([caller.userId], orderPage(order, side));
  const isBuyer = side === 'buyer';
  const data = {
    ...viewOrder(call, order, side),
    freight: freightFor(order, side),
    orderAgain: isBuyer ? pageToOrderAgain(order) : undefined,
    deliveryNote: isBuyer && canConfirmDelivery(order) ? Number(order._id) : undefined,
    isReviewed: hasReviewed(order[side], order[otherSide(side)]),
    hasLeft: hasLeft(order),
  };
  return { data, dispute: order.dispute ?? null };
}
/** The page on which the buyer can order again, if the order has failed but the accepted answer behind it still holds. */
function pageToOrderAgain(order: OrderRow): string | undefined {
  const answer = hasFailed(order) ? answers.get(order.answer?._id) : undefined;
  const isStillAccepted = answer?.status === 'Accepted' && answer.to === order.buyer;
  return isStillAccepted && isSourceOpen(answer) ? answerPage(answer) : undefined;
}

// Placing

/** Places an order, with or without a proposal behind it. A one-time code confirms it. */
function createOrder(call: Call<'createOmsOrder'>) {
  const { caller, body } = call;
  const form = body as OmsOrderBody & { otp: string };
  const own = businessOf(caller);
  const answer = answers.get(form.proposal_id);
  if (answer && ![answer.organization, answer.to].includes(own)) refuse('This proposal is between two other businesses');
  if (answer) checkOpen(answer, 'Open', 'Accepted');
  const partner = organizations.get(form.organization_id ?? (answer?.organization === own ? answer.to : answer?.organization));
  if (!partner || partner._id === own) return refuse('Choose the business that you trade with');
  const { itemDocuments: lines = [], currencyCode, requestPaymentGuarentee, input: consent, service } = form;
  const placedBy = form.tradeType === 'Buy' ? 'buyer' : 'seller';
  const order: NewOrder = {
    ...(placedBy === 'buyer' ? { buyer: own, seller: partner._id } : { buyer: partner._id, seller: own }),
    placedBy,
    lines,
    currencyCode,
    answer,
    requestPaymentGuarentee: !!requestPaymentGuarentee,
    grandTotal: readTotal(lines, form.grandTotal, currencyCode),
    form: { order_details: form.order_details, shipping_details: form.shipping_details },
    service: service?.[0]?.dynamic_form_fields_id,
    paymentDueDate: form.paymentDueDate ? readDay(form.paymentDueDate) : undefined,
  };
  checkGuarantees([order], own, consent?.approval_status === 'Approved');
  verifyOrderCode(call, 'Order Initiation', undefined, form.otp);
  const placed = placeOrder(call, order);
  return { data: { vemo_order: { purchaseOrderId: documentId(placed, 'buyer'), saleOrderId: documentId(placed, 'seller') } } };
}

/** Places an order from an accepted proposal or quotation. */
function orderFromAnswer(call: Call<'createOrder'>) {
  const { caller } = call;
  const form = call.body as FollowingOrderBody;
  const buyer = businessOf(caller);
  const answer = answers.need(form.quotation?.quotation_id);
  if (answer.to !== buyer) refuse('You cannot order from this proposal');
  checkOpen(answer, 'Accepted');
  const lines = (form.items as Record<string, string | number>[]).map(item => readLine(item));
  const currencyCode = form.currency_code ?? currencies.get(answer.currency)?.currency_code ?? '';
  const countryOf = (id: string) => countries.need(organizations.need(id).organization_country);
  const portsAt = (id?: string) => [ports.get(id) ?? []].flat();
  const { delivery_date: arrival } = answer;
  const order = placeOrder(call, {
    buyer,
    seller: answer.organization,
    placedBy: 'buyer',
    lines,
    currencyCode,
    answer,
    requestPaymentGuarentee: false,
    grandTotal: readTotal(lines, form.grand_total, currencyCode),
    form: {
      order_details: { terms_and_cond: form.terms_and_cond, quality_description: lines.map(line => line.itemDescription).join('\n') },
      shipping_details: {
        expected_ship_date: optionalDate(form.sales_expected_ship_date),
        // A day that has passed by now is left out.
        expected_date_of_arrival: arrival && !isPast(arrival) ? arrival : undefined,
        mode_of_shipment: choices.get(answer.mode_of_shipment),
        port_of_destination: portsAt(form.service_port),
        destination_of_country: [countryOf(answer.organization)],
        port_of_arrival: portsAt(form.destination_port),
        destination_of_arrival: [countryOf(buyer)],
        incoterms: choices.get(form.inco_term || answer.incoterm),
      },
    },
    service: form.service?.[0]?.dynamic_form_fields_id,
    paymentDueDate: form.paymentDueDate ? readDay(form.paymentDueDate) : undefined,
  });
  return {
    order: {
      _id: String(documentId(order, 'buyer')),
      sales_document_number: numberOf(order),
      ref_org_id: { organization_name: nameOf(order.seller) },
      created_at: order.createdAt,
      grand_total: order.grandTotal,
      currency_code: order.currencyCode,
    },
  };
}

/** Refuses an answer that has none of these statuses. */
function checkOpen({ status }: AnswerRow, ...open: AnswerRow['status'][]): void {
  if (status === 'Ordered') refuse('This was ordered already. Please look at your orders');
  if (!open.includes(status)) refuse('This proposal is no longer open');
}

type OrderField =
  | 'buyer'
  | 'seller'
  | 'placedBy'
  | 'lines'
  | 'currencyCode'
  | 'grandTotal'
  | 'form'
  | 'paymentDueDate'
  | 'service'
  | 'requestPaymentGuarentee';
interface NewOrder extends Pick<OrderRow, OrderField> {
  /** The proposal, quotation or enquiry that the order is placed from. */
  answer?: AnswerRow;
}
function placeOrder(call: Call, { answer, form, ...order }: NewOrder): OrderRow {
  const createdAt = world.isoNow();
  const placed = orders.add({
    _id: String(world.nextNumber('order', 5101)),
    state: 'created',
    goods: order.lines[0].itemName,
    orderCategory: 'Trade Agreement',
    ...order,
    form: { ...form, shipping_details: withCountries(form?.shipping_details) },
    answer: answer && { _id: answer._id, status: answer.status },
    steps: [{ action: 'created', organizationId: order[order.placedBy], at: createdAt }],
    acknowledged: false,
    createdAt,
  });
  if (answer) answer.status = 'Ordered';
  notifyOtherSide(placed, order.placedBy, { title: 'New order', says: '{name} has sent you the order {order}.' });
  return placed;
}
/** Replaces the countries in a form by those of its ports, since a form may name another one, or none. */
function withCountries(shipping: OrderShipping = {}): OrderShipping {
  const countryOf = ([port]: Port[] = []) => {
    const stored = ports.get(port?._id);
    return stored && [countries.need(stored.country)];
  };
  return {
    ...shipping,
    destination_of_country: countryOf(shipping.port_of_destination) ?? shipping.destination_of_country,
    destination_of_arrival: countryOf(shipping.port_of_arrival) ?? shipping.destination_of_arrival,
  };
}
function readLine(item: Record<string, string | number>): OrderLine {
  const unit = units.get(item['unit']);
  return {
    itemSourceId: String(item['item_id'] ?? ''),
    itemSourceType: 'Product',
    itemName: String(item['item_name'] ?? ''),
    itemDescription: String(item['item_description'] ?? ''),
    quantity: Number(item['quantity']),
    rate: Number(item['rate']),
    amount: Number(item['amount']),
    amountWithTax: 0,
    unitCode: unit?.unit_code ?? '',
    unitName: unit?.unit_description,
  };
}
/** The total of an order; refuses it unless its goods, their prices and its currency can be read. */
function readTotal(lines: readonly Pick<OrderLine, 'rate'>[], total: unknown, currency: string): number {
  if (!lines.length) refuse('Please name the goods');
  if (!currencies.find(c => c.currency_code === currency)) refuse('Please choose a currency');
  for (const { rate } of lines) optionalPrice(rate);
  return readAmount(total, currency);
}

// Answering and closing

/** Accepts, rejects or withdraws an order, asks to close it, closes it, or keeps it open. */
function changeOrder(call: Call<'omsUpdateSaleOrderStatus'>) {
  const { caller, body } = call;
  const { id, status, approval_status, otp } = body;
  const order = ownOrder(call, id);
  const side = sideOf(order, businessOf(caller));
  const step = TRANSITIONS[String(status)] ?? refuseAsChanged();
  if (!isTurnOf(order, side, step)) refuseAsChanged();
  // A proposed change must be decided before anybody asks to close the order.
  if (status === 'Initialized' && openAmendment(order)) refuseAsChanged();
  if (status === 'Accepted') checkGuarantees([order], order[side], approval_status === 'Approved');
  if (step.code) verifyOrderCode(call, step.code, order._id, otp);
  return viewStateChange(order, side, applyTransition(call, order, step));
}

/** Records the caller's decision on a change. Each side has an id of its own for it, which begins with that of the change. */
function updateAmendmentStatus(call: Call<'amendmentUpdateStatus'>) {
  const { caller, body } = call;
  const { id } = body;
  const amendmentStatus = (['Approved', 'Rejected'] as const).find(said => said === body.amendmentStatus) ?? refuse(UNREADABLE);
  const amendment = amendments.get(String(id).slice(0, -1)) ?? refuseAsChanged();
  const order = ownOrder(call, amendment.order);
  if (openAmendment(order) !== amendment || amendment.decisions[businessOf(caller)] !== 'Pending') refuseAsChanged();
  decideAmendment(call, order, amendment, amendmentStatus);
  return { data: { id, amendmentStatus } };
}

// While the order is open

/** Reminds the other side of what it still has to do. */
function remind(call: Call<'postOrderReminder'>) {
  const order = ownOrder(call, call.body.orderId);
  const { state, placedBy, closureBy } = order;
  const side = sideOf(order, businessOf(call.caller));
  const isToPay = state === 'confirmed' && side === 'seller' && payableAmountOf(order) > 0;
  const says =
    (state === 'created' && placedBy === side && '{name} waits for your answer to {order}.') ||
    (state === 'closing' && closureBy === side && '{name} reminds you of {order}.') ||
    (isToPay && '{name} waits for your payment of {order}.') ||
    refuseAsChanged();
  notifyOtherSide(order, side, { title: 'Reminder', says });
  if (isToPay) requestPayment(order);
  return { message: 'Reminder sent' };
}
/** Adds a payment request, which the buyer can pay from their wallet into the seller's. Wallets hold only rupees. */
function requestPayment(order: OrderRow): void {
  const { _id, buyer, seller, currencyCode, paymentDueDate: dueDate } = order;
  if (currencyCode !== 'INR' || !walletOf(seller) || requestsTo(buyer).some(request => request.order === _id)) return;
  const asked = { kind: 'order', channel: 'wallet', status: 'Requested', paymentModeName: 'Wallet' } as const;
  addPayment({
    ...asked,
    order: _id,
    payer: buyer,
    receiver: seller,
    recordedBy: seller,
    amount: payableAmountOf(order),
    currencyCode,
    dueDate,
  });
}

function raiseDispute(call: Call<'riseDispute'>) {
  const { caller, body } = call;
  const order = ownOrder(call, body.orderId);
  const side = sideOf(order, businessOf(caller));
  const sinceDue = world.now() - Date.parse(order.paymentDueDate ?? '');
  if (!isAgreed(order)) refuseAsChanged();
  if (order.dispute) refuse('A dispute is open already');
  if (side === 'seller' && !(sinceDue > 0 && sinceDue <= 3 * 864e5)) refuse('A dispute can be raised within 3 days after the due date');
  order.dispute = { by: order[side], at: world.isoNow() };
  notifyOtherSide(order, side, { title: 'Dispute', says: '{name} has raised a dispute about {order}.' });
  return {};
}

function addDocument(call: Call<'omsDetailDocUpload'>) {
  const { caller, body, params } = call;
  const documentType = readText(body.documentType);
  const order = ownOrder(call, params['id']);
  const by = businessOf(caller);
  if (!documentType) refuse(UNREADABLE);
  addedDocuments.add({
    order: order._id,
    by,
    documentType,
    mediaUrl: readFileUrl(call, body.mediaUrl),
    mediaId: readText(body.mediaId),
    status: readText(body.status),
    visibility: 'Public',
  });
  notifyOtherSide(order, sideOf(order, by), {
    title: 'New document',
    says: '{name} has added a document to {order}.',
    part: '?tab=documents',
  });
  return {};
}
