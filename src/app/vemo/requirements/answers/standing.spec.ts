import type { SalesDocumentRecord } from '@app/records/market';
import { isOpen, standingOf } from './standing';

describe('how an answer stands', () => {
  const answer = (status?: string): SalesDocumentRecord => ({ _id: 'a1', document_type_name: 'SN-Estimation', status });

  it('reads as itself when its state is new here, and leaves nothing to decide', () => {
    expect(isOpen(answer('UNDER_REVIEW'))).toBe(false);
    for (const isOwner of [true, false])
      expect(standingOf(answer('UNDER_REVIEW'), isOwner, true)).toEqual({ tone: 'off', text: 'Under review' });
    for (const status of [undefined, 'Open']) expect(isOpen(answer(status))).toBe(true);
  });
});
