import type { Page } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { expect, loseResponse, openPartnerPage, tap, test } from '../fixture';

const row = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name, visible: true });
const SELFIE = 'A photo of yourself';
const STATEMENT = 'Bank statement of the last six months';

test('a business signs both documents for its lender, and replaces one that was sent back', async ({
  page,
  signIn,
  platform,
  clock,
  look,
}) => {
  platform.dev.set('lender-paper', '4001', { status: 'REJECTED' });
  await signIn('docs', `/${routingURL.HomePage}`);
  await page.getByRole('button', { name: 'See what to sign' }).click();
  await expect(row(page, SELFIE)).toContainText('Sent back');
  await expect(row(page, SELFIE)).toContainText('Unreadable');
  await look('lender-papers', 'whole');
  const send = page.getByRole('button', { name: 'Send to the lender' }).filter({ visible: true });
  await expect(send).toBeDisabled();

  // The user signs on the partner's page, which returns to the app. The page's first request for the document fails.
  await page.context().route('**/partner/signatures/*', route => route.abort('connectionreset'), { times: 1 });
  const agreement = page.getByRole('button', { name: 'Sign: Loan agreement' });
  const partner = await openPartnerPage(agreement);
  await partner.getByRole('button', { name: 'Try again' }).click();
  await partner.getByRole('button', { name: 'Cancel' }).click();
  await expect(row(page, 'Loan agreement')).toContainText('Cancelled by the user');
  // The user needn't sign again even though the app's report of the signature is lost.
  await page.route('**/create-loan-additional-info', route => route.abort('connectionreset'));
  await tap(await openPartnerPage(agreement), 'Sign');
  await expect(row(page, 'Loan agreement')).toContainText('Submitted');
  await tap(await openPartnerPage(page.getByRole('button', { name: 'Sign: Direct debit' })), 'Sign');
  await expect(row(page, SELFIE)).toBeVisible();
  await clock.pass(11);
  await expect(row(page, 'Loan agreement')).toContainText('Accepted');
  await expect(row(page, 'Direct debit')).toContainText('Accepted');

  // The selfie can only follow the statement.
  await expect(page.getByRole('button', { name: `Submit: ${SELFIE}` })).toBeDisabled();
  await page.getByRole('button', { name: `Submit: ${STATEMENT}` }).click();
  const papers = page.frameLocator('iframe');
  const file = { name: 'paper.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };
  await papers.getByLabel(STATEMENT).setInputFiles(file);
  await expect(papers.getByText('Submitted')).toHaveCount(1);
  await papers.getByLabel(SELFIE).setInputFiles(file);
  await expect(papers.getByText('Submitted')).toHaveCount(2);
  await look('lender-papers-frame');
  await papers.getByRole('button', { name: 'Back to the app' }).click();
  await expect(row(page, SELFIE)).toContainText('Submitted');
  await expect(page.getByText('Now send it to your lender')).toBeVisible();

  // The lender gets the documents, but the response is lost.
  await loseResponse(page, '**/recollect-tasks-submit');
  await send.click();
  await look('lender-papers-send');
  await page.getByRole('dialog').getByRole('button', { name: 'Send to the lender' }).click();
  await expect(page.getByText('Documents submitted successfully')).toBeVisible();
  await expect(page).toHaveURL(new RegExp(routingURL.HomePage));
  // The home now shows another next step.
  await expect(page.getByRole('heading', { name: 'Connection request' })).toBeVisible();
});

for (const [what, account, at, sees, button] of [
  ['cannot sign', 'pg-colleague', routingURL.LoanDocumentCompleteList, 'The person who signs for your business does this next', /^Sign/],
  ['cannot ask for a loan', 'karthik', `${routingURL.LoanCalculatorDashboardPage}/401`, 'can ask for a loan', /^Ask for/],
  ['gets no loan offers', 'karthik', routingURL.ZgLoanDashboardPage, 'can ask for a loan', /shipment/],
  ['cannot open a loan', 'arun', `${routingURL.LoanDetailPage}?isDomestic=true&loanId=3107`, 'can see and repay this loan', /^Repay/],
] as const)
  test(`a colleague ${what}, and reads who can`, async ({ page, signIn, look }) => {
    await signIn(account, `/${at}`);
    await expect(page.getByText(sees)).toBeVisible();
    await expect(page.getByRole('button', { name: button })).toHaveCount(0);
    await look(`colleague-${what.replaceAll(' ', '-')}`);
  });

test('whoever is signed in signs for a business without a primary user', async ({ page, signIn, platform }) => {
  platform.dev.account('docs').profile!.kycRequestedBy = undefined;
  await signIn('docs', `/${routingURL.HomePage}`);
  await page.getByRole('button', { name: 'See what to sign' }).click();
  await tap(await openPartnerPage(page.getByRole('button', { name: 'Sign: Loan agreement' })), 'Sign');
  await expect(row(page, 'Loan agreement')).toContainText('Submitted');
});

test('Back leaves the lender’s documents in one step, however often the partner’s page was open', async ({ page, phone, signIn }) => {
  await signIn('docs', `/${routingURL.HomePage}`);
  await page.getByRole('button', { name: 'See what to sign' }).click();
  const sign = page.getByRole('button', { name: 'Sign: Loan agreement' });
  const partner = await openPartnerPage(sign);
  await expect(partner.getByRole('button', { name: 'Cancel' })).toBeVisible();
  // A user who leaves the partner's page without signing returns to the documents.
  await (phone ? partner.close() : page.goBack());
  for (let times = 0; times < 2; times++) {
    const returned = page.waitForURL(/digio/);
    await tap(await openPartnerPage(sign), 'Cancel');
    await returned;
    await page.waitForURL(/documents/);
    await expect(row(page, 'Loan agreement')).toContainText('Cancelled by the user');
  }
  await page.goBack();
  await expect(page).toHaveURL(`/${routingURL.HomePage}`);
  await expect(page.getByRole('heading', { name: 'Sign for your credit line' })).toBeVisible();
});
