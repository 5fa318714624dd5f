import { answers } from '../platform/market/answers';
import '../platform/market/requirements'; // declares the ids below
import { newWallet, wallets } from '../platform/money/wallets';
import { idOf } from '../platform/world';
import { holdRequests, pressBack } from './fixture';
import { expect, test } from './overlays';

test('the browser’s Back closes open dialogs one by one before it leaves the page', async ({ page, signIn }) => {
  // While something is open, Back closes it without navigating, so `goBack` would wait until its timeout.
  const back = () => page.goBack({ timeout: 500 }).catch(() => null);
  await signIn('omar', '/tabs/home');
  await page.getByRole('button', { name: 'Search' }).first().click();
  await page.getByRole('textbox').fill('pepper');
  await page.keyboard.press('Enter');
  await page.locator('app-search-list').getByRole('button', { name: 'Send enquiry' }).first().click();
  const form = page.locator('app-send-enquiry');
  await form.getByRole('button', { name: 'USD' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(2);
  await back();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await expect(form).toBeVisible();
  await back();
  await expect(form).toHaveCount(0);
  await expect(page).toHaveURL(/search-results/);
  await back();
  await expect(page).not.toHaveURL(/search-results/);
});

test('a list keeps its place each time the user returns to it', async ({ page, signIn }) => {
  await signIn('omar', '/tabs/requirements');
  const card = (n: number) => page.locator('app-requirements-list app-requirement-card').nth(n);
  for (const n of [2, 12]) {
    await card(n).getByRole('heading').getByRole('button').click();
    await expect(page).not.toHaveURL(/tabs/);
    await page.goBack();
    await expect(page).toHaveURL(/tabs/);
    await expect(card(n)).toBeInViewport();
  }
  await signIn('meena', '/oms/new-order');
  const business = page.locator('app-oms-business-list .list button').nth(14);
  await business.click();
  await expect(page.locator('app-oms-order-create')).toBeVisible();
  await pressBack(page);
  await expect(page.locator('app-oms-order-create')).toHaveCount(0);
  await expect(business).toBeInViewport();
});

test('the phone’s back button closes only the topmost dialog, even when pressed twice', async ({ page, signIn, overlays }) => {
  await signIn('omar', '/tabs/business');
  void overlays.modal('CategorySubcategoryMultiModelPage', { isMultiSelect: false });
  const picker = page.locator('app-category-subcategory-multi-model');
  await picker.getByRole('option', { name: 'Spices' }).click();
  await expect(picker.getByRole('option', { name: 'Cumin' })).toBeVisible();

  const question = { title: 'Sure?', yes: 'Yes', no: 'No' };
  const kinds = {
    'app-currency': () => overlays.modal('CurrencyPage', {}),
    'app-help-support': () => overlays.modal('HelpSupportPage', {}),
    'app-question': () => overlays.dialog('QuestionComponent', question),
  };
  for (const [kind, open] of Object.entries(kinds)) {
    void open();
    await expect(page.locator(kind)).toBeVisible();
    await pressBack(page, 2);
    await expect(page.locator(kind)).toHaveCount(0);
  }
  // In a dialog that ignores taps outside, Back chooses the “No” button. A dialog with only an “Okay” button stays open.
  const locked = { disableClose: true };
  const answer = overlays.dialog('QuestionComponent', question, locked);
  // A dialog takes the focus once it has opened.
  await expect(page.getByRole('heading', { name: 'Sure?' })).toBeFocused();
  await pressBack(page);
  expect(await answer).toBe(false);
  void overlays.dialog('QuestionComponent', { title: 'Read this', yes: 'Okay' }, locked);
  await expect(page.getByRole('heading', { name: 'Read this' })).toBeFocused();
  await pressBack(page);
  await page.getByRole('button', { name: 'Okay' }).click();

  // Back returns from the picker's second step to its first one, and then to the page.
  await expect(picker.getByRole('option', { name: 'Cumin' })).toBeVisible();
  await pressBack(page);
  await expect(picker.getByRole('option', { name: 'Spices' })).toBeVisible();
  await pressBack(page);
  await expect(picker).toHaveCount(0);
  await expect(page).toHaveURL('/tabs/business');
});

test(
  'on a page opened by a link, the phone’s back button leads to the same page as the arrow',
  { tag: '@phone' },
  async ({ page, signIn }) => {
    await signIn('omar', '/about');
    await expect(page.getByRole('button', { name: 'Back' })).toBeVisible();
    await pressBack(page);
    await expect(page).toHaveURL('/menu');
    await expect(page.getByRole('button', { name: 'Back' })).toHaveCount(0);
    await pressBack(page);
    await expect(page).toHaveURL('/tabs/home');
  },
);

test('a page still works after the user has gone back to it faster than pages move', async ({ page, signIn }) => {
  // Here they move, as on a phone.
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  await page.addInitScript(() => sessionStorage.removeItem('ionic-persist-config'));
  await signIn('omar');
  await page.getByRole('button', { name: 'Profile' }).click();
  await page.getByRole('button', { name: 'My requirements' }).click();
  await page.locator('app-my-requirements-list').getByRole('button', { name: 'Cumin' }).first().click();
  await expect(page).toHaveURL(/detail/);
  await page.evaluate(async () => {
    for (let i = 0; i < 3; i++) {
      history.back();
      await new Promise(done => setTimeout(done, 50));
    }
  });
  await expect(page).toHaveURL('/tabs/home');
  await page.getByRole('button', { name: 'Feed' }).click();
  await expect(page.getByRole('article').first()).toBeVisible();
});

test('pressing back while the next page loads cancels the navigation', async ({ page, signIn }) => {
  await signIn('omar', '/about');
  await expect(page.getByRole('button', { name: 'Back' })).toBeVisible();
  // The listener for the phone's back button loads separately. `pressBack` repeats the press until the listener is there.
  await pressBack(page);
  const next = page.getByRole('button', { name: 'Safety guidelines' });
  await expect(next).toBeVisible();
  const release = await holdRequests(page, '**/chunk-*.js');
  await next.click();
  await pressBack(page);
  release();
  await expect(page).toHaveURL('/menu');
});

test('the browser’s Back does not return to a page that was left with the arrow', async ({ page, signIn }) => {
  await signIn('omar', '/tabs/home');
  await page.getByRole('button', { name: 'Profile', exact: true }).click();
  await page.getByRole('button', { name: 'About us' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/menu');
  await page.goBack();
  await expect(page).toHaveURL('/tabs/home');
});

test('the arrow still leads to the previous page after a reload', async ({ page, signIn }) => {
  await signIn('omar', '/tabs/home');
  await page.getByRole('button', { name: /^Notifications/ }).click();
  await page.getByRole('button', { name: 'need your answer' }).click();
  await expect(page).toHaveURL('/pending-approvals');
  await page.reload();
  const back = page.getByRole('button', { name: 'Back' });
  await back.click();
  // An earlier second tap would go back one page too far.
  await expect(page.getByRole('heading', { name: 'Notifications' })).toBeVisible();
  await back.click();
  await expect(page).toHaveURL('/tabs/home');
});

test('Back skips the page of a deleted post, and the app returns from the offline page by itself', async ({ page, signIn, context }) => {
  await signIn('venkat', '/tabs/feed');
  await page.getByRole('button', { name: 'Open the post' }).first().click();
  await page.locator('app-post-detail').getByRole('button', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Delete post' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page).toHaveURL('/tabs/home');
  await page.goBack();
  await expect(page).toHaveURL('/tabs/feed');

  await context.setOffline(true);
  await expect(page.getByText('You are offline')).toBeVisible();
  await context.setOffline(false);
  await expect(page.getByText('You are offline')).toHaveCount(0);
  await expect(page).toHaveURL('/tabs/feed');
});

test('Back on a changed form asks first: “No” stays, and “Yes” leads to the previous page', async ({ page, signIn }) => {
  const checklist = '/upgrade-silver-benefits/silver';
  await signIn('basic', checklist);
  await page.getByRole('button', { name: /^Business details/ }).click();
  await expect(page.getByLabel('Business name')).toHaveValue(/./);
  for (const answer of ['No', 'Yes']) {
    await page.goBack();
    await page.getByRole('dialog').getByRole('button', { name: answer }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(page).toHaveURL(answer === 'No' ? /upgrade-business-details/ : checklist);
  }
});

test('on a page opened by its address, Back leads to the list that it belongs to', async ({ page, signIn }) => {
  const requirement = idOf('requirement', 6);
  for (const [address, list] of [
    [`/my-requirements/detail/${requirement}`, '/my-requirements'],
    [`/requirements/invite/${requirement}/Buy`, '/my-requirements'],
    [`/my-proposals/view/${idOf('requirement', 2)}`, '/my-proposals'],
    ['/enquiries-received', '/menu'],
  ]) {
    await signIn('meena', address);
    await page.getByRole('button', { name: 'Back' }).click();
    await expect(page).toHaveURL(list);
  }
});

test('Back from the KYC page that the home has opened returns to the home', async ({ page, signIn, platform }) => {
  const { organization } = platform.dev.account('start');
  wallets.add(newWallet(501, organization!._id, organization!.organization_name));
  // Without pending enquiries and proposals to answer, the home names the business's own next step.
  for (const { _id } of answers.filter(answer => answer.to === organization!._id)) answers.remove(_id);
  await signIn('start', '/tabs/home');
  await page.getByRole('button', { name: 'Complete KYC' }).click();
  await expect(page).toHaveURL('/kyc-information');
  await page.goBack();
  await expect(page).toHaveURL('/tabs/home');
});

test('after closing the credit application over the home, Back leads to the page before the home', async ({ page, signIn }) => {
  await signIn('pg-ready', '/menu');
  await page.getByRole('button', { name: 'Home', exact: true }).click();
  await page.getByRole('button', { name: /^Trade credit/ }).click();
  const application = page.locator('ion-modal app-pg-limit');
  await expect(application.getByRole('heading').first()).toBeVisible();
  await expect(page).toHaveURL('/tabs/home');
  await pressBack(page);
  await expect(application).toHaveCount(0);
  await page.goBack();
  await expect(page).toHaveURL('/menu');
});

test('whoever opens the chats from the feed comes back to the feed', async ({ page, signIn }) => {
  await signIn('omar', '/tabs/feed');
  const chats = page.getByRole('button', { name: /^Chats/ });
  await chats.click();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/tabs/feed');
  await chats.click();
  await expect(page).toHaveURL('/chats');
  await pressBack(page);
  await expect(page).toHaveURL('/tabs/feed');
});

test('the back button closes a form even while a toast shows', async ({ page, signIn }) => {
  await signIn('meena', '/tabs/products');
  await page.getByRole('button', { name: 'Add a product' }).click();
  const form = page.locator('app-add-product');
  await form.locator('app-act [type=submit]').click();
  await expect(page.locator('ion-toast')).toBeVisible();
  await pressBack(page);
  await expect(form).toHaveCount(0);
  await expect(page).toHaveURL('/tabs/products');
});

test('closing a form that was opened by its address does not reload the app', async ({ page, signIn }) => {
  await signIn('meena', '/tabs/requirements');
  await page.goto('/requirements/create');
  const close = page.getByRole('button', { name: 'Close' });
  await expect(close).toBeVisible();
  await page.evaluate(() => Object.assign(window, { isSameStart: true }));
  await close.click();
  await expect(page).toHaveURL('/tabs/requirements');
  await expect(page.locator('app-requirement-card').first()).toBeVisible();
  expect(await page.evaluate(() => 'isSameStart' in window)).toBe(true);
  // The browser's Back doesn't open the form again either.
  await page.goBack();
  await expect(page).toHaveURL('/tabs/requirements');
});

test('the browser’s theme colour follows the page or dialog on top', async ({ page, signIn, overlays }) => {
  await signIn('omar', '/tabs/home');
  const expectThemeColour = (colour: string) => expect(page.locator('meta[name="theme-color"]')).toHaveAttribute('content', colour);
  await expectThemeColour('#fff');
  await page.getByRole('navigation').getByRole('button', { name: 'Feed' }).click();
  await expectThemeColour('#70a753');
  void overlays.modal('CurrencyPage', {});
  await expectThemeColour('#fff');
  await expect(page.locator('app-currency')).toBeVisible();
  await pressBack(page);
  await expectThemeColour('#70a753');
  await pressBack(page);
  await expectThemeColour('#fff');

  void overlays.modal('MoneyAddedSuccessfullyPage', {});
  await expect(page.locator('app-success')).toBeVisible();
  await expectThemeColour('#70a753');
  await pressBack(page);
  await expectThemeColour('#fff');

  // The colour of a market tab depends on its view.
  await page.goto('/tabs/products');
  await page.getByRole('tab', { name: 'Silver' }).click();
  await expectThemeColour('#067bc2');
  void overlays.modal('CurrencyPage', {});
  await expectThemeColour('#fff');
  await expect(page.locator('app-currency')).toBeVisible();
  await pressBack(page);
  await expectThemeColour('#067bc2');
});
