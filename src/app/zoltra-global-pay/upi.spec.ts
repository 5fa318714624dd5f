import { historyQuery } from './history-query';
import { isUpiId, localTime, upiLink } from './upi';

it.each([
  ['meena.ravi-1_a@noyyal', true],
  ['meena', false],
  ['@noyyal', false],
  ['meena@', false],
  ['me ena@noyyal', false],
  ['a@b@c', false],
])('"%s" is a UPI ID: %s', (text, is) => expect(isUpiId(text)).toBe(is));

it('encodes names, so that they can’t change the payee or the amount', () => {
  const link = upiLink({ vpa: 'zg1@godavari', accountHolderName: 'Rao & Sons #1&am=9' }, 250.5);
  expect(link).toMatch(/^upi:\/\/pay\?pa=zg1@godavari&pn=Rao\+%26\+Sons\+%231%26am%3D9&tid=\w{10}&am=250.5&cu=INR&tn=/);
  expect(new URL(link).searchParams.getAll('am')).toEqual(['250.5']);
});

it('formats times and dates in the phone’s time zone', () => {
  expect(localTime(new Date(2027, 0, 3, 9, 5))).toBe('2027-01-03 09:05:00');
  expect(historyQuery(new Date(2024, 1, 7))).toMatchObject({ fromDate: '2023-2-7', toDate: '2024-2-7' });
  expect(historyQuery(new Date(2024, 1, 29))).toMatchObject({ fromDate: '2023-2-28', toDate: '2024-2-29' });
});
