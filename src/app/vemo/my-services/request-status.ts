import type { ServiceRequestRecord } from '@app/records/services';
import type { Tone } from '@app/ui/status.component';

interface Look {
  text: string;
  tone: Tone;
  /** The colour that the status has for good. */
  mark: string;
}

const REQUESTS: Record<string, Look> = {
  Open: { text: 'waiting-for-quotes', tone: 'off', mark: '#6e6e6e' },
  'In Progress': { text: 'we-are-looking-into-it', tone: 'wait', mark: '#e7c041' },
  'Awaiting Response': { text: 'choose-a-quote', tone: 'info', mark: '#4a6ce3' },
  Shortlisted: { text: 'shortlisted', tone: 'wait', mark: '#ec9613' },
  Booked: { text: 'booked', tone: 'good', mark: '#5caa45' },
  'Closed Successfully': { text: 'done', tone: 'good', mark: '#5caa45' },
  Expired: { text: 'expired', tone: 'bad', mark: '#fa5663' },
};
const BIDS: Record<string, Look> = {
  Won: { text: 'booked', tone: 'good', mark: '#5caa45' },
  Lost: { text: 'not-chosen', tone: 'bad', mark: '#fa5663' },
  Expired: { text: 'expired', tone: 'wait', mark: '#eaaf00' },
};

type Stand = Pick<ServiceRequestRecord, 'request_status' | 'source_id' | 'is_payment_pending'>;

/** How a request stands; what is new here shows as it comes. */
export function requestLook({ request_status, source_id, is_payment_pending }: Stand): Look {
  if (is_payment_pending) return { text: 'advance-being-confirmed', tone: 'info', mark: '#4a6ce3' };
  const look = REQUESTS[request_status] ?? { text: request_status, tone: 'off', mark: '#6e6e6e' };
  // Nobody quotes for it.
  const isOwnWork = source_id.navigation === 'business_verification' && request_status === 'Open';
  return isOwnWork ? { ...look, text: 'we-have-your-request' } : look;
}
/** The same for a quote. As long as it can be accepted there is nothing to say. */
export const bidLook = (status: string): Look | undefined => BIDS[status];

/** Whether a quote can still be accepted. */
export const canAccept = (request: Stand | undefined, bidStatus: string | undefined): boolean =>
  request?.request_status === 'Awaiting Response' && !request.is_payment_pending && bidStatus !== 'Expired';
