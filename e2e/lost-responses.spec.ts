import type { Page } from '@playwright/test';
import type { Platform } from '../platform/server';
import { rowsOf } from '../platform/world';
import { button, expect, loseResponse, test } from './fixture';

interface Case {
  path: string;
  call: string;
  action(page: Page): Promise<void>;
  /** The responses are lost for longer than the app retries, so the user sees an error and repeats the action. */
  isLostTwice?: boolean;
  expectDone(page: Page, platform: Platform): Promise<void>;
}

const CASES: Record<string, Case> = {
  'a feature request that is sent again is stored only once': {
    path: '/request-feature',
    call: '**/feature-requests',
    async action(page) {
      await page.getByLabel('What should the app do?').fill('Remind me of ship dates');
      await page.locator('[contenteditable]').fill('A day before');
      await button(page, 'Send suggestion').click();
    },
    isLostTwice: true,
    async expectDone(page) {
      await expect(page.getByText('Thank you')).toBeVisible();
      expect(rowsOf('feature-request').all()).toHaveLength(1);
    },
  },
  'a pinned currency shows as pinned': {
    path: '/currency-converter',
    call: '**/currency-conversions/pins/*',
    async action(page) {
      await page.getByRole('button', { name: 'Malaysian Ringgit' }).click();
      await button(page, 'Pin').click();
    },
    async expectDone(page) {
      await expect(page.getByRole('heading', { name: 'Pinned' })).toBeVisible();
    },
  },
  'an accepted connection shows as connected': {
    path: '/profile-views',
    call: '**/sn-connections/*',
    async action(page) {
      await page.getByRole('listitem').filter({ hasText: 'Wayanad Hill Produce' }).getByRole('button', { name: 'Accept' }).click();
    },
    async expectDone(page) {
      await expect(page.getByRole('listitem').filter({ hasText: 'Wayanad Hill Produce' })).toContainText('Connected');
    },
  },
  'a report can be sent again without an error': {
    path: '/tabs/feed',
    call: '**/user-reports',
    async action(page) {
      const sheet = page.locator('app-report-list');
      if (!(await sheet.count())) {
        await page.locator('app-post-card').first().getByRole('button', { name: 'More' }).click();
        await page.getByRole('button', { name: 'Report' }).click();
      }
      await sheet.locator('ion-content, .list').getByRole('button').first().click();
    },
    isLostTwice: true,
    async expectDone(page) {
      await expect(page.getByText('Thank you, we have your report')).toBeVisible();
    },
  },
};

for (const [name, { path, call, action, isLostTwice, expectDone }] of Object.entries(CASES))
  test(`after a lost response, ${name}`, async ({ page, signIn, platform }) => {
    await signIn('meena', path);
    await loseResponse(page, call, isLostTwice ? 2 : 1);
    await action(page);
    if (isLostTwice) {
      await expect(page.getByText('The connection dropped.').first()).toBeVisible();
      await action(page);
    }
    await expectDone(page, platform);
  });
