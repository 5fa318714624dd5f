import { answers } from '../market/answers';
import { isAgreed, orders } from '../orders/orders';
import { connectionStatusBetween } from './connections';

/** Whether a business deals with the reader: they are connected, it has sent them an offer or order, or it has accepted theirs. */
export function isPartner(reader: string, other: string): boolean {
  const isBetween = (a: string, b: string): boolean => (a === reader && b === other) || (a === other && b === reader);
  return (
    connectionStatusBetween(reader, other).connection_status === 'Connected' ||
    !!answers.find(a => isBetween(a.organization, a.to) && (a.organization === other || ['Accepted', 'Ordered'].includes(a.status))) ||
    !!orders.find(o => isBetween(o.buyer, o.seller) && (o[o.placedBy] === other || isAgreed(o)))
  );
}
