import type { Page } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { expect, test } from '../fixture';
import { addExportCode, addIdentityDocuments, answerBureau, submitIdentityDocuments } from '../verification/documents';
import { PICTURE } from '../picture';

const CHECKLIST = `/${routingURL.UpgradeBenefitsPage}/silver`;
const tap = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();
async function pick(page: Page, field: string | RegExp, ...choices: string[]): Promise<void> {
  await tap(page, field);
  for (const choice of choices) await page.getByRole('option', { name: choice, exact: true }).click();
}
async function choosePicture(page: Page, button: string): Promise<void> {
  const chooser = page.waitForEvent('filechooser');
  await tap(page, button);
  await (await chooser).setFiles(PICTURE);
}

test('a Basic business fills in all forms and becomes Silver', async ({ page, signIn, platform, look }) => {
  test.slow();
  page.setDefaultTimeout(10_000);
  await signIn('basic', '/profile-views');
  await tap(page, 'Become Silver');
  await expect(page).toHaveURL(CHECKLIST);
  await expect(page.getByText('20%')).toBeVisible();
  await look('upgrade-checklist', 'whole');
  await tap(page, 'Become Silver');
  await expect(page.getByText('Please fill all the forms')).toBeVisible();

  await tap(page, /^Business details/);
  await expect(page.getByLabel('Business name')).toHaveValue(/./);
  await look('upgrade-details', 'whole');
  await tap(page, 'Submit');
  await expect(page.getByText('Please enter about business')).toBeVisible();
  await look('upgrade-details-missing', 'whole');
  await page.getByLabel('About the business').fill('Cashew kernels since 2004');
  await page.getByLabel('Year of establishment').fill('2004');
  await page.getByLabel('Address', { exact: true }).fill('12 Mill Road');
  await pick(page, /^State/, 'Kerala');
  await pick(page, /^City/, 'Kochi');
  await page.getByLabel('Postal code').fill('682001');
  await page.getByLabel('Payment terms').fill('30% in advance');
  await pick(page, /^Languages spoken/, 'English', 'Hindi');
  await look('upgrade-languages');
  await tap(page, 'Apply');
  await pick(page, /^Payment modes/, 'Letter of credit', 'Bank transfer');
  await look('upgrade-payment-modes');
  await tap(page, 'Apply');
  await pick(page, /^Annual sales/, 'USD 1 to 5 million');
  const sent = page.waitForRequest(/change-requests\/silver-profile/);
  await tap(page, 'Submit');
  expect((await sent).postDataJSON()).toMatchObject({ profile: { business_started_year: 2004 } });

  await expect(page).toHaveURL(CHECKLIST);
  await tap(page, /^Photos and links/);
  await look('upgrade-photos-empty', 'whole');
  await choosePicture(page, 'Add a picture');
  await choosePicture(page, 'Add a photo');
  await look('upgrade-photos', 'whole');
  await tap(page, 'Submit');
  await expect(page).toHaveURL(CHECKLIST);
  await expect(page.getByText('100%').first()).toBeVisible();
  await tap(page, /^Documents/);
  await addExportCode(page);
  await submitIdentityDocuments(page);
  await expect(page.getByRole('button', { name: 'Documents 3 of 3 submitted' })).toBeVisible();

  await tap(page, 'Become Silver');
  await expect(page.getByText('Kindly accept terms')).toBeVisible();
  await page.getByRole('checkbox').check();
  platform.dev.failNext('POST ACC/tasks/:key', 'Closed for repairs');
  await tap(page, 'Become Silver');
  await expect(page.getByText('Closed for repairs').first()).toBeVisible();
  // The application arrives, but the response is lost.
  await page.route(
    /\/tasks\//,
    async route => {
      await route.fetch();
      await route.abort('connectionreset');
    },
    { times: 1 },
  );
  await tap(page, 'Become Silver');
  await expect(page.getByText('Your application has arrived')).toBeVisible();
  await look('upgrade-sent');
  await tap(page, 'Back to home');
  await expect(page).toHaveURL('/tabs/home');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.goto(CHECKLIST);
  await expect(page.getByText('We are checking your application').first()).toBeVisible();
  await look('upgrade-in-check');
  await page.goto(`/business/${platform.dev.account('basic').profile!._id}`);
  await expect(page.getByRole('button', { name: 'We are checking your application' })).toBeVisible();
  platform.dev.clock({ by: 21 });
  await page.goto('/tabs/home');
  await expect(page.locator('app-tier').first()).toHaveText('Silver');
  await page.goto(CHECKLIST);
  await expect(page.locator('app-status').getByText('Your business is Silver')).toBeVisible();
  await look('upgrade-reached');
});

test('a new business verifies its identity on the way to Silver, and returns to the checklist', async ({ page, signIn }) => {
  await signIn('start');
  await tap(page, 'Become Silver');
  await page.getByRole('radio', { name: 'Proprietorship' }).click();
  await tap(page, 'Continue');
  await page.locator('ion-modal').getByRole('button', { name: 'Continue' }).click();
  await page.locator('app-act').getByRole('button', { name: 'Continue' }).click();
  await tap(page, 'Verify now');
  await addExportCode(page);
  await addIdentityDocuments(page);
  await page.getByRole('checkbox').check();
  await tap(page, 'Submit documents');
  await answerBureau(page);
  await expect(page).toHaveURL(CHECKLIST);
  await expect(page.getByRole('button', { name: 'Documents 3 of 3 submitted' })).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('a business that chooses its legal form returns to the checklist for Silver', async ({ page, signIn }) => {
  await signIn('jonas', CHECKLIST);
  await tap(page, /^Documents/);
  await page.getByRole('radio', { name: 'Sole trader' }).click();
  await tap(page, 'Continue');
  await expect(page).toHaveURL(CHECKLIST);
  await expect(page.getByText('0 of 2 submitted')).toBeVisible();
});

test('importer or exporter can be chosen even if the list of these roles does not load', async ({ page, signIn, platform }) => {
  platform.dev.failNext('GET ACC/global/master-lists/:key');
  await signIn('meena', `/${routingURL.CreateBusinessFormPage}`);
  await expect(page.getByRole('radio', { name: 'Exporter' })).toBeChecked();
});
