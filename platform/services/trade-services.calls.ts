import type { ServiceField } from '@app/records/services';
import { type Area, type Call, one, open, page } from '../area';
import { businessOf } from '../callers';
import { say } from '../notices/notice-words';
import { settleNotices } from '../notices/notices';
import { changed, ownOrder, sideOf } from '../orders/orders';
import { newestFirst, notFound, refuse, world } from '../world';
import {
  askedFor,
  freightFor,
  isOver,
  isToMove,
  ownRequest,
  type QuoteRow,
  quotes,
  requestPage,
  type ServiceRequestRow,
  serviceRequests,
  tellRequester,
  vendorQuotes,
  viewQuote,
  viewRequest,
} from './service-requests';
import { FREIGHT, freightPrices, services, vendors, VERIFICATION } from './trade-services';

const HOUR = 3600;
/** How long a request waits for quotes. */
const DAYS_OPEN = 3;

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
    tellRequester(request, 'You have new quotes', say('Choose a quote for: {service}', { service: askedFor(request) }));
  });
  world.later(DAYS_OPEN * 24 * HOUR, () => {
    const text = say('No quote was chosen for: {service}', { service: askedFor(request) });
    if (isOver(request)) tellRequester(request, 'Your request has ended', text);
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
  'POST NET/dynamic-forms/service-requests': (call: Call<'createServiceRequest'>) => {
    const { body, caller } = call;
    const service = services.get(body.source_id) ?? refuse('This service is not available');
    const field_config = (body.field_config as ServiceField[] | undefined) ?? [];
    if (!field_config.length) refuse('Please write something');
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
