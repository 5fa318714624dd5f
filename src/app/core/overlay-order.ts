import { visited } from './visited';

/** Ionic's modals, alerts and the like, as far as they lie over a page. */
type IonicOverlay = HTMLIonModalElement;

const KINDS = ['ion-modal', 'ion-popover', 'ion-alert', 'ion-action-sheet', 'ion-loading'];
const OPEN = KINDS.map(kind => `ion-app > ${kind}:not(.overlay-hidden)`).join();

export const zIndex = (element?: HTMLElement | null): number => Number(element?.style.zIndex) || 0;

/** The last opened first. */
export const openOverlays = (): IonicOverlay[] => [...document.querySelectorAll<IonicOverlay>(OPEN)].sort((a, b) => zIndex(b) - zIndex(a));

/** All that lies over a page, dialogs too. */
export const layers = (): Element[] => [...openOverlays(), ...document.querySelectorAll('.cdk-overlay-pane:not(:empty)')];

export const topOverlay = (): IonicOverlay | undefined => openOverlays()[0];

/** Whether a dialog is what the user has before them. */
export function isKitOnTop(): boolean {
  const box = document.querySelector<HTMLElement>('.cdk-overlay-container');
  return !!box?.querySelector('.cdk-overlay-pane:not(:empty)') && zIndex(box) > zIndex(topOverlay());
}

/** Whether this is what the user has before them, a page or something over it. */
export const isOnTop = (element: Element): boolean =>
  !element.closest('.ion-page-hidden') && !isKitOnTop() && (topOverlay() ?? null) === element.closest('ion-modal');

/**
 * One press of Escape closes one thing, the one on top. Left alone, Ionic and the component kit each close theirs.
 */
export const closeOneByEscape = (): void => document.documentElement.addEventListener('keydown', onTheWayDown, { capture: true });

/** Older browsers don't tell of it, and change the page beneath. */
interface Leaving extends Event {
  navigationType: string;
  /** By the browser's own button or gesture, not by the app. */
  userInitiated: boolean;
  destination: { index: number };
}

/** Shows a newcomer round. */
const TOUR = '.driver-popover';

/**
 * A browser's Back closes what lies on top, or is just `opening`, as the phone's back button does, and leaves the page
 * beneath alone. Pressed again without a tap in between, no browser lets itself be stopped: the page goes, and with it all
 * that lies over it.
 */
export function closeOneByBack(isOpening: () => boolean, closeAll: () => void): void {
  const pages = visited();
  pages?.addEventListener('navigate', event => {
    const { navigationType, userInitiated, cancelable, destination } = event as Leaving;
    const isBack = navigationType === 'traverse' && destination.index < pages.currentEntry.index;
    if (!isBack || !userInitiated || !(topOverlay() || isKitOnTop() || isOpening() || document.querySelector(TOUR))) return;
    if (!cancelable) return closeAll();
    event.preventDefault();
    document.dispatchEvent(new Event('backbutton'));
  });
}

function onTheWayDown(event: KeyboardEvent): void {
  if (event.key !== 'Escape' || !document.querySelector('.cdk-overlay-pane:not(:empty)')) return;
  if (isKitOnTop()) {
    // The kit listens further in and has had the key when it comes back here; Ionic listens further out.
    document.documentElement.addEventListener('keydown', e => e.stopPropagation(), { once: true });
  } else {
    event.stopImmediatePropagation();
    const overlay = topOverlay();
    if (overlay?.backdropDismiss) void overlay.dismiss(undefined, 'backdrop');
  }
}
