import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { LoanConsentRecord } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { CommitmentComponent } from '@app/ui/commitment.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { LOANS_APPROVAL_STATUS } from '@app/zg-loan/zg-loan-enum.service';
import { buyerApprovalOf, decisionRequest, sumOf } from '../consent';

/** Asks the buyer to confirm that they reject the contract. */
@Component({
  selector: 'app-loan-consent-rejected-confirm-modal',
  imports: [BaseModule, CommitmentComponent, OutcomeComponent, SheetComponent],
  template: `<app-sheet [title]="'reject-contract-question' | notTranslate" (closed)="dismiss()">
    <app-commitment [commitment]="{ sums: [sumOf(loanConsent())] }" />
    <p>{{ say('reject-contract-text', { seller: loanConsent().contractDetails?.seller?.name }) }}</p>
    <button class="link" type="button" (click)="navigateFAQ()">{{ 'questions-and-answers' | notTranslate }}</button>
    <app-act>
      <app-outcome [sending]="rejecting" />
      <button class="btn line" type="button" [disabled]="rejecting.isBusy()" (click)="dismiss()">{{ 'cancel' | notTranslate }}</button>
      <button class="btn bad" type="button" [appBusy]="rejecting.isBusy()" (click)="loanConsentRejectApi()">
        {{ 'reject' | notTranslate }}
      </button>
    </app-act>
  </app-sheet>`,
})
export class LoanConsentRejectedConfirmModalPage {
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly system_user_id = storage.text('systemUserId');
  readonly rejecting = new Sending();
  readonly say = translate;
  readonly sumOf = sumOf;

  readonly loanConsent = input.required<LoanConsentRecord>();
  readonly contractId = input.required<string>();
  /** The contract is no longer pending: a colleague has decided. */
  private isOutdated = false;

  async loanConsentRejectApi(): Promise<void> {
    const input = decisionRequest(this.loanConsent(), { contractId: this.contractId(), actionUserId: this.system_user_id });
    await this.rejecting.send(async () => {
      const answer = await this.rejecting.waiting.sendOrFind(this.web.loanConsentAcceptOrReject({ input }), () => this.findRejection());
      if (answer) await this.overlays.close({ isRejected: true, loanConsentRej: answer.data });
    });
  }
  private findRejection() {
    return this.web.loanConsentDetail({ input: { contractId: this.contractId() } }).pipe(
      map(({ data }) => {
        const status = buyerApprovalOf(data)?.status;
        this.isOutdated = status !== LOANS_APPROVAL_STATUS.PENDING;
        return status === LOANS_APPROVAL_STATUS.REJECTED ? { data: {} } : undefined;
      }),
    );
  }

  dismiss(): void {
    void this.overlays.close(this.isOutdated || this.rejecting.waiting.isUnsure() ? { isOutdated: true } : undefined);
  }
  async navigateFAQ(): Promise<void> {
    await this.overlays.close();
    await this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Trade_Finance_faq' } });
  }
}
