import { Component, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { PagedList } from '@app/core/paged-list';
import { storage } from '@app/core/storage';
import type { ConnectionRecord } from '@app/records/network';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BusinessActions } from '@app/vemo/business/business-actions';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { ReachButtonsComponent } from '@app/vemo/business/reach-buttons.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RequestButtonsComponent } from '@app/vemo/business/request-buttons.component';

const PAGE = 'Manage Network';
const LIMIT = 10;

type Tab = 'receive' | 'sent' | 'connections';

/** Received and sent connection requests, and the connections of the business. */
@Component({
  selector: 'app-manage-my-network',
  imports: [
    BaseModule,
    BecomeSilverComponent,
    BusinessRowComponent,
    ListFrameComponent,
    ReachButtonsComponent,
    RefreshComponent,
    RequestButtonsComponent,
    RouterLink,
  ],
  templateUrl: './manage-my-network.page.html',
  styles: `
    .two {
      flex-basis: 100%;
    }
    /* The tabs keep their place when the numbers come. */
    .count {
      display: inline-block;
      min-width: 2ch;
    }
  `,
})
export class ManageMyNetworkPage {
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly _aws = inject(AwsEventService);

  readonly directory = routingURL.BusinessListPage;
  readonly actions = new BusinessActions({ page: PAGE, isConnectionList: true });

  readonly type = signal<Tab>('receive');
  readonly connectionReceivedList = new PagedList<ConnectionRecord>(part => this.web.getConnectionList('Received', part), LIMIT);
  readonly connectionSentList = new PagedList<ConnectionRecord>(part => this.web.getConnectionList('Sent', part), LIMIT);
  readonly myConnection = new PagedList<ConnectionRecord>(
    part => this.web.getMyConnectionList(storage.record('organization')?._id ?? '', part),
    LIMIT,
  );
  readonly tabs: readonly { type: Tab; word: string; list: PagedList<ConnectionRecord>; emptyTitle: string; text: string }[] = [
    {
      type: 'receive',
      word: 'received',
      list: this.connectionReceivedList,
      emptyTitle: 'no-requests-received',
      text: 'no-requests-received-text',
    },
    { type: 'sent', word: 'sent', list: this.connectionSentList, emptyTitle: 'no-requests-sent', text: 'no-requests-sent-text' },
    { type: 'connections', word: 'connections', list: this.myConnection, emptyTitle: 'no-connections', text: 'no-requests-sent-text' },
  ];

  get tab() {
    return this.tabs.find(tab => tab.type === this.type())!;
  }

  ionViewWillEnter(): void {
    this.util.getBucketDetails();
  }
  doRefresh(): void {
    for (const { list } of this.tabs) list.restart();
  }

  manageNetworkTab(type: Tab): void {
    this.type.set(type);
    this._aws.triggerTraderEvent(TraderEventType.Manage_my_network_tab, { sourcePage: PAGE });
  }

  async connectionAccept(request: ConnectionRecord): Promise<void> {
    if (this.actions.changingIds().includes(request._id)) return;
    const list = this.connectionReceivedList;
    const isDone = await this.actions.accept(request);
    if (isDone) {
      // The request no longer counts, but its row stays, now with a chat button.
      const rows = list.rows();
      list.remove(request);
      list.rows.set(rows);
    } else {
      // The request may have been withdrawn, or accepted although the response was lost.
      list.reload();
    }
    this.myConnection.reload();
  }
  async connectionRemove(connection: ConnectionRecord, kind: 'my' | 'Sent' | 'Received'): Promise<void> {
    const { message, event, list } = {
      my: { message: 'Removed Successfully', event: TraderEventType.Sent_withdraw, list: this.myConnection },
      Sent: { message: 'Withdrawed Successfully', event: TraderEventType.Sent_withdraw, list: this.connectionSentList },
      Received: { message: 'Declined Successfully', event: TraderEventType.Invitations_decline, list: this.connectionReceivedList },
    }[kind];
    if (await this.actions.deleteConnection(connection, message, event)) list.remove(connection);
    // Also after a failure: the request may have been withdrawn meanwhile.
    list.reload();
  }
  async sendOption(connection: ConnectionRecord): Promise<void> {
    if (await this.actions.chooseRemoval()) await this.connectionRemove(connection, 'my');
  }
}
