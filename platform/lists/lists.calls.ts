// The lists that pickers and forms load.

import { type Area, matchesSearch, allValues, firstValue, allowGuests, pageOf } from '../endpoint';
import { countries } from './countries';
import { languages } from './languages';
import { choices, ORDER_STATES, paymentModes } from './master-lists';
import { cities, states } from './places';
import { ports, type PortRow } from './ports';
import { units } from './units';

/** Whether a place belongs to the requested country or state. Without one, all match. */
const isWithin = (parent: string, asked: string | string[] | undefined) => !firstValue(asked) || parent === firstValue(asked);

const masterList = (key: string) => choices.filter(c => c.list === key).map(({ _id, category_name }) => ({ _id, category_name }));

/** The region of a country, by the first digit of its dialling code. Europe has two of them, 3 and 4. */
const regionOf = (country: string): string | undefined => countries.get(country)?.phonecode?.charAt(0).replace('3', '4');

const lists: Area = {
  'GET ACC/countries': allowGuests(({ query }) =>
    pageOf(
      countries.filter(c => matchesSearch(c.country_name, query['search'])),
      query,
    ),
  ),
  'GET ACC/states': allowGuests(({ query }) =>
    pageOf(
      states
        .filter(s => isWithin(s.country, query['country_id']) && matchesSearch(s.state_name, query['search']))
        .map(({ _id, state_name }) => ({ _id, state_name })),
      query,
    ),
  ),
  'GET ACC/cities': allowGuests(({ query }) =>
    pageOf(
      cities
        .filter(
          c =>
            isWithin(c.state, query['state_id']) &&
            isWithin(states.need(c.state).country, query['country_id']) &&
            matchesSearch(c.city_name, query['search']),
        )
        .map(({ _id, city_name, state }) => ({ _id, city_name, state: { _id: state, state_name: states.need(state).state_name } })),
      query,
    ),
  ),
  'GET NET/port/get-list': allowGuests(({ query }) => {
    const asked = allValues(query['country']);
    const near = new Set(allValues(query['near']).map(id => regionOf(id)));
    const isFar = ({ country }: PortRow) => Number(!near.has(regionOf(country)));
    return pageOf(
      ports
        .filter(
          p =>
            (!asked.length || asked.includes(p.country)) &&
            (!firstValue(query['tag']) || p.tag === firstValue(query['tag'])) &&
            [p.name, p.city, p.alias].some(name => matchesSearch(name, query['search'])),
        )
        .sort((a, b) => (near.size ? isFar(a) - isFar(b) : 0))
        .map(({ _id, name, city, is_default, country }) => ({ _id, name, city, is_default, country })),
      query,
    );
  }),
  'GET ACC/units': allowGuests(({ query }) =>
    pageOf(
      units.filter(u => matchesSearch(u.unit_code, query['search']) || matchesSearch(u.unit_description, query['search'])),
      query,
    ),
  ),
  'GET ACC/languages': allowGuests(({ query }) =>
    pageOf(
      languages.filter(l => matchesSearch(l.language_name, query['search'])),
      query,
    ),
  ),
  'GET ACC/global/master-lists/:key': allowGuests(({ params }) => masterList(params['key'])),
  'GET ACC/industry': () => masterList('industry'),
  'GET ACC/tax-treatment/tax-treatment-by-country/:country': () => masterList('tax-treatment'),
  'GET OMS/payment-modes': allowGuests(({ query }) =>
    paymentModes
      .filter(m => m.isForOrders || firstValue(query['tag']) !== 'Order')
      .map(({ _id, payment_mode_name }) => ({ _id, payment_mode_name })),
  ),
  'GET OMS/order/document-statuses': () => ORDER_STATES,
};
export default lists;
