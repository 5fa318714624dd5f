import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PagePendingRequest } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgNavigateService } from '@app/services/pg-navigate.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { CreditOffers } from '../credit-line/credit-offer';
import { hasOpenApplication, nextCreditStep } from '../credit-line/next-credit-step';

/** Explains the steps of an application for credit. Users who have started are redirected to their next step. */
@Component({
  selector: 'app-pg-simple-steps',
  imports: [BaseModule, FaqComponent, HostedGuideComponent],
  template: `
    <app-head [title]="'your-credit-line' | notTranslate">
      <app-faq (opened)="navigateFAQ()" />
    </app-head>
    <ion-content>
      @if (showLoader()) {
        <app-skeleton class="sec" kind="text" [count]="9" />
      } @else if (refusal()) {
        <app-empty icon="help-circle-outline" [title]="refusal()" />
      } @else if (error()) {
        <app-error [error]="error()" (retry)="fetchPgDetails()" />
      } @else {
        <app-hosted-guide [load]="steps" />
      }
    </ion-content>
    @if (!showLoader() && !refusal() && !error()) {
      <app-act>
        <button class="btn" type="button" (click)="navigatePGOverview('Apply')">
          {{ (hasOpenApplication ? 'see-where-it-stands' : 'apply-for-credit-line') | notTranslate }}
        </button>
      </app-act>
    }
  `,
})
export class PgSimpleStepsPage {
  private readonly voriz = inject(VorizApiService);
  private readonly offers = inject(CreditOffers);
  private readonly pgNavigate = inject(PgNavigateService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly waiting = new PagePendingRequest();

  readonly steps = () =>
    this.voriz.getPaymentGuaranteePrograms({
      type: 'Credit_Application_Steps',
      country_id: storage.record('organization')?.organization_country?._id,
    });
  readonly showLoader = signal(true);
  readonly refusal = signal('');
  private readonly status = signal<string | undefined>(undefined);
  readonly error = signal<unknown>(undefined);

  ionViewWillEnter(): void {
    if (this.showLoader()) void this.fetchPgDetails();
    else void this.refreshStatus();
  }
  /** Cancels the redirect when the user has opened another page. */
  ionViewWillLeave(): void {
    this.waiting.cancel();
  }
  /** Updates the status when the user comes back, because they may have applied meanwhile. There is no second redirect. */
  private async refreshStatus(): Promise<void> {
    const offer = await this.waiting.send(this.offers.read()).catch(() => undefined);
    if (offer) this.status.set(offer.status?.toUpperCase());
  }
  get hasOpenApplication(): boolean {
    return hasOpenApplication(this.status(), this.kyc);
  }
  private get kyc(): string | null | undefined {
    return storage.record('user_cred')?.user_kyc_status;
  }

  async fetchPgDetails(): Promise<void> {
    this.showLoader.set(true);
    this.error.set(undefined);
    try {
      const offer = await this.waiting.send(this.offers.read());
      if (!offer) return;
      this.refusal.set(offer.refusal);
      const status = offer.status?.toUpperCase();
      this.status.set(status);
      const step = offer.refusal ? undefined : nextCreditStep(status, this.kyc, storage.has('userKycInfoPage'));
      if (step) await this.pgNavigate.open(step, storage.record('sn-org-profile'), true);
    } catch (error) {
      this.error.set(error);
    }
    this.showLoader.set(false);
  }

  navigatePGOverview(button: string): void {
    if (this.hasOpenApplication) void this.pgNavigate.open('processing');
    else if (this.kyc === 'Pending' || this.kyc === 'Approved') void this.pgNavigate.open('apply');
    else this.kycBusinessTypeNav();
    this._aws.triggerTraderEvent(TraderEventType.PG_lets_start_CTA, {
      buttonName: `Tap on ${button}`,
      sourcePage: 'Credit Application Steps Page',
    });
  }
  private kycBusinessTypeNav(): void {
    if (this.kyc) this.pgNavigate.kycFormRedirection(storage.record('sn-org-profile'));
    else if (storage.has('userKycInfoPage')) void this.pgNavigate.open('business type');
    else void this.nav.navigateForward(`/${routingURL.UserKycInformationPage}`, { queryParams: { isPG: true } });
  }
  navigateFAQ(): void {
    this._aws.triggerTraderEvent(TraderEventType.Know_more_FAQ, {
      sourcePage: 'PG Simple Steps Page',
      userAction: 'Tap on Frequently Asked Questions',
    });
    void this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Payment_Guarantee_faq' } });
  }
}
