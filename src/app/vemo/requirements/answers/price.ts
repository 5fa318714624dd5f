import { amountText } from '@app/core/money';
import { totalOf } from '@app/core/units';
import type { SalesDocumentRecord } from '@app/records/market';

/** How much of what an answer is about, at which price, and what that comes to where its units can be compared. */
interface AnswerPrice {
  currency?: string;
  /** "12.375", as it was typed. */
  quantity: string;
  unit?: string;
  /** "1.70", for one `per`. */
  price: string;
  per?: string;
  total?: number;
}

export function priceOf({ items, currency: of }: Pick<SalesDocumentRecord, 'items' | 'currency'>): AnswerPrice {
  const currency = of?.currency_code;
  const { quantity, rate, unit_id, rate_unit_id } = items?.[0] ?? {};
  const [unit, per] = [unit_id, rate_unit_id ?? unit_id].map(of => of?.unit_code);
  return {
    ...{ currency, unit, per },
    quantity: amountText(quantity),
    price: amountText(rate || null, currency, { short: true }),
    total: totalOf({ quantity, unit, price: rate || null, per, currency }),
  };
}
