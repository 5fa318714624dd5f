import { type HttpInterceptorFn, HttpResponse } from '@angular/common/http';
import { first, interval, type Observable, tap } from 'rxjs';

/** The longest recent response time in milliseconds, as a measure of the connection. It shrinks by 5% with each newer response. */
let slowest: number | undefined;
/** A page makes a few requests one after another, so it may take this many response times. */
const RESPONSES_PER_PAGE = 4;

export const responseTimeInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.method !== 'GET') return next(request);
  const began = Date.now();
  const measure = () => (slowest = Math.max(Date.now() - began, 0.95 * (slowest ?? 0)));
  return next(request).pipe(tap(event => event instanceof HttpResponse && measure()));
};

/**
 * Emits when a response is overdue: after `minTime` milliseconds, or later on a slow connection. It never emits before
 * the app has received any response.
 */
export function whenOverdue(minTime: number): Observable<unknown> {
  const began = Date.now();
  return interval(500).pipe(first(() => Date.now() - began >= Math.max(minTime, RESPONSES_PER_PAGE * (slowest ?? Infinity))));
}
