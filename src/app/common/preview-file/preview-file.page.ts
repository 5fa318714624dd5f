import { Component, inject, input, type OnDestroy, type OnInit, signal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { serverMessage } from '@app/core/server-message';
import { Sending } from '@app/core/sending';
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

  readonly file = input<PreviewedFile>({});
  /** The file as it was picked on this phone, which is there at once, or a stored file's address. */
  readonly localFile = input<Blob | string | null>();

  fileType = '';
  readonly title = signal('');
  readonly pages = signal('');
  readonly view = signal<'pdf' | 'picture' | 'none'>('none');
  /** What is shown, and the same as an address. */
  readonly shown = signal<Blob | string>('');
  readonly address = signal('');
  /** Not the file is at fault, but the way to it. */
  readonly isLost = signal(false);
  /** The picture has arrived. */
  readonly isDrawn = signal(false);
  readonly saving = new Sending({ say: failure => serverMessage(failure, translate('file-not-saved')) });

  ngOnInit(): void {
    const name = this.file().name ?? '';
    this.fileType = name.split('.').pop()!;
    const localFile = this.localFile();
    this.shown.set(localFile instanceof Blob ? localFile : this.file().mediaURL || localFile || '');
    const shown = this.shown();
    this.address.set(typeof shown === 'string' ? shown : URL.createObjectURL(shown));
    this.title.set(fileName(name || this.address()));
    this.show();
  }
  ngOnDestroy(): void {
    if (typeof this.shown() !== 'string') URL.revokeObjectURL(this.address());
  }

  show(): void {
    if (this.shown()) this.view.set(this.kind === 'pdf' ? 'pdf' : 'picture');
  }
  /** A name that says nothing about its file leaves two things to try. */
  notShown(failure?: unknown): void {
    this.pages.set('');
    // What is wrong with a document itself comes as one of its reader's exceptions.
    this.isLost.set(failure instanceof Error && !failure.name.endsWith('Exception'));
    this.view.set(this.view() === 'picture' && !this.kind ? 'pdf' : 'none');
  }
  private get kind(): string {
    const file = this.file();
    return fileKind(file.name) || fileKind(file.mediaURL);
  }

  countPages(page: number, pages: number): void {
    if (pages > 1) this.pages.set(translate('page-of', { page, pages }));
  }

  /** Hands a file that can't be shown here over to the phone, which may have an app for it. */
  async save(): Promise<void> {
    await this.saving.send(async () => {
      const shown = this.shown();
      const saved = await (typeof shown === 'string' ? this.files.saveFrom(shown, this.title()) : this.files.save(shown, this.title()));
      void this.util.presentToast(translate('file-saved'));
      // Without an app for it the file stays among the downloads.
      await this.files.open(saved).catch(() => undefined);
    });
  }

  dismiss(): void {
    void this.overlays.close();
  }
}
