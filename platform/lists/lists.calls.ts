import { type Area, holds, many, one, open, page } from '../area';
import { countries } from './countries';
import { languages } from './languages';
import { choices, ORDER_STATES, paymentModes } from './master-lists';
import { cities, states } from './places';
import { ports, type StoredPort } from './ports';
import { units } from './units';

/** A place or a unit is asked for without a parent too: then all are meant. */
const within = (parent: string, asked: string | string[] | undefined) => !one(asked) || parent === one(asked);

const masterList = (key: string) => choices.filter(c => c.list === key).map(({ _id, category_name }) => ({ _id, category_name }));

/** Dialling codes begin alike in one part of the world; Europe has two beginnings. */
const partOfWorld = (country: string): string | undefined => countries.get(country)?.phonecode?.charAt(0).replace('3', '4');

const lists: Area = {
  'GET ACC/countries': open(({ query }) =>
    page(
      countries.filter(c => holds(c.country_name, query['search'])),
      query,
    ),
  ),
  'GET ACC/states': open(({ query }) =>
    page(
      states
        .filter(s => within(s.country, query['country_id']) && holds(s.state_name, query['search']))
        .map(({ _id, state_name }) => ({ _id, state_name })),
      query,
    ),
  ),
  'GET ACC/cities': open(({ query }) =>
    page(
      cities
        .filter(
          c =>
            within(c.state, query['state_id']) &&
            within(states.need(c.state).country, query['country_id']) &&
            holds(c.city_name, query['search']),
        )
        .map(({ _id, city_name, state }) => ({ _id, city_name, state: { _id: state, state_name: states.need(state).state_name } })),
      query,
    ),
  ),
  'GET NET/port/get-list': open(({ query }) => {
    const asked = many(query['country']);
    const near = new Set(many(query['near']).map(id => partOfWorld(id)));
    const isFar = ({ country }: StoredPort) => Number(!near.has(partOfWorld(country)));
    return page(
      ports
        .filter(
          p =>
            (!asked.length || asked.includes(p.country)) &&
            (!one(query['tag']) || p.tag === one(query['tag'])) &&
            [p.name, p.city, p.alias].some(name => holds(name, query['search'])),
        )
        .sort((a, b) => (near.size ? isFar(a) - isFar(b) : 0))
        .map(({ _id, name, city, is_default, country }) => ({ _id, name, city, is_default, country })),
      query,
    );
  }),
  'GET ACC/units': open(({ query }) =>
    page(
      units.filter(u => holds(u.unit_code, query['search']) || holds(u.unit_description, query['search'])),
      query,
    ),
  ),
  'GET ACC/languages': open(({ query }) =>
    page(
      languages.filter(l => holds(l.language_name, query['search'])),
      query,
    ),
  ),
  'GET ACC/global/master-lists/:key': open(({ params }) => masterList(params['key'])),
  'GET ACC/industry': () => masterList('industry'),
  'GET ACC/tax-treatment/tax-treatment-by-country/:country': () => masterList('tax-treatment'),
  'GET OMS/payment-modes': open(({ query }) =>
    paymentModes.filter(m => m.order || one(query['tag']) !== 'Order').map(({ _id, payment_mode_name }) => ({ _id, payment_mode_name })),
  ),
  'GET OMS/order/document-statuses': () => ORDER_STATES,
};
export default lists;
