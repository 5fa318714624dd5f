import { expect, test } from '../fixture';
import { detail } from '../orders/order';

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
  await code.fill('4072');
  await expect(sheet).toHaveCount(0);
  await expect(page.getByText('No deliveries to confirm')).toBeVisible();
  await look('delivery-notes-none');
});

test('who has the goods says so on the page of the order, though no carrier has announced them', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  await signIn('omar', '/oms/purchase-order/50011');
  const order = detail(page);
  await order.getByRole('button', { name: 'Confirm delivery' }).click();
  const sheet = page.locator('app-delivery-note-detail');
  await expect(sheet).toContainText('48 MT');
  await look('delivery-unannounced');
  await sheet.getByRole('button', { name: 'Confirm delivery' }).click();
  const dialog = page.getByRole('dialog').filter({ has: page.locator('app-delivery-note-otp') });
  // The user's own phone, not that of the business.
  await expect(dialog).toContainText('the phone ending 0009');
  await dialog.getByLabel('Code').fill('1111');
  await expect(dialog.getByRole('alert')).toHaveText('This code is not right. Please check it');
  const renewal = platform.dev.hold('GET OMS/order/purchase-orders/:id');
  await dialog.getByLabel('Code').fill('4072');
  // Nothing of before shows while the order is read again.
  await expect(order.locator('app-skeleton').first()).toBeVisible();
  renewal();
  await expect(order.locator('ol')).toContainText('Goods received');
  await expect(order.getByRole('button', { name: 'Confirm delivery' })).toHaveCount(0);
  await look('delivery-received', 'whole');
});

test('the papers of a delivery are saved, also those that need a signed link', async ({ page, signIn, platform }) => {
  await signIn('meena', NOTES);
  await page.getByRole('button', { name: 'Dried red chilli, stemless' }).click();
  const papers = page.locator('app-delivery-note-detail').getByRole('listitem');
  const download = page.waitForEvent('download');
  await papers.filter({ hasText: 'certificate-of-origin.pdf' }).getByRole('button').click();
  expect((await download).suggestedFilename()).toBe('certificate-of-origin.pdf');
  platform.dev.next('POST DAM/files/presigned-urls');
  await papers.filter({ hasText: 'certificate-of-origin.pdf' }).getByRole('button').click();
  await expect(page.getByText('Download Failed')).toBeVisible();
});

test('a list that does not load says so, and a refused code can be asked for again', async ({ page, signIn, platform, look }) => {
  platform.dev.next(LIST);
  await signIn('meena', NOTES);
  await expect(page.getByRole('alert')).toContainText('This did not load');
  await look('delivery-notes-failed');
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('button', { name: 'Dried red chilli, stemless' }).click();
  const confirm = page.locator('app-delivery-note-detail').getByRole('button', { name: 'Confirm delivery' });
  platform.dev.next('POST OMS/otp/create-otp', { fail: 'Too many codes today' });
  await confirm.click();
  await expect(page.getByRole('alert').filter({ hasText: 'Too many codes today' })).toBeVisible();
  await expect(confirm).toBeEnabled();
});
