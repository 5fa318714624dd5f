import { Component, inject, type OnDestroy } from '@angular/core';
import { ActivatedRoute, Router, RouterLink } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { numberOf } from '@app/core/numbers';
import { PendingRequest } from '@app/core/pending-request';
import { PagedList } from '@app/core/paged-list';
import { logoOf } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { ChatServerEvents, ChatRoomRecord } from '@app/records/chat';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { ChatService } from '@app/services/chat.service';
import type { ChatSocket } from '@app/services/chat-socket';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UnreadService } from '@app/services/unread.service';
import { UtilService } from '@app/services/util.service';
import { ChatOutbox } from '../chat-outbox';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { TileComponent } from '@app/ui/tile.component';
import { LongPress } from '@app/directives/long-press.directive';
import { ChatDatePipe } from '../chat-date.pipe';

/** The preview of messages without text. */
const PREVIEWS_BY_TYPE: Record<string, string> = { Text: '', Image: 'photo', Audio: 'voice-note', Document: 'document' };

/** The conversations of the business, the latest first. */
@Component({
  selector: 'app-chat-list',
  imports: [
    BaseModule,
    BecomeSilverComponent,
    ChatDatePipe,
    ListFrameComponent,
    LongPress,
    RefreshComponent,
    RouterLink,
    SearchFieldComponent,
    TileComponent,
  ],
  templateUrl: './chat-list.page.html',
  styleUrl: './chat-list.page.scss',
})
export class ChatListPage implements OnDestroy {
  private readonly chats = inject(ChatService);
  private readonly outbox = inject(ChatOutbox);
  private readonly sheets = inject(ActionSheetController);
  private readonly nav = inject(NavController);
  private readonly util = inject(UtilService);
  private readonly unread = inject(UnreadService);
  private readonly _aws = inject(AwsEventService);

  /** May contain a message for the chat that the user opens, but never one from a link that opens the app. */
  private readonly parameters = inject(Router).navigated ? inject(ActivatedRoute).snapshot.params : {};
  readonly fallbackPage = routingURL.HomePage;
  readonly directory = routingURL.BusinessListPage;
  readonly count = numberOf;
  readonly logoOf = logoOf;
  readonly chatList = new PagedList<ChatRoomRecord>(
    ({ skip, limit, search }) =>
      this.chats
        .getRoomList({ skip, limit, search: search.trim() })
        .pipe(map(({ data, count }) => ({ data, count: count?.[0]?.count ?? data?.length ?? 0 }))),
    10,
    300,
  );
  private socket?: ChatSocket;
  /** After a reconnect messages may have been missed, and a deleted message must disappear from its chat's preview. */
  private readonly reloadList = (): void => {
    // The first load is still in progress, so a new connection needn't restart it.
    if (this.chatList.state() !== 'first') this.chatList.reload();
  };
  private readonly onRoomChange = ({ room_info }: ChatServerEvents['get-room-data']): void => this.moveUp(room_info);

  ionViewWillEnter(): void {
    this.outbox.attachSocket();
    this.listen();
    this.unread.getUnreadCount();
  }
  ionViewWillLeave(): void {
    this.util.getBucketDetails();
  }
  ngOnDestroy(): void {
    this.stopListening();
  }
  private listen(): void {
    this.stopListening();
    this.socket = this.chats.socket;
    this.socket.on('get-room-data', this.onRoomChange);
    this.socket.on('connect', this.reloadList);
    this.socket.on('delete-message', this.reloadList);
  }
  private stopListening(): void {
    this.socket?.off('get-room-data', this.onRoomChange);
    this.socket?.off('connect', this.reloadList);
    this.socket?.off('delete-message', this.reloadList);
  }
  private moveUp(room: ChatRoomRecord | undefined): void {
    if (!room || room.room_reciptant_id !== storage.record('organization')?._id || this.chatList.search().trim()) return;
    // The socket event names the user's own business as recipient, so the other business's id is taken from the existing row.
    const known = this.chatList.rows().find(({ _id }) => _id === room._id);
    this.chatList.putFirst({ ...room, room_reciptant_id: known?.room_reciptant_id ?? room.room_reciptant_id }, known);
  }

  lastMessage({ last_message, last_message_type }: ChatRoomRecord): string {
    return last_message || translate(PREVIEWS_BY_TYPE[last_message_type ?? 'Text'] ?? '');
  }

  doRefresh(): void {
    this.chatList.restart();
  }
  applyFilter(text: string): void {
    if (text.trim() || this.chatList.search()) this.chatList.searchFor(text);
  }

  chatDetail(id: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Chat_with_specific_thread);
    void this.nav.navigateForward([`/${routingURL.ChatDetailPage}`, id, this.parameters]);
  }

  async deleteroom(id: string, name: string): Promise<void> {
    const sheet = await this.sheets.create({
      header: name,
      buttons: [
        { text: translate('delete'), icon: 'trash-outline', role: 'destructive' },
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
    if ((await sheet.onDidDismiss()).role !== 'destructive') return;
    await this.util.once(`delete ${id}`, async () => {
      await new PendingRequest().send(this.chats.deleteRoom(id));
    });
    this.chatList.reload();
  }
}
