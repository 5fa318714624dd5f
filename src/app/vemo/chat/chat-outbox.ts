import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom, map, type Observable, Subject } from 'rxjs';
import { straight } from '@app/core/direction.interceptor';
import { Draft } from '@app/core/draft';
import { Patience, sendingTime } from '@app/core/patience';
import { Failure, isDropped, isRefused, serverMessage } from '@app/core/server-message';
import { rememberSession } from '@app/core/session';
import { storage } from '@app/core/storage';
import { storedFiles } from '@app/core/stored-files';
import { formOf } from '@app/core/uploads';
import { translate } from '@app/core/words';
import type { StoredFile } from '@app/records/app';
import type { ChatMedia, ChatMessageRecord, ChatMessageType, ChatNews, ChatRequests, ChatUpload } from '@app/records/chat';
import type { ChatSocket } from '@app/services/chat-socket';
import { ChatService } from '@app/services/chat.service';
import { RequirementsService } from '@app/services/requirements.service';
import { WebService } from '@app/services/web.service';

type Request = ChatRequests['add-message'];
type FileType = Exclude<ChatMessageType, 'Text'>;

/** A message on its way. The server doesn't know it yet, or hasn't said so. */
export interface OutMessage extends ChatMessageRecord {
  temp_id: number;
  /** "waiting": for the network; "failed": the user can try again or take it back. */
  state: 'uploading' | 'sending' | 'waiting' | 'failed';
  /** What the server refused it for. */
  why?: string;
  /** What is sent; files have to be uploaded first. */
  request?: Request;
  files?: readonly File[];
  /** The phone has them, too, for the next start of the app. */
  isStored?: boolean;
  /** When it last went out, and whether it did so twice without an answer. */
  tried?: number;
  isRepeated?: boolean;
  /** The record that the chat was opened from. */
  about?: { id: string; type: string };
}

/** What goes along with files. */
interface Note {
  caption?: string;
  about?: OutMessage['about'];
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
 * Everything that the user has sent in their chats and the server hasn't confirmed. It outlives the page and the app: a
 * message waits for the network, goes out once, and stays until it has arrived, was taken back, or its user logs out.
 */
@Injectable({ providedIn: 'root' })
export class ChatOutbox {
  private readonly chats = inject(ChatService);
  private readonly requirements = inject(RequirementsService);
  private readonly web = inject(WebService);

  /** A message that the server has stored. */
  readonly stored = new Subject<ChatMessageRecord>();
  private readonly all = signal<OutMessage[]>([]);
  private typed: Record<string, string> = {};
  private draft = new Draft<Kept>('ChatDetailPage');
  private socket?: ChatSocket;
  private isCurrent = rememberSession();
  /** The rooms that are asked what has arrived, each with its latest question. What is written there meanwhile waits its turn. */
  private readonly asked = new Map<string, object>();

  /** Listens to the connection of the business in use; for every page that shows chats, whenever it is entered. */
  attend(): void {
    if (this.socket === this.chats.socket) return;
    this.socket = this.chats.socket;
    this.draft = new Draft('ChatDetailPage');
    const { typed = {}, out = [] } = this.draft.read() ?? {};
    this.typed = { ...typed };
    // What is being uploaded goes on.
    const files = this.isCurrent() ? this.all().filter(message => message.files) : [];
    const kept = out.filter(({ temp_id }) => !files.some(message => message.temp_id === temp_id));
    for (const message of kept) if (message.state !== 'failed') message.state = 'waiting';
    this.all.set([...kept, ...files]);
    this.isCurrent = rememberSession();
    for (const message of kept) if (message.type === 'Image' && !message.request) void this.takeOut(message);
    void this.tidy().catch(() => undefined);
    this.socket.on('message-created', news => this.confirmed(news));
    this.socket.on('connect', () => this.flush());
    if (this.socket.isConnected) this.flush();
  }

  of(room: string): OutMessage[] {
    return this.all().filter(message => message.room_id === room);
  }

  typedIn(room: string): string {
    return this.typed[room] ?? '';
  }
  type(room: string, text: string): void {
    if (text) this.typed[room] = text;
    else delete this.typed[room];
    this.keep();
  }

  sendText(room: string, written: string, about?: OutMessage['about']): void {
    // As it comes back, or it would not be known again and go out twice.
    const text = straight(written);
    const message = this.add(room, 'Text', about, { text, rich_text: text });
    message.request = { room_id: room, type: 'Text', text, temp_id: message.temp_id };
    this.transmit(message);
  }
  /** Files that the platform has already. */
  sendFiles(room: string, type: FileType, files: ChatUpload[], { caption = '', about }: Note): void {
    this.transmit(this.attach(this.add(room, type, about), files, caption));
  }
  /** Uploads files and sends them, also when the user has gone on meanwhile. */
  async upload(room: string, type: FileType, files: readonly File[], note: Note): Promise<void> {
    await this.send(this.addFiles(room, type, files, note));
  }
  /** Shows a file as not sent, for the user to decide. */
  holdFile(room: string, type: FileType, file: File, about?: OutMessage['about']): void {
    this.change(this.addFiles(room, type, [file], { about }), { state: 'failed' });
  }
  private addFiles(room: string, type: FileType, files: readonly File[], { caption = '', about }: Note): OutMessage {
    const message = this.add(room, type, about, { document: { media: shown(type, files), caption }, files });
    void this.store(message).catch(() => undefined);
    return message;
  }

  retry(message: OutMessage): void {
    if (message.state !== 'failed') return;
    message.why = message.isRepeated = undefined;
    void this.resend(message.room_id, [message]);
  }
  remove(message: OutMessage): void {
    this.all.update(all => all.filter(other => other !== message));
    this.keep();
    forget(message);
    if (message.type !== 'Text') storedFiles.remove(keyOf(message));
  }

  private add(room_id: string, type: ChatMessageType, about?: OutMessage['about'], more: Partial<OutMessage> = {}): OutMessage {
    const message: OutMessage = {
      ...{ room_id, type, about, temp_id: this.number(), state: 'sending', status: 'New', message_type: 'organization' },
      sender_id: { _id: storage.record('organization')?._id ?? '' },
      created_at: new Date().toISOString(),
      ...more,
    };
    this.all.update(all => [...all, message]);
    return message;
  }
  /** It stays the same message; the list is a new one, so that it shows. */
  private change(message: OutMessage, how: Partial<OutMessage>): void {
    Object.assign(message, how);
    this.all.update(all => [...all]);
  }
  private number(): number {
    for (;;) {
      const drawn = Math.floor(1000 + Math.random() * 90_000);
      if (!this.all().some(message => message.temp_id === drawn)) return drawn;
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

  private async send(message: OutMessage): Promise<void> {
    this.change(message, { state: 'uploading' });
    try {
      const files = await this.takeOut(message);
      if (!files) return this.fail(message, translate('file-is-gone'));
      const sent = await new Patience().answer(this.post(message.type, files), sendingTime(files));
      if (sent?.length !== files.length) throw new Failure(0);
      // Taken back meanwhile.
      if (!this.all().includes(message)) return;
      const type = message.type.toLowerCase();
      const name = (i: number) => (message.type === 'Image' ? {} : { name: files[i].name });
      const media = sent.map(({ mediaId, mediaURL }, i) => ({ type, media_id: mediaId, mediaURL, ...name(i) }));
      forget(message);
      this.transmit(this.attach(message, media, message.document?.caption ?? ''));
    } catch (failure) {
      // The next connection tries again.
      if (!isDropped(failure) || this.socket?.isConnected)
        return this.fail(message, isRefused(failure) ? serverMessage(failure) : undefined);
      this.change(message, { state: 'waiting' });
      this.keep();
    }
  }
  private post(type: ChatMessageType, files: readonly File[]): Observable<StoredFile[]> {
    if (type === 'Image') return this.web.multipleFileUpload(formOf('files', files));
    return this.web.fileUpload(formOf('file', files)).pipe(map(file => [file]));
  }

  /** For the next start of the app. Where the browser has no database, files live as long as the app. */
  private async store(message: OutMessage): Promise<void> {
    await storedFiles.write(keyOf(message), message.files!);
    message.isStored = true;
    this.keep();
  }
  private async takeOut(message: OutMessage): Promise<readonly File[] | undefined> {
    if (message.files) return message.files;
    const files = (await storedFiles.read(keyOf(message)).catch(() => undefined)) as File[] | undefined;
    if (files && !message.files) this.change(message, { files, document: { ...message.document, media: shown(message.type, files) } });
    return files;
  }
  /** Removes what no message names any more. */
  private async tidy(): Promise<void> {
    const { isCurrent } = this;
    const own = keyOf();
    const keys = await storedFiles.keys();
    if (!isCurrent()) return;
    for (const key of keys) if (key.startsWith(own) && !this.all().some(message => keyOf(message) === key)) storedFiles.remove(key);
  }

  private transmit(message: OutMessage): void {
    this.change(message, { state: 'waiting' });
    this.keep();
    if (!this.socket?.isConnected || !message.request || this.asked.has(message.room_id)) return;
    const tried = Date.now();
    this.change(message, { state: 'sending', tried });
    this.socket.emit('add-message', message.request);
    setTimeout(() => {
      if (message.state !== 'sending' || message.tried !== tried || !this.all().includes(message)) return;
      if (message.isRepeated) return this.fail(message);
      // A connection that has died unnoticed takes everything and brings nothing back.
      this.change(message, { isRepeated: true, state: 'waiting' });
      this.socket?.renew();
    }, LOST);
  }

  private fail(message: OutMessage, why?: string): void {
    this.change(message, { state: 'failed', why });
    this.keep();
  }

  /** The connection is there again. What was on its way over the one before may have arrived. */
  private flush(): void {
    for (const room of new Set(this.all().map(message => message.room_id)))
      void this.resend(
        room,
        this.of(room).filter(({ state }) => state === 'waiting' || state === 'sending'),
      );
  }
  private async resend(room: string, messages: OutMessage[]): Promise<void> {
    if (!messages.length) return;
    for (const message of messages) this.change(message, { state: 'waiting' });
    const question = {};
    this.asked.set(room, question);
    let data: ChatMessageRecord[] = [];
    let failure: unknown;
    try {
      ({ data } = await firstValueFrom(this.chats.getMessagesByRoomID(room, { skip: 0, limit: LATEST })));
    } catch (error) {
      failure = error;
    }
    // A newer question speaks for all that waits.
    if (this.asked.get(room) !== question) return;
    this.asked.delete(room);
    const waiting = this.of(room).filter(({ state }) => state === 'waiting');
    if (!failure) for (const message of waiting) this.sendAgain(message, data);
    else if (!isDropped(failure)) for (const message of waiting) this.fail(message);
    // Without a network the next connection tries again.
    else if (this.socket?.isConnected) setTimeout(() => this.flush(), AGAIN);
  }
  /** In the order in which they were written; nothing that has arrived goes out once more. */
  private sendAgain(message: OutMessage, latest: readonly ChatMessageRecord[]): void {
    const arrived = latest.find(
      m => m.temp_id === message.temp_id && m.sender_id?._id === message.sender_id._id && m.text === message.text,
    );
    if (arrived) this.settle(message, arrived);
    else if (message.request) this.transmit(message);
    else void this.send(message);
  }

  private confirmed({ data, sender_id, temp_id, media }: ChatNews['message-created']): void {
    const message = this.all().find(m => m.temp_id === temp_id && m.sender_id._id === sender_id);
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
    if (!this.all().includes(message)) return;
    this.remove(message);
    this.stored.next(record);
    const { about } = message;
    if (about?.type !== 'sn-requirement') return;
    const { room_id, type, text = '', document } = record;
    const said = { source_id: about.id, source_type: 'sn-requirement' as const, room_id, type, text, ...(type !== 'Text' && { document }) };
    this.requirements.createRequirementMessage(said).subscribe({ error: () => undefined });
  }

  private keep(): void {
    const out = this.all()
      .filter(message => message.request || message.isStored)
      .map(withoutFiles);
    if (out.length || Object.keys(this.typed).length) this.draft.keep({ typed: this.typed, out });
    else this.draft.drop();
  }
}

/** Where the files of a message lie, or all of the business in use. */
const keyOf = (message?: OutMessage): string =>
  `${message?.sender_id._id ?? storage.record('organization')?._id}/${message?.temp_id ?? ''}`;

/** Files as the chat shows them until the platform has them. */
const shown = (type: ChatMessageType, files: readonly File[]): ChatMedia[] =>
  files.map(file => ({
    type: type.toLowerCase(),
    media_id: { location: type === 'Image' ? URL.createObjectURL(file) : '' },
    file_name: file.name,
  }));

/** The addresses of files on this phone end with the app. */
function withoutFiles({ files, ...message }: OutMessage): OutMessage {
  return files && message.type === 'Image' ? { ...message, document: { ...message.document, media: [] } } : message;
}
function forget(message: OutMessage): void {
  const shown = message.files ? (message.document?.media ?? []) : [];
  // A slow phone may only be drawing them yet.
  setTimeout(() => shown.forEach(({ media_id }) => URL.revokeObjectURL(media_id.location)), 60_000);
  message.files = undefined;
}
