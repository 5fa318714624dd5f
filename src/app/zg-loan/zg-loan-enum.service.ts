/** Constants whose values equal their names, exactly as the loan services write them. */
const enumOf = <const W extends string>(...all: W[]) => Object.fromEntries(all.map(word => [word, word])) as { readonly [word in W]: word };

/**
 * The purpose of a loan, such as a trade (TRADE_FINANCE) or paying the seller of a guaranteed order (PAYMENT_ASSURANCE_BNPL).
 * EDI, EWI and EMI are loans that are repaid in daily, weekly or monthly instalments.
 */
export const LOAN_SUBTYPE = enumOf('TRADE_FINANCE', 'PAYMENT_ASSURANCE_BNPL', 'COUNTER_PARTY_TRADE_FINANCE', 'EDI', 'EWI', 'EMI');

export const LOAN_STATUS = enumOf(
  'DRAFT',
  'BLOCKED',
  'SUBMITTED_AND_PENDING_APPROVAL',
  'DOCUMENT_COLLECTED_AND_PENDING_VERIFICATION',
  'DOCUMENT_TAGGED_AND_PENDING_VERIFICATION',
  'DOCUMENT_VERIFIED_AND_PENDING_APPROVAL',
  'DOCUMENT_REJECTED_AND_PENDING_ACTION',
  'APPLICATION_VERIFIED_PENDING_APPROVAL',
  'APPROVED',
  'ACTIVE',
  'CLOSED_RESCHEDULE_OUTSTANDING_AMOUNT',
  'CLOSED_WRITTEN_OFF',
  'CLOSED_OBLIGATIONS_MET',
  'REJECTED',
  'NOT_UTILISED',
);

/** The decision of each party to a contract. */
export const LOANS_APPROVAL_STATUS = enumOf('APPROVED', 'PENDING', 'REJECTED');

/** The status of a loan in the list of the business's contracts. */
export const TRANSACTION_STATUS = enumOf(
  'SUCCESS',
  'IN_PROGRESS',
  'PENDING',
  'CONSENT_PENDING',
  'FAILED',
  'AUTHORISED',
  'REJECTED',
  'NOT_UTILISED',
);

/** The types of additional information on a contract. */
export const COLLATERAL_INFO_TYPE = {
  /** The number of days for which the seller bears the interest. */
  DEPRICIATION_SUBVENTION_DAYS: 'depriciation_subvention_days',
  /** The ID of the loan that pays for the contract. */
  BNPL_CHILD_LOAN_ID: 'bnpl_child_loan_id',
  FINAL_TRADE_ACCEPTED_AT: 'final_trade_accepted_at',
} as const;
