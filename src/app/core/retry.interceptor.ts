import type { HttpInterceptorFn, HttpRequest } from '@angular/common/http';
import { fromEvent, race, retry, tap, throwError, timeout, timer } from 'rxjs';
import { OFFLINE_DELAY } from '@app/device/network';
import { isPlatformUrl } from './back-end';
import { REQUEST_TIMEOUT } from './pending-request';
import { isDropped } from './server-message';
import { uuid } from './uuid';

/** Payments, and whatever else obliges the user to pay. These requests are never retried automatically. */
const NEVER_RETRIED = new RegExp(
  `/(${[
    'order',
    'payment-made',
    'payment-received',
    'finance-requests',
    'quotation-bookings/[^/]+',
    'booking-payments/[^/]+',
    'repayments/action/initiate',
    'run/(vemo-create-order|vemo-tf-create-loan-request|zoltra-one-contract-accept|tf-loan-repayment)',
    'run/(wallet-withdrawal|upi-collect-request|record-offline-payment|(bulk|bank|vemo-bank)-transfer)',
  ].join('|')})$`,
);

/** POST requests that only read data. All others count as changes, which the server must carry out only once. */
const READ_ONLY_POSTS = new RegExp(
  `/(${[
    'sn-(items|org-profile|post|requirements)/feed',
    'payment-requests/(list|details)',
    'bank-accounts/history',
    'consents/status',
    'ky[bc]/statuses',
    'existing-organizations|loanStatusAndCount|unread-count',
    'get-(notification-list|product-posts)',
    'get-(loan|all-loans|multi-loc-loan-details-v2|loan-and-contract-details-by-contractId-v2)',
    '(recollect-get-loan-details-by-id|get-loan-details-by-id-v2|lsp-user-lender-mandate-get-v2)',
    'contract-transaction-history|loan-repayment-account|loan-summary|upi-collect-status',
    'zoltra-one-(loan-repayment-details|fetch-transaction-details-v2)',
    'fetch-(documents-to-recollect|pg-details)|pg-products-fetch-apply',
    'lender-document-recollection-tasks|search-loan-actions',
  ].join('|')})(\\?|$)`,
);

/** The timeout of one attempt: half of what a page waits, so that there is time for two. */
const ATTEMPT_TIMEOUT = REQUEST_TIMEOUT / 2 - 1000;
/** The timeout for files: an hour, so that a slow upload isn't cut off. */
const FILES_TIMEOUT = 3_600_000;

/** The idempotency keys of requests without a response. If the user soon repeats one, it has the same key and isn't carried out twice. */
const unansweredKeys = new Map<string, string>();
const KEY_LIFETIME = 600_000;

/** The content of a request, to recognise a repeated one. Files are compared by name, size and date, because reading them takes long. */
function contentOf(request: HttpRequest<unknown>) {
  if (!(request.body instanceof FormData)) return request.serializeBody();
  const parts = [...request.body].map(([, part]) => (part instanceof File ? [part.name, part.size, part.lastModified] : part));
  return JSON.stringify(parts);
}

/** The delay before the retry: a second, or until the phone is online again. */
const retryDelay = () => (navigator.onLine ? timer(1000) : race(fromEvent(window, 'online'), timer(OFFLINE_DELAY)));

/**
 * Adds an idempotency key to each request that changes something, so that the server carries it out only once. If the
 * connection drops, it retries the request once, except for those in `NEVER_RETRIED`.
 */
export const retryInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.method === 'GET' || !isPlatformUrl(request.url)) return next(request);
  // With an idempotency key the server would repeat its first response to a read request, which may be outdated.
  const send = (id: string) => next(READ_ONLY_POSTS.test(request.url) ? request : request.clone({ setHeaders: { 'idempotency-key': id } }));
  if (NEVER_RETRIED.test(request.url)) return send(uuid());

  const hasFiles = request.body instanceof FormData;
  const content = [request.method, request.urlWithParams, contentOf(request)].join(' ');
  const id = unansweredKeys.get(content) ?? uuid();
  const retryIfDropped = (failure: unknown) => {
    if (!isDropped(failure)) return throwError(() => failure);
    unansweredKeys.set(content, id);
    setTimeout(() => unansweredKeys.delete(content), KEY_LIFETIME);
    return retryDelay();
  };
  return send(id).pipe(
    timeout({ each: hasFiles ? FILES_TIMEOUT : ATTEMPT_TIMEOUT }),
    retry({ count: 1, delay: retryIfDropped }),
    tap({
      complete: () => unansweredKeys.delete(content),
      error: (failure: unknown) => void (isDropped(failure) || unansweredKeys.delete(content)),
    }),
  );
};
