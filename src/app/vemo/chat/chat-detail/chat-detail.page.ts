import {
  afterNextRender,
  type AfterViewInit,
  Component,
  computed,
  type ElementRef,
  inject,
  Injector,
  type OnDestroy,
  signal,
  viewChild,
} from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { businessPage } from '@app/core/address';
import { LARGEST_FILE } from '@app/core/file-size';
import { Overlays } from '@app/core/overlays';
import { logoOf } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { safeFileName } from '@app/device/files';
import { BAR } from '@app/device/status-bar';
import type { RequirementRecord } from '@app/records/market';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { ChatService } from '@app/services/chat.service';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { RequirementActions } from '@app/vemo/requirements/requirement-actions';
import { chatDay } from '../chat-date.pipe';
import { ChatOutbox, type OutMessage } from '../chat-outbox';
import { albumOf } from './album';
import { Conversation } from './conversation';
import { FirstWords } from './first-words';
import { MessageMenu } from './message-menu';
import { VoiceNote } from './voice-note';
import { BaseModule } from '@app/ui/base.module';
import { FormsModule } from '@angular/forms';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { MessageComponent } from './message.component';
import { MoneyComponent } from '@app/ui/money.component';
import { PicturesComponent } from '@app/ui/pictures.component';
import { TileComponent } from '@app/ui/tile.component';
import { LongPress } from '@app/directives/long-press.directive';

const PAGE = 'Chat Detail Page';
/** Whoever is so near the end reads along. */
const NEAR = 120;

/** How far an own message has come. */
const MARKS = {
  New: { icon: 'checkmark', word: 'message-sent' },
  Sent: { icon: 'checkmark', word: 'message-sent' },
  Delivered: { icon: 'checkmark-circle-outline', word: 'delivered' },
  Read: { icon: 'checkmark-done', word: 'read' },
};

/** The conversation with another business. */
@Component({
  selector: 'app-chat-detail',
  imports: [BaseModule, FormsModule, IonSpinner, LongPress, MessageComponent, MoneyComponent, PicturesComponent, TileComponent],
  templateUrl: './chat-detail.page.html',
  styleUrl: './chat-detail.page.scss',
})
export class ChatDetailPage implements AfterViewInit, OnDestroy {
  private readonly chats = inject(ChatService);
  private readonly outbox = inject(ChatOutbox);
  private readonly requirements = inject(RequirementsService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly sheets = inject(ActionSheetController);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly injector = inject(Injector);

  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');
  private readonly box = viewChild<ElementRef<HTMLTextAreaElement>>('box');
  private readonly chooser = viewChild.required<ElementRef<HTMLInputElement>>('document');

  private readonly route = inject(ActivatedRoute).snapshot.paramMap;
  readonly id = this.route.get('id') ?? '';
  readonly req_id = this.route.get('req_id');
  readonly req_type = this.route.get('req_type');
  /** What is opened from here may lie before the chat already. With this it's a page of its own, from which Back leads here. */
  readonly here = { chat: this.id };
  readonly home = routingURL.ChatListPage;
  readonly organization = storage.record('organization');
  readonly actions = new RequirementActions({ page: PAGE, shown: () => this.requirement });
  readonly marks = MARKS;
  readonly logoOf = logoOf;
  readonly dayName = (at: number): string => chatDay(new Date(at));

  readonly talk = new Conversation(this.id);
  readonly menu = new MessageMenu(this.talk);
  readonly voice = new VoiceNote();
  readonly images = albumOf(this.id);
  readonly pending = computed(() => this.outbox.of(this.id));
  readonly requirement = signal<RequirementRecord | undefined>(undefined);
  readonly message = signal('');

  private readonly firstWords = new FirstWords(this.id, this.route.get('message'));
  private isEntered = false;
  /** The keyboard may take half of the screen. */
  private readonly resized = new ResizeObserver(() => this.talk.readsAlong && this.toEnd());

  constructor() {
    this.talk.changed.subscribe(what => (what === 'latest' ? this.bottomScroller() : this.keepPlace()));
  }

  // Entering and leaving

  ngAfterViewInit(): void {
    // A listener in the template would redraw the page with each scroll, and a long conversation takes time to look through.
    this.scroller().nativeElement.addEventListener('scroll', () => this.scrolled(), { passive: true });
  }
  ionViewWillEnter(): void {
    this.util.getStatusBar(BAR.brand);
    this.util.getStatusBartext();
    this.util.getBucketDetails();
    this.outbox.attend();
    this.isEntered = true;
    if (!this.message()) this.message.set(this.outbox.typedIn(this.id) || this.firstWords.left);
    this.outbox.type(this.id, this.message());
    this.talk.enter();
    if (this.req_id && this.req_type === 'sn-requirement')
      this.requirements
        .getRequirementDetail(this.req_id)
        .subscribe({ next: ({ data }) => this.requirement.set(data), error: () => undefined });
  }
  ionViewDidEnter(): void {
    setTimeout(() => this.grow());
    // The messages may have come before the page had a height. Whoever scrolls before it has come to rest stays where they are.
    if (this.talk.readsAlong) this.bottomScroller();
    this.resized.observe(this.scroller().nativeElement);
  }
  ionViewWillLeave(): void {
    this.leave();
  }
  ngOnDestroy(): void {
    this.leave();
    this.talk.end();
  }
  private leave(): void {
    if (!this.isEntered) return;
    this.isEntered = false;
    this.resized.disconnect();
    this.talk.leave();
    this.outbox.type(this.id, this.message());
    // Nobody is recorded on another page; what was said so far waits here.
    void this.voice.endRecord().then(file => file && this.outbox.holdFile(this.id, 'Audio', file, this.about));
    this.chats.socket.renew();
  }

  // The list

  private scrolled(): void {
    const { scrollHeight, scrollTop, clientHeight } = this.scroller().nativeElement;
    // Before the page has a height nothing has a place yet.
    if (!clientHeight) return;
    this.talk.readsAlong = scrollHeight - scrollTop - clientHeight < NEAR;
    if (this.talk.readsAlong) this.talk.hasNews.set(false);
    if (scrollTop < 300 && this.talk.wantsOlder()) this.talk.getMessagesByRoomID();
  }
  /** Messages have come above what the user reads, and the page doesn't show them yet. */
  private keepPlace(): void {
    const { nativeElement: list } = this.scroller();
    const height = list.scrollHeight;
    this.onceShown(() => (list.scrollTop += list.scrollHeight - height));
  }
  bottomScroller(): void {
    this.talk.hasNews.set(false);
    this.talk.readsAlong = true;
    this.onceShown(() => this.toEnd());
  }
  private onceShown(scroll: () => void): void {
    afterNextRender(
      () => {
        scroll();
        // The messages may not fill the screen, and then nobody can scroll to the older ones.
        this.scrolled();
      },
      { injector: this.injector },
    );
  }
  private toEnd(): void {
    const { nativeElement: list } = this.scroller();
    list.scrollTop = list.scrollHeight;
  }
  again(message: OutMessage): void {
    this.outbox.retry(message);
  }

  // Writing

  private get about() {
    return this.req_id && this.req_type ? { id: this.req_id, type: this.req_type } : undefined;
  }
  type(text: string): void {
    this.message.set(text);
    this.outbox.type(this.id, text);
    this.grow();
  }
  /** The box grows with its text up to a few lines. */
  private grow(): void {
    const box = this.box()?.nativeElement;
    if (!box) return;
    box.style.height = '';
    if (box.scrollHeight > box.clientHeight) box.style.height = `${Math.min(100, box.scrollHeight + 2)}px`;
  }

  sendMessage(): void {
    this._aws.triggerTraderEvent('Chat_sent');
    const text = this.message();
    if (!text.trim()) return;
    this.type('');
    this.firstWords.said();
    this.outbox.sendText(this.id, text, this.about);
    this.box()?.nativeElement.focus();
    setTimeout(() => this.grow());
    this.bottomScroller();
  }
  sendImgMessage(): void {
    const { images } = this;
    // What is still on its way waits for the next message.
    if (images.isSending && !images.sent.length) return void this.util.presentToast(translate('Upload in progress...'));
    this._aws.triggerTraderEvent('Chat_sent');
    if (images.sent.length) {
      const media = images.sent.map(({ media_id, mediaURL }) => ({ type: 'image', media_id, mediaURL }));
      this.outbox.sendFiles(this.id, 'Image', media, { caption: images.caption(), about: this.about });
      for (const upload of images.all()) if (upload.sent) images.remove(upload);
    } else {
      // None could be uploaded: they wait for the network with all else that was said.
      const files = images.all().flatMap(({ file, name, mime }) => (file ? new File([file], name || 'photo.jpeg', { type: mime }) : []));
      void this.outbox.upload(this.id, 'Image', files, { caption: images.caption(), about: this.about });
      images.clear();
    }
    images.caption.set('');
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
        { text: translate('document'), icon: 'document-text-outline', handler: () => this.chooser().nativeElement.click() },
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
  private pickImage(): void {
    this._aws.triggerTraderEvent('Chat_attachment_type');
    void this.images.pickImage();
  }
  async selectDocument(event: Event): Promise<void> {
    const input = event.target as HTMLInputElement;
    const [picked] = input.files ?? [];
    input.value = '';
    if (!picked) return;
    // It would be refused only after all of it has gone through the line.
    if (picked.size > LARGEST_FILE) return void this.util.presentToast(translate('File size is too large'));
    const name = safeFileName(picked.name);
    // Asked before the file leaves the phone.
    const isSure = await this.overlays.ask({
      title: translate('send'),
      text: `"${name}" ${translate('to-somebody', { name: this.talk.roomDetail()?.room_name ?? '' })}?`,
      yes: translate('send'),
      no: translate('cancel'),
    });
    if (!isSure) return;
    this.sendFile('Document', new File([picked], name, { type: picked.type }));
  }
  startRecord(tap: MouseEvent): void {
    // The microphone takes the place of the button that sends: the second half of a double tap there was not meant for it.
    if (tap.detail <= 1) void this.voice.startRecord();
  }
  async stopRecord(isSent: boolean): Promise<void> {
    const file = await this.voice.endRecord();
    if (isSent && file) this.sendFile('Audio', file);
  }
  private sendFile(type: 'Document' | 'Audio', file: File): void {
    this._aws.triggerTraderEvent('Chat_sent');
    void this.outbox.upload(this.id, type, [file], { about: this.about });
    this.bottomScroller();
  }

  // Around it

  get isAnswered(): boolean {
    const { sended_proposal, sended_inquiry } = this.requirement() ?? {};
    return !!(sended_proposal || sended_inquiry);
  }
  /** The logo of the other business, large. */
  profilePreview(): void {
    const media = this.talk.roomDetail()?.org_detail?.media?.filter(({ type }) => type === 'display_picture');
    void this.overlays.modal('PostDetailViewPage', { media });
  }
  profileDetail(): void {
    const { room_name, room_reciptant_profile_id, room_reciptant_id } = this.talk.roomDetail() ?? {};
    if (!room_reciptant_profile_id && !room_reciptant_id) return;
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_business_profile, { sourcePage: 'Chat Detail' });
    void this.nav.navigateForward([...businessPage(room_reciptant_profile_id ?? room_reciptant_id!, room_name), this.here]);
  }
}
