import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom, map, type Observable, Subject } from 'rxjs';
import { removeDirectionOverrides } from '@app/core/direction.interceptor';
import { Draft } from '@app/core/draft';
import { PendingRequest, sendTimeout } from '@app/core/pending-request';
import { Failure, isDropped, isRefused, serverMessage } from '@app/core/server-message';
import { rememberSession } from '@app/core/session';
import { storage } from '@app/core/storage';
import { storedFiles } from '@app/core/stored-files';
import { formDataOf } from '@app/core/uploads';
import { translate } from '@app/core/words';
import type { StoredFile } from '@app/records/app';
import type { ChatMedia, ChatMessageRecord, ChatMessageType, ChatServerEvents, ChatClientEvents, ChatUpload } from '@app/records/chat';
import type { ChatSocket } from '@app/services/chat-socket';
import { ChatService } from '@app/services/chat.service';
import { RequirementsService } from '@app/services/requirements.service';
import { WebService } from '@app/services/web.service';

type Request = ChatClientEvents['add-message'];
type FileType = Exclude<ChatMessageType, 'Text'>;

/** A message that the server hasn't confirmed yet. */
export interface PendingMessage extends ChatMessageRecord {
  temp_id: number;
  /** "waiting": for the network; "failed": the user can retry or remove it. */
  state: 'uploading' | 'sending' | 'waiting' | 'failed';
  /** Why the server rejected the message. */
  why?: string;
  /** The request to send. For files it is built once they are uploaded. */
  request?: Request;
  files?: readonly File[];
  /** The files are also stored on the phone, so they survive a restart of the app. */
  isStored?: boolean;
  /** When the message was last sent, and whether an attempt has already timed out. */
  tried?: number;
  isRepeated?: boolean;
  /** The record that the chat was opened from. */
  about?: { id: string; type: string };
}

interface FileOptions {
  caption?: string;
  about?: PendingMessage['about'];
}

interface StoredOutbox {
  /** Typed but unsent text, by room id. */
  typed: Record<string, string>;
  out: PendingMessage[];
}

/** After this many milliseconds without a confirmation, the connection counts as dead. */
const CONFIRMATION_TIMEOUT = 15_000;
/** The delay in milliseconds before the check for arrived messages is retried, if it failed although the socket is connected. */
const RETRY_DELAY = 5000;
/** How many of the newest messages are searched for one whose confirmation was lost. */
const MESSAGES_TO_CHECK = 30;

/**
 * The user's chat messages that the server hasn't confirmed, kept across pages and restarts of the app. A message waits for the network, is
 * sent exactly once, and stays until it has arrived, or the user removes it or logs out.
 */
@Injectable({ providedIn: 'root' })
export class ChatOutbox {
  private readonly chats = inject(ChatService);
  private readonly requirements = inject(RequirementsService);
  private readonly web = inject(WebService);

  /** Emits each message that the server has stored. */
  readonly stored = new Subject<ChatMessageRecord>();
  private readonly messages = signal<PendingMessage[]>([]);
  private unsentTexts: Record<string, string> = {};
  private draft = new Draft<StoredOutbox>('ChatDetailPage');
  private socket?: ChatSocket;
  private isCurrent = rememberSession();
  /**
   * The rooms whose newest messages are being checked for what has arrived, each with a token of the latest request. New messages wait for
   * that.
   */
  private readonly runningChecks = new Map<string, object>();

  /** Subscribes to the socket of the current business, unless that has happened already. */
  attachSocket(): void {
    if (this.socket === this.chats.socket) return;
    this.socket = this.chats.socket;
    this.draft = new Draft('ChatDetailPage');
    const { typed = {}, out = [] } = this.draft.read() ?? {};
    this.unsentTexts = { ...typed };
    // Uploads in progress continue.
    const uploading = this.isCurrent() ? this.messages().filter(message => message.files) : [];
    const kept = out.filter(({ temp_id }) => !uploading.some(message => message.temp_id === temp_id));
    for (const message of kept) if (message.state !== 'failed') message.state = 'waiting';
    this.messages.set([...kept, ...uploading]);
    this.isCurrent = rememberSession();
    for (const message of kept) if (message.type === 'Image' && !message.request) void this.loadFiles(message);
    void this.removeOrphanedFiles().catch(() => undefined);
    this.socket.on('message-created', news => this.onMessageCreated(news));
    this.socket.on('connect', () => this.flush());
    if (this.socket.isConnected) this.flush();
  }

  messagesOf(room: string): PendingMessage[] {
    return this.messages().filter(message => message.room_id === room);
  }

  unsentText(room: string): string {
    return this.unsentTexts[room] ?? '';
  }
  storeText(room: string, text: string): void {
    if (text) this.unsentTexts[room] = text;
    else delete this.unsentTexts[room];
    this.save();
  }

  sendText(room: string, written: string, about?: PendingMessage['about']): void {
    // Removes direction overrides, as the interceptor does in responses. Otherwise `resendUnlessArrived` wouldn't recognise the message and would
    // send it twice.
    const text = removeDirectionOverrides(written);
    const message = this.add(room, 'Text', about, { text, rich_text: text });
    message.request = { room_id: room, type: 'Text', text, temp_id: message.temp_id };
    this.transmit(message);
  }
  /** Sends files that are already uploaded. */
  sendFiles(room: string, type: FileType, files: ChatUpload[], { caption = '', about }: FileOptions): void {
    this.transmit(this.attach(this.add(room, type, about), files, caption));
  }
  /** Uploads files and sends them, even if the user leaves the chat meanwhile. */
  async upload(room: string, type: FileType, files: readonly File[], options: FileOptions): Promise<void> {
    await this.uploadAndTransmit(this.addFiles(room, type, files, options));
  }
  /** Adds a file as a failed message, so the user can send or remove it. */
  holdFile(room: string, type: FileType, file: File, about?: PendingMessage['about']): void {
    this.change(this.addFiles(room, type, [file], { about }), { state: 'failed' });
  }
  private addFiles(room: string, type: FileType, files: readonly File[], { caption = '', about }: FileOptions): PendingMessage {
    const message = this.add(room, type, about, { document: { media: localPreviews(type, files), caption }, files });
    void this.store(message).catch(() => undefined);
    return message;
  }

  retry(message: PendingMessage): void {
    if (message.state !== 'failed') return;
    message.why = message.isRepeated = undefined;
    void this.resendMissing(message.room_id, [message]);
  }
  remove(message: PendingMessage): void {
    this.messages.update(all => all.filter(other => other !== message));
    this.save();
    releaseFiles(message);
    if (message.type !== 'Text') storedFiles.remove(keyOf(message));
  }

  private add(room_id: string, type: ChatMessageType, about?: PendingMessage['about'], more: Partial<PendingMessage> = {}): PendingMessage {
    const message: PendingMessage = {
      room_id,
      type,
      about,
      temp_id: this.newTempId(),
      state: 'sending',
      status: 'New',
      message_type: 'organization',
      sender_id: { _id: storage.record('organization')?._id ?? '' },
      created_at: new Date().toISOString(),
      ...more,
    };
    this.messages.update(all => [...all, message]);
    return message;
  }
  /** Mutates the message to keep its identity, and replaces the list so that it renders again. */
  private change(message: PendingMessage, changes: Partial<PendingMessage>): void {
    Object.assign(message, changes);
    this.messages.update(all => [...all]);
  }
  private newTempId(): number {
    for (;;) {
      const drawn = Math.floor(1000 + Math.random() * 90_000);
      if (!this.messages().some(message => message.temp_id === drawn)) return drawn;
    }
  }
  private attach(message: PendingMessage, media: ChatUpload[], caption: string): PendingMessage {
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

  private async uploadAndTransmit(message: PendingMessage): Promise<void> {
    this.change(message, { state: 'uploading' });
    try {
      const files = await this.loadFiles(message);
      if (!files) return this.fail(message, translate('file-is-gone'));
      const sent = await new PendingRequest().send(this.post(message.type, files), sendTimeout(files));
      if (sent?.length !== files.length) throw new Failure(0);
      // The user removed the message during the upload.
      if (!this.messages().includes(message)) return;
      const type = message.type.toLowerCase();
      const name = (i: number) => (message.type === 'Document' ? { name: files[i].name } : {});
      const media = sent.map(({ mediaId, mediaURL }, i) => ({ type, media_id: mediaId, mediaURL, ...name(i) }));
      releaseFiles(message);
      this.transmit(this.attach(message, media, message.document?.caption ?? ''));
    } catch (failure) {
      // Without a connection the message waits, and the next connection retries it.
      if (!isDropped(failure) || this.socket?.isConnected)
        return this.fail(message, isRefused(failure) ? serverMessage(failure) : undefined);
      this.change(message, { state: 'waiting' });
      this.save();
    }
  }
  private post(type: ChatMessageType, files: readonly File[]): Observable<StoredFile[]> {
    if (type === 'Image') return this.web.multipleFileUpload(formDataOf('files', files));
    return this.web.fileUpload(formDataOf('file', files)).pipe(map(file => [file]));
  }

  /** Stores the files for the next start of the app. Without IndexedDB they are lost when the app closes. */
  private async store(message: PendingMessage): Promise<void> {
    await storedFiles.write(keyOf(message), message.files!);
    message.isStored = true;
    this.save();
  }
  private async loadFiles(message: PendingMessage): Promise<readonly File[] | undefined> {
    if (message.files) return message.files;
    const files = (await storedFiles.read(keyOf(message)).catch(() => undefined)) as File[] | undefined;
    if (files && !message.files)
      this.change(message, { files, document: { ...message.document, media: localPreviews(message.type, files) } });
    return files;
  }
  /** Removes stored files that belong to no message. */
  private async removeOrphanedFiles(): Promise<void> {
    const { isCurrent } = this;
    const own = keyOf();
    const keys = await storedFiles.keys();
    if (!isCurrent()) return;
    for (const key of keys) if (key.startsWith(own) && !this.messages().some(message => keyOf(message) === key)) storedFiles.remove(key);
  }

  private transmit(message: PendingMessage): void {
    this.change(message, { state: 'waiting' });
    this.save();
    if (!this.socket?.isConnected || !message.request || this.runningChecks.has(message.room_id)) return;
    const tried = Date.now();
    this.change(message, { state: 'sending', tried });
    this.socket.emit('add-message', message.request);
    setTimeout(() => {
      if (message.state !== 'sending' || message.tried !== tried || !this.messages().includes(message)) return;
      if (message.isRepeated) return this.fail(message);
      // The socket may be dead without having noticed, so it reconnects and the message is sent once more.
      this.change(message, { isRepeated: true, state: 'waiting' });
      this.socket?.reconnect();
    }, CONFIRMATION_TIMEOUT);
  }

  private fail(message: PendingMessage, why?: string): void {
    this.change(message, { state: 'failed', why });
    this.save();
  }

  /** Resends unconfirmed messages after a reconnect, except those that did arrive over the old connection. */
  private flush(): void {
    for (const room of new Set(this.messages().map(message => message.room_id)))
      void this.resendMissing(
        room,
        this.messagesOf(room).filter(({ state }) => state === 'waiting' || state === 'sending'),
      );
  }
  private async resendMissing(room: string, messages: PendingMessage[]): Promise<void> {
    if (!messages.length) return;
    for (const message of messages) this.change(message, { state: 'waiting' });
    const token = {};
    this.runningChecks.set(room, token);
    let data: ChatMessageRecord[] = [];
    let failure: unknown;
    try {
      ({ data } = await firstValueFrom(this.chats.getMessagesByRoomID(room, { skip: 0, limit: MESSAGES_TO_CHECK })));
    } catch (error) {
      failure = error;
    }
    // A newer request will handle all waiting messages.
    if (this.runningChecks.get(room) !== token) return;
    this.runningChecks.delete(room);
    const waiting = this.messagesOf(room).filter(({ state }) => state === 'waiting');
    if (!failure) {
      for (const message of waiting) this.resendUnlessArrived(message, data);
    } else if (!isDropped(failure)) {
      for (const message of waiting) this.fail(message);
    } else if (this.socket?.isConnected) {
      // Without a network the messages wait instead, and the next connection retries them.
      setTimeout(() => this.flush(), RETRY_DELAY);
    }
  }
  /** Sends a message again, unless the newest messages of the room show that it has arrived. */
  private resendUnlessArrived(message: PendingMessage, latest: readonly ChatMessageRecord[]): void {
    const arrived = latest.find(
      m => m.temp_id === message.temp_id && m.sender_id?._id === message.sender_id._id && m.text === message.text,
    );
    if (arrived) this.settle(message, arrived);
    else if (message.request) this.transmit(message);
    else void this.uploadAndTransmit(message);
  }

  private onMessageCreated({ data, sender_id, temp_id, media }: ChatServerEvents['message-created']): void {
    const message = this.messages().find(m => m.temp_id === temp_id && m.sender_id._id === sender_id);
    if (!data._id) {
      if (message) this.fail(message, (data as { message?: string }).message);
      return;
    }
    const record: ChatMessageRecord = { ...data, event: 'create', sender_id: { _id: sender_id } };
    if (media) record.document = { ...record.document, media };
    if (message) this.settle(message, record);
    else this.stored.next(record);
  }
  private settle(message: PendingMessage, record: ChatMessageRecord): void {
    if (!this.messages().includes(message)) return;
    this.remove(message);
    this.stored.next(record);
    const { about } = message;
    if (about?.type !== 'sn-requirement') return;
    const { room_id, type, text = '', document } = record;
    const body = { source_id: about.id, source_type: 'sn-requirement' as const, room_id, type, text, ...(type !== 'Text' && { document }) };
    // The owner of the requirement also finds the message in the list of chats about it.
    this.requirements.createRequirementMessage(body).subscribe({ error: () => undefined });
  }

  private save(): void {
    const out = this.messages()
      .filter(message => message.request || message.isStored)
      .map(withoutFiles);
    if (out.length || Object.keys(this.unsentTexts).length) this.draft.save({ typed: this.unsentTexts, out });
    else this.draft.remove();
  }
}

/** The storage key of a message's files; without a message, the key prefix of the current business. */
const keyOf = (message?: PendingMessage): string =>
  `${message?.sender_id._id ?? storage.record('organization')?._id}/${message?.temp_id ?? ''}`;

/** Local previews of files, shown until they are uploaded. */
const localPreviews = (type: ChatMessageType, files: readonly File[]): ChatMedia[] =>
  files.map(file => ({
    type: type.toLowerCase(),
    media_id: { location: type === 'Image' ? URL.createObjectURL(file) : '' },
    file_name: file.name,
  }));

/** Strips what can't be stored: the files, and the object URLs of images, which end with the app. */
function withoutFiles({ files, ...message }: PendingMessage): PendingMessage {
  return files && message.type === 'Image' ? { ...message, document: { ...message.document, media: [] } } : message;
}
function releaseFiles(message: PendingMessage): void {
  const shown = message.files ? (message.document?.media ?? []) : [];
  // A slow phone may still be rendering the images, so their URLs are revoked later.
  setTimeout(() => shown.forEach(({ media_id }) => URL.revokeObjectURL(media_id.location)), 60_000);
  message.files = undefined;
}
