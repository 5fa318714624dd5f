import { Directive, inject, Input } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import type { LoanConsentKfsRecord, LoanConsentRecord } from '@app/records/credit';

/** One of the steps in which a buyer accepts a contract. Each closes before the next one opens, with the same three things. */
@Directive()
export abstract class ConsentStep {
  protected readonly overlays = inject(Overlays);

  @Input({ required: true }) loanConsent!: LoanConsentRecord;
  @Input({ required: true }) loanConsentKfs!: LoanConsentKfsRecord;
  @Input({ required: true }) contractId!: string;

  protected async goOn(next: 'LoanKfsDocumentPreviewPage' | 'LoanKycStatementPage' | 'LoanAcceptOtpModalPage', more = {}): Promise<void> {
    const { loanConsent, loanConsentKfs, contractId } = this;
    await this.overlays.close();
    void this.overlays.modal(next, { loanConsentKfs, loanConsent, contractId, ...more });
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
