import { fullDay } from '@app/core/dates';
import { amountText } from '@app/core/money';
import { countryName, knownCountry } from '@app/core/names';
import { phoneText } from '@app/core/phone-text';
import { translate } from '@app/core/words';
import type { ServiceRequestRecord } from '@app/records/services';
import type { Fact } from '@app/ui/facts.component';
import { BUYER, SELLER, type Side, wasBuying } from './deal-sides';

type Asked = Pick<ServiceRequestRecord, 'field_config' | 'lane' | 'order_number'>;

/** The value of the first field of that name. */
export const valueOf = (request: Asked | undefined, name: string): unknown =>
  request?.field_config.find(field => field.field_name === name)?.field_value;

/** Whatever a form may have stored, as words: texts, numbers, lists, phones, countries, places, goods and businesses. */
export function textOf(value: unknown): string {
  if (typeof value === 'string') return translate(value.trim());
  if (typeof value === 'number') return amountText(value);
  if (Array.isArray(value)) return value.map(textOf).filter(Boolean).join(', ');
  if (!value || typeof value !== 'object') return '';
  const record = value as Record<string, string | undefined>;
  if (record['number']) return phoneText({ ext: record['dialCode'], phone_number: record['number'] });
  if (record['country_name']) return countryName(record);
  if (record['category_name']) return translate(record['category_name']);
  return record['company_name'] ?? record['city_name'] ?? record['state_name'] ?? record['name'] ?? '';
}

/** "2 × 20 ft", never on two lines. */
export function containersText(sent: string): string {
  const [count, type] = sent.split(' * ');
  return (type ? `${count} × ${translate(type)}` : sent).replaceAll(' ', '\u00a0');
}

/** The cells in which a request is read: a label, and one field or what several of them come to. */
const CELLS: [label: string, read: (text: (name: string) => string, value: (name: string) => unknown) => string][] = [
  ['goods', text => text('product_name')],
  ['quantity', text => text('quantity') && together(text('quantity'), text('unit'))],
  [
    'invoice-amount',
    (text, value) => {
      const amount = amountText(value('invoice_amount'), text('currency'));
      return amount && together(text('currency'), amount);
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
  ['country', text => knownCountry(text('business_country'))],
  ['owner-name', text => text('owner_name')],
  ['email', text => text('business_email')],
  ['phone-number', text => text('business_phone_number')],
  ['answers-go-to', (text, value) => text((wasBuying(value) ? BUYER : SELLER).email)],
];
const contact = (text: (name: string) => string, { email, phone }: Side): string => [text(email), text(phone)].filter(Boolean).join(', ');
/** A form may have gone out without a unit or a currency. */
const together = (...parts: string[]): string => parts.filter(Boolean).join(' ');

/** What was asked for, without what is empty or stands elsewhere on the page. */
export function askedFor(request: Asked, without: readonly string[] = []): Fact[] {
  const value = (name: string) => valueOf(request, name);
  // Forms send the town of a port; the lane has its name.
  const ports: Record<string, string | undefined> = {
    port_of_loading: request.lane?.from.name,
    port_of_destination: request.lane?.to.name,
  };
  const text = (name: string) => ports[name] ?? textOf(value(name));
  const hasBuyer = value('importer_optional') !== 'No';
  const cells = CELLS.filter(([label]) => !without.includes(label) && (hasBuyer || !/buyer/.test(label)));
  return [
    { label: translate('order-number'), value: request.order_number },
    ...cells.map(([label, read]) => ({ label: translate(label), value: read(text, value) })),
  ];
}

interface StoredDocument {
  name: string;
  mediaURL: string;
}
/** The documents that went with it. */
export function documentsOf({ field_config }: Asked): StoredDocument[] {
  const isDocument = (entry: unknown): entry is StoredDocument => !!(entry as Partial<StoredDocument> | null)?.mediaURL;
  return field_config.flatMap(({ field_value }) => (Array.isArray(field_value) ? field_value.filter(isDocument) : []));
}
