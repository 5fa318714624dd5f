import { expect, it } from 'vitest';
import { FOUR_DIGITS } from '../codes';
import { applyOutcome } from '../money/gateway';
import { payments } from '../money/payments';
import { notices } from '../notices/notices';
import { turmericOrder } from '../orders/sample-orders';
import { requestOrderCode, type ResponseData, sendAs, platform } from '../test-platform';
import { quotes, serviceRequests } from './service-requests';
import { coupons, services } from './trade-services';

/** Meena's newest freight request, which has four quotes. */
const newestRequest = () => serviceRequests.all()[0]._id;
const quotesOf = async (request: string) =>
  (await sendAs('meena', `GET NET/dynamic-forms/request-quotations/${request}?skip=0&limit=30`)).services;
const book = (quote: ResponseData, more = {}) =>
  sendAs('meena', `POST NET/dynamic-forms/quotation-bookings/${quote.quotation_id._id}`, {
    bid_id: quote.bid_id._id,
    coupon_id: null,
    ...more,
  });
const finishPayment = (order: ResponseData, how: string) => applyOutcome(payments.need(order.payment_order_id), how);

it('gets quotes for a request after a while, which expire with it', async () => {
  const source_id = services.named('navigation', 'customised_escrow')._id;
  const field_config = [{ field_name: 'invoice_amount', field_value: 100000 }, { field_name: 'currency', field_value: 'INR' }]; // prettier-ignore
  const { _id, request_status } = await sendAs('meena', 'POST NET/dynamic-forms/service-requests', { source_id, field_config });
  const status = async () => (await sendAs('meena', `GET NET/dynamic-forms/service-requests/${_id}`)).data.request_status;
  expect(request_status).toBe('Open');
  platform.dev.clock({ by: 16 });
  const news = async () => (await sendAs('meena', 'POST ACC/notification/get-notification-list', { skip: 0, limit: 1 })).data[0];
  expect(await news()).toMatchObject({ title: 'You have new quotes', is_read: false });
  expect([await status(), (await quotesOf(_id)).map((q: ResponseData) => q.bid_id.bid_amount)]).toEqual(['Awaiting Response', [800, 896]]);
  expect(await news()).toMatchObject({ title: 'You have new quotes', is_read: true });
  platform.dev.clock({ by: 3 * 86400 });
  const [late] = await quotesOf(_id);
  expect([await status(), late.bid_id.bid_status]).toEqual(['Expired', 'Expired']);
  await expect(book(late)).rejects.toThrow('This quote can no longer be accepted');
});

it('books a quote once its advance has arrived, and no other', async () => {
  const [cheap, , expensive] = await quotesOf(newestRequest());
  await book(expensive);
  const coupon_id = coupons.named('coupon_code', 'FIRST10')._id;
  const second = await book(cheap, { coupon_id });
  // The bank confirms this payment only after a minute.
  finishPayment(second, 'later');
  await expect(book(expensive)).rejects.toThrow('Your bank is still confirming a payment');
  const isPending = async () =>
    (await sendAs('meena', `GET NET/dynamic-forms/service-requests/${newestRequest()}`)).data.is_payment_pending;
  expect(await isPending()).toBe(true);
  expect((await quotesOf(newestRequest())).map((q: ResponseData) => q.bid_id.bid_status)).toEqual(['Open', 'Lost', 'Lost', 'Lost']);
  platform.dev.clock({ by: 61 });
  expect(await isPending()).toBe(false);
  const statuses = (await quotesOf(newestRequest())).map((q: ResponseData) => [q.bid_id.bid_status, q.bid_id.bid_amount, q.advance]);
  expect(statuses).toEqual([['Won', 270, 60], ['Lost', 300, undefined], ['Lost', 500, undefined], ['Lost', 800, undefined]]); // prettier-ignore
  await sendAs('meena', `POST NET/dynamic-forms/booking-payments/${second.payment_order_id}`, {});
});

it('lists the booked quote first, then the cheapest', async () => {
  const request = serviceRequests.all()[1]._id;
  const [{ bid_id }] = await quotesOf(request);
  expect(bid_id.bid_amount).toBe(Math.min(...quotes.filter(q => q.request === request).map(q => q.bid_amount)));
  const last = quotes.filter(q => q.request === request).at(-1)!;
  last.bid_status = 'Won';
  expect((await quotesOf(request))[0].bid_id._id).toBe(last.bid);
});

it('takes no money at a checkout that a newer one has replaced', async () => {
  const [first, second] = await quotesOf(newestRequest());
  const replaced = await book(first);
  const open = await book(second);
  const pay = (order: ResponseData) => sendAs('meena', `POST PARTNER/checkout/${order.payment_meta.order_id}`, { outcome: 'paid' });
  await expect(pay(replaced)).rejects.toThrow('This payment is over');
  expect(await pay(open)).toHaveProperty('paid');
  expect(payments.filter(p => p.booking === newestRequest() && !!p.isMoneyTaken)).toHaveLength(1);
});

it('accepts a coupon only in its currency and from its smallest amount', async () => {
  const [large] = await quotesOf(newestRequest());
  const check = async (coupon_code: string) =>
    (await sendAs('meena', 'POST OMS/coupons/checks', { coupon_code, quotation_id: large.quotation_id._id })).isValid;
  expect([await check('FIRST10'), await check('FLAT1000'), await check('NONE')]).toEqual([true, false, false]);
});

it('applies a coupon only to the booking that it was used for', async () => {
  const [quote] = await quotesOf(newestRequest());
  const coupon_id = coupons.named('coupon_code', 'FIRST10')._id;
  const withCoupon = await book(quote, { coupon_id });
  const without = await book(quote);
  expect(without.payment_order_id).not.toBe(withCoupon.payment_order_id);
  expect((await quotesOf(newestRequest()))[0].discount).toBeUndefined();
});

it('shows requests, quotes, vendors and customers only to the business that they belong to', async () => {
  const [quote] = await quotesOf(newestRequest());
  for (const call of [
    `service-requests/${newestRequest()}`,
    `request-quotations/${newestRequest()}`,
    `quotations/${quote.quotation_id._id}`,
    `quotation-summaries/${quote.quotation_id._id}`,
  ])
    await expect(sendAs('venkat', `GET NET/dynamic-forms/${call}`)).rejects.toThrow('404');
  await expect(sendAs('venkat', `GET OMS/vendors/${quote.vendor_id._id}`)).rejects.toThrow('404');
  expect((await sendAs('nurul', 'GET OMS/customers?skip=0&limit=10')).count).toBe(0);
});

it('links a customer to their account, and stores nobody twice', async () => {
  const [country] = (await sendAs('meena', 'GET ACC/countries?search=germany')).data;
  const [user] = await sendAs('meena', 'POST ACC/user/find-by-email', { email: 'jonas@morgensiel.test' });
  const add = (customer_email: string) =>
    sendAs('meena', 'POST OMS/customers', {
      company_name: 'Morgensiel',
      customer_email,
      customer_country: country._id,
      is_user_exist: true,
      customer_portal_user_id: user._id,
    });
  expect(await add('jonas@morgensiel.test')).toMatchObject({ customer_country: { country_name: 'Germany' } });
  await expect(add('JONAS@morgensiel.test')).rejects.toThrow('This buyer is in your list');
});

it('notifies of each step of a request in all languages', async () => {
  const before = notices.all().length;
  for (const service of ['business_verification', 'quality_inspection', 'freight_forwarding'])
    await sendAs('meena', 'POST NET/dynamic-forms/service-requests', {
      source_id: services.named('navigation', service)._id,
      field_config: [{ field_name: 'number_of_containers', field_value: 1 }],
    });
  platform.dev.clock({ by: 16 });
  const freight = serviceRequests.all().at(-1)!;
  finishPayment(await book((await quotesOf(freight._id))[0]), 'paid');
  platform.dev.clock({ by: 3 * 86400 });
  const sent = notices.all().slice(before);
  expect(sent.map(({ title }) => title['en'])).toContain('Your booking is confirmed');
  expect(sent.map(({ description }) => description['ms'])).toContain('Pilih sebut harga untuk: Pemeriksaan kualiti');
});

it('allows one freight request for an order, and another one once it has expired without a booking', async () => {
  const source_id = services.named('navigation', 'freight_forwarding')._id;
  const ask = (who: string) =>
    sendAs(who, 'POST NET/dynamic-forms/service-requests', {
      source_id,
      order_id: turmericOrder.orderId,
      field_config: [{ field_name: 'number_of_containers', field_value: 1 }],
    });
  const freight = async () => (await sendAs('karthik', `GET OMS/order/sale-orders/${turmericOrder.saleId}`)).data.freight;
  const first = await ask('meena');
  await expect(ask('karthik')).rejects.toThrow('asked for already');
  await expect(ask('venkat')).rejects.toThrow('This order does not exist');
  expect((await sendAs('omar', `GET OMS/order/purchase-orders/${turmericOrder.purchaseId}`)).data.freight).toBeUndefined();
  platform.dev.clock({ by: 16 });
  expect(await freight()).toMatchObject({ _id: first._id, request_status: 'Awaiting Response', quotes: 2 });
  platform.dev.clock({ by: 3 * 86400 });
  expect((await freight()).request_status).toBe('Expired');
  const { _id } = await ask('karthik');
  platform.dev.clock({ by: 16 });
  finishPayment(await book((await quotesOf(_id))[0]), 'paid');
  expect(await freight()).toMatchObject({ _id, request_status: 'Booked', vendor: 'Arus Teduh Freight Sdn Bhd' });
  // The buyer may only see who brings the goods.
  expect((await sendAs('omar', `GET OMS/order/purchase-orders/${turmericOrder.purchaseId}`)).data.freight).toEqual({
    request_status: 'Booked',
    vendor: 'Arus Teduh Freight Sdn Bhd',
    quotes: 2,
  });
  const delivered = async () =>
    (await sendAs('omar', 'GET OMS/delivery-notes?deliveryStatus=Pending')).data.map((note: ResponseData) => note.id);
  expect(await delivered()).toEqual([]);
  platform.dev.clock({ by: 7 * 86400 });
  expect(await delivered()).toEqual([turmericOrder.deliveryNoteId]);
});
it('takes no money for freight once the goods have been delivered', async () => {
  const source_id = services.named('navigation', 'freight_forwarding')._id;
  const ask = () =>
    sendAs('meena', 'POST NET/dynamic-forms/service-requests', { source_id, order_id: turmericOrder.orderId, field_config: [{}] });
  const { _id } = await ask();
  platform.dev.clock({ by: 16 });
  const [quote] = await quotesOf(_id);
  const checkout = await book(quote);
  const deliveredTo = platform.dev.account('omar').user.user_email.email;
  await requestOrderCode('omar', 'Delivery', turmericOrder.orderId);
  await sendAs('omar', 'POST OMS/delivery-notes', { id: turmericOrder.deliveryNoteId, deliveredTo, otp: FOUR_DIGITS });
  expect(finishPayment(checkout, 'paid')).toContain('No money was taken');
  await expect(book(quote)).rejects.toThrow('can no longer be accepted');
  await expect(ask()).rejects.toThrow('has changed');
});
