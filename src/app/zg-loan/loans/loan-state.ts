import { lenderDay, shortDay } from '@app/core/dates';
import { numberOf } from '@app/core/numbers';
import { translate } from '@app/core/words';
import type { Loan } from '@app/records/credit';
import type { CashTransaction } from '@app/records/wallet';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';
import { totalOf } from './loan-cost';

interface ShownStatus {
  tone: Tone;
  text: string;
}
const shownStatus = (tone: Tone, word: string, values?: Record<string, string | number>): ShownStatus => ({
  tone,
  text: translate(word, values),
});

/** Converts a loan's date from "09-01-2027" to "2027-01-09"; '' for anything else. */
export const loanDay = (written: string | null | undefined): string => {
  const [, day, month, year] = /^(\d\d)-(\d\d)-(\d{4})$/.exec(written ?? '') ?? [];
  return year ? `${year}-${month}-${day}` : '';
};

/** The days until a loan is due: 0 on the due date, negative when overdue, `undefined` without a date. */
export function daysLeft({ dueDate }: Loan, today = lenderDay()): number | undefined {
  const due = loanDay(dueDate);
  return due ? (Date.parse(due) - Date.parse(today)) / 864e5 : undefined;
}

const STATES: Partial<Record<string, string>> = {
  SUBMITTED_AND_PENDING_APPROVAL: 'lender-is-checking',
  DOCUMENT_COLLECTED_AND_PENDING_VERIFICATION: 'lender-is-checking',
  DOCUMENT_TAGGED_AND_PENDING_VERIFICATION: 'lender-is-checking',
  DOCUMENT_VERIFIED_AND_PENDING_APPROVAL: 'lender-is-checking',
  APPLICATION_VERIFIED_PENDING_APPROVAL: 'lender-is-checking',
  DOCUMENT_REJECTED_AND_PENDING_ACTION: 'lender-needs-a-document',
  APPROVED: 'loan-approved',
  BLOCKED: 'loan-approved',
  REJECTED: 'loan-rejected',
  NOT_UTILISED: 'loan-not-used',
  CLOSED_OBLIGATIONS_MET: 'loan-paid-back',
  CLOSED_WRITTEN_OFF: 'loan-written-off',
  CLOSED_RESCHEDULE_OUTSTANDING_AMOUNT: 'loan-replaced',
};

/** The status of a loan or a loan request as the user reads it. */
export function loanStatusOf(loan: Loan, today?: string): ShownStatus {
  const word = STATES[loan.internalStatus ?? ''];
  if (word) return shownStatus(toneOf(loan.internalStatus), word);
  // All other loans are running, including those with a status that the app doesn't know.
  if (numberOf(loan.amountBeingBooked)) return shownStatus('info', 'repayment-is-being-booked');
  const left = daysLeft(loan, today);
  if (left === undefined) return shownStatus('info', 'loan-under-way');
  // Lenders may close a repaid loan later.
  if (loan.closedOnDate || numberOf(loan.dueAmount) === 0) return shownStatus('good', 'loan-paid-back');
  if (left < 0) return shownStatus('bad', 'overdue-since', { date: shortDay(loanDay(loan.dueDate)) });
  if (left < 2) return shownStatus('wait', left ? 'due-tomorrow' : 'due-today');
  return left > 7 ? shownStatus('good', 'on-time') : shownStatus('wait', 'due-in-days', { count: left });
}

/**
 * The borrowed amount of a loan, its costs and the total to repay. Lenders write 0 for a missing amount; missing interest counts as 0. If
 * any other part is unknown, so is the total.
 */
export function sumsOfLoan(loan: Loan) {
  const borrowed = numberOf(loan.approvedAmount) || numberOf(loan.requestedAmount) || undefined;
  const interest = numberOf(loan.interestAmount);
  const charges = (loan.additionalCharges ?? []).map(({ name, amount }) => ({ name, amount: numberOf(amount) }));
  const parts = [borrowed, interest ?? 0, ...charges.map(({ amount }) => amount)];
  const repay = parts.includes(undefined) ? undefined : totalOf(parts, loan.currencyDetail?.currency_code);
  return { borrowed, interest, charges, repay };
}

/** Whether a repayment in this state was made. In any other state, maybe nobody has paid yet. */
const WAS_MADE: Partial<Record<string, boolean>> = { PENDING: true, COMPLETED: true, REJECTED: false, FAILED: false, REVERSED: false };
/** `null` while only the user knows: an unpaid checkout may look the same as a paid one, or not be listed. */
export const wasRepaid = (payment?: CashTransaction): boolean | null =>
  WAS_MADE[payment?.currentStatus?.cashTransactionStatusType ?? ''] ?? null;
/** The bank has taken the money, but the lender hasn't booked it, so the next repayment has to wait. */
export const blocksRepayment = ({ currentStatus }: CashTransaction): boolean => currentStatus?.cashTransactionStatusType === 'PENDING';
export const isRepaymentPending = (payment: CashTransaction): boolean => wasRepaid(payment) === null || blocksRepayment(payment);
export function repaymentStatusOf(payment: CashTransaction): ShownStatus {
  if (isRepaymentPending(payment)) return shownStatus('info', 'being-confirmed');
  return wasRepaid(payment) ? shownStatus('good', 'repayment-received') : shownStatus('bad', 'not-paid');
}
