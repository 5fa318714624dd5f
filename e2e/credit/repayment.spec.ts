import type { Page } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { SIX_DIGITS } from '../../platform/codes';
import { loanDebt, tradeLoans } from '../../platform/credit/trade-loans';
import { workflowRoute } from '../../platform/endpoint';
import { wallets } from '../../platform/money/wallets';
import { expect, holdRequests, leaveOut, loseResponse, pressBack, test } from '../fixture';
import { checkout } from '../payables/checkout';

const loan = (id: number) => `/${routingURL.LoanDetailPage}?loanId=${id}&isDomestic=true`;
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).filter({ visible: true }).click();
const bank = (page: Page) => page.getByRole('radio', { name: 'UPI or net banking' });
/** Opens the checkout for all that is due for loan 3118. */
async function repayAll(page: Page): Promise<void> {
  await tap(page, 'Repay');
  await tap(page, 'Next');
  await bank(page).click();
  await tap(page, 'Pay INR 78,750.00');
}

test('a part of a loan is repaid once from the wallet, despite a wrong code and a lost response', async ({ page, signIn, look }) => {
  await signIn('divya', loan(3107));
  await tap(page, 'Repay');
  const amount = page.getByLabel('Amount', { exact: true });
  await expect(amount).toBeVisible();
  // The back button doesn't close the form, only its “Close” button does.
  await pressBack(page);
  await amount.fill('160500.01');
  await expect(page.getByRole('alert').filter({ hasText: 'This is more than is due' })).toBeVisible();
  await amount.fill('200001');
  await expect(page.getByRole('alert').filter({ hasText: 'At most INR 2,00,000.00 at a time' })).toBeVisible();
  await amount.fill('99.5');
  // The questions open above the form, which keeps the amount.
  await page.locator('app-loan-repayment-paying-modal-sheet').getByRole('button', { name: 'Questions and answers' }).click();
  await page.locator('app-upgrade-silver-faq').getByRole('button', { name: 'Close' }).click();
  await expect(amount).toHaveValue('99.50');
  await look('repay-amount');
  await tap(page, 'Next');
  await expect(bank(page)).toBeDisabled();
  await tap(page, 'Change');
  await amount.fill('500.25');
  // The phone closes the app.
  await page.reload();
  await tap(page, 'Repay');
  await tap(page, 'Next');
  await page.getByRole('radio', { name: 'From your wallet' }).click();
  await expect(page.getByText('In your wallet')).toBeVisible();
  await look('repay-how');
  await tap(page, 'Pay INR 500.25');
  const code = page.getByLabel('Code');
  await code.fill('111111');
  await expect(page.getByText('This code is not right. Please check it').first()).toBeVisible();
  await look('repay-code');
  await loseResponse(page, '**/run/bank-transfer');
  // The new entry has no status yet.
  await leaveOut(page, '**/cashTransactions?*', 'currentStatus');
  await code.fill(SIX_DIGITS);
  await expect(page.getByText('The payment of INR 500.25 to Verdalis Capital has been made securely.')).toBeVisible();
  await look('repay-done');
  await page.locator('app-loan-repayment-successfully').getByRole('button', { name: 'Close' }).click();
  await expect(page.getByText('1,59,999.75').first()).toBeVisible();
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('a user without a wallet is told so, and can pay through the bank', async ({ page, signIn }) => {
  await signIn('divya', loan(3107));
  const [own] = wallets.filter(({ organization }) => organization === tradeLoans.need('3107').organization);
  wallets.remove(own._id);
  await tap(page, 'Repay');
  await tap(page, 'Next');
  const wallet = page.getByRole('radio', { name: 'From your wallet' });
  await wallet.click();
  await expect(page.getByRole('alert')).toHaveText('You have no wallet yet');
  await expect(wallet).not.toBeChecked();
  await bank(page).click();
  await expect(page.getByRole('button', { name: 'Pay INR 1,60,500.00' })).toBeEnabled();
});

test('a loan is repaid through the payment gateway, and not offered for repayment again', async ({ page, signIn, look }) => {
  await signIn('divya', loan(3118));
  await tap(page, 'Repay');
  await expect(page.getByRole('checkbox', { name: 'All that is due' })).toBeChecked();
  await tap(page, 'Next');
  const pay = page.getByRole('button', { name: 'Pay INR 78,750.00' });
  await bank(page).click();
  await bank(page).click();
  await expect(pay).toBeDisabled();
  await bank(page).click();
  await pay.click();
  await checkout(page, 'Close');
  await pay.click();
  // The bank takes the money, but the app's first request to tell the lender fails.
  await page.route('**/repayments/action/success*', route => route.abort('connectionreset'), { times: 1 });
  await checkout(page, 'Pay');
  await expect(page.getByText('Your bank has taken INR 78,750.00.')).toBeVisible();
  await expect(pay).toHaveCount(0);
  await look('repay-unreported');
  await tap(page, 'Check again');
  await expect(page).toHaveURL(new RegExp(routingURL.LoanTransactionFaildDetailPage));
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.goto(loan(3118));
  await expect(page.getByText('You repaid')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Repay', exact: true })).toHaveCount(0);
});

test('after a repayment the old balance no longer shows, even if the new one loads slowly', async ({ page, signIn }) => {
  await signIn('divya', `/${routingURL.ZgLoanDashboardPage}`);
  const owed = page.getByRole('button', { name: /^Loan 3107 .*1,60,500\.00/ });
  await owed.click();
  await page.locator('app-loan-detail').getByRole('button', { name: 'Repay', exact: true }).click();
  await tap(page, 'Next');
  await bank(page).click();
  const release = await holdRequests(page, '**/loan-applications*');
  await tap(page, 'Pay INR 1,60,500.00');
  await checkout(page, 'Pay');
  await expect(page.getByText('The lender has received it.')).toBeVisible();
  await tap(page, 'Back');
  await tap(page, 'Back');
  await expect(page.getByText('Orders with payment guarantee')).toBeVisible();
  await expect(owed).toHaveCount(0);
  release();
  await expect(page.getByRole('button', { name: /^Loan 3109/ })).toBeVisible();
  await expect(owed).toHaveCount(0);
});

test('if the phone closes the app in the checkout, the user is asked whether they have paid before they can again', async ({
  page,
  signIn,
}) => {
  const question = page.getByRole('dialog', { name: 'Have you already paid?' });
  const opened = page.locator('iframe[title=Payment]');
  await signIn('divya', loan(3118));
  await repayAll(page);
  await expect(opened).toBeVisible();
  await page.reload();
  await repayAll(page);
  await question.getByRole('button', { name: 'I have paid' }).click();
  await expect(page.getByText('A new payment takes a while to show.')).toBeVisible();
  await tap(page, 'See the loan');
  await expect(page.getByText('A new payment takes a while to show.')).toBeHidden();
  await repayAll(page);
  await question.getByRole('button', { name: 'Pay now' }).click();
  await expect(opened).toBeVisible();
});

test('who says that they have paid sees so once the lender has received it', async ({ page, context, signIn, clock }) => {
  await signIn('divya', loan(3118));
  await repayAll(page);
  const address = await page.locator('iframe[title=Payment]').getAttribute('src');
  // The user pays in another app, and the phone closes this one.
  await page.reload();
  await repayAll(page);
  await tap(page, 'I have paid');
  await expect(page.getByText('A new payment takes a while to show.')).toBeVisible();
  const otherApp = await context.newPage();
  await otherApp.goto(address!);
  await tap(otherApp, 'Pay');
  await clock.pass(10);
  await expect(page.getByText('The lender has received it.')).toBeVisible();
});

test('a successful repayment does not show an earlier failed one', async ({ page, signIn }) => {
  const repay = async (how: string) => {
    await tap(page, 'Repay');
    await page.getByLabel('Amount', { exact: true }).fill('1000');
    await tap(page, 'Next');
    await bank(page).click();
    await tap(page, 'Pay INR 1,000.00');
    await checkout(page, how);
  };
  const failed = page.getByText('No money has reached the lender.');
  await signIn('divya', loan(3118));
  await repay('Fail');
  await expect(failed).toBeVisible();
  // After the reload, the loan's page is no longer in the back stack.
  await page.reload();
  await tap(page, 'See the loan');
  await repay('Pay');
  await expect(page.getByText('The lender has received it.')).toBeVisible();
  // Back would only close what is still open.
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.goBack();
  await expect(page.getByText('77,750.00').first()).toBeVisible();
  await page.goBack();
  await expect(failed).toBeVisible();
});

test('closing the checkout charges nothing, and what the bank took anyway is not charged again', async ({ page, signIn }) => {
  await signIn('divya', loan(3124));
  await tap(page, 'Repay');
  await page.getByLabel('Amount', { exact: true }).fill('1000');
  await tap(page, 'Next');
  await bank(page).click();
  await tap(page, 'Pay INR 1,000.00');
  await checkout(page, 'Close');
  await page.locator('app-loan-repayment-proceed-pay').getByRole('button', { name: 'Close' }).click();
  await tap(page, 'Next');
  await bank(page).click();
  await page.route('**/partner/checkout/**', async route => {
    if (route.request().method() !== 'POST') return route.continue();
    await route.fetch();
    await route.abort('connectionreset');
  });
  await tap(page, 'Pay INR 1,000.00');
  await checkout(page, 'Pay');
  await expect(page.frameLocator('iframe[title=Payment]').getByText('The connection dropped. Please try again.')).toBeVisible();
  await checkout(page, 'Close');
  await page.locator('app-loan-repayment-proceed-pay').getByRole('button', { name: 'Close' }).click();
  await tap(page, 'Next');
  await bank(page).click();
  await tap(page, 'Pay INR 1,000.00');
  await tap(page, 'Okay');
  await expect(page.getByText('The lender has received it.')).toBeVisible();
  await expect(page.getByRole('definition').filter({ hasText: 'INR 52,000.00' })).toBeVisible();
});

test('a repayment with an unknown outcome cannot be repeated until the outcome is known', async ({ page, signIn, platform }) => {
  await signIn('divya', loan(3107));
  await tap(page, 'Repay');
  await page.getByLabel('Amount', { exact: true }).fill('500');
  await tap(page, 'Next');
  // Meanwhile the business confirms another phone number for its wallet.
  Object.assign(platform.dev.account('divya').organization!.organization_transaction_phone_number!, { phone_number: '9000000777' });
  await page.getByRole('radio', { name: 'From your wallet' }).click();
  await tap(page, 'Pay INR 500.00');
  const code = page.locator('app-loan-payment-confirmation-otp');
  // The lender gets the money, but the response is lost, and from then on the list of payments doesn't load.
  let isLost = false;
  await page.route(
    '**/run/bank-transfer',
    async route => void (await route.fetch(), (isLost = true), await route.abort('connectionreset')),
  );
  await page.route('**/cashTransactions?*', route => (isLost ? route.abort('connectionreset') : route.fallback()));
  await code.getByLabel('Code').fill(SIX_DIGITS);
  await expect(code.getByRole('alert').filter({ hasText: 'The connection dropped' })).toBeVisible();
  await code.getByRole('button', { name: 'Close' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.getByText('We could not find out how much you can repay now.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Repay', exact: true })).toHaveCount(0);
  isLost = false;
  await tap(page, 'Try again');
  await expect(page.getByText('1,60,000.00').first()).toBeVisible();
});

test('a loan cannot be repaid while the holder of the lender’s account is unknown', async ({ page, signIn }) => {
  await leaveOut(page, '**/run/loan-repayment-account', 'accountHolderName', 1);
  await signIn('divya', loan(3107));
  await expect(page.getByText('We could not find out how much you can repay now.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Repay', exact: true })).toHaveCount(0);
  await tap(page, 'Try again');
  await expect(page.getByRole('button', { name: 'Repay', exact: true })).toBeVisible();
});

test('a repayment is neither charged again through another payment method, nor mistaken for a later one', async ({ page, signIn }) => {
  const owed = () => loanDebt(tradeLoans.need('3124'));
  const repay = async (way: string) => {
    await page.goto(loan(3124));
    await tap(page, 'Repay');
    await page.getByLabel('Amount', { exact: true }).fill('1000');
    await tap(page, 'Next');
    await page.getByRole('radio', { name: way }).click();
    await tap(page, 'Pay INR 1,000.00');
  };
  const code = page.locator('app-loan-payment-confirmation-otp');
  const confirm = () => code.getByLabel('Code').fill(SIX_DIGITS);
  await signIn('divya', loan(3124));
  const due = owed();
  // This transfer never reaches the platform, so the user pays at the gateway instead.
  await page.route('**/run/bank-transfer', route => route.abort('connectionreset'), { times: 1 });
  await repay('From your wallet');
  await confirm();
  await expect(code.getByRole('alert').filter({ hasText: 'The connection dropped' })).toBeVisible();
  await repay('UPI or net banking');
  await checkout(page, 'Pay');
  await expect(page.getByText('The lender has received it.')).toBeVisible();
  // The next transfer does, but the phone closes the app before the response arrives.
  let hasArrived!: () => void;
  const arrived = new Promise<void>(done => (hasArrived = done));
  await page.route('**/run/bank-transfer', async route => void (await route.fetch(), hasArrived()), { times: 1 });
  await repay('From your wallet');
  await confirm();
  await arrived;
  expect(owed()).toBe(due - 2000);
  await repay('UPI or net banking');
  await tap(page, 'Okay');
  await expect(page.getByText('The lender has received it.')).toBeVisible();
  expect(owed()).toBe(due - 2000);
});

test('after a repayment on another phone, the user sees the new balance before paying the same amount again', async ({ phoneOf }) => {
  const [first, second] = [await phoneOf('divya', loan(3118)), await phoneOf('divya', loan(3118))];
  for (const phone of [first, second]) {
    await tap(phone, 'Repay');
    await phone.getByLabel('Amount', { exact: true }).fill('30000');
    await tap(phone, 'Next');
    await bank(phone).click();
  }
  await tap(first, 'Pay INR 30,000.00');
  await checkout(first, 'Pay');
  await expect(first.getByText('The lender has received it.')).toBeVisible();
  await second.getByRole('radio', { name: 'From your wallet' }).click();
  await tap(second, 'Pay INR 30,000.00');
  await expect(second.getByText('What you owe has changed meanwhile.').first()).toBeVisible();
  await expect(second.getByRole('checkbox', { name: 'All that is due' })).toContainText('48,750.00');
  // The user has seen the new amount and still wants to pay this part.
  await tap(second, 'Next');
  await bank(second).click();
  await tap(second, 'Pay INR 30,000.00');
  await checkout(second, 'Pay');
  await expect(second.getByText('18,750.00').filter({ visible: true }).first()).toBeVisible();
});

test('a loan says when its order did not load, and can load it again', async ({ page, signIn }) => {
  const ofOrder = '**/logistics-orders/**';
  await page.route(ofOrder, route => route.abort('connectionreset'));
  await signIn('divya', loan(3107));
  const again = page.getByRole('button', { name: 'Try again' });
  await expect(again).toBeVisible();
  await page.unroute(ofOrder);
  await again.click();
  await expect(page.getByText('From order ZG-5018')).toBeVisible();
  await expect(again).toHaveCount(0);
});

test('an overdue loan shows the repaid amount once its late charge has loaded', async ({ page, signIn, platform }) => {
  platform.dev.clock({ by: 40 * 86_400 });
  const releaseSummary = platform.dev.hold(workflowRoute('loan-summary'));
  await signIn('divya', loan(3107));
  const bill = page.locator('app-bill');
  await expect(bill).toContainText('Still to pay');
  await expect(bill).not.toContainText('You repaid');
  releaseSummary();
  await expect(bill).toContainText('−1,50,000.00');
});

test('a loan under the credit line says when its interest did not load', async ({ page, signIn }) => {
  // The loan's own record lacks the interest.
  await leaveOut(page, '**/run/get-loan', 'interestAmount');
  const rate = '**/get-system-config/loan-interest-percentage*';
  await page.route(rate, route => route.abort('connectionreset'));
  await signIn('divya', `/${routingURL.PgLoanDetailPage}?loanId=3107`);
  const again = page.getByRole('button', { name: 'Try again' });
  await expect(again).toBeVisible();
  await page.unroute(rate);
  await again.click();
  await expect(page.getByText('Interest at 3 %')).toBeVisible();
});
