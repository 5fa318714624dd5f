import { Component, type OnDestroy } from '@angular/core';
import { switchMap } from 'rxjs';
import { CreditPull } from '@app/common/choose-bank-name/credit-pull';
import { LoadedRecord } from '@app/core/loaded-record';
import { storage } from '@app/core/storage';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UpgradeForm } from '@app/vemo/home/upgrade-form';
import { ProfileProofs } from '../proofs/profile-proofs';
import { BaseModule } from '@app/ui/base.module';
import { HelpComponent } from '@app/ui/help.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { ProofListComponent } from '../proofs/proof-list.component';

const PAGE = 'Profile Verification Page';

/**
 * The form for the documents that the legal type of the business requires. It is the last step of an application for the next tier, and
 * also opens from the business's own page, to get verified.
 */
@Component({
  selector: 'app-profile-verification',
  imports: [BaseModule, HelpComponent, OutcomeComponent, ProofListComponent],
  host: { class: 'look-silver' },
  templateUrl: './profile-verification.page.html',
  providers: [CreditPull],
})
export class ProfileVerificationPage extends UpgradeForm implements OnDestroy {
  readonly proofs = new ProfileProofs({ needsAllDocuments: true });
  readonly profileDetail = new LoadedRecord(
    () =>
      this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? '').pipe(
        switchMap(async ({ data }) => {
          if (data.legalTypeId) await this.proofs.load(data, data.draft_detail);
          // Without documents to submit, nothing can be lost on leaving.
          this.isSaveAsDraftOrSubmit = !!data.legalTypeId && !this.proofs.flow.isSettled;
          return data;
        }),
      ),
    { once: true },
  );

  ngOnDestroy(): void {
    this.sending.waiting.cancel();
    this.proofs.flow.leave();
  }

  /** Opens the choice of the legal type. There is nothing yet that could be lost on leaving. */
  chooseLegalType(): void {
    this.isSaveAsDraftOrSubmit = false;
    const queryParams = { fromPage: 'bcjDocumentUpload' };
    void this.nav.navigateForward(`/${routingURL.PgOverviewStepsPage}`, { queryParams, replaceUrl: true });
  }

  /** Whether a request is running, so that nothing can be sent. */
  get isLocked(): boolean {
    return !!this.busyButton() || this.proofs.flow.documentUploadBtnDisabled;
  }
  async submitKycDocument(): Promise<void> {
    if (!this.isLocked && !this.proofs.dis_submit_button() && this.proofs.canSubmit()) await this.createOrgVerification();
  }
  private async createOrgVerification(): Promise<void> {
    await this.send('submit', this.web.editOrgProfile(this.proofs.editBody(), 'silver-profile'), () => {
      this.reportStep('Tap on Submit ');
      return this.proofs.creditPull.afterSubmit();
    });
  }
  async submitSaveAsDraft(): Promise<void> {
    if (this.isLocked) return;
    this.reportStep('Tap on Save as Drafts');
    await this.send('draft', this.web.createSaveAsDraft(this.proofs.editBody()), () => undefined);
  }

  private reportStep(userAction: string): void {
    this.report(TraderEventType.Business_credibility_action, { userAction, sourcePage: PAGE });
  }
}
