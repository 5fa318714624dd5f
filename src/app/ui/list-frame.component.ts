import { booleanAttribute, Component, computed, effect, ElementRef, inject, input } from '@angular/core';
import type { PagedList } from '@app/core/paged-list';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { EmptyComponent } from './empty.component';
import { ErrorComponent } from './error.component';
import { ListEndComponent } from './list-end.component';
import { scrollToStart } from './list-scroll';
import { SkeletonComponent } from './skeleton.component';

/**
 * Shows a `PagedList` in any state: rows, loading, empty or failed. The content is the rows; a button in it
 * (`class="btn"`) shows only if there are none:
 *
 *   <app-list-frame [list]="list" [emptyTitle]="…" [errorTitle]="…">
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
        [icon]="isFiltered() || list().search() ? undefined : icon()"
        [search]="isFiltered() || !!list().search()"
        [title]="list().search() ? ('sorry-no-result-found' | notTranslate) : emptyTitle()"
        [text]="list().search() ? '“' + list().search() + '”' : emptyText()"
      >
        <ng-content select=".btn" />
      </app-empty>
    } @else if (list().state() === 'failed') {
      <app-error [title]="errorTitle()" [error]="list().error()" (retry)="list().retry()" />
    } @else {
      <app-skeleton [class.sec]="skeleton() === 'row'" [kind]="skeleton()" [count]="4" />
    }
  `,
})
export class ListFrameComponent {
  readonly list = input.required<PagedList<unknown>>();
  readonly emptyTitle = input.required<string>();
  readonly emptyText = input<string | null>();
  /** The icon of an empty list that isn't about goods. */
  readonly icon = input<string>();
  /** The title of the error: what did not load. */
  readonly errorTitle = input<string | null>();
  readonly skeleton = input<'row' | 'card'>('row');
  /** A filter is set, which may be why the list is empty. */
  readonly isFiltered = input(false, { transform: booleanAttribute });

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private previousList?: PagedList<unknown>;

  constructor() {
    const isReloading = computed(() => !this.list().rows().length && this.list().state() === 'first');
    // A new filter, sorting or tab reloads or replaces the list, which then starts at the top.
    effect(() => {
      const list = this.list();
      if (isReloading() || (this.previousList && this.previousList !== list)) void scrollToStart(this.host);
      this.previousList = list;
    });
  }
}
