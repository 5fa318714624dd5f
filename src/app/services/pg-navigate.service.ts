import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import type { Profile } from '@app/records/people';
import {
  colleagueRedirect,
  primaryUserRedirect,
  type CreditState,
  type CreditStep,
  type Redirect,
} from '@app/zoltra-payment-guarantee/credit-line/next-credit-step';
import { type RouteKey, routingURL } from './routing-navigation.modal';

const PAGES: Partial<Record<CreditStep, RouteKey>> = {
  'business type': 'MpBusinessTypePage',
  processing: 'PgProcessingYourApplicationPage',
  activate: 'PgDocumentENachBenefitsPage',
  directors: 'DirectorsKycVerificationPage',
};

/** Takes a business to its next step towards a credit line. */
@Injectable({ providedIn: 'root' })
export class PgNavigateService {
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);

  /** For the business's primary user. */
  primaryUserNavigations(now: CreditState): Promise<void> {
    return this.follow(primaryUserRedirect(now), now.profile);
  }
  nonPrimaryUserNavigations(now: CreditState): Promise<void> {
    return this.follow(colleagueRedirect(now), now.profile);
  }

  private async follow({ viaHome, step }: Redirect, profile?: Pick<Profile, 'legalTypeId'>): Promise<void> {
    // A page replaces the one that led there. A modal opens over the home page.
    if (viaHome && !(step && PAGES[step])) await this.nav.navigateBack(`/${routingURL.HomePage}`);
    if (step) await this.open(step, profile, true);
  }
  /** `isReplacing`: the new page takes the place of the current one in the back stack. */
  async open(step: CreditStep, profile?: Pick<Profile, 'legalTypeId'>, isReplacing = false): Promise<void> {
    const page = PAGES[step];
    if (page) await this.nav.navigateForward(`/${routingURL[page]}`, { replaceUrl: isReplacing });
    else if (step === 'apply') void this.overlays.modal('PgLimitPage');
    else if (step === 'bank statement') void this.overlays.modal('FinancialProofPage');
    else this.kycFormRedirection(profile);
  }
  kycFormRedirection(profile?: Pick<Profile, 'legalTypeId'>): void {
    const { legal_type_key: task_key, _id: businessTypeId } = profile?.legalTypeId ?? {};
    void this.overlays.modal('PaymentGuaranteeFormPage', { task_key, businessTypeId });
  }
}
