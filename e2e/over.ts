import type { DialogKey, ModalKey } from '@app/core/modals';
import type { ModalLook } from '@app/core/overlays';
import { test as base } from './fixture';

export { expect } from './fixture';

interface Over {
  /** Opens something over the page as another page would, and answers what it closed with. */
  modal(key: ModalKey, inputs: object, look?: ModalLook): Promise<unknown>;
  dialog(key: DialogKey, data: object, config?: object): Promise<unknown>;
}

/** For what opens over a page, before there is a page that opens it. */
export const test = base.extend<{ over: Over }>({
  over: async ({ page }, use) => {
    // The built app hides its services, so the fields in which others keep this one pass it on.
    await page.route('**/main*.js', async route => {
      const response = await route.fetch();
      const code = await response.text();
      await route.fulfill({ response, body: code.replace(/\boverlays ?= ?([\w$]+\([\w$]+\));/g, 'overlays=offered($1);') });
    });
    // A listener from within the app is heard by its framework, which a call from outside isn't.
    await page.addInitScript(() => {
      let isHeard = false;
      const offered = (overlays: Record<keyof Over, (...args: unknown[]) => Promise<unknown>>) => {
        if (isHeard) return overlays;
        isHeard = true;
        addEventListener('open-over', event => {
          const { how, args, done } = (event as CustomEvent<{ how: keyof Over; args: unknown[]; done(result: unknown): void }>).detail;
          void overlays[how](...args).then(done);
        });
        return overlays;
      };
      Object.assign(globalThis, { offered });
    });
    const open =
      (how: keyof Over) =>
      (...args: unknown[]) =>
        page.evaluate(detail => new Promise(done => dispatchEvent(new CustomEvent('open-over', { detail: { ...detail, done } }))), {
          how,
          args,
        });
    await use({ modal: open('modal'), dialog: open('dialog') });
  },
});
