import { lenderDay, shortDay } from '@app/core/dates';
import { numberOf } from '@app/core/numbers';
import { translate } from '@app/core/words';
import type { Loan } from '@app/records/credit';
import type { CashTransaction } from '@app/records/wallet';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';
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

/** Where a loan, or the request for one, stands in its reader's words. */
export function standingOf(loan: Loan, today?: string): Standing {
  const word = STATES[loan.internalStatus ?? ''];
  if (word) return said(toneOf(loan.internalStatus), word);
  // It runs, also where its lender names a state that isn't known here.
  if (numberOf(loan.amountBeingBooked)) return said('info', 'repayment-is-being-booked');
  const left = daysLeft(loan, today);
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

const REPAYMENTS: Partial<Record<string, string>> = {
  COMPLETED: 'repayment-received',
  REJECTED: 'not-paid',
  FAILED: 'not-paid',
  REVERSED: 'not-paid',
};
export const isOnItsWay = ({ currentStatus }: CashTransaction): boolean => !REPAYMENTS[currentStatus?.cashTransactionStatusType];
export function repaymentStanding({ currentStatus }: CashTransaction): Standing {
  const word = REPAYMENTS[currentStatus?.cashTransactionStatusType];
  return word ? said(toneOf(currentStatus.cashTransactionStatusType), word) : said('info', 'being-confirmed');
}
