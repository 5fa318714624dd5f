import { type HttpInterceptorFn, HttpResponse } from '@angular/common/http';
import { first, interval, type Observable, tap } from 'rxjs';

/** How long the slowest of the latest answers took, in milliseconds: so slow is the line. Each newer one makes it count for less. */
let slowest: number | undefined;
/** A page asks a few things one after another. */
const ANSWERS = 4;

export const paceInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.method !== 'GET') return next(request);
  const began = Date.now();
  const hear = () => (slowest = Math.max(Date.now() - began, 0.95 * (slowest ?? 0)));
  return next(request).pipe(tap(event => event instanceof HttpResponse && hear()));
};

/** Emits once a missing answer counts as silence: after so many milliseconds, later on a slow line. */
export function silent(patience: number): Observable<unknown> {
  const began = Date.now();
  return interval(500).pipe(first(() => Date.now() - began >= Math.max(patience, ANSWERS * (slowest ?? Infinity))));
}
