import { expect } from 'vitest';
import { toCoins } from '@app/core/money';
import { isWholeWay } from './areas/trade-services';
import { unusedOf } from './debts';
import { isOverEverywhere, toCover } from './guarantee';
import { freeOf, partOf } from './ledger';
import { creditLineOf } from './seeds/credit-lines';
import { inLineCurrency, useOf } from './seeds/credit-use';
import { drawings, outstandingOf, penaltyOf } from './seeds/drawings';
import { isOff, isRunning, orders } from './seeds/orders';
import { counts, dueOf, isUnderWay, type PaymentRow, payments, totalOf } from './seeds/payments';
import { accountOf } from './seeds/people';
import { serviceRequests } from './seeds/service-requests';
import { costOf, owedOf, tradeLoans } from './seeds/trade-loans';
import { wallets } from './seeds/wallets';
import type { World } from './world';

/** `expect` takes long, and here it is asked a hundred thousand times. */
export const same = <T>(found: T, wanted: T, what: string): void => void (Object.is(found, wanted) || expect(found, what).toBe(wanted));

/** How much money there is, and where. */
export const stateOf = (world: World) => ({
  start: new Map(wallets(world).all().map(w => [w._id, w.total])),
  known: new Set(payments(world).filter(counts).map(p => p._id)),
  unused: new Map(['divya', 'meena'].map(account => accountOf(world, account).organizations[0]).map(id => [id, unusedOf(world, id, 'INR')])),
}); // prettier-ignore
/**
 * Looks after all money of a world from now on. What has left one side has arrived at the other, lowers a debt, or stands as unused with
 * its owner, and nobody owes more than was agreed.
 */
export function booksOf(world: World, before = stateOf(world)): () => void {
  const { start, known, unused } = before;
  const [borrower] = unused.keys();
  /** What was paid, or on its way, when an order was closed. */
  const closed = new Map<string, Set<PaymentRow>>();

  return () => {
    const all = payments(world).all();
    const since = all.filter(p => counts(p) && !known.has(p._id));
    const moved = new Map<string, number>();
    const move = (own: string, amount: number) => void moved.set(own, (moved.get(own) ?? 0) + amount);
    for (const p of since) {
      if (p.way === 'wallet') move(p.payer, -p.amount);
      if (p.way === 'wallet' || p.isIntoWallet) move(p.receiver, p.amount);
    }
    for (const { _id, organization, total } of wallets(world).all()) {
      same(total, toCoins(start.get(_id)! + (moved.get(organization) ?? 0), 'INR'), 'a wallet');
      if (moved.has(organization)) same(freeOf(world, organization) >= 0, true, 'what can be spent');
    }
    const paid: Record<string, PaymentRow[]> = {};
    for (const p of all.filter(counts)) (paid[p.order ?? p.loan ?? ''] ??= []).push(p);
    const paidFor = (id: string) => totalOf(paid[id] ?? []);
    for (const order of orders(world).all())
      same(toCoins(paidFor(order._id) + dueOf(world, order), order.currencyCode), order.grandTotal, `order ${order._id}`);
    for (const loan of tradeLoans(world).filter(l => !!l.paidOutOn))
      same(toCoins(paidFor(loan._id) + owedOf(world, loan), 'INR'), costOf(loan), `loan ${loan._id}`);
    for (const drawing of drawings(world).filter(d => !!d.paidOutOn)) {
      const cost = toCoins(drawing.principal + penaltyOf(world, drawing), 'INR');
      same(toCoins(paidFor(drawing._id) + outstandingOf(world, drawing), 'INR'), cost, `loan ${drawing._id}`);
      const lent = all.filter(p => p.drawing === drawing._id && counts(p));
      // Those of the seeds were paid before any of this was written down.
      if (Number(drawing._id) > 9102 && !drawing.order) continue;
      const line = creditLineOf(world, drawing.organization)!;
      const paidOut = inLineCurrency(world, line, totalOf(lent), lent[0].currencyCode);
      same(drawing.principal, paidOut, `what the lender of ${drawing._id} has paid`);
    }
    const { whole, used } = useOf(world, creditLineOf(world, borrower)!);
    same(used <= whole, true, 'borrowed no more than was granted');
    for (const request of serviceRequests(world).all())
      same(all.filter(p => p.booking === request._id && (counts(p) || isUnderWay(p))).length < 2, true, 'bookings');
    // A sample may go besides.
    const booked = serviceRequests(world).filter(r => !!r.order && r.request_status === 'Booked' && isWholeWay(world, r));
    same(new Set(booked.map(r => r.order)).size, booked.length, 'freight of one order');
    // Nothing but advances is more than was owed.
    for (const [_id, unusedBefore] of unused) {
      const isAdvance = (p: PaymentRow) => p.payer === _id && p.way === 'gateway' && !p.order && !p.loan && !p.booking && !p.drawing;
      same(unusedOf(world, _id, 'INR'), toCoins(unusedBefore + totalOf(since.filter(isAdvance)), 'INR'), 'unused');
    }
    for (const order of orders(world).all()) {
      const all = paid[order._id] ?? [];
      if (isOff(order)) same(all.length, 0, `paid for ${order._id}, which has come to nothing`);
      // What an order still lacks when it is closed nobody pays any more, but what was on its way arrives.
      if (order.state === 'closed') {
        const late = payments(world).filter(p => p.order === order._id && isUnderWay(p) && !p.drawing);
        const before = closed.get(order._id) ?? new Set([...all, ...late]);
        closed.set(order._id, before);
        for (const p of all) same(before.has(p), true, `payment ${p._id} for the closed order ${order._id}`);
      }
      const loans = drawings(world).filter(d => d.order === order._id);
      same(loans.filter(d => d.contract.buyer === 'PENDING' || d.loanStatus === 'BLOCKED').length < 2, true, 'offers of one order');
      if (!order.requestPaymentGuarentee) same(loans.length, 0, 'loans without a guarantee');
      const isLate =
        isRunning(order) && order.requestPaymentGuarentee && isOverEverywhere(world, order.paymentDueDate) && !order.lacksAccount;
      if (isLate && world.now() >= (order.lenderPaysAt ?? 0))
        same(toCover(world, order), 0, `what the lender should have paid of ${order._id}`);
    }
    for (const loan of tradeLoans(world).all())
      if (loan.paidOutOn) same(loan.loanStatus === 'ACTIVE', owedOf(world, loan) > 0, `loan ${loan._id} ${loan.loanStatus}`);
    for (const loan of drawings(world).filter(d => !!d.paidOutOn && d._id !== '9105'))
      same(loan.loanStatus === 'ACTIVE', outstandingOf(world, loan) > 0, `loan ${loan._id} ${loan.loanStatus}`);
    const settling = all.filter(p => !!p.request || !!p.settles);
    for (const request of all.filter(p => p.status === 'Requested')) {
      const parts = settling.reduce((sum, p) => sum + partOf(p, request), 0);
      same(toCoins(parts, 'INR') <= request.amount, true, `paid of request ${request._id}`);
    }
  };
}
