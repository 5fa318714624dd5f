import { type AfterViewInit, Component, inject, Input, ViewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { map, type Observable, of, switchMap } from 'rxjs';
import { PagePatience } from '@app/core/patience';
import { serverMessage, isDropped } from '@app/core/server-message';
import { WayOut } from '@app/core/way-out';
import { translate } from '@app/core/words';
import type { Consent } from '@app/records/app';
import type { ProofKind, VerificationDocument } from '@app/records/verification';
import { OtpService } from '@app/services/otp.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { CodeFieldComponent } from '@app/ui/code-field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import type { DocumentAnswer } from '../proofs/proof-flow';
import { storedDocuments } from '../proofs/stored-documents';

/** Takes the code that the authority has sent to the owner of an Aadhaar number. Closes with the checked document. */
@Component({
  selector: 'app-kyc-verification-aadhar-otp',
  imports: [BaseModule, FormsModule, CodeFieldComponent, OutcomeComponent],
  // Recordings of how the app is used show nothing of it.
  host: { 'data-clarity-mask': 'true' },
  templateUrl: './kyc-verification-aadhar-otp.page.html',
  styles: `
    .intro {
      margin: 4px 0 24px;
    }
    .small {
      margin-top: 16px;
    }
  `,
})
export class KycVerificationAadharOtpPage implements AfterViewInit {
  private readonly otp = inject(OtpService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly way = new WayOut();

  @Input() aadharNumber = '';
  /** Names the request for the code. */
  @Input() accessKey = '';
  @Input() userTypeActionId?: number | string;
  @Input() consentValue?: Consent;
  @Input() documents?: ProofKind;
  @Input() documents_key = '';

  @ViewChild(CodeFieldComponent) private readonly code?: CodeFieldComponent;

  readonly waiting = new PagePatience();
  otpValue = '';
  wrong = '';
  submitBtnDisabled = false;
  showOtpComponent = true;
  /** An answer was lost. The code may have done its work, and it counts only once. */
  private isUnsure = false;

  ngAfterViewInit(): void {
    this.code?.focus();
  }

  onOtpChange(code: string): void {
    this.otpValue = code;
    this.wrong = '';
  }
  /** Empties the boxes. */
  onConfigChange(): void {
    this.onOtpChange('');
    this.showOtpComponent = false;
    setTimeout(() => {
      this.showOtpComponent = true;
      setTimeout(() => this.code?.focus());
    });
  }

  async validateOtp(): Promise<void> {
    if (this.submitBtnDisabled) return;
    if (this.otpValue.length !== 6) return this.refuse(translate('Enter Valid OTP'));
    this.submitBtnDisabled = true;
    this.wrong = '';
    const { aadharNumber: aadhaarNo, accessKey, consentValue, documents, documents_key: type, otpValue: otp } = this;
    const request = this.otp.verifyAadharOtp<DocumentAnswer>({
      aadhaarNo,
      accessKey,
      consent: 'Y',
      consentId: consentValue?.id ?? '',
      otp,
      traderKyc: true,
      userTypeActionId: Number(this.userTypeActionId),
      type,
      proof_type: documents?.text ?? '',
      proof_document_number: null,
      proof_id: documents?.proof_id ?? '',
    });
    const again = this.checked().pipe(switchMap(documentData => (documentData ? of({ documentData }) : request)));
    try {
      const docData = await this.waiting.answer(this.isUnsure ? again : request);
      if (docData) await this.way.out({ type: true, docData });
    } catch (failure) {
      this.isUnsure ||= isDropped(failure);
      this.refuse(serverMessage(failure));
    }
    this.submitBtnDisabled = false;
  }
  /** The document, if the number has been checked already. */
  private checked(): Observable<VerificationDocument | undefined> {
    return storedDocuments(this.web).pipe(
      map(stored =>
        stored.find(
          ({ type, proof_type, proof_verification }) =>
            type === this.documents_key && proof_type === this.documents?.text && proof_verification === 'NA',
        ),
      ),
    );
  }
  private refuse(text: string): void {
    this.wrong = text;
    void this.util.presentToast(text);
  }

  aadharVatp(type: 'docUpload'): void {
    void this.way.out({ type, docData: null });
  }
  dismiss(): void {
    void this.way.out();
  }
}
