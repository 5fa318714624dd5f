import type { Page } from '@playwright/test';
import type { Platform } from '../platform/server';
import { rowsOf } from '../platform/world';
import { button, expect, test } from './fixture';

interface Case {
  path: string;
  call: string;
  deed(page: Page): Promise<void>;
  /** For longer than the app tries by itself: the user reads so, and does it again. */
  isLong?: boolean;
  done(page: Page, platform: Platform): Promise<void>;
}

const CASES: Record<string, Case> = {
  'a wish that is sent again counts once': {
    path: '/request-feature',
    call: '**/feature-requests',
    async deed(page) {
      await page.getByLabel('What should the app do?').fill('Remind me of ship dates');
      await page.locator('[contenteditable]').fill('A day before');
      await button(page, 'Send suggestion').click();
    },
    isLong: true,
    async done(page) {
      await expect(page.getByText('Thank you')).toBeVisible();
      expect(rowsOf('feature-request').all()).toHaveLength(1);
    },
  },
  'a currency that was pinned shows so, and the next tap does not undo it': {
    path: '/currency-converter',
    call: '**/currency-conversions/pins/*',
    async deed(page) {
      await page.getByRole('button', { name: 'Malaysian Ringgit' }).click();
      await button(page, 'Pin').click();
    },
    async done(page) {
      await expect(page.getByRole('heading', { name: 'Pinned' })).toBeVisible();
    },
  },
  'a connection that was accepted shows so': {
    path: '/profile-views',
    call: '**/sn-connections/*',
    async deed(page) {
      await page.getByRole('listitem').filter({ hasText: 'Wayanad Hill Produce' }).getByRole('button', { name: 'Accept' }).click();
    },
    async done(page) {
      await expect(page.getByRole('listitem').filter({ hasText: 'Wayanad Hill Produce' })).toContainText('Connected');
    },
  },
  'a report that arrived is not refused the second time': {
    path: '/tabs/feed',
    call: '**/user-reports',
    async deed(page) {
      const sheet = page.locator('app-report-list');
      if (!(await sheet.count())) {
        await page.locator('app-post-card').first().getByRole('button', { name: 'More' }).click();
        await page.getByRole('button', { name: 'Report' }).click();
      }
      await sheet.locator('ion-content, .list').getByRole('button').first().click();
    },
    isLong: true,
    async done(page) {
      await expect(page.getByText('Thank you, we have your report')).toBeVisible();
    },
  },
};

for (const [name, { path, call, deed, isLong, done }] of Object.entries(CASES))
  test(`without an answer, ${name}`, async ({ page, signIn, platform }) => {
    await signIn('meena', path);
    await page.route(call, async route => void (await route.fetch(), await route.abort('connectionreset')), { times: isLong ? 2 : 1 });
    await deed(page);
    if (isLong) {
      await expect(page.getByText('The connection dropped.').first()).toBeVisible();
      await deed(page);
    }
    await done(page, platform);
  });
