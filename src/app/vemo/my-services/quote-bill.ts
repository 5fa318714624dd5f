import { sumsOf, roundAmount } from '@app/core/money';
import { translate } from '@app/core/words';
import type { CouponRecord, ServiceQuotation, ServiceQuoteRecord } from '@app/records/services';
import type { BillLine } from '@app/ui/bill.component';

export interface QuoteBill {
  /** The price including taxes, and the taxes in it. */
  price: number;
  taxes: number;
  discount: number;
  /** The price after the discount. Of this, `advance` is due at once and `rest` later. */
  payable: number;
  advance: number;
  rest: number;
}

type QuotePrice = Pick<ServiceQuotation, 'sub_total' | 'tax_composition'>;
type Coupon = Pick<CouponRecord, 'discount_type' | 'discount_value'>;

/** The amounts of a quote, rounded to the cent. `percent`: the share of the undiscounted price that is paid in advance. */
export function billOf({ sub_total, tax_composition }: QuotePrice, currency: string, coupon?: Coupon, percent = 0): QuoteBill {
  const sum = (...amounts: number[]) => sumsOf(amounts.map(amount => ({ amount, currency })))[0]?.amount ?? 0;
  const taxes = sum(...tax_composition.map(({ tax_value }) => tax_value));
  const price = sum(sub_total, taxes);
  const worth = coupon?.discount_type === 'Percentage' ? (price / 100) * coupon.discount_value : (coupon?.discount_value ?? 0);
  const discount = Math.min(price, roundAmount(worth, currency));
  const payable = sum(price, -discount);
  const advance = Math.min(payable, roundAmount((price / 100) * percent, currency));
  return { price, taxes, discount, payable, advance, rest: sum(payable, -advance) };
}

/** The discount of a booked quote as a coupon. It comes from the quote because a colleague may have booked it. */
export const bookedCoupon = ({ discount = 0 }: Pick<ServiceQuoteRecord, 'discount'>): Coupon => ({
  discount_type: 'Flat',
  discount_value: discount,
});
/** The bill of a booked quote: the price and, if the service names the advance, what was paid and what is left. */
export function bookedLines(
  quotation: QuotePrice,
  quote: Pick<ServiceQuoteRecord, 'currency' | 'discount' | 'advance'>,
): (BillLine & { amount: number })[] {
  const { currency, advance } = quote;
  const { price, taxes, discount, rest } = billOf(quotation, currency, bookedCoupon(quote));
  const lines = [
    { label: translate('price'), amount: price - taxes },
    { label: translate('taxes'), amount: taxes },
    ...(discount ? [{ label: translate('coupon'), amount: discount, isSubtracted: true }] : []),
  ];
  if (advance === undefined) return [...lines, { label: translate('you-pay-in-all'), amount: rest }];
  return [
    ...lines,
    { label: translate('you-paid'), amount: advance, isSubtracted: true },
    { label: translate('left-to-pay'), amount: rest - advance },
  ];
}
