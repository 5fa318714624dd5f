import { sumText } from '@app/core/money';
import { isAbroad } from '@app/core/session';
import { translate } from '@app/core/words';
import type { OmsOrderDetail, OrderPayment } from '@app/records/orders';
import { type Control, type Move, movesOf } from '../order-moves';
import type { Side } from '../order-sides';
import { deliveryOf } from './delivery';
import { canRecord, dueBy, isDue, isRunning, isTransport, openAmount, partnerOf, statusOf, waitingPayments } from './order-standing';

/** What somebody can do on the page of an order, by the words on its button. */
export type Deed = 'accept-order' | 'confirm-delivery' | 'check-the-payment' | 'pay-now' | 'record-payment' | 'close-order' | 'order-again';
/** What the other side can be reminded of. */
export type Reminder = 'order-acceptance' | 'order-payment' | 'order-closure';

/** Something that is still to come, as one side reads it. */
export interface Step {
  title: string;
  text: string;
  /** The button for it: at the foot of the page, unless an earlier step has that place. */
  deed?: Deed;
  /** What else can be done about it, with a small button. */
  also?: Deed;
  reminder?: Reminder;
}
export interface Next {
  /** The main button of the page; none while this side can only wait. */
  deed?: Deed;
  /** All that is still to come: what is next, then what follows. */
  steps: Step[];
}

interface Known {
  isDisputed?: boolean;
  /** A change is proposed, and this side has said what it thinks of it. */
  isChangeAnswered?: boolean;
}

/** What an order needs next, and from whom. */
export function nextOf(order: OmsOrderDetail, side: Side, { isDisputed = false, isChangeAnswered = false }: Known = {}): Next {
  const status = statusOf(order, side);
  const isBuyer = side === 'purchase';
  const isCarried = isTransport(order);
  const delivery = deliveryOf(order);
  const { paymentDueAmount: due, currencyCode: currency } = order.order_data;
  const isPaid = due !== undefined && due <= 0;
  const open = isCarried ? due : openAmount(order);
  const steps: Step[] = [];
  const add = (title: string, text: string, more: Omit<Step, 'title' | 'text'> = {}, amount = open) => {
    const about = { name: partnerOf(order, side), amount: amount ? sumText({ amount, currency }) : '' };
    steps.push({ title: translate(title), text: translate(text, about), ...more });
  };
  const can = (control: Control) => movesOf(order, side).some(move => move.control === control);
  const remind = (reminder: Reminder) => (isCarried ? {} : { reminder });

  const isOpen = ['Order Confirmed', 'Amendment Pending'].includes(status);
  // What came is confirmed first; the money may have time, and so may a change or the closure.
  if (isRunning(status) && delivery === 'arrived') {
    if (isBuyer) add('confirm-delivery', 'they-say-goods-came', { [isOpen ? 'deed' : 'also']: 'confirm-delivery' });
    else add('wait-for-delivery', 'wait-for-delivery-text');
  }

  switch (status) {
    case 'Order Initiated':
      add('wait-for-answer', isCarried ? 'wait-for-carrier-text' : 'wait-for-answer-text', remind('order-acceptance'));
      break;
    case 'Order Pending': {
      const deed = can('acceptBtn') ? 'accept-order' : undefined;
      add('answer-the-order', isCarried ? 'answer-the-transport-text' : 'answer-the-order-text', { deed });
      break;
    }
    case 'Amendment Pending':
      if (isChangeAnswered) add('wait-for-change', 'wait-for-change-text');
      else add('decide-the-change', 'decide-the-change-text');
      break;
    // Who closes an order that isn't paid doesn't say that nothing is left to do.
    case 'Closure Initiated':
      add('wait-for-closure', open ? 'wait-for-closure-unpaid' : 'wait-for-closure-text', remind('order-closure'));
      break;
    case 'Closure Pending':
      add('confirm-the-closure', open ? 'confirm-the-closure-unpaid' : 'confirm-the-closure-text');
      break;
    case 'Order Closed':
      return { steps, deed: waitingPayments(order, side).toDecide.length ? 'check-the-payment' : undefined };
  }
  if (order.orderAgain) add('order-again', 'order-again-text', { deed: 'order-again' });

  // What was agreed is due all the same while a change of it is talked about.
  if (!isPaid && (isCarried ? status === 'Order Confirmed' : isOpen)) steps.push(moneyStep(order, side));
  // Once the order is closed nobody can say that the goods are there.
  if (isRunning(status) && delivery === 'open') {
    const [title, text] = isBuyer ? ['wait-for-goods', 'wait-for-goods-text'] : ['deliver-goods', 'deliver-goods-text'];
    add(title, text, { also: order.deliveryNote === undefined ? undefined : 'confirm-delivery' });
  }
  const isToClose = status === 'Order Confirmed' && isPaid;
  // Nobody is led to close what is disputed, or what isn't paid and delivered.
  const isDone = !isDisputed && (isCarried || isPaid) && (!delivery || delivery === 'received');
  const also = can('closeOrderBtn') && !isDone ? 'close-order' : undefined;
  if (isToClose) add('close-the-order', 'both-sides-close', { also });
  if (order.debitNote && isRunning(status))
    add('open-debit-note', isBuyer ? 'debit-note-asked' : 'debit-note-waits', {}, order.debitNote.amount);
  if (!isToClose && (isOpen || ['Order Initiated', 'Order Pending'].includes(status))) add('order-closed', 'both-sides-close', { also });

  const last = isDone && can('closeOrderBtn') ? 'close-order' : canCopy(order, side) ? 'order-again' : undefined;
  return { steps, deed: steps.find(({ deed }) => deed)?.deed ?? last };
}

/** What has only a small button, right below the text of its step. */
export const smallDeeds = ({ deed, also }: Step, next: Next): Deed[] =>
  [deed, also].filter(one => one !== undefined && one !== next.deed) as Deed[];

/** The changes of the order that have a button at the foot of the page. Closing it has one there once nothing else is to be done. */
export const movesAtFoot = (order: OmsOrderDetail, side: Side, { deed }: Next): Move[] =>
  movesOf(order, side).filter(({ state, name }) => state !== 'Initialized' || name === deed);

/** What its buyer has typed came to nothing, and needn't be typed again. */
function canCopy(order: OmsOrderDetail, side: Side): boolean {
  const isOff = ['Order Rejected', 'Order Withdrawn'].includes(statusOf(order, side));
  return isOff && side === 'purchase' && order.order_data.tradeType === 'Buy' && !order.proposalId && !isTransport(order);
}

/** What is next with the money of an order that isn't paid in full. */
function moneyStep(order: OmsOrderDetail, side: Side): Step {
  const { paymentDueAmount, currencyCode } = order.order_data;
  const { toDecide, withPartner } = waitingPayments(order, side);
  const name = partnerOf(order, side);
  const about = (title: string, text: string, [{ amount, currencyCode: currency }]: OrderPayment[]): Step => ({
    title: translate(title),
    text: translate(text, { name, amount: amount ? sumText({ amount, currency }) : '' }),
  });
  if (toDecide.length) {
    const deed = isDue(order, side) ? 'check-the-payment' : undefined;
    return { ...about('check-the-payment', 'check-the-payment-text', toDecide), deed };
  }
  if (withPartner.length && !openAmount(order)) {
    const recorded = withPartner.filter(({ createdOrgId }) => !!createdOrgId);
    if (recorded.length) return about('wait-for-payment-answer', 'wait-for-payment-answer-text', recorded);
    // Nobody is asked about what a gateway or a lender pays.
    return about('wait-for-the-money', 'wait-for-the-money-text', withPartner);
  }
  if (paymentDueAmount === undefined) return { title: translate('balance-unknown'), text: translate('balance-unknown-text') };

  const by = dueBy(order);
  const deed = canRecord(order, side) ? 'record-payment' : undefined;
  if (side === 'sale') {
    return { title: translate('wait-for-payment'), text: by, deed, reminder: deed && 'order-payment' };
  }
  const pay = (how: string) => ({ title: translate('pay-for-the-order'), text: [by, how].filter(Boolean).join(' · ') });
  // What carriers get isn't kept here.
  if (isTransport(order)) return pay(translate('pay-the-carrier-text', { name }));
  // The gateway takes only rupees, from banks in India.
  if (currencyCode !== 'INR' || isAbroad()) return { ...pay(translate('pay-the-seller-text', { name })), deed };
  // Recording it is for those who pay elsewhere.
  return { ...pay(translate('pay-here-or-record')), deed: 'pay-now', also: 'record-payment' };
}
