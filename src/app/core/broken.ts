import { ErrorHandler, Injectable } from '@angular/core';

/** Told to the window when something failed that nobody has caught. */
export const BROKEN = 'app-broken';

/** What still waits then may wait for ever, and must not blame the connection. */
@Injectable()
export class BrokenParts extends ErrorHandler {
  override handleError(error: unknown): void {
    super.handleError(error);
    dispatchEvent(new Event(BROKEN));
  }
}
