import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AuthService } from '@app/auth/auth.service';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { rememberView } from '@app/core/remember-page';
import { storage } from '@app/core/storage';
import { isUsedUp, useAllowance } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import type { ConnectionRecord } from '@app/records/network';
import type { LimitedAction } from '@app/records/people';
import { ChatService } from './chat.service';
import { ConnectionRequests } from './connection-requests.service';
import { routingURL } from './routing-navigation.modal';
import { UtilService } from './util.service';
import { WebService } from './web.service';

/** What stands before the actions that a tier allows only so often. */
@Injectable({ providedIn: 'root' })
export class UsageGate {
  private readonly auth = inject(AuthService);
  private readonly chats = inject(ChatService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly requests = inject(ConnectionRequests);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  /** Whether an action may go on. If not, the user has read why when the answer comes. */
  async allows(action: LimitedAction): Promise<boolean> {
    if (!isUsedUp(action)) return true;
    await this.overlays.dialog('YourLimitPopupComponent', { type: action });
    return false;
  }

  /** Opens the form that asks a business about a product. */
  async enquire(about: object): Promise<void> {
    if (!this.isSignedIn() || !(await this.allows('sending_a_proposal_enquiry'))) return;
    await this.overlays.modal('SendEnquiryPage', about);
    this.util.getBucketDetails();
  }

  /**
   * Opens a chat, as `chatDetail` does. Only a chat that is new takes from the allowance. Asking for its room makes it, so a
   * tap that was refused leaves one behind, which must not open the way to the next, unless the other side has written there.
   */
  async chat(...[organizationId, report, about]: Parameters<UtilService['chatDetail']>): Promise<void> {
    if (!this.isSignedIn()) return;
    await this.util.once(`chat room ${organizationId}`, async () => {
      const isHere = rememberView();
      const { room_id, is_new } = (await new Patience().answer(this.chats.getChatRoom(organizationId)))!;
      const refused = storage.record('refusedRooms') ?? [];
      const isRefused = isUsedUp('init_chat') && (is_new || (refused.includes(room_id) && !(await this.hasMessages(room_id))));
      const others = refused.filter(id => id !== room_id);
      storage.setRecord('refusedRooms', isRefused ? [...others, room_id] : others);
      if (!isHere()) return;
      if (isRefused) return void (await this.allows('init_chat'));
      report?.();
      await this.util.enterChat(room_id, about);
    });
  }

  private async hasMessages(room: string): Promise<boolean> {
    return !!(await new Patience().answer(this.chats.getMessagesByRoomID(room, { skip: 0, limit: 1 })))?.count;
  }

  /**
   * Asks another business for a connection, reported just before, or accepts the one that it has asked for. Answers how the
   * two stand then; nothing if it failed.
   */
  async connect(organizationId: string, report: () => void, isLimited = true): Promise<'Pending' | 'Connected' | undefined> {
    let status: 'Pending' | 'Connected' | undefined;
    await this.util.once(`connect ${organizationId}`, async () => {
      const known = this.requests.from(organizationId);
      if ((isLimited && !known && !(await this.allows('profile_connect'))) || !this.isSignedIn()) return;
      report();
      const request = known ?? (await this.ask(organizationId));
      if (request) {
        this.requests.changed();
        await new Patience().answer(this.web.editConnection(request._id, 'Connected'));
      }
      status = request ? 'Connected' : 'Pending';
      void this.util.presentToast(translate(request ? 'Accept Successfully' : 'Request Sent'));
    });
    return status;
  }
  /** Answers what the other side has asked for at the same time: then nobody has to be asked. */
  private async ask(organizationId: string): Promise<ConnectionRecord | undefined> {
    try {
      await new Patience().answer(this.web.connectionCreate(organizationId));
    } catch (failure) {
      // A request may have arrived although its answer was lost; the next one is refused then.
      const { sent, received } = await this.requests.between(organizationId);
      if (!sent && !received) throw failure;
      if (received) return received;
    } finally {
      // Refused or not, the next tap has to know what is left.
      this.util.getBucketDetails();
    }
    useAllowance('profile_connect');
    return undefined;
  }

  /** Guests are led to the login, and back. */
  isSignedIn(): boolean {
    if (this.auth.hasToken()) return true;
    this.auth.comeBackTo(location.pathname + location.search);
    void this.nav.navigateForward(`/${routingURL.LoginPage}`);
    return false;
  }
}
