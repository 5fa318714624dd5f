import { splitAtMatch } from './split-at-match';

it.each([
  ['Black pepper', 'PEP', ['Black ', 'pep', 'per']],
  ['Trà Lĩnh Kernel', 'linh', ['Trà ', 'Lĩnh', ' Kernel']],
  ['दालें', 'दाल', ['', 'दालें', '']],
  ['काली मिर्च', 'मि', ['काली ', 'मि', 'र्च']],
  ['Maize', 'rice', ['Maize', '', '']],
])('splits "%s" at "%s"', (name, wanted, parts) => {
  expect(splitAtMatch(name, wanted)).toEqual(parts);
});
