import { map } from 'rxjs';
import { localDay } from '@app/core/dates';
import { isSameAmount } from '@app/core/money';
import { SentOnce } from '@app/core/sent-once';
import type { CashTransaction } from '@app/records/wallet';
import type { LoansService } from '@app/services/loans.service';

const DAY = 86_400_000;
/** The days to search for payments. One whose response was lost may be weeks old, and the phone's date may be wrong. */
const SEARCHED_DAYS = [-365, 366];

/** Repays one loan from the wallet. If a response is lost, a retry finds that payment instead of making it again. */
export function idempotentRepayment(loans: LoansService, loanId: number) {
  const payments = () => {
    const [fromDate, toDate] = SEARCHED_DAYS.map(days => localDay(Date.now() + days * DAY));
    const repaymentsOfLoan = { transactionRefType: 'LOAN', transactionType: 'DEBIT', pageSize: 50, pageNo: 1 };
    return loans.getPaymentTransactionList({ ...repaymentsOfLoan, fromDate, toDate, loanId }).pipe(map(({ data }) => data));
  };
  return new SentOnce<{ amount: string }, CashTransaction>('LoanRepayment', String(loanId), {
    latest: payments,
    storedMembers: ['amount'],
    createdAt: ({ transactionDate }) => transactionDate,
    isSame: ({ amount, currentStatus }, sent) =>
      isSameAmount(amount, sent.amount, 'INR') && ['COMPLETED', 'PENDING'].includes(currentStatus.cashTransactionStatusType),
  });
}
