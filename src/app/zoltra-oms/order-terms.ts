import { dayAt, dayOf, fullDay, isOver } from '@app/core/dates';
import { named, quoted, wordsOf } from '@app/core/marks';
import { amountText, sumText, toCoins } from '@app/core/money';
import { countedIn, countryName, countryOfPort } from '@app/core/names';
import { translate } from '@app/core/words';
import type { Country, Port } from '@app/records/lists';
import type {
  AgreedOffer,
  BesideOrder,
  Counterparty,
  OmsOrderBody,
  OmsOrderDetail,
  OrderLine,
  OtherPrice,
  SoldGoods,
  TradeType,
} from '@app/records/orders';
import type { Commitment } from '@app/ui/commitment.component';
import type { Fact } from '@app/ui/facts.component';
import { deliveryOf } from './order-detail/delivery';
import { unrecorded } from './order-detail/progress';
import type { Side } from './order-sides';
import { textOf } from './order-update-details/changes';

export const priceText = ({ amount, currency, unit, incoterm }: OtherPrice): string => {
  const price = `${currency}\u00a0${amountText(amount, currency, { short: true })}`;
  return [unit ? `${price}/${translate(unit)}` : price, incoterm].filter(Boolean).join(' ');
};
/** "48 MT" */
export const countText = ({ quantity, unitCode }: SoldGoods): string =>
  [amountText(quantity), countedIn(unitCode)].filter(Boolean).join(' ');
/** "48 MT × USD 1,720/MT" */
const lineText = (line: OrderLine, currency: string): string =>
  `${countText(line)} × ${priceText({ amount: line.rate, currency, unit: line.unitCode })}`;

/** What a debit note has added to an order. */
export const CHARGE = 'Charge';
/** Such a line adds to the price, and nothing to what is carried and delivered. */
export const isGoods = ({ itemSourceType }: Pick<OrderLine, 'itemSourceType'>): boolean => itemSourceType !== CHARGE;

/**
 * What is sold, and for how much. Its sender has named it, and as a label that would be the app's own word: "Payment guarantee: the lender
 * pays you if the buyer does not". What a charge is called both sides have agreed to.
 */
export function goodsFact(line: OrderLine, goods: string, sum: string): { label: string; value: string } {
  if (!isGoods(line)) return { label: line.itemName, value: sum };
  return { label: goods, value: [line.itemName, sum].filter(Boolean).join(' · ') };
}

/** The two forms for orders keep their terms under two names; one that was changed since may have both. */
export const writtenTerms = (terms: OmsOrderDetail['order_details']): string =>
  [...new Set([terms?.payment_terms, terms?.terms_and_cond])].filter(Boolean).join(' · ');

interface Written {
  requestPaymentGuarentee?: boolean;
  orderCategory?: string;
  tradeType?: TradeType;
}
/**
 * What whoever reads an order of the other side has to know beside it. Its goods and terms may say in any words that a lender or a bank stands in
 * for the buyer, or that the money is kept until the goods are there, and somebody would send out theirs on that.
 */
export function unprotected({ requestPaymentGuarentee, orderCategory = 'Trade Agreement', tradeType }: Written, side: Side): string {
  const isOwn = tradeType === (side === 'sale' ? 'Sell' : 'Buy');
  if (isOwn || orderCategory !== 'Trade Agreement') return '';
  if (side === 'purchase') return 'nobody-holds-the-money';
  return requestPaymentGuarentee ? '' : 'no-payment-guarantee';
}

/** The papers that a buyer wants with the goods. What somebody has written besides isn't taken for one that the app knows. */
export const askedPapers = (way: OmsOrderDetail['shipping_details'], say: (name: string) => string = translate): string =>
  [...(way?.requiredDocuments ?? []).map(name => say(name)), quoted(way?.other_description)].filter(Boolean).join(', ');

/** "Kochi, India" */
const placeText = ([port]: readonly Port[] = [], [country]: readonly Country[] = []): string =>
  [port?.name, countryName(countryOfPort(port, country))].filter(Boolean).join(', ');

/** Of a longer credit than traders give, the days are named: one year looks like the other. */
const LONG_CREDIT = 120;
function dueText(due?: string | null): string {
  const count = Math.round((Date.parse(dayOf(due)) - Date.parse(dayAt())) / 864e5);
  return [fullDay(due), count > LONG_CREDIT && translate('{count} days', { count })].filter(Boolean).join(' · ');
}

interface Terms extends Pick<OmsOrderBody | OmsOrderDetail, 'itemDocuments' | 'order_details' | 'shipping_details'> {
  currency: string;
  due?: string | null;
}

/**
 * What somebody has to know who says yes to an order: the goods, until when, and on which terms. What its sender has written comes last,
 * since at any length it would push the rest off the screen.
 */
function termsOf({ itemDocuments, order_details: terms, shipping_details: way, currency, due }: Terms): Fact[] {
  return [
    ...(itemDocuments ?? []).map(line => goodsFact(line, translate('goods'), lineText(line, currency))),
    // Left out, nobody would miss it: without a day no payment is ever late, and no seller can complain about it.
    { label: translate('payment-due-date'), value: dueText(due) || translate('no-day-agreed') },
    { label: translate('incoterm'), value: way?.incoterms?.category_name },
    { label: translate('mode-of-shipment'), value: way?.mode_of_shipment && translate(way.mode_of_shipment.category_name) },
    { label: translate('from'), value: placeText(way?.port_of_destination, way?.destination_of_country) },
    { label: translate('to'), value: placeText(way?.port_of_arrival, way?.destination_of_arrival) },
    { label: translate('ship-by'), value: fullDay(way?.expected_ship_date) },
    { label: translate('expected-arrival'), value: fullDay(way?.expected_date_of_arrival) },
    { label: translate('quality'), value: quoted(terms?.quality_description) },
    { label: translate('terms-conditions'), value: quoted(writtenTerms(terms)) },
    { label: translate('shipment-documents'), value: askedPapers(way) },
  ];
}

/** All that is sold, for whoever says yes to something about it. */
export const goodsText = (goods?: readonly SoldGoods[]): string | undefined =>
  goods?.map(some => [countText(some), some.itemName].filter(Boolean).join(' ')).join(' + ');

/**
 * "ZG-5102 (48 MT Turmeric, INR 68,16,000.00)", and at most four more: whoever reads of an order as if it were a part of another one, or took its place,
 * sees that they would owe both.
 */
export function besidesText(orders: readonly BesideOrder[], countOf = countText): string {
  const textOf = ({ number, business, products, amount, currency }: BesideOrder) => {
    const goods = products.slice(0, 1).map(some => `${countOf(some)} ${named(some.itemName)}, `);
    return `${number} (${business ? `${named(business)}: ` : ''}${goods.join('')}${sumText({ amount, currency })})`;
  };
  return orders.slice(0, 5).map(textOf).join(', ') + (orders.length > 5 ? ', …' : '');
}

/** "10 MT Black pepper × USD 1,720/MT", and at most two more. */
export const offersText = (offers: readonly AgreedOffer[], countOf = countText, priceOf = priceText): string =>
  offers
    .slice(0, 3)
    .map(({ price, ...goods }) => [`${countOf(goods)} ${named(goods.itemName)}`, price && priceOf(price)].filter(Boolean).join(' × '))
    .join(', ') + (offers.length > 3 ? ', …' : '');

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
function openOf(order: OmsOrderDetail, isClosing: boolean, side: Side): Fact[] {
  const { currencyCode: currency, paymentDueAmount: amount = NaN } = order.order_data;
  const isPaid = amount <= 0;
  const debit = sumText({ amount: order.debitNote?.amount ?? NaN, currency });
  // Nobody sends before the end what a colleague has sent already.
  const left = isNaN(amount) ? amount : unrecorded(order, side);
  const open = left <= 0 ? '' : sumText({ amount: left, currency }) || translate('not-known');
  const sent = toCoins(amount - left, currency);
  // What is paid for transport isn't kept in its order anyway.
  const isLastCall = isClosing && (order.orderCategory ?? 'Trade Agreement') === 'Trade Agreement';
  // Its forwarder knows nothing of that, and still wants the rest of the price.
  const isStillBooked = isClosing && !!order.freight?._id && order.freight.request_status === 'Booked' && deliveryOf(order) === 'open';
  // A cheque may be returned until then, or a transfer turn out never to have come.
  const mayBeOpen =
    !isOver(order.order_data.paymentDueDate) &&
    !!order.payments?.some(({ paymentStatus, createdOrgId }) => paymentStatus === 'Accepted' && !!createdOrgId);
  const isClosed = order.order_data.buyerStatus === 'Order Closed';
  const ends = isClosed ? 'guarantee-is-over' : 'guarantee-ends-with-order';
  const lost = !isPaid ? ends : mayBeOpen && 'guarantee-ends-though-paid';
  return [
    { label: translate('not-paid-yet'), value: open && isLastCall ? translate('closed-takes-no-money', { open }) : open },
    { label: translate('not-confirmed-yet'), value: sent > 0 ? sumText({ amount: sent, currency }) : '' },
    { label: translate('payment-guarantee'), value: isClosing && !!order.requestPaymentGuarentee && lost ? translate(lost) : '' },
    {
      label: translate('open-debit-note'),
      value: debit && translate(isClosing ? 'debit-note-ends' : 'not-accepted-yet', { amount: debit }),
    },
    { label: translate('delivery'), value: ['open', 'arrived'].includes(deliveryOf(order) ?? '') ? translate('not-confirmed-yet') : '' },
    { label: translate('freight-information'), value: isStillBooked ? translate('freight-stays-booked') : '' },
  ];
}

/** What whoever agrees to an order, or places one, knows of the other side: anybody can be called like a partner. */
export const partnerFacts = ({ has_namesake, is_first_trade }: Pick<Counterparty, 'has_namesake' | 'is_first_trade'> = {}): Fact[] => [
  { label: translate('first-order'), value: is_first_trade ? translate('first-order-text') : '' },
  { label: translate('business'), value: has_namesake ? translate('partner-of-like-name') : '' },
];

/** The same without its labels, for forms that have no list of facts. */
export const partnerTexts = (known: Parameters<typeof partnerFacts>[0]): string[] =>
  partnerFacts(known)
    .map(({ value }) => String(value ?? ''))
    .filter(Boolean);

/** An order as one of its two sides commits itself to it, or ends it: with what is still open. */
export function commitmentOf(
  order: OmsOrderDetail,
  whom: string,
  isEnding = false,
  isClosing = false,
  side: Side = 'purchase',
): Required<Commitment> {
  const { grandTotal, currencyCode: currency, paymentDueDate: due } = order.order_data;
  return {
    sums: grandTotal === undefined ? [] : [{ amount: grandTotal, currency }],
    whom,
    facts: isEnding
      ? openOf(order, isClosing, side)
      : [
          { label: translate('accepted-offers'), value: offersText(order.offers ?? []) },
          {
            label: translate('other-orders-with-them'),
            value: order.besides?.length ? translate('order-comes-on-top', { orders: besidesText(order.besides) }) : '',
          },
          ...partnerFacts({ has_namesake: order.hasNamesake, is_first_trade: order.isFirstTrade }),
          { label: translate('agreed-at-another-price'), value: order.otherPrice && priceText(order.otherPrice) },
          { label: translate('agreed-for-another-quantity'), value: order.otherQuantity && goodsText([order.otherQuantity]) },
          { label: translate('agreed-on-other-terms'), value: quoted(wordsOf(order.otherTerms).trim()) },
          { label: translate('payment'), value: translate(unprotected({ ...order, ...order.order_data }, side)) },
          ...termsOf({ ...order, currency, due }),
          ...transportFactsOf(order),
        ],
  };
}
