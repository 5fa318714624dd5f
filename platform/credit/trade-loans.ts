import { keptDay, lenderDay } from '@app/core/days';
import { toCoins } from '@app/core/money';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { Call } from '../area';
import { hasArrived, type PaymentRow, payments, totalOf } from '../money/payments';
import { type Row, table, world } from '../world';
import { LATE, LENDER } from './lender';

/** Money that a lender gives a business for a trade. It begins as a request, whose number it keeps. */
export interface TradeLoanRow extends Row {
  organization: string;
  loanStatus: 'SUBMITTED_AND_PENDING_APPROVAL' | 'APPROVED' | 'ACTIVE' | 'CLOSED_OBLIGATIONS_MET' | 'REJECTED';
  product: number;
  order?: string;
  currencyCode: string;
  amount: number;
  interest: number;
  charge: number;
  /** What being late has cost so far. */
  penalty: number;
  tenure: number;
  requestedDate: string;
  /** The day on which the lender paid. */
  paidOutOn?: string;
  closedOn?: string;
}

/** Where its borrower sees it, and repays it. */
export const loanPage = ({ _id }: TradeLoanRow): string => `${routingURL.LoanDetailPage}?isDomestic=true&loanId=${_id}`;

const DAY = 864e5;
/** The day on which it is to be repaid, counted in India, where the lender is. */
export const dueDateOf = ({ paidOutOn, tenure }: TradeLoanRow): string | undefined =>
  paidOutOn && keptDay(lenderDay(Date.parse(paidOutOn) + tenure * DAY));

/** Everything that a loan costs, before anything is paid back. */
export const costOf = ({ amount, interest, charge, penalty, currencyCode }: TradeLoanRow): number =>
  toCoins(amount + interest + charge + penalty, currencyCode);

/** What is still to be paid back. */
export function owedOf(loan: TradeLoanRow): number {
  const repaid = payments.filter(p => p.loan === loan._id && hasArrived(p));
  return loan.paidOutOn ? Math.max(0, toCoins(costOf(loan) - totalOf(repaid), loan.currencyCode)) : 0;
}

/** What is left of the money that was lent, once interest and fee are covered. */
export const lentOf = (loan: TradeLoanRow): number =>
  Math.min(loan.amount, Math.max(0, toCoins(owedOf(loan) - loan.penalty, loan.currencyCode)));

export const tradeLoans = table<TradeLoanRow>('trade-loan', 78);

/** What a business pays to its lender, for whichever kind of loan. */
export const toLender = ({ caller }: Call, loan: { _id: string; organization: string }, amount: number, currencyCode: string) => ({
  kind: 'loan' as const,
  loan: loan._id,
  payer: loan.organization,
  outsider: { name: LENDER },
  user: caller.userId,
  amount,
  currencyCode,
});

/** What being late has cost so far. It grows with each day on which something of the debt itself is left. */
export function lateCharge(debt: number, due: string, repaid: readonly PaymentRow[], currency: string): number {
  const dayNo = (time: string | number) => Date.parse(lenderDay(time)) / 864e5;
  const lateSince = (time: string) => Math.max(0, dayNo(world.now()) - Math.max(dayNo(time), dayNo(due)));
  let left = debt;
  let late = left * lateSince(due);
  for (const { amount, paymentDate } of repaid) {
    const part = Math.min(left, amount);
    left -= part;
    late -= part * lateSince(paymentDate);
  }
  return toCoins((late * LATE) / 100 / 30, currency);
}
