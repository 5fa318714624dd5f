import { isSameAmount } from '@app/core/money';
import { SentOnce } from '@app/core/sent-once';
import type { CashTransaction } from '@app/records/wallet';
import type { LoanReader } from '../loans/loan-reader';

/** Repays one loan from the wallet. If a response is lost, a retry finds that payment instead of making it again. */
export function idempotentRepayment(reader: LoanReader, loanId: number) {
  return new SentOnce<{ amount: string }, CashTransaction>('LoanRepayment', String(loanId), {
    latest: () => reader.payments(loanId),
    storedMembers: ['amount'],
    createdAt: ({ transactionDate }) => transactionDate,
    isSame: ({ amount, currentStatus }, sent) =>
      isSameAmount(amount, sent.amount, 'INR') && ['COMPLETED', 'PENDING'].includes(currentStatus.cashTransactionStatusType),
  });
}
