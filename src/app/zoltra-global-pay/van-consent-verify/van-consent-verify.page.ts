import { Component, inject, type OnInit } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LatestRequest } from '@app/core/latest-request';
import { Sending } from '@app/core/sending';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { Guide } from '@app/records/hosted';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { Terms } from '@app/services/terms.service';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { WalletEvents } from '../wallet-events';
import { BaseModule } from '@app/ui/base.module';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { WalletStepsComponent } from '../wallet-steps.component';

/** The terms of the wallet's account. Accepting them creates the account. */
@Component({
  selector: 'app-van-consent-verify',
  imports: [BaseModule, HostedGuideComponent, OutcomeComponent, WalletStepsComponent],
  template: `
    <app-head [title]="'wallet' | notTranslate" />
    <ion-content>
      <app-wallet-steps [currentStep]="1" />
      <app-hosted-guide [load]="dialogContent" />
    </ion-content>
    <app-act>
      <label class="check" [inert]="opening.isBusy()">
        <input #consent type="checkbox" />
        <span>
          {{ 'I accept the' | notTranslate }}
          <a href="" (click)="terms.open($event)">{{ 'terms and conditions' | notTranslate }}</a>
        </span>
      </label>
      <app-outcome [sending]="opening" />
      <button class="btn" type="button" [appBusy]="opening.isBusy()" (click)="vanAccountCreation(consent.checked)">
        {{ 'open-the-wallet' | notTranslate }}
      </button>
    </app-act>
  `,
})
export class VanConsentVerifyPage implements OnInit {
  private readonly pay = inject(ZoltraPayService);
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  readonly terms = inject(Terms);
  private readonly events = inject(WalletEvents);

  readonly dialogContent = () => this.voriz.vorizZoltraService<Guide>({ type: 'Payments_onboarding_page' });
  readonly opening = new Sending();
  /** The name for the new account. */
  private userName?: string;
  private readonly nameRequest = new LatestRequest();

  ngOnInit(): void {
    this.nameRequest.latest = this.loadName().subscribe({ error: () => undefined });
  }
  private loadName() {
    return this.pay.userPhoneNoStatus().pipe(
      map(({ organization }) => {
        // The account needs this name, so it can't be created without one.
        if (!organization?.organization_name) throw new Failure(404);
        return (this.userName = organization.organization_name);
      }),
    );
  }

  async vanAccountCreation(isAccepted: boolean): Promise<void> {
    if (!isAccepted) return void this.util.presentToast(translate('Kindly Accept Terms & Conditions'));
    const { waiting } = this.opening;
    await this.opening.send(async () => {
      this.events.report(TraderEventType.Payments_explore_KYC, 'VAN Consent Page');
      const userName = this.userName ?? (await waiting.send(this.loadName()));
      if (!userName) return;
      // If an earlier try created the account but its response was lost, the server reports success again.
      const isMade = await waiting.send(this.pay.createVanAccount({ input: {}, userName }));
      if (!isMade) return;
      void this.util.presentToast(translate('Van created Successfully'));
      await this.nav.navigateForward(`/${routingURL.PhoneNumberConfirmationPage}`, { replaceUrl: true, skipLocationChange: true });
    });
  }
}
