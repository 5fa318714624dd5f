import { type BrowserContext, type BrowserContextOptions, type Locator, type Page, type Request, test as base } from '@playwright/test';
import { type Platform, startPlatform } from '../platform/server';
import { expect, waitForOne } from './patience';
import { beAPhone } from './phone.mjs';
import { world } from '../platform/world';

export { expect };

/** Where a phone is: its clock, and the language that its numbers and its keypad follow. */
type Place = Pick<BrowserContextOptions, 'locale' | 'timezoneId'>;
export const PENANG: Place = { locale: 'ms-MY', timezoneId: 'Asia/Kuala_Lumpur' };
export const PUNE: Place = { locale: 'en-IN', timezoneId: 'Asia/Kolkata' };
export const HAMBURG: Place = { locale: 'de-DE', timezoneId: 'Europe/Berlin' };

interface Fixtures {
  /** The phone in whose shell the app runs, none in a browser. */
  phone: 'android' | 'ios' | undefined;
  /** Whether the platform begins anew before the test, as it does unless one test goes on where another has ended. */
  isAnew: boolean;
  /** Signs in without a code and opens a page, the home unless another path is given. "guest" looks around without an account. */
  signIn(account: string, path?: string): Promise<void>;
  /** A second phone, signed in as somebody else, with a page open if a path is given. */
  phoneOf(account: string, path?: string, place?: Place): Promise<Page>;
  /** The one clock of app and platform. A test that asks for it gets it before its first page opens. */
  clock: {
    /** Seconds go by, and everything that waits for them happens. */
    pass(seconds: number): Promise<void>;
    /** The phone sleeps for so many seconds: each timer that came due meanwhile runs once. */
    sleep(seconds: number): Promise<void>;
  };
  /**
   * Saves a picture of what the user sees in dist/looks, when the tests run with --look; `whole` makes the screen as high
   * as the page is long.
   */
  look(name: string, whole?: 'whole'): Promise<void>;
  /** Fails the test on whatever no user may meet: a call that nobody serves, a script error, an error in the console. */
  watch: void;
}

// Chromium reports every refusal and every lost connection; whether the app says so to the user is what tests look at.
// On a phone the app also says that nothing is set to record its use.
const EXPECTED =
  /Clarity initialization failed: No project id|the server responded with a status of|net::ERR_(INTERNET_DISCONNECTED|EMPTY_RESPONSE|CONNECTION_RESET|ABORTED|CONTENT_LENGTH_MISMATCH)/;

export const test = base.extend<Fixtures, { platform: Platform }>({
  phone: [undefined, { option: true }],

  platform: [
    // eslint-disable-next-line no-empty-pattern
    async ({}, use) => {
      const platform = await startPlatform({ quiet: true, late: Number(process.env['LATE'] ?? 0) });
      await use(platform);
      await platform.close();
    },
    { scope: 'worker' },
  ],

  isAnew: [true, { option: true }],

  baseURL: ({ platform }, use) => use(platform.origin),

  page: async ({ page, context }, use) => {
    waitForOne(page);
    // Whoever stops catching requests loses those that are just under way, so a test that catches one goes on to its end.
    const route = page.route.bind(page);
    page.route = async (...caught) => {
      await context.route('**/never-asked', () => undefined);
      return route(...caught);
    };
    await use(page);
  },

  watch: [
    async ({ context, platform, phone, isAnew }, use) => {
      if (isAnew) platform.dev.reset();
      world.isStill = true;
      const faults: string[] = [];
      const lost: { page: Page | null; fault: string }[] = [];
      let wasOffline = false;
      const setOffline = context.setOffline.bind(context);
      context.setOffline = isOffline => ((wasOffline ||= isOffline), setOffline(isOffline));
      context.on('weberror', e => faults.push(`Script error: ${e.error().stack ?? e.error().message}`));
      context.on('console', m => {
        const fault = `Console: ${m.text()}`;
        if (m.type() !== 'error' || EXPECTED.test(fault)) return;
        if (fault.includes('Failed to fetch dynamically imported module')) lost.push({ page: m.page(), fault });
        else faults.push(fault);
      });
      await begin(context, phone);
      await use();
      // A tab that was closed while the app in it still loaded misses nothing, and one without a network loads later.
      if (!wasOffline) faults.push(...lost.filter(({ page }) => !page?.isClosed()).map(({ fault }) => fault));
      // On a busy machine the browser has time to ask for an icon while only the picture is open that `signIn` begins with.
      const unserved = platform.unserved.filter(call => call !== 'GET /favicon.ico').map(call => `Nobody serves ${call}`);
      expect([...faults, ...unserved], 'what no user may meet').toEqual([]);
    },
    { auto: true },
  ],

  signIn: ({ page, platform }, use) =>
    use(async (account, path = '/') => {
      const session = platform.dev.signIn(account);
      // On the app's origin, but without the app.
      await page.goto('/assets/icon.svg');
      await page.evaluate(entries => {
        localStorage.clear();
        for (const [key, value] of Object.entries(entries)) localStorage.setItem(key, value);
      }, session);
      await page.goto(path);
    }),

  phoneOf: async ({ browser, platform, phone: kind }, use) => {
    const phones: BrowserContext[] = [];
    await use(async (account, path, place) => {
      const context = await browser.newContext({ ...place, baseURL: platform.origin });
      phones.push(context);
      await begin(context, kind);
      const session = platform.dev.signIn(account);
      await context.addInitScript(entries => {
        if (!location.host || window !== window.top || localStorage.length) return;
        for (const [key, value] of Object.entries(entries)) localStorage.setItem(key, value);
      }, session);
      const phone = await context.newPage();
      waitForOne(phone);
      if (path) await phone.goto(path);
      return phone;
    });
    for (const phone of phones) await phone.close();
  },

  clock: async ({ page, platform }, use) => {
    await page.clock.install({ time: world.now() });
    const answered = answersOf(page);
    await use({
      async pass(seconds) {
        platform.dev.clock({ by: seconds });
        // No call runs out of time only because the machine is busy: what is asked on the way gets its answer on the way.
        for (let left = seconds; left > 0; left -= 4) {
          await page.clock.runFor(Math.min(left, 4) * 1000);
          await answered();
        }
      },
      async sleep(seconds) {
        platform.dev.clock({ by: seconds });
        await page.clock.fastForward(seconds * 1000);
      },
    });
  },

  look: ({ page }, use) =>
    use(async (name, whole) => {
      if (!process.env['LOOK']) return;
      const size = page.viewportSize()!;
      if (whole) await page.setViewportSize({ ...size, height: size.height + (await hiddenHeight(page)) });
      await page.screenshot({ path: `dist/looks/${name}.png` });
      if (whole) await page.setViewportSize(size);
    }),
});

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
export const tap = (page: Page, name: string | RegExp) => button(page, name).click();

/** Taps what opens a partner's page, and answers that page: a phone shows it over the app, a browser in its place. */
export async function partnersPage(opener: Locator): Promise<Page> {
  const page = opener.page();
  const { phone } = test.info().project.use as Partial<Fixtures>;
  const opened = phone && page.context().waitForEvent('page');
  await opener.click();
  return (await opened) || page;
}

/** Makes the pages of a browser or a phone as tests want them. */
async function begin(context: BrowserContext, phone: Fixtures['phone']): Promise<void> {
  if (phone) await beAPhone(context, phone);
  await context.addInitScript(beOld);
  await context.addInitScript(beginPage);
}

/**
 * Takes away what the oldest phones lack (iOS 16.4, Chrome 112), so that whoever uses it hears of it. What the app can do
 * without stays: idle moments, and the browser's list of visited pages. What Playwright needs itself the linter looks for.
 */
function beOld(): void {
  const iterator = Object.getPrototypeOf(Object.getPrototypeOf([].values())) as object;
  const later: [object, string][] = [
    [URL, 'canParse'],
    [URLSearchParams.prototype, 'size'],
    [Promise, 'withResolvers try'],
    [Object, 'groupBy'],
    [Map, 'groupBy'],
    [Array, 'fromAsync'],
    [AbortSignal, 'any'],
    [RegExp, 'escape'],
    [Uint8Array, 'fromBase64 fromHex'],
    [Uint8Array.prototype, 'toBase64 toHex setFromBase64 setFromHex'],
    [ArrayBuffer.prototype, 'transfer transferToFixedLength'],
    [Set.prototype, 'union intersection difference symmetricDifference isSubsetOf isSupersetOf isDisjointFrom'],
    [iterator, 'map filter take drop flatMap reduce toArray forEach some every find'],
    [Blob.prototype, 'bytes'],
    [Response.prototype, 'bytes'],
    [Element.prototype, 'getHTML setHTMLUnsafe'],
    [HTMLElement.prototype, 'showPopover hidePopover togglePopover'],
    [Document.prototype, 'startViewTransition caretPositionFromPoint'],
  ];
  for (const [owner, names] of later) for (const name of names.split(' ')) Reflect.deleteProperty(owner, name);
}

/** Runs in each page before the app does: nothing moves, and no other page loads ahead. */
function beginPage(): void {
  if (!location.host || window !== window.top) return;
  sessionStorage.setItem('ionic-persist-config', '{"animated":false}');
  sessionStorage.setItem('load-nothing-ahead', 'true');
}

/** Waits until all that a page has asked for is answered, but only once for what takes longer than a moment. */
function answersOf(page: Page): () => Promise<void> {
  const open = new Map<Request, number>();
  page.on('request', request => open.set(request, Date.now() + 2000));
  page.on('requestfinished', request => open.delete(request));
  page.on('requestfailed', request => open.delete(request));
  return async () => {
    while ([...open.values()].some(end => Date.now() < end)) await new Promise(done => setTimeout(done, 20));
  };
}

/**
 * Catches the next request whose address holds `part`. `gone()` ends once its answer is there, or nobody waits for it any
 * more, and the app has had time to do something about it.
 */
export function lateAnswer(page: Page, part: string): { gone(): Promise<void> } {
  const asked = page.waitForRequest(request => request.url().includes(part));
  return {
    async gone() {
      await (await asked).response();
      await page.evaluate(() => new Promise(done => requestIdleCallback(done)));
    },
  };
}

/** Presses the phone's back button until the app hears it, which it doesn't as it starts, nor right after another press. */
export async function pressBack(page: Page, times = 1): Promise<void> {
  const press = (times: number) => {
    let isHeard = false;
    document.addEventListener('ionBackButton', () => (isHeard = true), { once: true });
    for (let i = 0; i < times; i++) document.dispatchEvent(new Event('backbutton'));
    return isHeard;
  };
  await expect.poll(() => page.evaluate(press, times)).toBe(true);
}

/** Pulls a list down to load it again. Like a finger it is slow enough for the page to follow. */
export async function pullDown(page: Page): Promise<void> {
  const frame = () => page.evaluate(() => new Promise(done => requestAnimationFrame(() => requestAnimationFrame(done))));
  await expect(async () => {
    // What has come of it may cover the page before anybody saw it load.
    if (await page.locator('ion-modal.zg-dialog').count()) return;
    await page.mouse.move(200, 200);
    await page.mouse.down();
    for (let y = 250; y <= 550; y += 50) {
      await page.mouse.move(200, y);
      await frame();
    }
    await page.mouse.up();
    await expect(page.locator('ion-refresher')).toHaveClass(/refresher-(refreshing|completing)/, { timeout: 1000 });
  }).toPass();
}

/** How much of the page in front lies below its lower edge. */
const hiddenHeight = (page: Page): Promise<number> =>
  page.evaluate(async () => {
    const shown = [...document.querySelectorAll<HTMLElement & { getScrollElement(): Promise<HTMLElement> }>('ion-content')];
    const scroll = await shown.findLast(content => content.offsetParent)?.getScrollElement();
    return scroll ? scroll.scrollHeight - scroll.clientHeight : 0;
  });
