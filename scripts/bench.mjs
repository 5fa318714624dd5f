/**
 * npm run bench                       what a user of a cheap phone waits for, as medians of five runs
 * npm run bench -- meena              with another account than the usual one
 */
import { gzipSync } from 'node:zlib';
import { createReadStream, existsSync } from 'node:fs';
import { createServer } from 'node:http';
import { extname, join } from 'node:path';
import { build, buildApp, findBrowser, prepare, root, stop } from './lib.mjs';

const SLOWER = 4;
const RUNS = 5;

await prepare();
const built = await buildApp();
if (built.code) stop(built.output);
const empty = await build('--configuration=empty');
if (empty.code) stop(empty.output);
const executablePath = findBrowser();
if (!executablePath) stop('No Chromium found: install it or name it in the setting CHROMIUM.');

const { register } = await import('tsx/esm/api');
register();
const { startPlatform } = await import('../platform/server.ts');
const { chromium } = await import('@playwright/test');
const platform = await startPlatform({ quiet: true });
const browser = await chromium.launch({ executablePath });

const account = process.argv[2] ?? 'meena';
/** Businesses whose homes differ most, with answers that take up to so many milliseconds. */
const ACCOUNTS = [account, 'omar', 'divya', 'nurul', 'guest', 'kyc-rejected', 'pg-sign', 'bank-rejected'];
const SLOW = 2000;
const nothing = await serveEmpty();
const bare = await repeated(page => opened(page, nothing.origin));
nothing.server.close();
const landing = await repeated(page => opened(page, platform.origin));
const home = await repeated(async page => {
  await page.goto(`${platform.origin}/dev/as/${account}?to=/assets/icon.svg`);
  const start = await opened(page, platform.origin);
  // The network never rests, since the chat client keeps a call open. By now the home has its parts.
  await page.locator('app-requirement-card').first().waitFor();
  await page.waitForTimeout(3000);
  // There and back: the first time may still load the page.
  const bar = page.locator('app-tab-bar').getByRole('button');
  await moved(page, () => bar.nth(1).click());
  await moved(page, () => bar.nth(0).click());
  return { ...start, change: await moved(page, () => bar.nth(1).click()) };
});

const { requirements } = await import('../platform/market/requirements.ts');
const { posts } = await import('../platform/feed/posts.ts');
const CARDS = 300;
for (const table of [requirements, posts]) for (let card = 0; card < CARDS; card++) table.add({ ...table.all()[0], _id: undefined });
const board = await repeated(page => flung(page, '/tabs/requirements', 'app-requirements-list app-requirement-card'));
const feed = await repeated(page => flung(page, '/tabs/feed', 'app-feed app-post-card'));

// The fourth conversation holds 1000 messages, the others a few.
const short = await repeated(page => conversation(page, 2));
const long = await repeated(page => conversation(page, 3));

console.log(`A browser slowed ${SLOWER} times, medians of ${RUNS} runs:
  landing page   ${landing.loaded.toFixed(0).padStart(5)} kB   can be used after ${landing.usable.toFixed(0).padStart(5)} ms, ${landing.files} files, ${(landing.usable / bare.usable).toFixed(2)} times an empty page
  signed-in home ${home.loaded.toFixed(0).padStart(5)} kB   can be used after ${home.usable.toFixed(0).padStart(5)} ms
  change to another tab        ${home.change.toFixed(0).padStart(18)} ms
  chat of 7 messages, of 1000  ${short.ready.toFixed(0).padStart(18)} ms, ${long.ready.toFixed(0)} ms
  of the pictures while a list is flung take longer than 50 ms:
    ${CARDS} requirements ${board.slow.toFixed(1)} %, ${CARDS} posts ${feed.slow.toFixed(1)} %, a chat of 1000 messages ${long.slow.toFixed(1)} %`);
const moves = await Promise.all(ACCOUNTS.map(async name => ({ name, ...(await movement(name)) })));
const most = moves.reduce((a, b) => (b.far > a.far ? b : a));
console.log(
  `  the home moves under a finger${most.far.toFixed(0).padStart(16)} px, with answers of up to ${SLOW / 1000} s${most.far ? ` (${most.name}: ${most.what})` : ''}`,
);
await browser.close();
await platform.close();

/** How far anything that can be tapped has moved while the home loaded. */
async function movement(name) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true });
  const page = await context.newPage();
  await page.goto(`${platform.origin}/dev/as/${name}?to=/assets/icon.svg`);
  await page.waitForURL('**/icon.svg');
  await page.addInitScript(watchTaps);
  await context.route('**/*', async route => {
    const request = route.request();
    // Each call takes its own time, but the same in every run.
    const late = [...new URL(request.url()).pathname].reduce((sum, sign) => (sum * 31 + sign.charCodeAt(0)) % 9973, 7) / 9973;
    if (['fetch', 'xhr'].includes(request.resourceType())) await new Promise(done => setTimeout(done, late * SLOW));
    await route.continue().catch(() => undefined);
  });
  await page.goto(platform.origin);
  await page.waitForTimeout(6 * SLOW);
  const most = await page.evaluate(() => globalThis.farthest);
  await context.close();
  return most;
}
/** Runs in the page: compares the place of all buttons and links of the home from frame to frame, as far as they are in sight. */
function watchTaps() {
  const places = new Map();
  globalThis.farthest = { far: 0, what: '' };
  const look = () => {
    for (const tap of document.querySelectorAll('app-home-v1 :is(button, a, input)')) {
      const { top, width } = tap.getBoundingClientRect();
      if (!width) continue;
      const before = places.get(tap) ?? top;
      const far = Math.min(top, before) < innerHeight ? Math.abs(top - before) : 0;
      if (Math.round(far) > globalThis.farthest.far)
        globalThis.farthest = { far: Math.round(far), what: tap.textContent.trim().slice(0, 40) };
      places.set(tap, top);
    }
    requestAnimationFrame(look);
  };
  look();
}

/** A page of the same frameworks with nothing on it. */
async function serveEmpty() {
  const types = { '.js': 'text/javascript', '.css': 'text/css' };
  const server = createServer((request, answer) => {
    const asked = join(root, 'dist/empty', new URL(request.url, 'http://localhost').pathname);
    const file = extname(asked) && existsSync(asked) ? asked : join(root, 'dist/empty/index.html');
    answer.setHeader('content-type', types[extname(file)] ?? 'text/html');
    createReadStream(file).pipe(answer);
  });
  await new Promise(done => server.listen(0, done));
  return { server, origin: `http://localhost:${server.address().port}` };
}

/** Runs it in a fresh browser each time and answers the median of each number. */
async function repeated(measure) {
  const runs = [];
  for (let run = 0; run < RUNS; run++) {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true });
    const page = await context.newPage();
    await (await context.newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
    runs.push(await measure(page));
    await context.close();
  }
  const median = name => runs.map(r => r[name]).sort((a, b) => a - b)[Math.floor(RUNS / 2)];
  return Object.fromEntries(Object.keys(runs[0]).map(name => [name, median(name)]));
}

/** From the empty tab until the first page shows and takes a tap. */
async function opened(page, address) {
  const bodies = [];
  const collect = answer => bodies.push(answer.body().catch(() => Buffer.alloc(0)));
  page.on('response', collect);
  await page.goto(address, { waitUntil: 'commit' });
  const usable = await shown(page);
  page.off('response', collect);
  const loaded = (await Promise.all(bodies)).reduce((sum, body) => sum + gzipSync(body).length / 1000, 0);
  return { usable, loaded, files: bodies.length };
}

/** From a tap until the other page stands still. */
async function moved(page, tap) {
  const before = await page.evaluate(() => performance.now());
  const from = page.url();
  await tap();
  await page.waitForURL(url => url.href !== from);
  return (await shown(page)) - before;
}

/** From the tap on a conversation until its last message shows. */
async function conversation(page, place) {
  await page.goto(`${platform.origin}/dev/as/${account}?to=/chats`);
  const rooms = page.locator('app-chat-list').getByRole('listitem');
  // The first conversation loads the page.
  await rooms.nth(4).getByRole('button').click();
  await page.locator('.msg').last().waitFor();
  await page.goBack();
  await page.locator('app-chat-detail').waitFor({ state: 'detached' });
  const before = await page.evaluate(() => performance.now());
  await rooms.nth(place).getByRole('button').click();
  await page.locator('app-chat-detail .msg').last().waitFor();
  return { ready: (await shown(page)) - before, ...(await scrolled(page)) };
}

/** Loads a long list to its end and flings it. */
async function flung(page, address, card) {
  await page.goto(`${platform.origin}/dev/as/${account}?to=${address}`);
  const cards = page.locator(card);
  await cards.first().waitFor();
  while ((await cards.count()) < CARDS) {
    await cards.last().scrollIntoViewIfNeeded();
    await page.waitForTimeout(100);
  }
  return scrolled(page);
}

/** How many of the pictures drawn while a finger flings a list up and down come late, in percent. */
async function scrolled(page) {
  const device = await page.context().newCDPSession(page);
  await page.evaluate(() => {
    const took = (window.took = []);
    let last = performance.now();
    requestAnimationFrame(function draw(now) {
      took.push(now - last);
      last = now;
      requestAnimationFrame(draw);
    });
  });
  for (const yDistance of [8000, -8000])
    await device.send('Input.synthesizeScrollGesture', { x: 200, y: 500, yDistance, speed: 5000, gestureSourceType: 'mouse' });
  const took = await page.evaluate(() => window.took);
  return { slow: (took.filter(ms => Math.round(ms) > 50).length / took.length) * 100 };
}

/** When nothing covers the page, no page is on its way, and the browser has drawn and can listen. */
function shown(page) {
  return page.evaluate(
    () =>
      new Promise(done => {
        const look = () => {
          const isCovered = document.querySelector('.my-custom-class')?.getClientRects().length;
          const isBusy = isCovered || document.querySelector('.ion-page-invisible') || !document.querySelector('.ion-page button');
          if (isBusy) requestAnimationFrame(look);
          else requestAnimationFrame(() => setTimeout(() => done(performance.now())));
        };
        look();
      }),
  );
}
