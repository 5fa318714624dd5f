import { expect as playwrightExpect, type Locator, type Page } from '@playwright/test';

/**
 * A page or dialog stays in the DOM for a moment while it closes, longer on a busy machine, so a locator may match twice. For this many
 * milliseconds tests wait for a single match. After that, a double match fails the test as usual.
 */
const CLOSING_TIMEOUT = 5000;

/** Retries for as long as a locator matches more than one element. */
async function retryWhileAmbiguous<T>(first: Promise<T>, again: () => Promise<T>): Promise<T> {
  const end = Date.now() + CLOSING_TIMEOUT;
  for (let tried = first; ; tried = again()) {
    try {
      return await tried;
    } catch (error) {
      if (!(error instanceof Error)) throw error;
      if (!error.message.includes('strict mode violation') || Date.now() > end) throw withoutThisFile(error);
      await new Promise(done => setTimeout(done, 100));
    }
  }
}

/** Removes this file from the stack, so that the report shows the line in the test. */
function withoutThisFile(error: Error): Error {
  error.stack = error.stack
    ?.split('\n')
    .filter(line => !line.includes('single-match.ts'))
    .join('\n');
  return error;
}

/** The same checks, each repeated while its locator matches several elements. */
const withRetries = <T extends object>(matchers: T): T =>
  new Proxy(matchers, {
    get(_, key) {
      const matcher: unknown = Reflect.get(matchers, key);
      if (key === 'not') return withRetries(matcher as object);
      if (typeof matcher !== 'function') return matcher;
      return (...args: unknown[]) => {
        const outcome: unknown = matcher(...args);
        return outcome instanceof Promise ? retryWhileAmbiguous(outcome, () => matcher(...args) as Promise<unknown>) : outcome;
      };
    },
  });

/** Playwright's `expect`, but its checks of a locator wait for a single match. */
export const expect = new Proxy(playwrightExpect, {
  apply(target, self, args) {
    const matchers = Reflect.apply(target, self, args) as object;
    return args[0] instanceof Object && 'elementHandles' in args[0] ? withRetries(matchers) : matchers;
  },
});

const ACTIONS = ['check', 'click', 'fill', 'press', 'pressSequentially', 'selectOption', 'setInputFiles', 'tap', 'uncheck'] as const;
const READINGS = ['boundingBox', 'evaluate', 'getAttribute', 'innerText', 'inputValue', 'textContent', 'waitFor'] as const;

const patched = new WeakSet<object>();

/** Makes all actions on locators wait for a single match. Text and position are read once the element is visible. */
export function waitForSingleMatch(page: Page): void {
  const locatorPrototype = Object.getPrototypeOf(page.locator('html')) as Record<keyof Locator, (...args: unknown[]) => Promise<unknown>>;
  if (patched.has(locatorPrototype)) return;
  patched.add(locatorPrototype);
  for (const name of [...ACTIONS, ...READINGS]) {
    const act = locatorPrototype[name];
    locatorPrototype[name] = function (this: Locator, ...args) {
      return retryWhileAmbiguous(act.apply(this, args), () => act.apply(this, args));
    };
  }
  const { boundingBox, innerText } = locatorPrototype;
  locatorPrototype.boundingBox = async function (this: Locator, ...args) {
    await expect(this).toBeVisible();
    return boundingBox.apply(this, args);
  };
  // Browsers leave text out of `innerText` until it is rendered.
  locatorPrototype.innerText = async function (this: Locator, ...args) {
    await expect(this).toHaveText(/\S/, { useInnerText: true });
    return innerText.apply(this, args);
  };
}
