import { Component, inject, type OnDestroy } from '@angular/core';
import { RouterLink } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { numberOf } from '@app/core/numbers';
import { Patience } from '@app/core/patience';
import { PagedList } from '@app/core/paged-list';
import { logoOf } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { BAR } from '@app/device/status-bar';
import type { ChatNews, ChatRoomRecord } from '@app/records/chat';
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

/** What the list says of a message without words. */
const WORDLESS: Record<string, string> = { Text: '', Image: 'photo', Audio: 'voice-note', Document: 'document' };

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

  readonly home = routingURL.HomePage;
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
  /** A new connection has missed what came before it, and a deleted message must not go on showing here. */
  private readonly outdated = (): void => {
    // What is still on its way needn't begin anew with each connection.
    if (this.chatList.state() !== 'first') this.chatList.renew();
  };
  private readonly changed = ({ room_info }: ChatNews['get-room-data']): void => this.moveUp(room_info);

  ionViewWillEnter(): void {
    this.outbox.attend();
    this.listen();
    this.unread.getUnreadCount();
  }
  ionViewWillLeave(): void {
    this.util.getStatusBar(BAR.brand);
    this.util.getStatusBartext();
    this.util.getBucketDetails();
  }
  ngOnDestroy(): void {
    this.silence();
  }
  private listen(): void {
    this.silence();
    this.socket = this.chats.socket;
    this.socket.on('get-room-data', this.changed);
    this.socket.on('connect', this.outdated);
    this.socket.on('delete-message', this.outdated);
  }
  private silence(): void {
    this.socket?.off('get-room-data', this.changed);
    this.socket?.off('connect', this.outdated);
    this.socket?.off('delete-message', this.outdated);
  }
  private moveUp(room: ChatRoomRecord | undefined): void {
    if (!room || room.room_reciptant_id !== storage.record('organization')?._id || this.chatList.search().trim()) return;
    // The news names the reader as recipient; the list knows the other side by the record it had.
    const known = this.chatList.rows().find(({ _id }) => _id === room._id);
    this.chatList.putFirst({ ...room, room_reciptant_id: known?.room_reciptant_id ?? room.room_reciptant_id }, known);
  }

  lastMessage({ last_message, last_message_type }: ChatRoomRecord): string {
    return last_message || translate(WORDLESS[last_message_type ?? 'Text'] ?? '');
  }

  doRefresh(): void {
    this.chatList.restart();
  }
  applyFilter(text: string): void {
    if (text.trim() || this.chatList.search()) this.chatList.type(text);
  }

  chatDetail(id: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Chat_with_specific_thread);
    void this.nav.navigateForward([`/${routingURL.ChatDetailPage}`, id]);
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
      await new Patience().answer(this.chats.deleteRoom(id));
    });
    this.chatList.renew();
  }
}
