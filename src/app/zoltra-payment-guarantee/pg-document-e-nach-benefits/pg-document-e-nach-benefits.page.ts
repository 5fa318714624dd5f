import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Poller } from '@app/core/poller';
import { shortDate } from '@app/core/dates';
import { Overlays } from '@app/core/overlays';
import { PagePendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { isPrimaryUser } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CreditLine } from '@app/records/credit';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { type CreditOffer, CreditOffers } from '../credit-line/credit-offer';
import { progressSteps, type ProgressStep } from '../credit-line/credit-progress';
import { CreditProgressComponent } from '../credit-line/credit-progress.component';
import { agreementOf, mandateOf, type PaperKind, unsignedOf } from '../credit-line/signatures';
import { CreditLineSigning } from './credit-line-signing';

const PAGE = 'Pg Document e-Nach Benefits Page';

/** Activates an approved credit line: the primary user signs the loan agreement and the direct debit mandate. */
@Component({
  selector: 'app-pg-document-e-nach-benefits',
  imports: [BaseModule, CreditProgressComponent, MoneyComponent, OutcomeComponent],
  templateUrl: './pg-document-e-nach-benefits.page.html',
  styles: 'app-money { color: var(--zg-on-dark); } .deep { margin-bottom: 24px; } .deep .btn { margin-top: 16px; }',
})
export class PgDocumentENachBenefitsPage {
  private readonly offers = inject(CreditOffers);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly signing = new CreditLineSigning(address => void this.initialFlowProcess(address));
  /** The request that opens the partner's signing page. */
  readonly opening = new Sending();
  private readonly loading = new PagePendingRequest();
  /** Polls for a signature, which takes a while to arrive. */
  private readonly poller = new Poller({ request: () => this.offers.read(), onDecision: answer => this.decide(answer) });

  readonly pgData = signal<CreditLine | undefined>(undefined);
  readonly currency = signal<string | undefined>(undefined);
  readonly steps = signal<ProgressStep[]>([]);
  /** The next document to sign. */
  readonly next = computed(() => this.steps().find(({ paper, look }) => paper && look === 'now')?.paper);
  /** The user has signed, but the lender doesn't know it yet. */
  readonly isArriving = signal(false);
  readonly refusal = signal('');
  readonly error = signal<unknown>(undefined);
  private hasLeft = false;
  /** The response has arrived, and the user stays on this page instead of being redirected. */
  readonly isResponsePgReceived = signal(false);

  ionViewWillEnter(): void {
    this.hasLeft = false;
    void this.initialFlowProcess(location.search.includes('digio_doc_id') ? location.href : undefined);
  }
  ionViewWillLeave(): void {
    this.hasLeft = true;
    this.loading.cancel();
    this.poller.stop();
  }

  /** `address` is the URL with which the user came back from the partner's page. */
  async initialFlowProcess(address?: string): Promise<void> {
    this.error.set(undefined);
    // If the report of the signature fails, the page still loads.
    await this.opening.waiting.send(this.signing.report(address)).catch(() => undefined);
    if (this.hasLeft) return;
    if (address?.includes('status=failure')) this.opening.failure.set(translate('signature-failed'));
    try {
      const answer = await this.loading.send(this.offers.read());
      if (answer) this.decide(answer);
    } catch (error) {
      this.error.set(error);
    }
  }
  /** Shows what is left to sign, or opens another page if there is nothing to sign here. */
  private decide({ line, currency, refusal, isActive }: CreditOffer): void {
    const status = line?.pgStatus;
    if (!line || !['PENDING', 'APPROVED', 'VERIFICATION_COMPLETE'].includes(status ?? ''))
      return this.refusal.set(refusal || translate('nothing-to-sign'));
    this.refusal.set(refusal);
    if (isActive) return void this.nav.navigateForward(`/${routingURL.ZgLoanDashboardPage}`, { replaceUrl: true });
    if (!isPrimaryUser()) return void this.nav.navigateForward(`/${routingURL.PgProcessingYourApplicationPage}`, { replaceUrl: true });
    this.pgData.set(line);
    this.currency.set(currency);
    this.steps.set(progressSteps({ verifiedOn: storage.record('sn-org-profile')?.kycVerifiedOn, status: status ?? undefined, line }));
    this.isResponsePgReceived.set(true);
    this.isArriving.set([agreementOf(line), mandateOf(line)].some(paper => paper.status === 'INPROGRESS'));
    if (this.isArriving()) this.poller.start();
  }

  get missingSignatures(): number {
    return unsignedOf(this.pgData()).length;
  }
  get linkExpiryText(): string {
    const line = this.pgData();
    const paper = line && (this.next() === 'mandate' ? mandateOf(line) : agreementOf(line));
    return paper?.until && !paper.isExpired ? translate('link-works-until', { date: shortDate(paper.until) }) : '';
  }

  sign(kind: PaperKind): void {
    void (kind === 'agreement' ? this.proceedToESign('Sign the agreement') : this.proceedToENach('Sign the direct debit'));
  }
  private proceedToESign(label: string): Promise<void> {
    const line = this.pgData()!;
    return this.open(label, agreementOf(line).status, 'eSignErrorDialog', () => this.signing.agreement(line));
  }
  private proceedToENach(label: string): Promise<void> {
    const line = this.pgData()!;
    return this.open(label, mandateOf(line).status, 'eNachErrorDialog', () => this.signing.mandate(line));
  }
  private async open(
    label: string,
    status: string | undefined,
    dialogType: string,
    page: () => ReturnType<CreditLineSigning['agreement']>,
  ) {
    this._aws.triggerTraderEvent(TraderEventType.PG_Nach_proceed, { userAction: `Tab On ${label}`, sourcePage: PAGE });
    // The lender hasn't provided the document yet.
    if (!status) return void this.overlays.dialog('PgApplicationVerifiedDialogComponent', { dialogType });
    await this.opening.send(async () => {
      const opened = await this.opening.waiting.send(page());
      // The user has left this page, so the partner's page must not open.
      if (this.hasLeft) return;
      if (opened) await this.signing.open(opened);
      else void this.overlays.dialog('PgApplicationVerifiedDialogComponent', { dialogType });
    });
  }

  navigateFAQ(): void {
    void this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Payment_Guarantee_faq' } });
  }
  dismiss(): void {
    void this.nav.navigateBack(`/${routingURL.HomePage}`);
  }
}
