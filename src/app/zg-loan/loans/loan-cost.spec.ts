import { roundAmount } from '@app/core/money';
import type { FinancialProductEntry, LoanTerms } from '@app/records/credit';
import { boundsOf, costOfLoan, initialAmount, isWithin, nextLoan } from './loan-cost';

// 11:30 pm in India, and already the next day further east. The due date counts from the lender's own day.
const now = Date.parse('2027-01-04T18:00:00Z');

it.each([
  [8000, 60, 4, [40], 'USD', 320, 8360, '2027-03-05'],
  [1000, 30, 12.75, [], 'USD', 120, 1120, '2027-02-03'],
  [500, 1, 4, [5, 7.5], 'USD', 20, 532.5, '2027-01-05'],
  [333.334, 90, 3, [0.1, 0.2], 'INR', 10, 343.63, '2027-04-04'],
  [0, 60, 4, [40], 'USD', 0, 40, '2027-03-05'],
])('cost of %d for %d days at %d %% with charges of %j in %s', (amount, days, interestAmount, charges, currency, interest, repay, due) => {
  const additionalCharges = charges.map(charge => ({ amount: charge }));
  const cost = costOfLoan({ interestAmount, additionalCharges }, { amount, days, currency }, now);
  expect(cost).toMatchObject({ amount: roundAmount(amount, currency), interest, repay, due });
});

it.each([
  [0, 700, 500, { number: 1, most: 10 }],
  [2, 700, 500, { number: 3, most: 30 }],
  [3, 700, 500, { number: 4, most: 500 }],
  [4, 400, 500, { number: 5, most: 400 }],
  [undefined, 700, 500, { number: NaN, most: 700 }],
])('the highest amount of the next loan after %s loans (%d, %d)', (taken, tfAmount, limit, next) => {
  const entry = { loansLimit: { one: 10, two: 20, three: 30 }, transcationDetail: { tfAmount, limit } } as FinancialProductEntry;
  expect(nextLoan(entry, taken)).toEqual(next);
});

it.each([
  [50, 300, 500, 50, 300, 150],
  [50, 300, 200, 50, 200, 100],
  [50, 150, undefined, 50, 150, 100],
  [500, 1000, 600, 80, 600, 500],
])('the bounds and first amount from %d to %d, with a limit of %s and a share of %d %%', (least, maxCap, limit, share, most, first) => {
  const terms = { minPrincipal: least, maxCap, additionalData: { defaultRequestePercentageForSlider: share } } as LoanTerms;
  const bounds = boundsOf(terms, limit);
  expect([bounds.most, initialAmount(terms, bounds, 'USD')]).toEqual([most, first]);
  expect([0, null, least - 0.01, least, most, most + 0.01].filter(amount => isWithin(amount, bounds))).toEqual([least, most]);
});
