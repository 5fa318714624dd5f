import { expect, watchResponse, test } from '../fixture';

const PATH = '/profile-views';

test('a business can connect with those who have viewed its page', async ({ page, signIn, look }) => {
  await signIn('meena', PATH);
  const row = (name: string) => page.getByRole('listitem').filter({ hasText: name });
  await expect(page.getByText('25', { exact: true })).toBeVisible();
  await look('profile-views');

  const stranger = row('Malabar Crest Spices');
  await stranger.getByRole('button', { name: 'Connect' }).click();
  await expect(page.getByText('Request Sent', { exact: true })).toBeVisible();
  await expect(stranger).toContainText('Request sent');
  await stranger.getByRole('button', { name: 'More' }).click();
  await look('profile-views-withdraw');
  await page.getByRole('button', { name: 'Withdraw the request' }).click();
  await expect(stranger.getByRole('button', { name: 'Connect' })).toBeVisible();

  const asking = row('Wayanad Hill Produce');
  await asking.getByRole('button', { name: 'Accept' }).click();
  await expect(asking).toContainText('Connected');

  await expect(async () => {
    await page.getByRole('listitem').last().scrollIntoViewIfNeeded();
    await expect(page.getByRole('listitem')).toHaveCount(25, { timeout: 100 });
  }).toPass();
  await page.getByRole('listitem').last().getByRole('button').first().click();
  await expect(page).toHaveURL(/\/business\/[0-9a-f]{24}\/\S+$/);
  await page.goBack();
  await expect(page.getByRole('listitem').last()).toBeInViewport();
});

test('a user who has reached the limit for connections is told so, and no request is sent', async ({ page, signIn, platform }) => {
  // Omar views the page of this business, so that he is on its list.
  await platform.dev.sendAs('omar', `GET NET/sn-org-profile/${platform.dev.account('spent').profile!._id}`);
  await signIn('spent', PATH);
  await page.getByRole('button', { name: 'Connect' }).click();
  await expect(page.locator('app-your-limit-popup')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Connect', includeHidden: true })).toBeEnabled();
});

test('“Become Silver” opens the next tier, but not once the user has opened another page', async ({ page, signIn, platform }) => {
  const become = page.getByRole('button', { name: 'Become' });
  await signIn('meena', PATH);
  platform.dev.failNext('GET ACC/onboard-business-users/list/:organization', 'Please try in an hour');
  await become.click();
  await expect(page.getByText('Please try in an hour')).toBeVisible();
  const releaseUsers = platform.dev.hold('GET ACC/onboard-business-users/list/:organization');
  const late = watchResponse(page, '/onboard-business-users/list/');
  await become.click();
  await expect(become).toBeDisabled();
  await page.getByRole('button', { name: 'See plans' }).click();
  await expect(page).toHaveURL(/subscription/);
  releaseUsers();
  await late.settled();
  await expect(page).toHaveURL(/subscription/);
  await page.goBack();
  await become.click();
  await expect(page).not.toHaveURL(PATH);
});

test('the profile views show an error, a loading state and an empty state', async ({ page, signIn, platform, look }) => {
  const list = 'GET NET/profile-views';
  platform.dev.failNext(list);
  await signIn('meena', PATH);
  await expect(page.getByRole('alert')).toBeVisible();
  const releaseViews = platform.dev.hold(list, { empty: true });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('app-skeleton')).toBeVisible();
  releaseViews();
  await expect(page.getByText('Nobody has looked yet')).toBeVisible();
  await look('profile-views-empty');
});
