import type { Locator, Page } from '@playwright/test';
import { expect } from '../fixture';

export async function openTab(page: Page, name: 'Feed' | 'Home'): Promise<void> {
  await page.locator('app-tab-bar:visible').getByRole('button', { name }).click({ timeout: 5000 });
  // A tap on the next tab before this page shows would cancel the navigation.
  await expect(page).toHaveURL(`/tabs/${name.toLowerCase()}`);
}

/** The step that the home shows first. */
export const nextStep = (page: Page): Locator => page.locator('app-home-next .deep');

/** Marks the older home's news as read and its tour as seen, as for a returning user. The app itself writes "flase". */
export const skipIntroductions = (page: Page) =>
  page.addInitScript(() => {
    if (localStorage['accessToken']) Object.assign(localStorage, { homeInitial: 'flase', isTour: 'true' });
  });

/** Waits until these parts of the home show. Parts that load late stay hidden until the next visit, so this leaves the home and returns. */
export async function waitForHomeParts(page: Page, ...parts: Locator[]): Promise<void> {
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
