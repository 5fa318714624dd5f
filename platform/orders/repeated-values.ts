// What requests repeat of the records that they are about, so that a service can tell what the user has read.

import { businessOf } from '../callers';
import type { Call } from '../endpoint';
import { orderConsent, ORDER_CONSENT } from '../hosted/legal';
import { ORDER_STATES } from '../lists/master-lists';
import { translatorFor } from '../partner-pages/partner-words';
import { requireValues } from '../read-input';
import { consentIdOf, documentId, type OrderRow, referenceOf, type Side } from './orders';

/** A new status of an order: the order as this side reads it, and the status as the list of states has it. */
export function statusUpdate(order: OrderRow, side: Side, status: string) {
  const state = ORDER_STATES.find(({ stateName }) => stateName === status);
  return {
    id: String(documentId(order, side)),
    status,
    status_key: state?.stateKey,
    status_code: state?.stateCode,
    orderId: referenceOf(order),
    consentId: consentIdOf(order),
    isPgEnabled: order.requestPaymentGuarentee,
    ...(['Accepted', 'Closed'].includes(status) && { customer_organization_id: order.buyer }),
  };
}
/** The same in a request that answers several orders, which leaves two values empty. */
export const statusOfSeveral = (order: OrderRow, side: Side, status: string) => ({
  ...statusUpdate(order, side, status),
  orderId: null,
  isPgEnabled: false,
});

/** The buyer's consent to a guarantee, with the text that the platform shows. */
export const orderConsentBy = (user_id: string, reader: Pick<Call, 'headers' | 'query'>) => ({
  user_id,
  document_name: ORDER_CONSENT.docname,
  document_type: ORDER_CONSENT.doctype,
  document_version: ORDER_CONSENT.docversion,
  document_script: orderConsent(translatorFor(reader)),
  approval_status: 'Approved',
});
/** Whether a request contains the caller's consent to a guarantee; refuses the consent to another text. */
export function hasConsent(call: Call, sent: object = {}): boolean {
  if (!('approval_status' in sent)) return false;
  requireValues(sent, orderConsentBy(businessOf(call.caller), call));
  return true;
}
