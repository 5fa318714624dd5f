import { storedDay, fullDay, lenderDay } from '@app/core/dates';
import { entriesOf } from '@app/core/entries';
import { sumsOf, sumText, roundAmount } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { translate } from '@app/core/words';
import type { DrawdownRepayment } from '@app/records/credit';
import type { BillLine } from '@app/ui/bill.component';
import type { Fact } from '@app/ui/facts.component';
import { COLLATERAL_INFO_TYPE } from '@app/zg-loan/zg-loan-enum.service';
import { CURRENCY } from '../consent';
import {
  consentDayOf,
  type Drawdown,
  findAdditionalInfo,
  getPartyFromCollateral,
  isActive,
  isClosed,
  isRepaid,
  loanAmountOf,
} from '../drawdowns';

type RepaymentStatus = 'Due' | 'Over-Due' | 'Paid';
/** Whether a loan is due, overdue or paid. */
export function filterLoan(loan: Drawdown): RepaymentStatus {
  if (isClosed(loan)) return 'Paid';
  return isActive(loan) && loan.summary?.overDue ? 'Over-Due' : 'Due';
}

/** Empty for 0 and for an unknown amount. */
export const amountFormatter = (amount: unknown): string =>
  numberOf(amount) ? sumText({ amount: numberOf(amount)!, currency: CURRENCY }) : '';
export const fact = (word: string, value: string | number | null | undefined): Fact => ({ label: translate(word), value });

/**
 * The total that is still due, rounded to the currency's smallest unit because interest may have fractions. The same amount is shown,
 * checked and sent. `undefined` when it is unknown, which is not the same as 0.
 */
export function owedOf({ payable, summary }: DrawdownRepayment): number | undefined {
  const total = numberOf(payable?.totalAmount);
  const expected = numberOf(summary?.totalExpectedRepayment);
  // The total may be 0 although a repayment is still expected.
  const owed = total || (expected ?? total);
  return owed === undefined ? undefined : roundAmount(owed, CURRENCY);
}

/** Lenders book their payouts overnight, so a drawdown can't be repaid on the day it is paid out. */
export const isPaidOutToday = ({ disbursedOnDate }: { disbursedOnDate?: string | null }): boolean =>
  !!disbursedOnDate && storedDay(disbursedOnDate) === lenderDay();

/** The details of one drawdown: its costs, the seller who was paid with it, and the repayments. */
export function factsOf(details: DrawdownRepayment, loan: Drawdown) {
  const { payable, collateral } = details;
  const completedPayments = entriesOf(details.completedPayments);
  const contract = collateral?.[0];
  const owed = owedOf(details);
  const hasBill = owed !== undefined && isActive(loan);
  const line = (word: string, amount?: number | string): BillLine => ({ label: translate(word), amount: numberOf(amount) });
  const repaid = sumsOf(completedPayments.map(({ amount }) => ({ amount, currency: CURRENCY })))[0]?.amount;
  // The number of interest-free days. Contracts without them have only a due date.
  const days = Number(findAdditionalInfo(contract, COLLATERAL_INFO_TYPE.DEPRICIATION_SUBVENTION_DAYS));
  const parts = [
    line('principal', payable?.principal),
    line('interest', payable?.interest),
    line('overdue-penalty', payable?.overdue),
    line('charges', payable?.charges),
  ].filter(({ amount }) => amount);
  const borrowed = amountFormatter(loanAmountOf(loan));
  const agreed = amountFormatter(contract?.payload?.totalAmount);
  return {
    // A single item would only repeat the total.
    charges: hasBill ? [...(parts.length > 1 ? parts : []), line('total-amount-to-be-repaid', owed)] : [],
    loanDetails: [
      fact('loan-id', loan.id),
      fact('loan-start-date', fullDay(loan.disbursedOnDate)),
      fact('loan-amount', borrowed),
      fact(
        'due-date',
        isClosed(loan) || isRepaid(loan) ? '' : fullDay(loan.summary?.expectedMaturityDate ?? contract?.payload?.paymentDueDate),
      ),
    ],
    disbursalDetails: [
      fact('lent-for', getPartyFromCollateral(contract, 1)?.name),
      fact('lent-to', getPartyFromCollateral(contract, 2)?.name),
      fact('account-number', loan.loanDisbursementAccount?.accountNumber),
      fact('transaction-initiation', fullDay(loan.createdDate?.slice(0, 10))),
      fact('consent-provided-on', fullDay(consentDayOf(loan, contract))),
      fact('transaction-reference', loan.id),
    ],
    collateralDetails: [
      fact('repayment-period', days ? translate('{count} days', { count: days }) : ''),
      fact('transaction-amount', agreed === borrowed ? '' : agreed),
      fact('paid-amount', amountFormatter(repaid)),
      fact('balance-payable', hasBill ? '' : amountFormatter(owed)),
    ],
    completePayments: completedPayments.map(({ amount, cashTransactionId, additionalDetails }) => ({
      amount,
      reference: additionalDetails?.find(({ name }) => name === 'BANK_REFERENCE_NUMBER')?.value || String(cashTransactionId),
    })),
  };
}
