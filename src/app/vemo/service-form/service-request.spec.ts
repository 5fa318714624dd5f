import type { ServiceRequestRecord } from '@app/records/services';
import { isLike } from './service-request';

const field = (field_name: string, field_value: unknown) => ({ field_name, field_value });
const goods = [field('product_name', { _id: 'p1' }), field('quantity', 40), field('port_of_loading', 'Kochi')];
const request = (more: Partial<ServiceRequestRecord> = {}) =>
  ({ field_config: goods, request_status: 'Open', created_at: new Date().toISOString(), ...more }) as ServiceRequestRecord;
const sent = {
  order_number: 'ZG-5001',
  field_config: [...goods.slice(0, 2), field('port_of_loading', 'Kochi'), field('packing_details', 'Bags')],
} as never;

it.each<[string, ServiceRequestRecord, boolean]>([
  ['a colleague has just asked for with another packing', request(), true],
  ['quotes have come for', request({ request_status: 'Awaiting Response' }), true],
  ['goes from another port', request({ field_config: [...goods.slice(0, 2), field('port_of_loading', 'Mundra')] }), false],
  ['was asked for the day before yesterday', request({ created_at: new Date(Date.now() - 2 * 864e5).toISOString() }), false],
  ['goes with the same order', request({ order_number: 'ZG-5001' }), true],
  ['goes with another order', request({ order_number: 'ZG-5002' }), false],
  ['nobody offers for any more', request({ request_status: 'Expired' }), false],
])('knows a request again that %s', (_, known, expected) => expect(isLike(known, sent)).toBe(expected));
