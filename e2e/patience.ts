import { expect as plain, type Locator, type Page } from '@playwright/test';

/**
 * What closes stays for a moment, longer on a busy machine, and its words stand twice meanwhile. Somebody who looks for one
 * thing waits until there is one; whatever stands twice for good fails a test as before.
 */
const CLOSING = 5000;

/** Tries again, for as long as a locator fits more than one thing. */
async function onceAlone<T>(first: Promise<T>, again: () => Promise<T>): Promise<T> {
  const end = Date.now() + CLOSING;
  for (let tried = first; ; tried = again()) {
    try {
      return await tried;
    } catch (error) {
      if (!(error instanceof Error)) throw error;
      if (!error.message.includes('strict mode violation') || Date.now() > end) throw pointingAtTest(error);
      await new Promise(done => setTimeout(done, 100));
    }
  }
}

/** A report shows the line on which the error's own stack begins. */
function pointingAtTest(error: Error): Error {
  error.stack = error.stack
    ?.split('\n')
    .filter(line => !line.includes('patience.ts'))
    .join('\n');
  return error;
}

const patient = <T extends object>(matchers: T): T =>
  new Proxy(matchers, {
    get(_, key) {
      const matcher: unknown = Reflect.get(matchers, key);
      if (key === 'not') return patient(matcher as object);
      if (typeof matcher !== 'function') return matcher;
      return (...args: unknown[]) => {
        const outcome: unknown = matcher(...args);
        return outcome instanceof Promise ? onceAlone(outcome, () => matcher(...args) as Promise<unknown>) : outcome;
      };
    },
  });

export const expect = new Proxy(plain, {
  apply(target, self, args) {
    const matchers = Reflect.apply(target, self, args) as object;
    return args[0] instanceof Object && 'elementHandles' in args[0] ? patient(matchers) : matchers;
  },
});

const DEEDS = ['check', 'click', 'fill', 'press', 'pressSequentially', 'selectOption', 'setInputFiles', 'tap', 'uncheck'] as const;
const READINGS = ['boundingBox', 'evaluate', 'getAttribute', 'innerText', 'inputValue', 'textContent', 'waitFor'] as const;

const isPatient = new WeakSet<object>();

/** Makes all that is done to a locator wait like this. Its words and its place are read once they can be seen. */
export function waitForOne(page: Page): void {
  const kind = Object.getPrototypeOf(page.locator('html')) as Record<keyof Locator, (...args: unknown[]) => Promise<unknown>>;
  if (isPatient.has(kind)) return;
  isPatient.add(kind);
  for (const name of [...DEEDS, ...READINGS]) {
    const act = kind[name];
    kind[name] = function (this: Locator, ...args) {
      return onceAlone(act.apply(this, args), () => act.apply(this, args));
    };
  }
  const { boundingBox, innerText } = kind;
  kind.boundingBox = async function (this: Locator, ...args) {
    await expect(this).toBeVisible();
    return boundingBox.apply(this, args);
  };
  // Browsers leave out what is not drawn yet.
  kind.innerText = async function (this: Locator, ...args) {
    await expect(this).toHaveText(/\S/, { useInnerText: true });
    return innerText.apply(this, args);
  };
}
