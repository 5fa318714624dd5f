import { isDayPast } from '@app/core/dates';
import { plainTextOf } from '@app/core/rich-text';
import { sumsOf } from '@app/core/money';
import { inOneUnit, totalOf } from '@app/core/units';
import type { Choice, Port } from '@app/records/lists';
import type { SalesDocumentRecord, SalesLine } from '@app/records/market';
import type { BuyerExtras, OmsOrderBody, OmsOrderDetail, OrderLine } from '@app/records/orders';
import { toPhoneValue, toStoredPhone } from '@app/ui/phone-value';
import type { OmsCounterpartyRecord } from '../oms-business-list/counterparty';
import { writtenTerms } from '../order-terms';
import { portsOf } from '../place-order/parties';
import type { OrderLoan } from '../pg-consent-pdf/pg-consent-pdf.page';
import type { OrderForm, OrderFormSnapshot } from './order-form';

/** An order line in the form, with the currency that its price was typed in. */
export interface PricedLine extends OrderLine {
  currency?: string;
}

/**
 * Whether a line has a valid price. A price in another currency must be agreed again. So must a price per unit that can't be
 * converted to the unit of the quantity: such a line has a rate of 0.
 */
export const isPriced = (line: PricedLine, currency: string): boolean => line.rate !== 0 && (!line.currency || line.currency === currency);

/** The total of the order. Null while it has no goods, or goods without a price in its currency. */
export const orderTotal = (lines: readonly PricedLine[], currency: string): number | null =>
  lines.every(line => isPriced(line, currency)) ? (sumsOf(lines.map(({ amount }) => ({ amount, currency })))[0]?.amount ?? null) : null;

/** The known details of the other business. */
export function partnerFields({ business_name, organization_id: o }: OmsCounterpartyRecord) {
  return {
    // The order goes to this business, so its name can't be changed.
    isReadOnly: !!business_name,
    business_email: o?.organization_email?.email ?? '',
    company_name: business_name,
    phone_number: toPhoneValue(o?.organization_phone_number),
    address_line_one: o?.organization_address_line1 ?? '',
    address_line_two: o?.organization_address_line2 ?? '',
    country: o?.organization_country ?? null,
    state: o?.organization_state ?? null,
    city: o?.organization_city ?? null,
    zip_code: o?.organization_pin_code ?? '',
  };
}

/** The values from the short order form, for an order that continues in this one. */
export interface ShortFormValues {
  proposal: SalesDocumentRecord;
  /** The goods as the buyer orders them, which may differ from the proposal. */
  items: SalesLine[];
  payment_terms: string;
  payment_due_date: string | null;
  incoterms: string;
  expected_ship_date: string | null;
  from: Port | null;
  to: Port | null;
  extras: BuyerExtras;
}

/** The goods of a proposal as order lines. Free samples, which have no price per unit, are left out. */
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

/** What an order takes over from the proposal that it follows. Orders call the port of loading `port_of_destination`. */
export function proposalFields(proposal: SalesDocumentRecord, now = Date.now()) {
  const { items, currency, terms_and_cond, mode_of_shipment, inco_term, delivery_date } = proposal;
  const { from, to } = portsOf(proposal);
  const loadingCountry = proposal.source_country ?? proposal.location_of_supply;
  const order_type = proposal.requirement_data?.order_type?._id;
  return {
    currency: currency?.currency_code,
    lines: linesOf(items, currency?.currency_code),
    // The proposal may contain markup, which this form doesn't support.
    terms: {
      quality_description: plainTextOf(items?.[0]?.item_description).trim(),
      payment_terms: plainTextOf(terms_and_cond).trim(),
      ...(order_type && { order_type }),
    },
    shipping: {
      port_of_destination: from && [from],
      port_of_arrival: to && [to],
      mode_of_shipment: mode_of_shipment?._id,
      incoterms: inco_term?._id,
      expected_date_of_arrival: !!delivery_date && Date.parse(delivery_date) > now ? delivery_date : null,
    },
    destination_of_country: from && loadingCountry ? [loadingCountry] : [],
    // An offer may name several countries. The port from the buyer's enquiry is in only one of them.
    destination_of_arrival: to && !proposal.enquiry ? (proposal.requirement_data?.destination_of_supply?.slice(0, 1) ?? []) : [],
  };
}

/** Turns an enquiry into a proposal. The mode of shipment can come from the last order, and missing prices must still be entered. */
export const proposalFromEnquiry = (enquiry: SalesDocumentRecord, lastOrder?: OmsOrderDetail): SalesDocumentRecord => ({
  ...enquiry,
  mode_of_shipment: enquiry.mode_of_shipment ?? lastOrder?.shipping_details?.mode_of_shipment,
  items: enquiry.items?.map(line => inOneUnit({ ...line, rate_unit_id: line.rate_unit_id ?? line.unit_id })),
});

export const isCrossBorder = ({ customer_data: buyer, vendor_data: seller }: OmsOrderDetail): boolean =>
  buyer.organization_id.organization_country?._id !== seller.organization_id.organization_country?._id;

/** The terms that a new order copies from the last one with the same business. Goods, amounts and dates are not copied. */
export function reusableTerms({ order_data, order_details, shipping_details }: OmsOrderDetail) {
  const { mode_of_shipment, incoterms, port_of_destination = [], port_of_arrival = [], ...rest } = shipping_details ?? {};
  return {
    terms: {
      order_type: order_details?.order_type?._id,
      payment_terms: writtenTerms(order_details),
      currency: order_data.currencyCode,
    },
    shipping: {
      mode_of_shipment: mode_of_shipment?._id,
      incoterms: incoterms?._id,
      port_of_destination,
      port_of_arrival,
      // Orders from the short form have no required documents.
      requiredDocuments: rest.requiredDocuments?.length ? rest.requiredDocuments : undefined,
      other_description: rest.other_description,
    },
    from: rest.destination_of_country?.slice(0, 1) ?? [],
    to: rest.destination_of_arrival?.slice(0, 1) ?? [],
  };
}

/** The form values of an order that came to nothing, to order again. Dates in the past are left out. */
export function formValuesOf(order: OmsOrderDetail): OrderFormSnapshot {
  const { order_data, itemDocuments, order_details, shipping_details } = order;
  const { terms, shipping, from, to } = reusableTerms(order);
  const unlessPast = (day?: string | null) => (day && !isDayPast(day) ? day : null);
  return {
    forms: [
      {},
      {
        ...terms,
        quality_description: order_details?.quality_description ?? '',
        product: (itemDocuments ?? []).map(line => ({ ...line, currency: terms.currency })),
        order_amount: order_data.grandTotal ?? null,
        payment_due_date: unlessPast(order_data.paymentDueDate),
      },
      {
        ...shipping,
        expected_date_of_arrival: unlessPast(shipping_details?.expected_date_of_arrival),
        expected_ship_date: unlessPast(shipping_details?.expected_ship_date),
      },
    ],
    places: [from[0], to[0]],
  };
}

/** What the request needs besides the form values: the other business, the guarantee, and the list entries behind the chosen ids. */
export interface OrderBodyOptions extends Pick<OmsOrderBody, 'requestPaymentGuarentee' | 'loanProduct' | 'loanProductId' | 'input'> {
  orderType: 'buy' | 'sell';
  partner?: OmsCounterpartyRecord;
  rfq_id?: string;
  proposal_id?: string;
  choices: Record<'order_type' | 'mode_of_shipment' | 'incoterms', readonly Choice[]>;
}

/** The request body, from a complete form. */
export function orderBody(values: OrderForm['values'], options: OrderBodyOptions): OmsOrderBody {
  const { importer_or_exporter_details: party, order_details: order, shipping_details: shipping } = values;
  const { phone_number, country, state, city } = party;
  const { orderType, partner, rfq_id, proposal_id, choices, ...guarantee } = options;
  const chosen = (list: keyof typeof choices, id: string | null) => choices[list].find(choice => choice._id === id);
  return {
    tradeType: orderType === 'buy' ? 'Buy' : 'Sell',
    organization_id: partner?.organization_id?._id,
    profile_id: partner?._id,
    ...(rfq_id && { rfq_id }),
    ...(proposal_id && { proposal_id }),
    importer_or_exporter_details: {
      business_email: party.business_email || undefined,
      company_name: party.company_name ?? '',
      ...(phone_number && { phone_number: toStoredPhone(phone_number) }),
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
    paymentDueDate: order.payment_due_date ?? undefined,
    shipping_details: {
      mode_of_shipment: chosen('mode_of_shipment', shipping.mode_of_shipment),
      port_of_destination: shipping.port_of_destination ?? [],
      destination_of_country: values.destination_of_country,
      port_of_arrival: shipping.port_of_arrival ?? [],
      destination_of_arrival: values.destination_of_arrival,
      ...(shipping.expected_ship_date && { expected_ship_date: shipping.expected_ship_date }),
      expected_date_of_arrival: shipping.expected_date_of_arrival,
      incoterms: chosen('incoterms', shipping.incoterms),
      requiredDocuments: shipping.requiredDocuments ?? [],
      other_description: shipping.other_description ?? '',
    },
    ...values.extras,
    ...guarantee,
  };
}

type OwnBusiness = { business_name?: string; system_user_id?: string } | undefined;

/** The loan behind a guaranteed order, as the buyer sees it. `partnerId` is the user who holds the account of the other business. */
export function loanOf(values: OrderForm['values'], orderType: 'buy' | 'sell', own: OwnBusiness, partnerId?: string): OrderLoan {
  const { importer_or_exporter_details: party, order_details: order } = values;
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
