import type { Currency } from './lists';
import type { Phone } from './people';

/** A request for payment, or money that moved. */
export interface CashTransaction {
  id: number;
  cashTransactionId: number;
  amount: number;
  /** The amount that was sent for this payment request but isn't confirmed yet. */
  sentAmount?: number;
  currencyCode?: string;
  orderId?: number;
  /** The other party, or the bank to which money was withdrawn. */
  createdOrgName: string;
  /** The other party. Without ids if it has no account on the platform. */
  counterUserCreds?: { systemUserId?: string; organizationName: string; realm_id?: string };
  currentStatus: { cashTransactionStatusType: string };
  transactionDate?: string;
  transactionType?: 'DEBIT' | 'CREDIT';
  /** "PAYMENT", "PARTY" for a withdrawal, "TOP_UP", "Record_Cash" for one outside the wallet, "LOAN". */
  transactionRefType?: string;
  transactionRefId?: number;
  dueDate?: string;
  /** What the payment is for. */
  remarks?: string;
  /** The number of the order that the payment belongs to. */
  docNumber?: string;
  /** There is an open dispute about that order. */
  isDisputed?: boolean;
  additionalDetails?: { name: string; value: string }[];
}

export interface BankAccount {
  id: number;
  bankName: string;
  accountNumber: string;
  accountHolderName: string;
  bankCode: string;
  bankAccountType?: string;
  providerId?: number;
}

export interface WalletPhone {
  organization?: { organization_name: string; organization_transaction_phone_number?: PhoneOfWallet } | null;
}
export type PhoneOfWallet = Phone & { verification?: boolean };

export interface WalletAccount {
  /** The amount that can be withdrawn. */
  amount?: number | string;
  balances?: { totalAmount?: number | string };
  account?: { accountNumber?: string | number; accountHolderName?: string };
  accountId?: string;
}
export interface WalletBalance {
  account_balance_response?: { data?: WalletAccount };
}

/** The first "from" account is the wallet, and the first "to" account is the settlement account. */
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

type AccountLines = {
  additionalInfo?: { lineItems: { name: string; value: string }[] };
};

/** The values of a form that the platform defines, each under its control's name. */
export interface ConfiguredAccountBody extends AccountLines {
  countryId?: string;
  userId?: string;
  orgId?: string;
  documents: { name: string; mediaURL: string; mediaId: string; visibility: 'Public'; type: 'documents' }[];
  [control: string]: unknown;
}

/** A bank account of the business, with the values of that form. */
export type ConfiguredAccount = AccountLines & {
  _id: string;
  bankName?: string;
  bankAccountType?: string;
  accountNumber?: string | number;
  status?: string;
  /** With several accounts, this is the one that lenders and buyers pay into. */
  isPaidInto?: boolean;
  currency?: Partial<Currency>;
  documents?: { mediaId: { _id: string; file_name: string; media_url: string } }[];
};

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
  /** The id of the payment request that this payment settles, and of its order. */
  paymentId?: number;
  orderId?: number;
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
