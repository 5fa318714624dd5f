import { Component, computed, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, forkJoin, map, type Observable, of, switchMap, timeout } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { orElse } from '@app/core/pending-request';
import { isPrimaryUser, primaryUser } from '@app/core/session';
import { storage } from '@app/core/storage';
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
import { primaryUserRedirect, type CreditStep } from '../credit-line/next-credit-step';
import { progressSteps } from '../credit-line/credit-progress';
import { CreditProgressComponent } from '../credit-line/credit-progress.component';
import { isGranted, unsignedOf } from '../credit-line/signatures';

/** How long the page waits for optional texts, in milliseconds. */
const OPTIONAL_TIMEOUT = 3000;

/** The progress of a credit-line application until the agreement can be signed, with a button if something is missing or was rejected. */
@Component({
  selector: 'app-pg-processing-your-application',
  imports: [BaseModule, CreditProgressComponent, StatusComponent],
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
      @let it = application.value();
      @if (it?.offer.refusal) {
        <app-empty icon="help-circle-outline" [title]="it?.offer.refusal" />
      } @else if (it) {
        <section class="sec">
          @if (it.next === 'KYC form') {
            <app-status tone="bad">{{ 'kyc-was-refused' | notTranslate }}</app-status>
            <h1>{{ 'kyc-was-refused-text' | notTranslate }}</h1>
          } @else if (isRefused()) {
            <app-status tone="bad">{{ 'lender-said-no' | notTranslate }}</app-status>
            <h1>{{ 'you-can-apply-again' | notTranslate }}</h1>
          } @else if (it.next === 'bank statement') {
            <app-status tone="wait">{{
              (it.isStatementRefused ? 'statement-not-read' : 'statement-is-missing') | notTranslate
            }}</app-status>
            <h1>{{ 'statement-not-read-text' | notTranslate }}</h1>
          } @else if (!it.offer.status && !it.isKycPending) {
            <h1>{{ 'not-applied-yet' | notTranslate }}</h1>
          } @else if (isGranted(it.offer.status) && !it.isKycPending) {
            <app-status tone="good">{{ 'approved-by-lender' | notTranslate }}</app-status>
            <h1>{{ (isPrimary ? 'sign-once-statement-is-read' : 'colleague-signs-next') | notTranslate }}</h1>
          } @else {
            <app-status tone="info">{{ (it.isKycPending ? 'identity-is-checked' : 'lender-is-checking') | notTranslate }}</app-status>
            <h1>{{ (it.kyc ?? it.kyb)?.text || 'nothing-to-do' | notTranslate }}</h1>
          }
        </section>
        <section class="sec">
          <app-credit-progress [steps]="it.steps" />
          @if (it.signing?.text; as text) {
            <p class="hint">{{ text | notTranslate }}</p>
          }
        </section>
        @if (it.kyc?.kyc_verfication_steps; as steps) {
          <section class="sec">
            <h2>{{ it.kyc?.title | notTranslate }}</h2>
            <ul class="list">
              @for (step of steps; track $index) {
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
          @if (isRefused()) {
            <button type="button" (click)="whyRejected()">
              <b class="grow">{{ 'why-rejected' | notTranslate }}</b>
            </button>
          }
          <button type="button" (click)="navigateFAQ()">
            <ion-icon name="help-circle-outline" aria-hidden="true" /><b class="grow">{{ 'questions-and-answers' | notTranslate }}</b>
          </button>
        </div>
      } @else {
        <app-awaited [record]="application"><app-skeleton class="sec" [count]="5" /></app-awaited>
      }
    </ion-content>
    @if (button(); as button) {
      <app-act>
        <button class="btn" type="button" (click)="openNextStep()">{{ button | notTranslate }}</button>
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

  readonly isPrimary = isPrimaryUser();
  readonly isGranted = isGranted;
  readonly application = new LoadedRecord(() => this.read());
  readonly isRefused = computed(() => this.application.value()?.offer.status?.toUpperCase() === 'REJECTED');
  /** The label of the button for the next step, if there is one. */
  readonly button = computed(() => {
    const { next, offer, isStatementRefused, isKycPending } = this.application.value() ?? {};
    if (!offer || offer.refusal) return undefined;
    if (next === 'KYC form') return 'send-kyc-again';
    if (this.isRefused()) return 'apply-again';
    if (next === 'bank statement') return isStatementRefused ? 'send-another-statement' : 'add-statement';
    return offer.status || isKycPending ? undefined : 'apply-for-credit-line';
  });

  private read() {
    const isKycPending = storage.record('user_cred')?.user_kyc_status === 'Pending';
    return forkJoin({
      profile: this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? '').pipe(map(({ data }) => data)),
      // The business is reviewed after its user. The steps show without this data, too.
      kyb: isKycPending ? of([]) : orElse(this.web.getKybStatus({ reference: Number(primaryUser('_id')) }), []),
      statements: this.pg.fetchDocumentStatus({ userId: primaryUser('_id'), docType: 'BANK_STATEMENT' }),
      offer: this.offers.read(),
    }).pipe(
      switchMap(answer => {
        const { profile, statements, offer } = answer;
        const next = this.nextStep(answer);
        // The lender may already have sent the documents.
        const canSignEarly = next === 'processing' && !isGranted(offer.status) && !!unsignedOf(offer.line).length;
        // Users who can sign, or have signed, are redirected to the page for the signatures.
        if (offer.isActive || next === 'activate' || canSignEarly) {
          void this.nav.navigateForward(`/${routingURL.PgDocumentENachBenefitsPage}`, { replaceUrl: true });
          return EMPTY;
        }
        const [kyb] = [...(answer.kyb ?? [])].sort((a, b) => (b.createdAt ?? '').localeCompare(a.createdAt ?? ''));
        // While the user's check is pending, the steps must not show the business as verified, or they would contradict the header.
        const verifiedOn = isKycPending ? undefined : profile.kycVerifiedOn;
        const steps = progressSteps({ verifiedOn, status: offer.status, line: offer.line, since: kyb?.createdAt ?? undefined });
        const isStatementRefused = statements[0]?.status === 'REJECTED';
        const said = this.loadTexts(offer, isKycPending, kyb?.status ?? '');
        return said.pipe(map(texts => ({ ...texts, profile, offer, next, isKycPending, isStatementRefused, steps })));
      }),
    );
  }
  /** Only the primary user has a next step, and it depends on the bank statements. */
  private nextStep({
    profile,
    statements,
    offer,
  }: {
    profile: Profile;
    statements: BankStatement[];
    offer: CreditOffer;
  }): CreditStep | undefined {
    const { status } = offer;
    if (!this.isPrimary || !status) return undefined;
    return primaryUserRedirect({ status, statements, profile, user: storage.record('user_cred'), directors: [], hasReadInfo: false }).step;
  }
  /**
   * Loads the hosted texts about the identity check or the business review, and about the signatures once there is a loan to sign for. The
   * steps wait for these texts, so that they don't move while the user taps, but also show without them.
   */
  private loadTexts({ line, status }: CreditOffer, isKycPending: boolean, kyb = '') {
    const ask = (type: string, state: string | false | undefined): Observable<StatusContent | undefined> => {
      if (!state) return of(undefined);
      const text = this.voriz.getStatusContent(type, state).pipe(
        timeout(OPTIONAL_TIMEOUT),
        map(({ value }) => value),
      );
      return orElse(text, undefined);
    };
    return forkJoin({
      kyc: ask('KYC_Verification', isKycPending && 'Pending'),
      kyb: ask('KYB_Document_Collection', !isKycPending && ['PENDING', 'IN_PROGRESS'].includes(kyb) && kyb),
      signing: ask('Esign_Enach', line?.loans?.length ? status?.toUpperCase() : undefined),
    });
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
  async openNextStep(): Promise<void> {
    const { profile, next } = this.application.value() ?? {};
    const { legal_type_key: task_key, _id: businessTypeId } = profile?.legalTypeId ?? {};
    if (next === 'KYC form') await this.overlays.modal('PaymentGuaranteeFormPage', { task_key, businessTypeId });
    else if (this.isRefused() || next === 'bank statement') await this.overlays.modal('FinancialProofPage');
    else return void this.nav.navigateForward(`/${routingURL.PgLandingPage}`);
    this.application.reload();
  }
  dismiss(): void {
    void this.nav.navigateBack(`/${routingURL.HomePage}`);
    const sourcePage = 'PG Badge Steps List page';
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage, userAction: 'Tap on Close' });
  }
}
