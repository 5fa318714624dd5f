import { Injectable } from '@angular/core';
import type { User } from '@app/records/people';
import { HomeChecks } from '@app/vemo/home-v1/checks/home-checks';

/** The checks for the older home. They use the KYC of the business instead of the user's, and leave out bank statements. */
@Injectable()
export class OldHomeChecks extends HomeChecks {
  protected override readKyc(): Pick<User, 'user_kyc_status'> {
    return { user_kyc_status: this.profileDetail()?.kycStatus };
  }
  override fetchDocumentStatus(): void {
    this.bankStatementLoader = false;
  }
}
