import type { Observable } from 'rxjs';
import { storage } from '@app/core/storage';
import type { OmsOrderResponse, OmsOrderDetail, OmsOrderRecord, OrderPayment } from '@app/records/orders';
import type { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';

/** An order is one record with two documents: the buyer's and the seller's. */
export type Side = 'purchase' | 'sale';

/** The names that differ between the two sides of an order: fields, routes, texts and analytics pages. */
export const SIDES = {
  purchase: {
    status: 'buyerStatus',
    route: 'OmsMyPurchaseOrderDetailPage',
    sourceType: 'purchase-order',
    codePage: 'purchaseOrderDetailPage',
    dialogPage: 'purchaseDetailPage',
    partner: 'vendor_data',
    order_type: 'PO',
    page: 'Oms My Purchase order Detail',
    tabPage: 'Oms My Purchase order Detail Page',
    documentPage: 'Oms My Purchase Order Detail',
    partnerText: 'You buy from {name}',
  },
  sale: {
    status: 'sellerStatus',
    route: 'OmsMySalesOrderDetailPage',
    sourceType: 'sale-order',
    codePage: 'saleOrderDetailPage',
    dialogPage: 'saleDetailPage',
    partner: 'customer_data',
    order_type: 'SO',
    page: 'Oms My Sales order Detail',
    tabPage: 'Oms My Sale order Detail Page',
    documentPage: 'Oms My Sales Order Detail',
    partnerText: 'You sell to {name}',
  },
} as const;

/** Loads the current state of an order, for either side. */
export const readOrder = (orders: OrdersService, side: Side, id: string | number): Observable<OmsOrderResponse> =>
  side === 'purchase' ? orders.omsPurchaseOrderDetail(id) : orders.omsSaleOrderDetail(id);

type Parties = Pick<OmsOrderRecord, 'tradeType' | 'customerOrganizationId' | 'vendorOrganizationId'> & { productKey?: string };

/** From which side the signed-in business sees an order. Whoever hasn't placed it is on the other side; customers place all transport orders. */
export function sideOf({ tradeType, customerOrganizationId, vendorOrganizationId, productKey }: Parties): Side {
  const own = storage.record('organization')?._id;
  if (productKey === 'logistics' || tradeType === 'Buy') return customerOrganizationId === own ? 'purchase' : 'sale';
  return vendorOrganizationId === own ? 'sale' : 'purchase';
}

/** The path of an order's page, for the signed-in business. */
export function orderPath(order: OmsOrderRecord): string {
  const side = sideOf(order);
  return `/${routingURL[SIDES[side].route]}/${(side === 'purchase' ? order.puchase_order : order.sale_order)?.id ?? ''}`;
}

/** The status of an order in a list, for the signed-in business. */
export const rowStatus = (order: OmsOrderRecord): string => order[SIDES[sideOf(order)].status];

/** The status of a loaded order, for the signed-in business. */
export function ownStatus({ customerOrganizationId, vendorOrganizationId, order_data }: OmsOrderDetail): string {
  return order_data[SIDES[sideOf({ customerOrganizationId, vendorOrganizationId, tradeType: order_data.tradeType })].status];
}

/**
 * The status of an order in a list. An agreed order also shows its payment status, except for transport, whose payments aren't
 * recorded. The last word decides the colour.
 */
export const statusWords = (status: string, payment: string | undefined, isTransport: boolean): string[] =>
  status === 'Order Confirmed' && payment && !isTransport ? [status, payment] : [status];

/** The payment mode when a lender pays the seller for the buyer. */
export const LENDER_PAYMENT_MODE = 'Trade credit';

type Recorded = Partial<Pick<OrderPayment, 'paymentStatus' | 'createdOrgId' | 'paymentModeName'>>;
/** Gateways and lenders confirm their payments, not the other side. */
export const isAutomatic = ({ paymentModeName = '' }: Recorded): boolean =>
  ['Payment Gateway', LENDER_PAYMENT_MODE].includes(paymentModeName);
/**
 * Whether the other side has recorded this payment and the user's side has yet to accept or reject it. If the service doesn't say who has
 * recorded it, the seller answers.
 */
export function needsDecision(payment: Recorded, side: Side): boolean {
  const { paymentStatus, createdOrgId } = payment;
  const isTheirs = createdOrgId ? createdOrgId !== storage.record('organization')?._id : side === 'sale';
  return paymentStatus === 'Initiated' && isTheirs && !isAutomatic(payment);
}
/** The status of a payment: its colour and translation key. */
export function orderPaymentStatus(payment: Recorded, side: Side): { tone: Tone; word: string } {
  const { paymentStatus = '' } = payment;
  const tone = toneOf(paymentStatus);
  if (needsDecision(payment, side)) return { tone: 'wait', word: 'payment-to-decide' };
  if (paymentStatus === 'Initiated' && isAutomatic(payment)) return { tone, word: 'payment-being-confirmed' };
  if (paymentStatus === 'Failed') return { tone, word: 'not-paid' };
  if (paymentStatus === 'COMPLETED') return { tone, word: 'payment-Accepted' };
  // A status that the app doesn't know is shown as it is.
  return { tone, word: ['Initiated', 'Accepted', 'Rejected'].includes(paymentStatus) ? `payment-${paymentStatus}` : paymentStatus };
}
