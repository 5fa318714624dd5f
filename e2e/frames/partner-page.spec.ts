import type { Page } from '@playwright/test';
import { turmericOrder } from '../../platform/orders/sample-orders';
import { expect, test } from '../fixture';

const PAGE = '/partner-page';
const store = (page: Page, address: string) => page.evaluate(url => localStorage.setItem('IframeUrl', url), address);

test('a trusted partner’s form knows the business, and returns to the app when it is done', async ({ page, signIn, look }) => {
  await signIn('nurul');
  await page.getByRole('button', { name: 'Apply for funding' }).click();
  await expect(page).toHaveURL(PAGE);
  const form = page.frameLocator('iframe');
  await expect(form.getByText('Your business data are filled in')).toBeVisible();
  await look('partner-page');
  await form.getByRole('button', { name: 'Send application' }).click();
  await expect(page.locator('ion-modal')).toBeVisible();

  await page.goto(PAGE);
  await form.getByRole('button', { name: 'Finish later' }).click();
  await expect(page).toHaveURL('/tabs/home');
});

test('a stranger’s page in a frame gets no session data, and cannot control the app', async ({ page, signIn }) => {
  const stranger = 'https://stranger.test';
  await page.route(`${stranger}/**`, route =>
    route.fulfill({
      contentType: 'text/html',
      body: `<link rel="icon" href="data:,"><p>Nothing heard</p><script>
        addEventListener('message', e => (document.querySelector('p').textContent += JSON.stringify(e.data)));
      </script>`,
    }),
  );
  await signIn('nurul', '/menu');
  await store(page, `${stranger}/form`);
  await page.goto(PAGE);
  const text = page.frameLocator('iframe').getByText('Nothing heard');
  await expect(text).toBeVisible();
  await expect(page.locator('app-skeleton')).toHaveCount(0);
  // Messages arrive in order, so an earlier one would show before this one.
  await page.evaluate(() => document.querySelector('iframe')!.contentWindow!.postMessage('the last', '*'));
  await expect(text).toHaveText('Nothing heard"the last"');
  expect(page.frames()[1].url()).not.toMatch(/token|nurul/i);

  await page.goto('/zg-trades');
  await expect(page.frameLocator('iframe').getByRole('button', { name: 'Follow the shipment' })).toBeVisible();
  // The right message from the wrong window: a frame of the module's own origin that the app didn't open.
  await page.evaluate(async () => {
    const other = document.createElement('iframe');
    other.src = new URL(document.querySelector('iframe')!.src).origin + '/partner/terms';
    document.body.append(other);
    await new Promise(done => (other.onload = done));
  });
  await page
    .frames()
    .at(-1)!
    .evaluate(() => parent.postMessage({ close: true }, '*'));
  await page.evaluate(() => postMessage({ close: true }, '*'));
  await expect(text).toHaveCount(0);
  await expect(page).toHaveURL('/zg-trades');
});

test('an invalid partner address opens nothing', async ({ page, signIn, look }) => {
  await signIn('nurul', '/menu');
  await store(page, 'javascript:alert(1)');
  await page.goto(PAGE);
  await expect(page.getByText('This page is no longer here')).toBeVisible();
  await expect(page.locator('iframe')).toHaveCount(0);
  await look('partner-page-none');
  await page.getByRole('button', { name: 'Go to home' }).click();
  await expect(page).toHaveURL('/tabs/home');
});

test('a partner’s page links back to the app, but never to a script', async ({ page, signIn }) => {
  await signIn('meena', '/menu');
  const accessToken = await page.evaluate(() => localStorage.getItem('accessToken')!);
  for (const parentUrl of [new URL(page.url()).origin, 'javascript://%0aalert(1)']) {
    await page.goto(`/partner/trades?${String(new URLSearchParams({ accessToken, parentUrl }))}`);
    await expect(page.getByText(turmericOrder.number)).toBeVisible();
    await expect(page.getByRole('link').filter({ hasText: turmericOrder.number })).toHaveCount(parentUrl.startsWith('http') ? 1 : 0);
  }
});

test('the news page does not get the user’s session', async ({ page, signIn, look }) => {
  await signIn('meena', '/zg-news');
  await expect(page.frameLocator('iframe').getByText('Turmeric prices rise')).toBeVisible();
  await look('news');
  expect(page.frames()[1].url()).not.toContain(await page.evaluate(() => localStorage.getItem('accessToken')!));
});
