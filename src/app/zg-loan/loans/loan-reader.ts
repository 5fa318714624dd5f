import { inject } from '@angular/core';
import { forkJoin, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { orElse } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import type { Loan, LoanSummaryRecord, RepaymentAccountRecord } from '@app/records/credit';
import type { CashTransaction } from '@app/records/wallet';
import { LoansService } from '@app/services/loans.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { findProgrammeId } from './programmes';

/** All data of a loan. Parts that a loan request doesn't have, or that failed to load, are missing. */
export interface LoanData {
  loan: Loan;
  summary?: LoanSummaryRecord;
  account?: RepaymentAccountRecord;
  /** The newest payments first. */
  payments?: CashTransaction[];
  /** The other parts are still loading. */
  isPartial?: boolean;
}

/** The parameters of a call, which the server prescribes. */
interface StaticContent {
  getPaymentTransactionList: { transactionRefType: string; pageSize: number; pageNo: number; transactionType: string };
}

/** From a year ago to a year ahead. If the phone's date is wrong, a payment could otherwise be missed, and the user might pay twice. */
function searchPeriod(): { fromDate: string; toDate: string } {
  const [fromDate, toDate] = [-365, 365].map(days => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10));
  return { fromDate, toDate };
}

/** Loads a loan with the amount due and its repayments, for the page of the loan and of each repayment. */
export class LoanReader {
  private readonly loans = inject(LoansService);
  private readonly voriz = inject(VorizApiService);
  private content?: StaticContent;

  /** `isDomestic`: `false` for a loan request, which has another kind of ID. `isLoanFirst`: emits the loan before its other parts. */
  read(loanId: string, { isDomestic, isLoanFirst }: { isDomestic: boolean; isLoanFirst?: boolean }): Observable<LoanData> {
    return findProgrammeId(this.loans).pipe(
      switchMap(loanProgramId =>
        this.loans.getLoanDetail({
          realmIdentifier: storage.text('realmIdentifier'),
          systemUserId: storage.text('systemUserId'),
          isDomestic,
          key: isDomestic ? 'loanId' : 'loanRequestId',
          loanId,
          loanProgramId,
        }),
      ),
      switchMap(({ data: loan }) => {
        if (!loan.loanId) return of({ loan });
        const whole = this.loadDetails(loan, loan.loanId);
        return isLoanFirst ? whole.pipe(startWith({ loan, isPartial: true })) : whole;
      }),
    );
  }
  private loadDetails(loan: Loan, loanId: number): Observable<LoanData> {
    const input = { loanId };
    return forkJoin({
      loan: of(loan),
      summary: orElse(this.loans.getLoanSummary({ input }).pipe(map(({ data }) => data.data)), undefined),
      account: orElse(this.loans.getLoanRepaymentAccountList({ input }).pipe(map(({ data }) => data)), undefined),
      payments: orElse(this.payments(loanId), undefined),
    });
  }

  payments(loanId: number | string): Observable<CashTransaction[]> {
    const content = this.content
      ? of(this.content)
      : this.voriz.vorizZoltraService<StaticContent>({ type: 'Api_static_content' }).pipe(map(({ value }) => (this.content = value)));
    return content.pipe(
      switchMap(({ getPaymentTransactionList: { transactionRefType, pageSize, pageNo, transactionType } }) =>
        this.loans.getPaymentTransactionList({ ...searchPeriod(), transactionRefType, loanId, pageSize, pageNo, transactionType }),
      ),
      map(({ data }) => [...(data ?? [])].sort((a, b) => b.cashTransactionId - a.cashTransactionId)),
    );
  }
}
