import { translate } from '@app/core/words';
import type { MadePayment } from '@app/records/orders';
import type { Tone } from '@app/ui/status.component';

/** How a payment stands, in the words of the user: what the gateway has taken counts as paid. */
export function paymentStanding(status: string): { tone: Tone; word: string } {
  if (status === 'COMPLETED' || status === 'Accepted') return { tone: 'good', word: 'paid' };
  if (status === 'Failed' || status === 'Rejected') return { tone: 'bad', word: 'not-paid' };
  return { tone: 'info', word: 'being-confirmed' };
}

/** Whom a payment went to. Of one that came to nothing only the name is said. */
export const payeeOfMade = ({ paymentStatus, paidToOrgName: name = '' }: MadePayment): string =>
  paymentStanding(paymentStatus).tone === 'bad' ? name : translate('You paid {name}', { name });
