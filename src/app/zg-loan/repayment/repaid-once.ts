import { map } from 'rxjs';
import { lastYear } from '@app/core/dates';
import { isSameAmount } from '@app/core/money';
import { SentOnce } from '@app/core/sent-once';
import type { CashTransaction } from '@app/records/wallet';
import type { LoansService } from '@app/services/loans.service';

/** What is paid back of one loan from the wallet, and never twice because an answer got lost. */
export function repaidOnce(loans: LoansService, loanId: number) {
  const payments = () => {
    const of = { transactionRefType: 'LOAN', transactionType: 'DEBIT', pageSize: 50, pageNo: 1 };
    return loans.getPaymentTransactionList({ ...of, ...lastYear(), loanId }).pipe(map(({ data }) => data));
  };
  return new SentOnce<{ amount: string }, CashTransaction>('LoanRepayment', String(loanId), {
    latest: payments,
    lasting: ['amount'],
    madeOn: ({ transactionDate }) => transactionDate,
    sentBy: ({ userCreds }) => userCreds?.systemUserId,
    isSame: ({ amount, currentStatus }, sent) =>
      isSameAmount(amount, sent.amount, 'INR') && ['COMPLETED', 'PENDING'].includes(currentStatus.cashTransactionStatusType),
  });
}
