// The services that the platform arranges around a trade, and the prices of freight.

import { type Area, firstValue, allowGuests, pageOf } from '../endpoint';
import { freightPrices, services } from './trade-services';

const area: Area = {
  'GET NET/dynamic-forms/services': allowGuests(() => services.all()),
  'GET NET/dynamic-forms/service-configs': allowGuests(({ query }) => pageOf(services.all(), query).data),
  'GET NET/dynamic-forms/field-configs/:key': ({ params }) =>
    services.get(params['key']) ? [{ _id: params['key'], field_config: [] }] : [],

  'GET NET/dynamic-forms/freight-prices': allowGuests(({ query }) => ({
    filtered_data: freightPrices
      .filter(
        p => p.from === firstValue(query['from']) && p.to === firstValue(query['to']) && p.container === firstValue(query['container']),
      )
      .sort((a, b) => a.price - b.price)
      .map(({ _id, price, currency, carrier, days }) => ({ _id, price, currency, carrier, days })),
  })),
  // These two stand for e-mails to the freight desk.
  'POST NET/dynamic-forms/freight-enquiries': allowGuests(() => ({})),
  'POST NET/dynamic-forms/freight-call-backs/:id': ({ params }) => {
    freightPrices.need(params['id']);
    return {};
  },
};
export default area;
