import { isNamesake } from './checked-name';

it.each([
  ['Kaveri Agr0 Exports', true],
  ['Kaveri Agro Exports Pvt. Ltd.', true],
  ['KaveriAgro Exports (P) Limited', true],
  ['Kaveri Agro Exports of Chennai', true],
  ['M/s Kaveri Agro Exports', true],
  ['Kaveri Agro', true],
  ['Kaveri Agro Export', true],
  ['Kavery Agro Exports', true],
  ['Kaveri Argo Exports', true],
  ['Kaveri', false],
  ['Kaveri Agro Imports', false],
  ['Kaveri Agro Exportstation', false],
])('“%s” passes for Kaveri Agro Exports: %s', (name, isOne) => {
  expect([isNamesake(name, 'Kaveri Agro Exports'), isNamesake('Kaveri Agro Exports', name)]).toEqual([isOne, isOne]);
});
