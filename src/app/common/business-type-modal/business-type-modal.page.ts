import { Component, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import { LegalTypesComponent } from '@app/directors/legal-types.component';
import type { Guide } from '@app/records/hosted';
import type { LegalType } from '@app/records/lists';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { WalletSetup } from '@app/zoltra-global-pay/wallet-setup';

/** Asks a business for its legal type before its identity is verified for the wallet. The form for its documents opens next. */
@Component({
  selector: 'app-business-type-modal',
  imports: [BaseModule, FaqComponent, HostedGuideComponent, LegalTypesComponent, OutcomeComponent],
  template: `
    <app-head leave="cross" [title]="'kind-of-business' | notTranslate" [back]="() => dismiss()">
      <app-faq (opened)="navigateFAQ()" />
    </app-head>
    <ion-content>
      <section class="sec">
        <app-legal-types
          withoutCount
          [type]="legalType()"
          [disabled]="saving.isBusy()"
          [hint]="'kind-decides-documents' | notTranslate"
          (loaded)="preselect($event)"
          (typeChange)="selectedBusinessType($event)"
        />
      </section>
      <app-hosted-guide [load]="overViewDetails" />
    </ion-content>
    <app-act>
      <app-outcome [sending]="saving" />
      <button class="btn" type="button" [appBusy]="saving.isBusy()" (click)="navigatePGForm()">{{ 'continue' | notTranslate }}</button>
    </app-act>
  `,
})
export class BusinessTypeModalPage {
  private readonly web = inject(WebService);
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly walletSetup = inject(WalletSetup);
  private readonly exit = new PageExit();

  /** The type that the business chose before. */
  readonly businessTypeId = input<string>();
  readonly overViewDetails = () => this.voriz.vorizZoltraService<Guide>({ type: 'Payment_Guarantee_document_verification_steps' });
  readonly saving = new Sending();
  readonly legalType = signal<LegalType | undefined>(undefined);

  preselect(types: readonly LegalType[]): void {
    this.legalType.set(types.find(({ _id }) => _id === this.businessTypeId()));
  }
  selectedBusinessType(type?: LegalType): void {
    this.legalType.set(type);
  }

  async navigatePGForm(): Promise<void> {
    const { legal_type_key: task_key, _id: businessTypeId } = this.legalType() ?? {};
    if (!task_key || !businessTypeId) return void this.util.presentToast(translate('kindly select your business type'));
    if ((await this.saving.send(this.web.updateLegalType({ legalTypeId: businessTypeId }))) === undefined) return;
    await this.exit.leave();
    const form = { task_key, businessTypeId, fromPage: 'zoltraPayments' };
    const result = await this.overlays.modal<{ isKycSubmitted?: boolean }>('PaymentGuaranteeFormPage', form);
    if (!result?.isKycSubmitted) return;
    // Makes the wallet reload. If it is the page below this modal, it gets no enter event.
    this.util.isVirtualPage.next(true);
    this.walletSetup.finish();
  }

  async navigateFAQ(): Promise<void> {
    await this.exit.leave();
    void this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Payment_Guarantee_faq' } });
  }
  dismiss(): void {
    void this.exit.leave();
  }
}
