import type { CashTransaction } from '@app/records/wallet';
import { obstacleOf } from './request-row.component';

it.each<[string, Partial<CashTransaction>, string]>([
  ['to somebody with an account here', {}, ''],
  ['in rupees', { currencyCode: 'INR' }, ''],
  ['in dollars', { currencyCode: 'USD' }, 'holds rupees only'],
  ['to somebody without an account', { counterUserCreds: undefined }, 'Mill has no account here'],
])('says whether the wallet can pay a request %s', (_, more, expected) => {
  const request = { amount: 100, counterUserCreds: { systemUserId: '7' }, createdOrgName: 'Mill', ...more } as CashTransaction;
  if (expected) expect(obstacleOf(request)).toContain(expected);
  else expect(obstacleOf(request)).toBe('');
});
