/*
 * Creates orders, moves them from state to state and answers what the app asks about them. Both
 * ways to create one run the goods through totalOfOrder before anything is stored, then mark the
 * proposal behind the order as ordered and tell the other side. After that changeOrder moves the
 * order on by the table CHANGES, which says who may take which step from which state. Handlers
 * change the shared rows of the world in place, so a check has to come before the first
 * assignment. orderAnswer and orderList are the reading side of the same rows.
 */
import { isSameAmount, sumsOf, sumText } from '@app/core/money';
import { totalOf } from '@app/core/units';
import type { Port } from '@app/records/lists';
import type { OmsOrderBody, OmsStatusUpdateRequest, OrderFromAnswerBody, OrderLine, OrderShipping, OrderStep } from '@app/records/orders';
import { Answer, type Area, type Call, one, page, run } from '../area';
import { businessOf } from '../callers';
import { codeFor, takeCode } from '../codes';
import { checkDueDay, checkGuarantee, offerLoan } from '../guarantee';
import { openOf } from '../ledger';
import { orderPdf } from '../order-pdf';
import {
  answerChange,
  changed,
  checkAcceptance,
  documentId,
  happened,
  isLogistics,
  isToReceive,
  linesOf,
  ORDER_STATUSES,
  orderPage,
  otherSide,
  ownOrder,
  PAYMENT_STATUSES,
  type Side,
  sideOf,
  statusOf,
  tellOther,
  viewAmendment,
  viewOrder,
  viewOrderRow,
  viewPayments,
} from '../orders';
import { amendments, openAmendment } from '../seeds/amendments';
import { answers } from '../seeds/answers';
import { addressHere } from '../seeds/files';
import { notify, settleNotices } from '../seeds/notices';
import { isAgreed, isOff, numberOf, type OrderRow, orders, type OrderState } from '../seeds/orders';
import { ports, type StoredPort } from '../seeds/ports';
import { hasReviewed } from '../seeds/reviews';
import { units } from '../seeds/units';
import { choices } from '../seeds/master-lists';
import { countries } from '../seeds/countries';
import { currencies } from '../seeds/currencies';
import { organizations } from '../seeds/organizations';
import { isPast } from '../seeds/lender';
import { paymentStatusOf } from '../seeds/payments';
import { amountSent, dateOr, dayText, priceSent } from '../sent';
import { Refusal, refuse, type Row, table, type World } from '../world';
import { answerPage, isAnswerWanted } from './answers';
import { freightFor } from './trade-services';

interface DocumentRow extends Row {
  order: string;
  /** The business that has added it. */
  by: string;
  /**
   * Kept as it was sent. hasLeft compares it letter by letter with "Bill of lading", so another
   * spelling doesn't count as having left.
   */
  documentType: string;
  mediaUrl: string;
  mediaId: string;
  visibility: 'Public';
  status: string;
}
export const documents = table<DocumentRow>('order-document', 96, () => []);
/** Its carrier writes the bill of lading once the goods are on board. */
export const hasLeft = (world: World, order: OrderRow): boolean =>
  !!documents(world).find(d => d.order === order._id && d.documentType === 'Bill of lading');

/**
 * The world's clock as ISO text in UTC. Such texts have the same width, so that comparing them as
 * strings, as orderList does, also puts them in order of time.
 */
const now = (world: World): string => new Date(world.now()).toISOString();

/**
 * One permitted step of an order. changeOrder refuses whatever doesn't start from the state in
 * "from", so a step can't be taken twice, nor from a page that was opened before the other side
 * acted.
 */
interface Change {
  from: OrderState;
  to: OrderState;
  /** Who may: the side that made the order or asked to close it, the other one, or both. */
  who: 'own' | 'other' | 'both';
  /** What the code was asked for that confirms it. */
  code?: string;
  step: OrderStep['action'];
  /**
   * Words that follow the name of the acting business and come before the order in the message to
   * the other side.
   */
  done: string;
}
/**
 * The keys are what the app sends as the new status, not the states that are stored. "Confirmed"
 * is the one to watch: it doesn't accept a new order but turns down a closure, and takes the order
 * from closing back to confirmed. A new order becomes confirmed by "Accepted".
 */
const CHANGES: Record<string, Change> = {
  Accepted: { from: 'created', to: 'confirmed', who: 'other', code: 'Order Approved', step: 'accepted', done: 'has accepted' },
  Rejected: { from: 'created', to: 'rejected', who: 'other', step: 'rejected', done: 'has rejected' },
  Withdrawn: { from: 'created', to: 'withdrawn', who: 'own', step: 'withdrawn', done: 'has withdrawn' },
  Initialized: { from: 'confirmed', to: 'closing', who: 'both', code: 'Closure Initiation', step: 'closing', done: 'asks to close' },
  Closed: { from: 'closing', to: 'closed', who: 'other', code: 'Order Closure', step: 'closed', done: 'has closed' },
  Confirmed: { from: 'closing', to: 'confirmed', who: 'both', step: 'kept', done: 'does not yet want to close' },
};

/**
 * Takes one step of CHANGES for the side that the address of the call stands for. Every check
 * comes first, then the order changes, then the other side hears of it. The answer has a shape of
 * its own for a closed order; otherwise it holds the purchase order for a buyer and the sale order
 * for a seller.
 */
function changeOrder(call: Call, side: Side) {
  const { world, caller } = call;
  const update = call.body as OmsStatusUpdateRequest;
  const order = ownOrder(call, update.id);
  const change = CHANGES[update.status] ?? changed();
  // Whose step it is depends on the state. While an order is closing, its "own" side is the one
  // that asked for that, otherwise the one that made the order. If the buyer made it and the
  // seller asks to close, the buyer is the "other" side and may send "Closed", though the order is
  // its own.
  const isOwn = (order.state === 'closing' ? order.closureBy : order.by) === side;
  if (order[side] !== businessOf(caller) || order.state !== change.from) changed();
  // For "Accepted" the second comparison is false, so the maker of the order, with isOwn true, is
  // turned away and the other side passes. For "Withdrawn" it is the reverse.
  if (change.who !== 'both' && isOwn !== (change.who === 'own')) changed();
  // What somebody still wants to have changed is decided first.
  if (change.step === 'closing' && openAmendment(world, order)) changed();
  if (change.step === 'accepted') checkAcceptance(world, [order], order[side], update.input);
  // The code is looked at after all other checks, so a step that isn't possible anyway never gets
  // this far. It belongs to this kind of step and this order, and a code for accepting doesn't
  // close anything. Steps without a code in CHANGES skip this.
  if (change.code) takeCode(world, codeFor(change.code, order._id), caller.user.user_email.email, update.otp);

  order.state = change.to;
  // Set only while the order is closing and cleared by every other step. After a closure was
  // turned down either side can ask again, and line by line the checks above look at the maker of
  // the order once more.
  order.closureBy = change.to === 'closing' ? side : undefined;
  // The debit note ends before the closing is noted, so that the history of the order names them
  // in this sequence.
  if (change.step === 'closed') endDebit(world, order, side);
  const createdAt = happened(world, order, side, change.step);
  if (['accepted', 'closed'].includes(change.step)) offerLoan(world, order);
  tellOther(call, order, side, { title: `Order ${numberOf(order)}`, done: change.done });

  const name = (who: Side) => organizations(world).need(order[who]).organization_name;
  const { grandTotal, currencyCode } = order;
  const facts = { createdAt, grandTotal, currencyCode };
  const [purchaseOrderId, saleOrderId] = [documentId(order, 'buyer'), documentId(order, 'seller')];
  // A closed order answers alike for both sides, with both businesses and both document numbers.
  // The other steps name only the partner of the side that acted.
  if (change.step === 'closed') {
    const party = (who: Side) => ({ organization_id: { organization_name: name(who) } });
    const { docNumber, tradeType, customerOrganizationId, vendorOrganizationId } = viewOrderRow(world, order, order[side]);
    const parties = { customerOrganizationId, vendorOrganizationId, customer_data: party('buyer'), vendor_data: party('seller') };
    return { order: { docNumber, tradeType, ...parties, ...facts, purchaseOrderId, saleOrderId } };
  }
  const shown = { order: { docNumber: numberOf(order) }, ...facts };
  return side === 'buyer'
    ? { purchaseOrderId, purchaseOrder: { ...shown, vendor_data: name('seller') } }
    : { saleOrderId, saleOrder: { ...shown, customer_data: name('buyer') } };
}

/** What the seller wanted to add and the buyer hasn't agreed to is off with the order, and both sides hear so. */
function endDebit(world: World, order: OrderRow, doer: Side): void {
  if (!order.debit) return;
  // The text has to be made before the next line drops the debit note that it reads the amount
  // from.
  const amount = sumText({ amount: order.debit.amount, currency: order.currencyCode });
  order.debit = undefined;
  happened(world, order, doer, 'undebited');
  for (const side of ['buyer', 'seller'] as const) {
    const text = `The debit note of ${amount} has ended with ${numberOf(order)}. Nobody owes it.`;
    notify(world, order[side], 'Debit note', text, orderPage(order, side));
  }
}

/** What the other side has yet to do, in words that the order's number ends. Nobody is reminded of what is up to the sender. */
function askedOfOther(world: World, { _id, state, by, closureBy }: OrderRow, side: Side): string | undefined {
  // No result means that there is nothing to remind the other side of, and the reminder route then
  // refuses. A buyer can thus remind of its own new order or its own wish to close, but not of a
  // payment: that is left to the seller, and only while something is open.
  if (state === 'created' && by === side) return 'waits for your answer to';
  if (state === 'closing' && closureBy === side) return 'reminds you of';
  return state === 'confirmed' && side === 'seller' && openOf(world, _id) > 0 ? 'waits for your payment of' : undefined;
}

/** A port lies in one country, whatever the form has named beside it. */
function withCountries(world: World, way: OrderShipping = {}): OrderShipping {
  // Looks at the first port alone. A missing list, an empty one or a port that isn't stored gives
  // undefined, and the country that the form has named stays.
  const countryOf = ([port]: Port[] = []) => {
    const stored = ports(world).get(port?._id);
    return stored && [countries(world).need(stored.country)];
  };
  // The field names mislead: destination_of_country belongs to port_of_destination, where the way
  // begins, and destination_of_arrival to port_of_arrival, where it ends.
  const { destination_of_country: from, destination_of_arrival: to } = way;
  return {
    ...way,
    destination_of_country: countryOf(way.port_of_destination) ?? from,
    destination_of_arrival: countryOf(way.port_of_arrival) ?? to,
  };
}

/** What an order comes to. Quantity and price of its goods say so, and whatever sum was sent has to say the same. */
function totalOfOrder(
  world: World,
  lines: readonly Pick<OrderLine, 'quantity' | 'rate' | 'amount'>[],
  sent: unknown,
  currency: string,
): number {
  // Both callers read the first line of the goods after this check to fill in the order's own
  // goods, quantity and unit. Without it an empty list would fail there.
  if (!lines.length) refuse('Add what the order is about');
  if (!currencies(world).find(c => c.currency_code === currency)) refuse('Please choose a currency');
  const total = amountSent(sent, currency);
  // Written as "not at least 0" so that an amount which isn't a number is refused along with
  // negative ones: every comparison with NaN is false. orderFromAnswer relies on that, as its
  // Number() makes NaN of a missing amount.
  for (const { quantity, rate, amount } of lines)
    if (!(amount >= 0) || !isSameAmount(totalOf({ quantity, price: priceSent(rate), currency }), amount, currency))
      refuse('The total does not match the goods');
  // All lines are given the same currency, so their sums come down to a single entry. Lines of 25
  // and 20 need a sent total of 45; with 44 the order is refused.
  if (sumsOf(lines.map(({ amount }) => ({ amount, currency })))[0]?.amount !== total) refuse('The total does not match the goods');
  return total;
}

/**
 * Places an order that either side has written, with or without a proposal behind it. The one who
 * writes it may be buyer or seller, and the partner comes from the form or else from the proposal.
 */
function createOrder(call: Call) {
  const { world, caller, body } = call;
  const form = body.input as OmsOrderBody & { otp: string };
  const own = businessOf(caller);
  const answer = answers(world).get(form.proposal_id);
  if (answer && ![answer.organization, answer.to].includes(own)) return refuse('This proposal is between two other businesses');
  if (answer && !['Open', 'Accepted'].includes(answer.status)) return refuse('This proposal is no longer open');
  // A business named in the form goes first. Otherwise it is the other side of the proposal: if A
  // wrote it to B, A gets B and B gets A. With neither there is no partner, and the next line
  // refuses.
  const partner = organizations(world).get(form.organization_id ?? (answer?.organization === own ? answer.to : answer?.organization));
  if (!partner || partner._id === own) return refuse('Choose the business that you trade with');
  const lines = form.itemDocuments ?? [];
  const grandTotal = totalOfOrder(world, lines, form.grandTotal, form.currencyCode);
  const by = form.tradeType === 'Buy' ? 'buyer' : 'seller';
  const [buyer, seller] = by === 'buyer' ? [own, partner._id] : [partner._id, own];
  const paymentDueDate = form.paymentDueDate ? dayText(form.paymentDueDate) : undefined;
  // Consent is asked only of a buyer who writes the order. The due day and the guarantee are
  // checked whoever writes it, and the guarantee always for the buyer.
  if (form.requestPaymentGuarentee) {
    if (by === 'buyer' && form.input?.approval_status !== 'Approved') refuse('Please give consent to the payment guarantee first');
    checkDueDay(world, { paymentDueDate });
    checkGuarantee(world, buyer, [{ grandTotal, currencyCode: form.currencyCode }]);
  }
  // The last thing that can refuse. Nothing has been stored up to here, so a wrong code leaves
  // neither an order nor a changed proposal behind.
  takeCode(world, codeFor('Order Initiation', ''), caller.user.user_email.email, form.otp);

  const createdAt = now(world);
  const [first] = lines;
  const order = orders(world).add({
    _id: String(world.nextNumber('order', 5101)),
    buyer,
    seller,
    by,
    state: 'created',
    goods: first.itemName,
    quantity: first.quantity,
    unit: first.unitCode,
    currencyCode: form.currencyCode,
    grandTotal,
    orderCategory: 'Trade Agreement',
    requestPaymentGuarentee: !!form.requestPaymentGuarentee,
    lines,
    form: { order_details: form.order_details, shipping_details: withCountries(world, form.shipping_details) },
    answer: answer && { _id: answer._id, status: answer.status },
    service: form.service?.[0]?.dynamic_form_fields_id,
    steps: [{ action: 'created', organizationId: own, at: createdAt }],
    paymentDueDate,
    acknowledged: false,
    createdAt,
  });
  // Has to follow the adding of the order, which keeps the proposal's status from before, "Open"
  // or "Accepted". The other way round it would remember "Ordered". This status also stops a
  // second order from the same proposal.
  if (answer) answer.status = 'Ordered';
  tellOther(call, order, by, { title: 'New order', done: 'has sent you the order' });
  return { data: { vemo_order: { purchaseOrderId: documentId(order, 'buyer'), saleOrderId: documentId(order, 'seller') } } };
}

/** An order that takes over what a proposal or a quotation says. The buyer places it, once. */
function orderFromAnswer(call: Call) {
  const { world, caller } = call;
  const form = call.body as OrderFromAnswerBody;
  const buyer = businessOf(caller);
  const answer = answers(world).need(form.quotation?.quotation_id);
  // Whoever has written it sells, and the other side buys.
  if (answer.kind === 'enquiry' || answer.to !== buyer || answer.organization !== form.ref_org_id)
    refuse('You cannot order from this proposal');
  // Stricter than createOrder, which takes an open proposal too. Once an order was placed the
  // status is "Ordered", so a repeated call ends here.
  if (answer.status !== 'Accepted') refuse('This proposal is no longer open');
  // The items arrive with field names of their own and with numbers that may be text. They are
  // brought into the shape of order lines first, so that totalOfOrder can check them like those of
  // any other order.
  const lines = (form.items as Record<string, string | number>[]).map(item => {
    const unit = units(world).get(item['unit']);
    const [quantity, rate, amount] = [item['quantity'], item['rate'], item['amount']].map(Number);
    const [itemSourceId, itemName, itemDescription] = ['item_id', 'item_name', 'item_description'].map(key => String(item[key] ?? ''));
    const named = { itemSourceId, itemSourceType: 'Product', itemName, itemDescription };
    return { ...named, quantity, rate, amount, amountWithTax: 0, unitCode: unit?.unit_code ?? '', unitName: unit?.unit_description };
  });
  const currencyCode = form.currency_code ?? currencies(world).get(answer.currency)?.currency_code ?? '';
  const grandTotal = totalOfOrder(world, lines, form.grand_total, currencyCode);
  // The home country of a business, used where no port was named: the seller's for the start of
  // the way, the buyer's for its end.
  const countryOf = (id: string) => countries(world).need(organizations(world).need(id).organization_country);
  const at = (id: string | undefined): StoredPort | undefined => ports(world).get(id);
  const [from, to] = [at(form.service_port), at(form.destination_port)];
  const { delivery_date: arrival } = answer;
  const createdAt = now(world);
  const [first] = lines;
  const order = orders(world).add({
    _id: String(world.nextNumber('order', 5101)),
    buyer,
    seller: answer.organization,
    by: 'buyer',
    state: 'created',
    goods: first.itemName,
    quantity: first.quantity,
    unit: first.unitCode,
    currencyCode,
    grandTotal,
    orderCategory: 'Trade Agreement',
    requestPaymentGuarentee: false,
    lines,
    form: {
      order_details: {
        terms_and_cond: form.terms_and_cond,
        quality_description: lines.map(line => line.itemDescription).join('\n'),
      },
      shipping_details: {
        expected_ship_date: dateOr(form.sales_expected_ship_date),
        // A day that has passed since is no longer promised: its form doesn't name it to the buyer either.
        expected_date_of_arrival: arrival && !isPast(world, arrival) ? arrival : undefined,
        mode_of_shipment: choices(world).get(answer.mode_of_shipment),
        // A port that nobody has named is agreed by nobody: then only the countries are known.
        port_of_destination: from ? [from] : [],
        destination_of_country: [from ? countries(world).need(from.country) : countryOf(answer.organization)],
        port_of_arrival: to ? [to] : [],
        destination_of_arrival: [to ? countries(world).need(to.country) : countryOf(buyer)],
        incoterms: choices(world).get(form.inco_term || answer.incoterm),
      },
    },
    answer: { _id: answer._id, status: answer.status },
    service: form.service?.[0]?.dynamic_form_fields_id,
    steps: [{ action: 'created', organizationId: buyer, at: createdAt }],
    paymentDueDate: form.paymentDueDate ? dayText(form.paymentDueDate) : undefined,
    acknowledged: false,
    createdAt,
  });
  answer.status = 'Ordered';
  tellOther(call, order, 'buyer', { title: 'New order', done: 'has sent you the order' });
  return {
    order: {
      _id: String(documentId(order, 'buyer')),
      sales_document_number: numberOf(order),
      ref_org_id: { organization_name: organizations(world).need(order.seller).organization_name },
      created_at: createdAt,
      grand_total: order.grandTotal,
      currency_code: order.currencyCode,
    },
  };
}

/**
 * The ids of the filter statuses are their places in the list, counted from 1, so that another
 * sequence of the list gives a status another id.
 */
const area: Area = {
  'GET OMS/order/filter-statuses': ({ query }) =>
    (one(query['type']) === 'payment' ? PAYMENT_STATUSES : ORDER_STATUSES).map((stateName, i) => ({ _id: String(i + 1), stateName })),
  'GET OMS/order/purchase-orders/:id': call => orderAnswer(call, 'buyer'),
  'GET OMS/order/sale-orders/:id': call => orderAnswer(call, 'seller'),
  [run('vemo-create-order')]: createOrder,
  'POST OMS/order': orderFromAnswer,
  [run('vemo-update-purchase-document-status')]: call => changeOrder(call, 'buyer'),
  [run('vemo-update-sales-document-status')]: call => changeOrder(call, 'seller'),

  'GET OMS/order/pdf-files/:id': call => {
    const order = ownOrder(call, call.params['id']);
    return new Answer(orderPdf(call.world, order, linesOf(call.world, order)), { 'content-type': 'application/pdf' });
  },
  'POST OMS/order/reminders': call => {
    const order = ownOrder(call, call.body.orderId);
    const side = sideOf(order, businessOf(call.caller));
    // The words are worked out before tellOther is called. If there is nothing to remind of,
    // changed() stops the call there and no message goes out.
    tellOther(call, order, side, { title: 'Reminder', done: askedOfOther(call.world, order, side) ?? changed() });
    return { message: 'Reminder sent' };
  },
  [run('vemo-raise-dispute')]: call => {
    const { world, caller, body } = call;
    const order = ownOrder(call, body.input.orderId);
    const side = sideOf(order, businessOf(caller));
    // Milliseconds since the due date, negative before it. Without a due date this is NaN, for
    // which both comparisons below are false, so a seller is refused then.
    const since = world.now() - Date.parse(order.paymentDueDate ?? '');
    if (!isAgreed(order)) changed();
    if (order.dispute) refuse('A dispute is open already');
    // 3 * 864e5 is three days in milliseconds, 259,200,000. One day after the due date passes, the
    // due moment itself and the fourth day don't. A buyer has no such limit.
    if (side === 'seller' && !(since > 0 && since <= 3 * 864e5)) refuse('A dispute can be raised within 3 days after the due date');
    order.dispute = { by: order[side], at: now(world) };
    tellOther(call, order, side, { title: 'Dispute', done: 'has raised a dispute about' });
    return {};
  },

  'GET OMS/order/documents/:id': call => {
    const order = ownOrder(call, call.params['id']);
    return documents(call.world).filter(d => d.order === order._id);
  },
  'POST OMS/order/documents/:id': call => {
    const { documentType, mediaUrl, mediaId, status } = call.body;
    const order = ownOrder(call, call.params['id']);
    if (!documentType || !mediaUrl) refuse('Choose what kind of document it is');
    documents(call.world).add({
      order: order._id,
      by: businessOf(call.caller),
      documentType,
      mediaUrl: addressHere(call, mediaUrl),
      mediaId,
      status,
      visibility: 'Public',
    });
    const side = sideOf(order, businessOf(call.caller));
    tellOther(call, order, side, { title: 'New document', done: 'has added a document to', part: '?tab=documents' });
    return {};
  },

  'GET OMS/order/amendment-records/:id': call => {
    const amendment = amendments(call.world).need(call.params['id']);
    ownOrder(call, amendment.order);
    return viewAmendment(call.world, amendment);
  },
  [run('vemo-update-amendment-status')]: call => {
    const { world, caller, body } = call;
    const { id, amendmentStatus } = body.input;
    // The id names one side's part of an amendment: the amendment's own id with one more character
    // at its end. Cutting that off finds the amendment, and the whole id then finds the part.
    const amendment = amendments(world).get(String(id).slice(0, -1));
    if (!amendment) return changed();
    const order = ownOrder(call, amendment.order);
    const own = businessOf(caller);
    const part = viewAmendment(world, amendment).amendmentRequestStatusData.find(p => p.id === id);
    if (part?.organizationId !== own) refuse('Only the other side can decide this');
    // The part must still be pending and its amendment the one that is open for the order, so an
    // older one can't be answered later.
    if (part?.status !== 'Pending' || openAmendment(world, order) !== amendment) refuse('This change was decided already');
    if (!['Approved', 'Rejected'].includes(amendmentStatus)) refuse('Please choose what to do');
    answerChange(call, order, amendment, amendmentStatus);
    return { data: { id, amendmentStatus } };
  },

  'GET OMS/order/payments/:id': call => ({ data: viewPayments(call.world, ownOrder(call, call.params['id'])) }),
};
export default area;

/**
 * One order as the buyer or the seller reads it. The address fixes the side, and a caller who is
 * on the other one is told that the order doesn't exist. Reading it also settles the caller's
 * notices that lead to this page.
 */
function orderAnswer(call: Call, side: Side) {
  const order = ownOrder(call, call.params['id']);
  if (order[side] !== businessOf(call.caller)) throw new Refusal(404, 'This order does not exist');
  settleNotices(call.world, [call.caller.userId], orderPage(order, side));
  const freight = freightFor(call.world, order, side);
  const orderAgain = side === 'buyer' ? pageToOrderAgain(call.world, order) : undefined;
  const deliveryNote = side === 'buyer' && isToReceive(order) ? Number(order._id) : undefined;
  const isReviewed = hasReviewed(call.world, order[side], order[otherSide(side)]);
  const facts = { freight, orderAgain, deliveryNote, isReviewed, hasLeft: hasLeft(call.world, order) };
  return { data: { ...viewOrder(call, order, side), ...facts }, dispute: order.dispute ?? null };
}

/** What the buyer has accepted still holds when its order has come to nothing. */
function pageToOrderAgain(world: World, order: OrderRow): string | undefined {
  // Only an order that is off gets this far, and only if it came from a proposal. That proposal
  // must be accepted again by now: while it still says "Ordered", there is no page to order from.
  const answer = isOff(order) ? answers(world).get(order.answer?._id) : undefined;
  const isHeld = answer?.status === 'Accepted' && answer.kind !== 'enquiry' && answer.to === order.buyer;
  return isHeld && isAnswerWanted(world, answer) ? answerPage(answer) : undefined;
}

/** The caller's orders, the latest first. */
export function orderList({ world, caller, query }: Call) {
  const own = businessOf(caller);
  // A filter that wasn't sent lets every order through; one that was sent has to match exactly.
  const fits = (key: string, value: string) => !one(query[key]) || one(query[key]) === value;
  const found = orders(world)
    .filter(
      o =>
        [o.buyer, o.seller].includes(own) &&
        fits('order_status', statusOf(world, o, sideOf(o, own))) &&
        fits('payment_status', paymentStatusOf(world, o)) &&
        (one(query['request_payment_guarentee']) !== 'true' || o.requestPaymentGuarentee) &&
        (one(query['productKey']) !== 'logistics' || isLogistics(o)),
    )
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt));
  const { data, count } = page(found, query);
  return { data: data.map(order => viewOrderRow(world, order, own)), count };
}
