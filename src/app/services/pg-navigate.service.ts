import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import type { Profile } from '@app/records/people';
import { colleagueWay, primaryUserWay, type Standing, type Stop, type Way } from '@app/zoltra-payment-guarantee/credit-line/journey';
import { type RouteKey, routingURL } from './routing-navigation.modal';

const PAGES: Partial<Record<Stop, RouteKey>> = {
  'business type': 'MpBusinessTypePage',
  processing: 'PgProcessingYourApplicationPage',
  activate: 'PgDocumentENachBenefitsPage',
  directors: 'DirectorsKycVerificationPage',
};

/** Leads a business to the one next step on its way to a credit line. */
@Injectable({ providedIn: 'root' })
export class PgNavigateService {
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);

  /** For the user who stands for the business. True when there was a step to lead to. */
  primaryUserNavigations(now: Standing): Promise<boolean> {
    return this.follow(primaryUserWay(now), now.profile);
  }
  nonPrimaryUserNavigations(now: Standing): Promise<boolean> {
    return this.follow(colleagueWay(now), now.profile);
  }

  private async follow({ viaHome, stop }: Way, profile?: Pick<Profile, 'legalTypeId'>): Promise<boolean> {
    // A page takes the place of the one that led there. What opens over a page has the home below it.
    if (viaHome && !(stop && PAGES[stop])) await this.nav.navigateBack(`/${routingURL.HomePage}`);
    if (stop) await this.open(stop, profile, true);
    return viaHome || !!stop;
  }
  /** `replaces`: the page that leads there isn't met again on the way back. */
  async open(stop: Stop, profile?: Pick<Profile, 'legalTypeId'>, replaces = false): Promise<void> {
    const page = PAGES[stop];
    if (page) await this.nav.navigateForward(`/${routingURL[page]}`, { replaceUrl: replaces });
    else if (stop === 'apply') void this.overlays.modal('PgLimitPage');
    else if (stop === 'bank statement') void this.overlays.modal('FinancialProofPage');
    else this.kycFormRedirection(profile);
  }
  kycFormRedirection(profile?: Pick<Profile, 'legalTypeId'>): void {
    const { legal_type_key: task_key, _id: businessTypeId } = profile?.legalTypeId ?? {};
    void this.overlays.modal('PaymentGuaranteeFormPage', { task_key, businessTypeId });
  }
}
