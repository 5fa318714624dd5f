import { type Row, table } from '../world';

export interface WalletRow extends Row {
  organization: string;
  accountId: number;
  accountNumber: string;
  accountHolderName: string;
  bankName: string;
  bankCode: string;
  vpa: string;
  /** The balance. Only money that has arrived or left changes it. */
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

export const wallets = table<WalletRow>('wallet', 91);

export const walletOf = (organization: string): WalletRow | undefined => wallets.find(w => w.organization === organization);
