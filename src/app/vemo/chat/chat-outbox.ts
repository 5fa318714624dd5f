import { inject, Injectable } from '@angular/core';
import { firstValueFrom, Subject } from 'rxjs';
import { Draft } from '@app/core/draft';
import { Patience } from '@app/core/patience';
import { isDropped } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import type { ChatMessageRecord, ChatMessageType, ChatNews, ChatRequests, ChatUpload } from '@app/records/chat';
import type { ChatSocket } from '@app/services/chat-socket';
import { ChatService } from '@app/services/chat.service';
import { RequirementsService } from '@app/services/requirements.service';
import { WebService } from '@app/services/web.service';

type Request = ChatRequests['add-message'];

/** A message on its way. The server doesn't know it yet, or hasn't said so. */
export interface OutMessage extends ChatMessageRecord {
  temp_id: number;
  /** "waiting": for the network; "failed": the user can try again or take it back. */
  state: 'uploading' | 'sending' | 'waiting' | 'failed';
  /** What the server refused it for. */
  why?: string;
  /** What is sent; a file has to be uploaded first. */
  request?: Request;
  file?: File;
  /** When it last went out, and whether it did so twice without an answer. */
  tried?: number;
  isRepeated?: boolean;
  /** The record that the chat was opened from. */
  about?: { id: string; type: string };
}

interface Kept {
  /** What was typed and not sent, by room. */
  typed: Record<string, string>;
  out: OutMessage[];
}

/** No answer for so long means that none will come over this connection. */
const LOST = 15_000;
/** After so long the platform is asked again when the network swallowed the question. */
const AGAIN = 5000;
/** How many of the newest messages are looked through for one whose answer was lost. */
const LATEST = 30;

/**
 * Everything that the user has sent in his chats and the server hasn't confirmed. It outlives the page: a message waits
 * for the network, goes out once, and is never forgotten without a word.
 */
@Injectable({ providedIn: 'root' })
export class ChatOutbox {
  private readonly chats = inject(ChatService);
  private readonly requirements = inject(RequirementsService);
  private readonly web = inject(WebService);

  /** A message that the server has stored. */
  readonly stored = new Subject<ChatMessageRecord>();
  private all: OutMessage[] = [];
  private typed: Record<string, string> = {};
  private draft = new Draft<Kept>('ChatDetailPage');
  private socket?: ChatSocket;

  constructor() {
    addEventListener('online', () => this.socket?.isConnected && this.flush());
  }

  /** Listens to the connection of the business in use; for every page that shows chats, whenever it is entered. */
  attend(): void {
    if (this.socket === this.chats.socket) return;
    this.socket = this.chats.socket;
    this.draft = new Draft('ChatDetailPage');
    const { typed = {}, out = [] } = this.draft.read() ?? {};
    this.typed = { ...typed };
    // What is being uploaded isn't in the draft.
    const own = storage.record('organization')?._id;
    const files = this.all.filter(message => message.file && message.sender_id._id === own);
    const kept = out.map((message): OutMessage => ({ ...message, state: message.state === 'failed' ? 'failed' : 'waiting' }));
    this.all = [...kept, ...files];
    this.socket.on('message-created', news => this.confirmed(news));
    this.socket.on('connect', () => this.flush());
    if (this.socket.isConnected) this.flush();
  }

  of(room: string): OutMessage[] {
    return this.all.filter(message => message.room_id === room);
  }

  typedIn(room: string): string {
    return this.typed[room] ?? '';
  }
  type(room: string, text: string): void {
    if (text) this.typed[room] = text;
    else delete this.typed[room];
    this.keep();
  }

  sendText(room: string, text: string, about?: OutMessage['about']): void {
    const message = this.add(room, 'Text', about, { text, rich_text: text });
    message.request = { room_id: room, type: 'Text', text, temp_id: message.temp_id };
    this.transmit(message);
  }
  /** Files that the platform has already. */
  sendFiles(room: string, type: Exclude<ChatMessageType, 'Text'>, files: ChatUpload[], caption = '', about?: OutMessage['about']): void {
    this.transmit(this.attach(this.add(room, type, about), files, caption));
  }
  /** Uploads a file and sends it, also when the user has gone on meanwhile. */
  async sendFile(room: string, type: 'Audio' | 'Document', file: File, about?: OutMessage['about']): Promise<void> {
    await this.upload(this.addFile(room, type, file, about));
  }
  /** Shows a file as not sent, for the user to decide. */
  holdFile(room: string, type: 'Audio' | 'Document', file: File, about?: OutMessage['about']): void {
    this.addFile(room, type, file, about).state = 'failed';
  }
  private addFile(room: string, type: 'Audio' | 'Document', file: File, about?: OutMessage['about']): OutMessage {
    const media = [{ type: type.toLowerCase(), media_id: { location: '' }, file_name: file.name }];
    return this.add(room, type, about, { document: { media }, file });
  }

  retry(message: OutMessage): void {
    if (message.state !== 'failed') return;
    message.why = message.isRepeated = undefined;
    if (message.file) void this.upload(message);
    else void this.resend(message.room_id, [message]);
  }
  remove(message: OutMessage): void {
    this.all = this.all.filter(other => other !== message);
    this.keep();
  }

  private add(room_id: string, type: ChatMessageType, about?: OutMessage['about'], more: Partial<OutMessage> = {}): OutMessage {
    const message: OutMessage = {
      ...{ room_id, type, about, temp_id: this.number(), state: 'sending', status: 'New', message_type: 'organization' },
      sender_id: { _id: storage.record('organization')?._id ?? '' },
      created_at: new Date().toISOString(),
      ...more,
    };
    this.all = [...this.all, message];
    return message;
  }
  private number(): number {
    for (;;) {
      const drawn = Math.floor(1000 + Math.random() * 90_000);
      if (!this.all.some(message => message.temp_id === drawn)) return drawn;
    }
  }
  private attach(message: OutMessage, media: ChatUpload[], caption: string): OutMessage {
    const { room_id, temp_id } = message;
    const doc_data = media.map(({ type, mediaURL, name }) => ({
      type,
      media_id: { location: mediaURL, ...(name && { local_file_name: name }) },
      ...(name && { file_name: name }),
    }));
    message.document = { media: doc_data, caption };
    message.request = { room_id, type: message.type as 'Image', temp_id, doc_data, document: { media, caption } };
    return message;
  }

  private async upload(message: OutMessage): Promise<void> {
    const file = message.file!;
    message.state = 'uploading';
    const form = new FormData();
    form.append('file', file);
    form.append('type', 'public');
    form.append('epic', 'qindral');
    try {
      const sent = await new Patience().answer(this.web.fileUpload(form));
      if (!sent) throw { status: 0 };
      // Taken back meanwhile.
      if (!this.all.includes(message)) return;
      message.file = undefined;
      const type = message.type.toLowerCase();
      this.attach(message, [{ type, media_id: sent.mediaId, mediaURL: sent.mediaURL, name: file.name }], '');
      this.transmit(message);
    } catch (failure) {
      message.state = isDropped(failure) && !navigator.onLine ? 'waiting' : 'failed';
    }
  }

  private transmit(message: OutMessage): void {
    message.state = 'waiting';
    this.keep();
    if (!this.socket?.isConnected || !message.request) return;
    message.state = 'sending';
    const tried = (message.tried = Date.now());
    this.socket.emit('add-message', message.request);
    setTimeout(() => {
      if (message.state !== 'sending' || message.tried !== tried || !this.all.includes(message)) return;
      if (message.isRepeated) return this.fail(message);
      // A connection that has died unnoticed takes everything and brings nothing back.
      Object.assign(message, { isRepeated: true, state: 'waiting' });
      this.socket?.renew();
    }, LOST);
  }

  private fail(message: OutMessage, why?: string): void {
    Object.assign(message, { state: 'failed', why });
    this.keep();
  }

  /** The connection is there again. What was on its way over the one before may have arrived. */
  private flush(): void {
    for (const message of this.all) if (message.file && message.state === 'waiting') void this.upload(message);
    for (const room of new Set(this.all.map(message => message.room_id)))
      void this.resend(
        room,
        this.of(room).filter(({ state, request }) => request && (state === 'waiting' || state === 'sending')),
      );
  }
  private async resend(room: string, messages: OutMessage[]): Promise<void> {
    if (!messages.length) return;
    for (const message of messages) message.state = 'waiting';
    try {
      const { data } = await firstValueFrom(this.chats.getMessagesByRoomID(room, { skip: 0, limit: LATEST }));
      for (const message of messages) {
        const arrived = data.find(
          m => m.temp_id === message.temp_id && m.sender_id._id === message.sender_id._id && m.text === message.text,
        );
        if (arrived) this.settle(message, arrived);
        else if (this.all.includes(message) && message.state === 'waiting') this.transmit(message);
      }
    } catch (failure) {
      if (!isDropped(failure)) for (const message of messages) this.fail(message);
      // Without a network the next connection tries again.
      else if (this.socket?.isConnected) setTimeout(() => this.flush(), AGAIN);
    }
  }

  private confirmed({ data, sender_id, temp_id, media }: ChatNews['message-created']): void {
    const message = this.all.find(m => m.temp_id === temp_id && m.sender_id._id === sender_id);
    if (!data._id) {
      if (message) this.fail(message, (data as { message?: string }).message);
      return;
    }
    const record: ChatMessageRecord = { ...data, event: 'create', sender_id: { _id: sender_id } };
    if (media) record.document = { ...record.document, media };
    if (message) this.settle(message, record);
    else this.stored.next(record);
  }
  private settle(message: OutMessage, record: ChatMessageRecord): void {
    if (!this.all.includes(message)) return;
    this.remove(message);
    this.stored.next(record);
    const { about } = message;
    if (about?.type !== 'sn-requirement') return;
    const { room_id, type, text = '', document } = record;
    const said = { source_id: about.id, source_type: 'sn-requirement' as const, room_id, type, text, ...(type !== 'Text' && { document }) };
    this.requirements.createRequirementMessage(said).subscribe({ error: () => undefined });
  }

  /** What is being uploaded lives as long as the app. */
  private keep(): void {
    const out = this.all.filter(message => message.request);
    if (out.length || Object.keys(this.typed).length) this.draft.keep({ typed: this.typed, out });
    else this.draft.drop();
  }
}
