import { Component, computed, ElementRef, inject, input, linkedSignal, type OnDestroy } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import { GATEWAY_LEAST, sumText, toCoins } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { orElse } from '@app/core/patience';
import { translate } from '@app/core/words';
import type { Loan } from '@app/records/credit';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { FieldComponent } from '@app/ui/field.component';
import { MoneyComponent } from '@app/ui/money.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { type Bound, brokenBound, inParts, owedOf } from './amount';
import { currencyOf, MADE } from './repayment-step';

const PAGE = 'Loan Repayment Paying Modal';

/** How much of a loan is paid back. Closes with "navTransaction" once something was. */
@Component({
  selector: 'app-loan-repayment-paying-modal-sheet',
  imports: [AmountFieldComponent, BaseModule, FaqComponent, FieldComponent, FormsModule, MoneyComponent, SheetComponent],
  template: `<app-sheet [title]="(isRepaid ? 'contract-repaid' : 'how-much-do-you-repay') | notTranslate" (closed)="leave()">
    <app-faq head (asked)="navigateFAQ()" />
    @if (isRepaid) {
      <p role="status">{{ 'nothing-more-is-owed' | notTranslate }}</p>
    } @else if (!known.value() && known.error()) {
      <app-awaited [of]="known" />
    } @else {
      <app-field [label]="'amount' | notTranslate" [hint]="hint" [error]="refusal()">
        <app-amount-field [currency]="currency" [disabled]="!known.value()" [(ngModel)]="loanRepaymentAmount" />
      </app-field>
      @if (showPayFullAmount()) {
        <button class="check" type="button" role="checkbox" [attr.aria-checked]="payFullAmount" (click)="payFullAmountCheck()">
          <span class="cb" [class.on]="payFullAmount"></span>
          <span>{{ 'all-that-is-due' | notTranslate }} <app-money [amount]="due" [currency]="currency" /></span>
        </button>
      }
    }
    <app-act>
      @if (isRepaid) {
        <button class="btn" type="button" (click)="leave()">{{ 'okay' | notTranslate }}</button>
      } @else {
        <button class="btn" type="button" [disabled]="proceedBtnDisabled" (click)="enableChoosePayment()">
          {{ 'next' | notTranslate }}
        </button>
      }
    </app-act>
  </app-sheet>`,
})
export class LoanRepaymentPayingModalSheetPage implements OnDestroy {
  private readonly loans = inject(LoansService);
  private readonly voriz = inject(VorizApiService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private focusing?: ReturnType<typeof setTimeout>;

  readonly loanDetail = input.required<Loan>();
  readonly known = new Loaded(() => this.load(), { once: true });
  private load() {
    const input = { loanId: this.loanDetail().loanId! };
    return forkJoin({
      loanSummaryDetail: this.loans.getLoanSummary({ input }).pipe(map(({ data: { data } }) => ({ ...data, dueAmount: owedOf(data) }))),
      loanRepaymentAccount: this.loans.getLoanRepaymentAccountList({ input }).pipe(map(({ data }) => data)),
      /** The most that one repayment may be. Without it the lender still refuses what is too much. */
      transactionMaxLimit: orElse(
        this.voriz.vorizZoltraService<{ limit: number }>({ type: 'tran-max-limit' }).pipe(map(({ value }) => value)),
        undefined,
      ),
    });
  }
  /** All that is due, as far as it can be paid at once, until something else was typed. */
  readonly loanRepaymentAmount = linkedSignal<unknown, number | null>({
    source: this.known.value,
    computation: (_, before) => before?.value ?? (Math.min(this.due, this.most ?? this.due) || null),
  });

  ngOnDestroy(): void {
    clearTimeout(this.focusing);
  }
  private focusInput(): void {
    clearTimeout(this.focusing);
    this.focusing = setTimeout(() => this.page.querySelector('input')?.focus(), 500);
  }

  get currency(): string {
    return currencyOf(this.loanDetail());
  }
  /** Interest may come to parts of a coin, which nobody can pay. */
  get due(): number {
    return toCoins(this.known.value()?.loanSummaryDetail.dueAmount ?? 0, this.currency);
  }
  /** Somebody may have paid all of it since the page below was opened. */
  get isRepaid(): boolean {
    return !!this.known.value() && !this.due;
  }
  /** It is in rupees. */
  private get most(): number | undefined {
    return this.currency === 'INR' ? this.known.value()?.transactionMaxLimit?.limit : undefined;
  }
  private get limitText(): string {
    return this.most ? translate('at-most-at-a-time', { amount: sumText({ amount: this.most, currency: this.currency }) }) : '';
  }
  get hint(): string {
    const amount = this.loanRepaymentAmount();
    const isSmall = this.currency === 'INR' && !!amount && amount < GATEWAY_LEAST;
    if (isSmall) return translate('below-amount-from-wallet', { amount: GATEWAY_LEAST });
    return this.most && this.due > this.most ? inParts(this.due, this.most, this.currency) : this.limitText;
  }
  private get bounds(): Bound[] {
    return [
      { most: this.most, word: 'limit' },
      { most: this.due, word: 'This is more than is due' },
      // A remainder below 1 must not stay for good.
      { least: Math.min(1, this.due), word: 'too-little' },
    ];
  }
  readonly refusal = computed(() => {
    const amount = this.loanRepaymentAmount();
    if (!amount) return '';
    const broken = brokenBound(amount, this.bounds, this.currency);
    return broken ? (broken.word === 'limit' ? this.limitText : translate(broken.word)) : '';
  });
  get proceedBtnDisabled(): boolean {
    return !this.known.value() || !this.loanRepaymentAmount() || !!this.refusal();
  }

  showPayFullAmount(): boolean {
    return this.due > 0 && (this.most === undefined || this.due < this.most);
  }
  get payFullAmount(): boolean {
    return !!this.due && this.loanRepaymentAmount() === this.due;
  }
  payFullAmountCheck(): void {
    this.loanRepaymentAmount.set(this.payFullAmount ? null : this.due);
  }

  async enableChoosePayment(): Promise<void> {
    if (this.proceedBtnDisabled) return;
    this._aws.triggerTraderEvent(TraderEventType.Loan_repayment_proceed, { buttonName: 'Tap on Proceed', sourcePage: PAGE });
    const inputs = {
      loanDetail: this.loanDetail(),
      loanRepaymentAccount: this.known.value()?.loanRepaymentAccount,
      loanSummaryDetail: this.known.value()?.loanSummaryDetail,
      payingAmount: this.loanRepaymentAmount()!.toFixed(2),
    };
    // Left by its own buttons only: they say whether something was paid, so that it isn't offered again here.
    const result = await this.overlays.modal<string>('LoanRepaymentProceedPayPage', inputs, 'sheet', { backdropDismiss: false });
    if (result === 'amountChange') {
      this.focusInput();
      // Less may be owed by now.
      this.known.renew();
    } else if (result === MADE) this.dismiss(MADE);
  }
  async navigateFAQ(): Promise<void> {
    await this.overlays.close();
    await this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Trade_Finance_faq' } });
  }
  leave(): void {
    this.dismiss(this.isRepaid ? MADE : undefined);
  }
  private dismiss(value?: string): void {
    void this.overlays.close(value);
  }
}
