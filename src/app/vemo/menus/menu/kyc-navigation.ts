import { inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { tapMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { nextTierKey } from '@app/core/usage-limit';
import type { DirectorInvitation } from '@app/records/people';
import { MalaysiaService } from '@app/services/malaysia.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import type { AccountStep } from './account-step';

/** Guides a business through the missing steps of its KYC, and then to the next tier. */
export class KycNavigation {
  private readonly malaysia = inject(MalaysiaService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  readonly upgrading = new Sending({ messageFor: tapMessage });

  partnerList: DirectorInvitation[] = [];

  private get legalType() {
    return storage.record('sn-org-profile')?.legalTypeId;
  }

  openStep({ leadsTo }: AccountStep): void {
    if (leadsTo === 'login') void this.nav.navigateForward(`/${routingURL.LoginPage}`);
    else if (leadsTo === 'KYC') this.upgradeToSilver();
    else void this.upgrading.send(() => this.util.upgradeToSilver(nextTierKey(), this.util.getSnOrgProfile()));
  }
  /** Cancels pending requests, whose dialogs must not open over another page. */
  leave(): void {
    this.upgrading.waiting.cancel();
  }

  /** Opens the next step of the KYC: the choice of the legal type, the form for the documents, or the directors. */
  upgradeToSilver(): void {
    void this.upgrading.send(async () => {
      const partners = await this.upgrading.waiting.send(this.malaysia.getPartnersList(storage.record('organization')?._id ?? ''));
      if (!partners) return;
      this.partnerList = partners.invitationDataList ?? [];
      if (!this.partnerList.length || !this.legalType?._id) return void this.completeKYC('BusinessTypeNav');
      const status = storage.record('user_cred')?.user_kyc_status;
      if (!status || status === 'Rejected') return void this.completeKYC('kycFormNav');
      this.selectDirector();
    });
  }
  /** Opens the directors. A business without a legal type has to choose that first. */
  selectDirector(): void {
    if (this.legalType?._id) void this.nav.navigateForward(`/${routingURL.DirectorsKycVerificationPage}`);
    else this.util.navigateToSelectBusinessType();
  }
  async completeKYC(type: 'kycFormNav' | 'BusinessTypeNav'): Promise<void> {
    const isConfirmed = await this.overlays.dialog<true>('CompleteKycDialogComponent', undefined, { disableClose: true });
    if (!isConfirmed) return;
    if (type === 'kycFormNav') this.kycFormRedirection();
    else this.util.navigateToSelectBusinessType();
  }
  kycFormRedirection(): void {
    void this.util.kycFormRedirection(this.legalType, nextTierKey());
  }
}
