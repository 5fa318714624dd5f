import { type HttpInterceptorFn, HttpResponse } from '@angular/common/http';
import { first, interval, type Observable, tap } from 'rxjs';

/** How long the newest answer took, in milliseconds: so slow is the line. */
let newest = Infinity;
/** A page asks a few things one after another. */
const ANSWERS = 4;

export const paceInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.method !== 'GET') return next(request);
  const began = Date.now();
  return next(request).pipe(tap(event => event instanceof HttpResponse && (newest = Date.now() - began)));
};

/** Tells once what hasn't come yet can be taken for silent: after so many milliseconds, and later where the line is slow. */
export function silent(patience: number): Observable<unknown> {
  const began = Date.now();
  return interval(500).pipe(first(() => Date.now() - began >= Math.max(patience, ANSWERS * newest)));
}
