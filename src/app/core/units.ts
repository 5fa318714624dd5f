import type { SalesLine } from '@app/records/market';
import { roundAmount } from './money';
import { fixRounding, numberOf } from './numbers';

/** The sizes of units that can be compared: weights in kilograms, volumes in litres. */
const MEASURES: Readonly<Record<string, number>>[] = [
  { G: 0.001, GM: 0.001, GMS: 0.001, KG: 1, KGS: 1, QTL: 100, MT: 1000, MTS: 1000, LB: 0.45359237, LBS: 0.45359237 },
  { ML: 0.001, LTR: 1, CBM: 1000 },
];

type Code = string | null | undefined;

/** How many of `unit` are in one `other`: 1000 KG are in an MT. Undefined if the two can't be compared, such as bags and KG. */
function countIn(unit: Code, other: Code): number | undefined {
  const [from, to] = [unit, other].map(code => code?.trim().toUpperCase() ?? '');
  if (from === to) return 1;
  const measure = MEASURES.find(sizes => from in sizes && to in sizes);
  return measure && measure[to] / measure[from];
}

/** Converts a price to another unit: 1.70/KG is 1,700/MT. Undefined if the units can't be compared; then the user has to enter it. */
export function priceIn(price: number, per: Code, other: Code): number | undefined {
  const count = countIn(per, other);
  return count === undefined ? undefined : fixRounding(price * count);
}

interface Priced {
  quantity?: number | null;
  unit?: Code;
  price?: number | null;
  /** The unit of the price, if it isn't that of the quantity. */
  per?: Code;
  currency?: string | null;
}

/** The price of a quantity, rounded to the cent. Undefined while a value is missing or if the units can't be compared. */
export function totalOf({ quantity, unit, price, per, currency }: Priced): number | undefined {
  const [count, rate] = [quantity, price].map(numberOf);
  const own = rate === undefined ? undefined : priceIn(rate, per || unit, unit);
  return count === undefined || own === undefined ? undefined : roundAmount(count * own, currency);
}

/**
 * Converts a line of an offer for an order, where quantity and price have the same unit: 48 MT at 1.70/KG are 48 MT at
 * 1,700/MT. If the units can't be compared, the price is left out and the buyer has to enter it.
 */
export function inOneUnit(line: SalesLine): SalesLine {
  const { rate, unit_id, rate_unit_id } = line;
  if (!rate || !rate_unit_id) return line;
  return { ...line, rate: priceIn(rate, rate_unit_id.unit_code, unit_id?.unit_code), rate_unit_id: unit_id };
}
