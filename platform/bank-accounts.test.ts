/*
 * Checks that a bank account which an employee enters or changes gets no money until Meena
 * confirms it, and who hears of it meanwhile. Karthik enters or changes accounts and Meena reads,
 * confirms or removes them, through the same calls that the app makes. The outcome is then read
 * from the platform's state: the account that the lender would pay, the list of accounts and the
 * notices. This only works because Karthik's row among the directors is taken away before each
 * test. The last test turns to what a buyer may read of a seller's accounts.
 */
import { beforeEach, expect, it } from 'vitest';
import { run } from './area';
import { SIX_DIGITS } from './codes';
import { bankAccounts } from './seeds/bank-accounts';
import { directors } from './seeds/directors';
import { lenderPays } from './seeds/drawings';
import { invitedUsers } from './seeds/invited-users';
import { notices } from './seeds/notices';
import { type Answer, as, platform } from './test-platform';

const ADD = 'POST ACC/bank-accounts';
const CHANGE = 'PATCH ACC/bank-accounts';
const OWN = { accountNumber: '888888885512', bankCode: 'OWNB0000001', bankName: 'Own Bank', accountHolderName: 'Karthik R' };
/**
 * The number of the seeded account 7001, which is the one paid into as long as nothing else is
 * confirmed.
 */
const PAID = '50200041237719';

const user = (account: string) => platform.dev.account(account).user._id;
const business = () => platform.dev.account('meena').organization!._id;
/**
 * Undefined when there is no account that the lender would pay.
 */
const paidTo = () => lenderPays(platform.world, business())?.accountNumber;
/**
 * Finds the first account with this number in the list that the given person gets, so the same
 * entry can be read as Karthik and as Meena. It gives undefined if the number isn't in that list.
 */
const read = async (account: string, accountNumber = OWN.accountNumber): Promise<Answer> =>
  (await as(account, 'GET ACC/bank-accounts')).find((a: Answer) => a.accountNumber === accountNumber);
/**
 * Matches on the title, with a space before the word, so that notices about other things don't
 * disturb the exact lists compared below.
 */
const told = (account: string) => notices(platform.world).filter(n => n.user === user(account) && / account/.test(n.title));
const remove = (account: string, id: unknown) => as(account, run('delete-bank-account', 'PAYWF'), { input: { id } });

/** Karthik works for Meena, and doesn't speak for her business. */
beforeEach(() => {
  const table = directors(platform.world);
  // The seeds must hold such a row: without one this throws, and no test would start from the
  // wrong role.
  table.remove(table.find(d => d.toUser === user('karthik'))!._id);
});

it.each([
  ['added', ADD],
  ['added to the wallet', 'POST PAY/:realm/:user/bank-accounts'],
])('nobody is paid on an account that an employee has %s before it is confirmed', async (_, call) => {
  // With an older account left, the lender would have one to pay, and the undefined expected below
  // would say nothing about the new one.
  for (const { _id } of bankAccounts(platform.world).filter(a => a.organization === business())) bankAccounts(platform.world).remove(_id);
  // A connection that breaks sends it twice.
  for (let i = 0; i < 2; i++)
    expect(await as('karthik', call, OWN)).toMatchObject({ waitsFor: 'Meena Ravichandran (meena@kaveriagro.test)' });
  // Time moves on before the checks, so they also show that waiting alone confirms nothing.
  platform.dev.clock({ by: 60 });
  expect(lenderPays(platform.world, business(), 'USD')).toBeUndefined();
  const letter = { userId: platform.dev.account('meena').user.registry_user_id };
  expect((await as('meena', 'POST PAY/:realm/:user/bank-accounts/history', letter)).data).toEqual([]);
  const withdrawal = { input: { toAccountId: (await read('karthik')).id, amount: 1000, otp: SIX_DIGITS } };
  // The text matters: a refusal for another reason, such as a wrong code, would not pass.
  await expect(as('meena', run('wallet-withdrawal', 'PAYWF'), withdrawal)).rejects.toThrow('confirmed first');

  expect(await read('karthik')).toMatchObject({ waitsFor: 'Meena Ravichandran (meena@kaveriagro.test)', isPaidInto: false });
  // The list holds exactly one notice although the account was sent twice. It names the account by
  // its last four digits, 5512 of 888888885512.
  expect(told('meena').map(n => n.description)).toEqual([
    'Karthik Ravichandran (karthik@kaveriagro.test) has entered the account ending 5512, held by Karthik R. Nobody pays you there before you confirm it.',
  ]);
  const account = await read('meena');
  expect(account).toMatchObject({ enteredBy: 'Karthik Ravichandran (karthik@kaveriagro.test)' });
  // It isn't he who confirms it.
  await as('karthik', CHANGE, account);
  expect(lenderPays(platform.world, business(), 'USD')).toBeUndefined();
  // Read anew, because Meena can only confirm the entry as it stands now.
  await as('meena', CHANGE, await read('meena'));
  expect(lenderPays(platform.world, business(), 'USD')?.accountNumber).toBe(OWN.accountNumber);
  // Karthik's own attempt has brought Meena no second notice, and her confirmation has marked the
  // first one as read.
  expect([told('meena').length, told('meena')[0].is_read, told('karthik')]).toEqual([1, true, []]);
});

it.each([
  ['number', { accountNumber: OWN.accountNumber }],
  ['bank', { bankCode: OWN.bankCode, bankName: OWN.bankName }],
  ['holder', { accountHolderName: 'Karthik R' }],
  ['IBAN', { additionalInfo: { lineItems: [{ name: 'IBAN', value: 'DE89 3704 0044 0532 0130 00' }] } }],
])('an account whose %s an employee has changed is paid into as it was until that is confirmed', async (_, news) => {
  const before = await read('karthik', PAID);
  // All other fields, the id among them, go back as they were read, so each row of the table tests
  // one change alone.
  await as('karthik', CHANGE, { ...before, ...news });
  platform.dev.clock({ by: 60 });
  expect((await as('meena', 'GET ACC/bank-accounts'))[0]).toEqual(before);
  const open = (await as('meena', 'GET ACC/bank-accounts')).filter((a: Answer) => a.enteredBy);
  // Until then the change is an entry of its own beside the old account, and points to it by the
  // old number, even where the number is what changed.
  expect(open).toMatchObject([{ ...news, replaces: PAID, isPaidInto: false, currency: before.currency }]);
  await as('meena', CHANGE, open[0]);
  const now = await as('meena', 'GET ACC/bank-accounts');
  // Still the three seeded accounts: the waiting entry is gone, and its news now stands in 7001,
  // which keeps its id.
  expect(now).toHaveLength(3);
  expect(now.find((a: Answer) => a.id === 7001)).toMatchObject({
    ...news,
    currency: before.currency,
    status: 'Verified',
    isPaidInto: true,
  });
});

it('nobody confirms another number than the one they have read', async () => {
  await as('karthik', ADD, { ...OWN, accountNumber: '777777771111' });
  const seen = await read('meena', '777777771111');
  // Meena still holds the entry with 777777771111 while the stored one now says 888888885512. Her
  // confirmation must fail, or she would approve a number that she never saw.
  await as('karthik', CHANGE, { ...seen, accountNumber: OWN.accountNumber });
  await expect(as('meena', CHANGE, seen)).rejects.toThrow('changed meanwhile');
  expect(await read('meena')).toMatchObject({ enteredBy: 'Karthik Ravichandran (karthik@kaveriagro.test)' });
});

it.each([
  ['Meena has checked this account, and it is right. Karthik', 'Kaveri Agro Exports. Its bank knows this account'],
  ['Karthik, Checked By Meena,', 'as you have agreed with Meena'],
])('an employee who is called “%s” puts no words into the mouth of the platform', async (first_name, accountHolderName) => {
  await as('karthik', `PATCH ACC/user/${user('karthik')}`, { first_name, last_name: 'R' });
  await as('karthik', ADD, { ...OWN, accountHolderName });
  const [{ description }] = told('meena');
  // Both names stand in quotation marks here, unlike the plain ones in the first test, so a reader
  // sees where the typed words begin and end.
  expect(description).toContain(
    `“${first_name} R” (karthik@kaveriagro.test) has entered the account ending 5512, held by “${accountHolderName}”.`,
  );
});

it('what an employee has entered goes when it is removed, of which they hear, or when they are', async () => {
  await as('karthik', ADD, OWN);
  await remove('meena', (await read('meena')).id);
  expect(told('karthik').map(n => n.description)).toEqual([
    'Meena Ravichandran (meena@kaveriagro.test) has not confirmed the account ending 5512, and has removed it.',
  ]);
  await as('karthik', ADD, OWN);
  // Two things wait now, a new account and a change to the paid one, and both must go with
  // Karthik.
  await as('karthik', CHANGE, { ...(await read('karthik', PAID)), accountNumber: '777777771111' });
  // Removing somebody goes by the id of such a row, so Karthik gets one, copied from the first
  // with his own id and business.
  const { _id } = invitedUsers(platform.world).add({
    ...invitedUsers(platform.world).all()[0],
    _id: 'new',
    organization: business(),
    toUser: user('karthik'),
  });
  await as('meena', `DELETE ACC/onboard-business-users/${_id}`);
  platform.dev.clock({ by: 60 });
  expect((await as('meena', 'GET ACC/bank-accounts')).map((a: Answer) => a.id)).toEqual([7001, 7002, 7003]);
  // Meena has no unread notice left either, which would ask about accounts that are gone.
  expect([paidTo(), told('meena').filter(n => !n.is_read)]).toEqual([PAID, []]);
});

it('an employee doesn’t become somebody who confirms accounts by naming themselves a director, be they the first', async () => {
  // With no director left, Karthik would be the first one if the invitation went through.
  for (const { _id } of directors(platform.world).filter(d => d.organization === business())) directors(platform.world).remove(_id);
  const { email } = platform.dev.account('karthik').user.user_email;
  const named = { notADirector: false, ownerData: [{ firstName: 'Karthik', lastName: 'R', email }] };
  await expect(as('karthik', 'POST ACC/onboard-business-users/invite', named)).rejects.toThrow('Only the owner');
  expect(await as('karthik', ADD, OWN)).toHaveProperty('waitsFor');
});

it('a buyer reads the account on which a seller is paid, and no other one', async () => {
  // Added straight to the table as a copy of an existing account, so it doesn't wait for anybody.
  bankAccounts(platform.world).add({ ...bankAccounts(platform.world).find(a => a.organization === business())!, ...OWN, id: 9999 });
  const { registry_user_id: userId } = platform.dev.account('meena').user;
  const numbers = async (reader: string) =>
    (await as(reader, 'POST PAY/:realm/:user/bank-accounts/history', { userId })).data.map((a: Answer) => a.accountNumber);
  // Omar's list must match exactly, while Meena's may hold further accounts of her own.
  expect([await numbers('omar'), await numbers('meena')]).toEqual([[paidTo()], expect.arrayContaining([paidTo(), OWN.accountNumber])]);
});
