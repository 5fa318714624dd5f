import { wordsOf } from '@app/core/marks';
import type { SalesDocumentRecord, SalesLine } from '@app/records/market';
import type { BuyerExtras, OmsOrderRecord, OrderFromAnswerBody, PlacedOrder } from '@app/records/orders';
import { recordedPhone } from '@app/ui/phone-value';
import type { BegunOrder } from '../oms-order-create/order-body';
import { type Party, phoneOf } from './parties';
import type { PlaceOrderPage } from './place-order.page';

type Typed = ReturnType<PlaceOrderPage['form']['getRawValue']>;

/** What the form doesn't ask for: the quote that the order follows from, its two sides, and the goods as they are ordered now. */
export interface GivenOrder {
  quotation_id: string;
  quote: SalesDocumentRecord;
  importer: Party;
  exporter: Party;
  items: SalesLine[];
  sub_total: number;
}

/** An order whose service is known only by its id. */
type OrderToSend = Omit<OrderFromAnswerBody, 'sales_date' | 'service'> & { service: string };

/** The order as it is sent. What belongs to its service, and the moment, are added then. */
export function orderBody(typed: Typed, { quote, importer, exporter, items, sub_total, quotation_id }: GivenOrder): OrderToSend {
  return {
    ref_org_id: exporter.business?._id ?? '',
    location_of_supply: exporter.country?._id,
    currency: quote.currency?._id,
    currency_code: quote.currency?.currency_code,
    importer_ie_number: typed.importer_ie_number,
    profile_id: importer.business?.org_detail?._id,
    is_iec_exist: true,
    sub_total,
    grand_total: sub_total,
    items: items.map(line => ({
      item_id: line.item_id,
      item_source_type: 'item',
      item_name: line.item_name,
      item_description: wordsOf(line.item_description).trim(),
      quantity: line.quantity,
      rate: line.rate,
      amount: line.amount,
      amount_with_tax: line.amount,
      item_codes: line.item_codes,
      unit: line.unit_id?._id,
    })),
    terms_and_cond: typed.terms_and_cond,
    sales_expected_ship_date: typed.sales_expected_ship_date ?? undefined,
    paymentDueDate: typed.payment_due_date,
    service: typed.service,
    service_port: typed.service_port?._id,
    destination_port: typed.destination_port?._id,
    inco_term: typed.inco_term,
    importer_phone_number: recordedPhone(typed.importer_phone_number),
    exporter_phone_number: recordedPhone(phoneOf(exporter)),
    quotation: { quotation_id },
  };
}

/** What a guaranteed order takes along into the form with its steps. */
export const begunOrder = (typed: Typed, { quote, items }: GivenOrder, service: BuyerExtras['service']): BegunOrder => ({
  proposal: quote,
  items,
  payment_terms: typed.terms_and_cond,
  payment_due_date: typed.payment_due_date,
  incoterms: typed.inco_term,
  expected_ship_date: typed.sales_expected_ship_date,
  from: typed.service_port,
  to: typed.destination_port,
  extras: { service, importer_ie_number: typed.importer_ie_number, importer_phone_number: recordedPhone(typed.importer_phone_number) },
});

/** An order of the list, as it was answered when it was placed. */
export const placedOrder = (order: OmsOrderRecord): PlacedOrder => ({
  _id: String(order.puchase_order?.id ?? order.id),
  sales_document_number: order.docNumber ?? '',
  ref_org_id: { organization_name: order.vendorOrganizationName ?? '' },
  created_at: order.createdAt ?? '',
  grand_total: order.grandTotal ?? 0,
  currency_code: order.currencyCode ?? '',
});
