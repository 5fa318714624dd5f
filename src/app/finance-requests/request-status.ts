import type { Tone } from '@app/ui/status.component';

export const toneOfRequest = (status: string): Tone => (status === 'Approved' ? 'good' : status === 'Rejected' ? 'bad' : 'wait');
