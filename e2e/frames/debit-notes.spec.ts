import { orders } from '../../platform/orders/orders';
import { cuminOrder, turmericOrder } from '../../platform/orders/sample-orders';
import { expect, test } from '../fixture';

test(
  'a debit note is accepted in the partner’s module, and changes the total of its order',
  { tag: '@phone' },
  async ({ page, phone, signIn, look }) => {
    await signIn('omar', '/invoice-debit-notes');
    await expect(page.getByRole('button', { name: 'Turmeric' })).toContainText('USD 960.00');
    await look('debit-notes');
    await page.getByRole('button', { name: 'Turmeric finger' }).click();
    const sheet = page.locator('app-tpa-detail-bottom-sheet');
    const module = sheet.frameLocator('iframe');
    await expect(module.getByText('Kaveri Agro Exports')).toBeVisible();
    await expect(sheet.locator('app-skeleton')).toHaveCount(0);
    await look('consent');
    const download = page.waitForEvent('download');
    await module.getByRole('button', { name: 'Open the certificate of origin' }).click();
    expect((await download).suggestedFilename()).toMatch(phone ? /^Document_\d+\.pdf$/ : /certificate-of-origin\.pdf$/);

    await module.getByRole('button', { name: 'Accept USD 960.00' }).click();
    await expect(sheet).toHaveCount(0);
    await expect(page.getByText('No debit notes')).toBeVisible();
    await look('debit-notes-none');
    await page.goto(turmericOrder.purchasePage);
    // 82,560.00 for the goods and 960.00 for the note.
    await expect(page.locator('app-order-detail .top')).toContainText('83,520.00');
  },
);

test('more than ten debit notes are all listed', async ({ page, signIn }) => {
  for (let id = 5201; id <= 5211; id++) orders.add({ ...orders.need(turmericOrder.id), _id: String(id) });
  await signIn('omar', '/invoice-debit-notes');
  await expect(page.getByRole('button', { name: 'Turmeric finger' })).toHaveCount(12);
});

test('orders and debit notes to accept are shown in the user’s language', async ({ page, signIn }) => {
  await signIn('omar');
  await page.evaluate(() => localStorage.setItem('languageCode', 'hi'));
  await page.goto('/invoice-debit-notes');
  await page.getByRole('button', { name: 'Turmeric finger' }).click();
  const module = page.locator('app-tpa-detail-bottom-sheet').frameLocator('iframe');
  // "Accept USD 960.00", then "change", "New: terms and conditions" and "United Arab Emirates".
  await expect(module.getByRole('button', { name: 'USD 960.00 स्वीकार करें' })).toBeVisible();
  await page.goto('/pending-approvals');
  await page.getByRole('button', { name: turmericOrder.number }).filter({ hasText: 'बदलाव' }).click();
  await expect(module.getByText('नया: नियम और शर्तें')).toBeVisible();

  await signIn('meena');
  await page.evaluate(() => localStorage.setItem('languageCode', 'hi'));
  await page.goto('/pending-approvals');
  await page.getByRole('button', { name: cuminOrder.number }).click();
  await expect(module.getByText('Jebel Ali, संयुक्त अरब अमीरात')).toBeVisible();
});
