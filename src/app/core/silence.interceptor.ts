import { HttpErrorResponse, type HttpInterceptorFn, type HttpRequest } from '@angular/common/http';
import { throwError, timeout } from 'rxjs';
import { sendingTime } from './patience';

/** A form's parts, or the text that it becomes. */
function sizeOf(body: ReturnType<HttpRequest<unknown>['serializeBody']>): number {
  const size = (part: unknown) => (part instanceof Blob ? part.size : String(part ?? '').length);
  return body instanceof FormData ? [...body.values()].reduce((sum, part) => sum + size(part), 0) : size(body);
}

/**
 * Whoever reads or sends something gets an answer or a failure, never nothing: without an answer the request fails like one
 * that lost its connection. Sending may take longer, by its size; files that are loaded may take as long as they need.
 */
export const silenceInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.responseType !== 'json') return next(request);
  const lost = () => new HttpErrorResponse({ status: 0, url: request.url });
  return next(request).pipe(timeout({ each: sendingTime([{ size: sizeOf(request.serializeBody()) }]), with: () => throwError(lost) }));
};
