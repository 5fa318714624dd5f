import { lastValueFrom, of, throwError } from 'rxjs';
import { Failure } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import type { OmsOrderBody } from '@app/records/orders';
import type { OrdersService } from '@app/services/orders.service';
import { idempotentOrder, lastOrder, latestOrders } from './placed-orders';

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

it('finds an order whose response was lost, also in a list without ids and totals or after none', async () => {
  const [old, placed] = [1, 2].map(id => ({ ...order(id, 'own', 'kaveri'), id: undefined }));
  const lists = [{ count: 0 }, { data: [old] }, { data: [placed, old] }];
  const listed = { omsMyOrderList: () => of(lists.shift()) } as unknown as OrdersService;
  expect(await lastValueFrom(latestOrders(listed))).toEqual([]);
  const sent = { tradeType: 'Buy', organization_id: 'kaveri', grandTotal: 500, currencyCode: 'USD' } as OmsOrderBody;
  const once = idempotentOrder(listed, sent);
  await expect(once.send(sent, () => throwError(() => new Failure(0)))).rejects.toThrow();
  expect(await once.arrived()).toMatchObject({ puchase_order: { id: 2 } });
});
