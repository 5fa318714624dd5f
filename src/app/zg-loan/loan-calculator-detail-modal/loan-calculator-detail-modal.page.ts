import { Component, inject, input, type OnDestroy, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { fullDate, fullDay } from '@app/core/dates';
import { amountText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { AppLife, BACK_PRIORITY } from '@app/device/app-life';
import type { LoanTerms } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { BillComponent, type BillLine } from '@app/ui/bill.component';
import { type Fact, FactsComponent } from '@app/ui/facts.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { costOfLoan, lateFeeText, totalOf } from '../loans/loan-cost';
import { LoanRequest, requestBody } from '../loans/loan-request';

/** A loan with the costs from the calculator. Amounts may be strings. */
interface LoanReview {
  loanAmt: number | string;
  interAmt: number | string;
  tenureDays: number;
  totalAmount: number;
  loanProductId: number | string;
  loanCalculatorDatas: Pick<LoanTerms, 'loanPurposeId' | 'loanPurposeName' | 'interestAmount' | 'additionalCharges' | 'additionalData'>;
  currency?: string;
}

/** Shows all figures of a loan once more before the user requests it. Not in use: the calculator sends the request itself. */
@Component({
  selector: 'app-loan-calculator-detail-modal',
  imports: [BaseModule, BillComponent, FactsComponent, OutcomeComponent],
  styles: '.due { text-align: end; }',
  template: `
    <app-head [title]="'check-your-request' | notTranslate" leave="cross" [back]="() => dismiss()" />
    <ion-content>
      @if (data()) {
        <section class="sec">
          <app-bill [lines]="bill()" [currency]="currency" />
          <p class="dim small due">{{ translate('by-date-if-paid-out-today', { date: dueOn() }) }}</p>
        </section>
        <section class="sec"><app-facts [facts]="facts()" /></section>
      }
    </ion-content>
    <app-act>
      <p>{{ 'lender-answers-in-chat' | notTranslate }}</p>
      <app-outcome [sending]="request.sending" />
      <button class="btn" type="button" [appBusy]="request.sending.isBusy()" (click)="submitReq()">
        {{ translate('ask-for-amount', { amount: currency + ' ' + text(data()?.loanAmt) }) }}
      </button>
    </app-act>
  `,
})
export class LoanCalculatorDetailModalPage implements OnInit, OnDestroy {
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  readonly request = new LoanRequest();
  /** Disables the phone's back button while the review is open. */
  private readonly releaseBackButton = inject(AppLife).onBack(BACK_PRIORITY.overlay, () => undefined);

  readonly data = input<LoanReview>();
  readonly requestedDate = new Date();
  readonly translate = translate;
  readonly bill = signal<BillLine[]>([]);
  readonly facts = signal<Fact[]>([]);
  readonly dueOn = signal('');

  get currency(): string {
    return this.data()?.currency ?? storage.record('defaultCurrency')?.currency_code ?? '';
  }
  ngOnInit(): void {
    const data = this.data();
    // The page was opened by its URL, so there is no loan to show.
    if (!data) return void this.nav.navigateRoot(`/${routingURL.ZgLoanDashboardPage}`, { replaceUrl: true });
    this.bill.set([
      { label: translate('you-get'), amount: Number(data.loanAmt) },
      { label: translate('interest-rate', { rate: this.rate }), amount: Number(data.interAmt) },
      ...(data.loanCalculatorDatas.additionalCharges ?? []).map(({ name, amount }) => ({ label: translate(name ?? 'charge'), amount })),
      { label: translate('you-pay-back'), amount: this.getRepayAmount() },
    ]);
    const { due } = costOfLoan(data.loanCalculatorDatas, { amount: Number(data.loanAmt), days: data.tenureDays, currency: this.currency });
    this.dueOn.set(fullDay(due));
    this.facts.set([
      { label: translate('asked-for-on'), value: fullDate(this.requestedDate) },
      { label: translate('runs-for'), value: translate('count-days', { count: data.tenureDays }) },
      { label: translate('if-you-pay-late'), value: lateFeeText(data.loanCalculatorDatas) },
    ]);
  }
  ngOnDestroy(): void {
    this.releaseBackButton();
    this.request.leave();
  }

  private get rate(): number {
    return Math.trunc(Number(this.data()?.loanCalculatorDatas.interestAmount));
  }
  getRepayAmount(): number {
    const { loanAmt, interAmt, loanCalculatorDatas } = this.data()!;
    const charges = (loanCalculatorDatas.additionalCharges ?? []).map(charge => charge.amount);
    return totalOf([loanAmt, interAmt, ...charges], this.currency);
  }
  text(amount: number | string | undefined): string {
    return amountText(amount, this.currency);
  }

  async submitReq(): Promise<void> {
    const data = this.data();
    if (!data) return;
    const { loanAmt, interAmt, tenureDays, totalAmount, loanProductId, loanCalculatorDatas: terms } = data;
    const cost = { amount: Number(loanAmt), interest: Number(interAmt), rate: this.rate };
    const body = requestBody({ terms, cost, days: tenureDays, productId: loanProductId }, storage.text('systemUserId'));
    const asked = { ...body, loanData: { ...body.loanData, totalDisbursal: totalAmount } };
    await this.request.submit(asked, 'Loan Calculator Detail Page', () => this.overlays.close());
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
