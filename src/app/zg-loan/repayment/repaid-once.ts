import { map } from 'rxjs';
import { dayAt } from '@app/core/dates';
import { isSameAmount } from '@app/core/money';
import { SentOnce } from '@app/core/sent-once';
import type { CashTransaction } from '@app/records/wallet';
import type { LoansService } from '@app/services/loans.service';

const DAY = 86_400_000;
/** From when to when its payments are looked through, in days: the one that nobody heard of may be weeks old, or the phone's date be behind. */
const SPAN = [-365, 366];

/** What is paid back of one loan from the wallet, and never twice because an answer got lost. */
export function repaidOnce(loans: LoansService, loanId: number) {
  const payments = () => {
    const [fromDate, toDate] = SPAN.map(days => dayAt(Date.now() + days * DAY));
    const of = { transactionRefType: 'LOAN', transactionType: 'DEBIT', pageSize: 50, pageNo: 1 };
    return loans.getPaymentTransactionList({ ...of, fromDate, toDate, loanId }).pipe(map(({ data }) => data));
  };
  return new SentOnce<{ amount: string }, CashTransaction>('LoanRepayment', String(loanId), {
    latest: payments,
    lasting: ['amount'],
    madeOn: ({ transactionDate }) => transactionDate,
    isSame: ({ amount, currentStatus }, sent) =>
      isSameAmount(amount, sent.amount, 'INR') && ['COMPLETED', 'PENDING'].includes(currentStatus.cashTransactionStatusType),
  });
}
