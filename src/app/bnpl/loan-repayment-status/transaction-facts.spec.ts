import { translate } from '@app/core/words';
import type { RepaymentTransaction } from '@app/records/credit';
import { factsOfRepayment, drawdownPaymentStatusOf } from './transaction-facts';

const paid = (cashTransactionStatusType: string, more = {}) =>
  ({
    transaction: [{ currentStatus: { cashTransactionStatusType }, cashTransactionId: 77, amount: 100, ...more }],
  }) as RepaymentTransaction;

it.each([
  ['COMPLETED', 'Successful'],
  ['REJECTED', 'Failed'],
  ['FAILED', 'Failed'],
  ['REVERSED', 'Failed'],
  ['REQUESTED', 'Pending'],
  ['INIT', 'Pending'],
])('a repayment that is "%s" reads %s', (status, expected) => expect(drawdownPaymentStatusOf(paid(status))).toBe(expected));
it('a repayment without a transaction is pending', () => expect(drawdownPaymentStatusOf({ transaction: [] })).toBe('Pending'));

it('takes the amount and the reference from whichever field has them', () => {
  const valueOf = (answer: RepaymentTransaction, word: string) =>
    factsOfRepayment(answer).loanDetails.find(({ label }) => label === translate(word))?.value;
  const known = paid('COMPLETED', { additionalDetails: [{ name: 'BANK_REFERENCE_NUMBER', value: 'U1' }] });
  expect([valueOf(known, 'repayment-utr'), valueOf(paid('COMPLETED'), 'repayment-utr')]).toEqual(['U1', 77]);
  expect(valueOf({ ...known, etm: [{ amount: 0 }] }, 'repayment-amount')).toBe('INR\u00a0100.00');
  expect(valueOf({ ...known, etm: [{ amount: 90 }] }, 'repayment-amount')).toBe('INR\u00a090.00');
  const failed = { ...known, ...paid('FAILED') };
  expect([valueOf(failed, 'repayment-amount'), valueOf(failed, 'repayment-date')]).toEqual([undefined, undefined]);
  const loan = {
    id: 1,
    parentId: 2,
    loanSubType: 'COUNTER_PARTY_TRADE_FINANCE',
    loanStatus: 'ACTIVE',
    approvedPrincipal: 5,
    netDisbursalAmount: 4,
  };
  expect(valueOf({ ...known, loan }, 'loan-amount')).toBe('INR\u00a05.00');
});
