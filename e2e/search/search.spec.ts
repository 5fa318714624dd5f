import type { Page } from '@playwright/test';
import { expect, test } from '../fixture';

const SEARCH = 'GET NET/global/search';
const business = (page: Page, name: string) => page.locator('app-business-card', { hasText: name });

test('typing a few letters leads to businesses, products and requirements that can be acted on', async ({ page, signIn, look }) => {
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

  // The box leads back to what was typed.
  await page.getByRole('button', { name: 'Black pepper, 550 g/l', exact: true }).first().click();
  await expect(page.getByRole('textbox')).toHaveValue('Black pepper, 550 g/l');
  await page.getByRole('textbox').fill('pepper');
  await page.getByRole('textbox').press('Enter');

  await malabar.getByRole('button', { name: 'Connect' }).dblclick();
  await expect(malabar.getByText('Pending')).toBeVisible();
  expect(connections).toHaveLength(1);

  await page.getByRole('button', { name: /^Requirements \d/ }).click();
  await look('search-requirements');
  await page.locator('app-requirement-card', { hasText: 'Selat Maju' }).getByRole('button', { name: 'Proposal sent' }).click();
  await expect(page).toHaveURL(/my-proposals\/view\//);
});

test('a used-up allowance stops connections and new chats, however often they are tapped', async ({ page, signIn, look }) => {
  await signIn('spent', '/search-results/Malabar');
  const malabar = business(page, 'Malabar Crest Spices');
  const notice = page.getByRole('dialog');
  await malabar.getByRole('button', { name: 'Connect' }).click();
  await expect(notice).toContainText('It fills up again in 3 days');
  await look('limit-connections');
  await notice.getByRole('button', { name: 'Close' }).click();
  await expect(malabar.getByRole('button', { name: 'Connect' })).toBeEnabled();

  for (const tap of ['first', 'second']) {
    await malabar.getByRole('button', { name: 'More' }).click();
    await page.locator('ion-action-sheet').getByRole('button', { name: 'Chat' }).click();
    await expect(notice, `${tap} tap`).toContainText('No new chats left');
    await notice.getByRole('button', { name: 'Close' }).click();
    await expect(notice).toBeHidden();
  }
  await expect(page).toHaveURL(/search-results/);
});

test('a tier without limits connects and chats', async ({ page, signIn }) => {
  await signIn('saad', '/search-results/Malabar');
  const malabar = business(page, 'Malabar Crest Spices');
  await malabar.getByRole('button', { name: 'Connect' }).click();
  await expect(malabar.getByText('Pending')).toBeVisible();
  await malabar.getByRole('button', { name: 'More' }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Chat' }).click();
  await expect(page).toHaveURL(/\/chat\//);
});

test('guests look at requirements, and log in for the rest', async ({ page, signIn }) => {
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

test('an enquiry about a found product begins with its price, in its own currency', async ({ page, signIn }) => {
  await signIn('omar', '/search-results/pepper');
  await page.getByRole('button', { name: 'Send enquiry' }).first().click();
  const form = page.locator('app-send-enquiry');
  await expect(form.getByLabel('Expected price')).toHaveValue('7,790');
  await expect(form.getByRole('button', { name: 'USD' })).toBeVisible();
});

test('a slow, a failed and an empty search say so', async ({ page, signIn, platform, look }) => {
  const answer = platform.dev.hold(SEARCH, { fail: true });
  await signIn('meena', '/search-results/saffron');
  await expect(page.locator('app-skeleton')).toBeVisible();
  answer();
  await expect(page.getByRole('alert')).toContainText('The search did not work');
  await look('search-failed');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Nothing found for “saffron”')).toBeVisible();
  await look('search-nothing');
  await page.getByRole('button', { name: 'Change the search' }).click();
  await expect(page.getByRole('textbox')).toBeFocused();
});
