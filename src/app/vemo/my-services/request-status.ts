import type { ServiceRequestRecord } from '@app/records/services';
import type { Tone } from '@app/ui/status.component';

interface StatusDisplay {
  text: string;
  tone: Tone;
  /** The colour of the dot beside the text. */
  color: string;
}

const REQUEST_STATUSES: Record<string, StatusDisplay> = {
  Open: { text: 'waiting-for-quotes', tone: 'off', color: '#6e6e6e' },
  'In Progress': { text: 'we-are-looking-into-it', tone: 'wait', color: '#e7c041' },
  'Awaiting Response': { text: 'choose-a-quote', tone: 'info', color: '#4a6ce3' },
  Shortlisted: { text: 'shortlisted', tone: 'wait', color: '#ec9613' },
  Booked: { text: 'booked', tone: 'good', color: '#5caa45' },
  'Closed Successfully': { text: 'done', tone: 'good', color: '#5caa45' },
  Expired: { text: 'expired', tone: 'bad', color: '#fa5663' },
};
const QUOTE_STATUSES: Record<string, StatusDisplay> = {
  Won: { text: 'booked', tone: 'good', color: '#5caa45' },
  Lost: { text: 'not-chosen', tone: 'bad', color: '#fa5663' },
  Expired: { text: 'expired', tone: 'wait', color: '#eaaf00' },
};

type RequestState = Pick<ServiceRequestRecord, 'request_status' | 'source_id' | 'is_payment_pending'>;

/** The text and colour of a request's status. An unknown status is shown as the server names it. */
export function requestStatus({ request_status, source_id, is_payment_pending }: RequestState): StatusDisplay {
  if (is_payment_pending) return { text: 'advance-being-confirmed', tone: 'info', color: '#4a6ce3' };
  const display = REQUEST_STATUSES[request_status] ?? { text: request_status, tone: 'off', color: '#6e6e6e' };
  // Business verifications get no quotes: the platform does them itself.
  const isOwnWork = source_id.navigation === 'business_verification' && request_status === 'Open';
  return isOwnWork ? { ...display, text: 'we-have-your-request' } : display;
}
/** The same for a quote. Undefined while the quote can be accepted, which needs no status. */
export const quoteStatus = (status: string): StatusDisplay | undefined => QUOTE_STATUSES[status];

export const canAccept = (request: RequestState | undefined, bidStatus: string | undefined): boolean =>
  request?.request_status === 'Awaiting Response' && !request.is_payment_pending && bidStatus !== 'Expired';
