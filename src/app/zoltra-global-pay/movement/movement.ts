import { shortDate, shortDay } from '@app/core/dates';
import { amountText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { CashTransaction } from '@app/records/wallet';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';

/** Money on its way in or out, in the words of its reader. */
export interface Movement {
  /** The other side: a business, a bank, or that money was added. */
  name: string;
  /** "You paid" */
  deed: string;
  /** How it went: "Wallet", "UPI". */
  by: string;
  /** The sign in place of a business's letters. */
  icon?: 'arrow-up-outline' | 'add-outline';
  isIn: boolean;
  /** With its sign, which only what moves has. */
  amount: string;
  status: { tone: Tone; text: string };
  isDone: boolean;
  date: string;
}

/** What a service has noted of a movement beside its own fields. */
export const noteOf = ({ additionalDetails }: CashTransaction, name: string): string =>
  additionalDetails?.find(detail => detail.name === name)?.value ?? '';

const STATUS: Record<string, string> = {
  REQUESTED: 'waits-to-be-paid',
  PENDING: 'on-its-way',
  COMPLETED: 'done',
  REJECTED: 'not-paid',
  FAILED: 'not-paid',
};

const DEEDS: Record<string, [out: string, into: string]> = {
  PARTY: ['you-withdrew', 'you-got'],
  LOAN: ['you-paid-back', 'you-got'],
};

export function movementOf(transaction: CashTransaction): Movement {
  const { amount, currencyCode, transactionType, transactionRefType = '', createdOrgName, transactionDate } = transaction;
  const type = transaction.currentStatus?.cashTransactionStatusType ?? '';
  const isIn = transactionType === 'CREDIT';
  // Whether a payment made elsewhere has arrived is up to the other side.
  const isClaimed = type === 'PENDING' && transactionRefType === 'Record_Cash';
  const moves = type === 'COMPLETED' || (type === 'PENDING' && !isClaimed);
  const [out, into] = DEEDS[transactionRefType] ?? ['you-paid', 'you-got'];
  const isAdded = transactionRefType === 'TOP_UP';
  return {
    name: isAdded ? translate('money-added') : createdOrgName,
    deed: moves || isClaimed ? translate(isIn ? into : out) : '',
    by: translate(noteOf(transaction, 'TOVALO_APP_NAME')),
    icon: isAdded ? 'add-outline' : transactionRefType === 'PARTY' ? 'arrow-up-outline' : undefined,
    isIn,
    amount: (moves ? (isIn ? '+' : '−') : '') + amountText(amount, currencyCode),
    status: isClaimed
      ? { tone: 'wait', text: translate('being-confirmed') }
      : { tone: toneOf(type), text: translate(STATUS[type] ?? type) },
    isDone: type === 'COMPLETED',
    // When a payment was made elsewhere its payer has said, and only the day.
    date: transactionRefType === 'Record_Cash' ? shortDay(transactionDate) : shortDate(transactionDate),
  };
}
