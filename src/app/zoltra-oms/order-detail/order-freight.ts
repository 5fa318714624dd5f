import type { OmsOrderDetail } from '@app/records/orders';
import type { Side } from '../order-sides';

/** The incoterms under which the buyer arranges the transport. */
const BUYER_INCOTERMS = ['EXW', 'FCA', 'FAS', 'FOB'];

interface FreightRow {
  /** Translation keys. */
  title: string;
  text: string;
  /** The id of the freight request that the row opens. Without one, the row opens the request form. */
  requestId?: string;
  /** The other side has booked the freight. */
  isBookedByPartner?: boolean;
}

/** The freight row for one side of an order. The other side, which doesn't arrange the transport, sees it only once the freight is booked. */
export function freightRow(
  order: Pick<OmsOrderDetail, 'freight' | 'hasLeft' | 'steps' | 'shipping_details'>,
  side: Side,
  isRunning: boolean,
): FreightRow | undefined {
  const { freight, steps = [], shipping_details: shipping } = order;
  const hasArrived = steps.some(({ action }) => action === 'arrived' || action === 'delivered');
  // Once the goods have arrived, the title must not sound as if the transport were still ahead.
  const booked = hasArrived ? 'freight-information' : 'freight-is-booked';
  // The other side's request has no id here, because only that side can open it.
  if (freight && !freight._id) return { title: booked, text: 'partner-booked-freight', isBookedByPartner: true };
  if (freight?.request_status === 'Booked') return { title: booked, text: 'freight-is-booked-text', requestId: freight._id };
  const needsTransport = isRunning && !hasArrived && !order.hasLeft;
  if (freight && needsTransport && freight.request_status !== 'Expired') {
    const isQuoted = freight.request_status === 'Awaiting Response';
    const [title, text] = isQuoted
      ? ['choose-freight-quote', 'choose-freight-quote-text']
      : ['freight-quotes-come', 'freight-quotes-come-text'];
    return { title, text, requestId: freight._id };
  }
  const isArrangedByBuyer = BUYER_INCOTERMS.includes(shipping?.incoterms?.category_name.toUpperCase() ?? '');
  // The request form is only for containers by sea.
  const isBySea = !['Air', 'Road', 'Rail'].includes(shipping?.mode_of_shipment?.category_name ?? '');
  if (!needsTransport || !isBySea || isArrangedByBuyer !== (side === 'purchase')) return undefined;
  return { title: 'ask-for-freight', text: freight ? 'freight-request-ended' : 'ask-for-freight-of-order' };
}
