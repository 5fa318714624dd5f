import {
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  model,
  output,
  signal,
  untracked,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { Failure } from '@app/core/server-message';
import { Files } from '@app/device/files';
import { openPdf, type Pdf } from './pdf-file';
import { PdfPageComponent } from './pdf-page.component';
import { SkeletonComponent } from './skeleton.component';
import { ZoomComponent } from './zoom.component';

/**
 * The pages of a PDF one below the other, as wide as the area at a zoom of 1. They are drawn when they come near, and its
 * text can be selected. The area takes the height that its place gives it.
 */
@Component({
  selector: 'app-pdf',
  imports: [PdfPageComponent, SkeletonComponent, ZoomComponent],
  encapsulation: ViewEncapsulation.None,
  styles: `
    app-pdf {
      display: block;
      position: relative;
      height: 100%;
      background: var(--zg-wash);
      > app-zoom {
        height: 100%;
      }
      > app-skeleton {
        position: absolute;
        inset: 0 0 auto;
        padding: 32px;
        background: var(--zg-page);
      }
    }
  `,
  template: `
    <app-zoom [(zoom)]="zoom" (scroll)="scrolled()">
      @if (pdf(); as pdf) {
        @for (_ of pages(); track $index) {
          <app-pdf-page
            [pdf]="pdf"
            [number]="$index + 1"
            [ratio]="ratio()"
            [rotation]="rotation()"
            [width]="width()"
            (drawn)="tried($event)"
          />
        }
      }
    </app-zoom>
    @if (!isShown()) {
      <app-skeleton kind="text" [count]="14" />
    }
  `,
})
export class PdfComponent {
  /** The document, or the address at which it is stored. */
  readonly file = input.required<Blob | string>();
  readonly zoom = model(1);
  /** The page that is read, from 1. */
  readonly page = model(1);
  /** In degrees: 0, 90, 180 or 270. */
  readonly rotation = input(0);
  readonly loaded = output<Pdf>();
  /** Its first page can be read: until then it is white. */
  readonly shown = output<void>();
  /** It can't be shown, or did not load. */
  readonly failed = output<unknown>();

  readonly pdf = signal<Pdf | undefined>(undefined);
  readonly pages = signal<unknown[]>([]);
  readonly isShown = signal(false);
  /** Height by width of the first page; most others are the same. */
  readonly ratio = signal(Math.SQRT2);
  /** How wide the pages are, once that has settled: they are drawn for it. */
  readonly width = signal(0);

  private readonly files = inject(Files);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly area = viewChild.required(ZoomComponent);
  private seen = 1;
  private isTurning = false;

  constructor() {
    effect(onCleanup => {
      const file = this.file();
      onCleanup(untracked(() => this.open(file)));
    });
    effect(onCleanup => {
      this.zoom();
      const settled = setTimeout(() => this.measure(), 200);
      onCleanup(() => clearTimeout(settled));
    });
    effect(() => {
      const page = this.page();
      if (this.pdf() && page !== this.seen) untracked(() => this.turnTo(page));
    });
    effect(() => {
      this.rotation();
      // The pages have another height then.
      setTimeout(() => this.turnTo(this.seen));
    });
    const sizes = new ResizeObserver(() => this.measure());
    sizes.observe(this.host);
    inject(DestroyRef).onDestroy(() => sizes.disconnect());
  }

  /** A page that can't be drawn stays white, unless there is no other one to read. */
  tried(isDrawn: boolean): void {
    if (this.isShown()) return;
    if (isDrawn) this.shown.emit();
    else if (this.pages().length === 1) return this.failed.emit(new Failure(500));
    this.isShown.set(true);
  }

  scrolled(): void {
    if (this.isTurning) return;
    const { top, height } = this.host.getBoundingClientRect();
    const read = this.holders().findLastIndex(holder => holder.getBoundingClientRect().top <= top + height / 2);
    this.seen = Math.max(1, read + 1);
    this.page.set(this.seen);
  }

  private turnTo(page: number): void {
    this.seen = page;
    // Where short pages stand together, the one turned to isn't the one in the middle.
    this.isTurning = true;
    setTimeout(() => (this.isTurning = false), 100);
    this.holders()[page - 1]?.scrollIntoView({ block: 'start', inline: 'nearest' });
  }

  private holders(): Element[] {
    return [...this.area().area.children];
  }

  private measure(): void {
    this.width.set(this.host.clientWidth * this.zoom());
  }

  /** Answers how to end it. */
  private open(file: Blob | string): () => void {
    let close: (() => void) | undefined;
    let isGone = false;
    const show = async () => {
      const content = typeof file === 'string' ? await this.files.read(file) : file;
      if (isGone) return;
      const task = openPdf(content);
      close = task.close;
      const pdf = await task.opened;
      const { width, height } = (await pdf.getPage(1)).getViewport({ scale: 1 });
      if (isGone) return;
      this.ratio.set(height / width);
      this.pages.set(Array.from({ length: pdf.numPages }));
      this.pdf.set(pdf);
      this.loaded.emit(pdf);
    };
    show().catch((failure: unknown) => {
      if (!isGone) this.failed.emit(failure);
    });
    return () => {
      isGone = true;
      this.pdf.set(undefined);
      this.isShown.set(false);
      close?.();
    };
  }
}
