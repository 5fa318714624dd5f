import type { Page } from '@playwright/test';
import { organizations } from '../../platform/businesses/organizations';
import { posts } from '../../platform/feed/posts';
import { files } from '../../platform/files';
import { expect, holdRequests, loseResponse, tap, test } from '../fixture';

const stored = (page: Page) => page.evaluate(() => ({ ...localStorage }));

test('a business on record can be claimed by a user with its phone number', async ({ page, signIn, look }) => {
  await signIn('claim');
  await expect(page).toHaveURL('/onboarding-organizations');
  await expect(page.getByRole('radio', { name: 'Sharavi Grain Exports' })).toBeChecked();
  await look('claim');
  await page.getByRole('radio', { name: 'None of these' }).click();
  await tap(page, 'Continue');
  await expect(page.getByLabel('Business name')).toHaveValue('');
  await tap(page, 'Back');
  await page.getByRole('radio', { name: 'Sharavi Grain Mills' }).click();
  await tap(page, 'Continue');
  await expect(page.getByLabel('Business name')).toHaveValue('Sharavi Grain Mills');
  await expect(page.getByLabel('Phone number')).toHaveValue('9000000102');

  await page.getByLabel('PAN', { exact: true }).fill('ABCPN4821K');
  await page.getByLabel('PIN code').fill('636001');
  for (const [field, option] of [
    ['State', 'Tamil Nadu'],
    ['City', 'Salem'],
  ]) {
    await page.getByLabel(field).click();
    await page.getByRole('option', { name: option }).click();
  }
  await tap(page, 'This is my business');
  await expect(page).toHaveURL('/tabs/home');
  expect(JSON.parse((await stored(page))['organization'])).toMatchObject({ organization_name: 'Sharavi Grain Mills' });
});

test('a user of two businesses chooses one, and all requests are sent for that one', async ({ page, signIn, look }) => {
  // Until the user has chosen a business, every page leads to the choice.
  await signIn('groups', '/my-requirements');
  await expect(page).toHaveURL('/organization/select');
  await look('choose-business');
  const home = page.waitForRequest(r => r.headers()['x-realm-identifier'] !== undefined);
  await page.getByRole('button', { name: 'Khor Zafra General Trading LLC' }).click();
  await expect(page).toHaveURL('/tabs/home');
  const { organization, realmIdentifier, userOrganizations } = await stored(page);
  expect(JSON.parse(organization)).toMatchObject({
    organization_name: 'Khor Zafra General Trading LLC',
    realm_identifier: realmIdentifier,
  });
  expect(userOrganizations).toBeUndefined();
  expect((await home).headers()['x-realm-identifier']).toBe(realmIdentifier);
});

test('a post is not published for a business that was chosen in another window meanwhile', async ({
  page,
  context,
  signIn,
  platform,
  look,
}) => {
  const name = platform.dev.account('groups').organization!.organization_name;
  await signIn('groups');
  const second = await context.newPage();
  await second.goto('/organization/select');
  const other = second.getByRole('button', { name: 'Khor Zafra General Trading LLC' });
  await expect(other).toBeVisible();
  await page.getByRole('button', { name }).click();
  await expect(page).toHaveURL('/tabs/home');
  await page.goto('/create/post');
  const form = page.locator('app-create-post');
  await form.getByRole('textbox').fill('Rice from our new mill');
  await form.getByRole('button', { name: 'Next' }).click();
  const known = posts.all().length;

  await other.click();
  const notice = page.getByRole('dialog', { name: 'You switched to Khor Zafra General Trading LLC in another window' });
  await expect(notice).toContainText(`This page is still for ${name}`);
  await look('other-window');
  await notice.getByRole('button', { name: 'Stay' }).click();
  await expect(notice).toHaveCount(0);
  await form.getByRole('button', { name: 'Post', exact: true }).click();
  await expect(form.getByRole('alert')).toContainText('Nothing was sent');
  expect(posts.all()).toHaveLength(known);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await notice.getByRole('button', { name: 'Go to home' }).click();
  await expect(page).toHaveURL('/tabs/home');
  await expect(page.getByRole('heading', { name: 'Khor Zafra' })).toBeVisible();
});

test('an invited business completes its data, and only once', async ({ page, signIn, platform, look }) => {
  const organization = platform.dev.account('invited').organization!;
  organization.organization_media = [{ file: files.all()[0]._id, type: 'display_picture', visibility: 'public' }];
  await signIn('invited');
  await expect(page).toHaveURL('/organization-create');
  // The form is filled in with what is on record.
  for (const field of ['Business name', 'Address']) await expect(page.getByLabel(field).first()).not.toHaveValue('');
  await page.getByLabel('Import and export code').fill('0588001122');
  await expect(page.getByText('This PAN is right.')).toBeVisible();
  await page.getByLabel('PIN code').fill('641604');
  for (const [field, option] of [
    ['State', 'Tamil Nadu'],
    ['City', 'Tiruppur'],
  ]) {
    await page.getByLabel(field).click();
    await page.getByRole('option', { name: option }).click();
  }
  await look('invited', 'whole');
  await tap(page, 'Save');
  await expect(page).toHaveURL('/tabs/home');
  expect(organization.organization_media).toHaveLength(1);
  await page.goto('/organization-create');
  await expect(page).toHaveURL('/tabs/home');
});

test('goods are chosen before the first requirement, and stay chosen while searching for others', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  await signIn('lines');
  await page.locator('app-home-tiles').getByRole('button', { name: 'Post requirement' }).click();
  for (const kind of ['Spices', 'Pulses']) await page.getByRole('checkbox', { name: kind }).click();
  await tap(page, 'Next');
  for (const goods of ['Lentils', 'Cumin']) await tap(page, goods);
  await page.getByRole('textbox', { name: 'Search' }).fill('turm');
  await expect(page.getByRole('button', { name: 'Lentils' })).toHaveCount(0);
  await tap(page, 'Turmeric');
  await page.getByRole('button', { name: 'Clear' }).click();
  await expect(page.getByRole('button', { name: 'Lentils' })).toHaveAttribute('aria-pressed', 'true');
  await look('product-lines-search');

  await tap(page, 'Back');
  await page.getByRole('checkbox', { name: 'Pulses' }).click();
  await tap(page, 'Next');
  await expect(page.getByRole('heading', { name: 'Pulses' })).toHaveCount(0);
  platform.dev.failNext('PATCH NET/sn-org-profile/:id');
  await tap(page, 'Save');
  await expect(page.locator('app-act').getByText('Something went wrong')).toBeVisible();
  await tap(page, 'Save');
  await expect(page).toHaveURL('/requirements/create');
  expect(JSON.parse((await stored(page))['sn-org-profile'])).toMatchObject({
    business_categories: [{ category_name: 'Spices' }],
    business_sub_categories: [{ category_name: 'Turmeric' }, { category_name: 'Cumin' }],
  });
});

test('the short form creates another business, and only one', { tag: '@phone' }, async ({ page, signIn, look }) => {
  await signIn('omar', '/new-organization');
  await page.getByLabel('Country', { exact: true }).click();
  await page.getByRole('option', { name: 'United Arab Emirates' }).click();
  await tap(page, 'Create business');
  await expect(page.getByText('Trader type is required')).toBeVisible();
  await look('new-organization', 'whole');
  await page.getByRole('radio', { name: 'Supplier' }).click();
  await page.getByLabel('Business name').fill('Qasr Metals LLC');
  await page.getByLabel('Phone number').fill('50 123 4567');
  const picked = page.waitForEvent('filechooser');
  await tap(page, 'Add a picture');
  await (await picked).setFiles('src/assets/icon.svg');
  await expect(page.getByRole('button', { name: 'Change picture' })).toBeVisible();
  // The business is created, but the responses are lost. The next tap must not create a second one.
  const before = organizations.all().length;
  await loseResponse(page, '**/accounts/organization', 2);
  await tap(page, 'Create business');
  await expect(page.locator('app-act').getByText('The connection dropped')).toBeVisible();
  // The button can't be tapped again while the next page loads either.
  const release = await holdRequests(page, '**/*.js');
  const nextPage = page.waitForRequest(/\.js$/);
  await tap(page, 'Create business');
  await nextPage;
  await expect(page.getByRole('button', { name: 'Create business' })).toBeDisabled();
  release();
  await expect(page).toHaveURL(/\/product-lines\//);
  expect(JSON.parse((await stored(page))['organization'])).toMatchObject({
    organization_name: 'Qasr Metals LLC',
    organization_media: [{}],
  });
  expect(organizations.all().length).toBe(before + 1);
});
