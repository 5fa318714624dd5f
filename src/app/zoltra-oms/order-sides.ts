import type { Observable } from 'rxjs';
import { storage } from '@app/core/storage';
import type { OmsOrderAnswer, OmsOrderDetail, OmsOrderRecord } from '@app/records/orders';
import type { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { Tone } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';

/** An order is one record with two documents: the buyer's and the seller's. */
export type Side = 'purchase' | 'sale';

/** Where the two sides of an order differ in what they are called. */
export const SIDES = {
  purchase: {
    status: 'buyerStatus',
    route: 'OmsMyPurchaseOrderDetailPage',
    sourceType: 'purchase-order',
    codePage: 'purchaseOrderDetailPage',
    dialogPage: 'purchaseDetailPage',
    party: 'customer_data',
    partner: 'vendor_data',
    order_type: 'PO',
    page: 'Oms My Purchase order Detail',
    tabPage: 'Oms My Purchase order Detail Page',
    documentPage: 'Oms My Purchase Order Detail',
    from: 'You buy from {name}',
  },
  sale: {
    status: 'sellerStatus',
    route: 'OmsMySalesOrderDetailPage',
    sourceType: 'sale-order',
    codePage: 'saleOrderDetailPage',
    dialogPage: 'saleDetailPage',
    party: 'vendor_data',
    partner: 'customer_data',
    order_type: 'SO',
    page: 'Oms My Sales order Detail',
    tabPage: 'Oms My Sale order Detail Page',
    documentPage: 'Oms My Sales Order Detail',
    from: 'You sell to {name}',
  },
} as const;

/** An order as it stands now, on whichever side. */
export const readOrder = (orders: OrdersService, side: Side, id: string | number): Observable<OmsOrderAnswer> =>
  side === 'purchase' ? orders.omsPurchaseOrderDetail(id) : orders.omsSaleOrderDetail(id);

type Parties = Pick<OmsOrderRecord, 'tradeType' | 'customerOrganizationId' | 'vendorOrganizationId'> & { productKey?: string };

/** From which side the signed-in business sees an order. */
export function sideOf({ tradeType, customerOrganizationId, vendorOrganizationId, productKey }: Parties): Side {
  const own = storage.record('organization')?._id;
  if (productKey === 'logistics' || tradeType === 'Buy') return customerOrganizationId === own ? 'purchase' : 'sale';
  return vendorOrganizationId === own ? 'sale' : 'purchase';
}

/** The page of an order of a list, as the signed-in business sees it. */
export function orderAddress(order: OmsOrderRecord): string {
  const side = sideOf(order);
  return `/${routingURL[SIDES[side].route]}/${(side === 'purchase' ? order.puchase_order : order.sale_order)?.id ?? ''}`;
}

/** How an order of a list stands for the signed-in business. */
export const rowStatus = (order: OmsOrderRecord): string => order[SIDES[sideOf(order)].status];

/** How the order stands for the signed-in business. */
export function ownStatus({ customerOrganizationId, vendorOrganizationId, order_data }: OmsOrderDetail): string {
  return order_data[SIDES[sideOf({ customerOrganizationId, vendorOrganizationId, tradeType: order_data.tradeType })].status];
}

/**
 * How an order stands in a list: of one that is agreed and open, the money says more, but for transport, whose payments nobody
 * records. The last word gives the tone.
 */
export const standingOf = (status: string, payment: string | undefined, isTransport: boolean): string[] =>
  status === 'Order Confirmed' && payment && !isTransport ? [status, payment] : [status];

type Recorded = { paymentStatus?: string; createdOrgId?: string };
/** The other side has recorded it, and the reader's has yet to say whether it is so. */
export const isToDecide = ({ paymentStatus, createdOrgId }: Recorded): boolean =>
  paymentStatus === 'Initiated' && !!createdOrgId && createdOrgId !== storage.record('organization')?._id;
/** How a payment stands, with a key of the words. What went through the gateway or a wallet has nobody who must confirm it. */
export function orderPaymentStanding(payment: Recorded): { tone: Tone; word: string } {
  const { paymentStatus = '', createdOrgId } = payment;
  const tone = toneOf(paymentStatus);
  if (isToDecide(payment)) return { tone: 'wait', word: 'payment-to-decide' };
  if (paymentStatus === 'Initiated' && !createdOrgId) return { tone, word: 'payment-being-confirmed' };
  if (paymentStatus === 'Failed') return { tone, word: 'not-paid' };
  if (paymentStatus === 'COMPLETED') return { tone, word: 'payment-Accepted' };
  // One that is new reads as itself.
  return { tone, word: ['Initiated', 'Accepted', 'Rejected'].includes(paymentStatus) ? `payment-${paymentStatus}` : paymentStatus };
}
