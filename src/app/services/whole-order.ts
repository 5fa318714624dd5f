import { entriesOf } from '@app/core/entries';
import { numberOf } from '@app/core/numbers';
import { Failure } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import type { Choice } from '@app/records/lists';
import type {
  DeliveryNoteRecord,
  LogisticsOrder,
  OmsAmendmentRecord,
  OmsOrderAnswer,
  OrderParty,
  OrderPayment,
  OrderShipping,
  PaymentReceivedRecord,
} from '@app/records/orders';

const named = (choice?: Choice | null): Choice | undefined => (choice?.category_name ? choice : undefined);

function partyOf(known: Partial<OrderParty> | null | undefined, id: string, name?: string): OrderParty {
  const organization_id = { ...known?.organization_id, _id: known?.organization_id?._id ?? id };
  return { ...known, business_name: known?.business_name ?? (name || undefined), organization_id };
}

const wayOf = (way: OrderShipping): OrderShipping => ({
  ...way,
  incoterms: named(way.incoterms),
  mode_of_shipment: named(way.mode_of_shipment),
  port_of_destination: entriesOf(way.port_of_destination),
  destination_of_country: entriesOf(way.destination_of_country),
  port_of_arrival: entriesOf(way.port_of_arrival),
  destination_of_arrival: entriesOf(way.destination_of_arrival),
  requiredDocuments: entriesOf(way.requiredDocuments),
});

export const wholePayments = (payments?: readonly OrderPayment[] | null): OrderPayment[] =>
  entriesOf(payments).map(payment => ({ ...payment, amount: numberOf(payment.amount) }));

/** One payment on its own page. Nobody can say whether a sum has come that they can't read. */
export function wholePayment(payment: PaymentReceivedRecord): PaymentReceivedRecord {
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
 * An order as its pages rely on it. Other services keep its parts, and may have left some out, or sent numbers as texts.
 * Amounts that can't be read aren't known; they are neither 0 nor paid.
 */
export function wholeOrder({ data, dispute }: OmsOrderAnswer): OmsOrderAnswer {
  const { order_data: order, order_details: terms } = data;
  // Without it the page has nothing to say.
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
      order_details: terms ? { ...terms, order_type: named(terms.order_type) } : undefined,
      shipping_details: data.shipping_details ? wayOf(data.shipping_details) : undefined,
      steps: entriesOf(data.steps).filter(({ action }) => !!action),
      payments: data.payments ? wholePayments(data.payments) : undefined,
      freight: data.freight ?? undefined,
    },
  };
}

/** A proposed change. Without what changes, or whose word it waits for, nobody can decide on it. */
export function wholeAmendment(amendment: Partial<OmsAmendmentRecord> | null): OmsAmendmentRecord {
  const { amendmentData, amendmentRequestStatusData: parts } = amendment ?? {};
  if (!amendmentData?.previousValue || !amendmentData.proposedValue || !parts) throw new Failure(500);
  return { ...amendment, amendmentData, amendmentRequestStatusData: entriesOf(parts) };
}

/** The shipments of an order, with their papers. */
export const wholeShipments = (order: LogisticsOrder): LogisticsOrder => ({
  ...order,
  convertedFrom: entriesOf(order.convertedFrom).map(({ shipmentSchedulesRecords: schedules }) => ({
    shipmentSchedulesRecords: entriesOf(schedules).map(schedule => ({
      ...schedule,
      shipmentDocuments: entriesOf(schedule.shipmentDocuments),
    })),
  })),
  orderValues: { ...order.orderValues, orderDocuments: entriesOf(order.orderValues?.orderDocuments) },
});

/** A delivery is confirmed by who bought the goods, so a code that names nobody goes to the reader's own business. */
export function wholeNote(note: DeliveryNoteRecord): DeliveryNoteRecord {
  const { customerDetails, products, ...order } = note.Order ?? {};
  const customerEmail = customerDetails?.customerEmail ?? storage.record('organization')?.organization_email?.email ?? '';
  return {
    ...note,
    attachments: entriesOf(note.attachments),
    Order: { ...order, products: entriesOf(products), customerDetails: { customerEmail } },
  };
}
