import { visited } from './visited';

/** Alerts and the like have all that is used here of a modal. */
type IonicOverlay = HTMLIonModalElement;

const KINDS = ['ion-modal', 'ion-popover', 'ion-alert', 'ion-action-sheet', 'ion-loading'];
const OPEN = KINDS.map(kind => `ion-app > ${kind}:not(.overlay-hidden)`).join();

const zIndex = (element: HTMLElement): number => Number(element.style.zIndex) || 0;

/** What Ionic has laid over the page, the last opened first. */
export const openOverlays = (): IonicOverlay[] => [...document.querySelectorAll<IonicOverlay>(OPEN)].sort((a, b) => zIndex(b) - zIndex(a));

export const topOverlay = (): IonicOverlay | undefined => openOverlays()[0];

/** Whether this is what the user has before them, a page or something over it. */
export const isOnTop = (element: Element): boolean =>
  !element.closest('.ion-page-hidden') && (topOverlay() ?? null) === element.closest('ion-modal');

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
  const isCovered = () => !!topOverlay() || isOpening() || !!document.querySelector(TOUR);
  const pages = visited();
  if (!pages) return comeForward(isCovered);
  pages.addEventListener('navigate', event => {
    const { navigationType, userInitiated, cancelable, destination } = event as Leaving;
    const isBack = navigationType === 'traverse' && destination.index < pages.currentEntry.index;
    if (!isBack || !userInitiated || !isCovered()) return;
    if (!cancelable) return closeAll();
    event.preventDefault();
    document.dispatchEvent(new Event('backbutton'));
  });
}

/** Older browsers tell of it only once they have gone back, so they come forward again before the page beneath changes. */
function comeForward(isCovered: () => boolean): void {
  let isComing = false;
  const listen = (event: PopStateEvent) => {
    if (!isComing && !isCovered()) return;
    event.stopImmediatePropagation();
    isComing = !isComing;
    if (!isComing) return;
    history.forward();
    document.dispatchEvent(new Event('backbutton'));
  };
  window.addEventListener('popstate', listen, { capture: true });
}
