import { plainTextOf } from '@app/core/rich-text';
import type { SalesDocumentRecord, SalesLine } from '@app/records/market';
import type { BuyerExtras, OmsOrderRecord, FollowingOrderBody, PlacedOrder } from '@app/records/orders';
import { toStoredPhone } from '@app/ui/phone-value';
import type { ShortFormValues } from '../oms-order-create/order-body';
import { type Party, phoneOf } from './parties';
import type { PlaceOrderPage } from './place-order.page';

type FormValues = ReturnType<PlaceOrderPage['form']['getRawValue']>;

/** What the form doesn't ask for: the quote that the order follows from, its two sides, and the goods as they are ordered now. */
export interface QuotedOrder {
  quotation_id: string;
  quote: SalesDocumentRecord;
  importer: Party;
  exporter: Party;
  items: SalesLine[];
  sub_total: number;
}

/** An order whose service is known only by its id. */
type OrderToSend = Omit<FollowingOrderBody, 'sales_date' | 'service'> & { service: string };

/** The request body. The form fields of the service and the time are added when the order is sent. */
export function orderBody(values: FormValues, { quote, importer, exporter, items, sub_total, quotation_id }: QuotedOrder): OrderToSend {
  return {
    ref_org_id: exporter.business?._id ?? '',
    location_of_supply: exporter.country?._id,
    currency: quote.currency?._id,
    currency_code: quote.currency?.currency_code,
    importer_ie_number: values.importer_ie_number,
    profile_id: importer.business?.org_detail?._id,
    is_iec_exist: true,
    sub_total,
    grand_total: sub_total,
    items: items.map(line => ({
      item_id: line.item_id,
      item_source_type: 'item',
      item_name: line.item_name,
      item_description: plainTextOf(line.item_description).trim(),
      quantity: line.quantity,
      rate: line.rate,
      amount: line.amount,
      amount_with_tax: line.amount,
      item_codes: line.item_codes,
      unit: line.unit_id?._id,
    })),
    terms_and_cond: values.terms_and_cond,
    sales_expected_ship_date: values.sales_expected_ship_date ?? undefined,
    paymentDueDate: values.payment_due_date ?? undefined,
    service: values.service,
    service_port: values.service_port?._id,
    destination_port: values.destination_port?._id,
    inco_term: values.inco_term,
    importer_phone_number: toStoredPhone(values.importer_phone_number),
    exporter_phone_number: toStoredPhone(phoneOf(exporter)),
    quotation: { quotation_id },
  };
}

/** The values that a guaranteed order takes along into the long order form. */
export const shortFormValues = (values: FormValues, { quote, items }: QuotedOrder, service: BuyerExtras['service']): ShortFormValues => ({
  proposal: quote,
  items,
  payment_terms: values.terms_and_cond,
  payment_due_date: values.payment_due_date,
  incoterms: values.inco_term,
  expected_ship_date: values.sales_expected_ship_date,
  from: values.service_port,
  to: values.destination_port,
  extras: { service, importer_ie_number: values.importer_ie_number, importer_phone_number: toStoredPhone(values.importer_phone_number) },
});

/** Converts an order from the list to the format of the response to placing it. */
export const toPlacedOrder = (order: OmsOrderRecord): PlacedOrder => ({
  _id: String(order.puchase_order?.id ?? order.id),
  sales_document_number: order.docNumber ?? '',
  ref_org_id: { organization_name: order.vendorOrganizationName ?? '' },
  created_at: order.createdAt ?? '',
  grand_total: order.grandTotal,
  currency_code: order.currencyCode,
});
