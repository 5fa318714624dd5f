import { Directive, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { PagedList } from '@app/core/paged-list';
import { BAR } from '@app/device/status-bar';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import type { Look } from './look-head.component';
import { MarketFilter } from './market-filter';

/** What a tab of the market says of itself. */
interface MarketHost {
  /** Its name in reports. */
  page: string;
  /** The report of a change between All and Silver. */
  shown?: TraderEventType;
  /** The report that a value was taken out of the filter. */
  removed: TraderEventType;
  /** Only requirements are bought or sold. */
  hasTypes?: boolean;
}

/**
 * What all tabs of the market do: the looks All and Silver, the filter, the way to the search, and a list that begins
 * anew after each change. The page brings its list and shows it in `app-market-tab`:
 *
 *   class BusinessListPage extends MarketTab<BusinessDirectoryRow> {
 *     readonly list = new PagedList<BusinessDirectoryRow>(part => this.getBusinessList(part), 30);
 *     constructor() { super({ page: 'Business List Page', … }); }
 *   }
 */
@Directive()
export abstract class MarketTab<T> {
  abstract readonly list: PagedList<T>;
  readonly filter: MarketFilter;
  /** The bar at the foot takes it on while this page shows. */
  readonly look = signal<Look>('all');

  protected readonly _aws = inject(AwsEventService);
  protected readonly gate = inject(UsageGate);
  protected readonly nav = inject(NavController);
  protected readonly util = inject(UtilService);

  // Only the pages make it, so nothing is injected here.
  // eslint-disable-next-line @angular-eslint/prefer-inject
  constructor(readonly host: MarketHost) {
    this.filter = new MarketFilter({
      ...host,
      changed: () => this.list.restart(),
      cleared: () => this.cleared(),
      unchanged: () => this.list.renew(),
      back: () => this.colour(),
    });
  }

  get bucket(): 'All' | 'Silver' {
    return this.look() === 'silver' ? 'Silver' : 'All';
  }

  ionViewWillEnter(): void {
    if (this.look() === 'silver' && !this.gate.isSignedIn()) {
      this.look.set('all');
      this.list.restart();
    }
    this.colour();
  }

  segmentChanged(look: Look): void {
    const { page, shown } = this.host;
    if (shown) this._aws.triggerTraderEvent(shown, { sourcePage: page });
    this.look.set(look === 'silver' && !this.gate.isSignedIn() ? 'all' : look);
    this.colour();
    this.list.restart();
  }
  /** The phone's own bar goes on where the head ends. */
  protected colour(): void {
    this.util.getStatusBar(this.look() === 'silver' ? BAR.silver : BAR.brand);
    this.util.getStatusBartext();
  }

  doRefresh(): void {
    this.list.restart();
  }

  /** "Clear all" was tapped: for what else the page narrows its list by. */
  protected cleared(): void {
    return;
  }

  searchPage(): void {
    if (!this.gate.isSignedIn()) return;
    this._aws.triggerTraderEvent('Search');
    void this.nav.navigateForward(`/${routingURL.SearchHistoryPage}`);
  }
}
