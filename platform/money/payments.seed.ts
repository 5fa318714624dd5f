import { repayments } from '../credit/repayments.seed';
import { paymentModes } from '../lists/master-lists';
import { orders, type Side } from '../orders/orders';
import { onionOrder, turmericOrder } from '../orders/sample-orders';
import { world } from '../world';
import { type PaymentRow, payments } from './payments';
import { walletMovements } from './wallet-movements.seed';

/** The payments for orders that are still open: the amount, how many days after the order was made, the status, and who recorded it. */
const PARTS: Record<string, [amount: number, days: number, status: PaymentRow['status'], by?: Side][]> = {
  [turmericOrder.id]: [[41280, 5, 'Accepted']],
  5044: [[18200, 2, 'Accepted', 'seller']],
  5045: [[18200, 2, 'Accepted', 'seller']],
  [onionOrder.id]: [
    [300000, 8, 'Accepted'],
    [100000, 18, 'Initiated'],
  ],
};

payments.seed(() => {
  const mode = paymentModes.named('payment_mode_name', 'Bank transfer');
  const ofOrders = orders
    .all()
    .flatMap(order => {
      const parts = order.state === 'closed' ? ([[order.grandTotal, 20, 'Accepted']] as const) : (PARTS[order._id] ?? []);
      return parts.map(([amount, days, status, by = 'buyer' as Side]) => ({ order, amount, days, status, by }));
    })
    .map(({ order, amount, days, status, by }, i) => ({
      _id: String(7001 + i),
      kind: 'order' as const,
      order: order._id,
      payer: order.buyer,
      receiver: order.seller,
      recordedBy: order[by],
      channel: 'outside' as const,
      amount,
      currencyCode: order.currencyCode,
      status,
      paymentDate: new Date(Math.min(Date.parse(order.createdAt) + days * 864e5, world.start)).toISOString(),
      paymentModeId: mode._id,
      paymentModeName: mode.payment_mode_name,
      referenceNumber: `UTR${72000 + i}`,
      media: [],
    }));
  return [...ofOrders, ...walletMovements(), ...repayments()];
});
