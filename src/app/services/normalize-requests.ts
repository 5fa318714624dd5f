import { entriesOf } from '@app/core/entries';
import { roundAmount } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Failure } from '@app/core/server-message';
import type { CouponRecord, ServiceQuotation, ServiceQuoteRecord, ServiceRequestRecord } from '@app/records/services';

/** Completes a request for a trade service. An old one may lack its form or some fields, and is shown without them. */
export const normalizeRequest = (request: ServiceRequestRecord): ServiceRequestRecord => ({
  ...request,
  source_id: request?.source_id ?? { _id: '', name: '', navigation: '' },
  field_config: entriesOf(request?.field_config),
  // A route needs both ends. The request's own fields name the ports, too.
  lane: request?.lane?.from && request.lane.to ? request.lane : undefined,
});

/** Removes quotes without a bid, because they can't be compared, opened or booked. */
export const normalizeQuotes = (quotes: readonly ServiceQuoteRecord[] | null | undefined): ServiceQuoteRecord[] =>
  (quotes ?? [])
    .filter(quote => quote?.bid_id && quote.quotation_id)
    .map(quote => ({
      ...quote,
      vendor_id: quote.vendor_id ?? { _id: '', company_name: '' },
      source_id: normalizeRequest(quote.source_id),
      currency: quote.currency ?? '',
    }));

/** The price and the taxes of a quote. If one is missing, it is calculated from the total. If that is impossible, this fails. */
function priceAndTaxesOf({
  sub_total,
  tax_composition,
  service_bid,
}: ServiceQuotation): Pick<ServiceQuotation, 'sub_total' | 'tax_composition'> {
  const [bid] = service_bid;
  // Unreadable values become NaN, and so does everything calculated from them.
  const total = numberOf(bid.bid_id.bid_amount) ?? NaN;
  const discount = numberOf(bid.discount ?? 0) ?? NaN;
  const sentTaxes = tax_composition?.map(tax => numberOf(tax?.tax_value) ?? NaN) ?? [NaN];
  const taxSum = sentTaxes.reduce((sum, tax) => sum + tax, 0);
  // Rounded to the currency's smallest unit, because 10.3 - 0.2 is less than 10.1 in floating point.
  const totalWithout = (part: number) => roundAmount(total + discount - part, bid.currency);
  const price = numberOf(sub_total) ?? totalWithout(taxSum);
  const taxes = Number.isNaN(taxSum) ? [totalWithout(price)] : sentTaxes;
  if (![price, ...taxes].every(amount => amount >= 0)) throw new Failure(500);
  return { sub_total: price, tax_composition: taxes.map(tax_value => ({ tax_value })) };
}

export const normalizeQuotation = (quotation: ServiceQuotation): ServiceQuotation => {
  const service_bid = normalizeQuotes(quotation.service_bid);
  return { ...quotation, service_bid, ...(service_bid.length && priceAndTaxesOf({ ...quotation, service_bid })) };
};

/** Removes coupons without a readable discount. */
export const normalizeCoupons = (coupons: readonly CouponRecord[] | null | undefined): CouponRecord[] =>
  entriesOf(coupons).flatMap(coupon => {
    const discount_value = numberOf(coupon.discount_value);
    if (discount_value === undefined || !coupon.discount_type) return [];
    return [{ ...coupon, discount_value, min_order_amount: numberOf(coupon.min_order_amount) }];
  });
