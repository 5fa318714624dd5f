import { Component, ElementRef, inject, Injector, input, type OnDestroy, type OnInit, runInInjectionContext, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Overlays } from '@app/core/overlays';
import { type Upload, Uploads } from '@app/core/uploads';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import { fileName } from '@app/device/files';
import type { ProofKind, VerificationDocument } from '@app/records/verification';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { showFirstError } from '@app/ui/first-error';
import { PicturesComponent } from '@app/ui/pictures.component';
import { sideName } from '../proofs/side-name';
import { normalizeFile } from '../proofs/normalize-file';

const PAGE = 'Verification Document Page';

/** The form for one verification document: files for its pages, and its number if it has one. Closes with the document. */
@Component({
  selector: 'app-verification-document',
  imports: [BaseModule, FormsModule, FieldComponent, PicturesComponent],
  // Masks the form in session recordings.
  host: { 'data-clarity-mask': 'true' },
  templateUrl: './verification-document.page.html',
})
export class VerificationDocumentPage implements OnInit, OnDestroy {
  private readonly web = inject(WebService);
  private readonly orders = inject(OrdersService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);
  private readonly injector = inject(Injector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The type of the document. */
  readonly detail = input<ProofKind>({ text: '', proof_id: '', photo: [] });
  /** The key of the proof that the document is for. */
  readonly type = input('');
  /** The existing document, if one is edited. */
  readonly document = input<VerificationDocument>();
  /** The import and export code of the business. */
  readonly iec_document_number = input('');
  readonly page = input<string>();
  readonly sourcePage = input<string>();

  readonly document_number = signal('');
  readonly isNumberBad = signal(false);
  /** One upload for each required page or side. */
  readonly media = signal<Uploads[]>([]);
  /** The document was added, and the form is closing. */
  readonly dis_btn = signal(false);
  readonly exit = new PageExit({ isUnsaved: () => this.isChanged || this.dis_submit_btn });
  private isChanged = false;

  ngOnInit(): void {
    const [detail, document] = [this.detail(), this.document()];
    this.document_number.set(detail.text === 'IEC Certificate' ? this.iec_document_number() : (document?.proof_document_number ?? ''));
    this.media.set(runInInjectionContext(this.injector, () => detail.photo.map(() => new Uploads(form => this.store(form)))));
    for (const [i, slot] of this.media().entries()) {
      const { media_id, mediaURL } = normalizeFile(document?.media?.[i]);
      if (media_id) slot.restore([{ name: fileName(mediaURL), media_id, mediaURL }]);
      slot.changed.subscribe(() => (this.isChanged = true));
    }
  }
  /** Pictures of an identity document must not be kept after the form has closed. */
  ngOnDestroy(): void {
    for (const slot of this.media()) slot.clear();
  }
  private store(picked: FormData) {
    const form = new FormData();
    form.append('file', picked.get('file')!);
    form.append('docType', (this.document()?.proof_type ?? this.detail().text).replaceAll(' ', '_'));
    return this.web.kycFileUpload(form);
  }

  get hasNumber(): boolean {
    const { is_mandatory, max } = this.detail();
    return !!is_mandatory || !!max || !!this.document_number();
  }
  get numberHint(): string {
    const { max } = this.detail();
    return max ? translate('count-letters-and-digits', { count: max }) : '';
  }
  /** Disables the button while a file is being uploaded. */
  get dis_submit_btn(): boolean {
    return this.media().some(slot => slot.isSending);
  }
  label(slot: number): string {
    return sideName(this.detail(), slot);
  }

  onInputKeyup(field: HTMLInputElement): void {
    const typed = field.value.replace(/[^A-Za-z0-9]/g, '');
    if (typed !== field.value) field.value = typed;
    this.document_number.set(typed);
    this.isNumberBad.set(false);
    this.isChanged = true;
  }
  previewFile(upload: Upload): void {
    const mediaURL = upload.sent?.mediaURL ?? '';
    const file = { name: mediaURL || upload.name, mediaURL };
    void this.overlays.modal('PreviewFilePage', { file, localFile: upload.file });
  }

  async upload(): Promise<void> {
    if (this.dis_btn()) return;
    const { text: proof_type, max = 0, is_mandatory, proof_id, photo } = this.detail();
    const number = this.document_number();
    if (is_mandatory && (!number || number.length !== max)) {
      this.isNumberBad.set(true);
      showFirstError(this.host);
      return this.util.presentToast(translate('Enter {max} digit {name} number', { max, name: translate(proof_type) }));
    }
    this._aws.triggerTraderEvent(TraderEventType.Proof_upload, { sourcePage: PAGE });
    const files = this.media().flatMap(slot => slot.sent.slice(-1));
    if (files.length !== photo.length) return this.util.presentToast(translate('Upload required document'));
    const entry: VerificationDocument = {
      type: this.type(),
      proof_type,
      proof_document_number: number || null,
      proof_id,
      media: files.map(({ mediaURL: media_url, media_id }) => ({ type: 'image', media_url, media_id, visibility: 'Public' })),
    };
    // The opening page sends the document too and shows the result, so errors are ignored here.
    this.orders.uploadDocs(entry).subscribe({ error: () => undefined });
    this.dis_btn.set(true);
    await this.exit.done(entry);
  }

  dismiss(): void {
    void this.exit.leave();
  }
}
