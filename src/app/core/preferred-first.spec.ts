import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import type { Paging } from '@app/records/lists';
import { PagedList } from './paged-list';
import { preferredFirst } from './preferred-first';

const rows = (...ids: number[]) => ids.map(id => ({ _id: String(id) }));

it.each([
  ['some preferred rows', rows(3, 6, 9), [3, 6, 9, 1, 2, 4, 5, 7, 8]],
  ['a full page of preferred rows', rows(3, 6), [3, 6, 1, 2, 4, 5, 7, 8, 9]],
  ['no preferred rows', rows(), [1, 2, 3, 4, 5, 6, 7, 8, 9]],
])('a list begins with %s, continues with all others and shows none twice', (_, suiting, shown) => {
  const all = rows(1, 2, 3, 4, 5, 6, 7, 8, 9);
  const load = ({ skip, limit }: Paging, preferred: boolean) => {
    const feed = preferred ? suiting : all;
    return of({ data: feed.slice(skip, skip + limit), count: feed.length });
  };
  const list = TestBed.runInInjectionContext(() => new PagedList(preferredFirst(load), 2));
  // Loads the list twice: the first run must not affect the second.
  for (let run = 0; run < 2; run++) {
    list.restart();
    for (let page = 0; page < 9; page++) list.loadMore();
    expect(list.rows().map(row => Number(row._id))).toEqual(shown);
    expect(list.hasMore).toBe(false);
  }
});
