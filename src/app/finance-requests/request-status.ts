import { translate } from '@app/core/words';
import type { Tone } from '@app/ui/status.component';

const STATES: Partial<Record<string, Tone>> = { Requested: 'wait', Approved: 'good', Rejected: 'bad' };

/** How a request stands. A state that the app doesn't know reads as the lender wrote it. */
export function standingOfRequest(status: string | null | undefined): { tone: Tone; text: string } {
  const tone = STATES[status ?? ''];
  return { tone: tone ?? 'info', text: translate(tone ? `finance-${status}` : (status ?? '')) };
}
