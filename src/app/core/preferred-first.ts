import { map, type Observable, of, switchMap, tap } from 'rxjs';
import type { Page, Paging } from '@app/records/lists';

/** The `count` of a list whose service sends no total: a full page means that there is at least one more row. */
export const countSoFar = ({ skip, limit }: Paging, rows: readonly unknown[]): number => skip + limit + Number(rows.length >= limit);

/**
 * Loads a `PagedList` that begins with what suits the business and continues with everything else. The services have a feed
 * for each of the two. A row that comes in both shows only once:
 *
 *   list = new PagedList<ItemRecord>(preferredFirst((part, apply_preference) => this.requirements.getProducts({ … })), 10);
 *
 * If `isWanted` returns false when the list begins, the list contains everything in its usual order.
 */
export function preferredFirst<T extends { _id: string }>(
  load: (part: Paging, apply_preference: boolean) => Observable<Page<T>>,
  isWanted: () => boolean = () => true,
): (part: Paging) => Observable<Page<T>> {
  /** `shown`: the ids that the first feed has brought. `start`: the offset at which the second feed begins. */
  let run: { shown: Set<string>; start?: number };

  return ({ skip, limit }) => {
    // The previous run stays valid until the new one has rows.
    const current: typeof run = skip ? run : { shown: new Set(), start: isWanted() ? undefined : 0 };
    const all = (from: number) =>
      load({ skip: skip - from, limit }, false).pipe(
        map(({ data, count }) => ({ data: data.filter(row => !current.shown.has(row._id)), count: from + count })),
      );
    const first = load({ skip, limit }, true).pipe(
      switchMap(preferred => {
        for (const { _id } of preferred.data) current.shown.add(_id);
        // Counts one row more, because the second feed is still to come.
        if (skip + limit < preferred.count) return of({ ...preferred, count: preferred.count + 1 });
        return all(skip).pipe(
          tap(() => (current.start = skip)),
          map(({ data, count }) => ({ data: [...preferred.data, ...data], count })),
        );
      }),
    );
    return (current.start === undefined ? first : all(current.start)).pipe(tap(() => (run = current)));
  };
}
