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
 * The pages of a PDF below each other, at a zoom of 1 as wide as the area. Pages are rendered when they come near, and
 * their text can be selected. The container sets the height.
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
    <app-zoom [(zoom)]="zoom" (scroll)="onScroll()">
      @if (pdf(); as pdf) {
        @for (_ of pages(); track $index) {
          <app-pdf-page
            [pdf]="pdf"
            [number]="$index + 1"
            [ratio]="ratio()"
            [rotation]="rotation()"
            [width]="width()"
            (rendered)="onPageRendered($event)"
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
  /** The document, or the web address where it is stored. */
  readonly file = input.required<Blob | string>();
  readonly zoom = model(1);
  /** The current page, starting at 1. */
  readonly page = model(1);
  /** In degrees: 0, 90, 180 or 270. */
  readonly rotation = input(0);
  readonly loaded = output<Pdf>();
  /** A page has been rendered for the first time. */
  readonly shown = output<void>();
  /** The document did not load or can't be displayed. */
  readonly failed = output<unknown>();

  readonly pdf = signal<Pdf | undefined>(undefined);
  readonly pages = signal<unknown[]>([]);
  readonly isShown = signal(false);
  /** Height divided by width of the first page, which most other pages share. */
  readonly ratio = signal(Math.SQRT2);
  /** The width at which the pages are rendered. It changes only once zooming has settled. */
  readonly width = signal(0);

  private readonly files = inject(Files);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zoomArea = viewChild.required(ZoomComponent);
  private currentPage = 1;
  private isScrollingToPage = false;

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
      if (this.pdf() && page !== this.currentPage) untracked(() => this.scrollToPage(page));
    });
    effect(() => {
      this.rotation();
      // The rotation changes the height of the pages, which moves the current one.
      setTimeout(() => this.scrollToPage(this.currentPage));
    });
    const sizes = new ResizeObserver(() => this.measure());
    sizes.observe(this.host);
    inject(DestroyRef).onDestroy(() => sizes.disconnect());
  }

  /** A page that can't be rendered stays white. The document fails only if it has no other page. */
  onPageRendered(isRendered: boolean): void {
    if (this.isShown()) return;
    if (isRendered) this.shown.emit();
    else if (this.pages().length === 1) return this.failed.emit(new Failure(500));
    this.isShown.set(true);
  }

  onScroll(): void {
    if (this.isScrollingToPage) return;
    const { top, height } = this.host.getBoundingClientRect();
    const read = this.pageElements().findLastIndex(holder => holder.getBoundingClientRect().top <= top + height / 2);
    this.currentPage = Math.max(1, read + 1);
    this.page.set(this.currentPage);
  }

  private scrollToPage(page: number): void {
    this.currentPage = page;
    // Ignores the scroll event that follows: among short pages it would select the one in the middle instead.
    this.isScrollingToPage = true;
    setTimeout(() => (this.isScrollingToPage = false), 100);
    this.pageElements()[page - 1]?.scrollIntoView({ block: 'start', inline: 'nearest' });
  }

  private pageElements(): Element[] {
    return [...this.zoomArea().area.children];
  }

  private measure(): void {
    this.width.set(this.host.clientWidth * this.zoom());
  }

  /** Loads the document and returns a function that closes it. */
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
