import type { Page, Route } from '@playwright/test';
import { FOUR_DIGITS } from '../../platform/codes';
import { amendments } from '../../platform/orders/amendments';
import { orders as orderRows } from '../../platform/orders/orders';
import { cashewOrder, cuminOrder, newChilliOrder, type SampleOrder, turmericOrder } from '../../platform/orders/sample-orders';
import { expect, loseResponse, test } from '../fixture';
import { acceptOnTaskSheet } from '../orders/order';
import { nextStep, waitForHomeParts } from './home';

const TASKS = '/pending-approvals';
const LIST = 'GET OMS/order/get-order-list';
const APPROVE = 'POST OMS/order/bulk-approvals';
const CHANGES = 'GET OMS/order/amendment/organization';
const DELIVERIES = 'GET OMS/delivery-notes';

const tasks = (page: Page) => page.locator('app-pending-tasks');
const rows = (page: Page) => tasks(page).locator('section .list > *');
const row = ({ number }: SampleOrder, text = '') => new RegExp(text + number);
const bulkSwitch = (page: Page) => tasks(page).getByRole('switch', { name: 'Answer several orders at once' });
const dialog = (page: Page) => page.getByRole('dialog').filter({ has: page.locator('app-order-otp') });

test('a task opens from the home, and disappears once it is done', async ({ page, signIn, look }) => {
  await signIn('meena');
  await expect(nextStep(page)).toContainText('4 tasks need your answer');
  await page.getByRole('button', { name: 'Open tasks' }).click();
  await expect(rows(page)).toHaveText([
    row(turmericOrder, 'Changes to an order.*You sell to Qasr.*'),
    row(cuminOrder),
    row(newChilliOrder),
  ]);
  await expect(page.locator('app-pending-tasks app-delivery-note-list').getByRole('button')).toHaveCount(1);
  await look('tasks');

  // A user who doesn't agree can reject the order right there.
  await rows(page).filter({ hasText: 'Cumin seed' }).click();
  await page.getByRole('button', { name: 'Reject' }).click();
  await page.getByRole('dialog', { name: 'Reject this order' }).getByRole('button', { name: 'Cancel' }).click();
  await acceptOnTaskSheet(page);
  const toast = page.getByText('Accepted. Your partner has been told.');
  await expect(toast).toBeVisible();
  // The accepted order is gone, and the next task can be opened.
  await expect(rows(page)).toHaveCount(2);
  // The user accepts the new terms, which the other business has yet to accept.
  await rows(page).first().click();
  const change = page.locator('app-tpa-detail-bottom-sheet').frameLocator('iframe');
  await expect(change.locator('body')).toContainText('50% in advance');
  // The toast may cover the button.
  await expect(toast).toBeHidden();
  await change.getByRole('button', { name: 'Accept' }).click();
  await expect(rows(page)).toHaveCount(1);
  await page.goBack();
  await expect(nextStep(page)).toContainText('2 tasks need your answer');
});

test('a single open order can be read and accepted right from the home', async ({ page, signIn, platform }) => {
  platform.dev.set('order', cashewOrder.id, { state: 'closed' });
  await signIn('divya');
  await page.getByRole('button', { name: '1 task needs your answer' }).click();
  const order = page.locator('app-tpa-detail-bottom-sheet').frameLocator('iframe');
  await expect(order.getByRole('button', { name: 'Accept the order for INR 17,00,000.00' })).toBeVisible();
});

test('a single debit note that was accepted right from the home is gone from its list', async ({ page, signIn, platform }) => {
  for (const { decisions } of amendments.all()) decisions[platform.dev.account('omar').organization!._id] = 'Approved';
  await signIn('omar');
  const note = page.locator('app-idn-list').getByRole('button', { name: 'USD 960.00' });
  await waitForHomeParts(page, note);
  await page.getByRole('button', { name: 'See details' }).click();
  await page.locator('app-tpa-detail-bottom-sheet').frameLocator('iframe').getByRole('button', { name: 'Accept USD 960.00' }).click();
  await expect(note).toHaveCount(0);
});

test('an order that was answered on its own page is gone from the tasks and from the home', async ({ page, signIn, platform }) => {
  await signIn('meena');
  const waiting = page.locator('app-home-v1').getByRole('button', { name: /Cumin seed.*Read and accept/ });
  await expect(waiting).toBeVisible();
  await page.getByRole('button', { name: 'Open tasks' }).click();
  await rows(page).filter({ hasText: 'Cumin seed' }).click();
  await page.getByRole('button', { name: 'See the order' }).click();
  await expect(page.locator('app-order-detail').getByRole('button', { name: 'Reject' })).toBeVisible();
  platform.dev.set('order', cuminOrder.id, { state: 'rejected' });
  await page.goBack();
  await expect(rows(page)).toHaveText([row(turmericOrder), row(newChilliOrder)]);
  await page.goBack();
  await expect(nextStep(page)).toContainText('3 tasks');
  await expect(waiting).toHaveCount(0);
});

test('several orders are accepted with one code, and rejected without one', async ({ page, signIn, look, platform }) => {
  await signIn('venkat');
  await page.getByRole('button', { name: 'Open tasks' }).click();
  await bulkSwitch(page).click();
  const orders = tasks(page).getByRole('checkbox', { name: 'Basmati' });
  await expect(orders).toHaveCount(4);
  await tasks(page).getByRole('checkbox', { name: 'Select all' }).click();
  await orders.first().click();
  await expect(tasks(page).getByRole('checkbox', { name: 'Select all' })).not.toBeChecked();
  await expect(page.getByText('3 selected')).toBeVisible();
  await look('tasks-several');

  await page.getByRole('button', { name: 'Accept' }).click();
  const code = dialog(page).getByLabel('Code');
  const approve = dialog(page).getByRole('button', { name: 'Accept' });
  await expect(code).toBeFocused();
  await expect(dialog(page)).toContainText('You agree to sell on the terms in each order');
  await expect(dialog(page)).toContainText(/We sent a code to the phone ending \d{4}\./);
  await look('tasks-code');
  await code.fill('40');
  await approve.click();
  await expect(dialog(page).getByRole('alert')).toHaveText('Enter Valid OTP');
  await code.fill('1111');
  await expect(dialog(page).getByRole('alert')).toHaveText('This code is not right. Please check it');
  await look('tasks-code-wrong');
  const releaseApproval = platform.dev.hold(APPROVE);
  await code.fill(FOUR_DIGITS);
  await expect(approve).toBeDisabled();
  await page.keyboard.press('Escape');
  releaseApproval();
  await expect(page.getByText('3 accepted')).toBeVisible();
  await expect(dialog(page)).toHaveCount(0);

  await expect(orders).toHaveCount(1);
  await orders.click();
  await page.getByRole('button', { name: 'Reject' }).click();
  await expect(dialog(page)).toContainText('You cannot take it back');
  await expect(code).toHaveCount(0);
  await look('tasks-reject');
  platform.dev.failNext(APPROVE, 'This order is locked');
  await dialog(page).getByRole('button', { name: 'Reject' }).click();
  await expect(dialog(page).getByRole('alert')).toHaveText('This order is locked');
  // The rejection succeeds, but the response is lost.
  await loseResponse(page, '**/bulk-approvals');
  await dialog(page).getByRole('button', { name: 'Reject' }).click();
  await expect(page.getByText('1 rejected')).toBeVisible();
  await expect(page.getByText('No orders to answer together')).toBeVisible();
  await look('tasks-several-none');
  await page.getByRole('button', { name: 'Show all tasks' }).click();
  // An order that can't be answered in bulk opens on its own page.
  await expect(rows(page)).toHaveText([/Red onion.*1,00,000\.00.*Check the payment/]);
  await rows(page).click();
  const accept = page.locator('app-oms-my-order-transaction-detail').getByRole('button', { name: 'Accept' });
  await expect(accept).toBeVisible();
  const releaseTasks = platform.dev.hold(LIST);
  await accept.click();
  // The user is back among the tasks, and the answered one is gone even before the list has reloaded.
  await expect(page).toHaveURL(TASKS);
  await expect(rows(page)).toHaveCount(0);
  releaseTasks();
  await expect(tasks(page).getByText('No open tasks')).toBeVisible();
  await look('tasks-none');

  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('button', { name: 'Open tasks' })).toHaveCount(0);
});

test('an order that a colleague has answered meanwhile is removed from the selected ones', async ({ page, signIn, platform }) => {
  await signIn('venkat', TASKS);
  await bulkSwitch(page).click();
  const orders = tasks(page).getByRole('checkbox', { name: 'Basmati' });
  await expect(orders).toHaveCount(4);
  await tasks(page).getByRole('checkbox', { name: 'Select all' }).click();
  await page.getByRole('button', { name: 'Accept' }).click();
  await expect(dialog(page)).toContainText('on the terms in each order');
  const own = platform.dev.account('venkat').organization!._id;
  orderRows.find(({ seller, placedBy, state }) => seller === own && placedBy === 'buyer' && state === 'created')!.state = 'rejected';
  await dialog(page).getByLabel('Code').fill(FOUR_DIGITS);
  await expect(dialog(page).getByRole('alert')).toHaveText('Some of these orders no longer need your answer');
  await dialog(page).getByRole('button', { name: 'Cancel' }).click();
  await expect(orders).toHaveCount(3);
  await expect(page.getByText('3 selected')).toBeVisible();
});

test('the search of the tasks ignores an outdated response', async ({ page, signIn, platform, look }) => {
  platform.dev.failNext(LIST);
  await signIn('meena', TASKS);
  await tasks(page).getByRole('button', { name: 'Try again' }).click();
  await expect(rows(page)).toHaveCount(3);
  const box = page.getByPlaceholder('Search goods or numbers');

  const heldRoute = new Promise<Route>(resolve => void page.route(/get-order-list.*chilli/, resolve));
  await box.fill('chilli');
  await box.press('Enter');
  const late = await heldRoute;
  await box.fill('cumin');
  await box.press('Enter');
  await expect(rows(page)).toHaveText(/Cumin seed/);
  await late.continue().catch(() => undefined);
  await page.evaluate(() => new Promise(done => requestIdleCallback(done)));
  await expect(rows(page)).toHaveText(/Cumin seed/);

  // Clearing the box for another search doesn't reload the list.
  await box.fill('  ');
  await box.press('Enter');
  await expect(rows(page)).toHaveCount(1);
  await look('tasks-search');
  await page.getByRole('button', { name: 'cumin', exact: true }).click();
  await expect(rows(page)).toHaveCount(3);

  await box.fill('saffron');
  await expect(page.getByText('“saffron”')).toBeVisible();
  await look('tasks-not-found');
  await page.getByRole('button', { name: 'Clear the search' }).click();
  await expect(rows(page)).toHaveCount(3);
  await expect(box).toHaveValue('');
});

test('tasks that did not load are not reported as “No open tasks”', async ({ page, signIn, platform, look }) => {
  platform.dev.failNext(CHANGES);
  platform.dev.failNext(DELIVERIES);
  await signIn('meena', TASKS);
  await expect(rows(page)).toHaveText([row(cuminOrder), row(newChilliOrder)]);
  await look('tasks-partly');
  await tasks(page).getByRole('button', { name: 'More did not load' }).click();
  await expect(rows(page)).toHaveText([row(turmericOrder), row(cuminOrder), row(newChilliOrder)]);
  await expect(tasks(page).locator('app-delivery-note-list').getByRole('button')).toHaveCount(1);
  await expect(tasks(page).getByRole('button', { name: 'More did not load' })).toHaveCount(0);

  await page.route('**/get-order-list*', route => route.fulfill({ json: { data: [], count: 0 } }));
  await page.route(/delivery-?note/i, route => route.fulfill({ json: { data: [], count: 0 } }));
  platform.dev.failNext(CHANGES);
  await page.reload();
  await expect(tasks(page).getByText('This did not load')).toBeVisible();
  await expect(tasks(page).getByText('No open tasks')).toHaveCount(0);
});

test('a list of tasks that does not respond does not hold up the others, and can be loaded again', async ({ page, signIn, platform }) => {
  platform.dev.hold(CHANGES);
  await signIn('meena', TASKS);
  // The request for the list itself only times out after half a minute.
  await expect(rows(page)).toHaveText([row(cuminOrder), row(newChilliOrder)], { timeout: 15_000 });
  await tasks(page).getByRole('button', { name: 'More did not load' }).click();
  await expect(rows(page)).toHaveText([row(turmericOrder), row(cuminOrder), row(newChilliOrder)]);
});

test('orders cannot be accepted before the consent text has loaded, and a code that was not sent can be requested at once', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  await signIn('venkat', TASKS);
  await bulkSwitch(page).click();
  await tasks(page).getByRole('checkbox', { name: 'Select all' }).click();
  platform.dev.failNext('POST OMS/otp/create-otp', 'Too many codes today');
  platform.dev.failNext('GET ACC/global/get-system-config/order-consent');
  await page.getByRole('button', { name: 'Accept' }).click();
  await expect(page.getByText('Too many codes today')).toBeVisible();
  await look('tasks-code-failed');
  await expect(dialog(page).getByRole('button', { name: 'Accept' })).toBeDisabled();
  await dialog(page).getByRole('button', { name: 'Try again' }).click();
  await expect(dialog(page).getByRole('button', { name: 'Accept' })).toBeEnabled();
  await dialog(page).getByRole('button', { name: 'Send a new code' }).click();
  await expect(dialog(page).getByText(/\d seconds/)).toBeVisible();
  await dialog(page).getByRole('button', { name: 'Cancel' }).click();
  await expect(tasks(page).getByRole('checkbox', { name: 'Select all' })).toBeChecked();
});

test('a user without a phone number can add it from the task, and then accept the order', async ({ page, signIn, platform, look }) => {
  platform.dev.account('meena').user.user_phone_number = undefined;
  await signIn('meena', TASKS);
  const order = rows(page).filter({ hasText: 'Cumin seed' });
  const add = page.getByRole('button', { name: 'Add your phone number' });
  await order.click();
  await expect(page.locator('app-tpa-detail-bottom-sheet').frameLocator('iframe').getByRole('button', { name: 'Accept' })).toBeVisible();
  await look('task-phone');
  await add.click();
  const phone = page.locator('app-new-user-onboarding');
  await phone.getByLabel('Phone number').fill('9000000777');
  await phone.getByRole('button', { name: 'Continue' }).click();
  await phone.getByLabel('code').fill(FOUR_DIGITS);
  await order.click();
  await expect(add).toHaveCount(0);
  await acceptOnTaskSheet(page);
  await expect(page.getByText('Accepted. Your partner has been told.')).toBeVisible();
});
