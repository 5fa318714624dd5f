import type { Page } from '@playwright/test';
import { expect, test } from '../fixture';

const BOARD = '/tabs/requirements';
const detail = (page: Page) => page.locator('app-requirement-detail');
const open = (page: Page, title: string) => page.locator('app-requirements-list').getByRole('button', { name: title, exact: true }).click();

test('a requirement shows its terms, and opens the page of its owner', async ({ page, signIn, look }) => {
  await signIn('meena', BOARD);
  await open(page, 'Turmeric finger, double polished, curcumin 3%');
  await expect(detail(page)).toContainText('Letter of credit at sight');
  await look('requirement', 'whole');
  await detail(page).getByRole('button', { name: 'More' }).click();
  await look('requirement-sheet');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await detail(page).getByRole('button', { name: /Qasr/ }).click();
  await expect(page).toHaveURL(/qasr-al-barakah/);
});

test('the owner closes and deletes a requirement', async ({ page, signIn, look }) => {
  await signIn('omar', BOARD);
  await open(page, 'Turmeric finger, double polished, curcumin 3%');
  await expect(detail(page).getByRole('button', { name: 'See proposals' })).toBeVisible();
  await look('requirement-own', 'whole');
  await detail(page).getByRole('button', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Close requirement' }).click();
  await look('requirement-close');
  await page.getByRole('button', { name: 'Ok' }).click();
  await expect(page.getByText('Closed Successfully')).toBeVisible();
  await look('requirement-closed');
  await detail(page).getByRole('button', { name: 'Delete requirement' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page).toHaveURL('/my-requirements');
});

test('a requirement that was closed on its own page is gone from the list', async ({ page, signIn }) => {
  await signIn('omar', BOARD);
  const card = page.locator('app-requirements-list app-requirement-card', { hasText: 'Cumin seed' }).filter({ hasText: 'Qasr' });
  await card.getByRole('button', { name: 'Cumin seed' }).click();
  await detail(page).getByRole('button', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Close requirement' }).click();
  await page.getByRole('button', { name: 'Ok' }).click();
  await expect(detail(page).getByText('Closed', { exact: true })).toBeVisible();
  await page.goBack();
  await expect(card).toHaveCount(0);
});
