import type { OrderValues } from '@app/records/orders';
import { type Row, table } from '../world';
import { isRunning, type OrderRow } from './orders';

/** A change of what was agreed, which counts once both sides have said yes. */
export interface AmendmentRow extends Row {
  order: string;
  /** Only what changes. */
  proposedValue: OrderValues;
  /** What each side has said, by its business. */
  answers: Record<string, 'Pending' | 'Approved' | 'Rejected'>;
}

export const amendments = table<AmendmentRow>('amendment', 95);

/** The change of an order that is still to be decided. It is off the table once the order is over. */
export const openAmendment = (order: OrderRow): AmendmentRow | undefined =>
  amendments.find(
    a =>
      a.order === order._id &&
      isRunning(order) &&
      Object.values(a.answers).includes('Pending') &&
      !Object.values(a.answers).includes('Rejected'),
  );
