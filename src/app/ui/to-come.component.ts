import { Component, inject, input } from '@angular/core';
import { PageParts } from './in-turn.directive';
import { SkeletonComponent } from './skeleton.component';

/**
 * The end of a page whose parts appear one after another: a skeleton, as long as a part holds up others. It is a
 * component of its own because Angular checks those after the parts. In the page's template the skeleton would show too late.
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
