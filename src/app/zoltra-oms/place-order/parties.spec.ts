import type { SalesDocumentRecord } from '@app/records/market';
import { partiesOf, phoneOf } from './parties';

const country = (country_code: string) => ({ _id: country_code, country_code, country_name: country_code }) as never;
const business = (_id: string, code: string, phone?: object) => ({
  _id,
  organization_name: _id,
  organization_country: country(code),
  organization_phone_number: phone as never,
});
const requirement_data = { organization_id: business('owner', 'IN'), country: country('AE') } as never;
const quote = { _id: '1', organization_id: business('answerer', 'VN'), requirement_data } as unknown as SalesDocumentRecord;
const enquiry = { organization_id: business('enquirer', 'MY', { phone_number: '122000000' }) } as unknown as SalesDocumentRecord;

describe('the parties of an order from a quote', () => {
  it.each([
    ['a proposal', quote, 'owner AE', 'answerer VN'],
    ['a quotation', { ...quote, enquiry }, 'enquirer MY', 'owner AE'],
    ['a quotation for a product', { ...quote, enquiry, requirement_data: undefined }, 'enquirer MY', 'answerer VN'],
  ])('of %s', (_, answer, importer, exporter) => {
    const parties = partiesOf(answer);
    const name = ({ business, country }: typeof parties.importer) => `${business?._id} ${country?.country_code}`;
    expect([name(parties.importer), name(parties.exporter)]).toEqual([importer, exporter]);
  });

  it('takes the country of a party for a phone number without one', () => {
    expect(phoneOf(partiesOf({ ...quote, enquiry }).importer)).toMatchObject({ number: '122000000', countryCode: 'MY' });
  });
});
