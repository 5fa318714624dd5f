import { query } from '@app/core/address';
import { fullDay } from '@app/core/dates';
import { type Sum, sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { translate } from '@app/core/words';
import type { LoanConsentActionRequest, LoanConsentKfsRecord, LoanConsentRecord, LoanInfos } from '@app/records/credit';
import type { Fact } from '@app/ui/facts.component';

/** What a loan notes while its buyer is paying the order themselves. */
export const OWN_PAYMENT = 'OWN_PAYMENT_UNDER_WAY';

/** These loans are in rupees only. */
export const CURRENCY = 'INR';

interface Charge {
  name: string;
  amount?: number;
  rate?: number;
}

const amountOf = (record?: LoanConsentRecord): number => numberOf(record?.contractDetails?.total_amount) ?? NaN;
export const sumOf = (record: LoanConsentRecord): Sum => ({ amount: amountOf(record), currency: CURRENCY });

/** Nobody says yes or no to a loan that isn't written yet, nor without reading how much it is, who gets it and until when. */
export function isWhole(record?: LoanConsentRecord): boolean {
  const { seller, payment_due_date } = record?.contractDetails ?? {};
  return amountOf(record) > 0 && !!record?.loanDetails?.data?.id && !!seller?.name && !!fullDay(payment_due_date);
}
const isNoted = (record: LoanConsentRecord | undefined, note: keyof LoanInfos): boolean =>
  record?.loanDetails?.data?.additionalInfos?.[note] === 'TRUE';
/** The buyer is paying the order themselves: until that is settled, nobody knows what is left for the lender. */
export const waitsForPayment = (record?: LoanConsentRecord): boolean => isNoted(record, OWN_PAYMENT);
/** The order was paid or closed before anybody had decided. */
export const isOver = (record?: LoanConsentRecord): boolean => isNoted(record, 'OFFER_ENDED');

/** What the buyer has said, if the contract asks them. */
export const buyerApprovalOf = (record?: LoanConsentRecord) => record?.contractDetails?.approvals?.find(({ role }) => role === 'BUYER');

export const chargesOf = (record?: LoanConsentRecord): Charge[] => record?.loanDetails?.data?.terms?.charges ?? [];
export const penaltyOf = (charges: readonly Charge[]): Charge | undefined => charges.find(({ name }) => name === 'overdue penalty');

export function chargeText({ amount, rate }: Charge): string {
  if (rate !== undefined) return translate('late-rate', { rate: String(rate) });
  return sumText({ amount, currency: CURRENCY });
}

/** Which order it is for: several with one seller may wait, and one in another currency is owed in that of the loan all the same. */
export function orderFactsOf({ contractDetails: { order_number, paid_to_seller: paid } = {} }: LoanConsentRecord): Fact[] {
  return [
    { label: translate('order-number'), value: order_number },
    { label: translate('seller-gets'), value: paid?.amount && paid.currency !== CURRENCY ? sumText(paid) : '' },
  ];
}

interface Decision {
  contractId: string;
  actionUserId: string;
  /** Consent names the statement that was read, and carries the code. */
  consent?: { kfsId: LoanConsentKfsRecord['kfsId']; otp: string };
}

/** The buyer's word about exactly this contract, with what its seller is told. */
export function decisionOn(record: LoanConsentRecord, { contractId, actionUserId, consent }: Decision): LoanConsentActionRequest {
  const { contractDetails: contract = {}, loanDetails } = record;
  const { id: loanId, loanProductId, parentId, loanDisbursementAccount: account } = loanDetails?.data ?? {};
  const [buyer, amount] = [contract.buyer?.name, contract.total_amount];
  return {
    contractId,
    action: consent ? 'APPROVED' : 'REJECTED',
    seller_bank_details: JSON.stringify({
      accountNumber: account?.accountNumber,
      vpa: null,
      accountHolderName: account?.accountHolderName,
      bankCode: account?.bankCode,
      bankName: account?.bankName,
      accountType: account?.accountType,
      accountDataType: account?.accountDataType,
      status: account?.status,
      accountBranchName: account?.accountBranchName,
    }),
    payment_due_date: contract.payment_due_date,
    subvention_base_fee: contract.subvention_base_fee,
    depriciation_subvention_factor: contract.depriciation_subvention_factor,
    depriciation_subvention_days: contract.depriciation_subvention_days,
    loanId,
    loanProductId,
    parentLoanId: parentId,
    actionUserId,
    notification: {
      phone: contract.seller?.phone,
      role: 'BUYER',
      // The two messages name buyer and amount in different places.
      templatePlaceholders: { '1': contract.seller?.name, '2': consent ? buyer : amount, '3': consent ? amount : buyer },
      dynamicUrlInput: '/seller/payment-status' + query({ loanId, contractId, buyerId: actionUserId }),
    },
    ...consent,
  };
}
