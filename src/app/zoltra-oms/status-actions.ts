import type { OmsOrderDetail, OmsOtpRequest } from '@app/records/orders';
import { isTransport, statusOf } from './order-detail/order-status';
import type { Side } from './order-sides';

export type Control = 'acceptBtn' | 'rejectBtn' | 'withdrawBtn' | 'closeOrderBtn';
/** The states that an action sets. "Initialized" requests the closure, "Closed" agrees to it, and "Confirmed" keeps the order open. */
type OrderState = 'Accepted' | 'Rejected' | 'Withdrawn' | 'Initialized' | 'Closed' | 'Confirmed';

/** An action that one side can take on an order: its button, and the state that it sets. */
export interface StatusAction {
  control: Control;
  state: OrderState;
  /** The translation key of the button. */
  name: string;
  /** The name of the tap in analytics. */
  event?: 'Tap on Accept' | 'Tap on Close Order' | 'Tap on Withdraw';
}

const accept: StatusAction = { control: 'acceptBtn', state: 'Accepted', name: 'accept-order', event: 'Tap on Accept' };
export const reject: StatusAction = { control: 'rejectBtn', state: 'Rejected', name: 'reject' };
const withdraw: StatusAction = { control: 'withdrawBtn', state: 'Withdrawn', name: 'withdraw-order', event: 'Tap on Withdraw' };
const close: StatusAction = { control: 'closeOrderBtn', state: 'Initialized', name: 'close-order', event: 'Tap on Close Order' };
const confirmClosure: StatusAction = { ...close, state: 'Closed' };
const refuseClosure: StatusAction = { control: 'rejectBtn', state: 'Confirmed', name: 'keep-order-open' };
const takeBackClosure: StatusAction = { control: 'withdrawBtn', state: 'Confirmed', name: 'take-closure-back', event: 'Tap on Withdraw' };

/** The actions of one side, by the status that the order has for it. The negative action comes first, the next step last. */
const STATUS_ACTIONS: Record<string, readonly StatusAction[]> = {
  'Order Pending': [reject, accept],
  'Order Initiated': [withdraw],
  'Order Confirmed': [close],
  'Closure Pending': [refuseClosure, confirmClosure],
  'Closure Initiated': [takeBackClosure],
};
export function statusActionsOf(order: OmsOrderDetail, side: Side): readonly StatusAction[] {
  const { grandTotal, currencyCode } = order.order_data;
  return (STATUS_ACTIONS[statusOf(order, side)] ?? []).filter(({ control }) => {
    // An order without a readable total can't be accepted.
    if (control === 'acceptBtn') return grandTotal !== undefined && !!currencyCode;
    // Transport orders can't be withdrawn.
    return control !== 'withdrawBtn' || !isTransport(order);
  });
}

interface ConfirmationContext {
  side: Side;
  isPaid: boolean;
  isGuaranteed: boolean;
  /** Whether the signed-in business is the one that pays. */
  isCustomer: boolean;
}
/**
 * How a status change is confirmed. After "consent" comes the one-time code, and so it does after "closeDialog" and
 * "closeSheet" if the user continues. The other two dialogs make the change themselves.
 */
type Confirmation = 'consent' | 'code' | 'rejectDialog' | 'withdrawDialog' | 'closeDialog' | 'closeSheet';

export function confirmationOf(
  control: Control,
  state: string,
  { side, isPaid, isGuaranteed, isCustomer }: ConfirmationContext,
): Confirmation {
  if (state === 'Accepted') return side === 'purchase' && isGuaranteed && isCustomer ? 'consent' : 'code';
  if (state === 'Closed') return 'code';
  if (control === 'rejectBtn') return 'rejectDialog';
  if (control === 'withdrawBtn') return 'withdrawDialog';
  return isPaid ? 'closeDialog' : 'closeSheet';
}

/** The action types of the one-time codes, by the state that the code confirms. */
export const OTP_ACTION_TYPES: Record<string, OmsOtpRequest['actionType']> = {
  Accepted: 'Order Approved',
  Closed: 'Order Closure',
  Initialized: 'Closure Initiation',
};
