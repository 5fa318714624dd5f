import type { Page } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { button, expect, test } from '../fixture';
import { PICTURE } from '../picture';
import { giveConsent } from '../verification/documents';

const editor = (page: Page) => page.locator('app-edit-profile');

async function openEditor(page: Page, ids: { profile?: { _id: string; organization: string } }): Promise<void> {
  await page.goto(`/${routingURL.EditProfilePage}/${ids.profile?._id}/${ids.profile?.organization}`);
}

test('a business can edit its page, unless an earlier change waits for approval', async ({ page, signIn, platform, look }) => {
  await signIn('pending', '/notifications');
  await openEditor(page, platform.dev.account('pending'));
  const name = editor(page).locator('[formcontrolname=business_name]');
  await name.fill('Leela Spices');
  await look('editor-company', 'whole');
  await button(page, 'Save').click();
  await expect(page.getByRole('alert').getByText('Please wait until your previous change request is approved')).toBeVisible();
  // The editor keeps the change after the user has left.
  await button(page, 'Back').click();
  await expect(editor(page)).toHaveCount(0);
  await openEditor(page, platform.dev.account('pending'));
  await expect(name).toHaveValue('Leela Spices');

  await signIn('meena', '/notifications');
  await openEditor(page, platform.dev.account('meena'));
  await page.getByRole('tab', { name: 'Photos and links' }).click();
  await look('editor-photos', 'whole');
  // A link alone needs neither a logo nor photos.
  const link = page.getByLabel('Instagram');
  await link.fill('not a link');
  await button(page, 'Save').click();
  await expect(page.getByText('Enter valid instagram url')).toBeVisible();
  await link.fill('https://instagram.com/kaveri');
  const sent = page.waitForRequest(/change-requests/);
  await button(page, 'Save').click();
  expect(Object.keys((await sent).postDataJSON())).toEqual(['profile']);
  await expect(page).toHaveURL(/\/kaveri-agro-exports$/);
  expect(platform.dev.account('meena').profile?.social_media_links).toContainEqual({
    name: 'Instagram',
    link: 'https://instagram.com/kaveri',
  });
});

test('the profile editor starts with the public data, not with the draft for the next tier', async ({ page, signIn, platform }) => {
  const { profile } = platform.dev.account('meena');
  profile!.draft_detail = { about_us: 'We mill turmeric', payment_terms: 'Prepaid' };
  await signIn('meena', '/notifications');
  await openEditor(page, { profile });
  await expect(editor(page).locator('[formcontrolname=about_us]')).toHaveValue(profile!.about_us!);
  // Nothing was changed, so saving sends nothing, and leaving needs no confirmation.
  platform.dev.failNext('POST NET/sn-org-profile/change-requests/:kind');
  await button(page, 'Save').click();
  await expect(editor(page)).toHaveCount(0);
  await openEditor(page, { profile });
  await page.getByRole('tab', { name: 'Documents' }).click();
  await expect(page.getByText('You don’t need to do anything now.')).toBeVisible();
  await expect(button(page, 'Submit documents')).toHaveCount(0);
  await button(page, 'Back').click();
  await expect(editor(page)).toHaveCount(0);
});

test('changes in the profile editor survive a reload, and a country without postal codes needs none', async ({
  page,
  signIn,
  platform,
}) => {
  await signIn('omar', '/notifications');
  await openEditor(page, platform.dev.account('omar'));
  const about = editor(page).locator('[formcontrolname=about_us]');
  await about.fill('We mill turmeric');
  await page.getByRole('tab', { name: 'Photos and links' }).click();
  await page.getByLabel('Website').fill('omar.test');
  await page.reload();
  await expect(about).toHaveValue('We mill turmeric');
  await expect(page.getByText('This is what you wrote last time.')).toBeVisible();
  await page.getByRole('tab', { name: 'Photos and links' }).click();
  await expect(page.getByLabel('Website')).toHaveValue('omar.test');
  await button(page, 'Start again').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Start again' }).click();
  await expect(page.getByLabel('Website')).toHaveValue('');
  await page.getByRole('tab', { name: 'Business details' }).click();
  await expect(about).toHaveValue('We mill turmeric');
  await button(page, 'Save').click();
  await expect(editor(page)).toHaveCount(0);
  expect(platform.dev.account('omar').profile?.about_us).toBe('We mill turmeric');
});

test('another country clears the old address, and choosing the legal form leads back to the documents', async ({
  page,
  signIn,
  platform,
}) => {
  await signIn('jonas', '/notifications');
  await openEditor(page, platform.dev.account('jonas'));
  const code = editor(page).getByLabel('Postal code');
  await expect(code).not.toHaveValue('');
  await button(page, 'Country').click();
  await page.locator('app-country-list').getByText('Malaysia').click();
  await expect(code).toHaveValue('');

  await page.getByRole('tab', { name: 'Documents' }).click();
  await button(page, 'Choose').click();
  await page.getByRole('radio', { name: 'Sole trader' }).click();
  await button(page, 'Continue').click();
  await expect(page.getByRole('tab', { name: 'Documents' })).toHaveAttribute('aria-selected', 'true');
  await expect(editor(page)).toContainText('Sole trader');
});

test('the profile editor shows a rejected document, and submits its replacement', async ({ page, signIn, platform, look }) => {
  await signIn('kyc-rejected', '/notifications');
  await openEditor(page, platform.dev.account('kyc-rejected'));
  await page.getByRole('tab', { name: 'Documents' }).click();
  await expect(page.getByText('The picture is blurred.')).toBeVisible();
  await look('editor-documents');
  await expect(button(page, 'Submit documents')).toBeDisabled();
  await button(page, 'Replace: Personal tax number').click();
  await giveConsent(page);
  await page.locator('app-kyc-verification-aadhar-docu-upload input[type=file]').setInputFiles(PICTURE);
  await button(page, 'Upload').click();
  await expect(page.getByText('The picture is blurred.')).toHaveCount(0);
  await button(page, 'Submit documents').click();
  for (const answer of ['Canara Coastal Bank', 'Erode']) {
    await page.getByRole('radio', { name: answer }).click();
    await button(page, 'Send answer').click();
  }
  await expect(page).toHaveURL(new RegExp(`/${routingURL.ProfileDetailPage}/`));
});

test('a lost network does not close the upload of a document', async ({ page, context, signIn, platform }) => {
  await signIn('kyc-rejected', '/notifications');
  await openEditor(page, platform.dev.account('kyc-rejected'));
  await page.getByRole('tab', { name: 'Documents' }).click();
  await button(page, 'Replace: Personal tax number').click();
  await giveConsent(page);
  await page.locator('app-kyc-verification-aadhar-docu-upload input[type=file]').setInputFiles(PICTURE);
  await context.setOffline(true);
  await expect(page.getByText('You are offline')).toBeVisible();
  await context.setOffline(false);
  await expect(page.getByText('You are offline')).toHaveCount(0);
  await expect(button(page, 'Upload')).toBeVisible();
});

test('the question whether to leave closes by itself once the changes are saved', async ({ page, signIn, platform }) => {
  await signIn('meena', '/notifications');
  await openEditor(page, platform.dev.account('meena'));
  await editor(page).locator('[formcontrolname=about_us]').fill('We mill turmeric');
  const releaseChange = platform.dev.hold('POST NET/sn-org-profile/change-requests/edit-profile');
  await button(page, 'Save').click();
  await button(page, 'Back').click();
  await expect(page.getByRole('dialog')).toBeVisible();
  releaseChange();
  await expect(page).toHaveURL(/\/kaveri-agro-exports$/);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});
