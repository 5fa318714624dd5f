import type { BankAccount, ConfiguredAccount } from '@app/records/wallet';
import type { Here } from '../area';
import { addressOf, files, type StoredMedia } from '../files';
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
  /** Its code. */
  currency?: string;
  additionalInfo: { lineItems: { name: string; value: string }[] };
  documents: StoredMedia[];
}

/** Where the platform itself collects. Everybody sees it first, and nobody can take money out to it or remove it. */
export const SETTLEMENT: BankAccount = {
  id: 1,
  accountNumber: '222333000001',
  accountHolderName: 'Tovalo Trade Services',
  bankCode: 'ZGWB0000221',
  bankName: 'Godavari Settlement Bank',
  bankAccountType: 'Current',
  providerId: 1,
};

/** An account as its owner sees it: what was chosen stands there as a whole record. */
export function viewBankAccount(
  here: Here,
  { documents, currency, organization, ...account }: BankAccountRow,
): BankAccount & ConfiguredAccount {
  const chosen = currencies.find(c => c.currency_code === currency);
  return {
    ...account,
    currency: chosen && { _id: chosen._id, currency_code: chosen.currency_code, currency_name: chosen.currency_name },
    documents: documents.map(({ file }) => ({
      mediaId: { _id: file, file_name: files.need(file).file_name, media_url: addressOf(here, file) },
    })),
  };
}

/** Banks that a business has named, to be paid into. */
export const bankAccounts = table<BankAccountRow>('bank-account', 92);

/** As whoever is paid reads it. */
export const accountText = ({ bankName, accountNumber }: Pick<BankAccountRow, 'bankName' | 'accountNumber'>): string =>
  `${bankName}, ${accountNumber.slice(-4)}`;

/** On which a business is paid: the first that it has named. */
export const mainAccount = (organization: string): BankAccountRow | undefined => bankAccounts.find(a => a.organization === organization);
