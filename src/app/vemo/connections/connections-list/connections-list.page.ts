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

// Analytics knows this page by two spellings: the first for opened profiles, the second for everything else.
const PAGE = 'Connection list Page';
const SOURCE = 'Connection List Page';

/** The connections of a business. */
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
  readonly actions = new BusinessActions({ page: SOURCE, isConnectionList: true });
  private readonly profileActions = new BusinessActions({ page: PAGE });
  readonly isOwnBusiness = isOwn;

  /** Whether the list belongs to the user's own business: only a party to a connection can remove it. */
  readonly isOwnList = computed(() => [storage.record('organization')?._id, storage.record('sn-org-profile')?._id].includes(this.id));

  ionViewWillLeave(): void {
    this.util.getBucketDetails();
  }
  doRefresh(): void {
    this.connectionList.restart();
  }

  profileDetail(business: BusinessDirectoryRow): void {
    this.profileActions.open(business);
  }
  async createcConnectionValidate(business: BusinessDirectoryRow): Promise<void> {
    // Accepting the other business's request needs no allowance.
    if (business.connect_status !== 'Pending' && isUsedUp('profile_connect')) {
      // The trailing space is intended: analytics counts the event under exactly this value.
      this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: SOURCE, userAction: 'Tap on Your Limit Pop-up ' });
    }
    if (await this.actions.connect(business)) this.connectionList.reload();
  }
  async sendOption(connection: ConnectionRecord): Promise<void> {
    if (!(await this.actions.chooseRemoval())) return;
    await this.actions.deleteConnection(connection, 'Connection Removed');
    // The connection may have been removed even if the response was lost.
    this.connectionList.reload();
  }
}
