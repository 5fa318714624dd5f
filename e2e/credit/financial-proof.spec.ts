import { routingURL } from '@app/services/routing-navigation.modal';
import { creditLineOf } from '../../platform/credit/credit-lines';
import { button, tap } from '../fixture';
import { expect, test } from '../over';

const PROOF = `/${routingURL.FinancialProofPage}`;

test('a statement is sent on the bank’s page and then submitted', async ({ page, context, signIn, platform, over, look }) => {
  await signIn('bank-rejected', '/notifications');
  await page.evaluate(() => localStorage.setItem('bank_statement_reject_popup', 'tomorrow'));
  const closed = over.modal('FinancialProofPage', { sourcePage: 'HomePage' });
  await expect(page.getByText('Could not be read')).toBeVisible();
  await look('proof', 'whole');
  await expect(button(page, 'Submit')).toBeDisabled();
  await button(page, 'Send another statement').click();

  const way = page.getByRole('button', { name: 'Upload a file' });
  await expect(way).toBeVisible();
  await look('proof-ways');
  platform.dev.next('POST WF/:realm/:user/v1/execution/service/runWithNoAuth/perfios-bank-statements-link', { fail: 'The bank is closed' });
  await way.click();
  await expect(page.getByText('The bank is closed')).toBeVisible();
  // Whoever closes the bank's page can choose again.
  const first = context.waitForEvent('page');
  await way.click();
  await (await first).close();
  const second = context.waitForEvent('page');
  await page.getByRole('button', { name: 'Through net banking' }).click();
  await (await second).getByRole('button', { name: 'Send the statement' }).click();

  await expect(page.getByText('Being checked')).toBeVisible();
  await look('proof-sent');
  // What has arrived can no longer be skipped.
  await expect(button(page, 'Skip')).toHaveCount(0);
  await button(page, 'Next').click();
  await button(page, 'Continue').click();
  expect(await closed).toBe(true);
  expect(await page.evaluate(() => localStorage.getItem('bank_statement_reject_popup'))).toBeNull();
});

test('where a browser opens a tab with a tap only, a further one opens the bank’s page', async ({ page, phone, signIn }) => {
  test.skip(!!phone, 'A phone opens it by itself.');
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

test('an optional statement can be skipped, and the application follows', async ({ page, signIn, platform }) => {
  await signIn('pg-new', PROOF);
  await page.evaluate(() => localStorage.setItem('bankStatementMandatoryFlag', 'false'));
  await page.reload();
  platform.dev.next('PATCH NET/kyc-request/bank-statement-action', { fail: 'Please try later' });
  await button(page, 'Skip').click();
  await expect(page.getByText('Please try later')).toBeVisible();
  await expect(button(page, 'Submit')).toHaveCount(0);
  await button(page, 'Skip').click();
  await expect(page.locator('ion-modal').getByRole('heading', { name: 'Apply for a credit line' })).toBeVisible();
  expect(platform.dev.account('pg-new').profile?.bank_statement_action).toBe('Skipped');
});

test('who has applied without a statement and skips it isn’t asked for it again', async ({ page, signIn, platform }) => {
  const { organization, profile } = platform.dev.account('pg-new');
  platform.dev.set('credit-line', creditLineOf(organization!._id)!._id, { pgStatus: 'PENDING' });
  await signIn('pg-new', '/notifications');
  await page.evaluate(() => localStorage.setItem('bankStatementMandatoryFlag', 'false'));
  await page.goto(`/${routingURL.PgLandingPage}`);
  await button(page, 'Skip').click();
  await expect(page.getByText('Lender is checking')).toBeVisible();
  expect(profile?.bank_statement_action).toBe('Skipped');
});

test('who has applied already goes to the application', async ({ page, signIn, platform }) => {
  await signIn('pg-pending', '/notifications');
  platform.dev.next('GET NET/global/fetch-documents');
  await page.goto(PROOF);
  await button(page, 'Try again').click();
  await expect(page.getByText('Accepted', { exact: true })).toBeVisible();
  await expect(button(page, 'Skip')).toHaveCount(0);
  await button(page, 'Next').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  await expect(page).toHaveURL(new RegExp(routingURL.PgProcessingYourApplicationPage));
});

test('the page is left again by whichever of its addresses it was opened', async ({ page, signIn }) => {
  await signIn('divya', `/${routingURL.UploadBankStatementChooseBottomSheetPage}`);
  await button(page, 'Back').click();
  await expect(page).toHaveURL('/tabs/home');
});
