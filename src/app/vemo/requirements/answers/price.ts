import { amountText, sumText } from '@app/core/money';
import { totalOf } from '@app/core/units';
import type { SalesDocumentRecord } from '@app/records/market';

type Priced = Pick<SalesDocumentRecord, 'items' | 'currency'>;

/** The quantity, the price and the total of an answer. There is no total when the units of quantity and price can't be converted. */
interface AnswerPrice {
  currency?: string;
  /** "12.375", as it was typed. */
  quantity: string;
  unit?: string;
  /** The price of one `per`. Undefined for an offer without a price. */
  rate?: number;
  per?: string;
  total?: number;
}

export function priceOf(answer: Priced): AnswerPrice {
  const { quantity, rate, unit_id, rate_unit_id } = answer.items?.[0] ?? {};
  const currency = answer.currency?.currency_code;
  const unit = unit_id?.unit_code;
  const per = (rate_unit_id ?? unit_id)?.unit_code;
  return {
    currency,
    unit,
    per,
    quantity: amountText(quantity),
    rate: rate || undefined,
    total: totalOf({ quantity, unit, price: rate || null, per, currency }),
  };
}

/** "USD 3,162/MT", always on one line. Empty without an amount. */
export function perUnitText(amount: number | null | undefined, currency?: string, per?: string): string {
  const text = amountText(amount || null, currency, { short: true });
  if (!text) return '';
  const price = per ? `${text}/${per}` : text;
  return currency ? `${currency}\u00a0${price}` : price;
}

/** "USD 71,760.00", or the price per unit when there is no total. Empty for an offer without a price. */
export function offerPriceText(answer: Priced): string {
  const { currency, rate, per, total } = priceOf(answer);
  return total ? sumText({ amount: total, currency }) : perUnitText(rate, currency, per);
}
