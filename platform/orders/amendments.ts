import type { OrderValues } from '@app/records/orders';
import { type Row, table } from '../world';
import { isRunning, type OrderRow } from './orders';

/** A change to an order, which applies once both sides have agreed to it. */
export interface AmendmentRow extends Row {
  order: string;
  /** Only the values that change. */
  proposedValue: OrderValues;
  /** The decision of each side, by the id of its business. */
  decisions: Record<string, 'Pending' | 'Approved' | 'Rejected'>;
}

export const amendments = table<AmendmentRow>('amendment', 95);

/** The change to an order that is still to be decided. It lapses once the order is over. */
export const openAmendment = (order: OrderRow): AmendmentRow | undefined =>
  amendments.find(
    a =>
      a.order === order._id &&
      isRunning(order) &&
      Object.values(a.decisions).includes('Pending') &&
      !Object.values(a.decisions).includes('Rejected'),
  );
