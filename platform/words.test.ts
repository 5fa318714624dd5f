import { expect, it } from 'vitest';
import { INDIA } from '@app/core/ids';
import { categories } from './lists/categories';
import { legalTypes } from './lists/legal-types';
import { choices, paymentModes } from './lists/master-lists';
import { states } from './lists/places';
import { reportReasons } from './lists/report-reasons';
import { units } from './lists/units';
import { ORDER_STATUSES, PAYMENT_STATUSES } from './orders/orders.view';
import { wordFiles } from './words';

const texts = Object.assign({}, ...Object.values(wordFiles)) as Record<string, string[]>;

it('a text has the same placeholders in every language', () => {
  const values = (text: string) => (text.match(/\{\w+\}/g) ?? []).sort().join();
  const differ = Object.entries(texts).filter(([, variants]) => new Set(variants.map(values)).size > 1);
  expect(differ.map(([key]) => key)).toEqual([]);
});

it('every choice that a form offers has a text in each language', () => {
  // Lists whose entries are the same in every language, or that no form offers.
  const asIs = ['incoterm', 'industry', 'tax-treatment'];
  const offered = [
    ...choices.filter(({ list }) => !asIs.includes(list)).map(choice => choice.category_name),
    ...ORDER_STATUSES,
    ...PAYMENT_STATUSES,
    ...categories.all().map(category => category.category_name),
    ...legalTypes.filter(type => type.legal_type_key !== 'sdn-bhd').map(type => type.legal_type_name),
    ...paymentModes.all().map(mode => mode.payment_mode_name),
    ...reportReasons.all().map(reason => reason.report_title),
    ...states.filter(state => state.country === INDIA).map(state => state.state_name),
    ...units.all().map(unit => unit.unit_description!),
  ];
  expect(
    offered.filter(name => !(name in texts)),
    'to be added to a file of src/words',
  ).toEqual([]);
});
