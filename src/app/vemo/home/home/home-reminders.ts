import { Injectable } from '@angular/core';
import type { User } from '@app/records/people';
import { HomeChecks } from '@app/vemo/home-v1/checks/home-checks';

/** Reminds of the KYC of the business, not of its user, and leaves bank statements to the new home. */
@Injectable()
export class HomeReminders extends HomeChecks {
  protected override readKyc(): Pick<User, 'user_kyc_status'> {
    return { user_kyc_status: this.profileDetail()?.kycStatus };
  }
  override fetchDocumentStatus(): void {
    this.bankStatementLoader = false;
  }
}
