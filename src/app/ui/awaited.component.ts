import { Component, computed, input } from '@angular/core';
import type { LoadedRecord } from '@app/core/loaded-record';
import { isMissing } from '@app/core/server-message';
import { ErrorComponent } from './error.component';
import { SkeletonComponent } from './skeleton.component';

/**
 * Shown in place of a `LoadedRecord` that has no value: a skeleton while it loads, or the error with a retry button. The
 * content replaces the default skeleton of four rows:
 *
 *   <app-awaited [record]="guide"><app-skeleton class="sec" kind="text" [count]="9" /></app-awaited>
 */
@Component({
  selector: 'app-awaited',
  imports: [ErrorComponent, SkeletonComponent],
  host: { style: 'display: contents' },
  template: `
    @if (record().showLoader()) {
      <ng-content><app-skeleton class="sec" [count]="4" /></ng-content>
    } @else {
      <app-error
        [title]="errorTitle()"
        [notFoundText]="showNotFound() ? notFoundText() : null"
        [error]="record().error()"
        [listPage]="listPage()"
        (retry)="record().reload()"
      />
    }
  `,
})
export class AwaitedComponent {
  readonly record = input.required<LoadedRecord<object>>();
  /** The title of the error: what did not load. */
  readonly errorTitle = input<string | null>();
  /** The address of the page that lists the records of this kind. */
  readonly listPage = input<string>();
  /** The message for a record that doesn't exist any more. */
  readonly notFoundText = input<string | null>();
  readonly showNotFound = computed(() => isMissing(this.record().error()));
}
