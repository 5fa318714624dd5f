import { Component, inject, type OnInit } from '@angular/core';
import { map, type Observable, of, switchMap, tap } from 'rxjs';
import { addIcons } from '@app/core/icons';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import type { InvitedUser } from '@app/records/app';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import personAddOutline from '@icons/person-add-outline.svg';

const PAGE = 'Invite Users Page';

interface InviteParameters {
  data_create_mode: string;
  isUserCreated: boolean | string;
}

/** The people whom the business has invited to work with it here. */
@Component({ selector: 'app-user-invite-list', standalone: false, templateUrl: './user-invite-list.page.html' })
export class UserInviteListPage implements OnInit {
  private readonly web = inject(WebService);
  private readonly voriz = inject(VorizApiService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);

  readonly account = routingURL.MenuPage;
  vorizData?: InviteParameters;
  invitedUserList = new PagedList<InvitedUser>(({ skip, limit, search }) => this.getUserInvitedList(skip, limit, search), 5);

  constructor() {
    addIcons({ personAddOutline });
  }
  ngOnInit(): void {
    this.invitedUserList.restart();
  }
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
  /** What the platform counts as invited. It is asked once. */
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

  newMenuEvents(action: string): void {
    this._aws.triggerTraderEvent(TraderEventType.User_profile_actions, { sourcePage: PAGE, buttonName: `Tap on ${action}` });
  }
}
