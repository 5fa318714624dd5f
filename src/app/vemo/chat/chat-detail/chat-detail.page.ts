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
import { MAX_FILE_SIZE } from '@app/core/file-size';
import { Overlays } from '@app/core/overlays';
import { logoOf } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { safeFileName } from '@app/device/files';
import type { RequirementRecord } from '@app/records/market';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { ChatService } from '@app/services/chat.service';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { RequirementActions } from '@app/vemo/requirements/requirement-actions';
import { chatDay } from '../chat-date.pipe';
import { ChatOutbox, type PendingMessage } from '../chat-outbox';
import { unsentImagesOf } from './unsent-images';
import { Conversation } from './conversation';
import { SuggestedMessage } from './suggested-message';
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
/** Within this many pixels of the end, the list keeps scrolling to new messages. */
const END_DISTANCE = 120;

/** The delivery state of the user's own messages. */
const STATUS_ICONS = {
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
  private readonly fileInput = viewChild.required<ElementRef<HTMLInputElement>>('document');

  private readonly route = inject(ActivatedRoute).snapshot.paramMap;
  readonly id = this.route.get('id') ?? '';
  readonly req_id = this.route.get('req_id');
  readonly req_type = this.route.get('req_type');
  /**
   * A route parameter for pages opened from here. It makes their URL unique, so Ionic opens a new page, whose Back returns to this chat,
   * instead of going back to the same page earlier in the back stack.
   */
  readonly chatParameter = { chat: this.id };
  readonly listPage = routingURL.ChatListPage;
  readonly organization = storage.record('organization');
  readonly actions = new RequirementActions({ page: PAGE, requirement: () => this.requirement });
  readonly statusIcons = STATUS_ICONS;
  readonly logoOf = logoOf;
  readonly dayName = (at: number): string => chatDay(new Date(at));

  readonly conversation = new Conversation(this.id);
  readonly menu = new MessageMenu(this.conversation);
  readonly voice = new VoiceNote();
  readonly images = unsentImagesOf(this.id);
  readonly pending = computed(() => this.outbox.messagesOf(this.id));
  readonly requirement = signal<RequirementRecord | undefined>(undefined);
  readonly message = signal('');

  private readonly suggestedMessage = new SuggestedMessage(this.id, this.route.get('message'));
  private isEntered = false;
  /** Keeps the latest message visible when the on-screen keyboard shrinks the list. */
  private readonly resizeObserver = new ResizeObserver(() => this.conversation.isAtEnd && this.scrollToEnd());

  constructor() {
    this.conversation.changed.subscribe(what => (what === 'latest' ? this.bottomScroller() : this.keepPlace()));
  }

  // Entering and leaving

  ngAfterViewInit(): void {
    // A listener in the template would trigger change detection on every scroll event, which is slow in a long conversation.
    this.scroller().nativeElement.addEventListener('scroll', () => this.onScroll(), { passive: true });
  }
  ionViewWillEnter(): void {
    this.util.getBucketDetails();
    this.outbox.attachSocket();
    this.isEntered = true;
    if (!this.message()) this.message.set(this.outbox.unsentText(this.id) || this.suggestedMessage.unusedText);
    this.outbox.storeText(this.id, this.message());
    this.conversation.enter();
    if (this.req_id && this.req_type === 'sn-requirement')
      this.requirements
        .getRequirementDetail(this.req_id)
        .subscribe({ next: ({ data }) => this.requirement.set(data), error: () => undefined });
  }
  ionViewDidEnter(): void {
    setTimeout(() => this.fitTextBox());
    // The messages may have rendered before the page had a height. A user who scrolled during the page transition keeps their position.
    if (this.conversation.isAtEnd) this.bottomScroller();
    this.resizeObserver.observe(this.scroller().nativeElement);
  }
  ionViewWillLeave(): void {
    this.leave();
  }
  ngOnDestroy(): void {
    this.leave();
    this.conversation.cancelRequests();
  }
  private leave(): void {
    if (!this.isEntered) return;
    this.isEntered = false;
    this.resizeObserver.disconnect();
    this.conversation.leave();
    this.outbox.storeText(this.id, this.message());
    // Leaving the chat stops a recording. The voice note is kept here unsent, for the user to decide.
    void this.voice.endRecord().then(file => file && this.outbox.holdFile(this.id, 'Audio', file, this.about));
    this.chats.socket.reconnect();
  }

  // The list

  private onScroll(): void {
    const { scrollHeight, scrollTop, clientHeight } = this.scroller().nativeElement;
    // Before the page has a height, the scroll position means nothing.
    if (!clientHeight) return;
    this.conversation.isAtEnd = scrollHeight - scrollTop - clientHeight < END_DISTANCE;
    if (this.conversation.isAtEnd) this.conversation.hasNewMessages.set(false);
    if (scrollTop < 300 && this.conversation.canLoadOlder()) this.conversation.loadOlder();
  }
  /** Keeps the visible messages in place when older ones are inserted above. Runs before those are rendered. */
  private keepPlace(): void {
    const { nativeElement: list } = this.scroller();
    const height = list.scrollHeight;
    this.scrollAfterRender(() => (list.scrollTop += list.scrollHeight - height));
  }
  bottomScroller(): void {
    this.conversation.hasNewMessages.set(false);
    this.conversation.isAtEnd = true;
    this.scrollAfterRender(() => this.scrollToEnd());
  }
  private scrollAfterRender(scroll: () => void): void {
    afterNextRender(
      () => {
        scroll();
        // If the messages don't fill the screen, no scroll event would ever load the older ones.
        this.onScroll();
      },
      { injector: this.injector },
    );
  }
  private scrollToEnd(): void {
    const { nativeElement: list } = this.scroller();
    list.scrollTop = list.scrollHeight;
  }
  retry(message: PendingMessage): void {
    this.outbox.retry(message);
  }

  // Writing

  /** The record that the chat was opened from. */
  private get about() {
    return this.req_id && this.req_type ? { id: this.req_id, type: this.req_type } : undefined;
  }
  setMessage(text: string): void {
    this.message.set(text);
    this.outbox.storeText(this.id, text);
    this.fitTextBox();
  }
  /** The box grows with its text up to a few lines. */
  fitTextBox(): void {
    const box = this.box()?.nativeElement;
    if (!box) return;
    box.style.height = '';
    if (box.scrollHeight > box.clientHeight) box.style.height = `${Math.min(100, box.scrollHeight + 2)}px`;
  }

  sendMessage(): void {
    this._aws.triggerTraderEvent('Chat_sent');
    const text = this.message();
    if (!text.trim()) return;
    this.setMessage('');
    this.suggestedMessage.markUsed();
    this.outbox.sendText(this.id, text, this.about);
    this.box()?.nativeElement.focus();
    setTimeout(() => this.fitTextBox());
    this.bottomScroller();
  }
  sendImgMessage(): void {
    const { images } = this;
    // Images that are still uploading go with the next message.
    if (images.isSending && !images.sent.length) return void this.util.presentToast(translate('Upload in progress...'));
    this._aws.triggerTraderEvent('Chat_sent');
    if (images.sent.length) {
      const media = images.sent.map(({ media_id, mediaURL }) => ({ type: 'image', media_id, mediaURL }));
      this.outbox.sendFiles(this.id, 'Image', media, { caption: images.caption(), about: this.about });
      for (const upload of images.all()) if (upload.sent) images.remove(upload);
    } else {
      // No image could be uploaded, so the outbox takes them and uploads them once the network is back.
      const files = images.all().flatMap(({ file, name, mime }) => (file ? new File([file], name || 'photo.jpeg', { type: mime }) : []));
      void this.outbox.upload(this.id, 'Image', files, { caption: images.caption(), about: this.about });
      images.clear();
    }
    images.caption.set('');
    setTimeout(() => this.fitTextBox());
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
        { text: translate('document'), icon: 'document-text-outline', handler: () => this.fileInput().nativeElement.click() },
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
    // The server would reject the file only after the whole upload.
    if (picked.size > MAX_FILE_SIZE) return void this.util.presentToast(translate('File size is too large'));
    const name = safeFileName(picked.name);
    // The user confirms the recipient before the upload starts.
    const isSure = await this.overlays.ask({
      title: translate('send'),
      text: `"${name}" ${translate('to-somebody', { name: this.conversation.roomDetail()?.room_name ?? '' })}?`,
      yes: translate('send'),
      no: translate('cancel'),
    });
    if (!isSure) return;
    this.sendFile('Document', new File([picked], name, { type: picked.type }));
  }
  startRecord(tap: MouseEvent): void {
    // The microphone replaces the send button once the text is sent, so the second tap of a double tap must not start a recording.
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

  // The requirement and the other business

  get isAnswered(): boolean {
    const { sended_proposal, sended_inquiry } = this.requirement() ?? {};
    return !!(sended_proposal || sended_inquiry);
  }
  /** Opens the logo of the other business in full size. */
  profilePreview(): void {
    const media = this.conversation.roomDetail()?.org_detail?.media?.filter(({ type }) => type === 'display_picture');
    void this.overlays.modal('PostDetailViewPage', { media });
  }
  profileDetail(): void {
    const { room_name, room_reciptant_profile_id, room_reciptant_id } = this.conversation.roomDetail() ?? {};
    if (!room_reciptant_profile_id && !room_reciptant_id) return;
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_business_profile, { sourcePage: 'Chat Detail' });
    void this.nav.navigateForward([...businessPage(room_reciptant_profile_id ?? room_reciptant_id!, room_name), this.chatParameter]);
  }
}
