import { entriesOf } from '@app/core/entries';
import { Failure } from '@app/core/server-message';
import type { Data } from '@app/records/app';
import type { BankAccount, SelfBankAccountLists } from '@app/records/wallet';

/** The accounts around a wallet. */
export interface Accounts {
  /** The wallet itself, into which others pay. */
  wallet?: BankAccount;
  /** The business's own at its banks, to which money can be withdrawn, the newest last. */
  banks: BankAccount[];
  /** Where the platform collects. It stands first among those that money can go to, and is offered to nobody. */
  settlement?: BankAccount;
}

const text = (sent: unknown): string => String(sent ?? '');
const read = (account: BankAccount): BankAccount => ({
  ...account,
  accountNumber: text(account.accountNumber),
  accountHolderName: text(account.accountHolderName),
  bankName: text(account.bankName),
  bankCode: text(account.bankCode),
});

/** One of the lists may be missing, and an account may lack any of its texts. An answer without any account has failed. */
export function accountsOf(answer: Partial<Data<SelfBankAccountLists>> | null): Accounts {
  const [settlement, ...banks] = entriesOf(answer?.data?.toList).map(read);
  const [wallet] = entriesOf(answer?.data?.fromList).map(read);
  if (!wallet && !settlement) throw new Failure(500);
  return { wallet, banks, settlement };
}
