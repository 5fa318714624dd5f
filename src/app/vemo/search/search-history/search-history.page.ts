import { Component, inject, type OnDestroy, signal, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, map } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { entriesOf } from '@app/core/entries';
import { LatestRequest } from '@app/core/latest-request';
import { LoadedRecord } from '@app/core/loaded-record';
import { splitAtMatch } from '@app/core/split-at-match';
import { translate } from '@app/core/words';
import type { SearchSuggestion } from '@app/records/network';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { BaseModule } from '@app/ui/base.module';

/** The start page of the search, with suggestions for the typed text and recent searches. */
@Component({
  selector: 'app-search-history',
  imports: [BaseModule, SearchFieldComponent],
  templateUrl: './search-history.page.html',
  styleUrl: './search-history.page.scss',
})
export class SearchHistoryPage implements OnDestroy {
  private readonly web = inject(WebService);
  private readonly auth = inject(AuthService);
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);

  readonly searchbar = viewChild.required<SearchFieldComponent>('autofocus');

  readonly search = signal('');
  readonly searchsugList = signal<SearchSuggestion[]>([]);
  /** The number of suggestions. */
  readonly limit = 3;
  readonly searchSkip = 0;
  /** The number of recent searches. */
  readonly searchLimit = 5;
  readonly recentSearch = () =>
    this.auth.hasToken()
      ? this.web.getRecentSearch({ skip: this.searchSkip, limit: this.searchLimit }).pipe(map(({ data }) => data))
      : EMPTY;
  readonly recentSearchResult = new LoadedRecord(this.recentSearch);
  readonly showLoader = signal(true);
  private search_timeout?: ReturnType<typeof setTimeout>;
  private readonly suggestionRequest = new LatestRequest();

  ionViewWillEnter(): void {
    setTimeout(() => this.searchbar().focus(), 300);
  }
  ngOnDestroy(): void {
    clearTimeout(this.search_timeout);
  }

  applyFilter(filterValue: string): void {
    this.search.set(filterValue);
    clearTimeout(this.search_timeout);
    this.search_timeout = setTimeout(() => (this.search() ? this.searchSuggestion() : this.clearSearch()), 250);
  }
  clearSearch(): void {
    this.suggestionRequest.stop();
    this.search.set('');
    this.searchsugList.set([]);
  }
  searchSuggestion(): void {
    // `LatestRequest` cancels the previous request, so that a late response for fewer letters can't replace the newer one.
    this.suggestionRequest.latest = this.web.getSearchSuggestion({ limit: this.limit, search: this.search() }).subscribe({
      next: ({ search_result }) => {
        this.showLoader.set(false);
        this.searchsugList.set(entriesOf(search_result).filter(({ name }) => name));
      },
      error: () => this.showLoader.set(false), // The search works without suggestions.
    });
  }

  get allResults(): string {
    return translate('all-results-for', { text: this.search() });
  }
  parts(name: string): [string, string, string] {
    return splitAtMatch(name, this.search().trim());
  }

  searchDetail(name: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Search_tap_on_recommendation);
    this.openResults(name);
  }
  seeallresult(): void {
    this.openResults(this.search());
  }
  /** Handles the Enter key. */
  onClickFunction(): void {
    this.openResults(this.search());
  }
  /** Opens the results. The text stays in the search box for when the user comes back. */
  openResults(text: string): void {
    if (!text) return;
    this.search.set(text);
    void this.nav.navigateForward([`/${routingURL.SearchListPage}`, text]);
  }
}
