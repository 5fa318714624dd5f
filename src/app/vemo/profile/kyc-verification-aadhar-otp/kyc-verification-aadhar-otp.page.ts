import { type AfterViewInit, Component, inject, input, signal, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Sending } from '@app/core/sending';
import { WayOut } from '@app/core/way-out';
import { translate } from '@app/core/words';
import type { Consent } from '@app/records/app';
import type { ProofKind } from '@app/records/verification';
import { OtpService } from '@app/services/otp.service';
import { BaseModule } from '@app/ui/base.module';
import { CodeFieldComponent } from '@app/ui/code-field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import type { DocumentAnswer } from '../proofs/proof-flow';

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
  private readonly way = new WayOut();

  readonly aadharNumber = input('');
  /** Names the request for the code. */
  readonly accessKey = input('');
  readonly userTypeActionId = input<number | string>();
  readonly consentValue = input<Consent>();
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
  /** Empties the boxes. */
  onConfigChange(): void {
    this.onOtpChange('');
    this.showOtpComponent.set(false);
    setTimeout(() => {
      this.showOtpComponent.set(true);
      setTimeout(() => this.code()?.focus());
    });
  }

  async validateOtp(): Promise<void> {
    if (this.otpValue().length !== 6) return this.confirming.refuse(translate('Enter Valid OTP'));
    const documents = this.documents();
    const request = this.otp.verifyAadharOtp<DocumentAnswer>({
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
      const docData = await this.confirming.waiting.answer(request);
      if (docData) await this.way.out({ type: true, docData });
    });
  }

  aadharVatp(type: 'docUpload'): void {
    void this.way.out({ type, docData: null });
  }
  dismiss(): void {
    void this.way.out();
  }
}
