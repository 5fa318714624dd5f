import { Component, computed, input } from '@angular/core';
import type { Loaded } from '@app/core/loaded';
import { isMissing } from '@app/core/server-message';
import { ErrorComponent } from './error.component';
import { SkeletonComponent } from './skeleton.component';

/**
 * Stands in the place of a `Loaded` that isn't there: on its way, or not loaded, with a way to try again. Its content is the shape of what
 * is about to come, unless that is some rows:
 *
 *   <app-awaited [of]="guide"><app-skeleton class="sec" kind="text" [count]="9" /></app-awaited>
 */
@Component({
  selector: 'app-awaited',
  imports: [ErrorComponent, SkeletonComponent],
  host: { style: 'display: contents' },
  template: `
    @if (of().showLoader()) {
      <ng-content><app-skeleton class="sec" [count]="4" /></ng-content>
    } @else {
      <app-error [title]="failed()" [gone]="showNotFound() ? gone() : null" [error]="of().error()" [list]="list()" (retry)="of().renew()" />
    }
  `,
})
export class AwaitedComponent {
  readonly of = input.required<Loaded<object>>();
  /** What did not load. */
  readonly failed = input<string | null>();
  /** Where the other records of its kind are. */
  readonly list = input<string>();
  /** What to say when it isn't there any more. */
  readonly gone = input<string | null>();
  readonly showNotFound = computed(() => isMissing(this.of().error()));
}
