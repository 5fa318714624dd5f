import type { Loan } from '@app/records/credit';
import type { CashTransaction } from '@app/records/wallet';
import { blocksRepayment, daysLeft, loanStatusOf, repaymentStatusOf, sumsOfLoan, wasRepaid } from './loan-state';

it.each([
  ['09-01-2027', '2027-01-04', 5, 'wait'],
  ['09-01-2027', '2026-12-28', 12, 'good'],
  ['09-01-2027', '2027-01-09', 0, 'wait'],
  ['09-01-2027', '2027-01-10', -1, 'bad'],
  ['01-04-2027', '2027-03-27', 5, 'wait'],
  [undefined, '2027-01-10', undefined, 'info'],
  ['soon', '2027-01-10', undefined, 'info'],
])('due on %s, today %s: %s days left', (dueDate, today, left, tone) => {
  expect(daysLeft({ dueDate }, today)).toBe(left);
  for (const internalStatus of ['ACTIVE', 'A_NEW_STATE']) expect(loanStatusOf({ dueDate, internalStatus }, today).tone).toBe(tone);
});

it.each<Loan>([{ dueAmount: 0 }, { closedOnDate: '08-01-2027', internalStatus: 'A_NEW_STATE' }])('a loan with %j is not overdue', loan =>
  expect(loanStatusOf({ dueDate: '09-01-2027', ...loan }, '2027-01-10').tone).toBe('good'),
);

it.each<[Loan, number | undefined, number | undefined]>([
  [{ approvedAmount: 1000, interestAmount: 20, additionalCharges: [{ amount: 10 }, { amount: 5 }] }, 1000, 1035],
  [{ approvedAmount: 0, requestedAmount: 900 }, 900, 900],
  [{ requestedAmount: 0.1, interestAmount: 0.2 }, 0.1, 0.3],
  [{ interestAmount: 20 }, undefined, undefined],
  [{ requestedAmount: 900, additionalCharges: [{ name: 'Fee' }] } as Loan, 900, undefined],
])('the sums of %j', (loan, borrowed, repay) => expect(sumsOfLoan(loan)).toMatchObject({ borrowed, repay }));

it.each([
  ['PENDING', 'info', true, true],
  ['INIT', 'info', false, null],
  ['EXPIRED', 'info', false, null],
  ['COMPLETED', 'good', false, true],
  ['FAILED', 'bad', false, false],
])('a repayment that is %s reads as %s, blocks the next: %s, was made: %s', (cashTransactionStatusType, tone, blocks, isMade) => {
  const payment = { currentStatus: { cashTransactionStatusType } } as CashTransaction;
  expect([repaymentStatusOf(payment).tone, blocksRepayment(payment), wasRepaid(payment)]).toEqual([tone, blocks, isMade]);
});
