import { inject, Injectable, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { answerQuestions, asksQuestion, reportRequest, reportStatus } from '@app/common/choose-bank-name/credit-report';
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
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { hasName } from '../ask-name';
import { HomeMissed } from '../home-missed';
import { HomePrompts, type Prompt } from '../home-prompts';
import { HomeRecords } from '../home-records';
import { Loads } from '../loads';
import { duePrompts } from './due-prompts';

interface KycHomeBanner {
  home_banner?: CheckBanner[];
}

/** A proof that is still missing, in words, and the way to it. */
export interface MissingCheck {
  kind: 'page' | 'kyc' | 'statement';
  title: string;
  text: string;
  picture?: string;
  /** The verb for a button that leads there. */
  button: string;
  open(): void;
}

/** Loaded only at the start. */
const ONCE = ['KYC banner', 'statement banner'];

/** The checks on which a business's credit line depends: its KYC, its bank statement and its credit report. */
@Injectable()
export class HomeChecks {
  protected readonly records = inject(HomeRecords);
  protected readonly prompts = inject(HomePrompts);
  private readonly missed = inject(HomeMissed);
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
  /** What is known of the KYC is out of date: its banner waits. */
  kycLoader = true;
  bankStatementBanner?: CheckBanner;
  bankStatementLoader = true;
  partnerList: DirectorInvitation[] = [];
  readonly descDocsArray = signal<BankStatement[]>([]);
  crifPullDetail?: CreditReport;

  /** What is missing, the most urgent first. */
  readonly missing = signal<MissingCheck[]>([]);

  private readonly loads = new Loads();

  /** The business as it is on record now, and with it all that depends on its state. */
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
      this.ask('kyc-rejected', () =>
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
  /** Keeps whether the lender insists on a bank statement, for the page that takes it in. */
  bankStatementMandatory(): void {
    this.load('settings', this.voriz.vorizZoltraService<{ bankStatementMandatory?: string }>({ type: 'home_settings' }), ({ value }) =>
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
    // null means that the bureau was never asked; a status that isn't served at all asks for nothing.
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
    if (!asksQuestion(report)) this.crifStatusStoreProfile(report);
    else this.ask('credit-questions', () => this.openQuestionaryPopup(report));
  }
  async openQuestionaryPopup(report: CreditReport): Promise<void> {
    if (await answerQuestions(this.overlays, report)) this.updateCbReportDetail();
  }
  /** Without this the bureau would be asked on every visit. */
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
      this.ask('statement-rejected', () => this.bankStatementStatus());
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

  navigateKYC(): void {
    const banner = this.kycBanner?.home_banner?.[0];
    const { isIndia } = this.records;
    const status = this.readUser()?.user_kyc_status;
    if (isIndia) this.kycHomePageBannerEvent();
    if (isIndia && (status === null || status === 'Rejected')) {
      if (this.partnerList.length && this.profileDetail()?.legalTypeId?._id) return this.kycFormOpen();
      if (!banner) return;
      storage.setText('india_kyc_banner_nav', 'true');
      return void this.nav.navigateForward(banner.slide_url_2);
    }
    const isBegun = isIndia || !!this.partnerList.length;
    this.kycHomePageBannerEvent();
    if (banner) void this.nav.navigateForward(isBegun ? banner.slide_url_1 : banner.slide_url_2);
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
  /** The check has begun, so its banner has the form that leads on. */
  showKYCBanner(): boolean {
    const status = this.readUser()?.user_kyc_status;
    return this.records.isIndia ? !!status : !!this.partnerList.length;
  }
  showBankStatementBanner(): boolean {
    const statements = this.descDocsArray();
    if (statements.length) return statements[0].status === 'REJECTED';
    return this.records.user_cred()?.user_kyc_status !== 'Not Required' && this.records.snOrgProfile?.bank_statement_action === 'Skipped';
  }
  /** True for a first statement, false when one was refused. */
  showUploadOrReSubmit(): boolean {
    this.records.snOrgProfile = storage.record('sn-org-profile');
    return this.descDocsArray()[0]?.status !== 'REJECTED';
  }
  /** The most urgent of what is missing. A first statement waits unless a lender is about to decide. */
  get nextCheck(): MissingCheck | undefined {
    const { pgRequestedBy, payment_assured } = this.profileDetail() ?? {};
    const hasTime = !pgRequestedBy?._id || payment_assured;
    return this.missing().find(({ kind }) => kind !== 'statement' || !hasTime || this.descDocsArray()[0]?.status === 'REJECTED');
  }

  /** Worked out when something has changed, not whenever the page is drawn: it reads stored records. */
  private showMissing(): void {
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
    if (await hasName(this.overlays)) this.navigateKYC();
  }
  /** Whose KYC counts when refused papers are to be sent again. */
  protected readKyc(): Pick<User, 'user_kyc_status'> | undefined {
    return this.readUser();
  }
  private readUser(): User | undefined {
    const user = storage.record('user_cred');
    this.records.user_cred.set(user);
    return user;
  }

  /** Offers what has just turned out to be due. User and markers are read again: they may have seen to it by now. */
  private ask(prompt: Prompt, open: () => Promise<unknown>): void {
    const due = duePrompts({
      isIndia: this.records.isIndia,
      user: this.readKyc(),
      statements: this.descDocsArray(),
      report: this.crifPullDetail,
      kycMarker: storage.text('kyc-reject-popup'),
      statementMarker: storage.text('bank_statement_reject_popup'),
      questionsMarker: storage.text('credit-questions-popup'),
    });
    if (due.includes(prompt)) this.prompts.offer(prompt, open);
  }

  /** Only the newest answer to a question counts. A failure leaves what was known, and the next visit asks again. */
  private load<T>(what: string, request: Observable<T>, take: (answer: T) => void): void {
    const isCurrent = rememberSession();
    const loading = request.subscribe({
      next: answer => {
        if (!isCurrent()) return;
        take(answer);
        this.showMissing();
      },
      // What hangs on the profile is asked for with it, on each visit.
      error: ONCE.includes(what) ? this.missed.note(what, () => this.load(what, request, take)) : () => undefined,
    });
    this.loads.run(what, loading);
  }
  get isLoading(): boolean {
    return this.loads.isOpen();
  }
  /** Drops what is under way; for the page that is left for good. */
  stop(): void {
    this.loads.stop();
  }
}
