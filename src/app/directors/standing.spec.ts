import { translate } from '@app/core/words';
import { mayAdd, standingOf } from './standing';

const row = (toUser: string, status: string | null) => ({
  _id: '1',
  toUser,
  invitedUserDetails: { onfidoKycStatus: status, user_kyc_status: status },
});

it.each([
  // abroad, whose row, status → reminded, removed, own step
  [true, 'me', 'Pending', false, false, 'start'],
  [true, 'me', 'Declined', false, false, 'again'],
  [true, 'me', 'Approved', false, false, undefined],
  [true, 'other', 'Pending', true, true, undefined],
  [true, 'other', null, false, true, undefined],
  [true, 'founder', 'Pending', true, false, undefined],
  [false, 'me', null, false, false, undefined],
  [false, 'other', null, true, true, undefined],
  [false, 'other', 'Pending', false, true, undefined],
] as const)('abroad %s, the row of %s with %s', (isAbroad, whose, status, canBeReminded, canBeRemoved, ownStep) => {
  const standing = standingOf(row(whose, status), { isAbroad, userId: 'me', kept: ['founder', undefined] });
  expect(standing).toMatchObject({ canBeReminded, canBeRemoved });
  expect(standing.ownStep).toBe(ownStep);
});

it('says what is missing of whoever can be reminded', () => {
  const texts = [true, false].map(isAbroad => standingOf(row('other', isAbroad ? 'Pending' : null), { isAbroad, kept: [] }).text);
  expect(texts.map(text => translate(text))).toEqual(['Pending', 'Identity check missing']);
});

it('offers another director while fewer are named than there are', () => {
  expect([mayAdd(2, true, 3), mayAdd(2, true, 2), mayAdd(0, true, undefined)]).toEqual([true, false, false]);
  expect([mayAdd(0, false, undefined), mayAdd(1, false, 2), mayAdd(2, false, 2)]).toEqual([true, true, false]);
});
