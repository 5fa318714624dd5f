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
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { CodeDialogComponent } from '@app/ui/code-dialog.component';
import type { Fact } from '@app/ui/facts.component';
import { LOANS_APPROVAL_STATUS } from '@app/zg-loan/zg-loan-enum.service';
import { buyerApprovalOf, chargesOf, chargeText, decisionOn, orderFactsOf, penaltyOf, sumOf } from '../consent';
import { consentCode } from './consent-code';
import { ConsentStep } from './consent-step';

type Accepted = Data<{ op1?: { contractId: string } }>;

/** The code with which a buyer accepts exactly one contract. */
@Component({
  selector: 'app-loan-accept-otp-modal',
  imports: [BaseModule, CodeDialogComponent],
  template: `<app-code-dialog
    [title]="'accept-the-contract' | notTranslate"
    [sums]="[sum()]"
    [whom]="whom()"
    [facts]="facts()"
    [to]="signer()"
    [length]="6"
    [yes]="yes()"
    waitsForCode
    [send]="resendOTP"
    [confirm]="loanConsentApprovedApi"
    [find]="findConsent"
    (done)="finish($event)"
    (closed)="leave($event)"
  />`,
})
export class LoanAcceptOtpModalPage extends ConsentStep {
  private readonly web = inject(WebService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private readonly system_user_id = storage.text('systemUserId');

  readonly sum = computed(() => sumOf(this.loanConsent()));
  readonly whom = computed(() => {
    const { seller, payment_due_date } = this.loanConsent().contractDetails ?? {};
    return translate('seller-gets-it-now', { seller: seller?.name, date: fullDay(payment_due_date) });
  });
  readonly facts = computed((): Fact[] => {
    const penalty = penaltyOf(chargesOf(this.loanConsent()));
    return [...orderFactsOf(this.loanConsent()), { label: translate('if-you-pay-late'), value: penalty && chargeText(penalty) }];
  });
  readonly yes = computed(() => translate('accept-for', { amount: sumText(this.sum()) }));
  /** The phone of whoever signs for the business, if that is a colleague. */
  readonly signer = computed(() => (isPrimaryUser() ? null : this.loanConsent().contractDetails?.buyer?.phone));
  /** Somebody else has decided it, or it may have been done without our hearing of it. */
  private isOutdated = false;

  readonly resendOTP = () => this.web.loanConsentOtpNotification(consentCode(this, true));
  readonly loanConsentApprovedApi = (otp: string): Observable<Accepted> => {
    const consent = { kfsId: this.loanConsentKfs().kfsId, otp };
    const input = decisionOn(this.loanConsent(), { contractId: this.contractId(), actionUserId: this.system_user_id, consent });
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

  /** The contract as it stands now, with all trade credit behind it. */
  private async openConsentStatusScreen(contractId = this.contractId()): Promise<void> {
    const dashboard = `/${routingURL.ZgLoanDashboardPage}`;
    await this.nav.navigateBack(dashboard);
    setTimeout(() => {
      // Who has gone on meanwhile isn't called back.
      if (this.router.url !== dashboard) return;
      void this.nav.navigateForward(`/${routingURL.BnplLoanConsentPage}`, { queryParams: { contractId } });
    }, 500);
  }
  /** What becomes of the money once a contract is accepted. */
  async validateOTP(): Promise<void> {
    await this.overlays.close();
    await this.nav.navigateForward(`/${routingURL.BnplLoanDisbursalStatusPage}`);
  }
}
