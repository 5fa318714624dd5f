import type { ProfileRef } from './people';

/** A file in a message. */
export interface ChatMedia {
  type: string;
  media_id: { location: string; local_file_name?: string };
  file_name?: string;
}

export interface ChatRoomRecord {
  _id: string;
  /** The other business. */
  room_name: string;
  /** The other organisation; in "get-room-data" the one that receives the news. */
  room_reciptant_id: string;
  room_reciptant_profile_id?: string;
  org_detail?: Pick<ProfileRef, 'media'>;
  profile_status?: string;
  last_seen?: string;
  last_message?: string;
  last_message_type?: ChatMessageType;
  updated_at?: string;
  unread?: number;
}

export type ChatMessageType = 'Text' | 'Image' | 'Audio' | 'Document';

export interface ChatMessageRecord {
  /** Absent until the server has stored the message. */
  _id?: string;
  room_id: string;
  /** The sender's own number for a message that is still on its way. */
  temp_id?: number;
  type: ChatMessageType;
  text?: string;
  rich_text?: string;
  document?: { media: ChatMedia[]; caption?: string };
  sender_id: { _id: string };
  message_type?: 'organization';
  status: 'New' | 'Sent' | 'Delivered' | 'Read';
  created_at: string;
  event?: string;
}

/** A file as the page that sends it holds it. */
export interface ChatUpload {
  media_id: string;
  mediaURL: string;
  type: string;
  name?: string;
}

/** What the app tells the chat server. */
export interface ChatRequests {
  'enter-room': { room_id: string };
  'add-message':
    | { room_id: string; type: 'Text'; text: string; temp_id: number }
    | {
        room_id: string;
        type: Exclude<ChatMessageType, 'Text'>;
        temp_id: number;
        doc_data: ChatMedia[];
        document: { media: ChatUpload[]; caption?: string };
      };
}

/** What the chat server tells the app. */
export interface ChatNews {
  /** The connection stands, for the first time or again: a room must be entered anew. */
  connect: void;
  'message-created': { data: ChatMessageRecord; sender_id: string; temp_id: number; media?: ChatMedia[] };
  'get-message-data': { data: ChatMessageRecord };
  'delete-message': { message_id: string };
  'message-delivered': { profile_status?: string };
  'user-status': { profile_status?: string; last_seen?: string };
  'live-users': unknown;
  'get-room-data': { room_info: ChatRoomRecord };
}
