import type { OmsOrderDetail, OmsOtpRequest } from '@app/records/orders';
import { isTransport, statusOf } from './order-detail/order-standing';
import type { Side } from './order-sides';

export type Control = 'acceptBtn' | 'rejectBtn' | 'withdrawBtn' | 'closeOrderBtn';
export type OrderState = 'Accepted' | 'Rejected' | 'Withdrawn' | 'Initialized' | 'Closed' | 'Confirmed';

/** Something that one side can do with an order: the button, and the state that the order takes by it. */
export interface Move {
  control: Control;
  state: OrderState;
  /** The words on the button. */
  name: string;
  /** What reports call the tap. */
  event?: 'Tap on Accept' | 'Tap on Close Order' | 'Tap on Withdraw';
}

const accept: Move = { control: 'acceptBtn', state: 'Accepted', name: 'accept-order', event: 'Tap on Accept' };
export const reject: Move = { control: 'rejectBtn', state: 'Rejected', name: 'reject' };
const withdraw: Move = { control: 'withdrawBtn', state: 'Withdrawn', name: 'withdraw-order', event: 'Tap on Withdraw' };
const close: Move = { control: 'closeOrderBtn', state: 'Initialized', name: 'close-order', event: 'Tap on Close Order' };
const confirmClosure: Move = { ...close, state: 'Closed' };
const refuseClosure: Move = { control: 'rejectBtn', state: 'Confirmed', name: 'keep-order-open' };
const takeBackClosure: Move = { control: 'withdrawBtn', state: 'Confirmed', name: 'take-closure-back', event: 'Tap on Withdraw' };

/** What a side may do, by how the order stands for it: the way out first, the next step last. */
const MOVES: Record<string, readonly Move[]> = {
  'Order Pending': [reject, accept],
  'Order Initiated': [withdraw],
  'Order Confirmed': [close],
  'Closure Pending': [refuseClosure, confirmClosure],
  'Closure Initiated': [takeBackClosure],
};
export function movesOf(order: OmsOrderDetail, side: Side): readonly Move[] {
  const { grandTotal, currencyCode } = order.order_data;
  return (MOVES[statusOf(order, side)] ?? []).filter(({ control }) => {
    // Nobody says yes to a sum that can't be read.
    if (control === 'acceptBtn') return grandTotal !== undefined && !!currencyCode;
    // No order can be taken back from a carrier.
    return control !== 'withdrawBtn' || !isTransport(order);
  });
}

interface Standing {
  side: Side;
  isPaid: boolean;
  isGuaranteed: boolean;
  /** Whether the signed-in business is the one that pays. */
  isCustomer: boolean;
}
/**
 * How a change of state is confirmed. "consent" leads on to the code; "closeDialog" and "closeSheet" do so when the user
 * wants to go on; the other two dialogs make the change themselves.
 */
export type Road = 'consent' | 'code' | 'rejectDialog' | 'withdrawDialog' | 'closeDialog' | 'closeSheet';

export function roadOf(control: Control, state: string, { side, isPaid, isGuaranteed, isCustomer }: Standing): Road {
  if (state === 'Accepted') return side === 'purchase' && isGuaranteed && isCustomer ? 'consent' : 'code';
  if (state === 'Closed') return 'code';
  if (control === 'rejectBtn') return 'rejectDialog';
  if (control === 'withdrawBtn') return 'withdrawDialog';
  return isPaid ? 'closeDialog' : 'closeSheet';
}

/** What the code is asked for that confirms a state. */
export const CODE_FOR: Record<string, OmsOtpRequest['actionType']> = {
  Accepted: 'Order Approved',
  Closed: 'Order Closure',
  Initialized: 'Closure Initiation',
};
