import { inject, Injectable, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { answerQuestions, hasQuestion, reportRequest, reportStatus } from '@app/common/choose-bank-name/credit-report';
import { businessPage } from '@app/core/address';
import { Overlays } from '@app/core/overlays';
import { serverMessage } from '@app/core/server-message';
import { primaryUser, rememberSession } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CheckBanner } from '@app/records/hosted';
import type { DirectorInvitation, Profile, User } from '@app/records/people';
import type { BankStatement, CreditReport } from '@app/records/verification';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { MalaysiaService } from '@app/services/malaysia.service';
import { PgService } from '@app/services/pg.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { ensureUserName } from '../ensure-user-name';
import { HomeRetries } from '../home-retries';
import { HomePrompts, type Prompt } from '../home-prompts';
import { HomeRecords } from '../home-records';
import { RunningRequests } from '../running-requests';
import { duePrompts } from './due-prompts';

interface KycHomeBanner {
  home_banner?: CheckBanner[];
}

/** A check that the business still has to complete, with its texts and the way to open it. */
export interface MissingCheck {
  kind: 'page' | 'kyc' | 'statement';
  title: string;
  text: string;
  picture?: string;
  /** The label of a button that opens the check. */
  button: string;
  open(): void;
}

/** These don't load on every visit, so a failed request is kept for a retry. */
const LOADED_ONCE = ['KYC banner', 'statement banner'];

/** The checks on which a business's credit line depends: its KYC, its bank statement and its credit report. */
@Injectable()
export class HomeChecks {
  protected readonly records = inject(HomeRecords);
  protected readonly prompts = inject(HomePrompts);
  private readonly retries = inject(HomeRetries);
  private readonly web = inject(WebService);
  private readonly pg = inject(PgService);
  private readonly malaysia = inject(MalaysiaService);
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  readonly profileDetail = signal<Profile | undefined>(undefined);
  kycBanner?: KycHomeBanner;
  /** The known state of the KYC is outdated, so its banner stays hidden. */
  kycLoader = true;
  bankStatementBanner?: CheckBanner;
  bankStatementLoader = true;
  partnerList: DirectorInvitation[] = [];
  readonly descDocsArray = signal<BankStatement[]>([]);
  crifPullDetail?: CreditReport;

  /** The missing checks, the most urgent first. */
  readonly missing = signal<MissingCheck[]>([]);

  private readonly requests = new RunningRequests();

  /** Loads the profile of the business, and everything that depends on it. */
  getUserProfile(): void {
    const profile = this.records.snOrgProfile;
    if (!profile) return;
    this.prompts.withdraw('kyc-rejected', 'statement-rejected', 'credit-questions');
    this.load('profile', this.web.getProfileDetail(profile._id), ({ data }) => {
      this.kycLoader = false;
      this.profileDetail.set(data);
      this.crifScroeStatusUpdate();
      this.fetchDocumentStatus();
      const { _id: businessTypeId, legal_type_key: businessType } = data.legalTypeId ?? {};
      this.offerIfDue('kyc-rejected', () =>
        this.overlays.dialog(
          'PgApplicationVerifiedDialogComponent',
          { dialogType: 'resubmit', businessType, businessTypeId },
          { disableClose: true },
        ),
      );
    });
  }
  getPartnersListData(): void {
    const id = this.records.organization()?._id;
    if (id) this.load('directors', this.malaysia.getPartnersList(id), answer => (this.partnerList = answer.invitationDataList ?? []));
  }
  /** Stores whether the lender requires a bank statement, for the page where the user uploads it. */
  bankStatementMandatory(): void {
    this.load('settings', this.voriz.vorizZoltraService<{ bankStatementMandatory?: string }>({ type: 'home_settings' }), ({ value = {} }) =>
      storage.setText('bankStatementMandatoryFlag', value.bankStatementMandatory),
    );
  }
  getKycBanner(): void {
    this.load(
      'KYC banner',
      this.voriz.vorizZoltraService<KycHomeBanner>({ type: 'home_kyc_banner' }),
      ({ value }) => (this.kycBanner = value),
    );
  }
  getBankStatementBanner(): void {
    this.load(
      'statement banner',
      this.voriz.vorizZoltraService<CheckBanner>({ type: 'home_bank_statement_banner' }),
      ({ value }) => (this.bankStatementBanner = value),
    );
  }

  // The credit bureau's report, in India

  crifScroeStatusUpdate(): void {
    const status = this.profileDetail()?.crif_status;
    // `null`: the bureau was never asked. "S11": it waits for an answer. Without any status in the response, nothing is requested.
    const isOpen = status === null || status === 'S11';
    if (!isOpen || !this.records.isIndia || !this.records.snOrgProfile?.kycRequestedBy?._id) return;
    this.load('credit check', this.web.crifPullConfig('show-crif'), ({ value }) => {
      if (value) this.openQuestionaryFlow();
    });
  }
  openQuestionaryFlow(): void {
    this.load('credit report', this.web.getCbReportDetail(reportRequest()), ({ data }) => {
      this.crifPullDetail = data;
      this.updateCrifPullDetail(data);
    });
  }
  private updateCrifPullDetail(report: CreditReport): void {
    if (!hasQuestion(report)) this.crifStatusStoreProfile(report);
    else this.offerIfDue('credit-questions', () => this.openQuestionaryPopup(report));
  }
  async openQuestionaryPopup(report: CreditReport): Promise<void> {
    if (await answerQuestions(this.overlays, report)) this.updateCbReportDetail();
  }
  /** Stores the result in the profile. Without it, the app would ask the bureau again on every visit. */
  crifStatusStoreProfile(report: CreditReport): void {
    const crif_status = reportStatus(report);
    if (!crif_status) return this.updateCbReportDetail();
    this.web.crifScoreStoreProfile(this.records.snOrgProfile!._id, { crif_status }).subscribe({
      next: () => {
        void this.util.presentToast(translate('Profile Updated Successfully'));
        this.updateCbReportDetail();
      },
      error: (failure: unknown) => void this.util.presentToast(serverMessage(failure)),
    });
  }
  updateCbReportDetail(): void {
    this.web.updateCreditReportDetail(reportRequest()).subscribe({
      next: () => void this.util.presentToast(translate('Updated Successfully')),
      error: (failure: unknown) => void this.util.presentToast(serverMessage(failure)),
    });
  }

  // The bank statement

  fetchDocumentStatus(): void {
    const userId = primaryUser('_id', this.records.snOrgProfile);
    this.load('statements', this.pg.fetchDocumentStatus({ userId, docType: 'BANK_STATEMENT' }), documents => {
      this.bankStatementLoader = false;
      this.descDocsArray.set(documents);
      this.offerIfDue('statement-rejected', () => this.bankStatementStatus());
    });
  }
  async bankStatementStatus(): Promise<void> {
    if (await this.overlays.dialog<boolean>('BankStatementStatusDialogComponent', { sourcePage: 'HomePage' }))
      await this.openFinancialProof();
  }
  async openFinancialProof(): Promise<void> {
    if (!(await this.overlays.modal<boolean>('FinancialProofPage', { sourcePage: 'HomePage' }))) return;
    this.records.snOrgProfile = storage.record('sn-org-profile');
    this.fetchDocumentStatus();
  }

  // The KYC

  /** Opens what the KYC needs next. The banner has two links: the first goes on with a KYC that has begun, the second begins one. */
  navigateKYC(): void {
    const banner = this.kycBanner?.home_banner?.[0];
    // The home also offers the KYC without its banner.
    const goOn = banner?.slide_url_1 ?? `/${routingURL.DirectorsKycVerificationPage}`;
    const begin = banner?.slide_url_2 ?? `/${routingURL.UserKycInformationPage}`;
    const { isIndia } = this.records;
    const status = this.readUser()?.user_kyc_status;
    if (isIndia) this.kycHomePageBannerEvent();
    if (isIndia && (status === null || status === 'Rejected')) {
      if (this.partnerList.length && this.profileDetail()?.legalTypeId?._id) return this.kycFormOpen();
      storage.setText('india_kyc_banner_nav', 'true');
      return void this.nav.navigateForward(begin);
    }
    const isBegun = isIndia || !!this.partnerList.length;
    // In India this reports the tap a second time, which the analytics expect.
    this.kycHomePageBannerEvent();
    void this.nav.navigateForward(isBegun ? goOn : begin);
  }
  kycFormOpen(): void {
    const { _id: businessTypeId, legal_type_key: task_key } = this.profileDetail()?.legalTypeId ?? {};
    void this.overlays.modal('PaymentGuaranteeFormPage', { task_key, businessTypeId, fromPage: 'home_kyc_banner' });
  }
  kycHomePageBannerEvent(): void {
    this._aws.triggerTraderEvent(TraderEventType.KYC_banner, {
      buttonName: `Tap On ${this.kycBanner?.home_banner?.[0]?.slide_tittle ?? ''} `,
    });
  }

  // What shows

  showKYCBannerSection(): boolean {
    const profile = this.profileDetail();
    if (this.records.isIndia || !profile) return false;
    return profile.kycStatus !== 'Approved' && !!this.kycBanner?.home_banner?.length;
  }
  /** The business has started its KYC, so the banner links to the next form. */
  showKYCBanner(): boolean {
    const status = this.readUser()?.user_kyc_status;
    return this.records.isIndia ? !!status : !!this.partnerList.length;
  }
  showBankStatementBanner(): boolean {
    const statements = this.descDocsArray();
    if (statements.length) return statements[0].status === 'REJECTED';
    return this.records.user_cred()?.user_kyc_status !== 'Not Required' && this.records.snOrgProfile?.bank_statement_action === 'Skipped';
  }
  /** True for a first bank statement, false if the last one was rejected. Rereads the profile, which `showBankStatementBanner` needs. */
  showUploadOrReSubmit(): boolean {
    this.records.snOrgProfile = storage.record('sn-org-profile');
    return this.descDocsArray()[0]?.status !== 'REJECTED';
  }
  /** The most urgent missing check. A first bank statement counts only while a lender is about to decide. */
  get nextCheck(): MissingCheck | undefined {
    const { pgRequestedBy, payment_assured } = this.profileDetail() ?? {};
    const isLenderDeciding = !!pgRequestedBy?._id && !payment_assured;
    return this.missing().find(({ kind }) => kind !== 'statement' || isLenderDeciding || this.descDocsArray()[0]?.status === 'REJECTED');
  }

  /** Called when a response arrives and not on each render, since it reads from storage. */
  private updateMissing(): void {
    this.missing.set([this.missingKyc(), this.missingStatement(), this.missingPage()].filter(check => !!check));
  }
  private missingKyc(): MissingCheck | undefined {
    const banner = this.kycBanner?.home_banner?.[0];
    const check = { kind: 'kyc', open: () => void this.openKYC() } as const;
    if (this.readKyc()?.user_kyc_status === 'Rejected')
      return {
        ...check,
        title: translate('kyc-was-refused'),
        text: translate('kyc-was-refused-text'),
        button: translate('send-kyc-again'),
      };
    if (!banner || this.kycLoader || !this.showKYCBannerSection()) return undefined;
    return {
      ...check,
      title: translate(banner.slide_tittle),
      text: translate(banner.slide_text),
      picture: this.showKYCBanner() ? banner.slide1 : banner.slide2,
      button: translate('complete-kyc'),
    };
  }
  private missingStatement(): MissingCheck | undefined {
    const isFirst = this.showUploadOrReSubmit();
    if (this.bankStatementLoader || !this.showBankStatementBanner()) return undefined;
    const banner = this.bankStatementBanner;
    const check = { kind: 'statement', open: () => void this.openFinancialProof() } as const;
    if (!isFirst)
      return {
        ...check,
        title: translate('send-statement-again'),
        text: translate('statement-not-read'),
        button: translate('try-uploading-again'),
      };
    return {
      ...check,
      title: translate(banner?.slide_tittle ?? 'add-bank-statement'),
      text: translate(banner?.slide_text ?? 'add-bank-statement-text'),
      button: translate('add-statement'),
    };
  }
  private missingPage(): MissingCheck | undefined {
    const page = this.profileDetail();
    if (!page || page.about_us) return undefined;
    return {
      kind: 'page',
      title: translate('introduce-your-business'),
      text: translate('introduce-your-business-text'),
      button: translate('open-your-page'),
      open: () => void this.nav.navigateForward(businessPage(page._id, page.business_name)),
    };
  }
  async openKYC(): Promise<void> {
    if (await ensureUserName(this.overlays)) this.navigateKYC();
  }
  /** The KYC whose rejection the user has to deal with: here the user's own, on the older home the business's. */
  protected readKyc(): Pick<User, 'user_kyc_status'> | undefined {
    return this.readUser();
  }
  private readUser(): User | undefined {
    const user = storage.record('user_cred');
    this.records.user_cred.set(user);
    return user;
  }

  /** Offers the prompt if it is due. The user and the snooze times are read again, since the user may have dealt with it by now. */
  private offerIfDue(prompt: Prompt, open: () => Promise<unknown>): void {
    const due = duePrompts({
      isIndia: this.records.isIndia,
      user: this.readKyc(),
      statements: this.descDocsArray(),
      report: this.crifPullDetail,
      kycSnoozedUntil: storage.text('kyc-reject-popup'),
      statementSnoozedUntil: storage.text('bank_statement_reject_popup'),
      questionsSnoozedUntil: storage.text('credit-questions-popup'),
    });
    if (due.includes(prompt)) this.prompts.offer(prompt, open);
  }

  /** Cancels an older request with the same key. After a failure the old data stays, and the next visit loads it again. */
  private load<T>(key: string, request: Observable<T>, onLoad: (answer: T) => void): void {
    const isCurrent = rememberSession();
    const loading = request.subscribe({
      next: answer => {
        if (!isCurrent()) return;
        onLoad(answer);
        this.updateMissing();
      },
      // Everything else loads again on each visit, together with the profile.
      error: LOADED_ONCE.includes(key) ? this.retries.retryLater(key, () => this.load(key, request, onLoad)) : () => undefined,
    });
    this.requests.track(key, loading);
  }
  get isLoading(): boolean {
    return this.requests.isRunning();
  }
  stop(): void {
    this.requests.stop();
  }
}
