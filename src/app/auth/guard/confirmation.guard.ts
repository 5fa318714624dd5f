import { Injectable } from '@angular/core';
import type { ActivatedRouteSnapshot, CanDeactivate, GuardResult, MaybeAsync, RouterStateSnapshot } from '@angular/router';
import { routingURL } from '@app/services/routing-navigation.modal';

export interface Leavable {
  /** Whether the page may be left, after asking the user if there is something to lose. */
  canDeactivate?(): MaybeAsync<GuardResult>;
}

/** Lets a page ask for confirmation before the user leaves it. */
@Injectable({ providedIn: 'root' })
export class ConfirmationGuard implements CanDeactivate<Leavable | null> {
  canDeactivate(
    page: Leavable | null,
    _route?: ActivatedRouteSnapshot,
    _here?: RouterStateSnapshot,
    next?: RouterStateSnapshot,
  ): MaybeAsync<GuardResult> {
    // A user whose session has ended can't stay on the page.
    const isSessionOver = next?.url === `/${routingURL.LandingPagePage}`;
    return isSessionOver || !page?.canDeactivate || page.canDeactivate();
  }
}
