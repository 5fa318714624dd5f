import type { Currency } from '@app/records/lists';
import { type Area, type Call, holds, open, page } from '../area';
import { ownCurrency } from '../businesses/organizations';
import { Refusal, table } from '../world';
import { conversionFactor, currencies, type StoredCurrency } from './currencies';

/** Currencies that a user keeps on top of the converter. */
const pins = table<{ _id: string; user: string; currency: string }>('currency-pin', 45, () => []);

const view = ({ _id, currency_code, currency_name }: StoredCurrency): Currency => ({ _id, currency_code, currency_name });

const found = ({ query }: Pick<Call, 'query'>): StoredCurrency[] =>
  currencies.filter(c => holds(c.currency_code, query['search']) || holds(c.currency_name, query['search']));

/** Small sums keep their digits, large ones don't need them. */
const shortened = (amount: number): number => Number(amount.toFixed(Math.abs(amount) < 1 ? 6 : 2));

const area: Area = {
  'GET ACC/currencies': open(call => {
    return page(found(call), call.query, view);
  }),
  'GET ACC/currencies/all': open(() => currencies.all().map(view)),
  'GET ACC/currencies/base': call => view(ownCurrency(call)),
  'GET ACC/currency-conversions': call => {
    const own = ownCurrency(call);
    return {
      data: currencies.all().map(c => ({ ...view(c), conversion_factor: conversionFactor(c, own) })),
    };
  },
  'GET ACC/currency-conversions/:amount': call => {
    const { params, caller } = call;
    const amount = Number(params['amount']);
    if (!Number.isFinite(amount)) throw new Refusal(400, 'Please enter an amount');
    const own = ownCurrency(call);
    const convert = (c: StoredCurrency) => {
      const conversion_factor = conversionFactor(own, c);
      return { ...view(c), conversion_factor: shortened(conversion_factor), converted_amount: shortened(amount * conversion_factor) };
    };
    const pinned = pins.filter(p => p.user === caller.userId).map(p => p.currency);
    const others = found(call).filter(c => c._id !== own._id);
    return {
      base_currency: view(own),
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
