import { Component, computed, inject, input, type OnDestroy, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map, of, switchMap, tap } from 'rxjs';
import { environment } from '@env';
import { Loaded } from '@app/core/loaded';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { primaryUser } from '@app/core/session';
import { storage } from '@app/core/storage';
import { Outside } from '@app/device/outside';
import type { Guide } from '@app/records/hosted';
import type { BankStatement } from '@app/records/verification';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { CreditOffers } from '../credit-line/credit-offer';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { GuideComponent } from '@app/ui/guide.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { StatusComponent } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';

const PAGE = 'Financial Proof Page';
/** The sheet in which the way of sending a statement is chosen has an address, too, which opens this page. */
const ADDRESSES: unknown[] = ['FinancialProofPage', 'UploadBankStatementChooseBottomSheetPage'] satisfies RouteKey[];

/** What the platform hosts for this page; the policy says which statements the bank page takes. */
interface FinancialProof extends Guide {
  acceptancePolicy?: string;
}
type Action = 'Submitted' | 'Skipped';

const STATES: Record<BankStatement['status'], string> = {
  PENDING: 'being-checked',
  INITIATED: 'being-checked',
  ACCEPTED: 'statement-accepted',
  REJECTED: 'could-not-be-read',
};

/**
 * The step on the way to a credit line at which a business hands in its bank statement. Opened from the home it closes
 * with true once that is done or skipped; from elsewhere it leads on to the application.
 */
@Component({
  selector: 'app-financial-proof',
  imports: [BaseModule, FaqComponent, GuideComponent, OutcomeComponent, StatusComponent],
  templateUrl: './financial-proof.page.html',
})
export class FinancialProofPage implements OnDestroy {
  private readonly web = inject(WebService);
  private readonly pg = inject(PgService);
  private readonly offers = inject(CreditOffers);
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  readonly sourcePage = input<string>();
  /** Reached by its address, not opened over another page. */
  readonly isRouted = ADDRESSES.includes(inject(ActivatedRoute).snapshot.data['page']);

  readonly organization = storage.record('organization');
  readonly snOrgProfile = storage.record('sn-org-profile');
  readonly bankStatementMandatory = storage.text('bankStatementMandatoryFlag') !== 'false';

  readonly getUserData = () =>
    this.web.getUserDataByRealm().pipe(
      tap(() => (this.lineStatus ??= this.fetchPgDetails())),
      switchMap(({ snOrgProfile }) =>
        forkJoin({
          profile: of(snOrgProfile),
          guide: this.voriz
            .getPaymentGuaranteePrograms<FinancialProof>({
              type: 'Financial_Proof',
              country_id: this.organization?.organization_country?._id,
            })
            .pipe(map(({ value }) => value)),
          userTypeActionKey: this.pg
            .getUserTypeActionBySystemConfig('bank-statement-product')
            .pipe(map(({ value }) => value[0]?.userTypeActionName)),
          docStatus: this.pg
            .fetchDocumentStatus({ userId: primaryUser('_id', snOrgProfile), docType: 'BANK_STATEMENT' })
            .pipe(map(([newest]) => newest?.status)),
        }),
      ),
      map(proof => (proof.guide ? proof : undefined)),
    );
  /** Nobody tells when a statement was sent in the browser, so it is read again whenever the user is back. */
  readonly proof = new Loaded(this.getUserData);
  readonly docStatus = computed(() => this.proof.value()?.docStatus);
  pgStatus?: string;
  /** The bank's page was closed, and nothing sent: it may not work inside the app. */
  readonly hasTried = signal(false);

  readonly sending = new Sending();
  private lineStatus?: Promise<void>;
  private isClosed = false;

  ngOnDestroy(): void {
    this.isClosed = true;
  }

  /** Where an application for the credit line stands. Without an answer the page goes on as if there were none. */
  private async fetchPgDetails(): Promise<void> {
    const offer = await this.sending.waiting.answer(this.offers.read()).catch(() => undefined);
    this.pgStatus = offer?.status;
    if (offer?.refusal) void this.util.presentToast(offer.refusal);
  }

  // What the page offers

  readonly states = STATES;
  readonly toneOf = toneOf;
  disableSubmitBtn(): boolean {
    const docStatus = this.docStatus();
    return docStatus === 'REJECTED' || !docStatus;
  }
  /** Whether the step can't be passed without a statement, or has to be mended. */
  showSubmitOrSkip(): boolean {
    return this.bankStatementMandatory || this.docStatus() === 'REJECTED';
  }

  // Handing in

  async navigateUploadBankStatementSelection(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Add_proof, { sourcePage: PAGE });
    const { guide, userTypeActionKey } = this.proof.value()!;
    const inputs = { acceptancePolicy: guide.acceptancePolicy, userTypeActionKey };
    if (await this.overlays.modal('UploadBankStatementChooseBottomSheetPage', inputs)) this.proof.renew();
    else this.hasTried.set(true);
  }
  async uploadBankStatement(): Promise<void> {
    const userId = primaryUser('_id', this.snOrgProfile);
    const input = {
      userId,
      loanId: '1',
      processingType: 'STATEMENT',
      returnUrl: environment.financial_proof_return_url,
      sourceSystem: 'tq-loans',
      userTypeActionName: this.proof.value()?.userTypeActionKey ?? '',
    };
    await this.sending.send(async () => {
      const answer = await this.sending.waiting.answer(this.pg.uploadBankStatement({ input }, storage.text('realmIdentifier'), userId));
      if (answer) this.outside.open(answer.data.data.transactionLink.url);
    });
  }

  // Going on

  async pgLimitNav(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_user_actions, { buttonName: 'Tap on submit', sourcePage: PAGE });
    if (!(await this.overlays.dialog('BankStatementStatusDialogComponent', { sourcePage: 'FinancialProofPage' }))) return;
    if (this.sourcePage() === 'HomePage') {
      storage.remove('bank_statement_reject_popup');
      await this.leave(true);
    } else await this.checkOpenPgLimitOrNot('Submitted');
  }
  async skip(): Promise<void> {
    if (this.sourcePage() === 'HomePage') await this.navigateToPgSubmit('Skipped');
    else await this.checkOpenPgLimitOrNot('Skipped');
  }
  /** A business that has applied already goes to its application. What was never recorded would be asked for again and again. */
  async checkOpenPgLimitOrNot(submitted: Action): Promise<void> {
    await this.sending.send(async () => this.lineStatus);
    if (this.isClosed) return;
    const isRecorded = this.proof.value()?.profile?.bank_statement_action && submitted === 'Submitted';
    if (!this.hasApplied || !isRecorded) return this.navigateToPgSubmit(submitted);
    await this.openApplication();
  }
  private get hasApplied(): boolean {
    return !!this.pgStatus && this.pgStatus !== 'REJECTED';
  }
  private async openApplication(): Promise<void> {
    if (!this.isRouted) await this.leave();
    await this.nav.navigateForward(`/${routingURL.PgProcessingYourApplicationPage}`, { replaceUrl: true });
  }
  async navigateToPgSubmit(is_skipped: Action): Promise<void> {
    await this.sending.send(async () => {
      const recorded = this.web.updateBankStatementSkip({ bank_statement_action: is_skipped });
      if (!(await this.sending.waiting.answer(recorded))) return;
      this.util.getUserData();
      if (this.sourcePage() === 'HomePage') await this.leave(true);
      else if (this.hasApplied) await this.openApplication();
      else await this.openPgLimitPage();
    });
  }
  async openPgLimitPage(): Promise<void> {
    await this.leave();
    void this.overlays.modal('PgLimitPage');
  }
  async navigateFAQ(): Promise<void> {
    const faq = { faq_type: 'Payment_Guarantee_faq' };
    // Another modal may lie between this one and the page, which would hide a page that opens there.
    if (this.isRouted) await this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: faq });
    else await this.overlays.modal('UpgradeSilverFaqPage', faq);
  }
  dismiss(): void {
    void this.leave();
  }
  private async leave(result?: true): Promise<void> {
    if (!this.isRouted) await this.overlays.close(result);
    else if (!(await this.nav.pop())) await this.nav.navigateBack(`/${routingURL.HomePage}`);
  }
}
