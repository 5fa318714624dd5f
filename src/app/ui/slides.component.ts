import { Component, computed, ElementRef, inject, input, type OnDestroy, signal, viewChild } from '@angular/core';

/** How long each slide is shown, in milliseconds. */
const SLIDE_TIME = 3000;

/**
 * Slides of full width with a dot for each: `<app-slides [count]="3"><article>…</article>…</app-slides>`. They advance
 * by themselves until the user touches them, but not if the user prefers reduced motion.
 */
@Component({
  selector: 'app-slides',
  host: { '(pointerdown)': 'stop()', '(keydown)': 'stop()' },
  styles: `
    :host {
      display: block;
    }
    .row {
      display: flex;
      align-items: stretch;
      overflow-x: auto;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }
    .dots {
      display: flex;
      justify-content: center;
      gap: 8px;
      padding: 16px;
      i {
        width: 8px;
        height: 8px;
        border-radius: 50%;
        background: var(--zg-off-mark);
      }
      .on {
        background: var(--zg-look);
      }
    }
  `,
  template: `
    <div #row class="row" tabindex="0" (scroll)="updateCurrentSlide()"><ng-content /></div>
    @if (count() > 1) {
      <div class="dots" aria-hidden="true">
        @for (_ of dots(); track $index) {
          <i [class.on]="$index === currentSlide()"></i>
        }
      </div>
    }
  `,
})
export class SlidesComponent implements OnDestroy {
  readonly count = input.required<number>();
  readonly dots = computed(() => Array.from({ length: this.count() }));
  readonly currentSlide = signal(0);

  private readonly row = viewChild.required<ElementRef<HTMLElement>>('row');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly prefersReducedMotion = matchMedia('(prefers-reduced-motion: reduce)').matches;
  private readonly timer = this.prefersReducedMotion ? undefined : setInterval(() => this.next(), SLIDE_TIME);

  ngOnDestroy(): void {
    this.stop();
  }
  stop(): void {
    clearInterval(this.timer);
  }

  updateCurrentSlide(): void {
    const { scrollLeft, clientWidth } = this.row().nativeElement;
    this.currentSlide.set(Math.round(scrollLeft / (clientWidth || 1)));
  }
  private next(): void {
    if (this.count() < 2 || !this.host.offsetParent) return;
    const row = this.row().nativeElement;
    const nextSlide = (this.currentSlide() + 1) % this.count();
    row.scrollTo({ left: nextSlide * row.clientWidth, behavior: 'smooth' });
  }
}
