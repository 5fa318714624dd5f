import type { OrderFreight } from '@app/records/orders';
import type { ServiceField, ServiceQuoteRecord, ServiceRequestRecord } from '@app/records/services';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, type Call, one, open, page } from '../area';
import { businessOf } from '../callers';
import { countries } from '../lists/countries';
import { ports } from '../lists/ports';
import { payments } from '../money/payments';
import { notify, settleNotices } from '../notices/notices';
import { changed, otherSide, ownOrder, type Side, sideOf } from '../orders/moves';
import { cameWith, isRunning, numberOf, type OrderRow, orders } from '../orders/orders';
import { hasLeft } from '../orders/shipment-documents';
import { newestFirst, notFound, refuse, world } from '../world';
import { fieldOf, type QuoteRow, quotes, serviceOf, type ServiceRequestRow, serviceRequests, vendorQuotes } from './service-requests';
import { FREIGHT, freightPrices, services, vendors, VERIFICATION } from './trade-services';

const HOUR = 3600;
/** How long a request waits for quotes. */
const DAYS_OPEN = 3;

/** Somebody has paid the advance for one of its quotes, and the bank has yet to say so. */
export const isPaymentPending = (request: string): boolean =>
  !!payments.find(p => p.booking === request && !!p.taken && p.status === 'Initiated');

/** The goods are still to be moved. */
const isToMove = (order: OrderRow): boolean => isRunning(order) && !cameWith(order) && !hasLeft(order);

/** Another request for the same order is booked, or being paid. */
const isMoved = (order: string | undefined, request: string): boolean =>
  !!order &&
  !!serviceRequests.find(
    other => other.order === order && other._id !== request && (other.request_status === 'Booked' || isPaymentPending(other._id)),
  );

/** A request ends on its day, or once the goods need no freight any more; but not while a payment for it is being confirmed. */
function isOver({ _id, request_status, end_date, order: id }: ServiceRequestRow): boolean {
  const order = orders.get(id);
  const hasEnded = (!!order && !isToMove(order)) || isMoved(id, _id) || (!!end_date && Date.parse(end_date) <= world.now());
  return ['Open', 'Awaiting Response', 'Expired'].includes(request_status) && hasEnded && !isPaymentPending(_id);
}

/** How a request stands now. */
export const statusOfRequest = (request: ServiceRequestRow): string => (isOver(request) ? 'Expired' : request.request_status);

const portOfCity = (city: unknown) => ports.find(p => p.city === city && p.tag === 'SEA');

function viewRequest(request: ServiceRequestRow): ServiceRequestRecord {
  const { _id, field_config, created_at, end_date, navigation } = request;
  const order = orders.get(request.order);
  const end = (name: string) => {
    const city = String(fieldOf(request, name) ?? '');
    const port = portOfCity(city);
    return { name: port?.name ?? city, country: countries.get(port?.country)?.country_code };
  };
  return {
    _id,
    source_id: serviceOf(navigation),
    source_type: 'dynamic-form',
    field_config,
    request_status: statusOfRequest(request),
    created_at,
    end_date,
    is_payment_pending: isPaymentPending(_id),
    order_number: order && numberOf(order),
    ...(navigation === FREIGHT && { lane: { from: end('port_of_loading'), to: end('port_of_destination') } }),
  };
}

export function viewQuote(row: QuoteRow): ServiceQuoteRecord {
  const request = serviceRequests.need(row.request);
  const { _id, company_name } = vendors.need(row.vendor);
  const bid_status = row.bid_status === 'Open' && isOver(request) ? 'Expired' : row.bid_status;
  const { currency, days, discount, advance } = row;
  return {
    quotation_id: { _id: row._id },
    bid_id: { _id: row.bid, bid_amount: row.bid_amount, bid_status },
    vendor_id: { _id, company_name },
    source_id: viewRequest(request),
    ...{ currency, days, discount, advance },
  };
}

/** The request of a business for the freight of an order: one that is open or booked, else the last that ran out. */
function freightOf(order: string, organization: string): OrderFreight | undefined {
  const asked = serviceRequests.filter(r => r.order === order && r.organization === organization);
  const request = asked.find(r => !isOver(r)) ?? asked.at(-1);
  if (!request) return undefined;
  const { _id, end_date } = request;
  const offered = quotes.filter(q => q.request === _id);
  const won = offered.find(q => q.bid_status === 'Won');
  const vendor = won && vendors.need(won.vendor).company_name;
  return { _id, request_status: statusOfRequest(request), end_date, quotes: offered.length, vendor };
}

/** What one side reads of the freight of an order: its own request, unless the other side has booked. */
export function freightFor(order: OrderRow, side: Side): OrderFreight | undefined {
  const own = freightOf(order._id, order[side]);
  return own?.request_status === 'Booked' ? own : (bookedBy(order._id, order[otherSide(side)]) ?? own);
}
/** All that the other side reads of it: who comes for the goods, or brings them. */
function bookedBy(order: string, organization: string): OrderFreight | undefined {
  const { request_status, vendor, quotes } = freightOf(order, organization) ?? {};
  return request_status === 'Booked' && vendor ? { request_status, vendor, quotes: quotes ?? 0 } : undefined;
}

/** Nobody reads what another business has asked for. */
export function ownRequest({ caller }: Call, id: unknown): ServiceRequestRow {
  const request = serviceRequests.need(id);
  if (request.organization !== businessOf(caller)) notFound('This record does not exist');
  return request;
}
export function ownQuote(call: Call, id: unknown): QuoteRow {
  const quote = quotes.need(id);
  ownRequest(call, quote.request);
  return quote;
}

export const requestPage = ({ navigation, _id }: ServiceRequestRow): string =>
  `${routingURL[navigation === FREIGHT ? 'FrieghtForwardingDetailPage' : 'MyServiceDetailPage']}/${_id}`;

/** A notification that opens the request. */
export function tellRequester(request: ServiceRequestRow, title: string, text: string): void {
  notify(request.organization, title, text, requestPage(request));
}

/** " ZG-5012: Freight forwarding", since a business may ask for the same for several orders. */
export function askedFor({ navigation, order: id }: ServiceRequestRow): string {
  const order = orders.get(id);
  return `${order ? ` ${numberOf(order)}` : ''}: ${serviceOf(navigation).name}`;
}

/** Vendors answer after a while, and the platform's own people verify a business. */
function answerLater(request: ServiceRequestRow): void {
  if (request.navigation === VERIFICATION) {
    world.later(15, () => {
      request.request_status = 'In Progress';
      tellRequester(request, 'Verification has begun', 'We are looking into the business that you asked about.');
    });
    world.later(48 * HOUR, () => {
      request.request_status = 'Closed Successfully';
      tellRequester(request, 'Verification is done', 'We have sent you the report by e-mail.');
    });
    return;
  }
  world.later(15, () => {
    for (const quote of vendorQuotes(request)) quotes.add({ ...quote, bid: world.nextId('bid') });
    request.request_status = 'Awaiting Response';
    tellRequester(request, 'You have new quotes', `Choose a quote for${askedFor(request)}`);
  });
  world.later(DAYS_OPEN * 24 * HOUR, () => {
    if (isOver(request)) tellRequester(request, 'Your request has ended', `No quote was chosen for${askedFor(request)}`);
  });
}

const area: Area = {
  'GET NET/dynamic-forms/services': open(() => services.all()),
  'GET NET/dynamic-forms/service-configs': open(({ query }) => page(services.all(), query).data),
  'GET NET/dynamic-forms/field-configs/:key': ({ params }) =>
    services.get(params['key']) ? [{ _id: params['key'], field_config: [] }] : [],

  'GET NET/dynamic-forms/get-admin-service-requests': ({ query, caller }) => {
    const own = serviceRequests.filter(r => r.organization === businessOf(caller) && r.navigation === one(query['type'])).sort(newestFirst);
    return page(own, query, request => viewRequest(request));
  },
  'POST NET/dynamic-forms/service-requests': call => {
    const { body, caller } = call;
    const service = services.get(body.source_id) ?? refuse('This service is not available');
    const field_config = (body.field_config as ServiceField[] | undefined) ?? [];
    if (!field_config.length) refuse('Tell us what you need');
    // Only freight belongs to an order.
    const asked = body.order_id && service.navigation === FREIGHT ? ownOrder(call, body.order_id) : undefined;
    const order = asked?._id;
    if (asked && !isToMove(asked)) changed();
    const freight = asked && freightFor(asked, sideOf(asked, businessOf(caller)));
    if (freight && freight.request_status !== 'Expired') refuse('Freight for this order has been asked for already');
    const request = serviceRequests.add({
      order,
      organization: businessOf(caller),
      navigation: service.navigation,
      field_config,
      request_status: 'Open',
      created_at: world.isoNow(),
      end_date: service.navigation === VERIFICATION ? undefined : new Date(world.now() + DAYS_OPEN * 24 * HOUR * 1000).toISOString(),
    });
    answerLater(request);
    return viewRequest(request);
  },
  'GET NET/dynamic-forms/service-requests/:id': call => {
    const request = ownRequest(call, call.params['id']);
    settleNotices([call.caller.userId], requestPage(request));
    return { data: viewRequest(request) };
  },

  'GET NET/dynamic-forms/request-quotations/:id': call => {
    const { query } = call;
    const { _id } = ownRequest(call, call.params['id']);
    // The booked one first, then the cheapest.
    const rank = (quote: QuoteRow) => (quote.bid_status === 'Won' ? -1 : quote.bid_amount);
    const { data, count } = page(
      quotes.filter(q => q.request === _id).sort((a, b) => rank(a) - rank(b)),
      query,
    );
    return { services: data.map(quote => viewQuote(quote)), count };
  },
  'GET OMS/vendors/:id': call => {
    const { caller } = call;
    const { _id, company_name, contacts } = vendors.need(call.params['id']);
    const isKnown = (quote: QuoteRow) => quote.vendor === _id && serviceRequests.need(quote.request).organization === businessOf(caller);
    if (!quotes.find(isKnown)) notFound('This record does not exist');
    return { data: { _id, company_name, contacts } };
  },

  'GET NET/dynamic-forms/freight-prices': open(({ query }) => ({
    filtered_data: freightPrices
      .filter(p => p.from === one(query['from']) && p.to === one(query['to']) && p.container === one(query['container']))
      .sort((a, b) => a.price - b.price)
      .map(({ _id, price, currency, carrier, days }) => ({ _id, price, currency, carrier, days })),
  })),
  // Both reach the freight desk by mail.
  'POST NET/dynamic-forms/freight-enquiries': open(() => ({})),
  'POST NET/dynamic-forms/freight-call-backs/:id': ({ params }) => {
    freightPrices.need(params['id']);
    return {};
  },
};
export default area;
