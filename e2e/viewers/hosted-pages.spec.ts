import { routingURL } from '@app/services/routing-navigation.modal';
import { expect, holdRequests, test } from '../fixture';

const PAGES = [
  ['/service-partner/freight', 'Freight partners', 'GET HOST/zoltra_slide_detail'],
  ['/how-it-works/home', 'Trade across borders', 'GET HOST/zoltraPage'],
];
for (const [path, title, call] of PAGES)
  test(`${path} can be loaded again after an error`, async ({ page, signIn, platform, look }) => {
    platform.dev.failNext(call);
    await signIn('meena', path);
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect(page.getByRole('heading', { name: title })).toBeVisible();
    await look(path.slice(1).replace('/', '-'));
  });

test('harmful markup is removed from hosted texts, and their links open in a new tab', async ({ page, context, signIn }) => {
  const text = `Ask <a href="https://example.com/">us</a><img src="data:image/png,x" onerror="document.title = 'run'"><script>document.title = 'run'</script>`;
  await page.route('**/zoltraPage?*', route => route.fulfill({ json: { value: { title: 'Help', text, steps: [] } } }));
  await context.route('https://example.com/', route => route.fulfill({ body: 'Us' }));
  await signIn('meena', '/how-it-works/help');
  const opened = context.waitForEvent('page');
  await page.getByRole('link', { name: 'us' }).click();
  expect((await opened).url()).toBe('https://example.com/');
  await expect(page).toHaveURL('/how-it-works/help');
  await expect(page).toHaveTitle('Zoltra Global');
});

const LATE_TEXTS = [
  ['/pg/steps', 'Steps_After_Credit_Application', 'Go to home', 'Your application has been sent'],
  ['/ff-landing', 'freight_forwarding_offer', 'See prices', 'Other services'],
];
for (const [path, late, known, below] of LATE_TEXTS)
  test(`a text that loads late does not move the buttons on ${path}`, async ({ page, signIn }) => {
    const release = await holdRequests(page, new RegExp(late));
    await signIn('meena', path);
    await expect(page.getByRole('button', { name: known })).toBeVisible();
    await expect(page.getByText(below)).toBeHidden();
    release();
    await expect(page.getByText(below)).toBeVisible();
  });

test('the answers about the wallet can be opened, and name a phone number for help', async ({ page, signIn, look }) => {
  await signIn('meena', `/${routingURL.UpgradeSilverFaqPage}?faq_type=Payments_faqs`);
  const first = page.locator('details').first();
  await first.locator('summary').click();
  await expect(first.locator('app-text')).toBeVisible();
  await expect(page.getByRole('button', { name: /^\+?\d/ })).toBeVisible();
  await look('wallet-answers');
});

test('a guide that did not load does not block the other one', async ({ page, signIn, look }) => {
  const refuse = { status: 500, json: { message: 'Closed for repairs' } };
  await page.route(/zoltraHiw\?type=exporter/, route => route.fulfill(refuse), { times: 1 });
  await signIn('meena', '/services-form');
  await expect(page.getByText('How importers buy')).toBeVisible();
  await page.getByRole('tab', { name: 'Exporter' }).click();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  await look('guide-missing');
  await page.getByRole('tab', { name: 'Importer' }).click();
  await expect(page.getByText('How importers buy')).toBeVisible();
  await page.getByRole('tab', { name: 'Exporter' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('button', { name: 'Try again' })).toHaveCount(0);
  await expect(page.locator('app-guide')).toBeVisible();
});
