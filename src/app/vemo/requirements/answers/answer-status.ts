import { isDayPast, shortDay } from '@app/core/dates';
import { translate } from '@app/core/words';
import type { SalesDocumentRecord } from '@app/records/market';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';

export interface AnswerStatus {
  tone: Tone;
  text: string;
}

/** Not accepted, rejected or withdrawn yet. A status that the app doesn't know may mean anything, so it doesn't count as open. */
export const isOpen = ({ status }: Pick<SalesDocumentRecord, 'status'>): boolean => !status || status === 'Open';

/**
 * The status of a proposal, an enquiry or a quotation, and whose turn it is. `isOwner`: the user owns the requirement; `isDemand`: the owner
 * wants to buy; `isDeleted`: the owner has deleted the requirement.
 */
export function answerStatus(answer: SalesDocumentRecord, isOwner: boolean, isDemand: boolean, isDeleted = false): AnswerStatus {
  const { status, document_type_name, acceptance_withdrawn, proposal_valid_date, enquiry_valid_date } = answer;
  const isBuyer = isOwner === isDemand;
  if (isDeleted && status !== 'Ordered') return { tone: 'off', text: translate('requirement-is-gone') };
  if (status === 'Accepted') {
    return { tone: isBuyer ? 'wait' : 'good', text: translate(isBuyer ? 'accepted-order-now' : 'accepted-buyer-orders') };
  }
  if (acceptance_withdrawn) return { tone: 'off', text: translate(isBuyer ? 'you-took-acceptance-back' : 'buyer-took-acceptance-back') };
  if (status && ['Ordered', 'Rejected', 'Cancelled'].includes(status))
    return { tone: toneOf(status), text: translate(`answer-${status.toLowerCase()}`) };
  if (status && !isOpen(answer)) return { tone: 'off', text: translate(status) };
  const until = proposal_valid_date ?? enquiry_valid_date;
  if (isDayPast(until)) return { tone: 'off', text: translate('was-valid-until', { date: shortDay(until) }) };
  const isOwnersTurn = isDemand || document_type_name === 'SN-Inquiry';
  if (isOwnersTurn === isOwner) return { tone: 'wait', text: translate('your-turn') };
  return { tone: 'info', text: translate(isBuyer ? 'waiting-for-seller' : 'waiting-for-buyer') };
}
