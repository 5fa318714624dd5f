import { organizationOf } from '../../platform/businesses/companies';
import { profileOf } from '../../platform/businesses/profiles';
import { idOf } from '../../platform/world';
import { expect, test } from '../fixture';
import { PICTURE } from '../picture';

test('a shop shows its collections, and only its owner renames them', async ({ page, signIn, platform, look }) => {
  const shop = `/product-collections/${organizationOf('Kaveri Agro Exports')._id}`;
  await signIn('meena', shop);
  await expect(page.getByRole('button', { name: 'New crop 2026' })).toBeVisible();
  await look('shop');
  await page.getByRole('button', { name: 'Bulk / 1 MT bags' }).click();
  await expect(page.getByRole('heading', { name: 'Bulk / 1 MT bags' })).toBeVisible();
  await look('collection');
  const rows = page.locator('app-collection-list app-product-list li');
  await expect(rows.first()).toBeVisible();
  const all = await rows.count();
  await page.getByRole('textbox', { name: 'Search' }).fill('zzz');
  await expect(rows).toHaveCount(0);
  await page.getByRole('button', { name: 'Clear' }).click();
  await expect(rows).toHaveCount(all);

  const odd = '50% off; (new) #1? a+b & ü/ö %2F';
  const name = page.getByLabel('Enter collection name');
  await page.getByRole('button', { name: 'Rename the collection' }).click();
  await name.fill(odd);
  await look('collection-name');
  platform.dev.failNext('PATCH NET/sn-items/collections/:id', 'Closed for repairs');
  await page.getByRole('button', { name: 'Update' }).click();
  await expect(page.getByText('Closed for repairs')).toBeVisible();
  await page.getByRole('button', { name: 'Update' }).dblclick();
  await expect(page.getByRole('heading', { name: odd })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('heading', { name: odd })).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('button', { name: odd })).toBeVisible();

  await signIn('omar', shop);
  await page.getByRole('button', { name: odd }).click();
  await expect(page.getByRole('heading', { name: odd })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('heading', { name: odd })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Rename the collection' })).toBeHidden();
});

test('cover photos keep the order in which they were added, and show on the business page', async ({ page, signIn, look }) => {
  const own = () => profileOf(organizationOf('Kaveri Agro Exports')._id);
  // Photos of another type don't count as covers.
  own().shop_office = [{ file: idOf('file', 1), type: 'display_picture' }];
  await signIn('meena', `/business/${own()._id}`);
  await page.getByRole('button', { name: 'Add cover photos' }).click();
  const editor = page.locator('app-cover-img-edit');
  for (const count of [1, 2, 3]) {
    const chooser = page.waitForEvent('filechooser');
    await editor.getByRole('button', { name: 'Add a picture' }).click();
    await (await chooser).setFiles({ ...PICTURE, name: `${count}.png` });
    await expect(editor.getByRole('img')).toHaveCount(count);
  }
  const [third, , first] = await editor.getByRole('img').evaluateAll(all => all.map(img => (img as HTMLImageElement).src));
  await editor.getByRole('button', { name: 'Remove 2' }).click();
  await look('covers');

  await editor.getByRole('button', { name: 'Back' }).click();
  await page.getByRole('button', { name: 'No' }).click();
  await editor.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Image Uploaded Successfully')).toBeVisible();
  const shown = page.locator('app-profile-detail .sec').filter({ hasText: 'Change photos' }).locator('img');
  await expect(shown).toHaveCount(2);
  expect(await shown.evaluateAll(all => all.map(img => (img as HTMLImageElement).src))).toEqual([first, third]);
  await expect(page.getByRole('button', { name: 'Cover photo' }).locator('img')).toHaveAttribute('src', first);
  await page.getByRole('button', { name: 'Change photos' }).click();
  await expect(editor.getByRole('img')).toHaveCount(2);
});
