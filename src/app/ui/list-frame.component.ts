import { booleanAttribute, Component, type DoCheck, ElementRef, inject, Input } from '@angular/core';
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
 *     @for (row of list.rows; track row._id) { … }
 *   </app-list-frame>
 */
@Component({
  selector: 'app-list-frame',
  imports: [EmptyComponent, ErrorComponent, ListEndComponent, NotTranslatePipe, SkeletonComponent],
  host: { style: 'display: block' },
  template: `
    @if (list.rows.length) {
      <ng-content />
      <app-list-end [list]="list" />
    } @else if (list.isEmpty) {
      <app-empty
        [icon]="isNarrowed || list.search ? undefined : icon"
        [search]="isNarrowed || !!list.search"
        [title]="list.search ? ('sorry-no-result-found' | notTranslate) : empty"
        [text]="list.search ? '“' + list.search + '”' : emptyText"
      >
        <ng-content select=".btn" />
      </app-empty>
    } @else if (list.state === 'failed') {
      <app-error [title]="failed" [error]="list.error" (retry)="list.retry()" />
    } @else {
      <app-skeleton [class.sec]="skeleton === 'row'" [kind]="skeleton" [count]="4" />
    }
  `,
})
export class ListFrameComponent implements DoCheck {
  @Input({ required: true }) list!: PagedList<unknown>;
  /** What an empty list says. */
  @Input({ required: true }) empty!: string;
  @Input() emptyText?: string | null;
  /** Its sign, where no goods are meant. */
  @Input() icon?: string;
  /** What did not load. */
  @Input() failed?: string | null;
  @Input() skeleton: 'row' | 'card' = 'row';
  /** A filter may be in the way. */
  @Input({ transform: booleanAttribute }) isNarrowed = false;

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private seen?: PagedList<unknown>;
  private hadRows = false;

  /** Another filter, sorting or tab empties the list, or shows another one. */
  ngDoCheck(): void {
    const hasRows = !!this.list.rows.length;
    const isAnother = this.seen && this.seen !== this.list;
    if (isAnother || (this.hadRows && !hasRows && this.list.state === 'first')) void showStart(this.host);
    this.seen = this.list;
    this.hadRows = hasRows;
  }
}
