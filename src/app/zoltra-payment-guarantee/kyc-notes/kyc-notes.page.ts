import { Component, computed, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { countryName } from '@app/core/names';
import { phoneText } from '@app/core/phone-text';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import type { Fact } from '@app/ui/facts.component';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { RetryComponent } from '@app/ui/retry.component';

/** What the platform knows of a business before verifying it, and the steps of the verification. */
@Component({
  selector: 'app-kyc-notes',
  imports: [BaseModule, FactsComponent, HostedGuideComponent, RetryComponent],
  templateUrl: './kyc-notes.page.html',
  styles: `
    app-facts {
      display: block;
    }
    h2 + * {
      margin-top: 12px;
    }
  `,
})
export class KycNotesPage {
  private readonly nav = inject(NavController);
  private readonly web = inject(WebService);
  private readonly voriz = inject(VorizApiService);

  readonly organization = storage.record('organization');
  readonly snOrgProfile = storage.record('sn-org-profile');
  /** Loads the steps of the verification. */
  readonly pgProgramData = () =>
    this.voriz.getPaymentGuaranteePrograms({
      type: 'Payment_Guarantee_Document_Verification_Steps',
      country_id: this.organization?.organization_country?._id,
    });
  readonly profileDetail = new LoadedRecord(() => this.web.getProfileDetail(this.snOrgProfile?._id ?? '').pipe(map(({ data }) => data)));
  readonly facts = computed((): Fact[] => {
    const { legalTypeId, trader_type, organization_id: organization } = this.profileDetail.value() ?? {};
    return [
      { label: translate('kind-of-business'), value: translate(legalTypeId?.legal_type_name) },
      { label: translate('what-the-business-does'), value: translate(trader_type) },
      { label: translate('country'), value: countryName(organization?.organization_country) },
      { label: translate('phone'), value: phoneText(organization?.organization_phone_number) },
      { label: translate('email'), value: organization?.organization_email?.email },
    ];
  });

  /** Opens the choice of the business type. */
  navigatePGOverview(): void {
    void this.nav.navigateForward(`/${routingURL.MpBusinessTypePage}`);
  }
}
