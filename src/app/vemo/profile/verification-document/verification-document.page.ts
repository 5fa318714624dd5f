import { Component, ElementRef, inject, Injector, input, type OnDestroy, type OnInit, runInInjectionContext, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Overlays } from '@app/core/overlays';
import { type Upload, Uploads } from '@app/core/uploads';
import { WayOut } from '@app/core/way-out';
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
import { storedFile } from '../proofs/stored-file';

const PAGE = 'Verification Document Page';

/** One document with which a business proves something: its pages as files, and its number if it has one. Closes with the document. */
@Component({
  selector: 'app-verification-document',
  imports: [BaseModule, FormsModule, FieldComponent, PicturesComponent],
  // Recordings of how the app is used show nothing of it.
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

  readonly detail = input<ProofKind>({ text: '', proof_id: '', photo: [] });
  readonly type = input('');
  /** What is there already, to be changed. */
  readonly document = input<VerificationDocument>();
  /** The import and export code of the business. */
  readonly iec_document_number = input('');
  readonly page = input<string>();
  readonly sourcePage = input<string>();

  readonly document_number = signal('');
  readonly isNumberBad = signal(false);
  /** One place for each page or side that is needed. */
  readonly media = signal<Uploads[]>([]);
  readonly dis_btn = signal(false);
  readonly way = new WayOut({ isUnsaved: () => this.isChanged || this.dis_submit_btn });
  private isChanged = false;

  ngOnInit(): void {
    const [detail, document] = [this.detail(), this.document()];
    this.document_number.set(detail.text === 'IEC Certificate' ? this.iec_document_number() : (document?.proof_document_number ?? ''));
    this.media.set(runInInjectionContext(this.injector, () => detail.photo.map(() => new Uploads(form => this.store(form)))));
    for (const [i, slot] of this.media().entries()) {
      const { media_id, mediaURL } = storedFile(document?.media?.[i]);
      if (media_id) slot.restore([{ name: fileName(mediaURL), media_id, mediaURL }]);
      slot.changed.subscribe(() => (this.isChanged = true));
    }
  }
  /** No picture of an identity paper outlives its form. */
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
    // The page that opened this one sends it, too, and then says whether that went well.
    this.orders.uploadDocs(entry).subscribe({ error: () => undefined });
    this.dis_btn.set(true);
    await this.way.done(entry);
  }

  dismiss(): void {
    void this.way.out();
  }
}
