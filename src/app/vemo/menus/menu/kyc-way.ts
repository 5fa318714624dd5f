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
import type { NextStep } from './next-step';

/** Leads a business through what its KYC still lacks, and then to the next tier. */
export class KycWay {
  private readonly malaysia = inject(MalaysiaService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  readonly upgrading = new Sending({ say: tapMessage });

  partnerList: DirectorInvitation[] = [];

  private get legalType() {
    return storage.record('sn-org-profile')?.legalTypeId;
  }

  goOn({ leadsTo }: NextStep): void {
    if (leadsTo === 'login') void this.nav.navigateForward(`/${routingURL.LoginPage}`);
    else if (leadsTo === 'KYC') this.upgradeToSilver();
    else void this.upgrading.send(() => this.util.upgradeToSilver(nextTierKey(), this.util.getSnOrgProfile()));
  }
  /** What it asks next must not open over another page. */
  leave(): void {
    this.upgrading.waiting.leave();
  }

  upgradeToSilver(): void {
    void this.upgrading.send(async () => {
      const partners = await this.upgrading.waiting.answer(this.malaysia.getPartnersList(storage.record('organization')?._id ?? ''));
      if (!partners) return;
      this.partnerList = partners.invitationDataList ?? [];
      if (!this.partnerList.length || !this.legalType?._id) return void this.completeKYC('BusinessTypeNav');
      const status = storage.record('user_cred')?.user_kyc_status;
      if (!status || status === 'Rejected') return void this.completeKYC('kycFormNav');
      this.selectDirector();
    });
  }
  /** Who has registered no directors yet begins with the type of the business. */
  selectDirector(): void {
    if (this.legalType?._id) void this.nav.navigateForward(`/${routingURL.DirectorsKycVerificationPage}`);
    else this.util.navigateToSelectBusinessType();
  }
  async completeKYC(type: 'kycFormNav' | 'BusinessTypeNav'): Promise<void> {
    const goesOn = await this.overlays.dialog<true>('CompleteKycDialogComponent', undefined, { disableClose: true });
    if (!goesOn) return;
    if (type === 'kycFormNav') this.kycFormRedirection();
    else this.util.navigateToSelectBusinessType();
  }
  kycFormRedirection(): void {
    void this.util.kycFormRedirection(this.legalType, nextTierKey());
  }
}
