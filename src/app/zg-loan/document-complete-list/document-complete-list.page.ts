import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, firstValueFrom, from, tap } from 'rxjs';
import { Poller } from '@app/core/poller';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { canSignForLender } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { LoanHelperService } from '@app/services/loan-helper.service';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { StatusComponent, type Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';
import {
  assetNamesOf,
  checkIsDocDisabled,
  DIGITAL_ASSET_NAMES,
  DIGITAL_ASSET_STATUS,
  getAssetsSubTitle,
  getDisableText,
  isActionable,
  type PaperCard,
} from '../lender-papers/paper-rules';
import { LoanDocumentSigning, type SignatureType, wasJustSigned } from './loan-document-signing';

const PAGE = 'Lender Documents Page';
/** The lender whose mandate is used for loans without a lender ID. */
const DEFAULT_LENDER_ID = 3;
/** Shown when the partner has no document to open, so that the tap has a visible result. */
const NOTHING_TO_SIGN = { status: 500 };

const STATES: Partial<Record<string, string>> = {
  APPROVED: 'paper-accepted',
  SUBMITTED: 'paper-handed-in',
  MANUAL_VERIFICATION_REQUIRED: 'paper-handed-in',
  REJECTED: 'paper-sent-back',
};

/** The user has just signed, and the lender doesn't know it yet because the partner reports it with a delay. */
const isSignaturePending = (paper: SignatureType, status: string): boolean =>
  wasJustSigned(paper) && status !== DIGITAL_ASSET_STATUS.APPROVED;

type State = Awaited<ReturnType<LoanHelperService['useLenderDocs']>>;
function isBeingChecked(state: State | undefined): boolean {
  const { formattedAgreementStatus: agreement = '', formattedMandateStatus: mandate = '' } = state?.useESignENachHandlerRes ?? {};
  const isArriving =
    [agreement, mandate].includes('SUBMITTED') || isSignaturePending('AGREEMENT', agreement) || isSignaturePending('MANDATE', mandate);
  return isArriving || !!state?.isDocScreeningPending;
}

/** The event type that reports a tap, by the name of the document. */
const DOC_EVENT_MAPPER: Partial<Record<string, string>> = {
  [DIGITAL_ASSET_NAMES.UDYAM_AADHAAR]: 'Doc_Expiry_Page_UDYAM_RUpload_Clicked',
  [DIGITAL_ASSET_NAMES.USER_IMAGE]: 'Doc_Expiry_Page_Selfie_RUpload_Clicked',
  [DIGITAL_ASSET_NAMES.BANK_STATEMENT]: 'Doc_Expiry_Page_Bank_Statement_Cta_Click',
  [DIGITAL_ASSET_NAMES.CPV_BUSINESS]: 'CH_RUpload_Screen_FC_Upload_clicked',
  [DIGITAL_ASSET_NAMES.VIDEO_KYC]: 'Video_KYC_start',
};

/** What a lender needs again before a credit line can be used: documents, the agreement, the direct debit mandate. */
@Component({
  selector: 'app-document-complete-list',
  imports: [BaseModule, OutcomeComponent, StatusComponent],
  templateUrl: './document-complete-list.page.html',
  styles: `
    /* Reserves room for the partner's message, so that the next button doesn't move when one appears. */
    .signs > li {
      min-height: 88px;
    }
  `,
})
export class DocumentCompleteListPage {
  private readonly loans = inject(LoansService);
  private readonly helper = inject(LoanHelperService);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly signing = new LoanDocumentSigning();
  readonly sending = new Sending({ isQuiet: true });
  private readonly waiting = this.sending.waiting;
  readonly fallbackPage = routingURL.HomePage;
  /** Only the primary user can act here, if the profile names one; everyone else sees the state. */
  readonly isPrimary = canSignForLender();

  /** Loads what the lender still needs; `undefined` if the business has no credit line. */
  private async docRecollectionCheck() {
    // The home page usually has stored the credit line, but a notification may open this page first.
    const known = storage.record('bnplLoans') ?? [];
    const [line] = known.length ? known : await firstValueFrom(this.helper.getBnplLoans());
    this.hasNoCreditLine.set(!line);
    if (!line) return undefined;
    const { loan, loanProductDetails } = line;
    return { ...(await this.helper.useLenderDocs(loan.id, loanProductDetails?.lenderId ?? DEFAULT_LENDER_ID)), loanId: loan.id };
  }
  readonly stateData = new LoadedRecord(() =>
    from(this.docRecollectionCheck()).pipe(
      tap(state => {
        if (isBeingChecked(state)) this.poller.start();
      }),
    ),
  );
  readonly loanId = computed(() => this.stateData.value()?.loanId);
  readonly hasNoCreditLine = signal(false);
  /** Identifies the button whose request is running. */
  readonly busyButton = signal('');
  /** Polls for the lender's decision after the user has signed or submitted something. */
  private readonly poller = new Poller({
    request: () =>
      from(this.docRecollectionCheck()).pipe(
        tap(state => this.stateData.value.update(known => state ?? known)),
        filter(state => !isBeingChecked(state)),
      ),
    onDecision: () => undefined,
    stopAfter: 60_000,
  });

  ionViewWillEnter(): void {
    // These requests prepare the borrower's rights and chat on the lender's side. The page itself doesn't use their results.
    const userId = storage.text('systemUserId');
    const failed = { error: (failure: unknown) => console.debug('Rights or chat of the borrower did not load', failure) };
    this.loans.fetchRolePrivileges().subscribe(failed);
    this.loans.getMatrixCredentials({ input: { userId } }).subscribe(failed);
  }
  ionViewWillLeave(): void {
    this.poller.stop();
    this.waiting.cancel();
  }

  /** "Verdalis Capital" */
  get lender(): string {
    return (this.stateData.value()?.lenderFullName ?? '').replace(/(^|\s)\S/g, first => first.toUpperCase());
  }
  /** The agreement and the direct debit mandate, as rows like those of the documents. */
  get signatures() {
    const state = this.stateData.value()!.useESignENachHandlerRes;
    const [agreement, mandate] = [
      this.signatureState('AGREEMENT', state.formattedAgreementStatus, state.isAgreementDisabled),
      this.signatureState('MANDATE', state.formattedMandateStatus, state.isMandateDisabled),
    ];
    return [
      {
        ...agreement,
        name: 'the-loan-agreement',
        texts: [state.agreementSubTitle].filter(Boolean),
        sign: () => this.handleAgreementStart(),
      },
      {
        ...mandate,
        name: 'direct-debit-for-repayments',
        texts: [state.mandateSubTitle, state.umrn && translate('mandate-number', { number: state.umrn })].filter(text => !!text),
        sign: () => this.uploadENachMandate(),
      },
    ];
  }
  /** A signature counts as submitted until the lender has confirmed it, so that the user doesn't sign twice. */
  private signatureState(paper: SignatureType, status: string, isDisabled: boolean) {
    if (isSignaturePending(paper, status) && this.poller.secondsLeft()) return { status: 'SUBMITTED', canSign: false };
    return { status, canSign: this.isPrimary && !isDisabled && isActionable({ status }) };
  }
  /** Whether everything has been signed, submitted and approved. */
  get isComplete(): boolean {
    return (
      !this.isListMissing && [...this.signatures, ...this.stateData.value()!.digitalAssets].every(({ status }) => status === 'APPROVED')
    );
  }
  /** Whether the user still has something to sign or submit. */
  get hasOpenTasks(): boolean {
    return [...this.signatures, ...this.stateData.value()!.digitalAssets].some(isActionable);
  }
  /** Whether everything is signed and uploaded, so that one more tap submits it to the lender. */
  get canSend(): boolean {
    const { hideSubmitButton, disableSubmitButton } = this.stateData.value()!;
    return this.isPrimary && !hideSubmitButton && !disableSubmitButton;
  }
  /** Says whose turn it is: the user's, a colleague's or the lender's. */
  get introduction(): string {
    if (!this.isPrimary && this.hasOpenTasks) return 'colleague-signs-next';
    if (this.isComplete) return 'lender-has-all-papers';
    if (this.canSend) return 'papers-are-ready';
    const isWithLender = this.stateData.value()!.isDocScreeningPending || !this.hasOpenTasks;
    return isWithLender ? 'lender-reads-papers' : 'lender-needs-papers-text';
  }
  /** The list of required documents didn't load. The page must not say then that there are none. */
  get isListMissing(): boolean {
    return !this.stateData.value()?.useESignENachHandlerRes.documentData;
  }
  shownStatus(status: string): { tone: Tone; word: string } {
    const word = STATES[status];
    return word ? { tone: toneOf(status), word } : { tone: 'wait', word: 'paper-to-do' };
  }
  checkIsDocDisabled(card: PaperCard): boolean {
    const { isDocScreeningPending, isLimitAcceptancePending, digitalAssets } = this.stateData.value()!;
    return checkIsDocDisabled(card, isDocScreeningPending, isLimitAcceptancePending, digitalAssets);
  }
  /** The lender's comment on a document, and why it can't be uploaded yet. */
  textsOf(card: PaperCard): string[] {
    const { isDocScreeningPending, isLimitAcceptancePending, digitalAssets } = this.stateData.value()!;
    const waits = this.checkIsDocDisabled(card) ? getDisableText(card.name, isDocScreeningPending, digitalAssets) : '';
    return [getAssetsSubTitle(card, isLimitAcceptancePending), waits].filter(Boolean);
  }
  /** Whether the user can submit this document. The inspection of the business premises is done by others. */
  canUpload(card: PaperCard): boolean {
    return this.isPrimary && isActionable(card) && card.name !== DIGITAL_ASSET_NAMES.CPV_BUSINESS;
  }
  isVideoCall({ name }: PaperCard): boolean {
    return name === DIGITAL_ASSET_NAMES.VIDEO_KYC;
  }

  private async runWhileBusy(name: string, work: () => Promise<unknown>): Promise<void> {
    if (this.busyButton()) return;
    this.busyButton.set(name);
    await this.sending.send(work);
    this.busyButton.set('');
  }
  handleAgreementStart(): Promise<void> {
    return this.runWhileBusy('the-loan-agreement', async () => {
      const loan = this.stateData.value()?.useESignENachHandlerRes.loanData?.loan;
      if (!loan?.additionalInfos?.['LOAN_AGREEMENT_DOCUMENT_ID']) throw NOTHING_TO_SIGN;
      const answer = await this.waiting.send(this.loans.lspRetriggerLoanAgreement({ input: { loanId: loan.id } }));
      if (!answer) return;
      if (!answer.data?.documentId) throw NOTHING_TO_SIGN;
      const transaction = loan.additionalInfos['LOAN_AGREEMENT_TRANSACTION_ID'];
      await this.signing.open(this.loanId()!, answer.data.documentId, transaction, 'AGREEMENT');
    });
  }
  uploadENachMandate(): Promise<void> {
    return this.runWhileBusy('direct-debit-for-repayments', async () => {
      const mandate = this.stateData.value()?.useESignENachHandlerRes.mandate;
      if (!mandate?.id) throw NOTHING_TO_SIGN;
      const answer = await this.waiting.send(this.loans.lspRetriggerMandate({ input: { loanId: this.loanId()!, id: String(mandate.id) } }));
      if (!answer) return;
      if (!answer.data?.mandateId) throw NOTHING_TO_SIGN;
      await this.signing.open(this.loanId()!, answer.data.mandateId, mandate.transactionId, 'MANDATE');
    });
  }

  openUpload(card: PaperCard): void {
    this.report(card);
    const iframeData = JSON.stringify({ loanId: this.loanId() });
    void this.nav.navigateForward(`/${routingURL.LoanSdkViewerPage}`, { queryParams: { iframeData } });
  }
  recollectGetVideoKycUrl(card: PaperCard): Promise<void> {
    this.report(card);
    return this.runWhileBusy(card.name, async () => {
      const input = { digitalAssetId: card.id!, loanId: this.loanId()!, status: card.status };
      const answer = await this.waiting.send(this.loans.recollectGetVideoKycUrl({ input }));
      if (!answer) return;
      await this.outside.openInApp(answer.data.url);
      this.stateData.reload();
    });
  }
  private report({ name }: PaperCard): void {
    this._aws.triggerTraderEvent(DOC_EVENT_MAPPER[name] ?? name, { sourcePage: PAGE, buttonName: name });
  }
  openShareBottomSheet(): void {
    void this.overlays.modal('VideoKycBottomSheetPage');
  }

  async confirmSubmit(): Promise<void> {
    const question = { title: translate('send-papers-question'), text: translate('send-papers-text') };
    if (await this.overlays.ask({ ...question, yes: translate('send-to-lender'), no: translate('cancel') }))
      await this.handleSubmitConfirmationSubmit();
  }
  private handleSubmitConfirmationSubmit(): Promise<void> {
    return this.runWhileBusy('submit', async () => {
      const { digitalAssets, useESignENachHandlerRes } = this.stateData.value()!;
      const input = {
        id: this.loanId()!,
        assetNames: assetNamesOf(digitalAssets),
        loanSubType: useESignENachHandlerRes.documentData!.loanDetails.loanSubType,
      };
      if (!(await this.waiting.send(this.loans.submitRecollectedDocs({ input })))) return;
      void this.util.presentToast(translate('Documents submitted successfully'));
      await this.nav.navigateBack(`/${routingURL.HomePage}`);
    });
  }
  placeOrder(): void {
    void this.nav.navigateForward(`/${routingURL.OmsBusinessListPage}`);
  }
  goHome(): void {
    void this.nav.navigateBack(`/${routingURL.HomePage}`);
  }
}
