import { isOver } from '@app/core/dates';
import { wordsOf } from '@app/core/marks';
import { sumsOf } from '@app/core/money';
import { inOneUnit, totalOf } from '@app/core/units';
import type { Choice, Port } from '@app/records/lists';
import type { SalesDocumentRecord, SalesLine } from '@app/records/market';
import type { BuyerExtras, OmsOrderBody, OmsOrderDetail, OrderLine } from '@app/records/orders';
import { phoneValue, recordedPhone } from '@app/ui/phone-value';
import type { OmsCounterpartyRecord } from '../oms-business-list/counterparty';
import { writtenTerms } from '../order-terms';
import { portsOf } from '../place-order/parties';
import type { GuaranteedOrder } from '../pg-consent-pdf/pg-consent-pdf.page';
import type { OrderForm, TypedOrder } from './order-form';

/** A line of the form knows in which currency its price was typed. */
export interface PricedLine extends OrderLine {
  currency?: string;
}

/**
 * A price that was agreed in one currency says nothing in another one, and has to be agreed again; so has one for a unit
 * that can't be compared with that of the quantity, which leaves the line with none.
 */
export const isPriced = (line: PricedLine, currency: string): boolean => line.rate !== 0 && (!line.currency || line.currency === currency);

/** What the order comes to; nothing as long as it has no goods, or goods without a price in its currency. */
export const orderTotal = (lines: readonly PricedLine[], currency: string): number | null =>
  lines.every(line => isPriced(line, currency)) ? (sumsOf(lines.map(({ amount }) => ({ amount, currency })))[0]?.amount ?? null) : null;

/** What is known of the other side. */
export function partnerFields({ business_name, organization_id: o }: OmsCounterpartyRecord) {
  return {
    // The order goes to this business, whatever the field would say.
    isReadOnly: !!business_name,
    business_email: o?.organization_email?.email ?? '',
    company_name: business_name,
    phone_number: phoneValue(o?.organization_phone_number),
    address_line_one: o?.organization_address_line1 ?? '',
    address_line_two: o?.organization_address_line2 ?? '',
    country: o?.organization_country ?? null,
    state: o?.organization_state ?? null,
    city: o?.organization_city ?? null,
    zip_code: o?.organization_pin_code ?? '',
  };
}

/** What the buyer has settled in the short form, for an order that goes on in this one. */
export interface BegunOrder {
  proposal: SalesDocumentRecord;
  /** The goods as they are ordered now. */
  items: SalesLine[];
  payment_terms: string;
  payment_due_date: string | null;
  incoterms: string;
  expected_ship_date: string | null;
  from: Port | null;
  to: Port | null;
  extras: BuyerExtras;
}

export const linesOf = (items: readonly SalesLine[] | undefined, currency: string | undefined): OrderLine[] =>
  (items ?? [])
    .filter(item => !!item.rate || !!item.rate_unit_id)
    .map(({ item_id = '', item_name = '', item_description, quantity, rate, unit_id }) => ({
      itemSourceId: item_id,
      itemSourceType: 'Product',
      itemName: item_name,
      itemDescription: item_description,
      quantity,
      unitName: unit_id?.unit_description,
      unitCode: unit_id?.unit_code ?? '',
      rate: rate ?? 0,
      amount: totalOf({ quantity, price: rate, currency }) ?? 0,
      amountWithTax: 0,
    }));

/** What an order takes over from the proposal that it follows. */
export function proposalFields(proposal: SalesDocumentRecord, now = Date.now()) {
  const { items, currency, terms_and_cond, mode_of_shipment, inco_term, delivery_date } = proposal;
  const { from, to } = portsOf(proposal);
  const order_type = proposal.requirement_data?.order_type?._id;
  return {
    currency: currency?.currency_code,
    lines: linesOf(items, currency?.currency_code),
    // Their answer may have marks, this form has none.
    terms: {
      quality_description: wordsOf(items?.[0]?.item_description).trim(),
      payment_terms: wordsOf(terms_and_cond).trim(),
      ...(order_type && { order_type }),
    },
    shipping: {
      port_of_destination: from && [from],
      port_of_arrival: to && [to],
      mode_of_shipment: mode_of_shipment?._id,
      incoterms: inco_term?._id,
      expected_date_of_arrival: !!delivery_date && Date.parse(delivery_date) > now ? delivery_date : null,
    },
    destination_of_country: from ? [proposal.source_country ?? proposal.location_of_supply ?? []].flat() : [],
    destination_of_arrival: to ? (proposal.requirement_data?.destination_of_supply?.slice(0, 1) ?? []) : [],
  };
}

/** An enquiry, as a proposal would say it: its goods go as usual, and a price that it doesn't name is still to be entered. */
export const askedFor = (enquiry: SalesDocumentRecord, usual?: OmsOrderDetail): SalesDocumentRecord => ({
  ...enquiry,
  mode_of_shipment: enquiry.mode_of_shipment ?? usual?.shipping_details?.mode_of_shipment,
  items: enquiry.items?.map(line => inOneUnit({ ...line, rate_unit_id: line.rate_unit_id ?? line.unit_id })),
});

export const isAbroad = ({ customer_data: buyer, vendor_data: seller }: OmsOrderDetail): boolean =>
  buyer.organization_id.organization_country?._id !== seller.organization_id.organization_country?._id;

/** How two businesses trade: what their next order takes over from the last one. Its goods, sums and days are its own. */
export function usualTerms({ order_data, order_details, shipping_details }: OmsOrderDetail) {
  const { mode_of_shipment, incoterms, port_of_destination = [], port_of_arrival = [], ...way } = shipping_details ?? {};
  return {
    terms: {
      order_type: order_details?.order_type?._id,
      payment_terms: writtenTerms(order_details),
      currency: order_data.currencyCode,
    },
    way: {
      mode_of_shipment: mode_of_shipment?._id,
      incoterms: incoterms?._id,
      port_of_destination,
      port_of_arrival,
      // The short form for an order doesn't ask for them.
      requiredDocuments: way.requiredDocuments?.length ? way.requiredDocuments : undefined,
      other_description: way.other_description,
    },
    from: way.destination_of_country?.slice(0, 1) ?? [],
    to: way.destination_of_arrival?.slice(0, 1) ?? [],
  };
}

/** The form as it was filled in for an order that came to nothing. A day that has passed has to be chosen anew. */
export function typedBefore(order: OmsOrderDetail): TypedOrder {
  const { order_data, itemDocuments, order_details, shipping_details } = order;
  const { terms, way, from, to } = usualTerms(order);
  const ahead = (day?: string | null) => (day && !isOver(day) ? day : null);
  return {
    forms: [
      {},
      {
        ...terms,
        quality_description: order_details?.quality_description ?? '',
        product: (itemDocuments ?? []).map(line => ({ ...line, currency: terms.currency })),
        order_amount: order_data.grandTotal ?? null,
        payment_due_date: ahead(order_data.paymentDueDate),
      },
      {
        ...way,
        expected_date_of_arrival: ahead(shipping_details?.expected_date_of_arrival),
        expected_ship_date: ahead(shipping_details?.expected_ship_date),
      },
    ],
    places: [from[0], to[0]],
  };
}

/** What the form doesn't say itself: whose order it is, and the entries behind its choices. */
export interface OrderSetting extends Pick<OmsOrderBody, 'requestPaymentGuarentee' | 'loanProduct' | 'loanProductId' | 'input'> {
  orderType: 'buy' | 'sell';
  partner?: OmsCounterpartyRecord;
  rfq_id?: string;
  proposal_id?: string;
  choices: Record<'order_type' | 'mode_of_shipment' | 'incoterms', readonly Choice[]>;
}

/** The order as it is sent, out of a form that is complete. */
export function orderBody(typed: OrderForm['values'], setting: OrderSetting): OmsOrderBody {
  const { importer_or_exporter_details: party, order_details: order, shipping_details: shipping } = typed;
  const { phone_number, country, state, city } = party;
  const { orderType, partner, rfq_id, proposal_id, choices, ...guarantee } = setting;
  const chosen = (list: keyof typeof choices, id: string | null) => choices[list].find(choice => choice._id === id);
  return {
    tradeType: orderType === 'buy' ? 'Buy' : 'Sell',
    organization_id: partner?.organization_id?._id,
    profile_id: partner?._id,
    ...(rfq_id && { rfq_id }),
    ...(proposal_id && { proposal_id }),
    importer_or_exporter_details: {
      business_email: party.business_email ?? '',
      company_name: party.company_name ?? '',
      ...(phone_number && { phone_number: recordedPhone(phone_number) }),
      address_line_one: party.address_line_one ?? '',
      address_line_two: party.address_line_two ?? '',
      country: country!,
      ...(state && { state }),
      ...(city && { city }),
      zip_code: party.zip_code ?? '',
    },
    order_details: {
      order_type: chosen('order_type', order.order_type),
      quality_description: order.quality_description ?? '',
      payment_terms: order.payment_terms ?? '',
    },
    itemDocuments: (order.product ?? []).map(({ currency: _, ...line }) => line),
    grandTotal: order.order_amount!,
    currencyCode: order.currency ?? '',
    paymentDueDate: order.payment_due_date,
    shipping_details: {
      mode_of_shipment: chosen('mode_of_shipment', shipping.mode_of_shipment),
      port_of_destination: shipping.port_of_destination ?? [],
      destination_of_country: typed.destination_of_country,
      port_of_arrival: shipping.port_of_arrival ?? [],
      destination_of_arrival: typed.destination_of_arrival,
      ...(shipping.expected_ship_date && { expected_ship_date: shipping.expected_ship_date }),
      expected_date_of_arrival: shipping.expected_date_of_arrival,
      incoterms: chosen('incoterms', shipping.incoterms),
      requiredDocuments: shipping.requiredDocuments ?? [],
      other_description: shipping.other_description ?? '',
    },
    ...typed.extras,
    ...guarantee,
  };
}

type Self = { business_name?: string; system_user_id?: string } | undefined;

/** The loan behind a guaranteed order, as its buyer reads it. `partnerId`: the user in whose name the other side has its account. */
export function loanOf(typed: OrderForm['values'], orderType: 'buy' | 'sell', own: Self, partnerId?: string): GuaranteedOrder {
  const { importer_or_exporter_details: party, order_details: order } = typed;
  const partner = { name: party.company_name ?? '', id: partnerId };
  const self = { name: own?.business_name ?? '', id: own?.system_user_id };
  const [buyer, seller] = orderType === 'buy' ? [self, partner] : [partner, self];
  return {
    createdAt: new Date().toISOString(),
    amount: order.order_amount,
    currencyCode: order.currency ?? undefined,
    vendorOrganizationName: seller.name,
    customerOrganizationName: buyer.name,
    paymentDueDate: order.payment_due_date,
    customerOrganizationId: buyer.id,
    vendorOrganizationId: seller.id,
  };
}
