import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import type { Paging } from '@app/records/lists';
import { PagedList } from './paged-list';
import { preferredFirst } from './preferred-first';

const rows = (...ids: number[]) => ids.map(id => ({ _id: String(id) }));

it.each([
  ['some of all', rows(3, 6, 9), [3, 6, 9, 1, 2, 4, 5, 7, 8]],
  ['a whole page', rows(3, 6), [3, 6, 1, 2, 4, 5, 7, 8, 9]],
  ['nothing', rows(), [1, 2, 3, 4, 5, 6, 7, 8, 9]],
])('a list whose reader is suited by %s goes on with everything else, and shows nothing twice', (_, suiting, shown) => {
  const all = rows(1, 2, 3, 4, 5, 6, 7, 8, 9);
  const load = ({ skip, limit }: Paging, preferred: boolean) => {
    const feed = preferred ? suiting : all;
    return of({ data: feed.slice(skip, skip + limit), count: feed.length });
  };
  const list = TestBed.runInInjectionContext(() => new PagedList(preferredFirst(load), 2));
  // Again from the top: the first run must leave nothing behind.
  for (let run = 0; run < 2; run++) {
    list.restart();
    for (let page = 0; page < 9; page++) list.more();
    expect(list.rows().map(row => Number(row._id))).toEqual(shown);
    expect(list.hasMore).toBe(false);
  }
});
