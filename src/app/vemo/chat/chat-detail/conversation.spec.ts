import type { ChatMessageRecord } from '@app/records/chat';
import { merged } from './conversation';

const message = (status: ChatMessageRecord['status'], text = '') =>
  ({ _id: '1', created_at: '2026-12-24T10:00:00Z', status, text }) as ChatMessageRecord;

it('a message that was read stays so, whichever of two answers about it comes last', () => {
  expect(merged([message('Read')], [message('Sent', 'mended')])).toMatchObject([{ status: 'Read', text: 'mended' }]);
  expect(merged([message('Sent')], [message('Read')])).toMatchObject([{ status: 'Read' }]);
});
