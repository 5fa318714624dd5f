import { translate } from '@app/core/words';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';

/** How a request stands. A state that the app doesn't know reads as the lender wrote it. */
export function standingOfRequest(status: string | null | undefined): { tone: Tone; text: string } {
  const isKnown = ['Requested', 'Approved', 'Rejected'].includes(status ?? '');
  return { tone: toneOf(status), text: translate(isKnown ? `finance-${status}` : (status ?? '')) };
}
