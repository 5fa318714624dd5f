import { navigationApi } from './navigation-api';

/** Alerts and the other overlays have all members of a modal that are used here. */
type IonicOverlay = HTMLIonModalElement;

const KINDS = ['ion-modal', 'ion-popover', 'ion-alert', 'ion-action-sheet', 'ion-loading'];
const OPEN = KINDS.map(kind => `ion-app > ${kind}:not(.overlay-hidden)`).join();

const zIndex = (element: HTMLElement): number => Number(element.style.zIndex) || 0;

/** All open Ionic overlays, the last opened first. */
export const openOverlays = (): IonicOverlay[] => [...document.querySelectorAll<IonicOverlay>(OPEN)].sort((a, b) => zIndex(b) - zIndex(a));

export const topOverlay = (): IonicOverlay | undefined => openOverlays()[0];

/** Whether an element is in the page or modal on top. */
export const isOnTop = (element: Element): boolean =>
  !element.closest('.ion-page-hidden') && (topOverlay() ?? null) === element.closest('ion-modal');

interface NavigateEvent extends Event {
  navigationType: string;
  /** Triggered by the browser's own button or gesture, not by the app. */
  userInitiated: boolean;
  destination: { index: number };
}

/** The tour for new users. */
const TOUR = '.driver-popover';

/**
 * Makes the browser's Back close the top overlay, even one that is just opening, and not leave the page, as the phone's back button does.
 * If the user presses Back again without a tap in between, no browser lets the app prevent it: the page closes, with everything over it.
 */
export function closeTopOnBack(isOpening: () => boolean, closeAll: () => void): void {
  const isCovered = () => !!topOverlay() || isOpening() || !!document.querySelector(TOUR);
  const pages = navigationApi();
  if (!pages) return undoBack(isCovered);
  pages.addEventListener('navigate', event => {
    const { navigationType, userInitiated, cancelable, destination } = event as NavigateEvent;
    const isBack = navigationType === 'traverse' && destination.index < pages.currentEntry.index;
    if (!isBack || !userInitiated || !isCovered()) return;
    if (!cancelable) return closeAll();
    event.preventDefault();
    document.dispatchEvent(new Event('backbutton'));
  });
}

/** Older browsers report Back only after they have gone back, so this goes forward again before the page below changes. */
function undoBack(isCovered: () => boolean): void {
  let isUndoing = false;
  const listen = (event: PopStateEvent) => {
    if (!isUndoing && !isCovered()) return;
    event.stopImmediatePropagation();
    isUndoing = !isUndoing;
    // This event comes from going forward again.
    if (!isUndoing) return;
    history.forward();
    document.dispatchEvent(new Event('backbutton'));
  };
  window.addEventListener('popstate', listen, { capture: true });
}
