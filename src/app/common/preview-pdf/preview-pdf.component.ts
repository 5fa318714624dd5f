import { Component, type OnDestroy, signal } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { translate } from '@app/core/words';
import { BaseModule } from '@app/ui/base.module';
import { PdfComponent } from '@app/ui/pdf.component';

interface PdfPreview {
  file: BlobPart;
  fileName: string;
}

/** At this zoom level the pages are as wide as the dialog; at 1 a whole page is visible. */
const FIT_WIDTH_ZOOM = 1.5;

/** A preview of a PDF, which closes with true if the user wants to download it. No page opens it; `PreviewFilePage` shows files. */
@Component({
  selector: 'app-preview-pdf',
  imports: [BaseModule, PdfComponent],
  templateUrl: './preview-pdf.component.html',
  styleUrl: './preview-pdf.component.scss',
  host: { '[class.whole]': 'isFullScreen()' },
})
export class PreviewPdfComponent implements OnDestroy {
  private readonly dialog = new Dialog<PdfPreview>();
  readonly data = this.dialog.data;

  readonly prevURL = URL.createObjectURL(new Blob([this.data.file], { type: 'application/pdf' }));
  readonly fitWidthZoom = FIT_WIDTH_ZOOM;
  readonly zoomLevel = signal(1);
  readonly page = signal(1);
  readonly totalPages = signal(0);
  readonly rotation = signal(0);
  readonly isFullScreen = signal(false);
  readonly isBroken = signal(false);

  ngOnDestroy(): void {
    URL.revokeObjectURL(this.prevURL);
  }

  get pageText(): string {
    const totalPages = this.totalPages();
    return totalPages ? translate('page-of', { page: this.page(), pages: totalPages }) : '';
  }

  zoomIn(): void {
    this.zoomLevel.update(now => now + 0.2);
  }
  zoomOut(): void {
    if (this.zoomLevel() > 0.5) this.zoomLevel.update(now => now - 0.2);
  }
  fitToWidth(): void {
    this.zoomLevel.set(FIT_WIDTH_ZOOM);
  }
  fitToPage(): void {
    this.zoomLevel.set(1);
  }
  nextPage(): void {
    if (this.page() < this.totalPages()) this.page.update(now => now + 1);
  }
  prevPage(): void {
    if (this.page() > 1) this.page.update(now => now - 1);
  }
  rotate(): void {
    this.rotation.set((this.rotation() + 90) % 360);
  }
  toggleFullScreen(): void {
    this.isFullScreen.set(!this.isFullScreen());
  }
  afterLoadComplete(pdf: { numPages: number }): void {
    this.totalPages.set(pdf.numPages);
  }

  close(): void {
    this.dialog.close();
  }
  download(): void {
    this.dialog.close(true);
  }
}
