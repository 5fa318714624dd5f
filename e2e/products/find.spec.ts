import type { Page } from '@playwright/test';
import { answers } from '../../platform/market/answers';
import { items } from '../../platform/market/items';
import { users } from '../../platform/people/people';
import { expect, watchResponse, pressBack, test } from '../fixture';

const DETAIL = 'GET NET/sn-items/details/:id';
const pepper = () => items.find(i => i.item_name.startsWith('Black pepper'))!;
const prices = (page: Page) => page.locator('app-seller-prices li app-money').allTextContents();

/** Sends an enquiry about the open product. If the product has a price, the form starts with its unit and currency. */
async function enquire(page: Page, isPriced = false): Promise<void> {
  await page.locator('app-act').getByRole('button', { name: 'Send enquiry' }).click();
  const form = page.locator('app-send-enquiry');
  await form.getByLabel('Quantity').fill('12');
  if (isPriced) await expect(form.getByRole('button', { name: 'USD' })).toBeVisible();
  else {
    await form.getByRole('button', { name: 'Unit' }).first().click();
    await page.getByRole('option', { name: 'MT' }).click();
  }
  await form.getByLabel('Quality').fill('Moisture below 12%');
  await form.getByRole('button', { name: 'Port of destination' }).click();
  await page.locator('ion-modal.zg-picker').getByPlaceholder('Search').fill('jebel');
  await page.getByRole('option', { name: 'Jebel Ali' }).click();
  await form.getByLabel('Delivery date').fill('2047-02-01');
  await form.getByLabel('Incoterm').selectOption('CIF');
  await form.getByLabel('Valid until').fill('2047-01-15');
  await form.getByLabel('Terms and conditions').fill('Letter of credit');
  await form.locator('app-act [type=submit]').click();
  await expect(form).toHaveCount(0);
}

test('a product can be found on the products tab, and its seller gets an enquiry', async ({ page, signIn, look }) => {
  await signIn('omar', '/tabs/products');
  await expect(page.getByRole('heading', { name: 'Most in demand' })).toBeVisible();
  const product = page.locator('.prods app-product-tile').first();
  await expect(product).toBeVisible();
  await look('products-tab', 'whole');
  const name = await product.locator('b').innerText();
  await product.getByRole('button').click();
  await expect(page.getByRole('heading', { level: 1, name })).toBeVisible();
  await expect(page.locator('app-seller-prices li app-money').first()).toBeVisible();
  const openedItem = items.find(i => page.url().endsWith(i._id))!;
  await look('product', 'whole');

  const similar = page.locator('app-product-strip').getByRole('button', { name: 'Turmeric finger, Salem' });
  await similar.click();
  await expect(page.getByRole('heading', { level: 1, name: 'Turmeric finger, Salem' })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('heading', { level: 1, name })).toBeVisible();

  await enquire(page, true);
  const { _id, organization: to, unit } = openedItem;
  expect(answers.all().at(-1)).toMatchObject({ kind: 'enquiry', source: _id, to, quantity: 12, unit });

  // The next enquiry starts with the same port and terms.
  await page.goto(`/product-detail/${items.find(i => i.item_name === 'Turmeric finger, Salem')!._id}`);
  await page.locator('app-act').getByRole('button', { name: 'Send enquiry' }).click();
  const next = page.locator('app-send-enquiry');
  await expect(next.getByRole('button', { name: 'Port of destination' })).toContainText('Jebel Ali');
  await expect(next.getByLabel('Terms and conditions')).toHaveText('Letter of credit');
});

test('a new product can be found in its category unless it is hidden, and gets enquiries', async ({ page, signIn, platform, look }) => {
  const name = 'Kokum, sun-dried (50% / A+B)';
  await signIn('meena', '/add-product');
  const form = page.locator('app-add-product');
  await form.getByLabel('Product name').fill(name);
  await form.getByRole('button', { name: 'Category' }).click();
  const picker = page.locator('ion-modal.zg-picker');
  for (const category of ['Spices', 'Turmeric']) await picker.getByRole('option', { name: category, exact: true }).click();
  await form.locator('app-act [type=submit]').click();
  await expect(page.getByText('Added successfully')).toBeVisible();
  await expect(page.locator('app-product-collection-list')).toContainText(name);
  const added = items.all().at(-1)!;
  expect(added.item_name).toBe(name);
  await page.goto(`/product-detail/${added._id}`);
  await page.getByRole('button', { name: 'Hide product' }).click();
  await expect(page.getByText('Hidden from others')).toBeVisible();

  await signIn('omar', '/tabs/products');
  await page.getByRole('button', { name: 'See all', exact: true }).first().click();
  const categories = page.locator('app-product-category-list');
  await expect(categories.getByRole('button', { name: 'Seafood' })).toBeVisible();
  await look('categories');
  await categories.getByRole('textbox').fill('spi');
  await expect(categories.getByRole('button', { name: 'Seafood' })).toHaveCount(0);
  platform.dev.failNext('GET NET/sn-items/categories/:id');
  await categories.getByRole('button', { name: 'Spices' }).click();
  const found = page.locator('app-product-by-category');
  await found.getByRole('button', { name: 'Try again' }).click();
  await expect(found.getByRole('heading', { name: 'Spices' })).toBeVisible();
  const products = found.locator('app-product-tile');
  await expect(products).toHaveCount(10);
  await look('category');
  await products.last().scrollIntoViewIfNeeded();
  await expect(products).toHaveCount(20);

  await found.getByRole('textbox').fill('kokum');
  await expect(found.getByText('Nothing found')).toBeVisible();
  added.status = 'Active';
  // The field doesn't search again for the same text, hence the comma.
  await found.getByRole('textbox').fill('kokum,');
  await products.filter({ hasText: name }).click();
  await expect(page.getByRole('heading', { level: 1, name })).toBeVisible();
  await enquire(page);
  expect(answers.all().at(-1)).toMatchObject({ kind: 'enquiry', source: added._id, to: added.organization });
});

test('the prices match the chosen ports and terms, even if outdated responses arrive late', async ({ page, signIn, platform, look }) => {
  await signIn('omar', `/product-detail/${pepper()._id}`);
  await expect.poll(() => prices(page)).toHaveLength(2);
  const delivered = await prices(page);

  // The response for FOB arrives after the user has gone back to CIF.
  const releaseFobPrices = platform.dev.hold(DETAIL);
  const latePrices = watchResponse(page, '/sn-items/details/');
  await page.getByRole('tab', { name: 'FOB' }).click();
  await expect.poll(() => prices(page)).toEqual([]);
  await expect.poll(() => platform.dev.hasArrived(DETAIL)).toBe(true);
  await page.getByRole('tab', { name: 'CIF' }).click();
  await expect.poll(() => prices(page)).toEqual(delivered);
  releaseFobPrices();
  await latePrices.settled();
  expect(await prices(page)).toEqual(delivered);

  const port = async (end: string, name: string) => {
    await page.getByRole('button', { name: end }).click();
    await page.getByRole('option', { name }).click();
    await expect(page.locator('app-port-list')).toHaveCount(0);
  };
  // The message may be gone by the time the list has closed.
  await Promise.all([port('To Jebel Ali', 'JNPT - Mumbai'), expect(page.getByText('Select diffrent Port')).toBeVisible()]);
  expect(await prices(page)).toEqual(delivered);
  await port('To Jebel Ali', 'Port Klang');
  await expect.poll(async () => (await prices(page)).filter(price => !delivered.includes(price))).toHaveLength(2);
  const elsewhere = await prices(page);

  // The response for one port arrives after the user has chosen another.
  const releasePortPrices = platform.dev.hold(DETAIL);
  const latePort = watchResponse(page, '/sn-items/details/');
  await port('To Port Klang', 'Jebel Ali');
  await expect.poll(() => prices(page)).toEqual([]);
  await port('To Jebel Ali', 'Port Klang');
  await expect.poll(() => prices(page)).toEqual(elsewhere);
  releasePortPrices();
  await latePort.settled();
  expect(await prices(page)).toEqual(elsewhere);

  // The list of all prices starts with the same lane, and a lane chosen there also applies here.
  await page.getByRole('button', { name: /^See all.* prices/ }).click();
  const all = page.locator('app-product-seller-prices-list');
  await expect(all.getByRole('button', { name: 'To Port Klang' })).toBeVisible();
  await expect(all.locator('li app-money').first()).toHaveText(elsewhere[0]);
  await look('seller-prices');
  platform.dev.failNext(DETAIL);
  await all.getByRole('tab', { name: 'FOB' }).click();
  await all.getByRole('button', { name: 'Try again' }).click();
  await expect(all.locator('li app-money').first()).toBeVisible();
  await pressBack(page);
  await expect(all).toHaveCount(0);
  await expect(page.getByRole('tab', { name: 'FOB' })).toHaveAttribute('aria-selected', 'true');
  await look('product-fob');

  await page.getByRole('button', { name: /^See all.* prices/ }).click();
  await all
    .getByRole('button', { name: /^Chat with/ })
    .first()
    .click();
  await expect(all).toHaveCount(0);
  await expect(page).toHaveURL(/\/chat\//);
});

test('a product that its owner hides is no longer available to others', async ({ page, signIn, platform, look }) => {
  const { _id, organization } = pepper();
  const owner = users.find(u => u.organizations.includes(organization))!.user_email.email;
  await signIn(owner, `/product-detail/${_id}`);
  const hide = page.getByRole('button', { name: 'Hide product' });
  platform.dev.failNext('PATCH NET/sn-items/status/:id');
  await hide.click();
  await expect(page.locator('ion-toast')).toBeVisible();
  await expect(page.getByText('Hidden from others')).toHaveCount(0);
  await hide.click();
  await expect(page.getByText('Hidden from others')).toBeVisible();
  await look('product-own');
  await signIn('omar', `/product-detail/${_id}`);
  await expect(page.getByText('This product is no longer available')).toBeVisible();
  await look('product-gone');
});

test('the sellers of a product can be searched, connected with and sent an enquiry', async ({ page, signIn, look }) => {
  await signIn('omar', `/product-detail/${pepper()._id}`);
  await page.getByRole('button', { name: 'Sellers', exact: true }).click();
  const rows = page.locator('app-related-business-list .req');
  const free = rows.filter({ has: page.getByRole('button', { name: 'Connect', exact: true }) }).first();
  const name = await free.locator('b').innerText();
  await look('product-sellers');
  await free.getByRole('button', { name: 'Connect', exact: true }).click();
  const row = rows.filter({ hasText: name });
  await expect(row.getByText('Pending')).toBeVisible();
  await row.getByRole('button', { name: 'Send enquiry' }).click();
  await expect(page.locator('app-send-enquiry')).toContainText(name);
  await page.locator('app-send-enquiry').getByRole('button', { name: 'Close' }).click();
  await page.locator('app-related-business-list').getByRole('textbox').fill(name.slice(0, 8));
  await expect(rows).toHaveCount(1);
});

test('guests see products of their country, and log in to sell or to see Silver products', async ({ page, signIn, look }) => {
  const queries: { countries: string[]; limit: number }[] = [];
  page.on('request', r => r.url().endsWith('/sn-items/feed') && queries.push(r.postDataJSON() as (typeof queries)[0]));
  await signIn('guest', '/tabs/products');
  await expect(page.locator('.prods app-product-tile').first()).toBeVisible();
  expect(queries.every(query => query.countries.length === 1 && query.limit === 10)).toBe(true);
  for (const way of [page.getByRole('tab', { name: 'Silver' }), page.getByRole('button', { name: 'Add a product' })]) {
    await way.click();
    await expect(page).toHaveURL(/login/);
    await page.goto('/tabs/products');
  }
  await page.getByRole('button', { name: 'See all: Most in demand' }).click();
  await expect(page).toHaveURL(/products\/top-buy-products/);
  await page.getByRole('textbox').fill('pepper');
  await expect(page.locator('app-top-buy-products app-product-tile')).toHaveCount(1);
  await look('products-top');
});
