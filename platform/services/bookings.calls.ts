// Single quotes, coupons, and bookings with their advance.

import { roundAmount } from '@app/core/money';
import { businessOf } from '../callers';
import { type Area, type Call, pageOf } from '../endpoint';
import { SYSTEM_CONFIG } from '../hosted/system-config';
import { gatewayIds, openCheckout } from '../money/gateway';
import { whenPaid } from '../money/ledger';
import { hasArrived, payments } from '../money/payments';
import { fillSentence } from '../notices/notice-words';
import { settleNotices } from '../notices/notices';
import { announceDelivery } from '../orders/transitions';
import { orders } from '../orders/orders';
import { refuse, world } from '../world';
import {
  fieldOf,
  ownQuote,
  type QuoteRow,
  quotes,
  requestPage,
  type ServiceRequestRow,
  serviceRequests,
  notifyRequester,
  viewQuote,
} from './service-requests';
import { coupons, vendors } from './trade-services';

/** The part of the price that is paid in advance. */
const ADVANCE = Number(SYSTEM_CONFIG['default-booking-advance']) / 100;

const couponFor = (quote: QuoteRow, test: { coupon_code?: unknown; _id?: unknown }) =>
  coupons.find(
    coupon =>
      (coupon._id === test._id || coupon.coupon_code === test.coupon_code) &&
      (!coupon.currency || coupon.currency === quote.currency) &&
      quote.sub_total + quote.tax >= (coupon.min_order_amount ?? 0),
  );

/** What a coupon takes off the price of a quote, what is left to pay, and what of that is due in advance. */
function billOf(quote: QuoteRow, coupon_id?: unknown) {
  const price = roundAmount(quote.sub_total + quote.tax, quote.currency);
  const coupon = coupon_id ? (couponFor(quote, { _id: coupon_id }) ?? refuse('This coupon cannot be used here')) : undefined;
  const worth = coupon?.discount_type === 'Percentage' ? (price * coupon.discount_value) / 100 : (coupon?.discount_value ?? 0);
  const discount = Math.min(price, roundAmount(worth, quote.currency));
  const payable = roundAmount(price - discount, quote.currency);
  return { discount, payable, advance: Math.min(payable, roundAmount(price * ADVANCE, quote.currency)) };
}

/** Books a quote once its advance has arrived. */
whenPaid(({ booking, quote: booked, amount, discount }) => {
  const request = serviceRequests.get(booking);
  if (!request || request.request_status === 'Booked') return;
  request.request_status = 'Booked';
  for (const quote of quotes.filter(q => q.request === request._id)) quote.bid_status = quote._id === booked ? 'Won' : 'Lost';
  const won = quotes.need(booked);
  Object.assign(won, { advance: amount, discount });
  won.bid_amount = roundAmount(won.sub_total + won.tax - (won.discount ?? 0), won.currency);
  settleNotices(request.organization, requestPage(request));
  const { company_name: name } = vendors.need(won.vendor);
  notifyRequester(request, 'Your booking is confirmed', fillSentence('You have booked {name}.', { name }));
  scheduleArrival(request, won);
});

/** The goods of a booked request leave on its day, and arrive after as many days as the forwarder has quoted. */
function scheduleArrival(request: ServiceRequestRow, { days = 0 }: QuoteRow): void {
  const order = orders.get(request.order);
  const departure = Date.parse(String(fieldOf(request, 'expexted_date_of_depature'))) || 0;
  const wait = Math.max(0, departure - world.now()) / 1000;
  if (order) world.later(wait + days * 86400, () => announceDelivery(order));
}

const viewQuoteDetail = (call: Call) => {
  const quote = ownQuote(call, call.params['id']);
  return {
    service_bid: [viewQuote(quote)],
    sub_total: quote.sub_total,
    tax_composition: [{ tax_name: 'GST', tax_value: quote.tax }],
  };
};

const area: Area = {
  'GET NET/dynamic-forms/quotations/:id': viewQuoteDetail,
  'GET NET/dynamic-forms/quotation-summaries/:id': viewQuoteDetail,
  'GET OMS/coupons': ({ query }) =>
    pageOf(
      coupons.filter(coupon => coupon.is_public),
      query,
    ),
  'POST OMS/coupons/checks': (call: Call<'applyCouponCode'>) => ({
    isValid: !!couponFor(ownQuote(call, call.body.quotation_id), { coupon_code: String(call.body.coupon_code) }),
  }),

  'POST NET/dynamic-forms/quotation-bookings/:id': (call: Call<'bookQuotation'>) => {
    const { body, caller } = call;
    const quote = ownQuote(call, call.params['id']);
    const { source_id: request } = viewQuote(quote);
    if (body.bid_id !== quote.bid || request.request_status !== 'Awaiting Response' || quote.bid_status !== 'Open')
      refuse('This quote can no longer be accepted');
    const { discount, advance } = billOf(quote, body.coupon_id);
    const payment = openCheckout({
      kind: 'booking',
      booking: request._id,
      quote: quote._id,
      payer: businessOf(caller),
      outsider: { name: vendors.need(quote.vendor).company_name },
      user: caller.userId,
      amount: advance,
      discount,
      currencyCode: quote.currency,
    });
    const { partnerOrderId, partnerKeyId } = gatewayIds(payment);
    return { payment_order_id: payment._id, payment_meta: { order_id: partnerOrderId, order_token: partnerKeyId } };
  },
  // Only tells the app the payment's status: the gateway has settled it already.
  'POST NET/dynamic-forms/booking-payments/:id': call => {
    const payment = payments.need(call.params['id']);
    if (payment.payer !== businessOf(call.caller) || !payment.quote) refuse('This payment does not exist');
    if (!hasArrived(payment)) refuse(payment.isMoneyTaken ? 'Your bank is still confirming the payment' : 'The payment did not go through');
    return {};
  },
};
export default area;
