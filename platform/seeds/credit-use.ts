import { sumsOf, toCoins } from '@app/core/money';
import type { World } from '../world';
import type { CreditLineRow } from './credit-lines';
import { conversionFactor, currencies, currencyOf } from './currencies';
import { type DrawingRow, drawings, principalLeft } from './drawings';
import { isRunning, orders } from './orders';
import { organizations } from './organizations';
import { dueOf } from './payments';
import { lentOf, tradeLoans } from './trade-loans';

/** The currency in which a business's credit line is counted. */
export const lineCurrency = (
  world: World,
  { currency_code, organization }: Pick<CreditLineRow, 'currency_code' | 'organization'>,
): string => currency_code ?? currencies(world).get(organizations(world).need(organization).organization_currency)?.currency_code ?? 'USD';

/** An amount as the credit line counts it. */
export function inLineCurrency(world: World, line: CreditLineRow, amount: number, currency: string): number {
  const own = lineCurrency(world, line);
  return toCoins(amount * conversionFactor(currencyOf(world, currency), currencyOf(world, own)), own);
}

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
export function useOf(world: World, line: CreditLineRow): LineUse {
  const { organization, limit: whole } = line;
  const borrowed = [
    ...orders(world)
      .filter(o => o.buyer === organization && o.requestPaymentGuarentee && isRunning(o))
      .map(o => ({ amount: dueOf(world, o), currency: o.currencyCode })),
    ...drawings(world)
      .filter(d => d.organization === organization && isAgreed(d) && (!!d.paidOutOn || !d.order))
      .map(d => ({ amount: principalLeft(world, d), currency: 'INR' })),
    ...tradeLoans(world)
      .filter(l => l.organization === organization && l.loanStatus === 'ACTIVE')
      .map(l => ({ amount: lentOf(world, l), currency: l.currencyCode })),
  ];
  const currency = lineCurrency(world, line);
  const used = sumsOf(borrowed.map(b => ({ amount: inLineCurrency(world, line, b.amount, b.currency), currency })))[0]?.amount ?? 0;
  return { whole, used, free: Math.max(0, toCoins(whole - used, currency)) };
}
