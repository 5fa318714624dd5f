// Currencies with their exchange rates, and those that a user has pinned in the converter.

import type { Currency } from '@app/records/lists';
import { ownCurrency } from '../businesses/organizations';
import { type Area, type Call, matchesSearch, allowGuests, pageOf } from '../endpoint';
import { refuse, table } from '../world';
import { conversionFactor, currencies, type CurrencyRow } from './currencies';

/** The currencies that a user has pinned to the top of the converter. */
const pins = table<{ _id: string; user: string; currency: string }>('currency-pin', 45, () => []);

const viewCurrency = ({ _id, currency_code, currency_name }: CurrencyRow): Currency => ({ _id, currency_code, currency_name });

const searchCurrencies = ({ query }: Pick<Call, 'query'>): CurrencyRow[] =>
  currencies.filter(c => matchesSearch(c.currency_code, query['search']) || matchesSearch(c.currency_name, query['search']));

/** Small amounts need more decimals than large ones. */
const roundForDisplay = (amount: number): number => Number(amount.toFixed(Math.abs(amount) < 1 ? 6 : 2));

const area: Area = {
  'GET ACC/currencies': allowGuests(call => {
    return pageOf(searchCurrencies(call), call.query, viewCurrency);
  }),
  'GET ACC/currencies/all': allowGuests(() => currencies.all().map(viewCurrency)),
  'GET ACC/currencies/base': call => viewCurrency(ownCurrency(call)),
  // What one unit of each currency is worth in the user's own. With an amount, below, it is the other way round.
  'GET ACC/currency-conversions': call => {
    const own = ownCurrency(call);
    return {
      data: currencies.all().map(c => ({ ...viewCurrency(c), conversion_factor: conversionFactor(c, own) })),
    };
  },
  'GET ACC/currency-conversions/:amount': call => {
    const { params, caller } = call;
    const amount = Number(params['amount']);
    if (!Number.isFinite(amount)) refuse('Please enter an amount');
    const own = ownCurrency(call);
    const convert = (c: CurrencyRow) => {
      const conversion_factor = conversionFactor(own, c);
      return {
        ...viewCurrency(c),
        conversion_factor: roundForDisplay(conversion_factor),
        converted_amount: roundForDisplay(amount * conversion_factor),
      };
    };
    const pinned = pins.filter(p => p.user === caller.userId).map(p => p.currency);
    const others = searchCurrencies(call).filter(c => c._id !== own._id);
    return {
      base_currency: viewCurrency(own),
      counter_currency_list: others.filter(c => !pinned.includes(c._id)).map(convert),
      pinned_currency: others.filter(c => pinned.includes(c._id)).map(convert),
    };
  },
  'POST ACC/currency-conversions/pins/:id': ({ params, caller }) => {
    const currency = currencies.need(params['id'])._id;
    const pin = pins.find(p => p.user === caller.userId && p.currency === currency);
    if (pin) pins.remove(pin._id);
    else pins.add({ user: caller.userId, currency });
    return {};
  },
};
export default area;
