import { HttpErrorResponse, type HttpInterceptorFn, type HttpRequest } from '@angular/common/http';
import { throwError, timeout } from 'rxjs';
import { sendTimeout } from './pending-request';

/** The approximate size of a request's body, with all files of a form. */
function sizeOf(body: ReturnType<HttpRequest<unknown>['serializeBody']>): number {
  const size = (part: unknown) => (part instanceof Blob ? part.size : String(part ?? '').length);
  return body instanceof FormData ? [...body.values()].reduce((sum, part) => sum + size(part), 0) : size(body);
}

/**
 * Makes a request without a response fail after a timeout, like a lost connection. The timeout grows with the size of the
 * request's body. File downloads have none.
 */
export const timeoutInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.responseType !== 'json') return next(request);
  const lost = () => new HttpErrorResponse({ status: 0, url: request.url });
  return next(request).pipe(timeout({ each: sendTimeout([{ size: sizeOf(request.serializeBody()) }]), with: () => throwError(lost) }));
};
