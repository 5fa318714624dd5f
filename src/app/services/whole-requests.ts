import { entriesOf } from '@app/core/entries';
import { toCoins } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Failure } from '@app/core/server-message';
import type { CouponRecord, ServiceQuotation, ServiceQuoteRecord, ServiceRequestRecord } from '@app/records/services';

/** Old requests have lost the form that they were made with, or some of what it asked; the rest can be read all the same. */
export const wholeRequest = (request: ServiceRequestRecord): ServiceRequestRecord => ({
  ...request,
  source_id: request?.source_id ?? { _id: '', name: '', navigation: '' },
  field_config: entriesOf(request?.field_config),
  // Half a lane leads nowhere; what was asked for names the ports, too.
  lane: request?.lane?.from && request.lane.to ? request.lane : undefined,
});

/** A quote without its bid can't be compared, opened or booked. */
export const wholeQuotes = (quotes: readonly ServiceQuoteRecord[] | null | undefined): ServiceQuoteRecord[] =>
  (quotes ?? [])
    .filter(quote => quote?.bid_id && quote.quotation_id)
    .map(quote => ({
      ...quote,
      vendor_id: quote.vendor_id ?? { _id: '', company_name: '' },
      source_id: wholeRequest(quote.source_id),
    }));

/** Price and taxes. Where one of them is missing, the whole price tells it; where that doesn't either, nobody knows what is to be paid. */
function pricedOf({ sub_total, tax_composition, service_bid }: ServiceQuotation): Pick<ServiceQuotation, 'sub_total' | 'tax_composition'> {
  const [bid] = service_bid;
  const whole = numberOf(bid.bid_id.bid_amount);
  const discount = numberOf(bid.discount ?? 0);
  const all = whole === undefined || discount === undefined ? NaN : whole + discount;
  const sent = tax_composition?.map(tax => numberOf(tax?.tax_value) ?? NaN) ?? [NaN];
  const taxes = sent.reduce((sum, tax) => sum + tax, 0);
  // In whole coins, or 10.3 - 0.2 would be less than 10.1.
  const rest = (part: number) => toCoins(all - part, bid.currency);
  const price = numberOf(sub_total) ?? rest(taxes);
  const known = Number.isNaN(taxes) ? [rest(price)] : sent;
  if (!bid.currency || ![price, ...known].every(amount => amount >= 0)) throw new Failure(500);
  return { sub_total: price, tax_composition: known.map(tax_value => ({ tax_value })) };
}

export const wholeQuotation = (quotation: ServiceQuotation): ServiceQuotation => {
  const service_bid = wholeQuotes(quotation.service_bid);
  return { ...quotation, service_bid, ...(service_bid.length && pricedOf({ ...quotation, service_bid })) };
};

/** Without those of which nobody knows what they take off. */
export const wholeCoupons = (coupons: readonly CouponRecord[] | null | undefined): CouponRecord[] =>
  entriesOf(coupons).flatMap(coupon => {
    const discount_value = numberOf(coupon.discount_value);
    if (discount_value === undefined || !coupon.discount_type) return [];
    return [{ ...coupon, discount_value, min_order_amount: numberOf(coupon.min_order_amount) }];
  });
