import { expect, loseResponse, pullDown, test } from '../fixture';

const PATH = '/invited-users';
const LIST = 'GET ACC/user/invited-users';

test('all invited users load while scrolling, and a newly invited one comes first', async ({ page, signIn, look }) => {
  await signIn('meena', PATH);
  const rows = page.getByRole('listitem');
  await expect(rows.first()).toContainText('Priya Selvam');
  await look('invited-users');
  // A page holds 5 rows. The second one loads by itself, because the first doesn't fill the screen.
  await expect(rows.nth(9)).toBeVisible();
  await rows.last().scrollIntoViewIfNeeded();
  await expect(rows).toHaveCount(12);

  await page.getByRole('button', { name: 'Invite somebody' }).click();
  const module = page.frameLocator('iframe');
  await module.getByLabel('Name').fill('Amudha Rajan');
  await look('user-invite');
  await module.getByLabel('E-mail').fill('amudha@kaveriagro.test');
  await module.getByRole('button', { name: 'Send invitation' }).click();

  await expect(page.locator('iframe')).toHaveCount(0);
  await expect(rows.first()).toContainText('Amudha Rajan');
});

test('an invited user who has joined can be removed from the business, even if the response is lost', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  const { organization } = platform.dev.account('meena');
  const { user } = platform.dev.account('venkat');
  await platform.dev.sendAs('meena', 'POST PARTNER/transactions/user-invite', { name: 'Venkat', email: user.user_email.email });
  await platform.dev.sendAs('venkat', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  await signIn('meena', PATH);
  const row = page.getByRole('listitem').filter({ hasText: user.user_email.email });
  await expect(row).toContainText('Works for your business');
  await look('invited-users-joined');
  await loseResponse(page, '**/onboard-business-users/*');
  await row.getByRole('button', { name: 'Remove Venkat' }).click();
  await page.getByRole('button', { name: 'Remove', exact: true }).click();
  await expect(row).toHaveCount(0);
  expect(user.organizations).not.toContain(organization!._id);
});

test('closing the invitation form does not reload the list', async ({ page, signIn }) => {
  await signIn('meena', PATH);
  await expect(page.getByText('Priya Selvam')).toBeVisible();
  await page.getByRole('button', { name: 'Invite somebody' }).click();
  await expect(page.frameLocator('iframe').getByLabel('Name')).toBeVisible();
  const requestedUrls: string[] = [];
  page.on('request', r => requestedUrls.push(r.url()));
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.locator('iframe')).toHaveCount(0);
  expect(requestedUrls.filter(url => url.includes('/user/invited-users'))).toEqual([]);
});

test('pulling the list down loads it again', async ({ page, signIn, platform }) => {
  await signIn('meena', PATH);
  const first = page.getByRole('listitem').first();
  await expect(first).toContainText('Priya Selvam');
  platform.dev.set('invited-user', 1, { name: 'Priya Anbarasan' });
  await pullDown(page);
  await expect(first).toContainText('Priya Anbarasan');
  await expect(page.locator('ion-refresher')).not.toHaveClass(/refresher-active/);
});

test('the invited users show an error, a loading state and an empty state', async ({ page, signIn, platform, look }) => {
  platform.dev.failNext(LIST);
  await signIn('meena', PATH);
  await expect(page.getByRole('alert')).toBeVisible();
  await look('invited-users-failed');

  const releaseList = platform.dev.hold(LIST, { empty: true });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('app-skeleton')).toBeVisible();
  await look('invited-users-loading');
  releaseList();
  await expect(page.getByText('You have not invited anybody yet')).toBeVisible();
  await look('invited-users-empty');

  // Whoever has just invited somebody is not asked to do it again.
  await page.getByRole('button', { name: 'Invite somebody' }).click();
  const module = page.frameLocator('iframe');
  await module.getByLabel('Name').fill('Amudha Rajan');
  await module.getByLabel('E-mail').fill('amudha@kaveriagro.test');
  const releaseNewList = platform.dev.hold(LIST);
  await module.getByRole('button', { name: 'Send invitation' }).click();
  await expect(page.locator('iframe')).toHaveCount(0);
  await expect(page.locator('app-skeleton')).toBeVisible();
  releaseNewList();
  await expect(page.getByText('Amudha Rajan')).toBeVisible();
});
