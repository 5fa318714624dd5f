import { dayOf } from '@app/core/days';
import { amountText } from '@app/core/money';
import type { OrderStep } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { freightRow } from '@app/zoltra-oms/order-detail/order-freight';
import type { Call } from '../area';
import { nameOf } from '../businesses/organizations';
import { businessOf } from '../callers';
import { checkDueDay, checkGuarantee, offerLoan } from '../credit/guarantee';
import { countries } from '../lists/countries';
import { moneyText } from '../lists/currencies';
import { ports } from '../lists/ports';
import { answers } from '../market/answers';
import { payments } from '../money/payments';
import { known, say, type Sentence } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { FREIGHT, services } from '../services/trade-services';
import { refuse } from '../world';
import type { AmendmentRow } from './amendments';
import {
  cameWith,
  happened,
  isLogistics,
  isRunning,
  numberOf,
  orderPage,
  type OrderRow,
  type OrderState,
  type Side,
  sideOf,
  tellOther,
} from './orders';
import { goodsOf } from './orders.view';

/** A step that one side takes with an order. */
export interface Move {
  from: OrderState;
  to: OrderState;
  /** Who may: the side that has made the order, or asked to close it; the one that has to answer; or both. */
  who: 'asker' | 'answerer' | 'both';
  /** The purpose of the code that confirms it, if it needs one. */
  code?: string;
  step: OrderStep['action'];
  /** What the other side reads. */
  says: Sentence;
}
/** By the status that the app asks for. */
export const MOVES: Record<string, Move> = {
  Accepted: {
    from: 'created',
    to: 'confirmed',
    who: 'answerer',
    code: 'Order Approved',
    step: 'accepted',
    says: '{name} has accepted {order}.',
  },
  Rejected: { from: 'created', to: 'rejected', who: 'answerer', step: 'rejected', says: '{name} has rejected {order}.' },
  Withdrawn: { from: 'created', to: 'withdrawn', who: 'asker', step: 'withdrawn', says: '{name} has withdrawn {order}.' },
  Initialized: {
    from: 'confirmed',
    to: 'closing',
    who: 'both',
    code: 'Closure Initiation',
    step: 'closing',
    says: '{name} asks to close {order}.',
  },
  Closed: { from: 'closing', to: 'closed', who: 'answerer', code: 'Order Closure', step: 'closed', says: '{name} has closed {order}.' },
  Confirmed: { from: 'closing', to: 'confirmed', who: 'both', step: 'kept', says: '{name} does not yet want to close {order}.' },
};

/** Whether it is up to this side now. */
export function isTurnOf(order: OrderRow, side: Side, { from, who }: Move): boolean {
  const asker = order.state === 'closing' ? order.closureBy : order.by;
  return order.state === from && (who === 'both' || (who === 'asker') === (side === asker));
}

/** Takes the step, with all that follows from it, and answers when. */
export function move(call: Call, order: OrderRow, { to, step, says }: Move): string {
  const { caller } = call;
  const side = sideOf(order, businessOf(caller));
  order.state = to;
  order.closureBy = to === 'closing' ? side : undefined;
  if (step === 'closed') endDebit(order, side);
  const at = happened(order, side, step);
  if (step === 'accepted') askForService(order);
  if (step === 'accepted' || step === 'closed') offerLoan(order);
  if (step === 'rejected' || step === 'withdrawn') reopenAnswer(order);
  tellOther(order, side, { title: 'Order {order}', says });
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
  const text = say('The debit note of {amount} has ended with {order}. Nobody owes it.', { amount, order: numberOf(order) });
  for (const side of ['buyer', 'seller'] as const) notify(order[side], 'Debit note', text, orderPage(order, side));
}

/** Leads the buyer to the page on which they say what they need of the trade service that they have chosen with the order. */
function askForService(order: OrderRow): void {
  const service = services.get(order.service);
  if (!service) return;
  const isOnOrder = service.navigation === FREIGHT && freightRow({ shipping_details: order.form?.shipping_details }, 'purchase', true);
  const values = { order: numberOf(order), service: known(service.name) };
  const text = say('Tell us what you need for {order}: {service}', values);
  notify(order.buyer, 'Your trade service', text, isOnOrder ? orderPage(order, 'buyer') : routingURL.SecuredServicesPage);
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
  const says = answer === 'Approved' ? '{name} has accepted the change to {order}.' : '{name} has rejected the change to {order}.';
  tellOther(order, side, { title: 'Change of an order', says });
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
  const place = now.placeOfDischarge;
  const port = ports.find(({ name }) => name === place);
  const country = countries.get(port?.country);
  moveRequests(order, now.paymentDueDate || order.paymentDueDate);
  order.paymentDueDate = now.paymentDueDate || order.paymentDueDate;
  if (isLogistics(order)) order.transport = { ...order.transport, ...now };
  order.form = {
    ...form,
    // The two forms for orders keep their terms under different names.
    order_details: now.paymentTerms ? { ...order_details, payment_terms: now.paymentTerms, terms_and_cond: undefined } : order_details,
    shipping_details: {
      ...way,
      expected_ship_date: now.departureDate || way?.expected_ship_date,
      expected_date_of_arrival: now.shipmentExpectedArrivalDate || way?.expected_date_of_arrival,
      incoterms: now.shipmentIncoTermsName ? { _id: '', category_name: now.shipmentIncoTermsName } : way?.incoterms,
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

/** The goods of an order are there, and its buyer is asked to confirm that. */
export function arrive(order: OrderRow): void {
  if (!isRunning(order) || cameWith(order)) return;
  order.deliveryPending = true;
  happened(order, 'seller', 'arrived');
  const goods = goodsOf(order).map(({ itemName, quantity, unitCode }) => `${amountText(quantity)} ${unitCode} ${itemName}`);
  const text = say('{name} delivered {goods}. Please confirm.', { name: nameOf(order.seller), goods: goods.join(' + ') });
  notify(order.buyer, 'Delivery note', text, notePage(order));
}
export const notePage = (order: OrderRow): string => `${routingURL.DeliveryNoteListPage}/${order._id}`;
