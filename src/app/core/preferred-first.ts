import { map, type Observable, of, switchMap, tap } from 'rxjs';
import type { Page, Paging } from '@app/records/lists';

/** Where nobody says how many rows there are, a page that isn't full is the last one. */
export const countSoFar = ({ skip, limit }: Paging, rows: readonly unknown[]): number => skip + limit + Number(rows.length >= limit);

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
  /** `start`: where the second feed begins. */
  let run: { shown: Set<string>; start?: number };

  return ({ skip, limit }) => {
    // The last run counts until a new one has rows.
    const now: typeof run = skip ? run : { shown: new Set(), start: isWanted() ? undefined : 0 };
    const all = (from: number) =>
      load({ skip: skip - from, limit }, false).pipe(
        map(({ data, count }) => ({ data: data.filter(row => !now.shown.has(row._id)), count: from + count })),
      );
    const first = load({ skip, limit }, true).pipe(
      switchMap(preferred => {
        for (const { _id } of preferred.data) now.shown.add(_id);
        // The other feed is still to come.
        if (skip + limit < preferred.count) return of({ ...preferred, count: preferred.count + 1 });
        return all(skip).pipe(
          tap(() => (now.start = skip)),
          map(({ data, count }) => ({ data: [...preferred.data, ...data], count })),
        );
      }),
    );
    return (now.start === undefined ? first : all(now.start)).pipe(tap(() => (run = now)));
  };
}
