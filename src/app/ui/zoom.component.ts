import { afterNextRender, Component, DestroyRef, effect, ElementRef, inject, model } from '@angular/core';

const MOST = 5;
const TAPPED = 2.5;

/**
 * An area whose content grows under two fingers or by a double tap, and then scrolls. The content is as wide as it
 * should be at 1 times `--zoom`: `width: calc(100% * var(--zoom))`.
 */
@Component({
  selector: 'app-zoom',
  host: { '(dblclick)': 'tap($event)' },
  styles: `
    :host {
      display: block;
      overflow: auto;
      overscroll-behavior: contain;
      touch-action: pan-x pan-y;
    }
  `,
  template: `<ng-content />`,
})
export class ZoomComponent {
  readonly zoom = model(1);
  readonly area = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  private shown = 1;
  /** How far the fingers were apart, and how large the content was. */
  private start?: { apart: number; zoom: number };

  constructor() {
    const listening = new AbortController();
    inject(DestroyRef).onDestroy(() => listening.abort());
    // By the buttons of a page: what was at the upper edge stays there.
    effect(() => this.show(this.zoom(), this.area.clientWidth / 2, 0));
    const options = { passive: false, signal: listening.signal };
    afterNextRender(() => {
      this.area.addEventListener('touchstart', touch => this.begin(touch), options);
      this.area.addEventListener('touchmove', touch => this.pinch(touch), options);
    });
  }

  tap({ clientX, clientY }: MouseEvent): void {
    this.zoomAt(this.zoom() > 1 ? 1 : TAPPED, clientX, clientY);
  }

  private begin({ touches }: TouchEvent): void {
    this.start = touches.length === 2 ? { apart: distance(touches), zoom: this.zoom() } : undefined;
  }

  private pinch(touch: TouchEvent): void {
    if (!this.start || touch.touches.length !== 2) return;
    // The browser would scroll at the same time.
    touch.preventDefault();
    const [a, b] = touch.touches;
    const zoom = (this.start.zoom * distance(touch.touches)) / this.start.apart;
    this.zoomAt(Math.min(MOST, Math.max(Math.min(1, this.start.zoom), zoom)), (a.clientX + b.clientX) / 2, (a.clientY + b.clientY) / 2);
  }

  private zoomAt(zoom: number, clientX: number, clientY: number): void {
    const { left, top } = this.area.getBoundingClientRect();
    this.show(zoom, clientX - left, clientY - top);
    this.zoom.set(zoom);
  }

  /** What lies at this point of the area stays there. */
  private show(zoom: number, x: number, y: number): void {
    const growth = zoom / this.shown;
    const { scrollLeft, scrollTop } = this.area;
    this.shown = zoom;
    this.area.style.setProperty('--zoom', String(zoom));
    if (growth !== 1) this.area.scrollTo((scrollLeft + x) * growth - x, (scrollTop + y) * growth - y);
  }
}

const distance = ([a, b]: TouchList): number => Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY);
