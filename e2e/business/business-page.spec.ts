import { organizationOf } from '../../platform/businesses/companies';
import { profileOf } from '../../platform/businesses/profiles';
import { usage } from '../../platform/businesses/tiers';
import { expect, loseResponse, test } from '../fixture';
import { addressOf } from './address';

const MALABAR = 'Malabar Crest Spices';
const QASR = 'Qasr Al Barakah Foodstuff Trading LLC';

test('a shared link opens a business, and connecting stops at the user’s limit and offers the next tier', async ({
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
    const { url } = await platform.dev.sendAs<{ url: string }>('omar', `GET NET/deep-links/profile/${_id}`);
    return new URL(url).pathname;
  };
  await signIn('basic', await linkTo(MALABAR));
  const connect = page.getByRole('button', { name: 'Connect', exact: true });
  const said = ['Malabar Crest Spices', 'Exporter · Black pepper', 'Silver', 'Business verified'];
  for (const text of said) await expect(page.locator('app-profile-detail').getByText(text).first()).toBeInViewport({ ratio: 1 });
  await expect(connect).toBeInViewport({ ratio: 1 });
  await look('business', 'whole');

  const connectionRequests: string[] = [];
  page.on('request', r => r.url().includes('/sn-connections/') && r.method() === 'POST' && connectionRequests.push(r.url()));
  platform.dev.failNext('POST NET/sn-connections/:id', 'Closed for repairs');
  await connect.click();
  await expect(page.getByText('Closed for repairs')).toBeVisible();
  // The app can't reload the allowance, so it has to count the used requests itself.
  platform.dev.next('GET NET/user-bucket/addon-detail', { fail: true, times: 20 });
  // The app sends a request that was tapped during a short connection gap once the gap is over.
  await page.context().setOffline(true);
  await connect.dblclick();
  await page.context().setOffline(false);
  await expect(page.getByRole('button', { name: 'Request sent' })).toBeDisabled();
  expect(connectionRequests).toHaveLength(3);

  await page.goto(await linkTo(QASR));
  const limit = page.getByRole('dialog');
  for (let tap = 1; tap <= 2; tap++) {
    await connect.click();
    await expect(limit).toContainText('resets in');
    await limit.getByRole('button', { name: 'Close' }).click();
    await expect(limit).toHaveCount(0);
  }
  expect(connectionRequests).toHaveLength(3);
  await connect.click();
  await look('business-limit');
  await limit.getByRole('button', { name: 'Become Silver' }).click();
  await expect(page).toHaveURL(/upgrade-silver-benefits\/silver/);
});

test('a chat whose room loads late does not open if the user has opened something else meanwhile', async ({ page, signIn, platform }) => {
  await signIn('meena', addressOf(QASR));
  const releaseRoom = platform.dev.hold('POST NET/room/create-room/:organization');
  const chat = page.getByRole('button', { name: 'Chat', exact: true });
  await chat.click();
  await page.getByRole('button', { name: 'About the information on this page' }).click();
  const sheet = page.locator('ion-modal');
  await expect(sheet.getByRole('heading')).toBeVisible();
  const answered = page.waitForResponse(/create-room/);
  releaseRoom();
  await answered;
  await sheet.getByRole('button', { name: 'Close' }).click();
  await expect(sheet).toHaveCount(0);
  await expect(page).toHaveURL(/\/business\//);
  await chat.click();
  await expect(page).toHaveURL(/\/chat\//);
});

test('a visitor can open every tab of a business page and report the business', async ({ page, signIn }) => {
  await signIn('meena', '/search-results/Malabar');
  await page.getByRole('button', { name: MALABAR }).click();
  for (const name of ['Products', 'Requirements', 'Reviews', 'Overview']) await page.getByRole('tab', { name }).click();
  await page.locator('app-profile-detail').getByRole('button', { name: 'More', exact: true }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Report' }).click();
  // The whole sheet is in view without dragging it up.
  await expect(page.locator('app-report-list').getByRole('button').last()).toBeInViewport({ ratio: 1 });
});

test('Back from another business’s page returns to the tab that was open before', async ({ page, signIn }) => {
  await signIn('meena', addressOf(QASR));
  const reviews = page.getByRole('tab', { name: 'Reviews' });
  await reviews.click();
  await page.locator('app-review').getByRole('button', { name: 'Manjira Grain Exports' }).click();
  await expect(page.getByRole('heading', { level: 1, name: 'Manjira Grain Exports' })).toBeVisible();
  await expect(reviews).toHaveAttribute('aria-selected', 'false');
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('heading', { level: 1, name: QASR })).toBeVisible();
  await expect(reviews).toHaveAttribute('aria-selected', 'true');
});

test('a connection request counts as sent even if its response is lost', async ({ page, signIn }) => {
  await signIn('basic', addressOf(QASR));
  await loseResponse(page, '**/sn-connections/*');
  await page.getByRole('button', { name: 'Connect', exact: true }).click();
  await expect(page.getByText('Request Sent', { exact: true })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Request sent' })).toBeDisabled();
});

test('owners see buttons to edit their business page and to post a requirement', async ({ page, signIn, look }) => {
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
  await signIn('omar');
  for (const address of [addressOf('Moyar Husk Mills'), '/business/never-there']) {
    await page.goto(address);
    await expect(page.getByText('This business is no longer here')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Chat' })).toBeHidden();
  }
  await page.goto('/search-results/Malabar');
  platform.dev.failNext('GET NET/sn-org-profile/:id');
  await page.getByRole('button', { name: MALABAR }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('heading', { name: MALABAR })).toBeVisible();
});

test('if the reviews, ratings or the share link fail, the rest of the business page still shows', async ({ page, signIn, platform }) => {
  const parts = ['deep-links/:type/:id', 'sn-reviews/ratings/:organization', 'sn-reviews/organizations/:organization'];
  for (const part of parts) platform.dev.next(`GET NET/${part}`, { fail: 'Closed for repairs', times: 2 });
  await signIn('meena', addressOf(QASR));
  await expect(page.getByText('Deals in')).toBeVisible();
  await page.getByRole('alert').getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('app-review').first()).toBeVisible();
  await page.getByRole('button', { name: 'Share' }).click();
  await expect(page.getByText('Closed for repairs')).toBeVisible();
});

test('a connection request is accepted on the page of its sender, where the connection can also be removed', async ({
  page,
  signIn,
  platform,
}) => {
  const { _id: own } = platform.dev.account('meena').organization!;
  // Accepting isn't limited, also before the received requests have loaded.
  const allowance = usage.find(u => u.organization === own && u.action === 'profile_connect')!;
  allowance.used = allowance.total_count = 1;
  const release = platform.dev.hold('GET NET/sn-connections/requests', { times: 5 });
  await signIn('meena', addressOf('Wayanad Hill Produce'));
  await page.getByRole('button', { name: 'Accept' }).click();
  release();
  await expect(page.getByText('Your review')).toBeVisible();
  await page.getByRole('button', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Remove connection' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByRole('button', { name: 'Connect', exact: true })).toBeVisible();
});
