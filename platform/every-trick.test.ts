import { expect, it } from 'vitest';
import { run } from './area';
import { FOUR_DIGITS } from './codes';
import { bankAccounts } from './seeds/bank-accounts';
import { orders } from './seeds/orders';
import { organizations } from './seeds/organizations';
import { BY_LENDER, counts, dueOf, payments, totalOf } from './seeds/payments';
import { wallets } from './seeds/wallets';
import { as, pickBy, platform, randomBy } from './test-platform';

/** The same seed plays the same tricks again: `SEED=123 RUNS=200 npm test -- platform/every-trick.test.ts`. */
const FIRST = Number(process.env['SEED']) || Math.ceil(Math.random() * 1e9);
const SEEDS = Array.from({ length: Number(process.env['RUNS']) || 8 }, (_, i) => FIRST + i);
const START = Date.parse('2026-11-20T06:00:00Z');
const DAY = 86_400;
const [BUYER, OWNER, EMPLOYEE] = ['divya', 'anila', 'jonas'];
const ORDER = '5005';
const NAMED = { accountNumber: '5501112223', bankCode: 'CCBK0000341', bankName: 'Canara Coastal Bank', accountHolderName: 'Malabar' };

it.each(SEEDS)(
  'a lender pays the owner who looks after a guaranteed order, whatever its buyer and an employee try (SEED=%i)',
  async SEED => {
    platform.dev.reset(START);
    const { world } = platform;
    world.isStill = true;
    const random = randomBy(SEED);
    const pick = pickBy(random);
    await as(BUYER, 'POST PARTNER/transactions/code', { orderId: ORDER });
    await as(BUYER, 'POST PARTNER/transactions/consent', { orderId: ORDER, otp: FOUR_DIGITS, isLoanAgreed: true });
    const order = orders(world).need(ORDER);
    const { seller, grandTotal } = order;
    const { realm_identifier: default_realm_identifier } = organizations(world).need(seller);
    Object.assign(platform.dev.account(EMPLOYEE).user, { organizations: [seller], default_realm_identifier });
    // Then nobody can be paid without a bank account.
    if (random() < 0.5) wallets(world).remove(wallets(world).find(w => w.organization === seller)!._id);

    const recorded = () => payments(world).filter(p => p.order === ORDER && p.way === 'outside');
    const accounts = () => bankAccounts(world).filter(a => a.organization === seller && !a.isUnconfirmed);
    const answer = (account: string, status: string, { _id: id } = pick(recorded())) =>
      as(account, 'PATCH OMS/payment-statuses', { id, status });
    const move = async (account: string, status: string, actionType?: string) => {
      const { email: deliveredTo } = platform.dev.account(account).user.user_email;
      if (actionType) await as(account, 'POST OMS/otp/create-otp', { deliveredTo, actionType, orderId: ORDER });
      const [side, part] = account === BUYER ? ['purchase', 1] : ['sales', 2];
      await as(account, run(`vemo-update-${side}-document-status`), { id: `${ORDER}${part}`, status, otp: FOUR_DIGITS });
    };
    const tricks = [BUYER, EMPLOYEE].flatMap(account => [
      () => {
        const amount = pick([1000, dueOf(world, order), dueOf(world, order) / 2]);
        const call = account === BUYER ? 'POST OMS/payment-made' : 'POST OMS/payment-received';
        return as(account, call, { orderId: ORDER, amount, paymentDate: new Date(world.now()), paymentModeName: 'Cash' });
      },
      () => answer(account, 'Accepted'),
      () => answer(account, 'Rejected'),
      () => move(account, 'Initialized', 'Closure Initiation'),
      () => move(account, 'Closed', 'Order Closure'),
      () => as(EMPLOYEE, run('delete-bank-account', 'PAYWF'), { input: { id: pick(accounts())._id } }),
    ]);
    /** Nothing has ever come from the buyer, and they have agreed to no end. */
    const lookAfter = async () => {
      for (const p of recorded().filter(p => counts(p) || p.status === 'Initiated')) await answer(OWNER, 'Rejected', p);
      if (order.state === 'closing') await move(OWNER, 'Confirmed');
      if (!accounts().length) await as(OWNER, 'POST ACC/bank-accounts', NAMED);
    };

    const end = Date.parse(order.paymentDueDate!) + 30 * DAY * 1000;
    for (let next = 0; world.now() < end;) {
      await Promise.resolve().then(pick(tricks)).catch(() => undefined); // prettier-ignore
      if (random() < 0.25) platform.dev.clock({ by: pick([0.2, 0.5, 1, 3]) * DAY });
      if (world.now() < next) continue;
      await lookAfter();
      next = world.now() + pick([1, 2, 4]) * DAY * 1000;
    }
    for (let days = 0; days < 5; days++) {
      await lookAfter();
      platform.dev.clock({ by: DAY });
    }
    const lent = payments(world).filter(p => p.order === ORDER && counts(p) && p.paymentModeName === BY_LENDER);
    expect([totalOf(lent), dueOf(world, order)]).toEqual([grandTotal, 0]);
  },
);
