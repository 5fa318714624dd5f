import { type AfterViewInit, Component, inject, input, signal, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Sending } from '@app/core/sending';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import type { Consent } from '@app/records/app';
import type { ProofKind } from '@app/records/verification';
import { OtpService } from '@app/services/otp.service';
import { BaseModule } from '@app/ui/base.module';
import { CodeFieldComponent } from '@app/ui/code-field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import type { DocumentResponse } from '../proofs/proof-flow';

/** Asks for the one-time code that the authority has sent to the owner of an Aadhaar number. Closes with an `AadharResult`. */
@Component({
  selector: 'app-kyc-verification-aadhar-otp',
  imports: [BaseModule, FormsModule, CodeFieldComponent, OutcomeComponent],
  // Masks the form in session recordings.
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
  private readonly exit = new PageExit();

  readonly aadharNumber = input('');
  /** The id of the request for the code. */
  readonly accessKey = input('');
  readonly userTypeActionId = input<number | string>();
  readonly consentValue = input<Consent>();
  /** The type of the document. */
  readonly documents = input<ProofKind>();
  readonly documents_key = input('');

  private readonly code = viewChild(CodeFieldComponent);

  readonly confirming = new Sending({ isQuiet: true });
  readonly otpValue = signal('');
  readonly showOtpComponent = signal(true);

  ngAfterViewInit(): void {
    this.code()?.focus();
  }

  onOtpChange(code: string): void {
    this.otpValue.set(code);
    this.confirming.failure.set('');
  }
  /** Clears the code field by rendering it anew. */
  onConfigChange(): void {
    this.onOtpChange('');
    this.showOtpComponent.set(false);
    setTimeout(() => {
      this.showOtpComponent.set(true);
      setTimeout(() => this.code()?.focus());
    });
  }

  async validateOtp(): Promise<void> {
    if (this.otpValue().length !== 6) return this.confirming.showFailure(translate('Enter Valid OTP'));
    const documents = this.documents();
    const request = this.otp.verifyAadharOtp<DocumentResponse>({
      aadhaarNo: this.aadharNumber(),
      accessKey: this.accessKey(),
      consent: 'Y',
      consentId: this.consentValue()?.id ?? '',
      otp: this.otpValue(),
      traderKyc: true,
      userTypeActionId: Number(this.userTypeActionId()),
      type: this.documents_key(),
      proof_type: documents?.text ?? '',
      proof_document_number: null,
      proof_id: documents?.proof_id ?? '',
    });
    await this.confirming.send(async () => {
      const docData = await this.confirming.waiting.send(request);
      if (docData) await this.exit.leave({ type: true, docData });
    });
  }

  /** The user uploads pictures of the card instead, on the next page. */
  aadharVatp(type: 'docUpload'): void {
    void this.exit.leave({ type, docData: null });
  }
  dismiss(): void {
    void this.exit.leave();
  }
}
