import { Injectable } from '@angular/core';
import type { CanDeactivate, GuardResult, MaybeAsync } from '@angular/router';

export interface Leavable {
  /** Whether the page may be left, after asking the user if there is something to lose. */
  canDeactivate?(): MaybeAsync<GuardResult>;
}

/** Asks a page before it is left. */
@Injectable({ providedIn: 'root' })
export class ConfirmationGuard implements CanDeactivate<Leavable | null> {
  canDeactivate(page: Leavable | null): MaybeAsync<GuardResult> {
    return page?.canDeactivate ? page.canDeactivate() : true;
  }
}
