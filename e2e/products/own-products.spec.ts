import type { Page } from '@playwright/test';
import { connectionStatusBetween } from '../../platform/businesses/connections';
import { items } from '../../platform/market/items';
import { expect, loseResponse, test } from '../fixture';
import { picture } from '../picture';

const pickRow = (page: Page, name: string) =>
  page
    .locator('ion-modal.zg-picker [role=option]')
    .filter({ has: page.getByText(name, { exact: true }) })
    .click();
const choose = async (page: Page, entry: string) => {
  await page.getByRole('button', { name: 'More', exact: true }).click();
  const sheet = page.locator('ion-action-sheet');
  await sheet.getByRole('button', { name: entry }).click();
  await expect(sheet).toHaveCount(0);
};

test('a product is added only once, with a new collection, even if the responses are lost', async ({ page, signIn, platform, look }) => {
  await signIn('meena', `/business/${platform.dev.account('meena').profile!._id}`);
  await page.getByRole('tab', { name: 'Products' }).click();
  await page.getByRole('button', { name: 'Add a product' }).last().click();
  const form = page.locator('app-add-product');
  const send = form.locator('app-act [type=submit]');

  await send.click();
  await expect(page.getByText('Kindly fill all mandatory fields with *')).toBeVisible();
  await look('product-errors', 'whole');
  await form.locator('input[type=file]').setInputFiles(picture('own.png'));
  await expect(form.getByRole('button', { name: 'Remove own.png' })).toBeVisible();
  await form.getByLabel('Product name').pressSequentially('carda');
  await form.getByRole('option', { name: 'Green cardamom' }).click();
  // Choosing known goods fills in their category and picture.
  await expect(form.getByRole('button', { name: 'Category' })).toContainText('Spices · Cardamom');
  await expect(form.getByRole('button', { name: 'Remove own.png' })).toBeHidden();
  await form.getByLabel('Description').fill('New crop from Idukki');
  // The form starts with the currency of the last product.
  await expect(form.getByRole('button', { name: 'USD' })).toBeVisible();
  await form.getByLabel('Price').fill('0.5');
  await send.click();
  await expect(form.getByText('Choose a unit')).toBeVisible();
  await form.getByLabel('Price').fill('26500');
  await form.getByRole('button', { name: 'Unit' }).click();
  await pickRow(page, 'MT');
  await form.getByRole('button', { name: 'New collection' }).click();
  const dialog = page.getByRole('dialog', { name: 'Collection name' });
  await dialog.getByLabel('Enter collection name').fill('Cardamom of 2026');
  platform.dev.failNext('POST NET/sn-items/collections', 'Please try in an hour');
  await dialog.getByRole('button', { name: 'Add' }).click();
  await expect(dialog.getByText('Please try in an hour')).toBeVisible();
  await look('product-collection');
  // The response is lost, but the automatic retry succeeds.
  await loseResponse(page, '**/sn-items/collections');
  await dialog.getByRole('button', { name: 'Add' }).click();
  await expect(form.getByLabel('Collection')).toHaveValue(/./);
  await expect(form.getByRole('option', { name: 'Cardamom of 2026' })).toHaveCount(1);
  await look('product', 'whole');

  // The product is added, but the responses are lost. The next tap must not add a second one.
  const before = items.all().length;
  await loseResponse(page, '**/sn-items', 2);
  await send.click();
  await expect(form.locator('app-act').getByText('The connection dropped')).toBeVisible();
  await send.click();
  await expect(page.getByText('Added successfully')).toBeVisible();
  expect(items.all().length).toBe(before + 1);
  const added = items.all().at(-1)!;
  expect(added).toMatchObject({ item_name: 'Green cardamom, 8 mm', price: 26500, status: 'Active', media: [{ type: 'display_picture' }] });
  expect(added).toMatchObject({ product_line: expect.any(String), collection: expect.any(String) });

  // The list below shows the new product.
  await page.locator('app-product-list, app-my-product-list').getByRole('button', { name: 'Green cardamom' }).click();
  await expect(page.locator('app-my-product-detail').getByRole('heading', { name: 'Green cardamom' })).toBeVisible();
  await look('own-product', 'whole');
});

test('a product is hidden, shown again, changed and deleted', async ({ page, signIn, platform }) => {
  const product = items.find(item => item.item_name === 'Turmeric finger, Salem')!;
  const before = { ...product };
  await signIn('meena', `/business/${platform.dev.account('meena').profile!._id}`);
  await page.getByRole('tab', { name: 'Products' }).click();
  const row = page.locator('app-product-list, app-my-product-list').getByRole('button', { name: product.item_name });
  await row.click();
  const detail = page.locator('app-my-product-detail');
  await choose(page, 'Hide this Product');
  await expect(page.getByText('Product Hidden Successfully')).toBeVisible();
  await expect(detail.getByText('Hidden from others')).toBeVisible();
  await choose(page, 'Unhide this Product');
  await expect(detail.getByText('Hidden from others')).toBeHidden();
  // The responses are lost, but the page still shows the new state.
  await loseResponse(page, '**/sn-items/status/*', 2);
  await choose(page, 'Hide this Product');
  await expect(page.getByText('The connection dropped')).toBeVisible();
  await expect(detail.getByText('Hidden from others')).toBeVisible();
  await choose(page, 'Unhide this Product');
  await expect(detail.getByText('Hidden from others')).toBeHidden();

  // Some services name the currency of a product only by its code.
  await page.route('**/sn-items/my-items/*', async route => {
    const response = await route.fetch();
    const answer = (await response.json()) as { item_sales_info: { currency: { _id?: string } } };
    delete answer.item_sales_info.currency._id;
    await route.fulfill({ response, json: answer });
  });
  // The new price shows at once, and all other fields keep their values.
  await detail.getByRole('button', { name: 'Edit product' }).click();
  const form = page.locator('app-add-product');
  await expect(form.getByLabel('Description')).toContainText('Samples of 500 g on request');
  await form.getByLabel('Price').fill('27000');
  await form.locator('app-act [type=submit]').click();
  await expect(detail.getByText('27,000')).toBeVisible();
  const { product_line, currency, unit, media, collection } = before;
  expect(items.get(product._id)).toMatchObject({ price: 27000, product_line, currency, unit, media, collection });

  await choose(page, 'Delete product');
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('The product is deleted')).toBeVisible();
  await expect(row).toBeHidden();
  await expect(detail).toHaveCount(0);
});

test('the product form keeps a draft, and refuses a description that is too long', async ({ page, signIn }) => {
  await signIn('meena', '/add-product');
  const form = page.locator('app-add-product');
  await form.getByLabel('Product name').fill('Dried lime');
  await form.getByLabel('Description').fill('x'.repeat(2400));
  await form.locator('app-act [type=submit]').click();
  await expect(form.getByText('This text is too long')).toBeVisible();
  await form.getByRole('button', { name: 'Close' }).click();
  await page.goto('/add-product');
  await expect(form.getByLabel('Product name')).toHaveValue('Dried lime');
  await form.getByRole('button', { name: 'Start again' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Start again' }).click();
  await expect(form.getByLabel('Product name')).toHaveValue('');
});

test('others can open a product only while it is not hidden, connect with its seller and send an enquiry', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  const offered = items.all();
  const [shown, hidden] = (['Active', 'Inactive'] as const).map(status => offered.find(item => item.status === status)!);
  await signIn('omar', `/my-product/${hidden._id}`);
  await expect(page.getByText('This product is no longer available')).toBeVisible();

  platform.dev.failNext('GET NET/sn-items/my-items/:id');
  await page.goto(`/my-product/${shown._id}`);
  await page.getByRole('button', { name: 'Try again' }).click();
  const detail = page.locator('app-my-product-detail');
  await expect(detail.getByRole('heading', { name: shown.item_name })).toBeVisible();
  await expect(detail.getByRole('button', { name: 'Connected' })).toBeDisabled();
  await look('product-of-others', 'whole');
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await expect(page.locator('ion-action-sheet button')).toHaveText(['Report', 'Block', 'Share', 'Cancel']);
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Cancel' }).click();
  await detail.getByRole('button', { name: 'Send enquiry' }).click();
  await expect(page.locator('app-send-enquiry').getByText(shown.item_name)).toBeVisible();

  await page.locator('app-send-enquiry').getByRole('button', { name: 'Close' }).click();

  // A business that already has a connection request can't get another one.
  const own = platform.dev.account('omar').organization!._id;
  const isFree = (seller: string) => connectionStatusBetween(own, seller).connection_status === 'Not Connected';
  const other = offered.find(item => item.status === 'Active' && isFree(item.organization))!;
  await page.goto(`/my-product/${other._id}`);
  await detail.getByRole('button', { name: 'Connect' }).click();
  const requestSent = detail.getByRole('button', { name: 'Request sent' });
  await expect(requestSent).toBeDisabled();
  await page.reload();
  await expect(requestSent).toBeDisabled();

  // Guests can look, and are asked to log in for the rest.
  await signIn('guest', `/my-product/${shown._id}`);
  await detail.getByRole('button', { name: 'Connect' }).click();
  await expect(page).toHaveURL(/login/);
});
