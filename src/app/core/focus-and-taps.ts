import { openOverlays } from './overlay-order';

const PAGE = 'ion-app > :is(ion-router-outlet, footer)';

/** Makes everything behind the top overlay inert for keyboards and screen readers. `closing` is an overlay that no longer counts. */
function makeBackgroundInert(closing?: EventTarget | null): void {
  const [front, ...behind] = openOverlays().filter(overlay => overlay !== closing);
  for (const element of [...document.querySelectorAll<HTMLElement>(PAGE), ...behind]) element.inert = !!front;
  if (front) front.inert = false;
}

/** From this call on, keyboards, screen readers and double taps reach only what is on top. */
export function keepInputOnTop(): void {
  for (const kind of ['Modal', 'Popover', 'Alert', 'ActionSheet', 'Loading']) {
    document.addEventListener(`ion${kind}DidPresent`, () => makeBackgroundInert());
    // Runs again at `DidDismiss`, because other overlays that were closing still counted at `WillDismiss`.
    for (const phase of ['WillDismiss', 'DidDismiss'])
      document.addEventListener(`ion${kind}${phase}`, event => makeBackgroundInert(event.target));
    document.addEventListener(`ion${kind}WillDismiss`, ignoreDoubleTap);
  }
  // The second half of a double tap would hit something on the next page. Ionic's view events don't bubble.
  document.addEventListener('ionViewWillEnter', ignoreDoubleTap, { capture: true });
  // Ionic marks what opened a page, and on the return focuses the first mark. An old one would make a list jump back to it.
  document.addEventListener('focusin', ({ target }) => (target as Element).removeAttribute('ion-last-focus'));
  preventSecondSheet();
  ignoreMisplacedSecondTap();
}

/**
 * Remembers which element had the focus when an overlay opened. The returned function gives the focus back, unless another element
 * has it by then. A disabled button gets it once it is enabled. If the element is gone, the heading of its page gets the focus.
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

/** The second half of a double tap comes within this many milliseconds. */
const DOUBLE_TAP_TIME = 400;

/** Closes an action sheet that opens right after another one, because it comes from a double tap: nobody chooses that fast. */
function preventSecondSheet(): void {
  let opened = 0;
  document.addEventListener('ionActionSheetWillPresent', event => {
    if (Date.now() - opened < DOUBLE_TAP_TIME) {
      const second = event.target as HTMLIonActionSheetElement;
      second.animated = false;
      return void second.dismiss();
    }
    opened = Date.now();
    ignoreDoubleTap();
  });
  document.addEventListener('ionActionSheetWillDismiss', () => (opened = 0));
}

/**
 * Makes screen readers announce a modal that has opened: its heading names it and gets the focus, unless there is a field
 * for a one-time code or another element of the modal has the focus already.
 */
export function announceModal(modal: HTMLElement): void {
  const heading = modal.querySelector<HTMLElement>('h1, h2');
  let box = modal.shadowRoot?.querySelector('[role="dialog"]');
  if (modal.matches('.zg-dialog')) {
    // Gives the role to the modal itself, because tests wouldn't find the dialog's text in Ionic's element, which is in the shadow DOM.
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

/** Ignores the second half of a double press of the phone's back button, which would close something else or leave the page. */
export function ignoreDoubleBack(): void {
  let heard = -DOUBLE_TAP_TIME;
  const listen = (event: Event) => {
    if (event.timeStamp - heard < DOUBLE_TAP_TIME) event.stopImmediatePropagation();
    else heard = event.timeStamp;
  };
  document.addEventListener('backbutton', listen, { capture: true });
}

const TAPPABLE = 'button, a, label';

/**
 * Ignores the second half of a double tap if the element that the first half hit is gone or has moved, such as a button
 * that turned into a text. The tap would hit what is behind it or has moved up.
 */
function ignoreMisplacedSecondTap(): void {
  let first: Element | undefined;
  const isUnder = ({ clientX: x, clientY: y }: MouseEvent, element: Element) => {
    const { left, right, top, bottom } = element.getBoundingClientRect();
    return element.isConnected && x >= left && x <= right && y >= top && y <= bottom;
  };
  const listen = (event: PointerEvent) => {
    // A label triggers another click, on its field, which the user hasn't tapped.
    if (event.pointerId < 0 || !(event.target instanceof Element)) return;
    const tapped = event.target.closest(TAPPABLE) ?? event.target;
    if (event.detail < 2) first = tapped;
    else if (first && tapped !== first && !isUnder(event, first)) {
      event.stopImmediatePropagation();
      event.preventDefault();
    }
  };
  window.addEventListener('click', listen, { capture: true });
}

/**
 * Ignores the second half of a double tap for a moment after something has opened or closed. It must not close what the first
 * half has opened, nor choose or send something there, nor reach what was behind something that the first half has closed.
 */
export function ignoreDoubleTap(): void {
  const ignore = (event: MouseEvent) => {
    // Beside a dialog even a first tap is ignored, because it would close the dialog.
    const isBeside = event.composedPath().some(element => element instanceof Element && element.matches('ion-backdrop'));
    if (!isBeside && event.detail < 2) return;
    event.stopImmediatePropagation();
    // Prevents the default action, too: a button may submit its form, and a double tap in a field selects a word.
    event.preventDefault();
  };
  for (const kind of ['mousedown', 'click'] as const) {
    window.addEventListener(kind, ignore, { capture: true });
    setTimeout(() => window.removeEventListener(kind, ignore, { capture: true }), DOUBLE_TAP_TIME);
  }
}

/**
 * Ignores the second half of a double tap on these buttons. On a slow phone it comes before the next step shows, and would complete
 * that step, too. On a fast connection it comes after an error, and would send again before the user has read the message.
 */
export function ignoreSecondTap(bar: HTMLElement, buttons = 'button'): void {
  const ignore = (event: MouseEvent) => {
    if (event.detail < 2 || !(event.target as Element).closest(buttons)) return;
    event.stopPropagation();
    event.preventDefault();
  };
  bar.addEventListener('click', ignore, { capture: true });
}
