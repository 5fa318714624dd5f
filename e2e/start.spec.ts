import { gzipSync } from 'node:zlib';
import { routingURL } from '../src/app/services/routing-navigation.modal';
import { expect, test } from './fixture';

test('a signed-out user starts on the landing page', async ({ page, look }) => {
  await page.goto('/');
  await expect(page).toHaveURL(`/${routingURL.LandingPagePage}`);
  await look('landing');
});

test('a signed-in user starts on the home tab', { tag: '@phone' }, async ({ page, signIn, look }) => {
  await signIn('meena');
  await expect(page).toHaveURL(`/${routingURL.HomePage}`);
  await expect(page.locator('app-tab-bar .on')).toHaveText('Home');
  await look('home');
});

test('the first page needs less than 260 kB of scripts and styles', async ({ page }) => {
  test.skip(!!process.env['APP'], 'What "npm run dev" builds is larger.');
  // Without idle callbacks the app loads nothing that the first view doesn't need.
  await page.addInitScript(() => (window.requestIdleCallback = () => 0));
  const files: Promise<[string, number]>[] = [];
  page.on('response', r => {
    if (/script|stylesheet/.test(r.request().resourceType()))
      files.push(r.body().then(body => [new URL(r.url()).pathname, gzipSync(body).length / 1000]));
  });
  await page.goto('/', { waitUntil: 'networkidle' });
  const sizes = await Promise.all(files);
  const total = sizes.reduce((sum, [, size]) => sum + size, 0);
  const largest = sizes.sort((a, b) => b[1] - a[1]).slice(0, 8);
  expect(total, `kB of script and style, most in ${largest.map(([name, size]) => `${name} (${size.toFixed(0)})`).join(', ')}`).toBeLessThan(
    260,
  );
});

test('a page opens even if one of its files fails to load at first', async ({ page }) => {
  // Without idle callbacks nothing is preloaded, so the tap has to load the page.
  await page.addInitScript(() => (window.requestIdleCallback = () => 0));
  await page.goto('/', { waitUntil: 'networkidle' });
  const logIn = page.getByRole('button', { name: 'Log in or sign up' });
  await logIn.waitFor();
  await page.route('**/*.js', route => route.abort('connectionreset'), { times: 1 });
  await logIn.click();
  await expect(page.getByLabel('E-mail')).toBeVisible();
});
