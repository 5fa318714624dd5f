import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import { orElse, PagePatience } from '@app/core/patience';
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

/** The way into the credit line. Whoever has begun goes on where they stopped; to all others it says what it is and costs. */
@Component({
  selector: 'app-pg-landing',
  imports: [BaseModule, CreditBenefitsComponent, FactsComponent, FaqComponent, GuideComponent, RetryComponent],
  template: `
    <app-head [title]="'your-credit-line' | notTranslate">
      <app-faq (asked)="navigateFAQ()" />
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
              <app-retry (retry)="pgLoanBenefits.renew()" />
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
          {{ program.button_name | notTranslate }}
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
  private readonly way = inject(PgNavigateService);
  private readonly outside = inject(Outside);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly waiting = new PagePatience();

  private readonly organization = storage.record('organization');
  private readonly country_id = this.organization?.organization_country?._id;
  /** Its user has turned back, though this page is a new one since the app was loaded anew. */
  private readonly isReturn = inject(Router).currentNavigation()?.trigger === 'popstate';
  readonly showLoader = signal(true);
  readonly pgProgramData = signal<CreditProgram | undefined>(undefined);
  readonly benefits = new Loaded(() => orElse(readBenefits(this.voriz), undefined), { once: true });
  /** What it costs; missing when that did not load, since it is never free. */
  readonly pgLoanBenefits = new Loaded(() => readCosts(this.voriz), { once: true });
  readonly refusal = signal('');
  readonly error = signal<unknown>(undefined);

  ionViewWillEnter(): void {
    if (this.showLoader()) void this.load();
  }
  /** Whoever has opened another page meanwhile isn't led away from there. */
  ionViewWillLeave(): void {
    this.waiting.leave();
  }

  async load(): Promise<void> {
    this.showLoader.set(true);
    this.error.set(undefined);
    try {
      const { country_id } = this;
      const program = await this.waiting.answer(
        this.voriz.getPaymentGuaranteePrograms<CreditProgram>({ type: 'Zoltra_Global_One', country_id }),
      );
      if (!program) return;
      this.pgProgramData.set(program.value);
      const isKnown = await (isAbroad() ? this.goOnAbroad() : this.goOnInIndia());
      // Whoever comes back from the next step finds the page itself.
      if (isKnown) this.showLoader.set(false);
    } catch (error) {
      this.error.set(error);
      this.pgProgramData.set(undefined);
      this.showLoader.set(false);
    }
  }

  /** Whether it is known where the business stands: not when the user has left before. */
  private async goOnInIndia(): Promise<boolean> {
    const answer = await this.waiting.answer(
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
    if (user?._id && profile?.kycRequestedBy?._id === user._id) await this.way.primaryUserNavigations(now);
    else if (directors.length) await this.way.nonPrimaryUserNavigations(now);
    return true;
  }

  /** Abroad a partner keeps the application. */
  private async goOnAbroad(): Promise<boolean> {
    const application = await this.waiting.answer(this.malaysia.getFundingSocieties());
    if (application === undefined) return false;
    switch (application?.applicationStatus) {
      case 'DRAFT':
        await this.goOn(this.pgProgramData()?.button_mobile_url);
        break;
      case 'PENDING':
        await this.goOn(`/${routingURL.PgBadgeStepsListPage}`);
        break;
      case 'APPROVED':
        await this.goOn(`/${routingURL.ZgLoanDashboardPage}`);
        break;
      case 'REJECTED':
        if (!this.isReturn) await this.nav.navigateForward(`/${routingURL.RejectionPage}`);
    }
    return true;
  }
  private goOn(target = ''): Promise<boolean> {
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
