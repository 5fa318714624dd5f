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
/** The status of a payment as the user sees it: completed at the gateway counts as paid. An unknown status is shown as it is. */
export const paymentStatusOf = (status = ''): { tone: Tone; word: string } => ({ tone: toneOf(status), word: WORDS[status] ?? status });

/** "INR 1,00,000.00 is being confirmed" */
export const unconfirmedText = (amount: number, currency = 'INR'): string =>
  translate('part-being-confirmed', { amount: sumText({ amount, currency }) });

/** Whether the user's business received the payment rather than made it. */
export const isReceived = ({ paidToOrgId }: MadePayment): boolean => !!paidToOrgId && paidToOrgId === storage.record('organization')?._id;

/** Who paid whom, as far as the record says. An incomplete payment shows only the other side's name. */
export function partiesOf(payment: MadePayment): string {
  const name = isReceived(payment) ? payment.organization_name : payment.paidToOrgName;
  if (!name || paymentStatusOf(payment.paymentStatus).tone !== 'good') return name ?? '';
  return translate(isReceived(payment) ? 'name-paid-you' : 'You paid {name}', { name });
}
