import { Component, type OnDestroy } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { translate } from '@app/core/words';
import { BaseModule } from '@app/ui/base.module';
import { PdfComponent } from '@app/ui/pdf.component';

interface PdfPreview {
  /** The document itself. */
  file: BlobPart;
  fileName: string;
}

/** At this level the pages are as wide as the dialog; at 1 a whole page can be seen. */
const WIDTH = 1.5;

/** Shows a document before it is saved. Closes with true when the user wants to have it. */
@Component({
  selector: 'app-preview-pdf',
  imports: [BaseModule, PdfComponent],
  templateUrl: './preview-pdf.component.html',
  styleUrl: './preview-pdf.component.scss',
  host: { '[class.whole]': 'isFullScreen' },
})
export class PreviewPdfComponent implements OnDestroy {
  private readonly dialog = new Dialog<PdfPreview>();
  readonly data = this.dialog.data;

  readonly prevURL = URL.createObjectURL(new Blob([this.data.file], { type: 'application/pdf' }));
  readonly width = WIDTH;
  zoomLevel = 1;
  page = 1;
  totalPages = 0;
  rotation = 0;
  isFullScreen = false;
  isBroken = false;

  ngOnDestroy(): void {
    URL.revokeObjectURL(this.prevURL);
  }

  get place(): string {
    return this.totalPages ? translate('page-of', { page: this.page, pages: this.totalPages }) : '';
  }

  zoomIn(): void {
    this.zoomLevel += 0.2;
  }
  zoomOut(): void {
    if (this.zoomLevel > 0.5) this.zoomLevel -= 0.2;
  }
  fitToWidth(): void {
    this.zoomLevel = WIDTH;
  }
  fitToPage(): void {
    this.zoomLevel = 1;
  }
  nextPage(): void {
    if (this.page < this.totalPages) this.page++;
  }
  prevPage(): void {
    if (this.page > 1) this.page--;
  }
  rotate(): void {
    this.rotation = (this.rotation + 90) % 360;
  }
  toggleFullScreen(): void {
    this.isFullScreen = !this.isFullScreen;
  }
  afterLoadComplete(pdf: { numPages: number }): void {
    this.totalPages = pdf.numPages;
  }

  close(): void {
    this.dialog.close();
  }
  download(): void {
    this.dialog.close(true);
  }
}
