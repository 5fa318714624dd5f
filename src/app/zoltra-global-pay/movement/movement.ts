import { shortDate, shortDay } from '@app/core/dates';
import { amountText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { CashTransaction } from '@app/records/wallet';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';

/** A transaction in the words that the user reads. */
interface Movement {
  /** The other party, which is a business or a bank. For added money, a text that says so. */
  name: string;
  /** "You paid". Empty if no money moves, because the payment was only requested or has failed, and if its direction is unknown. */
  action: string;
  /** The payment method: "Wallet", "UPI". */
  method: string;
  /** The icon that replaces a business's initials. */
  icon?: 'arrow-up-outline' | 'add-outline';
  isIncoming: boolean;
  /** Begins with "+" or "−" if money moves. */
  amount: string;
  status: { tone: Tone; text: string };
  isCompleted: boolean;
  date: string;
}

/** A value from the additional details of a transaction. */
export const additionalDetailOf = ({ additionalDetails }: CashTransaction, name: string): string =>
  additionalDetails?.find(detail => detail.name === name)?.value ?? '';

const STATUS: Record<string, string> = {
  REQUESTED: 'waits-to-be-paid',
  PENDING: 'on-its-way',
  COMPLETED: 'done',
  REJECTED: 'not-paid',
  FAILED: 'not-paid',
};

const ACTIONS: Record<string, [out: string, into: string]> = {
  PARTY: ['you-withdrew', 'you-got'],
  LOAN: ['you-paid-back', 'you-got'],
};

export function movementOf(transaction: CashTransaction): Movement {
  const { amount, currencyCode, transactionType, transactionRefType = '', createdOrgName, transactionDate } = transaction;
  const status = transaction.currentStatus?.cashTransactionStatusType ?? '';
  const isIncoming = transactionType === 'CREDIT';
  // A payment outside the wallet is only claimed until the other party confirms it.
  const isClaimed = status === 'PENDING' && transactionRefType === 'Record_Cash';
  const moves = !!transactionType && (status === 'COMPLETED' || (status === 'PENDING' && !isClaimed));
  const [out, into] = ACTIONS[transactionRefType] ?? ['you-paid', 'you-got'];
  const isAdded = transactionRefType === 'TOP_UP';
  return {
    name: isAdded ? translate('money-added') : createdOrgName,
    action: moves || isClaimed ? translate(isIncoming ? into : out) : '',
    method: translate(additionalDetailOf(transaction, 'TOVALO_APP_NAME')),
    icon: isAdded ? 'add-outline' : transactionRefType === 'PARTY' ? 'arrow-up-outline' : undefined,
    isIncoming,
    amount: (moves ? (isIncoming ? '+' : '−') : '') + amountText(amount, currencyCode),
    status: isClaimed
      ? { tone: 'wait', text: translate('being-confirmed') }
      : { tone: toneOf(status), text: translate(STATUS[status] ?? status) },
    isCompleted: status === 'COMPLETED',
    // The payer has entered the date of a payment outside the wallet, without a time.
    date: transactionRefType === 'Record_Cash' ? shortDay(transactionDate) : shortDate(transactionDate),
  };
}
