import { agreedTerms } from '@app/zoltra-oms/order-terms';
import { english } from '../words';
import type { OrderRow } from './orders';

/** The terms of an order, without goods and money: for its PDF, and for the page on which it is accepted. */
export function termsOf({ form = {} }: OrderRow, day: (kept: string) => string): [label: string, value: string][] {
  const { shipping_details: way } = form;
  const place = (ports?: { name: string }[], places?: { country_name: string }[]) =>
    [ports?.[0]?.name, places?.[0]?.country_name].filter(Boolean).join(', ');
  const lane = [
    { label: 'From', value: place(way?.port_of_destination, way?.destination_of_country) },
    { label: 'To', value: place(way?.port_of_arrival, way?.destination_of_arrival) },
  ];
  return agreedTerms(form, lane, english, day).flatMap(({ label, value }) => (value ? [[label, String(value)]] : []));
}
