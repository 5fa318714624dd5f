import { agreedTerms } from '@app/zoltra-oms/order-terms';
import type { Country, Port } from '@app/records/lists';
import { wordIn } from '../words';
import type { OrderRow } from './orders';

/** The terms of an order as labels and values, in the given language. */
export function termsOf({ form = {} }: OrderRow, dayText: (day: string) => string, language = 'en'): [label: string, value: string][] {
  const { shipping_details: shipping } = form;
  const word = wordIn(language);
  const countryName = ({ country_code, country_name }: Country) =>
    language === 'en' || !country_code ? country_name : new Intl.DisplayNames(language, { type: 'region' }).of(country_code);
  const place = ([port]: readonly Port[] = [], [country]: readonly Country[] = []) =>
    [port?.name, country && countryName(country)].filter(Boolean).join(', ');
  // In orders, `port_of_destination` is the port of loading.
  const lane = [
    { label: word('from'), value: place(shipping?.port_of_destination, shipping?.destination_of_country) },
    { label: word('to'), value: place(shipping?.port_of_arrival, shipping?.destination_of_arrival) },
  ];
  return agreedTerms(form, lane, word, dayText).flatMap(({ label, value }) => (value ? [[label, String(value)]] : []));
}
