import type { Page } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { FOUR_DIGITS } from '../../platform/codes';
import { currencyOf } from '../../platform/lists/currencies';
import { addPayment, settle } from '../../platform/money/ledger';
import { walletOf, wallets } from '../../platform/money/wallets';
import { newUser } from '../../platform/people/people';
import { expect, test } from '../fixture';
import { PICTURE } from '../picture';
import { addExportCode, addIdentityDocuments, giveConsent, answerBureau } from '../verification/documents';
import { confirm, expectBalance } from './wallet';

/** Replaces the rejected document and submits the form again. */
async function replaceTaxNumber(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Replace: Personal tax number' }).click();
  await giveConsent(page);
  await page.locator('input[type=file]').setInputFiles(PICTURE);
  await page.getByRole('button', { name: 'Upload', exact: true }).click();
  await submitDocuments(page);
}
async function submitDocuments(page: Page): Promise<void> {
  const form = page.locator('app-payment-guarantee-form');
  await form.getByRole('checkbox').check();
  await form.getByRole('button', { name: 'Submit documents' }).click();
  await answerBureau(page);
}

test('a new wallet is in rupees, even for a business that trades in dollars', async ({ page, signIn, platform }) => {
  const own = platform.dev.account('start').organization!;
  platform.dev.set('organization', own._id, { organization_currency: currencyOf('USD')._id });
  await signIn('start', '/zoltra-pay/withdraw');
  await page.getByRole('button', { name: 'Open a wallet' }).click();
  await page.getByRole('button', { name: 'Send code' }).click();
  await confirm(page, FOUR_DIGITS);
  await page.getByRole('button', { name: 'Open the wallet' }).click();
  await page.getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Open the wallet' }).click();
  await page.getByRole('button', { name: 'Later' }).click();
  await expect(page.locator('app-withdrawn app-money')).toHaveText(/^INR/);
});

test('a colleague only has to verify their identity once the business’s documents are there', async ({ page, signIn, platform }) => {
  const email = 'amudha@kaveriagro.test';
  newUser(email);
  await platform.dev.sendAs('meena', 'POST PARTNER/transactions/user-invite', { name: 'Amudha', email });
  await platform.dev.sendAs(email, `POST ACC/user/invitations/${platform.dev.account('meena').organization!._id}`, { isAccepted: true });
  await signIn(email, `/${routingURL.KycVerificationStatusPage}`);
  await page.getByRole('button', { name: 'Start' }).click();
  await expect(page.locator('app-payment-guarantee-form')).toContainText('Verify your identity');
});

test('a business without a wallet opens one and pays its first request', async ({ page, signIn, platform, look }) => {
  platform.dev.failNext('GET VAN/:realm/:user/balances', 'Account not found');
  await signIn('start', '/zoltra-pay/withdraw');
  // Without a wallet, its pages first lead to opening one, and back afterwards.
  await page.getByRole('button', { name: 'Open a wallet' }).click();
  await expect(page.getByRole('heading', { name: 'Is this the phone for your wallet?' })).toBeVisible();
  await look('wallet-door');
  await page.getByRole('button', { name: 'Change' }).click();
  const change = page.locator('app-phone-number-edit');
  await change.getByRole('textbox', { name: 'Phone' }).fill('9000000777');
  await change.getByRole('button', { name: 'Send code' }).click();
  await expect(page.locator('app-code-dialog')).toContainText('ending 0777');
  await confirm(page, FOUR_DIGITS);

  await expect(page.getByRole('heading', { name: 'A wallet for your trade' })).toBeVisible();
  const phone = platform.dev.account('start').organization!.organization_transaction_phone_number;
  expect(phone).toMatchObject({ ext: '91', phone_number: '9000000777' });
  await page.getByRole('button', { name: 'Open the wallet' }).click();
  await expect(page.getByText('Kindly Accept Terms & Conditions')).toBeVisible();
  await page.getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Open the wallet' }).click();
  await expect(page.getByRole('heading', { name: 'One check before money moves' })).toBeVisible();
  await look('wallet-identity');
  await page.getByRole('button', { name: 'Later' }).click();
  await expect(page).toHaveURL('/zoltra-pay/withdraw');
  const { organization, user } = platform.dev.account('start');
  const own = organization!._id;
  const moved = { recordedBy: own, channel: 'wallet', currencyCode: 'INR', paymentModeName: 'Wallet' } as const;
  settle(addPayment({ ...moved, kind: 'top-up', payer: '', receiver: own, outsider: { name: 'A buyer' }, amount: 5000 }));
  const payee = wallets.find(w => w.organization !== own)!;
  const requested = { payer: own, receiver: payee.organization, amount: 1250.5, remarks: 'Samples', status: 'Requested' } as const;
  addPayment({ ...moved, kind: 'transfer', ...requested });

  await page.goto('/zoltra-pay');
  await expectBalance(page, '5,000.00');
  const request = page.locator('li', { hasText: 'Samples' });
  await request.getByRole('button', { name: 'Pay' }).click();
  const why = page.getByRole('dialog', { name: 'First we check your identity' });
  await expect(why).toContainText('five minutes');
  await why.getByRole('button', { name: 'Start' }).click();
  const chooser = page.locator('app-business-type-modal');
  await chooser.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByText('kindly select your business type')).toBeVisible();
  await chooser.getByRole('radio', { name: 'Proprietorship' }).click();
  await chooser.getByRole('button', { name: 'Continue' }).click();
  await addExportCode(page);
  await addIdentityDocuments(page);
  await submitDocuments(page);
  await expect(page.getByText('Your identity is being checked')).toBeVisible();

  // The bank has approved the user's identity.
  user.user_kyc_status = 'Approved';
  await page.goto('/zoltra-pay');
  await request.getByRole('button', { name: 'Pay' }).click();
  await page.getByRole('button', { name: 'Pay INR 1,250.50' }).click();
  await confirm(page);
  await page.getByRole('button', { name: 'See transactions' }).click();
  const detail = page.locator('app-transaction-details');
  await expect(detail).toContainText('1,250.50');
  await expect(detail).toContainText('Done');
  await detail.getByRole('button', { name: 'Close' }).click();
  await page.locator('app-transaction-list').getByRole('button', { name: 'Back' }).click();
  await expectBalance(page, '3,749.50');
  await expect(page.getByText('You have no payment requests')).toBeVisible();
});

test('a user who opens a wallet chooses the legal form, submits the documents and returns to the withdrawal', async ({
  page,
  signIn,
  platform,
}) => {
  const { organization, user } = platform.dev.account('kyc-rejected');
  wallets.remove(walletOf(organization!._id)!._id);
  user.user_kyc_status = null;
  await signIn('kyc-rejected', '/zoltra-pay/withdraw');
  await page.getByRole('button', { name: 'Open a wallet' }).click();
  await page.getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Open the wallet' }).click();
  await page.getByRole('button', { name: 'Start' }).click();

  const chooser = page.locator('app-business-type-modal');
  await expect(chooser.getByRole('radio', { name: 'Proprietorship' })).toBeChecked();
  await chooser.getByRole('radio', { name: 'Partnership' }).click();
  await chooser.getByRole('radio', { name: 'Proprietorship' }).click();
  platform.dev.failNext('PATCH NET/legal-entity-type', 'The register does not answer');
  await chooser.getByRole('button', { name: 'Continue' }).click();
  await expect(chooser.getByRole('alert')).toContainText('The register does not answer');
  await chooser.getByRole('button', { name: 'Continue' }).click();

  await replaceTaxNumber(page);
  await expect(page).toHaveURL('/zoltra-pay/withdraw');
});

test('a colleague submits only their own documents, and can then withdraw money', async ({ page, signIn, platform, look }) => {
  await signIn('arun', '/zoltra-pay/withdraw');
  const how = page.getByLabel('How much?');
  const withdraw = page.getByRole('button', { name: 'Withdraw INR 500.00' });
  await how.fill('500');
  await withdraw.click();
  await page.getByRole('dialog', { name: 'First we check your identity' }).getByRole('button', { name: 'Start' }).click();
  const form = page.locator('app-payment-guarantee-form');
  await expect(form.getByText('1 of 3')).toBeVisible();
  await look('kyc-colleague');
  await addIdentityDocuments(page);
  await submitDocuments(page);
  await expect(form).toHaveCount(0);
  for (const by of [20, 10]) platform.dev.clock({ by });
  await page.goto('/zoltra-pay/withdraw');
  await how.fill('500');
  await withdraw.click();
  await expect(page.getByLabel('Code', { exact: true })).toBeVisible();
});

test('rejected documents can be sent again from the wallet, which stays open', async ({ page, signIn }) => {
  await signIn('kyc-rejected', '/zoltra-pay/how-it-works');
  // The explanation names the same documents as the form.
  await page.getByRole('button', { name: 'What the check asks for' }).click();
  const papers = page.locator('app-kyc-verification');
  await papers.getByRole('button', { name: 'Continue' }).click();
  await expect(papers.locator('li b')).toHaveText(['Proof of identity', 'Personal tax number', 'Import and export code']);
  // A photo that the user only tries out isn't uploaded.
  const sent: string[] = [];
  page.on('request', request => request.method() === 'POST' && request.url().includes('/files') && sent.push(request.url()));
  await papers.getByRole('button', { name: 'Continue' }).click();
  await papers.locator('input[type=file]').setInputFiles(PICTURE);
  await expect(papers.locator('.pic img')).toBeVisible();
  await papers.getByRole('button', { name: 'Continue' }).click();
  await expect(papers.getByRole('heading', { name: 'You are ready for the check' })).toBeVisible();
  expect(sent).toEqual([]);

  await page.goto('/zoltra-pay/virtual-account/detail');
  await page.getByRole('button', { name: 'Send KYC again' }).click();
  await replaceTaxNumber(page);
  await expect(page.getByText('Your identity is being checked')).toBeVisible();
  await expect(page).toHaveURL('/zoltra-pay/virtual-account/detail');
});

test('a business abroad is told that wallets are only for India, and can go to the home', async ({ page, signIn }) => {
  const expectRefusal = () => expect(page.getByRole('heading', { name: 'Wallets are for businesses in India' })).toBeVisible();
  await signIn('omar', '/zoltra-pay/phone');
  await expectRefusal();
  // No page of the wallet offers to open one either.
  await page.goto('/zoltra-pay/withdraw');
  await expectRefusal();
  await page.getByRole('button', { name: 'Go to home' }).click();
  await expect(page).toHaveURL('/tabs/home');
});

test('a user whose identity is confirmed or being checked is not asked for documents again', async ({ page, signIn }) => {
  for (const [account, said] of [
    ['meena', 'Your identity is confirmed already'],
    ['kyc-pending', 'Your identity is being checked'],
  ]) {
    await signIn(account, '/zoltra-pay/kyc-success');
    await page.getByRole('button', { name: 'Start' }).click();
    await expect(page.getByText(said)).toBeVisible();
    await expect(page).toHaveURL('/zoltra-pay/kyc-success');
  }
});

test('the wallet opens even if its services fail, but money can be withdrawn only after accepting the terms', async ({ page, signIn }) => {
  let isDown = true;
  await page.route(/transaction-phone|kyc\/statuses/, route => (isDown ? route.fulfill({ status: 500 }) : route.fallback()));
  await page.route('**/consents/status', route => route.fulfill(isDown ? { status: 500 } : { json: {} }));
  await signIn('meena', `/${routingURL.PhoneNumberConfirmationPage}`);
  await expectBalance(page, '8,42,350.00');
  isDown = false;
  await page.getByRole('button', { name: 'Withdraw' }).click();
  await expect(page.getByRole('heading', { name: 'A wallet for your trade' })).toBeVisible();
});

test('a wallet without a phone number leads to confirming one, whatever else does not answer', async ({ page, signIn }) => {
  await page.route('**/organization/transaction-phone', route => route.fulfill({ json: { organization: {} } }));
  await page.route('**/consents/status', () => undefined);
  await signIn('meena', '/zoltra-pay');
  await page.getByRole('button', { name: 'Withdraw' }).click();
  await expect(page.getByRole('heading', { name: 'Is this the phone for your wallet?' })).toBeVisible();
  await page.getByRole('button', { name: 'Send code' }).click();
  await expect(page.locator('app-code-dialog')).toContainText('the phone ending 0001');
});
