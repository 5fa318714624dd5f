import { Component, inject, input } from '@angular/core';
import { Turns } from './in-turn.directive';
import { SkeletonComponent } from './skeleton.component';

/**
 * The end of a page whose parts come in turn: a skeleton as long as one of them holds up others. It asks when all parts have
 * had their say. The page itself would ask too early, and draw it a moment too late.
 */
@Component({
  selector: 'app-to-come',
  imports: [SkeletonComponent],
  host: { '[class.sec]': 'isWaiting' },
  template: '@if (isWaiting) { <app-skeleton /> }',
})
export class ToComeComponent {
  /** The page has yet to make its parts. */
  readonly isEarly = input.required<boolean>();
  private readonly turns = inject(Turns);

  get isWaiting(): boolean {
    return this.isEarly() || this.turns.isWaiting;
  }
}
