import { sumsOf } from '@app/core/money';
import type { World } from '../world';
import type { CreditLineRow } from './credit-lines';
import { conversionFactor, currencies, currencyOf } from './currencies';
import { isRunning, type OrderRow, orders } from './orders';
import { organizations } from './organizations';
import { BY_LENDER, counts, paymentsOf, totalOf } from './payments';

/** An amount in the currency of a business, in which its credit line is counted. */
export function inOwnCurrency(world: World, organization: string, amount: number, currencyCode: string): number {
  const own = currencies(world).get(organizations(world).need(organization).organization_currency) ?? currencyOf(world, 'USD');
  const converted = amount * conversionFactor(currencyOf(world, currencyCode), own);
  return sumsOf([{ amount: converted, currency: own.currency_code }])[0]?.amount ?? 0;
}

/** What a lender has paid for an order, or would have to. */
const atStake = (world: World, order: OrderRow): number =>
  Math.max(0, order.grandTotal - totalOf(paymentsOf(world, order).filter(p => counts(p) && p.paymentModeName !== BY_LENDER)));

/** What of a business's credit line is in use: the orders that it guarantees, until they are closed. A repayment frees nothing. */
export function usedOf(world: World, organization: string): number {
  const guaranteed = orders(world)
    .filter(o => o.buyer === organization && o.requestPaymentGuarentee && isRunning(o))
    .map(order => ({ amount: inOwnCurrency(world, organization, atStake(world, order), order.currencyCode), currency: 'INR' }));
  return sumsOf(guaranteed)[0]?.amount ?? 0;
}

/** What a credit line leaves free for further orders and loans. */
export const freeOf = (world: World, line: CreditLineRow): number => Math.max(0, line.allowedLimit - usedOf(world, line.organization));
