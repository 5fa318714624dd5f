import { organizationOf } from '../../platform/businesses/companies';
import { profileOf } from '../../platform/businesses/profiles';
import { usage } from '../../platform/businesses/tiers';
import { expect, test } from '../fixture';

const MALABAR = 'Malabar Crest Spices';
const QASR = 'Qasr Al Barakah Foodstuff Trading LLC';

test('the link of a stranger leads to a connection, the end of the allowance and the next tier', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  const { _id: own } = platform.dev.account('basic').organization!;
  const allowance = usage.find(u => u.organization === own && u.action === 'profile_connect')!;
  allowance.used = allowance.total_count - 1;
  const linkTo = async (name: string) => {
    const { _id } = profileOf(organizationOf(name)._id);
    const { url } = await platform.dev.asPartner<{ url: string }>('omar', `GET NET/deep-links/profile/${_id}`);
    return new URL(url).pathname;
  };
  await signIn('basic', await linkTo(MALABAR));
  const connect = page.getByRole('button', { name: 'Connect', exact: true });
  const said = ['Malabar Crest Spices', 'Exporter · Black pepper', 'Silver', 'Business verified'];
  for (const text of said) await expect(page.locator('app-profile-detail').getByText(text).first()).toBeInViewport({ ratio: 1 });
  await expect(connect).toBeInViewport({ ratio: 1 });
  await look('business', 'whole');

  const asked: string[] = [];
  page.on('request', r => r.url().includes('/sn-connections/') && r.method() === 'POST' && asked.push(r.url()));
  platform.dev.next('POST NET/sn-connections/:id', { fail: 'Closed for repairs' });
  await connect.click();
  await expect(page.getByText('Closed for repairs')).toBeVisible();
  // The platform's own count is late.
  platform.dev.next('GET NET/user-bucket/addon-detail', { fail: true, times: 20 });
  // What was tapped in a short gap goes out after it.
  await page.context().setOffline(true);
  await connect.dblclick();
  await page.context().setOffline(false);
  await expect(page.getByRole('button', { name: 'Request sent' })).toBeDisabled();
  expect(asked).toHaveLength(3);

  await page.goto(await linkTo(QASR));
  const limit = page.getByRole('dialog');
  for (let tap = 1; tap <= 2; tap++) {
    await connect.click();
    await expect(limit).toContainText('fills up again');
    await limit.getByRole('button', { name: 'Close' }).click();
    await expect(limit).toHaveCount(0);
  }
  expect(asked).toHaveLength(3);
  await connect.click();
  await look('business-limit');
  await limit.getByRole('button', { name: 'Become Silver' }).click();
  await expect(page).toHaveURL(/upgrade-silver-benefits\/silver/);
});

test('a chat whose room comes late does not open beneath what was opened meanwhile', async ({ page, signIn, platform }) => {
  const { _id } = profileOf(organizationOf(QASR)._id);
  await signIn('meena', `/business/${_id}`);
  const room = platform.dev.hold('POST NET/room/create-room/:organization');
  const chat = page.getByRole('button', { name: 'Chat', exact: true });
  await chat.click();
  await page.getByRole('button', { name: 'About the information on this page' }).click();
  const sheet = page.locator('ion-modal');
  await expect(sheet.getByRole('heading')).toBeVisible();
  const answered = page.waitForResponse(/create-room/);
  room();
  await answered;
  await sheet.getByRole('button', { name: 'Close' }).click();
  await expect(sheet).toHaveCount(0);
  await expect(page).toHaveURL(/\/business\//);
  await chat.click();
  await expect(page).toHaveURL(/\/chat\//);
});

test('a visitor looks through the page, and reports it', async ({ page, signIn }) => {
  await signIn('meena', '/search-results/Malabar');
  await page.getByRole('button', { name: MALABAR }).click();
  for (const name of ['Products', 'Requirements', 'Reviews', 'Overview']) await page.getByRole('tab', { name }).click();
  await page.locator('app-profile-detail').getByRole('button', { name: 'More', exact: true }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Report' }).click();
  // The whole sheet, without dragging it up.
  await expect(page.locator('app-report-list').getByRole('button').last()).toBeInViewport({ ratio: 1 });
});

test('one business leads to the next, and Back to where the user was on the one before', async ({ page, signIn }) => {
  const { _id } = profileOf(organizationOf(QASR)._id);
  await signIn('meena', `/business/${_id}`);
  const reviews = page.getByRole('tab', { name: 'Reviews' });
  await reviews.click();
  await page.locator('app-review').getByRole('button', { name: 'Manjira Grain Exports' }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Manjira Grain Exports' })).toBeVisible();
  await expect(reviews).toHaveAttribute('aria-selected', 'false');
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('heading', { level: 1, name: QASR })).toBeVisible();
  await expect(reviews).toHaveAttribute('aria-selected', 'true');
});

test('a request for a connection counts although its answer was lost', async ({ page, signIn }) => {
  const { _id } = profileOf(organizationOf(QASR)._id);
  await signIn('basic', `/business/${_id}`);
  await page.route('**/sn-connections/*', async route => void (await route.fetch(), await route.abort('connectionreset')), { times: 1 });
  await page.getByRole('button', { name: 'Connect', exact: true }).click();
  await expect(page.getByText('Request Sent', { exact: true })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Request sent' })).toBeDisabled();
});

test('the owner finds the means to improve the same page', async ({ page, signIn, look }) => {
  await signIn('meena', '/menu');
  const own = await page.evaluate(() => (JSON.parse(localStorage.getItem('sn-org-profile')!) as { _id: string })._id);
  await page.goto(`/business/${own}`);
  await expect(page.getByRole('button', { name: 'Edit your business page' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Connect', exact: true })).toBeHidden();
  await look('business-own', 'whole');
  await page.getByRole('tab', { name: 'Requirements' }).click();
  await page.getByRole('button', { name: 'Post requirement' }).click();
  await expect(page.locator('ion-modal app-requirements-create')).toBeVisible();
});

test('an inactive business is not shown, and a failed page can be loaded again', async ({ page, signIn, platform }) => {
  const { _id } = profileOf(organizationOf('Moyar Husk Mills')._id);
  await signIn('omar');
  for (const gone of [_id, 'never-there']) {
    await page.goto(`/business/${gone}`);
    await expect(page.getByText('This business is no longer here')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Chat' })).toBeHidden();
  }
  await page.goto('/search-results/Malabar');
  platform.dev.next('GET NET/sn-org-profile/:id');
  await page.getByRole('button', { name: MALABAR }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('heading', { name: MALABAR })).toBeVisible();
});

test('each part of the page fails on its own', async ({ page, signIn, platform }) => {
  const { _id } = profileOf(organizationOf(QASR)._id);
  const parts = ['deep-links/:type/:id', 'sn-reviews/ratings/:organization', 'sn-reviews/organizations/:organization'];
  for (const part of parts) platform.dev.next(`GET NET/${part}`, { fail: 'Closed for repairs', times: 2 });
  await signIn('meena', `/business/${_id}`);
  await expect(page.getByText('Deals in')).toBeVisible();
  await page.getByRole('alert').getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('app-review').first()).toBeVisible();
  await page.getByRole('button', { name: 'Share' }).click();
  await expect(page.getByText('Closed for repairs')).toBeVisible();
});
