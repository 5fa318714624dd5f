import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import { PagePatience } from '@app/core/patience';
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
import { isUnderWay, landingStop } from '../credit-line/journey';

const PAGE = 'Payment Guarantee Landing Page';

/** What a payment guarantee brings, by side of the trade. Whoever has applied is led on, unless they only want to read. */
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
  private readonly way = inject(PgNavigateService);
  private readonly outside = inject(Outside);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly leading = new PagePatience();

  /** The line is in use already. */
  readonly isForReading = inject(ActivatedRoute).snapshot.queryParamMap.has('fromPage');
  readonly content = new Loaded(() =>
    this.voriz.vorizZoltraService<Slide[]>({ type: 'Payment_Guarantee' }).pipe(map(({ value }) => value)),
  );
  readonly benefits = new Loaded(() => readBenefits(this.voriz));
  readonly refusal = signal('');
  /** Back from the next step the user has seen it, and isn't sent there again. */
  private wasLed = false;
  private readonly status = signal<string | undefined>(undefined);

  ionViewWillEnter(): void {
    if (!this.isForReading) void this.leadOn();
  }
  /** Whoever has opened another page meanwhile isn't led away from there. */
  ionViewWillLeave(): void {
    this.leading.leave();
  }

  /** Without an answer the page can still be read. */
  private async leadOn(): Promise<void> {
    const offer = await this.leading.answer(this.offers.read()).catch(() => undefined);
    if (!offer) return;
    this.refusal.set(offer.refusal);
    const status = offer.line?.pgStatus?.toUpperCase();
    this.status.set(status);
    const stop = offer.refusal ? undefined : landingStop(status, this.kyc);
    if (!stop || this.wasLed) return;
    this.wasLed = true;
    if (stop === 'steps') await this.go('PgBadgeStepsListPage');
    else await this.way.open(stop, storage.record('sn-org-profile'), true);
  }
  private go(page: RouteKey): Promise<boolean> {
    return this.nav.navigateForward(`/${routingURL[page]}`, { replaceUrl: true });
  }

  private get kyc(): string | null | undefined {
    return storage.record('user_cred')?.user_kyc_status;
  }
  get isUnderWay(): boolean {
    return isUnderWay(this.status(), this.kyc);
  }

  navigatePGOverview(): void {
    this.leading.leave();
    const { kyc } = this;
    if (this.isUnderWay) void this.way.open('processing');
    else if (kyc === 'Pending' || kyc === 'Approved') void this.way.open('apply');
    else if (kyc) this.way.kycFormRedirection(storage.record('sn-org-profile'));
    else void this.nav.navigateForward(`/${routingURL.PgOverviewStepsPage}`, { queryParams: { isPG: true } });
    const buttonName = 'Tab on Apply for payment guarantee ';
    this._aws.triggerTraderEvent(TraderEventType.PG_Apply_CTA, { sourcePage: PAGE, buttonName });
  }
  navigatePGBanner({ slide_url, link_type }: Slide): void {
    if (!slide_url) return;
    if (link_type === 'Internal') void this.nav.navigateForward(slide_url);
    else this.outside.open(slide_url);
  }
}
