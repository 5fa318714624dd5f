import {
  ChangeDetectorRef,
  Component,
  ElementRef,
  inject,
  Injector,
  type OnDestroy,
  runInInjectionContext,
  ViewChild,
} from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, type Observable, of, retry, type Subscription, switchMap } from 'rxjs';
import { slug } from '@app/core/address';
import { clockTime, shortDate } from '@app/core/dates';
import { addIcons } from '@app/core/icons';
import { Overlays } from '@app/core/overlays';
import { pictureAddress } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import { Uploads } from '@app/core/uploads';
import { translate } from '@app/core/words';
import { fileName, Files, safeFileName } from '@app/device/files';
import { Recorder } from '@app/device/recorder';
import { Share } from '@app/device/share';
import type { ChatMedia, ChatMessageRecord, ChatNews, ChatRoomRecord } from '@app/records/chat';
import type { Page } from '@app/records/lists';
import type { RequirementRecord } from '@app/records/market';
import { AwsEventService, type EventReferences } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { ownBusiness } from '@app/services/event/own-business';
import { ChatService } from '@app/services/chat.service';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UnreadService } from '@app/services/unread.service';
import { UtilService } from '@app/services/util.service';
import { RequirementActions } from '@app/vemo/requirements/requirement-actions';
import { ChatOutbox, type OutMessage } from '../chat-outbox';
import { clock } from '../voice.component';
import add from '@icons/add.svg';
import alertCircleOutline from '@icons/alert-circle-outline.svg';
import arrowDown from '@icons/arrow-down.svg';
import cameraOutline from '@icons/camera-outline.svg';
import checkmark from '@icons/checkmark.svg';
import checkmarkCircleOutline from '@icons/checkmark-circle-outline.svg';
import checkmarkDone from '@icons/checkmark-done.svg';
import close from '@icons/close.svg';
import copyOutline from '@icons/copy-outline.svg';
import documentTextOutline from '@icons/document-text-outline.svg';
import imageOutline from '@icons/image-outline.svg';
import micOutline from '@icons/mic-outline.svg';
import send from '@icons/send.svg';
import timeOutline from '@icons/time-outline.svg';
import trashOutline from '@icons/trash-outline.svg';

const PAGE = 'Chat Detail Page';
const HOUR = 36e5;
/** Whoever is so near the end reads along. */
const NEAR = 120;

/** How far an own message has come. */
const MARKS = {
  New: { icon: 'checkmark', word: 'message-sent' },
  Sent: { icon: 'checkmark', word: 'message-sent' },
  Delivered: { icon: 'checkmark-circle-outline', word: 'delivered' },
  Read: { icon: 'checkmark-done', word: 'read' },
};

/** The pictures of one message. */
class Album extends Uploads {
  caption = '';

  override selectDocument(event: Event): void {
    const { files } = event.target as HTMLInputElement;
    if ((files?.length ?? 0) > 5) void this.util.presentToast(translate("Can't share more than 5 images"));
    else super.selectDocument(event);
  }
}
/** They wait here when the user looks elsewhere meanwhile. */
const albums = new Map<string, Album>();
/** The first words with which chats were opened and that have been said, also before a reload. */
const greetings = new Set(JSON.parse(sessionStorage.getItem('greetings') ?? '[]') as string[]);

interface Day {
  name: string;
  messages: ChatMessageRecord[];
}

/** The conversation with another business. */
@Component({
  selector: 'app-chat-detail',
  standalone: false,
  templateUrl: './chat-detail.page.html',
  styleUrl: './chat-detail.page.scss',
})
export class ChatDetailPage implements OnDestroy {
  private readonly chats = inject(ChatService);
  private readonly outbox = inject(ChatOutbox);
  private readonly requirements = inject(RequirementsService);
  private readonly util = inject(UtilService);
  private readonly unread = inject(UnreadService);
  private readonly overlays = inject(Overlays);
  private readonly sheets = inject(ActionSheetController);
  private readonly nav = inject(NavController);
  private readonly files = inject(Files);
  private readonly phone = inject(Share);
  private readonly recorder = inject(Recorder);
  private readonly _aws = inject(AwsEventService);
  private readonly changes = inject(ChangeDetectorRef);

  @ViewChild('scroller') private readonly scroller!: ElementRef<HTMLElement>;
  @ViewChild('box') private readonly box?: ElementRef<HTMLTextAreaElement>;
  @ViewChild('document') private readonly chooser!: ElementRef<HTMLInputElement>;

  private readonly route = inject(ActivatedRoute).snapshot.paramMap;
  readonly id = this.route.get('id') ?? '';
  readonly req_id = this.route.get('req_id');
  readonly req_type = this.route.get('req_type');
  readonly home = routingURL.ChatListPage;
  readonly organization = storage.record('organization');
  readonly canRecord = this.recorder.isAvailable;
  readonly actions = new RequirementActions({ page: PAGE });
  readonly marks = MARKS;

  message = '';
  messageslist: ChatMessageRecord[] = [];
  days: Day[] = [];
  message_count = 0;
  readonly limit = 10;
  roomDetail?: ChatRoomRecord;
  requirement?: RequirementRecord;
  showLoader = true;
  isLoadingOlder = false;
  hasOlderFailed = false;
  error: unknown;
  /** Something came below while the user reads further up. */
  hasNews = false;

  /** The seconds of the recording that runs. */
  recorded?: number;
  private ticking?: ReturnType<typeof setInterval>;
  private isStarting = false;
  readonly images: Album;
  private room?: Subscription;
  private newest?: Subscription;
  private older?: Subscription;
  /** Whoever reads the latest message goes on seeing it, also when the keyboard takes half of the screen. */
  private readsAlong = true;
  private readonly resized = new ResizeObserver(() => this.readsAlong && this.toEnd());
  private stored?: Subscription;
  private off: (() => void)[] = [];

  constructor() {
    addIcons({ add, alertCircleOutline, arrowDown, cameraOutline, checkmark, checkmarkDone, close, copyOutline, documentTextOutline });
    addIcons({ checkmarkCircleOutline, imageOutline, micOutline, send, timeOutline, trashOutline });
    const injector = inject(Injector);
    const key = [storage.text('systemUserId'), this.organization?._id, this.id].join('/');
    this.images = albums.get(key) ?? runInInjectionContext(injector, () => new Album());
    albums.set(key, this.images);
  }

  // Entering and leaving

  ionViewWillEnter(): void {
    this.util.getStatusBar('#70a753');
    this.util.getStatusBartext();
    this.util.getBucketDetails();
    this.outbox.attend();
    this.message ||= this.outbox.typedIn(this.id) || (greetings.has(this.greeting) ? '' : (this.route.get('message') ?? ''));
    this.enter();
    this.stored = this.outbox.stored.subscribe(message => message.room_id === this.id && this.take(message, true));
    this.listen('get-message-data', ({ data }) => data?._id && data.room_id === this.id && this.take(data));
    this.listen('delete-message', ({ message_id }) => this.forget(message_id));
    this.listen('message-delivered', ({ profile_status }) => {
      if (!this.roomDetail) return;
      this.roomDetail.profile_status = profile_status;
      this.promote('Sent', 'Delivered');
    });
    this.listen('user-status', ({ profile_status, last_seen }) => {
      if (this.roomDetail) Object.assign(this.roomDetail, { profile_status, last_seen });
    });
    this.listen('live-users', () => this.promote('Delivered', 'Read'));
    // A new connection has entered no room and has missed what came meanwhile.
    this.listen('connect', () => this.enter());
    if (this.req_id && this.req_type === 'sn-requirement')
      this.requirements
        .getRequirementDetail(this.req_id)
        .subscribe({ next: ({ data }) => (this.requirement = data), error: () => undefined });
  }
  ionViewDidEnter(): void {
    setTimeout(() => this.grow());
    // The messages may have come before the page had a height. Whoever scrolls before it has come to rest stays where he is.
    if (this.readsAlong) this.bottomScroller();
    this.resized.observe(this.scroller.nativeElement);
  }
  ionViewWillLeave(): void {
    this.leave();
  }
  ngOnDestroy(): void {
    this.leave();
    this.newest?.unsubscribe();
    this.older?.unsubscribe();
  }
  private leave(): void {
    if (!this.stored) return;
    this.resized.disconnect();
    this.room?.unsubscribe();
    for (const off of this.off.splice(0)) off();
    this.stored.unsubscribe();
    this.stored = undefined;
    this.outbox.type(this.id, this.message);
    // Nobody is recorded on another page; what was said so far waits here.
    void this.endRecord().then(file => file && this.outbox.holdFile(this.id, 'Audio', file, this.about));
    this.chats.socket.renew();
  }
  private listen<E extends keyof ChatNews>(news: E, handler: (what: ChatNews[E]) => void): void {
    const { socket } = this.chats;
    socket.on(news, handler);
    this.off.push(() => socket.off(news, handler));
  }

  private enter(): void {
    this.chats.socket.emit('enter-room', { room_id: this.id });
    this.room?.unsubscribe();
    // Nobody should write without seeing to whom.
    this.room = this.chats
      .getRoomDetail(this.id)
      .pipe(retry({ count: 5, delay: 3000 }))
      .subscribe({ next: room => (this.roomDetail = room), error: () => undefined });
    this.loadNewest();
  }

  // The list

  loadNewest(): void {
    if (this.error) this.showLoader = true;
    this.error = undefined;
    const known = this.messageslist;
    const isKnown = ({ _id }: ChatMessageRecord) => known.some(old => old._id === _id);
    // Whoever reads further up keeps what he reads, so everything since then has to be there, too.
    const isComplete = this.readsAlong ? () => true : (data: ChatMessageRecord[]) => !data.length || data.some(isKnown);
    this.newest?.unsubscribe();
    this.newest = this.since(isComplete).subscribe({
      next: ({ data, count }) => {
        const live = this.messageslist.filter(message => !known.includes(message));
        // Without a common message there may be others between: the older ones are loaded again when the user goes there.
        const older = data.some(isKnown)
          ? known.slice(
              0,
              known.findIndex(old => data.some(({ _id }) => _id === old._id)),
            )
          : [];
        // In a room that came whole, what isn't there was deleted.
        this.messageslist = merged(data.length < count ? older : [], [...data, ...live]);
        this.message_count = Math.max(count, this.messageslist.length);
        this.showLoader = false;
        this.arrange();
        this.unread.getUnreadCount();
        if (this.readsAlong) this.bottomScroller();
        else if (data.length && !isKnown(data[0])) this.hasNews = true;
      },
      error: (failure: unknown) => {
        if (this.showLoader) this.error = failure;
        this.showLoader = false;
      },
    });
  }
  /** The newest messages, newest first, page by page until there are enough. */
  private since(isComplete: (data: ChatMessageRecord[]) => boolean, later: ChatMessageRecord[] = []): Observable<Page<ChatMessageRecord>> {
    return this.chats.getMessagesByRoomID(this.id, { skip: later.length, limit: this.limit }).pipe(
      switchMap(({ data, count }) => {
        const all = [...later, ...data];
        return isComplete(data) ? of({ data: all, count }) : this.since(isComplete, all);
      }),
    );
  }
  retry(): void {
    this.showLoader = true;
    this.enter();
  }

  get hasOlder(): boolean {
    return this.messageslist.length < this.message_count;
  }
  /** Older messages come above; what the user reads stays where it is. */
  scrolled(): void {
    const { scrollTop, clientHeight } = this.scroller.nativeElement;
    // Before the page has a height nothing has a place yet.
    if (!clientHeight) return;
    this.readsAlong = this.isNearEnd();
    if (this.readsAlong) this.hasNews = false;
    if (scrollTop < 300 && this.hasOlder && !this.isLoadingOlder && !this.hasOlderFailed && !this.showLoader) this.getMessagesByRoomID();
  }
  getMessagesByRoomID(): void {
    this.isLoadingOlder = true;
    this.hasOlderFailed = false;
    this.older = this.chats.getMessagesByRoomID(this.id, { skip: this.messageslist.length, limit: this.limit }).subscribe({
      next: ({ data, count }) => {
        const { nativeElement: list } = this.scroller;
        const height = list.scrollHeight;
        this.messageslist = merged([...data].reverse(), this.messageslist);
        // Without an older message the list is whole, whatever its count says.
        this.message_count = data.length ? count : this.messageslist.length;
        this.isLoadingOlder = false;
        this.arrange();
        this.changes.detectChanges();
        list.scrollTop += list.scrollHeight - height;
        this.scrolled();
      },
      error: () => {
        this.isLoadingOlder = false;
        this.hasOlderFailed = true;
      },
    });
  }

  private take(message: ChatMessageRecord, isOwn = false): void {
    const isNew = !this.messageslist.some(old => old._id === message._id);
    this.messageslist = merged(this.messageslist, [message]);
    if (isNew) this.message_count++;
    this.arrange();
    if (isOwn || this.readsAlong) this.bottomScroller();
    else if (isNew) this.hasNews = true;
    // What didn't load for want of a network can be had now.
    if (this.error) this.enter();
  }
  private forget(id: string | undefined): void {
    const without = this.messageslist.filter(message => message._id !== id);
    if (!id || without.length === this.messageslist.length) return;
    this.messageslist = without;
    this.message_count--;
    this.arrange();
  }
  private promote(from: ChatMessageRecord['status'], to: ChatMessageRecord['status']): void {
    for (const message of this.messageslist) if (message.status === from) message.status = to;
  }

  private arrange(): void {
    const days = new Map<string, Day>();
    for (const message of this.messageslist) {
      const name = dayName(message.created_at);
      if (!days.has(name)) days.set(name, { name, messages: [] });
      days.get(name)!.messages.push(message);
    }
    this.days = [...days.values()];
  }
  get pending(): OutMessage[] {
    return this.outbox.of(this.id);
  }
  isMine({ sender_id }: ChatMessageRecord): boolean {
    return sender_id?._id === this.organization?._id;
  }
  readonly time = clockTime;
  get presence(): string {
    const { profile_status, last_seen } = this.roomDetail ?? {};
    if (profile_status === 'Online') return translate('online');
    if (!last_seen) return '';
    const day = dayName(last_seen);
    return translate('last-seen', { when: day === translate('Today') ? this.time(last_seen) : day });
  }

  get isAnswered(): boolean {
    return !!(this.requirement?.sended_proposal || this.requirement?.sended_inquiry);
  }

  private isNearEnd(): boolean {
    const { scrollHeight, scrollTop, clientHeight } = this.scroller.nativeElement;
    return scrollHeight - scrollTop - clientHeight < NEAR;
  }
  bottomScroller(): void {
    this.hasNews = false;
    this.readsAlong = true;
    this.changes.detectChanges();
    this.toEnd();
    // The messages may not fill the screen, and then nobody can scroll to the older ones.
    this.scrolled();
  }
  private toEnd(): void {
    this.scroller.nativeElement.scrollTop = this.scroller.nativeElement.scrollHeight;
  }

  // Writing

  private get greeting(): string {
    return `${this.id} ${this.route.get('message')}`;
  }
  private get about() {
    return this.req_id && this.req_type ? { id: this.req_id, type: this.req_type } : undefined;
  }
  type(text: string): void {
    this.message = text;
    this.outbox.type(this.id, text);
    this.grow();
  }
  /** The box grows with its text up to a few lines. */
  private grow(): void {
    const box = this.box?.nativeElement;
    if (!box) return;
    box.style.height = '';
    if (box.scrollHeight > box.clientHeight) box.style.height = `${Math.min(100, box.scrollHeight + 2)}px`;
  }

  sendMessage(): void {
    this.report('Chat_sent', null);
    const text = this.message;
    if (!text.trim()) return;
    this.type('');
    sessionStorage.setItem('greetings', JSON.stringify([...greetings.add(this.greeting)]));
    this.outbox.sendText(this.id, text, this.about);
    this.box?.nativeElement.focus();
    setTimeout(() => this.grow());
    this.bottomScroller();
  }
  sendImgMessage(): void {
    const { images } = this;
    // What is still on its way waits for the next message.
    if (images.isSending && !images.sent.length) return void this.util.presentToast(translate('Upload in progress...'));
    this.report('Chat_sent', null);
    if (images.sent.length) {
      const media = images.sent.map(({ media_id, mediaURL }) => ({ type: 'image', media_id, mediaURL }));
      this.outbox.sendFiles(this.id, 'Image', media, images.caption, this.about);
      for (const upload of images.all) if (upload.sent) images.remove(upload);
    } else {
      // None could be uploaded: they wait for the network with all else that was said.
      const files = images.all.flatMap(({ file, name, mime }) => (file ? new File([file], name || 'photo.jpeg', { type: mime }) : []));
      void this.outbox.upload(this.id, 'Image', files, images.caption, this.about);
      images.clear();
    }
    images.caption = '';
    this.bottomScroller();
  }

  async showAttachment(): Promise<void> {
    const sheet = await this.sheets.create({
      buttons: [
        {
          text: translate('camera'),
          icon: 'camera-outline',
          handler: () => void this.images.pickImage(() => this.util.imagePickerCamera()),
        },
        { text: translate('photo'), icon: 'image-outline', handler: () => this.pickImage() },
        { text: translate('document'), icon: 'document-text-outline', handler: () => this.chooser.nativeElement.click() },
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
  private pickImage(): void {
    this.report('Chat_attachment_type', { attachmentType: 'Photo' });
    void this.images.pickImage();
  }
  async selectDocument(event: Event): Promise<void> {
    const input = event.target as HTMLInputElement;
    const [picked] = input.files ?? [];
    input.value = '';
    if (!picked) return;
    const name = safeFileName(picked.name);
    // Asked before the file leaves the phone.
    const isSure = await this.overlays.ask({
      title: translate('send'),
      text: `"${name}" ${translate('to-somebody', { name: this.roomDetail?.room_name ?? '' })}?`,
      yes: translate('send'),
      no: translate('cancel'),
    });
    if (!isSure) return;
    this.report('Chat_sent', null);
    void this.outbox.upload(this.id, 'Document', [new File([picked], name, { type: picked.type })], '', this.about);
    this.bottomScroller();
  }

  async startRecord(tap?: MouseEvent): Promise<void> {
    // The microphone takes the place of the button that sends: the second half of a double tap there was not meant for it.
    if (this.isStarting || (tap && tap.detail > 1)) return;
    this.isStarting = true;
    try {
      await this.recorder.start();
    } catch {
      return void this.util.presentToast(translate('microphone-not-allowed'));
    } finally {
      this.isStarting = false;
    }
    // The user has left while the phone asked for the microphone.
    if (!this.stored) return void this.recorder.stop();
    this.recorded = 0;
    this.ticking = setInterval(() => this.recorded!++, 1000);
  }
  get recordingTime(): string {
    return clock(this.recorded ?? 0);
  }
  async stopRecord(isSent: boolean): Promise<void> {
    const file = await this.endRecord();
    if (!isSent || !file) return;
    this.report('Chat_sent', null);
    void this.outbox.upload(this.id, 'Audio', [file], '', this.about);
    this.bottomScroller();
  }
  private async endRecord(): Promise<File | undefined> {
    clearInterval(this.ticking);
    if (this.recorded === undefined) return undefined;
    this.recorded = undefined;
    const sound = await this.recorder.stop();
    if (!sound?.size) return undefined;
    const kind = /\/(\w+)/.exec(sound.type)?.[1] ?? 'webm';
    return new File([sound], `record${Date.now()}.${kind}`, { type: sound.type });
  }

  // What can be done with a message

  async menu(message: ChatMessageRecord): Promise<void> {
    if (this.isMine(message)) await this.pressedMyMessage(message._id!, message.created_at, message.text);
    else await this.pressedAnothermessage(message._id!, message.text);
  }
  private pressedMyMessage(id: string, createdAt: string, text?: string): Promise<void> {
    const isRecent = Date.now() < new Date(createdAt).getTime() + HOUR;
    const forAll = {
      text: translate('Delete For Everyone'),
      icon: 'trash-outline',
      role: 'destructive',
      handler: () => this.delete(id, 'All'),
    };
    return this.openMenu(isRecent ? [forAll] : [], id, text);
  }
  private pressedAnothermessage(id: string, text?: string): Promise<void> {
    return this.openMenu([], id, text);
  }
  private async openMenu(first: object[], id: string, text?: string): Promise<void> {
    const sheet = await this.sheets.create({
      buttons: [
        ...first,
        { text: translate('Delete For Me'), icon: 'trash-outline', role: 'destructive', handler: () => this.delete(id, 'Me') },
        ...(text ? [{ text: translate('Copy Message'), icon: 'copy-outline', handler: () => void this.copyMessages(text) }] : []),
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
  private delete(id: string, type: 'All' | 'Me'): void {
    void this.util.once(`delete ${id}`, async () => {
      await firstValueFrom(this.chats.deleteMessages(id, type), { defaultValue: null });
      this.forget(id);
    });
  }
  private async copyMessages(text: string): Promise<void> {
    const isCopied = await this.phone.copy(text);
    void this.util.presentToast(translate(isCopied ? 'copied' : 'Something went wrong'));
  }
  /** A message that the server doesn't know can be tried again, copied or taken back. */
  async pendingMenu(message: OutMessage): Promise<void> {
    const { text } = message;
    const sheet = await this.sheets.create({
      buttons: [
        ...(message.state === 'failed' ? [{ text: translate('try-again'), icon: 'send', handler: () => this.outbox.retry(message) }] : []),
        ...(text ? [{ text: translate('Copy Message'), icon: 'copy-outline', handler: () => void this.copyMessages(text) }] : []),
        { text: translate('remove'), icon: 'trash-outline', role: 'destructive', handler: () => this.outbox.remove(message) },
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
  again(message: OutMessage): void {
    this.outbox.retry(message);
  }

  address(media: ChatMedia): string {
    return pictureAddress(media) ?? '';
  }
  nameOf(media: ChatMedia | undefined): string {
    return fileName(media?.file_name ?? media?.media_id.local_file_name ?? media?.media_id.location);
  }
  productPreview(media: ChatMedia[]): void {
    void this.overlays.modal('PostDetailViewPage', { media });
  }
  download(media: ChatMedia): void {
    void this.util.once('download', async () => {
      await this.files.saveFrom(this.address(media), this.nameOf(media));
      void this.util.presentToast(translate('Download Successfully'));
    });
  }

  profileDetail(): void {
    const { room_name, room_reciptant_profile_id, room_reciptant_id } = this.roomDetail ?? {};
    if (!room_reciptant_profile_id && !room_reciptant_id) return;
    const details = { ...ownBusiness(), tabName: null, sourcePage: 'Chat Detail' };
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_business_profile, details, undefined, 'Chat Detail', this.references);
    void this.nav.navigateForward([`/${routingURL.ProfileDetailPage}`, room_reciptant_profile_id ?? room_reciptant_id!, slug(room_name)]);
  }

  private get references(): EventReferences {
    const { room_name, room_reciptant_profile_id, room_reciptant_id } = this.roomDetail ?? {};
    return {
      referenceProfile: room_name ?? null,
      referenceProfileId: room_reciptant_profile_id ?? null,
      referenceOrganizationId: room_reciptant_id ?? null,
    };
  }
  private report(type: TraderEventType, details: Record<string, string> | null): void {
    this._aws.triggerTraderEvent(type, details, undefined, PAGE, this.references);
  }
}

/** Both lists in one, each message once and in its newest state, in the order in which they were written. */
function merged(old: readonly ChatMessageRecord[], news: readonly ChatMessageRecord[]): ChatMessageRecord[] {
  const byId = new Map([...old, ...news].map(message => [message._id, message]));
  return [...byId.values()].sort((a, b) => Date.parse(a.created_at) - Date.parse(b.created_at));
}

function dayName(date: string): string {
  const midnight = new Date();
  midnight.setHours(0, 0, 0, 0);
  const time = Date.parse(date);
  if (time >= midnight.getTime()) return translate('Today');
  midnight.setDate(midnight.getDate() - 1);
  return time >= midnight.getTime() ? translate('Yesterday') : shortDate(date);
}
