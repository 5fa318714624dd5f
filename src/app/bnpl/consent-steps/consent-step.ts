import { Directive, inject, Input } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import type { LoanConsentKfsRecord, LoanConsentRecord } from '@app/records/credit';

/** What a step closes with when another one follows, and what that one gets besides. */
export interface NextConsentStep {
  next: 'LoanKfsDocumentPreviewPage' | 'LoanKycStatementPage' | 'LoanAcceptOtpModalPage';
  more?: object;
}

/** One of the steps in which a buyer accepts a contract. The page of the contract opens one after the other, with the same three things. */
@Directive()
export abstract class ConsentStep {
  protected readonly overlays = inject(Overlays);

  @Input({ required: true }) loanConsent!: LoanConsentRecord;
  @Input({ required: true }) loanConsentKfs!: LoanConsentKfsRecord;
  @Input({ required: true }) contractId!: string;

  protected goOn(next: NextConsentStep['next'], more?: object): Promise<void> {
    return this.overlays.close({ next, more } satisfies NextConsentStep);
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
