import { FOUR_DIGITS } from '../../platform/codes';
import { turmericOrder } from '../../platform/orders/sample-orders';
import { expect, test } from '../fixture';
import { detail } from './order';

const NOTES = '/delivery-notes';
const LIST = 'GET OMS/delivery-notes';

test('a delivery is confirmed with its code', async ({ page, signIn, clock, look }) => {
  await signIn('meena', NOTES);
  const note = page.getByRole('button', { name: 'Dried red chilli, stemless' });
  await expect(note).toBeVisible();
  await look('delivery-notes');
  await note.click();
  const sheet = page.locator('app-delivery-note-detail');
  await expect(sheet.getByText('Thirumalai Agro Mills')).toBeVisible();
  await look('delivery-note');
  const confirm = sheet.getByRole('button', { name: 'Confirm delivery' });
  await confirm.click();

  const dialog = page.getByRole('dialog').filter({ has: page.locator('app-delivery-note-otp') });
  const code = dialog.getByLabel('Code');
  const submit = dialog.getByRole('button', { name: 'Confirm delivery' });
  await expect(code).toBeFocused();
  await code.fill('407x');
  await expect(code).toHaveValue('407');
  await expect(submit).toBeDisabled();
  await look('delivery-code');
  await expect(dialog.getByText(/\d seconds/)).toBeVisible();
  await clock.pass(5);
  await expect(dialog.getByRole('button', { name: 'Send a new code' })).toHaveCount(0);
  await clock.pass(26);
  await dialog.getByRole('button', { name: 'Send a new code' }).click();
  await expect(dialog.getByText(/\d seconds/)).toBeVisible();

  await code.click();
  await page.keyboard.type('1');
  await expect(dialog.getByRole('alert')).toHaveText('This code is not right. Please check it');
  await expect(code).toHaveValue('4071');
  await look('delivery-code-wrong');

  await dialog.getByRole('button', { name: 'Cancel' }).click();
  await expect(dialog).toHaveCount(0);
  await confirm.click();
  await code.fill(FOUR_DIGITS);
  await expect(sheet).toHaveCount(0);
  await expect(page.getByText('No deliveries to confirm')).toBeVisible();
  await look('delivery-notes-none');
});

test('a buyer can confirm a delivery on the order page even if no carrier has announced it', async ({ page, signIn, platform, look }) => {
  await signIn('omar', turmericOrder.purchasePage);
  const order = detail(page);
  await order.getByRole('button', { name: 'Confirm delivery' }).click();
  const sheet = page.locator('app-delivery-note-detail');
  await expect(sheet).toContainText('48 MT');
  await look('delivery-unannounced');
  await sheet.getByRole('button', { name: 'Confirm delivery' }).click();
  const dialog = page.getByRole('dialog').filter({ has: page.locator('app-delivery-note-otp') });
  // The code goes to the user's own phone, not to that of the business.
  await expect(dialog).toContainText('the phone ending 0009');
  await dialog.getByLabel('Code').fill('1111');
  await expect(dialog.getByRole('alert')).toHaveText('This code is not right. Please check it');
  const releaseOrder = platform.dev.hold('GET OMS/order/purchase-orders/:id');
  await dialog.getByLabel('Code').fill(FOUR_DIGITS);
  // While the order reloads, its old state is hidden.
  await expect(order.locator('app-skeleton').first()).toBeVisible();
  releaseOrder();
  await expect(order.locator('ol')).toContainText('Goods received');
  await expect(order.getByRole('button', { name: 'Confirm delivery' })).toHaveCount(0);
  await look('delivery-received', 'whole');
  await order.getByRole('tab', { name: 'Documents' }).click();
  await expect(order.getByRole('button', { name: 'packing-list.pdf' })).toBeVisible();
});

test('the documents of a delivery can be downloaded, and a failed download says so', async ({ page, signIn, platform }) => {
  await signIn('meena', NOTES);
  await page.getByRole('button', { name: 'Dried red chilli, stemless' }).click();
  const papers = page.locator('app-delivery-note-detail').getByRole('listitem');
  const download = page.waitForEvent('download');
  await papers.filter({ hasText: 'certificate-of-origin.pdf' }).getByRole('button').click();
  expect((await download).suggestedFilename()).toBe('certificate-of-origin.pdf');
  platform.dev.failNext('POST DAM/files/presigned-urls');
  await papers.filter({ hasText: 'certificate-of-origin.pdf' }).getByRole('button').click();
  await expect(page.getByText('Download Failed')).toBeVisible();
});

test('delivery notes that did not load can be loaded again, and a refused code can be requested again', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  platform.dev.failNext(LIST);
  await signIn('meena', NOTES);
  await expect(page.getByRole('alert')).toContainText('This did not load');
  await look('delivery-notes-failed');
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('button', { name: 'Dried red chilli, stemless' }).click();
  const confirm = page.locator('app-delivery-note-detail').getByRole('button', { name: 'Confirm delivery' });
  platform.dev.failNext('POST OMS/otp/create-otp', 'Too many codes today');
  await confirm.click();
  await expect(page.getByRole('alert').filter({ hasText: 'Too many codes today' })).toBeVisible();
  await expect(confirm).toBeEnabled();
});
