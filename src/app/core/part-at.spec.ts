import { partAt } from './part-at';

it.each([
  ['Black pepper', 'PEP', ['Black ', 'pep', 'per']],
  ['Trà Lĩnh Kernel', 'linh', ['Trà ', 'Lĩnh', ' Kernel']],
  ['दालें', 'दाल', ['', 'दालें', '']],
  ['काली मिर्च', 'मि', ['काली ', 'मि', 'र्च']],
  ['Maize', 'rice', ['Maize', '', '']],
])('of "%s" "%s" is found', (name, wanted, parts) => {
  expect(partAt(name, wanted)).toEqual(parts);
});
