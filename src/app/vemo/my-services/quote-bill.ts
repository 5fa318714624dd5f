import { sumsOf, toCoins } from '@app/core/money';
import { translate } from '@app/core/words';
import type { CouponRecord, ServiceQuotation, ServiceQuoteRecord } from '@app/records/services';
import type { BillLine } from '@app/ui/bill.component';

export interface QuoteBill {
  /** Price and taxes. */
  price: number;
  taxes: number;
  discount: number;
  /** What is left of the price, of which one part is due at once. */
  payable: number;
  advance: number;
  rest: number;
}

type Priced = Pick<ServiceQuotation, 'sub_total' | 'tax_composition'>;
type Coupon = Pick<CouponRecord, 'discount_type' | 'discount_value'>;

/** What a quote comes to, to the cent. `percent`: how much of the whole price is paid in advance. */
export function billOf({ sub_total, tax_composition }: Priced, currency: string, coupon?: Coupon, percent = 0): QuoteBill {
  const sum = (...amounts: number[]) => sumsOf(amounts.map(amount => ({ amount, currency })))[0]?.amount ?? 0;
  const taxes = sum(...tax_composition.map(({ tax_value }) => tax_value));
  const price = sum(sub_total, taxes);
  const worth = coupon?.discount_type === 'Percentage' ? (price / 100) * coupon.discount_value : (coupon?.discount_value ?? 0);
  const discount = Math.min(price, toCoins(worth, currency));
  const payable = sum(price, -discount);
  const advance = Math.min(payable, toCoins((price / 100) * percent, currency));
  return { price, taxes, discount, payable, advance, rest: sum(payable, -advance) };
}

/** What a coupon has taken off a booked quote, whoever has booked it. */
export const bookedCoupon = ({ discount = 0 }: Pick<ServiceQuoteRecord, 'discount'>): Coupon => ({
  discount_type: 'Flat',
  discount_value: discount,
});
/** What was agreed with a vendor, what is paid of it, and what they still get. */
export function bookedLines(
  quotation: Priced,
  quote: Pick<ServiceQuoteRecord, 'currency' | 'discount' | 'advance'>,
): (BillLine & { amount: number })[] {
  const { currency, advance = 0 } = quote;
  const { price, taxes, discount, rest } = billOf(quotation, currency, bookedCoupon(quote));
  return [
    { label: translate('price'), amount: price - taxes },
    { label: translate('taxes'), amount: taxes },
    ...(discount ? [{ label: translate('coupon'), amount: discount, isLess: true }] : []),
    { label: translate('you-paid'), amount: advance, isLess: true },
    { label: translate('left-to-pay'), amount: rest - advance },
  ];
}
