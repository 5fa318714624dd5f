import { isSameAmount, sumsOf, sumText } from '@app/core/money';
import { totalOf } from '@app/core/units';
import type { Country, Port } from '@app/records/lists';
import type {
  BuyerExtras,
  OmsOrderBody,
  OmsStatusUpdateRequest,
  OrderFromAnswerBody,
  OrderLine,
  OrderShipping,
  OrderStep,
} from '@app/records/orders';
import { BILL_OF_LADING, movedBy } from '@app/zoltra-oms/order-detail/order-freight';
import { Answer, type Area, type Call, once, one, page, run } from '../area';
import { businessOf } from '../callers';
import { codeFor, readSince, takeCode } from '../codes';
import {
  ACCOUNT_PAGE,
  checkDueDay,
  checkGuarantee,
  checkGuarantor,
  checkStandIn,
  isLenderOut,
  isLenderPaying,
  offerLoan,
  signedLine,
  tellBuyer,
} from '../guarantee';
import { deed } from '../heard';
import { isLedByOthers } from '../invitations';
import { openOf } from '../ledger';
import { goodsSent, linesSent, shippingSent, termsSent } from '../order-form';
import { isToOrder, offerFor } from '../offers';
import { linesOf } from '../order-lines';
import { orderPdf } from '../order-pdf';
import {
  answerChange,
  calledInOrder,
  changed,
  checkAcceptance,
  checkSender,
  checkStillThere,
  documentId,
  happened,
  isByLeft,
  isLogistics,
  isOfBoth,
  isToReceive,
  OF_BOTH,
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
  vouch,
} from '../orders';
import { checkNews, ordersLike } from '../other-orders';
import { isHiddenFrom, tellNamesake } from '../partners';
import { staffOf } from '../seeds/people';
import { hasReviewed } from '../seeds/reviews';
import { amendments, openAmendment } from '../seeds/amendments';
import { answers, type StoredAnswer } from '../seeds/answers';
import { lenderPays } from '../seeds/drawings';
import { addressHere, SAMPLE_PDF } from '../seeds/files';
import { notices, notify, settleNotices } from '../seeds/notices';
import { isAgreed, isGuaranteed, isMeantBy, isOff, numberOf, type OrderRow, orders, type OrderState } from '../seeds/orders';
import { type StoredPort, ports } from '../seeds/ports';
import { units } from '../seeds/units';
import { choices } from '../seeds/master-lists';
import { countries } from '../seeds/countries';
import { currencies } from '../seeds/currencies';
import { organizations } from '../seeds/organizations';
import { isPast } from '../seeds/lender';
import { counts, coveredOf, dueOf, paymentsOf, paymentStatusOf, waitingOf } from '../seeds/payments';
import { amountSent, dateOr, dayText, numberOr, priceSent, quantitySent, recordsSent, textSent } from '../sent';
import { Refusal, refuse, type Row, table, type World } from '../world';
import { answerPage, deskOf, isAnswerWanted } from './answers';
import { freightFor } from './trade-services';

interface DocumentRow extends Row {
  order: string;
  /** The business that has added it. */
  by: string;
  documentType: string;
  mediaUrl: string;
  mediaId: string;
  visibility: 'Public';
  status: string;
  addedAt: number;
}
export const documents = table<DocumentRow>('order-document', 96, () => []);
/** What a carrier who has the goods has written: only the side that has to find one can show it, or the other would keep it from booking. */
function isOfCarrier(order: OrderRow, { by, documentType }: DocumentRow): boolean {
  const mover = order[movedBy(order.form?.shipping_details) === 'purchase' ? 'buyer' : 'seller'];
  return by === mover && documentType === BILL_OF_LADING;
}
export const hasLeft = (world: World, order: OrderRow): boolean =>
  !!documents(world).find(d => d.order === order._id && isOfCarrier(order, d));
/**
 * Since when papers say that the goods of an order were handed over. An invoice is written before they go, any other paper of the seller goes
 * with them.
 */
export const sentAt = (world: World, order: OrderRow): number | undefined =>
  documents(world).find(
    d => d.order === order._id && (isOfCarrier(order, d) || (d.by === order.seller && d.documentType !== 'Commercial invoice')),
  )?.addedAt;
/** The certificate that came with the goods of an order. Only seeded goods have papers that nobody has added. */
export const certificateOf = ({ world, origin }: Pick<Call, 'world' | 'origin'>, order: OrderRow): string | undefined =>
  order.lines
    ? documents(world).find(d => d.order === order._id && d.documentType === 'Certificate of origin')?.mediaUrl
    : `${origin}/dam/files/${SAMPLE_PDF}/certificate-of-origin.pdf`;

const now = (world: World): string => new Date(world.now()).toISOString();

interface Change {
  from: OrderState;
  to: OrderState;
  /** Who may: the side that made the order or asked to close it, the other one, or both. */
  who: 'own' | 'other' | 'both';
  /** What the code was asked for that confirms it. */
  code?: string;
  step: OrderStep['action'];
  done: string;
}
const CHANGES: Record<string, Change> = {
  Accepted: { from: 'created', to: 'confirmed', who: 'other', code: 'Order Approved', step: 'accepted', done: 'has accepted' },
  Rejected: { from: 'created', to: 'rejected', who: 'other', step: 'rejected', done: 'has rejected' },
  Withdrawn: { from: 'created', to: 'withdrawn', who: 'own', step: 'withdrawn', done: 'has withdrawn' },
  Initialized: { from: 'confirmed', to: 'closing', who: 'both', code: 'Closure Initiation', step: 'closing', done: 'asks to close' },
  Closed: { from: 'closing', to: 'closed', who: 'other', code: 'Order Closure', step: 'closed', done: 'has closed' },
  Confirmed: { from: 'closing', to: 'confirmed', who: 'both', step: 'kept', done: 'does not yet want to close' },
};

/**
 * Whoever does something to an order first reads what the other side has done. One that asks to close it and takes that back all day long would
 * keep them from recording what they have paid, until their lender pays it once more.
 */
function checkAskedOften(world: World, { steps }: OrderRow, own: string): void {
  const isToday = ({ action, organizationId, at = '' }: OrderStep) =>
    action === 'closing' && organizationId === own && Date.parse(at) > world.now() - 864e5;
  if (steps.filter(isToday).length >= 3)
    refuse('You have asked to close this order several times today. Please talk to the other side first');
}

/**
 * With the order its guarantee ends, also for what was recorded as paid and never came. An employee doesn't give that up alone, be it for a friend at
 * the buyer.
 */
function checkGuaranteeKept(call: Call, order: OrderRow): void {
  const { world } = call;
  const isOpen = coveredOf(world, order) > 0;
  const mayBeOpen = paymentsOf(world, order).some(p => p.way === 'outside' && counts(p) && !isLenderOut(world, order, p));
  if (!order.requestPaymentGuarentee || !(isOpen || mayBeOpen) || !isLedByOthers(call)) return;
  refuse('A lender still stands in for this order. Only your owner or a director can close it now');
}

/** By the number that one side's document has. */
const documentSent = ({ body }: Call) => ({ order: String(body.id).slice(0, -1) });
function changeOrder(call: Call, side: Side) {
  const { world, caller } = call;
  const update = call.body as OmsStatusUpdateRequest;
  const order = ownOrder(call, update.id);
  const change = CHANGES[update.status] ?? changed();
  const isOwn = (order.state === 'closing' ? order.closureBy : order.by) === side;
  if (order[side] !== businessOf(caller) || order.state !== change.from) changed();
  if (change.who !== 'both' && isOwn !== (change.who === 'own')) changed();
  // What somebody still wants to have changed is decided first.
  if (change.step === 'closing' && openAmendment(world, order)) changed();
  if (change.step === 'closing') checkAskedOften(world, order, order[side]);
  // Both read that this money is on its way to the seller, and with the order its guarantee would end.
  if (change.step === 'closed' && isLenderPaying(world, order)) refuse('A payment is being processed');
  if (change.step === 'closed') checkStandIn(world, order);
  // No money comes after that, and no guarantee holds. What the buyer only says to have paid is no money yet.
  const isUnpaid = dueOf(world, order) > waitingOf(world, order, order.seller);
  const isGivenUp = side === 'seller' && ['closing', 'closed'].includes(change.step) && isUnpaid;
  if (isGivenUp && isOfBoth(world, caller, order.buyer)) refuse(OF_BOTH);
  if (side === 'seller' && ['closing', 'closed'].includes(change.step)) checkGuaranteeKept(call, order);
  // Whoever was removed may have said that it was paid, or that the goods were there, before they asked to close it.
  const asker = order[otherSide(side)];
  if (change.step === 'closed' && (dueOf(world, order) > 0 || isByLeft(world, order, asker, 'money', 'goods')))
    checkStillThere(world, order.closureUser, asker);
  if (change.step === 'accepted') checkAcceptance(world, [order], caller, update.input);
  if (change.code) {
    const [purpose, address] = [codeFor(change.code, order._id), caller.user.user_email.email];
    if (change.step === 'accepted') checkNews(ordersLike(world, order, side), readSince(world, purpose, address, update.readFor));
    takeCode(world, purpose, address, update.otp);
  }

  order.state = change.to;
  Object.assign(order, change.to === 'closing' ? { closureBy: side, closureUser: caller.userId } : { closureBy: undefined });
  // Before whatever ends with it: of that the doer's colleagues have to hear, too.
  tellOther(call, order, side, { title: `Order ${numberOf(order)}`, done: change.done });
  if (change.step === 'closed') endDebit(world, order, side);
  const createdAt = happened(world, order, side, change.step);
  if (change.step === 'accepted') order.acceptedBy = caller.userId;
  if (['accepted', 'closed'].includes(change.step)) offerLoan(world, order);

  const name = (who: Side) => calledInOrder(world, order, who, order[side]);
  const { grandTotal, currencyCode } = order;
  const facts = { createdAt, grandTotal, currencyCode };
  const [purchaseOrderId, saleOrderId] = [documentId(order, 'buyer'), documentId(order, 'seller')];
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
  if (state === 'created' && by === side) return 'waits for your answer to';
  if (state === 'closing' && closureBy === side) return 'reminds you of';
  return state === 'confirmed' && side === 'seller' && openOf(world, _id) > 0 ? 'waits for your payment of' : undefined;
}

/**
 * A port lies in one country, whatever the form has named beside it. What one side reads in its own language by the code of a
 * country is what the other one, and the paper, read by its name.
 */
function withCountries(world: World, way: OrderShipping): OrderShipping {
  const named = (sent: Country[]) =>
    sent.map(given => countries(world).find(c => c.country_name === given.country_name) ?? { ...given, country_code: '' });
  const countryOf = ([port]: Port[] = []) => {
    const stored = ports(world).get(port?._id);
    return stored && [countries(world).need(stored.country)];
  };
  const { destination_of_country: from, destination_of_arrival: to } = way;
  return {
    ...way,
    destination_of_country: countryOf(way.port_of_destination) ?? (from && named(from)),
    destination_of_arrival: countryOf(way.port_of_arrival) ?? (to && named(to)),
  };
}

/** What an order comes to. Quantity and price of its goods say so, and whatever sum was sent has to say the same. */
function totalOfOrder(
  world: World,
  lines: readonly Pick<OrderLine, 'quantity' | 'rate' | 'amount'>[],
  sent: unknown,
  currency: string,
): number {
  if (!lines.length) refuse('Add what the order is about');
  if (!currencies(world).find(c => c.currency_code === currency)) refuse('Please choose a currency');
  const total = amountSent(sent, currency);
  for (const { quantity, rate, amount } of lines)
    if (!(amount >= 0) || !isSameAmount(totalOf({ quantity, price: priceSent(rate), currency }), amount, currency))
      refuse('The total does not match the goods');
  if (sumsOf(lines.map(({ amount }) => ({ amount, currency })))[0]?.amount !== total) refuse('The total does not match the goods');
  return total;
}

const serviceSent = ({ service }: BuyerExtras): string | undefined =>
  recordsSent<{ dynamic_form_fields_id?: string }>(service ?? [])[0]?.dynamic_form_fields_id;

/** The other side of an order that is only being made, which a proposal may name instead of its form. */
function partnerSent({ world, body, caller }: Call) {
  const { organization_id, proposal_id } = body.input as OmsOrderBody;
  const answer = answers(world).get(proposal_id);
  return { partner: organization_id ?? (answer?.organization === caller.organizationId ? answer?.to : answer?.organization) };
}
function createOrder(call: Call) {
  const { world, caller, body } = call;
  const form = body.input as OmsOrderBody & { otp: string; readFor?: number };
  const own = businessOf(caller);
  const answer = answers(world).get(form.proposal_id);
  if (answer && ![answer.organization, answer.to].includes(own)) return refuse('This proposal is between two other businesses');
  if (answer && !['Open', 'Accepted'].includes(answer.status)) return refuse('This proposal is no longer open');
  const partner = organizations(world).get(form.organization_id ?? (answer?.organization === own ? answer.to : answer?.organization));
  if (!partner || partner._id === own || isHiddenFrom(world, caller, partner._id)) return refuse('Choose the business that you trade with');
  // It would end what somebody else has offered.
  if (answer && ![answer.organization, answer.to].includes(partner._id)) return refuse('This proposal is between two other businesses');
  const lines = linesSent(world, form.itemDocuments, form.currencyCode);
  const [terms, way] = [termsSent(world, form.order_details), shippingSent(world, form.shipping_details)];
  const grandTotal = totalOfOrder(world, lines, form.grandTotal, form.currencyCode);
  const by = form.tradeType === 'Buy' ? 'buyer' : 'seller';
  const [buyer, seller] = by === 'buyer' ? [own, partner._id] : [partner._id, own];
  const paymentDueDate = form.paymentDueDate ? dayText(form.paymentDueDate) : undefined;
  if (form.requestPaymentGuarentee) {
    if (by === 'buyer' && form.input?.approval_status !== 'Approved') refuse('Please give consent to the payment guarantee first');
    if (by === 'buyer') checkGuarantor(world, caller, seller);
    checkDueDay(world, { paymentDueDate });
    // How far the line reaches is asked when its buyer accepts: else any seller could find it out by trying sums.
    if (by === 'buyer') checkGuarantee(world, buyer, [{ grandTotal, currencyCode: form.currencyCode }]);
    else signedLine(world, buyer);
  }
  checkSender(world, caller, partner._id);
  const [purpose, address] = [codeFor('Order Initiation', ''), caller.user.user_email.email];
  const createdAt = now(world);
  const [{ itemName: goods, quantity, unitCode: unit }] = lines;
  const { currencyCode } = form;
  const deal = { buyer, seller, goods, quantity, unit, lines, currencyCode, grandTotal, orderCategory: 'Trade Agreement' };
  checkNews(ordersLike(world, deal, by), readSince(world, purpose, address, form.readFor));
  takeCode(world, purpose, address, form.otp);

  // Nobody says yes to their own offer by ordering from it: it goes on waiting for the other side.
  const ordered = answer?.status === 'Open' && answer.organization === own ? undefined : answer;
  const offer = ordered ?? offerFor(world, deal);
  const order = orders(world).add({
    ...deal,
    _id: String(world.nextNumber('order', 5101)),
    by,
    user: caller.userId,
    state: 'created',
    requestPaymentGuarentee: !!form.requestPaymentGuarentee,
    guarantor: by === 'buyer' ? caller.userId : undefined,
    form: { order_details: terms, shipping_details: withCountries(world, way) },
    answer: offer && { _id: offer._id, status: offer.status },
    // A seller chooses none for their buyer, who would be asked to pay for it.
    service: by === 'buyer' ? serviceSent(form) : undefined,
    steps: [{ action: 'created', organizationId: own, at: createdAt }],
    paymentDueDate,
    acknowledged: false,
    createdAt,
  });
  // What a buyer types may be a trial, and leaves the rest to be ordered.
  if (offer && (ordered || by === 'seller' || !isToOrder(world, offer))) markOrdered(world, offer);
  // They may have found somebody else of that name.
  tellNamesake(world, own, partner._id);
  tellOther(call, order, by, { title: 'New order', done: 'has sent you the order', doneHere: 'has sent an order to' });
  tellNamesake(world, partner._id, own);
  return { data: { vemo_order: { purchaseOrderId: documentId(order, 'buyer'), saleOrderId: documentId(order, 'seller') } } };
}

/** From now on its two sides read the order: that the proposal was accepted is no news any more. */
function markOrdered(world: World, answer: StoredAnswer): void {
  answer.status = 'Ordered';
  const desk = deskOf(answer, answer.to);
  if (desk) settleNotices(world, staffOf(world, answer.organization), desk);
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
  if (answer.status !== 'Accepted') refuse('This proposal is no longer open');
  checkSender(world, caller, answer.organization);
  const lines = recordsSent<Record<string, string | number>>(form.items).map(item => {
    const unit = units(world).get(item['unit']);
    const quantity = quantitySent(item['quantity']);
    const [rate, amount] = [item['rate'], item['amount']].map(each => numberOr(each) ?? NaN);
    const [itemSourceId, itemDescription] = ['item_id', 'item_description'].map(key => String(item[key] ?? ''));
    const itemName = goodsSent(item['item_name']);
    const named = { itemSourceId, itemSourceType: 'Product', itemName, itemDescription };
    return { ...named, quantity, rate, amount, amountWithTax: 0, unitCode: unit?.unit_code ?? '', unitName: unit?.unit_description };
  });
  const currencyCode = form.currency_code ?? currencies(world).get(answer.currency)?.currency_code ?? '';
  const grandTotal = totalOfOrder(world, lines, form.grand_total, currencyCode);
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
    user: caller.userId,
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
        terms_and_cond: textSent(form.terms_and_cond),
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
    service: serviceSent(form),
    steps: [{ action: 'created', organizationId: buyer, at: createdAt }],
    paymentDueDate: form.paymentDueDate ? dayText(form.paymentDueDate) : undefined,
    acknowledged: false,
    createdAt,
  });
  markOrdered(world, answer);
  tellOther(call, order, 'buyer', { title: 'New order', done: 'has sent you the order', doneHere: 'has sent an order to' });
  tellNamesake(world, order.seller, buyer);
  return {
    order: {
      _id: String(documentId(order, 'buyer')),
      sales_document_number: numberOf(order),
      ref_org_id: { organization_name: calledInOrder(world, order, 'seller', buyer) },
      created_at: createdAt,
      grand_total: order.grandTotal,
      currency_code: order.currencyCode,
    },
  };
}

const REMINDER = 'Reminder';

const area: Area = {
  'GET OMS/order/filter-statuses': ({ query }) =>
    (one(query['type']) === 'payment' ? PAYMENT_STATUSES : ORDER_STATUSES).map((stateName, i) => ({ _id: String(i + 1), stateName })),
  'GET OMS/order/purchase-orders/:id': call => orderAnswer(call, 'buyer'),
  'GET OMS/order/sale-orders/:id': call => orderAnswer(call, 'seller'),
  [run('vemo-create-order')]: once(deed(partnerSent, createOrder), 'by a code'),
  'POST OMS/order': once(deed(({ body }) => ({ partner: String(body.ref_org_id) }), orderFromAnswer)),
  [run('vemo-update-purchase-document-status')]: once(
    deed(documentSent, call => changeOrder(call, 'buyer')),
    'by a code',
  ),
  [run('vemo-update-sales-document-status')]: once(
    deed(documentSent, call => changeOrder(call, 'seller')),
    'by a code',
  ),

  'GET OMS/order/pdf-files/:id': call => {
    const order = ownOrder(call, call.params['id']);
    return new Answer(orderPdf(call.world, order, linesOf(call.world, order), businessOf(call.caller)), {
      'content-type': 'application/pdf',
    });
  },
  'POST OMS/order/reminders': once(call => {
    const { world } = call;
    const order = ownOrder(call, call.body.orderId);
    const side = sideOf(order, businessOf(call.caller));
    const done = askedOfOther(world, order, side) ?? changed();
    // However often somebody reminds the other side, it buries no other news of theirs.
    const isEarlier = ({ title, notification_url: url }: { title: string; notification_url: string }): boolean =>
      title === REMINDER && url === `/${orderPage(order, otherSide(side))}`;
    for (const { _id } of notices(world).filter(isEarlier)) notices(world).remove(_id);
    tellOther(call, order, side, { title: REMINDER, done });
    return { message: 'Reminder sent' };
  }),
  [run('vemo-raise-dispute')]: once(
    deed(
      ({ body }) => ({ order: String(body.input.orderId) }),
      call => {
        const { world, caller, body } = call;
        const order = ownOrder(call, body.input.orderId);
        const side = sideOf(order, businessOf(caller));
        const since = world.now() - Date.parse(order.paymentDueDate ?? '');
        if (!isAgreed(order)) changed();
        if (order.dispute) refuse('A dispute is open already');
        if (side === 'seller' && !(since > 0 && since <= 3 * 864e5)) refuse('A dispute can be raised within 3 days after the due date');
        order.dispute = { by: order[side], at: now(world) };
        tellBuyer(world, order);
        tellOther(call, order, side, { title: 'Dispute', done: 'has raised a dispute about' });
        return {};
      },
    ),
  ),

  'GET OMS/order/documents/:id': call => {
    const order = ownOrder(call, call.params['id']);
    return documents(call.world).filter(d => d.order === order._id);
  },
  'POST OMS/order/documents/:id': once(call => {
    const { mediaUrl, mediaId, status } = call.body;
    const documentType = textSent(call.body.documentType);
    const order = ownOrder(call, call.params['id']);
    // The other side reads it as the name of a paper: "Payment received, held for you" would be the platform's own word.
    const isPaper = choices(call.world).find(c => c.list === 'shipment-required-documents' && c.category_name === documentType);
    if (!documentType || !isPaper || !mediaUrl) return refuse('Choose what kind of document it is');
    documents(call.world).add({
      order: order._id,
      by: businessOf(call.caller),
      documentType,
      mediaUrl: addressHere(call, mediaUrl),
      mediaId,
      status,
      visibility: 'Public',
      addedAt: call.world.now(),
    });
    vouch(call, order, 'papers');
    const side = sideOf(order, businessOf(call.caller));
    tellOther(call, order, side, { title: 'New document', done: 'has added a document to', part: '?tab=documents' });
    return {};
  }),

  'GET OMS/order/amendment-records/:id': call => {
    const amendment = amendments(call.world).need(call.params['id']);
    ownOrder(call, amendment.order);
    return viewAmendment(call.world, amendment);
  },
  [run('vemo-update-amendment-status')]: once(
    deed(
      ({ world, body }) => amendments(world).get(String(body.input.id).slice(0, -1)),
      call => {
        const { world, caller, body } = call;
        const { id, amendmentStatus } = body.input;
        const amendment = amendments(world).get(String(id).slice(0, -1));
        if (!amendment) return changed();
        const order = ownOrder(call, amendment.order);
        const own = businessOf(caller);
        const part = viewAmendment(world, amendment).amendmentRequestStatusData.find(p => p.id === id);
        if (part?.organizationId !== own) refuse('Only the other side can decide this');
        if (part?.status !== 'Pending' || openAmendment(world, order) !== amendment) refuse('This change was decided already');
        if (!['Approved', 'Rejected'].includes(amendmentStatus)) refuse('Please choose what to do');
        answerChange(call, order, amendment, amendmentStatus);
        return { data: { id, amendmentStatus } };
      },
    ),
  ),

  'GET OMS/order/payments/:id': call => ({ data: viewPayments(call.world, ownOrder(call, call.params['id']), businessOf(call.caller)) }),
};
export default area;

function orderAnswer(call: Call, side: Side) {
  const order = ownOrder(call, call.params['id']);
  if (order[side] !== businessOf(call.caller)) throw new Refusal(404, 'This order does not exist');
  settleNotices(call.world, [call.caller.userId], orderPage(order, side));
  const freight = freightFor(call.world, order, side);
  const orderAgain = side === 'buyer' ? pageToOrderAgain(call.world, order) : undefined;
  const deliveryNote = side === 'buyer' && isToReceive(order) ? Number(order._id) : undefined;
  const isUnpayable = side === 'seller' && isGuaranteed(order) && !lenderPays(call.world, order.seller, order.currencyCode);
  const accountToAdd = isUnpayable ? `/${ACCOUNT_PAGE}` : undefined;
  const isReviewed = hasReviewed(call.world, order[side], order[otherSide(side)]);
  const facts = { ...viewOrder(call, order, side), hasLeft: hasLeft(call.world, order) };
  return { data: { ...facts, freight, orderAgain, deliveryNote, accountToAdd, isReviewed }, dispute: order.dispute ?? null };
}

/** What the buyer has accepted still holds when its order has come to nothing. */
function pageToOrderAgain(world: World, order: OrderRow): string | undefined {
  const answer = isOff(order) ? answers(world).get(order.answer?._id) : undefined;
  const isHeld = answer?.status === 'Accepted' && answer.kind !== 'enquiry' && answer.to === order.buyer;
  return isHeld && isAnswerWanted(world, answer) ? answerPage(answer) : undefined;
}

/** The caller's orders, the latest first. */
export function orderList({ world, caller, query }: Call) {
  const own = businessOf(caller);
  const fits = (key: string, value: string) => !one(query[key]) || one(query[key]) === value;
  const found = orders(world)
    .filter(
      o =>
        [o.buyer, o.seller].includes(own) &&
        fits('order_status', statusOf(world, o, sideOf(o, own))) &&
        fits('payment_status', paymentStatusOf(world, o)) &&
        (one(query['request_payment_guarentee']) !== 'true' || o.requestPaymentGuarentee) &&
        (one(query['productKey']) !== 'logistics' || isLogistics(o)) &&
        (one(query['placed_or_accepted']) !== 'true' || isMeantBy(o, own)),
    )
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt));
  const { data, count } = page(found, query);
  return { data: data.map(order => viewOrderRow(world, order, own)), count };
}
