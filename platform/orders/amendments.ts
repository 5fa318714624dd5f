import { type Row, table, world } from '../world';
import { isRunning, type OrderRow, orders } from './orders';

/** A change of what was agreed, which counts once both sides have said yes. */
export interface AmendmentRow extends Row {
  order: string;
  /** Only what changes. */
  proposedValue: Record<string, unknown>;
  /** What each side has said, by its business. */
  answers: Record<string, 'Pending' | 'Approved' | 'Rejected'>;
}

export const amendments = table<AmendmentRow>('amendment', 95, () => {
  const of = (order: string, proposedValue: Record<string, unknown>) => {
    const { buyer, seller } = orders.need(order);
    return { order, proposedValue, answers: { [buyer]: 'Pending' as const, [seller]: 'Pending' as const } };
  };
  return [
    of('5001', { paymentTerms: '50% in advance, 50% against documents', shipmentExpectedArrivalDate: world.at(21, 'd') }),
    of('5014', { departureDate: world.at(9, 'd'), carrier: 'Marlowe Lines' }),
  ].map((row, i) => ({ ...row, _id: String(4001 + i) }));
});

/** The change of an order that is still to be decided. It is off the table once the order is over. */
export const openAmendment = (order: OrderRow): AmendmentRow | undefined =>
  amendments.find(
    a =>
      a.order === order._id &&
      isRunning(order) &&
      Object.values(a.answers).includes('Pending') &&
      !Object.values(a.answers).includes('Rejected'),
  );
