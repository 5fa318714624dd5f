import { dayOf } from '@app/core/days';
import type { OrderLine, OrderStep } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { freightRow } from '@app/zoltra-oms/order-detail/order-freight';
import { isGoods, writtenTerms } from '@app/zoltra-oms/order-terms';
import type { Call } from '../area';
import { nameOf } from '../businesses/organizations';
import { isPartner } from '../businesses/partners';
import { organizationFor, profileOf, viewProfile } from '../businesses/profiles';
import { businessOf } from '../callers';
import { type Purpose, sendCode, takeCode } from '../codes';
import { checkDueDay, checkGuarantee, offerLoan } from '../credit/guarantee';
import { countries } from '../lists/countries';
import { moneyText } from '../lists/currencies';
import { ports } from '../lists/ports';
import { units } from '../lists/units';
import { answers } from '../market/answers';
import { paymentStatusOf } from '../money/ledger';
import { dueOf, hasArrived, payments, paymentsOf } from '../money/payments';
import { notify, settleNotices } from '../notices/notices';
import { FREIGHT, services } from '../services/trade-services';
import { notFound, Refusal, refuse, world } from '../world';
import { type AmendmentRow, openAmendment } from './amendments';
import { isRunning, numberOf, type OrderRow, orders, type OrderState } from './orders';

export type Side = 'buyer' | 'seller';

/** The refusal of whatever the order doesn't allow any more. The app then shows it anew. */
export function changed(): never {
  throw new Refusal(409, 'The order has changed. Please look again');
}

/** The two documents of an order have numbers of their own, made out of that of the order. */
export const documentId = (order: OrderRow, side: Side): number => Number(order._id) * 10 + (side === 'buyer' ? 1 : 2);

/** The order of that number, or with a document of that number, if it is one of the caller's. */
export function ownOrder({ caller }: Pick<Call, 'caller'>, id: unknown): OrderRow {
  const order = orders.get(id) ?? orders.get(String(id).slice(0, -1));
  const own = order && [order.buyer, order.seller].includes(businessOf(caller));
  if (!own) notFound('This order does not exist');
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
  /** What was done, such as "has accepted": name and number of the order are put around it. */
  done: string;
  /** Where on the page it leads. */
  part?: string;
}
/** Tells the other side what was done, and leads it to its own document. */
export function tellOther(order: OrderRow, doer: Side, { title, done, part = '' }: OrderNews): void {
  const reader = otherSide(doer);
  const name = nameOf(order[doer]);
  notify(order[reader], title, `${name} ${done} ${numberOf(order)}.`, orderPage(order, reader) + part);
  settleNotices(order[doer], orderPage(order, doer));
}

/** Keeps what a side has done with an order, and when. */
export function happened(order: OrderRow, side: Side, action: OrderStep['action']): string {
  const at = world.isoNow();
  order.steps.push({ action, organizationId: order[side], at });
  return at;
}

/** A code counts for one action on one order. It goes to the phone of whoever asks for it. */
const codeFor = (action: string, order: unknown): Purpose => `order: ${action} ${String(order ?? '')}`;
export function sendOrderCode({ caller }: Call, action: string, order?: unknown): void {
  // Whoever has joined by an invitation may not have named a phone yet.
  if (!caller.user.user_phone_number?.phone_number) refuse('We have no phone number of yours yet. Add it to get a code');
  sendCode(codeFor(action, order), caller.userId);
}
export const takeOrderCode = ({ caller }: Call, action: string, order: unknown, typed: unknown): void =>
  takeCode(codeFor(action, order), caller.userId, typed);

/** A step that one side takes with an order. */
export interface Move {
  from: OrderState;
  to: OrderState;
  /** Who may: the side that has made the order, or asked to close it; the one that has to answer; or both. */
  who: 'asker' | 'answerer' | 'both';
  /** The purpose of the code that confirms it, if it needs one. */
  code?: string;
  step: OrderStep['action'];
  /** What the other side reads, as in `OrderNews`. */
  done: string;
}
/** By the status that the app asks for. */
export const MOVES: Record<string, Move> = {
  Accepted: { from: 'created', to: 'confirmed', who: 'answerer', code: 'Order Approved', step: 'accepted', done: 'has accepted' },
  Rejected: { from: 'created', to: 'rejected', who: 'answerer', step: 'rejected', done: 'has rejected' },
  Withdrawn: { from: 'created', to: 'withdrawn', who: 'asker', step: 'withdrawn', done: 'has withdrawn' },
  Initialized: { from: 'confirmed', to: 'closing', who: 'both', code: 'Closure Initiation', step: 'closing', done: 'asks to close' },
  Closed: { from: 'closing', to: 'closed', who: 'answerer', code: 'Order Closure', step: 'closed', done: 'has closed' },
  Confirmed: { from: 'closing', to: 'confirmed', who: 'both', step: 'kept', done: 'does not yet want to close' },
};

/** Whether it is up to this side now. */
export function isTurnOf(order: OrderRow, side: Side, { from, who }: Move): boolean {
  const asker = order.state === 'closing' ? order.closureBy : order.by;
  return order.state === from && (who === 'both' || (who === 'asker') === (side === asker));
}

/** Takes the step, with all that follows from it, and answers when. */
export function move(call: Call, order: OrderRow, { to, step, done }: Move): string {
  const { caller } = call;
  const side = sideOf(order, businessOf(caller));
  order.state = to;
  order.closureBy = to === 'closing' ? side : undefined;
  if (step === 'closed') endDebit(order, side);
  const at = happened(order, side, step);
  if (step === 'accepted') askForService(order);
  if (step === 'accepted' || step === 'closed') offerLoan(order);
  if (step === 'rejected' || step === 'withdrawn') reopenAnswer(order);
  tellOther(order, side, { title: `Order ${numberOf(order)}`, done });
  return at;
}

/** The order came to nothing, but the proposal behind it still holds: the buyer can order again. */
function reopenAnswer({ answer }: OrderRow): void {
  const proposal = answers.get(answer?._id);
  if (answer && proposal) proposal.status = answer.status;
}

/** A debit note that the buyer hasn't accepted ends with its order, and both sides hear so. */
function endDebit(order: OrderRow, doer: Side): void {
  if (!order.debit) return;
  const amount = moneyText(order.debit.amount, order.currencyCode);
  order.debit = undefined;
  happened(order, doer, 'undebited');
  for (const side of ['buyer', 'seller'] as const) {
    const text = `The debit note of ${amount} has ended with ${numberOf(order)}. Nobody owes it.`;
    notify(order[side], 'Debit note', text, orderPage(order, side));
  }
}

/** Leads the buyer to the page on which they say what they need of the trade service that they have chosen with the order. */
function askForService(order: OrderRow): void {
  const service = services.get(order.service);
  if (!service) return;
  const isOnOrder = service.navigation === FREIGHT && freightRow({ shipping_details: order.form?.shipping_details }, 'purchase', true);
  const text = `Tell us what you need for ${numberOf(order)}: ${service.name}`;
  notify(order.buyer, 'Your trade service', text, isOnOrder ? orderPage(order, 'buyer') : routingURL.SecuredServicesPage);
}

export const isLogistics = (order: OrderRow): boolean => order.orderCategory !== 'Trade Agreement';

/** The buyer can confirm the delivery, also when no carrier has announced it. */
export const isToReceive = (order: OrderRow): boolean =>
  order.deliveryPending ?? (isRunning(order) && !isLogistics(order) && !order.steps.some(({ action }) => action === 'delivered'));

/** How an order stands, in the words of one side. */
export function statusOf(order: OrderRow, side: Side): string {
  const isOwn = order.by === side;
  const words: Record<OrderState, string> = {
    created: isOwn ? 'Order Initiated' : 'Order Pending',
    confirmed: openAmendment(order) ? 'Amendment Pending' : 'Order Confirmed',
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
export const PAYMENT_STATUSES = ['Unpaid', 'Partially Paid', 'Payment sent', 'Paid'];

export function linesOf(order: OrderRow): OrderLine[] {
  if (order.lines) return order.lines;
  const { goods, quantity, unit, grandTotal } = order;
  return [
    {
      itemSourceId: '',
      itemSourceType: 'Product',
      itemName: goods,
      quantity,
      unitCode: unit,
      unitName: units.find(u => u.unit_code === unit)?.unit_description,
      rate: grandTotal / quantity,
      amount: grandTotal,
      amountWithTax: 0,
    },
  ];
}

/** All that is sold with an order, in short. */
export const goodsOf = (order: OrderRow) =>
  linesOf(order)
    .filter(isGoods)
    .map(({ itemName, quantity, unitCode }) => ({ itemName, quantity, unitCode }));

/** What lists and details of orders have in common. */
const viewBasics = (order: OrderRow) => ({
  docNumber: numberOf(order),
  tradeType: order.by === 'buyer' ? 'Buy' : 'Sell',
  buyerStatus: statusOf(order, 'buyer'),
  sellerStatus: statusOf(order, 'seller'),
  paymentStatusName: paymentStatusOf(order),
  grandTotal: order.grandTotal,
  currencyCode: order.currencyCode,
  paymentDueDate: order.paymentDueDate,
});
const viewParties = (order: OrderRow) => ({
  productKey: isLogistics(order) ? 'logistics' : 'commerce',
  customerOrganizationId: order.buyer,
  customerOrganizationName: nameOf(order.buyer),
  vendorOrganizationId: order.seller,
  vendorOrganizationName: nameOf(order.seller),
  createdAt: order.createdAt,
  requestPaymentGuarentee: order.requestPaymentGuarentee,
});

export const viewOrderRow = (order: OrderRow) => ({
  id: Number(order._id),
  ...viewBasics(order),
  ...viewParties(order),
  puchase_order: { id: documentId(order, 'buyer') },
  sale_order: { id: documentId(order, 'seller') },
  products: goodsOf(order),
});

export const viewPayments = (order: OrderRow) =>
  paymentsOf(order).map(p => ({
    id: Number(p._id),
    paymentStatus: hasArrived(p) ? 'Accepted' : p.status,
    paymentStatusName: hasArrived(p) ? 'Accepted' : p.status === 'Initiated' ? 'Waiting' : 'Rejected',
    transactionType: p.paymentModeName,
    amount: p.amount,
    currencyCode: p.currencyCode,
    paymentDate: p.paymentDate,
    paymentModeName: p.paymentModeName,
    // Only payments made elsewhere have to be confirmed by the other side.
    createdOrgId: p.way === 'outside' ? p.by : undefined,
    countedAt: p.arrivedAt,
  }));

/** An order as the document of one side shows it. */
export function viewOrder(call: Call, order: OrderRow, side: Side) {
  const amendment = openAmendment(order);
  const party = (who: Side) => {
    const row = profileOf(order[who]);
    const shown = viewProfile(call, row);
    return who === side ? shown : { ...shown, organization_id: organizationFor(call, row, isPartner(order[side], order[who])) };
  };
  return {
    ...viewParties(order),
    ...order.transport,
    id: documentId(order, side),
    orderId: Number(order._id),
    orderCategory: order.orderCategory,
    currencyCode: order.currencyCode,
    paymentStatusName: paymentStatusOf(order),
    customer_data: party('buyer'),
    vendor_data: party('seller'),
    order_data: {
      ...viewBasics(order),
      id: Number(order._id),
      referenceNumber: `REF-${order._id}`,
      consentId: `CN-${order._id}`,
      paymentDueAmount: dueOf(order),
      amendmentId: amendment?._id,
    },
    itemDocuments: linesOf(order),
    order_details: order.form?.order_details,
    shipping_details: order.form?.shipping_details,
    proposalId: order.answer?._id,
    steps: order.steps,
    debitNote: isRunning(order) ? order.debit : undefined,
    payments: viewPayments(order),
  };
}

/** What somebody reads of an order that they have just moved on. */
export function viewMoved(order: OrderRow, side: Side, createdAt: string) {
  const name = (who: Side) => nameOf(order[who]);
  const { grandTotal, currencyCode } = order;
  const facts = { createdAt, grandTotal, currencyCode };
  const [purchaseOrderId, saleOrderId] = [documentId(order, 'buyer'), documentId(order, 'seller')];
  if (order.state === 'closed') {
    const party = (who: Side) => ({ organization_id: { organization_name: name(who) } });
    const { docNumber, tradeType, customerOrganizationId, vendorOrganizationId } = viewOrderRow(order);
    const parties = { customerOrganizationId, vendorOrganizationId, customer_data: party('buyer'), vendor_data: party('seller') };
    return { order: { docNumber, tradeType, ...parties, ...facts, purchaseOrderId, saleOrderId } };
  }
  const shown = { order: { docNumber: numberOf(order) }, ...facts };
  return side === 'buyer'
    ? { purchaseOrderId, purchaseOrder: { ...shown, vendor_data: name('seller') } }
    : { saleOrderId, saleOrder: { ...shown, customer_data: name('buyer') } };
}

/** A change, beside the values that it would replace. */
export function viewAmendment(amendment: AmendmentRow) {
  const order = orders.need(amendment.order);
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

/** One side's answer to a change, which needs a yes of both. */
export function answerChange(call: Call, order: OrderRow, amendment: AmendmentRow, answer: 'Approved' | 'Rejected'): void {
  const { caller } = call;
  const own = businessOf(caller);
  const side = sideOf(order, own);
  amendment.answers[own] = answer;
  const isAgreed = Object.values(amendment.answers).every(a => a === 'Approved');
  if (isAgreed) amend(order, amendment);
  if (isAgreed || answer === 'Rejected') happened(order, side, isAgreed ? 'changed' : 'unchanged');
  const said = answer === 'Approved' ? 'has accepted the change to' : 'has rejected the change to';
  tellOther(order, side, { title: 'Change of an order', done: said });
}
/** Payments that were asked for move by as many days as the order's own. */
function moveRequests({ _id, paymentDueDate }: OrderRow, day?: string): void {
  const moved = Date.parse(dayOf(day)) - Date.parse(dayOf(paymentDueDate));
  if (!moved) return;
  for (const request of payments.filter(p => p.order === _id && p.status === 'Requested' && !!p.dueDate))
    request.dueDate = new Date(Date.parse(request.dueDate!) + moved).toISOString();
}
/** What both sides have said yes to becomes part of the order. */
function amend(order: OrderRow, { proposedValue: now }: AmendmentRow): void {
  const { order_details, shipping_details: way, ...form } = order.form ?? {};
  // An empty field changes nothing.
  const text = (key: string) => (now[key] as string | undefined) || undefined;
  const place = text('placeOfDischarge');
  const port = ports.find(({ name }) => name === place);
  const country = countries.get(port?.country);
  moveRequests(order, text('paymentDueDate') ?? order.paymentDueDate);
  order.paymentDueDate = text('paymentDueDate') ?? order.paymentDueDate;
  if (isLogistics(order)) order.transport = { ...order.transport, ...now };
  order.form = {
    ...form,
    // The two forms for orders keep their terms under different names.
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
 * Whether a lender can stand in for these orders, if they are guaranteed: there is a day to pay, the caller has agreed to their own
 * loan, and the buyer's credit line reaches for all of them together.
 */
export function checkLoans(all: readonly LentOrder[], own: string, hasConsent: boolean): void {
  const guaranteed = all.filter(order => order.requestPaymentGuarentee);
  for (const order of guaranteed) checkDueDay(order);
  if (!hasConsent && guaranteed.some(({ buyer }) => buyer === own)) refuse('Please give consent to the payment guarantee first');
  for (const buyer of new Set(guaranteed.map(order => order.buyer)))
    checkGuarantee(
      buyer,
      guaranteed.filter(order => order.buyer === buyer),
    );
}
type LentOrder = Pick<OrderRow, 'buyer' | 'requestPaymentGuarentee' | 'paymentDueDate' | 'grandTotal' | 'currencyCode'>;
