import { sumsOf } from '@app/core/money';
import type { PaymentProof } from '@app/records/orders';
import { type Row, table, type World } from '../world';
import { paymentModes } from './master-lists';
import { type OrderRow, orders } from './orders';

/** Money that one business has given another, however it went. It counts once the side that hasn't recorded it says so too. */
export interface PaymentRow extends Row {
  /** Missing for an advance. */
  order?: string;
  payer: string;
  receiver: string;
  /** The business that has recorded it. */
  by: string;
  amount: number;
  currencyCode: string;
  status: 'Initiated' | 'Accepted' | 'Rejected';
  paymentDate: string;
  paymentModeId: string;
  paymentModeName: string;
  referenceNumber: string;
  media: PaymentProof[];
}

/** What has been paid of the orders that are still open, and how many days after their first one. */
const PARTS: Record<string, [amount: number, days: number, status: PaymentRow['status']][]> = {
  5001: [[41280, 5, 'Accepted']],
  5007: [
    [300000, 8, 'Accepted'],
    [100000, 18, 'Initiated'],
  ],
};

export const payments = table<PaymentRow>('payment', 97, world => {
  const mode = paymentModes(world).named('payment_mode_name', 'Bank transfer');
  return orders(world)
    .all()
    .flatMap(order => {
      const parts = order.state === 'closed' ? ([[order.grandTotal, 20, 'Accepted']] as const) : (PARTS[order._id] ?? []);
      return parts.map(([amount, days, status]) => ({ order, amount, days, status }));
    })
    .map(({ order, amount, days, status }, i) => ({
      _id: String(7001 + i),
      order: order._id,
      payer: order.buyer,
      receiver: order.seller,
      by: order.buyer,
      amount,
      currencyCode: order.currencyCode,
      status,
      paymentDate: new Date(Math.min(Date.parse(order.createdAt) + days * 864e5, world.start)).toISOString(),
      paymentModeId: mode._id,
      paymentModeName: mode.payment_mode_name,
      referenceNumber: `UTR${72000 + i}`,
      media: [],
    }));
});

export const totalOf = (rows: readonly Pick<PaymentRow, 'amount' | 'currencyCode'>[]): number =>
  sumsOf(rows.map(r => ({ amount: r.amount, currency: r.currencyCode })))[0]?.amount ?? 0;

export const paymentsOf = (world: World, order: OrderRow): PaymentRow[] => payments(world).filter(p => p.order === order._id);

/** What both sides say has been paid. */
export const paidOf = (world: World, order: OrderRow): number => totalOf(paymentsOf(world, order).filter(p => p.status === 'Accepted'));

export function dueOf(world: World, order: OrderRow): number {
  const { grandTotal: amount, currencyCode: currency } = order;
  return (
    sumsOf([
      { amount, currency },
      { amount: -paidOf(world, order), currency },
    ])[0]?.amount ?? 0
  );
}

export const paymentStatusOf = (world: World, order: OrderRow): string =>
  dueOf(world, order) <= 0 ? 'Paid' : paidOf(world, order) > 0 ? 'Partially Paid' : 'Unpaid';
