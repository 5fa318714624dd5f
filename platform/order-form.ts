import type { Choice, Port } from '@app/records/lists';
import type { OrderLine, OrderShipping, OrderTerms } from '@app/records/orders';
import { goodsText, namesUs, saysOnly, SUM, tellsOfMoney, wordsAtFirstSight } from './business-forms';
import { countries } from './seeds/countries';
import { choices } from './seeds/master-lists';
import { ports } from './seeds/ports';
import { units } from './seeds/units';
import { amountSent, dayText, priceSent, quantitySent, recordSent, recordsSent, textSent, UNREADABLE } from './sent';
import { refuse, type World } from './world';

/*
 * Reading a new order as its sender's app sends it. Its other side, a bank and a lender read it on pages and on paper, so
 * what isn't a text, a number or a day where one belongs is refused here, and breaks nothing for them.
 */

/** What people owe to others than their seller: whoever has a loan would pay "Loan 3118, repayment" to a stranger. */
const LENT = /\b(loans?|re-?payments?|pinjaman)\b|ऋण|कर्ज़/i;
const OWED = wordsAtFirstSight('instalment instalments installment installments emi late ansuran किस्त');
/** The other side's home calls the order by its goods: "Kaveri Exports has paid you" would be the app's own word there. */
const isOfGoods = (name: string): boolean =>
  !!name && !tellsOfMoney(name) && !namesUs(name) && !LENT.test(name.normalize('NFKC')) && !saysOnly(name, OWED);
/** "Cashew W320, at most INR 720/kg" without its price, which an order has in its own place. */
const PRICE = new RegExp(`[\\s,;:(@–-]*(\\b(at most|up to|only|max\\.?|from|for|at)\\s+)?${SUM}(\\s?/\\s?\\p{L}+)?\\)?`, 'giu');
const withoutPrice = (name: string): string => name.replace(PRICE, '').trim();
/** The name of a product. Under one that no order takes nobody could buy it. */
export function productSent(sent: unknown): string {
  const name = goodsText(textSent(sent)) || refuse('Please name the product');
  return isOfGoods(withoutPrice(name)) ? name : refuse('Please enter the name of the goods alone, without payments and amounts');
}
/** What is ordered. */
export const goodsSent = (sent: unknown): string =>
  textSent(sent)?.trim() ? withoutPrice(productSent(sent)) : refuse('Add what the order is about');

/** Beside a quantity any other words would read as the app's own: "48 MT, fully paid". */
function unitSent(world: World, sent: unknown): Pick<OrderLine, 'unitCode' | 'unitName'> {
  const unitCode = textSent(sent) ?? '';
  const unit = units(world).find(({ unit_code }) => unit_code === unitCode);
  return unit || !unitCode ? { unitCode, unitName: unit?.unit_description } : refuse('Kindly select unit');
}

export const linesSent = (world: World, sent: unknown, currency: string): OrderLine[] =>
  recordsSent<OrderLine>(sent).map(line => ({
    ...line,
    ...unitSent(world, line.unitCode),
    itemSourceType: 'Product',
    itemName: goodsSent(line.itemName),
    itemDescription: textSent(line.itemDescription),
    quantity: quantitySent(line.quantity),
    // What is missing here doesn't match the total, and is refused with it.
    rate: priceSent(line.rate) ?? NaN,
    amount: line.amount === 0 ? 0 : amountSent(line.amount, currency),
  }));

/**
 * An entry of a list, whose name is shown. Any other words would read there as the app's own: "Jebel Ali. The lender pays you if the buyer
 * does not".
 */
function entrySent<T extends object>(list: readonly object[], sent: T | null | undefined, name: keyof T): T | undefined {
  if (!sent) return undefined;
  const entry = recordSent<T>(sent);
  const said = textSent(entry[name]);
  const isListed = !said || list.some(known => (known as T)[name] === said);
  return isListed ? { ...entry, [name]: said } : refuse(UNREADABLE);
}
/** A list of them; the place of one that nobody has chosen may be empty. */
const entriesSent = <T extends object>(list: readonly object[], sent: unknown, name: keyof T): T[] =>
  recordsSent<T>(Array.isArray(sent) ? sent.filter(entry => !!entry) : sent).flatMap(entry => entrySent(list, entry, name) ?? []);

export function termsSent(world: World, sent: unknown): OrderTerms {
  const terms = recordSent<OrderTerms>(sent ?? {});
  return {
    order_type: entrySent(choices(world).all(), terms.order_type, 'category_name'),
    quality_description: textSent(terms.quality_description),
    payment_terms: textSent(terms.payment_terms),
    terms_and_cond: textSent(terms.terms_and_cond),
  };
}

export function shippingSent(world: World, sent: unknown): OrderShipping {
  const way = recordSent<OrderShipping>(sent ?? {});
  const day = (value: unknown) => (value ? dayText(value) : undefined);
  const papers: unknown[] = Array.isArray(way.requiredDocuments) ? way.requiredDocuments : [];
  // What is read is its name, and what others are warned by lies where its id says.
  const portsSent = (named: unknown) =>
    entriesSent<Port>(harbours, named, 'name').map(port => {
      const _id = port._id || harbours.find(({ name }) => name === port.name)?._id || '';
      return !_id || ports(world).get(_id)?.name === port.name ? { ...port, _id } : refuse(UNREADABLE);
    });
  const [kinds, harbours, lands] = [choices(world).all(), ports(world).all(), countries(world).all()];
  return {
    mode_of_shipment: entrySent(kinds, way.mode_of_shipment, 'category_name'),
    port_of_destination: portsSent(way.port_of_destination),
    destination_of_country: entriesSent(lands, way.destination_of_country, 'country_name'),
    port_of_arrival: portsSent(way.port_of_arrival),
    destination_of_arrival: entriesSent(lands, way.destination_of_arrival, 'country_name'),
    expected_ship_date: day(way.expected_ship_date),
    expected_date_of_arrival: day(way.expected_date_of_arrival),
    incoterms: entrySent(kinds, way.incoterms, 'category_name'),
    requiredDocuments: entriesSent<Choice>(
      kinds,
      papers.map(paper => paper && { category_name: paper }),
      'category_name',
    ).map(paper => paper.category_name),
    other_description: textSent(way.other_description),
  };
}
