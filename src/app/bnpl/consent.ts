import { query } from '@app/core/address';
import { fullDay } from '@app/core/dates';
import { type Sum, sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { translate } from '@app/core/words';
import type { LoanConsentActionRequest, LoanConsentKfsRecord, LoanConsentRecord, LoanInfos } from '@app/records/credit';
import type { Fact } from '@app/ui/facts.component';

// Reads the contract under which a lender pays a seller now and the buyer repays the lender later, and creates the request with which the
// buyer accepts or rejects it.

/** The loan has this flag while the buyer pays for the order directly. */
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

/** Whether the record is complete enough for a decision: the loan exists, and its amount, seller and due date are known. */
export function isComplete(record?: LoanConsentRecord): boolean {
  const { seller, payment_due_date } = record?.contractDetails ?? {};
  return amountOf(record) > 0 && !!record?.loanDetails?.data?.id && !!seller?.name && !!fullDay(payment_due_date);
}
const hasFlag = (record: LoanConsentRecord | undefined, flag: keyof LoanInfos): boolean =>
  record?.loanDetails?.data?.additionalInfos?.[flag] === 'TRUE';
/** The buyer is paying for the order directly. Until that payment is settled, the amount to be financed is unknown. */
export const waitsForPayment = (record?: LoanConsentRecord): boolean => hasFlag(record, OWN_PAYMENT);
/** The order was paid or closed before anyone had decided on the loan. */
export const hasOfferEnded = (record?: LoanConsentRecord): boolean => hasFlag(record, 'OFFER_ENDED');

/** The buyer's approval, if the contract requires one. */
export const buyerApprovalOf = (record?: LoanConsentRecord) => record?.contractDetails?.approvals?.find(({ role }) => role === 'BUYER');

export const chargesOf = (record?: LoanConsentRecord): Charge[] => record?.loanDetails?.data?.terms?.charges ?? [];
export const penaltyOf = (charges: readonly Charge[]): Charge | undefined => charges.find(({ name }) => name === 'overdue penalty');

export function chargeText({ amount, rate }: Charge): string {
  if (rate !== undefined) return translate('late-rate', { rate: String(rate) });
  return sumText({ amount, currency: CURRENCY });
}
/** The cost of a late repayment, as far as the contract specifies it. */
export const penaltyText = (penalty?: Charge): string => (penalty && chargeText(penalty)) || translate('charges-may-be-added');

/** Identifies the order, because several contracts may be pending. The seller's amount shows only if it is in another currency. */
export function orderFactsOf({ contractDetails: { order_number, paid_to_seller: paid } = {} }: LoanConsentRecord): Fact[] {
  return [
    { label: translate('order-number'), value: order_number },
    { label: translate('seller-gets'), value: paid?.amount && paid.currency !== CURRENCY ? sumText(paid) : '' },
  ];
}

interface Decision {
  contractId: string;
  actionUserId: string;
  /** Only for an acceptance: the ID of the statement that was read, and the one-time code. */
  consent?: { kfsId: LoanConsentKfsRecord['kfsId']; otp: string };
}

/** The request that accepts or rejects a contract, including the data of the message to the seller. */
export function decisionRequest(record: LoanConsentRecord, { contractId, actionUserId, consent }: Decision): LoanConsentActionRequest {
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
      // The templates of the two messages have the buyer and the amount in a different order.
      templatePlaceholders: { '1': contract.seller?.name, '2': consent ? buyer : amount, '3': consent ? amount : buyer },
      dynamicUrlInput: '/seller/payment-status' + query({ loanId, contractId, buyerId: actionUserId }),
    },
    ...consent,
  };
}
