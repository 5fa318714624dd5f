import { routingURL } from '@app/services/routing-navigation.modal';
import { creditLineOf, newSignature } from '../../platform/credit/credit-lines';
import { button, expect, holdRequests, loseResponse, openPartnerPage, pressBack, test } from '../fixture';

const LANDING = `/${routingURL.PgLandingPage}`;
const ACTIVATE = `/${routingURL.PgDocumentENachBenefitsPage}`;

test('a business gets a credit line: bank statement, application, agreement, direct debit', async ({
  page,
  context,
  phone,
  signIn,
  platform,
  clock,
  look,
}) => {
  test.slow();
  await signIn('pg-new', LANDING);
  await button(page, 'Add statement').click();
  const bank = context.waitForEvent('page');
  await page.getByRole('button', { name: 'Through net banking' }).click();
  await (await bank).getByRole('button', { name: 'Send the statement' }).click();
  await button(page, 'Next').click();
  await button(page, 'Continue').click();

  // The response to the application is lost. The retry must not apply a second time.
  await loseResponse(page, '**/vemo-pg-program-approve');
  await look('credit-apply', 'whole');
  await button(page, 'Send the application').click();
  await look('credit-sent');
  await button(page, 'See where it stands').click();
  await expect(page.getByRole('listitem').filter({ hasText: 'The lender checks your business' })).toHaveAttribute('aria-current', 'step');
  await look('credit-processing');

  // By now the lender has read the statement.
  platform.dev.clock({ by: 10 });
  const line = creditLineOf(platform.dev.account('pg-new').organization!._id)!;
  const granted = { pgStatus: 'APPROVED', transactionStatus: 'APPROVED', limit: 500000 };
  const papers = {
    agreement: { ...newSignature('DID'), status: 'REQUESTED' },
    mandate: { ...newSignature('ENA'), status: 'PARTIAL', amount: 500000 },
  };
  platform.dev.set('credit-line', line._id, { ...granted, ...papers });

  await page.goto(LANDING);
  await expect(page.getByRole('heading', { name: 'Sign the loan agreement' })).toBeVisible();
  await look('credit-sign');
  const sign = button(page, 'Sign the agreement');
  await button(await openPartnerPage(sign), 'Cancel').click();
  // After “Cancel”, or after leaving the partner's page, the user can sign again at once.
  const partner = await openPartnerPage(sign);
  await expect(button(partner, 'Cancel')).toBeVisible();
  await (phone ? partner.close() : page.goBack());
  // The signature counts even if the app's first request to report it fails.
  await page.route('**/create-loan-additional-info', route => route.abort('connectionreset'), { times: 1 });
  await button(await openPartnerPage(sign), 'Sign').click();
  if (!phone) await expect(page).toHaveURL(/digio_doc_id/);
  const missingSignature = page.getByText('One signature is missing');
  await expect(async () => {
    await clock.pass(5);
    await expect(missingSignature).toBeVisible({ timeout: 1000 });
  }).toPass();
  // The reload reports the same signature again, which must not block anything.
  await page.reload();
  await expect(missingSignature).toBeVisible();
  await button(await openPartnerPage(button(page, 'Sign the direct debit')), 'Sign').click();
  // On a slow phone the signature has arrived before the page is back, so either text may show.
  await expect(page.getByText(/Your signature is being confirmed|You can still borrow/).first()).toBeVisible();
  await clock.pass(10);
  await expect(page).toHaveURL(new RegExp(routingURL.ZgLoanDashboardPage));
});

test('a user who has signed only the direct debit sees their loans, and can still sign the agreement from there', async ({
  page,
  signIn,
  platform,
}) => {
  const line = creditLineOf(platform.dev.account('pg-sign').organization!._id)!;
  platform.dev.set('credit-line', line._id, { limit: 500000, mandate: { ...line.mandate!, status: 'REGISTER_SUCCESS' } });
  await signIn('pg-sign', ACTIVATE);
  await page.locator('.zg-tour').getByRole('button', { name: 'Close' }).click();
  await button(page, 'See where it stands').click();
  await expect(page.getByRole('button', { name: 'Sign: Loan agreement' })).toBeVisible();
});

test('an expired signing link is renewed, a missing one is explained, and a colleague cannot sign', async ({ page, signIn }) => {
  for (const [sign, title] of [
    ['Sign the agreement', 'Loan agreement'],
    ['Sign the direct debit', 'Direct debit for your repayments'],
  ]) {
    await signIn('pg-expired', ACTIVATE);
    const partner = await openPartnerPage(button(page, sign));
    await expect(partner.getByText(title, { exact: true })).toBeVisible();
    await expect(button(partner, 'Sign')).toBeVisible();
  }

  await signIn('pg-unsent', ACTIVATE);
  await button(page, 'Sign the agreement').click();
  await expect(page.getByRole('dialog')).toContainText('Zoltra');

  await signIn('pg-colleague', ACTIVATE);
  await expect(page).toHaveURL(new RegExp(routingURL.PgProcessingYourApplicationPage));
  await expect(button(page, 'Sign')).toHaveCount(0);
});

test('the partner’s signing page uses the language of the app', { tag: '@phone' }, async ({ page, signIn }) => {
  await signIn('pg-sign', '/menu');
  await page.evaluate(() => localStorage.setItem('languageCode', 'ms'));
  await page.goto(ACTIVATE);
  const partner = await openPartnerPage(button(page, 'Tandatangani perjanjian'));
  await expect(partner.getByText('Perjanjian pinjaman', { exact: true })).toBeVisible();
  await button(partner, 'Batal').click();
  await expect(button(page, 'Tandatangani perjanjian')).toBeVisible();
});

const PROCESSING = `/${routingURL.PgProcessingYourApplicationPage}`;
for (const [account, at, sees] of [
  ['pg-pending', LANDING, 'The lender checks your business'],
  ['nocredit', LANDING, 'We can’t offer you a credit line'],
  ['my-new', LANDING, 'Apply now'],
  ['my-pending', LANDING, 'What happens next'],
  ['my-rejected', LANDING, 'Our partner can’t offer you credit for now'],
  ['kyc-rejected', `/${routingURL.PgSimpleStepsPage}`, 'Documents'],
  ['pg-new', PROCESSING, 'You have not applied yet'],
  ['kyc-rejected', PROCESSING, 'Send KYC again'],
  ['kyc-pending', PROCESSING, 'Documents received'],
  ['pg-pending', PROCESSING, 'You can sign once the lender has approved. We tell you.'],
  ['pg-sign', PROCESSING, 'Sign the agreement'],
  ['pg-pending', ACTIVATE, 'Lender is checking'],
  ['arun', PROCESSING, 'You can still borrow'],
  ['pg-colleague', `/${routingURL.PaymentGuaranteeLandingPage}`, 'See where it stands'],
  // Businesses abroad have no such credit line, only the funding partner.
  ['nurul', `/${routingURL.PaymentGuaranteeLandingPage}`, 'You can still borrow'],
  ['my-pending', `/${routingURL.PgLimitPage}`, 'What happens next'],
  ['omar', `/${routingURL.FinancialProofPage}`, 'With a licensed funding partner.'],
] as const)
  test(`${at} leads the account "${account}" to its next step`, async ({ page, signIn }) => {
    await signIn(account, at);
    await expect(page.getByText(sees).filter({ visible: true }).first()).toBeVisible();
  });

test('a credit line with documents leads to its signatures, then to its loans, even while a new application is pending', async ({
  page,
  signIn,
  platform,
}) => {
  const line = creditLineOf(platform.dev.account('pg-sign').organization!._id)!;
  Object.assign(line, { pgStatus: 'PENDING', transactionStatus: 'PENDING' });
  await signIn('pg-sign', PROCESSING);
  await expect(button(page, 'Sign the agreement')).toBeVisible();
  line.agreement!.status = 'COMPLETED';
  line.mandate!.status = 'REGISTER_SUCCESS';
  await page.goto(PROCESSING);
  await expect(page.getByRole('heading', { name: 'You can still borrow' })).toBeVisible();
});

test('Back from the next step leads to the start of the credit line, and late data does not close another page', async ({
  page,
  signIn,
}) => {
  await page.route('**/*Zoltra_credit_charges*', route => route.abort('connectionreset'), { times: 2 });
  await signIn('my-rejected', LANDING);
  const refusal = page.getByText('Our partner can’t offer you credit for now');
  await expect(refusal).toBeVisible();
  await page.goBack();
  await expect(button(page, 'Apply now')).toBeVisible();
  // Without its costs credit would look free, so the page says when they didn't load.
  await page.getByRole('alert').getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('term').filter({ hasText: 'Interest' })).toBeVisible();

  await page.goto(LANDING);
  await expect(refusal).toBeVisible();
  await page.reload();
  await button(page, 'Back').click();
  await expect(button(page, 'Apply now')).toBeVisible();

  const release = await holdRequests(page, '**/financial-meta-data?*');
  await signIn('pg-pending', LANDING);
  await button(page, 'Questions and answers').click();
  const questions = page.locator('app-upgrade-silver-faq');
  await expect(questions).toBeVisible();
  await expect(button(page, 'Questions and answers')).toBeHidden();
  release();
  await expect(questions.locator('app-questions')).toBeVisible();
  await questions.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByText('The lender checks your business').filter({ visible: true })).toBeVisible();
});

test('Back on the way to a credit line shows each earlier page once, and none that leads on again', async ({ page, signIn }) => {
  const credit = page.getByRole('button', { name: /^Trade credit/ });
  await signIn('start');
  await credit.click();
  const steps = [routingURL.PgLandingPage, routingURL.PgSimpleStepsPage, routingURL.UserKycInformationPage];
  for (const [i, name] of ['Apply now', 'Apply for a credit line', 'Continue'].entries()) {
    await expect(page).toHaveURL(new RegExp(steps[i]));
    await button(page, name).filter({ visible: true }).click();
  }
  await expect(page).toHaveURL(new RegExp(routingURL.MpBusinessTypePage));
  for (const address of [...steps.reverse(), routingURL.HomePage]) {
    await page.goBack();
    await expect(page).toHaveURL(new RegExp(address));
  }

  // The application opens as a modal over the home. No page in the back stack opens it again.
  await signIn('pg-ready', '/menu');
  await page.getByRole('button', { name: 'Home', exact: true }).click();
  await credit.click();
  await expect(button(page, 'Send the application')).toBeVisible();
  await pressBack(page);
  await expect(button(page, 'Send the application')).toHaveCount(0);
  await expect(page).toHaveURL(new RegExp(routingURL.HomePage));
  await page.goBack();
  await expect(page).toHaveURL('/menu');
});

test('a credit line in dollars shows its limit in dollars, even if the amount in use does not load', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  await signIn('meena', `/${routingURL.PgDashboardPage}`);
  const all = page.locator('app-pg-dashboard .row').filter({ hasText: 'in all' });
  await expect(all).toContainText('50,000.00');
  await expect(all).toContainText('USD');
  await look('credit-dollars');
  platform.dev.failNext('GET NET/sn-org-profile/get-pg-details/:id');
  await page.reload();
  await expect(all).toContainText('50,000.00');
});
