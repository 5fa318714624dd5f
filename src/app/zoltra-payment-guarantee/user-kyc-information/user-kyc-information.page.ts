import { Component, inject, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Latest } from '@app/core/latest';
import { phoneText } from '@app/core/phone-text';
import { storage } from '@app/core/storage';
import type { Guide } from '@app/records/hosted';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { TextComponent } from '@app/ui/text.component';

type Tab = 'first_tab' | 'second_tab';

/** Says who should apply for credit, before somebody does. Whoever has gone on from here doesn't see it again. */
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
export class UserKycInformationPage implements OnInit {
  private readonly nav = inject(NavController);
  private readonly voriz = inject(VorizApiService);

  readonly organization = storage.record('organization');
  readonly orgPhoneNumber = phoneText(this.organization?.organization_phone_number);
  readonly keys: readonly Tab[] = ['first_tab', 'second_tab'];
  readonly tabs = signal<Tab>('first_tab');
  readonly pageContent = signal<Guide | undefined>(undefined);
  readonly failure = signal<unknown>(undefined);
  private readonly loading = new Latest();

  ngOnInit(): void {
    this.load();
  }

  load(): void {
    this.failure.set(undefined);
    const info = { type: 'Zoltra_credit_user_info', country_id: this.organization?.organization_country?._id };
    this.loading.run = this.voriz
      .getPaymentGuaranteePrograms(info)
      .subscribe({ next: ({ value }) => this.pageContent.set(value), error: failure => this.failure.set(failure) });
  }

  tabSwitch(tab: Tab): void {
    this.tabs.set(tab);
  }
  whatIsKnown(): void {
    void this.nav.navigateForward(`/${routingURL.KycNotesPage}`);
  }
  businessTypeNavigation(): void {
    storage.setText('userKycInfoPage', 'true');
    void this.nav.navigateForward(`/${routingURL.MpBusinessTypePage}`);
  }
}
