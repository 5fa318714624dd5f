import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, Subject, throwError } from 'rxjs';
import { AppLife } from '@app/device/app-life';
import type { Page, Paging } from '@app/records/lists';
import { PagedList } from './paged-list';
import { WholeList } from './whole-list';

/** Creates a list as a page does, in an injection context. */
const create = <T>(make: () => T): T => TestBed.runInInjectionContext(make);

it('loads once its page has its inputs, unless it waits for `restart`', () => {
  @Component({ template: '' })
  class ListPage {
    readonly business = input('');
    readonly list = new PagedList<string>(() => of({ data: [this.business()], count: 1 }), 2);
    readonly other = new PagedList<string>(() => of({ data: [this.business()], count: 1 }), 2).waitForRestart();
  }
  const fixture = TestBed.createComponent(ListPage);
  fixture.componentRef.setInput('business', 'Kaveri Agro');
  fixture.detectChanges();
  const { list, other } = fixture.componentInstance;
  expect([list.rows(), other.state()]).toEqual([['Kaveri Agro'], 'first']);
});

describe('reloading a list', () => {
  it('loads all visible rows in few requests, and keeps the old ones if a request fails', () => {
    const rows = Array.from({ length: 1000 }, (_, i) => i);
    const asked: Paging[] = [];
    let isOffline = false;
    const load = ({ skip, limit }: Paging) => {
      asked.push({ skip, limit });
      return isOffline && skip ? throwError(() => 'offline') : of({ data: rows.slice(skip, skip + limit), count: rows.length });
    };
    const list = create(() => new PagedList<number>(load, 200));
    list.restart();
    list.loadMore();
    list.loadMore();
    rows[550] = -1;
    asked.length = 0;
    list.reload();
    expect(asked).toMatchObject([
      { skip: 0, limit: 300 },
      { skip: 300, limit: 300 },
    ]);
    expect(list.rows()).toEqual(rows.slice(0, 600));

    isOffline = true;
    const shown = list.rows();
    list.reload();
    // A new array with the same rows, so that the end of the page checks again whether more are needed.
    expect([list.rows() === shown, list.rows(), list.state()]).toEqual([false, shown, 'ready']);
    isOffline = false;
    list.loadMore();
    expect(asked.at(-1)).toMatchObject({ skip: 600, limit: 200 });
  });

  it('also works for a list without pages', () => {
    const answers = [of(['a']), of(['A', 'b']), throwError(() => 'offline')];
    const list = create(() => new WholeList<string>(() => answers.shift()!));
    list.restart();
    list.reload();
    expect(list.rows()).toEqual(['A', 'b']);
    list.reload();
    expect([list.rows(), list.state()]).toEqual([['A', 'b'], 'ready']);
  });
});

describe('when it shows again, a list', () => {
  const resumed = new Subject<void>();
  const asked = vi.fn(({ search }: { search: string }) => of({ data: search ? [search] : ['a', 'b'], count: 2 }));
  @Component({ template: '' })
  class ListPage {
    readonly list = new PagedList<string>(asked, 2);
  }
  const open = () => {
    TestBed.configureTestingModule({ providers: [{ provide: AppLife, useValue: { resumed } }] });
    const { nativeElement, componentInstance } = TestBed.createComponent(ListPage);
    asked.mockClear();
    return { page: nativeElement as HTMLElement, list: componentInstance.list };
  };

  it('reloads its rows, and keeps the old ones until the response arrives', () => {
    const { list } = open();
    resumed.next();
    expect(asked).not.toHaveBeenCalled();
    list.restart();
    const answer = new Subject<Page<string>>();
    asked.mockReturnValueOnce(answer as never);
    resumed.next();
    expect(list.rows()).toEqual(['a', 'b']);
    answer.next({ data: ['a', 'c'], count: 2 });
    answer.complete();
    expect(list.rows()).toEqual(['a', 'c']);
  });

  it('stays empty until there are rows', () => {
    const { list } = open();
    asked.mockReturnValueOnce(of({ data: [], count: 0 }));
    list.restart();
    const answer = new Subject<Page<string>>();
    asked.mockReturnValueOnce(answer as never);
    resumed.next();
    expect(list.isEmpty).toBe(true);
    answer.next({ data: ['a'], count: 1 });
    expect(list.rows()).toEqual(['a']);
  });

  it('searches at once for what the user has typed', () => {
    const { list } = open();
    list.restart();
    list.searchFor('pepper');
    resumed.next();
    expect(list.rows()).toEqual(['pepper']);
  });

  it('reloads once after another page, also after one that covered the tabs', () => {
    const { list, page: tab } = open();
    const frame = document.body.appendChild(document.createElement('div'));
    frame.append(tab);
    const tell = (page: HTMLElement, phase: string) => page.dispatchEvent(new Event(`ionView${phase}`));
    tell(frame, 'WillEnter');
    list.restart();
    asked.mockClear();

    for (const page of [tab, frame]) {
      tell(page, 'WillLeave');
      for (const shown of [frame, tab]) tell(shown, 'WillEnter');
      expect(asked).toHaveBeenCalledOnce();
      asked.mockClear();
    }
    // Another tab shows.
    tell(frame, 'WillLeave');
    tab.classList.add('ion-page-hidden');
    tell(frame, 'WillEnter');
    resumed.next();
    expect(asked).not.toHaveBeenCalled();
    tab.classList.remove('ion-page-hidden');
    tell(tab, 'WillEnter');
    expect(asked).toHaveBeenCalledOnce();
    frame.remove();
  });
});

it('lists all rows if a service leaves out the total, sends it as a text, or sends an empty row', () => {
  const rows = ['a', null, 'b', 'c', 'd'] as string[];
  for (const count of [undefined, null, '5'] as unknown as number[]) {
    const list = create(() => new PagedList<string>(({ skip, limit }) => of({ data: rows.slice(skip, skip + limit), count }), 2));
    list.restart();
    for (let page = 0; page < 4; page++) list.loadMore();
    expect([list.rows().join(''), list.hasMore]).toEqual(['abcd', false]);
  }
});

it.each<[string, unknown, string]>([
  ['nothing', null, 'ready'],
  ['an empty text', '', 'ready'],
  ['another text', 'none', 'failed'],
  ['an empty record', {}, 'ready'],
  ['another record', { text: 'none' }, 'failed'],
])('finishes loading when the service sends %s instead of rows', (_, data, state) => {
  const page = { data, count: 0 } as Page<string>;
  const lists = [create(() => new PagedList<string>(() => of(page), 2)), create(() => new WholeList<string>(() => of(page.data)))];
  for (const list of lists) {
    list.restart();
    expect([list.state(), list.rows()]).toEqual([state, []]);
  }
});

it('loads a larger page at once if a service has left out all rows of a page', () => {
  const asked: Paging[] = [];
  const load = ({ skip, limit }: Paging) => {
    asked.push({ skip, limit });
    return of({ data: skip + limit > 700 ? ['last'] : [], count: 700 });
  };
  const list = create(() => new PagedList<string>(load, 10));
  list.restart();
  expect(asked).toMatchObject([
    { skip: 0, limit: 10 },
    { skip: 10, limit: 100 },
    { skip: 110, limit: 500 },
    { skip: 610, limit: 500 },
  ]);
  expect([list.rows(), list.hasMore]).toEqual([['last'], false]);
});

it('shows every row once after a later row has moved to the top', () => {
  const rows = ['a', 'b', 'c', 'd', 'e'];
  const load = ({ skip, limit }: Paging) => of({ data: rows.slice(skip, skip + limit), count: rows.length });
  const list = create(() => new PagedList<string>(load, 2));
  list.restart();
  rows.unshift(...rows.splice(4));
  list.putFirst('e');
  list.loadMore();
  list.loadMore();
  expect(list.rows()).toEqual(rows);
  rows.unshift(...rows.splice(1, 1));
  list.putFirst('a', 'a');
  expect(list.rows()).toEqual(rows);
});
