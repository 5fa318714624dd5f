import type { ProfileRef } from './people';

/** A file in a message. */
export interface ChatMedia {
  type: string;
  media_id: { location: string; local_file_name?: string };
  /** Which of the two a document has depends on the service. */
  file_name?: string;
  name?: string;
}

export interface ChatRoomRecord {
  _id: string;
  /** The name of the other business. */
  room_name: string;
  /** The id of the other organisation. In "get-room-data" it is the organisation that receives the event. */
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
  /** The id that the sender gave the message before the server stored it. */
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

/** A file of a message that is about to be sent. */
export interface ChatUpload {
  media_id: string;
  mediaURL: string;
  type: string;
  name?: string;
}

/** The events that the app sends to the chat server. */
export interface ChatClientEvents {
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

/** The events that the chat server sends to the app. */
export interface ChatServerEvents {
  /** Connected, for the first time or again: the open room must be entered again. */
  connect: void;
  'message-created': { data: ChatMessageRecord; sender_id: string; temp_id: number; media?: ChatMedia[] };
  'get-message-data': { data: ChatMessageRecord };
  'delete-message': { message_id: string };
  'message-delivered': { profile_status?: string };
  'user-status': { profile_status?: string; last_seen?: string };
  'live-users': unknown;
  'get-room-data': { room_info: ChatRoomRecord };
}
