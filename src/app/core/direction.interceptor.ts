import { type HttpInterceptorFn, HttpResponse } from '@angular/common/http';
import { map } from 'rxjs';

/** Unicode characters that force the direction of all text after them. No language needs them. */
const OVERRIDES = /[\u202D\u202E]/g;

/** Removes direction overrides from a text, or from all texts of a record, which is changed in place. */
export function removeDirectionOverrides<T>(value: T): T {
  if (typeof value === 'string') return value.replace(OVERRIDES, '') as T;
  if (!value || typeof value !== 'object') return value;
  const members = value as Record<string, unknown>;
  for (const name of Object.keys(members)) {
    const own = members[name];
    const shown = removeDirectionOverrides(own);
    if (shown !== own) members[name] = shown;
  }
  return value;
}

/**
 * Removes direction overrides from JSON responses. One in the name of another business would mirror the amounts and dates
 * after that name: "21 Dec" as "ceD 12".
 */
export const directionInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.responseType !== 'json') return next(request);
  return next(request).pipe(
    map(event => (event instanceof HttpResponse ? event.clone({ body: removeDirectionOverrides(event.body) }) : event)),
  );
};
