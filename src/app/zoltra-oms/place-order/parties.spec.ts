import type { SalesDocumentRecord } from '@app/records/market';
import { partiesOf, phoneOf, portsOf } from './parties';

const country = (country_code: string) => ({ _id: country_code, country_code, country_name: country_code, phonecode: '60' }) as never;
const business = (_id: string, code: string, phone?: object) => ({
  _id,
  organization_name: _id,
  organization_country: country(code),
  organization_phone_number: phone as never,
});
const requirement_data = { organization_id: business('owner', 'IN'), country: country('AE') } as never;
const by = (category_name: string) => ({ mode_of_shipment: { _id: category_name, category_name } });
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

  it.each([
    ['the port that the buyer has asked for', { mode: 'Sea' }, 'Jebel Ali'],
    ['no port by air, because the buyer has named a seaport', { mode: 'Air' }, undefined],
    ['the port that the enquirer has named', { mode: 'Sea', enquiry: { destination_port: { name: 'Port Klang' } } }, 'Port Klang'],
    [
      'the airport that was named for goods by air',
      { mode: 'Air', requirement_data: by('Air'), enquiry: { destination_port: { name: 'KUL' } } },
      'KUL',
    ],
  ])('ship the goods to %s', (_, { mode, ...more }, port) => {
    const wanted = { ...by('Sea'), port_of_destination: [{ name: 'Jebel Ali' }] };
    const { from, to } = portsOf({ source_port: { name: 'Mundra' }, requirement_data: wanted, ...by(mode), ...more } as never);
    expect([from?.name, to?.name]).toEqual(['Mundra', port]);
  });

  it('takes the country of a party for a phone number without one, also for its dialling code', () => {
    const phone = { number: '122000000', countryCode: 'MY', dialCode: '+60' };
    expect(phoneOf(partiesOf({ ...quote, enquiry }).importer)).toEqual(phone);
  });
});
