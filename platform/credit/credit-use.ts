import { sumsOf, toCoins } from '@app/core/money';
import { dueOf } from '../money/payments';
import { isRunning, orders } from '../orders/orders';
import { type CreditLineRow, inLineCurrency, lineCurrency } from './credit-lines';
import { type DrawingRow, drawings, principalLeft } from './drawings';
import { lentOf, tradeLoans } from './trade-loans';

/** The buyer has agreed to it, and it isn't over. */
const isAgreed = ({ loanStatus }: DrawingRow): boolean => ['SUBMITTED_AND_PENDING_APPROVAL', 'BLOCKED', 'ACTIVE'].includes(loanStatus);

/** How far a credit line goes: all of it, what is in use, and what is left. */
interface LineUse {
  whole: number;
  used: number;
  free: number;
}

/**
 * The three numbers of a credit line, for whoever shows or checks one. A guaranteed order uses what is unpaid of it, a loan what
 * isn't repaid; once a lender has paid for an order, only the loan counts.
 */
export function useOf(line: CreditLineRow): LineUse {
  const { organization, limit: whole } = line;
  const borrowed = [
    ...orders
      .filter(o => o.buyer === organization && o.requestPaymentGuarentee && isRunning(o))
      .map(o => ({ amount: dueOf(o), currency: o.currencyCode })),
    ...drawings
      .filter(d => d.organization === organization && isAgreed(d) && (!!d.paidOutOn || !d.order))
      .map(d => ({ amount: principalLeft(d), currency: 'INR' })),
    ...tradeLoans
      .filter(l => l.organization === organization && l.loanStatus === 'ACTIVE')
      .map(l => ({ amount: lentOf(l), currency: l.currencyCode })),
  ];
  const currency = lineCurrency(line);
  const used = sumsOf(borrowed.map(b => ({ amount: inLineCurrency(line, b.amount, b.currency), currency })))[0]?.amount ?? 0;
  return { whole, used, free: Math.max(0, toCoins(whole - used, currency)) };
}
