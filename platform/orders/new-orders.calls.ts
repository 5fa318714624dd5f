// Placing orders, from a proposal or without one.

import { sumsOf } from '@app/core/money';
import type { Port } from '@app/records/lists';
import type { OmsOrderBody, FollowingOrderBody, OrderLine, OrderShipping } from '@app/records/orders';
import { nameOf, organizations } from '../businesses/organizations';
import { profileOf } from '../businesses/profiles';
import { businessOf } from '../callers';
import { GUARANTEE_PRODUCT } from '../credit/credit-lines';
import { isPast } from '../credit/lender';
import { type Area, type Call, workflowRoute } from '../endpoint';
import { SYSTEM_CONFIG } from '../hosted/system-config';
import { countries } from '../lists/countries';
import { currencies } from '../lists/currencies';
import { choices } from '../lists/master-lists';
import { ports } from '../lists/ports';
import { units } from '../lists/units';
import { answers, type AnswerRow } from '../market/answers';
import { readAmount, optionalDate, readDay, optionalPrice, requireValues, UNREADABLE } from '../read-input';
import { refuse, world } from '../world';
import { hasConsent } from './repeated-values';
import { checkGuarantees } from './transitions';
import { verifyOrderCode } from './order-codes';
import { documentId, orderNumberOf, type OrderRow, orders, notifyOtherSide } from './orders';

const area: Area = {
  [workflowRoute('vemo-create-order')]: createOrder,
  'POST OMS/order': orderFromAnswer,
};
export default area;

const LOAN_PRODUCT = SYSTEM_CONFIG['annexure-order-types'] as { commerce: string };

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
  const placedBy = ({ Buy: 'buyer', Sell: 'seller' } as const)[form.tradeType] ?? refuse(UNREADABLE);
  if (answer?.kind === 'proposal') requireValues(body, { rfq_id: answer.source });
  if (requestPaymentGuarentee) requireValues(body, { loanProduct: LOAN_PRODUCT.commerce, loanProductId: GUARANTEE_PRODUCT });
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
  checkGuarantees([order], own, hasConsent(call, consent));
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
  requireValues(call.body, { ref_org_id: answer.organization, profile_id: profileOf(buyer)._id, currency: answer.currency });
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
      sales_document_number: orderNumberOf(order),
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
/** The total of an order; refuses it unless its goods, their prices and its currency can be read, and the lines add up to it. */
function readTotal(lines: readonly OrderLine[], total: unknown, currency: string): number {
  if (!lines.length) refuse('Please name the goods');
  if (!currencies.find(c => c.currency_code === currency)) refuse('Please choose a currency');
  for (const { rate } of lines) optionalPrice(rate);
  if (!lines.every(({ quantity }) => quantity > 0)) refuse('Please enter a quantity');
  const [sum] = sumsOf(lines.map(({ amount }) => ({ amount, currency })));
  return readAmount(total, currency) === sum?.amount ? sum.amount : refuse(UNREADABLE);
}
