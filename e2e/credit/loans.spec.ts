import { routingURL } from '@app/services/routing-navigation.modal';
import { creditLineOf } from '../../platform/credit/credit-lines';
import { tradeLoans } from '../../platform/credit/trade-loans';
import { bankAccounts } from '../../platform/money/bank-accounts';
import { button, expect, leaveOut, loseResponse, test } from '../fixture';

const DASHBOARD = `/${routingURL.ZgLoanDashboardPage}`;

test('a business requests its first loan: an amount above the limit is refused, and a lost response creates no second loan', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  // The loan products don't load with the page, so the button opens a sheet that offers them.
  platform.dev.failNext('GET LOAN/loan-products', 'Not now');
  await signIn('meena', DASHBOARD);
  await look('loans-tour');
  await button(page, 'Close').click();
  await expect(page.getByText('Your first loan: up to USD 10,000')).toBeVisible();
  await button(page, 'Get money for an order').click();
  await look('loans-choose');
  await page
    .locator('ion-modal')
    .getByRole('button', { name: /Before shipment/ })
    .click();

  const amount = page.getByRole('textbox', { name: 'How much do you need?' });
  await amount.fill('10000.01');
  await expect(page.getByRole('alert')).toContainText('from USD 500.00 to USD 10,000.00');
  await expect(button(page, 'Ask for USD 10,000.01')).toBeDisabled();
  await amount.fill('7500');
  await page.getByRole('slider', { name: 'For how long?' }).fill('45');
  const whole = page.getByRole('definition').last();
  await expect(whole).toHaveText(/USD\s*7,840.00/);
  await look('loans-calculator');
  const line = creditLineOf(platform.dev.account('meena').organization!._id)!;
  platform.dev.set('credit-line', line._id, { loansLimit: { one: 5000, two: 5000, three: 5000 } });
  const ask = button(page, 'Ask for USD 7,500.00');
  await ask.click();
  await expect(page.getByRole('alert')).toHaveText('The amount is above your limit');
  platform.dev.set('credit-line', line._id, { loansLimit: { one: 10000, two: 20000, three: 30000 } });

  for (const { _id } of bankAccounts.filter(a => a.organization === line.organization)) bankAccounts.remove(_id);
  await ask.click();
  await expect(page.getByRole('alert')).toContainText('Add your bank account first');
  await look('loans-without-account');
  await button(page, 'Add bank account').click();
  const form = page.locator('app-international-add-bank-account');
  await form.getByLabel('Name of the account holder').fill('Kaveri Agro Exports');
  await form.getByLabel('Account number').fill('50200041237719');
  await form.getByLabel('Bank code').fill('CCBK0000341');
  await form.getByLabel('Bank', { exact: true }).fill('Canara Coastal Bank');
  await form.getByLabel('Currency').selectOption('USD');
  await form.getByRole('button', { name: 'Save' }).click();

  await loseResponse(page, '**/vemo-tf-create-loan-request');
  await ask.click();
  await expect(page.getByRole('alert')).toContainText('The connection dropped');
  await ask.click();
  await expect(page).toHaveURL(/type=loan/);
  const made = tradeLoans.filter(l => l.organization === line.organization);
  expect(made).toMatchObject([{ amount: 7500, tenure: 45, interest: 300 }]);

  await page.goto(DASHBOARD);
  const request = page.getByRole('button', { name: new RegExp(`Loan ${made[0]._id}.*Lender is checking.*7,500.00`) });
  await expect(request).toHaveCount(1);
  await request.click();
  await expect(page.getByRole('definition').filter({ hasText: '7,840.00' })).toBeVisible();
  await expect(button(page, 'Repay')).toHaveCount(0);
  await look('loan-request');
});

test('retrying a loan request whose response was lost creates no second loan, even after the payout', async ({
  page,
  signIn,
  platform,
  clock,
}) => {
  await leaveOut(page, /\/loan-(request|applications)\?/, 'requestedAmount');
  await signIn('meena', `/${routingURL.LoanCalculatorDashboardPage}/401`);
  await page.getByRole('textbox', { name: 'How much do you need?' }).fill('1500');
  await loseResponse(page, '**/vemo-tf-create-loan-request');
  const ask = button(page, 'Ask for USD 1,500.00');
  await ask.click();
  await expect(page.getByRole('alert')).toContainText('The connection dropped');
  await clock.pass(31);
  await ask.click();
  await expect(page).toHaveURL(/type=loan/);
  const own = platform.dev.account('meena').organization!._id;
  expect(tradeLoans.filter(l => l.organization === own)).toMatchObject([{ amount: 1500, loanStatus: 'ACTIVE' }]);
});

test('a loan request that arrived before the phone closed the app is not offered again', async ({ page, signIn }) => {
  const calculator = `/${routingURL.LoanCalculatorDashboardPage}/401`;
  await signIn('meena', calculator);
  await page.getByRole('textbox', { name: 'How much do you need?' }).fill('1500');
  await loseResponse(page, '**/vemo-tf-create-loan-request');
  await button(page, 'Ask for USD 1,500.00').click();
  await expect(page.getByRole('alert')).toContainText('The connection dropped');
  await page.goto(calculator);
  await expect(page).toHaveURL(DASHBOARD);
  await expect(page.getByText('Your request for USD 1,500.00 has arrived')).toBeVisible();
  await page.goto(calculator);
  await expect(button(page, /^Ask for/)).toBeVisible();
  await expect(button(page, 'Ask for USD 1,500.00')).toHaveCount(0);
});

test('a loan opens by its link even without a primary user, and if the loan offers do not load', async ({ page, signIn, platform }) => {
  platform.dev.account('divya').profile!.kycRequestedBy = undefined;
  platform.dev.failNext('GET LOAN/loan-products');
  await signIn('divya', '/zg-loan/detail?loanId=3107&isDomestic=true');
  await expect(page.getByText('Still to pay')).toBeVisible();
});

test('the address of a loan that is not offered leads to the available loans', async ({ page, signIn }) => {
  await signIn('meena', `/${routingURL.LoanCalculatorDashboardPage}/1`);
  await expect(page.getByText('No loan of this kind is offered to you')).toBeVisible();
  await button(page, 'Your loans').click();
  await expect(page.getByRole('button', { name: /After shipment/ })).toBeVisible();
});

test('the loan dashboard starts with the next amount due, and opens each loan with its payments', async ({ page, signIn, look }) => {
  await signIn('divya', DASHBOARD);
  // The overdue loan comes first, whichever lender it is owed to, and no tour covers it.
  await expect(page.locator('.deep')).toContainText(/Overdue.*1,40,560\.00/);
  // All loans count as used credit.
  await expect(page.locator('[data-tour=loan-limits]')).toContainText(/29,80,700\.75\s+in use/);
  await expect(button(page, /^Loan 31\d\d/)).toHaveCount(5);
  await look('loans-dashboard', 'whole');
  await button(page, /^Loan 31\d\d/)
    .last()
    .scrollIntoViewIfNeeded();
  await expect(button(page, /^Loan 31\d\d/)).toHaveCount(7);

  await page.getByRole('button', { name: 'Repay', exact: true }).click();
  await expect(page).toHaveURL(new RegExp(routingURL.LoanRepaymentDetailPage));
  await page.goBack();
  await button(page, /^Loan 3107/).click();
  await expect(page.getByRole('definition').filter({ hasText: '1,60,500.00' })).toBeVisible();
  await look('loan', 'whole');
  await button(page, /Not paid/).click();
  await expect(page.getByText('No money has reached the lender.')).toBeVisible();
  await look('loan-repayment');

  await page.goto(`/${routingURL.PastLoanListPage}`);
  const past = page.getByRole('button', { name: /^Loan 3\d\d\d/ });
  await expect(past).toHaveCount(30);
  await past.last().scrollIntoViewIfNeeded();
  await expect(past).toHaveCount(31);
});

test('an overdue loan shows before the limits have loaded, and does not move afterwards', async ({ page, signIn, platform }) => {
  const releaseLimit = platform.dev.hold('GET LOAN/loan-products/pg-details');
  await signIn('divya', DASHBOARD);
  await expect(page.locator('.deep')).toContainText('Overdue');
  const loan = button(page, /^Loan 3107/);
  await expect(loan).toBeVisible();
  const place = await loan.boundingBox();
  releaseLimit();
  await expect(page.getByText('You can still borrow')).toBeVisible();
  expect(await loan.boundingBox()).toEqual(place);
});

test('a business in Germany asks for financing on the page of its credit line', async ({ page, signIn, platform }) => {
  const line = creditLineOf(platform.dev.account('jonas').organization!._id)!;
  platform.dev.set('credit-line', line._id, { transactionStatus: 'APPROVED', limit: 36200 });
  await signIn('jonas', DASHBOARD);
  await page.locator('.zg-tour').getByRole('button', { name: 'Close' }).click();
  await button(page, 'Ask for financing').click();
  await expect(page.getByText('No requests here')).toBeVisible();
  await button(page, 'Ask for financing').click();
  await expect(page.getByText('Who sells it to you?')).toBeVisible();
});

test('a business in Malaysia sees its lenders, and opens the partner’s form to ask for financing', async ({
  page,
  context,
  signIn,
  look,
}) => {
  await page.route('**/credit-application', route => route.abort('connectionreset'), { times: 1 });
  await signIn('nurul', DASHBOARD);
  await expect(page.getByText(/MYR\s*180,000/).first()).toBeVisible();
  await page.getByRole('alert').getByRole('button', { name: 'Try again' }).click();
  await expect(button(page, 'Ask for financing')).toBeVisible();
  await look('loans-malaysia');
  await page.getByRole('button', { name: /^Tarvex/ }).click();
  await expect(page.getByRole('heading', { name: /MYR\s*80,000/ })).toBeVisible();
  const form = context.waitForEvent('page');
  await button(page, 'Open the form').click();
  await expect((await form).getByText('Apply for funding').first()).toBeVisible();
});

test('the text of the tour does not cover what it explains, even on a small phone with large text', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 320, height: 640 });
  // Enlarges the text like the phone's own setting.
  await page.addInitScript(() =>
    document.addEventListener('DOMContentLoaded', () => {
      const large = document.createElement('style');
      large.textContent = '* { text-size-adjust: 130% !important }';
      document.head?.append(large);
    }),
  );
  await signIn('meena', `/${routingURL.ZgLoanDashboardPage}`);
  const words = page.locator('.zg-tour');
  const enlarged = await words.locator('.driver-popover-title').evaluate(title => {
    title.style.display = 'inline-block';
    const large = title.getBoundingClientRect().width;
    title.style.setProperty('text-size-adjust', 'none', 'important');
    const usual = title.getBoundingClientRect().width;
    title.removeAttribute('style');
    return large / usual;
  });
  expect(enlarged).toBeGreaterThan(1.2);
  for (const title of ['Your limit', 'Ways to borrow', 'Your loans']) {
    await expect(words).toContainText(title);
    await expect(async () => {
      const [bubble, lit] = await Promise.all([words.boundingBox(), page.locator('.driver-active-element').boundingBox()]);
      expect(lit!.y + lit!.height <= bubble!.y || bubble!.y + bubble!.height <= lit!.y).toBe(true);
    }).toPass();
    await words.locator('.driver-popover-next-btn').click();
  }
  await expect(words).toHaveCount(0);
});
