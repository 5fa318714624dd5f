/** Words that the loan services write and compare exactly, each under its own name. */
const words = <const W extends string>(...all: W[]) => Object.fromEntries(all.map(word => [word, word])) as { readonly [word in W]: word };

/** What a loan is for. */
export const LOAN_SUBTYPE = words('TRADE_FINANCE', 'PAYMENT_ASSURANCE_BNPL', 'COUNTER_PARTY_TRADE_FINANCE', 'EDI', 'EWI', 'EMI');

export const LOAN_STATUS = words(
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

/** How each side of a contract stands to it. */
export const LOANS_APPROVAL_STATUS = words('APPROVED', 'PENDING', 'REJECTED');

/** How a loan stands in the list of the business's contracts. */
export const TRANSACTION_STATUS = words(
  'SUCCESS',
  'IN_PROGRESS',
  'PENDING',
  'CONSENT_PENDING',
  'FAILED',
  'AUTHORISED',
  'REJECTED',
  'NOT_UTILISED',
);

/** What else is noted on a contract. */
export const COLLATERAL_INFO_TYPE = {
  DEPRICIATION_SUBVENTION_DAYS: 'depriciation_subvention_days',
  /** The loan that pays for it. */
  BNPL_CHILD_LOAN_ID: 'bnpl_child_loan_id',
  FINAL_TRADE_ACCEPTED_AT: 'final_trade_accepted_at',
} as const;
