import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { phoneText } from '@app/core/phone-text';
import { storage } from '@app/core/storage';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { TextComponent } from '@app/ui/text.component';

type Tab = 'first_tab' | 'second_tab';

/** Explains who should apply for credit. */
@Component({
  selector: 'app-user-kyc-information',
  imports: [BaseModule, FactsComponent, TextComponent],
  templateUrl: './user-kyc-information.page.html',
  styles: `
    .phone {
      display: block;
      margin-top: 20px;
    }
  `,
})
export class UserKycInformationPage {
  private readonly nav = inject(NavController);
  private readonly voriz = inject(VorizApiService);

  readonly organization = storage.record('organization');
  readonly orgPhoneNumber = phoneText(this.organization?.organization_phone_number);
  readonly keys: readonly Tab[] = ['first_tab', 'second_tab'];
  readonly tabs = signal<Tab>('first_tab');
  readonly pageContent = new LoadedRecord(() => {
    const info = { type: 'Zoltra_credit_user_info', country_id: this.organization?.organization_country?._id };
    return this.voriz.getPaymentGuaranteePrograms(info).pipe(map(({ value }) => value));
  });

  tabSwitch(tab: Tab): void {
    this.tabs.set(tab);
  }
  openKycNotes(): void {
    void this.nav.navigateForward(`/${routingURL.KycNotesPage}`);
  }
  businessTypeNavigation(): void {
    storage.setText('userKycInfoPage', 'true');
    void this.nav.navigateForward(`/${routingURL.MpBusinessTypePage}`);
  }
}
