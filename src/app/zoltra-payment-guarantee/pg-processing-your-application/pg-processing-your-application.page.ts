import { Component, inject, NgModule, type OnDestroy } from '@angular/core';
import { RouterModule } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, forkJoin, map, of } from 'rxjs';
import { addIcons } from '@app/core/icons';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { primaryUser } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Profile } from '@app/records/people';
import type { BankStatement } from '@app/records/verification';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { StatusComponent } from '@app/ui/status.component';
import { isPrimaryUser } from '@app/zg-loan/loans/loan-ways';
import headsetOutline from '@icons/headset-outline.svg';
import helpCircleOutline from '@icons/help-circle-outline.svg';
import { type CreditOffer, CreditOffers } from '../credit-line/credit-offer';
import { primaryUserWay, type Stop } from '../credit-line/journey';
import { roadOf, type RoadStop } from '../credit-line/road';
import { CreditRoadComponent } from '../credit-line/road.component';

/** How far the application for a credit line is, for whoever can only wait. */
@Component({
  selector: 'app-pg-processing-your-application',
  standalone: false,
  styles: 'h1 { margin-top: 4px; }',
  template: `
    <app-head leave="cross" [title]="'your-credit-line' | notTranslate" (back)="dismiss()">
      <button class="ib" type="button" [attr.aria-label]="'help' | notTranslate" (click)="helpSupport('Help')">
        <ion-icon name="headset-outline" aria-hidden="true" />
      </button>
    </app-head>
    <ion-content>
      @if (stops.length) {
        <section class="sec">
          @if (next === 'KYC form') {
            <app-status tone="bad">{{ 'kyc-was-refused' | notTranslate }}</app-status>
            <h1>{{ 'kyc-was-refused-text' | notTranslate }}</h1>
          } @else if (isRefused) {
            <app-status tone="bad">{{ 'lender-said-no' | notTranslate }}</app-status>
            <h1>{{ 'you-can-apply-again' | notTranslate }}</h1>
          } @else if (next === 'bank statement') {
            <app-status tone="wait">{{ (hasStatement ? 'statement-not-read' : 'statement-is-missing') | notTranslate }}</app-status>
            <h1>{{ 'statement-not-read-text' | notTranslate }}</h1>
          } @else if (!offer?.status && !isKycPending) {
            <h1>{{ 'not-applied-yet' | notTranslate }}</h1>
          } @else if (isGranted && !isKycPending) {
            <app-status tone="good">{{ 'approved-by-lender' | notTranslate }}</app-status>
            <h1>{{ (isPrimary ? 'sign-once-statement-is-read' : 'colleague-signs-next') | notTranslate }}</h1>
          } @else {
            <app-status tone="info">{{ (isKycPending ? 'identity-is-checked' : 'lender-is-checking') | notTranslate }}</app-status>
            <h1>{{ text || 'nothing-to-do' | notTranslate }}</h1>
          }
        </section>
        <section class="sec"><app-credit-road [stops]="stops" /></section>
        <div class="sec list">
          @if (isRefused) {
            <button type="button" (click)="whyRejected()">
              <b class="grow">{{ 'why-rejected' | notTranslate }}</b>
            </button>
          }
          <button type="button" (click)="navigateFAQ()">
            <ion-icon name="help-circle-outline" aria-hidden="true" /><b class="grow">{{ 'questions-and-answers' | notTranslate }}</b>
          </button>
        </div>
      } @else if (offer?.refusal; as refusal) {
        <app-empty icon="help-circle-outline" [title]="refusal" />
      } @else if (error) {
        <app-error [error]="error" (retry)="getUserProfile()" />
      } @else {
        <app-skeleton class="sec" [count]="5" />
      }
    </ion-content>
    @if (button; as button) {
      <app-act>
        <button class="btn" type="button" (click)="goOn()">{{ button | notTranslate }}</button>
      </app-act>
    }
  `,
})
export class PgProcessingYourApplicationPage implements OnDestroy {
  private readonly web = inject(WebService);
  private readonly pg = inject(PgService);
  private readonly voriz = inject(VorizApiService);
  private readonly offers = inject(CreditOffers);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly waiting = new Patience();

  offer?: CreditOffer;
  private profile?: Profile;
  /** What the user has to do himself before anything goes on. */
  next?: Stop;
  hasStatement = false;
  stops: RoadStop[] = [];
  text = '';
  isKycPending = false;
  error?: unknown;

  constructor() {
    addIcons({ headsetOutline, helpCircleOutline });
  }
  ngOnDestroy(): void {
    this.waiting.leave();
  }
  ionViewWillEnter(): void {
    void this.getUserProfile();
  }

  get isRefused(): boolean {
    return this.offer?.status?.toUpperCase() === 'REJECTED';
  }

  /** The one next step, where there is something to do. */
  get button(): string | undefined {
    if (!this.stops.length) return undefined;
    if (this.next === 'KYC form') return 'send-kyc-again';
    if (this.isRefused) return 'apply-again';
    if (this.next === 'bank statement') return this.hasStatement ? 'send-another-statement' : 'add-statement';
    return this.offer?.status || this.isKycPending ? undefined : 'apply-for-credit-line';
  }
  get isGranted(): boolean {
    return ['APPROVED', 'VERIFICATION_COMPLETE'].includes(this.offer?.status?.toUpperCase() ?? '');
  }
  readonly isPrimary = isPrimaryUser();

  async getUserProfile(): Promise<void> {
    this.error = undefined;
    try {
      const answer = await this.waiting.answer(
        forkJoin({
          profile: this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? '').pipe(map(({ data }) => data as Profile)),
          // Without them the road shows all the same.
          kyb: this.web.getKybStatus({ reference: Number(primaryUser('_id')) }).pipe(catchError(() => of([]))),
          statements: this.pg
            .fetchDocumentStatus({ userId: primaryUser('_id'), docType: 'BANK_STATEMENT' })
            .pipe(catchError(() => of(undefined))),
          offer: this.offers.readUse(),
        }),
      );
      if (!answer) return;
      this.isKycPending = storage.record('user_cred')?.user_kyc_status === 'Pending';
      this.profile = answer.profile;
      this.next = this.nextOf(answer);
      // Whoever can sign, or has signed, is wanted there.
      if (answer.offer.isActive || this.next === 'activate')
        return void this.nav.navigateForward(`/${routingURL.PgDocumentENachBenefitsPage}`, { replaceUrl: true });
      this.hasStatement = !!answer.statements?.length;
      const [newest] = [...answer.kyb].sort((a, b) => b.createdAt.localeCompare(a.createdAt));
      this.offer = answer.offer;
      if (!answer.offer.refusal) {
        const { line, status } = answer.offer;
        this.stops = roadOf({ verifiedOn: answer.profile.kycVerifiedOn, status, line, since: newest?.createdAt });
      }
      await this.explain(newest?.status);
    } catch (error) {
      this.error = error;
    }
  }
  /** Only who stands for the business has anything to do, and only the statements tell what. */
  private nextOf({ profile, statements, offer }: { profile: Profile; statements?: BankStatement[]; offer: CreditOffer }): Stop | undefined {
    const { status } = offer;
    if (!this.isPrimary || !statements || !status) return undefined;
    return primaryUserWay({ status, statements, profile, user: storage.record('user_cred'), directors: [], hasReadInfo: false }).stop;
  }
  /** What the platform says of the part that is being looked at. */
  private async explain(kyb?: string): Promise<void> {
    const [type, status] = this.isKycPending ? ['KYC_Verification', 'Pending'] : ['KYB_Document_Collection', kyb];
    if (!status || status === 'COMPLETED') return;
    const said = await this.waiting.answer(this.voriz.getStatusContent(type, status)).catch(() => undefined);
    this.text = translate(said?.value.text ?? '');
  }

  helpSupport(buttonName: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Need_help_CTA, { buttonName, sourcePage: 'Payment Assured Page' });
    void this.overlays.modal('HelpSupportPage');
  }
  navigateFAQ(): void {
    void this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Payment_Guarantee_faq' } });
  }
  whyRejected(): void {
    void this.overlays.modal('PgApplicationRejectPage');
  }
  async goOn(): Promise<void> {
    const { legal_type_key: task_key, _id: businessTypeId } = this.profile?.legalTypeId ?? {};
    if (this.next === 'KYC form') await this.overlays.modal('PaymentGuaranteeFormPage', { task_key, businessTypeId });
    else if (this.isRefused || this.next === 'bank statement') await this.overlays.modal('FinancialProofPage');
    else return void this.nav.navigateForward(`/${routingURL.PgLandingPage}`);
    await this.getUserProfile();
  }
  dismiss(): void {
    void this.nav.navigateForward(`/${routingURL.HomePage}`);
    const sourcePage = 'PG Badge Steps List page';
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage, userAction: 'Tap on Close' });
  }
}

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PgProcessingYourApplicationPage }])], exports: [RouterModule] })
export class PgProcessingYourApplicationPageRoutingModule {}

@NgModule({
  declarations: [PgProcessingYourApplicationPage],
  imports: [BaseModule, CreditRoadComponent, StatusComponent, PgProcessingYourApplicationPageRoutingModule],
})
export class PgProcessingYourApplicationPageModule {}
