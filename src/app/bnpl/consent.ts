import { query } from '@app/core/address';
import { type Sum, sumText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { LoanConsentActionRequest, LoanConsentKfsRecord, LoanConsentRecord } from '@app/records/credit';

/** These loans are in rupees only. */
export const CURRENCY = 'INR';

type Charge = LoanConsentRecord['loanDetails']['data']['terms']['charges'][number];

export const sumOf = (record: LoanConsentRecord): Sum => ({ amount: record.contractDetails.total_amount, currency: CURRENCY });

/** What the buyer has said, if the contract asks them. */
export const buyerApprovalOf = (record?: LoanConsentRecord) => record?.contractDetails?.approvals?.find(({ role }) => role === 'BUYER');

export const chargesOf = (record?: LoanConsentRecord): Charge[] => record?.loanDetails?.data?.terms?.charges ?? [];
export const penaltyOf = (charges: readonly Charge[]): Charge | undefined => charges.find(({ name }) => name === 'overdue penalty');

export function chargeText({ amount, rate }: Charge): string {
  if (rate !== undefined) return translate('late-rate', { rate: String(rate) });
  return amount === undefined ? '' : sumText({ amount, currency: CURRENCY });
}

interface Decision {
  contractId: string;
  actionUserId: string;
  /** Consent names the statement that was read, and carries the code. */
  consent?: { kfsId: LoanConsentKfsRecord['kfsId']; otp: string };
}

/** The buyer's word about exactly this contract, with what its seller is told. */
export function decisionOn(record: LoanConsentRecord, { contractId, actionUserId, consent }: Decision): LoanConsentActionRequest {
  const { contractDetails: contract, loanDetails } = record;
  const { id: loanId, loanProductId, parentId, loanDisbursementAccount: account } = loanDetails.data;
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
