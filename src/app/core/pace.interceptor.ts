import { type HttpInterceptorFn, HttpResponse } from '@angular/common/http';
import { tap } from 'rxjs';

let newest = Infinity;
/** How long the newest answer took, in milliseconds: so slow is the line. */
export const pace = (): number => newest;

export const paceInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.method !== 'GET') return next(request);
  const began = Date.now();
  return next(request).pipe(tap(event => event instanceof HttpResponse && (newest = Date.now() - began)));
};
