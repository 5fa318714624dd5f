import { closedRiceOrder } from '../orders/sample-orders';
import { accountOf } from '../people/people';
import { world } from '../world';
import { LOAN_TERMS } from './lender';
import { type TradeLoanRow, tradeLoans } from './trade-loans';

/** The loan's number, order, amount, days until it is due, term in days, and the repaid amount. */
type Active = [no: number, order: number, amount: number, due: number, tenure: number, repaid: number];
export const ACTIVE_LOANS: Active[] = [
  [3107, 5018, 300000, 5, 60, 150000],
  [3109, 5017, 100000, 5, 90, 103999.25],
  [3112, 5020, 400000, 9, 60, 93500],
  [3115, 5021, 260000, 14, 60, 60000],
  [3118, 5023, 75000, 21, 60, 0],
  [3121, 5024, 180000, 33, 90, 60000],
  [3124, 5026, 50000, 48, 90, 0],
];

const PAST_LOAN_COUNT = 31;
const REQUESTED_LOANS: [no: number, order: number, amount: number, daysAgo: number][] = [
  [3131, closedRiceOrder.orderId, 250000, 1],
  [3130, 5019, 140000, 4],
  [3129, 5022, 90000, 6],
  [3128, 5025, 320000, 8],
  [3127, 5027, 60000, 12],
];

tradeLoans.seed(() => {
  const [organization] = accountOf('divya').organizations;
  const loan = (no: number, order: number, amount: number, tenure: number, more: Partial<TradeLoanRow>) => ({
    _id: String(no),
    organization,
    order: String(order),
    product: 402,
    currencyCode: 'INR',
    amount,
    interest: Math.round(amount * LOAN_TERMS.INR.interest) / 100,
    charge: LOAN_TERMS.INR.fee,
    penalty: 0,
    tenure,
    requestedDate: more.paidOutOn ?? '',
    loanStatus: 'ACTIVE' as const,
    ...more,
  });
  return [
    ...ACTIVE_LOANS.map(([no, order, amount, due, tenure]) =>
      loan(no, order, amount, tenure, { paidOutOn: world.at(due - tenure, 'd'), requestedDate: world.at(due - tenure - 2, 'd') }),
    ),
    ...Array.from({ length: PAST_LOAN_COUNT }, (_, i) => {
      const paidOutOn = world.at(-80 - 11 * i, 'd');
      const closedOn = world.at(-80 - 11 * i + 52, 'd');
      const more = { loanStatus: 'CLOSED_OBLIGATIONS_MET' as const, paidOutOn, closedOn };
      return loan(3100 - i, closedRiceOrder.orderId + (i % 24), 40000 + 15000 * (i % 7), 60, more);
    }),
    ...REQUESTED_LOANS.map(([no, order, amount, daysAgo]) =>
      loan(no, order, amount, 60, { loanStatus: 'SUBMITTED_AND_PENDING_APPROVAL', requestedDate: world.at(-daysAgo, 'd') }),
    ),
  ];
});
