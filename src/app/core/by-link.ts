import { inject } from '@angular/core';
import { Router } from '@angular/router';

/** For a page that was asked for before its user had logged in: `navigateForward(address, askedBefore)`. */
export const askedBefore = { state: { isAskedBefore: true } };

/**
 * Whether a link may have opened the page that is being made, also before its user had logged in. Anybody can write one, and what stands in
 * its address is no word of the app or of its user.
 */
export function isByLink(): boolean {
  const router = inject(Router);
  return !router.navigated || !!router.currentNavigation()?.extras.state?.['isAskedBefore'];
}

/** Once a page has taken what it was opened with. Else it stays in the browser's history, for whoever has the phone next. */
export const clearAddress = (): void => history.replaceState(history.state, '', location.pathname);
