import { fullDay } from '@app/core/dates';
import { amountText, sumText, toCoins } from '@app/core/money';
import { countedIn, countryName, countryOfPort } from '@app/core/names';
import { translate } from '@app/core/words';
import type { Country, Port } from '@app/records/lists';
import type { OmsOrderBody, OmsOrderDetail, OrderLine, SoldGoods } from '@app/records/orders';
import type { Commitment } from '@app/ui/commitment.component';
import type { Fact } from '@app/ui/facts.component';
import { deliveryOf } from './order-detail/delivery';
import { isTransport, openAmount } from './order-detail/order-standing';
import { textOf } from './order-update-details/changes';

/** "48 MT" */
export const countText = ({ quantity, unitCode }: SoldGoods): string =>
  [amountText(quantity), countedIn(unitCode)].filter(Boolean).join(' ');
/** "48 MT × USD 1,720/MT" */
const lineText = (line: OrderLine, currency: string): string => {
  const price = `${countText(line)} × ${currency}\u00a0${amountText(line.rate, currency, { short: true })}`;
  return line.unitCode ? `${price}/${translate(line.unitCode)}` : price;
};

/** What a debit note has added to an order. */
export const CHARGE = 'Charge';
/** Such a line adds to the price, and nothing to what is carried and delivered. */
export const isGoods = ({ itemSourceType }: Pick<OrderLine, 'itemSourceType'>): boolean => itemSourceType !== CHARGE;

/** The two forms for orders keep their terms under two names; one that was changed since may have both. */
export const writtenTerms = (terms: OmsOrderDetail['order_details']): string =>
  [...new Set([terms?.payment_terms, terms?.terms_and_cond])].filter(Boolean).join(' · ');

/** The papers that a buyer wants with the goods. */
const askedPapers = (way: OmsOrderDetail['shipping_details'], say: (name: string) => string): string =>
  [...(way?.requiredDocuments ?? []).map(name => say(name)), way?.other_description].filter(Boolean).join(', ');

/** "Kochi, India" */
const placeText = ([port]: readonly Port[] = [], [country]: readonly Country[] = []): string =>
  [port?.name, countryName(countryOfPort(port, country))].filter(Boolean).join(', ');

/** From where to where, as far as that is known. */
export const placesOf = (way: OmsOrderDetail['shipping_details']): Fact[] => [
  { label: translate('from'), value: placeText(way?.port_of_destination, way?.destination_of_country) },
  { label: translate('to'), value: placeText(way?.port_of_arrival, way?.destination_of_arrival) },
];

interface Terms extends Pick<OmsOrderBody | OmsOrderDetail, 'itemDocuments' | 'order_details' | 'shipping_details'> {
  currency: string;
  due?: string | null;
}

type Agreed = Pick<OmsOrderDetail, 'order_details' | 'shipping_details'>;

/**
 * On which terms an order was made; `lane`: from where to where, unless the page shows that already. What somebody has written comes
 * last, since at any length it would push the rest off the screen. Papers of the platform have words and days of their own.
 */
export const agreedTerms = (
  { order_details: terms, shipping_details: way }: Agreed,
  lane: Fact[] = [],
  say: (key: string) => string = translate,
  day: (kept: string) => string = fullDay,
): Fact[] => [
  { label: say('incoterm'), value: way?.incoterms?.category_name },
  { label: say('mode-of-shipment'), value: way?.mode_of_shipment && say(way.mode_of_shipment.category_name) },
  ...lane,
  { label: say('ship-by'), value: day(way?.expected_ship_date ?? '') },
  { label: say('expected-arrival'), value: day(way?.expected_date_of_arrival ?? '') },
  { label: say('quality'), value: terms?.quality_description },
  { label: say('terms-conditions'), value: writtenTerms(terms) },
  { label: say('shipment-documents'), value: askedPapers(way, say) },
];

/** What somebody has to know who says yes to an order: the goods, until when, and on which terms. */
function termsOf({ itemDocuments, order_details, shipping_details: way, currency, due }: Terms): Fact[] {
  return [
    ...(itemDocuments ?? []).map(line => ({ label: line.itemName, value: lineText(line, currency) })),
    { label: translate('payment-due-date'), value: fullDay(due) },
    ...agreedTerms({ order_details, shipping_details: way }, placesOf(way)),
  ];
}

/** All that is sold, for whoever says yes to something about it. */
export const goodsText = (goods?: readonly SoldGoods[]): string | undefined =>
  goods?.map(some => [countText(some), some.itemName].filter(Boolean).join(' ')).join(' + ');

/** A new order, as its form leaves it. */
export const termsOfNew = (order: OmsOrderBody): Fact[] => termsOf({ ...order, currency: order.currencyCode, due: order.paymentDueDate });

const TRANSPORT = [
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

/** What the papers of a transport say; a nought is as good as nothing. */
export const transportFactsOf = (detail: OmsOrderDetail): Fact[] =>
  TRANSPORT.filter(field => detail[field]).map(field => ({
    label: translate('change-' + field),
    value: textOf(field, detail[field], detail.order_data.currencyCode),
  }));

/** What is still open of an order that somebody ends: money, and goods that nobody has confirmed. */
function openOf(order: OmsOrderDetail, isClosing: boolean): Fact[] {
  const { currencyCode: currency, paymentDueAmount: amount = NaN } = order.order_data;
  const isPaid = amount <= 0;
  const debit = sumText({ amount: order.debitNote?.amount, currency });
  const left = isNaN(amount) ? amount : openAmount(order);
  const open = left <= 0 ? '' : sumText({ amount: left, currency }) || translate('not-known');
  const sent = toCoins(amount - left, currency);
  // What is paid for transport isn't kept in its order anyway.
  const isLastCall = isClosing && !isTransport(order);
  // Its forwarder knows nothing of that, and still wants the rest of the price.
  const isStillBooked = isClosing && !!order.freight?._id && order.freight.request_status === 'Booked' && deliveryOf(order) === 'open';
  const losesGuarantee = isClosing && !!order.requestPaymentGuarentee && !isPaid;
  return [
    { label: translate('not-paid-yet'), value: open && isLastCall ? translate('closed-takes-no-money', { open }) : open },
    { label: translate('not-confirmed-yet'), value: sent > 0 ? sumText({ amount: sent, currency }) : '' },
    { label: translate('payment-guarantee'), value: losesGuarantee ? translate('guarantee-ends-with-order') : '' },
    {
      label: translate('open-debit-note'),
      value: debit && translate(isClosing ? 'debit-note-ends' : 'not-accepted-yet', { amount: debit }),
    },
    { label: translate('delivery'), value: ['open', 'arrived'].includes(deliveryOf(order) ?? '') ? translate('not-confirmed-yet') : '' },
    { label: translate('freight-information'), value: isStillBooked ? translate('freight-stays-booked') : '' },
  ];
}

/** An order as one of its two sides commits itself to it, or ends it: with what is still open. */
export function commitmentOf(order: OmsOrderDetail, whom: string, isEnding = false, isClosing = false): Required<Commitment> {
  const { grandTotal, currencyCode: currency, paymentDueDate: due } = order.order_data;
  return {
    sums: grandTotal === undefined ? [] : [{ amount: grandTotal, currency }],
    whom,
    facts: isEnding ? openOf(order, isClosing) : [...termsOf({ ...order, currency, due }), ...transportFactsOf(order)],
  };
}
