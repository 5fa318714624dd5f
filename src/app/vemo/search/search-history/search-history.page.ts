import { Component, inject, type OnDestroy, signal, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, map } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { Latest } from '@app/core/latest';
import { Loaded } from '@app/core/loaded';
import { partAt } from '@app/core/part-at';
import { translate } from '@app/core/words';
import type { SearchSuggestion } from '@app/records/network';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { BaseModule } from '@app/ui/base.module';

/** Where a search begins: what the typed letters may mean, and what was searched for before. */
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
  readonly limit = 3;
  readonly searchSkip = 0;
  readonly searchLimit = 5;
  readonly recentSearch = () =>
    this.auth.hasToken()
      ? this.web.getRecentSearch({ skip: this.searchSkip, limit: this.searchLimit }).pipe(map(({ data }) => data))
      : EMPTY;
  readonly recentSearchResult = new Loaded(this.recentSearch);
  readonly showLoader = signal(true);
  private search_timeout?: ReturnType<typeof setTimeout>;
  private readonly asked = new Latest();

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
    this.asked.stop();
    this.search.set('');
    this.searchsugList.set([]);
  }
  searchSuggestion(): void {
    // An answer to fewer letters must not take the place of this one's.
    this.asked.run = this.web.getSearchSuggestion({ limit: this.limit, search: this.search() }).subscribe({
      next: ({ search_result }) => {
        this.showLoader.set(false);
        this.searchsugList.set(search_result);
      },
      error: () => this.showLoader.set(false), // The results can be had without suggestions.
    });
  }

  get allResults(): string {
    return translate('all-results-for', { text: this.search() });
  }
  parts(name: string): [string, string, string] {
    return partAt(name, this.search().trim());
  }

  searchDetail(name: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Search_tap_on_recommendation);
    this.openResults(name);
  }
  seeallresult(): void {
    this.openResults(this.search());
  }
  onClickFunction(): void {
    this.openResults(this.search());
  }
  /** Who comes back finds in the box what they have searched for. */
  openResults(text: string): void {
    if (!text) return;
    this.search.set(text);
    void this.nav.navigateForward([`/${routingURL.SearchListPage}`, text]);
  }
}
