import { Directive, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { PagedList } from '@app/core/paged-list';
import { BLUE, GREEN } from '@app/device/status-bar';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import type { TierView } from './look-head.component';
import { MarketFilter } from './market-filter';

interface MarketTabOptions {
  /** The page's name in analytics events. */
  page: string;
  /** The analytics event for switching between All and Silver. */
  viewEvent?: TraderEventType;
  /** The analytics event for removing a value from the filter. */
  removeEvent: TraderEventType;
  /** Adds the filter "buy or sell", which only requirements have. */
  hasRequirementTypes?: boolean;
}

/**
 * The base class of the marketplace tabs: the views All and Silver, the filter, the link to the search, and a list that
 * reloads after each change. The page provides the list and shows it in `app-market-tab`:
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
  /** The current view. The tab bar (`vemo/tabs`) takes on its colour while this page is shown. */
  readonly tierView = signal<TierView>('all');

  protected readonly _aws = inject(AwsEventService);
  protected readonly gate = inject(UsageGate);
  protected readonly nav = inject(NavController);
  protected readonly util = inject(UtilService);

  // Subclasses pass this value, so nothing is injected here.
  // eslint-disable-next-line @angular-eslint/prefer-inject
  constructor(readonly options: MarketTabOptions) {
    this.filter = new MarketFilter({
      ...options,
      onChange: () => this.list.restart(),
      onClear: () => this.cleared(),
      onUnchanged: () => this.list.reload(),
    });
  }

  get bucket(): 'All' | 'Silver' {
    return this.tierView() === 'silver' ? 'Silver' : 'All';
  }

  ionViewWillEnter(): void {
    if (this.tierView() === 'silver' && !this.gate.ensureSignedIn()) {
      this.tierView.set('all');
      this.list.restart();
    }
    this.colour();
  }

  segmentChanged(view: TierView): void {
    const { page, viewEvent } = this.options;
    if (viewEvent) this._aws.triggerTraderEvent(viewEvent, { sourcePage: page });
    this.tierView.set(view === 'silver' && !this.gate.ensureSignedIn() ? 'all' : view);
    this.colour();
    this.list.restart();
  }
  /** Gives the phone's status bar the colour of the header below it. */
  private colour(): void {
    this.util.getStatusBar(this.tierView() === 'silver' ? BLUE : GREEN);
  }

  doRefresh(): void {
    this.list.restart();
  }

  /** Called on "Clear all", for pages that have further filters. */
  protected cleared(): void {
    return;
  }

  searchPage(): void {
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent('Search');
    void this.nav.navigateForward(`/${routingURL.SearchHistoryPage}`);
  }
}
