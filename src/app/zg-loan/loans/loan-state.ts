import { lenderDay, shortDay } from '@app/core/dates';
import { numberOf } from '@app/core/numbers';
import { translate } from '@app/core/words';
import type { Loan } from '@app/records/credit';
import type { CashTransaction } from '@app/records/wallet';
import type { Tone } from '@app/ui/status.component';
import { totalOf } from './loan-cost';

export interface Standing {
  tone: Tone;
  text: string;
}
const said = (tone: Tone, word: string, values?: Record<string, string | number>): Standing => ({ tone, text: translate(word, values) });

/** "09-01-2027", as loans have their days, as "2027-01-09"; empty for anything else. */
export const loanDay = (written: string | null | undefined): string => {
  const [, day, month, year] = /^(\d\d)-(\d\d)-(\d{4})$/.exec(written ?? '') ?? [];
  return year ? `${year}-${month}-${day}` : '';
};

/** Days until a loan is due: 0 on the day itself, less when it is late. Nothing when no day is set. */
export function daysLeft({ dueDate }: Loan, today = lenderDay()): number | undefined {
  const due = loanDay(dueDate);
  return due ? (Date.parse(due) - Date.parse(today)) / 864e5 : undefined;
}

const STATES: Partial<Record<string, [Tone, string]>> = {
  SUBMITTED_AND_PENDING_APPROVAL: ['info', 'lender-is-checking'],
  DOCUMENT_COLLECTED_AND_PENDING_VERIFICATION: ['info', 'lender-is-checking'],
  DOCUMENT_TAGGED_AND_PENDING_VERIFICATION: ['info', 'lender-is-checking'],
  DOCUMENT_VERIFIED_AND_PENDING_APPROVAL: ['info', 'lender-is-checking'],
  APPLICATION_VERIFIED_PENDING_APPROVAL: ['info', 'lender-is-checking'],
  DOCUMENT_REJECTED_AND_PENDING_ACTION: ['wait', 'lender-needs-a-document'],
  APPROVED: ['good', 'loan-approved'],
  BLOCKED: ['good', 'loan-approved'],
  REJECTED: ['bad', 'loan-rejected'],
  NOT_UTILISED: ['off', 'loan-not-used'],
  CLOSED_OBLIGATIONS_MET: ['good', 'loan-paid-back'],
  CLOSED_WRITTEN_OFF: ['off', 'loan-written-off'],
  CLOSED_RESCHEDULE_OUTSTANDING_AMOUNT: ['off', 'loan-replaced'],
};

/** Where a loan, or the request for one, stands in its reader's words. */
export function standingOf(loan: Loan, today?: string): Standing {
  const state = STATES[loan.internalStatus ?? ''];
  if (state) return said(...state);
  if (loan.internalStatus === 'ACTIVE' && numberOf(loan.amountBeingBooked)) return said('info', 'repayment-is-being-booked');
  const left = loan.internalStatus === 'ACTIVE' ? daysLeft(loan, today) : undefined;
  if (left === undefined) return said('info', 'loan-under-way');
  if (left < 0) return said('bad', 'overdue-since', { date: shortDay(loanDay(loan.dueDate)) });
  if (left < 2) return said('wait', left ? 'due-tomorrow' : 'due-today');
  return left > 7 ? said('good', 'on-time') : said('wait', 'due-in-days', { count: left });
}

/**
 * What a loan was, cost and still costs. An amount of zero counts as not said, as the lender writes it, and interest that isn't
 * said as none. Without any other part nobody knows what they come to.
 */
export function sumsOfLoan(loan: Loan) {
  const borrowed = numberOf(loan.approvedAmount) || numberOf(loan.requestedAmount) || undefined;
  const interest = numberOf(loan.interestAmount);
  const charges = (loan.additionalCharges ?? []).map(({ name, amount }) => ({ name, amount: numberOf(amount) }));
  const parts = [borrowed, interest ?? 0, ...charges.map(({ amount }) => amount)];
  const repay = parts.includes(undefined) ? undefined : totalOf(parts, loan.currencyDetail?.currency_code);
  return { borrowed, interest, charges, repay };
}

const REPAYMENTS: Partial<Record<string, [Tone, string]>> = {
  COMPLETED: ['good', 'repayment-received'],
  REJECTED: ['bad', 'not-paid'],
  FAILED: ['bad', 'not-paid'],
  REVERSED: ['bad', 'not-paid'],
};
export const isOnItsWay = ({ currentStatus }: CashTransaction): boolean => !REPAYMENTS[currentStatus?.cashTransactionStatusType];
export const repaymentStanding = ({ currentStatus }: CashTransaction): Standing =>
  said(...(REPAYMENTS[currentStatus?.cashTransactionStatusType] ?? (['info', 'being-confirmed'] as const)));
