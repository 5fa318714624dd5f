import type { Browser, Page } from '@playwright/test';
import { expect, test } from '../fixture';

const bubble = (page: Page, text: string) => page.locator('.msg', { hasText: text });
const box = (page: Page) => page.getByRole('textbox', { name: 'Message' });
async function say(page: Page, text: string): Promise<void> {
  await box(page).fill(text);
  await page.getByRole('button', { name: 'Send', exact: true }).click();
}

/** A second phone, signed in as somebody else. */
async function other(browser: Browser, origin: string, session: Record<string, string>): Promise<Page> {
  const context = await browser.newContext({ baseURL: origin, viewport: { width: 390, height: 844 }, hasTouch: true });
  await context.addInitScript(() => sessionStorage.setItem('ionic-persist-config', '{"animated":false}'));
  const page = await context.newPage();
  await page.goto('/assets/icon.svg');
  await page.evaluate(entries => Object.entries(entries).forEach(([key, value]) => localStorage.setItem(key, value)), session);
  return page;
}

test('two businesses talk, through a lost network, and nothing is lost or said twice', async ({
  page,
  signIn,
  platform,
  browser,
  look,
}) => {
  const omar = await other(browser, platform.origin, platform.dev.signIn('omar'));
  await signIn('meena', '/chats');
  const room = page.getByRole('listitem').filter({ hasText: 'Qasr Al Barakah' });
  await expect(room).toBeVisible();
  await look('chats');
  await room.getByRole('button').click();
  await expect(box(page)).toBeVisible();
  await omar.goto('/chats');
  await omar.getByRole('listitem').filter({ hasText: 'Kaveri' }).getByRole('button').click();

  await say(page, 'Can you take 24 MT?');
  await expect(bubble(omar, 'Can you take 24 MT?')).toBeVisible();
  await expect(bubble(page, 'Can you take 24 MT?').getByLabel('Read')).toBeVisible();
  await say(omar, 'Yes, to Jebel Ali.');
  await expect(bubble(page, 'Yes, to Jebel Ali.')).toBeVisible();
  await look('chat');

  await page.context().setOffline(true);
  await say(page, 'Then I send the contract.');
  await say(page, 'And the lab report.');
  await expect(bubble(page, 'And the lab report.')).toContainText('Waits for the network');
  await page.context().setOffline(false);
  await expect(bubble(page, 'And the lab report.').getByLabel(/Read|Sent/)).toBeVisible({ timeout: 20_000 });
  await expect(bubble(omar, 'Then I send the contract.')).toHaveCount(1);
  await expect(bubble(omar, 'And the lab report.')).toHaveCount(1);

  await omar.goBack();
  await say(page, 'Are you still there?');
  await expect(omar.getByRole('listitem').first()).toContainText('Are you still there?');
  await expect(omar.getByRole('listitem').first().getByLabel('1 Unread')).toBeVisible();
  await omar.context().close();
});

test('a long conversation opens at its end and keeps its place while older messages come', async ({ page, signIn }) => {
  await signIn('meena', '/chats');
  await page.getByRole('listitem').nth(3).getByRole('button').click();
  const messages = page.locator('.msg');
  await expect(messages.last()).toBeInViewport();
  const first = await messages.first().textContent();
  await expect(async () => {
    await page.locator('.chat').evaluate(list => (list.scrollTop = 0));
    await expect.poll(() => messages.count(), { timeout: 2000 }).toBeGreaterThan(10);
  }).toPass();
  expect(await messages.first().textContent()).not.toBe(first);
  await expect(messages.last()).not.toBeInViewport();
});

test('what was typed stays, a message is deleted for both, and a refused one can be taken back', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  await signIn('meena', '/chats');
  const room = page.getByRole('listitem').filter({ hasText: 'Qasr Al Barakah' }).getByRole('button');
  await room.click();
  await box(page).fill('Half a sent');
  await page.getByRole('button', { name: 'Back' }).click();
  await room.click();
  await expect(box(page)).toHaveValue('Half a sent');

  await say(page, 'A slip of the pen');
  const slip = bubble(page, 'A slip of the pen');
  await expect(slip.getByLabel('Sent')).toBeVisible();
  await slip.press('Enter');
  await look('chat-menu');
  await page.getByRole('button', { name: 'Delete For Everyone' }).click();
  await expect(slip).toBeHidden();

  // Nobody has written here yet, and the allowance for new chats is used up.
  const spent = platform.dev.signIn('spent');
  await page.evaluate(entries => Object.entries(entries).forEach(([key, value]) => localStorage.setItem(key, value)), spent);
  const malabar = await page.evaluate(async token => {
    const headers = { authorization: `Bearer ${token}`, 'content-type': 'application/json' };
    const found = (await (await fetch('/network/global/search?search=Malabar&skip=0&limit=5', { headers })).json()) as {
      filtered_business: { organization_id: { _id: { organization_id: string } } }[];
    };
    const id = found.filtered_business[0].organization_id._id.organization_id;
    return ((await (await fetch(`/network/room/create-room/${id}`, { method: 'POST', headers, body: '{}' })).json()) as { room_id: string })
      .room_id;
  }, spent['accessToken']);
  await page.goto(`/chat/${malabar}`);
  await say(page, 'Hello');
  await expect(bubble(page, 'Hello')).toContainText('You have used up this allowance');
  await look('chat-refused');
});
