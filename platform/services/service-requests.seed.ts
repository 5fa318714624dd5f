import type { ServiceField } from '@app/records/services';
import { organizationOf } from '../businesses/companies';
import { organizations } from '../businesses/organizations';
import { profiles } from '../businesses/profiles';
import { countries } from '../lists/countries';
import { cityOf, states } from '../lists/places';
import { productLineOf } from '../lists/product-lines';
import { idOf, world } from '../world';
import { customers } from './customers';
import {
  newQuote,
  type QuoteRow,
  quotes,
  rounded,
  type ServiceRequestRow,
  serviceRequests,
  vendorQuotes,
  vendorsFor,
} from './service-requests';
import { FREIGHT, vendors, VERIFICATION } from './trade-services';

const toFields = (values: Record<string, unknown>): ServiceField[] =>
  Object.entries(values).map(([field_name, field_value]) => ({ field_name, field_value }));

function exporterFields(owner: string) {
  const { organization_name, organization_email, organization_phone_number: phone, organization_country } = organizations.need(owner);
  return {
    exporter_company_name: organization_name,
    exporter_company_email: organization_email.email,
    exporter_phone_number: { number: phone.phone_number, countryCode: phone.country, dialCode: `+${phone.ext}` },
    exporter_iec_code: profiles.find(p => p.organization === owner)?.ie_number ?? '',
    exporter_country: countries.need(organization_country),
  };
}
function importerFields(n: number) {
  const row = customers.all()[n];
  const phone = row.customer_primary_phone_number;
  return {
    importer_company_name: row.company_name,
    importer_company_name_readonly: true,
    importer_registration_number: row.user_registration_number,
    importer_country: countries.need(row.customer_country),
    importer_phone_number: { number: phone?.phone_number, countryCode: phone?.country, dialCode: phone?.ext },
    importer_email: row.customer_email,
  };
}
const goodsFields = (title: string) => {
  const { _id } = productLineOf(title);
  return { product_name: { _id, category_name: title }, product_name_readonly: false };
};

/** Goods that needed transport, the newest first. */
const TRANSPORTS: [title: string, quantity: number, port: string, containers: number][] = [
  ['Turmeric finger, double polished', 15, 'Port Klang', 1],
  ['Cumin seed, 99% purity', 12, 'Dubai', 1],
  ['Dried red chilli, stemless', 18, 'Hamburg', 2],
  ['Turmeric powder', 24, 'Port Klang', 2],
];

serviceRequests.seed(() => {
  const organization = organizationOf('Kaveri Agro Exports')._id;
  const own = exporterFields(organization);
  const erode = cityOf('Erode');
  const state = states.need(erode.state);
  const freight = (i: number): ServiceField[] => {
    const [title, quantity, port, containers] = TRANSPORTS[i % TRANSPORTS.length];
    return toFields({
      ...own,
      importer_optional: 'Yes',
      ...importerFields(i % 3),
      port_of_loading: 'Chennai',
      port_of_destination: port,
      expexted_date_of_depature: world.at(19 - 7 * i, 'd'),
      incoterms: '(CIF) Cost, Insurance, and Freight',
      display_containers: `${containers} * 20 ft`,
      type_of_containers: '20 ft',
      number_of_containers: String(containers),
      stuffing_details: 'At the factory',
      packing_details: 'Bags',
      palletized: 'Yes',
      ...goodsFields(title),
      quantity,
      unit: 'MT',
      local_transportation: 'Yes',
      country: countries.need(state.country),
      state: { _id: state._id, state_name: state.state_name },
      city: { _id: erode._id, city_name: erode.city_name },
      process_and_documentation: i % 2 ? [] : ['customs-clearance'],
      invoice_amount: null,
      currency: null,
    });
  };
  const saleFields = (title: string, buyer: number, invoice_amount: number, payment_term: string): ServiceField[] =>
    toFields({
      ...own,
      ...importerFields(buyer),
      ...goodsFields(title),
      invoice_amount,
      payment_term,
      sales_agreement: [],
      quantity: null,
      unit: null,
      currency: 'INR',
    });
  const inspection = toFields({
    ...own,
    ...importerFields(0),
    ...goodsFields('Turmeric finger, double polished'),
    quantity: 15,
    unit: 'MT',
    number_of_containers: 1,
    port_of_loading: 'Chennai',
    inspection_services: ['inspection-quality', 'inspection-weight'],
    inspection_location: 'Own mill, Erode',
    invoice_amount: null,
    currency: null,
  });
  const { exporter_country, ...initiator } = own;
  const verification = toFields({
    ...initiator,
    organization_name: 'Birkensiel Gewürz GmbH',
    business_country: 'Germany',
    owner_name: '',
    business_email: 'office@birkensiel.test',
    business_phone_number: { number: '15123000900', countryCode: 'DE', dialCode: '+49' },
  });

  const request = (navigation: string, field_config: ServiceField[], request_status: string, ageInHours: number) => ({
    organization,
    navigation,
    field_config,
    request_status,
    created_at: world.at(-ageInHours, 'h'),
    end_date: navigation === VERIFICATION ? undefined : world.at(72 - ageInHours, 'h'),
  });
  const PAST_STATUSES = ['Booked', 'Expired'];
  const pastFreight = Array.from({ length: 23 }, (_, n) => {
    const i = n + 2;
    return request(FREIGHT, freight(i), PAST_STATUSES[i % 2], 24 * (7 * i - 9));
  });
  return [
    // The newest request has 27 hours left, the second one very many quotes.
    request(FREIGHT, freight(0), 'Awaiting Response', 45),
    request(FREIGHT, freight(1), 'Awaiting Response', 60),
    ...pastFreight,
    request(
      'customised_escrow',
      saleFields('Cumin seed, 99% purity', 1, 1240000, 'Half when the goods are loaded, half when they arrive'),
      'Awaiting Response',
      20,
    ),
    ...[1, 2, 3].map(i =>
      request(
        'customised_escrow',
        saleFields('Turmeric powder', i, 400000 + 90000 * i, 'All when the goods arrive'),
        PAST_STATUSES[i % 2],
        24 * (20 * i + 4),
      ),
    ),
    request(
      'post_shipment_financing',
      saleFields('Dried red chilli, stemless', 2, 860000, '60 days after the bill of lading'),
      'Awaiting Response',
      30,
    ),
    request('quality_inspection', inspection, 'Awaiting Response', 12),
    request('transaction_level_credit_insurance', saleFields('Turmeric powder', 0, 540000, '30 days after arrival'), 'Expired', 24 * 9),
    request(VERIFICATION, verification, 'In Progress', 8),
  ];
});

quotes.seed(() => {
  const requests = serviceRequests.all();
  const [first, second] = requests;
  const forwarder = (n: number) => vendors.all()[n]._id;
  const quotesFor = (request: ServiceRequestRow, prices: number[], more: (i: number) => Partial<QuoteRow> = () => ({})) =>
    prices.map((bid_amount, i) =>
      newQuote({ request: request._id, vendor: forwarder(i), currency: 'USD', bid_amount, days: 6 + (i % 5), ...more(i) }),
    );
  // Quotes that have won, lost or expired. The cheapest was booked each time.
  const earlier = requests
    .filter(r => ['Booked', 'Expired'].includes(r.request_status))
    .flatMap((request, n) => {
      const isBooked = request.request_status === 'Booked';
      const price = 300 + 15 * (n % 7);
      const status = (i: number) => {
        if (!isBooked) return 'Expired';
        return i ? 'Lost' : 'Won';
      };
      return quotesFor(request, [price, price + 45], i => ({
        bid_status: status(i),
        ...(isBooked && !i && { discount: 0, advance: rounded(price / 5, 'USD') }),
        ...(request.navigation !== FREIGHT && { vendor: vendorsFor(request.navigation)[i], days: undefined }),
      }));
    });
  const waiting = requests
    .filter(r => r.request_status === 'Awaiting Response' && r.navigation !== FREIGHT)
    .flatMap(request => vendorQuotes(request));
  return [
    // In the order in which they arrived. The second quote is as high as the last.
    ...[2, 0, 3, 1].map((n, i) =>
      newQuote({ request: first._id, vendor: forwarder(n), currency: 'USD', bid_amount: [500, 300, 800, 300][i], days: [9, 6, 5, 7][i] }),
    ),
    ...quotesFor(
      second,
      Array.from({ length: 34 }, (_, i) => 410 + ((i * 37) % 34) * 12),
    ),
    ...earlier,
    ...waiting,
  ].map((row, i) => ({ ...row, bid: idOf('bid', i + 1) }));
});
