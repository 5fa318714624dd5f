import { expect, it } from 'vitest';
import { FOUR_DIGITS } from './codes';
import { takeOutcome } from './gateway';
import { SAMPLE_PDF } from './seeds/files';
import { financeRequests } from './seeds/finance-requests';
import { inLanguage } from './seeds/notice-words';
import { notices } from './seeds/notices';
import { importers } from './seeds/importers';
import { orders } from './seeds/orders';
import { organizations } from './seeds/organizations';
import { payments } from './seeds/payments';
import { quotes, serviceRequests } from './seeds/service-requests';
import { coupons, services } from './seeds/trade-services';
import { type Answer, as, platform } from './test-platform';

const newest = () => serviceRequests(platform.world).all()[0]._id;
const quotesOf = async (request: string) =>
  (await as('meena', `GET NET/dynamic-forms/request-quotations/${request}?skip=0&limit=30`)).services;
const book = (quote: Answer, more = {}) =>
  as('meena', `POST NET/dynamic-forms/quotation-bookings/${quote.quotation_id._id}`, {
    bid_id: quote.bid_id._id,
    coupon_id: null,
    ...more,
  });
const outcome = (order: Answer, how: string) => takeOutcome(platform.world, payments(platform.world).need(order.payment_order_id), how);

it('gets quotes for a request after a while, until its end', async () => {
  const source_id = services(platform.world).named('navigation', 'customised_escrow')._id;
  const field_config = [{ field_name: 'invoice_amount', field_value: 100000 }, { field_name: 'currency', field_value: 'INR' }]; // prettier-ignore
  const { _id, request_status } = await as('meena', 'POST NET/dynamic-forms/service-requests', { source_id, field_config });
  const status = async () => (await as('meena', `GET NET/dynamic-forms/service-requests/${_id}`)).data.request_status;
  expect(request_status).toBe('Open');
  platform.dev.clock({ by: 16 });
  const news = async () => (await as('meena', 'POST ACC/notification/get-notification-list', { skip: 0, limit: 1 })).data[0];
  expect(await news()).toMatchObject({ title: 'You have new quotes', is_read: false });
  expect([await status(), (await quotesOf(_id)).map((q: Answer) => q.bid_id.bid_amount)]).toEqual(['Awaiting Response', [800, 896]]);
  expect(await news()).toMatchObject({ title: 'You have new quotes', is_read: true });
  platform.dev.clock({ by: 3 * 86400 });
  const [late] = await quotesOf(_id);
  expect([await status(), late.bid_id.bid_status]).toEqual(['Expired', 'Expired']);
  await expect(book(late)).rejects.toThrow('This quote can no longer be accepted');
});

it.each([
  [{ number_of_containers: -3 }, 'enter a quantity'],
  [{ number_of_containers: 0.00001 }, 'enter a quantity'],
  [{ invoice_amount: 'a lot', currency: 'USD' }, 'enter an amount'],
  [{ invoice_amount: 100, currency: 'no such' }, 'choose a currency'],
])('has nobody quote for %o', async (values, says) => {
  const source_id = services(platform.world).named('navigation', 'quality_inspection')._id;
  const field_config = Object.entries(values).map(([field_name, field_value]) => ({ field_name, field_value }));
  await expect(as('meena', 'POST NET/dynamic-forms/service-requests', { source_id, field_config })).rejects.toThrow(says);
});

it('reckons with the money of a business whose form went out without a currency', async () => {
  const source_id = services(platform.world).named('navigation', 'customised_escrow')._id;
  const field_config = [{ field_name: 'invoice_amount', field_value: 1_240_000 }, { field_name: 'currency', field_value: '' }]; // prettier-ignore
  const { _id } = await as('meena', 'POST NET/dynamic-forms/service-requests', { source_id, field_config });
  platform.dev.clock({ by: 16 });
  expect((await quotesOf(_id))[0]).toMatchObject({ currency: 'INR', bid_id: { bid_amount: 9920 } });
});

it('books the quote whose advance has arrived, once, and no other', async () => {
  const [cheap, , expensive] = await quotesOf(newest());
  await book(expensive);
  const coupon_id = coupons(platform.world).named('coupon_code', 'FIRST10')._id;
  const second = await book(cheap, { coupon_id });
  outcome(second, 'later');
  await expect(book(expensive)).rejects.toThrow('Your bank is still confirming a payment');
  const isPending = async () => (await as('meena', `GET NET/dynamic-forms/service-requests/${newest()}`)).data.is_payment_pending;
  expect(await isPending()).toBe(true);
  platform.dev.clock({ by: 61 });
  expect(await isPending()).toBe(false);
  const statuses = (await quotesOf(newest())).map((q: Answer) => [q.bid_id.bid_status, q.bid_id.bid_amount, q.advance]);
  expect(statuses).toEqual([['Won', 270, 60], ['Lost', 300, undefined], ['Lost', 500, undefined], ['Lost', 800, undefined]]); // prettier-ignore
  await as('meena', `POST NET/dynamic-forms/booking-payments/${second.payment_order_id}`, {});
});

it('answers the cheapest quote and the booked one first, however many there are', async () => {
  const request = serviceRequests(platform.world).all()[1]._id;
  const [{ bid_id }] = await quotesOf(request);
  expect(bid_id.bid_amount).toBe(
    Math.min(
      ...quotes(platform.world)
        .filter(q => q.request === request)
        .map(q => q.bid_amount),
    ),
  );
  const last = quotes(platform.world)
    .filter(q => q.request === request)
    .at(-1)!;
  last.bid_status = 'Won';
  expect((await quotesOf(request))[0].bid_id._id).toBe(last.bid);
});

it('takes no money at a checkout whose place a newer one has taken', async () => {
  const [first, second] = await quotesOf(newest());
  const [old, open] = [await book(first), await book(second)];
  const pay = (order: Answer) => as('meena', `POST PARTNER/checkout/${order.payment_meta.order_id}`, { outcome: 'paid' });
  await expect(pay(old)).rejects.toThrow('This payment is over');
  expect(await pay(open)).toHaveProperty('paid');
  expect(payments(platform.world).filter(p => p.booking === newest() && !!p.taken)).toHaveLength(1);
});

it('takes a coupon only in its own currency, from its own amount', async () => {
  const [large] = await quotesOf(newest());
  const check = async (coupon_code: string) =>
    (await as('meena', 'POST OMS/coupons/checks', { coupon_code, quotation_id: large.quotation_id._id })).isValid;
  expect([await check('FIRST10'), await check('FLAT1000'), await check('NONE')]).toEqual([true, false, false]);
});

it('takes a coupon off nothing but the booking that it was used for', async () => {
  const [quote] = await quotesOf(newest());
  const coupon_id = coupons(platform.world).named('coupon_code', 'FIRST10')._id;
  const [withCoupon, without] = [await book(quote, { coupon_id }), await book(quote)];
  expect(without.payment_order_id).not.toBe(withCoupon.payment_order_id);
  expect((await quotesOf(newest()))[0].discount).toBeUndefined();
});

it('answers requests, quotes, vendors and buyers to their own business only', async () => {
  const [quote] = await quotesOf(newest());
  for (const call of [
    `service-requests/${newest()}`,
    `request-quotations/${newest()}`,
    `quotations/${quote.quotation_id._id}`,
    `quotation-summaries/${quote.quotation_id._id}`,
  ])
    await expect(as('venkat', `GET NET/dynamic-forms/${call}`)).rejects.toThrow('404');
  await expect(as('venkat', `GET OMS/vendors/${quote.vendor_id._id}`)).rejects.toThrow('404');
  expect((await as('nurul', 'GET OMS/customers?skip=0&limit=10')).count).toBe(0);
});

it('knows a buyer also while a stranger has their name and address, and says so beside both', async () => {
  const { _id: buyer, organization_name, organization_email } = platform.dev.account('omar').organization!;
  importers(platform.world).remove(importers(platform.world).find(row => row.buyer === buyer)!._id);
  const stranger = importers(platform.world).find(row => !!row.buyer)!;
  stranger.company_name = organization_name;
  Object.assign(organizations(platform.world).need(stranger.buyer), { organization_name, organization_email });
  const { data } = await as('meena', `GET OMS/customers?limit=-1&search=${organization_email.email}`);
  expect(data.map((row: Answer) => [row.company_name === organization_name, row.has_namesake])).toEqual([
    [false, true],
    [true, true],
  ]);
});

it('links a buyer only to the account of the same address, and keeps each once', async () => {
  const [country] = (await as('meena', 'GET ACC/countries?search=germany')).data;
  const [user] = await as('meena', 'POST ACC/user/find-by-email', { email: 'jonas@morgensiel.test' });
  const add = (customer_email: string) =>
    as('meena', 'POST OMS/customers', {
      ...{ company_name: 'Morgensiel', customer_email, customer_country: country._id },
      ...{ is_user_exist: true, customer_portal_user_id: user._id },
    });
  await expect(add('sales@morgensiel.test')).rejects.toThrow('another e-mail address');
  expect(await add('jonas@morgensiel.test')).toMatchObject({ customer_country: { country_name: 'Germany' } });
  await expect(add('JONAS@morgensiel.test')).rejects.toThrow('This buyer is in your list');
});

it('tells of each step of a request in the language of its reader', async () => {
  const before = notices(platform.world).all().length;
  for (const service of ['business_verification', 'quality_inspection', 'freight_forwarding'])
    await as('meena', 'POST NET/dynamic-forms/service-requests', {
      source_id: services(platform.world).named('navigation', service)._id,
      field_config: [{ field_name: 'number_of_containers', field_value: 1 }],
    });
  platform.dev.clock({ by: 16 });
  const freight = serviceRequests(platform.world).all().at(-1)!;
  outcome(await book((await quotesOf(freight._id))[0]), 'paid');
  platform.dev.clock({ by: 3 * 86400 });
  const texts = notices(platform.world)
    .all()
    .slice(before)
    .flatMap(({ title, description }) => [title, description]);
  expect(texts).toContain('Your booking is confirmed');
  for (const language of ['hi', 'ms']) expect(texts.filter(text => inLanguage(text, language) === text)).toEqual([]);
  expect(inLanguage('Choose a quote for: Quality inspection', 'ms')).toBe('Pilih sebut harga untuk: Pemeriksaan kualiti');
  expect(inLanguage('Choose a quote for ZG-5012: Quality inspection', 'ms')).toBe('Pilih sebut harga untuk ZG-5012: Pemeriksaan kualiti');
  expect(inLanguage('You have booked Selat Sdn. Bhd..', 'en')).toBe('You have booked Selat Sdn. Bhd.');
});

/** Somebody shows a paper of order 5001. */
const addPaper = (account: string, documentType: string) => {
  const mediaUrl = `${platform.origin}/dam/files/${SAMPLE_PDF}/paper.pdf`;
  return as(account, 'POST OMS/order/documents/5001', { documentType, mediaUrl, mediaId: SAMPLE_PDF, status: 'Active' });
};
const fieldsOf = (values: object) => Object.entries(values).map(([field_name, field_value]) => ({ field_name, field_value }));
/** The goods of order 5001 from port to port. */
const WHOLE_WAY = { quantity: 48, unit: 'MT', port_of_loading: 'Mumbai', port_of_destination: 'Dubai' };

it('has the freight of an order asked for once by each side, until that ends without a booking', async () => {
  const source_id = services(platform.world).named('navigation', 'freight_forwarding')._id;
  const ask = (who: string) =>
    as(who, 'POST NET/dynamic-forms/service-requests', {
      ...{ source_id, order_id: 5001 },
      field_config: fieldsOf({ ...WHOLE_WAY, number_of_containers: 1 }),
    });
  const freight = async () => (await as('karthik', 'GET OMS/order/sale-orders/50012')).data.freight;
  const first = await ask('meena');
  await expect(ask('karthik')).rejects.toThrow('asked for already');
  await expect(ask('venkat')).rejects.toThrow('This order does not exist');
  expect((await as('omar', 'GET OMS/order/purchase-orders/50011')).data.freight).toBeUndefined();
  platform.dev.clock({ by: 16 });
  expect(await freight()).toMatchObject({ _id: first._id, request_status: 'Awaiting Response', quotes: 2 });
  platform.dev.clock({ by: 3 * 86400 });
  expect((await freight()).request_status).toBe('Expired');
  const { _id } = await ask('karthik');
  const { _id: theirs } = await ask('omar');
  platform.dev.clock({ by: 16 });
  outcome(await book((await quotesOf(_id))[0]), 'paid');
  // The goods go once, so the buyer pays for no other way.
  expect((await as('omar', `GET NET/dynamic-forms/service-requests/${theirs}`)).data.request_status).toBe('Expired');
  expect(await freight()).toMatchObject({ _id, request_status: 'Booked', vendor: 'Arus Teduh Freight Sdn Bhd' });
  // The buyer reads who brings the goods, and no more.
  expect((await as('omar', 'GET OMS/order/purchase-orders/50011')).data.freight).toEqual({
    ...{ request_status: 'Booked', vendor: 'Arus Teduh Freight Sdn Bhd', quotes: 2 },
  });
  const delivered = async () => (await as('omar', 'GET OMS/delivery-notes?deliveryStatus=Pending')).data.map((note: Answer) => note.id);
  // Nobody says that goods are there which their seller may still have.
  await addPaper('meena', 'Commercial invoice');
  platform.dev.clock({ by: 30 * 86400 });
  expect(await delivered()).toEqual([]);
  await addPaper('meena', 'Packing list');
  platform.dev.clock({ by: 6 * 86400 });
  expect(await delivered()).toEqual([]);
  platform.dev.clock({ by: 86400 });
  expect(await delivered()).toEqual([5001]);
});

it.each<[string, object, boolean]>([
  ['all of the goods, in kilograms', { quantity: 48_000, unit: 'KG' }, true],
  ['a sample of the goods', { unit: 'KG' }, false],
  ['as many bags as there are tonnes', { unit: 'BAG' }, false],
  ['goods that go elsewhere', { port_of_destination: 'Hamburg' }, false],
  ['goods of which nobody has said how many', { quantity: null }, false],
  ['goods of which nobody has said where they go', { port_of_destination: '' }, false],
])(
  'tells a buyer that their goods are booked, and then there, only for %s, and else lets them ask for freight',
  async (_, fields, isTheirs) => {
    const source_id = services(platform.world).named('navigation', 'freight_forwarding')._id;
    const ask = (who: string, more = {}) =>
      as(who, 'POST NET/dynamic-forms/service-requests', { source_id, order_id: 5001, field_config: fieldsOf({ ...WHOLE_WAY, ...more }) });
    const { _id } = await ask('meena', fields);
    platform.dev.clock({ by: 16 });
    outcome(await book((await quotesOf(_id))[0]), 'paid');
    const read = async () => (await as('omar', 'GET OMS/order/purchase-orders/50011')).data;
    expect(!!(await read()).freight).toBe(isTheirs);
    await (isTheirs ? expect(ask('omar')).rejects.toThrow('asked for already') : ask('omar'));
    await addPaper('meena', 'Packing list');
    platform.dev.clock({ by: 8 * 86400 });
    expect((await read()).steps.some(({ action }: Answer) => action === 'arrived')).toBe(isTheirs);
  },
);

it.each([
  [
    'have come another way meanwhile',
    async () => {
      const deliveredTo = platform.dev.account('omar').user.user_email.email;
      await as('omar', 'POST OMS/otp/create-otp', { deliveredTo, actionType: 'Delivery', orderId: 5001 });
      await as('omar', 'POST OMS/delivery-notes', { id: 5001, deliveredTo, otp: FOUR_DIGITS });
    },
  ],
  ['a colleague has sent with a carrier of their own', () => addPaper('karthik', 'Bill of lading')],
])('takes nothing for the freight of goods that %s', async (_, move) => {
  const source_id = services(platform.world).named('navigation', 'freight_forwarding')._id;
  const ask = () => as('meena', 'POST NET/dynamic-forms/service-requests', { source_id, order_id: 5001, field_config: [{}] });
  const { _id } = await ask();
  platform.dev.clock({ by: 16 });
  const [quote] = await quotesOf(_id);
  const checkout = await book(quote);
  await move();
  expect(() => outcome(checkout, 'paid')).toThrow('No money was taken');
  await expect(book(quote)).rejects.toThrow('can no longer be accepted');
  await expect(ask()).rejects.toThrow('has changed');
});

it('lets a buyer who has the goods fetched book their freight, whatever the seller calls a paper', async () => {
  const order = orders(platform.world).need('5001');
  order.form!.shipping_details!.incoterms = { _id: '', category_name: 'FOB' };
  const source_id = services(platform.world).named('navigation', 'freight_forwarding')._id;
  const ask = () => as('omar', 'POST NET/dynamic-forms/service-requests', { source_id, order_id: 5001, field_config: [{}] });
  await addPaper('meena', 'Bill of lading');
  await ask();
  platform.dev.clock({ by: 16 });
  const read = async () => (await as('omar', 'GET OMS/order/purchase-orders/50011')).data;
  expect(await read()).toMatchObject({ hasLeft: false, freight: { request_status: 'Awaiting Response' } });
  await addPaper('omar', 'Bill of lading');
  await expect(ask()).rejects.toThrow('has changed');
});

it('takes nothing for a ship that has left', async () => {
  const source_id = services(platform.world).named('navigation', 'freight_forwarding')._id;
  const field_config = [{ field_name: 'expexted_date_of_depature', field_value: platform.world.day(1) }];
  const { _id } = await as('meena', 'POST NET/dynamic-forms/service-requests', { source_id, order_id: 5001, field_config });
  platform.dev.clock({ by: 86_400 });
  const [quote] = await quotesOf(_id);
  await book(quote);
  platform.dev.clock({ by: 1.6 * 86_400 });
  await expect(book(quote)).rejects.toThrow('can no longer be accepted');
});

it('asks a lender for money in its own name, in a currency only and with papers that are there', async () => {
  const [{ _id, ...asked }] = (await as('nurul', 'GET NET/finance-requests?limit=-1')).data;
  const ask = (more: object) => as('nurul', 'POST NET/finance-requests', { ...asked, ...more });
  await expect(ask({ currencyCode: 'XXX' })).rejects.toThrow('choose a currency');
  await expect(ask({ requestedAmount: '5e4' })).rejects.toThrow('valid amount');
  await expect(ask({ documents: [null] })).rejects.toThrow('cannot be read');
  await expect(ask({ sellerOrganizationId: 'nobody' })).rejects.toThrow('select a seller');
  // Whoever names another business all the same asks in their own name, for the seller that they have chosen.
  const others = { customerOrganizationId: 'other', customerOrganizationName: 'Other Ltd' };
  await ask({ customerDetails: others, vendorDetails: { vendorOrganizationName: 'Other Ltd' }, organizationId: 'other' });
  const [stored] = (await as('nurul', 'GET NET/finance-requests?limit=-1')).data;
  expect(stored).toMatchObject({
    organizationId: asked.organizationId,
    customerDetails: { customerOrganizationName: 'Selat Maju Trading Sdn Bhd' },
    vendorDetails: asked.vendorDetails,
  });
  // A colleague with the same invoice would let the lender pay it once more.
  const colleague = (more: object) => as('wei', 'POST NET/finance-requests', { ...asked, ...more });
  await expect(colleague({})).rejects.toThrow('A colleague has asked for this already');
  await colleague({ requestedAmount: 5000 });
  // So would one who puts another amount right.
  const own = financeRequests(platform.world).find(r => r.requestedAmount === 5000)!._id;
  const change = (more: object) => as('wei', `PATCH NET/finance-requests/${own}`, { ...asked, requestedAmount: 5000, ...more });
  await expect(change({ requestedAmount: asked.requestedAmount })).rejects.toThrow('A colleague has asked for this already');
  await change({ remarks: 'Urgent' });
});
