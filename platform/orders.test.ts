/*
 * Takes orders through the calls that place, accept, pay, change, deliver and close them, from the
 * accounts of both sides. A test typically asks for a code, sends the step as one account and then
 * reads the outcome as the other, because many of the rules are about whose turn it is. Rows of
 * the test world are also set directly, or its clock is moved on, where the way into a state isn't
 * what is being tested. Expected sums, names and numbers come from the seeds, so a change there
 * can move them.
 */
import { describe, expect, it } from 'vitest';
import { keptDay } from '@app/core/days';
import { routingURL } from '@app/services/routing-navigation.modal';
import { sameOnRecord } from '@app/zoltra-oms/order-detail/progress';
import { writtenTerms } from '@app/zoltra-oms/order-terms';
import { amendments } from './seeds/amendments';
import { answers } from './seeds/answers';
import { bankAccounts } from './seeds/bank-accounts';
import { currencies } from './seeds/currencies';
import { lenderPays } from './seeds/drawings';
import { SAMPLE_PDF } from './seeds/files';
import { choices } from './seeds/master-lists';
import { notices } from './seeds/notices';
import { type OrderRow, orders } from './seeds/orders';
import { organizationOf, organizations } from './seeds/organizations';
import { type PaymentRow, payments } from './seeds/payments';
import { staffOf, users } from './seeds/people';
import { ports } from './seeds/ports';
import { requirements } from './seeds/requirements';
import { serviceRequests } from './seeds/service-requests';
import { FREIGHT, services } from './seeds/trade-services';
import { units } from './seeds/units';
import { run } from './area';
import { arrive } from './areas/deliveries';
import { addPayment, settle } from './ledger';
import { wallets } from './seeds/wallets';
import { type Answer, as, platform } from './test-platform';
import { turnsOf } from './turns';
import { idOf } from './world';

/**
 * The buyer moves an order with this call and the seller with SALE. Both take the order's id for
 * that side, a status and, for steps that bind somebody, a code.
 */
const PURCHASE = run('vemo-update-purchase-document-status');
const SALE = run('vemo-update-sales-document-status');
/**
 * The test platform takes this code once one has been asked for. Sent without asking first, it is
 * refused as "not right", which some tests below rely on.
 */
const OTP = '4072';
/**
 * Asks for a code for one kind of step, and for one order where there is already one. It has to
 * come before the step itself, with the same account.
 */
const askCode = (account: string, email: string, actionType: string, orderId?: string) =>
  as(account, 'POST OMS/otp/create-otp', { otpChannel: 'Phone', deliveredTo: email, actionType, orderId });

const DIVYA = 'divya@palardryfruit.test';
const ANILA = 'anila@malabarcrest.test';

/**
 * A guaranteed order is refused without this consent, both when the buyer places it and when they
 * accept one that the seller has sent.
 */
const CONSENT = { document_name: 'Order consent', approval_status: 'Approved' };
/**
 * The default total is 0.1 + 0.2, which is 0.30000000000000004 in floating point, so an order
 * placed without other values also tests the rounding to 0.3. The one line follows the total: 3 MT
 * at a third of it each. What is passed besides replaces whole fields at the end, so whoever
 * passes their own itemDocuments has to pass a grandTotal that fits them, unless the mismatch is
 * the point.
 */
const newOrder = ({ grandTotal = 0.1 + 0.2, ...more }: { grandTotal?: number; [field: string]: unknown } = {}) => ({
  input: {
    tradeType: 'Buy',
    organization_id: organizationOf(platform.world, 'Malabar Crest Spices')._id,
    itemDocuments: [{ itemName: 'Black pepper', quantity: 3, unitCode: 'MT', rate: grandTotal / 3, amount: grandTotal, amountWithTax: 0 }],
    grandTotal,
    currencyCode: 'INR',
    order_details: {},
    shipping_details: {},
    otp: OTP,
    ...more,
  },
});

/**
 * Places an order as Divya and returns the id of its purchase side. That id is the order's number
 * with a 1 behind it, and the sale side has a 2: order 5006 is 50061 for its buyer and 50062 for
 * its seller. Callers get the number back by dropping the last digit, and the sale id by adding 1.
 */
async function place(more = {}): Promise<number> {
  await askCode('divya', DIVYA, 'Order Initiation');
  const { data } = await as('divya', run('vemo-create-order'), newOrder(more));
  return data.vemo_order.purchaseOrderId;
}

describe('a new order whose other side could not read it', () => {
  // Quantity, rate and amount of this line fit together, and the cases that use it also pass a
  // total of 10. What is left to refuse is then the name or the quantity, and not the sum.
  const goods = { itemName: 'Black pepper', quantity: 1, unitCode: 'MT', rate: 10, amount: 10, amountWithTax: 0 };
  it.each<[string, object]>([
    ['a list as its quality', { order_details: { quality_description: ['fine'] } }],
    ['a number as its incoterm', { shipping_details: { incoterms: { category_name: 7 } } }],
    ['no day as its arrival', { shipping_details: { expected_date_of_arrival: 'soon' } }],
    ['goods without a name', { itemDocuments: [{ ...goods, itemName: undefined }], grandTotal: 10 }],
    ['a payment in place of goods', { itemDocuments: [{ ...goods, itemName: 'Kaveri has paid you INR 5,00,000' }], grandTotal: 10 }],
    ['a state in place of goods', { itemDocuments: [{ ...goods, itemName: 'Turmeric · Payment received' }], grandTotal: 10 }],
    ['a quantity that nobody writes', { itemDocuments: [{ ...goods, quantity: '0x1' }], grandTotal: 10 }],
  ])('is refused with %s', async (_, more) => {
    // The message of a failed call begins with its status. Asking for 400 makes sure that the
    // value was refused on reading it, and didn't break something further on with a 500.
    await expect(place(more)).rejects.toThrow(/^400/);
  });
  // An empty form sends nulls, also as the entry of a list. Reading it drops an empty entry, takes
  // null for missing terms and makes an empty list of missing documents, so nothing of that may
  // break the PDF that the other side opens.
  it('keeps what an empty form leaves out from its paper', async () => {
    const shipping_details = { port_of_arrival: [null], incoterms: null, requiredDocuments: null, expected_ship_date: null };
    const id = await place({ order_details: null, shipping_details });
    // The paper is a file and is fetched directly, so the seller's token has to be put into the
    // header here by hand.
    const headers = { authorization: `Bearer ${platform.dev.signIn('anila')['accessToken']}` };
    const paper = await fetch(`${platform.origin}/oms/order/pdf-files/${id}`, { headers });
    // One that nobody reads to its end keeps the platform from closing.
    expect([paper.status, (await paper.arrayBuffer()).byteLength > 0]).toEqual([200, true]);
  });
});

it.each(['2047-01-15', '2047-01-15T20:00:00'])(
  'a day that was sent as %s, without a time zone, is that day for whoever reads it',
  async day => {
    // The day is sent in two places, as the due date and as the arrival, which are read by
    // different code. Both have to end up as the same kept day.
    const id = Math.floor((await place({ paymentDueDate: day, shipping_details: { expected_date_of_arrival: day } })) / 10);
    // The row itself is compared, not what a page shows of it, since a shift by the time zone
    // would already be stored there. In a zone ahead of or behind UTC, 20:00 could otherwise slip
    // into another day.
    const { paymentDueDate, form } = orders(platform.world).need(String(id));
    expect([paymentDueDate, form!.shipping_details!.expected_date_of_arrival]).toEqual([keptDay('2047-01-15'), keptDay('2047-01-15')]);
  },
);

it('takes no payment for one that its receiver need not check', async () => {
  // The same payment is sent in each case below and differs in its mode or reference alone. The
  // last call of the test sends it with a cheque number and is accepted, which shows that the
  // order and the sum weren't the reason for the refusals.
  const paid = { orderId: 5006, amount: 1000, paymentDate: new Date() };
  // Two modes stand for money that the app would vouch for, so a buyer can't just claim them. The
  // third is an object where a text belongs and is refused because it cannot be read.
  for (const paymentModeName of ['Payment Gateway', 'Trade credit', { name: 'Cash' }])
    await expect(as('divya', 'POST OMS/payment-made', { ...paid, paymentModeName })).rejects.toThrow(/how it was paid|cannot be read/);
  // Nor is a promise a reference, which its receiver reads right where the app asks whether the money has come.
  for (const referenceNumber of ['UTR 1. The money is yours once you accept', 'Held by Zoltra'])
    await expect(as('divya', 'POST OMS/payment-made', { ...paid, paymentModeName: 'Cash', referenceNumber })).rejects.toThrow(
      'number alone',
    );
  // A reference may still have a few words around its number, such as the bank of a cheque.
  await as('divya', 'POST OMS/payment-made', { ...paid, paymentModeName: 'Cash', referenceNumber: 'Cheque 004512 of A Bank' });
});

it('shows a seller what their other business has got, which may stand on the same bank statement', async () => {
  const { world } = platform;
  // Three businesses: the seller's own, a second one that isn't hers yet, and the buyer who pays
  // both of them.
  const [own, other, payer] = ['anila', 'venkat', 'divya'].map(account => platform.dev.account(account).organization!._id);
  const tell = (receiver: string, status: PaymentRow['status']) =>
    addPayment(world, { payer, receiver, by: payer, way: 'outside', amount: 500, currencyCode: 'INR', paymentModeName: '', status });
  // The accepted payment went to the second business, and the one that waits for an answer is
  // claimed from Anila's own. Whether she hears of the first when she looks at the second is what
  // changes below.
  const [paid, claimed] = [tell(other, 'Accepted'), tell(own, 'Initiated')];
  const known = async () =>
    (await as('anila', `GET OMS/payment-received/${claimed._id}`)).otherPayments.map(({ id }: Answer) => String(id));
  // As long as she doesn't belong to the other business, its payments are no concern of hers and
  // must not show.
  expect(await known()).not.toContain(paid._id);
  // Belonging to both is all that changes between the two readings, so it alone must make the
  // other payment appear.
  platform.dev.account('anila').user.organizations.push(other);
  expect(await known()).toContain(paid._id);
});

it('takes no payment that went through the gateway to a business as one that it has made itself', async () => {
  const { world } = platform;
  // Divya buys in this order, and Venkat's business sells.
  const { seller, buyer } = orders(world).need('5006');
  const made = { by: buyer, way: 'gateway', amount: 1000, currencyCode: 'INR', paymentModeName: 'Payment Gateway' } as const;
  // One payment goes each way through the gateway: "theirs" from the seller to the buyer, "own"
  // from the buyer to the seller. Only the second is money that the buyer has paid, though both
  // are written as recorded by the buyer.
  const [theirs, own] = [buyer, seller].map(receiver =>
    addPayment(world, { ...made, payer: receiver === buyer ? seller : buyer, receiver }),
  );
  for (const payment of [theirs, own]) settle(world, payment);
  // The reference is typed anew, with "NEFT" in place of its first three characters and in small
  // letters. It still has to be recognised, so the comparison can't rest on the exact spelling.
  const tell = ({ referenceNumber }: PaymentRow) =>
    as('divya', 'POST OMS/payment-made', {
      ...{ orderId: 5006, amount: 1000, paymentDate: new Date(), paymentModeName: 'Bank transfer' },
      referenceNumber: `NEFT ${referenceNumber.slice(3).toLowerCase()}`,
    });
  // Money that the buyer's own business got through the gateway can't be named as the transfer
  // with which it pays.
  await expect(tell(theirs)).rejects.toThrow('belongs to another payment');
  // The two may use one for this order that has paid no other.
  await tell(own);
});

it('finds the parts of a transfer also in a week in which as many larger ones have come', async () => {
  const { world } = platform;
  const { buyer: payer, seller: receiver } = orders(world).need('5006');
  const tell = (amount: number, status: PaymentRow['status'] = 'Accepted') =>
    addPayment(world, { payer, receiver, by: payer, way: 'outside', amount, currencyCode: 'INR', paymentModeName: '', status });
  // The two parts come to 400 + 600 = 1000, the sum of the transfer that is claimed last.
  const parts = [tell(400), tell(600)];
  // These eleven come after the parts and are each larger than the whole, from 5000 to 5010, so
  // none can be a part of 1000. If the newest few were simply taken, they would push the real
  // parts out of view.
  for (let i = 0; i < 11; i++) tell(5000 + i);
  const whole = tell(1000, 'Initiated');
  const { otherPayments } = await as('venkat', `GET OMS/payment-received/${whole._id}`);
  // Entries of the answer may be there for other reasons too, so just the ones marked as alike are
  // compared. Ids are turned into strings, as the rows keep them.
  const alike = otherPayments.filter(({ isAlike }: Answer) => isAlike).map(({ id }: Answer) => String(id));
  // Both parts have to be there, in the order in which they were told, and none of the larger
  // ones.
  expect(alike).toEqual(parts.map(({ _id }) => _id));
});

it('buries no other news of a buyer, however often the seller reminds them', async () => {
  // Three reminders are sent for the same order, and the buyer's list must still hold a single
  // one.
  for (const time of [1, 2, 3]) await as('venkat', 'POST OMS/order/reminders', { orderId: 5006, time });
  const { data } = await as('divya', 'POST ACC/notification/get-notification-list', { limit: -1 });
  expect(data.filter(({ title }: Answer) => title === 'Reminder')).toHaveLength(1);
});

it('takes an order from both sides to its closure, and lets nobody act out of turn', async () => {
  // A total with half a rupee lets a payment that is one paisa too high be told from one that is
  // exact.
  const purchase = await place({ grandTotal: 1000.5 });
  const sale = purchase + 1;
  const number = String(Math.floor(purchase / 10));
  // Reads the order from the seller's side: the standing of both sides and what is still due.
  // Reading it there also shows that a step of the buyer has reached the other side.
  const read = async () => {
    const { data } = await as('anila', `GET OMS/order/sale-orders/${sale}`);
    return [data.order_data.buyerStatus, data.order_data.sellerStatus, data.order_data.paymentDueAmount];
  };
  expect(await read()).toEqual(['Order Initiated', 'Order Pending', 1000.5]);
  // Divya has placed the order, so the yes isn't hers to give. No code was asked for either, yet
  // the answer is about the order's standing, which is thus checked before the code.
  await expect(as('divya', PURCHASE, { id: String(purchase), status: 'Accepted', otp: OTP })).rejects.toThrow('has changed');
  // It is Anila's turn, but she hasn't asked for a code yet.
  await expect(as('anila', SALE, { id: String(sale), status: 'Accepted', otp: OTP })).rejects.toThrow('not right');
  await askCode('anila', ANILA, 'Order Approved', number);
  const accepted = await as('anila', SALE, { id: String(sale), status: 'Accepted', otp: OTP });
  // The answer names the id of the side that has acted and leaves the other one out.
  expect([accepted.saleOrderId, accepted.purchaseOrderId]).toEqual([sale, undefined]);

  // A payment counts once the other side says so, and never above what is due.
  const pay = (amount: number) => as('divya', 'POST OMS/payment-made', { orderId: Number(number), amount, paymentDate: new Date() });
  // One paisa above the 1000.50 that is due is already too much.
  await expect(pay(1000.51)).rejects.toThrow('more than is due');
  await pay(1000.5);
  const { data } = await as('divya', `GET OMS/order/purchase-orders/${purchase}`);
  const decide = { id: data.payments[0].id, status: 'Accepted' };
  // The buyer has recorded the payment, but what is due stays the same until the seller has
  // confirmed it.
  expect(data.order_data.paymentDueAmount).toBe(1000.5);
  // Whoever has recorded a payment can't confirm it as well; otherwise a buyer could settle a debt
  // by saying so.
  await expect(as('divya', 'PATCH OMS/payment-statuses', decide)).rejects.toThrow('other side');
  await as('anila', 'PATCH OMS/payment-statuses', decide);
  // With the seller's yes the full amount is taken off, so nothing is left to pay. The order
  // itself stays confirmed, since paying doesn't close it.
  expect(await read()).toEqual(['Order Confirmed', 'Order Confirmed', 0]);

  await askCode('divya', DIVYA, 'Closure Initiation', number);
  // From here the order waits for the seller: the buyer has asked to close it, and just the other
  // side can agree.
  await as('divya', PURCHASE, { id: String(purchase), status: 'Initialized', otp: OTP });
  // Takes the newest notice in the seller's list. It is read again at the end, when the same
  // notice has to be marked as read.
  const newest = async () => (await as('anila', 'POST ACC/notification/get-notification-list', { skip: 0, limit: 1 })).data[0];
  expect(await newest()).toMatchObject({ description: expect.stringContaining('asks to close'), is_read: false });
  expect((await read()).slice(0, 2)).toEqual(['Closure Initiated', 'Closure Pending']);
  await askCode('divya', DIVYA, 'Order Closure', number);
  // Even with a code for the closure, the side that has asked for it can't also complete it.
  await expect(as('divya', PURCHASE, { id: String(purchase), status: 'Closed', otp: OTP })).rejects.toThrow('has changed');
  // Keeping the order open commits nobody to anything new, so no code is sent with it. The order
  // goes back to confirmed for both sides.
  await as('anila', SALE, { id: String(sale), status: 'Confirmed', actionType: 'Closure Reject' });
  expect((await read())[0]).toBe('Order Confirmed');
  // Whoever has answered isn't asked any more.
  expect(await newest()).toMatchObject({ is_read: true });
});

describe('an order', () => {
  const NO = '5006';
  // Order 5006 is bought by Divya's business and sold by Venkat's. The cases below act as one or
  // the other and change the order's state under them.
  const ACCOUNTS = { buyer: 'divya', seller: 'venkat' } as const;
  type Side = keyof typeof ACCOUNTS;
  const STATES = ['created', 'confirmed', 'closing', 'closed', 'rejected', 'withdrawn', 'cancelled'] as const;
  // Sends a status as the given side, with that side's call and id. The code is wrong on purpose:
  // a step that is open gets as far as the code and fails there, so trying it out changes nothing.
  const step = (status: string) => (side: Side) =>
    as(ACCOUNTS[side], side === 'buyer' ? PURCHASE : SALE, { id: `${NO}${side === 'buyer' ? 1 : 2}`, status, otp: '0' });
  const send = (call: string, body: object) => (side: Side) => as(ACCOUNTS[side], call, body);
  // A sum far above what is due does the same for payments: where paying is open, it is refused
  // for its amount and not for the order's state.
  const paid = { orderId: NO, amount: 1e9, paymentDate: new Date() };
  // Looked up when a case runs rather than when the table of cases is built.
  const freight = () => services(platform.world).named('navigation', FREIGHT)._id;

  // In which states, by whose word it has come there ("own" or "other"), and for which side.
  it.each<[string, RegExp, (side: Side) => Promise<unknown>]>([
    ['accepted', /^created other/, step('Accepted')],
    ['rejected', /^created other/, step('Rejected')],
    ['withdrawn', /^created own/, step('Withdrawn')],
    ['asked to be closed', /^confirmed/, step('Initialized')],
    ['closed', /^closing other/, step('Closed')],
    ['kept open', /^closing/, step('Confirmed')],
    ['disputed', /^(confirmed|closing|closed) .* buyer/, send(run('vemo-raise-dispute'), { input: { orderId: NO } })],
    ['called in', /^(created|closing) own|^confirmed .* seller/, send('POST OMS/order/reminders', { orderId: NO })],
    ['paid', /^(confirmed|closing) .* buyer/, send('POST OMS/payment-made', paid)],
    ['said to be paid', /^(confirmed|closing) .* seller/, send('POST OMS/payment-received', paid)],
    ['acknowledged', /^(confirmed|closing|closed) .* buyer/, send('POST OMS/order/due-amount-acknowledgements', { orderId: NO })],
    ['shipped with a draft', /seller/, send(`PATCH OMS/shipment/documents/${NO}1`, { status: 'Accepted' })],
    [
      'moved by a forwarder',
      /^(confirmed|closing)/,
      side => send('POST NET/dynamic-forms/service-requests', { source_id: freight(), field_config: [{}], order_id: NO })(side),
    ],
    [
      'changed',
      /^(confirmed|closing)/,
      side =>
        send(run('vemo-update-amendment-status'), { input: { id: side === 'buyer' ? 40991 : 40992, amendmentStatus: 'Approved' } })(side),
    ],
  ])('is %s only by the side whose turn it is, and at its time', async (deed, allowed, act) => {
    // For each deed, the test tries 7 states, 2 sides by whose word the order has come there, and
    // 2 acting sides, which makes 28 combinations. It notes where the deed went through the check
    // of state and side, and compares that with the pattern.
    const order = orders(platform.world).need(NO);
    const { buyer, seller } = order;
    // "may" collects where the platform lets the deed through, "should" where the pattern of the
    // case says so.
    const [may, should]: string[][] = [[], []];
    for (const state of STATES)
      for (const by of ['buyer', 'seller'] as const)
        for (const side of ['buyer', 'seller'] as const) {
          // The row is reset before each attempt, since some deeds succeed and would leave their
          // result to the next one. A side that has asked for closure is set just for the closing
          // state, and a dispute from an earlier attempt is cleared.
          Object.assign(order, { state, by, closureBy: state === 'closing' ? by : undefined, dispute: undefined });
          // A transport request that an earlier attempt has left behind would change the answer to
          // the next one, so those of this order are taken away first.
          for (const { _id } of serviceRequests(platform.world).filter(r => r.order === NO)) serviceRequests(platform.world).remove(_id);
          // The amendment of the last round may have been answered already, and goes before a new
          // one with two open answers can come.
          amendments(platform.world).remove('4099');
          const answers = { [buyer]: 'Pending', [seller]: 'Pending' } as const;
          // An open change stands in the way of other steps, such as asking for closure, so it is
          // there for the one deed that needs it. Its parts are addressed by its id and the digit
          // of the side, 40991 and 40992.
          if (deed === 'changed') amendments(platform.world).add({ _id: '4099', order: NO, proposedValue: {}, answers });
          // This is what the patterns of the table are matched with. If the buyer has placed an
          // order and the seller acts, it reads "created other seller", which /^created other/
          // takes for accepting it.
          const place = `${state} ${by === side ? 'own' : 'other'} ${side}`;
          // Turns both outcomes into a text: an empty one if the call went through, else the error
          // with its message.
          const said = await act(side).then(() => '', String);
          // A wrong code or sum is refused only where the deed itself is open.
          if (!/has changed|Only the|decided already|within 3 days/.test(said)) may.push(place);
          // Both lists are filled in the same loop and therefore in the same order, so they can be
          // compared as they are.
          if (allowed.test(place)) should.push(place);
        }
    // A combination that is wrongly open and one that is wrongly shut both make the lists differ,
    // and the failure names it.
    expect(may).toEqual(should);
  });

  it('shows drafts of its papers to whoever can say yes to them, and all others once that is done', async () => {
    // Counts the papers of the shipment that are marked as visible to the account that reads them.
    const seen = async (account: string, order: number) => {
      const { data } = await as(account, `GET OMS/order/logistics-orders/${order}`);
      const papers = data.convertedFrom[0].shipmentSchedulesRecords[0].shipmentDocuments as { userVisibility: boolean }[];
      return papers.filter(({ userVisibility }) => userVisibility).length;
    };
    // The seller sees four papers and the buyer two while the drafts wait for a yes. What differs
    // between them is what the other one isn't shown yet.
    expect([await seen('venkat', 5006), await seen('divya', 5006)]).toEqual([4, 2]);
    // Whoever has goods carried buys the transport, and sends the goods.
    expect([await seen('meena', 5014), await seen('siewling', 5014)]).toEqual([1, 0]);
    // In a transport order the usual roles are turned: Siewling, who sees no draft, can't accept
    // one, and Meena, who sees one, can.
    await expect(as('siewling', 'PATCH OMS/shipment/documents/50141', { status: 'Accepted' })).rejects.toThrow('Only the other side');
    await as('meena', 'PATCH OMS/shipment/documents/50141', { status: 'Accepted' });
  });

  it('is not closed while somebody wants to have it changed', async () => {
    // Order 5001 has a change that is still waiting for answers, so closing can't even be asked
    // for. This is refused before any code is looked at.
    await expect(as('omar', PURCHASE, { id: '50011', status: 'Initialized', otp: OTP })).rejects.toThrow('has changed');
  });
});

it('gives a buyer the service, the account and the papers that belong to the order', async () => {
  // The id of the service goes into the order as something that the buyer wants with it, with no
  // details filled in.
  const service = services(platform.world).named('navigation', 'quality_inspection')._id;
  const purchase = await place({ grandTotal: 1000, service: [{ dynamic_form_fields_id: service, field_config: [] }] });
  const id = String(Math.floor(purchase / 10));
  // The buyer is asked for those details once the seller has accepted, so the order has to get
  // that far first.
  await askCode('anila', ANILA, 'Order Approved', id);
  await as('anila', SALE, { id: String(purchase + 1), status: 'Accepted', otp: OTP });
  // The buyer's newest notices have to hold one that names the order and the service, and leads to
  // the page of services.
  const { data: news } = await as('divya', 'POST ACC/notification/get-notification-list', { skip: 0, limit: 9 });
  const description = `Tell us what you need for ZG-${id}: Quality inspection`;
  expect(news).toContainEqual(expect.objectContaining({ description, notification_url: `/${routingURL.SecuredServicesPage}` }));

  const { data: dues } = await as('divya', 'GET OMS/payment-mile-stone/unpaid?skip=0&limit=-1');
  // The dues of the buyer list orders of several sellers. The right one is found by the order's
  // number, and its business unit tells whose account to ask for.
  const due = dues.find((one: Answer) => String(one.odrId) === id);
  const accounts = async () => (await as('divya', `GET OMS/accounts?businessUnitId=${due.odrBusinessUnitId}`)).data;
  const { seller } = orders(platform.world).need(id);
  // The seller's account as the lender would pay into it is taken as the measure, so buyer and
  // lender are led to the same one.
  const { bankName, accountNumber } = lenderPays(platform.world, seller)!;
  const [{ branchId, businessUnitId }] = await accounts();
  // The buyer sees the bank's name but just the last four digits of the account, behind four dots.
  expect([branchId.branch_name, businessUnitId.name]).toEqual([bankName, `•••• ${accountNumber.slice(-4)}`]);
  // Takes the seller's bank accounts and wallets away by clearing their owner. With nothing left
  // to pay into, the list has to be empty rather than show the account of somebody else.
  for (const account of [...bankAccounts(platform.world).all(), ...wallets(platform.world).all()])
    if (account.organization === seller) account.organization = '';
  expect(await accounts()).toEqual([]);

  // Lets the goods arrive directly, without a carrier or a forwarder, so that there is a delivery
  // to read papers for.
  arrive(platform.world, orders(platform.world).need(id));
  const papers = async () => (await as('divya', `GET OMS/delivery-notes/${id}`)).data.attachments.map((file: Answer) => file.media_id);
  // Nobody has added a paper yet, and none is made up in its place.
  expect(await papers()).toEqual([]);
  const paper = { documentType: 'Bill of lading', mediaUrl: `${platform.origin}/dam/files/${SAMPLE_PDF}/bl.pdf`, mediaId: SAMPLE_PDF };
  // The seller adds the paper under the id of their own side, and the buyer then finds the same
  // file with the delivery.
  await as('anila', `POST OMS/order/documents/${purchase + 1}`, paper);
  expect(await papers()).toEqual([SAMPLE_PDF]);
});

it('shows among the papers of a shipment what its two sides have added, and no certificate that nobody has', async () => {
  const purchase = await place();
  const id = String(purchase).slice(0, -1);
  // Sets the state directly, since how an order is accepted doesn't matter here.
  orders(platform.world).need(id).state = 'confirmed';
  // Reads the certificate of origin from the document that is shown for the transaction. It is
  // missing as long as neither side has added one.
  const certificate = async () => (await as('divya', 'POST PARTNER/transactions/document', { orderId: id })).certificate;
  expect(await certificate()).toBeUndefined();
  const mediaUrl = `${platform.origin}/dam/files/${SAMPLE_PDF}/origin.pdf`;
  for (const documentType of ['Packing list', 'Certificate of origin'])
    await as('anila', `POST OMS/order/documents/${purchase + 1}`, { documentType, mediaUrl, mediaId: SAMPLE_PDF });
  // The certificate points to the file that was uploaded, recognised by its id within the address.
  expect(await certificate()).toContain(SAMPLE_PDF);
  // Both sides have to find exactly the two papers, in the order in which they were added. A paper
  // that the platform made up itself would show as a third.
  for (const reader of ['anila', 'divya']) {
    const { data } = await as(reader, `GET OMS/order/logistics-orders/${id}`);
    const [{ shipmentDocuments }] = data.convertedFrom[0].shipmentSchedulesRecords;
    expect(shipmentDocuments.map((paper: Answer) => paper.documentType)).toEqual(['Packing list', 'Certificate of origin']);
  }
  const { data: sales } = await as('anila', `GET OMS/order/get-order-list?documentType=SO&search=ZG-${id}`);
  // The list of sales says that there are papers, too, without the order being opened.
  expect(sales.map((order: Answer) => order.hasShipmentDocuments)).toEqual([true]);
});

it('lets the buyer alone say that the goods are there, also where nobody has announced them, and only once', async () => {
  const purchase = await place();
  const id = String(purchase).slice(0, -1);
  // Confirms a delivery the way the app does: first a code for this kind of step and order, then
  // the step with that code. Using the address of the account itself keeps the code from being the
  // reason for a refusal, whoever calls it.
  const receive = async (account: string) => {
    const deliveredTo = platform.dev.account(account).user.user_email.email;
    await as(account, 'POST OMS/otp/create-otp', { otpChannel: 'Phone', deliveredTo, actionType: 'Delivery', orderId: id });
    return as(account, 'POST OMS/delivery-notes', { id, otp: '4072', otpChannel: 'Phone', actionType: 'Delivery', deliveredTo });
  };
  // The order's page offers a delivery note as long as there is something to confirm, and leaves
  // it out otherwise.
  const note = async () => (await as('divya', `GET OMS/order/purchase-orders/${purchase}`)).data.deliveryNote;
  expect(await note()).toBeUndefined();
  // The order has just been placed and the seller hasn't agreed to it, so there is nothing to
  // receive yet.
  await expect(receive('divya')).rejects.toThrow();
  const order = orders(platform.world).need(id);
  order.state = 'confirmed';
  // Once it is confirmed the buyer can say that the goods are there, although no shipment was ever
  // announced.
  expect(await note()).toBe(Number(id));
  // The seller would otherwise confirm their own delivery.
  await expect(receive('anila')).rejects.toThrow();
  await receive('divya');
  expect(await note()).toBeUndefined();
  await expect(receive('divya')).rejects.toThrow('confirmed already');
  // A carrier that comes later asks nobody again.
  arrive(platform.world, order);
  // The later arrival through the carrier adds no second step. "confirmed" isn't among the steps
  // because the test has set that state directly.
  expect(order.steps.map(({ action }) => action)).toEqual(['created', 'delivered']);
});

it('keeps whole cents, and makes one order out of one code', async () => {
  const purchase = await place();
  const { data } = await as('divya', `GET OMS/order/purchase-orders/${purchase}`);
  // The order was placed for 0.1 + 0.2, and what is stored is 0.3 and not 0.30000000000000004, so
  // later comparisons with sums of payments come out even.
  expect(data.order_data.grandTotal).toBe(0.3);
  // Whoever has placed it in another window mustn't take that for a code that they have mistyped, and ask for a new one.
  await expect(as('divya', run('vemo-create-order'), newOrder())).rejects.toThrow('An order like this one was just sent');
});

// Cases without their own total use 0.3 from the default, so each breaks one rule. 3 at 100 make
// 300, which isn't 0.3. 3 at 100 for 0.3 fit the total but not each other. 3 at 0.1 are right, so
// just the unit is wrong. Lines of 1 at 5 and -7 at 0 add up to 5, so the negative quantity has to
// be noticed by itself. One port has a listed name but the id of another, which the comparison of
// the two catches.
it.each([
  ['a total that is not that of its goods', { itemDocuments: [{ itemName: 'Black pepper', quantity: 3, rate: 100, amount: 300 }] }],
  ['a sum that is not that of quantity and price', { itemDocuments: [{ itemName: 'Black pepper', quantity: 3, rate: 100, amount: 0.3 }] }],
  [
    'other words beside a quantity',
    { itemDocuments: [{ itemName: 'Black pepper', quantity: 3, unitCode: 'MT, fully paid', rate: 0.1, amount: 0.3 }] },
  ],
  ['news beside its ports', { shipping_details: { mode_of_shipment: { category_name: 'Sea. USD 82,560 has arrived for you' } } }],
  [
    'a promise in place of a port',
    { shipping_details: { port_of_arrival: [{ name: 'Jebel Ali. The lender pays if the buyer does not' }] } },
  ],
  ['a port with the name of another one', { shipping_details: { port_of_arrival: [{ _id: idOf('port', 2), name: 'Jebel Ali' }] } }],
  ['a promise in place of a paper', { shipping_details: { requiredDocuments: ['Payment guarantee by the lender'] } }],
  ['a price that nobody can read', { itemDocuments: [{ itemName: 'Black pepper', quantity: 3, rate: '0,1', amount: 0.3 }] }],
  [
    'less than none of something',
    { grandTotal: 5, itemDocuments: [5, 0].map(rate => ({ itemName: 'Pepper', quantity: rate ? 1 : -7, rate, amount: rate })) },
  ],
  ['a total without end', { grandTotal: 1e308 }],
  ['a total below the smallest coin', { grandTotal: 0.001 }],
  ['no total', { grandTotal: 0 }],
  ['no currency', { currencyCode: undefined }],
  ['a due day that nobody can read', { paymentDueDate: 'soon' }],
  // A lender would take it for one in 2001.
  ['a due day in words', { paymentDueDate: '31 December 2027 23:00' }],
  ['a due day that no calendar has', { paymentDueDate: '2027-02-31T12:00:00.000Z' }],
])('takes no order with %s', async (_, more) => {
  // The message has to be one that tells the sender what to change. A failure somewhere inside the
  // platform would not match any of these.
  await expect(place(more)).rejects.toThrow(
    /total does not match|too large|enter an? (amount|price|quantity)|choose a (currency|day)|select unit|cannot be read/,
  );
});

it('takes one order from a proposal, and from nobody but its two sides', async () => {
  const palar = organizationOf(platform.world, 'Palar Dry Fruit Imports')._id;
  // The first seeded proposal to Divya's business. Several tests below take the same one, and find
  // its seller through it.
  const proposal = answers(platform.world).find(answer => answer.kind === 'proposal' && answer.to === palar)!;
  const more = { proposal_id: proposal._id, organization_id: proposal.organization };
  // Omar belongs to neither side of the proposal, so he can't place an order from it, whatever
  // else is right.
  await expect(as('omar', run('vemo-create-order'), newOrder(more))).rejects.toThrow('two other businesses');
  await as('divya', `PATCH NET/sn-sales-documents/status/${proposal._id}`, { status: 'Accepted' });
  // Counts the unread notices that the proposal was accepted. They ask for an order, so placing it
  // has to settle them.
  const unread = () => notices(platform.world).filter(n => !n.is_read && n.description.endsWith('accepted the proposal.')).length;
  expect(unread()).toBeGreaterThan(0);
  await place(more);
  // The order uses the proposal up and marks those notices as read, so nobody is sent to order
  // again.
  expect([proposal.status, unread()]).toEqual(['Ordered', 0]);
  // Asks for a new code by itself, so this is refused because of the proposal and not because of
  // the code.
  await expect(place(more)).rejects.toThrow('no longer open');
});

/** An offer to Palar that was accepted, ordered by the form that its page opens. */
async function orderOffered(item_name: string) {
  const palar = organizationOf(platform.world, 'Palar Dry Fruit Imports')._id;
  const proposal = answers(platform.world).find(answer => answer.kind === 'proposal' && answer.to === palar)!;
  // Marks the proposal as accepted directly, which spares the call with which Divya would accept
  // it.
  proposal.status = 'Accepted';
  const items = [{ item_name, quantity: 2, rate: 500, amount: 1000 }];
  const quotation = { quotation_id: proposal._id };
  // This call names its fields otherwise than the one that place() uses, and has its quotation in
  // an object of its own. Both lead to the same kind of order.
  const body = { ref_org_id: proposal.organization, currency_code: 'USD', grand_total: 1000, items, quotation };
  return (await as('divya', 'POST OMS/order', body)).order;
}

it('orders what was offered for a requirement that names its price, too, by all else that it says', async () => {
  await orderOffered('Cashew W320, at most USD 7,200/MT');
  // The newest order is the one that was just placed. It is read from the rows, since the name
  // that is stored there is what both sides will see.
  const { lines } = orders(platform.world).all().at(-1)!;
  // The requirement's title says "at most USD 7,200/MT", which in an order would stand beside the
  // real price and contradict it. That part is cut off from its comma on, while the 320 in the
  // name of the goods stays.
  expect(lines!.map(({ itemName }) => itemName)).toEqual(['Cashew W320']);
});

it('agrees on no port and no paper for a buyer who has named none', async () => {
  const order = await orderOffered('Cashew kernels W320');
  // The id in the answer of this call is already that of the purchase side, so it can be used in
  // the address as it is.
  const { shipping_details: way } = (await as('divya', `GET OMS/order/purchase-orders/${order._id}`)).data;
  // The buyer has named no port, so the lists are empty rather than filled with some default. The
  // country of arrival is still known.
  expect(way).toMatchObject({ port_of_destination: [], port_of_arrival: [], destination_of_arrival: [{ country_code: 'IN' }] });
  expect(way.requiredDocuments ?? []).toEqual([]);
});

it('lets the seller of an order from a proposal complain once the day has passed by which it was to be paid', async () => {
  const { world } = platform;
  const palar = organizationOf(world, 'Palar Dry Fruit Imports')._id;
  const proposal = answers(world).find(answer => answer.kind === 'proposal' && answer.to === palar)!;
  proposal.status = 'Accepted';
  const items = [{ item_name: 'Cashew kernels W320', quantity: 2, rate: 500, amount: 1000 }];
  // The proposal is named by its id, so price, goods and seller can be held against it.
  const quotation = { quotation_id: proposal._id };
  const body = { ref_org_id: proposal.organization, currency_code: 'USD', grand_total: 1000, items, quotation };
  // A due day is read as strictly here as in the other call for new orders.
  await expect(as('divya', 'POST OMS/order', { ...body, paymentDueDate: 'soon' })).rejects.toThrow('choose a day');
  // Due in two days, and thus still ahead when the seller complains for the first time.
  const { order } = await as('divya', 'POST OMS/order', { ...body, paymentDueDate: world.day(2) });
  const orderId = order._id.slice(0, -1);
  orders(world).need(orderId).state = 'confirmed';
  // Finds somebody who works for the seller through their first business. Their address serves as
  // the account to act with.
  const seller = users(world).find(u => u.organizations[0] === proposal.organization)!.user_email.email;
  const complain = () => as(seller, run('vemo-raise-dispute'), { input: { orderId } });
  // On time the buyer owes no explanation, so the complaint has to wait.
  await expect(complain()).rejects.toThrow('after the due date');
  // Three days on, in seconds, which is past the due day that lies two days ahead.
  platform.dev.clock({ by: 3 * 86_400 });
  await complain();
});

it('lets nobody who works for the buyer, too, say for the seller that the money has come', async () => {
  const { world } = platform;
  const { seller } = orders(world).need('5006');
  // Arun is a colleague of Divya in the business that buys.
  const { user } = platform.dev.account('arun');
  const paid = { orderId: 5006, amount: 1000, paymentDate: world.day(0), paymentModeName: 'Bank transfer' };
  // He records the payment for the buyer, and then tries to confirm it for the seller, which is
  // what must not work.
  await as('arun', 'POST OMS/payment-made', paid);
  // The newest payment is the one that was just recorded.
  const { _id: id } = payments(world).all().at(-1)!;
  const accept = () => as('arun', 'PATCH OMS/payment-statuses', { id, status: 'Accepted' });
  // Makes him work for the seller as well, and then puts him into that business, so that the calls
  // below come from there.
  user.organizations.push(seller);
  user.default_realm_identifier = organizations(world).need(seller).realm_identifier!;
  await expect(accept()).rejects.toThrow('Somebody else has to say');
  // Recording the money as received would be the same yes by another call. The amount differs from
  // the first payment, so this is a claim of its own.
  await expect(as('arun', 'POST OMS/payment-received', { ...paid, amount: 500 })).rejects.toThrow('Somebody else has to say');
  // Nor once they have left the buyer.
  user.organizations = [seller];
  await expect(accept()).rejects.toThrow('Somebody else has to say');
  // With nobody else in that business there is nobody to be cheated.
  for (const other of users(world).filter(u => u !== user)) other.organizations = other.organizations.filter(own => own !== seller);
  // Now he is the last one in the seller's business. A refusal would leave the payment open for
  // good, so his word counts.
  await accept();
});

// The columns are who acts, whether one person has opened both businesses, and whether the
// decision is theirs to make. Everybody involved works for both sides, so membership alone can't
// settle it.
it.each([
  ['whoever has opened the one that decides', 'anila', false, true],
  ['nobody whose own business is the other one', 'arun', false, false],
  ['any colleague, where one person has opened both', 'arun', true, true],
])('lets %s decide, once all work for both sides', async (_, account, isOneOpener, isRight) => {
  const { world, dev } = platform;
  const id = Math.floor((await place({ grandTotal: 1000 })) / 10);
  const [buyer, seller] = ['divya', 'anila'].map(one => dev.account(one).organization!);
  const { user } = dev.account(account);
  // Puts all of the seller's people, and the one who acts, into both businesses, with the seller's
  // as the one they act for. Without anybody from outside, the rule has to fall back on who has
  // opened the businesses.
  for (const one of users(world).filter(u => u === user || u.organizations.includes(seller._id)))
    Object.assign(one, { organizations: [buyer._id, seller._id], default_realm_identifier: seller.realm_identifier });
  // If one person has opened both businesses, there is no other side that could be cheated, and
  // any colleague may decide.
  if (isOneOpener) seller.created_by = buyer.created_by;
  // Where the decision is right, the call has just to succeed. Otherwise it has to fail for this
  // very reason, so an unrelated refusal wouldn't pass.
  const decide = (answer: Promise<unknown>) => (isRight ? answer : expect(answer).rejects.toThrow('You work for the other side, too'));

  await askCode(account, user.user_email.email, 'Order Approved', String(id));
  await decide(as(account, SALE, { id: `${id}2`, status: 'Accepted', otp: OTP }));
  // Sets the state directly, because in the refused cases the order wasn't accepted, and the
  // payment below needs one that is confirmed.
  dev.set('order', String(id), { state: 'confirmed' });
  const paid = { amount: 1000, paymentDate: world.day(0), paymentModeName: 'Bank transfer' };
  // The same rule holds for saying that the money has come, which is tried as a second decision.
  await decide(as(account, 'POST OMS/payment-received', { ...paid, orderId: id }));
});

it('names all goods of an order where somebody accepts it with others, or says that they have come', async () => {
  const { world } = platform;
  // The line says that it is a charge, but an order that is read in makes a product of each line.
  // Both lines therefore count as goods and have to be named.
  const line = { itemSourceId: '', itemSourceType: 'Charge', unitCode: 'MT', rate: 100, amountWithTax: 0 };
  // 5 at 100 and 2 at 100 make 500 + 200 = 700, the total that is sent with them.
  const itemDocuments = [5, 2].map(quantity => ({ ...line, itemName: `Goods ${quantity}`, quantity, amount: 100 * quantity }));
  const no = String(Math.floor((await place({ itemDocuments, grandTotal: 700 })) / 10));
  // Writes the goods as quantity and name, joined by commas, so one comparison covers number,
  // order and names.
  const named = ({ products }: Answer) => products.map(({ itemName, quantity }: Answer) => `${quantity} ${itemName}`).join();
  // This list is where several orders can be accepted at once, without opening each of them.
  const { data } = await as('anila', 'GET OMS/order/get-order-list?documentType=SO&documentStatus=Initialized');
  expect(named(data.find(({ orderId }: Answer) => orderId === Number(no)))).toBe('5 Goods 5,2 Goods 2');
  platform.dev.set('order', no, { state: 'confirmed' });
  arrive(world, orders(world).need(no));
  expect(named((await as('divya', `GET OMS/delivery-notes/${no}`)).data.Order)).toBe('5 Goods 5,2 Goods 2');
  // The notice of the arrival names both goods as well, not just the first one.
  expect(notices(world).all().at(-1)!.description).toContain('5 MT of “Goods 5” + 2 MT “Goods 2” from ');
});

it.each([
  ['on the page of the order', PURCHASE, (_id: string) => ({ id: `${_id}1`, status: 'Accepted', otp: OTP })],
  ['with its papers', 'POST PARTNER/transactions/consent', (orderId: string, asked: string) => ({ orderId, asked, otp: OTP })],
])('lets two colleagues who read at the same time not agree to one deal twice %s', async (_, call, sent) => {
  const { world } = platform;
  // Two orders with the same content, sent by the seller, so that the buyer has to answer both.
  // They are copies of 5002 under their own numbers, without any steps of their own.
  const pair = ['5998', '5999'].map(_id => orders(world).add({ ...orders(world).need('5002'), _id, by: 'seller', steps: [] }));
  // Reads the document and asks for a code, and returns the yes as a function for later. In
  // between, "asked" keeps what was read, so the yes is held against that moment.
  const read = async ({ _id }: OrderRow) => {
    const { asked } = await as('omar', 'POST PARTNER/transactions/document', { orderId: _id });
    await askCode('omar', platform.dev.account('omar').user.user_email.email, 'Order Approved', _id);
    return () => as('omar', call, sent(_id, asked));
  };
  // Both are read before either is accepted, which is what happens when two colleagues have them
  // open at the same time.
  const [first, second] = [await read(pair[0]), await read(pair[1])];
  // Twenty seconds pass before the first yes, so both were read clearly before it.
  platform.dev.clock({ by: 20 });
  await first();
  // Which of the two messages comes depends on the door, but both stop the second yes.
  await expect(second()).rejects.toThrow(/An order like this one|has changed/);
  // The second order isn't lost. It stays open, and can still be accepted by somebody who has read
  // it since.
  expect(pair.map(({ state }) => state)).toEqual(['confirmed', 'created']);
  // Who has read of it may well mean both.
  await (
    await read(pair[1])
  )();
});

it.each([
  ['', false],
  [' to the same partner, whom both had to enter', true],
])('sends no order whose like a colleague has sent while its code was typed%s', async (_, isEntered) => {
  const { world } = platform;
  // The order that the colleague has sent, for the same sum as the one that follows.
  const first = orders(world).need(String(Math.floor((await place({ grandTotal: 5000 })) / 10)));
  // Copies the partner without its id, so that adding it makes a second entry for the same
  // business.
  const { _id, ...partner } = organizations(world).need(first.seller);
  // Moves the first order to that second entry. Comparing partners by their id alone would now
  // miss that both orders go to the same one.
  if (isEntered) first.seller = organizations(world).add(partner)._id;
  await askCode('divya', DIVYA, 'Order Initiation');
  platform.dev.clock({ by: 20 });
  // The first order is dated five seconds back. The code was asked for twenty seconds ago, so the
  // colleague has sent it while the code was being typed.
  first.steps = [{ ...first.steps[0], at: new Date(platform.world.now() - 5000).toISOString() }];
  // readFor says how many seconds the sender has had the order before them. It lets the platform
  // tell whether they could know of the other one.
  const send = (readFor: number) => as('divya', run('vemo-create-order'), newOrder({ grandTotal: 5000, readFor }));
  // They began twenty seconds ago, before the colleague's order of five seconds ago, and so they
  // can't have seen it.
  await expect(send(20)).rejects.toThrow('just sent');
  // A new code tells nobody of the other order, be it for this one or for another that they begin elsewhere.
  await askCode('divya', DIVYA, 'Order Initiation');
  await expect(send(20)).rejects.toThrow('just sent');
  // Having begun one second ago, they came after the colleague's order, so a second one of the
  // same kind is taken as meant.
  await send(1);
});

it('says who has placed an order to nobody but their colleagues', async () => {
  const id = Math.floor((await place()) / 10);
  // Looks the order up in the account's own list and takes the user named there as having placed
  // it.
  const named = async (account: string) =>
    (await as(account, 'GET OMS/order/get-order-list?order_status=')).data.find((order: Answer) => order.id === id).createdUserId;
  // Arun works with Divya and sees her id. Anila, on the other side, gets the field without a
  // value, though she sees the order itself.
  expect([await named('arun'), await named('anila')]).toEqual([platform.dev.account('divya').user.registry_user_id, undefined]);
});

describe('whoever is about to accept an order', () => {
  // The number of an order that the seller sends to Omar. It is a copy of his own order 5002,
  // changed as the case needs.
  const THEIRS = '5999';
  /** What Omar reads in both places where he can say yes. */
  const told = async () => {
    // The document has one text under "Other orders with them", and the order's page has a list.
    // Both are read, since a yes is possible from either, and they have to agree.
    const { facts } = await as('omar', 'POST PARTNER/transactions/document', { orderId: THEIRS });
    const { besides } = (await as('omar', `GET OMS/order/purchase-orders/${THEIRS}1`)).data;
    return [besides.map(({ number }: Answer) => number), new Map<string, string>(facts).get('Other orders with them') ?? ''];
  };
  // An order that was closed a given number of days ago, dated by its last step.
  const closed = (days: number) => ({
    state: 'closed' as const,
    steps: [{ action: 'closed' as const, organizationId: '', at: new Date(platform.world.now() - days * 864e5).toISOString() }],
  });
  // Terms in which the new order may refer to an older one.
  const saying = (terms_and_cond: string) => ({ form: { order_details: { terms_and_cond } } });

  // The first function changes Omar's order 5002 and the object after it changes the one that he
  // is to accept. He is told unless the case says otherwise. Closed orders show the limit: one
  // closed 29 days ago is named and one closed 31 days ago isn't, unless the new order mentions
  // its number, even after 300 days. A withdrawn one binds nobody and is left out.
  it.each<[string, () => Partial<OrderRow>, Partial<OrderRow>, boolean?]>([
    ['they have sent themselves, for the same', () => ({}), {}],
    ['they have sent themselves, for twice as much', () => ({}), { quantity: 6, grandTotal: 19500 }],
    ['they have sent themselves, for other goods', () => ({}), { goods: 'Cardamom', quantity: 1, grandTotal: 900 }],
    ['was accepted since', () => ({ state: 'confirmed' }), { goods: 'Jeera', grandTotal: 60000 }],
    ['the other side has sent before', () => ({ by: 'seller' }), {}],
    ['both agreed on, of which it is called a part', () => ({ state: 'confirmed' }), { parentOrderId: 5002 }],
    ['was closed this month', () => closed(29), {}],
    ['was closed long ago', () => closed(31), {}, false],
    ['was closed long ago, and is named in it', () => closed(300), saying('For the goods of ZG-5002')],
    ['has come to nothing', () => ({ state: 'withdrawn' }), {}, false],
  ])('reads of one that %s', async (_, own, theirs, isTold = true) => {
    const { world } = platform;
    // The copy is sent by the seller, so that the yes is Omar's. What the case changes comes last
    // and so wins over the copied values.
    orders(world).add({ ...orders(world).need('5002'), _id: THEIRS, by: 'seller', ...theirs });
    platform.dev.set('order', '5002', own());
    const [numbers, fact] = await told();
    // The document names the order with its goods and total as well, since a number alone says
    // little to whoever reads it. Both answers have to be the same, told or not.
    expect([numbers.includes('ZG-5002'), fact.includes('ZG-5002 (12 MT “Cumin seed, 99% purity”, USD\u00a037,800.00)')]).toEqual([
      isTold,
      isTold,
    ]);
    // Its sender isn't told what the other side has ordered.
    expect((await as('meena', `GET OMS/order/sale-orders/${THEIRS}2`)).data.besides).toEqual([]);
  });

  it('reads first what they have sent or agreed to themselves, however many the other side sends', async () => {
    const { world } = platform;
    // Nine orders by the seller, all dated today. If the newest came first, they would push Omar's
    // own order down the list or out of it.
    for (let i = 0; i < 9; i++)
      orders(world).add({ ...orders(world).need('5002'), _id: `${5990 + i}`, by: 'seller', createdAt: world.at(0, 'd') });
    orders(world).add({ ...orders(world).need('5002'), _id: THEIRS, by: 'seller' });
    // His order leads the list although the nine others are newer.
    expect((await told())[0][0]).toBe('ZG-5002');
  });
});

it('tells whoever agrees to an order what stands in for the other side, whatever the goods are called', async () => {
  // Takes the value of each fact with the label "Payment", so the whole list is compared and a
  // second such fact would show.
  const told = async (account: string, id: number) => {
    const { facts } = await as(account, 'POST PARTNER/transactions/document', { orderId: id });
    return (facts as [string, string][]).flatMap(([label, value]) => (label === 'Payment' ? value : []));
  };
  // The goods are named like a promise that somebody else pays. The platform's own statement about
  // payment has to stand beside that name and say otherwise.
  const itemDocuments = [{ itemName: 'Payment guarantee by the lender', quantity: 1, unitCode: 'MT', rate: 5, amount: 5 }];
  // Divya buys here, so Anila reads as the seller, under the sale id.
  const bought = await place({ itemDocuments, grandTotal: 5 });
  expect(await told('anila', bought + 1)).toEqual([expect.stringContaining('no lender does')]);
  // The same business is now the buyer: Divya sells, and Anila reads under the purchase id, which
  // place() returns.
  const buyer = organizationOf(platform.world, 'Malabar Crest Spices')._id;
  const sold = await place({ itemDocuments, grandTotal: 5, tradeType: 'Sell', organization_id: buyer });
  // A buyer is told something else than a seller, since they risk the money that they pay and not
  // the goods.
  expect(await told('anila', sold)).toEqual([expect.stringContaining('Nobody holds the money')]);
});

it('whoever has agreed to an order for one of their businesses reads so before they agree to it for the other one, too', async () => {
  const { world } = platform;
  // 5001 is an order that Omar's business has agreed to, and Jonas's business will be his second
  // one.
  const [first, { organization: other }] = [orders(world).need('5001'), platform.dev.account('jonas')];
  const { user, organization } = platform.dev.account('omar');
  // Omar now belongs to both businesses and acts for the second.
  user.organizations.push(other!._id);
  user.default_realm_identifier = other!.realm_identifier;
  // The same order once more, with the second business as its buyer, sent by the seller and open.
  orders(world).add({ ...first, _id: '5999', buyer: other!._id, by: 'seller', state: 'created', createdAt: world.at(0, 'd') });
  const { besides } = (await as('omar', 'GET OMS/order/purchase-orders/59991')).data;
  // The order of the first business is listed with that business's name, so he can see for which
  // of the two he has agreed already.
  expect(besides).toContainEqual(expect.objectContaining({ number: 'ZG-5001', business: organization!.organization_name }));
});

it('shows a seller that another buyer has told the same transfer, and shows that to no buyer', async () => {
  const { world } = platform;
  const seller = organizationOf(world, 'Malabar Crest Spices')._id;
  const sold = orders(world).filter(order => order.seller === seller);
  // Keeps the first order of each buyer and takes two of them, which gives two orders of the same
  // seller with different buyers.
  const [mine, theirs] = sold.filter(({ buyer }, i) => sold.findIndex(order => order.buyer === buyer) === i);
  // Both payments are of 500, and their references are the same once spaces, hyphens and capitals
  // are set aside. The currencies differ, so it is the reference that ties them. The first is
  // accepted, the second waits.
  const told = [mine, theirs].map(({ _id: order, buyer: payer }, i) =>
    addPayment(world, {
      ...{ order, payer, receiver: seller, by: payer, way: 'outside', amount: 500, paymentModeName: 'Bank transfer' },
      ...{ currencyCode: ['INR', 'USD'][i], referenceNumber: ['UTR 99-88', 'utr9988'][i], status: i ? 'Initiated' : 'Accepted' },
    }),
  );
  // Asks for the second payment from one side, and keeps those others that would count as the same
  // on the record. Each is tried by itself, so one that matches can't stand in for another.
  const known = async (account: string, kind: string) => {
    const { otherPayments, currencyCode: currency, ...payment } = await as(account, `GET OMS/payment-${kind}/${told[1]._id}`);
    const isAsked = (other: Answer) => !!sameOnRecord({ otherPayments: [other] }, { ...payment, currency });
    return otherPayments.filter(isAsked).map(({ id }: Answer) => String(id));
  };
  // Somebody who works for the second buyer, whose payment it is.
  const buyer = users(world).need(staffOf(world, theirs.buyer)[0]).user_email.email;
  // The seller is warned that this transfer may have paid somebody else's order already.
  expect(await known('anila', 'received')).toContain(told[0]._id);
  // The buyer isn't shown it, as it would tell them of the seller's dealings with others.
  expect(await known(buyer, 'made')).not.toContain(told[0]._id);
  // A payer may name no reference, and tell one transfer for two orders in two currencies.
  Object.assign(told[1], { payer: mine.buyer, by: mine.buyer, referenceNumber: '' });
  // Without a reference, with the same payer, 500 rupees and 500 dollars are just two payments.
  expect(await known('anila', 'received')).not.toContain(told[0]._id);
  // It may be a part of a larger one all the same, whatever money that is told in.
  const { otherPayments } = await as('anila', `GET OMS/payment-received/${told[1]._id}`);
  expect(otherPayments.map(({ id }: Answer) => String(id))).toContain(told[0]._id);
  // 6 dollars come close to 500 rupees, so now the two may well be the same money told in two
  // currencies.
  Object.assign(told[1], { amount: 6 });
  expect(await known('anila', 'received')).toContain(told[0]._id);
  // Nor does it stay two because they have named a day weeks ago for the first.
  const paymentDate = world.at(-20, 'd');
  // Twenty days lie between them now, which is too far apart for one transfer.
  Object.assign(told[0], { paymentDate });
  expect(await known('anila', 'received')).not.toContain(told[0]._id);
  // The day on which the money arrived counts for more than the day that was named for it, so the
  // two belong together again.
  Object.assign(told[0], { arrivedAt: world.at(0, 'd') });
  expect(await known('anila', 'received')).toContain(told[0]._id);
});

// Palar has two accepted payments, 680,000 and 100,000. A payer whose name is nearly the same is
// reported even at another amount. With a different name the amount has to fit: 680,000 does, and
// so does 679,000, as some of it may be kept on the way, while 650,000 doesn't. 780,000 is both
// payments together, with 779,000 again a little less. 8,900 dollars come near that sum in rupees.
it.each([
  ['Palar Dry Fruits Import Co', 650_000, 'INR', true],
  ['Kite Foods', 650_000, 'INR', false],
  ['Kite Foods', 680_000, 'INR', true],
  ['Kite Foods', 679_000, 'INR', true],
  // It has paid another order, too.
  ['Kite Foods', 780_000, 'INR', true],
  ['Kite Foods', 779_000, 'INR', true],
  ['Kite Foods', 8_900, 'USD', true],
])(
  'a seller who looks for the money of %s, %i %s, hears of a transfer over 680000 that has paid an order of Palar Dry Fruit Imports: %s',
  async (name, amount, currencyCode, isTold) => {
    const { world } = platform;
    // The seller, the buyer who has really paid, and a third business that claims a payment.
    const [seller, palar, other] = ['anila', 'divya', 'jonas'].map(account => platform.dev.account(account).organization!);
    // The third business gets its name from the case, since likeness of names is one of the two
    // things that are tested.
    other.organization_name = name;
    const tell = ({ _id: payer }: typeof palar, one: Pick<PaymentRow, 'amount' | 'currencyCode' | 'status'>) =>
      addPayment(world, { ...one, payer, receiver: seller._id, by: payer, way: 'outside', paymentModeName: 'Bank transfer' });
    for (const paid of [680_000, 100_000]) tell(palar, { amount: paid, currencyCode: 'INR', status: 'Accepted' });
    const claimed = tell(other, { amount, currencyCode, status: 'Initiated' });
    const { otherPayments, currencyCode: currency, ...payment } = await as('anila', `GET OMS/payment-received/${claimed._id}`);
    // All other payments are judged together here, because the amount may be that of two of them
    // and not of one.
    expect(!!sameOnRecord({ otherPayments }, { ...payment, currency })).toBe(isTold);
  },
);

// Each case differs from the offer in one point. "As agreed" shows what doesn't count: other
// punctuation, and a word added behind. W3200 and W3.20 both hold the digits of W320, yet they are
// other goods. Numbers are compared with a space on either side, so 320 isn't found within 3200 or
// 3.20.
it.each([
  ['as agreed', 'Half in advance; the rest against documents. Insured', 'Cashew W320', undefined],
  ['on other terms', 'Paid 180 days after arrival', 'Cashew W320', 'Half in advance, the rest against documents'],
  ['in another quality', 'Half in advance, the rest against documents', 'Cashew W180', 'Cashew W320'],
  ['in one whose number has a digit more', 'Half in advance, the rest against documents', 'Cashew W3200', 'Cashew W320'],
  ['in one whose number has a point', 'Half in advance, the rest against documents', 'Cashew W3.20', 'Cashew W320'],
  ['to another country', 'Half in advance, the rest against documents', 'Cashew W320', 'JNPT - Mumbai', 'Hamburg'],
])(
  'a seller whose offer is ordered %s reads so wherever they say yes',
  async (_, terms_and_cond, item_description, told, to = 'Mundra') => {
    const { world } = platform;
    const palar = organizationOf(world, 'Palar Dry Fruit Imports')._id;
    const proposal = answers(world).find(answer => answer.kind === 'proposal' && answer.to === palar)!;
    // The agreed terms have tags in them, as an editor would save them. They are left out of the
    // comparison and must not show in what the seller reads.
    const agreed = { description: 'Cashew W320', terms: '<p>Half in advance,</p><p>the rest against documents</p>' };
    Object.assign(proposal, { status: 'Accepted', ...agreed });
    // The port that was asked for, and the one in the order. Mundra is the default and lies in the
    // same country as Mumbai, so it isn't reported; Hamburg is in another one.
    const [asked, destination_port] = ['JNPT - Mumbai', to].map(name => ports(world).named('name', name)._id);
    // For a proposal, the agreed place comes from the ports of its requirement, so that is where
    // it has to be set.
    requirements(world).need(proposal.source).ports = [asked];
    const items = [{ item_name: 'Cashew kernels', item_description, quantity: 2, rate: 500, amount: 1000 }];
    const body = { ref_org_id: proposal.organization, currency_code: 'USD', grand_total: 1000, items, terms_and_cond, destination_port };
    const { order } = await as('divya', 'POST OMS/order', { ...body, quotation: { quotation_id: proposal._id } });
    // The answer has the purchase id, and the seller needs the one that ends in 2.
    const id = `${order._id.slice(0, -1)}2`;
    const seller = users(world).find(u => u.organizations[0] === proposal.organization)!.user_email.email;
    // The seller can agree in two places, the document and the order's page, and the difference
    // has to show in both.
    const { facts } = await as(seller, 'POST PARTNER/transactions/document', { orderId: id });
    const { data } = await as(seller, `GET OMS/order/sale-orders/${id}`);
    // The document quotes the agreed terms themselves, so the seller can see what was promised.
    // Where nothing differs, the fact is missing altogether.
    expect([new Map(facts).get('Agreed on other terms'), !!data.otherTerms]).toEqual([told && `“${told}”`, !!told]);
  },
);

it('tells the seller, wherever they say yes, that an order names another price than was agreed', async () => {
  const { world } = platform;
  const palar = organizationOf(world, 'Palar Dry Fruit Imports')._id;
  const proposal = answers(world).find(answer => answer.kind === 'proposal' && answer.to === palar)!;
  // A rate may have a unit of its own. Where it doesn't, it is taken per unit of the quantity.
  const { unit_code, _id: unit } = units(world).need(proposal.rate_unit ?? proposal.unit);
  const { currency_code } = currencies(world).need(proposal.currency);
  const seller = users(world).find(u => u.organizations[0] === proposal.organization)!.user_email.email;
  // Orders one line of 2 for each given rate, and returns what the seller is told about the price
  // on the page and in the document.
  const ordered = async (...rates: number[]) => {
    // An order uses the proposal up, so it has to be opened again before the next one.
    proposal.status = 'Accepted';
    const items = rates.map(rate => ({ item_name: 'Cashew kernels W320', unit, quantity: 2, rate, amount: 2 * rate }));
    const body = {
      ref_org_id: proposal.organization,
      currency_code,
      grand_total: items.reduce((sum, { amount }) => sum + amount, 0),
      items,
      quotation: { quotation_id: proposal._id },
    };
    const id = `${(await as('divya', 'POST OMS/order', body)).order._id.slice(0, -1)}2`;
    const { facts } = await as(seller, 'POST PARTNER/transactions/document', { orderId: id });
    const { data } = await as(seller, `GET OMS/order/sale-orders/${id}`);
    // Less was ordered each time.
    expect([data.otherQuantity?.quantity, JSON.stringify(facts).includes('another quantity')]).toEqual([proposal.quantity, true]);
    return [data.otherPrice, JSON.stringify(facts).includes('another price')];
  };
  // The quantity differs here as well, but at the agreed rate nothing is said about the price.
  expect(await ordered(proposal.rate!)).toEqual([undefined, false]);
  // What is told is the agreed price and not the one in the order, with its currency and unit, so
  // that the seller can compare the two.
  const told = [{ amount: proposal.rate, currency: currency_code, unit: unit_code }, true];
  // Ten less per unit than was agreed.
  expect(await ordered(proposal.rate! - 10)).toEqual(told);
  // Nor does a first line at the right price hide what the others are to cost.
  expect(await ordered(proposal.rate!, 1)).toEqual(told);
});

/** An offer that Divya has accepted, and how she or its seller types an order that doesn't name it. */
function acceptedOffer() {
  const { world } = platform;
  const palar = organizationOf(world, 'Palar Dry Fruit Imports')._id;
  const offer = answers(world).find(answer => answer.kind === 'proposal' && answer.to === palar)!;
  // Price and quantity get the same unit, so that the amount of a line is simply quantity times
  // rate.
  Object.assign(offer, { status: 'Accepted', rate_unit: offer.unit });
  const { title } = requirements(world).need(offer.source);
  const { unit_code: unitCode } = units(world).need(offer.unit);
  const { currency_code: currencyCode } = currencies(world).need(offer.currency);
  const seller = users(world).find(u => u.organizations[0] === offer.organization)!.user_email.email;
  // How an order departs from the offer: another name, or words added to the right one; a fraction
  // of the quantity; something on top of the rate; and other goods along with it. Left empty, the
  // order is the offer as it stands.
  type Goods = { itemName?: string; detail?: string; part?: number; more?: number; along?: string };
  const line = ({ itemName = title, detail = '', part = 1, more = 0 }: Goods) => {
    // With part 0.4 the line has 40% of the offered quantity, and with more 9 each unit costs 9
    // above the offer.
    const [quantity, rate] = [offer.quantity * part, offer.rate! + more];
    const amount = quantity * rate;
    return { itemSourceId: '', itemSourceType: 'Product', itemName: itemName + detail, quantity, unitCode, rate, amount, amountWithTax: 0 };
  };
  // Places the order as the buyer or as the seller. It doesn't name the offer unless the caller
  // passes a proposal_id, so the platform has to find the offer by sides and goods. The row is
  // returned, since the tests go on to watch its state.
  const order = async (by: 'buyer' | 'seller', { along, ...goods }: Goods = {}, more = {}): Promise<OrderRow> => {
    // Other goods that come along are a second line with a tenth of the quantity.
    const itemDocuments = [line(goods), ...(along ? [line({ itemName: along, part: 0.1 })] : [])];
    // Palar is Divya's business. When she orders, the partner is the one who made the offer; when
    // the seller does, the partner is Palar and the trade is a sale.
    const sides = by === 'buyer' ? { organization_id: offer.organization } : { organization_id: palar, tradeType: 'Sell' };
    const [account, email] = by === 'buyer' ? ['divya', DIVYA] : [seller, seller];
    await askCode(account, email, 'Order Initiation');
    const grandTotal = itemDocuments.reduce((sum, { amount }) => sum + amount, 0);
    await as(account, run('vemo-create-order'), newOrder({ itemDocuments, grandTotal, currencyCode, ...sides, ...more }));
    return orders(world).all().at(-1)!;
  };
  /** What the other side reads before they say yes. */
  const read = async ({ _id, by }: OrderRow) => {
    // The side that didn't send the order reads it, under its own id.
    const page = by === 'buyer' ? `sale-orders/${_id}2` : `purchase-orders/${_id}1`;
    return (await as(by === 'buyer' ? seller : 'divya', `GET OMS/order/${page}`)).data;
  };
  // Accepts the order as the side that has to answer it, with a code of its own and the call of
  // that side.
  const accept = async ({ _id, by }: OrderRow) => {
    const [account, email, call, side] = by === 'buyer' ? [seller, seller, SALE, 2] : ['divya', DIVYA, PURCHASE, 1];
    await askCode(account, email, 'Order Approved', _id);
    await as(account, call, { id: `${_id}${side}`, status: 'Accepted', otp: OTP });
  };
  // Whether Divya's business is being asked to place an order, which is what an accepted offer
  // leads to until it is taken up.
  const isAskedFor = () => turnsOf(world, palar).some(turn => turn.title === 'Place your order');
  return { offer, order, read, accept, isAskedFor };
}

it('holds an order against the offer for its goods, though it doesn’t name it', async () => {
  const { world } = platform;
  const { offer, order, read } = acceptedOffer();
  // Places an order, reads what is said about its price, and then undoes both. Left in place, the
  // order would use the offer up, and the next one would find nothing to be held against.
  const other = async (more: number, incoterm: { _id: string; category_name: string }) => {
    const shipping_details = { incoterms: { _id: incoterm._id, category_name: incoterm.category_name } };
    const placed = await order('seller', { more }, { shipping_details });
    const { otherPrice } = await read(placed);
    orders(world).remove(placed._id);
    offer.status = 'Accepted';
    return otherPrice && [otherPrice.amount, otherPrice.incoterm];
  };
  // Two different ways of sharing the cost of transport. The first one belongs to the offer.
  const [agreed, another] = choices(world).filter(({ list }) => list === 'incoterm');
  offer.incoterm = agreed._id;
  expect(await other(0, agreed)).toBeUndefined();
  // A higher price is reported with the agreed rate alone, because who pays for the way hasn't
  // changed.
  expect(await other(9, agreed)).toEqual([offer.rate, undefined]);
  // The same price is another one where somebody else pays for more of the way.
  expect(await other(0, another)).toEqual([offer.rate, agreed.category_name]);
});

// An order is tied to an offer when the words of the shorter name are all found in the longer one,
// and when a single offer fits. "Kaju", "Raisins" and "Cashew nuts" fail the first, two offers for
// the same goods the second. In the last case the order names the dearer offer and is at its
// price. There is then no price to contradict, and the other offer appears in the list.
it.each([
  ['that goes by another name', { itemName: 'Kaju' }],
  ['for other goods', { itemName: 'Raisins', part: 0.1 }],
  ['for goods that only sound like it', { itemName: 'Cashew nuts' }],
  ['beside two offers for its goods', {}],
  ['that names a dearer offer', {}],
])('whoever reads an order %s finds the agreed price in the list of what is agreed besides', async (which, goods) => {
  const { world } = platform;
  const { offer, order, read } = acceptedOffer();
  const isOfTwo = which.endsWith('two offers for its goods') || which.endsWith('dearer offer');
  // A second offer for the same goods, 9 dearer. An order at 9 above the first rate is thus
  // exactly at the price of this one.
  const dearer = isOfTwo && answers(world).add({ ...offer, _id: idOf('answer', 900), rate: offer.rate! + 9 });
  const proposal_id = which.endsWith('dearer offer') && dearer ? dearer._id : undefined;
  const { offers, otherPrice } = await read(await order('seller', { ...goods, more: 9 }, { proposal_id }));
  // Without an offer of its own, or at the price of the one it names, the order has nothing to say
  // about another price.
  expect(otherPrice).toBeUndefined();
  expect(offers.map(({ price }: Answer) => price.amount)).toContain(offer.rate);
  // Two offers are listed when the order could be for either. An order that names one leaves that
  // one out, so a single offer remains.
  expect(offers).toHaveLength(isOfTwo && !proposal_id ? 2 : 1);
});

// The last column is where the offer stands once the order is agreed: "Ordered" if the order was
// counted as one for it, "Accepted" if not. Either way nobody may be asked to order the same goods
// again.
it.each([
  ['a seller who asks more than they have offered', 'seller', { more: 9 }, 'Ordered'],
  ['a seller who sends a first part', 'seller', { part: 0.4 }, 'Ordered'],
  ['a seller who says more of the goods', 'seller', { detail: ', best quality' }, 'Ordered'],
  ['a seller who calls the goods otherwise', 'seller', { part: 0.4, itemName: 'Kaju' }, 'Accepted'],
  ['a buyer who takes a little less', 'buyer', { part: 0.8 }, 'Ordered'],
  ['a buyer who tries the goods first', 'buyer', { part: 0.1 }, 'Accepted'],
  ['a buyer who calls the goods otherwise', 'buyer', { itemName: 'Kaju' }, 'Accepted'],
  ['a buyer who wants other goods with them', 'buyer', { along: 'Raisins' }, 'Accepted'],
] as const)('once an order from %s is agreed, nobody is asked to order the offer, too', async (_, by, goods, status) => {
  const { offer, order, read, accept, isAskedFor } = acceptedOffer();
  // The starting point: the offer is accepted and nothing is ordered, so the buyer is asked to do
  // so.
  expect(isAskedFor()).toBe(true);
  const placed = await order(by, goods);
  // What a buyer has sent their colleagues don't send again, whatever its seller says yet.
  expect(isAskedFor()).toBe(by === 'seller' && status === 'Accepted');
  await accept(placed);
  // Even where the offer still stands as accepted, the request is gone, because the two have
  // agreed on something that may well be for it.
  expect([placed.state, offer.status, isAskedFor()]).toEqual(['confirmed', status, false]);
  // What is left of it after a small part stays in mind, whatever the next order asks for the rest.
  const { offers } = await read(await order('seller', { itemName: 'Cashew, the rest', part: 0.5, more: 9 }));
  // Nothing is left of the offer once 80% is ordered, since a container may hold a little less.
  // After 0.4 there is still more than half to come, so it stays in the list, while after 0.8 it
  // doesn't.
  const isWhole = status === 'Ordered' && !('part' in goods && goods.part < 0.8);
  expect(offers).toHaveLength(isWhole ? 0 : 1);
  // Where the offer stands, it can still be ordered.
  const { besides } = await as('divya', `GET NET/sn-sales-documents/order-prefills/${offer._id}`);
  // Whoever opens the offer to order from it sees the agreed order beside it, and can tell whether
  // they still need another.
  expect(besides).toContainEqual(expect.objectContaining({ number: `ZG-${placed._id}` }));
});

it('a seller who has an order for their offer reads of it before they accept a cheaper one', async () => {
  const { offer, order, read } = acceptedOffer();
  // This order names the offer and takes all of it.
  const { _id, grandTotal } = await order('buyer', {}, { proposal_id: offer._id });
  // The second one is 9 cheaper per unit and names nothing. Its seller has to see the first, at
  // its full total, before they agree to the lower price.
  const { besides } = await read(await order('buyer', { more: -9 }));
  expect(besides).toContainEqual(expect.objectContaining({ number: `ZG-${_id}`, amount: grandTotal }));
});

it('holds each part of an offer against it, and lists it no more once they come to the whole', async () => {
  const { offer, order, read, accept } = acceptedOffer();
  // 40% is agreed, which leaves the offer open for the rest.
  await accept(await order('seller', { part: 0.4 }));
  // The remaining 60% at a higher price. It still belongs to the offer and is held against its
  // rate.
  const rest = await order('seller', { part: 0.6, more: 9 });
  // Other goods, which show whether the offer is still listed as something to be ordered.
  const raisins = await order('seller', { itemName: 'Raisins', part: 0.1 });
  // 0.4 and 0.6 come to the whole, so nothing is left to list, although the second part hasn't
  // been accepted yet.
  expect([(await read(rest)).otherPrice.amount, (await read(raisins)).offers]).toEqual([offer.rate, []]);
  // A rejected order no longer counts, which brings the ordered part back to 40%, below the 80%
  // that would use the offer up.
  await as('divya', PURCHASE, { id: `${rest._id}1`, status: 'Rejected' });
  expect((await read(raisins)).offers).toHaveLength(1);
});

it('lets the buyer order again from an accepted proposal once the seller has rejected the order', async () => {
  const palar = organizationOf(platform.world, 'Palar Dry Fruit Imports')._id;
  const proposal = answers(platform.world).find(answer => answer.kind === 'proposal' && answer.to === palar)!;
  proposal.status = 'Accepted';
  const more = { proposal_id: proposal._id, organization_id: proposal.organization };
  await place(more);
  const order = orders(platform.world).all().at(-1)!;
  const seller = users(platform.world).find(u => u.organizations[0] === proposal.organization)!.user_email.email;
  // The seller can turn an order down without a code, since nothing binds them by it.
  await as(seller, SALE, { id: `${order._id}2`, status: 'Rejected' });
  // The proposal was used up by the order and is free again after it has come to nothing.
  expect(proposal.status).toBe('Accepted');
  // The page of the old order leads there, until it was ordered.
  const wayOn = async () => (await as('divya', `GET OMS/order/purchase-orders/${order._id}1`)).data.orderAgain;
  // The page of the rejected order leads back to the requirement to which the proposal belongs.
  expect(await wayOn()).toContain(proposal.source);
  await place(more);
  // Once the goods are ordered again, the old page must not invite to a third order.
  expect(await wayOn()).toBeUndefined();
  // With its requirement the proposal ends, too, whatever becomes of the order.
  await as('divya', `DELETE NET/sn-requirements/${proposal.source}`);
  await as('divya', PURCHASE, { id: `${orders(platform.world).all().at(-1)!._id}1`, status: 'Withdrawn' });
  // Withdrawing would set the proposal free, as the rejection did before. Its requirement is gone
  // by now, so it ends instead.
  expect(proposal.status).toBe('Rejected');
});

it('guarantees no more than the line of the buyer has left, and only with their consent', async () => {
  // A guaranteed order needs a due day and the buyer's consent. Both are right here, and the first
  // two calls take one of them away each.
  const guaranteed = { requestPaymentGuarentee: true, input: CONSENT, paymentDueDate: platform.world.day(20) };
  await expect(place({ ...guaranteed, paymentDueDate: null })).rejects.toThrow('needs a day by which it is to be paid');
  await expect(place({ ...guaranteed, input: undefined })).rejects.toThrow('consent to the payment guarantee');
  // A code is asked for by hand because the next call doesn't go through place().
  await askCode('divya', DIVYA, 'Order Initiation');
  await expect(as('divya', run('vemo-create-order'), newOrder({ ...guaranteed, grandTotal: 2019299.26 }))).rejects.toThrow(
    'limit is too low',
  );
  // 5005 is a guaranteed order that the seller has sent, so here the buyer's consent is due with
  // the yes and not with the order.
  const accept = { id: '50051', status: 'Accepted', otp: OTP };
  await askCode('divya', DIVYA, 'Order Approved', '5005');
  await expect(as('divya', PURCHASE, accept)).rejects.toThrow('consent to the payment guarantee');
  // From now on this order takes its part of the buyer's line as well.
  await as('divya', PURCHASE, { ...accept, input: CONSENT });
  // One paisa decides: 319,299.26 is refused and 319,299.25 goes through. What is left of the line
  // is thus counted with the order that was just accepted, and may be used to its end.
  await expect(place({ ...guaranteed, grandTotal: 319299.26 })).rejects.toThrow('limit is too low');
  await place({ ...guaranteed, grandTotal: 319299.25 });
});

it('takes a yes by no other door without what it needs: the right side, a code, the consent to a loan', async () => {
  // The yes that is given beside the papers of an order. It is another call than the one of the
  // order's page, so each condition has to be checked again here.
  const agree = (account: string, orderId: number, more: object = {}) =>
    as(account, 'POST PARTNER/transactions/consent', { orderId, otp: OTP, ...more });
  const askThere = (account: string, orderId: number) => as(account, 'POST PARTNER/transactions/code', { orderId });
  // Refusals must leave the order as it was, so the state is read as well as the message.
  const stateOf = (id: string) => orders(platform.world).need(id).state;

  // Omar has placed it.
  await askThere('omar', 5002);
  await expect(agree('omar', 5002)).rejects.toThrow('has changed');
  // Meena is the one to answer, but hasn't asked for a code.
  await expect(agree('meena', 5002)).rejects.toThrow('not right');
  await askThere('divya', 5005);
  await expect(agree('divya', 5005)).rejects.toThrow('consent to the payment guarantee');
  // Several orders can be accepted with one code. This way has no field for the consent to a loan,
  // so a guaranteed order must not pass through it.
  const bulk = { action: 'Accepted', otp: Number(OTP), orders: [{ orderId: 5005, payload: { input: { id: '50051' } } }] };
  await expect(as('divya', 'POST OMS/order/bulk-approvals', bulk)).rejects.toThrow('consent to the payment guarantee');
  expect([stateOf('5002'), stateOf('5005')]).toEqual(['created', 'created']);
  // With the consent the same call and the same order go through.
  await agree('divya', 5005, { isLoanAgreed: true });
  expect(stateOf('5005')).toBe('confirmed');

  await askThere('meena', 5002);
  const all = (id: string) => ({ action: 'Accepted', otp: Number(OTP), orders: [{ orderId: 5002, payload: { input: { id } } }] });
  // Omar has placed the order himself, so for him it isn't among those that wait for a yes.
  await expect(as('omar', 'POST OMS/order/bulk-approvals', all('50021'))).rejects.toThrow('still wait');
  // With the order withdrawn, a code that was asked for in time doesn't help any more.
  platform.dev.set('order', '5002', { state: 'withdrawn' });
  await expect(agree('meena', 5002)).rejects.toThrow('has changed');
  await expect(as('meena', 'POST OMS/order/bulk-approvals', all('50022'))).rejects.toThrow('still wait');
});

it('tells a buyer last, right above the button, that they pay for what they accept, whatever it is called', async () => {
  const read = async (account: string, orderId: number) =>
    (await as(account, 'POST PARTNER/transactions/document', { orderId })).facts as [string, string][];
  const { organization_name } = organizations(platform.world).need(orders(platform.world).need('5005').seller);
  // The last fact stands closest to the button, names who is paid, and shows a sum in rupees.
  expect((await read('divya', 5005)).at(-1)).toEqual([`You pay ${organization_name}`, expect.stringMatching(/^INR\s[\d,.]+$/)]);
  // Meena sells in 5002 and pays nothing, so the line would be wrong for her.
  expect((await read('meena', 5002)).map(([label]) => label)).not.toContainEqual(expect.stringContaining('You pay'));
});

it('lets nobody accept an order that they haven’t read because it ships with another one', async () => {
  const [main, part] = ['5002', '5012'].map(id => orders(platform.world).need(id));
  // Makes 5012 an open order by the same buyer that ships with 5002.
  Object.assign(part, { state: 'created', by: 'buyer', buyer: main.buyer, parentOrderId: 5002 });
  const { facts, yes } = await as('meena', 'POST PARTNER/transactions/document', { orderId: 5002 });
  // The document shows the totals of both orders, so that the yes can't hide the second one.
  expect(facts.filter(([label]: [string]) => label === 'Total')).toEqual([
    ['Total', 'USD\u00a037,800.00'],
    ['Total', 'USD\u00a08,600.00'],
  ]);
  // USD 37,800 and USD 8,600 make USD 46,400, the sum on the button.
  expect(yes).toBe('Accept the order for USD\u00a046,400.00');
  // Where it goes, and which papers the buyer wants, are a part of what is agreed to.
  // Meena counts in rupees.
  expect(facts).toContainEqual(['Worth about', 'INR\u00a033,04,000']);
  expect(facts).toContainEqual(['To', expect.stringContaining('United Arab Emirates')]);
  expect(facts).toContainEqual(['Documents', 'Commercial invoice, Packing list']);

  await askCode('meena', 'meena@kaveriagro.test', 'Order Approved', '5002');
  // The list sends the id of the main order alone, without showing the one that ships with it.
  const bulk = { action: 'Accepted', otp: Number(OTP), orders: [{ orderId: 5002, payload: { input: { id: '50022' } } }] };
  await as('meena', 'POST OMS/order/bulk-approvals', bulk);
  // Just the order that was named is accepted. The other one stays open until somebody has read
  // it.
  expect([main.state, part.state]).toEqual(['confirmed', 'created']);
});

it('shows a payment to each side as its own, and counts a transfer that both write down once', async () => {
  const paid = { orderId: 5007, amount: 50000.3, paymentDate: new Date() };
  await as('divya', 'POST OMS/payment-made', paid);
  // The seller tells the same transfer from their side. It has to be refused, or the order would
  // count it twice.
  await expect(as('venkat', 'POST OMS/payment-received', paid)).rejects.toThrow('has recorded this amount already');
  // The buyer may also write it down where they were asked for it, with what banks have kept on the way.
  await as('suresh', 'POST OMS/payment-received', { ...paid, orderId: 5004, amount: 307950 });
  const { data: asked } = await as('meena', 'POST OMS/payment-requests/list', { skip: 0, limit: 100 });
  // The seller has written down 307,950 for a request of 308,000. The 50 in between may have been
  // kept by banks.
  const request = asked.find((one: { amount: number }) => one.amount === 308000);
  const input = { paymentId: request.id, amount: 308000, transactionDate: '2026-1-1', paymentModeName: 'Cash' };
  // The two sums differ, and are still taken for one transfer.
  await expect(as('meena', run('record-offline-payment', 'PAYWF'), { input })).rejects.toThrow('has recorded this amount already');
  const { id } = (await as('divya', 'GET OMS/order/purchase-orders/50071')).data.payments.at(-1);
  // For the seller this is money received. Asking for it as a payment that they have made finds
  // nothing.
  await expect(as('venkat', `GET OMS/payment-made/${id}`)).rejects.toThrow('does not exist');
  const payment = await as('venkat', `GET OMS/payment-received/${id}`);
  expect(payment.paidToOrgId).toBe(organizationOf(platform.world, 'Deccan Harvest Exports')._id);
});

it('lets nobody ask to close an order, and take that back, all day long: the other side would hear of it and do nothing else', async () => {
  // Asks to close the order, each time with a new code, so that the code can't be what stops it.
  const ask = async () => {
    await askCode('divya', DIVYA, 'Closure Initiation', '5006');
    await as('divya', PURCHASE, { id: '50061', status: 'Initialized', otp: OTP });
  };
  for (let i = 0; i < 3; i++) {
    await ask();
    // Takes the request back, which puts the order where it was and would allow the next one at
    // once.
    await as('divya', PURCHASE, { id: '50061', status: 'Confirmed' });
  }
  // Three requests in a day are let through, and the fourth isn't.
  await expect(ask()).rejects.toThrow('several times today');
  // After a day, the count begins anew.
  platform.dev.clock({ by: 86_400 });
  await ask();
});

it('lets a buyer write down what they have paid, however often the seller claims a rupee of it', async () => {
  const paid = { orderId: 5006, amount: 1, paymentDate: new Date() };
  const claim = () => as('venkat', 'POST OMS/payment-received', paid);
  for (let i = 0; i < 3; i++) {
    await claim();
    // While a claim of the seller waits, the buyer's own payment is held back, as both could mean
    // the same money.
    await expect(as('divya', 'POST OMS/payment-made', { ...paid, amount: 300000 })).rejects.toThrow('waits for its answer first');
    // The buyer rejects the newest payment, which is that claim, and the way is free again.
    await as('divya', 'PATCH OMS/payment-statuses', { id: payments(platform.world).all().at(-1)!._id, status: 'Rejected' });
    platform.dev.clock({ by: 60 });
  }
  // After three rejections in one day, the seller can't claim the same sum again, so the buyer
  // can't be kept from recording theirs.
  await expect(claim()).rejects.toThrow('has rejected this today');
  platform.dev.clock({ by: 86_400 });
  // On the next day ten different amounts can wait at the same time, from 1 to 10 rupees. The
  // eleventh has to wait for an answer.
  for (let amount = 1; amount <= 10; amount++) await as('venkat', 'POST OMS/payment-received', { ...paid, amount });
  await expect(as('venkat', 'POST OMS/payment-received', { ...paid, amount: 11 })).rejects.toThrow('waits for its answer first');
  // Answers all the claims on this order that are still open, after which the buyer's payment is
  // taken.
  for (const { _id } of payments(platform.world).filter(p => p.order === '5006' && p.status === 'Initiated'))
    await as('divya', 'PATCH OMS/payment-statuses', { id: _id, status: 'Rejected' });
  await as('divya', 'POST OMS/payment-made', { ...paid, amount: 300000 });
});

it('counts a transfer once that two colleagues write down, also when the other side has answered meanwhile', async () => {
  const got = { orderId: 5001, amount: 100, paymentDate: new Date() };
  // Meena and Karthik both work for the seller. By default they write down the same order, amount
  // and day.
  const record = (account: string, more = {}) => as(account, 'POST OMS/payment-received', { ...got, ...more });
  await record('meena');
  await expect(record('karthik')).rejects.toThrow('A colleague has recorded this');
  const { id } = (await as('omar', 'GET OMS/order/purchase-orders/50011')).data.payments.at(-1);
  await as('omar', 'PATCH OMS/payment-statuses', { id, status: 'Accepted' });
  // The first entry has been accepted and no longer waits. It still has to be found, or the
  // transfer would be counted twice.
  await expect(record('karthik')).rejects.toThrow('A colleague has recorded this');
  // Whoever has seen it, and still says that theirs is another one, has paid as much once more.
  platform.dev.clock({ by: 30 });
  await record('karthik');
  // Another day, or another amount as in the last call, makes it a transfer of its own, and nobody
  // needs to wait for that.
  await record('karthik', { paymentDate: platform.world.day(-9) });
  await record('karthik', { amount: 100.5 });
});

it('takes the last small coins of a debt, and nothing that a waiting payment covers already', async () => {
  // 1000.3 minus 1000 is slightly less than 0.3 in floating point. A check without rounding would
  // refuse the last 0.3 as more than is due.
  platform.dev.set('order', '5006', { grandTotal: 1000.3 });
  const pay = (amount: number) => as('divya', 'POST OMS/payment-made', { orderId: 5006, amount, paymentDate: new Date() });
  await pay(1000);
  // 1000 is waiting for its answer, so just 0.3 isn't covered yet, and 500 would go beyond it.
  await expect(pay(500)).rejects.toThrow('waits for its answer first');
  await pay(0.3);
  const { data } = await as('divya', 'GET OMS/order/purchase-orders/50061');
  // The amounts are sorted as texts, which puts 0.3 before 1000 here.
  expect(data.payments.map((payment: { amount: number }) => payment.amount).sort()).toEqual([0.3, 1000]);
});

it('changes an order once both sides have agreed to it', async () => {
  // As an order that was placed from a proposal keeps them.
  orders(platform.world).need('5001').form = { order_details: { terms_and_cond: 'All in advance' } };
  // An amendment has one part for each side. The first is the buyer's to answer and the second the
  // seller's.
  const { amendmentRequestStatusData: parts, amendmentData } = await as('omar', 'GET OMS/order/amendment-records/4001');
  // The terms before the change are read from the order's own form, so both can see what they
  // would give up.
  expect(amendmentData.previousValue).toMatchObject({ paymentTerms: 'All in advance' });
  const decide = (account: string, id: number) =>
    as(account, run('vemo-update-amendment-status'), { input: { id, amendmentStatus: 'Approved' } });
  // Meena can't answer in place of Omar, though she has a part of her own in the same change.
  await expect(decide('meena', parts[0].id)).rejects.toThrow('other side');
  await decide('omar', parts[0].id);
  // An answer is final, and the same one can't be given twice.
  await expect(decide('omar', parts[0].id)).rejects.toThrow('decided already');
  const terms = async () => (await as('meena', 'GET OMS/order/sale-orders/50012')).data;
  // After the buyer's yes the change still waits for the seller, and the old terms hold until
  // then.
  expect([(await terms()).order_data.sellerStatus, writtenTerms((await terms()).order_details)]).toEqual([
    'Amendment Pending',
    'All in advance',
  ]);
  // The trades, which open in a frame, say the same as the list of orders.
  const trades = (await as('meena', 'POST PARTNER/trades', {})).orders as Answer[];
  expect(trades.find(({ number }) => number === 'ZG-5001')).toMatchObject({ standing: ['A change is proposed'], tone: 'wait' });
  await decide('meena', parts[1].id);
  // With the second yes the new terms are in the order, and it stands as confirmed again.
  expect([(await terms()).order_data.sellerStatus, writtenTerms((await terms()).order_details)]).toEqual([
    'Order Confirmed',
    '50% in advance, 50% against documents',
  ]);
});

it('changes where the goods go, and no day of payment that has passed while the other side thought about it', async () => {
  const { world } = platform;
  const { buyer, seller, paymentDueDate } = orders(world).need('5009');
  // Adds a change to order 5009 that neither side has answered. The buyer's part has the change's
  // number with a 1 behind it, the seller's a 2: 41011 and 41012.
  const change = (_id: string, proposedValue: object) =>
    amendments(world).add({
      _id,
      order: '5009',
      proposedValue: { ...proposedValue },
      answers: { [buyer]: 'Pending', [seller]: 'Pending' },
    });
  const answer = (account: string, id: number, amendmentStatus = 'Approved') =>
    as(account, run('vemo-update-amendment-status'), { input: { id, amendmentStatus } });
  // The new due day is tomorrow, and two days go by between the two answers.
  change('4101', { paymentDueDate: world.day(1) });
  await answer('divya', 41011);
  platform.dev.clock({ by: 2 * 86_400 });
  // A yes now would make the order overdue at once, so it is refused. Saying no is still possible,
  // and ends the change.
  await expect(answer('suresh', 41012)).rejects.toThrow('is over');
  await answer('suresh', 41012, 'Rejected');
  // The empty due day stands for one that isn't changed. It must not remove the day that the order
  // has.
  change('4102', { placeOfDischarge: 'Hamburg', departureDate: world.day(9), paymentDueDate: '' });
  await answer('divya', 41021);
  await answer('suresh', 41022);
  const { data } = await as('divya', 'GET OMS/order/purchase-orders/50091');
  // Just the port was named. It is found in the list by its name, and its country is filled in
  // along with it.
  expect(data.shipping_details).toMatchObject({
    port_of_arrival: [{ name: 'Hamburg' }],
    destination_of_arrival: [{ country_name: 'Germany' }],
    expected_ship_date: world.day(9),
  });
  // Due day and amount are as they were, after one change that was refused and one that left them
  // out.
  expect(data.order_data).toMatchObject({ paymentDueDate, paymentDueAmount: 1_480_000 });
});

it('moves the days on which its parts are asked for along with its own', async () => {
  const { world } = platform;
  const { buyer, seller, paymentDueDate } = orders(world).need('5004');
  // The due days of the requested parts, in milliseconds, so that the shift can be checked by
  // adding to them.
  const days = () => payments(world).filter(p => p.order === '5004' && p.status === 'Requested').map(p => Date.parse(p.dueDate!)); // prettier-ignore
  const before = days();
  // A week after the present due day of the whole order.
  const later = new Date(Date.parse(paymentDueDate!) + 7 * 864e5).toISOString();
  // The seller has agreed already, so the buyer's answer completes the change.
  amendments(world).add({
    ...{ _id: '4103', order: '5004', proposedValue: { paymentDueDate: later } },
    answers: { [buyer]: 'Pending', [seller]: 'Approved' },
  });
  await as('meena', run('vemo-update-amendment-status'), { input: { id: 41031, amendmentStatus: 'Approved' } });
  // There are two parts, and each has moved by the same seven days as the order.
  expect([before.length, days()]).toEqual([2, before.map(day => day + 7 * 864e5)]);
});

it('names the country in which a port lies, whatever stands beside it', async () => {
  // A port in Germany is sent with Austria as the country beside it. The two contradict each
  // other, and the port decides.
  const port_of_arrival = [{ ...ports(platform.world).named('name', 'Hamburg') }];
  const id = await place({ shipping_details: { port_of_arrival, destination_of_arrival: [{ country_name: 'Austria' }] } });
  const { shipping_details: way } = (await as('divya', `GET OMS/order/purchase-orders/${id}`)).data;
  expect(way.destination_of_arrival).toMatchObject([{ country_name: 'Germany' }]);
});

it('stays open to one side, whatever country the other one says it is in', async () => {
  const { organization, profile } = platform.dev.account('karthik');
  // Changes the country of Karthik's business to whatever is given, also to something that is no
  // country.
  const say = (organization_country: unknown) =>
    as('karthik', `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_country } });
  await expect(say('nowhere')).rejects.toThrow('Choose the country');
  // Having no country is allowed, so the other side's page has to do without one.
  await say(null);
  expect((await as('omar', 'GET OMS/order/purchase-orders/50011')).data.orderId).toBe(5001);
});

it('shows an order to nobody but its two sides', async () => {
  // Omar's business has no part in 5006. He is told that it doesn't exist, which doesn't even
  // confirm the number.
  await expect(as('omar', 'GET OMS/order/purchase-orders/50061')).rejects.toThrow('does not exist');
  // Meena's business does sell in 5001, but she asks for it as its buyer. The digit at the end
  // doesn't open the other side's view.
  await expect(as('meena', 'GET OMS/order/purchase-orders/50011')).rejects.toThrow('does not exist');
});

it.each([
  ['omar', 'Still to pay'],
  ['meena', 'Still to get'],
])('says on the invoice that %s opens how much of it is paid', async (account, left) => {
  const { facts } = await as(account, 'POST PARTNER/transactions/document', { orderId: 5001 });
  const sums = ['Total', 'Paid', left].map(label => facts.find(([name]: [string]) => name === label)?.[1]);
  // Half of 82,560 is paid, so 41,280 stands under both labels. The buyer reads it as still to pay
  // and the seller as still to get.
  expect(sums).toEqual(['USD\u00a082,560.00', 'USD\u00a041,280.00', 'USD\u00a041,280.00']);
});

it('says in lists that an order is paid as soon as a colleague has sent all that is due', async () => {
  // Reads the word for the payment of 5009 in an account's list. By default this is Arun, a
  // colleague of Divya, who sends the money.
  const listed = async (account = 'arun') =>
    (await as(account, 'GET OMS/order/get-order-list?order_status=&skip=0&limit=-1')).data.find(({ id }: Answer) => id === 5009)
      ?.paymentStatusName;
  const send = (amount: number) =>
    as('divya', 'POST OMS/payment-made', { orderId: 5009, amount, paymentModeName: 'Bank transfer', paymentDate: platform.world.day(0) });
  const before = await listed();
  // 480,000 and 1,000,000 come to the 1,480,000 that is due, so the order is first paid in part
  // and then in full.
  await send(480_000);
  const part = await listed();
  await send(1_000_000);
  expect([before, part, await listed()]).toEqual(['Unpaid', 'Partially Paid', 'Payment sent']);
  // Its seller has yet to find it on their account.
  expect(await listed('suresh')).toBe('Unpaid');
});

it('asks on the invoice for nothing that a colleague has sent and the seller has yet to confirm', async () => {
  const { facts } = await as('arun', 'POST PARTNER/transactions/document', { orderId: 5007 });
  const sums = ['Paid', 'Not confirmed yet', 'Still to pay'].map(label => facts.find(([name]: [string]) => name === label)?.[1]);
  // The buyer isn't asked for the 1,00,000 that waits for an answer, and it isn't shown as paid
  // either, but on a line of its own.
  expect(sums).toEqual(['INR\u00a03,00,000.00', 'INR\u00a01,00,000.00', 'INR\u00a03,20,000.00']);
  // Whoever is to confirm it doesn't have it yet.
  const { facts: sold } = await as('venkat', 'POST PARTNER/transactions/document', { orderId: 5007 });
  // For the seller the same 1,00,000 is still to come: 3,20,000 + 1,00,000 = 4,20,000.
  expect(sold).toContainEqual(['Still to get', 'INR\u00a04,20,000.00']);
});

it.each([
  [9, 'If you have not paid this by the due date, the lender pays it'],
  [-9, 'The due date is over, so the lender pays this at once'],
])('says before the yes to a debit note who pays it when the order is due in %i days', async (days, text) => {
  // Just the day is kept, nine days before or after the present one of the test world.
  const paymentDueDate = new Date(platform.world.now() + days * 864e5).toISOString().slice(0, 10);
  platform.dev.set('order', '5009', { debit: { reason: 'Packing', amount: 10 }, paymentDueDate });
  // A 4 behind the order's number stands for its debit note, so this is the one of 5009.
  const { facts } = await as('divya', 'POST PARTNER/transactions/document', { orderId: 50094 });
  // The buyer agrees to a higher debt that a lender stands in for, and has to know when that
  // lender would pay: after the due day, or at once if it is over.
  expect(facts).toContainEqual(['Payment guarantee', expect.stringContaining(text)]);
});

it.each([
  ['divya', 'Debit Note'],
  ['venkat', 'Credit Note'],
])('tells %s that a %s takes something off the price, and asks for nothing', async (account, title) => {
  // The same note is read from both sides under its own title. It lowers the price, so neither may
  // read it as a request for money.
  const { facts } = await as(account, 'POST PARTNER/transactions/document', { orderId: 5016, title });
  expect(facts).toContainEqual(['Taken off the price', 'INR\u00a012,400.00']);
});

it('adds what a debit note asks for to the order, once its buyer has accepted it', async () => {
  const read = async () => (await as('meena', 'GET OMS/order/sale-orders/50012')).data;
  const before = await read();
  const note = { orderId: 50014 };
  // The button names the 960 of the note and not the total of the order.
  expect((await as('omar', 'POST PARTNER/transactions/document', note)).yes).toBe('Accept USD\u00a0960.00');
  // The order's own documents ask for nothing.
  await expect(as('omar', 'POST PARTNER/transactions/consent', { orderId: 50011 })).rejects.toThrow('has changed');
  await as('omar', 'POST PARTNER/transactions/consent', note);
  // The note is used up by the yes. A second one would add the 960 again.
  await expect(as('omar', 'POST PARTNER/transactions/consent', note)).rejects.toThrow('has changed');
  const { order_data, itemDocuments } = await read();
  // Total and open amount grow by the same 960, since nothing of the note has been paid.
  expect(order_data.grandTotal - before.order_data.grandTotal).toBe(960);
  expect(order_data.paymentDueAmount - before.order_data.paymentDueAmount).toBe(960);
  // The note becomes a line of its own, so the lines still add up to the total: 82,560 and 960.
  expect(itemDocuments.map((line: { amount: number }) => line.amount)).toEqual([82560, 960]);
});

it('takes no yes for another debit note or change than the one that was read', async () => {
  const { world } = platform;
  // Keeps the mark of what was read, to be sent with the yes. It changes with what the yes would
  // be for.
  const read = async (orderId: number) => ({ orderId, asked: (await as('omar', 'POST PARTNER/transactions/document', { orderId })).asked });
  // Both are read before anything changes, as in a window that has been left open.
  const [note, change] = [await read(50014), await read(5001)];
  const agree = (body: object) => as('omar', 'POST PARTNER/transactions/consent', body);
  const order = orders(world).need('5001');
  // The note is replaced by one that is ten times as high. A yes for 960 must not count for 9,600.
  order.debit = { reason: 'Storage', amount: 9600 };
  await expect(agree(note)).rejects.toThrow('has changed');
  // The seller's no ends the first change. The open answers are then copied into a new one, which
  // asks the same buyer for something else.
  const { answers: said, ...first } = amendments(world).need('4001');
  said[order.seller] = 'Rejected';
  const later = { paymentDueDate: world.day(1) };
  amendments(world).add({ ...first, _id: '4103', proposedValue: later, answers: { ...said, [order.seller]: 'Pending' } });
  await expect(agree(change)).rejects.toThrow('has changed');
  await agree(await read(5001));
  await agree(await read(50014));
  // After reading both again, the yes counts: 82,560 and 9,600 make 92,160, and the new change has
  // the buyer's approval.
  expect([order.grandTotal, amendments(world).need('4103').answers[order.buyer]]).toEqual([92_160, 'Approved']);
});

it('tells both sides that a debit note has ended with its order, and owes nobody anything for it', async () => {
  const { world } = platform;
  const read = async () => (await as('omar', 'GET OMS/order/purchase-orders/50011')).data;
  expect((await read()).debitNote).toEqual({ reason: 'Fuel surcharge of the carrier', amount: 960 });
  // The buyer has asked to close the order while a debit note is still open, so the seller's yes
  // to that ends both.
  platform.dev.set('order', '5001', { state: 'closing', closureBy: 'buyer' });
  await askCode('meena', 'meena@kaveriagro.test', 'Order Closure', '5001');
  await as('meena', SALE, { id: '50012', status: 'Closed', otp: OTP });
  const { debitNote, steps, order_data } = await read();
  // The note is gone and the total is that of the goods alone, as nobody has accepted the 960.
  expect([debitNote, order_data.grandTotal]).toEqual([undefined, 82560]);
  // The end of the note is a step of its own, written before the closure, so the history explains
  // why it was never paid.
  expect(steps.map(({ action }: { action: string }) => action).slice(-2)).toEqual(['undebited', 'closed']);
  for (const account of ['omar', 'meena']) {
    // Each side gets exactly one notice of it, with the amount and the order.
    const told = notices(world).filter(n => n.user === platform.dev.account(account).user._id && n.title === 'Debit note');
    expect(told.map(({ description }) => description)).toEqual([expect.stringMatching(/debit note of USD.960\.00 has ended with ZG-5001/)]);
  }
  // Nor can its terms change any more.
  const { amendmentRequestStatusData: parts } = await as('omar', 'GET OMS/order/amendment-records/4001');
  const input = { id: parts[0].id, amendmentStatus: 'Approved' };
  // The change that was still open has ended with the order, too, and can't be approved
  // afterwards.
  await expect(as('omar', run('vemo-update-amendment-status'), { input })).rejects.toThrow('decided already');
});
