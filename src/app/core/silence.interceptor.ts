import { HttpErrorResponse, type HttpInterceptorFn } from '@angular/common/http';
import { throwError, timeout } from 'rxjs';
import { SILENCE } from './patience';

/**
 * A page that reads something gets an answer or a failure, never nothing: without an answer the read fails like one
 * that lost its connection. Files may take as long as they need, and whoever sends something waits with a `Patience`.
 */
export const silenceInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.method !== 'GET' || request.responseType !== 'json') return next(request);
  const lost = () => new HttpErrorResponse({ status: 0, url: request.url });
  return next(request).pipe(timeout({ each: SILENCE, with: () => throwError(lost) }));
};
