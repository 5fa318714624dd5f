import { booleanAttribute, Component, computed, effect, ElementRef, inject, input } from '@angular/core';
import type { PagedList } from '@app/core/paged-list';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { EmptyComponent } from './empty.component';
import { ErrorComponent } from './error.component';
import { ListEndComponent } from './list-end.component';
import { showStart } from './list-start';
import { SkeletonComponent } from './skeleton.component';

/**
 * Whatever state a `PagedList` is in. Its content are the rows; a button (`class="btn"`) shows when there are none:
 *
 *   <app-list-frame [list]="list" [empty]="…" [failed]="…">
 *     @for (row of list.rows(); track row._id) { … }
 *   </app-list-frame>
 */
@Component({
  selector: 'app-list-frame',
  imports: [EmptyComponent, ErrorComponent, ListEndComponent, NotTranslatePipe, SkeletonComponent],
  host: { style: 'display: block' },
  template: `
    @if (list().rows().length) {
      <ng-content />
      <app-list-end [list]="list()" />
    } @else if (list().isEmpty) {
      <app-empty
        [icon]="isNarrowed() || list().search() ? undefined : icon()"
        [search]="isNarrowed() || !!list().search()"
        [title]="list().search() ? ('sorry-no-result-found' | notTranslate) : empty()"
        [text]="list().search() ? '“' + list().search() + '”' : emptyText()"
      >
        <ng-content select=".btn" />
      </app-empty>
    } @else if (list().state() === 'failed') {
      <app-error [title]="failed()" [error]="list().error()" (retry)="list().retry()" />
    } @else {
      <app-skeleton [class.sec]="skeleton() === 'row'" [kind]="skeleton()" [count]="4" />
    }
  `,
})
export class ListFrameComponent {
  readonly list = input.required<PagedList<unknown>>();
  /** What an empty list says. */
  readonly empty = input.required<string>();
  readonly emptyText = input<string | null>();
  /** Its sign, where no goods are meant. */
  readonly icon = input<string>();
  /** What did not load. */
  readonly failed = input<string | null>();
  readonly skeleton = input<'row' | 'card'>('row');
  /** A filter may be in the way. */
  readonly isNarrowed = input(false, { transform: booleanAttribute });

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private seen?: PagedList<unknown>;

  constructor() {
    const isAnew = computed(() => !this.list().rows().length && this.list().state() === 'first');
    // Another filter, sorting or tab empties the list, or shows another one.
    effect(() => {
      const list = this.list();
      if (isAnew() || (this.seen && this.seen !== list)) void showStart(this.host);
      this.seen = list;
    });
  }
}
