import { expect, test } from '../fixture';

const FEED = 'POST NET/sn-org-profile/feed';

test('the directory leads from a request to a connection, and narrows to what the user looks for', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  const asked: { skip: number; apply_preference: boolean; do_filter: boolean }[] = [];
  page.on('request', r => r.url().endsWith('/sn-org-profile/feed') && asked.push(r.postDataJSON()));
  await signIn('meena', '/tabs/business');
  const cards = page.locator('app-business-card');
  await expect(cards.first()).toBeVisible();
  await look('directory');
  await page.getByRole('button', { name: 'Accept' }).first().click();
  await expect(page.getByText('Accept Successfully')).toBeVisible();
  await expect(page.locator('.cards').getByRole('button', { name: 'Chat' })).toBeVisible();

  // The second one doesn't wait for the answer about the first.
  const open = cards.filter({ has: page.getByRole('button', { name: 'Connect' }) }).getByRole('heading');
  const names = (await open.allTextContents()).slice(0, 2).map(name => name.trim());
  platform.dev.next('POST NET/sn-connections/:id', { late: 1000 });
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
  expect(asked.at(-1)).toMatchObject({ skip: 0, apply_preference: false, do_filter: true });
});

test('a request that was withdrawn on another page can be sent again', async ({ page, signIn }) => {
  await signIn('divya', '/tabs/business');
  const card = page.locator('app-business-card', { hasText: 'Kaveri Agro' });
  // The second half of a double tap comes when the button is gone already, and doesn't open the card behind it.
  await card.getByRole('button', { name: 'Connect' }).dblclick({ delay: 100 });
  await expect(card.getByText('Pending')).toBeVisible();
  await page.getByRole('button', { name: 'My network' }).click();
  await page.getByRole('tab', { name: 'Sent' }).click();
  await page.getByRole('listitem').filter({ hasText: 'Kaveri Agro' }).getByRole('button', { name: 'Withdraw' }).click();
  await expect(page.getByText('No open requests')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(card.getByRole('button', { name: 'Connect' })).toBeVisible();
});

test('what suits the business comes first, then everything else, and nothing twice', async ({ page, signIn }) => {
  const asked: { skip: number; apply_preference: boolean }[] = [];
  page.on('request', r => r.url().endsWith('/sn-org-profile/feed') && asked.push(r.postDataJSON()));
  await signIn('meena', '/tabs/business');
  const names = page.locator('app-business-card h2');
  await expect(names.first()).toBeVisible();
  const end = page.locator('app-list-end');
  await expect(async () => {
    await end.scrollIntoViewIfNeeded();
    await expect(end).toBeEmpty({ timeout: 300 });
  }).toPass();
  expect(asked[0]).toMatchObject({ skip: 0, apply_preference: true });
  const others = asked.findIndex(query => !query.apply_preference);
  expect(asked[others].skip).toBe(0);
  const shown = await names.allTextContents();
  expect(new Set(shown).size).toBe(shown.length);
});

test('a failed directory offers to try again, and guests log in before they see a business', async ({ page, signIn, platform }) => {
  await signIn('guest', '/landing');
  platform.dev.next(FEED);
  await page.goto('/tabs/business');
  await page.getByRole('button', { name: 'Try again' }).click();
  // This guest imports.
  await expect(page.locator('app-business-card').first()).toContainText('Exporter');
  await page.locator('app-business-card').first().getByRole('heading').getByRole('button').click();
  await expect(page).toHaveURL(/\/login/);
});
