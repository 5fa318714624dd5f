import { Component, inject, type OnDestroy, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AuthService } from '@app/auth/auth.service';
import { whenDrawn } from '@app/core/idle';
import { firstPicture } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import { currentTier } from '@app/core/usage-limit';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UnreadService } from '@app/services/unread.service';
import { UtilService } from '@app/services/util.service';
import { HairlineDirective } from '@app/ui/hairline.directive';
import { IonIcon } from '@app/core/icons';
import { PipeModule } from '@app/pipe.module';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';

/** The header of the home and the feed: the business with its tier, notifications and chats. */
@Component({
  selector: 'app-header',
  imports: [IonIcon, PipeModule, TierComponent, TileComponent],
  hostDirectives: [HairlineDirective],
  host: { class: 'head' },
  templateUrl: './header.component.html',
  styleUrl: './header.component.scss',
})
export class HeaderComponent implements OnInit, OnDestroy {
  private readonly auth = inject(AuthService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  readonly unread = inject(UnreadService);

  readonly snOrgProfile = signal(storage.record('sn-org-profile'));
  readonly organization = signal(storage.record('organization'));
  readonly tier = signal<string | undefined>(undefined);
  /** The tier loads separately, a moment after the sign-in. */
  private readonly tierSubscription = inject(UtilService).tierRefreshed.subscribe(() => this.refresh());

  ngOnInit(): void {
    this.refresh();
    whenDrawn(() => this.unread.getNotificationMeta());
  }
  ngOnDestroy(): void {
    this.tierSubscription.unsubscribe();
  }
  /** Reads the stored business again: its name, picture or tier may have changed. */
  refresh(): void {
    this.snOrgProfile.set(storage.record('sn-org-profile'));
    this.organization.set(storage.record('organization'));
    this.tier.set(this.organization() && currentTier()?.bucket_name);
  }
  get name(): string {
    return this.organization()?.organization_name ?? 'Zoltra Global';
  }
  get picture(): string | undefined {
    return firstPicture(this.snOrgProfile()?.media, 'display_picture');
  }

  homePage(): void {
    void this.nav.navigateForward(`/${routingURL.HomePage}`);
  }
  notificationPage(): void {
    if (!this.auth.hasToken()) return this.login();
    this.report(TraderEventType.Notifications);
    this.unread.clearNewNotification();
    void this.nav.navigateForward(`/${routingURL.NotificationListPage}`);
  }
  chatpage(): void {
    if (!this.auth.hasToken()) return this.login();
    this.report(TraderEventType.Chat);
    void this.nav.navigateForward(`/${routingURL.ChatListPage}`);
  }
  private login(): void {
    void this.nav.navigateForward(`/${routingURL.LoginPage}`);
  }
  private report(type: TraderEventType): void {
    this._aws.triggerTraderEvent(type);
  }
}
