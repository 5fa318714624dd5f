import { routingURL } from '@app/services/routing-navigation.modal';
import { creditLineOf } from '../../platform/credit/credit-lines';
import { button, tap } from '../fixture';
import { expect, test } from '../overlays';

const PROOF = `/${routingURL.FinancialProofPage}`;

test('a bank statement is sent on the bank’s page and then submitted', async ({ page, context, signIn, platform, overlays, look }) => {
  await signIn('bank-rejected', '/notifications');
  // The user has put off the reminder on the home until tomorrow.
  await page.evaluate(() => localStorage.setItem('bank_statement_reject_popup', 'tomorrow'));
  const closed = overlays.modal('FinancialProofPage', { sourcePage: 'HomePage' });
  await expect(page.getByText('Could not be read')).toBeVisible();
  await look('proof', 'whole');
  await expect(button(page, 'Submit')).toBeDisabled();
  await button(page, 'Send another statement').click();

  const way = page.getByRole('button', { name: 'Upload a file' });
  await expect(way).toBeVisible();
  await look('proof-ways');
  platform.dev.failNext('POST WF/:realm/:user/v1/execution/service/runWithNoAuth/perfios-bank-statements-link', 'The bank is closed');
  await way.click();
  await expect(page.getByText('The bank is closed')).toBeVisible();
  // After closing the bank's page, the user can choose again.
  const first = context.waitForEvent('page');
  await way.click();
  await (await first).close();
  const second = context.waitForEvent('page');
  await page.getByRole('button', { name: 'Through net banking' }).click();
  await (await second).getByRole('button', { name: 'Send the statement' }).click();

  await expect(page.getByText('Being checked')).toBeVisible();
  await look('proof-sent');
  // Once the statement has arrived, this step can't be skipped any more.
  await expect(button(page, 'Skip')).toHaveCount(0);
  await button(page, 'Next').click();
  await button(page, 'Continue').click();
  expect(await closed).toBe(true);
  expect(await page.evaluate(() => localStorage.getItem('bank_statement_reject_popup'))).toBeNull();
});

test('if the browser blocks the bank’s page, an “Open” button opens it', async ({ page, phone, signIn }) => {
  test.skip(!!phone, 'Only browsers block a new tab.');
  await page.addInitScript(() => {
    const { open } = window;
    window.open = (...args) => (window.event?.type === 'click' ? open.call(window, ...args) : null);
  });
  await signIn('pg-new', PROOF);
  await tap(page, 'Add statement');
  await page.getByRole('button', { name: 'Upload a file' }).click();
  const opened = page.waitForEvent('popup');
  await tap(page, 'Open');
  await expect((await opened).getByRole('heading')).toHaveText('Your bank statement');
});

test('an optional bank statement can be skipped, and the credit application follows', async ({ page, signIn, platform }) => {
  // The service may send nothing instead of an empty list.
  await page.route('**/global/fetch-documents?*', route => route.fulfill({ status: 204 }));
  await signIn('pg-new', PROOF);
  await page.evaluate(() => localStorage.setItem('bankStatementMandatoryFlag', 'false'));
  await page.reload();
  platform.dev.failNext('PATCH NET/kyc-request/bank-statement-action', 'Please try later');
  await button(page, 'Skip').click();
  await expect(page.getByText('Please try later')).toBeVisible();
  await expect(button(page, 'Submit')).toHaveCount(0);
  await button(page, 'Skip').click();
  await expect(page.locator('ion-modal').getByRole('heading', { name: 'Apply for a credit line' })).toBeVisible();
  expect(platform.dev.account('pg-new').profile?.bank_statement_action).toBe('Skipped');
});

test('a user who has already applied and skips the bank statement sees their application', async ({ page, signIn, platform }) => {
  const { organization, profile } = platform.dev.account('pg-new');
  platform.dev.set('credit-line', creditLineOf(organization!._id)!._id, { pgStatus: 'PENDING' });
  await signIn('pg-new', '/notifications');
  await page.evaluate(() => localStorage.setItem('bankStatementMandatoryFlag', 'false'));
  await page.goto(`/${routingURL.PgLandingPage}`);
  await button(page, 'Skip').click();
  await expect(page.getByText('Lender is checking')).toBeVisible();
  expect(profile?.bank_statement_action).toBe('Skipped');
});

test('a user whose bank statement was accepted continues to their application', async ({ page, signIn, platform }) => {
  await signIn('pg-pending', '/notifications');
  platform.dev.failNext('GET NET/global/fetch-documents');
  await page.goto(PROOF);
  await button(page, 'Try again').click();
  await expect(page.getByText('Accepted', { exact: true })).toBeVisible();
  await expect(button(page, 'Skip')).toHaveCount(0);
  await button(page, 'Next').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  await expect(page).toHaveURL(new RegExp(routingURL.PgProcessingYourApplicationPage));
});

test('Back leaves the page of the bank statement, whichever address has opened it', async ({ page, signIn }) => {
  await signIn('divya', `/${routingURL.UploadBankStatementChooseBottomSheetPage}`);
  await button(page, 'Back').click();
  await expect(page).toHaveURL('/tabs/home');
});
