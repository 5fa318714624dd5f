import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { PagedList } from '@app/core/paged-list';
import { storage } from '@app/core/storage';
import { isUsedUp } from '@app/core/usage-limit';
import { isOwn } from '@app/core/session';
import type { BusinessDirectoryRow, ConnectionRecord } from '@app/records/network';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BusinessActions } from '@app/vemo/business/business-actions';
import { BaseModule } from '@app/ui/base.module';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';
import { ConnectButtonComponent } from '@app/vemo/business/connect-button.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { ReachButtonsComponent } from '@app/vemo/business/reach-buttons.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';

const PAGE = 'Connection list Page';
const SOURCE = 'Connection List Page';

/** The businesses with which a business is connected. */
@Component({
  selector: 'app-connections-list',
  imports: [
    BaseModule,
    BusinessRowComponent,
    ConnectButtonComponent,
    ListFrameComponent,
    ReachButtonsComponent,
    RefreshComponent,
    RouterLink,
    StatusComponent,
  ],
  templateUrl: './connections-list.page.html',
})
export class ConnectionsListPage {
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly _aws = inject(AwsEventService);

  readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  readonly directory = routingURL.BusinessListPage;
  readonly connectionList = new PagedList<ConnectionRecord>(part => this.web.getMyConnectionList(this.id, part), 10);
  readonly actions = new BusinessActions({ page: SOURCE, isNetwork: true });
  private readonly visits = new BusinessActions({ page: PAGE });
  readonly isOwnBusiness = isOwn;

  /** Only the two sides of a connection can end it. */
  readonly isOwn = computed(() => [storage.record('organization')?._id, storage.record('sn-org-profile')?._id].includes(this.id));

  ionViewWillLeave(): void {
    this.util.getBucketDetails();
  }
  doRefresh(): void {
    this.connectionList.restart();
  }

  profileDetail(business: BusinessDirectoryRow): void {
    this.visits.open(business);
  }
  async createcConnectionValidate(business: BusinessDirectoryRow): Promise<void> {
    if (isUsedUp('profile_connect')) {
      // The blank at its end belongs to the name under which this is counted.
      this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: SOURCE, userAction: 'Tap on Your Limit Pop-up ' });
    }
    if (await this.actions.connect(business)) this.connectionList.renew();
  }
  async sendOption(connection: ConnectionRecord): Promise<void> {
    if (!(await this.actions.wantsRemoval())) return;
    await this.actions.end(connection, 'Connection Removed');
    // Without an answer it may have ended all the same.
    this.connectionList.renew();
  }
}
