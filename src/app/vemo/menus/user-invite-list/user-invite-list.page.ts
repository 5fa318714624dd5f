import { Component, inject } from '@angular/core';
import { map, type Observable, of, switchMap, tap } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { canRemove, type Viewer } from '@app/directors/director-status';
import type { InvitedUser } from '@app/records/app';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { MalaysiaService } from '@app/services/malaysia.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';
import { DateAgoPipe } from '@app/services/date-ago.pipe';

const PAGE = 'Invite Users Page';

interface InviteParameters {
  data_create_mode: string;
  isUserCreated: boolean | string;
}

/** The users whom the business has invited, including those who have joined. */
@Component({
  selector: 'app-user-invite-list',
  imports: [BaseModule, DateAgoPipe, ListFrameComponent, OutcomeComponent, RefreshComponent, StatusComponent, TileComponent],
  templateUrl: './user-invite-list.page.html',
})
export class UserInviteListPage {
  private readonly web = inject(WebService);
  private readonly voriz = inject(VorizApiService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly people = inject(MalaysiaService);
  private readonly util = inject(UtilService);

  readonly menuPage = routingURL.MenuPage;
  readonly translate = translate;
  readonly canRemove = canRemove;
  readonly viewer: Pick<Viewer, 'userId' | 'irremovableIds'> = {
    userId: storage.record('user_cred')?._id,
    irremovableIds: [storage.record('organization')?.created_by, storage.record('sn-org-profile')?.kycRequestedBy?._id],
  };
  readonly removing = new Sending();
  vorizData?: InviteParameters;
  readonly invitedUserList = new PagedList<InvitedUser>(({ skip, limit, search }) => this.getUserInvitedList(skip, limit, search), 5);

  doRefresh(): void {
    this.invitedUserList.restart();
  }

  private getUserInvitedList(skip: number, limit: number, search: string) {
    return this.getVorizData().pipe(
      switchMap(({ data_create_mode, isUserCreated }) =>
        this.web.getInvitedUserList({ skip, limit, search, data_create_mode, isUserCreated }),
      ),
    );
  }
  /** The parameters that define which users count as invited. Loaded once. */
  private getVorizData(): Observable<InviteParameters> {
    if (this.vorizData) return of(this.vorizData);
    return this.voriz.vorizZoltraService<InviteParameters>({ type: 'get-user-invite-parameters' }).pipe(
      map(answer => answer.value),
      tap(value => (this.vorizData = value)),
    );
  }

  async userInvite(): Promise<void> {
    this.newMenuEvents('Invite Businesses');
    if (await this.overlays.modal<boolean>('UserInvitePage')) this.invitedUserList.restart();
  }

  /** Revokes a user's access, e.g. after they left the business or were invited at a mistyped address. */
  async remove(user: InvitedUser): Promise<void> {
    const isSure = await this.overlays.ask({
      title: translate('remove-somebody', { name: user.name || user.email }),
      text: translate('remove-invited-text'),
      yes: translate('remove'),
      no: translate('cancel'),
      isDestructive: true,
    });
    if (!isSure || (await this.removing.send(this.people.removePartner(user._id))) === undefined) return;
    this.invitedUserList.reload();
    void this.util.presentToast(translate('Partner removed from the list'));
  }

  newMenuEvents(action: string): void {
    this._aws.triggerTraderEvent(TraderEventType.User_profile_actions, { sourcePage: PAGE, buttonName: `Tap on ${action}` });
  }
}
