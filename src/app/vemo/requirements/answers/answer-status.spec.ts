import type { SalesDocumentRecord } from '@app/records/market';
import { isOpen, answerStatus } from './answer-status';

describe('the status of an answer', () => {
  const answer = (status?: string): SalesDocumentRecord => ({ _id: 'a1', document_type_name: 'SN-Estimation', status });

  it('shows an unknown status as it is, and doesn’t count it as open', () => {
    expect(isOpen(answer('UNDER_REVIEW'))).toBe(false);
    for (const isOwner of [true, false])
      expect(answerStatus(answer('UNDER_REVIEW'), isOwner, true)).toEqual({ tone: 'off', text: 'Under review' });
    for (const status of [undefined, 'Open']) expect(isOpen(answer(status))).toBe(true);
  });
});
