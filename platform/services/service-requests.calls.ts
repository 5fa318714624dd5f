// Requests for the services around a trade, with the quotes for them and the vendors' contacts.

import type { ServiceField } from '@app/records/services';
import { businessOf } from '../callers';
import { type Area, type Call, firstValue, pageOf } from '../endpoint';
import { fillSentence } from '../notices/notice-words';
import { settleNotices } from '../notices/notices';
import { refuseAsChanged, ownOrder, sideOf } from '../orders/orders';
import { newestFirst, notFound, refuse, world } from '../world';
import {
  serviceText,
  freightFor,
  isExpired,
  needsTransport,
  ownRequest,
  type QuoteRow,
  quotes,
  requestPage,
  type ServiceRequestRow,
  serviceRequests,
  notifyRequester,
  vendorQuotes,
  viewQuote,
  viewRequest,
} from './service-requests';
import { FREIGHT, services, vendors, VERIFICATION } from './trade-services';

const HOUR = 3600;
/** For how many days a request waits for quotes. */
const DAYS_OPEN = 3;

/** Simulates what follows a request: vendors send quotes after a while, and the platform's own staff verify a business. */
function scheduleAnswers(request: ServiceRequestRow): void {
  if (request.navigation === VERIFICATION) {
    world.later(15, () => {
      request.request_status = 'In Progress';
      notifyRequester(request, 'Verification has begun', 'We are looking into the business that you asked about.');
    });
    world.later(48 * HOUR, () => {
      request.request_status = 'Closed Successfully';
      notifyRequester(request, 'Verification is done', 'We have sent you the report by e-mail.');
    });
    return;
  }
  world.later(15, () => {
    for (const quote of vendorQuotes(request)) quotes.add({ ...quote, bid: world.nextId('bid') });
    request.request_status = 'Awaiting Response';
    notifyRequester(request, 'You have new quotes', fillSentence('Choose a quote for: {service}', { service: serviceText(request) }));
  });
  world.later(DAYS_OPEN * 24 * HOUR, () => {
    const text = fillSentence('No quote was chosen for: {service}', { service: serviceText(request) });
    if (isExpired(request)) notifyRequester(request, 'Your request has ended', text);
  });
}

const area: Area = {
  'GET NET/dynamic-forms/get-admin-service-requests': ({ query, caller }) => {
    const own = serviceRequests
      .filter(r => r.organization === businessOf(caller) && r.navigation === firstValue(query['type']))
      .sort(newestFirst);
    return pageOf(own, query, request => viewRequest(request));
  },
  'POST NET/dynamic-forms/service-requests': (call: Call<'createServiceRequest'>) => {
    const { body, caller } = call;
    const service = services.get(body.source_id) ?? refuse('This service is not available');
    const field_config = (body.field_config as ServiceField[] | undefined) ?? [];
    if (!field_config.length) refuse('Please write something');
    // Only freight belongs to an order.
    const orderToShip = body.order_id && service.navigation === FREIGHT ? ownOrder(call, body.order_id) : undefined;
    const order = orderToShip?._id;
    if (orderToShip && !needsTransport(orderToShip)) refuseAsChanged();
    const freight = orderToShip && freightFor(orderToShip, sideOf(orderToShip, businessOf(caller)));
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
    scheduleAnswers(request);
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
    // The booked quote comes first, then the cheapest.
    const rank = (quote: QuoteRow) => (quote.bid_status === 'Won' ? -1 : quote.bid_amount);
    const { data, count } = pageOf(
      quotes.filter(q => q.request === _id).sort((a, b) => rank(a) - rank(b)),
      query,
    );
    return { services: data.map(quote => viewQuote(quote)), count };
  },
  'GET OMS/vendors/:id': call => {
    const { caller } = call;
    const { _id, company_name, contacts } = vendors.need(call.params['id']);
    const isOwnQuote = (quote: QuoteRow) => quote.vendor === _id && serviceRequests.need(quote.request).organization === businessOf(caller);
    if (!quotes.find(isOwnQuote)) notFound('This record does not exist');
    return { data: { _id, company_name, contacts } };
  },
};
export default area;
