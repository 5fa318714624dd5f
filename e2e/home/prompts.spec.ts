import type { Page } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { expect, watchResponse, test } from '../fixture';
import { nextStep } from './home';

const HOME = `/${routingURL.HomePage}`;
const tapTab = (page: Page, name: string) => page.locator('app-tab-bar:visible').getByRole('button', { name }).click();
/** Opens another tab and returns, which enters the same home page again. */
async function revisitHome(page: Page): Promise<void> {
  await tapTab(page, 'Feed');
  await expect(page).toHaveURL(/feed/);
  await tapTab(page, 'Home');
  await expect(page).toHaveURL(HOME);
}

test('the home asks for rejected KYC documents on each visit, and pauses for a day once the user has opened the form', async ({
  page,
  signIn,
  clock,
  look,
}) => {
  const dialog = page.getByRole('dialog').filter({ hasText: 'Send your documents again' });
  await signIn('kyc-rejected', HOME);
  await expect(dialog).toBeVisible();
  await look('home-kyc-refused');
  await dialog.getByRole('button', { name: 'Close' }).click();
  await revisitHome(page);
  await dialog.getByRole('button', { name: 'Complete the process' }).click();
  await page.locator('app-payment-guarantee-form').getByRole('button', { name: 'Close' }).click();
  await revisitHome(page);
  await clock.pass(5);
  await expect(dialog).toBeHidden();
  await clock.sleep(24 * 3600);
  await revisitHome(page);
  await expect(dialog).toBeVisible();
});

test('the home shows a rejected bank statement until another one is sent', async ({ page, context, signIn, look }) => {
  await signIn('bank-rejected', HOME);
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await look('home-statement-refused');
  const step = nextStep(page).filter({ hasText: 'Send your bank statement again' });
  await step.getByRole('button').click();
  await page.getByRole('button', { name: 'Send another statement' }).click();
  const bank = context.waitForEvent('page');
  await page.getByRole('button', { name: 'Upload a file' }).click();
  await (await bank).getByRole('button', { name: 'Send the statement' }).click();
  await page.getByRole('button', { name: 'Submit' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(step).toBeHidden();
});

test('the credit bureau’s questions open once a day until they are answered', async ({ page, signIn, clock }) => {
  await signIn('bureau', HOME);
  const close = page.getByRole('button', { name: 'Close' });
  await expect(page.getByRole('heading', { name: 'Which of these banks' })).toBeVisible();
  await close.click();
  await revisitHome(page);
  await clock.pass(5);
  await expect(close).toHaveCount(0);
  await page.reload();
  await clock.pass(5);
  await expect(close).toHaveCount(0);
  await clock.sleep(24 * 3600);
  await revisitHome(page);
  for (const answer of ['Canara Coastal Bank', 'Erode']) {
    await page.getByRole('radio', { name: answer }).click();
    await page.getByRole('button', { name: 'Send answer' }).click();
  }
  await expect(page.getByText('Updated Successfully')).toBeVisible();
  await revisitHome(page);
  await clock.pass(5);
  await expect(close).toHaveCount(0);
});

test('a business abroad is told on the home that its KYC is missing', async ({ page, signIn, look }) => {
  await signIn('my-new', HOME);
  const step = nextStep(page).filter({ hasText: 'Complete your KYC' });
  await expect(step).toBeVisible();
  await look('home-kyc-missing');
  await step.getByRole('button').click();
  await expect(page).toHaveURL(new RegExp(routingURL.UserKycInformationPage));
});

test('a dialog whose data arrives after the user has left the home opens on the next visit', async ({ page, signIn, platform }) => {
  await signIn('kyc-rejected', '/notifications');
  const releaseProfile = platform.dev.hold('GET NET/sn-org-profile/:id', { times: 2 });
  const late = watchResponse(page, '/network/sn-org-profile/');
  await page.goto(HOME);
  await tapTab(page, 'Feed');
  await expect(page).toHaveURL(/feed/);
  releaseProfile();
  await late.settled();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await tapTab(page, 'Home');
  await expect(page.getByRole('dialog')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(1);
});

test('the home asks only once to acknowledge paid invoices, and only once to accept new terms', async ({ page, signIn, clock, look }) => {
  await signIn('ack', HOME);
  const dialog = page.getByRole('dialog');
  await expect(dialog).toContainText('Paid invoices to acknowledge');
  await look('home-acknowledge');
  await dialog.getByRole('button', { name: 'Acknowledge' }).click();
  await expect(page.getByText('Submitted Successfully')).toBeVisible();
  await page.reload();
  await expect(page.locator('app-home-v1')).toBeVisible();
  await clock.pass(5);
  await expect(dialog).toHaveCount(0);

  await signIn('terms', HOME);
  await expect(dialog).toContainText('terms');
  await dialog.getByRole('checkbox').check();
  await dialog.getByRole('button', { name: 'Accept' }).click();
  await expect(dialog).toHaveCount(0);
  await revisitHome(page);
  await clock.pass(5);
  await expect(dialog).toHaveCount(0);
});
