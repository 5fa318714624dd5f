import type { Page } from '@playwright/test';
import { requirements } from '../platform/market/requirements';
import type { Platform } from '../platform/server';
import { serviceRequests } from '../platform/services/service-requests';
import { button, expect, tap, test } from './fixture';

const REASON = 'Our office is closed until Monday';

interface Case {
  account: string;
  path(platform: Platform): string;
  call: string;
  /** Fills in the form first. */
  fillIn?(page: Page): Promise<void>;
  /** The action that is refused the first time and succeeds the second time. */
  action(page: Page): Promise<void>;
  expectDone(page: Page, platform: Platform): Promise<void>;
}

const requirement = (page: Page) => page.locator('app-requirement-card', { hasText: 'Cumin seed' });

const CASES: Record<string, Case> = {
  'a requirement stays open': {
    account: 'omar',
    path: () => '/my-requirements',
    call: 'PATCH NET/sn-requirements/close/:id',
    async action(page) {
      await expect(requirement(page)).not.toContainText('Closed');
      await requirement(page).getByRole('button', { name: 'More' }).click();
      await tap(page, 'Close requirement');
      await tap(page, 'Ok');
    },
    expectDone: page => expect(requirement(page)).toContainText('Closed'),
  },
  'a proposal is not accepted': {
    account: 'omar',
    path: () => `/my-requirements/detail/${requirements.named('title', 'Cumin seed')._id}`,
    call: 'PATCH NET/sn-sales-documents/status/:id',
    async action(page) {
      await expect(page.getByText('Your turn').first()).toBeVisible();
      await expect(page.getByText('Accepted')).toHaveCount(0);
      await page.locator('app-answer-row').first().click();
      await tap(page, /^Accept USD/);
    },
    expectDone: page => expect(page.locator('app-answer-row').first()).toContainText('Accepted'),
  },
  'a business page keeps what was changed': {
    account: 'meena',
    path: ({ dev }) => `/edit-profile/${dev.account('meena').profile!._id}/${dev.account('meena').organization!._id}`,
    call: 'POST NET/sn-org-profile/change-requests/:kind',
    fillIn: page => page.getByLabel('About the business').fill('We mill turmeric'),
    action: page => tap(page, 'Save'),
    async expectDone(page) {
      await expect(page).toHaveURL(/\/kaveri-agro-exports$/);
      await expect(page.getByText('We mill turmeric')).toBeVisible();
    },
  },
  'a request for a service keeps its answers': {
    account: 'meena',
    path: () => '/business-verification',
    call: 'POST NET/dynamic-forms/service-requests',
    async fillIn(page) {
      await page.locator('app-business-verification app-act').getByRole('button').click();
      const form = page.locator('app-service-form');
      await form.locator('app-act [type=submit]').click();
      await form.getByLabel('Name of the business').fill('Birkensiel Nuss GmbH');
      await form.locator('app-act [type=submit]').click();
      await button(page, 'Country').click();
      await page.getByPlaceholder('Search').fill('germ');
      await page.getByRole('option', { name: 'Germany' }).click();
      await form.getByLabel('E-mail').fill('office@birkensiel.test');
      await form.getByLabel('Phone number').fill('1512 3000900');
    },
    action: page => page.locator('app-service-form app-act [type=submit]').click(),
    async expectDone(page) {
      await expect(page.getByText('We have received your request')).toBeVisible();
      expect(JSON.stringify(serviceRequests.all().at(-1))).toContain('office@birkensiel.test');
    },
  },
};

for (const [name, { account, path, call, fillIn, action, expectDone }] of Object.entries(CASES))
  test(`after a refusal with a reason, ${name}, and the next try succeeds`, async ({ page, signIn, platform }) => {
    await signIn(account, path(platform));
    await fillIn?.(page);
    platform.dev.next(call, { fail: REASON, status: 400 });
    await action(page);
    await expect(page.getByText(REASON).first()).toBeVisible();
    await action(page);
    await expectDone(page, platform);
  });
