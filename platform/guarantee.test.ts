/*
 * Plays through what happens when a lender stands in for a buyer whose order is unpaid after its
 * due day, and what that does to the buyer's credit line. The guarantee's scenarios work on order
 * 5005, which begins with 1,700,000 open: the buyer agrees, payments are written down, denied or
 * taken back, and the clock is moved by hand. Then two sums are compared, what the seller still
 * lacks and what the buyer owes the lender, and a payout moves money from the first to the second.
 * Requests go in under an account's name, while set-up and checks reach straight into the tables
 * of the same world.
 */
import { describe, expect, it } from 'vitest';
import { run } from './area';
import { FOUR_DIGITS, SIX_DIGITS } from './codes';
import { deniedOf } from './debts';
import { addPayment, settle } from './ledger';
import { tellLeftOpen } from './left-open';
import { orderPage } from './orders';
import { bankAccounts } from './seeds/bank-accounts';
import { creditLineOf } from './seeds/credit-lines';
import { useOf } from './seeds/credit-use';
import { currencyOf } from './seeds/currencies';
import { drawings, drawingsFor, outstandingOf } from './seeds/drawings';
import { settleNotices } from './seeds/notices';
import { orders } from './seeds/orders';
import { counts, dueOf, payments, paymentsOf } from './seeds/payments';
import { organizations } from './seeds/organizations';
import { staffOf } from './seeds/people';
import { tradeLoans } from './seeds/trade-loans';
import { wallets } from './seeds/wallets';
import { type Answer, as, platform } from './test-platform';
import { turnsOf } from './turns';

/**
 * line() starts from the buyer's account, transfer() from the two sides of the order. So these two
 * have to belong to the buyer and the seller of order 5005, or the sums no longer speak of the
 * same business.
 */
const [BUYER, SELLER] = ['divya', 'anila'];
/**
 * The bare id, as the tables have it. The documents of each side carry one digit more, 50051 for
 * the buyer's purchase order and 50052 for the seller's sales order, and notices call it ZG-5005.
 */
const ORDER = '5005';
/**
 * The clock counts in seconds, so parts of a day work as well: days(0.9) is 77,760 seconds.
 */
const days = (by: number) => platform.dev.clock({ by: by * 86_400 });
/**
 * Tests assign to what this returns, such as its state or due day, and expect the platform to go
 * by it. It has to be the stored row, not a copy.
 */
const order = () => orders(platform.world).need(ORDER);
/**
 * The buyer's consent, with the code asked for first. Afterwards the order has a contract in
 * loans(), but the list stays empty as long as the seller has no account to be paid on.
 */
const accept = async () => {
  await as(BUYER, 'POST PARTNER/transactions/code', { orderId: ORDER });
  await as(BUYER, 'POST PARTNER/transactions/consent', { orderId: ORDER, otp: FOUR_DIGITS, isLoanAgreed: true });
};
/**
 * Worked out anew on each call, so a value kept from before a step can be compared with one read
 * after it.
 */
const line = () => useOf(platform.world, creditLineOf(platform.world, platform.dev.account(BUYER).organization!._id)!);
const loans = () => drawingsFor(platform.world, order());
/**
 * What the buyer owes the lender for this one order. A contract that is merely offered adds
 * nothing, so this stays 0 until the lender has paid.
 */
const owed = () => loans().reduce((sum, loan) => sum + outstandingOf(platform.world, loan), 0);
/**
 * The latest six notices as one text, one to a line. A pattern with .* therefore stays within a
 * single notice, and a count of matches covers these six alone. Amounts come with non-breaking
 * spaces, which are replaced so that a test can write INR 5,00,000 with a plain one.
 */
const news = async (account: string) => {
  const { data } = await as(account, 'POST ACC/notification/get-notification-list', { skip: 0, limit: 6 });
  return (data as Answer[])
    .map(({ description }) => description)
    .join('\n')
    .replaceAll('\u00a0', ' ');
};
/**
 * Takes the buyer through the whole answer to the first contract: read the terms, get a code,
 * answer with the id of the terms just read. It needs a contract to be there already. Without
 * seller_bank_details the answer doesn't say which account the buyer has seen.
 */
const decide = async (action: string, seller_bank_details?: string, meanwhile = async () => {}) => {
  const contractId = loans()[0].contract.id;
  const { data } = await as(BUYER, run('calculate-save-kfs-data'), { input: { contractId } });
  const { phone_number: contactNumber } = platform.dev.account(BUYER).user.user_phone_number!;
  const code = { contactNumber, external_reference_id: contractId, resend: false };
  await as(BUYER, run('contract-accept-kfs-otp-notification'), { input: code });
  // Runs when the terms are read and the code is sent, but nothing is answered yet. What changes
  // here is something the buyer can't have known of when they agree.
  await meanwhile();
  const input = { contractId, action, otp: SIX_DIGITS, kfsId: data.kfsId, seller_bank_details };
  await as(BUYER, run('zoltra-one-contract-accept'), { input });
};
/**
 * Writes a bank transfer from buyer to seller straight into the ledger, past the requests and
 * their checks. Accepted lowers what is due at once, while Initiated still waits for the seller's
 * word. The row that comes back is the stored one, so tests change by, way or taken on it
 * afterwards to make it another kind of payment.
 */
const transfer = (amount: number, status: 'Initiated' | 'Accepted' = 'Accepted') => {
  const { buyer: payer, seller: receiver, currencyCode } = order();
  const how = { way: 'outside', paymentModeName: 'Bank transfer', status } as const;
  return addPayment(platform.world, { order: ORDER, payer, receiver, by: payer, currencyCode, amount, ...how });
};

/** Jonas works for the seller, and doesn't speak for it. */
const employ = () => {
  const { user } = platform.dev.account('jonas');
  const { seller } = order();
  user.organizations = [seller];
  user.default_realm_identifier = organizations(platform.world).need(seller).realm_identifier!;
};

describe('the payment guarantee', () => {
  // The last column is what is left for the lender: 1,700,000 less 700,000.5 is 999,999.5, so the
  // half has to survive to the end. Leaving the contract open and rejecting it come to the same,
  // as the guarantee was agreed on with the order.
  it.each([
    ['who leaves the contract open', () => undefined, 1_700_000],
    ['who has rejected it', () => decide('REJECTED'), 1_700_000],
    ['who has paid a part', () => transfer(700_000.5), 999_999.5],
  ])('pays the seller once the due day is over, for a buyer %s', async (_, walk, open) => {
    await accept();
    await walk();
    platform.dev.clock({ to: order().paymentDueDate });
    // The answer isn't used. What matters is that a request has run at the new time before the
    // tables are read; the same call serves for this further down.
    await as(BUYER, 'GET ACC/bank-accounts');
    // On the last day they can still pay themselves.
    expect([dueOf(platform.world, order()), owed()]).toEqual([open, 0]);
    // Or have done so directly, of which the lender knows nothing.
    expect((await news(BUYER)).match(/Tomorrow a lender pays .* for ZG-5005\. If you have paid them already/g)).toHaveLength(1);
    // Whatever a colleague does to the order meanwhile, it stays to be read.
    const isWarned = () => turnsOf(platform.world, order().buyer).some(({ title }) => title === 'Your lender pays tomorrow');
    settleNotices(platform.world, staffOf(platform.world, order().buyer), orderPage(order(), 'buyer'));
    expect(isWarned()).toBe(true);
    // In New York it still is that day.
    platform.dev.clock({ by: 20 * 3600 });
    expect([dueOf(platform.world, order()), owed()]).toEqual([open, 0]);
    // Together with the 20 hours this makes 24 since the due day's own time. Now the warning goes
    // and the sums change places, from 1,700,000 and 0 to 0 and 1,700,000 in the first case.
    platform.dev.clock({ by: 4 * 3600 });
    expect(isWarned()).toBe(false);
    expect([dueOf(platform.world, order()), owed()]).toEqual([0, open]);
    expect(await news(SELLER)).toMatch(/has paid INR [\d,.]+ through a lender for ZG-5005, to your account ending 0946\./);
    expect(await news(BUYER)).toContain('A lender has paid');
    days(5);
    // Five more days add neither a second payout nor anything else to the debt.
    expect(owed()).toBe(open);
    // Nobody owes a lender anything that it has not paid.
    for (const loan of loans().filter(({ paidOutOn }) => !!paidOutOn)) {
      // Matching against an array compares its length too, so this also says that exactly one
      // payment that counts belongs to the loan, and that it is as large as the principal.
      expect(payments(platform.world).filter(p => p.drawing === loan._id && counts(p))).toMatchObject([{ amount: loan.principal }]);
      // The history has it on the day of the money, not of an offer long before.
      expect(Date.parse(loan.submittedOn)).toBeGreaterThan(Date.parse(order().paymentDueDate!));
    }
  });

  it('does not go on asking whoever has rejected its contract to pay what the lender has paid', async () => {
    await accept();
    await decide('REJECTED');
    const [{ contract }] = loans();
    const read = async () =>
      (await as(BUYER, run('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId: contract.id } })).data;
    // The buyer has said no, yet the contract still names what the lender would pay. It falls to 0
    // once the money has gone out.
    expect((await read()).contractDetails.paid_to_seller.amount).toBe(1_700_000);
    // 31 days lead past the order's due day and the payout after it. Other tests use the same step
    // for this.
    days(31);
    expect((await read()).contractDetails.paid_to_seller.amount).toBe(0);
  });

  it('leaves out what the seller still has to confirm, and pays it after all when it did not arrive, a day after the buyer has heard so', async () => {
    await accept();
    const deny = async (_id: string) => {
      await as(SELLER, 'PATCH OMS/payment-statuses', { id: _id, status: 'Rejected' });
      await as(SELLER, 'GET ACC/bank-accounts');
    };
    // Neither confirmed nor denied, so the lender leaves this part to the two sides: it pays
    // 1,700,000 less 500,000, and 500,000 stay due.
    const first = transfer(500_000, 'Initiated');
    days(31);
    expect([dueOf(platform.world, order()), owed()]).toEqual([500_000, 1_200_000]);
    await deny(first._id);
    // The denial alone moves no money. The buyer is told first and has a day to record what they
    // may have paid directly.
    expect(owed()).toBe(1_200_000);
    expect(await news(BUYER)).toContain('If you have paid them already, record it today.');
    // Recorded within that day, the same sum holds the lender back once more, so the day that
    // follows brings no payout.
    const again = transfer(500_000, 'Initiated');
    days(1);
    expect(owed()).toBe(1_200_000);
    // Whoever writes down the same each day keeps nobody waiting.
    await deny(again._id);
    // No second day is granted for the same sum: right after this denial the lender adds the
    // missing 500,000 to its 1,200,000.
    expect([dueOf(platform.world, order()), owed()]).toEqual([0, 1_700_000]);
  });

  // The columns are who wrote the payment down, the day it was accepted, the day it is taken back,
  // and whether the lender still steps in. From day 20 to day 31 are 11 days and still covered;
  // from day 10 to day 31 are 21 days and too late.
  it.each([
    ['buyer', 0, 20, true],
    ['seller', 20, 31, true],
    ['seller', 10, 31, false],
  ] as const)(
    'stands in for what the %s has recorded, and the seller accepts on day %i and takes back on day %i: %s',
    async (side, said, late, isCovered) => {
      await accept();
      days(said);
      const arrivedAt = new Date(platform.world.now()).toISOString();
      // transfer() writes as the buyer and already accepted. Setting by and arrivedAt makes it the
      // record of the side under test, accepted at this very moment.
      const { _id: id } = Object.assign(transfer(500_000), { by: order()[side], arrivedAt });
      // Brings the clock to day `late`, counted from the start and not from the acceptance.
      days(late - said);
      await as(SELLER, 'PATCH OMS/payment-statuses', { id, status: 'Rejected' });
      expect(await news(BUYER)).toContain('now says that it never got INR 5,00,000');
      // A colleague of the buyer reads of it wherever they would pay it once more.
      expect(deniedOf(platform.world, order())).toBe(500_000);
      const { data } = await as(BUYER, `GET OMS/order/purchase-orders/${ORDER}1`);
      expect(data.requestPaymentGuarentee).toBe(isCovered);
      await expect(as(SELLER, 'PATCH OMS/payment-statuses', { id, status: 'Accepted' })).rejects.toThrow();
      // Nobody takes back what they have paid.
      const paid = transfer(1000);
      // The 1,000 were recorded by the buyer, so it is the seller who may deny them. They also
      // show up in the sums below.
      await expect(as(BUYER, 'PATCH OMS/payment-statuses', { id: paid._id, status: 'Rejected' })).rejects.toThrow('other side');
      days(33 - late);
      // All rows end on day 33. With cover the lender has paid all but the 1,000 that the buyer
      // paid, so 1,699,000. Without it the lender paid 1,200,000, and of the 500,000 taken back
      // 499,000 are still due, as the 1,000 went towards them.
      expect([dueOf(platform.world, order()), owed()]).toEqual(isCovered ? [0, 1_699_000] : [499_000, 1_200_000]);
    },
  );

  it('covers the rest as before once the buyer has paid what the seller took back while their credit line had no room for it', async () => {
    await accept();
    // Has the seller answer a payment and returns its stored row. Without a second argument it
    // first records a new one of 500,000; with one it answers that again, which is how an accepted
    // payment is taken back. The minute beforehand gives each answer a time of its own.
    const arrives = async (status = 'Accepted', { _id: id } = transfer(500_000, 'Initiated')) => {
      platform.dev.clock({ by: 60 });
      await as(SELLER, 'PATCH OMS/payment-statuses', { id, status });
      return payments(platform.world).need(id);
    };
    const first = await arrives();
    // With the limit at exactly what is used, nothing is free. What the seller takes back from
    // here on finds no room on the line.
    creditLineOf(platform.world, order().buyer)!.limit = line().used;
    const covered = line().used;
    await arrives('Rejected', first);
    expect([first.isUncovered, line().used]).toEqual([true, covered]);
    const left = async () => (await as(BUYER, `GET OMS/order/purchase-orders/${ORDER}1`)).data.uncoveredAmount;
    // The order itself tells the buyer which part no lender covers, so that they know what they
    // have to pay themselves.
    expect(await left()).toBe(500_000);
    // The same once more: it was never covered twice.
    await arrives('Rejected', await arrives());
    // The repeated 500,000 went towards the uncovered part and so freed nothing on the line.
    // Taking it back must therefore claim nothing there either.
    expect(line().used).toBe(covered);
    // Of a larger one, only the rest was.
    await arrives('Rejected', await arrives('Accepted', transfer(700_000, 'Initiated')));
    // Of the 700,000, 500,000 went to the uncovered part and 200,000 freed room on the line. Taken
    // back, the 200,000 fit in again and the 500,000 are uncovered as before, so both figures are
    // the old ones.
    expect([await left(), line().used]).toEqual([500_000, covered]);
    await arrives();
    expect([await left(), line().used]).toEqual([undefined, covered]);
    days(40);
    // The buyer's last 500,000 have filled the gap, and the lender pays the remaining 1,200,000.
    expect([dueOf(platform.world, order()), owed()]).toEqual([0, 1_200_000]);
  });

  it('pays no more because a bank confirms only later what the buyer had paid before their seller took something back', async () => {
    await accept();
    const { _id: id } = transfer(500_000);
    // As after a checkout where the buyer has paid and the bank has yet to confirm: the money was
    // on its way before the seller took anything back.
    const onItsWay = Object.assign(transfer(400_000, 'Initiated'), { way: 'gateway', taken: true });
    creditLineOf(platform.world, order().buyer)!.limit = line().used;
    platform.dev.clock({ by: 60 });
    await as(SELLER, 'PATCH OMS/payment-statuses', { id, status: 'Rejected' });
    platform.dev.clock({ by: 60 });
    // The bank's last word, given by the same call with which arrive() in the gateway ends.
    settle(platform.world, onItsWay);
    days(40);
    // Of 1,700,000, the 500,000 taken back are uncovered and the 400,000 lower the lender's part
    // to 800,000. Had the late confirmation been counted towards the uncovered part, the lender
    // would have paid 1,200,000.
    expect([dueOf(platform.world, order()), owed()]).toEqual([500_000, 800_000]);
  });

  it('pays nothing that its seller has taken back too late, though they say yes to it once more and take that back at once', async () => {
    await accept();
    const { _id: first } = transfer(500_000);
    days(50);
    const answer = (id: string, status: string) => as(SELLER, 'PATCH OMS/payment-statuses', { id, status });
    // Day 50 is long after the payout of 1,200,000, and too late for the lender to step in for
    // this sum as well.
    await answer(first, 'Rejected');
    // The buyer writes it down again, with a proof.
    const { _id: again } = transfer(500_000, 'Initiated');
    await answer(again, 'Accepted');
    days(1);
    // Having just accepted it, the seller can read on the payment itself that no lender will
    // replace it.
    expect((await as(SELLER, `GET OMS/payment-received/${again}`)).isLenderOut).toBe(true);
    await answer(again, 'Rejected');
    days(3);
    // A new record of the same money doesn't start the time for taking back afresh, so the 500,000
    // stay due from the buyer.
    expect([dueOf(platform.world, order()), owed()]).toEqual([500_000, 1_200_000]);
  });

  it('is held back by no cheque that the seller has written down, once they say that it never came, a day after the buyer has heard so', async () => {
    await accept();
    // Setting by to the seller makes this their own note of money they expect. As long as it is
    // unconfirmed it lowers the payout to 1,200,000, just as a buyer's record would.
    const { _id: id } = Object.assign(transfer(500_000, 'Initiated'), { by: order().seller });
    days(40);
    expect(owed()).toBe(1_200_000);
    expect(await as(SELLER, `GET OMS/payment-received/${id}`)).toMatchObject({ mayTakeBack: true });
    await as(SELLER, 'PATCH OMS/payment-statuses', { id, status: 'Rejected' });
    expect(await news(BUYER)).toContain('Tomorrow a lender pays');
    expect(owed()).toBe(1_200_000);
    days(1);
    expect([dueOf(platform.world, order()), owed()]).toEqual([0, 1_700_000]);
  });

  it('pays no seller whose made-up record has kept the buyer from writing down what they have really paid', async () => {
    await accept();
    const body = { orderId: ORDER, paymentDate: platform.world.day(0), paymentModeName: 'Cash' };
    const claim = () => as(SELLER, 'POST OMS/payment-received', { ...body, amount: 1000 });
    await claim();
    // The request's answer isn't looked at, so the row is taken from the table, where the newest
    // one stands last.
    const { _id: id } = payments(platform.world).all().at(-1)!;
    days(31);
    await as(BUYER, 'PATCH OMS/payment-statuses', { id, status: 'Rejected' });
    expect(await news(BUYER)).toContain('record it today');
    // Otherwise the seller could fill the buyer's day with the same claim again and leave no room
    // for the true record.
    await expect(claim()).rejects.toThrow('The buyer has rejected this today');
    expect(owed()).toBe(1_699_000);
    await as(BUYER, 'POST OMS/payment-made', { ...body, amount: 1000 });
    days(3);
    // The buyer's own record has taken the place of the rejected one and waits for the seller. So
    // the last 1,000 stay with the two sides even after the day has passed.
    expect(owed()).toBe(1_699_000);
  });

  it('is lost to no seller whose employee has said yes behind their back: they hear so while a lender still stands in', async () => {
    await accept();
    employ();
    const { _id: id } = transfer(500_000, 'Initiated');
    await as('jonas', 'PATCH OMS/payment-statuses', { id, status: 'Accepted' });
    // The notice goes to the one who speaks for the business, as they alone can undo what their
    // employee has accepted.
    expect(await news(SELLER)).toMatch(/says that you have got INR 5,00,000\.00 for .* take that back at once/);
    // Whoever speaks for the business hears nothing of what they do themselves.
    const { _id: own } = transfer(600_000, 'Initiated');
    await as(SELLER, 'PATCH OMS/payment-statuses', { id: own, status: 'Accepted' });
    expect(await news(SELLER)).not.toContain('6,00,000');
    // Nor do they end the guarantee with the order.
    Object.assign(order(), { state: 'closing', closureBy: 'buyer' });
    const close = () => as('jonas', run('vemo-update-sales-document-status'), { id: '50052', status: 'Closed', otp: FOUR_DIGITS });
    await expect(close()).rejects.toThrow('Only your owner or a director');
    // A closed order takes no other record: what they say there of a payment would stay.
    order().state = 'closed';
    // Reopened right afterwards, as the last check needs an order that is still closing.
    await expect(as('jonas', 'PATCH OMS/payment-statuses', { id, status: 'Rejected' })).rejects.toThrow('decided already');
    order().state = 'closing';
    // Nor on the day after the due day, while what they have accepted can still be taken back.
    transfer(dueOf(platform.world, order()));
    // The transfer just before has paid the rest, so nothing is open. Even then, two days after
    // the due day, an employee can't close the order.
    Object.assign(order(), { paymentDueDate: platform.world.day(-2) });
    await expect(close()).rejects.toThrow('Only your owner or a director');
  });

  // The number is the hours since the due day's own time. After 10 it isn't over yet; after 240,
  // ten days, it is, but the seller has nowhere to be paid.
  it.each([
    ['has yet to pay', 10],
    ['cannot pay, as they have no account', 240],
  ])('is ended by no employee of a seller whom the lender %s', async (_, hours) => {
    await accept();
    employ();
    // The wallet has to go along with the bank account, as the lender can pay into either.
    bankAccounts(platform.world).remove('7005');
    wallets(platform.world).remove(wallets(platform.world).find(w => w.organization === order().seller)!._id);
    platform.dev.clock({ to: order().paymentDueDate });
    platform.dev.clock({ by: hours * 3600 });
    // Initialized asks for a closing, where Closed completes one. An employee may do neither while
    // the lender still has to pay.
    const ask = as('jonas', run('vemo-update-sales-document-status'), { id: '50052', status: 'Initialized', otp: FOUR_DIGITS });
    await expect(ask).rejects.toThrow('Only your owner or a director');
  });

  it.each(['Initiated', 'Accepted'] as const)('pays nothing again that an employee of the seller denies (%s)', async status => {
    await accept();
    employ();
    const { _id: id } = transfer(500_000, status);
    const deny = (account: string, payment = id) => as(account, 'PATCH OMS/payment-statuses', { id: payment, status: 'Rejected' });
    await expect(deny('jonas')).rejects.toThrow('Only your owner or a director can say');
    const seen = await as('jonas', `GET OMS/payment-received/${id}`);
    // The employee's page says that denying is for the owner, and offers no taking back. The
    // owner's page, read next, lacks that hint.
    expect([seen.isDenialForOwner, seen.mayTakeBack]).toEqual([true, undefined]);
    expect((await as(SELLER, `GET OMS/payment-received/${id}`)).isDenialForOwner).toBeUndefined();
    // What the seller alone has written down, and be it by a slip, no buyer goes by.
    const own = transfer(100_000, 'Initiated');
    // Recorded by the seller alone, so denying it takes nothing from the buyer, and an employee
    // may do it.
    own.by = own.receiver;
    await deny('jonas', own._id);
    expect([payments(platform.world).need(id).status, own.status]).toEqual([status, 'Rejected']);
    await deny(SELLER);
    // Where nobody speaks for a business, its people have to be trusted.
    const { _id: next } = transfer(200_000, status);
    // With the owner out of the business, nobody is left who could say it in their stead, so the
    // same denial by the employee now goes through.
    platform.dev.account(SELLER).user.organizations = [];
    await deny('jonas', next);
    // All three payments are denied by now, and the whole sum is due again.
    expect(dueOf(platform.world, order())).toBe(1_700_000);
  });

  it('waits for a buyer whose payment somebody of the seller has written down who was removed on the last day, but not for good', async () => {
    const { user } = platform.dev.account('venkat');
    // A payment that the removed person wrote down for the seller: by names the business, user the
    // person.
    const writeDown = () => {
      const payment = transfer(500_000, 'Initiated');
      Object.assign(payment, { by: payment.receiver, user: user._id });
      return payment;
    };
    await accept();
    const first = writeDown();
    // Called here directly, as somebody's removal would otherwise leave their open records with
    // nobody to answer them.
    tellLeftOpen(platform.world, first.receiver, user);
    // The buyer says so, too, and then whoever stays at the seller.
    await as(BUYER, 'PATCH OMS/payment-statuses', { id: first._id, status: 'Accepted' });
    // The buyer's yes to a payment of their own changes nothing. It takes somebody at the seller
    // to confirm that the money is there.
    expect(first.status).toBe('Initiated');
    await as(SELLER, 'PATCH OMS/payment-statuses', { id: first._id, status: 'Accepted' });
    expect(dueOf(platform.world, order())).toBe(1_200_000);
    const second = writeDown();
    platform.dev.clock({ by: (Date.parse(order().paymentDueDate!) - platform.world.now()) / 1000 });
    tellLeftOpen(platform.world, second.receiver, user);
    expect(await news(BUYER)).toContain('If you have paid them already, record it today.');
    // 400 seconds short of a day, so the buyer still has time and the lender has paid nothing.
    platform.dev.clock({ by: 86_000 });
    expect(owed()).toBe(0);
    days(1);
    // The second record has lapsed as rejected and no longer holds anything back. Only the first
    // 500,000 count, so the lender pays 1,200,000.
    expect([dueOf(platform.world, order()), owed(), second.status]).toEqual([0, 1_200_000, 'Rejected']);
  });

  // Each of these runs as `meanwhile` in decide(), between reading the contract and agreeing to
  // it. Even a denial of 5 is enough to make the agreement stale.
  it.each([
    [
      'a payment that the seller denies',
      async () => as(SELLER, 'PATCH OMS/payment-statuses', { id: transfer(5, 'Initiated')._id, status: 'Rejected' }),
    ],
    ['a dispute', () => as(BUYER, run('vemo-raise-dispute'), { input: { orderId: ORDER } })],
  ])('pays at once for nobody who has yet to hear of %s', async (_, happen) => {
    await accept();
    await expect(decide('APPROVED', undefined, happen)).rejects.toThrow('This contract has changed');
    // The same answer passes now, because decide() reads the terms anew and sends their new id.
    await decide('APPROVED');
  });

  it('is not to be had for an order whose due day is over, missing or far away', async () => {
    const { paymentDueDate } = order();
    order().paymentDueDate = undefined;
    await expect(accept()).rejects.toThrow('needs a day by which');
    // The lender would pay today, and wait for its money until then.
    order().paymentDueDate = platform.world.day(93);
    await expect(accept()).rejects.toThrow('within 90 days');
    order().paymentDueDate = paymentDueDate;
    days(31);
    await expect(accept()).rejects.toThrow('is over. Please agree on a new order');
    // The three refusals have left nothing behind, neither an accepted order nor a debt.
    expect([order().state, owed()]).toEqual(['created', 0]);
  });

  it('leaves no loan of nothing where the last coins of another currency are less than a paisa', async () => {
    Object.assign(order(), { currencyCode: 'VND', grandTotal: 1 });
    await accept();
    days(31);
    await as(BUYER, 'GET ACC/bank-accounts');
    // Converted, the sum rounds to nothing. The order must still count as paid and the loan as
    // met, or a debt of 0 would stay open for good.
    expect([dueOf(platform.world, order()), loans().map(({ loanStatus }) => loanStatus)]).toEqual([0, ['CLOSED_OBLIGATIONS_MET']]);
  });

  it('lets nobody close an order whose seller has read that the lender pays them now, before it has', async () => {
    await accept();
    await decide('APPROVED');
    Object.assign(order(), { state: 'closing', closureBy: 'buyer' });
    const { email: deliveredTo } = platform.dev.account(SELLER).user.user_email;
    await as(SELLER, 'POST OMS/otp/create-otp', { otpChannel: 'Phone', deliveredTo, actionType: 'Order Closure', orderId: ORDER });
    const close = () => as(SELLER, run('vemo-update-sales-document-status'), { id: '50052', status: 'Closed', otp: FOUR_DIGITS });
    await expect(close()).rejects.toThrow('A payment is being processed');
    // The payout follows ten seconds after the agreement. Until then closing would end an order
    // whose money is on its way.
    platform.dev.clock({ by: 10 });
    await close();
    expect([order().state, dueOf(platform.world, order()), owed()]).toEqual(['closed', 0, 1_700_000]);
  });

  it('is lost to nobody who closes the order after its due day, before the lender has paid or while a made-up payment holds it back', async () => {
    await accept();
    // Unanswered, this covers the whole sum, so on the due day there is nothing left for the
    // lender to pay.
    const claim = transfer(1_700_000, 'Initiated');
    Object.assign(order(), { state: 'closing', closureBy: 'buyer' });
    const close = async () => {
      const { email: deliveredTo } = platform.dev.account(SELLER).user.user_email;
      await as(SELLER, 'POST OMS/otp/create-otp', { otpChannel: 'Phone', deliveredTo, actionType: 'Order Closure', orderId: ORDER });
      await as(SELLER, run('vemo-update-sales-document-status'), { id: '50052', status: 'Closed', otp: FOUR_DIGITS });
    };
    days(40);
    await expect(close()).rejects.toThrow('has to be accepted or rejected');
    await as(SELLER, 'PATCH OMS/payment-statuses', { id: claim._id, status: 'Rejected' });
    // The lender pays also for a buyer who is lent nothing more, as they owe so much since long ago.
    drawings(platform.world).need('9103').due = platform.world.day(-100);
    // The made-up payment is gone, but the buyer has a day before the lender pays. Closing now
    // would cut off that payout, so the seller has to wait until it has happened.
    await expect(close()).rejects.toThrow('by tomorrow');
    days(1);
    await close();
    expect([dueOf(platform.world, order()), owed()]).toEqual([0, 1_700_000]);
  });

  // The columns are how the seller's record stood, who denies it, which side wrote it down, and
  // its status before. In the last row the seller wrote it down and the buyer denies it.
  it.each([
    ['accepted', SELLER, 'buyer', 'Accepted'],
    ['yet to find', SELLER, 'buyer', 'Initiated'],
    ['written down by mistake', BUYER, 'seller', 'Initiated'],
  ] as const)(
    'is not ended by a buyer who closes the order once money that its seller had %s is known never to have come',
    async (_, denier, by, status) => {
      await accept();
      const { _id: id } = Object.assign(transfer(1_700_000, status), { by: order()[by] });
      // Its own status is that of the document and hides the payment's status from the table
      // above. The code has to be asked for by the same account and for the same action as the
      // step that follows.
      const close = async (account: string, side: string, documentId: string, status: string, actionType: string) => {
        const { email: deliveredTo } = platform.dev.account(account).user.user_email;
        await as(account, 'POST OMS/otp/create-otp', { otpChannel: 'Phone', deliveredTo, actionType, orderId: ORDER });
        await as(account, run(`vemo-update-${side}-document-status`), { id: documentId, status, otp: FOUR_DIGITS });
      };
      await close(SELLER, 'sales', '50052', 'Initialized', 'Closure Initiation');
      await as(denier, 'PATCH OMS/payment-statuses', { id, status: 'Rejected' });
      // The seller asked for the closing while the payment stood. Now that it is denied, the buyer
      // would confirm something else than what was asked.
      await expect(close(BUYER, 'purchase', '50051', 'Closed', 'Order Closure')).rejects.toThrow('has changed');
      days(40);
      expect([dueOf(platform.world, order()), owed()]).toEqual([0, 1_700_000]);
    },
  );

  it('ends when the order is closed with money open, and both sides are told, once', async () => {
    await accept();
    const late = transfer(300_000, 'Initiated');
    order().state = 'closing';
    order().closureBy = 'buyer';
    const { email: deliveredTo } = platform.dev.account(SELLER).user.user_email;
    await as(SELLER, 'POST OMS/otp/create-otp', { otpChannel: 'Phone', deliveredTo, actionType: 'Order Closure', orderId: ORDER });
    await as(SELLER, run('vemo-update-sales-document-status'), { id: '50052', status: 'Closed', otp: FOUR_DIGITS });
    // A colleague of the buyer would send once more what is named here; the seller has yet to find it on their account.
    expect(await news(BUYER)).toContain('INR 14,00,000.00 of ZG-5005 is not paid, and no lender');
    // The buyer's figure leaves out the 300,000 that are still unanswered, 17,00,000 less
    // 3,00,000. The seller's doesn't, as they have yet to see that money.
    expect(await news(SELLER)).toContain('INR 17,00,000.00 of ZG-5005 is not paid, and no lender');
    await as(SELLER, 'PATCH OMS/payment-statuses', { id: late._id, status: 'Accepted' });
    expect((await news(BUYER)).match(/is not paid/g)).toHaveLength(1);
    days(40);
    // Long after the due day the late payment is still the only one: a closed order gets nothing
    // from the lender.
    expect([paymentsOf(platform.world, order()), owed()]).toEqual([[late], 0]);
  });

  it('pays a seller on no other account than the one that the buyer has read', async () => {
    await accept();
    const contractId = loans()[0].contract.id;
    const read = async () => {
      const { data } = await as(BUYER, run('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId } });
      // Text rather than an object, as it goes back unchanged as seller_bank_details and is held
      // against the account of that moment.
      return JSON.stringify(data.loanDetails.data.loanDisbursementAccount);
    };
    const before = await read();
    const named = { accountNumber: '5501234', bankCode: 'CCBK0000341', bankName: 'Canara Coastal Bank', accountHolderName: 'Malabar' };
    const [{ id }] = await as(SELLER, 'GET ACC/bank-accounts');
    await as(SELLER, 'PATCH ACC/bank-accounts', { ...named, id });
    platform.dev.clock({ by: 30 });
    await expect(decide('APPROVED', before)).rejects.toThrow('paid on another account now');
    // Read again after the change, the details match and the same agreement goes through.
    await decide('APPROVED', await read());
  });

  it('does not call unpaid at its end what a bank is about to confirm', async () => {
    await accept();
    // taken says that the buyer has paid at the checkout. So 1,700,000 less 700,000, or 10,00,000
    // in Indian grouping, is what the notice calls unpaid.
    Object.assign(transfer(700_000, 'Initiated'), { way: 'gateway', taken: true });
    Object.assign(order(), { state: 'closing', closureBy: 'buyer' });
    const { email: deliveredTo } = platform.dev.account(SELLER).user.user_email;
    await as(SELLER, 'POST OMS/otp/create-otp', { deliveredTo, actionType: 'Order Closure', orderId: ORDER });
    await as(SELLER, run('vemo-update-sales-document-status'), { id: '50052', status: 'Closed', otp: FOUR_DIGITS });
    expect(await news(BUYER)).toContain('INR 10,00,000.00 of ZG-5005 is not paid');
  });

  it('leaves time to pay the lender back also to whoever agrees on the last day', async () => {
    const { world } = platform;
    order().paymentDueDate = world.day(45);
    await accept();
    platform.dev.clock({ to: world.at(45, 'd') });
    await as(BUYER, 'GET ACC/bank-accounts');
    await decide('APPROVED');
    days(1);
    await as(BUYER, 'GET ACC/bank-accounts');
    // The loan was agreed on the due day itself, and a day later it is still running and not late.
    expect(loans()[0].loanStatus).toBe('ACTIVE');
    days(1);
    expect(owed()).toBe(1_700_000);
  });

  it('asks for the account that was deleted after the buyer has agreed, and then the buyer anew', async () => {
    const { world } = platform;
    // Without the wallet the bank account is the only place to be paid on, so removing it later
    // leaves the lender none.
    wallets(world).remove(wallets(world).find(w => w.organization === order().seller)!._id);
    const [account] = bankAccounts(world).filter(a => a.organization === order().seller);
    await accept();
    await decide('APPROVED');
    bankAccounts(world).remove(account._id);
    // One second more than the payout takes, so the lender has tried and found no account.
    platform.dev.clock({ by: 11 });
    expect(await news(SELLER)).toContain('Add the bank account to which it can pay you for ZG-5005.');
    // Who has agreed would else think that the order is paid.
    expect(await news(BUYER)).toContain('Malabar Crest Spices has no bank account here now, so the lender has not paid them.');
    bankAccounts(world).add(account);
    await as(SELLER, 'GET ACC/bank-accounts');
    // Even with the very same account back, the earlier agreement no longer holds. The buyer was
    // told that the seller isn't paid, and may have paid them since.
    expect(loans().map(({ contract }) => contract.buyer)).toEqual(['PENDING']);
    expect([dueOf(world, order()), owed()]).toEqual([1_700_000, 0]);
    await decide('APPROVED');
    platform.dev.clock({ by: 11 });
    expect([dueOf(world, order()), owed()]).toEqual([0, 1_700_000]);
  });

  it('asks a seller without any account for one first, and pays there once the buyer had a day to say that they have paid directly', async () => {
    const { world } = platform;
    const [account] = bankAccounts(world).filter(a => a.organization === order().seller);
    const wallet = wallets(world).find(w => w.organization === order().seller)!;
    bankAccounts(world).remove(account._id);
    wallets(world).remove(wallet._id);
    await accept();
    expect(await news(SELLER)).toContain('Add the bank account to which it can pay you for ZG-5005.');
    expect(loans()).toEqual([]);
    days(31);
    // Past the due day, and still the lender pays nothing: without an account there isn't even a
    // contract.
    expect([dueOf(world, order()), owed()]).toEqual([1_700_000, 0]);
    // A wallet does as well, and has the money then.
    wallets(world).add(wallet);
    await as(SELLER, 'GET ACC/bank-accounts');
    expect([dueOf(world, order()), owed()]).toEqual([1_700_000, 0]);
    expect(await news(BUYER)).toContain('If you have paid them already, record it today.');
    days(1);
    expect([dueOf(world, order()), owed(), wallet.total]).toEqual([0, 1_700_000, 65_000]);
    // `wallet` is the object from before it was put back and still says 65,000. The row now in the
    // table has the 1,700,000 on top, so the balance has to be read from there.
    expect(wallets(world).need(wallet._id).total).toBe(1_765_000);
  });

  it('asks a seller who has deleted their account since, until they have one again', async () => {
    const { world } = platform;
    const { seller } = order();
    await accept();
    for (const table of [bankAccounts(world), wallets(world)])
      for (const { _id } of table.filter(a => a.organization === seller)) table.remove(_id);
    await expect(decide('APPROVED')).rejects.toThrow('no bank account here');
    const asks = () => turnsOf(world, seller).some(({ title }) => title === 'Add your bank account');
    expect(asks()).toBe(true);
    // A copy of the first account in the table, for the fields that don't matter here. The id,
    // number and organization have to be its own, or it would be another business's account.
    bankAccounts(world).add({ ...bankAccounts(world).all()[0], _id: '7999', accountNumber: '5501234', organization: seller });
    await as(SELLER, 'GET ACC/bank-accounts');
    expect(asks()).toBe(false);
    await decide('APPROVED');
    expect(loans()[0].contract.buyer).toBe('APPROVED');
  });

  it('leaves the buyer a day also where the seller names an account in the last hours of the due day', async () => {
    const { world } = platform;
    const { seller, paymentDueDate } = order();
    for (const table of [bankAccounts(world), wallets(world)])
      for (const { _id } of table.filter(a => a.organization === seller)) table.remove(_id);
    await accept();
    platform.dev.clock({ to: paymentDueDate });
    bankAccounts(world).add({ ...bankAccounts(world).all()[0], _id: '7999', accountNumber: '5501234', organization: seller });
    await as(SELLER, 'GET ACC/bank-accounts');
    expect(await news(BUYER)).toContain('If you have paid them already, record it today.');
    // Nine tenths of a day after the notice nothing has been paid; the last tenth makes the day
    // full. The buyer's time counts from the notice and not from the due day alone.
    days(0.9);
    expect([dueOf(world, order()), owed()]).toEqual([1_700_000, 0]);
    days(0.1);
    expect([dueOf(world, order()), owed()]).toEqual([0, 1_700_000]);
  });

  it('tells a seller without an account on every page what the lender waits for, and pays a day after it is there', async () => {
    const { world } = platform;
    const { seller, paymentDueDate } = order();
    for (const table of [bankAccounts(world), wallets(world)])
      for (const { _id } of table.filter(a => a.organization === seller)) table.remove(_id);
    const accountToAdd = async () => (await as(SELLER, `GET OMS/order/sale-orders/${ORDER}2`)).data.accountToAdd;
    const unread = async () =>
      ((await as(SELLER, 'POST ACC/notification/get-notification-list', { skip: 0, limit: 9 })).data as Answer[])
        .filter(({ is_read }) => !is_read)
        .map(({ title }) => title);
    await accept();
    platform.dev.clock({ to: paymentDueDate });
    days(2);
    // Two days late the request stands first among the seller's turns and on the order's page,
    // where it leads to the place for adding an account.
    expect([await accountToAdd(), turnsOf(world, seller)[0].title]).toEqual(['/menu?show=bank-accounts', 'Add your bank account']);
    expect([await unread(), owed()]).toEqual([expect.arrayContaining(['Add your bank account']), 0]);
    bankAccounts(world).add({ ...bankAccounts(world).all()[0], _id: '7999', accountNumber: '5501234', organization: seller });
    expect(await accountToAdd()).toBeUndefined();
    // The buyer's day again, and it starts with the new account, although the due day was over
    // before.
    days(1);
    expect([dueOf(world, order()), owed()]).toEqual([0, 1_700_000]);
    expect(await unread()).not.toContain('Add your bank account');
  });

  it('no longer asks a seller for an account once the buyer has paid', async () => {
    const { world } = platform;
    const { seller } = order();
    for (const table of [bankAccounts(world), wallets(world)])
      for (const { _id } of table.filter(a => a.organization === seller)) table.remove(_id);
    const asks = () => turnsOf(world, seller).some(({ title }) => title === 'Add your bank account');
    await accept();
    expect(asks()).toBe(true);
    // Accepted and for the full sum, so the lender has nothing left to pay and needs no account.
    transfer(1_700_000);
    await as(SELLER, 'GET ACC/bank-accounts');
    expect(asks()).toBe(false);
  });
});

describe('the credit line', () => {
  it('counts everything that is borrowed once, frees what is repaid, and reads the same everywhere', async () => {
    // Asks three places for the same line and holds each against line(): all must name the same
    // whole and the same free part. What it returns is the used part, so each call below also
    // checks that they agree.
    const used = async () => {
      const { transcationDetail } = (await as(BUYER, 'GET LOAN/lending-limit/financial-meta-data')).data[0];
      const { pgConsumed } = await as(BUYER, `GET NET/sn-org-profile/get-pg-details/${platform.dev.account(BUYER).profile!._id}`);
      const { data } = await as(BUYER, 'GET LOAN/loan-products/pg-details');
      const { whole, free } = line();
      expect([transcationDetail.limit, transcationDetail.pgData.allowedLimit, data.approvedLimit]).toEqual([whole, whole, whole]);
      expect([transcationDetail.pgData.availableLimit, data.allowedLimit, whole - pgConsumed]).toEqual([free, free, free]);
      return pgConsumed;
    };
    const before = await used();
    await accept();
    // The guarantee takes up the line from the buyer's consent on, long before any money moves.
    // The 200,000 paid next free as much again.
    expect(await used()).toBe(before + 1_700_000);
    transfer(200_000);
    expect(await used()).toBe(before + 1_500_000);
    await decide('APPROVED');
    expect(await used()).toBe(before + 1_500_000);
    // From the order it moves to the loan.
    platform.dev.clock({ by: 12 });
    expect(await used()).toBe(before + 1_500_000);
    days(1);
    const repay = async (loanId: unknown, repaymentAmount: number) => {
      const { data } = await as(BUYER, run('tf-loan-repayment'), { input: { loanId, repaymentAmount } });
      // Reported as paid, the money is there at once. The outcome later would take another minute
      // to arrive.
      await as(BUYER, `POST PARTNER/checkout/${data.partnerOrderId}`, { outcome: 'paid' });
    };
    // Read anew after the day has passed, so that nothing but the repayment lies between the two
    // figures.
    const then = await used();
    await repay(loans()[0]._id, 500_000);
    expect(await used()).toBe(then - 500_000);
  });

  it('names the order of a contract, all its goods, and in which money its seller is paid', async () => {
    const goods = { itemSourceId: '', itemSourceType: 'Product', unitCode: 'MT', rate: 500, quantity: 1, amount: 500, amountWithTax: 0 };
    const lines = ['Pepper', 'Cloves'].map(itemName => ({ ...goods, itemName }));
    Object.assign(order(), { lines, currencyCode: 'USD', grandTotal: 1000 });
    await accept();
    const { id: contractId } = loans()[0].contract;
    const read = async () => (await as(BUYER, run('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId } })).data;
    const wanted = { order_number: 'ZG-5005', paid_to_seller: { amount: 1000, currency: 'USD' } };
    expect((await read()).contractDetails).toMatchObject(wanted);
    const items = (await as(BUYER, `GET OMS/order/get-payment-milestone/${contractId}`)).data.data.Order.ItemDocuments;
    expect(items.map(({ itemName }: Answer) => itemName)).toEqual(['Pepper', 'Cloves']);
    await decide('APPROVED');
    platform.dev.clock({ by: 10 });
    // The order itself lacks nothing any more.
    expect([dueOf(platform.world, order()), (await read()).contractDetails]).toEqual([0, expect.objectContaining(wanted)]);
  });

  it('reaches for all orders that a seller accepts at once, in whatever currency the business counts by now', async () => {
    const { world, dev } = platform;
    const { organization } = dev.account(BUYER);
    // Each of them alone would fit.
    const placed = ['5901', '5902'].map(_id => orders(world).add({ ...order(), _id, by: 'buyer' }));
    const { email: deliveredTo } = dev.account(SELLER).user.user_email;
    await as(SELLER, 'POST OMS/otp/create-otp', { deliveredTo, actionType: 'Order Approved', orderId: '5901' });
    const accepted = placed.map(({ _id }) => ({ orderId: Number(_id), payload: { input: { id: `${_id}2` } } }));
    const acceptAll = () => as(SELLER, 'POST OMS/order/bulk-approvals', { action: 'Accepted', otp: FOUR_DIGITS, orders: accepted });
    await expect(acceptAll()).rejects.toThrow('credit line of the buyer has not enough left');
    // With another currency for the business the same sums still have to be too much. Comparing
    // bare numbers without converting them would go wrong here.
    organization!.organization_currency = currencyOf(world, 'KWD')._id;
    await expect(acceptAll()).rejects.toThrow('credit line of the buyer has not enough left');
    // Refused as a whole: the first order, which would have fitted alone, isn't accepted either.
    expect(placed.map(({ state }) => state)).toEqual(['created', 'created']);
  });

  it('lends no more than is free, whichever call asks, and however many ask at once', async () => {
    const ask = (loanAmount: number, tenureDays = 60): Answer =>
      as(BUYER, run('vemo-tf-create-loan-request'), { input: {}, loanData: { loanAmount, tenureDays, loanProductId: 401 } });
    const { free } = line();
    expect(await ask(free + 0.01)).toMatchObject({ success: false, message: 'The amount is above your limit' });
    // Each asks for half of what is free and would fit alone, so all three are taken in. That they
    // don't fit together comes out when the lender decides.
    for (const days of [30, 45, 60]) expect(await ask(Math.floor(free / 2), days)).toMatchObject({ success: true });
    platform.dev.clock({ by: 31 });
    // The first two use up the line and the third is turned down. With 1,000,001 free, say, each
    // asks for 500,000, and after two of them 1 is left. Rounding down twice leaves less than 2,
    // as checked next.
    expect(tradeLoans(platform.world).all().slice(-3).map(({ loanStatus }) => loanStatus)).toEqual(['ACTIVE', 'ACTIVE', 'REJECTED']); // prettier-ignore
    expect(line().free).toBeLessThan(2);
    expect(await news(BUYER)).toContain('has not enough left');
    const [contract] = drawings(platform.world).all();
    const { data } = await as(BUYER, run('calculate-save-kfs-data'), { input: { contractId: contract.contract.id } });
    const input = { contractId: contract.contract.id, action: 'APPROVED', otp: SIX_DIGITS, kfsId: data.kfsId };
    // Agreeing to an earlier contract is held to the same limit, though it was offered while there
    // was still room.
    await expect(as(BUYER, run('zoltra-one-contract-accept'), { input })).rejects.toThrow('not enough left');
  });
});
