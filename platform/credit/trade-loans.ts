import { toStoredDay, lenderDay } from '@app/core/days';
import { roundAmount } from '@app/core/money';
import type { LoanAccount } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { businessOf } from '../callers';
import type { Call } from '../endpoint';
import { hasArrived, type PaymentRow, payments, totalOf } from '../money/payments';
import { notFound, type Row, table, world } from '../world';
import { MONTHLY_LATE_CHARGE, LENDER } from './lender';

/** A lender's loan to a business for a trade. It begins as a request, and keeps the request's number. */
export interface TradeLoanRow extends Row {
  organization: string;
  loanStatus: 'SUBMITTED_AND_PENDING_APPROVAL' | 'APPROVED' | 'ACTIVE' | 'CLOSED_OBLIGATIONS_MET' | 'REJECTED';
  product: number;
  order?: string;
  currencyCode: string;
  amount: number;
  interest: number;
  charge: number;
  /** The late charges so far. */
  penalty: number;
  tenure: number;
  requestedDate: string;
  /** The day on which the lender paid. */
  paidOutOn?: string;
  /** The account into which the lender has paid. */
  loanDisbursementAccount?: LoanAccount;
  closedOn?: string;
}

/** The page where the borrower sees the loan and repays it. */
export const loanPage = ({ _id }: TradeLoanRow): string => `${routingURL.LoanDetailPage}?isDomestic=true&loanId=${_id}`;

const DAY = 864e5;
/** The day by which the loan must be repaid, counted in India, where the lender is. */
export const dueDateOf = ({ paidOutOn, tenure }: TradeLoanRow): string | undefined =>
  paidOutOn && toStoredDay(lenderDay(Date.parse(paidOutOn) + tenure * DAY));

/** Everything that the borrower has to repay in total. */
export const costOf = ({ amount, interest, charge, penalty, currencyCode }: TradeLoanRow): number =>
  roundAmount(amount + interest + charge + penalty, currencyCode);

/** What the borrower still has to repay. */
export function loanDebt(loan: TradeLoanRow): number {
  const repaid = payments.filter(p => p.repaidLoan === loan._id && hasArrived(p));
  return loan.paidOutOn ? Math.max(0, roundAmount(costOf(loan) - totalOf(repaid), loan.currencyCode)) : 0;
}

/** What is left of the principal. Repayments cover interest and fee first. */
export const loanPrincipalLeft = (loan: TradeLoanRow): number =>
  Math.min(loan.amount, Math.max(0, roundAmount(loanDebt(loan) - loan.penalty, loan.currencyCode)));

export const tradeLoans = table<TradeLoanRow>('trade-loan', 78);

export const ownLoans = ({ caller }: Call) => tradeLoans.filter(l => l.organization === businessOf(caller));
export function ownLoan(call: Call, id: unknown): TradeLoanRow {
  return ownLoans(call).find(l => l._id === String(id)) ?? notFound('This loan does not exist');
}

/** A payment from a business to its lender, for any kind of loan. */
export const paymentToLender = ({ caller }: Call, loan: { _id: string; organization: string }, amount: number, currencyCode: string) => ({
  kind: 'repayment' as const,
  repaidLoan: loan._id,
  payer: loan.organization,
  outsider: { name: LENDER },
  user: caller.userId,
  amount,
  currencyCode,
});

/** The late charge so far. It grows with each day on which a part of the debt itself is unpaid. */
export function lateCharge(debt: number, due: string, repaid: readonly PaymentRow[], currency: string): number {
  const dayNumber = (time: string | number) => Date.parse(lenderDay(time)) / DAY;
  const lateDaysSince = (time: string) => Math.max(0, dayNumber(world.now()) - Math.max(dayNumber(time), dayNumber(due)));
  let left = debt;
  // The unpaid amounts of all late days. Begins as if nothing had been repaid, then subtracts what was.
  let unpaidAllDays = debt * lateDaysSince(due);
  for (const { amount, paymentDate } of repaid) {
    const part = Math.min(left, amount);
    left -= part;
    unpaidAllDays -= part * lateDaysSince(paymentDate);
  }
  return roundAmount((unpaidAllDays * MONTHLY_LATE_CHARGE) / 100 / 30, currency);
}
