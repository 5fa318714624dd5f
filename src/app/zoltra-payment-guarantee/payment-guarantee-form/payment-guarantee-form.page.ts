import { Component, inject, input, type OnDestroy, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map, tap } from 'rxjs';
import { CreditPull } from '@app/common/choose-bank-name/credit-pull';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { primaryUser, realmInUse } from '@app/core/session';
import { storage } from '@app/core/storage';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { Terms } from '@app/services/terms.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { documentsOnRecord } from '@app/vemo/profile/proofs/documents-on-record';
import { ProofFlow } from '@app/vemo/profile/proofs/proof-flow';
import { ProofListComponent } from '@app/vemo/profile/proofs/proof-list.component';
import { kycReviews } from '@app/vemo/profile/proofs/proof-reviews';
const PAGE = 'Payment Guarantee Form Page';

/**
 * The form for the documents that a business's legal type requires. Closes with `isKycSubmitted` for openers that continue by
 * themselves.
 */
@Component({
  selector: 'app-payment-guarantee-form',
  imports: [BaseModule, FormsModule, OutcomeComponent, ProofListComponent],
  templateUrl: './payment-guarantee-form.page.html',
  // Without padding, a section with a single row is as high as the rows next to it.
  styles: '.alone { padding-block: 0; }',
  providers: [CreditPull],
})
export class PaymentGuaranteeFormPage implements OnDestroy {
  private readonly web = inject(WebService);
  private readonly pg = inject(PgService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  readonly terms = inject(Terms);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  readonly creditPull = inject(CreditPull);
  private readonly exit = new PageExit();

  /** The key of the legal type; the next input is its ID. */
  readonly task_key = input<string>();
  readonly businessTypeId = input<string>();
  readonly fromPage = input<string>();

  readonly user_cred = storage.record('user_cred');
  readonly snOrgProfile = storage.record('sn-org-profile');
  /** A colleague is the business's primary user and may have signed for its credit, so this user proves only their own identity. */
  readonly isColleague =
    !!this.snOrgProfile?.kycRequestedBy?._id &&
    this.snOrgProfile.kycRequestedBy._id !== this.user_cred?._id &&
    (['Pending', 'Approved'].includes(this.snOrgProfile.kycStatus ?? '') ||
      !['', 'REJECTED'].includes(this.snOrgProfile.pg_status?.pg_status ?? ''));
  readonly userRealmIdentifier = storage.text('userRealmIdentifier');

  readonly proofs = new ProofFlow({
    sourcePage: PAGE,
    isKycForm: true,
    getReviews: kycReviews(this.web),
    creditPull: this.creditPull,
  });
  /** Loads the required documents, the state of their reviews, and the stored data. */
  readonly getPGBusinessType = () =>
    forkJoin({
      // Some openers pass no legal type, so this falls back to the stored profile.
      config: this.pg.getPGDocumentList(this.task_key() || this.snOrgProfile?.legalTypeId?.legal_type_key || ''),
      profile: this.web.getProfileDetail(this.snOrgProfile?._id ?? ''),
      reviews: this.proofs.loadReviews(),
    }).pipe(
      tap(({ config: { configValue }, profile: { data: profile } }) => {
        this.proofs.dialogInputs = {
          userTypeActionId: configValue.action_id,
          userTypeActionName: configValue.verb_name,
          contactNumber: profile.organization_id?.organization_phone_number?.phone_number,
          iec_document_number: profile.ie_number,
        };
        this.proofs.requiredProofs.set(configValue.documents_required.config);
        this.proofs.documents.set(documentsOnRecord(this.proofs.requiredProofs(), profile.documents));
        this.proofs.tocheck = this.proofs.documents().map(({ type }) => ({ type }));
        this.proofs.isClosed.set(this.user_cred?.user_kyc_status === 'Pending' && this.proofs.isAcceptedOrPending);
      }),
      map(({ config }) => config.configValue),
    );
  readonly configValue = new LoadedRecord(this.getPGBusinessType, { once: true });
  /** Determines which page follows this form. */
  private readonly bankStatementStatusList = new LoadedRecord(() =>
    this.pg.fetchDocumentStatus({ userId: primaryUser('_id', this.snOrgProfile), docType: 'BANK_STATEMENT' }),
  );
  /** Continues after the form is closed, so that the user still learns whether the documents were submitted. */
  readonly sending = new Sending({ waiting: new PendingRequest() });
  readonly type = signal<'submit_documents' | 'submitted'>('submit_documents');
  readonly isAgreed = signal(false);
  private isClosed = false;

  ionViewWillEnter(): void {
    this.util.getBucketDetails();
  }
  ngOnDestroy(): void {
    this.isClosed = true;
    this.proofs.leave();
  }

  /** Whether the button is disabled. */
  get checkedbtn(): boolean {
    return !this.isAgreed() || this.proofs.documentUploadBtnDisabled;
  }

  async submitKycDocument(): Promise<void> {
    if (this.sending.isBusy() || this.checkedbtn) return;
    this.sending.failure.set('');
    if (!this.proofs.isComplete) return this.util.presentToast(translate('Kindly upload all mandatory documents'));
    if (this.proofs.fieldRejectedReason().length) return this.util.presentToast(translate('Kindly reupload the rejected documents'));
    this.report('Tap On Submit');
    storage.remove('userKycInfoPage');
    await this.limitPage();
  }
  /** Sends the documents. */
  async limitPage(): Promise<void> {
    const configValue = this.configValue.value();
    if (!configValue) return;
    const { action_id, user_type, type, verb_name, mandatory_doc_pres_check } = configValue;
    const isAccepted = (name: string) => this.proofs.reviews().find(review => review.name === name)?.status === 'Accepted';
    const submission = this.pg.submitPGDocs({
      verification_document: this.proofs
        .documents()
        .filter(({ proof_type }) => !isAccepted(proof_type))
        .map(({ type, proof_type, proof_id, proof_document_number, media }) => ({
          type,
          proof_type,
          proof_id,
          proof_document_number,
          media,
        })),
      userTypeActionId: action_id,
      legalType: this.businessTypeId() || this.snOrgProfile?.legalTypeId?._id || '',
      userType: user_type,
      type,
      actionName: verb_name,
      mandatoryDocPresCheck: mandatory_doc_pres_check,
    });
    await this.sending.send(async () => {
      await this.sending.waiting.send(submission);
      await this.creditPull.afterSubmit();
      await this.submitted();
    });
  }

  private async submitted(): Promise<void> {
    storage.remove('kyc-reject-popup');
    // The documents belong to the current business. Without its realm, the chat would continue in the name of another one.
    if (!this.snOrgProfile?.kycRequestedBy?._id && this.userRealmIdentifier)
      storage.setText('realmIdentifier', realmInUse() || this.userRealmIdentifier);
    // For a membership tier another page opens next, which the toast would cover.
    if (this.isClosed || this.fromPage() !== 'bcjDocumentUpload') void this.util.presentToast(translate('documents-sent'));
    if (this.isClosed) return void this.util.getUserData();
    this.type.set('submitted');
    const opened = this.openNextPage();
    const close = () => opened.then(() => this.close());
    // After documents for the wallet, the user returns there, so `getUserData` gets no user for whom it would open the next step.
    if (this.fromPage() === 'zoltraPayments') this.util.getUserData(undefined, [], close);
    else this.util.getUserData(this.user_cred, this.bankStatementStatusList.value() ?? [], close);
    await opened;
  }
  private async openNextPage(): Promise<void> {
    const fromPage = this.fromPage();
    if (fromPage === 'zoltraPayments' || fromPage === 'bcjDocumentUpload') await this.close({ isKycSubmitted: true });
    if (fromPage !== 'home_kyc_banner') return;
    storage.remove('india_kyc_banner_nav');
    await this.close();
    await this.nav.navigateForward(`/${routingURL.DirectorsKycVerificationPage}`);
  }
  /** Closes only this form, not another modal that may have opened above it. */
  private async close(result?: { isKycSubmitted: true }): Promise<void> {
    if (this.isClosed) return;
    this.isClosed = true;
    await this.exit.done(result);
  }

  // Other actions of the form

  checkBoxEvent(): void {
    this.report('Tap On Terms & Condition Checkbox');
  }
  async openFinancialProof(): Promise<void> {
    await this.overlays.modal('FinancialProofPage');
  }
  knowMore(): void {
    this.KnowMoreFAQEvent();
    void this.overlays.modal('HelpSupportPage');
  }
  private KnowMoreFAQEvent(): void {
    this._aws.triggerTraderEvent(TraderEventType.Know_more_FAQ, { sourcePage: PAGE, userAction: 'Tap On FAQ' });
  }
  dismiss(): void {
    this.report('Tap On Back');
    void this.exit.leave();
  }

  private report(userAction: string): void {
    this._aws.triggerTraderEvent(TraderEventType.PG_actions, { sourcePage: PAGE, userAction });
  }
}
