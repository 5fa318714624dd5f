import { map, type Observable, tap } from 'rxjs';
import { entriesOf } from './entries';
import { PagedList, type Scroll } from './paged-list';

/** A list that the service answers whole. While it is searched its rows stay, so that nothing flickers. */
export class WholeList<T> extends PagedList<T> {
  constructor(load: (search: string) => Observable<readonly T[] | null | undefined>, wait?: number) {
    super(
      ({ search }) =>
        load(search).pipe(
          map(entriesOf),
          map(data => ({ data, count: data.length })),
          // They belong to another search.
          tap({ error: () => this.rows.set([]) }),
        ),
      Infinity,
      wait,
    );
  }

  /** Other rows than before: nothing of the earlier ones stays, nor the search. */
  begin(): void {
    this.search.set('');
    this.rows.set([]);
    this.restart();
  }

  /** Most of them are choices in a form, which would be preset once more. */
  protected override lookAgain(): void {
    return;
  }

  override restart(event?: Scroll): void {
    if (!event && !this.rows().length) this.state.set('first');
    super.restart({ target: null });
  }
}
