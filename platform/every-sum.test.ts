import { expect, it } from 'vitest';
import { sumText, toCoins } from '@app/core/money';
import { invoiceOf } from '@app/vemo/payments/payment-prefill/payment-record';
import { costOfLoan, termsOf } from '@app/zg-loan/loans/loan-cost';
import { unrecorded, waitingPayments } from '@app/zoltra-oms/order-detail/progress';
import { run } from './area';
import { FOUR_DIGITS, SIX_DIGITS } from './codes';
import { offerLoan } from './guarantee';
import { addPayment, askedBy, openOf } from './ledger';
import { amendments, openAmendment } from './seeds/amendments';
import { bankAccounts } from './seeds/bank-accounts';
import { type DrawingRow, drawings, outstandingOf } from './seeds/drawings';
import { creditLineOf } from './seeds/credit-lines';
import { isRunning, numberOf, type OrderRow, orders } from './seeds/orders';
import { isPast } from './seeds/lender';
import { organizations } from './seeds/organizations';
import { BY_LENDER, counts, dueOf, isUnderWay, type PaymentRow, payments, totalOf } from './seeds/payments';
import { newUser } from './seeds/people';
import { quotes, serviceRequests } from './seeds/service-requests';
import { costOf, owedOf, tradeLoans } from './seeds/trade-loans';
import { coupons, FREIGHT, services } from './seeds/trade-services';
import { wallets } from './seeds/wallets';
import { booksOf, same } from './test-books';
import { type Answer, platform, randomBy, sender, NOTHING, pickBy } from './test-platform';

/** The same seed plays the same payments again, and `RUNS` as many after it: `SEED=123 RUNS=50 npm test -- platform/every-sum.test.ts`. */
const FIRST = Number(process.env['SEED']) || Math.ceil(Math.random() * 1e9);
const SEEDS = Array.from({ length: Number(process.env['RUNS']) || 1 }, (_, i) => FIRST + i);
const STEPS = 400;
const START = Date.parse('2026-11-20T06:00:00Z');
const DAY = 86400;

/** Two colleagues who buy, two who export, and those who are paid by them. */
const BUYERS = ['divya', 'arun', 'meena', 'karthik'];
const SELLERS = ['anila', 'venkat', 'suresh', 'fathima'];

it.each(SEEDS)('finds every sum in exactly one place, whatever is paid by whom (SEED=%i)', { timeout: 120_000 }, async SEED => {
  platform.dev.reset(START);
  const { world } = platform;
  world.isStill = true;
  world.fill();
  const random = randomBy(SEED);
  const pick = pickBy(random);
  const ownOf = (account: string) => platform.dev.account(account).organization!;
  /** Mostly a part, or all, or a little too much; sometimes with more decimals than there are coins. */
  const some = (amount: number) => {
    const part = toCoins((amount * random()) / 4, 'INR');
    return pick([part, part, part, part, amount, amount / 9, amount + 0.01, 0.5]);
  };

  for (const [order, amount] of [
    ['5006', 400000],
    ['5007', 320000],
    ['5008', 680000],
    ['5009', 1480000],
    [undefined, 25000],
  ] as const)
    // prettier-ignore
    addPayment(world, {
      order,
      payer: ownOf('divya')._id,
      receiver: orders(world).get(order)?.seller ?? ownOf('suresh')._id,
      by: ownOf('suresh')._id,
      way: 'wallet',
      amount,
      currencyCode: 'INR',
      paymentModeName: 'Wallet',
      status: 'Requested',
    });

  // Lenders stand in for whatever is bought here, and for a little more.
  creditLineOf(world, ownOf('divya')._id)!.limit = 9_000_000;
  for (const order of ['5006', '5007', '5008', '5009'].map(id => orders(world).need(id)))
    offerLoan(world, Object.assign(order, { requestPaymentGuarentee: true }));

  // Somebody who buys for the one and sells for the other, goes from the one to the other in between, and leaves or joins one of them.
  const both = newUser(world, 'clerk@demo.test', {
    organizations: ['divya', 'anila'].map(account => ownOf(account)._id),
    user_kyc_status: 'Approved',
  });
  const turnRound = () => {
    const [buying, selling] = ['divya', 'anila'].map(account => ownOf(account)._id);
    both.organizations = pick([[buying, selling], [selling, buying], [buying], [selling]]); // prettier-ignore
    both.default_realm_identifier = organizations(world).need(both.organizations[0]).realm_identifier!;
  };
  turnRound();

  const start = new Map(wallets(world).all().map(w => [w._id, w.total])); // prettier-ignore
  const known = new Set(payments(world).filter(counts).map(p => p._id)); // prettier-ignore
  const checkBooks = booksOf(world);
  /** What was asked for without an order: each part of it is open, declined or paid. */
  const asked = () => {
    const all = payments(world).all();
    const requests = all.filter(p => p.payer === ownOf('meena')._id && !!p.remarks && !p.order);
    const elsewhere = all.filter(p => p.status !== 'Rejected' && requests.some(r => r._id === p.request && r.status !== 'Requested'));
    return totalOf([...requests, ...elsewhere]);
  };
  const askedBefore = asked();
  /** Checkouts that somebody has before them, and receipts that the gateway has given, by its own number. */
  const open: { account: string; checkout: string }[] = [];
  const receipts = new Set<string>();
  /** Payments whose checkout has run out, or was replaced. */
  const over = new Set<PaymentRow>();
  const story: string[] = [];
  /** What no later look would find. */
  const faults: string[] = [];
  /** What an order says, and how often both sides have agreed to say something else. */
  const terms = new Map<string, { said: string; changes: number }>();
  /** What loans cost by what their borrowers read before they said yes. */
  const read = new Map<string, number>();
  /** One yes to a contract: when its lender could not pay, another one may follow, or the guarantee pays what is due by then. */
  const yesTo = ({ id, acceptedAt }: DrawingRow['contract']) => `${id} ${acceptedAt}`;
  /** Codes that went out for money, and what was done with them. */
  const codes = { sent: 0, used: 0 };
  /** Everything that was asked for so far, by whom: it may come again. */
  const calls: { account: string; call: string; body?: object }[] = [];
  let isMeanwhile = false;
  /** What binds somebody or moves money. */
  const done = () => ({
    moved: payments(world).filter(p => counts(p) || isUnderWay(p)).map(p => `${p.payer} ${p.order ?? p.loan ?? p.booking} ${p.amount}`),
    orders: orders(world).all().map(o => `${o._id} ${o.state} ${o.grandTotal}`),
    loans: [tradeLoans(world).all().length, drawings(world).all().length],
    asked: serviceRequests(world).all().length,
  }); // prettier-ignore
  const note = (account: string, call: string, body: Answer) => {
    if (/(transfer|withdrawal|repayment)\S*-otp/.test(call)) codes.sent++;
    if (/run\/(\S*bank-transfer|bulk-transfer|wallet-withdrawal)$/.test(call)) codes.used++;
    const isAnswer = call === 'PATCH OMS/payment-statuses' && body.status === 'Accepted';
    const { by, user } = payments(world).get(isAnswer ? body.id : '') ?? {};
    if (isAnswer && account === 'clerk' && (user === both._id || both.organizations.includes(by!)))
      faults.push(`Somebody of both sides has recorded payment ${body.id} for the one, and accepted it for the other`);
  };
  /** A browser whose connection drops sends the same request once more, by itself: that does nothing, and nobody reads a refusal. */
  async function sentAgain(account: string, call: string, body: object): Promise<Answer> {
    const send = sender(account, call, body);
    const first = JSON.parse(await send());
    if (!first.errorMessage) note(account, call, body);
    world.tick();
    const before = JSON.stringify(done());
    const second = JSON.parse(await send());
    if (JSON.stringify(done()) !== before) faults.push(`${call} counts again when it is sent again: ${JSON.stringify(body)}`);
    if (second?.paid && call.startsWith('POST PARTNER/checkout/')) receipts.add(second.paid.razorpay_payment_id.slice(4));
    if (first.errorMessage) throw new Error(`400 ${first.message}`);
    return first;
  }
  /** What the platform answers a call of this account. Between any two of them somebody else may be quicker. */
  const as = async (account: string, call: string, body?: object): Promise<Answer> => {
    if (!isMeanwhile && random() < 0.05) {
      isMeanwhile = true;
      const name = pick(Object.keys(DEEDS));
      story.push(`  meanwhile somebody ${name}`);
      await DEEDS[name]().catch(() => undefined);
      isMeanwhile = false;
    }
    if (!call.startsWith('GET')) calls.push({ account, call, body });
    if (random() < 0.4 && body) return sentAgain(account, call, body);
    const answer = await platform.dev.asPartner<Answer>(account, call, body);
    note(account, call, body as Answer);
    if (answer?.paid && call.startsWith('POST PARTNER/checkout/')) receipts.add(answer.paid.razorpay_payment_id.slice(4));
    return answer;
  };

  const money = async (account: string, codeBy: string, amount: number, deed: string, input: object) => {
    const contactNumber = ownOf(account).organization_transaction_phone_number?.phone_number;
    await as(account, run(codeBy), { input: { contactNumber, amount } });
    return as(account, deed, { input: { ...input, amount, otp: SIX_DIGITS } });
  };
  const shown = async (account: string, answer: Promise<string>) => void open.push({ account, checkout: await answer });

  const email = (account: string) => platform.dev.account(account).user.user_email.email;
  const sideOf = (account: string, order: OrderRow) => (order.buyer === ownOf(account)._id ? 'purchase' : 'sales');
  const sideId = (account: string, order: OrderRow) => order._id + (order.buyer === ownOf(account)._id ? 1 : 2);
  const people = (order: OrderRow) => [...BUYERS, ...SELLERS, 'clerk'].filter(one => [order.buyer, order.seller].includes(ownOf(one)._id));
  const answerOrder = async (account: string, order: OrderRow) => {
    const status = pick(['Accepted', 'Accepted', 'Accepted', 'Rejected', 'Withdrawn']);
    await as(account, 'POST OMS/otp/create-otp', { deliveredTo: email(account), actionType: 'Order Approved', orderId: order._id });
    const consent = { document_name: 'guarantee', approval_status: 'Approved' };
    const body = { id: sideId(account, order), status, otp: FOUR_DIGITS, input: consent };
    await as(account, run(`vemo-update-${sideOf(account, order)}-document-status`), body);
  };

  const DEEDS: Record<string, () => Promise<unknown>> = {
    async 'opens a checkout for an order'() {
      const account = pick(BUYERS);
      const owed = orders(world).filter(o => o.buyer === ownOf(account)._id && isRunning(o) && o.currencyCode === 'INR');
      const order = pick([...owed, ...owed.filter(o => o.requestPaymentGuarentee)]);
      const { _id: paidToOrgId, organization_name: paidToOrgName } = organizations(world).need(order.seller);
      const body = {
        paymentModeName: 'Payment Gateway',
        orderId: order._id,
        amount: some(dueOf(world, order)),
        paidToOrgId,
        paidToOrgName,
      };
      await shown(
        account,
        as(account, 'POST OMS/payment-received', body).then(a => a.tqPaymentOrder.data.partnerOrderId),
      );
    },
    async 'opens a checkout for an advance'() {
      const account = pick(BUYERS);
      const body = { paymentModeName: 'Payment Gateway', amount: some(5000) };
      await shown(
        account,
        as(account, 'POST OMS/payment-received', body).then(a => a.tqPaymentOrder.data.partnerOrderId),
      );
    },
    async 'opens a checkout for a loan'() {
      const loan = pick(tradeLoans(world).filter(l => l.loanStatus === 'ACTIVE'));
      const account = pick(BUYERS.filter(one => ownOf(one)._id === loan.organization));
      const body = { sourceTransactionId: loan._id, amount: some(owedOf(world, loan)) };
      const initiate = 'POST REPAY/tqpay/api/v1/bnpl/realm/:realm/user/:user/repayments/action/initiate';
      await shown(
        account,
        as(account, initiate, body).then(a => a.partnerOrderId),
      );
    },
    async 'opens a checkout for a contract'() {
      const account = pick(['divya', 'arun']);
      const drawing = pick(drawings(world).filter(d => d.loanStatus === 'ACTIVE'));
      const input = { loanId: drawing._id, repaymentAmount: some(Math.min(drawing.mostAtOnce, outstandingOf(world, drawing))) };
      await shown(
        account,
        as(account, run('tf-loan-repayment'), { input }).then(a => a.data.partnerOrderId),
      );
    },
    async 'opens a checkout for a booking'() {
      const account = pick(['meena', 'karthik', 'suresh', 'divya', 'anila', 'clerk']);
      const asked = serviceRequests(world).filter(r => r.organization === ownOf(account)._id);
      const offered = quotes(world).filter(q => asked.some(r => r._id === q.request));
      const quote = pick([...offered, ...Array.from({ length: 9 }, () => offered.filter(q => q.bid_status === 'Open')).flat()]);
      const body = { bid_id: quote.bid, coupon_id: pick([null, ...coupons(world).filter(c => c.is_public)])?._id ?? null };
      await shown(
        account,
        as(account, `POST NET/dynamic-forms/quotation-bookings/${quote._id}`, body).then(a => a.payment_meta.order_id),
      );
    },
    async 'taps in a checkout'() {
      const { account, checkout } = pick(open.slice(-6));
      if (random() < 0.5) await fetch(`${platform.origin}/partner/checkout/${checkout}`).then(page => page.text());
      await as(account, `POST PARTNER/checkout/${checkout}`, { outcome: pick(['paid', 'paid', 'later', 'later', 'failed']) });
    },
    async 'says at last what became of a payment'() {
      const payment = pick(payments(world).filter(p => p.way === 'gateway' && !known.has(p._id)));
      const account = pick(BUYERS.filter(one => ownOf(one)._id === payment.payer));
      await as(account, `PATCH OMS/payment-received/${payment._id}`, { paymentStatus: pick(['Failed', 'COMPLETED']) });
    },
    async 'pays a request from the wallet'() {
      const request = pick(payments(world).filter(p => p.status === 'Requested' && !!p.payer));
      const account = pick(BUYERS.filter(one => ownOf(one)._id === request.payer));
      await money(account, 'trigger-transfer-otp', askedBy(world, request), run('vemo-bank-transfer'), { paymentId: request._id });
    },
    async 'pays two requests at once'() {
      const asked = payments(world).filter(p => p.status === 'Requested' && p.payer === ownOf('meena')._id && p.amount < 50000);
      const both = [pick(asked), pick(asked)];
      const amount = [...new Set(both)].reduce((sum, p) => sum + askedBy(world, p), 0);
      const paymentIds = both.map(p => p._id);
      await money('meena', 'transfer-otp-notification-service-config', amount, run('bulk-transfer', 'PAYWF'), { paymentIds });
    },
    async 'repays a loan from the wallet'() {
      const loan = pick(tradeLoans(world).filter(l => l.loanStatus === 'ACTIVE' && l.organization === ownOf('divya')._id));
      const amount = toCoins(some(owedOf(world, loan)), 'INR');
      await money('divya', 'repayment-loan-otp-notification', amount, run('bank-transfer'), { referenceTypeId: loan._id });
    },
    async 'takes money out'() {
      const [account, toAccountId] = pick([['meena', 7001], ['divya', 7004]] as const); // prettier-ignore
      await money(account, 'withdrawal-otp-notification-service-config', some(20000), run('wallet-withdrawal', 'PAYWF'), { toAccountId });
    },
    async 'adds money'() {
      const account = pick(['divya', 'meena']);
      // Whoever hears nothing of it asks again.
      for (let tries = pick([1, 2]); tries > 0; tries--) {
        const input = { upi: pick(['divya@upi', 'divya@upi', 'slow@upi', 'wrong@upi']), amount: some(30000) };
        await as(account, run('upi-collect-request', 'PAYWF'), { input });
      }
    },
    async 'records what was paid elsewhere'() {
      const account = pick([...BUYERS, ...SELLERS, 'clerk', 'clerk']);
      const own = ownOf(account)._id;
      const order = pick(orders(world).filter(o => [o.buyer, o.seller].includes(own) && isRunning(o)));
      const call = order.buyer === own ? 'POST OMS/payment-made' : 'POST OMS/payment-received';
      await as(account, call, { orderId: order._id, amount: some(dueOf(world, order) / 4), paymentDate: new Date(world.now()) });
    },
    async 'records a request as paid elsewhere'() {
      const requests = payments(world).filter(p => p.status === 'Requested' && p.payer === ownOf('meena')._id);
      const request = pick([...requests, ...requests.filter(p => !p.order && !!p.receiver)]);
      const input = {
        paymentId: request._id,
        amount: some(askedBy(world, request)),
        transactionDate: '2026-11-1',
        paymentModeName: 'Cash',
      };
      await as('meena', run('record-offline-payment', 'PAYWF'), { input });
    },
    async 'answers what the other side has recorded'() {
      const payment = pick(payments(world).filter(p => p.way === 'outside' && p.status === 'Initiated' && !!p.receiver));
      const account = pick(
        [...BUYERS, ...SELLERS, 'clerk', 'clerk'].filter(
          one => [payment.payer, payment.receiver].includes(ownOf(one)._id) && payment.by !== ownOf(one)._id,
        ),
      );
      await as(account, 'PATCH OMS/payment-statuses', { id: payment._id, status: pick(['Accepted', 'Accepted', 'Rejected']) });
    },
    async 'takes back that money has come'() {
      const payment = pick(payments(world).filter(p => p.way === 'outside' && counts(p) && !!p.receiver && !!p.writtenAt));
      const account = pick([...BUYERS, ...SELLERS, 'clerk'].filter(one => payment.receiver === ownOf(one)._id));
      await as(account, 'PATCH OMS/payment-statuses', { id: payment._id, status: 'Rejected' });
    },
    async 'accepts a guaranteed order'() {
      await as('divya', 'POST PARTNER/transactions/code', { orderId: 5005 });
      await as('divya', 'POST PARTNER/transactions/consent', { orderId: 5005, otp: FOUR_DIGITS, isLoanAgreed: true });
    },
    async 'places a guaranteed order, which is accepted, rejected or taken back'() {
      const email = (account: string) => platform.dev.account(account).user.user_email.email;
      const code = (account: string, actionType: string, orderId = '') =>
        as(account, 'POST OMS/otp/create-otp', { deliveredTo: email(account), actionType, orderId });
      const [currencyCode, amount] = pick([['INR', 180_000.5], ['INR', 60_000], ['INR', 900_000], ['USD', 1999.99], ['KWD', 310.125], ['JPY', 99_001], ['VND', 1]] as const); // prettier-ignore
      const input = {
        ...{ tradeType: 'Buy', organization_id: ownOf('anila')._id, currencyCode, grandTotal: amount, otp: FOUR_DIGITS },
        ...{ requestPaymentGuarentee: true, input: { approval_status: 'Approved' } },
        itemDocuments: [{ itemName: 'Black pepper', quantity: 3, unitCode: 'MT', rate: amount / 3, amount }],
        paymentDueDate: new Date(world.now() + pick([0, 1, 5]) * DAY * 1000),
      };
      await code('divya', 'Order Initiation');
      const { purchaseOrderId, saleOrderId } = (await as('divya', run('vemo-create-order'), { input })).data.vemo_order;
      await code('anila', 'Order Approved', String(saleOrderId).slice(0, -1));
      const [account, side, id, status] = pick([
        ['anila', 'sales', saleOrderId, 'Accepted'],
        ['anila', 'sales', saleOrderId, 'Accepted'],
        ['anila', 'sales', saleOrderId, 'Rejected'],
        ['divya', 'purchase', purchaseOrderId, 'Withdrawn'],
      ] as const);
      await as(account, run(`vemo-update-${side}-document-status`), { id, status, otp: FOUR_DIGITS });
    },
    async 'writes a debit note'() {
      const order = pick(orders(world).filter(o => isRunning(o) && people(o).length > 1));
      order.debit = { reason: 'Fuel surcharge', amount: toCoins(pick([0.01, 960.5, 120_000]), order.currencyCode) || 1 };
    },
    async 'agrees to a debit note'() {
      const order = pick(orders(world).filter(o => !!o.debit && !!people(o).length));
      const orderId = Number(`${order._id}4`);
      const account = pick(people(order));
      const { asked } = await as(account, 'POST PARTNER/transactions/document', { orderId });
      const { debit, grandTotal, currencyCode } = order;
      await as(account, 'POST PARTNER/transactions/consent', { orderId, asked });
      if (order.grandTotal !== toCoins(grandTotal + debit!.amount, currencyCode)) faults.push(`${order._id} costs ${order.grandTotal}`);
    },
    async 'declines a request'() {
      const request = pick(payments(world).filter(p => p.status === 'Requested' && p.payer === ownOf('meena')._id));
      await as('meena', 'PATCH OMS/payment-requests', { id: request._id, status: 'Declined' });
    },
    async 'goes on to close an order, or keeps it'() {
      const account = pick(['divya', 'anila', 'venkat']);
      const own = ownOf(account)._id;
      const order = pick(orders(world).filter(o => [o.buyer, o.seller].includes(own) && isRunning(o)));
      const [status, actionType] = pick([['Initialized', 'Closure Initiation'], ['Closed', 'Order Closure'], ['Confirmed', ''], ['Confirmed', '']]); // prettier-ignore
      const deliveredTo = platform.dev.account(account).user.user_email.email;
      if (actionType) await as(account, 'POST OMS/otp/create-otp', { otpChannel: 'Phone', deliveredTo, actionType, orderId: order._id });
      const side = order.buyer === own ? 'purchase' : 'sales';
      const id = order._id + (order.buyer === own ? 1 : 2);
      await as(account, run(`vemo-update-${side}-document-status`), { id, status, otp: FOUR_DIGITS });
    },
    async 'decides on a contract'() {
      const { contract } = pick(drawings(world).filter(d => d.contract.buyer === 'PENDING'));
      const { data } = await as('divya', run('calculate-save-kfs-data'), { input: { contractId: contract.id } });
      const cost: number = data.data.loanDetails.loanAmount;
      const contactNumber = platform.dev.account('divya').user.user_phone_number!.phone_number;
      await as('divya', run('contract-accept-kfs-otp-notification'), { input: { contactNumber, external_reference_id: contract.id } });
      const action = pick(['APPROVED', 'APPROVED', 'APPROVED', 'REJECTED']);
      const input = { contractId: contract.id, action, otp: SIX_DIGITS, kfsId: data.kfsId };
      await as('divya', run('zoltra-one-contract-accept'), { input });
      if (action === 'APPROVED') read.set(yesTo(drawings(world).find(d => d.contract.id === contract.id)!.contract), cost);
    },
    async 'asks for a loan'() {
      const loanData = { loanAmount: pick([some(10000), 10000, 200_000.5, 600]), tenureDays: pick([30, 60]), loanProductId: 401 };
      const account = pick(['meena', 'divya', 'divya']);
      const product = await as(account, 'GET LOAN/loan-products/:realm/:user/401');
      const [{ childProducts }] = await as(account, 'GET LOAN/loan-products');
      const currency = childProducts[0].currencyDetails.currency_code;
      const { repay } = costOfLoan(termsOf(product), {
        amount: toCoins(loanData.loanAmount, currency),
        days: loanData.tenureDays,
        currency,
      });
      const { success, message, data } = await as(account, run('vemo-tf-create-loan-request'), {
        input: {},
        loanData: { ...loanData, interestAmountPct: product.interestAmount },
      });
      if (!success) throw new Error(`400 ${message}`);
      read.set(/\d+/.exec(data['create-room'].data.room_id)![0], repay);
    },
    async 'asks for freight for an order'() {
      const { _id: source_id } = services(world).find(s => s.navigation === FREIGHT)!;
      const order = pick(orders(world).filter(o => isRunning(o) && !!people(o).length));
      const leaves = {
        field_name: 'expexted_date_of_depature',
        field_value: new Date(world.now() + pick([1, 5, 20]) * DAY * 1000).toISOString(),
      };
      // Of a way inland an order names no ports.
      const whole = Object.entries({ quantity: 1e6, unit: 'MT', port_of_loading: 'Mumbai', port_of_destination: 'Mumbai' }).map(
        ([field_name, field_value]) => ({ field_name, field_value }),
      );
      const form = { source_id, order_id: order._id, field_config: pick([[{}], [leaves], whole, [leaves, ...whole]]) };
      await as(pick(people(order)), 'POST NET/dynamic-forms/service-requests', form);
    },
    async 'names a bank account, or removes one'() {
      const account = pick(['anila', 'venkat', 'suresh']);
      const known = bankAccounts(world).filter(a => a.organization === ownOf(account)._id);
      if (known.length) return as(account, run('delete-bank-account', 'PAYWF'), { input: { id: pick(known)._id } });
      const named = { accountNumber: '5501234', bankCode: 'CCBK0000341', bankName: 'Canara Coastal Bank', accountHolderName: account };
      return as(account, 'POST ACC/bank-accounts', named);
    },
    async 'makes an order, which is answered somehow'() {
      const isBuying = random() < 0.6;
      const buyer = pick(['divya', 'divya', 'arun', 'clerk', 'meena']);
      const seller = pick(SELLERS.concat('clerk').filter(one => ownOf(one) !== ownOf(buyer)));
      const [maker, other] = isBuying ? [buyer, seller] : [seller, buyer];
      const isGuaranteed = random() < 0.6;
      const [currencyCode, amount] = pick([['INR', 90_000.5], ['INR', 400_000], ['INR', 2_000_000], ['USD', 999.99], ['KWD', 110.125]] as const); // prettier-ignore
      await as(maker, 'POST OMS/otp/create-otp', { deliveredTo: email(maker), actionType: 'Order Initiation', orderId: '' });
      const input = {
        ...{ tradeType: isBuying ? 'Buy' : 'Sell', organization_id: ownOf(other)._id, currencyCode, grandTotal: amount, otp: FOUR_DIGITS },
        ...(isGuaranteed && { requestPaymentGuarentee: true, input: { approval_status: 'Approved' } }),
        itemDocuments: [{ itemName: 'Black pepper', quantity: 3, unitCode: 'MT', rate: amount / 3, amount }],
        paymentDueDate: new Date(world.now() + pick([0, 1, 5, 20]) * DAY * 1000),
      };
      const { purchaseOrderId } = (await as(maker, run('vemo-create-order'), { input })).data.vemo_order;
      if (random() < 0.7) await answerOrder(other, orders(world).need(String(purchaseOrderId).slice(0, -1)));
    },
    async 'answers an order that waits'() {
      const order = pick(orders(world).filter(o => o.state === 'created' && people(o).length > 1));
      await answerOrder(pick(people(order)), order);
    },
    async 'answers several orders at once'() {
      const account = pick([...BUYERS, ...SELLERS, 'clerk']);
      const waiting = orders(world).filter(o => o.state === 'created' && o[o.by] !== ownOf(account)._id && people(o).includes(account));
      const some = [pick(waiting), pick(waiting), pick(waiting)];
      await as(account, 'POST OMS/otp/create-otp', { deliveredTo: email(account), actionType: 'Order Approved', orderId: some[0]._id });
      const asked = some.map(o => ({ orderId: Number(o._id), payload: { input: { id: sideId(account, o) } } }));
      await as(account, 'POST OMS/order/bulk-approvals', {
        action: pick(['Accepted', 'Accepted', 'Rejected']),
        otp: FOUR_DIGITS,
        orders: asked,
      });
    },
    async 'closes an order to its end'() {
      const order = pick(orders(world).filter(o => isRunning(o) && people(o).length > 1));
      const first = pick(people(order));
      const second = pick(people(order).filter(one => ownOf(one) !== ownOf(first)));
      for (const [account, status, actionType] of [
        [first, 'Initialized', 'Closure Initiation'],
        [second, 'Closed', 'Order Closure'],
      ] as const) {
        await as(account, 'POST OMS/otp/create-otp', { deliveredTo: email(account), actionType, orderId: order._id });
        await as(account, run(`vemo-update-${sideOf(account, order)}-document-status`), {
          id: sideId(account, order),
          status,
          otp: FOUR_DIGITS,
        });
      }
    },
    async 'raises a dispute'() {
      const order = pick(orders(world).filter(o => isRunning(o) && !!people(o).length));
      await as(pick(people(order)), run('vemo-raise-dispute'), { input: { orderId: order._id } });
    },
    async 'says that the goods are there, or that all is paid'() {
      const order = pick(orders(world).filter(o => isRunning(o) && !!people(o).length));
      const account = pick(people(order));
      if (random() < 0.5) return as(account, 'POST OMS/order/due-amount-acknowledgements', { orderId: order._id });
      const deliveredTo = email(account);
      await as(account, 'POST OMS/otp/create-otp', { deliveredTo, actionType: 'Delivery', orderId: order._id });
      return as(account, 'POST OMS/delivery-notes', { id: order._id, deliveredTo, otp: FOUR_DIGITS });
    },
    async 'changes a bank account'() {
      const account = pick(['meena', 'karthik', 'divya', 'anila', 'venkat']);
      const known = pick(bankAccounts(world).filter(a => a.organization === ownOf(account)._id));
      const accountNumber = pick(['5501234', '5509999', '5500000', known.accountNumber]);
      await as(account, 'PATCH ACC/bank-accounts', { ...known, documents: [], accountNumber });
    },
    async 'asks for more credit, and signs'() {
      const line = creditLineOf(world, ownOf('divya')._id)!;
      if (random() < 0.3) await as('divya', run('vemo-pg-program-approve'), { input: {} });
      for (const paper of [line.agreement, line.mandate])
        if (paper) await as('divya', `POST PARTNER/signatures/${paper.documentId}`, { outcome: 'success' });
    },
    async 'does what somebody has done before'() {
      const { account, call, body } = pick(random() < 0.5 ? calls.slice(-30) : calls);
      await as(random() < 0.6 ? account : pick([...BUYERS, ...SELLERS, 'clerk']), call, body);
    },
    async 'does it with what was meant for something else'() {
      const { account, call, body } = pick(calls);
      const likely = calls.filter(other => other.call.split('/').slice(0, 3).join() === call.split('/').slice(0, 3).join());
      const other = pick(likely);
      const mixed = (one: unknown, two: unknown): unknown => {
        if (!one || !two || typeof one !== 'object' || typeof two !== 'object' || one instanceof Date) return random() < 0.4 ? two : one;
        const entries = Object.entries(one).map(([key, value]) => [key, mixed(value, (two as Record<string, unknown>)[key])]);
        return Array.isArray(one) ? entries.map(([, value]) => value) : Object.fromEntries(entries);
      };
      await as(account, pick([call, other.call]), mixed(body, other.body) as object);
    },
    async 'answers a change of an order'() {
      const order = pick(orders(world).filter(o => isRunning(o) && people(o).length > 1));
      const answers = { [order.buyer]: 'Pending', [order.seller]: 'Pending' } as const;
      const paymentDueDate = new Date(world.now() + pick([-1, 1, 3, 30]) * DAY * 1000).toISOString();
      const { _id, proposedValue } = openAmendment(world, order) ?? amendments(world).add({ _id: String(world.nextNumber('change', 4201)), order: order._id, proposedValue: { paymentDueDate }, answers }); // prettier-ignore
      const account = pick(people(order));
      const input = { id: Number(_id) * 10 + (order.buyer === ownOf(account)._id ? 1 : 2), amendmentStatus: pick(['Approved', 'Approved', 'Approved', 'Rejected']) }; // prettier-ignore
      const before = order.paymentDueDate;
      await as(account, run('vemo-update-amendment-status'), { input });
      if (order.paymentDueDate !== before && isPast(world, order.paymentDueDate)) faults.push(`${order._id} is late since a day that nobody could meet: ${String(proposedValue['paymentDueDate'])}`); // prettier-ignore
    },
    async 'lets time pass'() {
      platform.dev.clock({ by: pick([5, 10, 30, 60, 1000, DAY, DAY, 3 * DAY, 20 * DAY]) });
    },
  };

  const OFTEN = ['taps in a checkout', 'taps in a checkout', 'opens a checkout for an order', 'answers what the other side has recorded', 'answers what the other side has recorded']; // prettier-ignore

  /** Nobody is bound to anything but what they have read and said yes to. */
  function auditWords() {
    for (const order of orders(world).all()) {
      const { _id, grandTotal, currencyCode, paymentDueDate, requestPaymentGuarentee, lines, form, steps, by } = order;
      const said = JSON.stringify([grandTotal, currencyCode, paymentDueDate, requestPaymentGuarentee, lines, form]);
      const changes = steps.filter(({ action }) => action === 'changed' || action === 'debited').length;
      const before = terms.get(_id) ?? { said, changes };
      same(said === before.said || changes > before.changes, true, `who has changed ${_id}`);
      terms.set(_id, { said, changes });
      const yes = steps.filter(({ action }) => action === 'accepted').map(({ organizationId }) => organizationId);
      if (isRunning(order)) same(yes.includes(order[by === 'buyer' ? 'seller' : 'buyer']), true, `who has accepted ${_id}`);
    }
    for (const loan of tradeLoans(world).filter(l => read.has(l._id)))
      same(toCoins(costOf(loan) - loan.penalty, loan.currencyCode), read.get(loan._id), `what loan ${loan._id} costs`);
    for (const { contract, principal, loanStatus } of drawings(world).filter(d => read.has(yesTo(d.contract))))
      if (loanStatus === 'ACTIVE') same(principal <= read.get(yesTo(contract))!, true, `what ${contract.id} costs`);
  }

  function audit() {
    world.tick();
    auditWords();
    checkBooks();
    same(asked(), askedBefore, 'asked for');
    const all = payments(world).all();
    for (const p of all.filter(p => p.way === 'gateway' && p.status === 'Failed' && !p.taken)) over.add(p);
    same([...over].find(p => !!p.taken)?._id, undefined, 'taken at a checkout that was over');
    // The gateway has given a receipt for what it took, and for nothing else.
    const taken = all.filter(
      p => p.way === 'gateway' && !!p.taken && !known.has(p._id) && p.paymentModeName !== BY_LENDER && Number(p._id) > 7500,
    );
    expect(taken.map(p => p._id).sort(), 'receipts').toEqual([...receipts].sort());
    same(codes.used <= codes.sent, true, 'money moves with a code of its own');
    expect([...faults, ...platform.unserved]).toEqual([]);
  }

  /** What somebody reads: both sides of an order the same, and all pages of one business. */
  async function compare() {
    const ask = (account: string, call: string, body?: object) => platform.dev.asPartner<Answer>(account, call, body);
    const all = orders(world).filter(o => new Set(people(o).map(one => ownOf(one))).size > 1);
    const order = pick(all.slice(random() < 0.5 ? -5 : 0));
    const sides = [order.buyer, order.seller].map(id => pick(people(order).filter(one => ownOf(one)._id === id)));
    const [buyers, sellers] = await Promise.all(
      sides.map((one, i) => ask(one, `GET OMS/order/${i ? 'sale' : 'purchase'}-orders/${order._id}${i + 1}`).then(a => a.data)),
    );
    // Which colleague has written a payment down, the other side doesn't read.
    for (const { payments } of [buyers, sellers]) for (const payment of payments as Answer[]) delete payment.createdUserId;
    for (const what of ['payments', 'itemDocuments', 'paymentStatusName', 'steps', 'debitNote'])
      expect(buyers[what], `${what} of ${order._id}`).toEqual(sellers[what]);
    const { id: _, ...sold } = sellers.order_data;
    expect(buyers.order_data).toMatchObject(sold);
    const counted = (buyers.payments as Answer[]).filter(p => p.paymentStatus === 'Accepted');
    expect(toCoins(counted.reduce((sum, p) => sum + p.amount, 0) + sold.paymentDueAmount, order.currencyCode), 'read').toBe(
      sold.grandTotal,
    );
    // So do its papers, unless they are about a part of it that waits for an answer.
    for (const [side, detail] of [
      ['purchase', buyers],
      ['sale', sellers],
    ] as const) {
      const { facts } = await ask(sides[side === 'sale' ? 1 : 0], 'POST PARTNER/transactions/document', { orderId: Number(order._id) });
      const said = new Map<string, string>(facts);
      if (!isRunning(order) || said.get('Order') !== numberOf(order) || waitingPayments(detail, side).toDecide.length) continue;
      const left = said.get(side === 'sale' ? 'Still to get' : 'Still to pay') ?? said.get('Total');
      const amount = unrecorded(detail, side);
      expect(left, `left of ${order._id} for the ${side}`).toBe(sumText({ amount, currency: order.currencyCode }));
    }
    const lines = (buyers.itemDocuments as Answer[]).reduce((sum, line) => sum + line.amount, 0);
    expect(toCoins(lines, order.currencyCode), `the lines of ${order._id}`).toBe(sold.grandTotal);

    for (const account of ['divya', 'meena', 'anila', 'suresh']) {
      const own = ownOf(account)._id;
      const { data } = await ask(
        account,
        'GET FIN/:realm/:user/cashTransactions?fromDate=1970-01-01&toDate=2099-1-1&pageNo=1&pageSize=9999',
      );
      const moved = (data as Answer[])
        .filter(
          t =>
            t.currentStatus.cashTransactionStatusType === 'COMPLETED' && t.transactionRefType !== 'Record_Cash' && !known.has(String(t.id)),
        )
        .filter(t => !payments(world).get(t.id)!.drawing || payments(world).get(t.id)!.isIntoWallet)
        .reduce((sum, t) => sum + (t.transactionType === 'DEBIT' ? -t.amount : t.amount), 0);
      const { total, _id } = wallets(world).find(w => w.organization === own)!;
      expect(toCoins(start.get(_id)! + moved, 'INR'), `what the history of ${account} tells`).toBe(total);
      const [kpi] = (await ask(account, `GET OMS/order/organization/${own}/kpi`)).credit;
      const unpaid = (await ask(account, 'GET OMS/payment-mile-stone/unpaid?limit=-1')).data as Answer[];
      for (const row of unpaid) {
        const { id, part, due } = invoiceOf(row);
        const open = openOf(world, String(id));
        if (row.odrPayableAmount) expect([due, part! > 0 && part! <= open], `what is paid of ${id}`).toEqual([open, true]);
      }
      expect(
        toCoins(
          unpaid.reduce((sum, row) => sum + row.paymentDueAmount, 0),
          'INR',
        ),
        'payable',
      ).toBe(kpi.totalPayable);
    }
    for (const account of ['divya', 'meena']) {
      const { activeLoansLimit } = await ask(account, 'GET LOAN/loan-request/loan-applications?limit=-1');
      for (const { loanId, dueAmount } of activeLoansLimit as Answer[]) {
        const { dueAmount: left } = (await ask(account, run('loan-summary'), { input: { loanId } })).data.data;
        expect([dueAmount, left], `loan ${loanId}`).toEqual([left, owedOf(world, tradeLoans(world).need(String(loanId)))]);
      }
    }
    // What a lender has paid for an order its buyer, its seller and its contract say alike.
    const lent = drawings(world).filter(d => !!d.order && d.organization === ownOf('divya')._id);
    for (const drawing of lent.slice(-4)) {
      const { contractDetails } = (await ask('divya', run('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId: drawing.contract.id } })).data; // prettier-ignore
      const sent = payments(world).find(p => p.drawing === drawing._id && counts(p));
      if (sent)
        expect([contractDetails.paid_to_seller.amount, contractDetails.total_amount], drawing._id).toEqual([
          sent.amount,
          drawing.principal,
        ]);
    }
    const parts = (await ask(sides[0], `GET OMS/payment-mile-stone?orderId=${order._id}`)).data as Answer[];
    const whole = (what: string) => toCoins(parts.reduce((sum, part) => sum + part[what], 0), order.currencyCode); // prettier-ignore
    expect([whole('amount'), whole('paidAmount')], `parts of ${order._id}`).toEqual([order.grandTotal, toCoins(order.grandTotal - dueOf(world, order), order.currencyCode)]); // prettier-ignore

    const { loans } = (await ask('divya', run('contract-transaction-history'), { input: {} })).data;
    const active = (loans as Answer[]).filter(l => l.loanStatus === 'ACTIVE' && l.loanSubType !== 'TRADE_FINANCE' && l.id !== 9105);
    if (active.length) {
      const loan = pick(active);
      const detail = await ask('divya', run('zoltra-one-loan-repayment-details'), { input: { loanId: loan.id } });
      expect(detail.data.payable.totalAmount, `loan ${loan.id}`).toBe(loan.summary.totalOutstanding);
      expect(loan.summary.totalOutstanding).toBeGreaterThan(0);
    }
  }

  try {
    for (let step = 0; step < STEPS; step++) {
      const name = pick([...Object.keys(DEEDS), ...OFTEN]);
      if (random() < 0.5) turnRound();
      // An answer that gets lost is asked for once more.
      for (let tries = random() < 0.2 ? 2 : 1; tries > 0; tries--) {
        const said = await DEEDS[name]().then(() => '', (refusal: Answer) => String(refusal.message)); // prettier-ignore
        story.push(`${step} ${name}${said && `: ${said}`}`);
        if (said && said !== NOTHING) expect(said).toMatch(/^4\d\d /);
        audit();
      }
      if (step % 10 === 0) await compare();
    }
    platform.dev.clock({ by: DAY });
    await as('divya', 'GET OMS/payment-received');
    audit();
    expect(
      payments(world).filter(p => p.way === 'gateway' && isUnderWay(p)),
      'lost on the way',
    ).toEqual([]);
  } catch (failure) {
    throw new Error(`SEED=${SEED}\n${story.slice(-12).join('\n')}`, { cause: failure });
  }
});
