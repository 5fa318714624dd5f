import { Component, ElementRef, inject, input, type OnDestroy, signal, viewChild } from '@angular/core';

/** How long a slide stays before the next one follows by itself. */
const PACE = 3000;

/**
 * Slides of a whole view each, with a dot for each below: `<app-slides [count]="3"><article>…</article>…</app-slides>`. They
 * move on by themselves, until somebody touches them and for nobody who wants things still.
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
    <div #row class="row" tabindex="0" (scroll)="look()"><ng-content /></div>
    @if (count() > 1) {
      <div class="dots" aria-hidden="true">
        @for (_ of [].constructor(count()); track $index) {
          <i [class.on]="$index === now()"></i>
        }
      </div>
    }
  `,
})
export class SlidesComponent implements OnDestroy {
  readonly count = input.required<number>();
  readonly now = signal(0);

  private readonly row = viewChild.required<ElementRef<HTMLElement>>('row');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly still = matchMedia('(prefers-reduced-motion: reduce)').matches;
  private readonly timer = this.still ? undefined : setInterval(() => this.next(), PACE);

  ngOnDestroy(): void {
    this.stop();
  }
  stop(): void {
    clearInterval(this.timer);
  }

  look(): void {
    const { scrollLeft, clientWidth } = this.row().nativeElement;
    this.now.set(Math.round(scrollLeft / (clientWidth || 1)));
  }
  private next(): void {
    if (this.count() < 2 || !this.host.offsetParent) return;
    const { clientWidth } = this.row().nativeElement;
    this.row().nativeElement.scrollTo({ left: ((this.now() + 1) % this.count()) * clientWidth, behavior: 'smooth' });
  }
}
