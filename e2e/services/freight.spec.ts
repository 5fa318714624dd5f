import type { Page } from '@playwright/test';
import { payments } from '../../platform/money/payments';
import { quotes, serviceRequests } from '../../platform/services/service-requests';
import { expect, holdRequests, test } from '../fixture';

const checkout = (page: Page) => page.frameLocator('iframe[title=Payment]');

test('freight is requested in three steps, and a quote is booked with a coupon and an advance payment', async ({
  page,
  signIn,
  clock,
  look,
}) => {
  test.slow();
  await signIn('meena', '/ff-landing');
  await page.getByRole('tab', { name: 'Ask for quotes' }).click();
  await page.getByRole('button', { name: 'Ask for freight quotes' }).click();
  const form = page.locator('app-service-form');
  const next = form.locator('app-act [type=submit]');
  await form.getByRole('button', { name: 'Choose from your buyers' }).click();
  await page.getByRole('option', { name: 'Selat Maju' }).click();
  await look('freight-1', 'whole');
  await next.click();

  // The form starts with the usual ports. A port that the user chooses stays, even after going back.
  await expect(form.getByRole('button', { name: 'Port of loading' })).toContainText('JNPT - Mumbai');
  await expect(form.getByRole('button', { name: 'Port of destination' })).toContainText('Port Klang');
  await form.getByRole('button', { name: 'Port of loading' }).click();
  await page.getByRole('option', { name: 'Chennai' }).click();
  await form.getByRole('button', { name: 'Back' }).click();
  await next.click();
  await expect(form.getByRole('button', { name: 'Port of loading' })).toContainText('Chennai');
  await form.getByRole('button', { name: 'Goods' }).click();
  await page.getByRole('option', { name: 'Turmeric finger, double polished' }).click();
  await form.getByLabel('Quantity').fill('15');
  await form.getByLabel('Expected departure').fill('2047-01-12');
  await form.getByRole('button', { name: 'Containers', exact: true }).click();
  const containers = page.locator('app-conatiner-details-modal');
  await containers.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Select Container Type')).toBeVisible();
  await containers.getByRole('radio', { name: '20 ft', exact: true }).click();
  await containers.getByRole('button', { name: 'One more' }).click();
  await look('containers');
  await containers.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByRole('button', { name: 'Containers', exact: true })).toContainText('2 × 20 ft');
  await form.getByLabel('Packing').selectOption('Bags');
  await form.getByRole('radio', { name: 'At the factory' }).click();
  await look('freight-2', 'whole');
  await next.click();
  await expect(form.getByRole('button', { name: 'City' })).toContainText('Erode');
  await look('freight-3-fetched', 'whole');
  await form.getByRole('radio', { name: 'No' }).click();
  await form.getByLabel('Customs clearance').check();
  await form.getByLabel('None of these').check();
  await expect(form.getByLabel('Customs clearance')).not.toBeChecked();
  await look('freight-3', 'whole');
  await next.click();
  await page.getByRole('button', { name: 'See the request' }).click();

  const sent = serviceRequests.all().at(-1)!;
  const names = sent.field_config.map(({ field_name }) => field_name);
  expect([names.length, new Set(names).size]).toEqual([33, 33]);
  const detail = page.locator('app-frieght-forwarding-detail');
  await expect(detail.getByText('Quotes are on their way')).toBeVisible();
  await clock.pass(20);
  await expect(detail.getByRole('heading', { name: '2 quotes' })).toBeVisible();
  await look('freight-quotes', 'whole');

  await detail.getByRole('button', { name: 'See the cheapest quote' }).click();
  const quote = page.locator('app-my-service-quotation');
  await quote.getByRole('button', { name: 'Contact the vendor' }).click();
  const vendor = page.locator('app-vendor-list');
  await expect(vendor.getByText('Bookings desk')).toBeVisible();
  await vendor.getByRole('button', { name: 'Back' }).click();
  await quote.getByRole('button', { name: 'FLAT1000' }).click();
  await expect(quote.getByText('FLAT1000 can’t be used for this quote')).toBeVisible();
  await quote.getByRole('button', { name: 'FIRST10' }).click();
  await expect(quote.getByText('You save USD 54.00')).toBeVisible();
  await look('quote', 'whole');
  const accept = quote.getByRole('button', { name: 'Accept and pay' });
  await accept.click();
  await checkout(page).getByRole('button', { name: 'Fail' }).click();
  await expect(quote.locator('app-act').getByText('Payment Failed!')).toBeVisible();
  await accept.click();
  await checkout(page).getByRole('button', { name: 'Pay', exact: true }).click();

  const summary = page.locator('app-summary-detail');
  await expect(summary.getByText('You paid USD 108.00 and booked Arus Teduh Freight Sdn Bhd')).toBeVisible();
  await look('booked', 'whole');
  await summary.getByRole('button', { name: 'Close' }).click();
  await expect(detail.getByText('USD 486.00').first()).toBeVisible();
  await look('freight-booked', 'whole');
  await detail.getByRole('button', { name: 'Contact the forwarder' }).click();
  await expect(vendor.getByText('Bookings desk')).toBeVisible();
  expect(quotes.filter(q => q.request === sent._id).map(q => q.bid_status)).toEqual(['Won', 'Lost']);
});

test('a newly chosen product replaces the one in the draft of a freight request', async ({ page, signIn }) => {
  await signIn('meena', '/ff-landing');
  const landing = page.locator('app-ff-landing');
  const form = page.locator('app-service-form');
  const open = async () => {
    await landing.getByRole('tab', { name: 'Ask for quotes' }).click();
    await landing.getByRole('button', { name: 'Ask for freight quotes' }).click();
  };
  const goods = async (name: string) => {
    await page.getByRole('button', { name: /^Goods( Optional)?$/ }).click();
    await page.getByRole('option', { name }).click();
  };
  const next = form.locator('app-act [type=submit]');
  await open();
  await form.getByRole('button', { name: 'Choose from your buyers' }).click();
  await page.getByRole('option', { name: 'Selat Maju' }).click();
  await next.click();
  await goods('Turmeric finger, double');
  await form.getByRole('button', { name: 'Close' }).click();

  await landing.getByRole('tab', { name: 'Check a price' }).click();
  await goods('Black pepper, 550');
  await open();
  await expect(form).toContainText('Selat Maju');
  await next.click();
  await expect(form.getByRole('button', { name: 'Goods' })).toContainText('Black pepper');
});

test('the time left to choose a quote counts down', async ({ page, signIn }) => {
  await signIn('meena', '/my-services');
  const left = page
    .getByText(/^\d+ h \d\d m \d\d s\b/)
    .filter({ visible: true })
    .first();
  const runs = async () => expect(left).not.toHaveText(await left.innerText());
  await runs();
  await left.click();
  await expect(page).toHaveURL(/ff-detail/);
  await runs();
});

for (const fate of ['is lost on its way', 'comes later from the bank'])
  test(`a booking is kept if the confirmation of its payment ${fate}`, async ({ page, signIn, clock, look }) => {
    const request = serviceRequests.all()[0];
    await signIn('meena', `/ff-detail/${request._id}`);
    await page.getByRole('button', { name: 'See the cheapest quote' }).click();
    const quote = page.locator('app-my-service-quotation');
    const isLost = fate.startsWith('is lost');
    // The gateway takes the money, but neither its page nor the app's status requests get a response.
    if (isLost)
      await page.route('**/partner/checkout/*', async route => {
        if (route.request().method() !== 'POST') return route.continue();
        await route.fetch();
        await route.abort('connectionreset');
      });
    await quote.getByRole('button', { name: 'Accept and pay' }).click();
    if (isLost) {
      await page.route('**/dynamic-forms/quotations/*', route => route.abort('connectionreset'), { times: 1 });
      await checkout(page).getByRole('button', { name: 'Pay', exact: true }).click();
      await expect(checkout(page).getByText('The connection dropped')).toBeVisible();
      await checkout(page).getByRole('button', { name: 'Close' }).click();
    } else await checkout(page).getByRole('button', { name: 'Pay, the bank confirms later' }).click();

    await expect(page.getByText('We are finding out whether your booking is confirmed')).toBeVisible();
    await look(`booking-unknown`);
    if (!isLost) {
      // Back on the request, the user isn't asked to choose again and sees the outcome.
      await page.locator('app-unknown').getByRole('button', { name: 'Close' }).click();
      const detail = page.locator('app-frieght-forwarding-detail');
      await expect(detail.getByText('Your payment is being confirmed')).toBeVisible();
      await expect(detail.getByRole('button', { name: 'See the cheapest quote' })).toHaveCount(0);
      await clock.pass(70);
      return expect(detail.getByRole('button', { name: 'Contact the forwarder' })).toBeVisible();
    }
    await clock.pass(70);
    await expect(page.locator('app-summary-detail').getByText(/You paid USD\s60.00 and booked/)).toBeVisible();
    expect(payments.filter(p => p.booking === request._id && p.status !== 'Failed')).toHaveLength(1);
  });

test('a quote says when parts of it did not load, and accepts a coupon code', async ({ page, signIn, platform, look }) => {
  const [{ _id, bid }] = quotes.filter(quote => quote.request === serviceRequests.all()[0]._id);
  platform.dev.failNext('GET OMS/coupons');
  platform.dev.failNext('GET HOST/zoltra_booking');
  await signIn('meena', `/my-services/quotation?quotation_id=${_id}&bid_id=${bid}`);
  const quote = page.locator('app-my-service-quotation');
  await expect(quote.getByRole('alert')).toContainText('This did not load');
  await look('quote-partly');
  await quote.getByRole('button', { name: 'Try again' }).click();
  await expect(quote.getByText('Pay a part now')).toBeVisible();

  await quote.getByRole('button', { name: 'Enter the code' }).click();
  await quote.getByRole('textbox', { name: 'Coupon' }).fill('FIRST10');
  await quote.getByRole('button', { name: 'Apply' }).click();
  await expect(quote.getByRole('status').getByText(/50\.00/)).toBeVisible();
});

test('a quote still shows when its advance payment did not load', async ({ page, signIn, platform }) => {
  const [{ _id, bid }] = quotes.filter(quote => quote.request === serviceRequests.all()[0]._id);
  await page.route('**/*default-booking-advance*', route => route.fulfill({ status: 404, json: { message: 'Not found' } }), { times: 1 });
  await signIn('meena', `/my-services/quotation?quotation_id=${_id}&bid_id=${bid}`);
  const quote = page.locator('app-my-service-quotation');
  await expect(quote.getByRole('alert')).toContainText('The amount to pay now did not load');
  await expect(quote.getByText('Total, including taxes').first()).toBeVisible();
  await quote.getByRole('button', { name: 'Try again' }).click();
  await expect(quote.getByRole('button', { name: 'Accept and pay' })).toBeVisible();

  // An expired quote couldn't be accepted even if its advance had loaded.
  const past = quotes.named('bid_status', 'Expired');
  platform.dev.failNext('GET ACC/global/get-system-config/default-booking-advance');
  await page.goto(`/my-services/quotation?quotation_id=${past._id}&bid_id=${past.bid}`);
  await expect(quote.getByRole('alert')).toContainText('The amount to pay now did not load');
  await expect(quote.getByText('Expired')).toBeVisible();
  await expect(quote.getByText('Without it you can’t accept the quote')).toBeHidden();
});

test('a quote that is withdrawn during its payment says so, and leads to the list of requests', async ({ page, signIn }) => {
  const [{ _id, bid }] = quotes.filter(quote => quote.request === serviceRequests.all()[0]._id);
  await signIn('meena', `/my-services/quotation?quotation_id=${_id}&bid_id=${bid}`);
  const quote = page.locator('app-my-service-quotation');
  await quote.getByRole('button', { name: 'Accept and pay' }).click();
  await page.route('**/dynamic-forms/quotations/*', async route => {
    const response = await route.fetch();
    await route.fulfill({ response, json: { ...(await response.json()), service_bid: [] } });
  });
  await checkout(page).getByRole('button', { name: 'Close' }).click();
  await expect(quote.getByRole('alert')).toContainText('This is no longer there');
  await quote.getByRole('button', { name: 'Show the list' }).click();
  await expect(page).toHaveURL(/my-services$/);
});

test('closing the payment page before the checkout has loaded does not open a second checkout later', async ({ page, signIn }) => {
  test.slow();
  const [{ _id, bid }] = quotes.filter(quote => quote.request === serviceRequests.all()[0]._id);
  await signIn('meena', `/my-services/quotation?quotation_id=${_id}&bid_id=${bid}`);
  const release = await holdRequests(page, '**/partner/checkout.js');
  const accept = page.locator('app-my-service-quotation').getByRole('button', { name: 'Accept and pay' });
  await accept.click();
  const payment = page.locator('app-payment-detail');
  await payment.getByRole('button', { name: 'Close' }).click();
  await expect(payment).toHaveCount(0);
  await accept.click();
  await expect(payment).toBeVisible();
  release();
  await expect(checkout(page).getByRole('button', { name: 'Pay', exact: true })).toBeVisible();
  await expect(page.locator('iframe[title=Payment]')).toHaveCount(1);
});
