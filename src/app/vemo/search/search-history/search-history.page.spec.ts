import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import type { SearchSuggestion } from '@app/records/network';
import { WebService } from '@app/services/web.service';
import { sessionProviders, waysTaken } from '../../../../test-session';
import { SearchHistoryPage } from './search-history.page';

describe('the search page', () => {
  const answers: Record<string, Subject<{ search_result: SearchSuggestion[] }>> = {};
  const web = {
    getSearchSuggestion: vi.fn(({ search }: { search: string }) => (answers[search] = new Subject())),
    getRecentSearch: vi.fn(),
  };
  let page: SearchHistoryPage;
  let ways: string[];

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      imports: [SearchHistoryPage],
      providers: [...sessionProviders(), { provide: WebService, useValue: web }],
    });
    ways = waysTaken();
    page = TestBed.createComponent(SearchHistoryPage).componentInstance;
    TestBed.tick();
  });

  const type = (text: string, pause = 250) => {
    page.applyFilter(text);
    vi.advanceTimersByTime(pause);
  };
  const answer = (search: string) => answers[search].next({ search_result: [{ _id: '1', name: search + '…', type: 'product' }] });
  const names = () => page.searchsugList().map(found => found.name);

  it('asks once for each pause, and drops the answer to fewer letters', () => {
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

  it('opens nothing for an empty text, and asks for no recent searches of guests', () => {
    page.onClickFunction();
    page.seeallresult();
    page.searchDetail('');
    expect(ways).toEqual([]);
    page.applyFilter('rice/flour');
    page.onClickFunction();
    expect(ways).toEqual(['forward /search-results/rice/flour']);
    expect(web.getRecentSearch).not.toHaveBeenCalled();
  });
});
