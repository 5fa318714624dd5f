import type { SalesLine } from '@app/records/market';
import { toCoins } from './money';
import { clean, numberOf } from './numbers';

/** What units hold that measure the same thing: weights in kilograms, volumes in litres. */
const MEASURES: Readonly<Record<string, number>>[] = [
  { G: 0.001, GM: 0.001, GMS: 0.001, KG: 1, KGS: 1, QTL: 100, MT: 1000, MTS: 1000, LB: 0.45359237, LBS: 0.45359237 },
  { ML: 0.001, LTR: 1, CBM: 1000 },
];

type Code = string | null | undefined;

/** How many of the one unit the other holds: 1000 KG are in an MT. Nothing between what can't be compared, as bags and KG. */
function countIn(unit: Code, other: Code): number | undefined {
  const [from, to] = [unit, other].map(code => code?.trim().toUpperCase() ?? '');
  if (from === to) return 1;
  const measure = MEASURES.find(sizes => from in sizes && to in sizes);
  return measure && measure[to] / measure[from];
}

/** A price for another unit: 1.70/KG is 1,700/MT. Nothing where that can't be told; then the user has to say it. */
export function priceIn(price: number, per: Code, other: Code): number | undefined {
  const count = countIn(per, other);
  return count === undefined ? undefined : clean(price * count);
}

export interface Priced {
  quantity?: number | null;
  unit?: Code;
  price?: number | null;
  /** The unit that the price is for, unless it is that of the quantity. */
  per?: Code;
  currency?: string | null;
}

/** What a quantity costs, to the cent. Nothing while something of it is missing or its units can't be compared. */
export function totalOf({ quantity, unit, price, per, currency }: Priced): number | undefined {
  const [count, rate] = [quantity, price].map(numberOf);
  const own = rate === undefined ? undefined : priceIn(rate, per || unit, unit);
  return count === undefined || own === undefined ? undefined : toCoins(count * own, currency);
}

/**
 * The goods of an offer as an order names them, with one unit for quantity and price: 48 MT at 1.70/KG are 48 MT at
 * 1,700/MT. Where the units can't be compared the price is left out, and the buyer is asked for it.
 */
export function inOneUnit(line: SalesLine): SalesLine {
  const { rate, unit_id, rate_unit_id } = line;
  if (!rate || !rate_unit_id) return line;
  return { ...line, rate: priceIn(rate, rate_unit_id.unit_code, unit_id?.unit_code), rate_unit_id: unit_id };
}
