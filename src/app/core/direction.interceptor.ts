import { type HttpInterceptorFn, HttpResponse } from '@angular/common/http';
import { map } from 'rxjs';

/** Signs that turn round whatever follows them, whatever its language. No language needs them. */
const OVERRIDES = /[\u202D\u202E]/g;

/** The same value without them. Only what has one is written anew. */
export function straight<T>(value: T): T {
  if (typeof value === 'string') return value.replace(OVERRIDES, '') as T;
  if (!value || typeof value !== 'object') return value;
  const members = value as Record<string, unknown>;
  for (const name of Object.keys(members)) {
    const own = members[name];
    const shown = straight(own);
    if (shown !== own) members[name] = shown;
  }
  return value;
}

/** A name that somebody else chose must not mirror the amounts and days that the app writes behind it: "21 Dec" as "ceD 12". */
export const directionInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.responseType !== 'json') return next(request);
  return next(request).pipe(map(event => (event instanceof HttpResponse ? event.clone({ body: straight(event.body) }) : event)));
};
