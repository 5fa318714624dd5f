// Accepting, rejecting, withdrawing and closing orders. `TRANSITIONS` says who can take which step when.

import { businessOf } from '../callers';
import { type Area, type Call, workflowRoute } from '../endpoint';
import { requireValues } from '../read-input';
import { openAmendment } from './amendments';
import { checkGuarantees, isTurnOf, applyTransition, TRANSITIONS } from './transitions';
import { verifyOrderCode } from './order-codes';
import { refuseAsChanged, ownOrder, sideOf } from './orders';
import { viewStateChange } from './orders.view';
import { hasConsent, statusUpdate } from './repeated-values';

const area: Area = {
  [workflowRoute('vemo-update-purchase-document-status')]: changeOrder,
  [workflowRoute('vemo-update-sales-document-status')]: changeOrder,
};
export default area;

/** Accepts, rejects or withdraws an order, asks to close it, closes it, or keeps it open. */
function changeOrder(call: Call<'omsUpdateSaleOrderStatus'>) {
  const { caller, body } = call;
  const { id, status, otp } = body;
  const order = ownOrder(call, id);
  const side = sideOf(order, businessOf(caller));
  const step = TRANSITIONS[String(status)] ?? refuseAsChanged();
  if (!isTurnOf(order, side, step)) refuseAsChanged();
  // A proposed change must be decided before anybody asks to close the order.
  if (status === 'Initialized' && openAmendment(order)) refuseAsChanged();
  requireValues(body, statusUpdate(order, side, String(status)));
  if (status === 'Accepted') checkGuarantees([order], order[side], hasConsent(call, body));
  if (step.code) verifyOrderCode(call, step.code, order._id, otp);
  return viewStateChange(order, side, applyTransition(call, order, step));
}
