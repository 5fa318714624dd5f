import { localDay, fullDay, shortDay } from '@app/core/dates';
import type { RepaymentTransaction } from '@app/records/credit';
import { consentDayOf, getPartyFromCollateral, loanAmountOf } from '../drawdowns';
import { amountFormatter, fact } from '../repay-loan-detail/drawdown-facts';

export type PaymentStatus = 'Successful' | 'Failed' | 'Pending';

/** The status in the lender's books, which counts more than the checkout's result. */
export function drawdownPaymentStatusOf({ transaction }: RepaymentTransaction): PaymentStatus {
  const status = transaction?.[0]?.currentStatus?.cashTransactionStatusType;
  if (status === 'COMPLETED') return 'Successful';
  return ['REJECTED', 'FAILED', 'REVERSED'].includes(status) ? 'Failed' : 'Pending';
}

export function factsOfRepayment(answer: RepaymentTransaction) {
  const { transaction, etm, loan, contractDetails } = answer;
  const [payment] = transaction ?? [];
  const contract = contractDetails?.[0];
  const reference = payment?.additionalDetails?.find(({ name }) => name === 'BANK_REFERENCE_NUMBER')?.value;
  return {
    disbursalDetails: [
      fact('lent-for', getPartyFromCollateral(contract, 1)?.name),
      fact('lent-to', getPartyFromCollateral(contract, 2)?.name),
      fact('account-number', loan?.loanDisbursementAccount?.accountNumber),
      fact('transaction-initiation', fullDay(loan?.createdDate?.slice(0, 10))),
      fact('consent-provided-on', fullDay(consentDayOf(loan, contract))),
      fact('transaction-reference', loan?.id),
    ],
    loanDetails: [
      fact('loan-id', loan?.id),
      fact('loan-start-date', fullDay(loan?.disbursedOnDate?.slice(0, 10))),
      fact('loan-amount', amountFormatter(loanAmountOf(loan))),
      // A failed payment has repaid nothing, so it shows no repayment.
      ...(drawdownPaymentStatusOf(answer) === 'Failed'
        ? []
        : [
            fact('repayment-amount', amountFormatter(etm?.[0]?.amount) || amountFormatter(payment?.amount)),
            fact('repayment-date', shortDay(payment?.transactionDate && localDay(payment.transactionDate))),
          ]),
      fact('repayment-utr', reference || payment?.cashTransactionId),
    ],
  };
}
