import { COMPANIES } from '../businesses/companies';
import { nthOrganization } from '../businesses/organizations';
import { accountOf } from '../people/people';
import { type Row, table } from '../world';

export interface WalletRow extends Row {
  organization: string;
  accountId: number;
  accountNumber: string;
  accountHolderName: string;
  bankName: string;
  bankCode: string;
  vpa: string;
  /** Only money that has arrived or left changes it. */
  total: number;
}

export const newWallet = (n: number, organization: string, accountHolderName: string) => ({
  organization,
  accountId: 60000 + n,
  accountNumber: `22233300${String(4470 + n).padStart(4, '0')}`,
  accountHolderName,
  bankName: 'Godavari Settlement Bank',
  bankCode: 'ZGWB0000221',
  vpa: `zg${60000 + n}@godavari`,
  total: 0,
});

/** Indian businesses have a wallet, except the one that has not begun. */
export const wallets = table<WalletRow>('wallet', 91, () => {
  const money: Record<string, number> = {
    [accountOf('meena').organizations[0]]: 842350,
    [accountOf('divya').organizations[0]]: 1240000,
  };
  const [without] = accountOf('start').organizations;
  return COMPANIES.flatMap((company, i) => {
    const organization = nthOrganization(i + 1);
    if (company.country !== 'IN' || organization === without) return [];
    return { ...newWallet(i + 1, organization, company.name), total: money[organization] ?? 65000 };
  });
});

export const walletOf = (organization: string): WalletRow | undefined => wallets.find(w => w.organization === organization);
