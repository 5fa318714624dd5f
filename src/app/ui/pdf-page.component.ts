import {
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  output,
  signal,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import type { Pdf } from './pdf-file';

/** The maximum size of a canvas. Phones refuse larger ones or run out of memory. */
const MAX_PIXELS = 8e6;

/** One page of `app-pdf`. It reserves its space, and is rendered only while it is near the visible area. */
@Component({
  selector: 'app-pdf-page',
  encapsulation: ViewEncapsulation.None,
  host: { '[style.aspect-ratio]': '1 / shape()' },
  styles: `
    app-pdf-page {
      display: block;
      position: relative;
      width: calc(100% * var(--zoom));
      margin: 0 auto 8px;
      background: var(--zg-page);
      canvas {
        display: block;
        width: 100%;
        height: 100%;
      }
      /* The invisible text over the rendered page, which the user can select. */
      .text {
        position: absolute;
        inset: 0;
        overflow: clip;
        line-height: 1;
        text-size-adjust: none;
        transform-origin: 0 0;
        --min-font-size: 1;
        --text-scale-factor: calc(var(--total-scale-factor) * var(--min-font-size));
        --min-font-size-inv: calc(1 / var(--min-font-size));
      }
      .text :is(span, br) {
        position: absolute;
        white-space: pre;
        color: transparent;
        cursor: text;
        user-select: text;
        transform-origin: 0 0;
        &::selection {
          background: color-mix(in srgb, var(--zg-info-mark) 35%, transparent);
        }
      }
      /* TextLayer of pdf.js sets these variables on each piece of text. */
      .text > :not(.markedContent),
      .text .markedContent span:not(.markedContent) {
        --font-height: 0;
        --scale-x: 1;
        --rotate: 0deg;
        font-size: calc(var(--text-scale-factor) * var(--font-height));
        transform: rotate(var(--rotate)) scaleX(var(--scale-x)) scale(var(--min-font-size-inv));
      }
      .text .markedContent {
        display: contents;
      }
    }
  `,
  template: '',
})
export class PdfPageComponent {
  readonly pdf = input.required<Pdf>();
  readonly number = input.required<number>();
  /** Height divided by width: an estimate until the page has been read. */
  readonly ratio = input.required<number>();
  readonly rotation = input(0);
  readonly width = input.required<number>();
  /** True once the page can be read, false if it can't be rendered. */
  readonly rendered = output<boolean>();

  private readonly ownRatio = signal<number | undefined>(undefined);
  private readonly isNear = signal(false);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly shape = computed(() => {
    const ratio = this.ownRatio() ?? this.ratio();
    return this.rotation() % 180 ? 1 / ratio : ratio;
  });

  constructor() {
    const watch = new IntersectionObserver(changes => this.isNear.set(changes.at(-1)!.isIntersecting), {
      root: this.host.closest('app-zoom'),
      rootMargin: '50% 0px',
    });
    watch.observe(this.host);
    inject(DestroyRef).onDestroy(() => watch.disconnect());
    effect(onCleanup => {
      if (!this.isNear()) return this.host.replaceChildren();
      const [pdf, number, width, rotation] = [this.pdf(), this.number(), this.width(), this.rotation()];
      if (width) onCleanup(untracked(() => this.draw(pdf, number, width, rotation)));
    });
  }

  /** Renders the page and returns a function that cancels this. The old picture stays until the new one is ready. */
  private draw(pdf: Pdf, number: number, width: number, rotation: number): () => void {
    let stop: (() => void) | undefined;
    let isGone = false;
    const draw = async () => {
      const [{ TextLayer }, page] = await Promise.all([import('pdfjs-dist/legacy/build/pdf.mjs'), pdf.getPage(number)]);
      if (isGone) return;
      const plain = page.getViewport({ scale: 1 });
      this.ownRatio.set(plain.height / plain.width);

      const turned = { rotation: (page.rotate + rotation) % 360 };
      const scale = width / page.getViewport({ scale: 1, ...turned }).width;
      const viewport = page.getViewport({ scale, ...turned });
      const sharpness = Math.min(devicePixelRatio, Math.sqrt(MAX_PIXELS / (viewport.width * viewport.height)));
      const canvas = document.createElement('canvas');
      canvas.width = viewport.width * sharpness;
      canvas.height = viewport.height * sharpness;
      const picture = page.render({ canvas, viewport: page.getViewport({ scale: scale * sharpness, ...turned }) });
      stop = () => picture.cancel();
      await picture.promise;

      const text = document.createElement('div');
      text.className = 'text';
      text.style.setProperty('--total-scale-factor', String(scale));
      this.host.replaceChildren(canvas, text);
      this.rendered.emit(true);
      const letters = new TextLayer({ textContentSource: page.streamTextContent(), container: text, viewport });
      stop = () => letters.cancel();
      await letters.render();
    };
    // A page that can't be rendered stays white, because the others are still worth reading.
    draw().catch((failure: unknown) => {
      if (isGone) return;
      console.warn(`Page ${number} was not drawn`, failure);
      this.rendered.emit(false);
    });
    return () => {
      isGone = true;
      stop?.();
    };
  }
}
