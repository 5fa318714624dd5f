import { ErrorHandler, Injectable } from '@angular/core';

/** The window event for an uncaught error. */
export const UNCAUGHT_ERROR = 'app-broken';

/** Announces uncaught errors, because a skeleton on the page may then wait for ever and must not blame the connection. */
@Injectable()
export class AnnouncingErrorHandler extends ErrorHandler {
  override handleError(error: unknown): void {
    super.handleError(error);
    dispatchEvent(new Event(UNCAUGHT_ERROR));
  }
}
