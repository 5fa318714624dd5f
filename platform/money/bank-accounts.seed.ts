import { nameOf } from '../businesses/organizations';
import { accountOf } from '../people/people';
import { type BankAccountRow, bankAccounts } from './bank-accounts';

bankAccounts.seed(() => {
  const account = (
    id: number,
    owner: string,
    bankName: string,
    bankCode: string,
    accountNumber: string,
    status: BankAccountRow['status'],
    swift?: string,
  ) => ({
    _id: String(id),
    id,
    organization: accountOf(owner).organizations[0],
    accountNumber,
    accountHolderName: nameOf(accountOf(owner).organizations[0]),
    bankCode,
    bankName,
    bankAccountType: 'Current',
    providerId: 1,
    status,
    currency: 'INR',
    additionalInfo: { lineItems: swift ? [{ name: 'SWIFT', value: swift }] : [] },
    documents: [],
  });
  // A business is paid on its first account.
  return [
    account(7001, 'meena', 'Canara Coastal Bank', 'CCBK0000341', '50200041237719', 'Verified', 'CCBKINBB'),
    account(7002, 'meena', 'Nilgiri Union Bank', 'NUBK0000118', '91030020650452', 'Pending'),
    account(7003, 'meena', 'Noyyal Cooperative Bank', 'NCPB0000027', '00471100083316', 'Verified'),
    account(7004, 'divya', 'Coromandel Traders Bank', 'CTBK0000902', '60340018829051', 'Verified'),
    account(7005, 'anila', 'Vembanad Trade Bank', 'VTBK0000455', '33180077120946', 'Verified', 'VTBKINBB'),
  ];
});
