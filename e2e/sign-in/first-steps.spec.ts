import { expect, test } from '../fixture';

test('a guest chooses a country and a role, then looks around', async ({ page, look }) => {
  await page.goto('/');
  await page.getByRole('button', { name: 'Continue as guest' }).click();
  const start = page.getByRole('button', { name: 'Start looking' });
  await start.click();
  await expect(page.locator('app-field').getByText('Kindly select the country')).toBeVisible();
  await look('guest');
  await page.getByLabel('Country').click();
  await page.getByRole('option', { name: 'United Arab Emirates' }).click();
  await page.getByRole('radio', { name: 'Freight forwarder' }).click();
  await look('guest-filled');
  await start.click();
  await expect(page).toHaveURL('/tabs/home');
  const stored = await page.evaluate(() => ({ ...localStorage }));
  expect(stored).toMatchObject({ userMode: 'Guest', trader_type: 'FF' });
  expect(JSON.parse(stored['guestConfiguration'])).toMatchObject({ country: { country_code: 'AE' } });
});

test('a business that the app does not serve is led to the website', async ({ page, signIn, look }) => {
  await signIn('broker', '/web-app');
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'Open website' }).click();
  await expect((await opened).getByRole('heading')).toHaveText('Zoltra Global on the web');
  await look('web-app');
  await page.getByRole('button', { name: 'Log out' }).click();
  await expect(page).toHaveURL('/landing');
  expect(await page.evaluate(() => localStorage.getItem('accessToken'))).toBeNull();
});

test('a business that the app serves is led from the page about the website to the home', async ({ page, signIn }) => {
  await signIn('omar', '/web-app');
  await expect(page).toHaveURL('/tabs/home');
});

test('a user who imports and exports is asked to choose one of the two', async ({ page, signIn }) => {
  await signIn('both', '/web-app');
  await expect(page.getByRole('dialog')).toHaveCount(1);
});

test('another language applies at once, and is kept', async ({ page, signIn, look }) => {
  const letters: string[] = [];
  page.on('request', r => r.url().includes('devanagari') && letters.push(r.url()));
  await page.goto('/');
  await expect(page.getByRole('heading')).toHaveText(/Find your next trade partner/);
  expect(letters).toEqual([]);
  await page.getByRole('button', { name: 'English' }).click();
  await page.getByRole('radio', { name: 'हिन्दी' }).click();
  await look('language');
  await page.getByRole('button', { name: 'Use this language' }).click();
  await expect(page.getByRole('heading')).toHaveText('अपने व्यापार का सही साझेदार खोजें');
  await look('landing-hindi');
  await page.reload();
  await expect(page.getByRole('button', { name: 'हिन्दी' })).toBeVisible();

  await signIn('meena', '/choose-language');
  await page.getByRole('radio', { name: 'Bahasa Melayu' }).click();
  await page.getByRole('button', { name: 'Use this language' }).click();
  await expect(page).toHaveURL('/tabs/home');
  await expect(page.locator('app-tab-bar')).toContainText('Utama');
});
