import { INDIA } from '@app/core/ids';
import { addressOf, files, type Here, type StoredMedia } from '../files';
import { currencies } from '../lists/currencies';
import { accountOf } from '../people/people';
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
  countryId: string;
}

/** Where the platform itself collects. Everybody sees it first, and nobody can take money out to it or remove it. */
export const SETTLEMENT = {
  id: 1,
  _id: '1',
  accountNumber: '222333000001',
  accountHolderName: 'Tovalo Trade Services',
  bankCode: 'ZGWB0000221',
  bankName: 'Godavari Settlement Bank',
  bankAccountType: 'Current',
  providerId: 1,
  status: 'Verified',
};

/** An account as its owner sees it: what was chosen stands there as a whole record. */
export function viewBankAccount(here: Here, { documents, currency, organization, ...account }: BankAccountRow) {
  const chosen = currencies.find(c => c.currency_code === currency);
  return {
    ...account,
    currency: chosen && { _id: chosen._id, currency_code: chosen.currency_code, currency_name: chosen.currency_name },
    documents: documents.map(({ file }) => ({
      mediaId: { _id: file, file_name: files.need(file).file_name, media_url: addressOf(here, file) },
    })),
  };
}

const HOLDERS: Record<string, string> = {
  meena: 'Kaveri Agro Exports',
  divya: 'Palar Dry Fruit Imports',
  anila: 'Malabar Crest Spices',
};

/** Banks that a business has named, to be paid into. */
export const bankAccounts = table<BankAccountRow>('bank-account', 92, () => {
  const account = (
    id: number,
    owner: string,
    bankName: string,
    bankCode: string,
    accountNumber: string,
    status: BankAccountRow['status'],
  ) => ({
    _id: String(id),
    id,
    organization: accountOf(owner).organizations[0],
    accountNumber,
    accountHolderName: HOLDERS[owner],
    bankCode,
    bankName,
    bankAccountType: 'Current',
    providerId: 1,
    status,
    currency: 'INR',
    additionalInfo: { lineItems: [] },
    documents: [],
    countryId: INDIA,
  });
  return [
    account(7001, 'meena', 'Canara Coastal Bank', 'CCBK0000341', '50200041237719', 'Verified'),
    account(7002, 'meena', 'Nilgiri Union Bank', 'NUBK0000118', '91030020650452', 'Pending'),
    account(7003, 'meena', 'Noyyal Cooperative Bank', 'NCPB0000027', '00471100083316', 'Verified'),
    account(7004, 'divya', 'Coromandel Traders Bank', 'CTBK0000902', '60340018829051', 'Verified'),
    account(7005, 'anila', 'Vembanad Trade Bank', 'VTBK0000455', '33180077120946', 'Verified'),
  ];
});

/** On which a business is paid: the first that it has named. */
export const mainAccount = (organization: string): BankAccountRow | undefined => bankAccounts.find(a => a.organization === organization);
