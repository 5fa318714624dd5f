import { sumsOf } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import type { FinancialProductEntry } from '@app/records/credit';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';

/** One thing that the business has or may apply for, as the home shows it. Its texts are keys of words. */
export interface MoneyRow {
  entry: FinancialProductEntry;
  title: string;
  /** How it stands: a dot and a word. */
  tone: Tone;
  status?: string;
  /** What it is good for, as long as it is only on offer. */
  text?: string;
  amount?: number;
  currency?: string;
  /** A limit, which does without the small coins. */
  isLimit: boolean;
}

const PRODUCTS: Record<string, { title: string; text: string; approved: string }> = {
  'Zoltra Pay': { title: 'wallet', text: 'wallet-text', approved: 'active' },
  'Zoltra Credit': { title: 'trade-credit', text: 'trade-credit-text', approved: 'approved-limit' },
  'Zoltra Invest': { title: 'invest', text: 'invest-text', approved: 'active' },
};

const isApplied = ({ transactionStatus }: FinancialProductEntry) => !!transactionStatus && transactionStatus !== 'NA';

/** What is shown of the money. Where nobody may apply for the credit line now, it stays away unless it has been applied for. */
export function moneyRows(entries: readonly FinancialProductEntry[], currency?: string, isCreditClosed = false): MoneyRow[] {
  const rows = entries
    .filter((entry, i) => entry.show && (i > 0 || !isCreditClosed || isApplied(entry)))
    .map((entry): MoneyRow => {
      const isLimit = entry.name !== 'Zoltra Pay';
      const product = PRODUCTS[entry.name] ?? { title: entry.name || 'trade-credit', text: '', approved: 'approved-limit' };
      const row = { entry, title: product.title, isLimit, tone: toneOf(entry.transactionStatus) };
      switch (isApplied(entry) ? entry.transactionStatus : 'NA') {
        case 'NA':
          return { ...row, text: product.text };
        case 'PENDING':
          return { ...row, status: 'lender-is-checking' };
        case 'REJECTED':
          return { ...row, status: 'not-approved' };
        case 'APPROVED': {
          const programmes = sumsOf(entry.limit ?? [])[0]?.amount;
          const limit = numberOf(entry.transcationDetail?.limit) || programmes;
          // An empty wallet is worth knowing, a limit of nothing isn't.
          const amount = isLimit ? limit : numberOf(entry.transcationDetail?.limit);
          return { ...row, status: product.approved, amount, currency: entry.currency_code ?? currency };
        }
        default:
          return { ...row, status: entry.transactionStatus };
      }
    });
  // First what the business has, then what it may borrow.
  return rows.sort((a, b) => Number(a.isLimit) - Number(b.isLimit));
}
