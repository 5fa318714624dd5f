import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, firstValueFrom, map, of, timeout } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { storage } from '@app/core/storage';
import { isUsedUp, useAllowance } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import type { LimitedAction } from '@app/records/people';
import { ChatService } from './chat.service';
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
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  /** Whether an action may go on. If not, the user has read why when the answer comes. */
  async allows(action: LimitedAction): Promise<boolean> {
    if (!isUsedUp(action)) return true;
    await this.overlays.dialog('YourLimitPopupComponent', { type: action });
    return false;
  }

  /**
   * Opens a chat, as `chatDetail` does. Only a chat that is new takes from the allowance. Asking for its room makes it, so a
   * tap that was refused leaves one behind, which must not open the way to the next.
   */
  async chat(...[organizationId, ...about]: Parameters<UtilService['chatDetail']>): Promise<void> {
    if (!this.isSignedIn()) return;
    await this.util.once(`chat room ${organizationId}`, async () => {
      const from = location.href;
      const { room_id, is_new } = (await new Patience().answer(this.chats.getChatRoom(organizationId)))!;
      const refused = storage.record('refusedRooms') ?? [];
      const isRefused = (is_new || refused.includes(room_id)) && isUsedUp('init_chat');
      const others = refused.filter(id => id !== room_id);
      storage.setRecord('refusedRooms', isRefused ? [...others, room_id] : others);
      // Whoever has gone on isn't taken elsewhere any more.
      if (location.href !== from) return;
      if (isRefused) return void (await this.allows('init_chat'));
      await this.util.chatDetail(organizationId, ...about);
    });
  }

  /** Asks another business for a connection, reported just before. True once the request is on its way. */
  async connect(organizationId: string, report: () => void, isLimited = true): Promise<boolean> {
    let isSent = false;
    await this.util.once(`connect ${organizationId}`, async () => {
      if ((isLimited && !(await this.allows('profile_connect'))) || !this.isSignedIn()) return;
      report();
      try {
        await new Patience().answer(this.web.connectionCreate(organizationId));
      } catch (failure) {
        if (!(await this.hasAsked(organizationId))) throw failure;
      } finally {
        // Refused or not, the next tap has to know what is left.
        this.util.getBucketDetails();
      }
      isSent = true;
      useAllowance('profile_connect');
      void this.util.presentToast(translate('Request Sent'));
    });
    return isSent;
  }

  /** A request may have arrived although its answer was lost; the next one is refused then. */
  private hasAsked(organizationId: string): Promise<boolean> {
    const found = this.web.getProfileDetail(organizationId).pipe(
      timeout(5000),
      map(({ data: { connection_status: link } }) => link?.connection_status === 'Pending' && link.receiver_org_id === organizationId),
      catchError(() => of(false)),
    );
    return firstValueFrom(found);
  }

  /** Guests are led to the login, and back. */
  isSignedIn(): boolean {
    if (this.auth.hasToken()) return true;
    this.auth.comeBackTo(location.pathname + location.search);
    void this.nav.navigateForward(`/${routingURL.LoginPage}`);
    return false;
  }
}
