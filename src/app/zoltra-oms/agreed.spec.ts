import type { SalesDocumentRecord } from '@app/records/market';
import type { OrderLine } from '@app/records/orders';
import { agreedOtherwise } from './agreed';

const MT = { _id: 'u', unit_code: 'MT', unit_description: 'Tons' };
const proposal = {
  ...{ status: 'Accepted', currency: { currency_code: 'USD' } },
  items: [{ item_name: 'Cumin', quantity: 24, rate: 1700, unit_id: MT }],
} as unknown as SalesDocumentRecord;
const line = (quantity: number, rate: number, unitCode = 'MT') => ({ itemName: 'Cumin', quantity, rate, unitCode }) as OrderLine;

it.each<[string, OrderLine[], string, string[]]>([
  ['as it was agreed', [line(24, 1700)], 'USD', []],
  ['as it was agreed, counted in another unit', [line(24_000, 1.7, 'KG')], 'USD', []],
  ['in two deliveries', [line(12, 1700), line(12, 1700)], 'USD', []],
  ['dearer', [line(24, 1720)], 'USD', ['USD 1,700/MT']],
  ['in another currency', [line(24, 1700)], 'EUR', ['USD 1,700/MT']],
  ['ten times as much', [line(240, 1700)], 'USD', ['24 MT Cumin']],
  ['in bags', [line(24, 1700, 'BAG')], 'USD', ['USD 1,700/MT', '24 MT Cumin']],
])('an order %s says what both had agreed on', (_, lines, currency, told) =>
  expect(agreedOtherwise(proposal, lines, currency).map(({ value }) => String(value).replace('\u00a0', ' '))).toEqual(told),
);

it('calls nothing agreed that nobody has accepted', () =>
  expect(agreedOtherwise({ ...proposal, status: 'Open' }, [line(1, 1)], 'USD')).toEqual([]));
