import { sumText } from '@app/core/money';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { MadePayment } from '@app/records/orders';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';

const WORDS: Record<string, string> = {
  COMPLETED: 'paid',
  Accepted: 'paid',
  Failed: 'not-paid',
  Rejected: 'not-paid',
  Initiated: 'being-confirmed',
};
/** How a payment stands, in the words of the user: what the gateway has taken counts as paid. A new status reads as it is. */
export const paymentStanding = (status = ''): { tone: Tone; word: string } => ({ tone: toneOf(status), word: WORDS[status] ?? status });

/** "INR 1,00,000.00 is being confirmed" */
export const sentText = (amount: number, currency = 'INR'): string =>
  translate('part-being-confirmed', { amount: sumText({ amount, currency }) });

/** Whether the reader has got the money, and not paid it. */
export const isReceived = ({ paidToOrgId }: MadePayment): boolean => !!paidToOrgId && paidToOrgId === storage.record('organization')?._id;

/** Who paid whom, as far as the record says. What hasn't been paid names the other side only. */
export function partiesOf(payment: MadePayment): string {
  const name = isReceived(payment) ? payment.organization_name : payment.paidToOrgName;
  if (!name || paymentStanding(payment.paymentStatus).tone !== 'good') return name ?? '';
  return translate(isReceived(payment) ? 'name-paid-you' : 'You paid {name}', { name });
}
