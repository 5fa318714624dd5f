import type { ChatMessageRecord, ChatMessageType } from '@app/records/chat';
import { type Row, table } from '../world';

export interface MessageRow extends Row {
  room: string;
  organization: string;
  temp_id?: number;
  type: ChatMessageType;
  text?: string;
  document?: ChatMessageRecord['document'];
  status: 'Sent' | 'Delivered' | 'Read';
  created_at: string;
  /** Users who have deleted this message for themselves. */
  hidden_for: string[];
}

export const messages = table<MessageRow>('message', 67);

export const viewMessage = ({ room, organization, hidden_for: _, ...message }: MessageRow): ChatMessageRecord => ({
  ...message,
  room_id: room,
  sender_id: { _id: organization },
  message_type: 'organization',
});
