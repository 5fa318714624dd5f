import { fullDate, fullDay, shortDay } from '@app/core/dates';
import { countryName, countryOfPort } from '@app/core/names';
import { translate } from '@app/core/words';
import type { Country, Port } from '@app/records/lists';
import type { OmsOrderDetail } from '@app/records/orders';
import type { Fact } from '@app/ui/facts.component';
import type { LaneEnd } from '@app/ui/lane.component';
import { agreedTerms, placeFactsOf } from '../order-terms';

interface Lane {
  from: LaneEnd;
  to: LaneEnd;
  mode?: string;
  when: string;
}

/** A port with its country below, or the country alone. */
const endOf = ([port]: readonly Port[] = [], [named]: readonly Country[] = []): LaneEnd => {
  const country = countryOfPort(port, named);
  return { name: port?.name ?? countryName(country), note: port && countryName(country), country: country?.country_code };
};

/** The route of the goods. `port_of_destination` is, despite its name, the port of loading. */
export function laneOf({ shipping_details: shipping }: Pick<OmsOrderDetail, 'shipping_details'>): Lane | undefined {
  const [from, to] = [
    endOf(shipping?.port_of_destination, shipping?.destination_of_country),
    endOf(shipping?.port_of_arrival, shipping?.destination_of_arrival),
  ];
  // A route within one country that names no ports says nothing.
  if (!from.name || !to.name || from.name === to.name) return undefined;
  const date = shipping?.expected_date_of_arrival;
  return {
    from,
    to,
    mode: shipping?.mode_of_shipment?.category_name,
    when: date ? translate('by {date}', { date: shortDay(date) }) : '',
  };
}

/** What was agreed besides goods and money. */
export function factsOf(order: OmsOrderDetail): Fact[] {
  const { order_details: terms, order_data, createdAt, shipping_details } = order;
  const places = placeFactsOf(shipping_details);
  return [
    { label: translate('order-number'), value: order_data.docNumber },
    { label: translate('ordered-on'), value: fullDate(createdAt) },
    { label: translate('order-type'), value: terms?.order_type && translate(terms.order_type.category_name) },
    { label: translate('payment-due-date'), value: fullDay(order_data.paymentDueDate) },
    // The page shows the route above only if both of its ends are known. Otherwise the known one is listed here.
    ...agreedTerms(order, places.every(({ value }) => value) ? [] : places),
  ];
}
