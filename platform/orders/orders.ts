import type { OmsOrderBody, OrderLine, OrderStep, OrderTransport } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { Call } from '../area';
import { nameOf } from '../businesses/organizations';
import { businessOf } from '../callers';
import type { StoredAnswer } from '../market/answers';
import { say, type Sentence } from '../notices/notice-words';
import { notify, settleNotices } from '../notices/notices';
import { notFound, Refusal, type Row, table, world } from '../world';

export type OrderState = 'created' | 'confirmed' | 'rejected' | 'withdrawn' | 'cancelled' | 'closing' | 'closed';

/** One order, which its buyer and its seller see as documents of their own. The id is the order's number. */
export interface OrderRow extends Row {
  buyer: string;
  seller: string;
  /** Who made it; the other side has to answer. */
  by: 'buyer' | 'seller';
  state: OrderState;
  /** What its first line sells. */
  goods: string;
  lines: OrderLine[];
  currencyCode: string;
  grandTotal: number;
  orderCategory: string;
  orderSubType?: string;
  parentOrderId?: number;
  requestPaymentGuarentee: boolean;
  form?: Partial<OmsOrderBody>;
  /** The proposal or quotation that it was made from, and how that stood before. */
  answer?: Pick<StoredAnswer, '_id' | 'status'>;
  /** The trade service that the buyer wants with it. */
  service?: string;
  /** What the papers of a transport say. */
  transport?: OrderTransport;
  /** Which side has asked to close it. */
  closureBy?: 'buyer' | 'seller';
  /** Which side has raised a dispute, and when. */
  dispute?: { by: string; at: string };
  /** What has happened to it, from the first day on. */
  steps: OrderStep[];
  paymentDueDate?: string;
  /** Whether the buyer has confirmed that nothing is left to pay. */
  acknowledged: boolean;
  /** Its seller has named no account to which a lender could pay. */
  lacksAccount?: boolean;
  /** Arrived, but not yet received by the buyer. */
  deliveryPending?: boolean;
  /** Its seller has written an invoice and a packing list. */
  hasInvoice?: boolean;
  /** What the seller wants to add to the invoice, and the buyer hasn't agreed to yet. */
  debit?: { reason: string; amount: number };
  /** What was taken off the price later. */
  creditNote?: { amount: number; isSettled?: boolean };
  /** The price is due in two halves. */
  isInHalves?: boolean;
  createdAt: string;
}

export const orders = table<OrderRow>('order', 93);

/** Both sides have agreed to it, also if it is closed by now. */
export const isAgreed = ({ state }: OrderRow): boolean => ['confirmed', 'closing', 'closed'].includes(state);
/** Agreed, and not closed by both sides yet. */
export const isRunning = ({ state }: OrderRow): boolean => ['confirmed', 'closing'].includes(state);
/** The step with which the goods arrived, if they have. */
export const cameWith = ({ steps }: OrderRow): OrderStep | undefined =>
  steps.find(({ action }) => action === 'arrived' || action === 'delivered');
/** A lender stands in for its buyer. */
export const isGuaranteed = (order: OrderRow): boolean => order.requestPaymentGuarentee && (order.state === 'created' || isRunning(order));
/** It was rejected, withdrawn or cancelled. */
export const isOff = ({ state }: OrderRow): boolean => ['rejected', 'withdrawn', 'cancelled'].includes(state);

/** Both sides know an order by one number. */
export const numberOf = (order: OrderRow): string => `ZG-${order._id}`;

export type Side = 'buyer' | 'seller';

/** The refusal of whatever the order doesn't allow any more. The app then shows it anew. */
export function changed(): never {
  throw new Refusal(409, 'The order has changed. Please look again');
}

/** The two documents of an order have numbers of their own, made out of that of the order. */
export const documentId = (order: OrderRow, side: Side): number => Number(order._id) * 10 + (side === 'buyer' ? 1 : 2);

/** The order of that number, or with a document of that number, if it is one of the caller's. */
export function ownOrder({ caller }: Pick<Call, 'caller'>, id: unknown): OrderRow {
  const order = orders.get(id) ?? orders.get(String(id).slice(0, -1));
  const own = order && [order.buyer, order.seller].includes(businessOf(caller));
  if (!own) notFound('This order does not exist');
  return order;
}
export const sideOf = (order: OrderRow, organization: string): Side => (order.buyer === organization ? 'buyer' : 'seller');
export const otherSide = (side: Side): Side => (side === 'buyer' ? 'seller' : 'buyer');

/** The page on which one side reads an order, and answers it. */
export function orderPage(order: OrderRow, reader: Side): string {
  const id = documentId(order, reader);
  const isBuyer = reader === 'buyer';
  if (isLogistics(order)) return `${routingURL.LogisticsOrderDetailPage}/${id}/${isBuyer ? 'PO' : 'SO'}`;
  return `${isBuyer ? routingURL.OmsMyPurchaseOrderDetailPage : routingURL.OmsMySalesOrderDetailPage}/${id}`;
}

interface OrderNews {
  title: Sentence;
  /** What `{name}` did with `{order}`. */
  says: Sentence;
  amount?: string;
  /** Where it leads, unless to the order: another page, or a part of that one. */
  page?: string;
  part?: string;
}
/** Tells the other side what was done, and leads it to its own document. */
export function tellOther(order: OrderRow, doer: Side, { title, says, amount = '', page, part = '' }: OrderNews): void {
  const reader = otherSide(doer);
  const values = { name: nameOf(order[doer]), order: numberOf(order), amount };
  notify(order[reader], say(title, values), say(says, values), page ?? orderPage(order, reader) + part);
  settleNotices(order[doer], orderPage(order, doer));
}

/** Keeps what a side has done with an order, and when. */
export function happened(order: OrderRow, side: Side, action: OrderStep['action']): string {
  const at = world.isoNow();
  order.steps.push({ action, organizationId: order[side], at });
  return at;
}

export const isLogistics = (order: OrderRow): boolean => order.orderCategory !== 'Trade Agreement';

/** The buyer can confirm the delivery, also when no carrier has announced it. */
export const isToReceive = (order: OrderRow): boolean =>
  order.deliveryPending ?? (isRunning(order) && !isLogistics(order) && !order.steps.some(({ action }) => action === 'delivered'));
