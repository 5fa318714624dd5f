import { Component, inject, type OnInit, signal } from '@angular/core';
import { finalize, forkJoin, map, type Observable, of, race, ReplaySubject, take, tap, timer } from 'rxjs';
import { rowsWithBusiness } from '@app/core/existing-businesses';
import { PagedList } from '@app/core/paged-list';
import { countSoFar, preferredFirst } from '@app/core/preferred-first';
import { storage } from '@app/core/storage';
import type { Page, Paging } from '@app/records/lists';
import type { BusinessDirectoryQuery, BusinessDirectoryRow, ConnectionRecord } from '@app/records/network';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import type { TierView } from '@app/ui/look-head.component';
import { idsOf } from '@app/ui/filter-kinds';
import { MarketTab } from '@app/ui/market-tab';
import { BusinessActions } from '@app/vemo/business/business-actions';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { BusinessCardComponent } from '@app/vemo/business/business-card.component';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';
import { MarketTabComponent } from '@app/ui/market-tab.component';
import { RequestButtonsComponent } from '@app/vemo/business/request-buttons.component';

const PAGE = 'Business List Page';
const REQUESTS_TIMEOUT = 3000;

/** The businesses of the platform: first those that suit the user's own, then all others. */
@Component({
  selector: 'app-business-list',
  imports: [BaseModule, BecomeSilverComponent, BusinessCardComponent, BusinessRowComponent, MarketTabComponent, RequestButtonsComponent],
  templateUrl: './business-list.page.html',
  styles: `
    .two {
      margin-top: 12px;
    }
  `,
})
export class BusinessListPage extends MarketTab<BusinessDirectoryRow> implements OnInit {
  private readonly web = inject(WebService);

  private readonly feed = preferredFirst<BusinessDirectoryRow>(
    (part, apply_preference) => this.requestBusinesses(part, apply_preference),
    () => !this.filter.isSet,
  );
  readonly list = new PagedList<BusinessDirectoryRow>(part => this.getBusinessList(part), 30);

  /** Received connection requests, shown above the list. New ones are added only when the list starts, so its rows don't jump later. */
  readonly connectionReceivedList = signal<ConnectionRecord[]>([]);
  /** The received requests as they were last loaded. */
  private receivedRequests: ConnectionRecord[] = [];
  /** Emits once the latest request for `receivedRequests` has finished. */
  private requestsLoaded: Observable<unknown> = of(true);

  constructor() {
    super({ page: PAGE, viewEvent: 'Business_sub_tab', removeEvent: 'Business_filters_removed' });
  }

  readonly actions = new BusinessActions({ page: PAGE, limitsContacts: true, isForMembers: true });

  ngOnInit(): void {
    this.connectionListReceived();
  }
  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.util.getBucketDetails();
    // The first time, `ngOnInit` has already asked.
    if (this.list.state() !== 'first') this.connectionListReceived();
  }
  override segmentChanged(tierView: TierView): void {
    // From now on every request loads more businesses, also after a change back to "All".
    this.list.limit = 50;
    super.segmentChanged(tierView);
  }
  override doRefresh(): void {
    this.connectionListReceived();
    super.doRefresh();
  }

  private getBusinessList(part: Paging): Observable<Page<BusinessDirectoryRow>> {
    const rows = this.feed(part);
    if (this.list.rows().length) return rows;
    // The connection requests are shown above the list, so its first page waits for them, but only up to `REQUESTS_TIMEOUT`.
    const requestsOrTimeout = race(this.requestsLoaded, timer(REQUESTS_TIMEOUT)).pipe(take(1));
    return forkJoin([rows, requestsOrTimeout]).pipe(
      tap(() => this.connectionReceivedList.set(this.receivedRequests)),
      map(([page]) => page),
    );
  }
  private requestBusinesses(part: Paging, apply_preference: boolean): Observable<Page<BusinessDirectoryRow>> {
    const { category, sub_category, country, business_type } = this.filter.selection();
    const query: BusinessDirectoryQuery = {
      do_filter: this.filter.isSet,
      guest_country: storage.text('userMode') === 'Guest' ? (storage.record('guestConfiguration')?.country._id ?? null) : null,
      category_ids: idsOf(category),
      sub_category_ids: idsOf(sub_category),
      countries: idsOf(country),
      business_type: [],
      trader_type: business_type.map(choice => choice.category_name),
      ...part,
      apply_preference,
      importOrExport: storage.record('sn-org-profile')?.trader_type ?? storage.text('trader_type'),
      bucket: this.bucket,
    };
    return this.web.getRelatedBusiness(query).pipe(map(({ datas }) => ({ data: rowsWithBusiness(datas), count: countSoFar(part, datas) })));
  }

  // The user's own network

  async connect(business: BusinessDirectoryRow): Promise<void> {
    if (await this.actions.connect(business)) this.list.reload();
  }
  private connectionListReceived(): void {
    if (!storage.has('accessToken')) return;
    const loaded = new ReplaySubject<true>(1);
    this.requestsLoaded = loaded;
    const requests = this.web.getConnectionList('Received', { skip: 0, limit: 10 }).pipe(finalize(() => loaded.next(true)));
    requests.subscribe({
      next: ({ data }) => {
        this.receivedRequests = data;
        // Requests accepted on this page stay visible, now with a chat button.
        const isStillShown = (shown: ConnectionRecord) => this.actions.isAccepted(shown) || data.some(({ _id }) => _id === shown._id);
        this.connectionReceivedList.set(this.list.rows().length ? this.connectionReceivedList().filter(isStillShown) : data);
      },
      error: () => undefined,
    });
  }
  private reloadAll(): void {
    this.connectionListReceived();
    this.list.reload();
  }
  async connectionAccept(request: ConnectionRecord): Promise<void> {
    await this.actions.accept(request);
    this.reloadAll();
  }
  async connectionRemove(request: ConnectionRecord): Promise<void> {
    const isDone = await this.actions.decline(request);
    if (isDone) {
      this.receivedRequests = this.connectionReceivedList().filter(other => other !== request);
      this.connectionReceivedList.set(this.receivedRequests);
    }
    // Reloads even after a failure: the request may have been withdrawn, or declined although the response was lost.
    this.reloadAll();
  }

  invitationList(): void {
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent('Manage_my_network');
    void this.nav.navigateForward(`/${routingURL.ManageMyNetworkPage}`);
  }
}
