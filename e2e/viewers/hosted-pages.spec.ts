import { expect, test } from '../fixture';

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
    let release = () => {};
    const released = new Promise<void>(done => (release = done));
    await page.route(
      url => url.href.includes(late),
      async route => (await released, await route.continue()),
    );
    await signIn('meena', path);
    await expect(page.getByRole('button', { name: known })).toBeVisible();
    await expect(page.getByText(below)).toBeHidden();
    release();
    await expect(page.getByText(below)).toBeVisible();
  });
