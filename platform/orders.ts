import { named } from '@app/core/marks';
import { atFirstSight, isNamesake, isSameReference } from '@app/core/checked-name';
import { dayOf } from '@app/core/days';
import { toCoins } from '@app/core/money';
import type { OrderConsent, OrderStep } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { freightRow } from '@app/zoltra-oms/order-detail/order-freight';
import { addUp, isOfThatTime } from '@app/zoltra-oms/order-detail/progress';
import { writtenTerms } from '@app/zoltra-oms/order-terms';
import { isNear } from '@app/zoltra-oms/same-goods';
import type { Call, Caller } from './area';
import { businessOf } from './callers';
import { checkCredit, checkDueDay, checkGuarantee, checkGuarantor, worksFor } from './guarantee';
import { type AmendmentRow, openAmendment } from './seeds/amendments';
import { answers } from './seeds/answers';
import { countries } from './seeds/countries';
import { conversionFactor, currencyOf } from './seeds/currencies';
import { isPast } from './seeds/lender';
import { notify, settleNotices } from './seeds/notices';
import {
  isAgreed,
  isFirstTrade,
  isGuaranteed,
  isRunning,
  numberOf,
  type OrderRow,
  orders,
  type OrderState,
  partiesOf,
} from './seeds/orders';
import { organizations } from './seeds/organizations';
import { staffOf, users } from './seeds/people';
import {
  counts,
  coveredOf,
  dueOf,
  isUnderWay,
  type PaymentRow,
  payments,
  paymentShownOf,
  paymentsOf,
  paymentStatusOf,
} from './seeds/payments';
import { agreedOtherwise, offersBesides } from './offers';
import { goodsOf, linesOf } from './order-lines';
import { besidesOf } from './other-orders';
import { calledFor, fullNameFor, hasTwin, isLikePartner, isPartner } from './partners';
import { ports } from './seeds/ports';
import { organizationFor, profileOf, viewProfile } from './seeds/profiles';
import { requirements } from './seeds/requirements';
import { FREIGHT, services } from './seeds/trade-services';
import { Refusal, refuse, type World } from './world';

export type Side = 'buyer' | 'seller';

/** What was asked for doesn't fit how the order stands by now. */
export const changed = (): never => {
  throw new Refusal(409, 'The order has changed. Please look again');
};

/** The two documents of an order have numbers of their own, made out of that of the order. */
export const documentId = (order: OrderRow, side: Side): number => Number(order._id) * 10 + (side === 'buyer' ? 1 : 2);

/** The order of that number, or with a document of that number, if it is one of the caller's. */
export function ownOrder({ world, caller }: Pick<Call, 'world' | 'caller'>, id: unknown): OrderRow {
  const order = orders(world).get(id) ?? orders(world).get(String(id).slice(0, -1));
  const own = order && [order.buyer, order.seller].includes(businessOf(caller));
  if (!own) throw new Refusal(404, 'This order does not exist');
  return order;
}
export const sideOf = (order: OrderRow, organization: string): Side => (order.buyer === organization ? 'buyer' : 'seller');
export const otherSide = (side: Side): Side => (side === 'buyer' ? 'seller' : 'buyer');

/** The page on which one side reads an order, and answers it. */
export function orderPage(order: OrderRow, reader: Side): string {
  const id = documentId(order, reader);
  const isBuyer = reader === 'buyer';
  if (isLogistics(order)) return `${routingURL.LogisticsOrderDetailPage}/${id}/${isBuyer ? 'PO' : 'SO'}`;
  return `${isBuyer ? routingURL.OmsMyPurchaseOrderDetailPage : routingURL.OmsMySalesOrderDetailPage}/${id}`;
}

interface OrderNews {
  title: string;
  /** What the doer has done with the order, in words that its number ends. */
  done: string;
  /** The same, as the doer's own colleagues hear it. */
  doneHere?: string;
  /** Where on the page it leads. */
  part?: string;
}
/**
 * What a reader calls a side of an order. Who has taken the name of another partner of theirs since they agreed goes on under the old one there:
 * the goods and payments of that partner would else be taken for theirs.
 */
export function calledInOrder(world: World, order: OrderRow, side: Side, reader: string, call = calledFor): string {
  const { organization_name: name } = organizations(world).need(order[side]);
  const agreed = order.parties?.[side][0];
  const isOther = order[side] !== reader && !!agreed && atFirstSight(agreed) !== atFirstSight(name);
  return call(world, reader, order[side], isOther && isLikePartner(world, reader, order[side]) ? agreed : name);
}

/** Tells the other side what was done, and leads it to its own document. */
export function tellOther(call: Pick<Call, 'world' | 'done'>, order: OrderRow, doer: Side, news: OrderNews): void {
  const { title, done, doneHere = done, part = '' } = news;
  const { world } = call;
  call.done = doneHere;
  const reader = otherSide(doer);
  notify(
    world,
    order[reader],
    title,
    `${named(calledInOrder(world, order, doer, order[reader]))} ${done} ${numberOf(order)}.`,
    orderPage(order, reader) + part,
  );
  settleNotices(world, staffOf(world, order[doer]), orderPage(order, doer));
}

/** Keeps what a side has done with an order, and when. */
export function happened(world: World, order: OrderRow, side: Side, action: OrderStep['action']): string {
  const at = new Date(world.now()).toISOString();
  order.steps.push({ action, organizationId: order[side], at });
  // What was agreed before holds: the buyer can order again, with what was wrong put right.
  const answer = answers(world).get(order.answer?._id);
  if (order.answer && answer && ['rejected', 'withdrawn'].includes(action))
    // Unless its requirement was deleted meanwhile, which has ended all that wasn't ordered.
    answer.status = requirements(world).get(answer.source)?.deleted ? 'Rejected' : order.answer.status;
  if (action === 'accepted') {
    order.parties = partiesOf(world, order);
    askForService(world, order);
  }
  return at;
}

/** With the order the buyer has only said which service it is to be; what exactly is asked for on a page of its own. */
function askForService(world: World, order: OrderRow): void {
  const service = services(world).get(order.service);
  if (!service) return;
  const isOnOrder = service.navigation === FREIGHT && freightRow({ shipping_details: order.form?.shipping_details }, 'purchase', true);
  const text = `Tell us what you need for ${numberOf(order)}: ${service.name}`;
  notify(world, order.buyer, 'Your trade service', text, isOnOrder ? orderPage(order, 'buyer') : routingURL.SecuredServicesPage);
}

export const isLogistics = (order: OrderRow): boolean => order.orderCategory !== 'Trade Agreement';

/** The buyer can say that the goods are there. Only a carrier booked here announces them, so nobody has to wait for that. */
export const isToReceive = (order: OrderRow): boolean =>
  order.deliveryPending ?? (isRunning(order) && !isLogistics(order) && !order.steps.some(({ action }) => action === 'delivered'));

/** How an order stands, in the words of one side. */
export function statusOf(world: World, order: OrderRow, side: Side): string {
  const isOwn = order.by === side;
  const words: Record<OrderState, string> = {
    created: isOwn ? 'Order Initiated' : 'Order Pending',
    confirmed: openAmendment(world, order) ? 'Amendment Pending' : 'Order Confirmed',
    rejected: 'Order Rejected',
    withdrawn: 'Order Withdrawn',
    cancelled: 'Order Cancelled',
    closing: order.closureBy === side ? 'Closure Initiated' : 'Closure Pending',
    closed: 'Order Closed',
  };
  return words[order.state];
}
/** What an order can be called and how it can be paid, in the order in which it happens. */
export const ORDER_STATUSES = [
  'Order Initiated',
  'Order Pending',
  'Order Confirmed',
  'Amendment Pending',
  'Closure Initiated',
  'Closure Pending',
  'Order Closed',
  'Order Rejected',
  'Order Withdrawn',
  'Order Cancelled',
];
export const PAYMENT_STATUSES = ['Unpaid', 'Partially Paid', 'Paid'];

/** What lists and details say alike of an order. */
const viewBasics = (world: World, order: OrderRow) => ({
  docNumber: numberOf(order),
  tradeType: order.by === 'buyer' ? 'Buy' : 'Sell',
  buyerStatus: statusOf(world, order, 'buyer'),
  sellerStatus: statusOf(world, order, 'seller'),
  paymentStatusName: paymentStatusOf(world, order),
  grandTotal: order.grandTotal,
  currencyCode: order.currencyCode,
  paymentDueDate: order.paymentDueDate,
});
const viewParties = (world: World, order: OrderRow, reader: string) => ({
  productKey: isLogistics(order) ? 'logistics' : 'commerce',
  customerOrganizationId: order.buyer,
  customerOrganizationName: calledInOrder(world, order, 'buyer', reader),
  vendorOrganizationId: order.seller,
  vendorOrganizationName: calledInOrder(world, order, 'seller', reader),
  createdAt: order.createdAt,
  // Of what is due, a lender may stand in for nothing any more.
  requestPaymentGuarentee: order.requestPaymentGuarentee && (!dueOf(world, order) || coveredOf(world, order) > 0),
});

export const viewOrderRow = (world: World, order: OrderRow, reader: string) => ({
  id: Number(order._id),
  ...viewBasics(world, order),
  paymentStatusName: paymentShownOf(world, order, reader),
  ...viewParties(world, order, reader),
  // A colleague may not have heard of it.
  createdUserId: order[order.by] === reader ? users(world).get(order.user)?.registry_user_id : undefined,
  acceptedAt: order.steps.findLast(({ action }) => action === 'accepted')?.at,
  puchase_order: { id: documentId(order, 'buyer') },
  sale_order: { id: documentId(order, 'seller') },
  products: goodsOf(world, order),
});

const viewPayment = (world: World, p: PaymentRow, reader: string) => ({
  id: Number(p._id),
  paymentStatus: counts(p) ? 'Accepted' : p.status,
  paymentStatusName: counts(p) ? 'Accepted' : p.status === 'Initiated' ? 'Waiting' : 'Rejected',
  transactionType: p.paymentModeName,
  amount: p.amount,
  currencyCode: p.currencyCode,
  paymentDate: p.paymentDate,
  paymentModeName: p.paymentModeName,
  // Nobody is asked whether a payment arrived that went through the gateway or a wallet.
  createdOrgId: p.way === 'outside' ? p.by : undefined,
  // A colleague may have paid as much.
  createdUserId: p.way === 'outside' && p.by === reader ? users(world).get(p.user)?.registry_user_id : undefined,
  countedAt: p.arrivedAt,
  referenceNumber: p.referenceNumber,
});
export const viewPayments = (world: World, order: OrderRow, reader: string) =>
  paymentsOf(world, order).map(payment => viewPayment(world, payment, reader));
/**
 * What else one business has paid the other, or the reader has said so: for another order, or for none. The money of all of them
 * stands on one bank statement, where its receiver finds a transfer by its reference, whoever says that it was theirs.
 */
export const viewOtherPayments = (
  world: World,
  reader: string,
  { _id, order, payer, receiver, currencyCode, referenceNumber = '', amount, paymentDate = '' }: Between & Partial<PaymentRow>,
  ownBusinesses: readonly string[] = [],
) => {
  const called = (id: string) => organizations(world).get(id)?.organization_name ?? '';
  // On a bank statement nobody tells two businesses of one name apart: the second would have paid with the money of the first.
  const isOfPayer = (p: PaymentRow) => p.payer === payer || (reader === receiver && isNamesake(called(p.payer), called(payer)));
  // What another business of the same owner has got may stand on the same statement.
  const receivers = reader === receiver ? [receiver, ...ownBusinesses] : [receiver];
  const isOnRecord = (p: PaymentRow) =>
    !!receiver &&
    receivers.includes(p.receiver) &&
    p._id !== _id &&
    (!order || p.order !== order) &&
    (counts(p) || (isUnderWay(p) && p.by === reader));
  const all = payments(world).filter(isOnRecord);
  const isThen = (p: PaymentRow) => isOfThatTime({ ...p, countedAt: p.arrivedAt }, paymentDate);
  const worthOf = (p: PaymentRow) =>
    p.currencyCode === currencyCode
      ? p.amount
      : p.amount * conversionFactor(currencyOf(world, p.currencyCode), currencyOf(world, currencyCode));
  const feeOn = (p: PaymentRow) => amount! * (p.currencyCode === currencyCode ? FEE : FEE_ABROAD);
  const isPart = (p: PaymentRow) => {
    const beside = all.filter(other => other !== p && other.payer === p.payer && isThen(other));
    return !!addUp(beside, worthOf, amount! - worthOf(p), feeOn(p));
  };
  // Two people may have read the same transfer in two currencies, or after a fee of their bank. Whoever has two businesses may tell the whole of it
  // for one of them, and its parts for the other: only the bank knows from whose account it came.
  const isAlike = (p: PaymentRow) => {
    if (!amount || !p.payer || !isThen(p)) return false;
    return isOfPayer(p) ? isNear(worthOf(p), amount) || isPart(p) : reader === receiver && isPart(p);
  };
  // Whoever looks for a transfer hears of all that has come by then, of which it may be a part, or the whole.
  const isOfBoth = (p: PaymentRow) =>
    (isOfPayer(p) && p.currencyCode === currencyCode) ||
    isAlike(p) ||
    (reader === receiver && ((!!amount && !!p.payer && isThen(p)) || isSameReference(p.referenceNumber, referenceNumber)));
  return all.filter(isOfBoth).map(p => ({
    ...viewPayment(world, p, reader),
    orderNumber: p.order && numberOf(orders(world).need(p.order)),
    payerName: p.payer && p.payer !== payer ? calledFor(world, reader, p.payer) : undefined,
    isAlike: isAlike(p) || undefined,
  }));
};
/** What a bank keeps of a transfer, and how far its rate is off. */
const FEE = 0.02;
const FEE_ABROAD = 0.1;
type Between = Pick<PaymentRow, 'payer' | 'receiver' | 'currencyCode'>;

/**
 * Whoever is about to agree knows another business of that name. The other side may have taken it since they have traded, and only a colleague has
 * heard so, weeks ago.
 */
export const hasNamesake = (world: World, order: OrderRow, side: Side): boolean =>
  !isAgreed(order) && hasTwin(world, order[side], order[otherSide(side)]);

/** An order as the document of one side shows it. */
export function viewOrder(call: Call, order: OrderRow, side: Side) {
  const { world } = call;
  const amendment = openAmendment(world, order);
  const party = (who: Side) => {
    const row = profileOf(world, order[who]);
    const shown = viewProfile(call, row);
    // Who trades with each other knows how to reach the other.
    if (who === side) return shown;
    const organization_name = calledInOrder(world, order, who, order[side], fullNameFor);
    const organization_id = { ...organizationFor(call, row, isPartner(world, order[side], order[who])), organization_name };
    return { ...shown, business_name: organization_name, organization_id };
  };
  return {
    ...viewParties(world, order, order[side]),
    ...order.transport,
    id: documentId(order, side),
    orderId: Number(order._id),
    orderCategory: order.orderCategory,
    currencyCode: order.currencyCode,
    paymentStatusName: paymentStatusOf(world, order),
    customer_data: party('buyer'),
    vendor_data: party('seller'),
    order_data: {
      ...viewBasics(world, order),
      id: Number(order._id),
      referenceNumber: `REF-${order._id}`,
      consentId: `CN-${order._id}`,
      paymentDueAmount: dueOf(world, order),
      amendmentId: amendment?._id,
    },
    itemDocuments: linesOf(world, order),
    order_details: order.form?.order_details,
    shipping_details: order.form?.shipping_details,
    proposalId: order.answer?._id,
    steps: order.steps,
    offers: offersBesides(world, order, side),
    besides: besidesOf(world, order, side, call.caller.user),
    isFirstTrade: isFirstTrade(world, order.buyer, order.seller),
    hasNamesake: hasNamesake(world, order, side),
    ...agreedOtherwise(world, order),
    debitNote: isRunning(order) ? order.debit : undefined,
    uncoveredAmount: toCoins(dueOf(world, order) - coveredOf(world, order), order.currencyCode) || undefined,
    payments: viewPayments(world, order, order[side]),
    otherPayments: viewOtherPayments(world, order[side], {
      order: order._id,
      payer: order.buyer,
      receiver: order.seller,
      currencyCode: order.currencyCode,
    }),
  };
}

/** The values that a change speaks of, as they stand now. */
export function viewAmendment(world: World, amendment: AmendmentRow) {
  const order = orders(world).need(amendment.order);
  const { order_details, shipping_details } = order.form ?? {};
  return {
    id: Number(amendment._id),
    amendmentData: {
      previousValue: {
        departureDate: shipping_details?.expected_ship_date,
        ...order.transport,
        customerOrganizationId: order.buyer,
        vendorOrganizationId: order.seller,
        orderCategory: order.orderCategory,
        paymentTerms: writtenTerms(order_details),
        paymentDueDate: order.paymentDueDate,
        shipmentExpectedArrivalDate: shipping_details?.expected_date_of_arrival,
        shipmentIncoTermsName: shipping_details?.incoterms?.category_name,
        placeOfDischarge: shipping_details?.port_of_arrival?.[0]?.name,
      },
      proposedValue: amendment.proposedValue,
    },
    // Each side's part of the decision has a number of its own.
    amendmentRequestStatusData: ([order.buyer, order.seller] as const).map((organizationId, i) => ({
      id: Number(amendment._id) * 10 + i + 1,
      organizationId,
      status: amendment.answers[organizationId],
    })),
  };
}

/** What one side says of a change. It counts once both agree, and is off the table as soon as one doesn't. */
export function answerChange(call: Call, order: OrderRow, amendment: AmendmentRow, answer: 'Approved' | 'Rejected'): void {
  const { world, caller } = call;
  const own = businessOf(caller);
  const side = sideOf(order, own);
  // The other side may have said yes long ago: the buyer would be late from that moment on, or owe all of it to a lender.
  const due = proposedBy(amendment)['paymentDueDate'] as string | undefined;
  if (answer === 'Approved' && due && isGuaranteed(order)) checkCredit(world, due);
  if (answer === 'Approved' && isPast(world, due))
    refuse('The new day for the payment is over. Please reject this change, and agree on a later day');
  if (answer === 'Approved' && isOfBoth(world, caller, order[otherSide(side)])) refuse(OF_BOTH);
  const partner = order[otherSide(side)];
  if (answer === 'Approved' && amendment.answers[partner] === 'Approved') checkStillThere(world, amendment.approvers?.[partner], partner);
  amendment.answers[own] = answer;
  amendment.approvers = { ...amendment.approvers, [own]: caller.userId };
  const isAgreed = Object.values(amendment.answers).every(a => a === 'Approved');
  if (isAgreed) amend(world, order, amendment);
  if (isAgreed || answer === 'Rejected') happened(world, order, side, isAgreed ? 'changed' : 'unchanged');
  const said = answer === 'Approved' ? 'has accepted the change to' : 'has rejected the change to';
  tellOther(call, order, side, { title: 'Change of an order', done: said });
  // Each side says yes for itself.
  call.isOwnPart = answer === 'Approved' && !isAgreed;
}
/** An emptied field is no proposal, as both sides read it. */
const proposedBy = ({ proposedValue }: AmendmentRow) =>
  Object.fromEntries(Object.entries(proposedValue).filter(([, value]) => !!value || value === false));
/** Whoever may pay an order later, or has to sooner, may or has to pay what is asked of them for it, too: each part by as many days. */
function moveRequests(world: World, { _id, paymentDueDate }: OrderRow, day?: string): void {
  const moved = Date.parse(dayOf(day)) - Date.parse(dayOf(paymentDueDate));
  if (!moved) return;
  for (const request of payments(world).filter(p => p.order === _id && p.status === 'Requested' && !!p.dueDate))
    request.dueDate = new Date(Date.parse(request.dueDate!) + moved).toISOString();
}
/** What both sides have said yes to becomes part of the order. */
function amend(world: World, order: OrderRow, amendment: AmendmentRow): void {
  const now = proposedBy(amendment);
  const { order_details, shipping_details: way, ...form } = order.form ?? {};
  const text = (key: string) => now[key] as string | undefined;
  const place = text('placeOfDischarge');
  const port = ports(world).find(({ name }) => name === place);
  const country = countries(world).get(port?.country);
  moveRequests(world, order, text('paymentDueDate') ?? order.paymentDueDate);
  order.paymentDueDate = text('paymentDueDate') ?? order.paymentDueDate;
  if (isLogistics(order)) order.transport = { ...order.transport, ...now };
  order.form = {
    ...form,
    // The terms that both have read as those so far stand under either name, and none of them holds beside the new ones.
    order_details: now['paymentTerms']
      ? { ...order_details, payment_terms: text('paymentTerms'), terms_and_cond: undefined }
      : order_details,
    shipping_details: {
      ...way,
      expected_ship_date: text('departureDate') ?? way?.expected_ship_date,
      expected_date_of_arrival: text('shipmentExpectedArrivalDate') ?? way?.expected_date_of_arrival,
      incoterms: now['shipmentIncoTermsName'] ? { _id: '', category_name: String(now['shipmentIncoTermsName']) } : way?.incoterms,
      port_of_arrival: place ? [port ?? { _id: '', name: place }] : way?.port_of_arrival,
      destination_of_arrival: country ? [country] : way?.destination_of_arrival,
    },
  };
}

/**
 * Whoever works for both sides could say yes for the one to what they have written down for the other, whom they may have left since. Who is
 * alone in a business takes it from nobody else. Where all work for both, as in families, its opener decides, or everybody if one person has
 * opened the two: who is asked in, and asks the others to join their own business, comes to nothing by that.
 */
export function isOfBoth(world: World, caller: Caller, other: string, writer?: string): boolean {
  const isOther = (id: string) => id === writer || worksFor(world, users(world).need(id), other);
  if (!isOther(caller.userId)) return false;
  const own = businessOf(caller);
  const staff = staffOf(world, own);
  const [opener, theirs] = [own, other].map(id => organizations(world).need(id).created_by);
  return staff.length > 1 && !(staff.every(isOther) && [caller.userId, theirs].includes(opener));
}
/** Keeps who has said something of an order that their business goes by: whoever stays looks at it once they were removed. */
export function vouch({ world, caller }: Pick<Call, 'world' | 'caller'>, order: OrderRow, what: Vouched['what']): void {
  order.vouched = [...(order.vouched ?? []), { by: businessOf(caller), user: caller.userId, what, at: world.now() }];
}
type Vouched = NonNullable<OrderRow['vouched']>[number];
/** Whether a business has nothing but the word of somebody who was removed since. */
export const isByLeft = (world: World, { vouched = [] }: OrderRow, own: string, ...kinds: Vouched['what'][]): boolean =>
  vouched.some(({ by, user, what }) => by === own && kinds.includes(what) && !users(world).need(user).organizations.includes(own));
/** What somebody has sent for a business binds it no longer once they were removed: it may be what they were removed for. */
export function checkStillThere(world: World, writer: string | undefined, organization: string): void {
  const user = users(world).get(writer);
  if (user && !user.organizations.includes(organization))
    refuse('Whoever has sent this no longer works there. Please say no to it, and ask your partner to send it again');
}
export const OF_BOTH = 'You work for the other side, too, or share a phone with it. Somebody else has to decide on this order';
/**
 * Whoever was asked to work for a business, and works for its partner, too, could order there whatever they like: the partner says yes at once,
 * and nobody else has read of it. Who has opened the business may.
 */
export const maySend = (world: World, caller: Caller, partner: string): boolean =>
  organizations(world).need(businessOf(caller)).created_by === caller.userId || !isOfBoth(world, caller, partner);
export function checkSender(world: World, caller: Caller, partner: string): void {
  if (!maySend(world, caller, partner))
    refuse('You work for the other side, too, or share a phone with it. Somebody else in your business has to agree to this trade');
}

/**
 * One side says yes to what the other one has sent, be it one order or several at once. By whatever door it comes, nobody
 * answers for the other side, no buyer owes a lender anything without having agreed to the loan, and the credit line reaches
 * for all of them together.
 */
export function checkAcceptance(world: World, waiting: readonly OrderRow[], caller: Caller, consent?: Partial<OrderConsent>): void {
  const own = businessOf(caller);
  if (waiting.some(order => order.state !== 'created' || order[order.by] === own)) changed();
  for (const order of waiting) checkStillThere(world, order.user, order[order.by]);
  const guaranteed = waiting.filter(order => order.requestPaymentGuarentee);
  for (const order of guaranteed) checkDueDay(world, order);
  const isAgreed = !!consent?.document_name && consent.approval_status === 'Approved';
  if (guaranteed.some(({ buyer }) => buyer === own) && !isAgreed) refuse('Please give consent to the payment guarantee first');
  for (const { buyer, seller, guarantor } of guaranteed)
    if (buyer === own) checkGuarantor(world, caller, seller);
    // They may have taken over the seller since they placed the order.
    else if (guarantor && worksFor(world, users(world).need(guarantor), seller))
      refuse(
        'Whoever placed this order works for you, too, or shares a phone with you. Somebody else has to order with the payment guarantee',
      );
  for (const buyer of new Set(guaranteed.map(order => order.buyer)))
    checkGuarantee(
      world,
      buyer,
      guaranteed.filter(order => order.buyer === buyer),
      // The seller can do nothing about a limit that isn't theirs, but ask.
      buyer === own ? undefined : 'The credit line of the buyer has not enough left for this now. Please talk to them first',
    );
  if (waiting.some(order => isOfBoth(world, caller, order[order.by]))) refuse(OF_BOTH);
}
