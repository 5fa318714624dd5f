import type { CashTransaction } from '@app/records/wallet';
import { earlierTexts, obstacleOf } from './request-row.component';

it.each<[string, Partial<CashTransaction>, string]>([
  ['to somebody with an account here', {}, ''],
  ['in rupees', { currencyCode: 'INR' }, ''],
  ['in dollars', { currencyCode: 'USD' }, 'holds rupees only'],
  ['to somebody without an account', { counterUserCreds: undefined }, 'Mill has no account here'],
])('says before any code is sent whether the wallet can pay %s', (_, more, expected) => {
  const request = { amount: 100, counterUserCreds: { systemUserId: '7' }, createdOrgName: 'Mill', ...more } as CashTransaction;
  if (expected) expect(obstacleOf(request)).toContain(expected);
  else expect(obstacleOf(request)).toBe('');
});

it('tells of money that somebody got before, or has not found, only where there is some', () => {
  const request = { createdOrgName: 'Mill' } as CashTransaction;
  const texts = (amount: string) =>
    earlierTexts({ ...request, ...Object.fromEntries(['deniedAmount', 'unnamedAmount', 'paidSinceAmount'].map(sum => [sum, amount])) });
  expect(texts('0')).toEqual([]);
  expect(texts('1,500')).toEqual(Array(3).fill(expect.stringMatching(/Mill.*INR.1,500\.00/)));
});
