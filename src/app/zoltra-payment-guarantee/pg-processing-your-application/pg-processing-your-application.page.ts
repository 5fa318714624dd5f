import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map, type Observable, of } from 'rxjs';
import { Latest } from '@app/core/latest';
import { Overlays } from '@app/core/overlays';
import { orElse, PagePatience } from '@app/core/patience';
import { isPrimaryUser, primaryUser } from '@app/core/session';
import { storage } from '@app/core/storage';
import { AppLife } from '@app/device/app-life';
import type { Profile } from '@app/records/people';
import type { BankStatement } from '@app/records/verification';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type StatusContent, VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { StatusComponent } from '@app/ui/status.component';
import { type CreditOffer, CreditOffers } from '../credit-line/credit-offer';
import { primaryUserWay, type Stop } from '../credit-line/journey';
import { roadOf, type RoadStop } from '../credit-line/road';
import { CreditRoadComponent } from '../credit-line/road.component';
import { isGranted } from '../credit-line/signatures';

/** So many milliseconds the page waits for texts that it can do without. */
const BRIEF = 3000;

/** How far the application for a credit line is, for whoever can only wait. */
@Component({
  selector: 'app-pg-processing-your-application',
  imports: [BaseModule, CreditRoadComponent, StatusComponent],
  styles: `
    h1 {
      margin-top: 4px;
    }
    .hint {
      margin-top: 20px;
    }
  `,
  template: `
    <app-head leave="cross" [title]="'your-credit-line' | notTranslate" [back]="() => dismiss()">
      <button class="ib" type="button" [attr.aria-label]="'help' | notTranslate" (click)="helpSupport('Help')">
        <ion-icon name="headset-outline" aria-hidden="true" />
      </button>
    </app-head>
    <ion-content>
      @if (stops().length) {
        @let kyc = kycStatusContent();
        <section class="sec">
          @if (next() === 'KYC form') {
            <app-status tone="bad">{{ 'kyc-was-refused' | notTranslate }}</app-status>
            <h1>{{ 'kyc-was-refused-text' | notTranslate }}</h1>
          } @else if (isRefused) {
            <app-status tone="bad">{{ 'lender-said-no' | notTranslate }}</app-status>
            <h1>{{ 'you-can-apply-again' | notTranslate }}</h1>
          } @else if (next() === 'bank statement') {
            <app-status tone="wait">{{ (isStatementRefused() ? 'statement-not-read' : 'statement-is-missing') | notTranslate }}</app-status>
            <h1>{{ 'statement-not-read-text' | notTranslate }}</h1>
          } @else if (!offer()?.status && !isKycPending()) {
            <h1>{{ 'not-applied-yet' | notTranslate }}</h1>
          } @else if (isGranted && !isKycPending()) {
            <app-status tone="good">{{ 'approved-by-lender' | notTranslate }}</app-status>
            <h1>{{ (isPrimary ? 'sign-once-statement-is-read' : 'colleague-signs-next') | notTranslate }}</h1>
          } @else {
            <app-status tone="info">{{ (isKycPending() ? 'identity-is-checked' : 'lender-is-checking') | notTranslate }}</app-status>
            <h1>{{ (kyc ?? kyb_status_content())?.text || 'nothing-to-do' | notTranslate }}</h1>
          }
        </section>
        <section class="sec">
          <app-credit-road [stops]="stops()" />
          @if (esignContent()?.text; as text) {
            <p class="hint">{{ text | notTranslate }}</p>
          }
        </section>
        @if (kyc?.kyc_verfication_steps?.length) {
          <section class="sec">
            <h2>{{ kyc?.title | notTranslate }}</h2>
            <ul class="list">
              @for (step of kyc?.kyc_verfication_steps; track $index) {
                <li>
                  <span class="grow">
                    <b>{{ step.title | notTranslate }}</b>
                    <small>{{ step.text | notTranslate }}</small>
                  </span>
                </li>
              }
            </ul>
          </section>
        }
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
      } @else if (offer()?.refusal; as refusal) {
        <app-empty icon="help-circle-outline" [title]="refusal" />
      } @else if (error()) {
        <app-error [error]="error()" (retry)="getUserProfile()" />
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
export class PgProcessingYourApplicationPage {
  private readonly web = inject(WebService);
  private readonly pg = inject(PgService);
  private readonly voriz = inject(VorizApiService);
  private readonly offers = inject(CreditOffers);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly waiting = new PagePatience();
  private readonly life = inject(AppLife);
  private readonly returning = new Latest();

  readonly offer = signal<CreditOffer | undefined>(undefined);
  private profile?: Profile;
  /** What the user has to do themselves before anything goes on. */
  readonly next = signal<Stop | undefined>(undefined);
  readonly isStatementRefused = signal(false);
  readonly stops = signal<RoadStop[]>([]);
  /** What the platform says of the check of the user, or of the business. */
  readonly kycStatusContent = signal<StatusContent | undefined>(undefined);
  readonly kyb_status_content = signal<StatusContent | undefined>(undefined);
  /** And of the signatures, once there is a loan to sign for. */
  readonly esignContent = signal<StatusContent | undefined>(undefined);
  readonly isKycPending = signal(false);
  readonly error = signal<unknown>(undefined);

  /** Whoever put the phone away while the lender checked finds what has come of it. */
  ionViewWillEnter(): void {
    void this.getUserProfile();
    this.returning.run = this.life.resumed.subscribe(() => void this.getUserProfile());
  }
  ionViewWillLeave(): void {
    this.returning.stop();
  }

  get isRefused(): boolean {
    return this.offer()?.status?.toUpperCase() === 'REJECTED';
  }

  /** The one next step, where there is something to do. */
  get button(): string | undefined {
    if (!this.stops().length) return undefined;
    const next = this.next();
    if (next === 'KYC form') return 'send-kyc-again';
    if (this.isRefused) return 'apply-again';
    if (next === 'bank statement') return this.isStatementRefused() ? 'send-another-statement' : 'add-statement';
    return this.offer()?.status || this.isKycPending() ? undefined : 'apply-for-credit-line';
  }
  get isGranted(): boolean {
    return isGranted(this.offer()?.status);
  }
  readonly isPrimary = isPrimaryUser();

  async getUserProfile(): Promise<void> {
    this.error.set(undefined);
    const isKycPending = storage.record('user_cred')?.user_kyc_status === 'Pending';
    try {
      const answer = await this.waiting.answer(
        forkJoin({
          profile: this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? '').pipe(map(({ data }) => data)),
          // The business is looked at after its user. Without these the road shows all the same.
          kyb: isKycPending ? of([]) : orElse(this.web.getKybStatus({ reference: Number(primaryUser('_id')) }), []),
          statements: this.pg.fetchDocumentStatus({ userId: primaryUser('_id'), docType: 'BANK_STATEMENT' }),
          offer: this.offers.read(),
        }),
      );
      if (!answer) return;
      const { profile, statements, offer } = answer;
      const next = this.nextOf(answer);
      // Whoever can sign, or has signed, is wanted there.
      if (offer.isActive || next === 'activate')
        return void this.nav.navigateForward(`/${routingURL.PgDocumentENachBenefitsPage}`, { replaceUrl: true });
      const [kyb] = [...(answer.kyb ?? [])].sort((a, b) => (b.createdAt ?? '').localeCompare(a.createdAt ?? ''));
      const said = await this.explain(offer, isKycPending, kyb?.status ?? '');
      this.profile = profile;
      this.offer.set(offer);
      this.next.set(next);
      this.isKycPending.set(isKycPending);
      this.isStatementRefused.set(statements[0]?.status === 'REJECTED');
      this.kycStatusContent.set(said?.kyc);
      this.kyb_status_content.set(said?.kyb);
      this.esignContent.set(said?.signing);
      if (offer.refusal) return;
      // The road says of the check what the head of the page says.
      const verifiedOn = isKycPending ? undefined : profile.kycVerifiedOn;
      this.stops.set(roadOf({ verifiedOn, status: offer.status, line: offer.line, since: kyb?.createdAt ?? undefined }));
    } catch (error) {
      this.error.set(error);
    }
  }
  /** Only who stands for the business has anything to do, and only the statements tell what. */
  private nextOf({ profile, statements, offer }: { profile: Profile; statements: BankStatement[]; offer: CreditOffer }): Stop | undefined {
    const { status } = offer;
    if (!this.isPrimary || !status) return undefined;
    return primaryUserWay({ status, statements, profile, user: storage.record('user_cred'), directors: [], hasReadInfo: false }).stop;
  }
  /** Without these texts the road shows all the same, but not before them: they would push it away under the finger. */
  private explain({ line, status }: CreditOffer, isKycPending: boolean, kyb = '') {
    const ask = (type: string, state: string | false | undefined): Observable<StatusContent | undefined> => {
      if (!state) return of(undefined);
      return orElse(this.voriz.getStatusContent(type, state).pipe(map(({ value }) => value)), undefined);
    };
    const asked = forkJoin({
      kyc: ask('KYC_Verification', isKycPending && 'Pending'),
      kyb: ask('KYB_Document_Collection', !isKycPending && ['PENDING', 'IN_PROGRESS'].includes(kyb) && kyb),
      signing: ask('Esign_Enach', line?.loans?.length ? status?.toUpperCase() : undefined),
    });
    return this.waiting.answer(asked, BRIEF).catch(() => undefined);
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
    const next = this.next();
    if (next === 'KYC form') await this.overlays.modal('PaymentGuaranteeFormPage', { task_key, businessTypeId });
    else if (this.isRefused || next === 'bank statement') await this.overlays.modal('FinancialProofPage');
    else return void this.nav.navigateForward(`/${routingURL.PgLandingPage}`);
    await this.getUserProfile();
  }
  dismiss(): void {
    void this.nav.navigateBack(`/${routingURL.HomePage}`);
    const sourcePage = 'PG Badge Steps List page';
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage, userAction: 'Tap on Close' });
  }
}
