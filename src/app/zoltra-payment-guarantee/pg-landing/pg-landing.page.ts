import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { orElse, PagePendingRequest } from '@app/core/pending-request';
import { isAbroad, primaryUser } from '@app/core/session';
import { storage } from '@app/core/storage';
import { Outside } from '@app/device/outside';
import type { CreditProgram } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { MalaysiaService } from '@app/services/malaysia.service';
import { PgNavigateService } from '@app/services/pg-navigate.service';
import { PgService } from '@app/services/pg.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { GuideComponent } from '@app/ui/guide.component';
import { RetryComponent } from '@app/ui/retry.component';
import { FaqComponent } from '@app/ui/faq.component';
import { CreditBenefitsComponent, readBenefits } from '../credit-line/benefits.component';
import { readCosts } from '../credit-line/costs';
import { CreditOffers } from '../credit-line/credit-offer';

const PAGE = 'Payment Guarantee Landing Page';

/** The entry to the credit line: explains it and its costs. Users who have started are redirected to their next step. */
@Component({
  selector: 'app-pg-landing',
  imports: [BaseModule, CreditBenefitsComponent, FactsComponent, FaqComponent, GuideComponent, RetryComponent],
  template: `
    <app-head [title]="'your-credit-line' | notTranslate">
      <app-faq (opened)="navigateFAQ()" />
    </app-head>
    <ion-content>
      @if (showLoader()) {
        <app-skeleton class="sec" kind="text" [count]="9" />
      } @else if (refusal()) {
        <app-empty icon="help-circle-outline" [title]="refusal()" />
      } @else if (pgProgramData(); as program) {
        <section class="sec"><app-guide [guide]="program" /></section>
        @if (benefits.value(); as benefits) {
          <app-credit-benefits [benefits]="benefits" />
        }
        @let costs = pgLoanBenefits.value();
        @if (benefits.isSettled() && (!costs || costs.length)) {
          <section class="sec">
            <h2>{{ 'what-it-costs' | notTranslate }}</h2>
            @if (costs) {
              <app-facts [facts]="costs" />
            } @else if (pgLoanBenefits.error()) {
              <app-retry (retry)="pgLoanBenefits.reload()" />
            } @else {
              <app-skeleton kind="text" [count]="3" />
            }
          </section>
        }
      } @else {
        <app-error [error]="error()" (retry)="load()" />
      }
    </ion-content>
    @if (!showLoader() && !refusal() && pgProgramData(); as program) {
      <app-act>
        <button class="btn" type="button" (click)="navigatePGOverview(program.button_name)">
          {{ program.button_name ?? 'apply-for-credit-line' | notTranslate }}
        </button>
      </app-act>
    }
  `,
})
export class PgLandingPage {
  private readonly voriz = inject(VorizApiService);
  private readonly malaysia = inject(MalaysiaService);
  private readonly pg = inject(PgService);
  private readonly offers = inject(CreditOffers);
  private readonly pgNavigate = inject(PgNavigateService);
  private readonly outside = inject(Outside);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly waiting = new PagePendingRequest();

  private readonly organization = storage.record('organization');
  private readonly country_id = this.organization?.organization_country?._id;
  /** The user came here with Back. After a reload of the app this page is new, so only the router knows that. */
  private readonly isReturn = inject(Router).currentNavigation()?.trigger === 'popstate';
  readonly showLoader = signal(true);
  readonly pgProgramData = signal<CreditProgram | undefined>(undefined);
  readonly benefits = new LoadedRecord(() => orElse(readBenefits(this.voriz), undefined), { once: true });
  /** The costs. The page hides an empty list, because a credit line is never free. */
  readonly pgLoanBenefits = new LoadedRecord(() => readCosts(this.voriz), { once: true });
  readonly refusal = signal('');
  readonly error = signal<unknown>(undefined);

  ionViewWillEnter(): void {
    if (this.showLoader()) void this.load();
  }
  /** Cancels the redirect when the user has opened another page. */
  ionViewWillLeave(): void {
    this.waiting.cancel();
  }

  async load(): Promise<void> {
    this.showLoader.set(true);
    this.error.set(undefined);
    try {
      const { country_id } = this;
      const program = await this.waiting.send(
        this.voriz.getPaymentGuaranteePrograms<CreditProgram>({ type: 'Zoltra_Global_One', country_id }),
      );
      if (!program) return;
      this.pgProgramData.set(program.value);
      const isKnown = await (isAbroad() ? this.redirectAbroad() : this.redirectInIndia());
      // Shows the page itself, so that the user finds it when they come back from the next step.
      if (isKnown) this.showLoader.set(false);
    } catch (error) {
      this.error.set(error);
      this.pgProgramData.set(undefined);
      this.showLoader.set(false);
    }
  }

  /** Resolves to `false` if the user left the page before the business's state was known. */
  private async redirectInIndia(): Promise<boolean> {
    const answer = await this.waiting.send(
      forkJoin({
        offer: this.offers.read(),
        statements: this.pg.fetchDocumentStatus({ userId: primaryUser('_id'), docType: 'BANK_STATEMENT' }),
        directors: this.malaysia
          .getPartnersList(this.organization?._id ?? '')
          .pipe(map(({ invitationDataList }) => invitationDataList ?? [])),
      }),
    );
    if (!answer) return false;
    const { offer, statements, directors } = answer;
    this.refusal.set(offer.refusal);
    if (offer.refusal) return true;
    const [user, profile] = [storage.record('user_cred'), storage.record('sn-org-profile')];
    const now = { status: offer.status, statements, directors, user, profile, hasReadInfo: storage.has('userKycInfoPage') };
    if (user?._id && profile?.kycRequestedBy?._id === user._id) await this.pgNavigate.primaryUserNavigations(now);
    else if (directors.length) await this.pgNavigate.nonPrimaryUserNavigations(now);
    return true;
  }

  /** Abroad, the application is with a partner. */
  private async redirectAbroad(): Promise<boolean> {
    const application = await this.waiting.send(this.malaysia.getFundingSocieties());
    if (application === undefined) return false;
    switch (application?.applicationStatus) {
      case 'DRAFT':
        await this.redirectTo(this.pgProgramData()?.button_mobile_url);
        break;
      case 'PENDING':
        await this.redirectTo(`/${routingURL.PgBadgeStepsListPage}`);
        break;
      case 'APPROVED':
        await this.redirectTo(`/${routingURL.ZgLoanDashboardPage}`);
        break;
      case 'REJECTED':
        if (!this.isReturn) await this.nav.navigateForward(`/${routingURL.RejectionPage}`);
    }
    return true;
  }
  private redirectTo(target = ''): Promise<boolean> {
    this.rememberFrame();
    return this.nav.navigateForward(target, { replaceUrl: true });
  }
  private rememberFrame(): void {
    const address = this.pgProgramData()?.iframe_url;
    if (address) storage.setText('IframeUrl', address);
  }

  navigatePGOverview(button = ''): void {
    const { button_type, button_mobile_url: target = '' } = this.pgProgramData() ?? {};
    if (button_type === 'Internal') {
      this.rememberFrame();
      void this.nav.navigateForward(target);
    } else this.outside.open(target);
    this._aws.triggerTraderEvent(TraderEventType.PG_Apply_CTA, { buttonName: `Tap on ${button}`, sourcePage: PAGE });
  }
  navigateFAQ(): void {
    void this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Payment_Guarantee_faq' } });
  }
}
