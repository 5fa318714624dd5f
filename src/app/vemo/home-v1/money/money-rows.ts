import { sumsOf } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import type { FinancialProductEntry } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';
import { unsignedOf } from '@app/zoltra-payment-guarantee/credit-line/signatures';

/** A product that the business has or can apply for, as a row on the home. The texts are translation keys. */
export interface MoneyRow {
  entry: FinancialProductEntry;
  /** The path of the product's page. */
  path: string;
  title: string;
  /** The status: a coloured dot and a word. */
  tone: Tone;
  status?: string;
  /** What the product is for. Only shown until the business has applied for it. */
  text?: string;
  amount?: number;
  currency?: string;
  /** The amount is a credit limit, which shows without decimals. */
  isLimit: boolean;
}

const PRODUCTS: Record<string, { title: string; text: string; approved: string; page?: string }> = {
  'Zoltra Pay': { title: 'wallet', text: 'wallet-text', approved: 'active', page: routingURL.PhoneNumberConfirmationPage },
  'Zoltra Credit': { title: 'trade-credit', text: 'trade-credit-text', approved: 'approved-limit' },
  'Zoltra Invest': { title: 'invest', text: 'invest-text', approved: 'active', page: `${routingURL.ServiceMoreDetailsPage}/invest` },
};

/** The loans, or first what is missing for them, such as a signature. */
const creditPage = ({ transactionStatus, transcationDetail }: FinancialProductEntry): string =>
  transactionStatus === 'APPROVED' && !unsignedOf(transcationDetail?.pgData).length
    ? routingURL.ZgLoanDashboardPage
    : routingURL.PgLandingPage;

const hasApplied = ({ transactionStatus }: FinancialProductEntry) => !!transactionStatus && transactionStatus !== 'NA';

/**
 * The rows of the money card. The first entry is always the credit line. While applications for it are closed, it shows only if the
 * business has applied for it.
 */
export function moneyRows(entries: readonly FinancialProductEntry[], currency?: string, isCreditClosed = false): MoneyRow[] {
  const rows = entries
    .filter((entry, i) => entry.show && (i > 0 || !isCreditClosed || hasApplied(entry)))
    .map((entry): MoneyRow => {
      const isLimit = entry.name !== 'Zoltra Pay';
      const product = PRODUCTS[entry.name] ?? { title: entry.name || 'trade-credit', text: '', approved: 'approved-limit' };
      const path = `/${product.page ?? creditPage(entry)}`;
      const row = { entry, path, title: product.title, isLimit, tone: toneOf(entry.transactionStatus) };
      switch (hasApplied(entry) ? entry.transactionStatus : 'NA') {
        case 'NA':
          return { ...row, text: product.text };
        case 'PENDING':
          return { ...row, status: 'lender-is-checking' };
        case 'REJECTED':
          return { ...row, status: 'not-approved' };
        case 'APPROVED': {
          const programmes = sumsOf(entry.limit ?? [])[0]?.amount;
          const limit = numberOf(entry.transcationDetail?.limit) || programmes;
          // A wallet shows a balance of 0, but a limit of 0 stays hidden.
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
