import { isSameAmount } from '@app/core/money';
import { SentOnce } from '@app/core/sent-once';
import type { CashTransaction } from '@app/records/wallet';
import type { LoanReader } from '../loans/loan-reader';
import { wasRepaid } from '../loans/loan-state';

/** Repays one loan from the wallet. If a response is lost, a retry finds that payment instead of making it again. */
export function idempotentRepayment(reader: LoanReader, loanId: number) {
  return new SentOnce<{ amount: string }, CashTransaction>('LoanRepayment', String(loanId), {
    latest: () => reader.payments(loanId),
    storedMembers: ['amount'],
    createdAt: ({ transactionDate }) => transactionDate,
    isSame: (payment, sent) => isSameAmount(payment.amount, sent.amount, 'INR') && wasRepaid(payment) !== false,
  });
}
