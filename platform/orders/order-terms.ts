import { askedPapers, writtenTerms } from '@app/zoltra-oms/order-terms';
import type { OrderRow } from './orders';

/** The terms of an order, without goods and money: for its PDF, and for the page on which it is accepted. */
export function termsOf({ form }: OrderRow, day: (kept: string) => string): [label: string, value: string][] {
  const { order_details: terms, shipping_details: way } = form ?? {};
  const place = (ports?: { name: string }[], places?: { country_name: string }[]) =>
    [ports?.[0]?.name, places?.[0]?.country_name].filter(Boolean).join(', ');
  const facts: [string, string | undefined][] = [
    ['Incoterm', way?.incoterms?.category_name],
    ['Mode of shipment', way?.mode_of_shipment?.category_name],
    ['From', place(way?.port_of_destination, way?.destination_of_country)],
    ['To', place(way?.port_of_arrival, way?.destination_of_arrival)],
    ['Ship by', day(way?.expected_ship_date ?? '')],
    ['Expected arrival', day(way?.expected_date_of_arrival ?? '')],
    ['Quality', terms?.quality_description],
    ['Terms and conditions', writtenTerms(terms)],
    ['Documents', askedPapers(way, name => name)],
  ];
  return facts.filter((fact): fact is [string, string] => !!fact[1]);
}
