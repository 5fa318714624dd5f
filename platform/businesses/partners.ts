import { answers } from '../market/answers';
import { isAgreed, orders } from '../orders/orders';
import { connectionBetween } from './connections';

/** Whether a business deals with the reader: they are connected, it has written to them, or said yes to what they wrote. */
export function isPartner(reader: string, other: string): boolean {
  const both = (a: string, b: string): boolean => (a === reader && b === other) || (a === other && b === reader);
  return (
    connectionBetween(reader, other).connection_status === 'Connected' ||
    !!answers.find(a => both(a.organization, a.to) && (a.organization === other || ['Accepted', 'Ordered'].includes(a.status))) ||
    !!orders.find(o => both(o.buyer, o.seller) && (o[o.by] === other || isAgreed(o)))
  );
}
