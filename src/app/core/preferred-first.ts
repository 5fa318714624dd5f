import { map, type Observable, of, switchMap, tap } from 'rxjs';
import type { Page, Paging } from '@app/records/lists';

/**
 * For a `PagedList` that begins with what suits the business and goes on with everything else. The services keep two feeds
 * for it, of which the second holds the rows of the first again:
 *
 *   list = new PagedList<ItemRecord>(preferredFirst((part, apply_preference) => this.requirements.getProducts({ … })), 10);
 *
 * Where `isWanted` says no as the list begins, it has everything in its usual order.
 */
export function preferredFirst<T extends { _id: string }>(
  load: (part: Paging, apply_preference: boolean) => Observable<Page<T>>,
  isWanted: () => boolean = () => true,
): (part: Paging) => Observable<Page<T>> {
  const shown = new Set<string>();
  /** Where the second feed begins. */
  let start: number | undefined;

  return ({ skip, limit }) => {
    if (!skip) {
      shown.clear();
      start = isWanted() ? undefined : 0;
    }
    const all = (from: number) =>
      load({ skip: skip - from, limit }, false).pipe(
        map(({ data, count }) => ({ data: data.filter(row => !shown.has(row._id)), count: from + count })),
      );
    if (start !== undefined) return all(start);
    return load({ skip, limit }, true).pipe(
      switchMap(preferred => {
        for (const { _id } of preferred.data) shown.add(_id);
        // The other feed is still to come.
        if (skip + limit < preferred.count) return of({ ...preferred, count: preferred.count + 1 });
        return all(skip).pipe(
          tap(() => (start = skip)),
          map(({ data, count }) => ({ data: [...preferred.data, ...data], count })),
        );
      }),
    );
  };
}
