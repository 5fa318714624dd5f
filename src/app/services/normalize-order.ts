import { entriesOf } from '@app/core/entries';
import { numberOf } from '@app/core/numbers';
import { Failure } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import type { Choice } from '@app/records/lists';
import type {
  DeliveryNoteRecord,
  LogisticsOrder,
  OmsAmendmentRecord,
  OmsOrderResponse,
  OrderParty,
  OrderPayment,
  OrderShipping,
  PaymentReceivedRecord,
} from '@app/records/orders';

const choiceWithName = (choice?: Choice | null): Choice | undefined => (choice?.category_name ? choice : undefined);

function partyOf(known: Partial<OrderParty> | null | undefined, id: string, name?: string): OrderParty {
  const organization_id = { ...known?.organization_id, _id: known?.organization_id?._id ?? id };
  return { ...known, business_name: known?.business_name ?? (name || undefined), organization_id };
}

const normalizeShipping = (shipping: OrderShipping): OrderShipping => ({
  ...shipping,
  incoterms: choiceWithName(shipping.incoterms),
  mode_of_shipment: choiceWithName(shipping.mode_of_shipment),
  port_of_destination: entriesOf(shipping.port_of_destination),
  destination_of_country: entriesOf(shipping.destination_of_country),
  port_of_arrival: entriesOf(shipping.port_of_arrival),
  destination_of_arrival: entriesOf(shipping.destination_of_arrival),
  requiredDocuments: entriesOf(shipping.requiredDocuments),
});

export const normalizePayments = (payments?: readonly OrderPayment[] | null): OrderPayment[] =>
  entriesOf(payments).map(payment => ({ ...payment, amount: numberOf(payment.amount) }));

/** Validates one payment for its own page. Without a readable amount, the user can't say whether the money has arrived. */
export function normalizePayment(answer: PaymentReceivedRecord | { PaymentReceived: PaymentReceivedRecord }): PaymentReceivedRecord {
  // The service of received payments may wrap the record.
  const payment = 'PaymentReceived' in answer ? answer.PaymentReceived : answer;
  const amount = numberOf(payment.amount);
  if (amount === undefined) throw new Failure(500);
  return {
    ...payment,
    amount,
    products: entriesOf(payment.products),
    media: entriesOf(payment.media).filter(({ mediaDetail }) => !!mediaDetail),
  };
}

/**
 * Completes an order so that its pages can rely on all fields. Parts may be missing, and numbers may be strings. Unreadable amounts become
 * unknown, neither 0 nor paid.
 */
export function normalizeOrder({ data, dispute }: OmsOrderResponse): OmsOrderResponse {
  const { order_data: order, order_details: terms } = data;
  // Without the order data, the page has nothing to show.
  if (!order) throw new Failure(500);
  const { customerOrganizationId: buyer = '', vendorOrganizationId: seller = '' } = data;
  const customer_data = partyOf(data.customer_data, buyer, data.customerOrganizationName);
  const vendor_data = partyOf(data.vendor_data, seller, data.vendorOrganizationName);
  const currencyCode = order.currencyCode || data.currencyCode;
  return {
    dispute,
    data: {
      ...data,
      customerOrganizationId: buyer || customer_data.organization_id._id,
      vendorOrganizationId: seller || vendor_data.organization_id._id,
      currencyCode,
      customer_data,
      vendor_data,
      order_data: {
        ...order,
        currencyCode,
        buyerStatus: order.buyerStatus ?? '',
        sellerStatus: order.sellerStatus ?? '',
        grandTotal: numberOf(order.grandTotal),
        paymentDueAmount: numberOf(order.paymentDueAmount) ?? (order.paymentStatusName === 'Paid' ? 0 : undefined),
      },
      itemDocuments: entriesOf(data.itemDocuments),
      order_details: terms ? { ...terms, order_type: choiceWithName(terms.order_type) } : undefined,
      shipping_details: data.shipping_details ? normalizeShipping(data.shipping_details) : undefined,
      steps: entriesOf(data.steps).filter(({ action }) => !!action),
      payments: data.payments ? normalizePayments(data.payments) : undefined,
      freight: data.freight ?? undefined,
    },
  };
}

/** Validates a proposed change. A decision needs both the changed values and the state of the approvals. */
export function normalizeAmendment(amendment: Partial<OmsAmendmentRecord> | null): OmsAmendmentRecord {
  const { amendmentData, amendmentRequestStatusData: parts } = amendment ?? {};
  if (!amendmentData?.previousValue || !amendmentData.proposedValue || !parts) throw new Failure(500);
  return { ...amendment, amendmentData, amendmentRequestStatusData: entriesOf(parts) };
}

/** Completes the shipments of an order, with their documents. */
export const normalizeShipments = (order: LogisticsOrder): LogisticsOrder => ({
  ...order,
  convertedFrom: entriesOf(order.convertedFrom).map(({ shipmentSchedulesRecords: schedules }) => ({
    shipmentSchedulesRecords: entriesOf(schedules).map(schedule => ({
      ...schedule,
      shipmentDocuments: entriesOf(schedule.shipmentDocuments),
    })),
  })),
  orderValues: { ...order.orderValues, orderDocuments: entriesOf(order.orderValues?.orderDocuments) },
});

/** Completes a delivery note. The buyer confirms a delivery, so without the customer's email the code goes to the user's own business. */
export function normalizeDeliveryNote(note: DeliveryNoteRecord): DeliveryNoteRecord {
  const { customerDetails, products, ...order } = note.Order ?? {};
  const customerEmail = customerDetails?.customerEmail ?? storage.record('organization')?.organization_email?.email ?? '';
  return {
    ...note,
    attachments: entriesOf(note.attachments),
    Order: { ...order, products: entriesOf(products), customerDetails: { customerEmail } },
  };
}
