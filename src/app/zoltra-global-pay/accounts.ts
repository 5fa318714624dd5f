import { entriesOf } from '@app/core/entries';
import { Failure } from '@app/core/server-message';
import type { Data } from '@app/records/app';
import type { BankAccount, SelfBankAccountLists } from '@app/records/wallet';

/** The accounts of a wallet. */
interface Accounts {
  /** The wallet's own account, into which others pay. */
  wallet?: BankAccount;
  /** The business's own bank accounts for withdrawals, the newest last. */
  banks: BankAccount[];
  /** The platform's collection account. The server lists it first among the withdrawal accounts, but no user can select it. */
  settlement?: BankAccount;
}

const toText = (sent: unknown): string => String(sent ?? '');
const normalizeAccount = (account: BankAccount): BankAccount => ({
  ...account,
  accountNumber: toText(account.accountNumber),
  accountHolderName: toText(account.accountHolderName),
  bankName: toText(account.bankName),
  bankCode: toText(account.bankCode),
});

/** Sorts the accounts of a response, in which lists and fields may be missing. A response without any account counts as an error. */
export function accountsOf(answer: Partial<Data<SelfBankAccountLists>> | null): Accounts {
  const [settlement, ...banks] = entriesOf(answer?.data?.toList).map(normalizeAccount);
  const [wallet] = entriesOf(answer?.data?.fromList).map(normalizeAccount);
  if (!wallet && !settlement) throw new Failure(500);
  return { wallet, banks, settlement };
}
