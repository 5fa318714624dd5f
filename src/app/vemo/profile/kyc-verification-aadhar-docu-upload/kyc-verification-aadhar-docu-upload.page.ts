import { Component, inject, Injector, input, type OnDestroy, type OnInit, runInInjectionContext, signal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { type Upload, Uploads } from '@app/core/uploads';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import type { Consent } from '@app/records/app';
import type { ProofKind } from '@app/records/verification';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PicturesComponent } from '@app/ui/pictures.component';
import { IdentityConsentComponent } from '../proofs/identity-consent.component';
import { sideName } from '../proofs/side-name';

/** The maximum size of all pictures of a card together. */
const MAX_TOTAL_KB = 1026;

/** Uploads the pictures of an Aadhaar or PAN card together, once the user submits them. Closes with the platform's response. */
@Component({
  selector: 'app-kyc-verification-aadhar-docu-upload',
  imports: [BaseModule, IdentityConsentComponent, OutcomeComponent, PicturesComponent],
  // Masks the form in session recordings.
  host: { 'data-clarity-mask': 'true' },
  templateUrl: './kyc-verification-aadhar-docu-upload.page.html',
})
export class KycVerificationAadharDocuUploadPage implements OnInit, OnDestroy {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly injector = inject(Injector);
  private readonly exit = new PageExit({ isUnsaved: () => this.files.length > 0 });

  /** The type of the card. */
  readonly documents = input<ProofKind>({ text: '', proof_id: '', photo: [] });
  readonly userTypeActionId = input<number | string>();
  readonly userTypeActionName = input<string>();
  readonly contactNumber = input<string>();
  readonly consentValue = input<Consent>();
  readonly documents_key = input('');

  /** One upload for each side of the card. */
  readonly media = signal<Uploads[]>([]);
  readonly sending = new Sending();
  readonly isAgreed = signal(false);

  ngOnInit(): void {
    this.media.set(runInInjectionContext(this.injector, () => this.documents().photo.map(() => new Uploads('later'))));
  }
  /** Pictures of an identity card must not be kept after the form has closed. */
  ngOnDestroy(): void {
    for (const slot of this.media()) slot.clear();
  }

  get uploadBtnDisabled(): boolean {
    return !this.isAgreed() || this.sending.isBusy();
  }
  private get files(): Blob[] {
    return this.media().flatMap(slot => slot.kept);
  }
  label(slot: number): string {
    return sideName(this.documents(), slot);
  }
  checkboxClick(isAgreed: boolean): void {
    this.isAgreed.set(isAgreed);
  }
  previewFile({ name, file }: Upload): void {
    void this.overlays.modal('PreviewFilePage', { file: { name }, localFile: file });
  }

  async uploadDocuments(): Promise<void> {
    if (this.uploadBtnDisabled) return;
    const [files, documents] = [this.files, this.documents()];
    if (files.length !== documents.photo.length) return this.util.presentToast(translate('Please Add all images'));
    if (this.util.byteToKb(files.reduce((sum, { size }) => sum + size, 0)) > MAX_TOTAL_KB)
      return this.util.presentToast(translate('File size is too large'));
    const isAadhaar = documents.text === 'Aadhar';
    const form = new FormData();
    form.append('docData', JSON.stringify(this.docData(isAadhaar)));
    for (const file of files) form.append('files', file);
    await this.sending.send(async () => {
      const request = isAadhaar ? this.web.uploadKYCAadharDocument(form) : this.web.uploadKYCPanDocument(form);
      const answer = await this.sending.waiting.send(request);
      if (answer) await this.exit.done(answer);
    });
  }
  private docData(isAadhaar: boolean): object {
    const { docType, docId, text, proof_id } = this.documents();
    return {
      docType,
      docId,
      userTypeActionId: this.userTypeActionId(),
      consent: 'Y',
      consentId: this.consentValue()?.id,
      contactNumber: this.contactNumber(),
      traderKyc: true,
      type: this.documents_key(),
      proof_type: text,
      proof_document_number: null,
      proof_id,
      userTypeActionName: isAadhaar ? this.userTypeActionName() : undefined,
    };
  }

  dismiss(): void {
    void this.exit.leave();
  }
}
