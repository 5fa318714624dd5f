import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, Subject, throwError } from 'rxjs';
import { AppLife } from '@app/device/app-life';
import type { Page, Paging } from '@app/records/lists';
import { PagedList } from './paged-list';
import { WholeList } from './whole-list';

/** As a page makes it. */
const made = <T>(make: () => T): T => TestBed.runInInjectionContext(make);

it('begins once its page has its inputs, unless it is for later', () => {
  @Component({ template: '' })
  class ListPage {
    readonly business = input('');
    readonly list = new PagedList<string>(() => of({ data: [this.business()], count: 1 }), 2);
    readonly other = new PagedList<string>(() => of({ data: [this.business()], count: 1 }), 2).later();
  }
  const fixture = TestBed.createComponent(ListPage);
  fixture.componentRef.setInput('business', 'Kaveri Agro');
  fixture.detectChanges();
  const { list, other } = fixture.componentInstance;
  expect([list.rows(), other.state()]).toEqual([['Kaveri Agro'], 'first']);
});

describe('renewing a list', () => {
  it('reads all rows that were loaded in few parts, and keeps them when one fails', () => {
    const rows = Array.from({ length: 1000 }, (_, i) => i);
    const asked: Paging[] = [];
    let isOffline = false;
    const load = ({ skip, limit }: Paging) => {
      asked.push({ skip, limit });
      return isOffline && skip ? throwError(() => 'offline') : of({ data: rows.slice(skip, skip + limit), count: rows.length });
    };
    const list = made(() => new PagedList<number>(load, 200));
    list.restart();
    list.more();
    list.more();
    rows[550] = -1;
    asked.length = 0;
    list.renew();
    expect(asked).toMatchObject([
      { skip: 0, limit: 300 },
      { skip: 300, limit: 300 },
    ]);
    expect(list.rows()).toEqual(rows.slice(0, 600));

    isOffline = true;
    const shown = list.rows();
    list.renew();
    // Another list with the same rows: the end of the page looks whether more is wanted.
    expect([list.rows() === shown, list.rows(), list.state()]).toEqual([false, shown, 'ready']);
    isOffline = false;
    list.more();
    expect(asked.at(-1)).toMatchObject({ skip: 600, limit: 200 });
  });

  it('reads one that comes whole again, too, and keeps it when it fails', () => {
    const answers = [of(['a']), of(['A', 'b']), throwError(() => 'offline')];
    const list = made(() => new WholeList<string>(() => answers.shift()!));
    list.restart();
    list.renew();
    expect(list.rows()).toEqual(['A', 'b']);
    list.renew();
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

  it('reads its rows again, and keeps them until they are there', () => {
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

  it('searches for what was typed', () => {
    const { list } = open();
    list.restart();
    list.type('pepper');
    resumed.next();
    expect(list.rows()).toEqual(['pepper']);
  });

  it('reads them again after another page, also one over the frame of its tab, and once', () => {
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

it('lists what there is when a service leaves out the number of rows, sends it as a text, or sends an empty one among them', () => {
  const rows = ['a', null, 'b', 'c', 'd'] as string[];
  for (const count of [undefined, null, '5'] as unknown as number[]) {
    const list = made(() => new PagedList<string>(({ skip, limit }) => of({ data: rows.slice(skip, skip + limit), count }), 2));
    list.restart();
    for (let page = 0; page < 4; page++) list.more();
    expect([list.rows().join(''), list.hasMore]).toEqual(['abcd', false]);
  }
});

it.each<[string, unknown, string]>([
  ['nothing', null, 'ready'],
  ['an empty text', '', 'ready'],
  ['another text', 'none', 'failed'],
  ['an empty record', {}, 'ready'],
  ['another record', { text: 'none' }, 'failed'],
])('ends also when %s stands in the place of the rows', (_, data, state) => {
  const page = { data, count: 0 } as Page<string>;
  const lists = [made(() => new PagedList<string>(() => of(page), 2)), made(() => new WholeList<string>(() => of(page.data)))];
  for (const list of lists) {
    list.restart();
    expect([list.state(), list.rows()]).toEqual([state, []]);
  }
});

it('asks for more at once where a service has left out a whole page', () => {
  const asked: Paging[] = [];
  const load = ({ skip, limit }: Paging) => {
    asked.push({ skip, limit });
    return of({ data: skip + limit > 700 ? ['last'] : [], count: 700 });
  };
  const list = made(() => new PagedList<string>(load, 10));
  list.restart();
  expect(asked).toMatchObject([
    { skip: 0, limit: 10 },
    { skip: 10, limit: 100 },
    { skip: 110, limit: 500 },
    { skip: 610, limit: 500 },
  ]);
  expect([list.rows(), list.hasMore]).toEqual([['last'], false]);
});

it('leaves out no row and reads none twice after another has come up from further down', () => {
  const rows = ['a', 'b', 'c', 'd', 'e'];
  const load = ({ skip, limit }: Paging) => of({ data: rows.slice(skip, skip + limit), count: rows.length });
  const list = made(() => new PagedList<string>(load, 2));
  list.restart();
  rows.unshift(...rows.splice(4));
  list.putFirst('e');
  list.more();
  list.more();
  expect(list.rows()).toEqual(rows);
  rows.unshift(...rows.splice(1, 1));
  list.putFirst('a', 'a');
  expect(list.rows()).toEqual(rows);
});
