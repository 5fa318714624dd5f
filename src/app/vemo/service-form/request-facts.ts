import { fullDay } from '@app/core/dates';
import { amountText } from '@app/core/money';
import { countryName, translateCountry } from '@app/core/names';
import { phoneText } from '@app/core/phone-text';
import { translate } from '@app/core/words';
import type { ServiceRequestRecord } from '@app/records/services';
import type { Fact } from '@app/ui/facts.component';
import { BUYER, SELLER, type Side, wasBuying } from './deal-sides';

type RequestData = Pick<ServiceRequestRecord, 'field_config' | 'lane' | 'order_number'>;

/** The value of the first field with that name. */
export const fieldValue = (request: RequestData | undefined, name: string): unknown =>
  request?.field_config.find(field => field.field_name === name)?.field_value;

/** Any value stored by a form, as text: texts, numbers, lists, phones, countries, places, goods and businesses. */
export function valueText(value: unknown): string {
  if (typeof value === 'string') return translate(value.trim());
  if (typeof value === 'number') return amountText(value);
  if (Array.isArray(value)) return value.map(valueText).filter(Boolean).join(', ');
  if (!value || typeof value !== 'object') return '';
  const record = value as Record<string, string | undefined>;
  if (record['number']) return phoneText({ ext: record['dialCode'], phone_number: record['number'] });
  if (record['country_name']) return countryName(record);
  if (record['category_name']) return translate(record['category_name']);
  return record['company_name'] ?? record['city_name'] ?? record['state_name'] ?? record['name'] ?? '';
}

/** "2 × 20 ft", with non-breaking spaces. */
export function containersText(stored: string): string {
  const [count, type] = stored.split(' * ');
  return (type ? `${count} × ${translate(type)}` : stored).replaceAll(' ', '\u00a0');
}

/** The details of a request: a label, and the text of one field or of several fields together. */
const DETAILS: [label: string, read: (text: (name: string) => string, value: (name: string) => unknown) => string][] = [
  ['goods', text => text('product_name')],
  ['quantity', text => text('quantity') && joinParts(text('quantity'), text('unit'))],
  [
    'invoice-amount',
    (text, value) => {
      const amount = amountText(value('invoice_amount'), text('currency'));
      return amount && joinParts(text('currency'), amount);
    },
  ],
  ['containers', text => containersText(text('display_containers')) || text('number_of_containers')],
  [
    'packing',
    (text, value) => [text('packing_details'), value('palletized') === 'Yes' && translate('packed-on-pallets')].filter(Boolean).join(', '),
  ],
  ['loading-of-the-container', text => text('stuffing_details')],
  ['Port Of Loading', text => text('port_of_loading')],
  ['Port Of Destination', text => text('port_of_destination')],
  ['expected-departure', (_, value) => fullDay(value('expexted_date_of_depature') as string)],
  ['incoterm', text => text('incoterms')],
  ['payment-terms', text => text('payment_term')],
  ['what-to-inspect', text => text('inspection_services')],
  ['where-the-goods-are', text => text('inspection_location')],
  ['buyer', (text, value) => (wasBuying(value) ? '' : text(BUYER.name))],
  ['contact-of-buyer', (text, value) => (wasBuying(value) ? '' : contact(text, BUYER))],
  ['seller', (text, value) => (wasBuying(value) ? text(SELLER.name) : '')],
  ['contact-of-seller', (text, value) => (wasBuying(value) ? contact(text, SELLER) : '')],
  [
    'local-transport',
    (text, value) => (value('local_transportation') === 'Yes' ? ['city', 'state', 'country'].map(text).filter(Boolean).join(', ') : ''),
  ],
  ['what-else-you-need', text => text('process_and_documentation')],
  ['business-to-verify', text => text('organization_name')],
  ['country', text => translateCountry(text('business_country'))],
  ['owner-name', text => text('owner_name')],
  ['email', text => text('business_email')],
  ['phone-number', text => text('business_phone_number')],
  ['answers-go-to', (text, value) => text((wasBuying(value) ? BUYER : SELLER).email)],
];
const contact = (text: (name: string) => string, { email, phone }: Side): string => [text(email), text(phone)].filter(Boolean).join(', ');
/** Leaves out empty parts, because a form may have been sent without a unit or a currency. */
const joinParts = (...parts: string[]): string => parts.filter(Boolean).join(' ');

/** The details of a request, except for those in `hiddenLabels` and those of a buyer if there is none. */
export function requestFacts(request: RequestData, hiddenLabels: readonly string[] = []): Fact[] {
  const value = (name: string) => fieldValue(request, name);
  // Forms send the city of a port, so its name is taken from the lane.
  const ports: Record<string, string | undefined> = {
    port_of_loading: request.lane?.from.name,
    port_of_destination: request.lane?.to.name,
  };
  const text = (name: string) => ports[name] ?? valueText(value(name));
  const hasBuyer = value('importer_optional') !== 'No';
  const details = DETAILS.filter(([label]) => !hiddenLabels.includes(label) && (hasBuyer || !/buyer/.test(label)));
  return [
    { label: translate('order-number'), value: request.order_number },
    ...details.map(([label, read]) => ({ label: translate(label), value: read(text, value) })),
  ];
}

interface StoredDocument {
  name: string;
  mediaURL: string;
}
/** The documents sent with a request. */
export function documentsOf({ field_config }: RequestData): StoredDocument[] {
  const isDocument = (entry: unknown): entry is StoredDocument => !!(entry as Partial<StoredDocument> | null)?.mediaURL;
  return field_config.flatMap(({ field_value }) => (Array.isArray(field_value) ? field_value.filter(isDocument) : []));
}
