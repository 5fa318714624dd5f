// Changes to an order: reading one, and deciding on it.

import { businessOf } from '../callers';
import { type Area, type Call, workflowRoute } from '../endpoint';
import { UNREADABLE } from '../read-input';
import { refuse } from '../world';
import { amendments, openAmendment } from './amendments';
import { decideAmendment } from './transitions';
import { refuseAsChanged, ownOrder } from './orders';
import { viewAmendment } from './orders.view';

const area: Area = {
  'GET OMS/order/amendment-records/:id': call => {
    const amendment = amendments.need(call.params['id']);
    ownOrder(call, amendment.order);
    return viewAmendment(amendment);
  },
  [workflowRoute('vemo-update-amendment-status')]: updateAmendmentStatus,
};
export default area;

/** Records the caller's decision on a change. Each side has an id of its own for it, which begins with that of the change. */
function updateAmendmentStatus(call: Call<'amendmentUpdateStatus'>) {
  const { caller, body } = call;
  const { id } = body;
  const amendmentStatus = (['Approved', 'Rejected'] as const).find(said => said === body.amendmentStatus) ?? refuse(UNREADABLE);
  const amendment = amendments.get(String(id).slice(0, -1)) ?? refuseAsChanged();
  const order = ownOrder(call, amendment.order);
  const own = businessOf(caller);
  if (openAmendment(order) !== amendment || amendment.decisions[own] !== 'Pending') refuseAsChanged();
  if (id !== viewAmendment(amendment).amendmentRequestStatusData.find(({ organizationId }) => organizationId === own)?.id)
    refuse(UNREADABLE);
  decideAmendment(call, order, amendment, amendmentStatus);
  return { data: { id, amendmentStatus } };
}
