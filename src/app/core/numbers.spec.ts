import { grouped } from './money';
import { plainNumber, readNumber } from './numbers';

it.each([
  // Pune
  ['8,42,350.5', '842350.5'],
  ['८,४२,३५०.५', '842350.5'],
  ['Rs. 8,42,350/-', '842350'],
  ['12.375', '12.375'],
  ['12,375', '12375'],
  // Hamburg, typed on whatever phone
  ['1.234,50', '1234.50'],
  ['1234,50', '1234.50'],
  ['2,5', '2.5'],
  ['0,125', '0.125'],
  ['1.234.567', '1234567'],
  // Elsewhere
  ["1'234.50", '1234.50'],
  ['1 234,50 €', '1234.50'],
  ['١٢٫٥', '12.5'],
  ['١٬٢٣٤٬٥٦٧', '1234567'],
  ['￥１，５００', '1500'],
  ['12。5', '12.5'],
  // Pasted with the text around it
  ['Rs.5000', '5000'],
  ['1.234,-', '1234'],
  ['USD 12.50, CIF', '12.50'],
  ['USD 1,720, 25 MT', '1720'],
  // Typing errors
  ['1.2.3', '1.23'],
  ['007', '7'],
  ['.5', '0.5'],
  ['12.', '12'],
  [',', ''],
  ['on request', ''],
])('reads "%s" as %s', (typed, digits) => {
  expect(readNumber(typed, '.')).toBe(digits);
});

it('uses the phone’s decimal separator only if a text can be read in two ways', () => {
  const read = ['12,375', '12.375', '1234,567', '1.234,5', '1,234.5'].map(typed => readNumber(typed, ','));
  expect(read).toEqual(['12.375', '12375', '1234.567', '1234.5', '1234.5']);
});

it('writes all digits of a number, but no binary rounding errors', () => {
  expect([0.00000125, 0.1 + 0.2, 1e15].map(plainNumber)).toEqual(['0.00000125', '0.3', '1000000000000000']);
  expect([grouped('842350.50', 'INR'), grouped('842350.50', 'EUR'), grouped('350')]).toEqual(['8,42,350.50', '842,350.50', '350']);
});
