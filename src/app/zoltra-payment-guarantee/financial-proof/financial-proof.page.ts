import { Component, computed, inject, input, type OnDestroy, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map, of, switchMap, tap } from 'rxjs';
import { environment } from '@env';
import { LoadedRecord } from '@app/core/loaded-record';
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
/** The pages whose URLs open this one. The sheet for choosing the upload method has a URL, too. */
const ROUTE_KEYS: unknown[] = ['FinancialProofPage', 'UploadBankStatementChooseBottomSheetPage'] satisfies RouteKey[];

/** The hosted texts of this page. The policy says which statements the bank's page accepts. */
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
 * The step at which a business submits its bank statement for a credit line. Opened from the home page, it closes with `true` once the
 * statement was submitted or skipped; from elsewhere, it continues with the application.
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
  /** Whether the page was opened by its URL, not as a modal. */
  readonly isRouted = ROUTE_KEYS.includes(inject(ActivatedRoute).snapshot.data['page']);

  readonly organization = storage.record('organization');
  readonly snOrgProfile = storage.record('sn-org-profile');
  readonly bankStatementMandatory = storage.text('bankStatementMandatoryFlag') !== 'false';

  /** Loads the texts of the page and the state of the newest statement. */
  readonly getUserData = () =>
    this.web.getUserDataByRealm().pipe(
      // Only the next step needs this, so the page doesn't wait for it.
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
  /** Reloaded whenever the user comes back, because nothing notifies the app of a statement submitted in the browser. */
  readonly proof = new LoadedRecord(this.getUserData);
  readonly docStatus = computed(() => this.proof.value()?.docStatus);
  pgStatus?: string;
  /** The user has closed the bank's page without submitting anything. That page may not work inside the app. */
  readonly hasCancelled = signal(false);

  readonly sending = new Sending();
  private lineStatus?: Promise<void>;
  private isClosed = false;

  ngOnDestroy(): void {
    this.isClosed = true;
  }

  /** Loads the status of the credit-line application. If that fails, the page continues as if there were none. */
  private async fetchPgDetails(): Promise<void> {
    const offer = await this.sending.waiting.send(this.offers.read()).catch(() => undefined);
    this.pgStatus = offer?.status;
    if (offer?.refusal) void this.util.presentToast(offer.refusal);
  }

  // Page content

  readonly states = STATES;
  readonly toneOf = toneOf;
  /** Whether there is no statement to continue with: none was sent, or the last one was rejected. */
  disableSubmitBtn(): boolean {
    const docStatus = this.docStatus();
    return docStatus === 'REJECTED' || !docStatus;
  }
  /** Whether the user can't skip this step: a statement is mandatory, or the last one was rejected. */
  showSubmitOrSkip(): boolean {
    return this.bankStatementMandatory || this.docStatus() === 'REJECTED';
  }

  // Submission

  async navigateUploadBankStatementSelection(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Add_proof, { sourcePage: PAGE });
    const { guide, userTypeActionKey } = this.proof.value()!;
    const inputs = { acceptancePolicy: guide.acceptancePolicy, userTypeActionKey };
    if (await this.overlays.modal('UploadBankStatementChooseBottomSheetPage', inputs)) this.proof.reload();
    else this.hasCancelled.set(true);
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
      const answer = await this.sending.waiting.send(this.pg.uploadBankStatement({ input }, storage.text('realmIdentifier'), userId));
      if (answer) this.outside.open(answer.data.data.transactionLink.url);
    });
  }

  // Next step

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
  /** Opens an existing application. An unrecorded submission is recorded first, or the user would be asked for it again. */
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
      if (!(await this.sending.waiting.send(recorded))) return;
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
    // In a modal, the questions open as a modal, too: a page could open hidden behind it.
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
