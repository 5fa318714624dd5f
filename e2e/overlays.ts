import type { DialogKey, ModalKey } from '@app/core/modals';
import type { ModalLook } from '@app/core/overlays';
import { test as base } from './fixture';

export { expect } from './fixture';

interface OverlayOpener {
  /** Opens a modal as another page would, and resolves to its result. */
  modal(key: ModalKey, inputs: object, look?: ModalLook): Promise<unknown>;
  dialog(key: DialogKey, data: object, config?: object): Promise<unknown>;
}

/** Opens modals and dialogs directly, without a page that leads to them. */
export const test = base.extend<{ overlays: OverlayOpener }>({
  overlays: async ({ page }, use) => {
    // The built app doesn't expose its services. This patches the code that stores the `Overlays` service in a field, so that it also
    // offers it here.
    await page.route('**/main*.js', async route => {
      const response = await route.fetch();
      const code = await response.text();
      await route.fulfill({ response, body: code.replace(/\boverlays ?= ?([\w$]+\([\w$]+\));/g, 'overlays=exposeOverlays($1);') });
    });
    // Lets the test reach the service through an event.
    await page.addInitScript(() => {
      let isListening = false;
      const exposeOverlays = (overlays: Record<keyof OverlayOpener, (...args: unknown[]) => Promise<unknown>>) => {
        if (isListening) return overlays;
        isListening = true;
        addEventListener('open-overlay', event => {
          const { how, args, done } = (event as CustomEvent<{ how: keyof OverlayOpener; args: unknown[]; done(result: unknown): void }>)
            .detail;
          void overlays[how](...args).then(done);
        });
        return overlays;
      };
      Object.assign(globalThis, { exposeOverlays });
    });
    const open =
      (how: keyof OverlayOpener) =>
      (...args: unknown[]) =>
        page.evaluate(detail => new Promise(done => dispatchEvent(new CustomEvent('open-overlay', { detail: { ...detail, done } }))), {
          how,
          args,
        });
    await use({ modal: open('modal'), dialog: open('dialog') });
  },
});
