import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import type { SearchSuggestion } from '@app/records/network';
import { WebService } from '@app/services/web.service';
import { sessionProviders, recordedNavigation } from '../../../../test-session';
import { SearchHistoryPage } from './search-history.page';

describe('the search page', () => {
  const answers: Record<string, Subject<{ search_result: SearchSuggestion[] }>> = {};
  const web = {
    getSearchSuggestion: vi.fn(({ search }: { search: string }) => (answers[search] = new Subject())),
    getRecentSearch: vi.fn(),
  };
  let page: SearchHistoryPage;
  let navigations: string[];

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      imports: [SearchHistoryPage],
      providers: [...sessionProviders(), { provide: WebService, useValue: web }],
    });
    navigations = recordedNavigation();
    page = TestBed.createComponent(SearchHistoryPage).componentInstance;
    TestBed.tick();
  });

  const type = (text: string, pause = 250) => {
    page.applyFilter(text);
    vi.advanceTimersByTime(pause);
  };
  const answer = (search: string) => answers[search].next({ search_result: [{ _id: '1', name: search + '…', type: 'product' }] });
  const names = () => page.searchsugList().map(found => found.name);

  it('requests suggestions after each pause in typing, and ignores late ones for an earlier text', () => {
    type('p', 100);
    type('pe');
    type('pep');
    expect(web.getSearchSuggestion.mock.calls.map(([asked]) => asked.search)).toEqual(['pe', 'pep']);
    answer('pep');
    answer('pe');
    expect(names()).toEqual(['pep…']);
    type('');
    expect(names()).toEqual([]);
    expect(web.getSearchSuggestion).toHaveBeenCalledTimes(2);
  });

  it('opens nothing for an empty text, and loads no recent searches for guests', () => {
    page.onClickFunction();
    page.seeallresult();
    page.searchDetail('');
    expect(navigations).toEqual([]);
    page.applyFilter('rice/flour');
    page.onClickFunction();
    expect(navigations).toEqual(['forward /search-results/rice/flour']);
    expect(web.getRecentSearch).not.toHaveBeenCalled();
  });
});
