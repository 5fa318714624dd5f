import { sumsOf, roundAmount } from '@app/core/money';
import { unpaidAmountOf } from '../money/payments';
import { isRunning, orders } from '../orders/orders';
import { type CreditLineRow, inLineCurrency, lineCurrency } from './credit-lines';
import { type DrawdownRow, drawdowns, drawdownPrincipalLeft } from './drawdowns';
import { loanPrincipalLeft, tradeLoans } from './trade-loans';

/** Whether the buyer has agreed to the loan and it isn't over. */
const usesLine = ({ loanStatus }: DrawdownRow): boolean => ['SUBMITTED_AND_PENDING_APPROVAL', 'BLOCKED', 'ACTIVE'].includes(loanStatus);

/** A credit line's whole limit, what is used of it, and what is free. */
interface LineUse {
  whole: number;
  used: number;
  free: number;
}

/**
 * The use of a credit line. A guaranteed order uses its unpaid amount, a loan what isn't repaid; once a lender has paid for an order, only
 * the loan counts. Drawdowns pay the seller of an order, trade loans the business itself.
 */
export function usageOf(line: CreditLineRow): LineUse {
  const { organization, limit: whole } = line;
  const borrowed = [
    ...orders
      .filter(o => o.buyer === organization && o.requestPaymentGuarentee && isRunning(o))
      .map(o => ({ amount: unpaidAmountOf(o), currency: o.currencyCode })),
    ...drawdowns
      .filter(d => d.organization === organization && usesLine(d) && (!!d.paidOutOn || !d.order))
      .map(d => ({ amount: drawdownPrincipalLeft(d), currency: 'INR' })),
    ...tradeLoans
      .filter(l => l.organization === organization && l.loanStatus === 'ACTIVE')
      .map(l => ({ amount: loanPrincipalLeft(l), currency: l.currencyCode })),
  ];
  const currency = lineCurrency(line);
  const used = sumsOf(borrowed.map(b => ({ amount: inLineCurrency(line, b.amount, b.currency), currency })))[0]?.amount ?? 0;
  return { whole, used, free: Math.max(0, roundAmount(whole - used, currency)) };
}
