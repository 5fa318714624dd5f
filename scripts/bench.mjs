/**
 * npm run bench                       measures loading times as on a cheap phone, as medians of five runs
 * npm run bench -- omar               signs in with this account instead of "meena"
 */
import { gzipSync } from 'node:zlib';
import { createReadStream, existsSync } from 'node:fs';
import { createServer } from 'node:http';
import { extname, join } from 'node:path';
import { build, buildApp } from './app-build.mjs';
import { findBrowser } from './browser.mjs';
import { prepare } from './install.mjs';
import { root, stop } from './run.mjs';

/** How many times slower than this computer the phone is. */
const SLOWDOWN = 4;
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
/** Accounts with very different home pages. */
const ACCOUNTS = [account, 'omar', 'divya', 'nurul', 'guest', 'kyc-rejected', 'pg-sign', 'bank-rejected'];
/** The longest response time while the home loads, in milliseconds. */
const MAX_DELAY = 2000;
const emptyApp = await serveEmpty();
const emptyPage = await medianOfRuns(page => measureStart(page, emptyApp.origin));
emptyApp.server.close();
const landing = await medianOfRuns(page => measureStart(page, platform.origin));
const home = await medianOfRuns(async page => {
  await page.goto(`${platform.origin}/dev/as/${account}?to=/assets/icon.svg`);
  const start = await measureStart(page, platform.origin);
  // The chat keeps a connection open, so the network never becomes idle. After this time the home has loaded all its parts.
  await page.locator('app-requirement-card').first().waitFor();
  await page.waitForTimeout(3000);
  // Opens both pages once before measuring, since the first time may still load their code.
  const bar = page.locator('app-tab-bar').getByRole('button');
  await measureNavigation(page, () => bar.nth(1).click());
  await measureNavigation(page, () => bar.nth(0).click());
  return { ...start, change: await measureNavigation(page, () => bar.nth(1).click()) };
});

const { requirements } = await import('../platform/market/requirements.ts');
const { posts } = await import('../platform/feed/posts.ts');
const CARDS = 300;
for (const table of [requirements, posts]) for (let card = 0; card < CARDS; card++) table.add({ ...table.all()[0], _id: undefined });
const requirementList = await medianOfRuns(page =>
  measureListScrolling(page, '/tabs/requirements', 'app-requirements-list app-requirement-card'),
);
const feed = await medianOfRuns(page => measureListScrolling(page, '/tabs/feed', 'app-feed app-post-card'));

// The fourth conversation holds 1000 messages.
const short = await medianOfRuns(page => measureConversation(page, 2));
const long = await medianOfRuns(page => measureConversation(page, 3));

console.log(`A browser slowed ${SLOWDOWN} times, medians of ${RUNS} runs:
  landing page   ${landing.loaded.toFixed(0).padStart(5)} kB   can be used after ${landing.usable.toFixed(0).padStart(5)} ms, ${landing.files} files, ${(landing.usable / emptyPage.usable).toFixed(2)} times an empty page
  signed-in home ${home.loaded.toFixed(0).padStart(5)} kB   can be used after ${home.usable.toFixed(0).padStart(5)} ms
  opening another tab          ${home.change.toFixed(0).padStart(18)} ms
  chat of 7 messages, of 1000  ${short.ready.toFixed(0).padStart(18)} ms, ${long.ready.toFixed(0)} ms
  frames that take longer than 50 ms while a list scrolls fast:
    ${CARDS} requirements ${requirementList.slow.toFixed(1)} %, ${CARDS} posts ${feed.slow.toFixed(1)} %, a chat of 1000 messages ${long.slow.toFixed(1)} %`);
const shifts = await Promise.all(ACCOUNTS.map(async name => ({ name, ...(await measureLayoutShift(name)) })));
const worst = shifts.reduce((a, b) => (b.distance > a.distance ? b : a));
console.log(
  `  buttons of the home page jump${worst.distance.toFixed(0).padStart(16)} px, with responses of up to ${MAX_DELAY / 1000} s${worst.distance ? ` (${worst.name}: ${worst.button})` : ''}`,
);
await browser.close();
await platform.close();

/** The largest distance that a button or link moves while the home loads. */
async function measureLayoutShift(name) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true });
  const page = await context.newPage();
  await page.goto(`${platform.origin}/dev/as/${name}?to=/assets/icon.svg`);
  await page.waitForURL('**/icon.svg');
  await page.addInitScript(watchPositions);
  await context.route('**/*', async route => {
    const request = route.request();
    // Each request has its own delay, but the same one in every run.
    const share = [...new URL(request.url()).pathname].reduce((sum, sign) => (sum * 31 + sign.charCodeAt(0)) % 9973, 7) / 9973;
    if (['fetch', 'xhr'].includes(request.resourceType())) await new Promise(done => setTimeout(done, share * MAX_DELAY));
    await route.continue().catch(() => undefined);
  });
  await page.goto(platform.origin);
  await page.waitForTimeout(6 * MAX_DELAY);
  const largest = await page.evaluate(() => globalThis.largestShift);
  await context.close();
  return largest;
}
/** Runs in the page: compares the positions of all visible buttons and links of the home from frame to frame. */
function watchPositions() {
  const tops = new Map();
  globalThis.largestShift = { distance: 0, button: '' };
  const compare = () => {
    for (const button of document.querySelectorAll('app-home-v1 :is(button, a, input)')) {
      const { top, width } = button.getBoundingClientRect();
      if (!width) continue;
      const before = tops.get(button) ?? top;
      // What moves below the screen disturbs nobody.
      const distance = Math.min(top, before) < innerHeight ? Math.round(Math.abs(top - before)) : 0;
      if (distance > globalThis.largestShift.distance)
        globalThis.largestShift = { distance, button: button.textContent.trim().slice(0, 40) };
      tops.set(button, top);
    }
    requestAnimationFrame(compare);
  };
  compare();
}

/** Serves an app of the same frameworks with an empty page. */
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

/** Takes a measurement several times, each in a new browser context, and returns the median of each number. */
async function medianOfRuns(measure) {
  const runs = [];
  for (let run = 0; run < RUNS; run++) {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true });
    const page = await context.newPage();
    await (await context.newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
    runs.push(await measure(page));
    await context.close();
  }
  const median = name => runs.map(r => r[name]).sort((a, b) => a - b)[Math.floor(RUNS / 2)];
  return Object.fromEntries(Object.keys(runs[0]).map(name => [name, median(name)]));
}

/** Measures how long the first page takes until it reacts to taps, and how much it loads for that. */
async function measureStart(page, address) {
  const bodies = [];
  const collect = answer => bodies.push(answer.body().catch(() => Buffer.alloc(0)));
  page.on('response', collect);
  await page.goto(address, { waitUntil: 'commit' });
  const usable = await waitUntilReady(page);
  page.off('response', collect);
  const loaded = (await Promise.all(bodies)).reduce((sum, body) => sum + gzipSync(body).length / 1000, 0);
  return { usable, loaded, files: bodies.length };
}

/** The milliseconds from a tap until the next page is ready. */
async function measureNavigation(page, tap) {
  const before = await page.evaluate(() => performance.now());
  const from = page.url();
  await tap();
  await page.waitForURL(url => url.href !== from);
  return (await waitUntilReady(page)) - before;
}

/** Measures the time from the tap on a conversation until it is ready, and how smoothly it scrolls. */
async function measureConversation(page, index) {
  await page.goto(`${platform.origin}/dev/as/${account}?to=/chats`);
  const rooms = page.locator('app-chat-list').getByRole('listitem');
  // Opening another conversation first loads the code of the page.
  await rooms.nth(4).getByRole('button').click();
  await page.locator('.msg').last().waitFor();
  await page.goBack();
  await page.locator('app-chat-detail').waitFor({ state: 'detached' });
  const before = await page.evaluate(() => performance.now());
  await rooms.nth(index).getByRole('button').click();
  await page.locator('app-chat-detail .msg').last().waitFor();
  return { ready: (await waitUntilReady(page)) - before, ...(await measureSlowFrames(page)) };
}

/** Loads a long list to its end and flings it. */
async function measureListScrolling(page, address, card) {
  await page.goto(`${platform.origin}/dev/as/${account}?to=${address}`);
  const cards = page.locator(card);
  await cards.first().waitFor();
  while ((await cards.count()) < CARDS) {
    await cards.last().scrollIntoViewIfNeeded();
    await page.waitForTimeout(100);
  }
  return measureSlowFrames(page);
}

/** The percentage of frames that take longer than 50 ms while a finger flings the list up and down. */
async function measureSlowFrames(page) {
  const device = await page.context().newCDPSession(page);
  await page.evaluate(() => {
    const frameTimes = (window.frameTimes = []);
    let last = performance.now();
    requestAnimationFrame(function draw(now) {
      frameTimes.push(now - last);
      last = now;
      requestAnimationFrame(draw);
    });
  });
  for (const yDistance of [8000, -8000])
    await device.send('Input.synthesizeScrollGesture', { x: 200, y: 500, yDistance, speed: 5000, gestureSourceType: 'mouse' });
  const frameTimes = await page.evaluate(() => window.frameTimes);
  return { slow: (frameTimes.filter(ms => Math.round(ms) > 50).length / frameTimes.length) * 100 };
}

/** Resolves once nothing covers the page, no other page is opening, and the browser has rendered it and is idle. */
function waitUntilReady(page) {
  return page.evaluate(
    () =>
      new Promise(done => {
        const look = () => {
          // The start screen of index.html.
          const isCovered = document.querySelector('.my-custom-class')?.getClientRects().length;
          const isBusy = isCovered || document.querySelector('.ion-page-invisible') || !document.querySelector('.ion-page button');
          if (isBusy) requestAnimationFrame(look);
          else requestAnimationFrame(() => setTimeout(() => done(performance.now())));
        };
        look();
      }),
  );
}
