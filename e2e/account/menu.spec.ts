import { expect, test } from '../fixture';

const MENU = '/menu';

/** Each entry and the address that it opens. */
const ENTRIES = {
  'See public page': /^\/business\/\w+\/kaveri-agro-exports$/,
  'My orders': '/oms/my-orders',
  'Orders placed': '/oms/my-orders?side=placed',
  'Orders received': '/oms/my-orders?side=received',
  'My requirements': '/my-requirements',
  'My proposals and enquiries': '/my-proposals',
  'Enquiries for my products': '/enquiries-received',
  'Products I asked about': '/my-enquiries/products',
  'Importers’ requirements': '/importer-demands',
  'My services': '/my-services',
  'What you owe': '/payments',
  'Trade documents': '/transactions/Sale',
  'Canara Coastal Bank': '/zoltra-pay/bank-account-detail/7001',
  'Business details': /^\/edit-profile\/\w+\/\w+$/,
  'Who viewed your business page': '/profile-views',
  'Directors and partners': '/directors-kyc',
  'Invite users': '/invited-users',
  'Your phone number': '/onboarding?for=phone',
  Language: '/choose-language',
  'Currency converter': '/currency-converter',
  'Suggest a feature': '/request-feature',
  'Safety guidelines': '/safety-guidelines',
  'About us': '/about',
  Home: '/tabs/home',
  Feed: '/tabs/feed',
  Trades: '/zg-trades',
};

test('every entry of the account menu opens its page', async ({ page, context, signIn, look }) => {
  test.slow();
  await signIn('meena', MENU);
  const menu = page.locator('app-menu');
  await expect(menu.getByText('2 to accept')).toBeVisible();
  await expect(menu.getByRole('button', { name: 'Enquiries for my products 25' })).toBeVisible();
  await look('menu', 'whole');
  for (const [entry, address] of Object.entries(ENTRIES)) {
    await menu.getByRole('button', { name: entry }).first().click();
    await expect(page, entry).toHaveURL(url => {
      const here = url.pathname + url.search;
      return typeof address === 'string' ? here === address : address.test(here);
    });
    await page.goBack();
    await expect(menu).toHaveCount(1);
    await expect(menu.getByText('Importers’ requirements')).toBeVisible();
  }
  const terms = context.waitForEvent('page');
  await menu.getByRole('button', { name: 'Terms and conditions' }).click();
  await expect((await terms).getByRole('heading').first()).toBeVisible();
});

test('a business whose home shows no money opens its wallet from the menu', async ({ page, signIn }) => {
  await signIn('suresh', MENU);
  await page.getByRole('button', { name: 'Wallet' }).click();
  await expect(page).toHaveURL('/zoltra-pay/virtual-account/detail');
});

test('a user without KYC is led to it from the menu, and can postpone it', async ({ page, signIn, look }) => {
  await signIn('start', MENU);
  const dialog = page.getByRole('dialog');
  await page.getByRole('button', { name: 'Complete KYC' }).click();
  await look('complete-kyc');
  await dialog.getByRole('button', { name: 'Not now' }).click();
  await expect(dialog).toHaveCount(0);
  await page.getByRole('button', { name: 'Complete KYC' }).click();
  await dialog.getByRole('button', { name: 'Complete KYC' }).click();
  await expect(page).toHaveURL('/business-type?fromPage=bcjDocumentUpload');
});

test('the menu offers guests the login, and hides what needs a business', async ({ page, signIn, look }) => {
  await signIn('guest', MENU);
  await expect(page.getByText('Importers’ requirements')).toBeVisible();
  await look('menu-guest');
  for (const entry of ['My orders', 'Bank accounts', 'Currency converter', 'Log out']) await expect(page.getByText(entry)).toHaveCount(0);
  await page.getByRole('button', { name: 'Log in' }).click();
  await expect(page).toHaveURL('/login');
});

test('logging out also logs out of the trades module, even if that loads slowly, and removes the user’s stored data', async ({
  page,
  signIn,
  platform,
}) => {
  await signIn('meena', MENU);
  // The app requests the page twice: to see whether it can be reached, and in the hidden frame.
  platform.dev.next('GET PARTNER/trades', { delay: 2500, times: 2 });
  await page.getByRole('button', { name: 'Log out' }).click();
  await expect(page).toHaveURL('/landing');
  await expect(page.frameLocator('#tempIframe').locator('body')).toContainText('You are logged out');
  const left = await page.evaluate(() => Object.entries(localStorage).filter(([key]) => key !== 'languageJSON'));
  expect(left.filter(entry => /kaveri|meena|ravichandran|token/i.test(entry.join()))).toEqual([]);
});

test('logging out in one window also logs out the others', async ({ page, context, signIn }) => {
  await signIn('meena', '/invited-users');
  await page.getByRole('button', { name: 'Invite somebody' }).click();
  // This embedded page has to close, too.
  await expect(page.frameLocator('iframe').getByLabel('E-mail')).toBeVisible();
  const second = await context.newPage();
  await second.goto(MENU);
  await second.getByRole('button', { name: 'Log out' }).click();
  await expect(page).toHaveURL('/landing');
});

test('closing the app right after "Log out" leaves no session behind', async ({ page, signIn }) => {
  await signIn('meena', MENU);
  await page.getByRole('button', { name: 'Log out' }).click();
  await page.reload();
  await expect(page).not.toHaveURL(MENU);
  expect(await page.evaluate(() => localStorage.getItem('accessToken'))).toBeNull();
  await expect(page.frameLocator('#tempIframe').locator('body')).toContainText('You are logged out');
});

test('the help shows the contacts that have loaded, and offers to try again if none has', async ({
  page,
  context,
  signIn,
  platform,
  look,
}) => {
  await context.route('https://wa.me/**', route => route.fulfill({ body: 'Chat' }));
  await signIn('meena', MENU);
  const help = page.getByRole('button', { name: 'Help and support' });
  const button = (name: string) => page.locator('app-help-support').getByRole('button', { name });
  const CONTACTS = 'GET HOST/zoltraservices';

  await help.click();
  await expect(button('Write an e-mail')).toContainText('help@zoltraglobal.test');
  await look('help');
  const chat = context.waitForEvent('page');
  await button('Write on WhatsApp').click();
  await expect(await chat).toHaveURL('https://wa.me/919000000900');
  await (await chat).close();
  await button('Close').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);

  platform.dev.failNext(CONTACTS);
  await help.click();
  // The page requests all three contacts at once. The first request to arrive fails, so two contacts show.
  const shown = page.locator('app-help-support').getByRole('button', { name: /WhatsApp|Book a call|e-mail/ });
  await expect(shown).toHaveCount(2);
  await expect(shown.first()).toBeEnabled();
  await button('Close').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);

  platform.dev.next(CONTACTS, { fail: true, times: 3 });
  await help.click();
  await button('Try again').click();
  await expect(button('Book a call')).toBeEnabled();
});
