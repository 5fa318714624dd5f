import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import { WayOut } from '@app/core/way-out';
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
import { WalletDoor } from '@app/zoltra-global-pay/wallet-door';

/** Before its identity is checked for the wallet, a business says what kind it is. Its documents follow by themselves. */
@Component({
  selector: 'app-business-type-modal',
  imports: [BaseModule, FaqComponent, HostedGuideComponent, LegalTypesComponent, OutcomeComponent],
  template: `
    <app-head leave="cross" [title]="'kind-of-business' | notTranslate" [back]="() => dismiss()">
      <app-faq (asked)="navigateFAQ()" />
    </app-head>
    <ion-content>
      <section class="sec">
        <app-legal-types
          withoutCount
          [type]="legalType()"
          [disabled]="isSaving()"
          [hint]="'kind-decides-documents' | notTranslate"
          (typeChange)="selectedBusinessType($event)"
        />
      </section>
      <app-hosted-guide [load]="overViewDetails" />
    </ion-content>
    <app-act>
      <app-outcome [waiting]="waiting" [failure]="failure()" />
      <button class="btn" type="button" [appBusy]="isSaving()" (click)="navigatePGForm()">{{ 'continue' | notTranslate }}</button>
    </app-act>
  `,
})
export class BusinessTypeModalPage {
  private readonly web = inject(WebService);
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly door = inject(WalletDoor);
  private readonly way = new WayOut();

  readonly overViewDetails = () => this.voriz.vorizZoltraService<Guide>({ type: 'Payment_Guarantee_document_verification_steps' });
  readonly waiting = new PagePatience();
  readonly legalType = signal<LegalType | undefined>(undefined);
  readonly isSaving = signal(false);
  readonly failure = signal('');

  selectedBusinessType(type?: LegalType): void {
    this.legalType.set(type);
  }

  async navigatePGForm(): Promise<void> {
    const { legal_type_key: task_key, _id: businessTypeId } = this.legalType() ?? {};
    if (!task_key || !businessTypeId) return void this.util.presentToast(translate('kindly select your business type'));
    if (this.isSaving()) return;
    this.isSaving.set(true);
    this.failure.set('');
    try {
      if (!(await this.waiting.answer(this.web.updateLegalType({ legalTypeId: businessTypeId }).pipe(map(() => true))))) return;
    } catch (failure) {
      this.failure.set(serverMessage(failure));
      return;
    } finally {
      this.isSaving.set(false);
    }
    await this.way.out();
    const form = { task_key, businessTypeId, fromPage: 'zoltraPayments' };
    const result = await this.overlays.modal<{ isKycSubmitted?: boolean }>('PaymentGuaranteeFormPage', form);
    if (result?.isKycSubmitted) this.door.goOn();
  }

  async navigateFAQ(): Promise<void> {
    await this.way.out();
    void this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Payment_Guarantee_faq' } });
  }
  dismiss(): void {
    void this.way.out();
  }
}
