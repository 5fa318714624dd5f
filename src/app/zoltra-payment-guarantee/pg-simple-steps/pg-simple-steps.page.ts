import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PagePatience } from '@app/core/patience';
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
import { isUnderWay, simpleStop } from '../credit-line/journey';

/** The steps of an application for credit. Whoever has begun is taken to their next one. */
@Component({
  selector: 'app-pg-simple-steps',
  imports: [BaseModule, FaqComponent, HostedGuideComponent],
  template: `
    <app-head [title]="'your-credit-line' | notTranslate">
      <app-faq (asked)="navigateFAQ()" />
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
          {{ (isUnderWay ? 'see-where-it-stands' : 'apply-for-credit-line') | notTranslate }}
        </button>
      </app-act>
    }
  `,
})
export class PgSimpleStepsPage {
  private readonly voriz = inject(VorizApiService);
  private readonly offers = inject(CreditOffers);
  private readonly way = inject(PgNavigateService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly waiting = new PagePatience();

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
    else void this.lookAgain();
  }
  /** Whoever has opened another page meanwhile isn't led away from there. */
  ionViewWillLeave(): void {
    this.waiting.leave();
  }
  /** Whoever comes back may have applied meanwhile. They are led nowhere any more. */
  private async lookAgain(): Promise<void> {
    const offer = await this.waiting.answer(this.offers.read()).catch(() => undefined);
    if (offer) this.status.set(offer.status?.toUpperCase());
  }
  get isUnderWay(): boolean {
    return isUnderWay(this.status(), this.kyc);
  }
  private get kyc(): string | null | undefined {
    return storage.record('user_cred')?.user_kyc_status;
  }

  async fetchPgDetails(): Promise<void> {
    this.showLoader.set(true);
    this.error.set(undefined);
    try {
      const offer = await this.waiting.answer(this.offers.read());
      if (!offer) return;
      this.refusal.set(offer.refusal);
      const status = offer.status?.toUpperCase();
      this.status.set(status);
      const stop = offer.refusal ? undefined : simpleStop(status, this.kyc, storage.has('userKycInfoPage'));
      if (stop) await this.way.open(stop, storage.record('sn-org-profile'), true);
    } catch (error) {
      this.error.set(error);
    }
    this.showLoader.set(false);
  }

  navigatePGOverview(button: string): void {
    if (this.isUnderWay) void this.way.open('processing');
    else if (this.kyc === 'Pending' || this.kyc === 'Approved') void this.way.open('apply');
    else this.kycBusinessTypeNav();
    this._aws.triggerTraderEvent(TraderEventType.PG_lets_start_CTA, {
      buttonName: `Tap on ${button}`,
      sourcePage: 'Credit Application Steps Page',
    });
  }
  private kycBusinessTypeNav(): void {
    if (this.kyc) this.way.kycFormRedirection(storage.record('sn-org-profile'));
    else if (storage.has('userKycInfoPage')) void this.way.open('business type');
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
