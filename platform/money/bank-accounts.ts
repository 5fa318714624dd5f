import type { BankAccount, ConfiguredAccount } from '@app/records/wallet';
import type { PlatformOrigin } from '../endpoint';
import { fileUrl, files, type StoredMedia } from '../files';
import { currencies } from '../lists/currencies';
import { type Row, table } from '../world';

export interface BankAccountRow extends Row {
  id: number;
  organization: string;
  accountNumber: string;
  accountHolderName: string;
  bankCode: string;
  bankName: string;
  bankAccountType: string;
  providerId: number;
  status: 'Verified' | 'Pending';
  /** The currency's code. */
  currency?: string;
  additionalInfo: { lineItems: { name: string; value: string }[] };
  documents: StoredMedia[];
}

/** The account on which the platform itself collects money. Nobody can withdraw to it or delete it. */
export const SETTLEMENT_ACCOUNT: BankAccount = {
  id: 1,
  accountNumber: '222333000001',
  accountHolderName: 'Tovalo Trade Services',
  bankCode: 'ZGWB0000221',
  bankName: 'Godavari Settlement Bank',
  bankAccountType: 'Current',
  providerId: 1,
};

/** An account with the record of its currency and the addresses of its documents. */
export function viewBankAccount(
  here: PlatformOrigin,
  { documents, currency, organization, ...account }: BankAccountRow,
): BankAccount & ConfiguredAccount {
  const chosen = currencies.find(c => c.currency_code === currency);
  return {
    ...account,
    currency: chosen && { _id: chosen._id, currency_code: chosen.currency_code, currency_name: chosen.currency_name },
    documents: documents.map(({ file }) => ({
      mediaId: { _id: file, file_name: files.need(file).file_name, media_url: fileUrl(here, file) },
    })),
  };
}

export const bankAccounts = table<BankAccountRow>('bank-account', 92);

/** The bank of an account, and the last four digits of its number. */
export const accountText = ({ bankName, accountNumber }: Pick<BankAccountRow, 'bankName' | 'accountNumber'>): string =>
  `${bankName}, ${accountNumber.slice(-4)}`;

/** The account on which a business is paid: the first in its list. */
export const mainAccount = (organization: string): BankAccountRow | undefined => bankAccounts.find(a => a.organization === organization);
