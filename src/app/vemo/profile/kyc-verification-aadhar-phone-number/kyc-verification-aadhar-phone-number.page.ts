import { Component, inject, input, signal } from '@angular/core';
import { FormBuilder, Validators } from '@angular/forms';
import { latinDigits } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { PageExit } from '@app/core/page-exit';
import type { Consent } from '@app/records/app';
import type { ProofKind } from '@app/records/verification';
import { OtpService } from '@app/services/otp.service';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { OutcomeComponent } from '@app/ui/outcome.component';
import type { AadharResult } from '../proofs/proof-flow';
import { IdentityConsentComponent } from '../proofs/identity-consent.component';

/** Asks for an Aadhaar number. Its owner then gets a one-time code from the authority. Closes with an `AadharResult`. */
@Component({
  selector: 'app-kyc-verification-aadhar-phone-number',
  imports: [BaseModule, FORM_DIRECTIVES, FieldComponent, IdentityConsentComponent, OutcomeComponent],
  // Masks the form in session recordings.
  host: { 'data-clarity-mask': 'true' },
  templateUrl: './kyc-verification-aadhar-phone-number.page.html',
  styles: `
    .intro {
      margin-bottom: 20px;
    }
  `,
})
export class KycVerificationAadharPhoneNumberPage {
  private readonly otp = inject(OtpService);
  private readonly overlays = inject(Overlays);
  private readonly exit = new PageExit();

  readonly userTypeActionId = input<number | string>();
  readonly consentValue = input<Consent>();
  /** The type of the document. */
  readonly documents = input<ProofKind>();
  readonly documents_key = input('');

  readonly aadharNumberForm = inject(FormBuilder).nonNullable.group({
    aadharNumber: ['', [Validators.required, Validators.pattern(/^\d{12}$/)]],
  });
  readonly sending = new Sending();
  readonly submitted = signal(false);
  readonly isAgreed = signal(false);

  get sendOtpBtnDisabled(): boolean {
    return !this.isAgreed() || this.sending.isBusy();
  }

  /** Removes everything but digits, such as the spaces of a pasted number. */
  onInputKeyup(typed: string): void {
    const aadharNumber = latinDigits(typed).replace(/\D/g, '');
    if (aadharNumber !== typed) this.aadharNumberForm.setValue({ aadharNumber });
  }
  checkboxClick(isAgreed: boolean): void {
    this.isAgreed.set(isAgreed);
  }

  async aadharOTP(): Promise<void> {
    this.submitted.set(true);
    if (this.aadharNumberForm.invalid || this.sendOtpBtnDisabled) return;
    const { aadharNumber } = this.aadharNumberForm.getRawValue();
    const [consentValue, documents, documents_key] = [this.consentValue(), this.documents(), this.documents_key()];
    const userTypeActionId = Number(this.userTypeActionId());
    const request = {
      aadhaarNo: aadharNumber,
      consent: 'Y',
      consentId: consentValue?.id ?? '',
      traderKyc: true,
      userTypeActionId,
    } as const;
    const accessKey = (await this.sending.send(this.otp.triggerAadharOtp(request)))?.data.requestId;
    if (accessKey === undefined) return;
    const inputs = { aadharNumber, accessKey, userTypeActionId, consentValue, documents, documents_key };
    const result = await this.overlays.modal<AadharResult>('KycVerificationAadharOtpPage', inputs);
    if (result) await this.exit.leave(result);
  }

  /** The user uploads pictures of the card instead, on the next page. */
  aadharDoc(type: 'docUpload'): void {
    void this.exit.leave({ type, docData: null });
  }
  dismiss(): void {
    void this.exit.leave();
  }
}
