import type { OrderValues } from '@app/records/orders';
import { world } from '../world';
import { amendments } from './amendments';
import { orders } from './orders';

amendments.seed(() => {
  const of = (order: string, proposedValue: OrderValues) => {
    const { buyer, seller } = orders.need(order);
    return { order, proposedValue, decisions: { [buyer]: 'Pending' as const, [seller]: 'Pending' as const } };
  };
  return [
    of('5001', { paymentTerms: '50% in advance, 50% against documents', shipmentExpectedArrivalDate: world.at(21, 'd') }),
    of('5014', { departureDate: world.at(9, 'd'), carrier: 'Marlowe Lines' }),
  ].map((row, i) => ({ ...row, _id: String(4001 + i) }));
});
