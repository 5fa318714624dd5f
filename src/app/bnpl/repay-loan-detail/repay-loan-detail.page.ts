import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map, of, switchMap } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { Failure, isRefused, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { DrawingRepayment } from '@app/records/credit';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { BillComponent } from '@app/ui/bill.component';
import { FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { StatusComponent } from '@app/ui/status.component';
import { CURRENCY } from '../consent';
import { type Drawing, drawingOf, isBeingBooked, STATUS_TONE } from '../drawings';
import { getLoanChildProduct } from '../early-lines';
import { factsOf, isPaidOutToday, owedOf } from './drawing-facts';

/** Money that a lender has paid to a seller: what it costs, what was paid back, and the way to repay it. */
@Component({
  selector: 'app-repay-loan-detail',
  imports: [BaseModule, BillComponent, FactsComponent, MoneyComponent, OutcomeComponent, StatusComponent],
  templateUrl: './repay-loan-detail.page.html',
  // Beside a long reference there may be no room for the amount.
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
  private readonly route = inject(ActivatedRoute);
  private readonly loading = new PagePatience();
  readonly asking = new Sending();

  readonly home = routingURL.LoanRepaymentListPage;
  readonly currency = CURRENCY;
  readonly say = translate;
  readonly tones = STATUS_TONE;
  readonly loanId = signal('');
  rePaymentLoanDetails?: DrawingRepayment;
  readonly repaymentObject = signal<(Drawing & ReturnType<typeof factsOf>) | undefined>(undefined);
  /** What is still owed. */
  owed?: number;
  readonly showLoader = signal(true);
  /** Why it can't be repaid now. */
  readonly disclaimerText = signal('');
  readonly error = signal<unknown>(undefined);

  /** After a repayment less is owed, or nothing. */
  ionViewWillEnter(): void {
    const loanId = this.route.snapshot.paramMap.get('id') ?? '';
    if (loanId !== this.loanId()) this.repaymentObject.set(undefined);
    this.loanId.set(loanId);
    void this.getRepaymentLoanDetails();
  }
  /** The question how much must not open over another page. */
  ionViewWillLeave(): void {
    this.asking.waiting.leave();
  }

  async getRepaymentLoanDetails(): Promise<void> {
    this.loading.leave();
    this.showLoader.set(!this.repaymentObject());
    this.error.set(undefined);
    const loanId = this.loanId();
    const details = this.loans
      .getLoanRepaymentDetails({ input: { loanId, calculateRepaymentDetails: true } })
      .pipe(switchMap(({ data }) => this.earlyLines(data).pipe(map(early => ({ data, early })))));
    try {
      const answer = await this.loading.answer(details);
      if (answer) this.getRepaymentLoanDatas(answer.data, answer.early);
    } catch (error) {
      this.error.set(error);
      this.repaymentObject.set(undefined);
    }
    this.showLoader.set(false);
  }
  /** Only a drawing that doesn't say so itself depends on its line. */
  private earlyLines({ loan }: DrawingRepayment) {
    if (loan?.additionalInfos?.['PRE_PAYMENT_ENABLED']) return of<ReadonlySet<number>>(new Set());
    return getLoanChildProduct(this.loans, storage.record('bnplLoans') ?? []);
  }
  private getRepaymentLoanDatas(details: DrawingRepayment, early: ReadonlySet<number>): void {
    if (!details?.loan) throw new Failure(404);
    const drawing = drawingOf(details.loan, details.collateral?.[0], early);
    this.rePaymentLoanDetails = details;
    this.owed = owedOf(details);
    this.repaymentObject.set({ ...drawing, ...factsOf(details, drawing) });
    this.disclaimerText.set(
      isBeingBooked(details)
        ? translate('repayment-being-booked')
        : isPaidOutToday(details.loan)
          ? translate('Kindly repay your dues tomorrow, repayment on the same day of disbursal is not supported.')
          : this.owed === undefined
            ? translate('repaying-did-not-load')
            : '',
    );
  }

  get canRepay(): boolean {
    return this.repaymentObject()?.buttonName === 'repay';
  }

  /** The lender says first whether their books are ready for it. */
  async navigateToChooseAmount(): Promise<void> {
    const { rePaymentLoanDetails: details } = this;
    if (!details) return;
    if (!this.canRepay) return this.openList();
    const input = {
      loanId: this.loanId(),
      userId: storage.text('systemUserId'),
      totalOutStandingAmount: String(details.summary?.totalCostOfLoan ?? this.owed ?? ''),
    };
    await this.asking.send(async () => {
      try {
        const isReady = await this.asking.waiting.answer(this.loans.getValidateAndReconcileLoan({ input }));
        if (isReady !== undefined) void this.chooseAmount(details);
      } catch (failure) {
        if (!isRefused(failure)) throw failure;
        await this.getErrorMessage(failure);
      }
    });
  }
  private async chooseAmount({ summary, collateral, idfcRepayLimits }: DrawingRepayment): Promise<void> {
    const repaymentDetails = {
      summary: { ...summary, id: summary?.id ?? Number(this.loanId()) },
      totalPendingAmount: summary?.totalRepaymentPendingReconciliation,
      totalExpectedRepayment: this.owed,
      collateral: collateral?.[0] ?? {},
      idfcRepayLimits,
    };
    const isOver = await this.overlays.modal<true>('ChooseRepayLoanPage', { repaymentDetails });
    // A checkout that was closed may have taken the money all the same.
    if (!isOver) void this.getRepaymentLoanDetails();
  }
  private async getErrorMessage(failure: unknown): Promise<void> {
    const question = { title: translate('System Update in Progress...'), text: serverMessage(failure), yes: translate('Okay') };
    await this.overlays.dialog('QuestionComponent', question, { disableClose: true });
    await this.nav.navigateBack(`/${routingURL.LoanRepaymentListPage}`);
  }
  async openList(): Promise<void> {
    await this.nav.navigateForward(`/${routingURL.LoanRepaymentListPage}`);
  }
}
