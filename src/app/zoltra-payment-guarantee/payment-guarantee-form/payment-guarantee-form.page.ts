import { Component, inject, input, type OnDestroy, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map, tap } from 'rxjs';
import { CreditPull } from '@app/common/choose-bank-name/credit-pull';
import { Loaded } from '@app/core/loaded';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { primaryUser, realmInUse } from '@app/core/session';
import { storage } from '@app/core/storage';
import { WayOut } from '@app/core/way-out';
import { translate } from '@app/core/words';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { Terms } from '@app/services/terms.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { documentsOnRecord } from '@app/vemo/profile/proofs/documents-on-record';
import { ProofFlow } from '@app/vemo/profile/proofs/proof-flow';
import { ProofListComponent } from '@app/vemo/profile/proofs/proof-list.component';
import { kycReviews } from '@app/vemo/profile/proofs/proof-reviews';
const PAGE = 'Payment Guarantee Form Page';

/**
 * Here a business hands in the documents that its legal type asks for: wallet, credit and the next tier wait for them.
 * Closes with `isKycSubmitted` for the openers that go on by themselves; else the refreshed session leads on.
 */
@Component({
  selector: 'app-payment-guarantee-form',
  imports: [BaseModule, FaqComponent, FormsModule, OutcomeComponent, ProofListComponent],
  templateUrl: './payment-guarantee-form.page.html',
  // One row is a row between its neighbours.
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
  readonly pull = inject(CreditPull);
  private readonly way = new WayOut();

  /** The key of the legal type, and its id. */
  readonly task_key = input<string>();
  readonly businessTypeId = input<string>();
  /** Who has opened the form. */
  readonly fromPage = input<string>();

  readonly user_cred = storage.record('user_cred');
  readonly snOrgProfile = storage.record('sn-org-profile');
  /** Somebody else stands for the business, and may have signed for its credit: this user shows only who they are. */
  readonly isColleague =
    !!this.snOrgProfile?.kycRequestedBy?._id &&
    this.snOrgProfile.kycRequestedBy._id !== this.user_cred?._id &&
    (['Pending', 'Approved'].includes(this.snOrgProfile.kycStatus ?? '') ||
      !['', 'REJECTED'].includes(this.snOrgProfile.pg_status?.pg_status ?? ''));
  readonly userRealmIdentifier = storage.text('userRealmIdentifier');

  readonly proofs = new ProofFlow({
    sourcePage: PAGE,
    isKycForm: true,
    reviews: kycReviews(this.web),
    pull: this.pull,
  });
  /** What the legal type asks for, how the checks stand, and what is on record. */
  readonly getPGBusinessType = () =>
    forkJoin({
      // Some openers know the legal type only from an older record.
      config: this.pg.getPGDocumentList(this.task_key() || this.snOrgProfile?.legalTypeId?.legal_type_key || ''),
      profile: this.web.getProfileDetail(this.snOrgProfile?._id ?? ''),
      reviews: this.proofs.loadReviews(),
    }).pipe(
      tap(({ config: { configValue }, profile: { data: profile } }) => {
        this.proofs.details = {
          userTypeActionId: configValue.action_id,
          userTypeActionName: configValue.verb_name,
          contactNumber: profile.organization_id?.organization_phone_number?.phone_number,
          iec_document_number: profile.ie_number,
        };
        this.proofs.asked.set(configValue.documents_required.config);
        this.proofs.documents.set(documentsOnRecord(this.proofs.asked(), profile.documents));
        this.proofs.tocheck = this.proofs.documents().map(({ type }) => ({ type }));
        this.proofs.isClosed.set(this.user_cred?.user_kyc_status === 'Pending' && this.proofs.isInHand);
      }),
      map(({ config }) => config.configValue),
    );
  readonly configValue = new Loaded(this.getPGBusinessType, { once: true });
  /** Decides which page comes after this form. */
  private readonly bankStatementStatusList = new Loaded(() =>
    this.pg.fetchDocumentStatus({ userId: primaryUser('_id', this.snOrgProfile), docType: 'BANK_STATEMENT' }),
  );
  /** Goes on without the form: whoever closes it meanwhile still hears what became of the documents. */
  readonly sending = new Sending({ waiting: new Patience() });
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
  async limitPage(): Promise<void> {
    const configValue = this.configValue.value();
    if (!configValue) return;
    const { action_id, user_type, type, verb_name, mandatory_doc_pres_check } = configValue;
    const isAccepted = (name: string) => this.proofs.reviews().find(review => review.name === name)?.status === 'Accepted';
    const papers = this.pg.submitPGDocs({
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
      await this.sending.waiting.answer(papers);
      await this.pull.afterSubmit();
      await this.submitted();
    });
  }

  private async submitted(): Promise<void> {
    storage.remove('kyc-reject-popup');
    // Whoever works for several businesses has shown the papers of the one in use: the chat would go on in the name of another.
    if (!this.snOrgProfile?.kycRequestedBy?._id && this.userRealmIdentifier)
      storage.setText('realmIdentifier', realmInUse() || this.userRealmIdentifier);
    void this.util.presentToast(translate('documents-sent'));
    if (this.isClosed) return void this.util.getUserData();
    this.type.set('submitted');
    const gone = this.goOn();
    const close = () => gone.then(() => this.close());
    // Papers for the wallet lead back there. Everybody else is led on by the refreshed session.
    if (this.fromPage() === 'zoltraPayments') this.util.getUserData(undefined, [], close);
    else this.util.getUserData(this.user_cred, this.bankStatementStatusList.value() ?? [], close);
    await gone;
  }
  private async goOn(): Promise<void> {
    const fromPage = this.fromPage();
    if (fromPage === 'zoltraPayments' || fromPage === 'bcjDocumentUpload') await this.close({ isKycSubmitted: true });
    if (fromPage !== 'home_kyc_banner') return;
    storage.remove('india_kyc_banner_nav');
    await this.close();
    await this.nav.navigateForward(`/${routingURL.DirectorsKycVerificationPage}`);
  }
  /** Closes this form and nothing else that may lie over the page by then. */
  private async close(result?: { isKycSubmitted: true }): Promise<void> {
    if (this.isClosed) return;
    this.isClosed = true;
    await this.way.done(result);
  }

  // What else the form offers

  checkBoxEvent(): void {
    this.report('Tap On Terms & Condition Checkbox');
  }
  async openFinancialProof(): Promise<void> {
    await this.overlays.modal('FinancialProofPage');
  }
  knowMore(): void {
    this.KnowMoreFAQEvent();
    void this.overlays.modal('UpgradeSilverFaqPage', { faq_type: 'Payment_Guarantee_faq' });
  }
  private KnowMoreFAQEvent(): void {
    this._aws.triggerTraderEvent(TraderEventType.Know_more_FAQ, { sourcePage: PAGE, userAction: 'Tap On FAQ' });
  }
  dismiss(): void {
    this.report('Tap On Back');
    void this.way.out();
  }

  private report(userAction: string): void {
    this._aws.triggerTraderEvent(TraderEventType.PG_actions, { sourcePage: PAGE, userAction });
  }
}
