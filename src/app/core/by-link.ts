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
