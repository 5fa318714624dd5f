import { fullDay } from '@app/core/dates';
import { amountText, sumText, roundAmount } from '@app/core/money';
import { unitAfterNumber, countryName, countryOfPort } from '@app/core/names';
import { translate } from '@app/core/words';
import type { Country, Port } from '@app/records/lists';
import type { OmsOrderBody, OmsOrderDetail, OrderLine, SoldGoods } from '@app/records/orders';
import type { Commitment } from '@app/ui/commitment.component';
import type { Fact } from '@app/ui/facts.component';
import { deliveryOf } from './order-detail/delivery';
import { isTransport, openAmount } from './order-detail/order-status';
import { orderValueText } from './order-update-details/order-changes';

/** "48 MT" */
export const quantityText = ({ quantity, unitCode }: SoldGoods): string =>
  [amountText(quantity), unitAfterNumber(unitCode)].filter(Boolean).join(' ');
/** "48 MT × USD 1,720/MT" */
const lineText = (line: OrderLine, currency: string): string => {
  const price = `${quantityText(line)} × ${currency}\u00a0${amountText(line.rate, currency, { short: true })}`;
  return line.unitCode ? `${price}/${translate(line.unitCode)}` : price;
};

/** The source type of the lines that a debit note has added to an order. */
export const CHARGE = 'Charge';
/** Charges add to the price, but they aren't goods that are carried and delivered. */
export const isGoods = ({ itemSourceType }: Pick<OrderLine, 'itemSourceType'>): boolean => itemSourceType !== CHARGE;

/** The two order forms store the terms in different fields. An order that was changed later may have both. */
export const writtenTerms = (terms: OmsOrderDetail['order_details']): string =>
  [...new Set([terms?.payment_terms, terms?.terms_and_cond])].filter(Boolean).join(' · ');

/** The documents that the buyer requires with the goods. */
const requiredDocumentsText = (shipping: OmsOrderDetail['shipping_details'], say: (name: string) => string): string =>
  [...(shipping?.requiredDocuments ?? []).map(name => say(name)), shipping?.other_description].filter(Boolean).join(', ');

/** "Kochi, India" */
const placeText = ([port]: readonly Port[] = [], [country]: readonly Country[] = []): string =>
  [port?.name, countryName(countryOfPort(port, country))].filter(Boolean).join(', ');

/** From where to where, as far as that is known. `port_of_destination` is, despite its name, the port of loading. */
export const placeFactsOf = (shipping: OmsOrderDetail['shipping_details']): Fact[] => [
  { label: translate('from'), value: placeText(shipping?.port_of_destination, shipping?.destination_of_country) },
  { label: translate('to'), value: placeText(shipping?.port_of_arrival, shipping?.destination_of_arrival) },
];

interface Terms extends Pick<OmsOrderBody | OmsOrderDetail, 'itemDocuments' | 'order_details' | 'shipping_details'> {
  currency: string;
  due?: string | null;
}

type Agreed = Pick<OmsOrderDetail, 'order_details' | 'shipping_details'>;

/**
 * The agreed terms of an order. `lane` is the route, unless the page already shows it. Free text comes last, because a long
 * one would push the rest off the screen. Papers by the platform aren't in the app's language, so they pass their own `say` and `day`.
 */
export const agreedTerms = (
  { order_details: terms, shipping_details: shipping }: Agreed,
  lane: Fact[] = [],
  say: (key: string) => string = translate,
  day: (stored: string) => string = fullDay,
): Fact[] => [
  { label: say('incoterm'), value: shipping?.incoterms?.category_name },
  { label: say('mode-of-shipment'), value: shipping?.mode_of_shipment && say(shipping.mode_of_shipment.category_name) },
  ...lane,
  { label: say('ship-by'), value: day(shipping?.expected_ship_date ?? '') },
  { label: say('expected-arrival'), value: day(shipping?.expected_date_of_arrival ?? '') },
  { label: say('quality'), value: terms?.quality_description },
  { label: say('terms-conditions'), value: writtenTerms(terms) },
  { label: say('shipment-documents'), value: requiredDocumentsText(shipping, say) },
];

/** What the user must see before they agree to an order: the goods, the due date and the terms. */
function termsOf({ itemDocuments, order_details, shipping_details: shipping, currency, due }: Terms): Fact[] {
  return [
    ...(itemDocuments ?? []).map(line => ({ label: line.itemName, value: lineText(line, currency) })),
    { label: translate('payment-due-date'), value: fullDay(due) },
    ...agreedTerms({ order_details, shipping_details: shipping }, placeFactsOf(shipping)),
  ];
}

/** All goods of an order as one text: "48 MT Turmeric finger + 5 MT Cumin seed" */
export const goodsText = (goods?: readonly SoldGoods[]): string | undefined =>
  goods?.map(some => [quantityText(some), some.itemName].filter(Boolean).join(' ')).join(' + ');

/** The terms of a new order, from its form. */
export const newOrderTerms = (order: OmsOrderBody): Fact[] =>
  termsOf({ ...order, currency: order.currencyCode, due: order.paymentDueDate });

const TRANSPORT_FIELDS = [
  'consigneeName',
  'AWBIssueType',
  'cargoReadyDate',
  'cargoType',
  'cargoValue',
  'BLType',
  'BLIssueType',
  'BLCount',
  'containerCount',
] as const;

/** The details of a transport order. Zeros are left out. */
export const transportFactsOf = (detail: OmsOrderDetail): Fact[] =>
  TRANSPORT_FIELDS.filter(field => detail[field]).map(field => ({
    label: translate('change-' + field),
    value: orderValueText(field, detail[field], detail.order_data.currencyCode),
  }));

/** What is still open in an order, for example payments, the delivery and a booked freight, and what becomes of it if the order is closed. */
function openItemsOf(order: OmsOrderDetail, isClosing: boolean): Fact[] {
  const { currencyCode: currency, paymentDueAmount: due } = order.order_data;
  const isPaid = due !== undefined && due <= 0;
  const debit = sumText({ amount: order.debitNote?.amount, currency });
  const left = openAmount(order);
  let open = left > 0 ? sumText({ amount: left, currency }) : '';
  if (due === undefined) open = translate('not-known');
  const unconfirmed = due === undefined ? 0 : roundAmount(due - left, currency);
  // Payments for transport aren't recorded in the order anyway.
  const endsPayments = isClosing && !isTransport(order);
  // The forwarder isn't told about the closure and still expects the rest of the price.
  const isStillBooked = isClosing && !!order.freight?._id && order.freight.request_status === 'Booked' && deliveryOf(order) === 'open';
  const losesGuarantee = isClosing && !!order.requestPaymentGuarentee && !isPaid;
  return [
    { label: translate('not-paid-yet'), value: open && endsPayments ? translate('closed-takes-no-money', { open }) : open },
    { label: translate('not-confirmed-yet'), value: unconfirmed > 0 ? sumText({ amount: unconfirmed, currency }) : '' },
    { label: translate('payment-guarantee'), value: losesGuarantee ? translate('guarantee-ends-with-order') : '' },
    {
      label: translate('open-debit-note'),
      value: debit && translate(isClosing ? 'debit-note-ends' : 'not-accepted-yet', { amount: debit }),
    },
    { label: translate('delivery'), value: ['open', 'arrived'].includes(deliveryOf(order) ?? '') ? translate('not-confirmed-yet') : '' },
    { label: translate('freight-information'), value: isStillBooked ? translate('freight-stays-booked') : '' },
  ];
}

/** What a user is about to do to an order: agree to it, close it, or keep it open although its closure was requested. */
export type OrderDecision = 'agree' | 'close' | 'keep-open';

/** The summary that a user sees before such a decision. To agree they need the terms, otherwise what is still open. */
export function commitmentOf(order: OmsOrderDetail, whom: string, decision: OrderDecision = 'agree'): Required<Commitment> {
  const { grandTotal, currencyCode: currency, paymentDueDate: due } = order.order_data;
  return {
    sums: grandTotal === undefined ? [] : [{ amount: grandTotal, currency }],
    whom,
    facts:
      decision === 'agree'
        ? [...termsOf({ ...order, currency, due }), ...transportFactsOf(order)]
        : openItemsOf(order, decision === 'close'),
  };
}
