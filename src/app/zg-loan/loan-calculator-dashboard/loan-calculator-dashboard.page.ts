import { Component, computed, inject, linkedSignal, type OnDestroy, type OnInit } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, forkJoin, from } from 'rxjs';
import { fullDay } from '@app/core/dates';
import { Draft } from '@app/core/draft';
import { LoadedRecord } from '@app/core/loaded-record';
import { amountText, sumText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { canSignForLender, primaryUser } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { BillComponent, type BillLine } from '@app/ui/bill.component';
import { FieldComponent } from '@app/ui/field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SliderComponent } from '@app/ui/slider.component';
import { type Bounds, boundsOf, costOfLoan, initialAmount, isWithin, lateFeeText, nextLoan, normalizeTerms } from '../loans/loan-cost';
import { LoanRequest, requestBody } from '../loans/loan-request';
import { storeProgrammeId, mainProgramme } from '../loans/programmes';

const PAGE = 'Loan Calculator dashboard Page';

/** The form for a loan: the amount, the duration, and what they cost. */
@Component({
  selector: 'app-loan-calculator-dashboard',
  imports: [AmountFieldComponent, BaseModule, BillComponent, FieldComponent, FormsModule, OutcomeComponent, SliderComponent],
  templateUrl: './loan-calculator-dashboard.page.html',
  styles: `
    app-field {
      margin-bottom: 0;
    }
    .long {
      margin-top: 20px;
    }
    .due {
      text-align: end;
    }
  `,
})
export class LoanCalculatorDashboardPage implements OnInit, OnDestroy {
  private readonly loans = inject(LoansService);
  private readonly web = inject(WebService);
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  readonly request = new LoanRequest();

  private readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  private readonly systemUserId = primaryUser('_id');
  private readonly draft = new Draft<{ amount: number | null; days: number }>('LoanCalculatorDashboardPage', this.id);
  private readonly savedInput = this.draft.read();
  readonly fallbackPage = routingURL.ZgLoanDashboardPage;
  readonly translate = translate;
  readonly lateFeeText = lateFeeText;
  readonly offer = new LoadedRecord(() => from(this.load()), { once: true });
  /** Why the user can't request a loan here. */
  readonly refusal = computed(() => this.offer.value()?.refusal);
  readonly selectedLoanProgram = computed(() => this.offer.value()?.product);
  readonly loanCalculatorDetail = computed(() => this.offer.value()?.terms);
  readonly limits = computed((): Bounds => this.offer.value()?.limits ?? { least: 0, most: 0 });
  readonly currency = computed(() => this.offer.value()?.currency ?? '');
  readonly valueAmount = linkedSignal<number | null>(() => {
    const terms = this.loanCalculatorDetail();
    if (isWithin(this.savedInput?.amount, this.limits())) return this.savedInput!.amount;
    return terms ? initialAmount(terms, this.limits(), this.currency()) : null;
  });
  readonly valueDays = linkedSignal(() => {
    const { minDurationInDays: shortest = 0, maxDurationInDays: longest = 0, additionalData } = this.loanCalculatorDetail() ?? {};
    return Math.min(longest, Math.max(shortest, this.savedInput?.days ?? additionalData?.defaultRequesteDaysForSlider ?? shortest));
  });
  readonly amountError = computed(() => !isWithin(this.valueAmount(), this.limits()));
  readonly cost = computed(() =>
    costOfLoan(this.loanCalculatorDetail()!, { amount: this.valueAmount() ?? 0, days: this.valueDays(), currency: this.currency() }),
  );
  readonly bill = computed((): BillLine[] => {
    const { amount, rate, interest, charges, repay } = this.cost();
    return [
      { label: translate('you-get'), amount },
      { label: translate('interest-rate', { rate }), amount: interest },
      ...charges.map(({ name, amount }) => ({ label: translate(name ?? 'charge'), amount })),
      { label: translate('you-pay-back'), amount: repay },
    ];
  });

  ngOnInit(): void {
    void this.request.checkEarlierRequest(async () => this.draft.remove());
  }
  ngOnDestroy(): void {
    this.request.leave();
  }

  /** The lender has refused because there is no bank account to pay into. Only the text of the refusal says so. */
  get lacksAccount(): boolean {
    return this.request.sending.failure() === translate('Add your bank account first: the lender pays your loan into it');
  }
  addBankAccount(): void {
    void this.overlays.modal('InternationalAddBankAccountPage');
  }
  toLoans(): void {
    void this.nav.navigateBack(`/${this.fallbackPage}`);
  }

  private async load() {
    if (!canSignForLender()) return { refusal: 'only-primary-user-borrows' };
    const { money, count, families } = await firstValueFrom(
      forkJoin({
        money: this.web.getFinancialMetaDataRes(),
        count: this.loans.getLoanStatusAndCount(),
        families: this.loans.getLoanProductList(),
      }),
    );
    storeProgrammeId(families);
    const main = mainProgramme(families);
    const product = main?.products.find(({ id }) => String(id) === this.id);
    if (!product) return { refusal: 'loan-not-offered' };
    const asked = { realmIdentifier: storage.text('realmIdentifier'), systemUserId: this.systemUserId, id: product.id };
    const terms = normalizeTerms(await firstValueFrom(this.loans.getLoanProductId(asked)));
    const limits = boundsOf(terms, nextLoan(money.data[0], count.loanCount).most);
    if (limits.most < limits.least) return { refusal: 'nothing-to-borrow' };
    return { product, terms, limits, currency: product.currencyDetails?.currency_code ?? main?.currency ?? '' };
  }

  minValidateAmount(amount: number | null): void {
    this.valueAmount.set(amount);
    this.saveDraft();
  }
  changeDays(days: number): void {
    this.valueDays.set(days);
    this.saveDraft();
  }
  private saveDraft(): void {
    this.draft.save({ amount: this.valueAmount(), days: this.valueDays() });
  }
  get dueOn(): string {
    return fullDay(this.cost().due);
  }
  sumText(amount: number | null | undefined): string {
    return sumText({ amount: amount ?? 0, currency: this.currency() });
  }
  shortAmount(amount: number): string {
    return amountText(amount, this.currency(), { short: true });
  }

  /** Sends the request. */
  async navigateLoanDetail(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_user_actions, {
      buttonName: 'Review Loan',
      sourcePage: 'Loan Dashboard Page',
    });
    if (this.amountError()) return;
    const wanted = {
      terms: this.loanCalculatorDetail()!,
      cost: this.cost(),
      days: this.valueDays(),
      productId: this.selectedLoanProgram()!.id,
    };
    await this.request.submit(requestBody(wanted, this.systemUserId), PAGE, async () => this.draft.remove());
  }
}
