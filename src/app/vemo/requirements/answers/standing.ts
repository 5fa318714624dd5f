import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { Tone } from '@app/ui/status.component';

export interface Standing {
  tone: Tone;
  text: string;
}

const DECIDED: Record<string, Tone> = { Accepted: 'good', Ordered: 'good', Rejected: 'bad', Cancelled: 'off' };

/** Nobody has accepted, rejected or withdrawn it. */
export const isOpen = ({ status }: SalesDocumentRecord): boolean => !status || !(status in DECIDED);

/**
 * How a proposal, an enquiry or a quotation stands, and whose turn it is. `isOwner`: the reader owns what it is about;
 * `buys`: the owner wants to buy.
 */
export function standingOf(answer: SalesDocumentRecord, isOwner: boolean, buys: boolean): Standing {
  const { status, document_type_name } = answer;
  if (status === 'Accepted') {
    const isBuyer = isOwner === buys;
    return { tone: isBuyer ? 'wait' : 'good', text: translate(isBuyer ? 'accepted-order-now' : 'accepted-buyer-orders') };
  }
  if (status && !isOpen(answer)) return { tone: DECIDED[status], text: translate(`answer-${status.toLowerCase()}`) };
  const isOwnersTurn = buys || document_type_name === 'SN-Inquiry';
  if (isOwnersTurn === isOwner) return { tone: 'wait', text: translate('your-turn') };
  return { tone: 'info', text: translate(isOwner === buys ? 'waiting-for-seller' : 'waiting-for-buyer') };
}
