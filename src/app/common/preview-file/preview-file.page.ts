import { Component, inject, Input, type OnDestroy, type OnInit } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { fileKind, fileName, Files } from '@app/device/files';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { PdfComponent } from '@app/ui/pdf.component';
import { ZoomComponent } from '@app/ui/zoom.component';

/** What a page knows of a stored file. Its name is often the address once more. */
interface PreviewedFile {
  name?: string;
  mediaURL?: string;
}

/**
 * Shows one stored picture or document:
 * `overlays.modal('PreviewFilePage', { file: { name, mediaURL }, localFile })`.
 */
@Component({
  selector: 'app-preview-file',
  imports: [BaseModule, PdfComponent, ZoomComponent],
  // Recordings of how the app is used show no documents.
  host: { 'data-clarity-mask': 'true' },
  templateUrl: './preview-file.page.html',
  styleUrl: './preview-file.page.scss',
})
export class PreviewFilePage implements OnInit, OnDestroy {
  private readonly overlays = inject(Overlays);
  private readonly files = inject(Files);
  private readonly util = inject(UtilService);

  @Input() file: PreviewedFile = {};
  /** The file as it was picked on this phone, which is there at once, or a stored file's address. */
  @Input() localFile?: Blob | string | null;

  fileType = '';
  title = '';
  pages = '';
  view: 'pdf' | 'picture' | 'none' = 'none';
  /** What is shown, and the same as an address. */
  shown: Blob | string = '';
  address = '';
  /** Not the file is at fault, but the way to it. */
  isLost = false;
  /** The picture has arrived. */
  isDrawn = false;
  isSaving = false;

  ngOnInit(): void {
    const name = this.file.name ?? '';
    this.fileType = name.split('.').pop()!;
    this.shown = this.localFile instanceof Blob ? this.localFile : this.file.mediaURL || this.localFile || '';
    this.address = typeof this.shown === 'string' ? this.shown : URL.createObjectURL(this.shown);
    this.title = fileName(name || this.address);
    this.show();
  }
  ngOnDestroy(): void {
    if (typeof this.shown !== 'string') URL.revokeObjectURL(this.address);
  }

  show(): void {
    if (this.shown) this.view = this.kind === 'pdf' ? 'pdf' : 'picture';
  }
  /** A name that says nothing about its file leaves two things to try. */
  notShown(failure?: unknown): void {
    this.pages = '';
    // What is wrong with a document itself comes as one of its reader's exceptions.
    this.isLost = failure instanceof Error && !failure.name.endsWith('Exception');
    this.view = this.view === 'picture' && !this.kind ? 'pdf' : 'none';
  }
  private get kind(): string {
    return fileKind(this.file.name) || fileKind(this.file.mediaURL);
  }

  countPages(page: number, pages: number): void {
    if (pages > 1) this.pages = translate('page-of', { page, pages });
  }

  /** Hands a file that can't be shown here over to the phone, which may have an app for it. */
  async save(): Promise<void> {
    this.isSaving = true;
    try {
      const saved = await (typeof this.shown === 'string'
        ? this.files.saveFrom(this.shown, this.title)
        : this.files.save(this.shown, this.title));
      void this.util.presentToast(translate('file-saved'));
      // Without an app for it the file stays among the downloads.
      await this.files.open(saved).catch(() => undefined);
    } catch (failure) {
      void this.util.presentToast(serverMessage(failure, translate('file-not-saved')));
    } finally {
      this.isSaving = false;
    }
  }

  dismiss(): void {
    void this.overlays.close();
  }
}
