import type { OmsOrderDetail } from '@app/records/orders';
import type { Side } from '../order-sides';

/** Under these terms the buyer has the goods fetched. */
const FETCHED = ['EXW', 'FCA', 'FAS', 'FOB'];

interface FreightRow {
  /** Keys of the words. */
  title: string;
  text: string;
  /** What it leads to; without one the row asks for quotes. */
  request?: string;
  /** The other side has seen to it. */
  isTheirs?: boolean;
}

/** What one side reads of the freight of its order. Nothing for the side that hasn't to see to it, until it is booked. */
export function freightRow(
  order: Pick<OmsOrderDetail, 'freight' | 'hasLeft' | 'steps' | 'shipping_details'>,
  side: Side,
  isRunning: boolean,
): FreightRow | undefined {
  const { freight, steps = [], shipping_details: way } = order;
  const hasArrived = steps.some(({ action }) => action === 'arrived' || action === 'delivered');
  // Once the goods are there, nothing of it is still to come.
  const booked = hasArrived ? 'freight-information' : 'freight-is-booked';
  if (freight && !freight._id) return { title: booked, text: 'partner-booked-freight', isTheirs: true };
  const isToMove = isRunning && !hasArrived && !order.hasLeft;
  if (freight && (freight.request_status === 'Booked' || (isToMove && freight.request_status !== 'Expired'))) {
    if (freight.request_status === 'Booked') return { title: booked, text: 'freight-is-booked-text', request: freight._id };
    const isQuoted = freight.request_status === 'Awaiting Response';
    const [title, text] = isQuoted
      ? ['choose-freight-quote', 'choose-freight-quote-text']
      : ['freight-quotes-come', 'freight-quotes-come-text'];
    return { title, text, request: freight._id };
  }
  const isFetched = FETCHED.includes(way?.incoterms?.category_name.toUpperCase() ?? '');
  // Forwarders are asked for containers by sea.
  const isBySea = !['Air', 'Road', 'Rail'].includes(way?.mode_of_shipment?.category_name ?? '');
  if (!isToMove || !isBySea || isFetched !== (side === 'purchase')) return undefined;
  return { title: 'ask-for-freight', text: freight ? 'freight-request-ended' : 'ask-for-freight-of-order' };
}
