import { sumsOf } from '@app/core/money';
import type { World } from '../world';
import type { CreditLineRow } from './credit-lines';
import { conversionFactor, currencies, currencyOf } from './currencies';
import { boundBy, drawings } from './drawings';
import { isRunning, orders } from './orders';
import { organizations } from './organizations';
import { dueOf } from './payments';

/** An amount in the currency of a business, in which its credit line is counted. */
export function inOwnCurrency(world: World, organization: string, amount: number, currencyCode: string): number {
  const own = currencies(world).get(organizations(world).need(organization).organization_currency) ?? currencyOf(world, 'USD');
  const converted = amount * conversionFactor(currencyOf(world, currencyCode), own);
  return sumsOf([{ amount: converted, currency: own.currency_code }])[0]?.amount ?? 0;
}

/**
 * What of a business's credit line is in use: what is still due of the orders that it guarantees, and what the lender has
 * paid to sellers and not got back. Each payment frees as much, whoever it goes to.
 */
export function usedOf(world: World, organization: string): number {
  const guaranteed = orders(world)
    .filter(o => o.buyer === organization && o.requestPaymentGuarentee && isRunning(o))
    .map(order => inOwnCurrency(world, organization, dueOf(world, order), order.currencyCode));
  const drawn = drawings(world)
    .filter(drawing => drawing.organization === organization)
    .map(drawing => boundBy(world, drawing));
  return sumsOf([...guaranteed, ...drawn].map(amount => ({ amount, currency: 'INR' })))[0]?.amount ?? 0;
}

/** What a credit line leaves free for further orders and loans. */
export const freeOf = (world: World, line: CreditLineRow): number => Math.max(0, line.allowedLimit - usedOf(world, line.organization));
