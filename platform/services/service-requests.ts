import { sumsOf } from '@app/core/money';
import type { OrderFreight } from '@app/records/orders';
import type { LanePort, ServiceField, ServiceQuoteRecord, ServiceRequestRecord } from '@app/records/services';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { Call } from '../area';
import { businessOf } from '../callers';
import { countries } from '../lists/countries';
import { ports } from '../lists/ports';
import { payments } from '../money/payments';
import { known, say, type Sentence, type Text } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { cameWith, isRunning, numberOf, type OrderRow, orders, otherSide, type Side } from '../orders/orders';
import { hasLeft } from '../orders/shipment-documents';
import { kind, notFound, table, world } from '../world';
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
  /** The order whose goods are to travel. */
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
  /** Price and taxes; once it is booked, less the coupon. */
  bid_amount: number;
  bid_status: string;
  days?: number;
  discount?: number;
  advance?: number;
}

const TAX = 0.18;
/** To the minor unit of its currency. */
export const rounded = (amount: number, currency: string): number => sumsOf([{ amount, currency }])[0]?.amount ?? 0;

/** A quote by its whole price, as vendors give it. */
export function quote(
  row: Pick<QuoteRow, 'request' | 'vendor' | 'currency' | 'bid_amount'> & Partial<QuoteRow>,
): Omit<QuoteRow, '_id' | 'bid'> {
  const sub_total = rounded(row.bid_amount / (1 + TAX), row.currency);
  return { bid_status: 'Open', ...row, sub_total, tax: rounded(row.bid_amount - sub_total, row.currency) };
}

export const serviceRequests = table<ServiceRequestRow>('service-request', 85);

kind('bid', 87);

export const quotes = table<QuoteRow>('quotation', 86);

export const vendorsFor = (navigation: string): string[] => vendors.filter(v => v.serves.includes(navigation)).map(v => v._id);

export const fieldOf = (request: Pick<ServiceRequestRow, 'field_config'>, name: string): unknown =>
  request.field_config.find(field => field.field_name === name)?.field_value;

/** What the first two vendors of a service ask for, by what the request says. */
export function vendorQuotes(request: ServiceRequestRow): Omit<QuoteRow, '_id' | 'bid'>[] {
  const containers = Number(fieldOf(request, 'number_of_containers')) || 1;
  const amount = Number(fieldOf(request, 'invoice_amount'));
  const isFreight = request.navigation === FREIGHT;
  const currency = amount ? String(fieldOf(request, 'currency') || 'USD') : 'USD';
  const price = amount ? Math.max(amount * 0.008, 10) : containers * (isFreight ? 270 : 140);
  return vendorsFor(request.navigation)
    .slice(0, 2)
    .map((vendor, i) =>
      quote({
        request: request._id,
        vendor,
        currency,
        bid_amount: rounded(price * (1 + 0.12 * i), currency),
        days: isFreight ? 7 - i : undefined,
      }),
    );
}

const serviceOf = (navigation: string) => services.named('navigation', navigation);

/** Somebody has paid the advance for one of its quotes, and the bank has yet to say so. */
export const isPaymentPending = (request: string): boolean =>
  !!payments.find(p => p.booking === request && !!p.taken && p.status === 'Initiated');

/** The goods are still to be moved. */
export const isToMove = (order: OrderRow): boolean => isRunning(order) && !cameWith(order) && !hasLeft(order);

/** Another request for the same order is booked, or being paid. */
const isMoved = (order: string | undefined, request: string): boolean =>
  !!order &&
  !!serviceRequests.find(
    other => other.order === order && other._id !== request && (other.request_status === 'Booked' || isPaymentPending(other._id)),
  );

/** A request ends on its day, or once the goods need no freight any more; but not while a payment for it is being confirmed. */
export function isOver({ _id, request_status, end_date, order: id }: ServiceRequestRow): boolean {
  const order = orders.get(id);
  const hasEnded = (!!order && !isToMove(order)) || isMoved(id, _id) || (!!end_date && Date.parse(end_date) <= world.now());
  return ['Open', 'Awaiting Response', 'Expired'].includes(request_status) && hasEnded && !isPaymentPending(_id);
}

/** How a request stands now. */
export const statusOfRequest = (request: ServiceRequestRow): string => (isOver(request) ? 'Expired' : request.request_status);

const portOfCity = (city: unknown) => ports.find(p => p.city === city && p.tag === 'SEA');

export function viewRequest(request: ServiceRequestRow): ServiceRequestRecord {
  const { _id, field_config, created_at, end_date, navigation } = request;
  const order = orders.get(request.order);
  const end = (name: string): LanePort => {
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
    lane: navigation === FREIGHT ? { from: end('port_of_loading'), to: end('port_of_destination') } : undefined,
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
    currency,
    days,
    discount,
    advance,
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
export function tellRequester(request: ServiceRequestRow, title: Sentence, text: Sentence | Text): void {
  notify(request.organization, title, text, requestPage(request));
}

/** With its order, since a business may ask for the same for several. */
export function askedFor({ navigation, order: id }: ServiceRequestRow): Text {
  const order = orders.get(id);
  const service = known(serviceOf(navigation).name);
  return order ? say('{service}, {order}', { service, order: numberOf(order) }) : service;
}
