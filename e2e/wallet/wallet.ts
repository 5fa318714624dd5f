import type { Page } from '@playwright/test';
import { SIX_DIGITS } from '../../platform/codes';
import { payments } from '../../platform/money/payments';
import { expect } from '../fixture';

const CODE = SIX_DIGITS;

/** A tab of the wallet itself, below whatever else is open. */
export const tab = (page: Page, name: string) => page.locator('app-zoltra-pay-tabs nav').getByRole('button', { name });

/** The ID of Meena's payment request with this purpose, such as "Customs clearance". */
export const requestFor = (purpose: string): string => payments.find(({ remarks }) => !!remarks?.startsWith(purpose))!._id;

/** Types the code, whose last digit submits it. */
export async function confirm(page: Page, code = CODE): Promise<void> {
  await page.locator('app-code-dialog').getByRole('textbox', { name: 'Code' }).fill(code);
}

/** Checks the large balance on the wallet's home. */
export async function expectBalance(page: Page, balance: string): Promise<void> {
  await expect(page.locator('app-virtual-account-detail p.sum')).toHaveText(`INR ${balance}`);
}
