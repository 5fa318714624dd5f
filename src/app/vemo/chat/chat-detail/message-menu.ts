import { inject } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { PendingRequest } from '@app/core/pending-request';
import { translate } from '@app/core/words';
import { Share } from '@app/device/share';
import { ChatService } from '@app/services/chat.service';
import { UtilService } from '@app/services/util.service';
import { ChatOutbox, type PendingMessage } from '../chat-outbox';
import type { Conversation, MessageLine } from './conversation';

const HOUR = 3600 * 1000;

/** The action sheets that open on a long press on a message. */
export class MessageMenu {
  private readonly chats = inject(ChatService);
  private readonly outbox = inject(ChatOutbox);
  private readonly shareService = inject(Share);
  private readonly sheets = inject(ActionSheetController);
  private readonly util = inject(UtilService);

  constructor(private readonly conversation: Conversation) {}

  async open({ message: { _id: id, created_at, text }, isMine }: MessageLine): Promise<void> {
    if (isMine) await this.pressedMyMessage(id!, created_at, text);
    else await this.pressedAnothermessage(id!, text);
  }
  private pressedMyMessage(id: string, createdAt: string, text?: string): Promise<void> {
    const isRecent = Date.now() < new Date(createdAt).getTime() + HOUR;
    const forAll = {
      text: translate('Delete For Everyone'),
      icon: 'trash-outline',
      role: 'destructive',
      handler: () => this.delete(id, 'All'),
    };
    return this.show(text, ...(isRecent ? [forAll] : []), this.forMe(id));
  }
  private pressedAnothermessage(id: string, text?: string): Promise<void> {
    return this.show(text, this.forMe(id));
  }
  private forMe(id: string): object {
    return { text: translate('Delete For Me'), icon: 'trash-outline', role: 'destructive', handler: () => this.delete(id, 'Me') };
  }
  /** Opens the sheet for a message that the server hasn't confirmed: retry, copy or remove. */
  async openPending(message: PendingMessage): Promise<void> {
    const again = { text: translate('try-again'), icon: 'send', handler: () => this.outbox.retry(message) };
    const remove = { text: translate('remove'), icon: 'trash-outline', role: 'destructive', handler: () => this.outbox.remove(message) };
    await this.show(message.text, ...(message.state === 'failed' ? [again] : []), remove);
  }
  private async show(text: string | undefined, ...buttons: object[]): Promise<void> {
    const copy = { text: translate('Copy Message'), icon: 'copy-outline', handler: () => void this.copyMessages(text!) };
    const cancel = { text: translate('cancel'), icon: 'close', role: 'cancel' };
    const sheet = await this.sheets.create({ buttons: [...buttons, ...(text ? [copy] : []), cancel] });
    await sheet.present();
  }

  private delete(id: string, type: 'All' | 'Me'): void {
    void this.util.once(`delete ${id}`, async () => {
      await new PendingRequest().send(this.chats.deleteMessages(id, type));
      this.conversation.removeMessage(id);
    });
  }
  private async copyMessages(text: string): Promise<void> {
    const isCopied = await this.shareService.copy(text);
    void this.util.presentToast(translate(isCopied ? 'copied' : 'Something went wrong'));
  }
}
