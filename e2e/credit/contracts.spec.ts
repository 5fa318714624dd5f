import type { Page } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { FOUR_DIGITS, SIX_DIGITS } from '../../platform/codes';
import { openCheckout } from '../../platform/money/gateway';
import { payments } from '../../platform/money/payments';
import { orders } from '../../platform/orders/orders';
import { newPepperOrder } from '../../platform/orders/sample-orders';
import { expect, test } from '../fixture';
import { checkout } from '../payables/checkout';

const contract = (id: string) => `/${routingURL.BnplLoanConsentPage}?contractId=${id}`;
const REPAYMENTS = `/${routingURL.LoanRepaymentListPage}`;
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).filter({ visible: true }).click();
const drawdown = (page: Page, number: string) => page.getByRole('button', { name: number }).filter({ visible: true });

test('a contract can be accepted once its costs were read, even if the response is lost', async ({ page, signIn, clock, look }) => {
  await signIn('divya', contract('CT-9101'));
  await expect(page.getByText('Waiting for your consent')).toBeVisible();
  await look('contract', 'whole');
  await expect(page.getByText('2% a month on the overdue amount')).toBeVisible();
  await tap(page, 'Know more');
  await expect(page.getByText('It is counted from the first day after the due date')).toBeVisible();
  await look('contract-penalty');
  await tap(page, 'Close');
  await tap(page, 'Give consent');
  await look('contract-sheet');
  await tap(page, 'Read the statement');
  const accept = page.getByRole('button', { name: 'Accept', exact: true });
  await expect(page.locator('app-pdf canvas').first()).toBeVisible();
  await look('contract-statement');
  await expect(accept).toBeDisabled();
  await page.getByRole('checkbox').check();
  await accept.click();
  await look('contract-charges');
  await tap(page, 'Send me the code');
  const code = page.getByLabel('Code');
  await expect(page.getByRole('button', { name: 'Accept for INR 1,64,000.00' })).toBeVisible();
  await code.fill('111111');
  await expect(page.getByText('This code is not right. Please check it').first()).toBeVisible();
  await look('contract-code');
  await page.route('**/zoltra-one-contract-accept', async route => {
    await route.fetch();
    await route.abort('connectionreset');
  });
  await code.fill(SIX_DIGITS);
  await clock.pass(1);
  await expect(page.getByText('You gave your consent')).toBeVisible();
  await look('contract-accepted', 'whole');

  // The lender pays the seller, and from then on the buyer owes the loan.
  const now = page.locator('app-loan-consent li.now').filter({ visible: true });
  await expect(now).toContainText('is paid');
  await clock.pass(16);
  await expect(now).toContainText('You repay it by');
  await tap(page, 'Repayments');
  await expect(drawdown(page, 'CT-9101')).toContainText('1,64,000.00');
  await expect(page.getByText('Total').locator('..')).toContainText('6,48,060.00');
  // The lender accepts no repayment on the day on which it paid.
  await expect(drawdown(page, 'CT-9101')).toContainText('See details');
  await look('repayments', 'whole');
});

test('the consent to a contract shows the current amount, even if the page is outdated', async ({ page, signIn, platform }) => {
  await signIn('divya', contract('CT-9101'));
  await expect(page.getByText('1,64,000.00').first()).toBeVisible();
  platform.dev.set('drawdown', '9101', { principal: 150000 });
  await tap(page, 'Give consent');
  await tap(page, 'Read the statement');
  await page.getByRole('checkbox').check();
  await tap(page, 'Accept');
  await expect(page.getByRole('button', { name: 'Send me the code' })).toBeVisible();
  await expect(page.locator('app-loan-kyc-statement')).toContainText('1,50,000.00');
});

test('a contract cannot be accepted while its costs cannot be shown', async ({ page, signIn }) => {
  await signIn('divya', contract('CT-9101'));
  await tap(page, 'Give consent');
  // The statement loads, but the phone lacks the memory to render it.
  await page.evaluate(() => {
    const { getContext } = HTMLCanvasElement.prototype;
    HTMLCanvasElement.prototype.getContext = () => null;
    addEventListener('room', () => (HTMLCanvasElement.prototype.getContext = getContext));
  });
  await tap(page, 'Read the statement');
  const again = page.getByRole('button', { name: 'Try again', exact: true });
  const accept = page.getByRole('button', { name: 'Accept', exact: true });
  await expect(again).toBeVisible();
  await page.getByRole('checkbox').check();
  await expect(accept).toBeDisabled();
  await page.evaluate(() => dispatchEvent(new Event('room')));
  await again.click();
  await expect(accept).toBeEnabled();
  await expect(page.locator('app-pdf canvas')).toBeVisible();
});

test('a user without a phone number is asked for it before they accept a contract', async ({ page, signIn, platform, look }) => {
  const { _id } = platform.dev.account('divya').user;
  platform.dev.set('user', _id, { user_phone_number: undefined });
  await signIn('divya', contract('CT-9101'));
  await tap(page, 'Give consent');
  const phoneForm = page.locator('app-new-user-onboarding');
  await phoneForm.getByLabel('Phone number').fill('9000000777');
  await look('phone-of-member');
  await tap(page, 'Continue');
  await phoneForm.getByLabel('code').fill(FOUR_DIGITS);
  await tap(page, 'Give consent');
  await tap(page, 'Read the statement');
  await page.getByRole('checkbox').check();
  await tap(page, 'Accept');
  await tap(page, 'Send me the code');
  await expect(page.getByText('the phone ending 0777')).toBeVisible();
});

test('a contract is rejected, and nobody can accept it any more', async ({ page, signIn, phoneOf, look }) => {
  await signIn('divya', contract('CT-9102'));
  const other = await phoneOf('divya', contract('CT-9102'));
  await expect(other.getByText('Waiting for your consent')).toBeVisible();
  await tap(page, 'Reject');
  await look('contract-reject');
  await page.locator('ion-modal').getByRole('button', { name: 'Reject', exact: true }).click();
  await expect(page.getByText('You rejected this contract')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Give consent' })).toHaveCount(0);
  await look('contract-rejected');

  await tap(other, 'Reject');
  await other.locator('ion-modal').getByRole('button', { name: 'Reject', exact: true }).click();
  await expect(other.getByText('You rejected this contract')).toBeVisible();
});

test('a loan can be repaid in part and in full, but not while another payment is being processed', async ({
  page,
  signIn,
  clock,
  look,
}) => {
  await signIn('divya', REPAYMENTS);
  // The first due first.
  await expect(page.getByText(/^CT-/)).toHaveText(['03', '05', '07', '04', '06', '08', '12'].map(end => `CT-91${end}`));
  await drawdown(page, 'CT-9104').click();
  await look('drawdown', 'whole');
  await tap(page, 'Repay');
  await page.getByRole('radio', { name: 'Pay a custom amount' }).click();
  const amount = page.getByLabel('How much?');
  await amount.fill('84500.01');
  await expect(page.getByRole('alert').filter({ hasText: 'This is more than is due' })).toBeVisible();
  await look('drawdown-amount');
  await amount.fill('99');
  await expect(page.getByRole('alert').filter({ hasText: 'Between INR 100.00 and INR 84,500.00 at a time' })).toBeVisible();
  await amount.fill('4500.50');
  // The phone closes the app.
  await page.reload();
  await tap(page, 'Repay');
  await tap(page, 'Pay INR 4,500.50');
  await checkout(page, 'Close');
  await tap(page, 'Pay INR 4,500.50');
  await checkout(page, 'Pay');
  await expect(page.getByText('The lender has received your payment.')).toBeVisible();
  await look('drawdown-repaid', 'whole');
  await tap(page, 'See what is left to pay');
  await expect(page.getByText('79,999.50').first()).toBeVisible();

  await tap(page, 'Repay');
  await page.getByRole('radio', { name: 'Pay Full Amount' }).click();
  await tap(page, 'Pay INR 79,999.50');
  await checkout(page, 'Fail');
  await expect(page.getByText('No money was taken. You can try again.')).toBeVisible();
  await tap(page, 'See what is left to pay');
  await tap(page, 'Repay');
  await page.getByRole('radio', { name: 'Pay Full Amount' }).click();
  await tap(page, 'Pay INR 79,999.50');
  await checkout(page, 'Pay, the bank confirms later');
  await expect(page.getByText('We are finding out whether your repayment arrived')).toBeVisible();
  await look('drawdown-unknown');
  await tap(page, 'Repayments');
  await expect(drawdown(page, 'CT-9104')).toContainText('Repayment being processed');
  await expect(drawdown(page, 'CT-9104')).toContainText('See details');
  await look('drawdowns-booked');
  await drawdown(page, 'CT-9104').click();
  await expect(page.getByText('Your last payment is being processed.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Repay', exact: true }).filter({ visible: true })).toBeDisabled();
  await clock.pass(80);
  await tap(page, 'Back');
  await page.getByRole('tab', { name: 'Paid' }).click();
  await expect(drawdown(page, 'CT-9104')).toContainText('Paid on');
  await page.goto(contract('CT-9104'));
  await expect(page.getByText('You have repaid it')).toBeVisible();
});

test('a debt above the limit for one payment shows how many payments it takes, and offers the largest', async ({ page, signIn, look }) => {
  await signIn('divya', `/${routingURL.LoanRepaymentDetailPage}/9103`);
  await tap(page, 'Repay');
  await expect(page.getByText('One payment can be at most INR 1,00,000.00. You repay all of it in 2 payments.')).toBeVisible();
  await look('repay-in-parts');
  await tap(page, 'Pay INR 1,00,000.00');
  await checkout(page, 'Pay');
  await tap(page, 'See what is left to pay');
  await tap(page, 'Repay');
  await page.getByRole('radio', { name: 'Pay Full Amount' }).click();
  await tap(page, 'Pay INR 40,560.00');
  await checkout(page, 'Pay');
  await expect(page.getByText('The lender has received your payment.')).toBeVisible();
});

test('if a colleague has repaid meanwhile, the user sees the new balance instead of paying too much', async ({ phoneOf }) => {
  const [first, second] = [await phoneOf('divya', REPAYMENTS), await phoneOf('arun', REPAYMENTS)];
  for (const phone of [first, second]) {
    await drawdown(phone, 'CT-9104').click();
    await tap(phone, 'Repay');
    await phone.getByRole('radio', { name: 'Pay a custom amount' }).click();
    await phone.getByLabel('How much?').fill('500');
  }
  await tap(first, 'Pay INR 500.00');
  await checkout(first, 'Pay');
  await expect(first.getByText('The lender has received your payment.')).toBeVisible();
  await tap(second, 'Pay INR 500.00');
  await expect(second.getByText('What you owe has changed meanwhile.').first()).toBeVisible();
  const question = second.locator('app-choose-repay-loan');
  await expect(question).toContainText('84,000.00');
  await expect(second.locator('iframe[title=Payment]')).toHaveCount(0);

  await tap(first, 'See what is left to pay');
  await tap(first, 'Repay');
  await first.getByRole('radio', { name: 'Pay Full Amount' }).click();
  await tap(first, 'Pay INR 84,000.00');
  await checkout(first, 'Pay');
  await expect(first.getByText('The lender has received your payment.')).toBeVisible();
  await tap(second, 'Pay INR 500.00');
  await expect(question).toContainText('You owe nothing more for it.');
  await expect(question.getByRole('button', { name: /^Pay/ })).toHaveCount(0);
});

test('a repayment that the bank took before the checkout was closed is not charged again', async ({ page, signIn }) => {
  await signIn('divya', REPAYMENTS);
  await drawdown(page, 'CT-9104').click();
  await tap(page, 'Repay');
  await page.getByRole('radio', { name: 'Pay a custom amount' }).click();
  await page.getByLabel('How much?').fill('500');
  // The bank takes the money, but the response is lost.
  await page.route('**/partner/checkout/**', async route => {
    if (route.request().method() !== 'POST') return route.continue();
    await route.fetch();
    await route.abort('connectionreset');
  });
  await tap(page, 'Pay INR 500.00');
  await checkout(page, 'Pay');
  await expect(page.frameLocator('iframe[title=Payment]').getByText('The connection dropped. Please try again.')).toBeVisible();
  await checkout(page, 'Close');
  await tap(page, 'Pay INR 500.00');
  await tap(page, 'Okay');
  await expect(page.getByText('The lender has received your payment.')).toBeVisible();
  await tap(page, 'See what is left to pay');
  await expect(page.getByText('84,000.00').first()).toBeVisible();
});

test('a past repayment shows when it was made, and the last one that nothing is left to pay', async ({ page, signIn, clock }) => {
  const status = (loan: string) => {
    const repaymentTransactionId = payments.filter(p => p.repaidLoan === loan)[0]!._id;
    return `/${routingURL.LoanRepaymentStatusPage}?${String(new URLSearchParams({ repaymentTransactionId, loanId: loan }))}`;
  };
  await signIn('divya', status('9107'));
  await expect(page.getByText('40,000.00')).toBeVisible();
  const paid = page.getByRole('listitem').filter({ hasText: 'You paid online' });
  const [time] = (await paid.innerText()).match(/\d\d:\d\d [AP]M/)!;
  await clock.sleep(600);
  await page.reload();
  await expect(page.getByText('40,000.00')).toBeVisible();
  await expect(paid).toContainText(time);

  // The lender has yet to close this loan.
  await page.goto(status('9105'));
  await tap(page, 'See the loan');
  await expect(page.getByText('Repaid. The lender will close it')).toBeVisible();
});

test('a contract without consent does not show as paid, and its seller sees when the lender has paid', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  await signIn('divya', `/${routingURL.LoanRepaymentDetailPage}/9101`);
  await expect(page.getByText('Waiting for your consent')).toBeVisible();
  await look('drawdown-waiting');

  await signIn('venkat');
  const blocked = page.getByRole('button', { name: '1,10,000.00' });
  await expect(blocked).toBeVisible();
  await page.getByRole('button', { name: 'Notifications' }).filter({ visible: true }).click();
  platform.dev.set('drawdown', '9112', { loanStatus: 'ACTIVE' });
  await tap(page, 'Back');
  await expect(blocked).toHaveCount(0);
});

test('a contract waits while the buyer pays the order themselves, and closing the order warns that no lender will pay', async ({
  page,
  signIn,
  platform,
  clock,
  look,
}) => {
  const as = (call: string, body: object) => platform.dev.sendAs<Record<string, never>>('divya', call, body);
  await as('POST PARTNER/transactions/code', { orderId: newPepperOrder.orderId });
  await as('POST PARTNER/transactions/consent', { orderId: newPepperOrder.orderId, otp: FOUR_DIGITS, isLoanAgreed: true });
  const { buyer: payer, seller: receiver } = orders.need(newPepperOrder.id);
  openCheckout({ kind: 'order', order: newPepperOrder.id, payer, receiver, amount: 1000, currencyCode: 'INR' });
  await signIn('divya', contract('CT-9201'));
  await expect(page.getByText('Your payment is in progress')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Give consent' })).toHaveCount(0);
  await look('contract-waits');
  // The buyer doesn't pay, so the checkout expires after 15 minutes.
  platform.dev.clock({ by: 901 });
  await clock.pass(6);
  await expect(page.getByRole('button', { name: 'Give consent' })).toBeVisible();

  await signIn('divya', newPepperOrder.purchasePage);
  const order = page.locator('app-order-detail');
  await expect(order).toContainText('With payment guarantee');
  await order.getByRole('button', { name: 'Close the order' }).click();
  await expect(page.locator('app-oms-my-order-detail-close-bottom')).toContainText('no lender pays the balance');
});
