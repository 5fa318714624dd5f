import type { ChatMessageRecord } from '@app/records/chat';
import { mergeMessages } from './conversation';

const message = (status: ChatMessageRecord['status'], text = '') =>
  ({ _id: '1', created_at: '2026-12-24T10:00:00Z', status, text }) as ChatMessageRecord;

it('a read message stays read, whichever version of it arrives last', () => {
  expect(mergeMessages([message('Read')], [message('Sent', 'mended')])).toMatchObject([{ status: 'Read', text: 'mended' }]);
  expect(mergeMessages([message('Sent')], [message('Read')])).toMatchObject([{ status: 'Read' }]);
});
