import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { PagePendingRequest } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import { Outside } from '@app/device/outside';
import type { Slide } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgNavigateService } from '@app/services/pg-navigate.service';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { CreditBenefitsComponent, readBenefits } from '../credit-line/benefits.component';
import { CreditOffers } from '../credit-line/credit-offer';
import { hasOpenApplication, landingPageStep } from '../credit-line/next-credit-step';

const PAGE = 'Payment Guarantee Landing Page';

/** The older introduction to the credit line; the newer is `PgLandingPage`. Users who have applied are redirected to their next step. */
@Component({
  selector: 'app-payment-guarantee-landing',
  imports: [BaseModule, CreditBenefitsComponent],
  templateUrl: './payment-guarantee-landing.page.html',
  styles: `
    img {
      width: 100%;
      height: 140px;
      object-fit: contain;
    }
    .side > button {
      text-align: start;
    }
  `,
})
export class PaymentGuaranteeLandingPage {
  private readonly voriz = inject(VorizApiService);
  private readonly offers = inject(CreditOffers);
  private readonly pgNavigate = inject(PgNavigateService);
  private readonly outside = inject(Outside);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly redirecting = new PagePendingRequest();

  /** Opened only to read: without a redirect and without the button to apply. */
  readonly isForReading = inject(ActivatedRoute).snapshot.queryParamMap.has('fromPage');
  readonly content = new LoadedRecord(() =>
    this.voriz.vorizZoltraService<Slide[]>({ type: 'Payment_Guarantee' }).pipe(map(({ value }) => value)),
  );
  readonly benefits = new LoadedRecord(() => readBenefits(this.voriz));
  readonly refusal = signal('');
  /** The redirect happens only once, so that Back from the next step leads to this page. */
  private hasRedirected = false;
  private readonly status = signal<string | undefined>(undefined);

  ionViewWillEnter(): void {
    if (!this.isForReading) void this.redirect();
  }
  /** Cancels the redirect when the user has opened another page. */
  ionViewWillLeave(): void {
    this.redirecting.cancel();
  }

  /** If the request fails, the page can still be read. */
  private async redirect(): Promise<void> {
    const offer = await this.redirecting.send(this.offers.read()).catch(() => undefined);
    if (!offer) return;
    this.refusal.set(offer.refusal);
    const status = offer.line?.pgStatus?.toUpperCase();
    this.status.set(status);
    const step = offer.refusal ? undefined : landingPageStep(status, this.kyc);
    if (!step || this.hasRedirected) return;
    this.hasRedirected = true;
    if (step === 'steps') await this.go('PgBadgeStepsListPage');
    else await this.pgNavigate.open(step, storage.record('sn-org-profile'), true);
  }
  private go(page: RouteKey): Promise<boolean> {
    return this.nav.navigateForward(`/${routingURL[page]}`, { replaceUrl: true });
  }

  private get kyc(): string | null | undefined {
    return storage.record('user_cred')?.user_kyc_status;
  }
  get hasOpenApplication(): boolean {
    return hasOpenApplication(this.status(), this.kyc);
  }

  navigatePGOverview(): void {
    this.redirecting.cancel();
    const { kyc } = this;
    if (this.hasOpenApplication) void this.pgNavigate.open('processing');
    else if (kyc === 'Pending' || kyc === 'Approved') void this.pgNavigate.open('apply');
    else if (kyc) this.pgNavigate.kycFormRedirection(storage.record('sn-org-profile'));
    else void this.nav.navigateForward(`/${routingURL.PgOverviewStepsPage}`, { queryParams: { isPG: 'true' } });
    const buttonName = 'Tab on Apply for payment guarantee ';
    this._aws.triggerTraderEvent(TraderEventType.PG_Apply_CTA, { sourcePage: PAGE, buttonName });
  }
  navigatePGBanner({ slide_url, link_type }: Slide): void {
    if (!slide_url) return;
    if (link_type === 'Internal') void this.nav.navigateForward(slide_url);
    else this.outside.open(slide_url);
  }
}
