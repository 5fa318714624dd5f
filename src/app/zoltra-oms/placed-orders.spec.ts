import { lastValueFrom, of } from 'rxjs';
import { storage } from '@app/core/storage';
import type { OrdersService } from '@app/services/orders.service';
import { lastOrder } from './placed-orders';

const order = (id: number, buyer: string, seller: string, more = {}) => ({
  ...{ id, customerOrganizationId: buyer, vendorOrganizationId: seller, buyerStatus: 'Order Confirmed', sellerStatus: 'Order Confirmed' },
  ...{ tradeType: 'Buy', puchase_order: { id }, sale_order: { id } },
  ...more,
});
const ALL = [
  order(1, 'own', 'kaveri', { buyerStatus: 'Order Pending' }),
  order(2, 'own', 'malabar'),
  order(3, 'own', 'kaveri', { productKey: 'logistics' }),
  order(4, 'own', 'kaveri'),
  order(5, 'omar', 'own'),
];
const shipping_details = { port_of_destination: ['Kochi'], port_of_arrival: ['Chennai'] };
const orders = {
  omsMyOrderList: () => of({ data: ALL }),
  omsPurchaseOrderDetail: (id: number) => of({ data: { id, shipping_details } }),
  omsSaleOrderDetail: (id: number) => of({ data: { id, shipping_details } }),
} as unknown as OrdersService;

it.each([
  ['the last agreed purchase from this seller', 'purchase', 'kaveri', 4, ['Kochi'], ['Chennai']],
  ['the last purchase at all, without the port of its seller', 'purchase', 'deccan', 2, [], ['Chennai']],
  ['the last sale, without the port of its buyer', 'sale', undefined, 5, ['Kochi'], []],
] as const)('a new order is like %s', async (_, side, partner, id, port_of_destination, port_of_arrival) => {
  storage.setRecord('organization', { _id: 'own' } as never);
  const last = await lastValueFrom(lastOrder(orders, side, partner));
  expect(last).toMatchObject({ id, shipping_details: { port_of_destination, port_of_arrival } });
});
