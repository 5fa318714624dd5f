import { Component, inject, input } from '@angular/core';
import { PageParts } from './in-turn.directive';
import { SkeletonComponent } from './skeleton.component';

/**
 * The end of a page whose parts appear one after another: a skeleton, as long as a part holds up others. As a component
 * of its own it is checked after all parts; the page would be checked too early, and show the skeleton too late.
 */
@Component({
  selector: 'app-to-come',
  imports: [SkeletonComponent],
  host: { '[class.sec]': 'isWaiting' },
  template: '@if (isWaiting) { <app-skeleton /> }',
})
export class ToComeComponent {
  /** The page hasn't created its parts yet. */
  readonly isCreatingParts = input.required<boolean>();
  private readonly pageParts = inject(PageParts);

  get isWaiting(): boolean {
    return this.isCreatingParts() || this.pageParts.isWaiting;
  }
}
