import { Component, inject } from '@angular/core';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import type { Guide } from '@app/records/hosted';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { WalletSetup } from '../wallet-setup';
import { KycStart } from '../wallet-kyc';
import { WalletEvents } from '../wallet-events';
import { BaseModule } from '@app/ui/base.module';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { WalletStepsComponent } from '../wallet-steps.component';

const PAGE = 'KYC Verfication page';

/** The last step of opening a wallet: the user starts the identity check now, or skips it for later. */
@Component({
  selector: 'app-kyc-verification-status',
  imports: [BaseModule, HostedGuideComponent, OutcomeComponent, WalletStepsComponent],
  template: `
    <app-head [title]="'wallet' | notTranslate" />
    <ion-content>
      <app-wallet-steps [currentStep]="2" />
      <app-hosted-guide [load]="dialogcontent" />
    </ion-content>
    <app-act>
      <app-outcome [sending]="starting" />
      <button class="btn line" type="button" [disabled]="starting.isBusy()" (click)="navigateToVirtualPage()">
        {{ 'later' | notTranslate }}
      </button>
      <button class="btn" type="button" [appBusy]="starting.isBusy()" (click)="kycRedirection()">{{ 'start' | notTranslate }}</button>
    </app-act>
  `,
})
export class KycVerificationStatusPage {
  private readonly web = inject(WebService);
  private readonly voriz = inject(VorizApiService);
  private readonly kyc = inject(KycStart);
  private readonly walletSetup = inject(WalletSetup);
  private readonly events = inject(WalletEvents);

  readonly dialogcontent = () => this.voriz.vorizZoltraService<Guide>({ type: 'KYC_Verification_pending_page' });
  readonly starting = new Sending();

  navigateToVirtualPage(): void {
    this.events.report(TraderEventType.Payments_skipped_KYC, PAGE);
    storage.setText('isPayKycSkipped', 'yes');
    this.walletSetup.finish();
  }

  async kycRedirection(): Promise<void> {
    await this.starting.send(async () => {
      this.events.report(TraderEventType.Payments_complete_KYC_verification, PAGE);
      const profile = await this.starting.waiting.send(this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? ''));
      if (!profile) return;
      // Users who have started the check before have already stated their legal type.
      const hasBegun = !!storage.record('user_cred')?.user_kyc_status;
      if (await this.kyc.open(profile.data, !hasBegun)) this.walletSetup.finish();
    });
  }
}
