import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AuthService } from '@app/auth/auth.service';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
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

/** Guards the actions that a membership tier limits. */
@Injectable({ providedIn: 'root' })
export class UsageGate {
  private readonly auth = inject(AuthService);
  private readonly chats = inject(ChatService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly requests = inject(ConnectionRequests);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  /** Whether the action may proceed. If not, this resolves after the user has closed the message that says why. */
  async allows(action: LimitedAction): Promise<boolean> {
    if (!isUsedUp(action)) return true;
    await this.overlays.dialog('YourLimitPopupComponent', { type: action });
    return false;
  }

  /** Opens the form for an enquiry about a product. */
  async enquire(about: object): Promise<void> {
    if (!this.ensureSignedIn() || !(await this.allows('sending_a_proposal_enquiry'))) return;
    await this.overlays.modal('SendEnquiryPage', about);
    this.util.getBucketDetails();
  }

  /**
   * Opens a chat, like `chatDetail`. Only new chats count against the allowance. The server creates a room as soon as it is requested, so a
   * refused tap leaves an empty room behind. Such a room stays refused until the allowance is renewed or the other business has written
   * there.
   */
  async chat(...[organizationId, report, about]: Parameters<UtilService['chatDetail']>): Promise<void> {
    if (!this.ensureSignedIn()) return;
    await this.util.once(`chat room ${organizationId}`, async () => {
      const isHere = rememberView();
      const { room_id, is_new } = (await new PendingRequest().send(this.chats.getChatRoom(organizationId)))!;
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
    return !!(await new PendingRequest().send(this.chats.getMessagesByRoomID(room, { skip: 0, limit: 1 })))?.count;
  }

  /**
   * Sends a connection request to another business, or accepts the one it has sent. `report` runs just before. Resolves to the new state of
   * the connection, or `undefined` if it failed.
   */
  async connect(organizationId: string, report: () => void, isLimited = true): Promise<'Pending' | 'Connected' | undefined> {
    let status: 'Pending' | 'Connected' | undefined;
    await this.util.once(`connect ${organizationId}`, async () => {
      let known = this.requests.receivedFrom(organizationId);
      // Accepting a request isn't limited, but the received ones may not have loaded yet.
      if (!known && isLimited && isUsedUp('profile_connect')) known = (await this.requests.between(organizationId)).received;
      if ((isLimited && !known && !(await this.allows('profile_connect'))) || !this.ensureSignedIn()) return;
      report();
      const request = known ?? (await this.sendConnectionRequest(organizationId));
      if (request) {
        this.requests.invalidate();
        await new PendingRequest().send(this.web.editConnection(request._id, 'Connected'));
      }
      status = request ? 'Connected' : 'Pending';
      void this.util.presentToast(translate(request ? 'Accept Successfully' : 'Request Sent'));
    });
    return status;
  }
  /** Sends the request. Returns the other business's own request if there already is one, which can be accepted instead. */
  private async sendConnectionRequest(organizationId: string): Promise<ConnectionRecord | undefined> {
    try {
      await new PendingRequest().send(this.web.connectionCreate(organizationId));
    } catch (failure) {
      // The request may have arrived although its response was lost; the server then refuses a second one.
      const { sent, received } = await this.requests.between(organizationId);
      if (!sent && !received) throw failure;
      if (received) return received;
    } finally {
      // Reloads the allowance after failures, too, because the next tap checks it.
      this.util.getBucketDetails();
    }
    useAllowance('profile_connect');
    return undefined;
  }

  /** Sends guests to the login page, which then returns them here. */
  ensureSignedIn(): boolean {
    if (this.auth.hasToken()) return true;
    this.auth.rememberReturnPage(location.pathname + location.search);
    void this.nav.navigateForward(`/${routingURL.LoginPage}`);
    return false;
  }
}
