import type { Locator, Page } from '@playwright/test';
import { expect } from '../fixture';

export async function openTab(page: Page, name: 'Feed' | 'Home'): Promise<void> {
  await page.locator('app-tab-bar:visible').getByRole('button', { name }).click({ timeout: 5000 });
  // Whoever taps the next one sooner never leaves.
  await expect(page).toHaveURL(`/tabs/${name.toLowerCase()}`);
}

/** On a poor line the home gives no place to what comes late, so that nothing moves: it shows in the next visit. */
export async function seeOnHome(page: Page, ...parts: Locator[]): Promise<void> {
  await expect(async () => {
    try {
      for (const part of parts) await expect(part).toBeVisible({ timeout: 3000 });
    } catch (failure) {
      await openTab(page, 'Feed');
      await openTab(page, 'Home');
      throw failure;
    }
  }).toPass();
}
