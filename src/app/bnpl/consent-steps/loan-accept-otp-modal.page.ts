import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable } from 'rxjs';
import { fullDay } from '@app/core/dates';
import { sumText } from '@app/core/money';
import { isPrimaryUser } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Data } from '@app/records/app';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { CodeDialogComponent } from '@app/ui/code-dialog.component';
import type { Fact } from '@app/ui/facts.component';
import { LOANS_APPROVAL_STATUS } from '@app/zg-loan/zg-loan-enum.service';
import { buyerApprovalOf, chargesOf, decisionRequest, orderFactsOf, penaltyOf, penaltyText, sumOf } from '../consent';
import { consentCodeRequest } from './consent-code-request';
import { ConsentStep } from './consent-step';

type Accepted = Data<{ op1?: { contractId: string } }>;

/** Accepts the contract with a one-time code. */
@Component({
  selector: 'app-loan-accept-otp-modal',
  imports: [BaseModule, CodeDialogComponent],
  template: `<app-code-dialog
    [title]="'accept-the-contract' | notTranslate"
    [sums]="[sum()]"
    [whom]="whom()"
    [facts]="facts()"
    [phoneNumber]="signerPhone()"
    [length]="6"
    [yes]="yes()"
    waitsForCode
    [sendCode]="resendOTP"
    [confirm]="loanConsentApprovedApi"
    [findLostResult]="findConsent"
    (done)="finish($event)"
    (closed)="leave($event)"
  />`,
})
export class LoanAcceptOtpModalPage extends ConsentStep {
  private readonly web = inject(WebService);
  private readonly nav = inject(NavController);
  private readonly util = inject(UtilService);
  private readonly router = inject(Router);
  private readonly system_user_id = storage.text('systemUserId');

  readonly sum = computed(() => sumOf(this.loanConsent()));
  readonly whom = computed(() => {
    const { seller, payment_due_date } = this.loanConsent().contractDetails ?? {};
    return translate('seller-gets-it-now', { seller: seller?.name, date: fullDay(payment_due_date) });
  });
  readonly facts = computed((): Fact[] => [
    ...orderFactsOf(this.loanConsent()),
    { label: translate('if-you-pay-late'), value: penaltyText(penaltyOf(chargesOf(this.loanConsent()))) },
  ]);
  readonly yes = computed(() => translate('accept-for', { amount: sumText(this.sum()) }));
  /** The phone number of the colleague who signs for the business; `null` if that is the user. */
  readonly signerPhone = computed(() => (isPrimaryUser() ? null : this.loanConsent().contractDetails?.buyer?.phone));
  /** The contract is no longer pending: a colleague has decided, or the user's own request arrived although its response was lost. */
  private isOutdated = false;

  readonly resendOTP = () => this.web.loanConsentOtpNotification(consentCodeRequest(this, true));
  readonly loanConsentApprovedApi = (otp: string): Observable<Accepted> => {
    const consent = { kfsId: this.loanConsentKfs().kfsId, otp };
    const input = decisionRequest(this.loanConsent(), { contractId: this.contractId(), actionUserId: this.system_user_id, consent });
    return this.web.loanConsentAcceptOrReject({ input });
  };
  readonly findConsent = (): Observable<Accepted | undefined> =>
    this.web.loanConsentDetail({ input: { contractId: this.contractId() } }).pipe(
      map(({ data }) => {
        const status = buyerApprovalOf(data)?.status;
        this.isOutdated = status !== LOANS_APPROVAL_STATUS.PENDING;
        return status === LOANS_APPROVAL_STATUS.APPROVED ? { data: { op1: { contractId: this.contractId() } } } : undefined;
      }),
    );

  async finish({ data }: Accepted): Promise<void> {
    await this.overlays.close();
    await this.openConsentStatusScreen(data.op1?.contractId);
  }
  async leave(isUnknown: boolean): Promise<void> {
    await this.overlays.close();
    if (isUnknown || this.isOutdated) await this.openConsentStatusScreen();
  }

  /** Shows the current state of the contract, with the trade credit dashboard below it in the back stack. */
  private async openConsentStatusScreen(contractId = this.contractId()): Promise<void> {
    const dashboard = `/${routingURL.ZgLoanDashboardPage}`;
    // Balances and debts reload.
    this.util.isVirtualPage.next(true);
    await this.nav.navigateBack(dashboard);
    setTimeout(() => {
      // The user has already opened another page.
      if (this.router.url !== dashboard) return;
      void this.nav.navigateForward(`/${routingURL.BnplLoanConsentPage}`, { queryParams: { contractId } });
    }, 500);
  }
  /** Shows that the lender is now paying the seller. Not in use: `finish` opens the contract instead. */
  async validateOTP(): Promise<void> {
    await this.overlays.close();
    await this.nav.navigateForward(`/${routingURL.BnplLoanDisbursalStatusPage}`);
  }
}
