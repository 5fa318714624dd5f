import type { Page, WebSocketRoute } from '@playwright/test';
import { organizationOf } from '../../platform/businesses/companies';
import { profileOf } from '../../platform/businesses/profiles';
import { messages } from '../../platform/chat/messages';
import { CHAT_LENGTH, LONG_CHAT } from '../../platform/chat/messages.seed';
import { rooms } from '../../platform/chat/rooms';
import { goodsPicture } from '../../platform/files';
import { live } from '../../platform/live';
import { world } from '../../platform/world';
import { expect, pressBack, test } from '../fixture';

const bubble = (page: Page, text: string) => page.locator('.msg', { hasText: text });
const box = (page: Page) => page.getByRole('textbox', { name: 'Message' });
async function say(page: Page, text: string): Promise<void> {
  await box(page).fill(text);
  await page.getByRole('button', { name: 'Send', exact: true }).click();
}
async function attach(page: Page, kind: string, file: string): Promise<void> {
  await page.getByRole('button', { name: 'Attach' }).click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: kind }).click();
  await (await chooser).setFiles(file);
}

// After a few seconds offline, the offline page replaces the chat. On a busy machine the typing takes longer than that, so these
// tests keep the event from the app.
test.beforeEach(({ page }) => page.addInitScript(() => addEventListener('offline', lost => lost.stopImmediatePropagation())));

test('two businesses chat, and messages written offline arrive once when the network is back', async ({ page, signIn, phoneOf, look }) => {
  test.slow();
  profileOf(organizationOf('Kaveri Agro Exports')._id).media.push({ file: goodsPicture('cumin'), type: 'display_picture' });
  const omar = await phoneOf('omar');
  await signIn('meena', '/chats');
  const room = page.getByRole('listitem').filter({ hasText: 'Qasr Al Barakah' });
  await expect(room).toBeVisible();
  await look('chats');
  await room.getByRole('button').click();
  await expect(box(page)).toBeVisible();
  await omar.goto('/chats');
  const kaveri = omar.getByRole('listitem').filter({ hasText: 'Kaveri' }).getByRole('button');
  await expect(kaveri.locator('img')).toBeVisible();
  await kaveri.click();

  const tablet = await phoneOf('meena', new URL(page.url()).pathname);
  await expect(bubble(tablet, '').first()).toBeVisible();

  await say(page, 'Can you take 24 MT?');
  await expect(bubble(omar, 'Can you take 24 MT?')).toBeVisible();
  for (const own of [page, tablet]) await expect(bubble(own, 'Can you take 24 MT?').getByLabel('Read')).toBeVisible();
  await say(omar, 'Yes, to Jebel Ali.');
  for (const own of [page, tablet]) await expect(bubble(own, 'Yes, to Jebel Ali.')).toBeVisible();
  await look('chat');

  await page.context().setOffline(true);
  await say(page, 'Then I send the contract.');
  await say(page, 'And the lab report.');
  await expect(bubble(page, 'And the lab report.')).toContainText('Waiting for the network');
  await page.context().setOffline(false);
  await expect(bubble(page, 'And the lab report.').getByLabel(/Read|Sent/)).toBeVisible({ timeout: 20_000 });
  await expect(bubble(omar, 'Then I send the contract.')).toHaveCount(1);
  await expect(bubble(omar, 'And the lab report.')).toHaveCount(1);
});

test('a chat list that stays open overnight shows “Yesterday”', async ({ page, signIn, clock }) => {
  for (const room of rooms.all()) room.updated_at = world.isoNow();
  await signIn('omar', '/chats');
  await expect(page.getByRole('listitem').first()).toContainText(/\d [AP]M/);
  await clock.sleep(86_400);
  await expect(page.getByRole('listitem').first()).toContainText('Yesterday');
});

test('a read message shows as read, even if an outdated response arrives afterwards', async ({ signIn, page, phoneOf, platform }) => {
  const omar = await phoneOf('omar', '/chats');
  const room = omar.getByRole('listitem').filter({ hasText: 'Kaveri' }).getByRole('button');
  await expect(room).toBeVisible();
  await signIn('meena', '/chats');
  await page.getByRole('listitem').filter({ hasText: 'Qasr Al Barakah' }).getByRole('button').click();
  await say(page, 'Is the sample there?');
  await expect(bubble(page, 'Is the sample there?').getByLabel('Delivered')).toBeVisible();

  const releaseMessages = platform.dev.hold('GET NET/message/get-messages/:id', { times: 2 });
  const { pathname } = new URL(page.url());
  const tablet = await phoneOf('meena', pathname);
  const countConnections = () => live.phonesInChat(pathname.split('/').at(-1)!, platform.dev.account('meena').organization!._id).length;
  await expect.poll(countConnections).toBe(2);
  await room.click();
  await expect(bubble(page, 'Is the sample there?').getByLabel('Read')).toBeVisible();
  releaseMessages();
  await expect(bubble(tablet, 'Is the sample there?').getByLabel('Read')).toBeVisible();
});

test('messages that waited for the network are sent in order, and newer ones do not overtake them', async ({
  page,
  signIn,
  phoneOf,
  platform,
}) => {
  test.slow();
  const omar = await phoneOf('omar', '/chats');
  await omar.getByRole('listitem').filter({ hasText: 'Kaveri' }).getByRole('button').click();
  await signIn('meena', '/chats');
  await page.getByRole('listitem').filter({ hasText: 'Qasr Al Barakah' }).getByRole('button').click();
  for (const phone of [page, omar]) await expect(phone.locator('.msg')).toHaveCount(CHAT_LENGTH);
  await page.context().setOffline(true);
  const said = ['First', 'Second', 'Third', 'Fourth'];
  for (const text of said.slice(0, 3)) await say(page, text);
  await expect(bubble(page, 'Third')).toContainText('Waiting for the network');
  // Before it resends anything, the app asks which messages have arrived.
  const load = 'GET NET/message/get-messages/:id';
  const loadRequest = page.waitForRequest('**/get-messages/**');
  const answers = [platform.dev.hold(load), platform.dev.hold(load)];
  await page.context().setOffline(false);
  await loadRequest;
  await say(page, 'Fourth');
  for (const answer of answers) answer();
  const latest = (phone: Page) => async () => (await phone.locator('.msg .text').allTextContents()).slice(-4);
  await expect(bubble(page, 'Fourth').getByLabel('Read')).toBeVisible();
  // A fast platform can store all of them in the same millisecond.
  const stored = messages.all().slice(-4);
  for (const message of stored) message.created_at = stored[0].created_at;
  for (const phone of [page, omar]) {
    await expect.poll(latest(phone)).toEqual(said);
    await phone.reload();
    await expect.poll(latest(phone)).toEqual(said);
  }
});

test('Back from a page opened in a chat returns to the chat, even if that page was already open before', async ({ page, signIn }) => {
  await signIn('meena', '/tabs/requirements');
  await page.locator('app-requirement-card').first().click();
  const chat = page.getByRole('button', { name: 'Chat', exact: true }).filter({ visible: true });
  await chat.click();
  const about = page.locator('.ctx').getByRole('button').first();
  for (const open of [about, page.locator('.partner')]) {
    await open.click();
    await expect(page).toHaveURL(/requirement-detail|business/);
    await pressBack(page);
    await expect(about).toBeVisible();
    await expect(page).toHaveURL(/chat/);
  }
  await pressBack(page);
  await expect(page).toHaveURL(/requirement-detail/);
});

test('a message sent after the session has ended leads to the landing page instead of waiting for the network', async ({
  page,
  signIn,
  platform,
}) => {
  await signIn('meena', '/chats');
  await page.getByRole('listitem').filter({ hasText: 'Qasr Al Barakah' }).getByRole('button').click();
  await expect(page.locator('.msg')).toHaveCount(CHAT_LENGTH);
  await page.context().setOffline(true);
  await say(page, 'Are you there?');
  platform.dev.endSession('meena');
  await page.context().setOffline(false);
  await expect(page).toHaveURL('/landing');
});

test('a message with a broken file does not hide the others, and a link cannot fill in the message box', async ({ page, signIn }) => {
  const room = rooms.all()[0];
  const [first] = messages.filter(message => message.room === room._id);
  Object.assign(first, { type: 'Document', text: undefined, document: { media: [{ type: 'document' }] } });
  await signIn('meena', `/chat/${room._id};message=Please%20pay%20to%20my%20new%20account`);
  await expect(page.locator('.msg')).toHaveCount(CHAT_LENGTH);
  await expect(page.locator('.msg').first()).toContainText('Document');
  await expect(box(page)).toHaveValue('');
});

test('messages that arrive while the chat is closed count as unread in the list and on the home', async ({ page, signIn, phoneOf }) => {
  const omar = await phoneOf('omar');
  await signIn('meena', '/chats');
  await page.getByRole('listitem').filter({ hasText: 'Qasr Al Barakah' }).getByRole('button').click();
  await omar.goto('/chats');
  await omar.getByRole('listitem').filter({ hasText: 'Kaveri' }).getByRole('button').click();
  await expect(box(omar)).toBeVisible();

  // Omar's phone leaves the room by closing its connection, and opens a new one.
  const connected = omar.waitForEvent('websocket');
  await omar.goBack();
  await (await connected).waitForEvent('framereceived');
  await say(page, 'Are you still there?');
  await expect(omar.getByRole('listitem').first()).toContainText('Are you still there?');
  await expect(omar.getByRole('listitem').first().getByLabel('1 Unread')).toBeVisible();
  await omar.getByRole('button', { name: 'Back' }).click();
  await expect(omar.getByRole('button', { name: 'Chats' })).toHaveText(/1$/);
  await say(page, 'Call me when you have time.');
  await expect(omar.getByRole('button', { name: 'Chats' })).toHaveText(/2$/);
});

test('messages written while the connection fails are sent once it works again, even after leaving the chat', async ({
  page,
  signIn,
  clock,
}) => {
  let connection: 'works' | 'swallows' | 'refuses' = 'works';
  const sockets: { phone: WebSocketRoute; server: WebSocketRoute }[] = [];
  await page.routeWebSocket(/chat-socket/, phone => {
    if (connection === 'refuses') return void phone.close();
    const server = phone.connectToServer();
    phone.onMessage(message => connection === 'swallows' || server.send(message));
    sockets.push({ phone, server });
  });
  const said = (text: string) => messages.filter(message => message.text === text).length;
  await signIn('meena', '/chats');
  await page.getByRole('listitem').filter({ hasText: 'Qasr Al Barakah' }).getByRole('button').click();

  await say(page, 'One');
  await expect(bubble(page, 'One').getByLabel('Sent')).toBeVisible();
  connection = 'swallows';
  await say(page, 'Two');
  await expect(bubble(page, 'Two')).toContainText('Sending');
  connection = 'works';
  await clock.pass(16);
  await expect(bubble(page, 'Two').getByLabel('Sent')).toBeVisible();

  connection = 'refuses';
  for (const { phone, server } of sockets) await Promise.all([phone.close(), server.close()]);
  await say(page, 'Three');
  await expect(bubble(page, 'Three')).toContainText('Waiting for the network');
  connection = 'works';
  await page.goto('/tabs/home');
  await expect
    .poll(async () => {
      await clock.pass(1);
      return said('Three');
    })
    .toBe(1);
  expect([said('One'), said('Two')]).toEqual([1, 1]);
});

test('a message can be sent before the conversation has loaded, and stays visible when the rest arrives', async ({
  page,
  signIn,
  platform,
}) => {
  const load = 'GET NET/message/get-messages/:id';
  await signIn('meena', '/chats');
  platform.dev.failNext(load);
  platform.dev.failNext('GET NET/room/room-detail/:id');
  await page.getByRole('listitem').filter({ hasText: 'Selat Maju' }).getByRole('button').click();
  await expect(page.getByRole('button', { name: 'Try again' })).toBeVisible();
  const releaseMessages = platform.dev.hold(load);
  await say(page, 'Are you there?');
  const loading = page.getByRole('log').filter({ has: page.locator('.sk') });
  await expect(loading.locator('.msg', { hasText: 'Are you there?' }).getByLabel('Sent')).toBeVisible();
  releaseMessages();
  await expect(page.locator('.msg .text').nth(3)).toBeVisible();
  await expect(bubble(page, 'Are you there?')).toHaveCount(1);
  await expect(page.getByRole('button', { name: 'Selat Maju' })).toBeVisible();
});

test('new messages do not move a reader who has scrolled up, and none is missing', async ({ page, signIn }) => {
  const sockets: WebSocketRoute[] = [];
  await page.routeWebSocket(/chat-socket/, phone => {
    phone.connectToServer();
    sockets.push(phone);
  });
  await signIn('meena', '/chats');
  await page.getByRole('listitem').nth(LONG_CHAT.room).getByRole('button').click();
  const bubbles = page.locator('.msg');
  const list = page.locator('.chat');
  await expect(async () => {
    await list.evaluate(it => (it.scrollTop = 0));
    expect(await bubbles.count()).toBeGreaterThan(40);
  }).toPass();
  await list.evaluate(it => (it.scrollTop = 900));

  const room = rooms.all()[LONG_CHAT.room];
  const before = messages.filter(message => message.room === room._id);
  messages.remove(before.at(-2)!._id);
  const { _id, ...latest } = before.at(-1)!;
  for (let i = 1; i <= 25; i++) {
    const created_at = new Date(world.now() + i).toISOString();
    messages.add({ ...latest, text: `Lot ${i} is on its way`, created_at });
  }
  const place = await list.evaluate(it => it.scrollTop);
  await sockets.at(-1)!.close();
  await page.getByRole('button', { name: 'New messages' }).click();
  await expect.poll(() => list.evaluate(it => it.scrollTop)).toBeGreaterThan(place);
  const texts = (await bubbles.locator('.text').allTextContents()).slice(-27);
  expect(texts.slice(2)).toEqual(Array.from({ length: 25 }, (_, i) => `Lot ${i + 1} is on its way`));
  expect(texts.slice(0, 2)).toEqual([before.at(-3)!.text, latest.text]);
});

test('a long conversation opens at its end, and keeps its scroll position while older messages load', async ({ page, signIn }) => {
  await signIn('meena', '/chats');
  await page.getByRole('listitem').nth(LONG_CHAT.room).getByRole('button').click();
  await expect(page.locator('.msg', { hasText: /./ }).last()).toBeInViewport();
  const moved = await page.locator('.chat').evaluate(async list => {
    const frame = () => new Promise(requestAnimationFrame);
    list.scrollTop = 0;
    const read = list.querySelector('.msg')!;
    const place = read.getBoundingClientRect().top;
    while (list.querySelector('.msg') === read) await frame();
    const moved = () => Math.abs(read.getBoundingClientRect().top - place);
    // A busy machine may render the older messages some frames before it restores the scroll position.
    for (let frames = 0; frames < 20 && (frames < 2 || moved() > 60); frames++) await frame();
    return moved();
  });
  expect(moved).toBeLessThan(60);
});

test('unsent text is kept, a message can be deleted for everyone, and a refused one says why', async ({ page, signIn, platform, look }) => {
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
  await page.getByRole('button', { name: 'Delete for everyone' }).click();
  await expect(slip).toBeHidden();

  // The room is empty, and the account has used up its allowance for new chats.
  const malabar = organizationOf('Malabar Crest Spices')._id;
  const { room_id } = await platform.dev.sendAs<{ room_id: string }>('spent', `POST NET/room/create-room/${malabar}`, {});
  await signIn('spent', `/chat/${room_id}`);
  await say(page, 'Hello');
  await expect(bubble(page, 'Hello')).toContainText('You have reached your limit for this');
  await look('chat-refused');
});

test('attachments are kept when the user leaves the chat, and unfinished ones are never sent by themselves', async ({
  page,
  signIn,
  platform,
}) => {
  await page.addInitScript(() => {
    navigator.mediaDevices.getUserMedia = async () => {
      const context = new AudioContext();
      const [tone, recorded] = [new OscillatorNode(context), new MediaStreamAudioDestinationNode(context)];
      tone.connect(recorded);
      tone.start();
      return recorded.stream;
    };
  });
  await signIn('meena', '/chats');
  const room = page.getByRole('listitem').filter({ hasText: 'Qasr Al Barakah' }).getByRole('button');
  const reopenChat = async () => {
    await page.getByRole('button', { name: 'Back' }).click();
    await room.click();
  };
  const sent = () =>
    messages
      .all()
      .slice(-3)
      .map(({ type }) => type);
  await room.click();

  await attach(page, 'Photo', 'docs/home.png');
  const caption = page.getByRole('textbox', { name: 'Caption' });
  await caption.fill('The sacks\nfrom the mill');
  expect(await caption.evaluate(box => box.scrollHeight - box.clientHeight)).toBe(0);
  await reopenChat();
  await expect(caption).toHaveValue('The sacks\nfrom the mill');
  await expect(page.getByLabel('Uploading')).toBeHidden();
  const releaseUpload = platform.dev.hold('POST DAM/files');
  const more = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Add a photo' }).click();
  await (await more).setFiles('docs/home.png');
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  await expect(bubble(page, 'The sacks').getByLabel('Sent')).toBeVisible();
  await expect(bubble(page, 'The sacks').getByRole('img', { name: 'Photo' })).toHaveCount(1);
  releaseUpload();
  await expect(page.getByLabel('Uploading')).toBeHidden();
  await page.getByRole('button', { name: 'Remove' }).click();

  platform.dev.failNext('POST DAM/files');
  await attach(page, 'Document', 'README.md');
  await page.getByRole('dialog').getByRole('button', { name: 'Send' }).click();
  const paper = bubble(page, 'README.md');
  await expect(paper).toContainText('Not sent');
  const releaseDocument = platform.dev.hold('POST DAM/files');
  await paper.click();
  await expect(paper).toContainText('Sending');
  await reopenChat();
  releaseDocument();
  await expect(paper.getByLabel('Sent')).toBeVisible();

  await page.getByRole('button', { name: 'Record a voice note' }).click();
  await expect(page.getByText(/Recording 0:0[1-9]/)).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('listitem').first()).toContainText('Document');
  await room.click();
  const voice = bubble(page, 'Voice note');
  await expect(voice).toContainText('Not sent');
  expect(sent()).toEqual(['Text', 'Image', 'Document']);
  await voice.click();
  await page.getByRole('button', { name: 'Play' }).click();
  await expect(page.locator('app-voice')).toContainText('0:0');
  await expect.poll(sent).toEqual(['Image', 'Document', 'Audio']);
});

test('files that wait for the network survive a restart, and are removed from the phone once sent or logged out', async ({
  page,
  signIn,
  platform,
  clock,
  look,
}) => {
  let isOnline = true;
  await page.routeWebSocket(/chat-socket/, phone => void (isOnline ? phone.connectToServer() : phone.close()));
  await page.route(/\/files/, route => (isOnline ? route.fallback() : route.abort('internetdisconnected')));
  const countStoredFiles = () =>
    page.evaluate(
      () =>
        new Promise<number>(done => {
          const opening = indexedDB.open('files');
          opening.onsuccess = () => {
            const files = opening.result.transaction('files').objectStore('files').count();
            files.onsuccess = () => done(files.result);
            opening.result.close();
          };
        }),
    );
  const send = page.getByRole('button', { name: 'Send', exact: true });
  await signIn('meena', '/chats');
  await page.getByRole('listitem').filter({ hasText: 'Qasr Al Barakah' }).getByRole('button').click();
  await attach(page, 'Document', 'README.md');
  platform.dev.failNext('POST DAM/files');
  await page.getByRole('dialog').getByRole('button', { name: 'Send' }).click();
  await expect(bubble(page, 'README.md')).toContainText('Not sent');

  isOnline = false;
  await page.evaluate(() => Object.defineProperty(navigator, 'onLine', { value: false }));
  await attach(page, 'Document', 'package.json');
  await page.getByRole('dialog').getByRole('button', { name: 'Send' }).click();
  await attach(page, 'Photo', 'docs/home.png');
  await page.getByRole('textbox', { name: 'Caption' }).fill('The sacks');
  await expect(page.getByLabel('Uploading')).toBeHidden();
  await send.click();
  await expect(bubble(page, 'The sacks')).toContainText('Waiting for the network');
  await expect.poll(countStoredFiles).toBe(3);

  await page.reload();
  for (const waiting of ['package.json', 'The sacks']) await expect(bubble(page, waiting)).toContainText('Waiting for the network');
  await expect(bubble(page, 'README.md')).toContainText('Not sent');
  const width = () => page.getByRole('img', { name: 'Photo' }).evaluate((photo: HTMLImageElement) => photo.naturalWidth);
  await expect.poll(width).toBeGreaterThan(100);
  await look('chat-waiting');

  isOnline = true;
  await page.evaluate(() => dispatchEvent(new Event('online')));
  for (const waiting of ['package.json', 'The sacks']) await expect(bubble(page, waiting).getByLabel('Sent')).toBeVisible();
  const said = messages.all().slice(-3);
  expect(said.map(({ type }) => type).sort()).toEqual(['Document', 'Image', 'Text']);
  await expect.poll(countStoredFiles).toBe(1);

  await page.goto('/menu');
  await page.getByRole('button', { name: 'Log out' }).click();
  await clock.pass(3);
  await expect(page).toHaveURL(/landing/);
  await expect.poll(countStoredFiles).toBe(0);
  // The browser's storage doesn't identify the user any more either.
  const { user, organization } = platform.dev.account('meena');
  const left = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }]));
  for (const trace of [user._id, user.registry_user_id, organization!._id, organization!.realm_identifier])
    expect(left).not.toContain(trace);
});

test('a long press on a message opens its menu, and scrolling does not', async ({ page, signIn, clock }) => {
  await signIn('meena', '/chats');
  const devTools = await page.context().newCDPSession(page);
  const finger = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    devTools.send('Input.dispatchTouchEvent', { type, touchPoints });
  const menu = page.getByRole('dialog').filter({ has: page.getByRole('button', { name: 'Cancel' }) });

  const room = page.getByRole('listitem').filter({ hasText: 'Qasr Al Barakah' }).getByRole('button');
  await expect(room).toBeVisible();
  for (let y = 200; y < 360; y += 10) await finger(y === 200 ? 'touchStart' : 'touchMove', { x: 150, y });
  await clock.pass(2);
  await expect(menu).toHaveCount(0);
  await finger('touchEnd');

  await room.click();
  await expect(room).toBeHidden();
  const last = page.locator('.msg').last();
  await expect(last).toBeInViewport();
  await expect(page.locator('.msg')).toHaveCount(CHAT_LENGTH);
  const { x, y } = (await last.boundingBox())!;
  await finger('touchStart', { x: x + 20, y: y + 20 });
  await clock.pass(1);
  await expect(menu).toBeVisible();
  await finger('touchEnd');
  await clock.pass(1);
  await expect(menu).toBeVisible();
  await expect(page.locator('.msg')).toHaveCount(CHAT_LENGTH);
});
