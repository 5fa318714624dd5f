import { dayOf, fullDay, lenderDay } from '@app/core/dates';
import { entriesOf } from '@app/core/entries';
import { sumsOf, sumText, toCoins } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { translate } from '@app/core/words';
import type { DrawingRepayment } from '@app/records/credit';
import type { BillLine } from '@app/ui/bill.component';
import type { Fact } from '@app/ui/facts.component';
import { COLLATERAL_INFO_TYPE } from '@app/zg-loan/zg-loan-enum.service';
import { CURRENCY } from '../consent';
import {
  consentDayOf,
  type Drawing,
  findAdditionalInfo,
  getPartyFromCollateral,
  isActive,
  isClosed,
  isRepaid,
  loanAmountOf,
} from '../drawings';

type RepaymentStatus = 'Due' | 'Over-Due' | 'Paid';
export const filterLoan = (loan: Drawing): RepaymentStatus =>
  isClosed(loan) ? 'Paid' : isActive(loan) && loan.summary?.overDue ? 'Over-Due' : 'Due';

export const amountFormatter = (amount: unknown): string =>
  numberOf(amount) ? sumText({ amount: numberOf(amount)!, currency: CURRENCY }) : '';
export const fact = (word: string, value: string | number | null | undefined): Fact => ({ label: translate(word), value });

/**
 * What is still to be paid back, everything included and to the coin, since interest may come to parts of one: the one figure
 * that is shown, checked and sent. Unknown isn't nothing.
 */
export function owedOf({ payable, summary }: DrawingRepayment): number | undefined {
  const [whole, expected] = [payable?.totalAmount, summary?.totalExpectedRepayment].map(numberOf);
  const owed = whole || (expected ?? whole);
  return owed === undefined ? undefined : toCoins(owed, CURRENCY);
}

/** Lenders book what they pay out at night: until then nothing can be paid back. */
export const isPaidOutToday = ({ disbursedOnDate }: { disbursedOnDate?: string | null }): boolean =>
  !!disbursedOnDate && dayOf(disbursedOnDate) === lenderDay();

/** What one drawing costs, who was paid with it, and what was paid back. */
export function factsOf(details: DrawingRepayment, loan: Drawing) {
  const { payable, collateral } = details;
  const completedPayments = entriesOf(details.completedPayments);
  const contract = collateral?.[0];
  const status = filterLoan(loan);
  const owed = owedOf(details);
  const isCounted = owed !== undefined && isActive(loan) && status !== 'Paid';
  const line = (word: string, amount?: number | string): BillLine => ({ label: translate(word), amount: numberOf(amount) });
  const repaid = sumsOf(completedPayments.map(({ amount }) => ({ amount, currency: CURRENCY })))[0]?.amount;
  // A contract without interest for the seller counts none, and is still repaid by its day.
  const days = Number(findAdditionalInfo(contract, COLLATERAL_INFO_TYPE.DEPRICIATION_SUBVENTION_DAYS));
  const parts = [
    line('principal', payable?.principal),
    line('interest', payable?.interest),
    line('overdue-penalty', payable?.overdue),
    line('charges', payable?.charges),
  ].filter(({ amount }) => amount);
  const [borrowed, agreed] = [loanAmountOf(loan), contract?.payload?.totalAmount].map(amountFormatter);
  return {
    // One part alone is the whole.
    charges: isCounted ? [...(parts.length > 1 ? parts : []), line('total-amount-to-be-repaid', owed)] : [],
    loanDetails: [
      fact('loan-id', loan.id),
      fact('loan-start-date', fullDay(loan.disbursedOnDate)),
      fact('loan-amount', borrowed),
      fact(
        'due-date',
        status === 'Paid' || isRepaid(loan) ? '' : fullDay(loan.summary?.expectedMaturityDate ?? contract?.payload?.paymentDueDate),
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
      fact('balance-payable', isCounted ? '' : amountFormatter(owed)),
    ],
    completePayments: completedPayments.map(({ amount, cashTransactionId, additionalDetails }) => ({
      text: amount,
      value: additionalDetails?.find(({ name }) => name === 'BANK_REFERENCE_NUMBER')?.value || String(cashTransactionId),
    })),
  };
}
