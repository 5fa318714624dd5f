import { map, type Observable, tap } from 'rxjs';
import { entriesOf } from './entries';
import { PagedList } from './paged-list';

/** A list whose service sends all rows at once. During a search the old rows stay, so that the list doesn't flicker. */
export class WholeList<T> extends PagedList<T> {
  constructor(load: (search: string) => Observable<readonly T[] | null | undefined>, searchDelay?: number) {
    super(
      ({ search }) =>
        load(search).pipe(
          map(entriesOf),
          map(data => ({ data, count: data.length })),
          // The visible rows belong to an earlier search.
          tap({ error: () => this.rows.set([]) }),
        ),
      Infinity,
      searchDelay,
    );
  }

  /** Loads a different set of rows: clears the old ones and the search first. */
  clearAndRestart(): void {
    this.search.set('');
    this.rows.set([]);
    this.restart();
  }

  /** Doesn't reload when the page shows again, because for the options of a form this could preset the field again. */
  protected override onShownAgain(): void {
    return;
  }

  override restart({ keepsRows = false } = {}): void {
    if (!keepsRows && !this.rows().length) this.state.set('first');
    super.restart({ keepsRows: true });
  }
}
