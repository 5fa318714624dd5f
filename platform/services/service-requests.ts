import { sumsOf } from '@app/core/money';
import type { OrderFreight } from '@app/records/orders';
import type { LanePort, ServiceField, ServiceQuoteRecord, ServiceRequestRecord } from '@app/records/services';
import { routingURL } from '@app/services/routing-navigation.modal';
import { businessOf } from '../callers';
import type { Call } from '../endpoint';
import { countries } from '../lists/countries';
import { ports } from '../lists/ports';
import { payments } from '../money/payments';
import { translationsOf, fillSentence, type Sentence, type Text } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { arrivalStep, isRunning, orderNumberOf, type OrderRow, orders, otherSide, type Side } from '../orders/orders';
import { hasLeft } from '../orders/shipment-documents';
import { registerKind, notFound, table, world } from '../world';
import { FREIGHT, services, vendors } from './trade-services';

export interface ServiceRequestRow {
  _id: string;
  organization: string;
  /** The kind of service. */
  navigation: string;
  field_config: ServiceField[];
  request_status: string;
  created_at: string;
  end_date?: string;
  /** The order whose goods need transport. */
  order?: string;
}

export interface QuoteRow {
  _id: string;
  bid: string;
  request: string;
  vendor: string;
  currency: string;
  sub_total: number;
  tax: number;
  /** Price and taxes; after the booking, less the coupon. */
  bid_amount: number;
  bid_status: string;
  days?: number;
  discount?: number;
  advance?: number;
}

const TAX_RATE = 0.18;
/** An amount rounded to the smallest unit of its currency. */
export const rounded = (amount: number, currency: string): number => sumsOf([{ amount, currency }])[0]?.amount ?? 0;

/** A new quote. Vendors name the whole price; this finds the tax in it. */
export function newQuote(
  row: Pick<QuoteRow, 'request' | 'vendor' | 'currency' | 'bid_amount'> & Partial<QuoteRow>,
): Omit<QuoteRow, '_id' | 'bid'> {
  const sub_total = rounded(row.bid_amount / (1 + TAX_RATE), row.currency);
  return { bid_status: 'Open', ...row, sub_total, tax: rounded(row.bid_amount - sub_total, row.currency) };
}

export const serviceRequests = table<ServiceRequestRow>('service-request', 85);

registerKind('bid', 87);

export const quotes = table<QuoteRow>('quotation', 86);

export const vendorsFor = (navigation: string): string[] => vendors.filter(v => v.serves.includes(navigation)).map(v => v._id);

export const fieldOf = (request: Pick<ServiceRequestRow, 'field_config'>, name: string): unknown =>
  request.field_config.find(field => field.field_name === name)?.field_value;

/** The quotes from the first two vendors of a service, depending on the details of the request. */
export function vendorQuotes(request: ServiceRequestRow): Omit<QuoteRow, '_id' | 'bid'>[] {
  const containers = Number(fieldOf(request, 'number_of_containers')) || 1;
  const amount = Number(fieldOf(request, 'invoice_amount'));
  const isFreight = request.navigation === FREIGHT;
  const currency = amount ? String(fieldOf(request, 'currency') || 'USD') : 'USD';
  const price = amount ? Math.max(amount * 0.008, 10) : containers * (isFreight ? 270 : 140);
  return vendorsFor(request.navigation)
    .slice(0, 2)
    .map((vendor, i) =>
      newQuote({
        request: request._id,
        vendor,
        currency,
        bid_amount: rounded(price * (1 + 0.12 * i), currency),
        days: isFreight ? 7 - i : undefined,
      }),
    );
}

const serviceOf = (navigation: string) => services.named('navigation', navigation);

/** The advance for one of a request's quotes, if it was paid but isn't confirmed by the bank yet. */
const pendingAdvance = (request: string) => payments.find(p => p.booking === request && !!p.isMoneyTaken && p.status === 'Initiated');
export const isPaymentPending = (request: string): boolean => !!pendingAdvance(request);

/** Whether the goods of an order still need transport. */
export const needsTransport = (order: OrderRow): boolean => isRunning(order) && !arrivalStep(order) && !hasLeft(order);

/** Whether another request for the same order is booked, or being paid. */
const isBookedElsewhere = (order: string | undefined, request: string): boolean =>
  !!order &&
  !!serviceRequests.find(
    other => other.order === order && other._id !== request && (other.request_status === 'Booked' || isPaymentPending(other._id)),
  );

/** Whether a request has expired: on its end date, or once the goods need no freight. A payment that is being confirmed prevents it. */
export function isExpired({ _id, request_status, end_date, order: id }: ServiceRequestRow): boolean {
  const order = orders.get(id);
  const hasEnded = (!!order && !needsTransport(order)) || isBookedElsewhere(id, _id) || (!!end_date && Date.parse(end_date) <= world.now());
  return ['Open', 'Awaiting Response', 'Expired'].includes(request_status) && hasEnded && !isPaymentPending(_id);
}

export const statusOfRequest = (request: ServiceRequestRow): string => (isExpired(request) ? 'Expired' : request.request_status);

const portOfCity = (city: unknown) => ports.find(p => p.city === city && p.tag === 'SEA');

export function viewRequest(request: ServiceRequestRow): ServiceRequestRecord {
  const { _id, field_config, created_at, end_date, navigation } = request;
  const order = orders.get(request.order);
  const lanePort = (name: string): LanePort => {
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
    order_number: order && orderNumberOf(order),
    lane: navigation === FREIGHT ? { from: lanePort('port_of_loading'), to: lanePort('port_of_destination') } : undefined,
  };
}

/** An open quote is lost once the advance for another one is paid, and expires with its request. */
function statusOfQuote({ _id, bid_status }: QuoteRow, request: ServiceRequestRow): string {
  if (bid_status !== 'Open') return bid_status;
  const paidQuote = pendingAdvance(request._id)?.quote;
  if (paidQuote && paidQuote !== _id) return 'Lost';
  return isExpired(request) ? 'Expired' : 'Open';
}

export function viewQuote(row: QuoteRow): ServiceQuoteRecord {
  const request = serviceRequests.need(row.request);
  const { _id, company_name } = vendors.need(row.vendor);
  const { currency, days, discount, advance } = row;
  return {
    quotation_id: { _id: row._id },
    bid_id: { _id: row.bid, bid_amount: row.bid_amount, bid_status: statusOfQuote(row, request) },
    vendor_id: { _id, company_name },
    source_id: viewRequest(request),
    currency,
    days,
    discount,
    advance,
  };
}

/** A business's freight request for an order: one that is open or booked, otherwise the last that expired. */
function freightOf(order: string, organization: string): OrderFreight | undefined {
  const requests = serviceRequests.filter(r => r.order === order && r.organization === organization);
  const request = requests.find(r => !isExpired(r)) ?? requests.at(-1);
  if (!request) return undefined;
  const { _id, end_date } = request;
  const received = quotes.filter(q => q.request === _id);
  const won = received.find(q => q.bid_status === 'Won');
  const vendor = won && vendors.need(won.vendor).company_name;
  return { _id, request_status: statusOfRequest(request), end_date, quotes: received.length, vendor };
}

/** What one side sees of the freight for an order: its own request, unless the other side has booked. */
export function freightFor(order: OrderRow, side: Side): OrderFreight | undefined {
  const own = freightOf(order._id, order[side]);
  return own?.request_status === 'Booked' ? own : (bookedFreightOf(order._id, order[otherSide(side)]) ?? own);
}
/** The only part of a booking that the other side sees: who picks up or brings the goods. */
function bookedFreightOf(order: string, organization: string): OrderFreight | undefined {
  const { request_status, vendor, quotes } = freightOf(order, organization) ?? {};
  return request_status === 'Booked' && vendor ? { request_status, vendor, quotes: quotes ?? 0 } : undefined;
}

/** The request with that id; refuses those of other businesses. */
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

/** Sends a notification that opens the request. */
export function notifyRequester(request: ServiceRequestRow, title: Sentence, text: Sentence | Text): void {
  notify(request.organization, title, text, requestPage(request));
}

/** The requested service with its order, since a business may request the same for several. */
export function serviceText({ navigation, order: id }: ServiceRequestRow): Text {
  const order = orders.get(id);
  const service = translationsOf(serviceOf(navigation).name);
  return order ? fillSentence('{service}, {order}', { service, order: orderNumberOf(order) }) : service;
}
