import { Component, computed, ElementRef, inject, input, linkedSignal, type OnDestroy, untracked } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { forkJoin, map } from 'rxjs';
import { AmountDraft } from '@app/core/draft';
import { LoadedRecord } from '@app/core/loaded-record';
import { GATEWAY_MINIMUM, sumText, roundAmount } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { orElse } from '@app/core/pending-request';
import { translate } from '@app/core/words';
import type { Loan } from '@app/records/credit';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoansService } from '@app/services/loans.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { FieldComponent } from '@app/ui/field.component';
import { MoneyComponent } from '@app/ui/money.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { type Bound, brokenBound, partsText, owedOf } from './amount';
import { currencyOf, REPAID } from './repayment-step';

const PAGE = 'Loan Repayment Paying Modal';

/** Asks how much of a loan to repay. Closes with `REPAID` after a repayment. */
@Component({
  selector: 'app-loan-repayment-paying-modal-sheet',
  imports: [AmountFieldComponent, BaseModule, FaqComponent, FieldComponent, FormsModule, MoneyComponent, SheetComponent],
  template: `<app-sheet [title]="(isRepaid ? 'contract-repaid' : 'how-much-do-you-repay') | notTranslate" (closed)="leave()">
    <app-faq head (opened)="navigateFAQ()" />
    @if (isRepaid) {
      <p role="status">{{ 'nothing-more-is-owed' | notTranslate }}</p>
    } @else if (!repaymentData.value() && repaymentData.error()) {
      <app-awaited [record]="repaymentData" />
    } @else {
      <app-field [label]="'amount' | notTranslate" [hint]="hint" [error]="validationError()">
        <app-amount-field
          [currency]="currency"
          [disabled]="!repaymentData.value()"
          [(ngModel)]="loanRepaymentAmount"
          (ngModelChange)="draft.save({ amount: $event, due })"
        />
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
  private readonly _aws = inject(AwsEventService);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private focusing?: ReturnType<typeof setTimeout>;

  readonly loanDetail = input.required<Loan>();
  readonly repaymentData = new LoadedRecord(() => this.load(), { once: true });
  private load() {
    const input = { loanId: this.loanDetail().loanId! };
    return forkJoin({
      loanSummaryDetail: this.loans.getLoanSummary({ input }).pipe(map(({ data: { data } }) => ({ ...data, dueAmount: owedOf(data) }))),
      loanRepaymentAccount: this.loans.getLoanRepaymentAccountList({ input }).pipe(map(({ data }) => data)),
      /** The highest amount of one repayment. If it doesn't load, the lender still refuses amounts that are too high. */
      transactionMaxLimit: orElse(
        this.voriz.vorizZoltraService<{ limit: number }>({ type: 'tran-max-limit' }).pipe(map(({ value }) => value)),
        undefined,
      ),
    });
  }
  get draft(): AmountDraft {
    return new AmountDraft('LoanRepaymentPayingModalSheetPage', String(this.loanDetail().loanId));
  }
  /** Starts with the full amount due, or the highest possible payment, and keeps what the user types. */
  readonly loanRepaymentAmount = linkedSignal<unknown, number | null>({
    source: this.repaymentData.value,
    computation: (_, before) =>
      before?.value ?? untracked(() => this.draft.amountOf(this.due)) ?? (Math.min(this.due, this.maxAmount ?? this.due) || null),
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
  /** Rounded to the currency's smallest unit, because interest may have fractions. */
  get due(): number {
    return roundAmount(this.repaymentData.value()?.loanSummaryDetail.dueAmount ?? 0, this.currency);
  }
  /** A colleague may have repaid the loan since the page below was opened. */
  get isRepaid(): boolean {
    return !!this.repaymentData.value() && !this.due;
  }
  /** The limit is in rupees, so it applies only to loans in rupees. */
  private get maxAmount(): number | undefined {
    return this.currency === 'INR' ? this.repaymentData.value()?.transactionMaxLimit?.limit : undefined;
  }
  private get limitText(): string {
    return this.maxAmount ? translate('at-most-at-a-time', { amount: sumText({ amount: this.maxAmount, currency: this.currency }) }) : '';
  }
  get hint(): string {
    const amount = this.loanRepaymentAmount();
    const isSmall = this.currency === 'INR' && !!amount && amount < GATEWAY_MINIMUM;
    if (isSmall) return translate('below-amount-from-wallet', { amount: GATEWAY_MINIMUM });
    return this.maxAmount && this.due > this.maxAmount ? partsText(this.due, this.maxAmount, this.currency) : this.limitText;
  }
  private get bounds(): Bound[] {
    return [
      { most: this.maxAmount, word: 'limit' },
      { most: this.due, word: 'This is more than is due' },
      // The minimum is 1, unless less is due: a smaller remainder must be payable, too.
      { least: Math.min(1, this.due), word: 'too-little' },
    ];
  }
  readonly validationError = computed(() => {
    const amount = this.loanRepaymentAmount();
    if (!amount) return '';
    const broken = brokenBound(amount, this.bounds, this.currency);
    if (!broken) return '';
    return broken.word === 'limit' ? this.limitText : translate(broken.word);
  });
  get proceedBtnDisabled(): boolean {
    return !this.repaymentData.value() || !this.loanRepaymentAmount() || !!this.validationError();
  }

  showPayFullAmount(): boolean {
    return this.due > 0 && (this.maxAmount === undefined || this.due < this.maxAmount);
  }
  get payFullAmount(): boolean {
    return !!this.due && this.loanRepaymentAmount() === this.due;
  }
  payFullAmountCheck(): void {
    this.loanRepaymentAmount.set(this.payFullAmount ? null : this.due);
    this.draft.remove();
  }

  /** Opens the next step, which asks how to pay. */
  async enableChoosePayment(): Promise<void> {
    if (this.proceedBtnDisabled) return;
    this._aws.triggerTraderEvent(TraderEventType.Loan_repayment_proceed, { buttonName: 'Tap on Proceed', sourcePage: PAGE });
    const inputs = {
      loanDetail: this.loanDetail(),
      loanRepaymentAccount: this.repaymentData.value()?.loanRepaymentAccount,
      loanSummaryDetail: this.repaymentData.value()?.loanSummaryDetail,
      payingAmount: this.loanRepaymentAmount()!.toFixed(2),
    };
    // A tap beside the sheet doesn't close it. Its own buttons return whether a payment was made, so that the user doesn't pay again here.
    const result = await this.overlays.modal<string>('LoanRepaymentProceedPayPage', inputs, 'sheet', { backdropDismiss: false });
    if (result === 'amountChange') {
      this.focusInput();
      // The amount due may have changed.
      this.repaymentData.reload();
    } else if (result === REPAID) {
      this.draft.remove();
      this.dismiss(REPAID);
    }
  }
  /** Opens above this sheet, which keeps the typed amount. */
  navigateFAQ(): void {
    void this.overlays.modal('UpgradeSilverFaqPage', { faq_type: 'Trade_Finance_faq' });
  }
  leave(): void {
    this.dismiss(this.isRepaid ? REPAID : undefined);
  }
  private dismiss(value?: string): void {
    void this.overlays.close(value);
  }
}
