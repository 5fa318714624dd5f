import { Component, computed, input, output } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { RetryComponent } from './retry.component';

/**
 * Things that wait, as cards to swipe through: the buttons in it. One card alone takes the whole width, of several the
 * next one peeks in. Without cards it stands for the one that is about to come, or says that nothing came.
 */
@Component({
  selector: 'app-card-strip',
  imports: [NotTranslatePipe, RetryComponent],
  host: { '[attr.title]': 'null' },
  styles: `
    :host {
      display: block;
      container-type: inline-size;
    }
    h2 {
      margin-bottom: 8px;
    }
    .side,
    .done {
      min-height: var(--card-height, 144px);
    }
    /* Names take two lines there. */
    @container (width < 20em) {
      .side {
        min-height: var(--card-height, 166px);
      }
    }
    @container (width < 16em) {
      .side {
        min-height: var(--card-height, 12.75em);
      }
    }
    .done {
      display: grid;
      place-items: center;
      border-radius: var(--zg-r-m);
      background: var(--zg-wash);
    }
    .sk {
      height: auto;
    }
  `,
  template: `
    @if (title()) {
      <h2>{{ title() }}</h2>
    }
    @if (failed() && !count()) {
      <app-retry [height]="144" (retry)="retry.emit()" />
    } @else if (isDone()) {
      <p class="dim done">{{ 'What waited here is done' | notTranslate }}</p>
    } @else {
      <div [class]="asRows() ? 'list' : 'side slides'" [style.--per-view]="slides().slidesPerView">
        @if (!count()) {
          <i class="sk"></i>
        }
        <ng-content />
      </div>
    }
  `,
})
export class CardStripComponent {
  /** Nothing where the page itself says it. */
  readonly title = input<string>();
  readonly count = input.required<number>();
  readonly failed = input(false);
  /** What waited here is done. */
  readonly isDone = input(false);
  /** One below the other instead, for a page that has nothing else. */
  readonly asRows = input(false);
  /** One card alone leaves room too. */
  readonly isLoose = input(false);
  readonly retry = output<void>();

  readonly slideOptMainSlideMulti = { initialSlide: 0, slidesPerView: 1.1 };
  readonly slideOptMainSlideSingle = { initialSlide: 0, slidesPerView: 1 };
  readonly slides = computed(() => (this.count() > 1 || this.isLoose() ? this.slideOptMainSlideMulti : this.slideOptMainSlideSingle));
}
