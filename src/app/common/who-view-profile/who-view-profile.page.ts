import { Component, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { finalize, map, type Observable } from 'rxjs';
import { businessPage } from '@app/core/address';
import { LoadedRecord } from '@app/core/loaded-record';
import { PagedList } from '@app/core/paged-list';
import { tapMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { ProfileView } from '@app/records/network';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { type Relation, relationOf } from '@app/vemo/business/connection-with';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';
import { DateAgoPipe } from '@app/services/date-ago.pipe';

const PAGE = 'Who Viewed Profile Page';

/** The businesses that viewed the profile of the user's business, the latest first. */
@Component({
  selector: 'app-who-view-profile',
  imports: [
    BaseModule,
    BecomeSilverComponent,
    DateAgoPipe,
    ListFrameComponent,
    RefreshComponent,
    RouterLink,
    StatusComponent,
    TileComponent,
  ],
  templateUrl: './who-view-profile.page.html',
  styleUrl: './who-view-profile.page.scss',
})
export class WhoViewProfilePage {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);
  private readonly gate = inject(UsageGate);
  private readonly sheets = inject(ActionSheetController);

  readonly account = routingURL.MenuPage;
  readonly directory = routingURL.BusinessListPage;
  readonly period = translate('views-in-the-last-days', { days: 30 });
  readonly viewProfile = new PagedList<ProfileView>(({ skip, limit }) => this.whoViewProfile(skip, limit), 10);
  readonly viewProfileCount = signal(0);
  readonly profileDetailData = new LoadedRecord(() =>
    this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? '').pipe(map(({ data }) => data)),
  );
  /** The ids of businesses and connections with a request in progress. */
  readonly busyIds = signal<readonly string[]>([]);

  doRefresh(): void {
    this.viewProfile.restart();
  }

  private whoViewProfile(skip: number, limit: number) {
    return this.web.getViewProfile({ skip, limit }).pipe(
      map(({ filtered_data, days_count, count_document }) => {
        this.viewProfileCount.set(days_count);
        return { data: filtered_data, count: count_document };
      }),
    );
  }

  profileDetail(profileId: string | undefined, viewer: ProfileView): void {
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_business_profile, { sourcePage: PAGE });
    // The page of a business also accepts the id of its organisation.
    const id = profileId ?? viewer._id._id.organization_id;
    void this.nav.navigateForward(businessPage(id, viewer._id.organization_name));
  }

  /** The relation between the two businesses, which decides what the user can do here. */
  relation({ connection_status }: ProfileView): Relation {
    return relationOf(connection_status);
  }

  async createcConnection(organizationId: string): Promise<void> {
    const isSent = await this.gate.connect(organizationId, () => {
      this.markBusy(organizationId);
      this._aws.triggerTraderEvent(TraderEventType.Viewed_profiles_connect, { sourcePage: PAGE });
    });
    this.markDone(organizationId);
    if (isSent) this.viewProfile.reload();
  }
  connectionAccept(connectionId: string): void {
    this.change(connectionId, this.web.editConnection(connectionId, 'Connected'), 'Accept Successfully');
  }
  connectionRemove(connectionId: string): void {
    this.change(connectionId, this.web.deleteConnection(connectionId), 'Deleted Successfully');
  }

  private markBusy(id: string): void {
    this.busyIds.update(ids => [...ids, id]);
  }
  private markDone(id: string): void {
    this.busyIds.update(ids => ids.filter(other => other !== id));
  }
  private change(connectionId: string, request: Observable<unknown>, message: string): void {
    if (this.busyIds().includes(connectionId)) return;
    this.markBusy(connectionId);
    request.pipe(finalize(() => this.markDone(connectionId))).subscribe({
      next: () => {
        this.viewProfile.reload();
        void this.util.presentToast(translate(message));
      },
      error: (failure: unknown) => void this.util.presentToast(tapMessage(failure)),
    });
  }

  async more(viewer: ProfileView): Promise<void> {
    const id = viewer.connection_status?._id;
    if (!id) return;
    const text = translate(this.relation(viewer) === 'connected' ? 'remove-the-connection' : 'withdraw-the-request');
    const sheet = await this.sheets.create({
      header: viewer._id.organization_name,
      buttons: [
        { text, icon: 'trash-outline', role: 'destructive', handler: () => this.connectionRemove(id) },
        { text: translate('cancel'), icon: 'close-outline', role: 'cancel' },
      ],
    });
    await sheet.present();
  }

  subscriptionPlan(): void {
    void this.nav.navigateForward(`/${routingURL.SubscriptionPage}`);
  }
}
