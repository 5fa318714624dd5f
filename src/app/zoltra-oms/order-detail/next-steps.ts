import { storedDay } from '@app/core/dates';
import { sumText } from '@app/core/money';
import { isAbroad } from '@app/core/session';
import { translate } from '@app/core/words';
import type { OmsOrderDetail, OrderPayment } from '@app/records/orders';
import { type Control, type StatusAction, statusActionsOf } from '../status-actions';
import { isAutomatic, type Side } from '../order-sides';
import { deliveryOf } from './delivery';
import { canRecord, dueText, isDue, isRunning, isTransport, openAmount, partnerOf, statusOf, waitingPayments } from './order-status';

/** The actions on the page of an order, named by the translation keys of their buttons. */
export type OrderAction =
  'accept-order' | 'confirm-delivery' | 'check-the-payment' | 'pay-now' | 'record-payment' | 'close-order' | 'order-again';
/** What the other side can be reminded of. */
export type Reminder = 'order-acceptance' | 'order-payment' | 'order-closure';

/** A step that is still ahead, as one side reads it. */
export interface Step {
  title: string;
  text: string;
  /** The action for this step. It is the main button at the foot of the page, unless an earlier step has one. */
  action?: OrderAction;
  /** A second action, which gets a small button. */
  also?: OrderAction;
  reminder?: Reminder;
}
export interface NextSteps {
  /** The main button of the page; none while this side can only wait. */
  mainAction?: OrderAction;
  /** All steps that are still ahead, the next one first. */
  steps: Step[];
}

interface OrderFlags {
  isDisputed?: boolean;
  /** A change is proposed, and this side has already accepted or rejected it. */
  isChangeAnswered?: boolean;
}

/** What an order needs next, and from whom. */
export function nextOrderSteps(
  order: OmsOrderDetail,
  side: Side,
  { isDisputed = false, isChangeAnswered = false }: OrderFlags = {},
): NextSteps {
  const status = statusOf(order, side);
  const isBuyer = side === 'purchase';
  const isTransportOrder = isTransport(order);
  const delivery = deliveryOf(order);
  const { paymentDueAmount: due, currencyCode: currency } = order.order_data;
  const isPaid = due !== undefined && due <= 0;
  const unpaid = isTransportOrder ? due : openAmount(order);
  const steps: Step[] = [];
  const add = (title: string, text: string, more: Omit<Step, 'title' | 'text'> = {}, amount = unpaid) => {
    const about = { name: partnerOf(order, side), amount: amount ? sumText({ amount, currency }) : '' };
    steps.push({ title: translate(title), text: translate(text, about), ...more });
  };
  const can = (control: Control) => statusActionsOf(order, side).some(move => move.control === control);
  // Transport orders have no reminders.
  const remind = (reminder: Reminder) => (isTransportOrder ? {} : { reminder });

  // An order stays confirmed while a change of it is being discussed.
  const isConfirmed = ['Order Confirmed', 'Amendment Pending'].includes(status);
  // Confirming the delivery comes first, because the payment, a change or the closure can wait.
  if (isRunning(status) && delivery === 'arrived') {
    if (isBuyer) add('confirm-delivery', 'they-say-goods-came', { [isConfirmed ? 'action' : 'also']: 'confirm-delivery' });
    else add('wait-for-delivery', 'wait-for-delivery-text');
  }

  // Each side has a status of its own: "Initiated" means that it waits for the other side, "Pending" that the other side waits for it.
  switch (status) {
    case 'Order Initiated':
      add('wait-for-answer', isTransportOrder ? 'wait-for-carrier-text' : 'wait-for-answer-text', remind('order-acceptance'));
      break;
    case 'Order Pending': {
      const action = can('acceptBtn') ? 'accept-order' : undefined;
      add('answer-the-order', isTransportOrder ? 'answer-the-transport-text' : 'answer-the-order-text', { action });
      break;
    }
    case 'Amendment Pending':
      if (isChangeAnswered) add('wait-for-change', 'wait-for-change-text');
      else add('decide-the-change', 'decide-the-change-text');
      break;
    // When an order is closed before it is paid, the text names the open amount instead of calling everything done.
    case 'Closure Initiated':
      add('wait-for-closure', unpaid ? 'wait-for-closure-unpaid' : 'wait-for-closure-text', remind('order-closure'));
      break;
    case 'Closure Pending':
      add('confirm-the-closure', unpaid ? 'confirm-the-closure-unpaid' : 'confirm-the-closure-text');
      break;
    case 'Order Closed':
      return { steps, mainAction: waitingPayments(order, side).toDecide.length ? 'check-the-payment' : undefined };
  }
  // The proposal behind an order that came to nothing is still valid.
  if (order.orderAgain) add('order-again', 'order-again-text', { action: 'order-again' });

  const isPayable = isTransportOrder ? status === 'Order Confirmed' : isConfirmed;
  const payment = isPayable && !isPaid ? [paymentStep(order, side)] : [];
  // The payment comes after the delivery if it is due later. One that was made already, and waits for an answer, comes first.
  const arrivalDay = storedDay(order.shipping_details?.expected_date_of_arrival);
  const isDueLater = !!arrivalDay && storedDay(order.order_data.paymentDueDate) > arrivalDay;
  const isPaidLater = isDueLater && !waitingPayments(order, side).waiting.length;
  if (!isPaidLater) steps.push(...payment);
  // The delivery can't be confirmed any more once the order is closed.
  if (isRunning(status) && delivery === 'open') {
    const [title, text] = isBuyer ? ['wait-for-goods', 'wait-for-goods-text'] : ['deliver-goods', 'deliver-goods-text'];
    add(title, text, { also: order.deliveryNote === undefined ? undefined : 'confirm-delivery' });
  }
  if (isPaidLater) steps.push(...payment);
  const isToClose = status === 'Order Confirmed' && isPaid;
  // Closing becomes the main action only when the order is undisputed, paid and delivered.
  const isDone = !isDisputed && (isTransportOrder || isPaid) && (!delivery || delivery === 'received');
  const also = can('closeOrderBtn') && !isDone ? 'close-order' : undefined;
  if (isToClose) add('close-the-order', 'both-sides-close', { also });
  if (order.debitNote && isRunning(status))
    add('open-debit-note', isBuyer ? 'debit-note-asked' : 'debit-note-waits', {}, order.debitNote.amount);
  if (!isToClose && (isConfirmed || ['Order Initiated', 'Order Pending'].includes(status)))
    add('order-closed', 'both-sides-close', { also });

  let mainAction = steps.find(({ action }) => action)?.action;
  if (!mainAction && isDone && can('closeOrderBtn')) mainAction = 'close-order';
  if (!mainAction && canCopy(order, side)) mainAction = 'order-again';
  return { steps, mainAction };
}

/** The actions of a step that get a small button below its text. */
export const smallActions = ({ action, also }: Step, next: NextSteps): OrderAction[] =>
  [action, also].filter(one => one !== undefined && one !== next.mainAction) as OrderAction[];

/** The status changes with a button at the foot of the page. Closing the order gets one only as the main action. */
export const footerActions = (order: OmsOrderDetail, side: Side, { mainAction }: NextSteps): StatusAction[] =>
  statusActionsOf(order, side).filter(({ state, name }) => state !== 'Initialized' || name === mainAction);

/** Whether the buyer can reuse what they typed for an order that was rejected or withdrawn. */
function canCopy(order: OmsOrderDetail, side: Side): boolean {
  const isOff = ['Order Rejected', 'Order Withdrawn'].includes(statusOf(order, side));
  return isOff && side === 'purchase' && order.order_data.tradeType === 'Buy' && !order.proposalId && !isTransport(order);
}

/** The next payment step of an order that isn't fully paid. */
function paymentStep(order: OmsOrderDetail, side: Side): Step {
  const { paymentDueAmount, currencyCode } = order.order_data;
  const { toDecide, withPartner } = waitingPayments(order, side);
  const name = partnerOf(order, side);
  const stepAbout = (title: string, text: string, [{ amount, currencyCode: currency }]: OrderPayment[]): Step => ({
    title: translate(title),
    text: translate(text, { name, amount: amount ? sumText({ amount, currency }) : '' }),
  });
  if (toDecide.length) {
    const action = isDue(order, side) ? 'check-the-payment' : undefined;
    return { ...stepAbout('check-the-payment', 'check-the-payment-text', toDecide), action };
  }
  if (withPartner.length && !openAmount(order)) {
    const recorded = withPartner.filter(payment => !isAutomatic(payment));
    if (recorded.length) return stepAbout('wait-for-payment-answer', 'wait-for-payment-answer-text', recorded);
    // Payments by the gateway or a lender don't have to be confirmed by the other side.
    return stepAbout('wait-for-the-money', 'wait-for-the-money-text', withPartner);
  }
  if (paymentDueAmount === undefined) return { title: translate('balance-unknown'), text: translate('balance-unknown-text') };

  const due = dueText(order);
  const action = canRecord(order, side) ? 'record-payment' : undefined;
  if (side === 'sale') {
    return { title: translate('wait-for-payment'), text: due, action, reminder: action && 'order-payment' };
  }
  const pay = (how: string) => ({ title: translate('pay-for-the-order'), text: [due, how].filter(Boolean).join(' · ') });
  // Payments to carriers aren't recorded in the app.
  if (isTransport(order)) return pay(translate('pay-the-carrier-text', { name }));
  // The gateway takes only rupees, from banks in India.
  if (currencyCode !== 'INR' || isAbroad()) return { ...pay(translate('pay-the-seller-text', { name })), action };
  // Recording a payment is for buyers who pay outside the app.
  return { ...pay(translate('pay-here-or-record')), action: 'pay-now', also: 'record-payment' };
}
