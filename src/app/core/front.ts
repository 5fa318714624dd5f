import { openOverlays } from './overlay-order';

const PAGE = 'ion-app > :is(ion-router-outlet, footer)';

/** Keys and screen readers reach only what lies in front, not the page or a sheet behind it. `closing` counts no more. */
function keepBehind(closing?: EventTarget | null): void {
  const [front, ...behind] = openOverlays().filter(overlay => overlay !== closing);
  for (const element of [...document.querySelectorAll<HTMLElement>(PAGE), ...behind]) element.inert = !!front;
  if (front) front.inert = false;
}

/** Called once, as the app starts: from then on keys, screen readers and second taps reach only what lies in front. */
export function watchFront(): void {
  for (const kind of ['Modal', 'Popover', 'Alert', 'ActionSheet', 'Loading']) {
    document.addEventListener(`ion${kind}DidPresent`, () => keepBehind());
    // Once more at its end: others that were closing then still counted.
    for (const phase of ['WillDismiss', 'DidDismiss']) document.addEventListener(`ion${kind}${phase}`, event => keepBehind(event.target));
    document.addEventListener(`ion${kind}WillDismiss`, ignoreDoubleTap);
  }
  // On the next page something else lies under the thumb. These events don't bubble.
  document.addEventListener('ionViewWillEnter', ignoreDoubleTap, { capture: true });
  openOneSheet();
  keepDoubleTap();
}

/**
 * Remembers who has opened something. What it returns gives the focus back, unless the user has gone elsewhere. A button that
 * is busy with the answer gets it as soon as it can take it; if it is gone by then, the heading of its page does.
 */
export function rememberFocus(): () => void {
  const opener = document.activeElement as HTMLElement | null;
  const page = opener?.closest<HTMLElement>('.ion-page');
  const isFree = () => !document.activeElement || document.activeElement === document.body;
  const give = () => {
    if (!isFree()) return;
    if (opener?.isConnected) return opener.focus({ preventScroll: true });
    const heading = page?.querySelector<HTMLElement>('h1, h2');
    if (!heading) return;
    heading.tabIndex = -1;
    heading.focus({ preventScroll: true });
  };
  return () => {
    give();
    if (!page || !isFree()) return;
    const changes = new MutationObserver(() => {
      give();
      if (!isFree()) changes.disconnect();
    });
    changes.observe(page, { attributeFilter: ['disabled'], childList: true, subtree: true });
  };
}

/** The second half of a double tap comes within so many milliseconds. */
const TWICE = 400;

/** Nobody chooses that fast, so a second sheet of actions is not meant. */
function openOneSheet(): void {
  let opened = 0;
  document.addEventListener('ionActionSheetWillPresent', event => {
    if (Date.now() - opened < TWICE) {
      const second = event.target as HTMLIonActionSheetElement;
      second.animated = false;
      return void second.dismiss();
    }
    opened = Date.now();
    ignoreDoubleTap();
  });
  document.addEventListener('ionActionSheetWillDismiss', () => (opened = 0));
}

/** Reads out what has opened: its heading is its name and has the focus, unless there is a code to be typed or a field took it. */
export function introduce(modal: HTMLElement): void {
  const heading = modal.querySelector<HTMLElement>('h1, h2');
  let box = modal.shadowRoot?.querySelector('[role="dialog"]');
  if (modal.matches('.zg-dialog')) {
    // Inside Ionic's box, tests wouldn't find what the dialog says.
    box?.setAttribute('role', 'none');
    box = modal;
    box.setAttribute('role', 'dialog');
  }
  if (!heading) return;
  box?.setAttribute('aria-label', heading.textContent.trim());
  const focused = document.activeElement;
  if (focused && focused !== modal && modal.contains(focused)) return;
  const code = modal.querySelector<HTMLElement>('[autocomplete="one-time-code"]');
  if (code) return code.focus({ preventScroll: true });
  heading.tabIndex = -1;
  heading.focus({ preventScroll: true });
}

/** The second half of a double press of the phone's back button closes nothing more, nor does it leave a page. */
export function ignoreDoubleBack(): void {
  let heard = -TWICE;
  const listen = (event: Event) => {
    if (event.timeStamp - heard < TWICE) event.stopImmediatePropagation();
    else heard = event.timeStamp;
  };
  document.addEventListener('backbutton', listen, { capture: true });
}

const TAPPED = 'button, a, label';

/**
 * The second half of a double tap is meant for what the first half has hit. When that is gone by then, as a button that turned
 * into a word, it must not reach what lies behind or has moved up.
 */
function keepDoubleTap(): void {
  let first: Element | undefined;
  const isUnder = ({ clientX: x, clientY: y }: MouseEvent, element: Element) => {
    const { left, right, top, bottom } = element.getBoundingClientRect();
    return element.isConnected && x >= left && x <= right && y >= top && y <= bottom;
  };
  const listen = (event: PointerEvent) => {
    // A label passes its click on to its field, which nobody has hit.
    if (event.pointerId < 0 || !(event.target instanceof Element)) return;
    const tapped = event.target.closest(TAPPED) ?? event.target;
    if (event.detail < 2) first = tapped;
    else if (first && tapped !== first && !isUnder(event, first)) {
      event.stopImmediatePropagation();
      event.preventDefault();
    }
  };
  window.addEventListener('click', listen, { capture: true });
}

/**
 * The second half of a double tap must not close what the first half has opened, nor choose or send something in it. When
 * the first half has closed something, the second one must not reach what lay behind.
 */
export function ignoreDoubleTap(): void {
  const ignore = (event: MouseEvent) => {
    const isBeside = event.composedPath().some(element => element instanceof Element && element.matches('ion-backdrop'));
    if (!isBeside && event.detail < 2) return;
    event.stopImmediatePropagation();
    // A button can also send its form, and in a field two taps mark a word.
    event.preventDefault();
  };
  for (const kind of ['mousedown', 'click'] as const) {
    window.addEventListener(kind, ignore, { capture: true });
    setTimeout(() => window.removeEventListener(kind, ignore, { capture: true }), TWICE);
  }
}

/**
 * The second half of a double tap does nothing more to these buttons. On a slow phone it is there before the next step shows,
 * and would finish that, too; on a quick line a refusal is there before it, and it would send again what nobody has read.
 */
export function ignoreSecondTap(bar: HTMLElement, buttons = 'button'): void {
  const ignore = (event: MouseEvent) => {
    if (event.detail < 2 || !(event.target as Element).closest(buttons)) return;
    event.stopPropagation();
    event.preventDefault();
  };
  bar.addEventListener('click', ignore, { capture: true });
}
