import {
  type BrowserContext,
  type BrowserContextOptions,
  type Locator,
  type Page,
  type Request,
  type Route,
  test as base,
} from '@playwright/test';
import { type Platform, startPlatform } from '../platform/server';
import { expect, waitForSingleMatch } from './single-match';
import { simulatePhone } from './phone.mjs';
import { world } from '../platform/world';

export { expect };

/** A phone's location: its time zone, and the locale of its numbers and its keypad. */
type Place = Pick<BrowserContextOptions, 'locale' | 'timezoneId'>;
export const PENANG: Place = { locale: 'ms-MY', timezoneId: 'Asia/Kuala_Lumpur' };
export const PUNE: Place = { locale: 'en-IN', timezoneId: 'Asia/Kolkata' };
export const HAMBURG: Place = { locale: 'de-DE', timezoneId: 'Europe/Berlin' };

interface Fixtures {
  /** The phone whose native shell the app runs in, or `undefined` in a browser. */
  phone: 'android' | 'ios' | undefined;
  /** Whether the platform is reset before the test. Tests that continue where another one ended turn this off. */
  isPlatformReset: boolean;
  /** Signs in without a code and opens a page, the home unless another path is given. "guest" looks around without an account. */
  signIn(account: string, path?: string): Promise<void>;
  /** A second phone, signed in as somebody else, with a page open if a path is given. */
  phoneOf(account: string, path?: string, place?: Place): Promise<Page>;
  /** The shared clock of app and platform. A test that uses it gets a fake clock before its first page opens. */
  clock: {
    /** Advances the clock and runs every timer that comes due. */
    pass(seconds: number): Promise<void>;
    /** Advances the clock as if the phone had slept: each timer that came due meanwhile runs once. */
    sleep(seconds: number): Promise<void>;
  };
  /** Saves a screenshot in dist/looks when the tests run with --look. `whole` makes the screen as high as the page's content. */
  look(name: string, whole?: 'whole'): Promise<void>;
  /** Prepares a phone, and fails the test if a script there throws or its console shows an error, or if any request has no endpoint. */
  failOnErrors(phone: BrowserContext): Promise<void>;
}

// Chromium logs every refused or failed request. Tests check what the app tells the user about it instead. In a phone's shell the app also
// logs that its analytics have no project id.
const EXPECTED_ERRORS =
  /Clarity initialization failed: No project id|the server responded with a status of|net::ERR_(INTERNET_DISCONNECTED|EMPTY_RESPONSE|CONNECTION_RESET|ABORTED|CONTENT_LENGTH_MISMATCH)/;

export const test = base.extend<Fixtures, { platform: Platform }>({
  phone: [undefined, { option: true }],

  platform: [
    // eslint-disable-next-line no-empty-pattern
    async ({}, use) => {
      const platform = await startPlatform({ quiet: true, delay: Number(process.env['LATE'] ?? 0) });
      await use(platform);
      await platform.close();
    },
    { scope: 'worker' },
  ],

  isPlatformReset: [true, { option: true }],

  baseURL: ({ platform }, use) => use(platform.origin),

  page: async ({ page, context }, use) => {
    waitForSingleMatch(page);
    // Removing the last route loses the requests that are just pending, so this adds another one that stays until the end of the test.
    const route = page.route.bind(page);
    page.route = async (...args) => {
      await context.route('**/never-asked', () => undefined);
      return route(...args);
    };
    await use(page);
  },

  failOnErrors: [
    async ({ context, platform, phone, isPlatformReset }, use) => {
      if (isPlatformReset) platform.dev.reset();
      world.isClockManual = true;
      const faults: string[] = [];
      const failedImports: { page: Page | null; fault: string }[] = [];
      let wasOffline = false;
      const watch = async (context: BrowserContext) => {
        const setOffline = context.setOffline.bind(context);
        context.setOffline = isOffline => {
          wasOffline ||= isOffline;
          return setOffline(isOffline);
        };
        context.on('weberror', e => faults.push(`Script error: ${e.error().stack ?? e.error().message}`));
        context.on('console', m => {
          const fault = `Console: ${m.text()}`;
          if (m.type() !== 'error' || EXPECTED_ERRORS.test(fault)) return;
          if (fault.includes('Failed to fetch dynamically imported module')) failedImports.push({ page: m.page(), fault });
          else faults.push(fault);
        });
        await prepareContext(context, phone);
      };
      await watch(context);
      await use(watch);
      // A file that didn't load is no fault if its tab was closed while the app loaded, or if the test was offline and the app loads it
      // later.
      if (!wasOffline) faults.push(...failedImports.filter(({ page }) => !page?.isClosed()).map(({ fault }) => fault));
      // On a busy machine the browser has time to request an icon while only the image is open that `signIn` starts with.
      const unserved = platform.unhandledRequests.filter(call => call !== 'GET /favicon.ico').map(call => `No endpoint for ${call}`);
      expect([...faults, ...unserved], 'errors during the test').toEqual([]);
    },
    { auto: true },
  ],

  signIn: ({ page, platform }, use) =>
    use(async (account, path = '/') => {
      const session = platform.dev.signIn(account);
      // An image has the app's origin, and so its storage, but doesn't start the app.
      await page.goto('/assets/icon.svg');
      await page.evaluate(entries => {
        localStorage.clear();
        for (const [key, value] of Object.entries(entries)) localStorage.setItem(key, value);
      }, session);
      await page.goto(path);
    }),

  phoneOf: async ({ browser, platform, failOnErrors }, use) => {
    const contexts: BrowserContext[] = [];
    await use(async (account, path, place) => {
      const context = await browser.newContext({ ...place, baseURL: platform.origin });
      contexts.push(context);
      await failOnErrors(context);
      const session = platform.dev.signIn(account);
      await context.addInitScript(entries => {
        if (!location.host || window !== window.top || localStorage.length) return;
        for (const [key, value] of Object.entries(entries)) localStorage.setItem(key, value);
      }, session);
      const page = await context.newPage();
      waitForSingleMatch(page);
      if (path) await page.goto(path);
      return page;
    });
    for (const context of contexts) await context.close();
  },

  clock: async ({ page, platform }, use) => {
    await page.clock.install({ time: world.now() });
    const waitForResponses = trackResponses(page);
    await use({
      async pass(seconds) {
        platform.dev.clock({ by: seconds });
        // Advances in steps and waits for the responses in between, so that no request times out only because the machine is busy.
        for (let left = seconds; left > 0; left -= 4) {
          await page.clock.runFor(Math.min(left, 4) * 1000);
          await waitForResponses();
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

/** Taps what opens a partner's page and returns that page. A phone opens it over the app, a browser in place of the app. */
export async function openPartnerPage(opener: Locator): Promise<Page> {
  const page = opener.page();
  const { phone } = test.info().project.use as Partial<Fixtures>;
  const opened = phone && page.context().waitForEvent('page');
  await opener.click();
  return (await opened) || page;
}

/** Prepares the pages of a browser or a phone for the tests. */
async function prepareContext(context: BrowserContext, phone: Fixtures['phone']): Promise<void> {
  if (phone) await simulatePhone(context, phone);
  await context.addInitScript(removeNewerApis);
  await context.addInitScript(preparePage);
}

/**
 * Removes the APIs that the oldest supported phones lack (iOS 16.4, Chrome 112), so that code that needs one fails. `requestIdleCallback`
 * and the Navigation API stay, since the app works without them. The linter looks for those that Playwright itself needs.
 */
function removeNewerApis(): void {
  const iterator = Object.getPrototypeOf(Object.getPrototypeOf([].values())) as object;
  const newerApis: [object, string][] = [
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
  for (const [owner, names] of newerApis) for (const name of names.split(' ')) Reflect.deleteProperty(owner, name);
}

/** Runs in each page before the app: turns off animations and preloading. */
function preparePage(): void {
  if (!location.host || window !== window.top) return;
  sessionStorage.setItem('ionic-persist-config', '{"animated":false}');
  sessionStorage.setItem('load-nothing-ahead', 'true');
}

/** Returns a function that waits for the responses to all pending requests, but for each request no longer than two seconds. */
function trackResponses(page: Page): () => Promise<void> {
  const pending = new Map<Request, number>();
  page.on('request', request => pending.set(request, Date.now() + 2000));
  page.on('requestfinished', request => pending.delete(request));
  page.on('requestfailed', request => pending.delete(request));
  return async () => {
    while ([...pending.values()].some(end => Date.now() < end)) await new Promise(done => setTimeout(done, 20));
  };
}

/**
 * Watches for the next request whose URL contains `part`. `settled()` resolves once the request has its response or was cancelled, and the app
 * has had time to react.
 */
export function watchResponse(page: Page, part: string): { settled(): Promise<void> } {
  const sent = page.waitForRequest(request => request.url().includes(part));
  return {
    async settled() {
      await (await sent).response();
      await page.evaluate(() => new Promise(done => requestIdleCallback(done)));
    },
  };
}

/** Keeps requests from reaching the platform until the returned function is called; with `times` only the next ones. */
export async function holdRequests(page: Page, url: string | RegExp, times?: number): Promise<() => void> {
  let release = () => {};
  const released = new Promise<void>(done => (release = done));
  // A request may have been cancelled by then.
  await page.route(url, route => released.then(() => route.continue()).catch(() => undefined), { times });
  return release;
}

/** Loses the responses to the next requests to this URL: the platform handles them, and the app sees a dropped connection. */
export async function loseResponse(page: Page, url: string | RegExp, times = 1): Promise<void> {
  await page.route(url, route => route.fetch().then(() => route.abort('connectionreset')), { times });
}

/** Removes a field, however deep it is, from the responses to requests to this URL. */
export async function leaveOut(page: Page, url: string | RegExp, field: string, times?: number): Promise<void> {
  const reply = async (route: Route) => {
    const response = await route.fetch();
    const body = JSON.stringify(await response.json(), (key, value: unknown) => (key === field ? undefined : value));
    await route.fulfill({ response, body });
  };
  await page.route(url, reply, { times });
}

/** Presses the phone's back button until the app reacts. The app ignores it during its start and right after another press. */
export async function pressBack(page: Page, times = 1): Promise<void> {
  const press = (times: number) => {
    let isHeard = false;
    document.addEventListener('ionBackButton', () => (isHeard = true), { once: true });
    for (let i = 0; i < times; i++) document.dispatchEvent(new Event('backbutton'));
    return isHeard;
  };
  await expect.poll(() => page.evaluate(press, times)).toBe(true);
}

/** Pulls a list down to reload it, as slowly as a finger, so that the page can follow. */
export async function pullDown(page: Page): Promise<void> {
  const frame = () => page.evaluate(() => new Promise(done => requestAnimationFrame(() => requestAnimationFrame(done))));
  await expect(async () => {
    // The reload may already have ended, with a dialog that covers the page.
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

/** The height of the part of the visible page that lies below the screen. */
const hiddenHeight = (page: Page): Promise<number> =>
  page.evaluate(async () => {
    const shown = [...document.querySelectorAll<HTMLElement & { getScrollElement(): Promise<HTMLElement> }>('ion-content')];
    const scroll = await shown.findLast(content => content.offsetParent)?.getScrollElement();
    return scroll ? scroll.scrollHeight - scroll.clientHeight : 0;
  });
