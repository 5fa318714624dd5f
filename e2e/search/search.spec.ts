import type { Page } from '@playwright/test';
import { expect, test } from '../fixture';

const SEARCH = 'GET NET/global/search';
const business = (page: Page, name: string) => page.locator('app-business-card', { hasText: name });

test('the search suggests goods, and finds businesses, products and requirements to act on', async ({ page, signIn, look }) => {
  const connections: string[] = [];
  page.on('request', r => r.method() === 'POST' && r.url().includes('/sn-connections/') && connections.push(r.url()));
  await signIn('meena', '/search');
  await expect(page.getByText('Recent searches')).toBeVisible();
  await look('search-recent');

  const box = page.getByRole('textbox');
  await expect(box).toBeFocused();
  await box.pressSequentially('pepp');
  await look('search-suggestions');
  await page.getByRole('button', { name: 'Black pepper, 550 g/l' }).click();
  await expect(page).toHaveURL(/search-results\/Black/);

  const malabar = business(page, 'Malabar Crest Spices');
  await expect(page.getByRole('heading', { name: 'Products' })).toBeVisible();
  await look('search-results');

  // A tap on the search text opens the box again, with this text in it.
  await page.locator('app-search-list').getByRole('button', { name: 'Black pepper, 550 g/l', exact: true }).first().click();
  await expect(page.getByRole('textbox')).toHaveValue('Black pepper, 550 g/l');
  await page.getByRole('textbox').fill('pepper');
  await page.getByRole('textbox').press('Enter');

  await expect(malabar).toHaveCount(1);
  await malabar.getByRole('button', { name: 'Connect' }).dblclick();
  await expect(malabar.getByText('Pending')).toBeVisible();
  expect(connections).toHaveLength(1);

  await page.getByRole('button', { name: /^Requirements \d/ }).click();
  await look('search-requirements');
  await page.locator('app-requirement-card', { hasText: 'Selat Maju' }).getByRole('button', { name: 'Proposal sent' }).click();
  await expect(page).toHaveURL(/my-proposals\/view\//);
});

test('a user who has reached their limits can neither connect nor start a chat', async ({ page, signIn, look }) => {
  await signIn('spent', '/search-results/Malabar');
  const malabar = business(page, 'Malabar Crest Spices');
  const notice = page.getByRole('dialog');
  await malabar.getByRole('button', { name: 'Connect' }).click();
  await expect(notice).toContainText('Your limit resets in 3 days');
  await look('limit-connections');
  await notice.getByRole('button', { name: 'Close' }).click();
  await expect(malabar.getByRole('button', { name: 'Connect' })).toBeEnabled();

  for (const tap of ['first', 'second']) {
    await malabar.getByRole('button', { name: 'More' }).click();
    await page.locator('ion-action-sheet').getByRole('button', { name: 'Chat' }).click();
    await expect(notice, `${tap} tap`).toContainText('Chat limit reached');
    await notice.getByRole('button', { name: 'Close' }).click();
    await expect(notice).toBeHidden();
  }
  await expect(page).toHaveURL(/search-results/);
});

test('a user whose tier has no limits can connect and start a chat', async ({ page, signIn }) => {
  await signIn('saad', '/search-results/Malabar');
  const malabar = business(page, 'Malabar Crest Spices');
  await malabar.getByRole('button', { name: 'Connect' }).click();
  await expect(malabar.getByText('Pending')).toBeVisible();
  await malabar.getByRole('button', { name: 'More' }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Chat' }).click();
  await expect(page).toHaveURL(/\/chat\//);
});

test('guests can open the requirements that they find, and log in for the rest', async ({ page, signIn }) => {
  const results = '/search-results/turmeric';
  await signIn('guest', results);
  for (const name of ['Connect', 'Send enquiry', 'Send proposal', 'Malabar Crest Spices']) {
    await page.getByRole('button', { name, exact: true }).first().click();
    await expect(page).toHaveURL(/\/login/);
    await page.goto(results);
  }
  await page.getByRole('button', { name: 'Turmeric finger, double polished, curcumin 3%' }).click();
  await expect(page).toHaveURL(/requirement-detail/);
});

test('an enquiry about a found product starts with its price and currency', async ({ page, signIn }) => {
  await signIn('omar', '/search-results/pepper');
  await page.getByRole('button', { name: 'Send enquiry' }).first().click();
  const form = page.locator('app-send-enquiry');
  await expect(form.getByLabel('Expected price')).toHaveValue('7,790');
  await expect(form.getByRole('button', { name: 'USD' })).toBeVisible();
});

test('the search shows a loading state, an error and an empty result', async ({ page, signIn, platform, look }) => {
  const releaseResults = platform.dev.hold(SEARCH, { fail: true });
  await signIn('meena', '/search-results/saffron');
  await expect(page.locator('app-skeleton')).toBeVisible();
  releaseResults();
  await expect(page.getByRole('alert')).toContainText('The search did not work');
  await look('search-failed');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Nothing found for “saffron”')).toBeVisible();
  await look('search-nothing');
  await page.getByRole('button', { name: 'Change the search' }).click();
  await expect(page.getByRole('textbox')).toBeFocused();
});
