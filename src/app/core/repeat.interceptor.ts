import type { HttpInterceptorFn, HttpRequest } from '@angular/common/http';
import { fromEvent, race, retry, tap, throwError, timeout, timer } from 'rxjs';
import { SHORT_GAP } from '@app/device/network';
import { isPlatform } from './back-end';
import { SILENCE } from './patience';
import { isDropped } from './server-message';
import { uuid } from './uuid';

/** Money and new orders never go out again by themselves: their pages find out first what became of them. */
const NEVER_AGAIN = new RegExp(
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

/** What only asks, though as a POST. Whatever isn't named here counts as a change, and is done once. */
const QUESTION = new RegExp(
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

/** Half of what a page waits, so that there is time for both tries. */
const ONE_TRY = SILENCE / 2 - 1000;
/** Files take long, and aren't cut off. */
const FILES = 3_600_000;

/** The ids of what nobody has answered: whoever taps again soon sends the same thing, not a second one. */
const unheard = new Map<string, string>();
const SOON = 600_000;

/** A file is known by its name, size and time: what is in it would take long to read. */
function contentOf(request: HttpRequest<unknown>) {
  if (!(request.body instanceof FormData)) return request.serializeBody();
  const parts = [...request.body].map(([, part]) => (part instanceof File ? [part.name, part.size, part.lastModified] : part));
  return JSON.stringify(parts);
}

/** A moment, or until the phone is online again. */
const pause = () => (navigator.onLine ? timer(1000) : race(fromEvent(window, 'online'), timer(SHORT_GAP)));

/**
 * Gives each request that changes something an id, by which the platform does it only once, and sends it once more when the
 * line drops. Pages needn't find out what became of a lost answer.
 */
export const repeatInterceptor: HttpInterceptorFn = (request, next) => {
  if (request.method === 'GET' || !isPlatform(request.url)) return next(request);
  // With an id a question would get its first answer again, which may be old.
  const send = (id: string) => next(QUESTION.test(request.url) ? request : request.clone({ setHeaders: { 'idempotency-key': id } }));
  if (NEVER_AGAIN.test(request.url)) return send(uuid());

  const hasFiles = request.body instanceof FormData;
  const what = [request.method, request.urlWithParams, contentOf(request)].join(' ');
  const id = unheard.get(what) ?? uuid();
  const lost = (failure: unknown) => {
    if (!isDropped(failure)) return throwError(() => failure);
    unheard.set(what, id);
    setTimeout(() => unheard.delete(what), SOON);
    return pause();
  };
  return send(id).pipe(
    timeout({ each: hasFiles ? FILES : ONE_TRY }),
    retry({ count: 1, delay: lost }),
    tap({
      complete: () => unheard.delete(what),
      error: (failure: unknown) => void (isDropped(failure) || unheard.delete(what)),
    }),
  );
};
