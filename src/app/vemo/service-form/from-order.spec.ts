import type { OmsOrderDetail } from '@app/records/orders';
import { goodsFields } from './from-order';

const line = (itemName: string, quantity: number, unitCode: string) => ({ itemSourceId: itemName, itemName, quantity, unitCode });
const order = (itemDocuments: object[], expected_ship_date: string, incoterm: string): OmsOrderDetail =>
  ({ itemDocuments, shipping_details: { expected_ship_date, incoterms: { category_name: incoterm } } }) as unknown as OmsOrderDetail;

describe('what a request for freight takes over from an order', () => {
  it('is the sum of its goods, in their own unit', () => {
    const surcharge = { ...line('Fuel surcharge', 350.3, 'KG'), itemSourceType: 'Charge' };
    const cashews = order([line('W320', 250.1, 'KG'), line('W240', 100.2, 'KG'), surcharge], '2047-01-12T12:00:00.000Z', 'CIF');
    expect(goodsFields(cashews, '2047-01-12')).toEqual({
      product_name: [{ _id: 'W320', category_name: 'W320, W240' }],
      quantity: 350.3,
      unit: 'KG',
      expexted_date_of_depature: '2047-01-12T12:00:00.000Z',
      incoterms: '(CIF) Cost, Insurance, and Freight',
    });
  });
  it('counts less than a tonne in kilograms, since no request begins below 1', () => {
    const pepper = order([line('Pepper', 0.8, 'MT')], '', 'FOB');
    expect(goodsFields(pepper)).toMatchObject({ quantity: 800, unit: 'KG' });
  });
  it('leaves out a sum of bags and kilograms, and a day that has passed', () => {
    const mixed = order([line('W320', 250, 'KG'), line('Shells', 3, 'BAG')], '2047-01-11T12:00:00.000Z', 'FAS');
    expect(Object.keys(goodsFields(mixed, '2047-01-12'))).toEqual(['product_name']);
  });
});
