import { dayOf } from '@app/core/days';
import { priceIn } from '@app/core/units';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { OrderFreight } from '@app/records/orders';
import type { ServiceField, ServiceQuoteRecord, ServiceRequestRecord } from '@app/records/services';
import { type Area, type Call, once, one, open, page } from '../area';
import { businessOf } from '../callers';
import { ownCurrency } from './currencies';
import { deed } from '../heard';
import { hasLeft } from './orders';
import { goodsOf } from '../order-lines';
import { changed, otherSide, ownOrder, type Side, sideOf } from '../orders';
import { countries } from '../seeds/countries';
import { currencies } from '../seeds/currencies';
import { notify, settleNotices } from '../seeds/notices';
import { cameWith, isRunning, numberOf, type OrderRow, orders } from '../seeds/orders';
import { users } from '../seeds/people';
import { payments } from '../seeds/payments';
import { ports } from '../seeds/ports';
import {
  fieldOf,
  type QuoteRow,
  quotes,
  serviceOf,
  type ServiceRequestRow,
  serviceRequests,
  vendorQuotes,
} from '../seeds/service-requests';
import { FREIGHT, freightPrices, services, VERIFICATION, vendors } from '../seeds/trade-services';
import { amountSent, quantitySent, recordsSent } from '../sent';
import { newestFirst, Refusal, refuse, type World } from '../world';

const HOUR = 3600;
/** How long a request waits for quotes. */
const DAYS_OPEN = 3;
/** When nobody can choose one any more: nobody pays for a ship that has left, wherever the day ends last. */
function endOf(world: World, field_config: ServiceField[]): string {
  const left = Date.parse(dayOf(String(fieldOf({ field_config }, 'expexted_date_of_depature')))) + 36 * HOUR * 1000;
  const end = world.now() + DAYS_OPEN * 24 * HOUR * 1000;
  return new Date(left > world.now() ? Math.min(left, end) : end).toISOString();
}

/** Somebody has paid the advance for one of its quotes, and the bank has yet to say so. */
export const isPaymentPending = (world: World, request: string): boolean =>
  !!payments(world).find(p => p.booking === request && !!p.taken && p.status === 'Initiated');

/** Nobody pays for a way that the goods have behind them, or are on already, however they went. */
const isToMove = (world: World, order: OrderRow): boolean => isRunning(order) && !cameWith(order) && !hasLeft(world, order);

/** What is weighed again may come to a little less than was agreed. */
const ABOUT = 0.9;
/**
 * Whether somebody has the goods of an order moved, and not a sample of them, or something else. Else the other side would read that they
 * are on their way, and then that they are there, for the price of a parcel, and couldn't ask for their freight. What a request leaves open
 * it doesn't cover.
 */
export function isWholeWay(world: World, request: ServiceRequestRow): boolean {
  const order = orders(world).get(request.order);
  if (!order) return false;
  const value = (name: string) => fieldOf(request, name) || undefined;
  const unit = String(value('unit') ?? '');
  const asked = goodsOf(world, order).map(({ quantity, unitCode }) => quantity * (priceIn(1, unit || unitCode, unitCode) ?? Infinity));
  const isAll = Number(value('quantity')) >= ABOUT * asked.reduce((sum, quantity) => sum + quantity, 0);
  const way = order.form?.shipping_details;
  const ends = [
    ['port_of_loading', way?.port_of_destination],
    ['port_of_destination', way?.port_of_arrival],
  ] as const;
  // Another port may be nearer to the goods, but none of another country is.
  const isThere = ([name, agreed]: (typeof ends)[number]): boolean => {
    const [port, other] = [ports(world).get(agreed?.[0]?._id), portOfCity(world, value(name))];
    return !!other && (!port || port.country === other.country);
  };
  return isAll && ends.every(isThere);
}

/** The other side of the order has booked already, or is paying for it: the goods go once. */
const isMoved = (world: World, order: string | undefined, request: string): boolean =>
  !!order &&
  !!serviceRequests(world).find(
    other =>
      other.order === order &&
      other._id !== request &&
      (other.request_status === 'Booked' || isPaymentPending(world, other._id)) &&
      isWholeWay(world, other),
  );

/**
 * What has run out says so from the very moment on, whoever looks first, and nobody books a way for goods of an order that is over.
 * What was paid in time is booked as soon as the bank has confirmed it, and nobody books the same again until then.
 */
function isOver(world: World, { _id, request_status, end_date, order: id }: ServiceRequestRow): boolean {
  const order = orders(world).get(id);
  const hasEnded = (!!order && !isToMove(world, order)) || isMoved(world, id, _id) || (!!end_date && Date.parse(end_date) <= world.now());
  return ['Open', 'Awaiting Response', 'Expired'].includes(request_status) && hasEnded && !isPaymentPending(world, _id);
}

/** How a request stands now. */
export const statusOfRequest = (world: World, request: ServiceRequestRow): string =>
  isOver(world, request) ? 'Expired' : request.request_status;

const portOfCity = (world: World, city: unknown) => ports(world).find(p => p.city === city && p.tag === 'SEA');

function viewRequest(world: World, request: ServiceRequestRow): ServiceRequestRecord {
  const { _id, field_config, created_at, end_date, navigation } = request;
  const order = orders(world).get(request.order);
  const end = (name: string) => {
    const city = String(fieldOf(request, name) ?? '');
    const port = portOfCity(world, city);
    return { name: port?.name ?? city, country: countries(world).get(port?.country)?.country_code };
  };
  return {
    _id,
    source_id: serviceOf(world, navigation),
    source_type: 'dynamic-form',
    field_config,
    request_status: statusOfRequest(world, request),
    created_at,
    end_date,
    is_payment_pending: isPaymentPending(world, _id),
    order_number: order && numberOf(order),
    createdUserId: users(world).get(request.user)?.registry_user_id,
    ...(navigation === FREIGHT && { lane: { from: end('port_of_loading'), to: end('port_of_destination') } }),
  };
}

export function viewQuote(world: World, row: QuoteRow): ServiceQuoteRecord {
  const request = serviceRequests(world).need(row.request);
  const { _id, company_name } = vendors(world).need(row.vendor);
  const bid_status = row.bid_status === 'Open' && isOver(world, request) ? 'Expired' : row.bid_status;
  const { currency, days, discount, advance } = row;
  return {
    quotation_id: { _id: row._id },
    bid_id: { _id: row.bid, bid_amount: row.bid_amount, bid_status },
    vendor_id: { _id, company_name },
    source_id: viewRequest(world, request),
    ...{ currency, days, discount, advance },
  };
}

/** What a business has asked for to move the goods of an order: what still counts, else the last that ran out. */
function requestFor(world: World, order: string, organization: string): ServiceRequestRow | undefined {
  const asked = serviceRequests(world).filter(r => r.order === order && r.organization === organization);
  return asked.find(r => !isOver(world, r)) ?? asked.at(-1);
}
function freightOf(world: World, order: string, organization: string): OrderFreight | undefined {
  const request = requestFor(world, order, organization);
  if (!request) return undefined;
  const { _id, end_date } = request;
  const offered = quotes(world).filter(q => q.request === _id);
  const won = offered.find(q => q.bid_status === 'Won');
  const vendor = won && vendors(world).need(won.vendor).company_name;
  return { _id, request_status: statusOfRequest(world, request), end_date, quotes: offered.length, vendor };
}

/** What one side reads of the freight of an order: its own, unless only the other one has booked. */
export function freightFor(world: World, order: OrderRow, side: Side): OrderFreight | undefined {
  const own = freightOf(world, order._id, order[side]);
  return own?.request_status === 'Booked' ? own : (bookedBy(world, order._id, order[otherSide(side)]) ?? own);
}
/** All that the other side reads of it: who comes for the goods, or brings them. */
function bookedBy(world: World, order: string, organization: string): OrderFreight | undefined {
  const request = requestFor(world, order, organization);
  if (!request || !isWholeWay(world, request)) return undefined;
  const { request_status, vendor, quotes } = freightOf(world, order, organization) ?? {};
  return request_status === 'Booked' && vendor ? { request_status, vendor, quotes: quotes ?? 0 } : undefined;
}

/** Nobody reads what another business has asked for. */
export function ownRequest({ world, caller }: Call, id: unknown): ServiceRequestRow {
  const request = serviceRequests(world).need(id);
  if (request.organization !== businessOf(caller)) throw new Refusal(404, 'This record does not exist');
  return request;
}
export function ownQuote(call: Call, id: unknown): QuoteRow {
  const quote = quotes(call.world).need(id);
  ownRequest(call, quote.request);
  return quote;
}

export const pageOf = ({ navigation, _id }: ServiceRequestRow): string =>
  `${routingURL[navigation === FREIGHT ? 'FrieghtForwardingDetailPage' : 'MyServiceDetailPage']}/${_id}`;

/** A notification that opens the request. */
export function tell(world: World, request: ServiceRequestRow, title: string, text: string): void {
  notify(world, request.organization, title, text, pageOf(request));
}

/** " ZG-5012: Freight forwarding", since a business may ask for the same for several orders. */
export function askedFor(world: World, { navigation, order: id }: ServiceRequestRow): string {
  const order = orders(world).get(id);
  return `${order ? ` ${numberOf(order)}` : ''}: ${serviceOf(world, navigation).name}`;
}

/** Vendors answer after a while, and the platform's own people verify a business. */
function answerLater(world: World, request: ServiceRequestRow): void {
  if (request.navigation === VERIFICATION) {
    world.later(15, () => {
      request.request_status = 'In Progress';
      tell(world, request, 'Verification has begun', 'We are looking into the business that you asked about.');
    });
    world.later(48 * HOUR, () => {
      request.request_status = 'Closed Successfully';
      tell(world, request, 'Verification is done', 'We have sent you the report by e-mail.');
    });
    return;
  }
  world.later(15, () => {
    for (const quote of vendorQuotes(world, request)) quotes(world).add({ ...quote, bid: world.nextId('bid') });
    request.request_status = 'Awaiting Response';
    tell(world, request, 'You have new quotes', `Choose a quote for${askedFor(world, request)}`);
  });
  world.later((Date.parse(request.end_date!) - world.now()) / 1000, () => {
    if (isOver(world, request)) tell(world, request, 'Your request has ended', `No quote was chosen for${askedFor(world, request)}`);
  });
}

/** What somebody asks for. Vendors reckon with its numbers, so that each has to be one. */
function fieldsSent({ world, caller }: Call, sent: unknown): ServiceField[] {
  const field_config = recordsSent<ServiceField>(sent);
  if (!field_config.length) refuse('Tell us what you need');
  const value = (name: string) => fieldOf({ field_config }, name);
  for (const name of ['quantity', 'number_of_containers']) if (value(name)) quantitySent(value(name));
  if (value('number_of_containers') && !Number.isInteger(Number(value('number_of_containers')))) refuse('Please enter a quantity');
  // The form may go out before its currencies have come. Its user has meant their own, and vendors would reckon in dollars.
  const currency = value('currency') || ownCurrency({ world, caller }).currency_code;
  if (!currencies(world).find(c => c.currency_code === currency)) refuse('Please choose a currency');
  if (!value('invoice_amount')) return field_config;
  amountSent(value('invoice_amount'), String(currency));
  return [...field_config.filter(({ field_name }) => field_name !== 'currency'), { field_name: 'currency', field_value: currency }];
}

const area: Area = {
  'GET NET/dynamic-forms/services': open(({ world }) => services(world).all()),
  'GET NET/dynamic-forms/service-configs': open(({ world, query }) => page(services(world).all(), query).data),
  'GET NET/dynamic-forms/field-configs/:key': ({ world, params }) =>
    services(world).get(params['key']) ? [{ _id: params['key'], field_config: [] }] : [],

  'GET NET/dynamic-forms/get-admin-service-requests': ({ world, query, caller }) => {
    const own = serviceRequests(world)
      .filter(r => r.organization === businessOf(caller) && r.navigation === one(query['type']))
      .sort(newestFirst);
    const { data, count } = page(own, query);
    return { data: data.map(request => viewRequest(world, request)), count };
  },
  'POST NET/dynamic-forms/service-requests': once(
    deed(
      ({ body }) => ({ order: body.order_id && String(body.order_id), part: 'freight' }),
      call => {
        const { world, body, caller } = call;
        const service = services(world).get(body.source_id) ?? refuse('This service is not available');
        const field_config = fieldsSent(call, body.field_config);
        // Nothing but freight moves the goods of an order.
        const asked = body.order_id && service.navigation === FREIGHT ? ownOrder(call, body.order_id) : undefined;
        const order = asked?._id;
        if (asked && !isToMove(world, asked)) changed();
        const freight = asked && freightFor(world, asked, sideOf(asked, businessOf(caller)));
        // Two colleagues would book it twice, and so would the two sides.
        if (freight && freight.request_status !== 'Expired') refuse('Freight for this order has been asked for already');
        const request = serviceRequests(world).add({
          order,
          organization: businessOf(caller),
          user: caller.userId,
          navigation: service.navigation,
          field_config,
          request_status: 'Open',
          created_at: new Date(world.now()).toISOString(),
          end_date: service.navigation === VERIFICATION ? undefined : endOf(world, field_config),
        });
        answerLater(world, request);
        call.done = 'has asked for freight for';
        return viewRequest(world, request);
      },
    ),
  ),
  'GET NET/dynamic-forms/service-requests/:id': call => {
    const request = ownRequest(call, call.params['id']);
    settleNotices(call.world, [call.caller.userId], pageOf(request));
    return { data: viewRequest(call.world, request) };
  },

  'GET NET/dynamic-forms/request-quotations/:id': call => {
    const { world, query } = call;
    const { _id } = ownRequest(call, call.params['id']);
    // The booked one, then the cheapest: whoever reads only the first ones misses none that matters.
    const rank = (quote: QuoteRow) => (quote.bid_status === 'Won' ? -1 : quote.bid_amount);
    const { data, count } = page(
      quotes(world)
        .filter(q => q.request === _id)
        .sort((a, b) => rank(a) - rank(b)),
      query,
    );
    return { services: data.map(quote => viewQuote(world, quote)), count };
  },
  'GET OMS/vendors/:id': call => {
    const { world, caller } = call;
    const { _id, company_name, contacts } = vendors(world).need(call.params['id']);
    const isKnown = (quote: QuoteRow) =>
      quote.vendor === _id && serviceRequests(world).need(quote.request).organization === businessOf(caller);
    if (!quotes(world).find(isKnown)) throw new Refusal(404, 'This record does not exist');
    return { data: { _id, company_name, contacts } };
  },

  'GET NET/dynamic-forms/freight-prices': open(({ world, query }) => ({
    filtered_data: freightPrices(world)
      .filter(p => p.from === one(query['from']) && p.to === one(query['to']) && p.container === one(query['container']))
      .sort((a, b) => a.price - b.price)
      .map(({ _id, price, currency, carrier, days }) => ({ _id, price, currency, carrier, days })),
  })),
  // Both reach the freight desk by mail.
  'POST NET/dynamic-forms/freight-enquiries': open(() => ({})),
  'POST NET/dynamic-forms/freight-call-backs/:id': ({ world, params }) => {
    freightPrices(world).need(params['id']);
    return {};
  },
};
export default area;
