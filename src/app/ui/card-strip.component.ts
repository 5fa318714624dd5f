import { Component, computed, input, output } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { RetryComponent } from './retry.component';

/**
 * Cards to swipe through, such as tasks that wait for the user or earlier trading partners; the content is a button for
 * each. A single card takes the whole width, with several the next one peeks in. Without cards it shows a skeleton, or a
 * retry button if loading failed.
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
    /* In narrow cards, names take two lines. */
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
      text-align: center;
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
    @if (hasFailed() && !count()) {
      <app-retry [height]="144" (retry)="retry.emit()" />
    } @else if (isDone()) {
      <p class="dim done">{{ 'Nothing left to do here' | notTranslate }}</p>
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
  /** Left out if the page has its own title for the cards. */
  readonly title = input<string>();
  readonly count = input.required<number>();
  readonly hasFailed = input(false);
  /** The user has done all tasks, and the strip says so. */
  readonly isDone = input(false);
  /** Shows the cards below each other instead. */
  readonly asRows = input(false);
  /** Leaves room beside a single card too. */
  readonly leavesRoom = input(false);
  readonly retry = output<void>();

  readonly slideOptMainSlideMulti = { initialSlide: 0, slidesPerView: 1.1 };
  readonly slideOptMainSlideSingle = { initialSlide: 0, slidesPerView: 1 };
  readonly slides = computed(() => (this.count() > 1 || this.leavesRoom() ? this.slideOptMainSlideMulti : this.slideOptMainSlideSingle));
}
