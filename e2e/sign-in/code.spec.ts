import type { Page } from '@playwright/test';
import { SIX_DIGITS } from '../../platform/codes';
import { expect, holdRequests, loseResponse, test } from '../fixture';

async function askForCode(page: Page, address: string): Promise<void> {
  await page.getByLabel('E-mail').fill(address);
  await page.getByRole('button', { name: 'Send code' }).click();
}
const code = (page: Page) => page.getByLabel('Six-digit code');

test('a returning user logs in with an e-mail address and a code', async ({ page, look }) => {
  // Something that isn't the app, to which the back button leads at the end.
  await page.goto('/assets/icon.svg');
  await page.goto('/');
  await page.getByRole('button', { name: 'Log in or sign up' }).click();
  await look('login');
  await askForCode(page, 'Meena@KaveriAgro.test');
  await expect(page.getByText('meena@kaveriagro.test')).toBeVisible();
  await look('code');
  // The user has typed two digits, then pastes a line of the e-mail that contains the whole code.
  await code(page).pressSequentially('40');
  await page.evaluate(() => document.execCommand('insertText', false, 'Your code: 407 218'));
  await expect(page).toHaveURL('/tabs/home');
  // The header doesn't name a tier that hasn't loaded yet.
  await expect(page.locator('app-header')).toContainText('Kaveri Agro Exports');
  await expect(page.locator('app-header')).not.toContainText('Gold');

  // The pages of the sign-in are gone from the history.
  await page.goBack();
  await expect(page).toHaveURL('/assets/icon.svg');
  await page.goto('/login');
  await expect(page).toHaveURL('/tabs/home');
});

test('a wrong code can be corrected, and a new one requested after a while', async ({ page, clock, look }) => {
  await page.goto('/login');
  await askForCode(page, 'meena@kaveriagro.test');
  await code(page).fill('4072');
  await page.getByRole('button', { name: 'Verify' }).click();
  await expect(page.getByText('Type all six digits')).toBeVisible();
  await code(page).fill('111111');
  await expect(page.locator('app-code-field').getByText('This code is not right')).toBeVisible();
  await look('code-wrong');

  const again = page.getByRole('button', { name: 'Send a new code' });
  await expect(page.getByText(/You can ask for a new code in \d+ seconds/)).toBeVisible();
  // The countdown continues while the user is on another page, and the code stays valid.
  await page.getByRole('button', { name: 'Change' }).click();
  await page.getByRole('button', { name: 'Send code' }).click();
  await expect(page.locator('app-field').getByText(/Please wait for \d+ seconds/)).toBeVisible();
  await look('login-wait');
  await page.getByRole('button', { name: 'Enter the code' }).click();
  await expect(page.getByText(/new code in \d+ seconds/)).toBeVisible();
  await expect(again).toBeHidden();
  // The phone closes the app while the user reads their mail.
  await page.goto('/');
  await page.getByRole('button', { name: 'Log in or sign up' }).click();
  await expect(page.getByLabel('E-mail')).toHaveValue('meena@kaveriagro.test');
  await page.getByRole('button', { name: 'Enter the code' }).click();
  await clock.pass(30);
  // A code that was typed while the app still requests a new one needn't be typed again.
  const release = await holdRequests(page, '**/generate-otp/*', 1);
  await again.click();
  await expect(again).toBeHidden();
  await code(page).fill(SIX_DIGITS);
  release();
  await expect(page).toHaveURL('/tabs/home');
});

test('a user who gets no code reads the reason in their own language', async ({ page }) => {
  await page.goto('/login');
  await page.evaluate(() => localStorage.setItem('languageCode', 'ms'));
  await page.reload();
  await page.getByLabel('E-mel').fill('blocked@demo.test');
  await page.getByLabel('E-mel').press('Enter');
  await expect(page.locator('app-field').getByText('Alamat ini disekat')).toBeVisible();
});

test('an e-mail address may need a captcha, for the first or for the next code', async ({ page, clock, look }) => {
  await page.goto('/login');
  // The focus shows that the page has finished opening.
  await expect(page.getByLabel('E-mail')).toBeFocused();
  await askForCode(page, 'blocked@demo.test');
  await expect(page.locator('app-field').getByText('This address is blocked')).toBeVisible();

  await askForCode(page, 'captcha@demo.test');
  const text = page.getByLabel('What does the picture say?');
  await expect(text).toBeFocused();
  await look('login-captcha');
  await text.fill('wrong');
  await text.press('Enter');
  await expect(page.getByText('That was not right')).toBeVisible();
  await text.fill('k7m4p');
  await text.press('Enter');
  await expect(code(page)).toBeFocused();

  await clock.pass(31);
  await page.getByRole('button', { name: 'Send a new code' }).click();
  await expect(text).toHaveValue('');
  await expect(page.getByLabel('E-mail')).toHaveValue('captcha@demo.test');
});

test('a correct code logs the user in even if the response is lost', async ({ page }) => {
  await page.goto('/login');
  await askForCode(page, 'meena@kaveriagro.test');
  await loseResponse(page, '**/otp-login/*');
  await code(page).fill(SIX_DIGITS);
  await expect(page).toHaveURL('/tabs/home');
});

test('the login says when the connection is slow or fails, and keeps what was typed', async ({ page, platform, clock, look }) => {
  await page.goto('/login');
  const send = page.getByRole('button', { name: 'Send code' });
  // Neither the request nor its automatic retry gets a response.
  await page.route('**/generate-otp/*', () => undefined, { times: 2 });
  await askForCode(page, 'meena@kaveriagro.test');
  await expect(send).toBeDisabled();
  await clock.pass(6);
  await expect(page.getByText('The connection is slow')).toBeVisible();
  await look('login-slow');
  await clock.pass(25);
  await expect(page.locator('form').getByText('The connection dropped')).toBeVisible();

  await page.route('**/generate-otp/*', route => route.abort('connectionreset'), { times: 2 });
  await send.click();
  await clock.pass(6);
  await expect(page.locator('form').getByText('The connection dropped')).toBeVisible();
  await expect(page.getByLabel('E-mail')).toHaveValue('meena@kaveriagro.test');
  await send.click();

  platform.dev.failNext('POST ACC/auth/otp-login/:channel', 'The service is being repaired');
  await code(page).fill(SIX_DIGITS);
  await expect(page.locator('form').getByText('The service is being repaired')).toBeVisible();
  // The business's records fail to load, so the home opens with those from the sign-in.
  platform.dev.failNext('GET NET/sn-org-profile/org/get-user-data');
  await page.getByRole('button', { name: 'Verify' }).click();
  await expect(page).toHaveURL('/tabs/home');
});

test('a new user is asked for their name first', async ({ page, look }) => {
  await page.goto('/login');
  await askForCode(page, 'asha@newfirm.test');
  await code(page).fill(SIX_DIGITS);
  await page.getByLabel('First name').fill('A');
  await page.getByRole('button', { name: 'Next' }).click();
  await expect(page.getByText('Type at least two letters')).toBeVisible();
  await look('name');
  await page.getByLabel('First name').fill('Asha');
  await page.reload();
  await expect(page.getByLabel('First name')).toHaveValue('Asha');
  // Opening the app anew doesn't skip this step either.
  await page.goto('/');
  await expect(page.getByLabel('First name')).toHaveValue('Asha');
  await page.getByLabel('Last name').fill('Rao');
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/onboarding');
});

for (const [account, place] of [
  ['groups', '/organization/select'],
  ['lines', /product-lines/],
  ['claim', '/onboarding-organizations'],
  ['invited', '/organization-create'],
] as const)
  test(`after the login the account "${account}" is led to what it still has to do`, async ({ page }) => {
    await page.goto('/login');
    await askForCode(page, `${account}@demo.test`);
    await code(page).fill(SIX_DIGITS);
    await expect(page).toHaveURL(place);
  });

test('a login that was interrupted is completed when the app opens again', async ({ page, platform }) => {
  // The phone has no data of the business yet, and the first request for it gets no response.
  await page.goto('/login');
  const businessRequest = new Promise(resolve => void page.route('**/org/get-user-data*', resolve, { times: 1 }));
  await askForCode(page, 'meena@kaveriagro.test');
  await code(page).fill(SIX_DIGITS);
  await businessRequest;
  platform.dev.failNext('GET NET/sn-org-profile/org/get-user-data');
  await page.goto('/');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page).toHaveURL('/tabs/home');
});

test('a lost network keeps what a new user has typed', async ({ page, context, clock }) => {
  const loseNetwork = async () => {
    await page.waitForLoadState('networkidle');
    await context.setOffline(true);
    await clock.pass(4);
    await expect(page.getByText('You are offline')).toBeVisible();
    await context.setOffline(false);
    await expect(page.getByText('You are offline')).toHaveCount(0);
  };
  await page.goto('/login');
  await page.getByLabel('E-mail').fill('tara@newfirm.test');
  await page.reload();
  await expect(page.getByLabel('E-mail')).toHaveValue('tara@newfirm.test');
  await loseNetwork();
  await expect(page.getByLabel('E-mail')).toHaveValue('tara@newfirm.test');
  await page.getByRole('button', { name: 'Send code' }).click();
  await code(page).fill(SIX_DIGITS);
  await page.getByLabel('First name').fill('Tara');
  await loseNetwork();
  await expect(page.getByLabel('First name')).toHaveValue('Tara');
  await page.getByLabel('Last name').fill('Rao');
  await page.keyboard.press('Enter');

  await page.getByRole('option', { name: 'India', exact: true }).click();
  await page.getByLabel('Phone number').fill('90000 00780');
  await loseNetwork();
  await expect(page.getByLabel('Phone number')).toHaveValue('90000 00780');
});

test('a lost network keeps the goods that were chosen', async ({ page, context, clock, signIn }) => {
  await signIn('lines', '/');
  const { _id } = await page.evaluate(() => JSON.parse(localStorage.getItem('sn-org-profile')!) as { _id: string });
  await page.goto(`/product-lines/${_id}`);
  await page.getByRole('checkbox', { name: 'Spices' }).click();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByRole('button', { name: 'Turmeric' }).click();
  await page.waitForLoadState('networkidle');
  await context.setOffline(true);
  await clock.pass(4);
  await expect(page.getByText('You are offline')).toBeVisible();
  await context.setOffline(false);
  await expect(page.getByText('You are offline')).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Turmeric' })).toHaveAttribute('aria-pressed', 'true');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page).toHaveURL('/tabs/home');
});
