import type { OmsOrderDetail } from '@app/records/orders';
import { goodsFields } from './from-order';

const line = (itemName: string, quantity: number, unitCode: string) => ({ itemSourceId: itemName, itemName, quantity, unitCode });
const order = (itemDocuments: object[], expected_ship_date: string, incoterm: string): OmsOrderDetail =>
  ({ itemDocuments, shipping_details: { expected_ship_date, incoterms: { category_name: incoterm } } }) as unknown as OmsOrderDetail;

describe('the goods of a freight request that is filled in from an order', () => {
  it('have the total quantity of the order, without its charges, in the same unit', () => {
    const surcharge = { ...line('Fuel surcharge', 350.3, 'KG'), itemSourceType: 'Charge' };
    const cashews = order([line('W320', 250.1, 'KG'), line('W240', 100.2, 'KG'), surcharge], '2047-01-12T12:00:00.000Z', 'CIF');
    expect(goodsFields(cashews, '2047-01-12')).toEqual({
      product_name: [{ category_name: 'W320, W240' }],
      quantity: 350.3,
      unit: 'KG',
      expexted_date_of_depature: '2047-01-12T12:00:00.000Z',
      incoterms: '(CIF) Cost, Insurance, and Freight',
    });
  });
  it('are converted to kilograms below one tonne, because a request needs at least 1', () => {
    const pepper = order([line('Pepper', 0.8, 'MT')], '', 'FOB');
    expect(goodsFields(pepper)).toMatchObject({ quantity: 800, unit: 'KG' });
  });
  it('have no quantity if their units differ, and no departure in the past', () => {
    const mixed = order([line('W320', 250, 'KG'), line('Shells', 3, 'BAG')], '2047-01-11T12:00:00.000Z', 'FAS');
    expect(Object.keys(goodsFields(mixed, '2047-01-12'))).toEqual(['product_name']);
  });
});
