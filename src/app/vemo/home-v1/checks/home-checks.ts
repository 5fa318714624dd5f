import { inject, Injectable } from '@angular/core';
import { HomePrompts } from '../home-prompts';
import { HomeRecords } from '../home-records';

/** The checks on which a business's credit line depends: its KYC, its bank statement and its credit report. */
@Injectable()
export class HomeChecks {
  protected readonly records = inject(HomeRecords);
  protected readonly prompts = inject(HomePrompts);
  kycLoader = true;

  /** Reads until when the user wants to hear no more of refused documents. */
  readMarkers(): void {}
  getUserProfile(): void {}
  getPartnersListData(): void {}
  bankStatementMandatory(): void {}
  getKycBanner(): void {}
  getBankStatementBanner(): void {}
  navigateKYC(): void {}
  /** Drops what is under way; for the page that is left for good. */
  stop(): void {}
}
