import { expect, test } from '../fixture';

test('an address cannot switch off the protection against HTML in messages', async ({ page, signIn, platform }) => {
  await signIn('meena');
  await page.goto('/request-feature?ionic:innerHTMLTemplatesEnabled=true&ionic:sanitizerEnabled=&ionic:persistConfig=true');
  await expect(page.getByLabel('What should the app do?')).toBeVisible();
  const ionic = await page.evaluate(() => {
    const { config } = (window as unknown as { Ionic: { config: { get(key: string): unknown } } }).Ionic;
    return ['innerHTMLTemplatesEnabled', 'sanitizerEnabled', 'persistConfig', 'animated'].map(key => config.get(key));
  });
  expect(ionic).toEqual([false, true, false, false]);
  expect(platform.unhandledRequests).toEqual([]);
});

test('a page in a frame cannot replace the app', async ({ browser, platform }) => {
  // A page outside the fixture, which would fail the test on the browser's error about the blocked navigation.
  const page = await browser.newPage({ baseURL: platform.origin });
  const button = `<button onclick="try { top.location = 'https://elsewhere.test' } catch { textContent = 'Held' }">Go</button>`;
  await page.route('http://strangers.test/**', route => route.fulfill({ contentType: 'text/html', body: button }));
  await page.goto('/dev/as/meena?to=/assets/icon.svg');
  await page.waitForURL('/assets/icon.svg');
  await page.evaluate(() => localStorage.setItem('IframeUrl', 'http://strangers.test/apply'));
  await page.goto('/partner-page');
  await page.frameLocator('iframe').getByRole('button').click();
  await expect(page.frameLocator('iframe').getByText('Held')).toBeVisible();
  await expect(page).toHaveURL('/partner-page');
  await page.close();
});
