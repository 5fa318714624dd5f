import { translate } from '@app/core/words';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';

/** The tone and text of a request's status. An unknown status shows as the lender wrote it. */
export function financeRequestStatus(status: string | null | undefined): { tone: Tone; text: string } {
  const isKnown = ['Requested', 'Approved', 'Rejected'].includes(status ?? '');
  return { tone: toneOf(status), text: translate(isKnown ? `finance-${status}` : (status ?? '')) };
}
