import { expect, test } from './fixture';

test("a browser's Back closes one thing after the other, and only then leaves the page", async ({ page, signIn }) => {
  // The browser goes nowhere as long as there is something to close.
  const back = () => page.goBack({ timeout: 500 }).catch(() => null);
  await signIn('omar', '/tabs/home');
  await page.getByRole('button', { name: 'Search' }).first().click();
  await page.getByRole('textbox').fill('pepper');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Send enquiry' }).first().click();
  const form = page.locator('app-send-enquiry');
  await form.getByRole('button', { name: 'USD' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(2);
  await back();
  await expect(page.locator('ion-modal')).toHaveCount(1);
  await expect(form).toBeVisible();
  await back();
  await expect(form).toHaveCount(0);
  await expect(page).toHaveURL(/search-results/);
  await back();
  await expect(page).not.toHaveURL(/search-results/);
});
