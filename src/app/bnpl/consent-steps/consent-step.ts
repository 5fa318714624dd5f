import { Directive, inject, input } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import type { LoanConsentKfsRecord, LoanConsentRecord } from '@app/records/credit';

/** The base class of the steps in which a buyer accepts a contract. Each step closes before the next one opens. */
@Directive()
export abstract class ConsentStep {
  protected readonly overlays = inject(Overlays);

  readonly loanConsent = input.required<LoanConsentRecord>();
  readonly loanConsentKfs = input.required<LoanConsentKfsRecord>();
  readonly contractId = input.required<string>();

  protected async openNextStep(
    next: 'LoanKfsDocumentPreviewPage' | 'LoanKycStatementPage' | 'LoanAcceptOtpModalPage',
    more = {},
  ): Promise<void> {
    const inputs = { loanConsentKfs: this.loanConsentKfs(), loanConsent: this.loanConsent(), contractId: this.contractId(), ...more };
    await this.overlays.close();
    void this.overlays.modal(next, inputs);
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
