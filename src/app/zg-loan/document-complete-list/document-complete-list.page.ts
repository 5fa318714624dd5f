import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { filter, firstValueFrom, from, tap } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { Loaded } from '@app/core/loaded';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { isPrimaryUser } from '@app/core/session';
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
import { HostedSigning, type Signed, wasJustSigned } from './hosted-signing';

const PAGE = 'Lender Documents Page';
/** Whose mandate counts for a loan that names no lender. */
const USUAL_LENDER = 3;
/** The partner has no paper to open: a tap must not end in silence. */
const NOTHING_TO_SIGN = { status: 500 };

const STATES: Partial<Record<string, string>> = {
  APPROVED: 'paper-accepted',
  SUBMITTED: 'paper-handed-in',
  MANUAL_VERIFICATION_REQUIRED: 'paper-handed-in',
  REJECTED: 'paper-sent-back',
};

/** What was just signed only the lender can tell, once the partner has told them. */
const isOnItsWay = (paper: Signed, status: string): boolean => wasJustSigned(paper) && status !== DIGITAL_ASSET_STATUS.APPROVED;

type State = Awaited<ReturnType<LoanHelperService['useLenderDocs']>>;
function isBeingChecked(state: State | undefined): boolean {
  const { formattedAgreementStatus: agreement = '', formattedMandateStatus: mandate = '' } = state?.useESignENachHandlerRes ?? {};
  const isArriving = [agreement, mandate].includes('SUBMITTED') || isOnItsWay('AGREEMENT', agreement) || isOnItsWay('MANDATE', mandate);
  return isArriving || !!state?.isDocScreeningPending;
}

/** How taps are reported, by the paper that they are about. */
const DOC_EVENT_MAPPER: Partial<Record<string, string>> = {
  [DIGITAL_ASSET_NAMES.UDYAM_AADHAAR]: 'Doc_Expiry_Page_UDYAM_RUpload_Clicked',
  [DIGITAL_ASSET_NAMES.USER_IMAGE]: 'Doc_Expiry_Page_Selfie_RUpload_Clicked',
  [DIGITAL_ASSET_NAMES.BANK_STATEMENT]: 'Doc_Expiry_Page_Bank_Statement_Cta_Click',
  [DIGITAL_ASSET_NAMES.CPV_BUSINESS]: 'CH_RUpload_Screen_FC_Upload_clicked',
  [DIGITAL_ASSET_NAMES.VIDEO_KYC]: 'Video_KYC_start',
};

/** What a lender wants again before a credit line can be used: papers, the agreement, the direct debit. */
@Component({
  selector: 'app-document-complete-list',
  imports: [BaseModule, OutcomeComponent, StatusComponent],
  templateUrl: './document-complete-list.page.html',
  styles: `
    /* Room for what the partner says, which comes and goes above the next button. */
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
  private readonly signing = new HostedSigning();
  readonly sending = new Sending({ isQuiet: true });
  private readonly waiting = this.sending.waiting;
  readonly home = routingURL.HomePage;
  /** Everybody else only sees how it stands. */
  readonly isPrimary = isPrimaryUser();
  readonly say = translate;

  private async docRecollectionCheck() {
    // The home has looked for the line. A notification may lead here before it.
    const known = storage.record('bnplLoans') ?? [];
    const [line] = known.length ? known : await firstValueFrom(this.helper.getBnplLoans());
    this.hasNoLine.set(!line);
    if (!line) return undefined;
    const { loan, loanProductDetails } = line;
    return { ...(await this.helper.useLenderDocs(loan.id, loanProductDetails?.lenderId ?? USUAL_LENDER)), loanId: loan.id };
  }
  readonly stateData = new Loaded(() =>
    from(this.docRecollectionCheck()).pipe(
      tap(state => {
        if (isBeingChecked(state)) this.asking.start();
      }),
    ),
  );
  readonly loanId = computed(() => this.stateData.value()?.loanId);
  /** No lender has given the business a line. */
  readonly hasNoLine = signal(false);
  /** Which of its buttons waits for an answer. */
  readonly busy = signal('');
  /** What was signed or handed in is decided a little later. */
  private readonly asking = new AskAgain({
    ask: () =>
      from(this.docRecollectionCheck()).pipe(
        tap(state => this.stateData.value.update(known => state ?? known)),
        filter(state => !isBeingChecked(state)),
      ),
    decided: () => undefined,
    within: 60_000,
  });

  ionViewWillEnter(): void {
    // Asked for on every visit, so that the lender's side has both ready. Nothing on this page waits for them.
    const userId = storage.text('systemUserId');
    const failed = { error: (failure: unknown) => console.debug('Rights or chat of the borrower did not load', failure) };
    this.loans.fetchRolePrivileges().subscribe(failed);
    this.loans.getMatrixCredentials({ input: { userId } }).subscribe(failed);
  }
  ionViewWillLeave(): void {
    this.asking.stop();
    this.waiting.leave();
  }

  /** "Verdalis Capital" */
  get lender(): string {
    return (this.stateData.value()?.lenderFullName ?? '').replace(/(^|\s)\S/g, first => first.toUpperCase());
  }
  /** The agreement and the direct debit, as rows like the papers. */
  get signatures() {
    const state = this.stateData.value()!.useESignENachHandlerRes;
    const [agreement, mandate] = [
      this.standingOf('AGREEMENT', state.formattedAgreementStatus, state.isAgreementDisabled),
      this.standingOf('MANDATE', state.formattedMandateStatus, state.isMandateDisabled),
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
  /** Nobody signs anything twice while the word of the first time is on its way. */
  private standingOf(paper: Signed, status: string, isDisabled: boolean) {
    if (isOnItsWay(paper, status) && this.asking.left()) return { status: 'SUBMITTED', canSign: false };
    return { status, canSign: this.isPrimary && !isDisabled && isActionable({ status }) };
  }
  /** Nothing is left to sign or to hand in. */
  get isComplete(): boolean {
    return !this.isMissing && [...this.signatures, ...this.stateData.value()!.digitalAssets].every(({ status }) => status === 'APPROVED');
  }
  /** Something is still up to the user. */
  get isAsked(): boolean {
    return [...this.signatures, ...this.stateData.value()!.digitalAssets].some(isActionable);
  }
  /** All is signed and handed in, and the lender gets it with one more tap. */
  get canSend(): boolean {
    const { hideSubmitButton, disableSubmitButton } = this.stateData.value()!;
    return this.isPrimary && !hideSubmitButton && !disableSubmitButton;
  }
  /** Which papers the lender wants did not load: that there are none must not be said then. */
  get isMissing(): boolean {
    return !this.stateData.value()?.useESignENachHandlerRes.documentData;
  }
  stateOf(status: string): { tone: Tone; word: string } {
    const word = STATES[status];
    return word ? { tone: toneOf(status), word } : { tone: 'wait', word: 'paper-to-do' };
  }
  checkIsDocDisabled(card: PaperCard): boolean {
    const { isDocScreeningPending, isLimitAcceptancePending, digitalAssets } = this.stateData.value()!;
    return checkIsDocDisabled(card, isDocScreeningPending, isLimitAcceptancePending, digitalAssets);
  }
  /** What the lender has said of it, and why it waits. */
  textsOf(card: PaperCard): string[] {
    const { isDocScreeningPending, isLimitAcceptancePending, digitalAssets } = this.stateData.value()!;
    const waits = this.checkIsDocDisabled(card) ? getDisableText(card.name, isDocScreeningPending, digitalAssets) : '';
    return [getAssetsSubTitle(card, isLimitAcceptancePending), waits].filter(Boolean);
  }
  /** Somebody else looks at the business itself. */
  canHandIn(card: PaperCard): boolean {
    return this.isPrimary && isActionable(card) && card.name !== DIGITAL_ASSET_NAMES.CPV_BUSINESS;
  }
  isCall({ name }: PaperCard): boolean {
    return name === DIGITAL_ASSET_NAMES.VIDEO_KYC;
  }

  private async during(name: string, work: () => Promise<unknown>): Promise<void> {
    if (this.busy()) return;
    this.busy.set(name);
    await this.sending.send(work);
    this.busy.set('');
  }
  handleAgreementStart(): Promise<void> {
    return this.during('the-loan-agreement', async () => {
      const loan = this.stateData.value()?.useESignENachHandlerRes.loanData?.loan;
      if (!loan?.additionalInfos?.['LOAN_AGREEMENT_DOCUMENT_ID']) throw NOTHING_TO_SIGN;
      const answer = await this.waiting.answer(this.loans.lspRetriggerLoanAgreement({ input: { loanId: loan.id } }));
      if (!answer) return;
      if (!answer.data?.documentId) throw NOTHING_TO_SIGN;
      const transaction = loan.additionalInfos['LOAN_AGREEMENT_TRANSACTION_ID'];
      await this.signing.open(this.loanId()!, answer.data.documentId, transaction, 'AGREEMENT');
    });
  }
  uploadENachMandate(): Promise<void> {
    return this.during('direct-debit-for-repayments', async () => {
      const mandate = this.stateData.value()?.useESignENachHandlerRes.mandate;
      if (!mandate?.id) throw NOTHING_TO_SIGN;
      const answer = await this.waiting.answer(
        this.loans.lspRetriggerMandate({ input: { loanId: this.loanId()!, id: String(mandate.id) } }),
      );
      if (!answer) return;
      if (!answer.data?.mandateId) throw NOTHING_TO_SIGN;
      await this.signing.open(this.loanId()!, answer.data.mandateId, mandate.transactionId, 'MANDATE');
    });
  }

  handIn(card: PaperCard): void {
    this.report(card);
    const iframeData = JSON.stringify({ loanId: this.loanId() });
    void this.nav.navigateForward(`/${routingURL.LoanSdkViewerPage}`, { queryParams: { iframeData } });
  }
  recollectGetVideoKycUrl(card: PaperCard): Promise<void> {
    this.report(card);
    return this.during(card.name, async () => {
      const input = { digitalAssetId: card.id!, loanId: this.loanId()!, status: card.status };
      const answer = await this.waiting.answer(this.loans.recollectGetVideoKycUrl({ input }));
      if (!answer) return;
      await this.outside.inApp(answer.data.url);
      this.stateData.renew();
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
    return this.during('submit', async () => {
      const { digitalAssets, useESignENachHandlerRes } = this.stateData.value()!;
      const input = {
        id: this.loanId()!,
        assetNames: assetNamesOf(digitalAssets),
        loanSubType: useESignENachHandlerRes.documentData!.loanDetails.loanSubType,
      };
      if (!(await this.waiting.answer(this.loans.submitRecollectedDocs({ input })))) return;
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
