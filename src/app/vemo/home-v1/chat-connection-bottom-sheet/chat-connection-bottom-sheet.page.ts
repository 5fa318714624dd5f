import { Component, inject, input, signal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { personName } from '@app/core/person';
import { firstPicture } from '@app/core/pictures';
import { Sending } from '@app/core/sending';
import { tapMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { AccountManager } from '@app/records/app';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { MatrixService } from '@app/services/matrix.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';
const PAGE = 'Chat Connection Bottom Sheet';

/** The person at the platform who looks after the user's business. The user can open a chat with them or request a call back. */
@Component({
  selector: 'app-chat-connection-bottom-sheet',
  imports: [BaseModule, SheetComponent, StatusComponent, TileComponent],
  templateUrl: './chat-connection-bottom-sheet.page.html',
})
export class ChatConnectionBottomSheetPage {
  private readonly overlays = inject(Overlays);
  private readonly matrix = inject(MatrixService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);

  readonly kamDetails = input.required<AccountManager[]>();
  readonly kamCount = input(0);
  readonly allLanguages = input('');

  readonly calling = new Sending({ messageFor: tapMessage, waiting: new PendingRequest() });
  /** Disables the button after the first request. */
  readonly isCallRequested = signal(false);

  get name(): string {
    return personName(this.kamDetails()[0].kam?.userId) || translate('your-account-manager');
  }
  get kamDetailImg(): string | undefined {
    return firstPicture(this.kamDetails()[0].kam?.userId?.user_media);
  }

  async kamChatDetail(): Promise<void> {
    this.report('Message');
    const kamDetails = this.kamDetails();
    const [{ roomId }] = kamDetails;
    await this.overlays.close();
    await this.overlays.modal('ZoltraGlobalTradesPage', { data: { type: 'kam', roomId, kamDetails } });
    const unread = this.matrix.unreadCount(roomId);
    if (unread !== undefined) storage.setText('kamUnreadCount', unread);
  }

  async getCallBack(): Promise<void> {
    const [{ roomId, systemUserId }] = this.kamDetails();
    await this.calling.send(async () => {
      this.report('Get Call Back');
      await this.calling.waiting.send(this.web.createBotMessage({ roomId, systemUserId }));
      this.isCallRequested.set(true);
      void this.util.presentToast(translate('We will call back you as soon as possible'));
    });
  }

  closeBottomSheet(): void {
    void this.overlays.close();
  }

  private report(action: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Personal_account_manager_connect_CTA, {
      userAction: `Tap on ${action}`,
      sourcePage: PAGE,
    });
  }
}
