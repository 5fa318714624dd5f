import type { Page } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { proofs } from '../../platform/seeds/proofs';
import { idOf } from '../../platform/world';
import { button, expect, test } from '../fixture';
import { addExportCode, agree, sendOwnerPapers } from './papers';

const PICTURE = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64');
const picture = { name: 'card.png', mimeType: 'image/png', buffer: PICTURE };
const editor = (page: Page) => page.locator('app-edit-profile');

test('the documents for the next tier wait as a draft, and go when all are there', async ({ page, signIn, platform, look }) => {
  await signIn('basic', `/${routingURL.ProfileVerificationPage}?task_key=silver`);
  const checklist = new RegExp(`${routingURL.UpgradeBenefitsPage}/silver`);
  await addExportCode(page);
  await expect(button(page, 'Submit')).toBeDisabled();
  // Leaving is asked about, saving isn't.
  await button(page, 'Back').click();
  await page.getByRole('dialog').getByRole('button', { name: 'No' }).click();
  await button(page, 'Save as draft').click();
  await expect(page).toHaveURL(checklist);

  await page.goto(`/${routingURL.ProfileVerificationPage}?task_key=silver`);
  await expect(page.getByText('1 of 3')).toBeVisible();
  await look('tier-documents');
  await sendOwnerPapers(page);
  await expect(page).toHaveURL(checklist);
  expect(platform.dev.account('basic').profile?.draft_detail).toBeNull();
});

async function openEditor(page: Page, ids: { profile?: { _id: string; organization: string } }): Promise<void> {
  await page.goto(`/${routingURL.EditProfilePage}/${ids.profile?._id}/${ids.profile?.organization}`);
}

test('a business changes its page, whose earlier change may still wait', async ({ page, signIn, platform, look }) => {
  await signIn('pending', '/notifications');
  await openEditor(page, platform.dev.account('pending'));
  const name = editor(page).locator('[formcontrolname=business_name]');
  await name.fill('Leela Spices');
  await look('editor-company', 'whole');
  await button(page, 'Save').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('alert').getByText('Please wait until your previous change request is approved')).toBeVisible();
  await expect(name).toHaveValue('Leela Spices');
  await button(page, 'Back').click();
  await page.getByRole('dialog').getByRole('button', { name: 'No' }).click();
  await expect(name).toHaveValue('Leela Spices');

  await signIn('meena', '/notifications');
  await openEditor(page, platform.dev.account('meena'));
  await page.getByRole('tab', { name: 'Photos and links' }).click();
  await look('editor-photos', 'whole');
  const link = page.getByLabel('Instagram');
  await link.fill('not a link');
  await button(page, 'Save').click();
  await expect(page.getByText('Kindly fill all mandatory fields', { exact: true })).toBeVisible();
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Add a picture').click();
  await (await chooser).setFiles(picture);
  await page.locator('app-pictures input[type=file]').setInputFiles(picture);
  await expect(page.locator('app-pictures .over')).toHaveCount(0);
  await button(page, 'Save').click();
  await expect(page.getByText('Enter valid instagram url')).toBeVisible();
  await link.fill('https://instagram.com/kaveri');
  await button(page, 'Save').click();
  await expect(page).toHaveURL(/\/kaveri-agro-exports$/);
  expect(platform.dev.account('meena').profile?.social_media_links).toContainEqual({
    name: 'Instagram',
    link: 'https://instagram.com/kaveri',
  });
});

test('who saves the details of a business takes nothing back that a colleague has changed meanwhile', async ({
  page,
  signIn,
  platform,
}) => {
  const { profile, organization } = platform.dev.account('meena');
  const change = (sent: object) =>
    platform.dev.asPartner('karthik', 'POST NET/sn-org-profile/change-requests/edit-profile', { organization: sent });
  await signIn('meena', '/notifications');
  await openEditor(page, { profile });
  const field = (name: string) => editor(page).locator(`[formcontrolname=${name}]`);
  await field('about_us').fill('Turmeric from Erode');
  // What was typed is there again after a break, and so is what others have saved in it.
  await change({ organization_address_line1: '20 Turmeric Market Road' });
  await page.reload();
  await expect(field('about_us')).toHaveValue('Turmeric from Erode');
  await expect(field('business_address_line1')).toHaveValue('20 Turmeric Market Road');
  const phone = { ...organization!.organization_phone_number, phone_number: '9000000077' };
  await change({ organization_phone_number: phone });
  await button(page, 'Save').click();
  await expect(page.getByRole('alert').getByText('A colleague has changed this meanwhile')).toBeVisible();
  await button(page, 'Save').click();
  await expect(page).toHaveURL(/\/kaveri-agro-exports$/);
  expect(profile!.about_us).toBe('Turmeric from Erode');
  const { organization_address_line1, organization_phone_number } = organization!;
  expect([organization_address_line1, organization_phone_number.phone_number]).toEqual(['20 Turmeric Market Road', '9000000077']);
});

test('the editor begins with what others see, not with what waits for the next tier', async ({ page, signIn, platform }) => {
  const { profile } = platform.dev.account('meena');
  profile!.draft_detail = { about_us: 'We mill turmeric', payment_terms: 'Prepaid' };
  await signIn('meena', '/notifications');
  await openEditor(page, { profile });
  await expect(editor(page).locator('[formcontrolname=about_us]')).toHaveValue(profile!.about_us!);
  // Nothing was typed, so nobody is asked.
  await page.getByRole('tab', { name: 'Documents' }).click();
  await expect(page.getByText('You don’t need to do anything now.')).toBeVisible();
  await expect(button(page, 'Submit documents')).toHaveCount(0);
  await button(page, 'Back').click();
  await expect(editor(page)).toHaveCount(0);
});

test('what was typed into the editor survives a reload, and a country without postal codes needs none', async ({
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

test('the editor names a refused document, and sends the one that takes its place', async ({ page, signIn, platform, look }) => {
  await signIn('kyc-rejected', '/notifications');
  await openEditor(page, platform.dev.account('kyc-rejected'));
  await page.getByRole('tab', { name: 'Documents' }).click();
  await expect(page.getByText('The picture is blurred.')).toBeVisible();
  await look('editor-documents');
  await expect(button(page, 'Submit documents')).toBeDisabled();
  await button(page, 'Replace: Personal tax number').click();
  await agree(page);
  await page.locator('app-kyc-verification-aadhar-docu-upload input[type=file]').setInputFiles(picture);
  await button(page, 'Upload').click();
  await expect(page.getByText('The picture is blurred.')).toHaveCount(0);
  // A colleague has handed in another certificate meanwhile, which no older one replaces.
  const { organization } = platform.dev.account('kyc-rejected').profile!;
  const certificate = proofs(platform.world).find(p => p.organization === organization && p.type === 'trade_proof')!;
  certificate.media = [{ file: idOf('file', 1), type: 'image', visibility: 'Public' }];
  await button(page, 'Submit documents').click();
  for (const answer of ['Canara Coastal Bank', 'Erode']) {
    await page.getByRole('radio', { name: answer }).click();
    await button(page, 'Send answer').click();
  }
  await expect(page).toHaveURL(new RegExp(`/${routingURL.ProfileDetailPage}/`));
  expect(proofs(platform.world).get(certificate._id)).toMatchObject({ review: 'Accepted', media: certificate.media });
});

test('a lost network leaves no upload of a document behind on the home', async ({ page, context, signIn, platform }) => {
  await signIn('kyc-rejected', '/notifications');
  await openEditor(page, platform.dev.account('kyc-rejected'));
  await page.getByRole('tab', { name: 'Documents' }).click();
  await button(page, 'Replace: Personal tax number').click();
  await agree(page);
  await page.locator('app-kyc-verification-aadhar-docu-upload input[type=file]').setInputFiles(picture);
  await context.setOffline(true);
  await expect(page).toHaveURL('/no-internet');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await context.setOffline(false);
  await expect(page).toHaveURL('/tabs/home');
});

test('nobody is asked about leaving any more once the save that they did not wait for is through', async ({ page, signIn, platform }) => {
  await signIn('meena', '/notifications');
  await openEditor(page, platform.dev.account('meena'));
  await editor(page).locator('[formcontrolname=about_us]').fill('We mill turmeric');
  const answer = platform.dev.hold('POST NET/sn-org-profile/change-requests/edit-profile');
  await button(page, 'Save').click();
  await button(page, 'Back').click();
  await expect(page.getByRole('dialog')).toBeVisible();
  answer();
  await expect(page).toHaveURL(/\/kaveri-agro-exports$/);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a verified business reads what another name means, and a colleague has it checked', async ({ page, signIn, platform, look }) => {
  const { profile } = platform.dev.account('meena');
  const mark = page.getByText('Business verified', { exact: true });
  await signIn('meena', '/notifications');
  await openEditor(page, { profile });
  const name = editor(page).locator('[formcontrolname=business_name]');
  await name.fill('Kaveri Foods');
  await button(page, 'Save').click();
  const question = page.getByRole('dialog');
  await expect(question).toContainText('Your documents were checked for Kaveri Agro Exports');
  await look('new-name');
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(question).toHaveCount(0);
  await expect(name).toHaveValue('Kaveri Foods');
  expect(profile!.business_name).toBe('Kaveri Agro Exports');
  await button(page, 'Save').click();
  await question.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('heading', { name: 'Kaveri Foods' })).toBeVisible();
  await expect(mark).toHaveCount(0);

  await signIn('karthik', `/${routingURL.ProfileDetailPage}/${profile!._id}`);
  await button(page, 'Have your details checked').click();
  await button(page, 'Replace: Import and export code').click();
  await page.locator('app-verification-document input[type=file]').setInputFiles(picture);
  await expect(page.locator('app-pictures .over')).toHaveCount(0);
  await button(page, 'Add this document').click();
  await button(page, 'Submit documents').click();
  await expect(page.getByRole('heading', { name: 'Kaveri Foods' })).toBeVisible();
  platform.dev.clock({ by: 20 });
  await signIn('omar', `/${routingURL.ProfileDetailPage}/${profile!._id}`);
  await expect(mark).toBeVisible();
});
