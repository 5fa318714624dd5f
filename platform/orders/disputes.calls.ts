// Disputes about orders.

import { businessOf } from '../callers';
import { type Area, type Call, workflowRoute } from '../endpoint';
import { requireValues } from '../read-input';
import { refuse, world } from '../world';
import { refuseAsChanged, isAgreed, ownOrder, sideOf, notifyOtherSide } from './orders';

const area: Area = {
  [workflowRoute('vemo-raise-dispute')]: raiseDispute,
};
export default area;

function raiseDispute(call: Call<'riseDispute'>) {
  const { caller, body } = call;
  const order = ownOrder(call, body.orderId);
  const side = sideOf(order, businessOf(caller));
  const sinceDue = world.now() - Date.parse(order.paymentDueDate ?? '');
  if (!isAgreed(order)) refuseAsChanged();
  if (order.dispute) refuse('A dispute is open already');
  if (side === 'seller' && !(sinceDue > 0 && sinceDue <= 3 * 864e5)) refuse('A dispute can be raised within 3 days after the due date');
  requireValues(body, { orderId: Number(order._id) });
  order.dispute = { by: order[side], at: world.isoNow() };
  notifyOtherSide(order, side, { title: 'Dispute', says: '{name} has raised a dispute about {order}.' });
  return {};
}
