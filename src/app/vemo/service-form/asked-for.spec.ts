import { askedFor, documentsOf, isOwnNext, isSameShipment, textOf } from './asked-for';

it.each<[unknown, string]>([
  ['  Own mill ', 'Own mill'],
  [15, '15'],
  [['Weight', 'Loading'], 'Weight, Loading'],
  [{ number: '9000000001', countryCode: 'IN', dialCode: '+91' }, '+91 9000000001'],
  [{ _id: 'in', country_code: 'IN', country_name: 'India' }, 'India'],
  [{ company_name: 'Selat Maju' }, 'Selat Maju'],
  [{ _id: 'c1', category_name: 'Cumin powder' }, 'Cumin powder'],
  [null, ''],
  ['', ''],
  [false, ''],
])('reads %j', (value, text) => expect(textOf(value)).toBe(text));

it('leaves out what is empty, and a buyer that there isn’t', () => {
  const fields = (values: Record<string, unknown>) => ({
    field_config: Object.entries(values).map(([field_name, field_value]) => ({ field_name, field_value })),
  });
  const said = (values: Record<string, unknown>) => askedFor(fields(values)).flatMap(({ value }) => value || []);
  expect(said({ quantity: 15, unit: 'MT', importer_optional: 'No', importer_company_name: 'Selat Maju' })).toEqual(['15 MT']);
  expect(said({ invoice_amount: 850000, currency: 'INR', quantity: null, unit: null })).toEqual(['INR 8,50,000.00']);
  expect(said({ quantity: 15, unit: '', invoice_amount: null, currency: 'INR' })).toEqual(['15']);
  const lane = { from: { name: 'Penang' }, to: { name: 'Jebel Ali' } };
  expect(askedFor({ ...fields({ port_of_destination: 'Dubai' }), lane }).flatMap(({ value }) => value || [])).toEqual([
    'Penang',
    'Jebel Ali',
  ]);
  const agreement = { name: 'deal.pdf', mediaURL: 'https://files.test/1', media_id: '1', type: 'documents' };
  const request = fields({ sales_agreement: [agreement], inspection_services: ['Weight'] });
  expect(documentsOf(request)).toEqual([agreement]);
});

it.each([
  ['Turmeric finger in bags of 1 MT', 15, 'MT', true],
  ['Turmeric finger', 15000, 'KG', true],
  ['Turmeric finger', 15.4, 'MT', true],
  ['Cumin seed', 15, 'MT', false],
  ['Turmeric finger, double polished', 16, 'MT', false],
  ['Turmeric finger, double polished', 15, 'MT', false, 'ZG-5002'],
])('knows whether %s, %d %s, may be what a colleague has asked for', (category_name, quantity, unit, expected, order = 'ZG-5001') => {
  const request = (name: string, amount: number, per: string, day = 26, order_number = 'ZG-5001') => ({
    order_number,
    created_at: `2026-12-${day}T09:00:00Z`,
    field_config: [
      { field_name: 'product_name', field_value: { category_name: name } },
      { field_name: 'quantity', field_value: amount },
      { field_name: 'unit', field_value: per },
      { field_name: 'expexted_date_of_depature', field_value: '2027-01-19T12:00:00Z' },
    ],
  });
  expect(isSameShipment(request(category_name, quantity, unit, 26, order), request('Turmeric finger, double polished', 15, 'MT', 10))).toBe(
    expected,
  );
});

it.each([
  [['Weight', 'Quality'], ['Quality'], true],
  [['Weight'], ['Quality'], false],
])('knows whether %s may be inspected already with %s', (wanted, inspected, expected) => {
  const request = (services: string[]) => ({
    created_at: '2026-12-26T09:00:00Z',
    field_config: [
      { field_name: 'product_name', field_value: 'Turmeric finger' },
      { field_name: 'inspection_services', field_value: services },
    ],
  });
  expect(isSameShipment(request(wanted), request(inspected))).toBe(expected);
});

it.each([
  ['one of their own that leaves next week', 'reader', '2027-01-26', true],
  ['one of their own that leaves on the same day', 'reader', '2027-01-19', false],
  ['one of a colleague', 'colleague', '2027-01-26', false],
])('whoever books freight needn’t be asked about %s', (_, createdUserId, day, expected) => {
  const request = (by: string, field_value: string) => ({
    createdUserId: by,
    field_config: [{ field_name: 'expexted_date_of_depature', field_value }],
  });
  expect(isOwnNext(request(createdUserId, day), request('reader', '2027-01-19'), 'reader')).toBe(expected);
});
