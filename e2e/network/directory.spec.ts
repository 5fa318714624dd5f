import { expect, test } from '../fixture';

const FEED = 'POST NET/sn-org-profile/feed';

test('the directory accepts and sends connection requests, and filters businesses by tier and country', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  const queries: { skip: number; apply_preference: boolean; do_filter: boolean }[] = [];
  page.on('request', r => r.url().endsWith('/sn-org-profile/feed') && queries.push(r.postDataJSON()));
  await signIn('meena', '/tabs/business');
  const cards = page.locator('app-business-card');
  await expect(cards.first()).toBeVisible();
  await look('directory');
  await page.getByRole('button', { name: 'Accept' }).first().click();
  await expect(page.getByText('Accept Successfully')).toBeVisible();
  await expect(page.locator('.cards').getByRole('button', { name: 'Chat' })).toBeVisible();

  // The second request doesn't wait for the response to the first. A double tap neither sends another nor opens the card.
  const open = cards.filter({ has: page.getByRole('button', { name: 'Connect' }) }).getByRole('heading');
  const names = (await open.allTextContents()).slice(0, 2).map(name => name.trim());
  platform.dev.next('POST NET/sn-connections/:id', { delay: 1000 });
  for (const hasText of names) await cards.filter({ hasText }).getByRole('button', { name: 'Connect' }).dblclick();
  for (const hasText of names) await expect(cards.filter({ hasText }).getByText('Pending')).toBeVisible();
  await page.getByRole('heading', { name: 'They want to connect' }).scrollIntoViewIfNeeded();

  await page.getByRole('tab', { name: 'Silver' }).click();
  await expect(cards.first()).toBeVisible();
  await look('directory-silver');
  await page.getByRole('tab', { name: 'All' }).click();

  await page.getByRole('button', { name: 'Country' }).click();
  await page.getByRole('option', { name: 'Vietnam' }).click();
  await page.getByRole('button', { name: /Apply/ }).click();
  await expect(page.getByRole('button', { name: 'Vietnam Remove' })).toBeVisible();
  await expect(cards.first()).toContainText('Vietnam');
  expect(queries.at(-1)).toMatchObject({ skip: 0, apply_preference: false, do_filter: true });
});

test('a request that was withdrawn on another page can be sent again', async ({ page, signIn }) => {
  await signIn('divya', '/tabs/business');
  const card = page.locator('app-business-card', { hasText: 'Kaveri Agro' });
  // The second half of a double tap comes after the button is gone. It must not open the card behind it.
  await card.getByRole('button', { name: 'Connect' }).dblclick({ delay: 100 });
  await expect(card.getByText('Pending')).toBeVisible();
  await page.getByRole('button', { name: 'My network' }).click();
  await page.getByRole('tab', { name: 'Sent' }).click();
  await page.getByRole('listitem').filter({ hasText: 'Kaveri Agro' }).getByRole('button', { name: 'Withdraw' }).click();
  await expect(page.getByText('No open requests')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(card.getByRole('button', { name: 'Connect' })).toBeVisible();
});

test('the directory lists the businesses that fit first, then all others, and none twice', async ({ page, signIn }) => {
  const queries: { skip: number; apply_preference: boolean }[] = [];
  page.on('request', r => r.url().endsWith('/sn-org-profile/feed') && queries.push(r.postDataJSON()));
  await signIn('meena', '/tabs/business');
  const names = page.locator('app-business-card h2');
  await expect(names.first()).toBeVisible();
  const end = page.locator('app-list-end');
  await expect(async () => {
    await end.scrollIntoViewIfNeeded();
    await expect(end).toBeEmpty({ timeout: 300 });
  }).toPass();
  expect(queries[0]).toMatchObject({ skip: 0, apply_preference: true });
  const others = queries.findIndex(query => !query.apply_preference);
  expect(queries[others].skip).toBe(0);
  const shown = await names.allTextContents();
  expect(new Set(shown).size).toBe(shown.length);
});

test('a directory that did not load can be loaded again, and a guest logs in to open a business', async ({ page, signIn, platform }) => {
  await signIn('guest', '/landing');
  platform.dev.failNext(FEED);
  await page.goto('/tabs/business');
  await page.getByRole('button', { name: 'Try again' }).click();
  // This guest is an importer.
  await expect(page.locator('app-business-card').first()).toContainText('Exporter');
  await page.locator('app-business-card').first().getByRole('heading').getByRole('button').click();
  await expect(page).toHaveURL(/\/login/);
});
