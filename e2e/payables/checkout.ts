import type { Page } from '@playwright/test';

/** Taps a button of the gateway's checkout. */
export const checkout = (page: Page, tap: string) =>
  page.frameLocator('iframe[title=Payment]').getByRole('button', { name: tap, exact: true }).click();
/**
 * Lets the bank take the next payment while the checkout gets no response. Call this before the checkout opens. The returned function
 * waits until the bank has the money.
 */
export async function loseCheckoutResponse(page: Page): Promise<() => Promise<void>> {
  let hasArrived!: () => void;
  const arrived = new Promise<void>(done => (hasArrived = done));
  await page.route('**/partner/checkout/**', async route => {
    if (route.request().method() !== 'POST') return route.continue();
    await route.fetch();
    hasArrived();
  });
  return () => arrived;
}
