import { Component, inject, type OnDestroy, type OnInit, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin } from 'rxjs';
import { fullDay } from '@app/core/dates';
import { Draft } from '@app/core/draft';
import { amountText, sumText } from '@app/core/money';
import { isPrimaryUser, primaryUser } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { FinancialProductEntry, LoanProduct, LoanTerms } from '@app/records/credit';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { BillComponent, type BillLine } from '@app/ui/bill.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORMS } from '@app/ui/forms';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SliderComponent } from '@app/ui/slider.component';
import { type Bounds, boundsOf, costOfLoan, firstAmount, isWithin, lateText, type LoanCost, nextLoan, termsOf } from '../loans/loan-cost';
import { LoanRequest, requestBody } from '../loans/loan-request';
import { keepProgramme, mainProgramme } from '../loans/programmes';

const PAGE = 'Loan Calculator dashboard Page';

/** How much, for how long, and what that costs: a business asks for a loan. */
@Component({
  selector: 'app-loan-calculator-dashboard',
  imports: [AmountFieldComponent, BaseModule, BillComponent, FieldComponent, FORMS, OutcomeComponent, SliderComponent],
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
  readonly request = new LoanRequest();
  private readonly waiting = this.request.sending.waiting;

  private readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  private readonly systemUserId = primaryUser('_id');
  private readonly draft = new Draft<{ amount: number | null; days: number }>('LoanCalculatorDashboardPage', this.id);
  readonly home = routingURL.ZgLoanDashboardPage;
  readonly say = translate;
  readonly lateText = lateText;
  readonly valueAmount = new FormControl<number | null>(null);
  readonly valueDays = signal(0);
  readonly selectedLoanProgram = signal<LoanProduct | undefined>(undefined);
  readonly loanCalculatorDetail = signal<LoanTerms | undefined>(undefined);
  readonly limits = signal<Bounds>({ least: 0, most: 0 });
  readonly currency = signal('');
  readonly cost = signal<LoanCost | undefined>(undefined);
  readonly bill = signal<BillLine[]>([]);
  readonly amountError = signal(false);
  /** Why nothing can be asked for here. */
  readonly hindrance = signal('');
  readonly error = signal<unknown>(undefined);

  ngOnInit(): void {
    void this.load();
    void this.request.tellArrived();
    this.valueAmount.valueChanges.subscribe(() => this.minValidateAmount());
  }
  ngOnDestroy(): void {
    this.request.leave();
  }

  toLoans(): void {
    void this.nav.navigateBack(`/${this.home}`);
  }

  async load(): Promise<void> {
    this.error.set(undefined);
    if (!isPrimaryUser()) return void this.hindrance.set('only-primary-user-borrows');
    try {
      const known = await this.waiting.answer(
        forkJoin({
          money: this.web.getFinancialMetaDataRes(),
          count: this.loans.getLoanStatusAndCount(),
          families: this.loans.getLoanProductList(),
        }),
      );
      if (!known) return;
      keepProgramme(known.families);
      const main = mainProgramme(known.families);
      const product = main?.products.find(({ id }) => String(id) === this.id);
      if (!product) return void this.hindrance.set('loan-not-offered');
      const realmIdentifier = storage.text('realmIdentifier');
      const terms = await this.waiting.answer(
        this.loans.getLoanProductId({ realmIdentifier, systemUserId: this.systemUserId, id: product.id }),
      );
      if (!terms) return;
      this.currency.set(product.currencyDetails?.currency_code ?? main?.currency ?? '');
      this.selectedLoanProgram.set(product);
      this.begin(termsOf(terms), known.money.data[0], known.count.loanCount);
    } catch (error) {
      this.error.set(error);
    }
  }
  private begin(terms: LoanTerms, money: FinancialProductEntry | undefined, taken: number): void {
    const limits = boundsOf(terms, nextLoan(money, taken).most);
    this.limits.set(limits);
    if (limits.most < limits.least) return void this.hindrance.set('nothing-to-borrow');
    this.loanCalculatorDetail.set(terms);
    const { minDurationInDays: shortest, maxDurationInDays: longest, additionalData } = terms;
    const typed = this.draft.read();
    this.valueDays.set(Math.min(longest, Math.max(shortest, typed?.days ?? additionalData?.defaultRequesteDaysForSlider ?? shortest)));
    const amount = typed && isWithin(typed.amount, limits) ? typed.amount : firstAmount(terms, limits, this.currency());
    this.valueAmount.setValue(amount, { emitEvent: false });
    this.count();
  }

  minValidateAmount(): void {
    this.amountError.set(!isWithin(this.valueAmount.value, this.limits()));
    this.changed();
  }
  changeDays(days: number): void {
    this.valueDays.set(days);
    this.changed();
  }
  private changed(): void {
    this.draft.keep({ amount: this.valueAmount.value, days: this.valueDays() });
    this.count();
  }
  private count(): void {
    const cost = costOfLoan(this.loanCalculatorDetail()!, {
      amount: this.valueAmount.value ?? 0,
      days: this.valueDays(),
      currency: this.currency(),
    });
    this.cost.set(cost);
    this.bill.set([
      { label: translate('you-get'), amount: cost.amount },
      { label: translate('interest-rate', { rate: cost.rate }), amount: cost.interest },
      ...cost.charges.map(({ name, amount }) => ({ label: translate(name ?? 'charge'), amount })),
      { label: translate('you-pay-back'), amount: cost.repay },
    ]);
  }
  get dueOn(): string {
    return fullDay(this.cost()?.due);
  }
  sum(amount: number | null | undefined): string {
    return sumText({ amount: amount ?? 0, currency: this.currency() });
  }
  round(amount: number): string {
    return amountText(amount, this.currency(), { short: true });
  }

  async navigateLoanDetail(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_user_actions, {
      buttonName: 'Review Loan',
      sourcePage: 'Loan Dashboard Page',
    });
    this.amountError.set(!isWithin(this.valueAmount.value, this.limits()));
    if (this.amountError()) return;
    const wanted = {
      terms: this.loanCalculatorDetail()!,
      cost: this.cost()!,
      days: this.valueDays(),
      productId: this.selectedLoanProgram()!.id,
    };
    await this.request.submit(requestBody(wanted, this.systemUserId), PAGE, async () => this.draft.drop());
  }
}
