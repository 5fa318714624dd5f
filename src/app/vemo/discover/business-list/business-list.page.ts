import { Component, inject, type OnInit, signal } from '@angular/core';
import { finalize, forkJoin, map, type Observable, of, race, ReplaySubject, switchMap, take, tap, timer } from 'rxjs';
import { Latest } from '@app/core/latest';
import { stillThere } from '@app/core/of-businesses';
import { PagedList } from '@app/core/paged-list';
import { storage } from '@app/core/storage';
import type { Page, Paging } from '@app/records/lists';
import type { BusinessDirectoryQuery, BusinessDirectoryRow, ConnectionRecord } from '@app/records/network';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import type { Look } from '@app/ui/look-head.component';
import { MarketTab } from '@app/ui/market-tab';
import { BusinessActions } from '@app/vemo/business/business-actions';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { BusinessCardComponent } from '@app/vemo/business/business-card.component';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';
import { MarketTabComponent } from '@app/ui/market-tab.component';
import { RequestButtonsComponent } from '@app/vemo/business/request-buttons.component';

const PAGE = 'Business List Page';
const PATIENCE = 3000;

/** Each page hangs on the one before it, so only a restart reads them again. */
class BusinessFeed extends PagedList<BusinessDirectoryRow> {
  override renew(): void {
    if (!this.rows().length) this.restart();
  }
}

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

  readonly list = new BusinessFeed(part => this.getBusinessList(part), 30);
  /** Whether the platform still sends what suits the business; where in the list everything else begins. */
  apply_preference = true;
  private others = 0;
  private readonly suiting = new Set<string>();
  /** What the rows that show were asked for with. */
  private asked: BusinessDirectoryQuery[] = [];
  private readonly renewing = new Latest();

  /** Who wants to connect, as known when the list began: nothing pushes its rows away later. */
  readonly connectionReceivedList = signal<ConnectionRecord[]>([]);
  private received: ConnectionRecord[] = [];
  /** Says so when the last question for them has ended. */
  private requestsKnown: Observable<unknown> = of(true);

  constructor() {
    super({ page: PAGE, shown: 'Business_sub_tab', removed: 'Business_filters_removed' });
  }

  readonly actions = new BusinessActions({ page: PAGE, limitsContacts: true, isForMembers: true });

  override ngOnInit(): void {
    this.connectionListReceived();
    super.ngOnInit();
  }
  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.util.getBucketDetails();
    this.renewConnections();
  }
  override segmentChanged(look: Look): void {
    this.list.limit = 50;
    super.segmentChanged(look);
  }
  override doRefresh(): void {
    this.connectionListReceived();
    super.doRefresh();
  }

  private getBusinessList({ skip, limit }: Paging): Observable<Page<BusinessDirectoryRow>> {
    if (!skip) {
      this.apply_preference = !this.filter.isSet;
      this.others = 0;
      this.suiting.clear();
      this.asked = [];
    }
    const page = (data: BusinessDirectoryRow[], isLast: boolean) => ({ data: stillThere(data), count: skip + limit + (isLast ? 0 : 1) });
    const unseen = (rows: BusinessDirectoryRow[]) => rows.filter(({ _id }) => !this.suiting.has(_id));
    // They stand above the list, which therefore waits for them, but not for long.
    const aboveKnown = skip ? of(true) : race(this.requestsKnown, timer(PATIENCE));
    return forkJoin([this.ask(skip - this.others, limit), aboveKnown.pipe(take(1))]).pipe(
      switchMap(([rows]) => {
        if (!skip) this.connectionReceivedList.set(this.received);
        const isLast = rows.length < limit;
        if (!this.apply_preference) return of(page(unseen(rows), isLast));
        for (const { _id } of rows) this.suiting.add(_id);
        if (!isLast) return of(page(rows, false));
        // What suits has ended; all others follow from their own beginning.
        this.apply_preference = false;
        this.others = skip;
        return this.ask(0, limit).pipe(map(rest => page([...rows, ...unseen(rest)], rest.length < limit)));
      }),
    );
  }
  private ask(skip: number, limit: number): Observable<BusinessDirectoryRow[]> {
    const { selected_category, selected_sub_category, selected_Country, selected_Trader, isSet } = this.filter;
    const ids = (list: readonly { _id: string }[]) => list.map(({ _id }) => _id);
    const query = {
      do_filter: isSet,
      guest_country: storage.text('userMode') === 'Guest' ? (storage.record('guestConfiguration')?.country._id ?? null) : null,
      category_ids: ids(selected_category()),
      sub_category_ids: ids(selected_sub_category()),
      countries: ids(selected_Country()),
      business_type: [],
      trader_type: selected_Trader().map(choice => choice.category_name),
      skip,
      limit,
      apply_preference: this.apply_preference,
      importOrExport: storage.record('sn-org-profile')?.trader_type,
      bucket: this.bucket,
    };
    return this.web.getRelatedBusiness(query).pipe(
      tap(() => this.asked.push(query)),
      map(({ datas }) => datas),
    );
  }

  // The user's own network

  /** A request can have been withdrawn, accepted or sent on other pages. Each row keeps its place. */
  private renewConnections(): void {
    const rows = this.list.rows();
    if (!rows.length || !storage.has('accessToken')) return;
    this.connectionListReceived();
    const before = new Map(rows.map(row => [row._id, row.connect_status]));
    this.renewing.run = forkJoin(this.asked.map(query => this.web.getRelatedBusiness(query))).subscribe({
      next: answers => {
        const now = new Map(answers.flatMap(({ datas }) => datas).map(row => [row._id, row.connect_status]));
        // What the user has done here meanwhile is newer than the answer.
        for (const row of rows) if (now.has(row._id) && row.connect_status === before.get(row._id)) row.connect_status = now.get(row._id);
        this.list.rows.update(all => [...all]);
      },
      error: () => undefined,
    });
  }
  private connectionListReceived(): void {
    if (!storage.has('accessToken')) return;
    const known = new ReplaySubject<true>(1);
    this.requestsKnown = known;
    const requests = this.web.getConnectionList('Received', { skip: 0, limit: 10 }).pipe(finalize(() => known.next(true)));
    requests.subscribe({
      next: ({ data }) => {
        this.received = data;
        // Who was accepted here stays, with a way to write.
        const stays = ({ _id }: ConnectionRecord) => this.actions.accepted().includes(_id) || data.some(request => request._id === _id);
        this.connectionReceivedList.set(this.list.rows().length ? this.connectionReceivedList().filter(stays) : data);
      },
      error: () => undefined,
    });
  }
  async connectionAccept(request: ConnectionRecord): Promise<void> {
    await this.actions.accept(request);
    this.renewConnections();
  }
  async connectionRemove(request: ConnectionRecord): Promise<void> {
    const isDone = await this.actions.decline(request);
    if (isDone) {
      this.received = this.connectionReceivedList().filter(other => other !== request);
      this.connectionReceivedList.set(this.received);
    }
    // Refused, it may have been withdrawn; without an answer, it may have been done all the same.
    this.renewConnections();
  }

  invitationList(): void {
    if (!this.gate.isSignedIn()) return;
    this._aws.triggerTraderEvent('Manage_my_network');
    void this.nav.navigateForward(`/${routingURL.ManageMyNetworkPage}`);
  }
}
