import { inject } from '@angular/core';
import { forkJoin, map, type Observable, of, startWith, switchMap } from 'rxjs';
import { orElse } from '@app/core/patience';
import { storage } from '@app/core/storage';
import type { Loan, LoanSummaryRecord, RepaymentAccountRecord } from '@app/records/credit';
import type { CashTransaction } from '@app/records/wallet';
import { LoansService } from '@app/services/loans.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { LoanWays } from './loan-ways';

/** Everything that is known of a loan. What a request doesn't have yet, or what did not load, is missing. */
export interface LoanFile {
  loan: Loan;
  summary?: LoanSummaryRecord;
  account?: RepaymentAccountRecord;
  /** The newest first. */
  payments?: CashTransaction[];
  /** The rest is on its way. */
  isPartial?: boolean;
}

interface StaticContent {
  getPaymentTransactionList: { transactionRefType: string; pageSize: number; pageNo: number; transactionType: string };
}

/** From a year ago on. The phone's calendar may be behind, and nothing may be paid twice for that. */
function aroundNow(): { fromDate: string; toDate: string } {
  const [fromDate, toDate] = [-365, 365].map(days => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 10));
  return { fromDate, toDate };
}

/** Reads a loan with what is owed of it and what was paid back; for its own page and for that of each repayment. */
export class LoanReader {
  private readonly loans = inject(LoansService);
  private readonly voriz = inject(VorizApiService);
  private readonly ways = inject(LoanWays);
  private content?: StaticContent;

  /** `isDomestic`: false for a request, which is found under another number. `isHurried`: the loan itself comes first. */
  read(loanId: string, isDomestic: boolean, isHurried = false): Observable<LoanFile> {
    return this.ways.programme().pipe(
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
        const whole = this.owed(loan, loan.loanId);
        return isHurried ? whole.pipe(startWith({ loan, isPartial: true })) : whole;
      }),
    );
  }
  private owed(loan: Loan, loanId: number): Observable<LoanFile> {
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
        this.loans.getPaymentTransactionList({ ...aroundNow(), transactionRefType, loanId, pageSize, pageNo, transactionType }),
      ),
      map(({ data }) => [...(data ?? [])].sort((a, b) => b.cashTransactionId - a.cashTransactionId)),
    );
  }
}
