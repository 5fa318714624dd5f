import type { OwnerRecord } from '@app/records/people';
import { expect, test } from '../overlays';
import { PICTURE } from '../picture';

const BACKGROUND = '/notifications';
const photo = { media_id: 'm1', mediaURL: '/assets/icon.svg', type: 'display_picture' };
const OWNERS: OwnerRecord[] = [
  {
    owner_name: 'Meena Raman',
    owner_phone_number: { country: 'IN', ext: '+91', phone_number: '9876543210' },
    media: photo,
    description: 'Buys the crop.',
  },
  {
    owner_name: 'Arun Raman',
    owner_phone_number: { country: '', ext: '', phone_number: '' },
    media: { ...photo, media_id: 'm2' },
    description: '',
  },
];

test('owners can be added and removed, and keep their order', async ({ page, signIn, overlays, look }) => {
  await signIn('meena', BACKGROUND);
  const result = overlays.modal('CreateOwnerFormPage', { editOwnerDetail: OWNERS });
  const form = page.locator('app-create-owner-form');
  // The last one is empty, for another owner.
  await expect(form.getByLabel('Name')).toHaveCount(3);
  await look('owners', 'whole');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Please enter owner name')).toBeVisible();
  await form.getByLabel('Name').last().fill('Kavitha Raman');
  const chooser = page.waitForEvent('filechooser');
  await form.getByRole('button', { name: 'Add a picture' }).click();
  await (await chooser).setFiles(PICTURE);
  await expect(form.getByRole('button', { name: 'Change picture' })).toHaveCount(3);
  await form.getByRole('button', { name: 'Remove' }).nth(1).click();
  await form.getByRole('button', { name: 'Save' }).click();
  expect(await result).toMatchObject([OWNERS[0], { owner_name: 'Kavitha Raman', media: { type: 'display_picture' } }]);
});

test('closing the form for an owner keeps the old data, and saving returns the new', async ({ page, signIn, overlays, look }) => {
  await signIn('meena', BACKGROUND);
  const form = page.locator('app-edit-owner-form');
  let result = overlays.modal('EditOwnerFormPage', { editOwnerDetail: OWNERS[0] });
  await form.getByLabel('Name').fill('');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Enter owner name')).toBeVisible();
  await form.getByLabel('Name').fill('Meena R.');
  await form.getByRole('button', { name: 'Save' }).click();
  expect(await result).toEqual({ ...OWNERS[0], owner_name: 'Meena R.' });

  result = overlays.modal('EditOwnerFormPage', { editOwnerDetail: OWNERS[0] });
  await form.getByLabel('Name').fill('Somebody');
  await form.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  expect(await result).toEqual(OWNERS[0]);

  result = overlays.modal('OwnerDetailViewPage', { ownerDetail: OWNERS[0] });
  await expect(page.getByText('+91 9876543210')).toBeVisible();
  await look('owner');
  await page.getByRole('button', { name: 'Close' }).click();
  expect(await result).toBeUndefined();
});
