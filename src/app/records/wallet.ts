import type { Phone } from './people';

/** A request for payment, or money that moved. */
export interface CashTransaction {
  id: number;
  cashTransactionId: number;
  amount: number;
  currencyCode?: string;
  orderId?: number;
  createdOrgName: string;
  /** The other side. Whoever has no account here has no ids either. */
  counterUserCreds?: { systemUserId?: string; organizationName: string; realm_id?: string };
  /** Who of the reader's own side has sent it. Not every record says so. */
  userCreds?: { systemUserId?: string; name?: string };
  currentStatus: { cashTransactionStatusType: string };
  transactionDate?: string;
  transactionType?: 'DEBIT' | 'CREDIT';
  /** "PAYMENT", "PARTY" for a withdrawal, "TOP_UP", "Record_Cash" for one outside the wallet, "LOAN". */
  transactionRefType?: string;
  transactionRefId?: number;
  dueDate?: string;
  /** What it is for. */
  remarks?: string;
  /** The number of its order. */
  docNumber?: string;
  /** The two sides of that order disagree. */
  isDisputed?: boolean;
  /** What was recorded as paid for that order, and its seller has not accepted. */
  deniedAmount?: number;
  /** What the seller of that order has got since it was made, for none that anybody has named. */
  unnamedAmount?: number;
  /** What whoever asks for money without naming an order has got since then, whatever for. */
  paidSinceAmount?: number;
  /** The record at which the reader says whether it has come, unless that stands with an order. */
  recordedPaymentId?: number;
  additionalDetails?: { name: string; value: string }[];
}

/** A bank account that somebody has entered who doesn't speak for the business: nobody is paid there before it is confirmed. */
interface Unconfirmed {
  /** Who can do so. */
  waitsFor?: string;
  /** In place of that, if its reader can: who has entered it, and the number of the account whose place it takes. */
  enteredBy?: string;
  replaces?: string;
}
/** What became of an account that was saved. */
export type SavedAccount = Pick<Unconfirmed, 'waitsFor'> | null;

export interface BankAccount extends Unconfirmed {
  id: number;
  bankName: string;
  accountNumber: string;
  accountHolderName: string;
  bankCode: string;
  bankAccountType?: string;
  providerId?: number;
  /** "Pending" as long as its bank hasn't confirmed the number. */
  status?: string;
}

export interface WalletPhone {
  organization?: {
    organization_name: string;
    organization_transaction_phone_number?: PhoneOfWallet;
    /** There while a wallet waits for its next phone, which is that of this user. */
    signer?: string;
  } | null;
}
export type PhoneOfWallet = Phone & { verification?: boolean };

export interface WalletAccount {
  /** What can be withdrawn. */
  amount?: number | string;
  balances?: { totalAmount?: number | string };
  account?: { accountNumber?: string | number; accountHolderName?: string };
  accountId?: string;
}
export interface WalletBalance {
  account_balance_response?: { data?: WalletAccount };
}

/** The wallet itself comes first among the "from" accounts; the first "to" account is never offered. */
export interface SelfBankAccountLists {
  fromList?: BankAccount[];
  toList?: BankAccount[];
}

export interface VirtualAccount {
  accountType: string;
  vpa: string;
  accountHolderName: string;
  accountNumber: string;
  bankCode: string;
  bankName: string;
}

export interface WalletKyc {
  actionSummary?: { status: string }[];
}

export interface PaymentRequests {
  data: CashTransaction[];
  count: number;
  totalPayable: number;
}

export interface BankAccountBody {
  accountNumber: string;
  bankCode: string;
  bankName: string;
  accountHolderName: string;
  ownerType: 'SELF';
  bankAccountType: string;
}

interface AccountLines {
  additionalInfo?: { lineItems: { name: string; value: string }[] };
}

/** The values of a form that the platform defines, each under its control's name. */
export interface ConfiguredAccountBody extends AccountLines {
  countryId?: string;
  userId?: string;
  orgId?: string;
  documents: { name: string; mediaURL: string; mediaId: string; visibility: 'Public'; type: 'documents' }[];
  [control: string]: unknown;
}

export interface ConfiguredAccount extends AccountLines, Unconfirmed {
  _id: string;
  /** How often it was saved: a change says on which of them it is based. */
  revision?: number;
  bankName?: string;
  bankAccountType?: string;
  accountNumber?: string | number;
  status?: string;
  /** Of several, the one on which lenders and buyers pay. */
  isPaidInto?: boolean;
  documents?: { mediaId: { _id: string; file_name: string; media_url: string } }[];
  [control: string]: unknown;
}

export interface OfflinePayment {
  paymentModeName: string;
  paymentModeId: string;
  media: object[];
  referenceNumber: string;
  transactionDate: string;
  amount: number;
  paymentType: 'CASH';
  currentStatusType: 'PENDING';
  fromAccountType: 'CASH';
  toAccountType: 'CASH';
  currencyCode?: string;
  [prefilled: string]: unknown;
}

export interface Withdrawal {
  accountHolderName: string;
  accountNumber: string;
  bankCode: string;
  bankName: string;
  providerId?: number;
  action: 'VERIFY';
  amount: number | string;
  contactNumber: string;
  fromAccountId: number;
  toAccountId: number;
  otp: string;
  /** For how many seconds its user has had it before them. */
  readFor: number;
  paymentMode: 'BANK';
  receiver: string;
  transactionRefType: 'PARTY';
  transactionRefId: number;
  vendorName: string;
}

export type TransactionHistoryQuery = {
  fromDate: string;
  toDate: string;
  ignoreOwnerTypesIn: string;
  pageNo: number;
  pageSize: number;
  includePartyDetails: boolean;
  latestFirst: boolean;
  sendExtraDetails: boolean;
};

export type PendingPaymentQuery = {
  fromDate: string;
  toDate: string;
  pageSize: number;
  pageNo: number;
  latestFirst: boolean;
  statusIn: string;
};
