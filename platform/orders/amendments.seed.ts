import type { OrderValues } from '@app/records/orders';
import { world } from '../world';
import { amendments } from './amendments';
import { orders } from './orders';
import { freightOrder, turmericOrder } from './sample-orders';

amendments.seed(() => {
  const newChange = (order: string, proposedValue: OrderValues) => {
    const { buyer, seller } = orders.need(order);
    return { order, proposedValue, decisions: { [buyer]: 'Pending' as const, [seller]: 'Pending' as const } };
  };
  return [
    newChange(turmericOrder.id, { paymentTerms: '50% in advance, 50% against documents', shipmentExpectedArrivalDate: world.at(21, 'd') }),
    newChange(freightOrder.id, { departureDate: world.at(9, 'd'), carrier: 'Marlowe Lines' }),
  ].map((row, i) => ({ ...row, _id: String(4001 + i) }));
});
