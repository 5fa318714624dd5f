import { answers } from '../platform/market/answers';
import '../platform/market/requirements'; // declares the ids below
import { newWallet, wallets } from '../platform/money/wallets';
import { idOf } from '../platform/world';
import { pressBack } from './fixture';
import { expect, test } from './over';

test('a browser’s Back closes one thing after the other, and only then leaves the page', async ({ page, signIn }) => {
  // The browser goes nowhere as long as there is something to close.
  const back = () => page.goBack({ timeout: 500 }).catch(() => null);
  await signIn('omar', '/tabs/home');
  await page.getByRole('button', { name: 'Search' }).first().click();
  await page.getByRole('textbox').fill('pepper');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Send enquiry' }).first().click();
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

test('the back button closes only what lies on top, however fast it is pressed', async ({ page, signIn, over }) => {
  await signIn('omar', '/tabs/business');
  void over.modal('CategorySubcategoryMultiModelPage', { isMultiSelect: false });
  const picker = page.locator('app-category-subcategory-multi-model');
  await picker.getByRole('option', { name: 'Spices' }).click();
  await expect(picker.getByRole('option', { name: 'Cumin' })).toBeVisible();

  const question = { title: 'Sure?', yes: 'Yes', no: 'No' };
  const kinds = {
    'app-currency': () => over.modal('CurrencyPage', {}),
    'app-help-support': () => over.modal('HelpSupportPage', {}),
    'app-question': () => over.dialog('QuestionComponent', question),
  };
  for (const [kind, open] of Object.entries(kinds)) {
    void open();
    await expect(page.locator(kind)).toBeVisible();
    await pressBack(page, 2);
    await expect(page.locator(kind)).toHaveCount(0);
  }
  // Where a tap outside does nothing, it takes the way out that is offered. What only waits for a yes stays.
  const locked = { disableClose: true };
  const answer = over.dialog('QuestionComponent', question, locked);
  await expect(page.locator('app-question')).toBeVisible();
  await pressBack(page);
  expect(await answer).toBe(false);
  void over.dialog('QuestionComponent', { title: 'Read this', yes: 'Okay' }, locked);
  await expect(page.locator('app-question')).toBeVisible();
  await pressBack(page);
  await page.getByRole('button', { name: 'Okay' }).click();

  // The picker's second step is still there, then its first one, then the page.
  await expect(picker.getByRole('option', { name: 'Cumin' })).toBeVisible();
  await pressBack(page);
  await expect(picker.getByRole('option', { name: 'Spices' })).toBeVisible();
  await pressBack(page);
  await expect(picker).toHaveCount(0);
  await expect(page).toHaveURL('/tabs/business');
});

test('after a link the back button leads where the arrow does', { tag: '@phone' }, async ({ page, signIn }) => {
  await signIn('omar', '/about');
  await expect(page.getByRole('button', { name: 'Back' })).toBeVisible();
  await pressBack(page);
  await expect(page).toHaveURL('/menu');
  await pressBack(page);
  await expect(page).toHaveURL('/tabs/home');
});

test('who presses back while something still loads stays where they are', async ({ page, signIn }) => {
  await signIn('omar', '/about');
  await expect(page.getByRole('button', { name: 'Back' })).toBeVisible();
  // What listens to the phone's button is a part that loads by itself: a press that was heard shows it is there.
  await pressBack(page);
  const next = page.getByRole('button', { name: 'Safety guidelines' });
  await expect(next).toBeVisible();
  let answer!: () => void;
  const held = new Promise<void>(done => (answer = done));
  await page.route('**/chunk-*.js', route => held.then(() => route.continue()));
  await next.click();
  await pressBack(page);
  answer();
  await expect(page).toHaveURL('/menu');
});

test('the browser’s Back agrees with the arrow', async ({ page, signIn }) => {
  await signIn('omar', '/tabs/home');
  await page.getByRole('button', { name: 'Profile', exact: true }).click();
  await page.getByRole('button', { name: 'About us' }).click();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/menu');
  await page.goBack();
  await expect(page).toHaveURL('/tabs/home');
});

test('the arrow leads to the page before also after that page was loaded anew', async ({ page, signIn }) => {
  await signIn('omar', '/tabs/home');
  await page.getByRole('button', { name: /^Notifications/ }).click();
  await page.getByRole('button', { name: 'need your answer' }).click();
  await expect(page).toHaveURL('/pending-approvals');
  await page.reload();
  const back = page.getByRole('button', { name: 'Back' });
  await back.click();
  // A second tap counts once the page is there; before that it would be one tap too many.
  await expect(page.getByRole('heading', { name: 'Notifications' })).toBeVisible();
  await back.click();
  await expect(page).toHaveURL('/tabs/home');
});

test('what is over is not met again by going back', async ({ page, signIn, context }) => {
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

test('whoever stays on a form after all leaves it later for the page before', async ({ page, signIn }) => {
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

test('a page opened by its address leads to the list that it belongs to', async ({ page, signIn }) => {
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

test('whoever turns back from what the home led to stays in the app', async ({ page, signIn, platform }) => {
  const { organization } = platform.dev.account('start');
  wallets.add(newWallet(501, organization!._id, organization!.organization_name));
  // Nobody waits for an answer, so that the home names what the business has to do for itself.
  for (const { _id } of answers.filter(answer => answer.to === organization!._id)) answers.remove(_id);
  await signIn('start', '/tabs/home');
  await page.getByRole('button', { name: 'Complete KYC' }).click();
  await expect(page).toHaveURL('/kyc-information');
  await page.goBack();
  await expect(page).toHaveURL('/tabs/home');
});

test('whoever is led back to the home is not led there again by going back', async ({ page, signIn }) => {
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

test('a toast is not in the way of the back button', async ({ page, signIn }) => {
  await signIn('meena', '/tabs/products');
  await page.getByRole('button', { name: 'Add a product' }).click();
  const form = page.locator('app-add-product');
  await form.locator('app-act [type=submit]').click();
  await expect(page.locator('ion-toast')).toBeVisible();
  await pressBack(page);
  await expect(form).toHaveCount(0);
  await expect(page).toHaveURL('/tabs/products');
});

test('a form opened by its address closes without starting the app again', async ({ page, signIn }) => {
  await signIn('meena', '/tabs/requirements');
  await page.goto('/requirements/create');
  const close = page.getByRole('button', { name: 'Close' });
  await expect(close).toBeVisible();
  await page.evaluate(() => Object.assign(window, { isSameStart: true }));
  await close.click();
  await expect(page).toHaveURL('/tabs/requirements');
  await expect(page.locator('app-requirement-card').first()).toBeVisible();
  expect(await page.evaluate(() => 'isSameStart' in window)).toBe(true);
  // Nor does the browser's Back lead into it.
  await page.goBack();
  await expect(page).toHaveURL('/tabs/requirements');
});

test('the frame of the browser is white unless the page that shows colours it', async ({ page, signIn, over }) => {
  await signIn('omar', '/tabs/home');
  const isColoured = (colour: string) => expect(page.locator('meta[name="theme-color"]')).toHaveAttribute('content', colour);
  await isColoured('#fff');
  await page.getByRole('navigation').getByRole('button', { name: 'Feed' }).click();
  await isColoured('#70a753');
  void over.modal('CurrencyPage', {});
  await isColoured('#fff');
  await expect(page.locator('app-currency')).toBeVisible();
  await pressBack(page);
  await isColoured('#70a753');
  await pressBack(page);
  await isColoured('#fff');

  void over.modal('MoneyAddedSuccessfullyPage', {});
  await expect(page.locator('app-success')).toBeVisible();
  await isColoured('#70a753');
  await pressBack(page);
  await isColoured('#fff');
});
