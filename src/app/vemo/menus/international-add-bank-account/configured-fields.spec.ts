import type { FormField } from '@app/records/services';
import { bodyOf, formOf, labelOf, optionsOf } from './configured-fields';

const field = (formcontrollerName: string, ui: Partial<FormField['ui']> = {}): FormField => ({
  field: ui.type === 'kv' ? 'lineItems' : formcontrollerName,
  ui: { type: 'text', formcontrollerName, ...ui },
});
const currency = field('currency', { dataSource: 'server', keyToSend: 'currency_code' });
const fields = [field('accountNumber', { required: true }), field('fee', { defaultvalue: 0 }), currency, field('', { type: 'kv' })];

it('sends every value as text, and the line items separately', () => {
  const form = formOf(fields);
  expect(form.valid).toBe(false);
  form.patchValue({ accountNumber: '0047' });
  expect(form.valid).toBe(true);
  expect(bodyOf(form)).toEqual({ accountNumber: '0047', fee: '0', currency: 'null', additionalInfo: { lineItems: [] } });
  expect(bodyOf(formOf(fields.slice(0, 1)))).toEqual({ accountNumber: 'null' });
});

it('fills the form with a stored account', () => {
  const lineItems = [{ name: 'SWIFT', value: 'CCBKINBB' }];
  const stored = { _id: '7', accountNumber: '91', fee: 'null', currency: { currency_code: 'USD' }, additionalInfo: { lineItems } };
  const form = formOf(fields, stored);
  expect(form.getRawValue()).toEqual({ accountNumber: '91', fee: null, currency: 'USD', lineItems });
});

it.each([
  [field('accountNumber', { label: 'IBAN' }), 'IBAN'],
  [field('accountNumber'), 'Account number'],
  [field('sort_code'), 'Sort code'],
])('labels a field in words, never with its technical name', (one, label) => expect(labelOf(one)).toBe(label));

it('reads options from a plain list and from one under `data`', () => {
  const rows = [{ currency_code: 'INR', name: 'Rupee' }, { name: 'None' }];
  expect(optionsOf(currency, rows)).toEqual([{ _id: 'INR', name: 'Rupee' }]);
  expect(optionsOf(currency, { data: rows })).toHaveLength(1);
  expect(optionsOf(currency, null)).toEqual([]);
});
