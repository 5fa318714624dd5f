import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { catchError, forkJoin, map, type Observable, of, tap } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { orElse } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { primaryUser } from '@app/core/session';
import { storage } from '@app/core/storage';
import { PageExit } from '@app/core/page-exit';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { CreditLineLoan, GuaranteeApplication, GuaranteeProduct, GuaranteeProducts } from '@app/records/credit';
import type { Guide } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { GuideComponent } from '@app/ui/guide.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import type { PhoneValue } from '@app/ui/phone-numbers';
import { QuestionsComponent } from '@app/ui/questions.component';
const PAGE = 'Pg Limit Page';
/** The loan statuses that count as an earlier application for the same product. */
const COUNTED_STATUSES = [
  'SUBMITTED_AND_PENDING_APPROVAL',
  'DOCUMENT_COLLECTED_AND_PENDING_VERIFICATION',
  'DOCUMENT_VERIFIED_AND_PENDING_APPROVAL',
  'APPROVED',
];

/** The application for a credit line: the product, and the phone number that the lender may call. */
@Component({
  selector: 'app-pg-limit',
  imports: [
    BaseModule,
    FieldComponent,
    FORM_DIRECTIVES,
    GuideComponent,
    MoneyComponent,
    OutcomeComponent,
    PhoneFieldComponent,
    QuestionsComponent,
  ],
  templateUrl: './pg-limit.page.html',
  styles: ':is(.list, .only) { margin: 16px 0; }',
})
export class PgLimitPage {
  private readonly pg = inject(PgService);
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);
  private readonly _aws = inject(AwsEventService);

  private readonly organization = storage.record('organization');
  private readonly userCred = storage.record('user_cred');
  readonly country_flag = this.organization?.organization_country?.country_code;
  readonly preferred = ['IN', 'US', 'GB'];
  readonly checkLimit_form = new FormGroup({
    contact_number: new FormControl<PhoneValue | string | null>(
      this.userCred?.user_phone_number?.phone_number ?? null,
      Validators.required,
    ),
  });
  readonly sending = new Sending();
  readonly exit = new PageExit();
  readonly productData = new LoadedRecord<NonNullable<GuaranteeProducts['data']>>(
    () =>
      this.pg.fetchPgProductList().pipe(
        map(({ success, data }) => (success ? data : undefined)),
        tap(data => data?.pgEnabledLoanProducts?.length === 1 && this.changeSelection(data.pgEnabledLoanProducts[0])),
      ),
    { once: true },
  );
  readonly selectedLoanProduct = signal<GuaranteeProduct | undefined>(undefined);
  /** Hosted texts. The page works without them. */
  private readonly hosted = new LoadedRecord(
    () =>
      forkJoin({
        types: orElse(this.voriz.vorizZoltraService<Guide>({ type: 'Payment_Guarantee_loan_type_page' }), undefined),
        faq: orElse(this.voriz.faqsList('Payments_faqs'), undefined),
        help: orElse(this.voriz.vorizZoltraService<{ phone_no: string }>({ type: 'zoltra_pay_help' }), undefined),
      }),
    { once: true },
  );
  readonly paymentGuaranteeLimit = computed(() => this.hosted.value()?.types?.value);
  readonly faq_List = computed(() => this.hosted.value()?.faq?.value ?? []);
  readonly defaultNumber = computed(() => this.hosted.value()?.help?.value?.phone_no ?? '');

  changeSelection(product: GuaranteeProduct): void {
    this.selectedLoanProduct.set(product);
    this._aws.triggerTraderEvent(TraderEventType.PG_actions, {
      sourcePage: PAGE,
      userAction: 'Tap On Select PG Program Type Check Box',
    });
  }

  async requestForPG(): Promise<void> {
    if (this.sending.isBusy()) return;
    this._aws.triggerTraderEvent(TraderEventType.PG_Submit_CTA, { sourcePage: PAGE });
    const { checkLimit_form: form } = this;
    const product = this.selectedLoanProduct();
    form.markAllAsTouched();
    if (!product) return this.sending.showFailure(translate('kindly select checkbox'));
    if (form.invalid) return this.sending.showFailure(translate('kindly enter valid phone number'));
    await this.sending.send(async () => {
      const sent = this.pg.applyForPg({ input: this.inputFor(product) }).pipe(map(answer => answer.data ?? {}));
      const answer = await this.sending.waiting.send(sent);
      if (answer) await this.finishApplication(answer);
    });
  }
  private loansOf(product: GuaranteeProduct): CreditLineLoan[] {
    return (this.productData.value()?.loans ?? []).filter(
      ({ loanProductId, status }) => String(loanProductId) === String(product.id) && COUNTED_STATUSES.includes(status ?? ''),
    );
  }
  private inputFor(product: GuaranteeProduct): GuaranteeApplication {
    const phone = this.checkLimit_form.value.contact_number as PhoneValue;
    const userId = primaryUser('_id');
    const loans = this.loansOf(product);
    return {
      userId,
      name: this.organization?.organization_name ?? '',
      contactNumber: phone.number,
      ext: phone.dialCode,
      country: phone.countryCode,
      wallet: false,
      loanProduct: {
        loanProductId: product.id,
        name: product.name,
        loanType: product.loanType,
        expectedDisbursementDate: inTwoDays(),
        maxPrincipal: product.maxPrincipal,
      },
      isLoanPresent: loans.length > 0,
      isApprovedLoan: loans.some(({ status }) => status === 'APPROVED'),
      userRealmId: userId,
      tf: true,
      providerName: 'vemo',
      ...(loans.length && { loanId: loans[0].id }),
    };
  }
  /** Starts the next steps on the server. If they fail, the application itself is still valid. */
  private async finishApplication(answer: {
    'pg-program-approve-data'?: { data: { 'update-loan-additional-info'?: { data: { loanId: number }[] } } };
  }) {
    const loanId = answer['pg-program-approve-data']?.data?.['update-loan-additional-info']?.data?.[0]?.loanId;
    const quietly = <T>(request: Observable<T>) => request.pipe(catchError(() => of(undefined)));
    await this.sending.waiting
      .send(
        forkJoin([
          loanId ? quietly(this.pg.loanEligibilityTicketCreation({ input: { loanId } })) : of(undefined),
          quietly(this.pg.makeUserPrimary(this.organization?._id ?? '', this.userCred?._id ?? '')),
        ]),
      )
      .catch(() => undefined);
    // The applicant is now the business's primary user, so the stored records have to be reloaded.
    this.util.getUserData();
    await this.exit.done();
    void this.overlays.modal('PgDocumentSubmittedSucessfullyPage');
  }

  call(): void {
    this.outside.call(this.defaultNumber());
  }
  dismiss(): void {
    void this.exit.leave();
    this._aws.triggerTraderEvent(TraderEventType.PG_actions, { sourcePage: PAGE, userAction: 'Tap On Back' });
  }
}

/** "22 Dec 2026", the format that the lender's service expects. */
function inTwoDays(): string {
  const date = new Date(Date.now() + 2 * 864e5);
  const month = date.toLocaleString('en-US', { month: 'short' });
  return `${String(date.getDate()).padStart(2, '0')} ${month} ${date.getFullYear()}`;
}
