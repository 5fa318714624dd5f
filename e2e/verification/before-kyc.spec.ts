import { routingURL } from '@app/services/routing-navigation.modal';
import { button, expect, test } from '../fixture';

const STEPS = `/${routingURL.PgOverviewStepsPage}`;

test('a business chooses its legal form, and gets the form for its documents', async ({ page, signIn, platform, look }) => {
  await signIn('start', `${STEPS}?fromPage=zoltraPayments`);
  await button(page, 'Continue').click();
  await expect(page.getByText('kindly select your business type')).toBeVisible();
  await page.getByRole('radio', { name: 'Partnership' }).click();
  const directors = page.getByRole('textbox', { name: 'How many directors or partners?' });
  // A partnership has at most six.
  await directors.fill('9 people');
  await expect(directors).toHaveValue('6');
  await look('kind-of-business', 'whole');
  platform.dev.failNext('PATCH NET/legal-entity-type', 'Please try later');
  await button(page, 'Continue').click();
  await expect(page.getByText('Please try later')).toBeVisible();
  await button(page, 'Continue').click();
  await expect(page.locator('ion-modal').getByText('0 of 3')).toBeVisible();
  expect(platform.dev.account('start').profile?.legal_type).toBe('partnership');
});

test('the document form opens over the credit page, but not for users who come from the profile editor', async ({ page, signIn }) => {
  await signIn('start', `${STEPS}?isPG=true`);
  await page.getByRole('radio', { name: 'Proprietorship' }).click();
  await button(page, 'Continue').click();
  await expect(page.locator('ion-modal').getByText('0 of 3')).toBeVisible();
  await expect(page).toHaveURL(new RegExp(routingURL.PgLandingPage));
  await page.goto(`${STEPS}?fromPage=editProfile`);
  await page.getByRole('radio', { name: 'Proprietorship' }).click();
  await button(page, 'Continue').click();
  await expect(page).toHaveURL(new RegExp(`${routingURL.EditProfilePage}/\\w+/\\w+`));
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('the page about who should apply for KYC is remembered as read', async ({ page, signIn, platform, look }) => {
  await signIn('start', '/notifications');
  platform.dev.failNext('GET HOST/paymentGuaranteePrograms');
  await page.goto(`/${routingURL.UserKycInformationPage}?isPG=true`);
  await button(page, 'Try again').click();
  await look('kyc-information');
  await page.getByRole('tab', { name: 'Somebody else does' }).click();
  await expect(page.getByText('Ask this person to log in')).toBeVisible();
  await button(page, 'Continue').click();
  await expect(page).toHaveURL(new RegExp(routingURL.MpBusinessTypePage));
  expect(await page.evaluate(() => localStorage.getItem('userKycInfoPage'))).toBe('true');

  await page.goto(`/${routingURL.KycNotesPage}`);
  await expect(page.getByText('Four steps, about ten minutes.')).toBeVisible();
  await look('kyc-notes', 'whole');
});
