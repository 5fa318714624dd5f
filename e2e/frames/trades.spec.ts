import { readFileSync } from 'node:fs';
import { fileUrl, SAMPLE_PDF } from '../../platform/files';
import { orders } from '../../platform/orders/orders';
import { turmericOrder } from '../../platform/orders/sample-orders';
import { addedDocuments } from '../../platform/orders/shipment-documents';
import { expect, holdRequests, test } from '../fixture';

const TRADES = '/zg-trades';
const LOAN = `${TRADES}?type=loan&roomId=r1&isLoanOrderApproval=true`;

test('the trades open in a frame, and the tab bar leads back to the home', async ({ page, signIn, look }) => {
  await signIn('meena', '/menu');
  await page.getByRole('button', { name: 'Trades' }).click();
  const trades = page.locator('app-zoltra-global-trades');
  await expect(trades.frameLocator('iframe').getByText('You sell to Qasr Al Barakah Foodstuff Trading LLC').first()).toBeVisible();
  await expect(trades.locator('app-skeleton')).toHaveCount(0);
  await look('trades');
  await trades.getByRole('button', { name: 'Home' }).click();
  await expect(page).toHaveURL('/tabs/home');
});

test('the trades show the current status of the orders when the user returns', async ({ page, signIn }) => {
  const order = orders.need(turmericOrder.id);
  // The trades are the first page that the app opens, as after a return from an order.
  await signIn('meena', TRADES);
  const tapTab = (name: string) => page.getByRole('button', { name, exact: true }).filter({ visible: true }).last().click();
  const row = page.frameLocator('iframe').getByRole('link').filter({ hasText: turmericOrder.number });
  await expect(row).toContainText('A change is proposed');
  await tapTab('Home');
  await expect(page).toHaveURL('/tabs/home');
  order.state = 'closed';
  await tapTab('Trades');
  await expect(row).toContainText('Closed');
});

test('an order in the trades opens in the app, and Back returns to the trades', async ({ page, signIn }) => {
  await signIn('meena', TRADES);
  await page.evaluate(() => Object.assign(globalThis, { isSameApp: true }));
  await page.frameLocator('iframe').getByRole('link', { name: turmericOrder.number }).click();
  await expect(page.locator('app-order-detail')).toContainText(turmericOrder.number);
  await page.locator('app-order-detail').getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(TRADES);
  expect(await page.evaluate(() => 'isSameApp' in globalThis)).toBe(true);
});

test('older orders are added to the trades, where a new one can be started', async ({ page, signIn }) => {
  await signIn('divya', TRADES);
  const module = page.frameLocator('iframe');
  await expect(module.getByRole('link')).toHaveCount(20);
  await module.getByRole('button', { name: 'Show older orders' }).click();
  await expect(module.getByRole('link', { name: 'ZG-5039' })).toBeVisible();
  await expect(module.getByRole('button', { name: 'Show older orders' })).toHaveCount(0);
  await module.getByRole('button', { name: 'New order' }).click();
  await expect(page).toHaveURL('/oms/new-order');
});

test('a business without orders can start one from the trades', async ({ page, signIn, look }) => {
  await signIn('spent', TRADES);
  await look('trades-none');
  await page.frameLocator('iframe').getByRole('button', { name: 'New order' }).click();
  await expect(page).toHaveURL('/oms/new-order');
});

test('the user writes to the account manager in a chat over the home', async ({ page, signIn, look }) => {
  await signIn('meena');
  await page.locator('app-home-manager').getByRole('button').click();
  await page.getByRole('button', { name: 'Send message' }).click();
  const chat = page.locator('ion-modal app-zoltra-global-trades');
  await expect(chat.frameLocator('iframe').getByText('Chat of Kaveri Agro Exports with Farah')).toBeVisible();
  await look('manager-chat');
  const message = chat.frameLocator('iframe').getByRole('textbox');
  await message.pressSequentially('Which goods sell now?');
  const release = await holdRequests(page, '**/partner/chat');
  await message.press('Enter');
  await message.pressSequentially('And where?');
  release();
  await expect(chat.frameLocator('iframe').getByText('Which goods sell now?')).toBeVisible();
  await expect(message).toHaveValue('And where?');
  await chat.frameLocator('iframe').getByRole('button', { name: 'Close' }).click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page).toHaveURL('/tabs/home');
});

test('files from the trades module are downloaded, and a missing one shows an error', async ({ page, phone, signIn, platform }) => {
  const { _id: order, seller: by } = orders.need(turmericOrder.id);
  const paper = { mediaUrl: fileUrl(platform, SAMPLE_PDF), mediaId: SAMPLE_PDF, visibility: 'Public', status: 'Approved' } as const;
  addedDocuments.add({ order, by, documentType: 'Certificate of origin', ...paper });
  await signIn('meena', TRADES);
  const module = page.frameLocator('iframe');
  const saved = async (button: string) => {
    const download = page.waitForEvent('download');
    await module.getByRole('button', { name: button }).click();
    const file = await download;
    // The toast about a download comes after it and covers the bottom of the frame for a while.
    await expect(page.getByText('Downloaded successfully')).toBeVisible();
    await expect(page.locator('ion-toast')).toHaveCount(0);
    return [file.suggestedFilename(), readFileSync(await file.path(), 'latin1')];
  };
  const missing = 'GET DAM/files/:id/:name';
  platform.dev.next(missing, { status: 404 });
  await module.getByRole('button', { name: 'Open the certificate of origin' }).click();
  await expect(page.getByText('Failed to save file')).toBeVisible();
  await expect(page.locator('ion-toast')).toHaveCount(0);

  expect(await saved('Open the certificate of origin')).toEqual([
    expect.stringMatching(phone ? /^Document_\d+\.pdf$/ : /^\d+certificate-of-origin\.pdf$/),
    expect.stringMatching(/^%PDF/),
  ]);
  expect(await saved('Save my list of trades')).toEqual([
    expect.stringMatching(phone ? /^\w+\.csv$/ : /^File \d+\.csv$/),
    expect.stringMatching(new RegExp(`"Payment due by"\\n(".*"\\n)*"${turmericOrder.number}",.*,"USD","82560","41280","2027-`)),
  ]);
  await page.goto(LOAN);
  expect(await saved('Save this chat')).toEqual([
    expect.stringMatching(phone ? /^\w+\.txt$/ : /^File \d+\.txt$/),
    expect.stringMatching(/^Chat of Kaveri Agro Exports/),
  ]);
});

test('the trades module can open the shipment, the loans and the home', async ({ page, context, signIn }) => {
  const { _id: order, seller: by } = orders.need(turmericOrder.id);
  const paper = { mediaUrl: '', mediaId: '', visibility: 'Public', status: 'Approved' } as const;
  addedDocuments.add({ order, by, documentType: 'Bill of lading', ...paper });
  await signIn('meena', TRADES);
  const module = page.frameLocator('app-zoltra-global-trades iframe');
  const shipment = context.waitForEvent('page');
  await module.getByRole('button', { name: 'Follow the shipment' }).click();
  await expect((await shipment).getByRole('listitem')).toHaveText(new RegExp(`${turmericOrder.number}.*JNPT - Mumbai → Jebel Ali`));
  await (await shipment).close();

  for (const [button, path, from = LOAN] of [
    ['To my loans', '/zg-loan/dashboard'],
    ['Finish the loan order', '/tabs/home'],
    ['Close', '/tabs/home', `${TRADES}?type=kam`],
  ]) {
    await page.goto(from);
    if (from === LOAN) await expect(module.getByText('An order waits for the answer of Kaveri Agro Exports')).toBeVisible();
    await module.getByRole('button', { name: button }).click();
    await expect(page).toHaveURL(path);
  }
});

test('the trades say when they cannot be reached, and can be loaded again', async ({ page, signIn, platform, look }) => {
  const MODULE = '**/partner/trades*';
  await page.route(MODULE, route => route.abort('internetdisconnected'));
  await signIn('meena', TRADES);
  await expect(page.getByRole('alert')).toContainText('The connection dropped');
  await expect(page.locator('iframe')).toHaveCount(0);
  await look('trades-failed');

  await page.unroute(MODULE);
  const releaseTrades = platform.dev.hold('GET PARTNER/trades', { times: 2 });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('app-skeleton')).toBeVisible();
  await look('trades-loading');
  releaseTrades();
  await expect(page.frameLocator('iframe').getByRole('button', { name: 'Follow the shipment' })).toBeVisible();
  await expect(page.locator('app-skeleton')).toHaveCount(0);
});

test('the trades say when they take too long to load, and can be loaded again', async ({ page, signIn, clock, look }) => {
  await page.route('**/partner/trades?*', () => undefined, { times: 1 });
  await signIn('meena', TRADES);
  await expect(page.locator('iframe')).toHaveCount(1);
  await clock.pass(9);
  await expect(page.getByText('This page takes long to load')).toBeVisible();
  await look('trades-late');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.frameLocator('iframe').getByRole('button', { name: 'Follow the shipment' })).toBeVisible();
  await clock.pass(9);
  await expect(page.getByText('This page takes long to load')).toHaveCount(0);
});
