import { ErrorHandler, Injectable } from '@angular/core';

/** The window event for an uncaught error. */
export const UNCAUGHT_ERROR = 'app-broken';

/** Announces uncaught errors. A page that will never finish loading then says so, and doesn't blame the connection. */
@Injectable()
export class AnnouncingErrorHandler extends ErrorHandler {
  override handleError(error: unknown): void {
    super.handleError(error);
    dispatchEvent(new Event(UNCAUGHT_ERROR));
  }
}
