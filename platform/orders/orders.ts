import type { OmsOrderBody, OrderLine, OrderStep, OrderTransport } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { nameOf } from '../businesses/organizations';
import { businessOf } from '../callers';
import type { Call } from '../endpoint';
import type { AnswerRow } from '../market/answers';
import { fillSentence, type Sentence } from '../notices/notice-words';
import { notify, settleNotices } from '../notices/notices';
import { notFound, Refusal, type Row, table, world } from '../world';

export type OrderState = 'created' | 'confirmed' | 'rejected' | 'withdrawn' | 'cancelled' | 'closing' | 'closed';

/** An order, which its buyer and its seller see as documents of their own. The id is the order's number. */
export interface OrderRow extends Row {
  buyer: string;
  seller: string;
  /** The side that made the order; the other side has to accept it. */
  placedBy: 'buyer' | 'seller';
  state: OrderState;
  /** The goods in its first line. */
  goods: string;
  lines: OrderLine[];
  currencyCode: string;
  grandTotal: number;
  orderCategory: string;
  orderSubType?: string;
  parentOrderId?: number;
  requestPaymentGuarentee: boolean;
  form?: Partial<OmsOrderBody>;
  /** The proposal, quotation or enquiry that it was made from, and the status of that before the order. */
  answer?: Pick<AnswerRow, '_id' | 'status'>;
  /** The trade service that the buyer wants with it. */
  service?: string;
  /** What the documents of a transport say. */
  transport?: OrderTransport;
  /** The side that has asked to close it. */
  closureBy?: 'buyer' | 'seller';
  /** The business that has raised a dispute, and when. */
  dispute?: { by: string; at: string };
  /** The steps of its history, the oldest first. */
  steps: OrderStep[];
  paymentDueDate?: string;
  /** Whether the buyer has confirmed that nothing is left to pay. */
  acknowledged: boolean;
  /** The seller has added no account to which a lender could pay. */
  lacksAccount?: boolean;
  /** Whether an announced delivery still waits for the buyer's confirmation: undefined if none was announced, false once confirmed. */
  deliveryPending?: boolean;
  /** The seller has written an invoice and a packing list. */
  hasInvoice?: boolean;
  /** An amount that the seller wants to add to the invoice, and to which the buyer hasn't agreed yet. */
  debitNote?: { reason: string; amount: number };
  /** An amount that was later taken off the price. */
  creditNote?: { amount: number; isSettled?: boolean };
  /** The price is due in two halves. */
  isInHalves?: boolean;
  createdAt: string;
}

export const orders = table<OrderRow>('order', 93);

/** Whether both sides have agreed to the order, even if it is closed by now. */
export const isAgreed = ({ state }: OrderRow): boolean => ['confirmed', 'closing', 'closed'].includes(state);
/** Whether both sides have agreed to the order and not closed it yet. */
export const isRunning = ({ state }: OrderRow): boolean => ['confirmed', 'closing'].includes(state);
/** The step with which the goods arrived, if they have. */
export const arrivalStep = ({ steps }: OrderRow): OrderStep | undefined =>
  steps.find(({ action }) => action === 'arrived' || action === 'delivered');
/** Whether a lender guarantees the buyer's payment. */
export const isGuaranteed = (order: OrderRow): boolean => order.requestPaymentGuarentee && (order.state === 'created' || isRunning(order));
/** Whether the order was rejected, withdrawn or cancelled. */
export const hasFailed = ({ state }: OrderRow): boolean => ['rejected', 'withdrawn', 'cancelled'].includes(state);

/** The order's number as both sides read it. */
export const orderNumberOf = (order: OrderRow): string => `ZG-${order._id}`;

/** The references by which services know the order, and the consent to it. */
export const referenceOf = (order: OrderRow): string => `REF-${order._id}`;
export const consentIdOf = (order: OrderRow): string => `CN-${order._id}`;

export type Side = 'buyer' | 'seller';

/** Refuses a request that the current state doesn't allow. */
export function refuseAsChanged(): never {
  throw new Refusal(409, 'The order has changed. Please look again');
}

/** The id of an order as one side sees it: its number and a digit. */
export const documentId = (order: OrderRow, side: Side): number => Number(order._id) * 10 + (side === 'buyer' ? 1 : 2);

export const deliveryNoteId = (order: OrderRow): number => Number(order._id) * 10 + 6;

/** The caller's order with that number, or with a document of that number; refuses those of others. */
export function ownOrder({ caller }: Pick<Call, 'caller'>, id: unknown): OrderRow {
  const order = orders.get(id) ?? orders.get(String(id).slice(0, -1));
  const own = order && [order.buyer, order.seller].includes(businessOf(caller));
  if (!own) notFound('This order does not exist');
  return order;
}
export const sideOf = (order: OrderRow, organization: string): Side => (order.buyer === organization ? 'buyer' : 'seller');
export const otherSide = (side: Side): Side => (side === 'buyer' ? 'seller' : 'buyer');

/** The page on which one side reads an order and responds to it. */
export function orderPage(order: OrderRow, reader: Side): string {
  const id = documentId(order, reader);
  const isBuyer = reader === 'buyer';
  if (isLogistics(order)) return `${routingURL.LogisticsOrderDetailPage}/${id}/${isBuyer ? 'PO' : 'SO'}`;
  return `${isBuyer ? routingURL.OmsMyPurchaseOrderDetailPage : routingURL.OmsMySalesOrderDetailPage}/${id}`;
}

interface OrderNotice {
  title: Sentence;
  /** What `{name}` did with `{order}`. */
  says: Sentence;
  amount?: string;
  /** The page that the notification opens instead of the order, or the part of the order's page. */
  page?: string;
  part?: string;
}
/** Notifies the other side of a step, with a link to its own document, and marks what the actor was told about the order as read. */
export function notifyOtherSide(order: OrderRow, actor: Side, { title, says, amount = '', page, part = '' }: OrderNotice): void {
  const reader = otherSide(actor);
  const values = { name: nameOf(order[actor]), order: orderNumberOf(order), amount };
  notify(order[reader], fillSentence(title, values), fillSentence(says, values), page ?? orderPage(order, reader) + part);
  settleNotices(order[actor], orderPage(order, actor));
}

/** Adds a step to the order's history and returns its time. */
export function recordStep(order: OrderRow, side: Side, action: OrderStep['action']): string {
  const at = world.isoNow();
  order.steps.push({ action, organizationId: order[side], at });
  return at;
}

export const isLogistics = (order: OrderRow): boolean => order.orderCategory !== 'Trade Agreement';

/** Whether the buyer can confirm the delivery, even if no carrier has announced it. */
export const canConfirmDelivery = (order: OrderRow): boolean =>
  order.deliveryPending ?? (isRunning(order) && !isLogistics(order) && !order.steps.some(({ action }) => action === 'delivered'));
