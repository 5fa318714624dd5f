import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable, of, switchMap } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { orElse } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { isRefused, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { ChildLoan, DrawdownRepayment } from '@app/records/credit';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { whenMoneyMoves } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { BillComponent } from '@app/ui/bill.component';
import { FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { StatusComponent } from '@app/ui/status.component';
import { CURRENCY } from '../consent';
import { drawdownOf, isBeingBooked, STATUS_TONE } from '../drawdowns';
import { getLoanChildProduct } from '../prepayment-lines';
import { factsOf, isPaidOutToday, owedOf } from './drawdown-facts';

/** One drawdown: its costs, the repayments so far, and the button to repay it. */
@Component({
  selector: 'app-repay-loan-detail',
  imports: [BaseModule, BillComponent, FactsComponent, MoneyComponent, OutcomeComponent, StatusComponent],
  templateUrl: './repay-loan-detail.page.html',
  // A long payment reference may leave no room for the amount on its line.
  styles: `
    .payments li {
      flex-wrap: wrap;
      gap: 0 12px;
    }
    .payments b {
      margin-inline-start: auto;
    }
  `,
})
export class RepayLoanDetailPage {
  private readonly loans = inject(LoansService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  readonly checking = new Sending();

  readonly fallbackPage = routingURL.LoanRepaymentListPage;
  readonly currency = CURRENCY;
  readonly say = translate;
  readonly tones = STATUS_TONE;
  readonly loanId = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  private readonly details = () => this.loans.getLoanRepaymentDetails({ input: { loanId: this.loanId, calculateRepaymentDetails: true } });
  readonly getRepaymentLoanDetails = () =>
    this.details().pipe(
      // Lenders may book a repayment only when they are asked about the next one.
      switchMap(answer =>
        isBeingBooked(answer.data ?? {}) ? orElse(this.reconcile(answer.data).pipe(switchMap(this.details)), answer) : of(answer),
      ),
      switchMap(({ data }) =>
        (data?.loan ? of(data.loan) : this.findLoan()).pipe(
          switchMap(loan => {
            if (!loan) return of(undefined);
            const collateral = data?.collateral?.[0];
            return this.prepaymentLines(loan).pipe(map(lineIds => ({ ...data, drawdown: drawdownOf(loan, collateral, lineIds) })));
          }),
        ),
      ),
    );
  /** The details may have only the amounts. The loan itself is then in the list of all drawdowns. */
  private findLoan(): Observable<ChildLoan | undefined> {
    const contactNumber = storage.record('user_cred')?.user_phone_number?.phone_number;
    return this.loans
      .getRepayLoansList({ contactNumber })
      .pipe(map(({ data }) => data?.childLoans?.find(({ id }) => String(id) === this.loanId)));
  }
  readonly rePaymentLoanDetails = new LoadedRecord(this.getRepaymentLoanDetails);
  readonly repaymentObject = computed(() => {
    const details = this.rePaymentLoanDetails.value();
    return details && { ...details.drawdown, ...factsOf(details, details.drawdown) };
  });
  readonly owed = computed(() => owedOf(this.rePaymentLoanDetails.value() ?? {}));
  /** Why the drawdown can't be repaid now. */
  readonly disclaimerText = computed(() => {
    const details = this.rePaymentLoanDetails.value()!;
    if (isBeingBooked(details)) return translate('repayment-being-booked');
    if (isPaidOutToday(details.drawdown))
      return translate('Kindly repay your dues tomorrow, repayment on the same day of disbursal is not supported.');
    return this.owed() === undefined ? translate('repaying-did-not-load') : '';
  });
  /** The ids of the credit lines that allow early repayment. A loan with a flag of its own needs none. */
  private prepaymentLines({ additionalInfos }: ChildLoan) {
    if (additionalInfos?.['PRE_PAYMENT_ENABLED']) return of<ReadonlySet<number>>(new Set());
    return getLoanChildProduct(this.loans, storage.record('bnplLoans') ?? []);
  }

  constructor() {
    whenMoneyMoves(() => this.rePaymentLoanDetails.restart());
  }
  /** Otherwise the sheet for the amount could open over another page. */
  ionViewWillLeave(): void {
    this.checking.waiting.cancel();
  }

  get canRepay(): boolean {
    return this.repaymentObject()?.buttonName === 'repay' && this.owed() !== 0;
  }

  /** Makes the lender book earlier repayments. Fails while it can't book another one. */
  private reconcile(details: DrawdownRepayment) {
    const totalOutStandingAmount = String(details.summary?.totalCostOfLoan ?? owedOf(details) ?? '');
    const input = { loanId: this.loanId, userId: storage.text('systemUserId'), totalOutStandingAmount };
    return this.loans.getValidateAndReconcileLoan({ input });
  }
  /** Asks the lender first whether a repayment can be booked now. */
  async navigateToChooseAmount(): Promise<void> {
    const details = this.rePaymentLoanDetails.value();
    if (!details) return;
    await this.checking.send(async () => {
      try {
        const isReady = await this.checking.waiting.send(this.reconcile(details));
        // Undefined if the user has left meanwhile.
        if (isReady !== undefined) void this.chooseAmount(details);
      } catch (failure) {
        if (!isRefused(failure)) throw failure;
        await this.getErrorMessage(failure);
      }
    });
  }
  private async chooseAmount({ summary, collateral, idfcRepayLimits }: DrawdownRepayment): Promise<void> {
    const repaymentDetails = {
      summary: { ...summary, id: summary?.id ?? Number(this.loanId) },
      totalPendingAmount: summary?.totalRepaymentPendingReconciliation,
      totalExpectedRepayment: this.owed(),
      collateral: collateral?.[0] ?? {},
      idfcRepayLimits,
    };
    await this.overlays.modal('ChooseRepayLoanPage', { repaymentDetails });
    // Reloads, because the payment may have gone through although the user closed the checkout.
    this.rePaymentLoanDetails.reload();
  }
  /** Says why the lender can't book a repayment now, then opens the list. */
  private async getErrorMessage(failure: unknown): Promise<void> {
    const question = { title: translate('System Update in Progress...'), text: serverMessage(failure), yes: translate('Okay') };
    await this.overlays.dialog('QuestionComponent', question, { disableClose: true });
    await this.nav.navigateBack(`/${routingURL.LoanRepaymentListPage}`);
  }
  async openList(): Promise<void> {
    await this.nav.navigateForward(`/${routingURL.LoanRepaymentListPage}`);
  }
}
