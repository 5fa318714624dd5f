import { expect, test } from '../over';

const BACKGROUND = '/notifications';

test('news of the app are told once they are there, and only the button closes them', async ({ page, platform, signIn, over, look }) => {
  platform.dev.next('GET HOST/zoltrapopup');
  await signIn('meena', BACKGROUND);
  const closed = over.dialog('HomeInitailDialogComponent', {});
  const close = page.getByRole('button', { name: 'Close' });
  await expect(page.getByText('This did not load')).toBeVisible();
  await look('news-failed');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Orders now show where your goods are')).toBeVisible();
  await look('news');
  await page.keyboard.press('Escape');
  await page.mouse.click(5, 5);
  await close.click();
  expect(await closed).toBeUndefined();
  expect(await page.evaluate(() => localStorage.getItem('homeInitial'))).toBe('flase');
});
