// Credit lines, the loans that a business gets for its trade, and what their lenders ask for.

import type { Currency } from './lists';
import type { CashTransaction } from './wallet';

/** Something the business can borrow or pay with. "Zoltra Credit" is the credit line. */
export interface FinancialProductEntry {
  name: string;
  show: boolean;
  transactionStatus?: string;
  currency_code?: string;
  loansLimit?: { one: number; two: number; three: number };
  transcationDetail?: {
    limit?: number;
    percentage?: number;
    approvedLimit?: number | string;
    tfPercentage?: number;
    tfAmount?: number;
    pgData?: CreditLine;
  };
  limit?: { loanProductId: { name: string }; amount: number; overAllAmount: number }[];
}

export interface FinancialProducts {
  data: FinancialProductEntry[];
  organizationCurrency?: Currency;
}

interface LoanReference {
  loanId: number;
  refId: string;
}

export interface CreditLine {
  pgStatus?: string | null;
  allowedLimit?: number | null;
  availableLimit?: number | null;
  loans?: CreditLineLoan[] | null;
  mandates?: Mandate[] | null;
  loanAgreementStatus?: LoanReference[] | null;
  loanAgreementRedirectionStatus?: LoanReference[] | null;
  loanAgreementExpiryDateOn?: LoanReference[] | null;
  loanAgreementDocumentId?: LoanReference[] | null;
  loanAgreementTransactionId?: LoanReference[] | null;
  enachMandateStatus?: LoanReference[] | null;
}

export interface CreditLineLoan {
  id: number;
  status?: string | null;
  loanProductId: number;
  lender?: { id: number };
  applicants?: { userId: string; phoneNumber?: string; name: string }[];
  loanAdditionalInfos?: { refType: string; refId: string }[];
  allowedLimit?: number;
  product?: { name: string };
}

export interface Mandate {
  id: number;
  lenderId: number;
  loanId: number;
  active: boolean;
  mandateType?: string | null;
  mandateStatus?: string | null;
  mandateRedirectionStatus?: string | null;
  amount?: number;
  mandateId: string;
  transactionId: string;
  expiryDate?: string;
  /** JSON text. */
  mandateDetails?: string;
}

export interface GuaranteeProduct {
  id: number;
  name: string;
  loanType: number;
  maxPrincipal: number;
}

export interface GuaranteeProducts {
  success: boolean;
  data?: { pgEnabledLoanProducts?: GuaranteeProduct[] | null; loans?: CreditLineLoan[] | null } | null;
}

export interface GuaranteeApplication {
  userId: string;
  name: string;
  contactNumber: string;
  ext?: string;
  country?: string;
  wallet: false;
  loanProduct: { loanProductId: number; name: string; loanType: number; expectedDisbursementDate: string; maxPrincipal: number };
  isLoanPresent: boolean;
  isApprovedLoan: boolean;
  userRealmId: string | number;
  tf: true;
  providerName: 'vemo';
  loanId?: number;
}

export interface AgreementRequest {
  userId: string;
  loanId: number;
  partner: 'digio';
  retrigger: true;
  signers: { identifier: string; name: string; sign_type: 'electronic' }[];
  templateValues: object;
}

export interface BankStatementRequest {
  userId: string;
  loanId: number | string;
  processingType: string;
  returnUrl: string;
  sourceSystem: string;
  userTypeActionName: string;
  acceptancePolicy?: unknown;
}

export interface LoanProduct {
  id: number;
  name: string;
  loanTypeName: string;
  /** 0: the main programme. */
  loanType: number | string;
  additionalInfo?: { programMaxCapInPercentage?: number };
  currencyDetails?: { currency_code: string };
  maxDurationInDays?: number;
}

export interface LoanTerms {
  minPrincipal: number;
  maxCap: number;
  minDurationInDays: number;
  maxDurationInDays: number;
  interestAmount: number;
  loanPurposeId: number;
  loanPurposeName: string;
  additionalCharges?: { name?: string; amount: number }[];
  additionalData?: {
    defaultRequestePercentageForSlider?: number;
    defaultRequesteDaysForSlider?: number;
    /** The penalty on late repayments, in per cent per month. */
    overduePenaltyPct?: number;
  };
}

/** A loan, or the request for one. Dates are written "DD-MM-YYYY". */
export interface Loan {
  loanId?: number;
  loanRequestId?: number;
  orderId?: number;
  isDomestic?: boolean;
  roomId?: string;
  approvedAmount?: number;
  requestedAmount?: number;
  interestAmount?: number;
  additionalCharges?: { name?: string; amount: number }[];
  requestedDate?: string;
  approvedOnDate?: string;
  actualDisbursementDate?: string;
  loanDisbursementAccount?: LoanAccount;
  dueDate?: string;
  closedOnDate?: string;
  approvedTenureInDays?: number;
  requestedTenureInDays?: number;
  internalStatus?: string;
  currencyDetail?: { currency_code: string };
  /** The amount that is still to be repaid. */
  dueAmount?: number;
  /** Repaid, but not booked by the lender yet. Until it is booked, no further repayment is possible. */
  amountBeingBooked?: number | string;
  /** The number of the order that the loan pays for. */
  docNumber?: string;
  itemName?: string;
}

export interface LoanRequestBody {
  input: {
    customerName?: string;
    customerRealmIdentifier?: string;
    customerSystemUserId?: string;
    triggerName?: string;
    triggererProfileId?: string;
    triggererOrgId?: string;
    triggererUserId?: string;
  };
  loanData: {
    loanAmount: number;
    loanPurposeId: number;
    loanPurposeName: string;
    tenureDays: number;
    interestAmount: number;
    interestAmountPct: number;
    additionalCharges?: { name?: string; amount: number }[];
    totalDisbursal: number;
    loanParentId: number | null;
    loanProgramId: number | null;
    loanProductId: number | null;
  };
}

export interface RepaymentAccountRecord {
  benificiery: {
    accountHolderName: string;
    accountNumber: string;
    bankCode: string;
    bankName: string;
    providerId: number;
    payeeUserId: string;
    referenceTypeId: string | number;
  };
}

export interface LoanSummaryRecord {
  id: number;
  dueAmount?: number | string | null;
  penaltyOutstanding?: number | string | null;
}

export interface WalletRepayment {
  contactNumber: string;
  otp: string;
  action: 'VERIFY';
  paymentMode: 'BANK';
  providerId: number;
  payeeUserId: string;
  accountNumber: string;
  amount: string;
  accountHolderName: string;
  bankCode: string;
  bankName: string;
  otherPartyContactNumber: null;
  receiver: string;
  vendorName: string;
  referenceType: 'LOAN';
  referenceTypeId: string | number;
  isLoanRepayment: true;
}

export interface RepaymentInitiationBody {
  sourceTransactionId: number;
  amount: number;
  provider: string;
  flow: string;
  repaymentType: 'PARTIAL' | 'FULL';
  lenderId: number | string;
}

/** The payment gateway's order, which the checkout opens with. */
export interface RepaymentInitiation {
  repaymentTransactionId: string;
  partnerOrderId: string;
  razorpayKeyId: string;
  amount: number;
  lenderName?: string;
}

export type LoanTransactionQuery = {
  fromDate: string;
  toDate: string;
  transactionRefType: string;
  loanId: number | string;
  pageSize: number;
  pageNo: number;
  transactionType: string;
};

export interface LenderApplication {
  providerId: number;
  providerName: string;
  applicationStatus: string;
}

// Lines of credit, their drawdowns and the contracts behind them

/** The lender's additional data about a loan. */
export interface LoanInfos {
  CLICK_WRAP_AGREEMENT_CONSENT?: string;
  LOAN_AGREEMENT_STATUS?: string;
  LOAN_AGREEMENT_REDIRECTION_STATUS?: string;
  LOAN_AGREEMENT_REDIRECTION_MESSAGE?: string;
  LOAN_AGREEMENT_DOCUMENT_ID?: string;
  LOAN_AGREEMENT_TRANSACTION_ID?: string;
  PRE_PAYMENT_ENABLED?: string;
  OWN_PAYMENT_UNDER_WAY?: string;
  OFFER_ENDED?: string;
}

/** The account that the loan is paid out to. */
export interface LoanAccount {
  accountNumber?: string | number;
  accountHolderName?: string;
  bankCode?: string;
  bankName?: string;
  accountType?: string;
  accountDataType?: string;
  status?: string;
  accountBranchName?: string;
}

/** A line of credit, with the money that was drawn from it. */
export interface LocLoan {
  loan: { id: number; additionalInfos?: LoanInfos };
  loanProductDetails: { id: number; lenderId: number };
  childLoans?: ChildLoan[];
  mandate?: { eligible?: boolean };
  /** Filled in by the app, from `limits` of `MultiLocLoanDetails`. */
  limit?: LoanLimit;
}

/** How much of a line of credit may be drawn for each purpose. */
export interface LoanLimit {
  identifier: string | number;
  limitAtSubTypeLevel?: { loanSubType: string; maxDrawingPowerPercentage?: number }[];
}

/** Money drawn from a line of credit. Dates are written "YYYY-MM-DD". */
export interface ChildLoan {
  id: number;
  parentId: number;
  loanSubType: string;
  loanStatus: string;
  proposedPrincipal?: number | string;
  approvedPrincipal?: number | string;
  netDisbursalAmount?: number | string;
  currencyDetail?: { currency_code: string };
  createdDate?: string;
  submittedOnDate?: string;
  disbursedOnDate?: string | null;
  closedOnDate?: string | null;
  loanDisbursementAccount?: LoanAccount;
  summary?: {
    overDue?: boolean;
    expectedMaturityDate?: string;
    totalOutstanding?: number | string;
    totalRepaymentPendingReconciliation?: number | string;
  };
  additionalInfos?: LoanInfos;
}

/** The contract between buyer and seller that a loan pays for. */
export interface LoanCollateral {
  payload?: {
    externalReferenceId?: string;
    totalAmount?: number;
    paymentDueDate?: number | string;
    approvals?: Approval[];
    /** `partyType` 1 is the buyer, 2 is the seller. */
    freeFlowEntityPartyDTOList?: { partyType: number | string; name: string }[];
    freeFlowEntityAdditionalInfoDTOList?: { infoType: string; value: string }[];
  };
}

export interface Approval {
  role: string;
  status: string;
}

export interface ContractHistory {
  loans: ChildLoan[];
  collateral: LoanCollateral[];
  transactions: CashTransaction[];
  etms: { amount: number }[];
}

export interface MultiLocLoanDetails {
  locLoans: LocLoan[];
  childLoans: ChildLoan[];
  collateral: LoanCollateral[];
  limits: { limits: LoanLimit[] };
}

export interface ChildLoanProduct {
  loanSubType: string;
  loanProductAdditionalInfos?: { refKey: string }[];
  parentProductId: number;
}

export interface DrawdownRepayment {
  summary?: {
    id?: number;
    totalCostOfLoan?: number | string;
    totalExpectedRepayment?: number | string;
    totalRepaymentPendingReconciliation?: number | string;
    overDue?: boolean;
    expectedMaturityDate?: string;
  };
  payable?: Partial<Record<'totalAmount' | 'principal' | 'interest' | 'overdue' | 'charges', number | string>>;
  collateral?: LoanCollateral[];
  idfcRepayLimits?: unknown;
  loan?: ChildLoan;
  completedPayments?: Pick<CashTransaction, 'amount' | 'cashTransactionId' | 'additionalDetails'>[];
}

export interface CheckoutLimits {
  AMOUNTS?: { MIN_AMOUNT?: number | string; MAX_AMOUNT?: number | string };
  config?: { display?: object };
}

export interface RepaymentTransaction {
  transaction: CashTransaction[];
  loan?: ChildLoan;
  contractDetails?: LoanCollateral[];
  etm?: { amount: number }[];
}

/** The contract and the loan that a buyer consents to when buying now and paying later. */
export interface LoanConsentRecord {
  contractDetails?: {
    approvals?: Approval[];
    payment_due_date?: string;
    subvention_base_fee?: number;
    depriciation_subvention_factor?: number;
    depriciation_subvention_days?: number;
    seller?: { name?: string; phone?: string };
    buyer?: { name?: string; phone?: string };
    total_amount?: number | string;
    /** The number of the order that the lender pays, and what the seller gets for it, in the order's currency. */
    order_number?: string;
    paid_to_seller?: { amount: number; currency: string };
  };
  /** Missing while the lender is still preparing the loan. */
  loanDetails?: {
    data?: {
      id?: number;
      loanProductId?: number;
      parentId?: number;
      loanStatus?: string;
      additionalInfos?: LoanInfos;
      loanDisbursementAccount?: LoanAccount;
      terms?: { charges?: { name: string; amount?: number; rate?: number }[] };
    };
  };
}

export interface LoanConsentActionRequest {
  contractId: string;
  action: 'APPROVED' | 'REJECTED';
  /** JSON text. */
  seller_bank_details: string;
  payment_due_date?: string;
  subvention_base_fee?: number;
  depriciation_subvention_factor?: number;
  depriciation_subvention_days?: number;
  loanId?: number;
  loanProductId?: number;
  parentLoanId?: number;
  actionUserId: string;
  notification: {
    phone?: string;
    role: 'BUYER';
    templatePlaceholders: Record<'1' | '2' | '3', string | number | undefined>;
    dynamicUrlInput: string;
  };
  kfsId?: string;
  otp?: string;
}

export interface LoanConsentKfsRecord {
  kfsUrl: string;
  kfsId: string;
  data: { loanDetails: { loanAmount: number } };
}

export interface ConsentCodeRequest {
  contactNumber?: string;
  referenceType: 'ORDER_REQUEST_APPROVAL';
  external_reference_id: string;
  resend: boolean;
  amount: number;
}

// Documents that a lender asks for again

export interface RecollectionCheck {
  lenderId: number;
  isDocUploadNeeded: boolean;
  isAnyDocMandatory: boolean;
  limitAcceptancePending: boolean;
}

export interface LoanAction {
  id: number;
  action: string;
  actionStatus: string;
}

export interface DigitalAsset {
  id: number;
  name: string;
  status: string;
  rejectionDetails?: { timestamp: number | string; subClassification?: string; classification?: string; comment?: string }[];
  collectionRequestId: number;
  userId: string;
  realmId: string;
}

export interface RecollectionTasks {
  collectionRequest: { assets: { digitalAssetId: number; isMandatory: boolean | string; group?: string }[] };
  digitalAssets: DigitalAsset[];
  loanDetails: { loanSubType: string };
}

export interface LenderMandate {
  id: number;
  mandateId: string;
  umrn?: string;
  status: string;
  active: boolean;
  mandatory?: boolean;
  mandateType: string;
  transactionId?: string;
}

export interface LenderMandates {
  lenderId: number;
  eligible: boolean;
  finalValidatedNachMandates?: LenderMandate;
  data: LenderMandate[];
}

// Requests to finance a purchase

interface PartyAddress {
  phoneNumber?: string;
  phoneNumberExt?: string;
  phoneNumberCode?: string;
}
/** The address and contact data of the buyer or the seller. All fields but the phone's begin with the side: `customerCity`, `vendorCity`. */
type PartyOf<Side extends string> = Partial<
  Record<
    `${Side}${'AddressLine1' | 'AddressLine2' | 'State' | 'City' | 'Country' | 'Pincode' | 'Email' | 'CountryId' | 'StateId' | 'CityId' | 'RealmIdentifier' | 'SystemUserId' | 'OrganizationId' | 'ProfileId' | 'OrganizationName'}`,
    string | null
  >
> &
  PartyAddress;

/** A product that is to be bought. */
export interface FinanceRequestLine {
  isNewProduct: false;
  itemSourceId: string;
  itemSourceType: 'Product';
  itemMediaUrl?: string;
  itemName?: string;
  itemDescription?: string;
  quantity: number;
  unitName?: string;
  unitCode?: string;
  categoryId?: string;
  hsnCode?: string;
  subCategoryId?: unknown;
  rate?: string;
  amount?: number;
  amountWithTax?: number;
}

export interface FinanceRequestDocument {
  documentTypeId: string;
  documentType: string;
  mediaUrl: string;
  mediaId: string;
  fileName: string;
  size?: number;
  visibility: string;
}

export interface FinanceRequestRecord {
  customerDetails: PartyOf<'customer'> & { userId?: string };
  vendorDetails: PartyOf<'vendor'>;
  productsDetails: FinanceRequestLine[];
  documents: FinanceRequestDocument[];
  systemUserId: string;
  realmIdentifier?: string;
  userId?: string;
  organizationId?: string;
  sellerOrganizationId?: string;
  tradeType: string;
  currencyCode?: string;
  currency?: string;
  remarks: string;
  requestedAmount: number;
}

/** A finance request from the server. Fields that nobody has filled in yet may be missing or null. */
export type FinanceRequest = { [K in keyof FinanceRequestRecord]?: FinanceRequestRecord[K] | null } & {
  _id: string;
  /** "Requested", "Approved", "Rejected". */
  status?: string | null;
};

export interface AuditEntry {
  action: string;
  userName: string;
  createdAt: string;
}
