import { requestFacts, documentsOf, valueText } from './request-facts';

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
])('shows %j as "%s"', (value, text) => expect(valueText(value)).toBe(text));

it('leaves out empty values, and the buyer if there is none', () => {
  const fields = (values: Record<string, unknown>) => ({
    field_config: Object.entries(values).map(([field_name, field_value]) => ({ field_name, field_value })),
  });
  const valuesOf = (values: Record<string, unknown>) => requestFacts(fields(values)).flatMap(({ value }) => value || []);
  expect(valuesOf({ quantity: 15, unit: 'MT', importer_optional: 'No', importer_company_name: 'Selat Maju' })).toEqual(['15 MT']);
  expect(valuesOf({ invoice_amount: 850000, currency: 'INR', quantity: null, unit: null })).toEqual(['INR 8,50,000.00']);
  expect(valuesOf({ quantity: 15, unit: '', invoice_amount: null, currency: 'INR' })).toEqual(['15']);
  const lane = { from: { name: 'Penang' }, to: { name: 'Jebel Ali' } };
  expect(requestFacts({ ...fields({ port_of_destination: 'Dubai' }), lane }).flatMap(({ value }) => value || [])).toEqual([
    'Penang',
    'Jebel Ali',
  ]);
  const agreement = { name: 'deal.pdf', mediaURL: 'https://files.test/1', media_id: '1', type: 'documents' };
  const request = fields({ sales_agreement: [agreement], inspection_services: ['Weight'] });
  expect(documentsOf(request)).toEqual([agreement]);
});
