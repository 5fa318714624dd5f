import { afterNextRender, Component, DestroyRef, effect, ElementRef, inject, model } from '@angular/core';

const MAX_ZOOM = 5;
const DOUBLE_TAP_ZOOM = 2.5;

/**
 * An area whose content zooms by pinch or double tap, and then scrolls. The content must follow `--zoom`: `width:
 * calc(100% * var(--zoom))`.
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

  private appliedZoom = 1;
  /** The distance between the fingers and the zoom when the pinch began. */
  private pinchStart?: { fingerDistance: number; zoom: number };

  constructor() {
    const listening = new AbortController();
    inject(DestroyRef).onDestroy(() => listening.abort());
    // When a page zooms with its own buttons, the upper edge stays in place.
    effect(() => this.show(this.zoom(), this.area.clientWidth / 2, 0));
    const options = { passive: false, signal: listening.signal };
    afterNextRender(() => {
      this.area.addEventListener('touchstart', touch => this.startPinch(touch), options);
      this.area.addEventListener('touchmove', touch => this.pinch(touch), options);
    });
  }

  tap({ clientX, clientY }: MouseEvent): void {
    this.zoomAt(this.zoom() > 1 ? 1 : DOUBLE_TAP_ZOOM, clientX, clientY);
  }

  private startPinch({ touches }: TouchEvent): void {
    this.pinchStart = touches.length === 2 ? { fingerDistance: distance(touches), zoom: this.zoom() } : undefined;
  }

  private pinch(touch: TouchEvent): void {
    if (!this.pinchStart || touch.touches.length !== 2) return;
    // The browser would scroll at the same time.
    touch.preventDefault();
    const [a, b] = touch.touches;
    const zoom = (this.pinchStart.zoom * distance(touch.touches)) / this.pinchStart.fingerDistance;
    this.zoomAt(
      Math.min(MAX_ZOOM, Math.max(Math.min(1, this.pinchStart.zoom), zoom)),
      (a.clientX + b.clientX) / 2,
      (a.clientY + b.clientY) / 2,
    );
  }

  private zoomAt(zoom: number, clientX: number, clientY: number): void {
    const { left, top } = this.area.getBoundingClientRect();
    this.show(zoom, clientX - left, clientY - top);
    this.zoom.set(zoom);
  }

  /** Applies the zoom and keeps the content at this point of the area in place. */
  private show(zoom: number, x: number, y: number): void {
    const growth = zoom / this.appliedZoom;
    const { scrollLeft, scrollTop } = this.area;
    this.appliedZoom = zoom;
    this.area.style.setProperty('--zoom', String(zoom));
    if (growth !== 1) this.area.scrollTo((scrollLeft + x) * growth - x, (scrollTop + y) * growth - y);
  }
}

const distance = ([a, b]: TouchList): number => Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY);
