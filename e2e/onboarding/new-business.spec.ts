import type { Page } from '@playwright/test';
import { organizations } from '../../platform/businesses/organizations';
import { FOUR_DIGITS, SIX_DIGITS } from '../../platform/codes';
import { workflowRoute } from '../../platform/endpoint';
import { expect, loseResponse, tap, test as base } from '../fixture';

/** Signs in with a new e-mail address, which has no phone and no business yet. */
const test = base.extend<{ newUser(address: string, path?: string): Promise<void> }>({
  newUser: ({ page, signIn }, use) =>
    use(async (email, path) => {
      await page.request.post('/accounts/auth/generate-otp/Email', { data: { email } });
      await page.request.post('/accounts/auth/otp-login/Email', { data: { email, otp: Number(SIX_DIGITS) } });
      await signIn(email, path);
    }),
});

const stored = (page: Page, key: string) =>
  page.evaluate(k => JSON.parse(localStorage.getItem(k) ?? 'null') as Record<string, unknown> | null, key);
async function choose(page: Page, field: string, option: string): Promise<void> {
  await page.getByLabel(field).click();
  await page.getByRole('option', { name: option }).click();
  // The picker has the same label as its field, so it must have closed.
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page.getByLabel(field)).toContainText(option);
}
async function enterPhone(page: Page, country: string, phone: string): Promise<void> {
  await page.getByRole('combobox').fill(country);
  await page.getByRole('option', { name: country, exact: true }).click();
  await page.getByLabel('Phone number').fill(phone);
  await tap(page, 'Continue');
}

test('a new business in India signs up: country, phone, tax numbers, goods, home', async ({ page, newUser, look }) => {
  await newUser('asha@noyyalleaf.test');
  await expect(page).toHaveURL('/onboarding');
  await tap(page, 'Continue');
  await expect(page.locator('app-field').getByText('please select a valid country')).toBeVisible();
  await look('onboarding-country');
  await enterPhone(page, 'India', '90000 0077');
  await expect(page.getByText(/It should look like/)).toBeVisible();
  await page.getByLabel('Phone number').fill('90000 00777');
  await look('onboarding-phone');
  await tap(page, 'Continue');

  const code = page.getByLabel('Four-digit code');
  await code.fill('1111');
  await expect(page.locator('app-code-field').getByText('This code is not right')).toBeVisible();
  await look('onboarding-code');
  // The platform accepts the code, but the response is lost. A code is valid once, so sending it again would fail.
  await loseResponse(page, '**/verify-user-phone');
  await code.fill(FOUR_DIGITS);
  await expect(page).toHaveURL('/organization-create');

  await tap(page, 'Create business');
  await expect(page.getByText('Enter a valid business name')).toBeInViewport();
  await look('business-missing', 'whole');
  const iec = page.getByLabel('Import and export code');
  await iec.fill('1234567890');
  await expect(page.getByText('Enter a valid IEC number')).toBeVisible();
  await iec.fill('0588001122');
  await expect(page.getByLabel('Business name')).toHaveValue('Noyyal Leaf Traders');
  await expect(page.getByText('This PAN is right.')).toBeVisible();

  const pan = page.getByLabel('PAN', { exact: true });
  await pan.fill('zzzzz9999z');
  await expect(page.getByText('Enter a valid PAN number')).toBeVisible();
  await choose(page, 'State', 'Tamil Nadu');
  await choose(page, 'City', 'Tiruppur');
  await page.getByLabel('PIN code').fill('641604');

  // The phone closes the app while the user looks for their PAN card.
  await page.goto('/');
  await expect(page).toHaveURL('/organization-create');
  await expect(page.getByLabel('City')).toContainText('Tiruppur');
  // Letters typed into the middle stay there.
  await pan.fill('ABN4821K');
  for (const key of ['Home', 'ArrowRight', 'ArrowRight', 'c', 'p']) await pan.press(key);
  await expect(pan).toHaveValue('ABCPN4821K');
  await look('business', 'whole');
  await tap(page, 'Create business');

  await expect(page).toHaveURL(/\/product-lines\//);
  await page.getByRole('checkbox', { name: 'Spices' }).click();
  await look('product-lines');
  await tap(page, 'Next');
  await page.getByRole('button', { name: 'Turmeric' }).click();
  await look('product-lines-goods');
  await tap(page, 'Save');
  await expect(page).toHaveURL('/tabs/home');
  expect(await stored(page, 'sn-org-profile')).toMatchObject({
    business_name: 'Noyyal Leaf Traders',
    business_started_year: 2016,
    business_sub_categories: [{ category_name: 'Turmeric' }],
  });
});

test('an invited user can join the business, or decline and create their own', async ({ page, newUser, platform, look }) => {
  const call = 'POST PARTNER/transactions/user-invite';
  for (const [name, email] of [
    ['Amudha', 'amudha@kaveriagro.test'],
    ['Kannan', 'kannan@kaveriagro.test'],
  ])
    await platform.dev.sendAs('meena', call, { name, email });
  await newUser('amudha@kaveriagro.test');
  await expect(page.getByRole('heading', { name: 'Kaveri Agro Exports asks you to join' })).toBeVisible();
  await expect(page.getByText('meena@kaveriagro.test')).toBeVisible();
  await look('invited-to-join');
  platform.dev.failNext('POST ACC/user/invitations/:organization');
  await tap(page, 'Join');
  await expect(page.getByText('Something went wrong')).toBeVisible();
  // The user has joined, but the responses are lost. “Decline” must not tell them that they have declined.
  await loseResponse(page, '**/user/invitations/*', 2);
  await tap(page, 'Join');
  await expect(page.getByText('The connection dropped')).toBeVisible();
  await tap(page, 'Decline');
  await expect(page.getByText('You have answered already')).toBeVisible();
  await tap(page, 'Join');
  await expect(page).toHaveURL('/tabs/home');
  expect(await stored(page, 'sn-org-profile')).toMatchObject({ business_name: 'Kaveri Agro Exports' });

  await newUser('kannan@kaveriagro.test');
  await tap(page, 'Decline');
  await expect(page).toHaveURL('/onboarding');
});

test('a user can change the country during the sign-up, and some countries need no phone code', async ({ page, newUser, look }) => {
  await newUser('jan@elbkontor.test');
  await enterPhone(page, 'India', '90000 00778');
  await expect(page.getByLabel('Four-digit code')).toBeVisible();
  await tap(page, 'Back');
  await tap(page, 'Change');
  await enterPhone(page, 'Germany', '+91 90000 00778');
  await expect(page.getByText('Check the number')).toBeVisible();
  await page.getByLabel('Phone number').fill('030 901820');
  await tap(page, 'Continue');

  await expect(page).toHaveURL('/organization-create');
  await expect(page.getByLabel('Postal code')).toBeVisible();
  await expect(page.getByLabel('PAN', { exact: true })).toHaveCount(0);
  await page.getByLabel('Business name').pressSequentially('Elbkontor & Söhne');
  await expect(page.getByLabel('Business name')).toHaveValue('Elbkontor & Sohne');
  // A phone's keyboard sends the whole word with each letter.
  const keyboard = await page.context().newCDPSession(page);
  for (const text of ['-K', '-Kö', '-Köl', '-Köln'])
    await keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  await keyboard.send('Input.insertText', { text: '-Köln' });
  await expect(page.getByLabel('Business name')).toHaveValue('Elbkontor & Sohne-Koln');
  await page.getByLabel('Address Optional').pressSequentially('Am Kai 12/4, Hof 2 🚢');
  await expect(page.getByLabel('Address Optional')).toHaveValue('Am Kai 12/4, Hof 2 ');
  await choose(page, 'State', 'Hamburg');
  await choose(page, 'City', 'Hamburg');
  await page.getByLabel('Postal code').fill('20457');
  await page.getByRole('radio', { name: 'Exporter' }).click();
  await look('business-germany', 'whole');

  // The form keeps what was typed while the user returns to an earlier step.
  await tap(page, 'Back');
  await expect(page.locator('app-phone-field input')).toHaveValue('30 901820');
  await tap(page, 'Continue');
  await tap(page, 'Create business');
  await expect(page).toHaveURL(/\/product-lines\//);
  expect(await stored(page, 'organization')).toMatchObject({ organization_phone_number: { phone_number: '30901820', ext: '49' } });
  await tap(page, 'Skip');
  await expect(page).toHaveURL('/tabs/home');
});

test('a phone number that cannot get a code can be replaced', async ({ page, newUser, platform }) => {
  await newUser('mira@newfirm.test');
  platform.dev.next('POST ACC/otp/send-otp-through-sms', { fail: 'This phone gets no messages', status: 400 });
  await enterPhone(page, 'India', '90000 00780');
  await expect(page.getByRole('alert').getByText('This phone gets no messages')).toBeVisible();
  await page.getByLabel('Phone number').fill('90000 00781');
  await tap(page, 'Continue');
  await expect(page.getByText('+91 90000 00781')).toBeVisible();
  await expect(page.getByLabel('Four-digit code')).toBeFocused();
});

test('a new code can be requested during the sign-up, and a failed request keeps what was typed', async ({
  page,
  newUser,
  platform,
  clock,
  look,
}) => {
  platform.dev.failNext('GET ACC/countries');
  await newUser('ravi@newfirm.test');
  await tap(page, 'Try again');
  // The request whether this country needs a phone code fails. Without its response the user can't continue.
  platform.dev.next('GET ACC/global/get-system-config/applicable-countries-phone-otp-verification', { fail: true, times: 2 });
  await enterPhone(page, 'India', '90000 00779');
  await expect(page.locator('app-act').getByText('Something went wrong')).toBeVisible();
  // With delayed responses the second failure is still to come.
  await expect(async () => {
    await tap(page, 'Continue');
    await expect(page.getByLabel('Four-digit code')).toBeFocused({ timeout: 3000 });
  }).toPass();
  const again = page.getByRole('button', { name: 'Send a new code' });
  await clock.pass(10);
  await expect(page.getByText(/new code in (20|1\d) seconds/)).toBeVisible();
  await clock.pass(21);
  await again.click();
  await expect(again).toBeHidden();
  // Going back to check the number keeps the code valid and the countdown running.
  let sent = 0;
  page.on('request', r => (sent += Number(r.url().includes('send-otp-through-sms'))));
  await clock.pass(5);
  await tap(page, 'Back');
  await tap(page, 'Continue');
  await expect(page.getByText(/new code in [12]\d seconds/)).toBeVisible();
  // So does opening the app again after the phone has closed it.
  await page.goto('/');
  await expect(page.getByText('+91 90000 00779')).toBeVisible();
  await expect(page.getByText(/new code in \d+ seconds/)).toBeVisible();
  expect(sent).toBe(0);

  platform.dev.failNext('POST ACC/organization/existing-organizations');
  await page.getByLabel('Four-digit code').fill(FOUR_DIGITS);
  await expect(page.locator('app-act').getByText('Something went wrong')).toBeVisible();
  // The code is used up, but the phone number is already confirmed.
  await tap(page, 'Continue');
  await expect(page).toHaveURL('/organization-create');

  platform.dev.failNext('POST ACC/organization/existing-organizations');
  await page.goto('/');
  await expect(page.getByText('We could not look for your business')).toBeVisible();
  await look('onboarding-lookup-failed');
  await tap(page, 'Try again');
  await expect(page).toHaveURL('/organization-create');
});

test('a new business is created only once, even if the response is lost', async ({ page, newUser, platform, look }) => {
  await newUser('lena@newfirm.test');
  await enterPhone(page, 'Germany', '030 901821');
  const save = page.getByRole('button', { name: 'Create business' });
  await page.getByLabel('Business name').fill('Lena Handel GmbH');
  await choose(page, 'State', 'Berlin');
  await choose(page, 'City', 'Berlin');
  await page.getByLabel('Postal code').fill('10115');

  platform.dev.next(workflowRoute('vemo-claim-realm-data'), { fail: 'This name is taken', status: 400 });
  await save.click();
  await expect(page.locator('app-act').getByText('This name is taken')).toBeVisible();
  await look('business-refused', 'whole');
  await expect(page.getByLabel('Business name')).toHaveValue('Lena Handel GmbH');

  await loseResponse(page, '**/vemo-claim-realm-data', 2);
  await save.click();
  await expect(page.locator('app-act').getByText('The connection dropped')).toBeVisible();
  await save.click();
  await expect(page).toHaveURL(/\/product-lines\//);
  expect(organizations.filter(o => o.organization_name === 'Lena Handel GmbH')).toHaveLength(1);
});

test('the form for a new business keeps its text after the session has ended', async ({ page, newUser, platform }) => {
  const address = 'nils@newfirm.test';
  await newUser(address);
  await enterPhone(page, 'Germany', '030 901822');
  await page.getByLabel('Business name').fill('Nils Handel GmbH');
  await choose(page, 'State', 'Berlin');
  await choose(page, 'City', 'Berlin');
  await page.getByLabel('Postal code').fill('10115');
  platform.dev.endSession(address);
  await tap(page, 'Create business');
  await tap(page, 'Log in or sign up');
  await page.getByLabel('E-mail').fill(address);
  await tap(page, 'Send code');
  await page.getByLabel('Six-digit code').fill(SIX_DIGITS);
  await page.getByLabel('First name').fill('Nils');
  await page.getByLabel('Last name').fill('Brandt');
  await tap(page, 'Next');
  await expect(page.getByLabel('Business name')).toHaveValue('Nils Handel GmbH');
});
