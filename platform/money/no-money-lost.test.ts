import { expect, it } from 'vitest';
import { roundAmount } from '@app/core/money';
import { FOUR_DIGITS, SIX_DIGITS } from '../codes';
import { creditLineOf, inLineCurrency } from '../credit/credit-lines';
import { usageOf } from '../credit/credit-use';
import { drawdowns, drawdownDebt, penaltyOf } from '../credit/drawdowns';
import { updateLoanOffer } from '../credit/guarantee';
import { costOf, loanDebt, tradeLoans } from '../credit/trade-loans';
import { workflowRoute } from '../endpoint';
import { isRunning, orders } from '../orders/orders';
import { newPepperOrder, oilOrder, onionOrder, pepperOrder, riceOrder } from '../orders/sample-orders';
import { UNREADABLE } from '../read-input';
import { quotes, serviceRequests } from '../services/service-requests';
import { coupons, FREIGHT, services } from '../services/trade-services';
import { acceptGuaranteedOrder, guaranteedBy, requestOrderCode, type ResponseData, sendAs, platform, updateOrder } from '../test-platform';
import { world } from '../world';
import { bankAccounts } from './bank-accounts';
import { unusedOf } from './debts';
import { addPayment, payableAmountOfRequest, freeBalanceOf } from './ledger';
import { BY_LENDER, hasArrived, unpaidAmountOf, isUnderWay, type PaymentRow, payments, totalOf } from './payments';
import { payOnline, repayAtGateway, repayFromWallet, requestInput, requestLoan, withdrawalInput } from './test-payer';
import { wallets } from './wallets';

// Lets several users pay, repay and cancel at random, and checks after each step that no money was lost or counted twice.

/** Another seed generates other payments: `SEED=123 npm test -- platform/money/no-money-lost.test.ts`. */
const SEED = Number(process.env['SEED'] ?? 1);
const STEPS = 400;
const START = Date.parse('2026-11-20T06:00:00Z');
const DAY = 86400;

/** A generator of numbers between 0 and 1 that depend on the seed alone. */
function randomBy(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let t = Math.imul(state ^ (state >>> 15), 1 | state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
  };
}

/** The error of an action that finds nothing to act on. */
const NOTHING = 'Nothing to choose';

/** Two colleagues of a buyer, two of an exporter, and the people whom they pay. */
const BUYERS = ['divya', 'arun', 'meena', 'karthik'];
const SELLERS = ['anila', 'venkat', 'suresh', 'fathima'];

const random = randomBy(SEED);
const pick = <T>(list: readonly T[]): T => {
  if (!list.length) throw new Error(NOTHING);
  return list[Math.floor(random() * list.length)];
};
const organizationOf = (account: string) => platform.dev.account(account).organization!;
/** Usually a part, sometimes everything or slightly too much, and sometimes with more decimals than the currency has. */
const randomPart = (amount: number) => {
  const part = roundAmount((amount * random()) / 4, 'INR');
  return pick([part, part, part, part, amount, amount / 9, amount + 0.01, 0.5]);
};

/** Payments that had arrived before the test began. */
const arrivedBefore = new Set<string>();
/** Checkouts that are open on somebody's screen, and the receipts that the gateway has given, by its own id. */
const openCheckouts: { account: string; checkout: string }[] = [];
const receipts = new Set<string>();
/** Payments whose checkout has expired or was replaced. */
const expired = new Set<PaymentRow>();
/** Payments that were accepted by mistake. Until that was undone, they lowered the used credit. */
const reopened = new Set<PaymentRow>();

const payWithCode = async (account: string, codeService: string, amount: number, call: string, input: object) => {
  const contactNumber = organizationOf(account).organization_transaction_phone_number?.phone_number;
  await sendAs(account, workflowRoute(codeService), { input: { contactNumber, amount } });
  return sendAs(account, call, { input: { ...input, amount, otp: SIX_DIGITS } });
};
const addCheckout = async (account: string, answer: Promise<string>) => void openCheckouts.push({ account, checkout: await answer });

const ACTIONS: Record<string, () => Promise<unknown>> = {
  async 'opens a checkout for an order'() {
    const account = pick(BUYERS);
    const owed = orders.filter(o => o.buyer === organizationOf(account)._id && isRunning(o) && o.currencyCode === 'INR');
    const order = pick([...owed, ...owed.filter(o => o.requestPaymentGuarentee)]);
    await addCheckout(
      account,
      payOnline(account, randomPart(unpaidAmountOf(order)), Number(order._id)).then(a => a.tqPaymentOrder.data.partnerOrderId),
    );
  },
  async 'opens a checkout for an advance'() {
    const account = pick(BUYERS);
    await addCheckout(
      account,
      payOnline(account, randomPart(5000)).then(a => a.tqPaymentOrder.data.partnerOrderId),
    );
  },
  async 'opens a checkout for a loan'() {
    const loan = pick(tradeLoans.filter(l => l.loanStatus === 'ACTIVE'));
    const account = pick(['divya', 'divya', 'arun']);
    await addCheckout(
      account,
      repayAtGateway(account, loan._id, randomPart(loanDebt(loan))).then(a => a.partnerOrderId),
    );
  },
  async 'opens a checkout for a contract'() {
    const account = pick(['divya', 'arun']);
    const drawdown = pick(drawdowns.filter(d => d.loanStatus === 'ACTIVE'));
    const input = { loanId: drawdown._id, repaymentAmount: randomPart(Math.min(drawdown.maxRepayment, drawdownDebt(drawdown))) };
    await addCheckout(
      account,
      sendAs(account, workflowRoute('tf-loan-repayment'), { input }).then(a => a.data.partnerOrderId),
    );
  },
  async 'opens a checkout for a booking'() {
    const account = pick(['meena', 'karthik']);
    const ownRequests = serviceRequests.filter(r => r.organization === organizationOf(account)._id);
    const quote = pick(quotes.filter(q => ownRequests.some(r => r._id === q.request)));
    const body = { bid_id: quote.bid, coupon_id: pick([null, ...coupons.filter(c => c.is_public)])?._id ?? null };
    await addCheckout(
      account,
      sendAs(account, `POST NET/dynamic-forms/quotation-bookings/${quote._id}`, body).then(a => a.payment_meta.order_id),
    );
  },
  async 'taps in a checkout'() {
    const { account, checkout } = pick(openCheckouts.slice(-6));
    if (random() < 0.5) await fetch(`${platform.origin}/partner/checkout/${checkout}`).then(page => page.text());
    const { paid } = await sendAs(account, `POST PARTNER/checkout/${checkout}`, {
      outcome: pick(['paid', 'paid', 'later', 'later', 'failed']),
    });
    if (paid) receipts.add(paid.razorpay_payment_id.slice(4));
  },
  async 'reports the result of a payment late'() {
    const payment = pick(payments.filter(p => p.channel === 'gateway' && !arrivedBefore.has(p._id)));
    const account = pick(BUYERS.filter(one => organizationOf(one)._id === payment.payer));
    await sendAs(account, `PATCH OMS/payment-received/${payment._id}`, { paymentStatus: pick(['Failed', 'COMPLETED']) });
  },
  async 'pays a request from the wallet'() {
    const request = pick(payments.filter(p => p.status === 'Requested' && !!p.payer));
    const account = pick(BUYERS.filter(one => organizationOf(one)._id === request.payer));
    await payWithCode(
      account,
      'trigger-transfer-otp',
      payableAmountOfRequest(request),
      workflowRoute('vemo-bank-transfer'),
      requestInput(request._id),
    );
  },
  async 'pays two requests at once'() {
    const requests = payments.filter(p => p.status === 'Requested' && p.payer === organizationOf('meena')._id && p.amount < 50000);
    const both = [pick(requests), pick(requests)];
    const amount = [...new Set(both)].reduce((sum, p) => sum + payableAmountOfRequest(p), 0);
    const input = { payeeUserId: platform.dev.account('meena').user.registry_user_id, paymentIds: both.map(p => p._id) };
    await payWithCode('meena', 'transfer-otp-notification-service-config', amount, workflowRoute('bulk-transfer', 'PAYWF'), input);
  },
  async 'repays a loan from the wallet'() {
    const loan = pick(tradeLoans.filter(l => l.loanStatus === 'ACTIVE' && l.organization === organizationOf('divya')._id));
    const amount = roundAmount(randomPart(loanDebt(loan)), 'INR');
    await repayFromWallet(loan._id, String(amount));
  },
  async 'takes money out'() {
    const [account, toAccountId] = pick([['meena', 7001], ['divya', 7004]] as const); // prettier-ignore
    await payWithCode(
      account,
      'withdrawal-otp-notification-service-config',
      randomPart(20000),
      workflowRoute('wallet-withdrawal', 'PAYWF'),
      withdrawalInput(toAccountId),
    );
  },
  async 'adds money'() {
    const account = pick(['divya', 'meena']);
    // A user who gets no response tries again.
    for (let tries = pick([1, 2]); tries > 0; tries--) {
      const input = { upi: pick(['divya@upi', 'divya@upi', 'slow@upi', 'wrong@upi']), amount: randomPart(30000) };
      await sendAs(account, workflowRoute('upi-collect-request', 'PAYWF'), { input });
    }
  },
  async 'records what was paid elsewhere'() {
    const account = pick([...BUYERS, ...SELLERS]);
    const own = organizationOf(account)._id;
    const order = pick(orders.filter(o => [o.buyer, o.seller].includes(own) && isRunning(o)));
    const call = order.buyer === own ? 'POST OMS/payment-made' : 'POST OMS/payment-received';
    await sendAs(account, call, { orderId: order._id, amount: randomPart(unpaidAmountOf(order) / 4), paymentDate: new Date(world.now()) });
  },
  async 'records a request as paid elsewhere'() {
    const requests = payments.filter(p => p.status === 'Requested' && p.payer === organizationOf('meena')._id);
    const request = pick([...requests, ...requests.filter(p => !p.order && !!p.receiver)]);
    const input = {
      ...requestInput(request._id),
      amount: randomPart(payableAmountOfRequest(request)),
      transactionDate: '2026-11-1',
      paymentModeName: 'Cash',
    };
    await sendAs('meena', workflowRoute('record-offline-payment', 'PAYWF'), { input });
  },
  async 'answers what the other side has recorded'() {
    const payment = pick(payments.filter(p => p.channel === 'outside' && p.status === 'Initiated' && !!p.receiver));
    const account = pick(
      [...BUYERS, ...SELLERS].filter(
        one => [payment.payer, payment.receiver].includes(organizationOf(one)._id) && payment.recordedBy !== organizationOf(one)._id,
      ),
    );
    await sendAs(account, 'PATCH OMS/payment-statuses', { id: payment._id, status: pick(['Accepted', 'Accepted', 'Rejected']) });
  },
  async 'takes a payment back'() {
    const payment = pick(
      payments.filter(p => p.channel === 'outside' && ['Initiated', 'Accepted'].includes(p.status) && !arrivedBefore.has(p._id)),
    );
    const account = pick([...BUYERS, ...SELLERS].filter(one => [payment.payer, payment.receiver].includes(organizationOf(one)._id)));
    await sendAs(account, 'PATCH OMS/payment-statuses', {
      id: payment._id,
      status: payment.recordedBy === organizationOf(account)._id ? 'Failed' : 'Initiated',
    });
    if (payment.status === 'Initiated') reopened.add(payment);
  },
  async 'accepts a guaranteed order'() {
    await acceptGuaranteedOrder('divya', newPepperOrder);
  },
  async 'places a guaranteed order, which is accepted, rejected or taken back'() {
    const [currencyCode, amount] = pick([['INR', 180_000.5], ['INR', 60_000], ['INR', 900_000], ['USD', 1999.99], ['KWD', 310.125], ['JPY', 99_001]] as const); // prettier-ignore
    const input = {
      tradeType: 'Buy',
      organization_id: organizationOf('anila')._id,
      currencyCode,
      grandTotal: amount,
      otp: FOUR_DIGITS,
      ...guaranteedBy('divya'),
      itemDocuments: [{ itemName: 'Black pepper', quantity: 3, unitCode: 'MT', rate: amount / 3, amount }],
      paymentDueDate: new Date(world.now() + pick([0, 1, 5]) * DAY * 1000),
    };
    await requestOrderCode('divya', 'Order Initiation');
    const { purchaseOrderId, saleOrderId } = (await sendAs('divya', workflowRoute('vemo-create-order'), { input })).data.vemo_order;
    await requestOrderCode('anila', 'Order Approved', String(saleOrderId).slice(0, -1));
    const [account, id, status] = pick([
      ['anila', saleOrderId, 'Accepted'],
      ['anila', saleOrderId, 'Accepted'],
      ['anila', saleOrderId, 'Rejected'],
      ['divya', purchaseOrderId, 'Withdrawn'],
    ] as const);
    await updateOrder(account, id, status);
  },
  async 'agrees to a debit note'() {
    const order = pick(orders.filter(o => o.buyer === organizationOf('divya')._id && isRunning(o) && o.currencyCode === 'INR'));
    order.debitNote = { reason: 'Fuel surcharge', amount: pick([0.01, 960.5, 120_000]) };
    await sendAs('divya', 'POST PARTNER/transactions/consent', { orderId: Number(`${order._id}4`), version: order.debitNote.amount });
  },
  async 'declines a request'() {
    const request = pick(payments.filter(p => p.status === 'Requested' && p.payer === organizationOf('meena')._id));
    await sendAs('meena', 'PATCH OMS/payment-requests', { id: request._id, status: 'Declined' });
  },
  async 'goes on to close an order, or keeps it'() {
    const account = pick(['divya', 'anila', 'venkat']);
    const own = organizationOf(account)._id;
    const order = pick(orders.filter(o => [o.buyer, o.seller].includes(own) && isRunning(o)));
    const [status, actionType] = pick([['Initialized', 'Closure Initiation'], ['Closed', 'Order Closure'], ['Confirmed', ''], ['Confirmed', '']]); // prettier-ignore
    if (actionType) await requestOrderCode(account, actionType, order._id);
    await updateOrder(account, order._id + (order.buyer === own ? 1 : 2), status);
  },
  async 'decides on a contract'() {
    const { contract } = pick(drawdowns.filter(d => d.contract.buyerDecision === 'PENDING'));
    const { data } = await sendAs('divya', workflowRoute('calculate-save-kfs-data'), { input: { contractId: contract.id } });
    const contactNumber = platform.dev.account('divya').user.user_phone_number!.phone_number;
    await sendAs('divya', workflowRoute('contract-accept-kfs-otp-notification'), {
      input: { contactNumber, external_reference_id: contract.id },
    });
    const action = pick(['APPROVED', 'APPROVED', 'APPROVED', 'REJECTED']);
    const input = { contractId: contract.id, action, otp: SIX_DIGITS, kfsId: data.kfsId };
    await sendAs('divya', workflowRoute('zoltra-one-contract-accept'), { input });
  },
  async 'asks for a loan'() {
    const amount = randomPart(10000);
    await requestLoan(pick(['meena', 'divya']), amount);
  },
  async 'asks for freight for an order'() {
    const { _id: source_id } = services.find(s => s.navigation === FREIGHT)!;
    const order = pick(orders.filter(o => o.seller === organizationOf('meena')._id && isRunning(o)));
    const form = { source_id, order_id: order._id, field_config: [{}] };
    await sendAs(pick(['meena', 'karthik']), 'POST NET/dynamic-forms/service-requests', form);
  },
  async 'names a bank account, or removes one'() {
    const account = pick(['anila', 'venkat', 'suresh']);
    const accounts = bankAccounts.filter(a => a.organization === organizationOf(account)._id);
    if (accounts.length) return sendAs(account, workflowRoute('delete-bank-account', 'PAYWF'), { input: { id: pick(accounts)._id } });
    const { _id: orgId } = organizationOf(account);
    const named = { orgId, accountNumber: '5501234', bankCode: 'CCBK0000341', bankName: 'Canara Coastal Bank', accountHolderName: account };
    return sendAs(account, 'POST ACC/bank-accounts', named);
  },
  async 'lets time pass'() {
    platform.dev.clock({ by: pick([5, 10, 30, 60, 1000, DAY, 3 * DAY]) });
  },
};

const OFTEN = ['taps in a checkout', 'taps in a checkout', 'opens a checkout for an order', 'answers what the other side has recorded', 'answers what the other side has recorded']; // prettier-ignore

/**
 * Returns a check that money which has left one side since now has arrived at the other, lowers a debt, or is kept for its owner as unused.
 */
function startAudit(): () => void {
  const start = new Map(wallets.all().map(w => [w._id, w.total])); // prettier-ignore
  for (const { _id } of payments.filter(hasArrived)) arrivedBefore.add(_id);
  const payers = ['divya', 'meena'].map(account => organizationOf(account)._id);
  const unusedBefore = new Map(payers.map(id => [id, unusedOf(id, 'INR')]));
  /** The total of all requests without an order. Each part of them is open, declined or paid, so the total must never change. */
  const asked = () => {
    const all = payments.all();
    const requests = all.filter(p => p.payer === organizationOf('meena')._id && !!p.remarks && !p.order);
    const elsewhere = all.filter(
      p => !['Rejected', 'Failed'].includes(p.status) && requests.some(r => r._id === p.request && r.status !== 'Requested'),
    );
    return totalOf([...requests, ...elsewhere]);
  };
  const askedBefore = asked();

  return () => {
    const all = payments.all();
    const since = all.filter(p => hasArrived(p) && !arrivedBefore.has(p._id));
    for (const wallet of wallets.all()) {
      const own = wallet.organization;
      const moved = (side: 'payer' | 'receiver') =>
        totalOf(since.filter(p => p[side] === own && (p.channel === 'wallet' || (side === 'receiver' && !!p.isIntoWallet))));
      expect(wallet.total, 'a wallet').toBe(roundAmount(start.get(wallet._id)! + moved('receiver') - moved('payer'), 'INR'));
      expect(freeBalanceOf(own), 'what can be spent').toBeGreaterThanOrEqual(0);
    }
    const paid: Record<string, PaymentRow[]> = {};
    for (const p of all.filter(hasArrived)) (paid[p.order ?? p.repaidLoan ?? ''] ??= []).push(p);
    const paidFor = (id: string) => totalOf(paid[id] ?? []);
    for (const order of orders.all())
      expect(roundAmount(paidFor(order._id) + unpaidAmountOf(order), order.currencyCode), `order ${order._id}`).toBe(order.grandTotal);
    for (const loan of tradeLoans.filter(l => !!l.paidOutOn))
      expect(roundAmount(paidFor(loan._id) + loanDebt(loan), 'INR'), `loan ${loan._id}`).toBe(costOf(loan));
    for (const drawdown of drawdowns.filter(d => !!d.paidOutOn)) {
      const cost = roundAmount(drawdown.principal + penaltyOf(drawdown), 'INR');
      expect(roundAmount(paidFor(drawdown._id) + drawdownDebt(drawdown), 'INR'), `loan ${drawdown._id}`).toBe(cost);
      const lent = all.filter(p => p.fundingLoan === drawdown._id && hasArrived(p));
      // Of the seeded contracts only the drafts 9101 and 9102 can be paid out during this test.
      if (Number(drawdown._id) > 9102 && !drawdown.order) continue;
      const line = creditLineOf(drawdown.organization)!;
      const paidOut = inLineCurrency(line, totalOf(lent), lent[0].currencyCode);
      expect(drawdown.principal, `what the lender of ${drawdown._id} has paid`).toBe(paidOut);
    }
    // Only late charges, and money that never arrived, may exceed the limit.
    const line = creditLineOf(organizationOf('divya')._id)!;
    const { whole, used } = usageOf(line);
    const missing = [...reopened].reduce((sum, p) => sum + (hasArrived(p) ? 0 : inLineCurrency(line, p.amount, p.currencyCode)), 0);
    const late = tradeLoans.filter(l => l.loanStatus === 'ACTIVE').reduce((sum, l) => sum + l.penalty, 0); // prettier-ignore
    expect(used - late - missing, 'borrowed').toBeLessThanOrEqual(whole);
    for (const request of serviceRequests.all())
      expect(all.filter(p => p.booking === request._id && (hasArrived(p) || isUnderWay(p))).length, 'bookings').toBeLessThan(2);
    const booked = serviceRequests.filter(r => !!r.order && r.request_status === 'Booked');
    expect(new Set(booked.map(r => r.order + r.organization)).size, 'freight of one order').toBe(booked.length);
    // Only advances may exceed what was owed.
    for (const _id of payers) {
      const isAdvance = (p: PaymentRow) =>
        p.payer === _id && p.channel === 'gateway' && !p.order && !p.repaidLoan && !p.booking && !p.fundingLoan;
      expect(unusedOf(_id, 'INR'), 'unused').toBe(roundAmount(unusedBefore.get(_id)! + totalOf(since.filter(isAdvance)), 'INR'));
    }
    expect(asked(), 'asked for').toBe(askedBefore);

    for (const p of all.filter(p => p.channel === 'gateway' && p.status === 'Failed' && !p.isMoneyTaken)) expired.add(p);
    expect([...expired].find(p => !!p.isMoneyTaken)?._id, 'taken at a checkout that was over').toBeUndefined();
    // The gateway must have given a receipt for every payment that it took, and for no other. Payments of this test have numbers from 7501 on.
    const taken = all.filter(
      p =>
        p.channel === 'gateway' && !!p.isMoneyTaken && !arrivedBefore.has(p._id) && p.paymentModeName !== BY_LENDER && Number(p._id) > 7500,
    );
    expect(taken.map(p => p._id).sort(), 'receipts').toEqual([...receipts].sort());
    expect(platform.unhandledRequests).toEqual([]);
  };
}

it(`neither loses nor doubles money, whoever pays whom (SEED=${SEED})`, { timeout: 120_000 }, async () => {
  platform.dev.reset(START);
  world.isClockManual = true;
  world.fill();

  for (const [order, amount] of [
    [riceOrder.id, 400000],
    [onionOrder.id, 320000],
    [pepperOrder.id, 680000],
    [oilOrder.id, 1480000],
    [undefined, 25000],
  ] as const)
    // prettier-ignore
    addPayment({
      kind: order ? 'order' : 'transfer',
      order,
      payer: organizationOf('divya')._id,
      receiver: orders.get(order)?.seller ?? organizationOf('suresh')._id,
      recordedBy: organizationOf('suresh')._id,
      channel: 'wallet',
      amount,
      currencyCode: 'INR',
      paymentModeName: 'Wallet',
      status: 'Requested',
    });

  // These orders are guaranteed, and the credit line is large enough for them and for some new ones.
  creditLineOf(organizationOf('divya')._id)!.limit = 9_000_000;
  for (const order of [riceOrder.id, onionOrder.id, pepperOrder.id, oilOrder.id].map(id => orders.need(id)))
    updateLoanOffer(Object.assign(order, { requestPaymentGuarentee: true }));

  const audit = startAudit();
  const log: string[] = [];
  try {
    for (let step = 0; step < STEPS; step++) {
      const name = pick([...Object.keys(ACTIONS), ...OFTEN]);
      // Repeats some requests, as the app does after a lost response.
      for (let tries = random() < 0.2 ? 2 : 1; tries > 0; tries--) {
        const said = await ACTIONS[name]().then(() => '', (refusal: ResponseData) => String(refusal.message)); // prettier-ignore
        log.push(`${step} ${name}${said && `: ${said}`}`);
        if (said && said !== NOTHING) expect(said).toMatch(/^4\d\d /);
        expect(said).not.toContain(UNREADABLE);
        audit();
      }
    }
    platform.dev.clock({ by: DAY });
    await sendAs('divya', 'GET OMS/payment-received');
    audit();
    expect(
      payments.filter(p => p.channel === 'gateway' && isUnderWay(p)),
      'lost on the way',
    ).toEqual([]);
  } catch (failure) {
    throw new Error(`SEED=${SEED}\n${log.slice(-12).join('\n')}`, { cause: failure });
  }
});
