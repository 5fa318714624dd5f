import { lastValueFrom, of } from 'rxjs';
import { storage } from '@app/core/storage';
import type { OrdersService } from '@app/services/orders.service';
import { lastOrder } from './placed-orders';

const order = (id: number, buyer: string, seller: string, more = {}) => ({
  id,
  customerOrganizationId: buyer,
  vendorOrganizationId: seller,
  buyerStatus: 'Order Confirmed',
  sellerStatus: 'Order Confirmed',
  tradeType: 'Buy',
  puchase_order: { id },
  sale_order: { id },
  ...more,
});
const ALL = [
  order(1, 'own', 'kaveri', { buyerStatus: 'Order Pending' }),
  order(2, 'own', 'malabar'),
  order(3, 'own', 'kaveri', { productKey: 'logistics' }),
  order(4, 'own', 'kaveri'),
  order(5, 'omar', 'own'),
];
const orders = {
  omsMyOrderList: () => of({ data: ALL }),
  omsPurchaseOrderDetail: (id: number) => of({ data: { id } }),
  omsSaleOrderDetail: (id: number) => of({ data: { id } }),
} as unknown as OrdersService;

it.each([
  ['the last agreed purchase from this seller', 'purchase', 'kaveri', 4],
  ['the last sale to this buyer', 'sale', 'omar', 5],
  ['no order with another business', 'purchase', 'deccan', undefined],
] as const)('finds %s', async (_, side, partner, id) => {
  storage.setRecord('organization', { _id: 'own' } as never);
  const last = await lastValueFrom(lastOrder(orders, side, partner));
  expect(last?.id).toBe(id);
});
