import { query, segment } from './address';

describe('addresses', () => {
  it.each([
    ['a/b?c=d#e', 'a%2Fb%3Fc%3Dd%23e'],
    ['..', '-'],
    ['.', '-'],
    ['Trà Lĩnh', 'Tr%C3%A0%20L%C4%A9nh'],
  ])('encode a value as a single segment: %s', (text, path) => expect(segment(text)).toBe(path));

  it('have a query without absent values, with empty texts, and with one key for each value of a list', () =>
    expect(query({ a: undefined, b: null, c: '', d: [1, 2], e: [], f: 'x&y', g: 0 })).toBe('?c=&d=1&d=2&f=x%26y&g=0'));
});
