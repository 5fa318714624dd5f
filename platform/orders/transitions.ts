import { storedDay } from '@app/core/days';
import { amountText } from '@app/core/money';
import type { OrderStep } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { freightRow } from '@app/zoltra-oms/order-detail/order-freight';
import { nameOf } from '../businesses/organizations';
import { businessOf } from '../callers';
import { checkDueDay, checkGuarantee, updateLoanOffer } from '../credit/guarantee';
import type { Call } from '../endpoint';
import { countries } from '../lists/countries';
import { moneyText } from '../lists/currencies';
import { ports } from '../lists/ports';
import { answers } from '../market/answers';
import { payments } from '../money/payments';
import { translationsOf, fillSentence, type Sentence } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { FREIGHT, services } from '../services/trade-services';
import { refuse } from '../world';
import type { AmendmentRow } from './amendments';
import {
  arrivalStep,
  deliveryNoteId,
  recordStep,
  isLogistics,
  isRunning,
  orderNumberOf,
  orderPage,
  type OrderRow,
  type OrderState,
  type Side,
  sideOf,
  notifyOtherSide,
} from './orders';
import { goodsOf } from './orders.view';

/** A step with which one side changes the state of an order. */
interface Transition {
  from: OrderState;
  to: OrderState;
  /** Who may take it. The "asker" has made the order, or asked to close it; the "answerer" is the other side. */
  who: 'asker' | 'answerer' | 'both';
  /** The purpose of the one-time code that confirms it, if it needs one. */
  code?: string;
  step: OrderStep['action'];
  /** The notification to the other side. */
  says: Sentence;
}
/** By the status that the app sends. */
export const TRANSITIONS: Record<string, Transition> = {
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

/** Whether this side may take the step now. */
export function isTurnOf(order: OrderRow, side: Side, { from, who }: Transition): boolean {
  if (order.state !== from) return false;
  if (who === 'both') return true;
  const asker = order.state === 'closing' ? order.closureBy : order.placedBy;
  return who === 'asker' ? side === asker : side !== asker;
}

/** Takes the step, with everything that follows from it, and returns its time. */
export function applyTransition(call: Call, order: OrderRow, { to, step, says }: Transition): string {
  const { caller } = call;
  const side = sideOf(order, businessOf(caller));
  order.state = to;
  order.closureBy = to === 'closing' ? side : undefined;
  if (step === 'closed') endDebit(order, side);
  const at = recordStep(order, side, step);
  if (step === 'accepted') askForService(order);
  if (step === 'accepted' || step === 'closed') updateLoanOffer(order);
  if (step === 'rejected' || step === 'withdrawn') reopenAnswer(order);
  notifyOtherSide(order, side, { title: 'Order {order}', says });
  return at;
}

/** The order has failed, but the proposal behind it still holds, so the buyer can order again. */
function reopenAnswer({ answer }: OrderRow): void {
  const proposal = answers.get(answer?._id);
  if (answer && proposal) proposal.status = answer.status;
}

/** Ends a debit note that the buyer hasn't accepted when its order is closed, and notifies both sides. */
function endDebit(order: OrderRow, actor: Side): void {
  if (!order.debitNote) return;
  const amount = moneyText(order.debitNote.amount, order.currencyCode);
  order.debitNote = undefined;
  recordStep(order, actor, 'undebited');
  const text = fillSentence('The debit note of {amount} has ended with {order}. Nobody owes it.', { amount, order: orderNumberOf(order) });
  for (const side of ['buyer', 'seller'] as const) notify(order[side], 'Debit note', text, orderPage(order, side));
}

/** Asks the buyer to describe what they need of the trade service that they chose with the order. */
function askForService(order: OrderRow): void {
  const service = services.get(order.service);
  if (!service) return;
  const isOnOrder = service.navigation === FREIGHT && freightRow({ shipping_details: order.form?.shipping_details }, 'purchase', true);
  const values = { order: orderNumberOf(order), service: translationsOf(service.name) };
  const text = fillSentence('Tell us what you need for {order}: {service}', values);
  notify(order.buyer, 'Your trade service', text, isOnOrder ? orderPage(order, 'buyer') : routingURL.SecuredServicesPage);
}

/** Records one side's decision on a change. The change needs the consent of both. */
export function decideAmendment(call: Call, order: OrderRow, amendment: AmendmentRow, decision: 'Approved' | 'Rejected'): void {
  const { caller } = call;
  const own = businessOf(caller);
  const side = sideOf(order, own);
  amendment.decisions[own] = decision;
  const isAgreed = Object.values(amendment.decisions).every(a => a === 'Approved');
  if (isAgreed) applyAmendment(order, amendment);
  if (isAgreed || decision === 'Rejected') recordStep(order, side, isAgreed ? 'changed' : 'unchanged');
  const says = decision === 'Approved' ? '{name} has accepted the change to {order}.' : '{name} has rejected the change to {order}.';
  notifyOtherSide(order, side, { title: 'Change of an order', says });
}
/** Moves the due days of payment requests by as many days as that of their order. */
function movePaymentRequests({ _id, paymentDueDate }: OrderRow, day?: string): void {
  const moved = Date.parse(storedDay(day)) - Date.parse(storedDay(paymentDueDate));
  if (!moved) return;
  for (const request of payments.filter(p => p.order === _id && p.status === 'Requested' && !!p.dueDate))
    request.dueDate = new Date(Date.parse(request.dueDate!) + moved).toISOString();
}
/** Applies a change to which both sides have agreed. */
function applyAmendment(order: OrderRow, { proposedValue: changes }: AmendmentRow): void {
  const { order_details, shipping_details: shipping, ...form } = order.form ?? {};
  // An empty field changes nothing.
  const place = changes.placeOfDischarge;
  const port = ports.find(({ name }) => name === place);
  const country = countries.get(port?.country);
  movePaymentRequests(order, changes.paymentDueDate || order.paymentDueDate);
  order.paymentDueDate = changes.paymentDueDate || order.paymentDueDate;
  if (isLogistics(order)) order.transport = { ...order.transport, ...changes };
  order.form = {
    ...form,
    // The two forms for orders keep their terms under different names.
    order_details: changes.paymentTerms
      ? { ...order_details, payment_terms: changes.paymentTerms, terms_and_cond: undefined }
      : order_details,
    shipping_details: {
      ...shipping,
      expected_ship_date: changes.departureDate || shipping?.expected_ship_date,
      expected_date_of_arrival: changes.shipmentExpectedArrivalDate || shipping?.expected_date_of_arrival,
      incoterms: changes.shipmentIncoTermsName ? { _id: '', category_name: changes.shipmentIncoTermsName } : shipping?.incoterms,
      port_of_arrival: place ? [port ?? { _id: '', name: place }] : shipping?.port_of_arrival,
      destination_of_arrival: country ? [country] : shipping?.destination_of_arrival,
    },
  };
}

/**
 * Refuses guaranteed orders that no lender can pay. Each needs a due day, the buyer's consent to the loan if the caller is the buyer, and
 * the buyer's credit line must cover all of them together.
 */
export function checkGuarantees(all: readonly GuaranteedOrder[], own: string, hasConsent: boolean): void {
  const guaranteed = all.filter(order => order.requestPaymentGuarentee);
  for (const order of guaranteed) checkDueDay(order);
  if (!hasConsent && guaranteed.some(({ buyer }) => buyer === own)) refuse('Please give consent to the payment guarantee first');
  for (const buyer of new Set(guaranteed.map(order => order.buyer)))
    checkGuarantee(
      buyer,
      guaranteed.filter(order => order.buyer === buyer),
    );
}
type GuaranteedOrder = Pick<OrderRow, 'buyer' | 'requestPaymentGuarentee' | 'paymentDueDate' | 'grandTotal' | 'currencyCode'>;

/** Marks the goods of an order as arrived, and asks the buyer to confirm that. */
export function announceDelivery(order: OrderRow): void {
  if (!isRunning(order) || arrivalStep(order)) return;
  order.deliveryPending = true;
  recordStep(order, 'seller', 'arrived');
  const goods = goodsOf(order).map(({ itemName, quantity, unitCode }) => `${amountText(quantity)} ${unitCode} ${itemName}`);
  const text = fillSentence('{name} delivered {goods}. Please confirm.', { name: nameOf(order.seller), goods: goods.join(' + ') });
  notify(order.buyer, 'Delivery note', text, deliveryNotePage(order));
}
export const deliveryNotePage = (order: OrderRow): string => `${routingURL.DeliveryNoteListPage}/${deliveryNoteId(order)}`;
