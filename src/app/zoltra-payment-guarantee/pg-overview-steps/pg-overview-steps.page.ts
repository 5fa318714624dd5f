import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { nextTierKey } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import type { LegalType } from '@app/records/lists';
import { AwsEventService, type EventDetails } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { LegalTypesComponent } from '@app/directors/legal-types.component';
import { OutcomeComponent } from '@app/ui/outcome.component';

const PAGE = 'PG Overview Steps Page';

/**
 * Asks for the legal type of a business, which determines the required documents. Users who came from the editor of their page or from an
 * upgrade go back there; for all others the KYC form opens.
 */
@Component({
  selector: 'app-pg-overview-steps',
  imports: [BaseModule, FaqComponent, HostedGuideComponent, LegalTypesComponent, OutcomeComponent],
  templateUrl: './pg-overview-steps.page.html',
})
export class PgOverviewStepsPage {
  private readonly web = inject(WebService);
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly _aws = inject(AwsEventService);

  readonly snOrgProfile = storage.record('sn-org-profile');
  readonly organization = storage.record('organization');
  readonly saving = new Sending();
  readonly pgProgramData = () =>
    this.voriz.getPaymentGuaranteePrograms({
      type: 'Payment_Guarantee_Document_Verification_Steps',
      country_id: this.organization?.organization_country?._id,
    });
  readonly legalType = signal<LegalType | undefined>(undefined);
  /** "bcjDocumentUpload": an upgrade of the tier; "editProfile": the editor; "zoltraPayments": the wallet. */
  fromPage?: string;
  /** "true" if the user came here to apply for a credit line. */
  isPG?: string;
  ionViewWillEnter(): void {
    const params = this.route.snapshot.queryParamMap;
    this.fromPage = params.get('fromPage') ?? undefined;
    this.isPG = params.get('isPG') ?? undefined;
  }

  async navigatePGForm(): Promise<void> {
    const { fromPage } = this;
    const { legal_type_key: businessTypeKey, _id: businessType } = this.legalType() ?? {};
    if (!businessTypeKey || !businessType) return this.util.presentToast(translate('kindly select your business type'));
    if (!(await this.saving.send(this.web.updateLegalType({ legalTypeId: businessType })))) return;

    // The KYC form then opens over the credit line's page, not over this one.
    if (this.isPG === 'true') await this.nav.navigateForward(`/${routingURL.PgLandingPage}`, { replaceUrl: true });
    if (fromPage === 'bcjDocumentUpload') return void this.nav.navigateBack([`/${routingURL.UpgradeBenefitsPage}`, nextTierKey() ?? '']);
    if (fromPage === 'editProfile') {
      const { _id, organization_id } = this.snOrgProfile ?? {};
      return void this.nav.navigateBack([`/${routingURL.EditProfilePage}`, _id, organization_id?._id ?? this.organization?._id]);
    }
    this.report(TraderEventType.PG_type);
    const form = { task_key: businessTypeKey, businessTypeId: businessType, fromPage };
    const result = await this.overlays.modal<{ isKycSubmitted?: boolean }>('PaymentGuaranteeFormPage', form);
    // Only users who came from the wallet return there. For all others the form opens the next step itself.
    if (result?.isKycSubmitted) this.openWallet();
  }
  private openWallet(): void {
    void this.nav.navigateBack(`/${routingURL.VirtualAccountDetailPage}`);
  }
  navigateFAQ(): void {
    this.knowMoreFAQEvents();
    void this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Payment_Guarantee_faq' } });
  }

  private knowMoreFAQEvents(): void {
    this.report(TraderEventType.Know_more_FAQ, { userAction: 'Tap on Frequently Asked Questions' });
  }
  private report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, { ...details, sourcePage: PAGE });
  }
}
