import type { ChildLoan, DrawdownRepayment, LoanCollateral, LocLoan } from '@app/records/credit';
import { brokenBound } from '@app/zg-loan/repayment/amount';
import { drawdownOf, isBeingBooked, prepaymentLines, sortDrawdowns } from './drawdowns';
import { factsOf, owedOf } from './repay-loan-detail/drawdown-facts';

const NOW = Date.parse('2027-01-04T10:00:00Z');
const loan = (more: Partial<ChildLoan>): ChildLoan => ({
  id: 1,
  parentId: 8,
  loanSubType: 'PAYMENT_ASSURANCE_BNPL',
  loanStatus: 'ACTIVE',
  proposedPrincipal: '500',
  approvedPrincipal: 400,
  ...more,
});
const contract = (id: number, days = '30', status = 'APPROVED', paymentDueDate = NOW + 864e5): LoanCollateral => ({
  payload: {
    paymentDueDate,
    approvals: [{ role: 'BUYER', status }],
    freeFlowEntityPartyDTOList: [{ partyType: 2, name: 'Deccan' }],
    freeFlowEntityAdditionalInfoDTOList: [
      { infoType: 'bnpl_child_loan_id', value: String(id) },
      { infoType: 'depriciation_subvention_days', value: days },
    ],
  },
});
const summary = { expectedMaturityDate: '2027-01-16', totalOutstanding: '70.5' };
const EARLY = { additionalInfos: { PRE_PAYMENT_ENABLED: 'true' } };

it.each<[string, Partial<ChildLoan>, LoanCollateral, [string, string, string, number]]>([
  ['waits for its payout', { loanStatus: 'BLOCKED', ...EARLY }, contract(1), ['Due on: 5th Jan', 'dueOn', 'view-details', 500]],
  ['is past its due date', { loanStatus: 'BLOCKED', ...EARLY }, contract(1, '30', '', NOW - 1), ['Due on: 4th Jan', 'dueOn', 'repay', 500]],
  ['is past its due date, without early repayment', { loanStatus: 'BLOCKED' }, contract(1, '1', '', NOW - 1), ['Due on: 4th Jan', 'dueOn', 'view-details', 500]],
  ['is overdue', { summary: { ...summary, overDue: true } }, contract(1), ['Overdue since: 16th Jan', 'overDueOn', 'repay', 70.5]],
  ['is overdue, with an unknown status', { loanStatus: 'LEGAL', summary: { ...summary, overDue: true } }, contract(1), ['Overdue since: 16th Jan', 'overDueOn', 'repay', 70.5]],
  ['was overdue, and nothing is owed', { summary: { ...summary, overDue: true, totalOutstanding: 0 } }, contract(1), ['Repaid. The lender will close it', 'paid', 'view-details', 0]],
  ['is due, with an unknown amount', { summary: { ...summary, totalOutstanding: undefined } }, contract(1), ['Due on: 16th Jan', 'dueOn', 'view-details', 0]],
  ['is due', { summary }, contract(1), ['Due on: 16th Jan', 'dueOn', 'repay', 70.5]],
  ['is repaid, but not booked yet', { summary: { ...summary, overDue: true, totalRepaymentPendingReconciliation: '70.5' } }, contract(1), ['Repayment being processed', 'beingBooked', 'repay', 70.5]],
  ['can be repaid early', { summary, ...EARLY }, contract(1), ['Due on: 16th Jan', 'loanDueOn', 'repay', 70.5]],
  ['has no due date yet', {}, contract(1), ['In Progress', 'inProgress', 'view-details', 400]],
  ['is approved', { loanStatus: 'APPROVED', approvedPrincipal: 0 }, contract(1), ['In Progress', 'inProgress', 'view-details', 500]],
  ['waits for consent', { loanStatus: 'DRAFT' }, contract(1, '30', 'PENDING'), ['Waiting for your consent', 'inProgress', 'view-details', 0]],
  ['was rejected', { loanStatus: 'NOT_UTILISED' }, contract(1, '30', 'REJECTED'), ['Not used', 'unused', 'view-details', 0]],
  ['was paid', { loanStatus: 'CLOSED_OBLIGATIONS_MET', closedOnDate: '2026-12-21' }, contract(1), ['Paid on: 21st Dec', 'paidOn', 'view-details', 0]],
  ['was repaid on an unknown day', { loanStatus: 'CLOSED_WRITTEN_OFF' }, contract(1), ['Paid', 'paid', 'view-details', 0]],
])('a drawdown that %s', (_, more, behind, expected) => {
  const { statusName, statusType, buttonName, dueAmount } = drawdownOf(loan(more), behind, new Set(), NOW);
  expect([statusName, statusType, buttonName, dueAmount]).toEqual(expected);
}); // prettier-ignore

it('separates open drawdowns, overdue ones first, from settled ones', () => {
  const childLoans = [
    loan({ id: 1, summary }),
    loan({ id: 2, loanStatus: 'LEGAL', summary: { ...summary, overDue: true } }),
    loan({ id: 3, loanStatus: 'SUBMITTED_AND_PENDING_APPROVAL' }),
    loan({ id: 4, loanStatus: 'SUBMITTED_AND_PENDING_APPROVAL' }),
    loan({ id: 5, loanStatus: 'DRAFT' }),
    loan({ id: 6, loanStatus: 'CLOSED_OBLIGATIONS_MET', closedOnDate: '2026-12-02' }),
    loan({ id: 7, loanStatus: 'CLOSED_OBLIGATIONS_MET', closedOnDate: '2026-12-21' }),
    loan({ id: 8, loanStatus: 'CLOSED_OBLIGATIONS_MET', submittedOnDate: '2026-01-01' }),
    loan({ id: 9, loanStatus: 'NOT_UTILISED', submittedOnDate: '2026-02-01' }),
    loan({ id: 10, loanStatus: 'NOT_UTILISED' }),
  ];
  const collateral = [contract(2), contract(3), contract(4, '0'), contract(10, '30', 'REJECTED')];
  const { due, paid } = sortDrawdowns({ childLoans, collateral }, new Set(), NOW);
  expect(due.map(({ id }) => id)).toEqual([2, 1, 3]);
  expect(paid.map(({ id }) => id)).toEqual([9, 8, 7, 6]);
  expect(due[0].sellerDetails?.name).toBe('Deccan');
  // A lender may send null instead of an empty list.
  expect(sortDrawdowns({ childLoans: null, collateral: null } as never, new Set())).toEqual({ due: [], paid: [] });
});

it('finds the credit lines whose drawdowns may be repaid early', () => {
  const lines = [{ loan: { id: 8 }, loanProductDetails: { id: 7, lenderId: 3 } }] as LocLoan[];
  const early = {
    loanSubType: 'payment_assurance_bnpl',
    loanProductAdditionalInfos: [{ refKey: 'PRE_PAYMENT_ENABLED' }],
    parentProductId: 7,
  };
  const other = { loanSubType: 'TRADE_FINANCE', parentProductId: 7 };
  expect([...prepaymentLines([other, early], lines)]).toEqual([8]);
  expect([...prepaymentLines([early, other], lines)]).toEqual([]);
});

it('shows a drawdown for which the lender sends null instead of the repayments', () => {
  const details = { loan: loan({ summary }), payable: { totalAmount: 70.5 }, completedPayments: null } as unknown as DrawdownRepayment;
  expect(factsOf(details, drawdownOf(details.loan!, undefined, new Set(), NOW)).charges.at(-1)).toMatchObject({ amount: 70.5 });
});

it('reads amounts that come as texts, and treats an unreadable one neither as 0 nor as repaid', () => {
  const details = (totalAmount: unknown, booked: unknown) =>
    ({ payable: { totalAmount }, summary: { totalRepaymentPendingReconciliation: booked } }) as DrawdownRepayment;
  expect([owedOf(details('1,234.50', '0')), isBeingBooked(details(5, '0')), isBeingBooked(details(5, '20.5'))]).toEqual([
    1234.5,
    false,
    true,
  ]);
  expect([owedOf(details('?', null)), owedOf(details('0', null))]).toEqual([undefined, 0]);
  // The full amount due can be paid, even if its interest has fractions.
  expect(brokenBound(owedOf(details(10_234.5678, null))!, [{ most: '1,00,000', word: 'limit' }])).toBeUndefined();
});
