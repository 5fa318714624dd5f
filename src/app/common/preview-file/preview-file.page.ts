import { Component, inject, input, type OnDestroy, type OnInit, signal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { serverMessage } from '@app/core/server-message';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import { fileExtension, fileName, Files } from '@app/device/files';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { PdfComponent } from '@app/ui/pdf.component';
import { ZoomComponent } from '@app/ui/zoom.component';

/** What the calling page knows about a stored file. The name is often just the address again. */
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
  // Keeps documents out of session recordings.
  host: { 'data-clarity-mask': 'true' },
  templateUrl: './preview-file.page.html',
  styleUrl: './preview-file.page.scss',
})
export class PreviewFilePage implements OnInit, OnDestroy {
  private readonly overlays = inject(Overlays);
  private readonly files = inject(Files);
  private readonly util = inject(UtilService);

  readonly file = input<PreviewedFile>({});
  /** The file as it was picked on this phone, which needs no download, or the address of a stored file. */
  readonly localFile = input<Blob | string | null>();

  fileType = '';
  readonly title = signal('');
  readonly pageText = signal('');
  readonly view = signal<'pdf' | 'picture' | 'none'>('none');
  /** The displayed file, and an address for it. */
  readonly content = signal<Blob | string>('');
  readonly address = signal('');
  /** The download failed. The file itself may be fine. */
  readonly hasDownloadFailed = signal(false);
  readonly isPictureLoaded = signal(false);
  readonly saving = new Sending({ messageFor: failure => serverMessage(failure, translate('file-not-saved')) });

  ngOnInit(): void {
    const name = this.file().name ?? '';
    this.fileType = name.split('.').pop()!;
    const localFile = this.localFile();
    this.content.set(localFile instanceof Blob ? localFile : this.file().mediaURL || localFile || '');
    const shown = this.content();
    this.address.set(typeof shown === 'string' ? shown : URL.createObjectURL(shown));
    this.title.set(fileName(name || this.address()));
    this.show();
  }
  ngOnDestroy(): void {
    if (typeof this.content() !== 'string') URL.revokeObjectURL(this.address());
  }

  show(): void {
    if (this.content()) this.view.set(this.extension === 'pdf' ? 'pdf' : 'picture');
  }
  /** Called when the file can't be displayed. Without a file extension it may be a picture or a PDF, so both are tried. */
  onDisplayFailed(failure?: unknown): void {
    this.pageText.set('');
    // The PDF library reports broken documents with its own exceptions. Any other error comes from the download.
    this.hasDownloadFailed.set(failure instanceof Error && !failure.name.endsWith('Exception'));
    this.view.set(this.view() === 'picture' && !this.extension ? 'pdf' : 'none');
  }
  private get extension(): string {
    const file = this.file();
    return fileExtension(file.name) || fileExtension(file.mediaURL);
  }

  countPages(page: number, pages: number): void {
    if (pages > 1) this.pageText.set(translate('page-of', { page, pages }));
  }

  /** For files that can't be displayed here: saves the file, and opens it if the phone has an app for it. */
  async save(): Promise<void> {
    await this.saving.send(async () => {
      const shown = this.content();
      const saved = await (typeof shown === 'string' ? this.files.saveFrom(shown, this.title()) : this.files.save(shown, this.title()));
      void this.util.presentToast(translate('file-saved'));
      // Without a suitable app, the file stays in the downloads.
      await this.files.open(saved).catch(() => undefined);
    });
  }

  dismiss(): void {
    void this.overlays.close();
  }
}
