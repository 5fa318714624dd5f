import { isOver, shortDay } from '@app/core/dates';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';

export interface Standing {
  tone: Tone;
  text: string;
}

/** Nobody has accepted, rejected or withdrawn it. A state that is new here may mean anything, so nothing can be done with it. */
export const isOpen = ({ status }: Pick<SalesDocumentRecord, 'status'>): boolean => !status || status === 'Open';

/**
 * How a proposal, an enquiry or a quotation stands, and whose turn it is. `isOwner`: the reader owns what it is about;
 * `buys`: the owner wants to buy; `isGone`: the owner has deleted it.
 */
export function standingOf(answer: SalesDocumentRecord, isOwner: boolean, buys: boolean, isGone = false): Standing {
  const { status, document_type_name, acceptance_withdrawn, proposal_valid_date, enquiry_valid_date } = answer;
  const isBuyer = isOwner === buys;
  if (isGone && status !== 'Ordered') return { tone: 'off', text: translate('requirement-is-gone') };
  if (status === 'Accepted') {
    return { tone: isBuyer ? 'wait' : 'good', text: translate(isBuyer ? 'accepted-order-now' : 'accepted-buyer-orders') };
  }
  if (acceptance_withdrawn) return { tone: 'off', text: translate(isBuyer ? 'you-took-acceptance-back' : 'buyer-took-acceptance-back') };
  if (status && ['Ordered', 'Rejected', 'Cancelled'].includes(status))
    return { tone: toneOf(status), text: translate(`answer-${status.toLowerCase()}`) };
  if (status && !isOpen(answer)) return { tone: 'off', text: translate(status) };
  const until = proposal_valid_date ?? enquiry_valid_date;
  if (isOver(until)) return { tone: 'off', text: translate('was-valid-until', { date: shortDay(until) }) };
  const isOwnersTurn = buys || document_type_name === 'SN-Inquiry';
  if (isOwnersTurn === isOwner) return { tone: 'wait', text: translate('your-turn') };
  return { tone: 'info', text: translate(isBuyer ? 'waiting-for-seller' : 'waiting-for-buyer') };
}
