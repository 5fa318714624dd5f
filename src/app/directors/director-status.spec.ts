import { translate } from '@app/core/words';
import { canAdd, directorStatus } from './director-status';

const row = (toUser: string, status: string | null) => ({
  _id: '1',
  toUser,
  invitedUserDetails: { onfidoKycStatus: status, user_kyc_status: status },
});

it.each([
  // abroad, director, status → can be reminded, can be removed, own step
  [true, 'me', 'Pending', false, false, 'start'],
  [true, 'me', 'Declined', false, false, 'again'],
  [true, 'me', 'Approved', false, false, undefined],
  [true, 'other', 'Pending', true, true, undefined],
  [true, 'other', null, false, true, undefined],
  [true, 'founder', 'Pending', true, false, undefined],
  [false, 'me', null, false, false, undefined],
  [false, 'other', null, true, true, undefined],
  [false, 'other', 'Pending', false, true, undefined],
] as const)('abroad: %s, director: %s, status: %s', (isAbroad, whose, status, canBeReminded, canBeRemoved, ownStep) => {
  const result = directorStatus(row(whose, status), { isAbroad, userId: 'me', irremovableIds: ['founder', undefined] });
  expect(result).toMatchObject({ canBeReminded, canBeRemoved });
  expect(result.ownStep).toBe(ownStep);
});

it('shows that the check is still missing for directors who can be reminded', () => {
  const texts = [true, false].map(
    isAbroad => directorStatus(row('other', isAbroad ? 'Pending' : null), { isAbroad, irremovableIds: [] }).text,
  );
  expect(texts.map(text => translate(text))).toEqual(['Pending', 'Identity check missing']);
});

it('allows another director until the declared number is reached', () => {
  expect([canAdd(2, true, 3), canAdd(2, true, 2), canAdd(0, true, undefined)]).toEqual([true, false, false]);
  expect([canAdd(0, false, undefined), canAdd(1, false, 2), canAdd(2, false, 2)]).toEqual([true, true, false]);
});
