import { approximateText, amountText, sumsOf, sumText, completeSumsOf } from './money';

describe('amounts', () => {
  it('keeps the decimals of a small exchange rate', () => {
    expect(amountText(0.011442, 'USD', { exact: true })).toBe('0.011442');
    expect(amountText(87.4018, 'INR', { exact: true })).toBe('87.40');
  });

  it.each<[string, unknown, string?, boolean?]>([
    ['8,42,350.00', 842350, 'INR'],
    ['842,350.00', 842350, 'USD'],
    ['1,720', 1720, 'USD', true],
    ['1,720.50', '1720.5', 'USD', true],
    ['1,720.50', '1,720.5', 'USD'],
    ['-27,216.00', -27216, 'USD'],
    ['1,200', 1200, 'JPY'],
    ['3.125', 3.125, 'KWD'],
    // Some browsers leave these decimals out, others don't.
    ['1,234.50', 1234.5, 'HUF'],
    ['1,234.50', 1234.5, 'RSD'],
    ['12.50', 12.5, 'not a code'],
    ['0.00', 0, 'USD'],
    ['48', 48],
    ['48.25', 48.25],
    ['12.375', 12.375],
    ['0.001', 0.001],
    ['0.1255', 0.1255, 'USD', true],
    ['0.5', 0.5, 'JPY', true],
    ['1,201', 1200.5, 'JPY'],
    ['', undefined, 'USD'],
    ['', '', 'USD'],
    ['', 'on request', 'USD'],
  ])('writes "%s" for %s %s', (text, amount, currency, short) => {
    expect(amountText(amount, currency, { short })).toBe(text);
  });
  it.each([
    [365_412.3, 'INR', 'INR\u00a03,65,400'],
    [6.0019, 'EUR', 'EUR\u00a06'],
    [6.4567, 'EUR', 'EUR\u00a06.46'],
    [0.012345, 'USD', 'USD\u00a00.01235'],
  ])('writes approximately %f %s so that nobody reads thousands', (amount, currency, text) => {
    expect(approximateText({ amount, currency })).toBe(text);
  });

  it('adds up rounded amounts, so that the lines of an order match its total', () => {
    const lines = [0.5, 0.5, 0.4].map(amount => ({ amount, currency: 'JPY' }));
    expect([lines.map(line => amountText(line.amount, 'JPY')), sumsOf(lines)]).toEqual([['1', '1', '0'], [{ amount: 2, currency: 'JPY' }]]);
  });

  it('has no complete total if an amount is unknown', () => {
    const known = { amount: 900, currency: 'INR' };
    expect([completeSumsOf([known, known]), completeSumsOf([known, { currency: 'INR' }])]).toEqual([
      [{ amount: 1800, currency: 'INR' }],
      [],
    ]);
    expect(sumText({ currency: 'INR' })).toBe('');
  });
});
