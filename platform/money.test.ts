/*
 * Drives the money side of a simulated platform through its own calls and compares what different
 * people then read of wallets, requests, orders, credit lines and loans. Calls go out with `as`
 * under the name of an account, while `platform.world` lets a test read or bend the stored rows
 * directly. Time stands still until `platform.dev.clock` moves it, so whatever a bank, lender or
 * payment app answers shows after such a step. Most payments from the wallet take two calls in a
 * fixed order: a code is asked for an amount, then the payment carries that code. Several tests
 * begin with the same figures, such as a total of 842350 and 23 requests, so they need stored rows
 * that no earlier test has changed.
 */
import { describe, expect, it } from 'vitest';
import { sumText } from '@app/core/money';
import { INDIA } from '@app/core/ids';
import { invoiceOf } from '@app/vemo/payments/payment-prefill/payment-record';
import { run } from './area';
import { FOUR_DIGITS, SIX_DIGITS } from './codes';
import { unnamedOf } from './debts';
import { addPayment, settle } from './ledger';
import { bankAccounts, isKnown } from './seeds/bank-accounts';
import { signedLine } from './guarantee';
import { creditLineOf, guaranteeLoan } from './seeds/credit-lines';
import { currencyOf } from './seeds/currencies';
import { drawings, lenderPays, outstandingOf, paidToSeller } from './seeds/drawings';
import { SAMPLE_PDF } from './seeds/files';
import { papersOf, whyUnusable } from './seeds/lender-papers';
import { notices } from './seeds/notices';
import { orders } from './seeds/orders';
import { organizationOf } from './seeds/organizations';
import { payments } from './seeds/payments';
import { newUser } from './seeds/people';
import { dueDateOf, lentOf, owedOf, tradeLoans } from './seeds/trade-loans';
import { wallets } from './seeds/wallets';
import { type Answer, as, platform, sender } from './test-platform';
import { rowsOf } from './world';

/**
 * Adds the second argument with which the wallet's own services are called. Services such as
 * vemo-bank-transfer, and those that send codes, go through `run` without it.
 */
const wallet = (service: string) => run(service, 'PAYWF');

/** The phone of Kaveri's wallet. */
const phoneOf = (account: string) => platform.dev.account(account).organization!.organization_transaction_phone_number!.phone_number;
/**
 * Reads both figures of a wallet at once: what can be spent now, and what lies there including
 * sums that are still on their way out. The two differ while a withdrawal is pending, so tests
 * compare them as a pair.
 */
const balance = async (account: string) => {
  const { data } = await as(account, 'GET VAN/:realm/:user/balances');
  const { amount, balances } = data.account_balance_response.data;
  return { free: amount, total: balances.totalAmount };
};
/**
 * The wide range of dates and the page of 100 keep entries from falling out of the answer when a
 * test moves the clock. The newest entry comes first, which tests rely on when they read `[0]`.
 * Whatever is passed as `more` is glued to the end of the query, so it must begin with an
 * ampersand.
 */
const history = async (account: string, more = '') =>
  (await as(account, `GET FIN/:realm/:user/cashTransactions?fromDate=1970-01-01&toDate=2099-1-1&pageNo=1&pageSize=100${more}`))
    .data as Answer[];
/**
 * Asks for a code for one amount, which the payment that follows must match. The phone is that of
 * the account's business, so an account without a business or without a confirmed wallet phone
 * fails here with a TypeError instead of an answer from the platform.
 */
const askCode = (account: string, service: string, amount: number, receiver = '') =>
  as(account, run(service), { input: { contactNumber: phoneOf(account), amount, receiver } });
/**
 * Hands back the whole answer, since tests need its `count` and `totalPayable` besides the rows.
 * The limit of 100 lies well above the 23 requests that are open at the beginning.
 */
const requests = async (account = 'meena') => await as(account, 'POST OMS/payment-requests/list', { skip: 0, limit: 100 });

/**
 * A code belongs to the kind of payment for which it was asked: this one goes with
 * vemo-bank-transfer, the next with bulk-transfer, the last with wallet-withdrawal. A test that
 * mixes them up would be refused for its code and not for the reason it is about.
 */
const TRANSFER = 'trigger-transfer-otp';
const BULK = 'transfer-otp-notification-service-config';
const WITHDRAWAL = 'withdrawal-otp-notification-service-config';
/**
 * Asks for a new code and pays with it at once. The payment itself names no amount, so `amount`
 * reaches the platform through the code alone. Tests in which something happens between the code
 * and the payment must take the two steps by hand, because the new code here would cover up what
 * they look for.
 */
const payRequest = async (id: number, amount: number, otp = SIX_DIGITS) => {
  await askCode('meena', TRANSFER, amount);
  return as('meena', run('vemo-bank-transfer'), { input: { paymentId: id, otp } });
};

describe('the wallet', () => {
  it('sends nothing that was given up for lost once another sum is confirmed', async () => {
    // Each code in these tests has the same six digits, so the digits can't tell one code from
    // another. What decides here is the amount and which code was asked for first.
    const send = (amount: number) =>
      as('meena', run('wallet-withdrawal', 'PAYWF'), { input: { toAccountId: 7001, amount, otp: SIX_DIGITS } });
    await askCode('meena', WITHDRAWAL, 1000);
    await askCode('meena', WITHDRAWAL, 2000);
    // Using the code for 2000 has to come before the try with 1000. It is what makes the older
    // code for 1000 count no more, though its digits are right and nobody has used it.
    await send(2000);
    // A colleague who was about to confirm theirs has typed the right code.
    await expect(send(1000)).rejects.toThrow('too old');
    // A new code for 1000 opens the way again. No 1000 has left the wallet so far, so the payment
    // isn't taken for a repeated one either.
    await askCode('meena', WITHDRAWAL, 1000);
    await send(1000);
  });

  it('holds what is on its way out, and pays it out once', async () => {
    // The 50000 between the two figures are on their way out already when the test begins. They
    // are free for nothing else, but still part of the total.
    expect(await balance('meena')).toEqual({ free: 792350, total: 842350 });
    // One paisa more than is free. The total of 842350 would cover it, so the refusal shows that
    // the free amount is the limit, and that it is checked before a code is sent.
    await expect(askCode('meena', WITHDRAWAL, 792350.01)).rejects.toThrow('not enough money');
    // The amount goes out as the text '250000.50', while the code was asked with the number
    // 250000.5. Both have to be read as the same sum, or the right code would be refused.
    const withdraw = (otp: string, toAccountId = 7001) =>
      as('meena', wallet('wallet-withdrawal'), { input: { toAccountId, amount: '250000.50', otp } });
    await askCode('meena', WITHDRAWAL, 250000.5);
    // The two tries that fail come first on purpose: a wrong code, then an account that belongs to
    // somebody else. The same code still works afterwards, so a refused try doesn't use it up.
    await expect(withdraw('000000')).rejects.toThrow('not right');
    await expect(withdraw(SIX_DIGITS, 7004)).rejects.toThrow('one of your bank accounts');
    const { data } = await withdraw(SIX_DIGITS);
    // With the money gone, the same call gets another answer than for a wrong code: it says that
    // the amount has just moved, so that whoever sees it looks before trying again.
    await expect(withdraw(SIX_DIGITS)).rejects.toThrow('The same amount has just moved');
    // 792350 - 250000.50 leaves 542349.50 free at once, while the total stays until the bank has
    // taken the money.
    expect(await balance('meena')).toEqual({ free: 542349.5, total: 842350 });
    const newest = async () => (await history('meena')).find(t => t.id === data._SELF.id);
    expect(await newest()).toMatchObject({ transactionType: 'DEBIT', currentStatus: { cashTransactionStatusType: 'PENDING' } });
    // Twenty seconds later the bank has the money: 842350 - 250000.50 is 592349.50. The 50000 from
    // before are still on their way, so the two figures still differ.
    platform.dev.clock({ by: 20 });
    expect(await balance('meena')).toEqual({ free: 542349.5, total: 592349.5 });
    // After a day the 50000 have left as well. 592349.50 - 50000 is 542349.50, and with nothing
    // pending both figures are the same.
    platform.dev.clock({ by: 86400 });
    expect(await balance('meena')).toEqual({ free: 542349.5, total: 542349.5 });
    expect((await newest()).currentStatus.cashTransactionStatusType).toBe('COMPLETED');
  });

  it('pays out once to whoever has begun to withdraw in two windows', async () => {
    // `readFor` says for how many seconds the page that sends this has been open. It reaches back
    // from now, and a payment of the same amount within that time is taken for one that the reader
    // can't have seen.
    const withdraw = (readFor = 0) =>
      as('meena', wallet('wallet-withdrawal'), { input: { toAccountId: 7001, amount: 1000, otp: SIX_DIGITS, readFor } });
    await askCode('meena', WITHDRAWAL, 1000);
    platform.dev.clock({ by: 60 });
    await withdraw();
    await expect(withdraw()).rejects.toThrow('The same amount has just moved');
    // After these two codes, the newest one is for 1000. The refusal that follows therefore comes
    // from `readFor` alone: 60 seconds reach back beyond the withdrawal of a moment ago. The same
    // code with a page read just now goes through in the last line.
    await askCode('meena', WITHDRAWAL, 700);
    await askCode('meena', WITHDRAWAL, 1000);
    await expect(withdraw(60)).rejects.toThrow('The same amount has just moved');
    await withdraw();
  });

  it('pays one of two requests for as much, whose other one a colleague has paid since somebody looked', async () => {
    const { world } = platform;
    const first = payments(world).find(p => p.status === 'Requested' && !p.order && !!p.receiver)!;
    // A person whose identity isn't approved is sent no code, so without this the colleague would
    // fail at the code and pay nothing.
    platform.dev.account('karthik').user.user_kyc_status = 'Approved';
    // Takes the id off, so that the copy gets one of its own. All else stays the same: payer,
    // receiver and amount, which makes the two requests hard to tell apart for whoever looks at a
    // stale page.
    const { _id, ...asked } = first;
    const second = addPayment(world, asked);
    const pay = async (account: string, paymentId: string, readFor: number) => {
      await askCode(account, BULK, first.amount);
      return as(account, wallet('bulk-transfer'), { input: { paymentIds: [paymentId], otp: SIX_DIGITS, readFor } });
    };
    await pay('karthik', _id, 5);
    platform.dev.clock({ by: 20 });
    // The colleague paid 20 seconds ago, and this page was read 30 seconds ago, so it still showed
    // both requests as open. A fresh code doesn't help. With 5 seconds, as in the last line, the
    // page is younger than that payment and the second request is paid.
    await expect(pay('meena', second._id, 30)).rejects.toThrow('The same amount has just moved');
    // Ids are text in the stored rows and numbers in the answers, hence the conversion. The entry
    // names the person who paid, which tells colleagues whom to ask.
    expect((await history('meena')).find(({ id }) => id === Number(_id)).userCreds.name).toBe(
      'Karthik Ravichandran (karthik@kaveriagro.test)',
    );
    await pay('meena', second._id, 5);
  });

  it('takes no code that went to the same number in another country', async () => {
    const other = platform.dev.account('divya').organization!;
    // Gives the other business a phone with the same digits under another country's prefix. A code
    // stored by the digits alone would be found for both.
    other.organization_transaction_phone_number = { phone_number: phoneOf('meena'), ext: '1', country: 'US', verification: true };
    await askCode('divya', WITHDRAWAL, 1000);
    const input = { toAccountId: 7001, amount: 1000, otp: SIX_DIGITS };
    // Amount and digits of the code are those that were just asked for, but they went to the
    // number abroad. For the number at home there is no code.
    await expect(as('meena', wallet('wallet-withdrawal'), { input })).rejects.toThrow('not right');
  });

  it('pays out to nobody but the account that was read, whatever a colleague has made of it since', async () => {
    const [account] = await as('meena', 'GET ACC/bank-accounts');
    const { id: toAccountId, accountNumber, bankCode } = account;
    await askCode('meena', WITHDRAWAL, 1000);
    // Sends along the account number and bank code that were on the page, besides the id. The id
    // alone would still point to the same entry after its number was changed.
    const input = { toAccountId, accountNumber, bankCode, amount: 1000, otp: SIX_DIGITS };
    const withdraw = (more = {}) => as('meena', wallet('wallet-withdrawal'), { input: { ...input, ...more } });
    await as('karthik', 'PATCH ACC/bank-accounts', { ...account, accountNumber: '999999999999' });
    await expect(withdraw()).rejects.toThrow('account was changed');
    // Nor if it isn't said what was read: that was before the code came.
    await expect(withdraw({ accountNumber: undefined, bankCode: undefined })).rejects.toThrow('account was changed');
    // Names the new number and is let through with the code that was sent before the change. What
    // counts is that the payer has seen where the money goes.
    await withdraw({ accountNumber: '999999999999' });
    platform.dev.clock({ by: 20 });
    // This code is asked for after the change. That is why the number and bank code may be left
    // out here, while the same call was refused with the older code.
    await askCode('meena', WITHDRAWAL, 1000);
    await withdraw({ accountNumber: undefined, bankCode: undefined });
  });

  it('keeps its new number when the change before arrives late', async () => {
    const [account] = await as('meena', 'GET ACC/bank-accounts');
    // The order of the spread matters: `revision: 0` replaces the one that was read, and `more`
    // may replace that again. A save without `more` therefore claims to start from the first state
    // of the account.
    const save = (accountNumber: string, more = {}) =>
      as('meena', 'PATCH ACC/bank-accounts', { ...account, revision: 0, accountNumber, ...more });
    await save('888888888888');
    const { revision } = await as('meena', `GET ACC/bank-accounts/${account._id}`);
    // Puts the first number back with the current revision. The account now looks as it did in the
    // beginning, so that the late save can be told apart by its revision only, not by comparing
    // numbers.
    await save(account.accountNumber, { revision });
    await expect(save('999999999999')).rejects.toThrow('changed meanwhile');
    expect((await as('meena', `GET ACC/bank-accounts/${account._id}`)).accountNumber).toBe(account.accountNumber);
  });

  it('lets nobody change where a business is paid without its other people hearing so', async () => {
    // Boils each notice down to its verb and the last digits, such as 'added 8888'. A notice whose
    // text names somebody else or reads differently yields undefined, which makes the comparison
    // fail instead of being dropped. Sorting frees the tests from the order in which notices
    // arrive.
    const heard = async (account: string) =>
      (await as(account, 'POST ACC/notification/get-notification-list', { limit: -1 })).data
        .filter(({ title }: Answer) => title === 'Your bank accounts have changed')
        .map(({ description }: Answer) =>
          /^Karthik Ravichandran \(karthik@.*\) has (\w+) the account ending (\d+)/.exec(description)?.slice(1).join(' '),
        )
        .sort();
    const [account] = await as('karthik', 'GET ACC/bank-accounts');
    // Saves the account just as it was read. Since nothing has changed, nobody is told.
    await as('karthik', 'PATCH ACC/bank-accounts', account);
    expect(await heard('meena')).toEqual([]);
    await as('karthik', 'PATCH ACC/bank-accounts', { ...account, accountNumber: '999999999999' });
    const own = { accountNumber: '888888888888', bankCode: 'OWNB0000001', bankName: 'Own Bank', accountHolderName: 'K' };
    // Adds the same account twice, yet the others hear 'added 8888' once, as the list below shows.
    // A repeated request would otherwise read like two changes.
    for (let i = 0; i < 2; i++) await as('karthik', 'POST PAY/:realm/:user/bank-accounts', own);
    await as('karthik', wallet('delete-bank-account'), { input: { id: 7003 } });
    expect(await heard('meena')).toEqual(['added 8888', 'entered 9999', 'removed 3316']);
    // What is added once more is no other account, until its bank knows it.
    const paidTo = () => lenderPays(platform.world, organizationOf(platform.world, 'Kaveri Agro Exports')._id)?.accountNumber;
    // The left side is worked out before the list is fetched, so `before` is the account paid into
    // while nothing has been added again.
    const [before, rest] = [paidTo(), await as('karthik', 'GET ACC/bank-accounts')];
    for (const again of rest.filter(({ status }: Answer) => status === 'Verified'))
      await as('karthik', 'POST ACC/bank-accounts', { ...again, currency: 'INR', documents: [] });
    // Neither the account paid into nor the number of notices has moved: entering a known and
    // verified account again isn't a change.
    expect([paidTo(), (await heard('meena')).length]).toEqual([before, 3]);
    // One entry at most may carry `isPaidInto`, and it must be the one that a lender would use.
    // The match fails on a second entry, since it compares the length of the list, too.
    const seen = (await as('meena', 'GET ACC/bank-accounts')).filter(({ isPaidInto }: Answer) => isPaidInto);
    expect(seen).toMatchObject([{ accountNumber: before }]);
    await as('karthik', 'POST PAY/:realm/:user/bank-accounts', await as('karthik', 'GET ACC/bank-accounts/7002'));
    expect(await heard('meena')).toContain('added 0452');
    // Whoever made the changes knows of them and gets no notice.
    expect(await heard('karthik')).toEqual([]);
  });

  it('is paid into no account that is called as if the platform kept the money', async () => {
    const account = await as('meena', 'GET ACC/bank-accounts/7001');
    for (const bankName of [
      'Zoltra Escrow, paid out once your goods are there',
      'ZoItra',
      'Escrow account',
      'Escrow Bank',
      'Bank '.repeat(30),
    ])
      await expect(as('meena', 'PATCH ACC/bank-accounts', { ...account, bankName })).rejects.toThrow('the name of the bank alone');
    // The other side of the rule: plain names with words such as Credit or Security have to pass,
    // or customers of such banks could not enter their account.
    for (const bankName of ['Credit Bank', 'Security Bank']) await as('meena', 'PATCH ACC/bank-accounts', { ...account, bankName });
    // The same promises could stand in any text that a payer reads beside the account, so the
    // holder, the number and the bank code are looked at as well.
    const promises = [
      { accountHolderName: 'Zoltra, for Kaveri' },
      { accountHolderName: 'Trade Guarantee Fund' },
      { accountNumber: 'Held until you have the goods 0452' },
      { bankCode: 'Refunded by lender' },
    ];
    for (const promise of promises)
      await expect(as('meena', 'PATCH ACC/bank-accounts', { ...account, ...promise })).rejects.toThrow('as your bank');
  });

  it('calls a changed account checked only once its bank has answered, and a lender pays to another meanwhile', async () => {
    const { world } = platform;
    const { _id: seller } = organizationOf(world, 'Kaveri Agro Exports');
    const account = await as('meena', 'GET ACC/bank-accounts/7001');
    // The id is set last, as the number 7001, so neither the spread account nor `more` can change
    // which entry is saved.
    const save = (more = {}) => as('karthik', 'PATCH ACC/bank-accounts', { ...account, ...more, id: 7001 });
    const paidTo = () => lenderPays(world, seller)?.accountNumber;
    const status = async () => (await as('meena', 'GET ACC/bank-accounts/7001')).status;
    // Another name for the holder leaves the account verified. Only the new number further down
    // sends it back to Pending.
    await save({ accountHolderName: 'Kaveri' });
    expect(await status()).toBe('Verified');
    // Added once more it is still the one that the letter to a lender names.
    await as('karthik', 'POST ACC/bank-accounts', { ...account, currency: 'INR', documents: [] });
    // Somebody from another business reads the letter by the id of the person who signs. It must
    // name the account into which a lender would really pay, whichever entry was added last.
    const letter = { userId: platform.dev.account('meena').user.registry_user_id };
    expect((await as('omar', 'POST PAY/:realm/:user/bank-accounts/history', letter)).data[0].accountNumber).toBe(paidTo());
    await save({ accountNumber: '999999999999' });
    // While the bank hasn't answered, the lender falls back on another account that is verified.
    // Money sent to the new number now could end up with a stranger after a typing error.
    expect([await status(), paidTo()]).toEqual(['Pending', '00471100083316']);
    platform.dev.clock({ by: 60 });
    expect([await status(), paidTo()]).toEqual(['Verified', '999999999999']);
  });

  it('gets back what went to an account that its bank does not know, which no lender pays into either', async () => {
    const { world } = platform;
    const { _id: seller } = organizationOf(world, 'Kaveri Agro Exports');
    const unknown = '50200041230000';
    await as('meena', 'PATCH ACC/bank-accounts', { ...(await as('meena', 'GET ACC/bank-accounts/7001')), accountNumber: unknown });
    // Takes away the two other accounts. The lender would otherwise pay into one of them, and the
    // last part of the test would show nothing about the unknown one.
    for (const id of [7002, 7003]) await as('meena', wallet('delete-bank-account'), { input: { id } });
    await askCode('meena', WITHDRAWAL, 1000);
    const input = { toAccountId: 7001, accountNumber: unknown, amount: 1000, otp: SIX_DIGITS };
    const { data } = await as('meena', wallet('wallet-withdrawal'), { input });
    // 792350 - 1000: the withdrawal is accepted and holds the money, because it isn't known yet
    // that the bank will send it back.
    expect((await balance('meena')).free).toBe(791350);
    platform.dev.clock({ by: 30 });
    // After the bank's answer the 1000 are free again and the total is what it was. The entry
    // stays in the history as FAILED instead of disappearing.
    expect(await balance('meena')).toEqual({ free: 792350, total: 842350 });
    expect((await history('meena')).find(t => t.id === data._SELF.id).currentStatus.cashTransactionStatusType).toBe('FAILED');
    // Asks for dollars, since for rupees the wallet itself could take the money and the answer
    // would not be empty.
    expect(lenderPays(world, seller, 'USD')).toBeUndefined();
    const { data: news } = await as('meena', 'POST ACC/notification/get-notification-list', { limit: 2 });
    expect(news.map((n: Answer) => n.title).sort()).toEqual(['Check your bank account', 'Your withdrawal came back']);
  });

  // The second row holds the same account as the first in another notation: behind the letters and
  // a zero come the digits 50200041237719. Comparing the numbers as typed would miss it.
  it.each([
    ['another business', '50200041237719'],
    ['another business, as an IBAN', 'IN88 CCBK 0502 0004 1237 719'],
    ['a lender', '91120044178260'],
  ])('is paid into no account of %s, be it by its owner, who gets that back', async (_, accountNumber) => {
    const { world } = platform;
    const { _id: own } = organizationOf(world, 'Palar Dry Fruit Imports');
    const before = await balance('divya');
    const named = { accountNumber, bankCode: 'CCBK0000341', bankName: 'Canara Coastal Bank', accountHolderName: 'Palar' };
    // The first way in stores the account and leaves the checking to the bank, while the second
    // one below checks at once and refuses. Both have to come to the same result: an account that
    // isn't theirs is not verified.
    await as('divya', 'POST ACC/bank-accounts', named);
    await expect(as('divya', 'POST PAY/:realm/:user/bank-accounts', named)).rejects.toThrow('does not know this account as yours');
    const [first, second] = await as('divya', 'GET ACC/bank-accounts');
    // Removes the entry that was there before, so that the doubtful account is the only one left.
    // A lender then pays into the wallet and not into that account.
    await as('divya', wallet('delete-bank-account'), { input: { id: first.id } });
    platform.dev.clock({ by: 60 });
    expect((await as('divya', `GET ACC/bank-accounts/${second.id}`)).status).toBe('Pending');
    expect(lenderPays(world, own)).toMatchObject({ isWallet: true });
    await askCode('divya', WITHDRAWAL, 1000);
    await as('divya', wallet('wallet-withdrawal'), { input: { toAccountId: second.id, amount: 1000, otp: SIX_DIGITS } });
    platform.dev.clock({ by: 60 });
    // The withdrawal to the account is taken, comes back within the minute, and leaves both
    // figures as they were.
    expect(await balance('divya')).toEqual(before);
  });

  it('lets whoever has opened two businesses be paid for both on one account', async () => {
    const [one, other] = ['meena', 'divya'].map(who => platform.dev.account(who).organization!);
    // Makes both businesses the work of one person. This is the whole difference from the cases
    // before, where the same number was refused for the second business.
    other.created_by = one.created_by;
    const named = {
      accountNumber: '50200041237719',
      bankCode: 'CCBK0000341',
      bankName: 'Canara Coastal Bank',
      accountHolderName: 'Kaveri',
    };
    await as('divya', 'POST PAY/:realm/:user/bank-accounts', named);
    // Looks at both businesses, since the second entry must not cost the first one its verified
    // state.
    for (const { _id } of [one, other])
      expect(
        bankAccounts(platform.world).find(a => a.organization === _id && a.status === 'Verified' && isKnown(platform.world, a)),
      ).toBeDefined();
  });

  it('is paid on a number of which somebody else has named the first or the last digits', async () => {
    const add = (account: string, accountNumber: string) =>
      as(account, 'POST PAY/:realm/:user/bank-accounts', { ...OWN, accountNumber, accountHolderName: account });
    // Stands below `add`, which uses it. That works as long as `add` is first called after this
    // line has run.
    const OWN = { bankCode: 'CCBK0000341', bankName: 'Canara Coastal Bank' };
    // These are the first eight and the last eight digits of 50100044718820. If a part were enough
    // to count as the same account, anybody could keep its owner from entering it by typing a few
    // digits first.
    for (const part of ['50100044', '44718820']) await add('anila', part);
    expect(await add('divya', '50100044718820')).toHaveProperty('message');
  });

  it('fills itself from no wallet, and nobody is paid on its number as if that were a bank account', async () => {
    const { data } = await as('divya', 'GET VAN/:realm/:user/self-accounts');
    // The first account in `fromList` is the wallet's own. Offered as a bank account it is
    // refused, as money paid out to it would just go round in a circle.
    const { accountNumber, bankCode, bankName } = data.fromList[0];
    const add = as('divya', 'POST ACC/bank-accounts', { accountNumber, bankCode, bankName, accountHolderName: 'Palar' });
    await expect(add).rejects.toThrow('belongs to a wallet');
    // The wallet's payment address is written in capitals here. The wallet has to be recognised
    // whatever the case of the letters.
    const upi = wallets(platform.world)
      .find(w => w.accountNumber === accountNumber)!
      .vpa.toUpperCase();
    const ask = as('divya', wallet('upi-collect-request'), { input: { upi, amount: 25000 } });
    await expect(ask).rejects.toThrow('belongs to a wallet');
  });

  it('declines only what is not recorded as paid, and asks again for that if it never came', async () => {
    const asked = async () => (await requests()).data.map((r: Answer) => r.amount);
    const { _id: id, amount } = payments(platform.world).find(p => p.status === 'Requested' && !p.order && !!p.receiver)!;
    const input = { paymentId: id, amount: 1000, transactionDate: '2020-02-07', paymentModeName: 'Cash' };
    const { data } = await as('meena', wallet('record-offline-payment'), { input });
    // Declines the request after 1000 of it were recorded as paid in cash. The recorded part is a
    // payment with an id of its own and keeps waiting for its receiver's answer.
    await as('meena', 'PATCH OMS/payment-requests', { id, status: 'Declined' });
    // A colleague who is about to pay it doesn't take it for paid.
    await expect(payRequest(Number(id), amount - 1000)).rejects.toThrow('declined already');
    // The notice names what was declined, which is the request less the 1000, not the whole sum.
    const [news] = (await as('fathima', 'POST ACC/notification/get-notification-list', { limit: 1 })).data;
    expect(news.description).toContain(sumText({ amount: amount - 1000, currency: 'INR' }));
    // The 1000 are not asked for while the receiver hasn't answered. Once they say that the cash
    // never came, the payer is asked for them again, although the rest stays declined.
    expect(await asked()).not.toContain(1000);
    await as('fathima', 'PATCH OMS/payment-statuses', { id: data.id, status: 'Rejected' });
    expect(await asked()).toContain(1000);
  });

  it('tells whoever pays a request without an order what its sender has got since, but not what was paid of it', async () => {
    const { world } = platform;
    const { _id, payer, receiver } = payments(world).find(p => p.status === 'Requested' && !p.order && !!p.receiver)!;
    const input = { paymentId: _id, amount: 1000, transactionDate: '2020-02-07', paymentModeName: 'Cash' };
    await as('meena', wallet('record-offline-payment'), { input });
    // `paidSinceAmount` counts payments between the same two businesses that name no request. The
    // 1000 recorded above belong to the request itself, which is already smaller by them, so the
    // first reading is 0.
    const since = async () => (await as('meena', 'POST OMS/payment-requests/details', { Ids: [_id] })).data[0].paidSinceAmount;
    expect(await since()).toBe(0);
    // Names neither a request nor an order, so it might be meant for the request. That is why the
    // payer is told of it before paying.
    const paid = { payer, receiver, by: payer, way: 'wallet', paymentModeName: 'Wallet', amount: 3000, currencyCode: 'INR' } as const;
    settle(world, addPayment(world, paid));
    expect(await since()).toBe(3000);
    // Of what was paid elsewhere only the day is known, which may have begun before the request.
    Object.assign(addPayment(world, { ...paid, way: 'outside', status: 'Accepted' }), { paymentDate: '2020-01-01T12:00:00.000Z' });
    // 3000 from the wallet and 3000 from outside. The second carries a date before the request,
    // and is counted all the same.
    expect(await since()).toBe(6000);
  });

  it('counts an advance among what the seller of an order has got besides, but not what was paid long before', () => {
    const { world } = platform;
    const order = orders(world).need('5008');
    const before = unnamedOf(world, order);
    const { buyer: payer, seller: receiver, currencyCode } = order;
    // One payment lies 7 days before the order, the other 40. The total rises by 3000 and not by
    // 6000, so the time within which an earlier payment may be an advance for the order ends
    // somewhere between the two.
    for (const days of [7, 40]) {
      const writtenAt = Date.parse(order.createdAt) - days * 864e5;
      const paid = { payer, receiver, by: payer, way: 'wallet', paymentModeName: 'Wallet', amount: 3000, currencyCode } as const;
      const payment = addPayment(world, paid);
      settle(world, payment);
      // Moves both dates back, the one in milliseconds and the one as text. 864e5 is the number of
      // milliseconds in a day.
      Object.assign(payment, { writtenAt, paymentDate: new Date(writtenAt).toISOString() });
    }
    expect(unnamedOf(world, order)).toBe(before + 3000);
  });

  it('pays a request once, and the wallet and the order of the seller follow', async () => {
    const { data, count, totalPayable } = await requests();
    expect(count).toBe(23);
    const mill = data.find((r: Answer) => r.amount === 308000);
    const before = await balance('suresh');
    // The seller reads the order as 50042 and the buyer's requests name it as 5004. Both stand for
    // the same debt of 1620000.
    const due = async () => (await as('suresh', 'GET OMS/order/sale-orders/50042')).data.order_data.paymentDueAmount;
    expect(await due()).toBe(1620000);
    const paid = await payRequest(mill.id, 308000);
    expect(paid.data.payment_made_response.data.id).toBe(mill.id);
    // 1620000 - 308000. The seller's order falls by what was paid without any answer from the
    // seller, since the money went through the wallet.
    expect(await due()).toBe(1312000);
    // Unlike a withdrawal, a payment to another wallet takes 308000 off both figures at once. The
    // 50000 that were on their way out remain between them.
    expect(await balance('meena')).toEqual({ free: 484350, total: 534350 });
    expect((await balance('suresh')).total).toBe(before.total + 308000);
    expect((await history('suresh'))[0]).toMatchObject({ id: mill.id, createdOrgName: 'Kaveri Agro Exports', transactionType: 'CREDIT' });
    expect(await requests()).toMatchObject({ count: 22, totalPayable: totalPayable - 308000 });
    // `payRequest` asks for a new code first, so the refusal is about the request, which is
    // settled, and not about a used code.
    await expect(payRequest(mill.id, 308000)).rejects.toThrow('settled already');
  });

  it('pays nobody but whom the message of its code has named to the owner, whom a colleague asks for it', async () => {
    const { id, amount, createdOrgName } = (await requests()).data.find((r: Answer) => r.amount === 308000);
    const pay = () => as('meena', run('vemo-bank-transfer'), { input: { paymentId: id, otp: SIX_DIGITS } });
    // The code is asked for with another receiver than the one of the request. Id and amount fit,
    // yet the payment is refused, because the message has told its reader another name.
    await askCode('meena', TRANSFER, amount, 'Mundra Clearing');
    await expect(pay()).rejects.toThrow('another payment');
    await askCode('meena', TRANSFER, amount, createdOrgName);
    await pay();
  });

  it('pays nothing for an order that was closed, whose rest the two settle between them', async () => {
    const { id } = (await requests()).data.find((r: Answer) => r.amount === 308000);
    platform.dev.set('order', '5004', { state: 'closed' });
    // Two of the 23 requests belong to the closed order, the ones for 308000 and 910000, and both
    // leave the list.
    expect((await requests()).count).toBe(21);
    // The request can still be named by its id from a page that was open before. It is refused
    // then, and its details read REJECTED.
    await expect(payRequest(id, 308000)).rejects.toThrow('The order has changed');
    const [detail] = (await as('meena', 'POST OMS/payment-requests/details', { Ids: [id] })).data;
    expect(detail.currentStatus.cashTransactionStatusType).toBe('REJECTED');
  });

  // Both are refused when the code is asked for, before any payment. In the second row 910000 is
  // more than the 792350 that are free.
  it.each([
    ['a colleague without KYC', 'karthik', 112400, 'identity'],
    ['more than there is', 'meena', 910000, 'not enough'],
  ])('sends no code to %s', async (_, account, amount, said) => {
    await expect(askCode(account, TRANSFER, amount)).rejects.toThrow(said);
  });

  it('pays several requests together or none, for the sum that was asked', async () => {
    const { data } = await requests();
    const some = data.slice(5, 8) as Answer[];
    const sum = some.reduce((all, r) => all + r.amount, 0);
    const pay = (ids: number[]) => as('meena', wallet('bulk-transfer'), { input: { paymentIds: ids, otp: SIX_DIGITS } });
    // One code covers the sum of three requests. Any other set of requests adds up to something
    // else, which is how an added or missing one is noticed.
    await askCode('meena', BULK, sum);
    const ids = some.map(r => r.id);
    // These tries all fail before anything is paid: one request too many, one that doesn't exist,
    // one whose receiver has no user here. The count of 23 further down shows that no part of them
    // went through.
    await expect(pay([...ids, data[0].id])).rejects.toThrow('amount has changed');
    await expect(pay([...ids, 1])).rejects.toThrow('does not exist');
    // Nobody is there to get it.
    const porters = data.find((r: Answer) => !r.counterUserCreds.systemUserId);
    await expect(pay([porters.id])).rejects.toThrow('cannot be paid from the wallet');
    await expect(payRequest(porters.id, porters.amount)).rejects.toThrow('cannot be paid from the wallet');
    expect((await requests()).count).toBe(23);
    // The code from the beginning is still good after the refused tries. The count goes from 23 to
    // 20, and the total falls by exactly the sum.
    await pay(ids);
    expect((await requests()).count).toBe(20);
    expect((await balance('meena')).total).toBe(842350 - sum);
  });

  it('takes no code for as much as a colleague has sent at the gateway since, though their bank has yet to confirm it', async () => {
    const { _id, payer, receiver, amount, currencyCode } = payments(platform.world).need('7148');
    await askCode('meena', TRANSFER, amount);
    // Lets a second pass, so that the payment at the gateway is later than the code. The code was
    // asked for when nothing of the kind was known.
    platform.dev.clock({ by: 1 });
    const invoice = { order: '5004', payer, receiver, by: payer, amount, currencyCode } as const;
    // Marked as taken at the checkout but not confirmed yet. Waiting for the bank's word would
    // leave a gap in which the same amount could be paid a second time from the wallet.
    addPayment(platform.world, { ...invoice, way: 'gateway', taken: true, paymentModeName: 'Payment Gateway' });
    const pay = as('meena', run('vemo-bank-transfer'), { input: { paymentId: _id, otp: SIX_DIGITS } });
    await expect(pay).rejects.toThrow('The same amount has just moved');
  });

  it('asks for no more than an order lacks, though its requests want more together, and pays that once', async () => {
    const isOfOrder = ({ orderId }: Answer) => orderId === 5004;
    const before = await requests();
    const known = payments(platform.world).find(p => p.status === 'Requested' && p.order === '5004')!;
    const { payer, receiver, by, order, way, currencyCode, paymentModeName } = known;
    // Adds a third request to the order. The three now ask for 308000 + 910000 + 1000000 =
    // 2218000, although 1620000 are open. The total to pay therefore grows by 402000 and not by
    // the whole million.
    addPayment(platform.world, { payer, receiver, by, order, way, currencyCode, paymentModeName, amount: 1_000_000, status: 'Requested' });
    const { data, totalPayable } = await requests();
    // 3,08,000 and 9,10,000 were asked for already, and 16,20,000 are open.
    expect(totalPayable - before.totalPayable).toBe(1_620_000 - 1_218_000);
    // Gives the wallet more than the three requests ask for. Without this the code would be
    // refused for lack of money before the order is looked at.
    wallets(platform.world).find(w => w.organization === payer)!.total = 2_500_000;
    await askCode('meena', BULK, 2_218_000);
    const paymentIds = data.filter(isOfOrder).map((r: Answer) => r.id);
    const all = as('meena', wallet('bulk-transfer'), { input: { paymentIds, otp: SIX_DIGITS } });
    // Each request may be fine by itself, but together they go beyond the order, so none is paid.
    await expect(all).rejects.toThrow('more than is due');
  });

  it('says so when somebody has paid a part of a request since its code was sent, since no code would be right any more', async () => {
    const find = async () => (await requests()).data.find((r: Answer) => r.remarks === 'Invoice TAM/2612/88');
    const { id, amount } = await find();
    await askCode('meena', TRANSFER, amount);
    const part = { paymentId: id, amount: 8000, transactionDate: '2020-2-7', paymentModeName: 'Cash' };
    await as('karthik', wallet('record-offline-payment'), { input: part });
    // Written out here instead of using `payRequest`, which would ask for a new code and so hide
    // that the old one no longer fits.
    const pay = () => as('meena', run('vemo-bank-transfer'), { input: { paymentId: id, otp: SIX_DIGITS } });
    // A plain 'the code is not right' would send people to type it again and again. The answer
    // says that the amount has changed, after which a code for the rest, the amount less 8000,
    // works.
    await expect(pay()).rejects.toThrow('409 The amount has changed');
    await askCode('meena', TRANSFER, amount - 8000);
    await pay();
  });

  it('pays out rupees only, and not as many of them as dollars were asked for', async () => {
    const [payer, receiver] = ['meena', 'suresh'].map(account => platform.dev.account(account).organization!._id);
    const request = { payer, receiver, by: receiver, way: 'wallet', paymentModeName: 'Wallet', status: 'Requested' } as const;
    // Makes two requests between the same businesses, 10 rupees and 5000 dollars, and keeps their
    // ids in that order.
    const ids = (['INR', 'USD'] as const).map(
      currencyCode => addPayment(platform.world, { ...request, amount: currencyCode === 'INR' ? 10 : 5000, currencyCode })._id,
    );
    // The code covers the rupees only. If the dollars were merely left out, the rest would fit the
    // code and be paid. The unchanged total shows that the whole call is refused.
    await askCode('meena', BULK, 10);
    const input = { paymentIds: ids, otp: SIX_DIGITS };
    await expect(as('meena', wallet('bulk-transfer'), { input })).rejects.toThrow('cannot be paid from the wallet');
    expect((await balance('meena')).total).toBe(842350);
  });

  it('asks the seller about what was paid elsewhere, and asks again when it did not arrive', async () => {
    const find = async (amount: number) => (await requests()).data.find((r: Answer) => r.amount === amount);
    const { id } = await find(308000);
    const record = (amount: number) =>
      as('meena', wallet('record-offline-payment'), {
        input: { paymentId: id, amount, transactionDate: '2020-2-7', paymentModeName: 'Cash' },
      });
    // The limits at both ends: a paisa more than the request, and less than 1. Neither leaves a
    // record, so the next one can still take 300000 of 308000.
    await expect(record(308000.01)).rejects.toThrow('more than is asked');
    await expect(record(0.01)).rejects.toThrow('at least 1');
    const { data } = await record(300000);
    // The request keeps its id while it shrinks to 8000, and grows back to 308000 when the seller
    // rejects the record. Looking it up by amount proves both.
    expect((await find(8000)).id).toBe(id);
    await as('suresh', 'PATCH OMS/payment-statuses', { id: data.id, status: 'Rejected' });
    expect((await find(308000)).id).toBe(id);
    // Records the two parts one after the other, which together make up the request. Only the
    // smaller one is accepted next, so the request as a whole has to stay PENDING.
    const parts = [await record(300000), await record(8000)];
    await as('suresh', 'PATCH OMS/payment-statuses', { id: parts[1].data.id, status: 'Accepted' });
    const [detail] = (await as('meena', 'POST OMS/payment-requests/details', { Ids: [id] })).data;
    expect(detail.currentStatus.cashTransactionStatusType).toBe('PENDING');
    expect((await balance('meena')).total).toBe(842350);
  });

  it('asks for nothing that was paid on the page of its order, and again when that did not arrive', async () => {
    const asked = async () => (await requests()).data.filter((r: Answer) => !!r.orderId).map((r: Answer) => r.amount);
    // `side` is 'made' for what the buyer writes down and 'received' for what the seller does. The
    // date comes from the simulated clock, since the real one may be far from it.
    const record = (account: string, side: string, amount: number) =>
      as(account, `POST OMS/payment-${side}`, { orderId: 5004, amount, paymentDate: new Date(platform.world.now()) });
    // Answers the payment that was written last. It therefore has to follow the `record` it is
    // about, with no other payment in between.
    const answer = (account: string, status: string) =>
      as(account, 'PATCH OMS/payment-statuses', { id: payments(platform.world).all().at(-1)!._id, status });
    expect(await asked()).toEqual([308000, 910000]);
    await record('meena', 'made', 910000);
    // The record is for exactly 910000, so the request for that amount goes, though the other one
    // stands before it in the list.
    expect(await asked()).toEqual([308000]);
    await answer('suresh', 'Rejected');
    expect(await asked()).toEqual([308000, 910000]);
    // More than the first one asks for lowers the next.
    await record('meena', 'made', 400000);
    // 400000 fits none of the two. It covers the first request of 308000, and the remaining 92000
    // lower the second: 910000 - 92000 = 818000.
    expect(await asked()).toEqual([818000]);
    await answer('suresh', 'Accepted');
    // What only the seller has written down is still to be confirmed, and not to be paid meanwhile.
    await record('suresh', 'received', 818000);
    const [{ id, amount }] = (await requests()).data.filter((r: Answer) => !!r.orderId);
    // The request is still listed, as the buyer hasn't agreed to what the seller wrote down.
    // Paying it now could mean paying twice, so the buyer has to answer first. After the answer
    // the list is empty.
    await expect(payRequest(id, amount)).rejects.toThrow('waits for its answer first');
    await answer('meena', 'Accepted');
    expect(await asked()).toEqual([]);
  });

  it('asks whoever is paid elsewhere without an order, too, and asks again for what did not arrive', async () => {
    const asked = async () => (await requests()).data.map((r: Answer) => [r.createdOrgName, r.amount]);
    const open = payments(platform.world).find(p => p.status === 'Requested' && !p.order && !!p.receiver)!;
    const [own, business, whole] = [open._id, 'Wayanad Hill Produce', open.amount];
    const input = { paymentId: own, amount: 1000, transactionDate: '2020-2-7', paymentModeName: 'Cash' };
    const { data } = await as('meena', wallet('record-offline-payment'), { input });
    // An hour goes by without an answer, and the record still stands as 'Initiated'. Silence isn't
    // taken for a yes.
    platform.dev.clock({ by: 3600 });
    expect(payments(platform.world).need(data.id).status).toBe('Initiated');
    // Its rest is paid meanwhile.
    await askCode('meena', 'trigger-transfer-otp', whole - 1000);
    await as('meena', run('vemo-bank-transfer'), { input: { paymentId: own, otp: SIX_DIGITS } });
    // The rest has been paid, and the 1000 are still waiting for an answer, so they are not asked
    // for. They come back by themselves when the receiver rejects them.
    expect(await asked()).not.toContainEqual([business, 1000]);
    await as('fathima', 'PATCH OMS/payment-statuses', { id: data.id, status: 'Rejected' });
    expect(await asked()).toContainEqual([business, 1000]);
    // A colleague would else pay once more what its receiver may only have to look for again.
    expect((await requests()).data.filter((r: Answer) => r.deniedAmount).map((r: Answer) => r.deniedAmount)).toEqual([1000]);
  });

  it('lies at the bank under no name but the one that the papers of its business show', async () => {
    const { organization, profile, user } = platform.dev.account('start');
    // A confirmed phone is needed before a wallet can be opened. Writing it into the business
    // directly saves the steps with the code.
    Object.assign(organization!, { organization_transaction_phone_number: { phone_number: '1', verification: true } });
    const rename = (organization_name: string) => Object.assign(organization!, { organization_name });
    // The name that this business now gives itself is that of another one on the platform. The
    // wallet must not carry it at the bank on their word alone.
    rename('Malabar Crest Spices');
    await as('start', 'POST VAN/:realm/:user/accounts', {});
    // Changes the address of the user and keeps it in `owner`. The calls after this are made under
    // the new address.
    const owner = (user.user_email.email = 'accounts@malabar-crest.test');
    // Collects the holder's name from the three places where it is shown and drops repeated ones.
    // A list with one name thus means that all three agree.
    const holders = async () => {
      const [{ data: accounts }, { data: own }, { data: balances }] = await Promise.all(
        ['accounts', 'self-accounts', 'balances'].map(list => as(owner, `GET VAN/:realm/:user/${list}`)),
      );
      const known = [accounts._SELF[0], own.fromList[0], balances.account_balance_response.data.account];
      return [...new Set(known.map(account => account.accountHolderName))];
    };
    expect(await holders()).toEqual([expect.stringMatching(/^Wallet \d+$/)]);
    // From now on the name is the one against which the papers were checked, not the one that the
    // business has given itself since.
    Object.assign(profile!, { kycVerifiedOn: '2046-01-01', checked_as: { organization_name: 'Start Traders' } });
    expect(await holders()).toEqual(['Start Traders']);
  });

  it('grows by what a UPI app approves, and tells only of the newest request', async () => {
    const collect = (upi: string) => as('meena', wallet('upi-collect-request'), { input: { upi, amount: 25000 } });
    const status = async () => (await as('meena', wallet('upi-collect-status'), { input: { amount: '25000' } })).data;
    await expect(collect('wrong@upi')).rejects.toThrow('UPI ID');
    await collect('meena.ravi@noyyal');
    // Asking moves no money. The list stays empty until the payment app has approved the request.
    expect(await status()).toEqual([]);
    platform.dev.clock({ by: 8 });
    expect(await status()).toHaveLength(1);
    await collect('slow@upi');
    platform.dev.clock({ by: 300 });
    // The second request isn't approved even after five minutes. Although the first one for the
    // same amount was, the answer is empty, because it speaks of the newest request only.
    expect(await status()).toEqual([]);
    // 842350 + 25000: the first request has come in, the slow one has not.
    expect((await balance('meena')).total).toBe(867350);
    // Asked again after a lost answer, it is one request in the payment app.
    await collect('meena.ravi@noyyal');
    // The same request twice in a row adds 25000 once: 867350 becomes 892350. Someone who asks
    // again after a lost answer has one request to approve.
    await collect('meena.ravi@noyyal');
    platform.dev.clock({ by: 300 });
    expect((await balance('meena')).total).toBe(892350);
  });

  it('gets as much from two colleagues only if the second one knows of the first', async () => {
    const collect = (account: string, readFor: number) =>
      as(account, wallet('upi-collect-request'), { input: { upi: `${account}@noyyal`, amount: 25000, readFor } });
    await collect('karthik', 0);
    // At the same moment nothing has arrived yet, so the answer speaks of a colleague who is
    // adding money. Once it has arrived, the words are those for an amount that has just moved.
    await expect(collect('meena', 0)).rejects.toThrow('A colleague is adding');
    platform.dev.clock({ by: 10 });
    // Ten seconds have passed and the page is 5 seconds old, but the money arrived within those 5
    // seconds. Five seconds later a page of 1 second is younger than the arrival, and the same
    // amount may be added.
    await expect(collect('meena', 5)).rejects.toThrow('The same amount has just moved');
    platform.dev.clock({ by: 5 });
    await collect('meena', 1);
  });

  it('takes no money of somebody who was removed before they approved it', async () => {
    const { user } = platform.dev.account('karthik');
    await as('karthik', wallet('upi-collect-request'), { input: { upi: 'karthik@noyyal', amount: 30000 } });
    // Removes the person from the business between the request and its approval. The approval
    // comes later in the minute and must not fill the wallet of a business they have left.
    user.organizations = [];
    const { total } = await balance('meena');
    platform.dev.clock({ by: 60 });
    expect((await balance('meena')).total).toBe(total);
  });

  it('tells nobody in one business of the money that they have added to their other one', async () => {
    const { user, organization } = platform.dev.account('meena');
    const palar = platform.dev.account('divya').organization!;
    user.organizations.push(palar._id);
    // Switches the business for which the person works. The calls after it act for that business,
    // so each step below has to follow the right switch.
    const work = ({ realm_identifier }: typeof palar) => (user.default_realm_identifier = realm_identifier);
    const collect = () => as('meena', wallet('upi-collect-request'), { input: { upi: 'meena.ravi@noyyal', amount: 25000 } });
    const status = async () => (await as('meena', wallet('upi-collect-status'), { input: { amount: 25000 } })).data;
    await collect();
    work(palar);
    await collect();
    // The request made for the first business is for the same amount and by the same person. It
    // must not show up here as if it were this one's.
    expect(await status()).toEqual([]);
    platform.dev.clock({ by: 8 });
    const [there] = await status();
    // Back to the first business before its figures are read. `balance` goes by the business that
    // is current, and would otherwise read the other wallet twice.
    work(organization!);
    const [here] = await status();
    expect(here.id).not.toBe(there.id);
    expect([(await balance('meena')).total, (await balance('divya')).total]).toEqual([867350, 1265000]);
  });

  // The text values are the tricky ones: JavaScript's `Number` reads '0x10' as 16, '5e2' as 500
  // and null as 0. 0.001 is less than a paisa, and 1e308 is a finite number that is far too large
  // to count with.
  it.each([1e308, 0.001, 0, -5, 'ten', '0x10', '5e2', null])('takes no %s for an amount', async amount => {
    const collect = as('meena', wallet('upi-collect-request'), { input: { upi: 'meena.ravi@noyyal', amount } });
    await expect(collect).rejects.toThrow(/enter an amount|too large/);
  });

  it('opens once the phone is confirmed', async () => {
    const account = () => as('start', 'POST VAN/:realm/:user/accounts', { input: {}, userName: '' });
    await expect(account()).rejects.toThrow('phone number');
    const phone = { country: 'IN', extension: '91', phone_number: '9000000200' };
    await as('start', 'POST ACC/otp/send-otp-through-sms?actionType=login', phone);
    // `delivered_to` is the prefix followed by the number, without a plus sign. It has to match
    // the number to which the code was sent one line above.
    const input = { extension: '91', delivered_to: '919000000200', input_otp: FOUR_DIGITS, country: 'IN' };
    // The same digits in another country belong to somebody else.
    const elsewhere = as('start', wallet('verify-transaction-phone'), { input: { ...input, extension: '49' } });
    await expect(elsewhere).rejects.toThrow('not right');
    await as('start', wallet('verify-transaction-phone'), { input });
    await account();
    // Opening the wallet a second time neither fails nor changes anything, so a repeated click
    // does no harm. The balance after it is still that of a new wallet.
    await account();
    expect(await balance('start')).toEqual({ free: 0, total: 0 });
    await expect(as('omar', 'POST VAN/:realm/:user/accounts', {})).rejects.toThrow('in India');
  });

  it('pays out nothing for a business that has shown no paper of its own, whoever is known from another one', async () => {
    const { user } = platform.dev.account('meena');
    const org_data = { organization_name: 'Palar Exports', organization_country: INDIA };
    // The same person opens a second business. The calls that follow act for it, as the wallet
    // opened below belongs to the new one.
    const { data: own } = (await as('meena', 'POST ACC/organization', { org_data, profile_data: {} })).organization;
    const { phone_number, ext: extension } = user.user_phone_number!;
    await as('meena', 'POST ACC/otp/send-otp-through-sms?actionType=login', { extension, phone_number });
    const input = { extension, delivered_to: `${extension}${phone_number}`, input_otp: FOUR_DIGITS, country: 'IN' };
    await as('meena', wallet('verify-transaction-phone'), { input });
    await as('meena', 'POST VAN/:realm/:user/accounts');
    // Puts money into the new wallet by hand. Otherwise the request for 100 might be refused
    // because the wallet is empty, and not because of the missing papers.
    wallets(platform.world).find(w => w.organization === own._id)!.total = 500;
    const ask = () => as('meena', run(WITHDRAWAL), { input: { amount: 100, contactNumber: phone_number } });
    const standing = async () => (await as('meena', 'POST KYC/realm/:realm/user/:user/kyc/statuses', {})).data;
    await expect(ask()).rejects.toThrow('documents of your business');
    // Then the app shows the way to them.
    expect(await standing()).toEqual([]);
    const paper = { type: 'trade_proof', proof_document_number: '0588001122', media: [{ media_id: SAMPLE_PDF }] };
    await as('meena', 'POST NET/sn-org-profile/change-requests/edit-profile', { profile: { verification_document: [paper] } });
    // Handing in a paper isn't enough. It is checked within these 20 seconds, and the code is sent
    // only after that.
    platform.dev.clock({ by: 20 });
    await ask();
    expect(await standing()).toEqual([{ actionSummary: [{ status: 'ALLOWED' }] }]);
  });
  it('counts in rupees for a business that had named another country first', async () => {
    const organization = { organization_country: INDIA };
    // Moves the business to India before the wallet is opened. The currency in the sign-in data
    // must follow, or sums in rupees would be shown as another currency.
    await as('my-new', 'POST NET/sn-org-profile/change-requests/edit-profile', { profile: {}, organization });
    await as('my-new', 'POST VAN/:realm/:user/accounts', {});
    expect(await balance('my-new')).toEqual({ free: 0, total: 0 });
    expect(platform.dev.signIn('my-new')['organization']).toContain('"currency_code":"INR"');
    const { profile } = platform.dev.account('my-new');
    const dollars = { organization: { organization_currency: currencyOf(platform.world, 'USD')._id } };
    // Going back to dollars is refused once there is a wallet. The figures in it are rupees, and
    // another currency would change what they mean.
    await expect(as('my-new', `PATCH ACC/organization/${profile!.organization}/${profile!._id}`, dollars)).rejects.toThrow('holds rupees');
  });

  // The two cases differ in who types the code for the colleague's number: that colleague, or the
  // owner of the business. In both of them the number is the colleague's, and has to stop counting
  // when they leave.
  it.each([
    ['had confirmed its phone', 'helper@trader.test'],
    ['has the phone that its owner had confirmed', 'start'],
  ])('sends no more codes to a colleague who %s and was removed, but to whoever signs', async (_case, confirmedBy) => {
    const { user, organization } = platform.dev.account('start');
    const { _id, realm_identifier } = organization!;
    const colleagues = ['helper@trader.test', 'other@trader.test'];
    // Only the first colleague has a phone. For the other one the lookup gives undefined, and so
    // does `proven_phone`.
    const phones = { [colleagues[0]]: { phone_number: '9000000201', country: 'IN', ext: '91' } };
    for (const email of colleagues) {
      const proven_phone = phones[email] && '+919000000201';
      const person = newUser(platform.world, email, { user_phone_number: phones[email], proven_phone });
      await as('start', 'POST ACC/onboard-business-users/invite', { ownerData: [{ firstName: 'H', lastName: 'P', email }] });
      await as(email, `POST ACC/user/invitations/${_id}`, { isAccepted: true });
      expect(person.default_realm_identifier).toBe(realm_identifier);
    }
    // Sends a code to the number and confirms it as the wallet's phone in one go, or fails at
    // whichever of the two steps is refused. The tests further down depend on the failure, not on
    // the step.
    const confirm = async (account: string, number: string) => {
      const phone = { country: 'IN', extension: '91', phone_number: number };
      await as(account, 'POST ACC/otp/send-otp-through-sms?actionType=login', phone);
      const input = { extension: '91', delivered_to: `91${number}`, input_otp: FOUR_DIGITS, country: 'IN' };
      await as(account, wallet('verify-transaction-phone'), { input });
    };
    await confirm(confirmedBy, '9000000201');
    // Who has typed the code knows: all others hear whose phone lets money out.
    const told = notices(platform.world).filter(n => n.description.includes('the phone ending 0201 for your wallet'));
    const staff = ['start', ...colleagues].filter(account => account !== confirmedBy);
    // The order counts in this comparison: the notices are expected for the staff in the order in
    // which they joined, without the person who has confirmed the number.
    expect(told.map(n => n.user)).toEqual(staff.map(account => platform.dev.account(account).user._id));
    await as('start', 'POST VAN/:realm/:user/accounts', {});
    const { invitationDataList: people } = await as('start', `GET ACC/onboard-business-users/list/${_id}`);
    const helper = people.find((person: Answer) => person.invitedUserDetails.email.email === colleagues[0]);
    await as('start', `DELETE ACC/onboard-business-users/${helper._id}`);
    // With the number gone, another colleague may not put theirs in its place. Whoever controls
    // that phone reads the codes that let money out.
    await expect(confirm(colleagues[1], '9000000202')).rejects.toThrow('Only the person who signs');
    const { data } = await as('start', 'POST ACC/notification/get-notification-list', { limit: 3 });
    // The person who signs is told, since the wallet can send no codes until they confirm a phone.
    expect(data.map((notice: Answer) => notice.title)).toContain('Your wallet needs another phone');
    // Nor to whoever finds the signer's phone unlocked, and has removed that colleague to put their own phone in the place of hers.
    const { phone_number, ext } = user.user_phone_number!;
    // Even the signer can't bring in a number that wasn't known before. The same rule is tried a
    // second time by changing their own phone first, which would be a way round it.
    await expect(confirm('start', '9000000203')).rejects.toThrow('write to us if it has changed');
    await as('start', 'POST ACC/otp/send-otp-through-sms?actionType=sign-up', { extension: '91', phone_number: '9000000203' });
    const another = { otp: FOUR_DIGITS, countryId: INDIA, phoneNumber: '9000000203' };
    await expect(as('start', run('verify-user-phone'), { input: another })).rejects.toThrow('write to us if it has changed');
    // The number that they had all along is accepted, and `by` records who has confirmed it.
    await confirm('start', phone_number);
    expect(organization!.organization_transaction_phone_number).toMatchObject({ phone_number, ext, by: user._id });
  });

  it('keeps one entry for each bank account, the newest last, and removes only what is the own', async () => {
    const names = async () => (await as('meena', 'GET VAN/:realm/:user/self-accounts')).data.toList.map((a: Answer) => a.bankName);
    const all = await names();
    // The number and bank are those of account 7001, and only the holder is written differently.
    const again = {
      accountNumber: '50200041237719',
      bankCode: 'CCBK0000341',
      bankName: 'Canara Coastal Bank',
      accountHolderName: 'Kaveri',
    };
    await as('meena', 'POST ACC/bank-accounts', { ...again, currency: 'INR', additionalInfo: { lineItems: [] }, documents: [] });
    // The list is as long as before: the entry has moved from the second place to the end instead
    // of appearing twice. It also keeps its id 7001, so what refers to it stays right.
    expect(await names()).toEqual([all[0], ...all.slice(2), all[1]]);
    expect(await as('meena', 'GET ACC/bank-accounts/7001')).toMatchObject({
      accountHolderName: 'Kaveri',
      currency: { currency_code: 'INR' },
    });
    const remove = (id: number) => as('meena', wallet('delete-bank-account'), { input: { id } });
    // Three answers for three cases: an entry that can't be deleted at all, one of another
    // business, which reads as if it didn't exist, and the own one. Removing that twice is no
    // error and takes away one entry.
    await expect(remove(1)).rejects.toThrow('cannot be deleted');
    await expect(remove(7004)).rejects.toThrow('Not Found');
    await expect(as('meena', 'GET ACC/bank-accounts/7004')).rejects.toThrow('404 Not Found');
    await remove(7001);
    await remove(7001);
    expect(await names()).toHaveLength(all.length - 1);
  });
});

describe('the gateway', () => {
  const seller = () => organizationOf(platform.world, 'Deccan Harvest Exports');
  // Opens a payment for order 5006 without paying it. `more` comes last, so a test can replace any
  // field, and `orderId: undefined` turns it into an advance that belongs to no order.
  const start = (amount: number, more: object = {}, account = 'divya') =>
    as(account, 'POST OMS/payment-received', {
      paymentModeName: 'Payment Gateway',
      orderId: 5006,
      amount,
      paidToOrgId: seller()._id,
      paidToOrgName: seller().organization_name,
      ...more,
    });
  const checkout = (order: string, outcome: string) => as('divya', `POST PARTNER/checkout/${order}`, { outcome });
  const status = async (id: number) => (await as('divya', `GET OMS/payment-received/${id}`)).PaymentReceived.paymentStatus;
  // What the app says about the outcome. It is a claim and nothing more: the checkout decides, as
  // the table below shows.
  const report = (id: number, paymentStatus: string) => as('divya', `PATCH OMS/payment-received/${id}`, { paymentStatus });
  // What is still to be paid of order 5006, one figure for each part. Untouched, these are two
  // halves of 820000, and payments fill the first half before the second.
  const dues = async () =>
    (await as('divya', 'GET OMS/payment-mile-stone/unpaid?limit=-1&currencyCode=INR')).data
      .filter((d: Answer) => d.odrId === 5006)
      .map((d: Answer) => d.paymentDueAmount);

  // What the user does at the checkout, what the app reports of it, and how it stands at once, after a minute, after an hour.
  it.each([
    ['paid', 'COMPLETED', 'COMPLETED', 'Accepted', 'Accepted', [320000]],
    ['paid', 'Failed', 'COMPLETED', 'Accepted', 'Accepted', [320000]],
    ['later', 'Failed', 'Initiated', 'COMPLETED', 'Accepted', [320000]],
    ['failed', 'COMPLETED', 'Failed', 'Failed', 'Failed', [820000, 820000]],
    [undefined, 'Failed', 'Failed', 'Failed', 'Failed', [820000, 820000]],
    [undefined, 'COMPLETED', 'Initiated', 'Initiated', 'Failed', [820000, 820000]],
    [undefined, undefined, 'Initiated', 'Initiated', 'Failed', [820000, 820000]],
  ])('%s at the checkout, reported as %s, reads %s, then %s, and in the end %s', async (outcome, said, ...rest) => {
    const [first, second, last, left] = rest as [string, string, string, number[]];
    // 1320000 pays the first half of 820000 and 500000 of the second, which leaves the 320000 in
    // the table. Failed payments leave both halves whole.
    const { paymentReceivedData, tqPaymentOrder } = await start(1320000);
    const { id } = paymentReceivedData;
    // Without an outcome the user has closed the checkout. The app may then end the payment by
    // reporting a failure, but can't make it count as paid by reporting success.
    if (outcome) await checkout(tqPaymentOrder.data.partnerOrderId, outcome);
    if (said) await report(id, said);
    expect(await status(id)).toBe(first);
    platform.dev.clock({ by: 60 });
    expect(await status(id)).toBe(second);
    // After an hour a payment that nobody has finished reads Failed, even if no report came. The
    // report that is repeated below changes nothing about any end.
    platform.dev.clock({ by: 3600 });
    // Once more, long after.
    if (said) await report(id, said);
    expect(await status(id)).toBe(last);
    expect(await dues()).toEqual(left);
  });

  it('asks once for what was sent and waits for an answer, whichever half of the order it is for', async () => {
    const own = platform.dev.account('divya').organization!._id;
    const soon = async () => {
      const [{ overdue, dueThisWeek }] = (await as('divya', `GET OMS/order/organization/${own}/kpi`)).credit;
      return overdue + dueThisWeek;
    };
    // Brings the due date within three days, so that the open half counts towards the figure for
    // this week and a change in it can be seen.
    platform.dev.set('order', '5006', { paymentDueDate: platform.world.day(3) });
    const before = await soon();
    await as('divya', 'POST OMS/payment-made', { orderId: 5006, amount: 500000, paymentDate: platform.world.day(0) });
    // The 500000 wait for the seller's answer, and already leave what is due soon. They must be
    // taken off once, not once for each half.
    expect(before - (await soon())).toBe(500000);
    const { data } = await as('divya', 'GET OMS/payment-mile-stone/unpaid?limit=-1&currencyCode=INR');
    const halves = data.filter(({ odrId }: Answer) => odrId === 5006).map(invoiceOf);
    expect(halves.map(({ part }: Answer) => part)).toEqual([320000, 820000]);
  });

  it('keeps one open payment for each order, and shows what nothing needed to its payer', async () => {
    const first = await start(820000);
    // A second payment for the order ends the first, which was open and untouched. Two open
    // checkouts could otherwise both be paid.
    const second = await start(1640000);
    expect(await status(first.paymentReceivedData.id)).toBe('Failed');
    await checkout(second.tqPaymentOrder.data.partnerOrderId, 'paid');
    expect(await dues()).toEqual([]);
    const advance = await start(820000, { orderId: undefined });
    await checkout(advance.tqPaymentOrder.data.partnerOrderId, 'paid');
    const { credit } = await as('divya', `GET OMS/order/organization/${platform.dev.account('divya').organization!._id}/kpi`);
    // 820000 was paid for no order, so it appears as `unused` and leaves the 2580000 that are
    // payable as they are. Taking it off there as well would count it twice.
    expect(credit[0]).toMatchObject({ totalPayable: 2580000, overdue: 680000, dueThisWeek: 1480000, unused: 820000 });
  });

  it('takes nothing for a seller who has no account on which it could arrive', async () => {
    // This seller has named no bank account, so the wallet was the only place where money could
    // arrive.
    wallets(platform.world).remove(wallets(platform.world).find(w => w.organization === seller()._id)!._id);
    await expect(start(820000)).rejects.toThrow('no account here yet');
  });

  it('takes nothing for an account that its seller has corrected while the checkout lay open', async () => {
    const named = { accountNumber: '5501234', bankCode: 'CCBK0000341', bankName: 'Canara Coastal Bank', accountHolderName: 'Deccan' };
    await as('venkat', 'POST ACC/bank-accounts', named);
    // Gives the bank time to answer, so that the account is in use before the checkout is opened
    // on it.
    platform.dev.clock({ by: 30 });
    const [{ id }] = await as('venkat', 'GET ACC/bank-accounts');
    const open = async () => (await start(820000)).tqPaymentOrder.data.partnerOrderId as string;
    const before = await open();
    await as('venkat', 'PATCH ACC/bank-accounts', { ...named, id, accountNumber: '5591234' });
    // The checkout was opened for the old number, and paying there might send the money to the
    // wrong account. A checkout opened after the correction goes through.
    await expect(checkout(before, 'paid')).rejects.toThrow('begin a new one');
    expect(await checkout(await open(), 'paid')).toHaveProperty('paid');
  });

  it('is not ended by the seller', async () => {
    const { id } = (await start(820000)).paymentReceivedData;
    // The seller gets the same answer as for a payment that doesn't exist, both for ending and for
    // reading it. The buyer still finds it open.
    await expect(as('venkat', `PATCH OMS/payment-received/${id}`, { paymentStatus: 'Failed' })).rejects.toThrow('does not exist');
    expect(await status(id)).toBe('Initiated');
    // Nor does the seller read that a buyer has begun to pay.
    await expect(as('venkat', `GET OMS/payment-received/${id}`)).rejects.toThrow('does not exist');
  });

  it('calls nothing late for which no day was agreed', async () => {
    const { credit: before } = await as('divya', `GET OMS/order/organization/${platform.dev.account('divya').organization!._id}/kpi`);
    const order = orders(platform.world).need('5008');
    expect(before[0].overdue).toBe(680000);
    // Takes the due date off order 5008, which made up all of the 680000 overdue. It is still
    // payable, so that figure stays, but nothing is late, and the order moves to the end of the
    // list.
    order.paymentDueDate = undefined;
    const { credit } = await as('divya', `GET OMS/order/organization/${order.buyer}/kpi`);
    expect(credit[0]).toMatchObject({ totalPayable: before[0].totalPayable, overdue: 0 });
    const { data } = await as('divya', 'GET OMS/payment-mile-stone/unpaid?limit=-1');
    expect(data.at(-1)).toMatchObject({ odrId: 5008 });
    expect(data.at(-1).paymentDueDate).toBeUndefined();
  });

  it('opens no second one for what a bank is about to confirm', async () => {
    const { tqPaymentOrder } = await start(820000);
    await checkout(tqPaymentOrder.data.partnerOrderId, 'later');
    // An untouched checkout gives way to a new one, as tested above. This one has been handed to a
    // bank, whose yes can still come, so a second one is refused until then.
    await expect(start(820000)).rejects.toThrow('A payment is being processed');
    platform.dev.clock({ by: 60 });
    await start(820000);
    expect(await dues()).toEqual([820000]);
  });

  it('opens no second one for the same advance before a bank has confirmed the first', async () => {
    const advance = (amount: number) => start(amount, { orderId: undefined });
    await checkout((await advance(5000)).tqPaymentOrder.data.partnerOrderId, 'later');
    // Without an order, the amount is what makes two advances look the same. One of 6000 can be
    // opened at once, one of 5000 has to wait until the first is confirmed.
    await expect(advance(5000)).rejects.toThrow('A payment is being processed');
    await advance(6000);
    platform.dev.clock({ by: 60 });
    await advance(5000);
  });

  it('tells whoever has an advance open that a colleague has paid it, and not to begin again', async () => {
    const advance = async (account: string) => (await start(5000, { orderId: undefined }, account)).tqPaymentOrder.data.partnerOrderId;
    // Two people of one business open the same advance. Neither has paid, so both may do so up to
    // this point.
    const [open, other] = [await advance('divya'), await advance('arun')];
    platform.dev.clock({ by: 1 });
    await checkout(other, 'paid');
    // The answer says who has paid and that no money was taken, since the person stands at a
    // checkout and has to know whether to worry. A checkout opened after that is meant, and goes
    // through.
    await expect(checkout(open, 'paid')).rejects.toThrow('(arun@palardryfruit.test) has paid this already. No money was taken');
    await checkout(await advance('divya'), 'paid');
  });

  // The order has two halves of 820000, so the first row is one paisa too much. The third row
  // matters because of `undefined`: that would be an advance, while null is an order that couldn't
  // be read and must not be treated as one.
  it.each([
    ['more than is due', { amount: 1640000.01 }, 'more than is due'],
    ['somebody else than the seller', { paidToOrgId: '1' }, 'somebody else'],
    ['an order that cannot be read', { orderId: null }, 'does not exist'],
    ['an order that is none of ours', { orderId: 5001 }, 'does not exist'],
  ])('does not open for %s', async (_, more, said) => {
    await expect(start(1000, more)).rejects.toThrow(said);
  });
});

describe('the credit line', () => {
  const line = async (account: string) => (await as(account, 'GET LOAN/lending-limit/financial-meta-data')).data[0];
  const guarantee = async (account: string) => (await line(account)).transcationDetail.pgData;
  // Goes through one account whosever paper it is, because the page finds the paper by its id.
  // Without an outcome it only reads how the paper stands.
  const sign = (id: string, outcome?: string) => as('meena', `POST PARTNER/signatures/${id}`, { outcome });

  it('is not to be had in India from the partner who lends abroad', async () => {
    await expect(as('start', 'POST PARTNER/funding', { isSent: true })).rejects.toThrow('not offered');
  });

  it('lends nothing before its agreement and its direct debit are signed', async () => {
    const line = creditLineOf(platform.world, platform.dev.account('pg-sign').organization!._id)!;
    // Sets limits well above the 20000 that are asked for, so that the missing signatures are the
    // one reason left to refuse.
    Object.assign(line, { limit: 500_000, loansLimit: { one: 50_000, two: 50_000, three: 50_000 } });
    const loanData = { loanAmount: 20_000, tenureDays: 60, loanProductId: 401 };
    const ask = () => as('pg-sign', run('vemo-tf-create-loan-request'), { input: {}, loanData });
    // These requests answer with `success: false` and a message. They don't reject, so a test has
    // to look at the answer.
    expect(await ask()).toMatchObject({ success: false, message: 'The agreement is not signed yet' });
    const papers = [line.agreement!, line.mandate!];
    for (const paper of papers) await sign(paper.documentId, 'success');
    // Whoever asks for a new link before the lender has heard of it doesn't have to sign again.
    const loanId = guaranteeLoan(line);
    // Asks for new links after both were signed but before the lender knows. The papers must stay
    // the same ones, since new ones would need new signatures.
    for (const service of ['lsp-retrigger-loan-agreement', 'lsp-retrigger-user-lender-mandate'])
      await as('pg-sign', run(service), { input: { loanId } });
    expect([line.agreement, line.mandate]).toEqual(papers);
    platform.dev.clock({ by: 6 });
    expect(await ask()).toMatchObject({ success: true });
  });

  it('lends once what was asked for again because the first request seemed to be lost', async () => {
    const loanData = { loanAmount: 9000, tenureDays: 60, loanProductId: 401 };
    // Amount, days and product make up what counts as the same request. `more` changes one of
    // them.
    const ask = (more = {}) => as('meena', run('vemo-tf-create-loan-request'), { input: {}, loanData: { ...loanData, ...more } });
    expect(await ask()).toMatchObject({ success: true });
    platform.dev.clock({ by: 20 });
    expect(await ask()).toMatchObject({ success: false, message: expect.stringContaining('already') });
    // One rupee more makes it another request, which is granted while the first is still being
    // handled.
    expect(await ask({ loanAmount: 9001 })).toMatchObject({ success: true });
    platform.dev.clock({ by: 20 });
    // The first one is paid out by now, and what was lost before it only arrives.
    expect(await ask()).toMatchObject({ success: false, message: expect.stringContaining('just received') });
    // Half an hour later the same request is taken as a new one. Until then it is more likely to
    // be a copy that was held up on its way.
    platform.dev.clock({ by: 1800 });
    expect(await ask()).toMatchObject({ success: true });
  });

  it('is asked for by nobody whose phone gets no codes', async () => {
    platform.dev.account('pg-ready').user.typed_phone = true;
    await expect(as('pg-ready', run('vemo-pg-program-approve'), { input: {} })).rejects.toThrow('no code has reached it');
  });

  it('lends nothing more to whoever has repaid nothing for months', async () => {
    const ask = () =>
      as('meena', run('vemo-tf-create-loan-request'), { input: {}, loanData: { loanAmount: 9000, tenureDays: 60, loanProductId: 401 } });
    await ask();
    for (const by of [10, 10, 10]) platform.dev.clock({ by });
    // The first loan runs for 60 days. After 140 days it is 80 days late and the request is still
    // granted, after 160 it is 100 days late, which is beyond the 90.
    for (const [days, message] of [
      [140, undefined],
      [20, 'Please repay first what has been due for more than 90 days'],
    ] as const) {
      platform.dev.clock({ by: days * 86400 });
      await as('meena', 'GET ACC/bank-accounts');
      expect((await ask()).message).toBe(message);
    }
    // Nor for another business for which they sign.
    const [own, other] = ['meena', 'anila'].map(account => platform.dev.account(account).profile!);
    // A copy of the credit line under the other business, which isn't stored. It is usable first
    // and is refused as soon as both businesses have the same person signing, since the late debt
    // is then theirs as well.
    const line = { ...creditLineOf(platform.world, own.organization)!, organization: other.organization };
    const before = whyUnusable(platform.world, line);
    other.kycRequestedBy = own.kycRequestedBy;
    expect([before, whyUnusable(platform.world, line)]).toEqual([undefined, expect.stringContaining('repay first')]);
  });

  it('lends nothing that would arrive nowhere, and says on which account it has paid', async () => {
    const { world, dev } = platform;
    const ask = async () => {
      const loanData = { loanAmount: 9000, tenureDays: 60, loanProductId: 401 };
      const said = await as('meena', run('vemo-tf-create-loan-request'), { input: {}, loanData });
      dev.clock({ by: 31 });
      // A refusal is in the answer itself. A loan that was granted is told in the newest notice,
      // 31 seconds later, once the lender has paid.
      return said.message ?? (await as('meena', 'POST ACC/notification/get-notification-list', { limit: 1 })).data[0].description;
    };
    expect(await ask()).toContain('from your lender, on your account ending 7719.');
    // Her wallet holds no dollars.
    for (const { _id } of bankAccounts(world).all()) bankAccounts(world).remove(_id);
    expect(await ask()).toContain('The lender has no account of yours to pay into');
    expect(tradeLoans(world).filter(l => l.organization === dev.account('meena').organization!._id).length).toBe(1);
  });

  it('is asked for once, by somebody whose identity is known, and again after a refusal', async () => {
    const apply = (account: string) => as(account, run('vemo-pg-program-approve'), { input: {} });
    await expect(apply('start')).rejects.toThrow('identity');
    const { data } = await apply('pg-ready');
    const [{ loanId }] = data['pg-program-approve-data'].data['update-loan-additional-info'].data;
    expect((await guarantee('pg-ready')).loans).toMatchObject([{ id: loanId, status: 'SUBMITTED_AND_PENDING_APPROVAL' }]);
    await expect(apply('pg-ready')).rejects.toThrow('applied already');
    const { organization, user } = platform.dev.account('pg-ready');
    const primary = (id: string) => as('pg-ready', `POST ACC/onboard-business-users/make-user-primary/${organization!._id}/${id}`);
    await expect(primary(platform.dev.account('meena').user._id)).rejects.toThrow('Only whoever');
    await primary(user._id);
    const own = creditLineOf(platform.world, organization!._id)!;
    // Stands for the lender's no, after which the next application is let through. While the first
    // one was open it was refused.
    own.pgStatus = 'REJECTED';
    await apply('pg-ready');
    platform.dev.clock({ by: 30 });
    // Approved, but both papers are still to be signed: the agreement has been requested, and the
    // direct debit is only begun.
    expect(own).toMatchObject({ pgStatus: 'APPROVED', agreement: { status: 'REQUESTED' }, mandate: { status: 'PARTIAL' } });
  });

  it('goes on lending while its owner asks for more, which no colleague can do', async () => {
    const apply = (account: string) => as(account, run('vemo-pg-program-approve'), { input: {} });
    const loanData = { loanAmount: 5000, tenureDays: 60, loanProductId: 401 };
    // Makes the colleague's identity known. The refusal that follows is then about who signs for
    // the business and nothing else.
    platform.dev.account('karthik').user.user_kyc_status = 'Approved';
    await expect(apply('karthik')).rejects.toThrow('Only the person who signs');
    await apply('meena');
    expect(await as('meena', run('vemo-tf-create-loan-request'), { input: {}, loanData })).toMatchObject({ success: true });
  });

  it('grants whoever asks for more no less than they have, and pays out nothing before that is signed', async () => {
    const { world, dev } = platform;
    const own = creditLineOf(world, dev.account('meena').organization!._id)!;
    const before = own.limit;
    await as('meena', run('vemo-pg-program-approve'), { input: {} });
    dev.clock({ by: 25 });
    const loanData = { loanAmount: 5000, tenureDays: 60, loanProductId: 401 };
    // Asks for a loan on the raised line while its new papers are unsigned. The request is kept
    // and waits, instead of being refused.
    await as('meena', run('vemo-tf-create-loan-request'), { input: {}, loanData });
    for (const by of [10, 40]) dev.clock({ by });
    const loan = tradeLoans(world).all().at(-1)!;
    // The limit is already the new one, 87.4 times what it was, but the loan hasn't been paid out.
    // Signing both papers is what makes it ACTIVE a few seconds later.
    expect([own.pgStatus, own.limit, loan.loanStatus]).toEqual(['APPROVED', before * 87.4, 'SUBMITTED_AND_PENDING_APPROVAL']);
    for (const { documentId } of [own.agreement!, own.mandate!]) await sign(documentId, 'success');
    for (const by of [5, 10]) dev.clock({ by });
    expect(loan.loanStatus).toBe('ACTIVE');
    // A page that is still open asks for dollars, and would get as many rupees at the price of these.
    const ask = (interestAmountPct: number) =>
      as('meena', run('vemo-tf-create-loan-request'), { input: {}, loanData: { ...loanData, loanAmount: 10_000, interestAmountPct } });
    // The two run one after the other. The first carries the costs that an older page showed and
    // is told to look again, the second carries the current ones and is granted, so the refusal
    // can't come from the amount.
    expect([await ask(4), await ask(3)]).toMatchObject([
      { success: false, message: expect.stringContaining('look again') },
      { success: true },
    ]);
  });

  it('pays out nothing that was asked for long before its papers are signed', async () => {
    const { world, dev } = platform;
    const own = creditLineOf(world, dev.account('meena').organization!._id)!;
    await as('meena', run('vemo-pg-program-approve'), { input: {} });
    dev.clock({ by: 25 });
    const loanData = { loanAmount: 5000, tenureDays: 60, loanProductId: 401 };
    await as('meena', run('vemo-tf-create-loan-request'), { input: {}, loanData });
    // Lets more than a week go by with the loan still waiting. By then the business may have found
    // its money elsewhere.
    for (const by of [10, 40, 8 * 86_400]) dev.clock({ by });
    for (const paper of [own.agreement!, own.mandate!]) {
      // Moves the end of the papers out, so that they can still be signed. What has run out is
      // then the request for the loan, not the link.
      paper.expiry = world.at(9, 'd');
      await sign(paper.documentId, 'success');
    }
    for (const by of [5, 10]) dev.clock({ by });
    expect(tradeLoans(world).all().at(-1)!.loanStatus).toBe('REJECTED');
    const { data } = await as('meena', 'POST ACC/notification/get-notification-list', { skip: 0, limit: 3 });
    expect(data.map((n: Answer) => n.description)).toContainEqual(expect.stringContaining('not signed in time'));
  });

  it('is none of a business that was checked, or got its credit, in another country', async () => {
    const abroad = platform.dev.account('omar').organization!.organization_country;
    const move = (account: string, organization_country: string) => {
      const { organization, profile } = platform.dev.account(account);
      return as(account, `PATCH ACC/organization/${organization!._id}/${profile!._id}`, { organization: { organization_country } });
    };
    await expect(move('pg-ready', abroad)).rejects.toThrow('was checked in its country');
    // Naming the country that it already has isn't a move, so it is accepted. Forms send the field
    // along even if nobody has touched it.
    await move('pg-ready', INDIA);
    // Who has shown nothing yet may have chosen the wrong one, until the partner there lends them something.
    await move('start', abroad);
    // Asking the partner abroad for money ties the business to that country, which it could still
    // choose freely a line before.
    await as('start', 'POST PARTNER/funding', { isSent: true });
    await expect(move('start', INDIA)).rejects.toThrow('was checked in its country');
  });

  it('is given once it is known who signs for it, and announced to them, also when a colleague has applied', async () => {
    const [signer, colleague] = ['partner2', 'director2'].map(account => platform.dev.account(account).user);
    const newest = async (account: string) =>
      (await as(account, 'POST ACC/notification/get-notification-list', { limit: 1 })).data[0]?.title;
    // The signer's identity is refused and the colleague's is approved, and the colleague applies.
    // After 30 seconds nothing is granted, because the person who signs isn't known.
    Object.assign(signer, { user_kyc_status: 'Rejected' });
    Object.assign(colleague, { user_kyc_status: 'Approved' });
    await as('director2', run('vemo-pg-program-approve'), { input: {} });
    platform.dev.clock({ by: 30 });
    expect(await newest('partner2')).not.toBe('Your credit line is approved');
    // Nor does it wait for a colleague who never shows who they are.
    Object.assign(signer, { user_kyc_status: 'Approved' });
    Object.assign(colleague, { user_kyc_status: 'Rejected' });
    platform.dev.clock({ by: 10 });
    expect([await newest('partner2'), await newest('director2')]).toEqual(['Your credit line is approved', undefined]);
  });

  it('is given abroad by a partner, who answers what was sent and not what was left for later', async () => {
    // `isSent` tells a form that was handed in from one that was put aside for later. The 40
    // seconds would be enough for the partner to answer, so DRAFT means that nobody was asked.
    const apply = async (isSent: boolean) => {
      await as('my-new', 'POST PARTNER/funding', { isSent });
      platform.dev.clock({ by: 40 });
      return (await as('my-new', 'GET NET/funding-societies')).applicationStatus;
    };
    expect(await apply(false)).toBe('DRAFT');
    expect(await apply(true)).toBe('PENDING');
    // Nobody knew yet who directs the business.
    platform.dev.account('my-new').profile!.kycStatus = 'Approved';
    // A second window has the form still open.
    expect(await apply(false)).toBe('APPROVED');
    expect((await line('my-new')).limit).not.toHaveLength(0);
  });
  it('leads to the loans once both papers are signed, and goes by what the signing page has seen', async () => {
    const { loanAgreementDocumentId, mandates, loans } = await guarantee('pg-sign');
    expect((await line('pg-sign')).tittle_url).toBe('/pg/landing');
    // Whatever the app says of it.
    const refType = 'LOAN_AGREEMENT_REDIRECTION_STATUS';
    // Reports a signature the way the app does when it comes back from the signing page. A minute
    // later the agreement still reads REQUESTED, since only the signing page can say so.
    await as('pg-sign', run('create-loan-additional-info'), { input: { loanId: loans[0].id, refType, refId: 'success' } });
    platform.dev.clock({ by: 60 });
    expect((await guarantee('pg-sign')).loanAgreementStatus[0].refId).toBe('REQUESTED');
    for (const id of [loanAgreementDocumentId[0].refId, mandates[0].mandateId]) await sign(id, 'success');
    platform.dev.clock({ by: 5 });
    expect((await line('pg-sign')).tittle_url).not.toBe('/pg/landing');
    // Signing again is harmless and reads as done. A new link is refused by now, because the
    // lender has heard of the signature, unlike in the test above where it hadn't yet.
    expect(await sign(mandates[0].mandateId, 'success')).toMatchObject({ isDone: true });
    await expect(as('pg-sign', run('lsp-retrigger-loan-agreement'), { input: { loanId: loans[0].id } })).rejects.toThrow('signed already');
  });

  it('renews a link that has expired, and the old one signs nothing', async () => {
    const { loanAgreementDocumentId, loans } = await guarantee('pg-expired');
    const [{ refId: old }] = loanAgreementDocumentId;
    expect(await sign(old, 'success')).toMatchObject({ isExpired: true });
    const renew = (account: string) => as(account, run('lsp-create-loan-agreement'), { input: { loanId: loans[0].id } });
    // Another business can't renew the link, and is told that the loan doesn't exist.
    await expect(renew('meena')).rejects.toThrow('does not exist');
    const { data } = await renew('pg-expired');
    // The old link is gone altogether instead of being expired, so nobody signs a paper that has
    // been replaced. The new one can be read and is neither expired nor done.
    await expect(sign(old, 'success')).rejects.toThrow('404');
    expect(await sign(data.data.LOAN_AGREEMENT_DOCUMENT_ID)).toMatchObject({ isExpired: false, isDone: false });
  });
});

const loan = async (id: number) => (await as('divya', `GET LOAN/loan-request/:realm/:user/program?isDomestic=true&loanId=${id}`)).data;
/**
 * Returns at most five rows, while `count` covers all active loans. That is why a test can find
 * seven of them in an answer with fewer rows.
 */
const active = async () => (await as('divya', 'GET LOAN/loan-request/loan-applications?limit=5&loanKey=active-loans')) as Answer;
/**
 * The payment sends the amount as text, the code is asked for with the same amount as a number.
 * Both steps are done for each repayment, so two in a row need no further care.
 */
const repayFromWallet = async (id: number, amount: string) => {
  await askCode('divya', 'repayment-loan-otp-notification', Number(amount));
  return as('divya', run('bank-transfer'), { input: { referenceTypeId: id, amount, otp: SIX_DIGITS } });
};
const checkout = (order: string, outcome: string) => as('divya', `POST PARTNER/checkout/${order}`, { outcome });

describe('trade loans', () => {
  it('are the same in lists, detail and summary, and close with the last paisa', async () => {
    const { activeLoansLimit: rows, count } = await active();
    expect([count, rows[0].loanId, rows[0].dueAmount, rows[1].dueAmount]).toEqual([7, 3107, 160500, 500.75]);
    const { data } = (await as('divya', run('loan-summary'), { input: { loanId: 3109 } })).data;
    expect(data).toMatchObject({ id: 3109, dueAmount: 500.75 });
    // One paisa more than the 500.75 that are due. The two payments after it, 500.00 and 0.75, add
    // up to the debt exactly and close the loan, which would not happen if a rounding error were
    // left over.
    await expect(repayFromWallet(3109, '500.76')).rejects.toThrow('more than is due');
    await repayFromWallet(3109, '500.00');
    await repayFromWallet(3109, '0.75');
    expect(await loan(3109)).toMatchObject({ dueAmount: 0, internalStatus: 'CLOSED_OBLIGATIONS_MET' });
    expect((await active()).count).toBe(6);
    // Two of the three entries are from just now. One repayment of this loan was there before.
    expect(await history('divya', '&transactionRefIdIn=3109&transactionRefType=LOAN&transactionType=DEBIT')).toHaveLength(3);
  });

  it('are paid back at the gateway, whose word counts once however often the app repeats it', async () => {
    const initiate = 'POST REPAY/tqpay/api/v1/bnpl/realm/:realm/user/:user/repayments/action/initiate';
    const { partnerOrderId, amount } = await as('divya', initiate, { sourceTransactionId: 3107, amount: 60500.5 });
    // The gateway counts in paise, so 60500.5 rupees become 6050050.
    expect(amount).toBe(6050050);
    await checkout(partnerOrderId, 'paid');
    const report = '/gateway/tqpay/api/v1/bnpl/razorpay/transaction/repayments/action/success?partnerOrderId=';
    // Sends the gateway's word twice, directly and without an account, as a browser does on its
    // way back. Both times the answer leads to the loan, but the debt falls once: 160500 - 60500.5
    // = 99999.5.
    for (let i = 0; i < 2; i++) {
      const answer = await fetch(platform.origin + report + partnerOrderId, { method: 'POST' });
      expect([answer.status, answer.headers.get('location')]).toEqual([200, expect.stringMatching(/^zg-loan\/.+stxnid=3107&txnid=\d+$/)]);
    }
    expect(await loan(3107)).toMatchObject({ dueAmount: 99999.5 });
  });

  // The last row shows that the limits themselves are allowed: 10000 rupees and 90 days pass,
  // while a paisa or a day more doesn't.
  it.each([
    ['above the limit of the first loan', 10000.01, 60, 'above your limit'],
    ['below what is worth the work', 499, 60, 'too small'],
    ['for longer than the product allows', 5000, 91, 'for how long'],
    ['for a part of a day', 5000, 60.5, 'for how long'],
    ['that fits', 10000, 90, undefined],
  ])('answer a request %s', async (_, loanAmount, tenureDays, message) => {
    const answer = await as('meena', run('vemo-tf-create-loan-request'), {
      input: {},
      loanData: { loanAmount, tenureDays, loanProductId: 401 },
    });
    expect(answer.success).toBe(!message);
    if (message) expect(answer.message).toContain(message);
    // A refused request must leave no loan behind, and one that fits leaves exactly one. The limit
    // of 2 would let a second one show.
    expect(await as('meena', 'GET LOAN/loan-request?skip=0&limit=2')).toHaveLength(message ? 0 : 1);
  });
});

describe('contracts', () => {
  // Sends the buyer's decision. `action`, the code and the id of the statement come in `more`, so
  // a test can leave one out or send a wrong one.
  const consent = (more: object, contractId = 'CT-9101') =>
    as('divya', run('zoltra-one-contract-accept'), { input: { contractId, ...more } });
  // Reads the contract first, because the code goes to the phone that it names for the buyer.
  // `more` can add the amount that the message is to state.
  const ask = async (contractId = 'CT-9101', more = {}) => {
    const { data } = await as('divya', run('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId } });
    const input = { contactNumber: data.contractDetails.buyer.phone, external_reference_id: contractId, resend: false, ...more };
    await as('divya', run('contract-accept-kfs-otp-notification'), { input });
  };
  const detail = async (loanId: number) =>
    (await as('divya', run('zoltra-one-loan-repayment-details'), { input: { loanId, calculateRepaymentDetails: true } })).data;

  it('names no order, so its buyer reads what they have paid this seller lately, and may mean the same', async () => {
    const { world } = platform;
    const contractId = 'CT-9101';
    const read = async () =>
      (await as('divya', run('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId } })).data.contractDetails
        .paid_lately;
    const before = await read();
    const { organization: payer, contract } = drawings(world).need('9101');
    const paid = { payer, receiver: contract.seller, by: payer, way: 'outside', amount: 700, currencyCode: 'INR' } as const;
    addPayment(world, { ...paid, paymentModeName: 'Bank transfer' });
    expect(await read()).toBe(before + 700);
    // After 31 days the payment no longer counts as lately, and neither does anything that was
    // counted before it.
    platform.dev.clock({ by: 31 * 86_400 });
    expect(await read()).toBe(0);
  });

  it('are accepted once, by the buyer, with the statement that was read; then the lender pays', async () => {
    const { data } = await as('divya', run('calculate-save-kfs-data'), { input: { contractId: 'CT-9101' } });
    // Whoever signs may read no more of the loan than the message with its code says.
    await expect(ask('CT-9101', { amount: 1000 })).rejects.toThrow('amount has changed');
    await ask('CT-9101', { amount: 164000 });
    // The same number in another country is somebody else's.
    const { ext, phone_number } = platform.dev.account('divya').user.user_phone_number!;
    expect(rowsOf(platform.world, 'code').all().at(-1)!._id).toContain(`> +${ext}${phone_number}`);
    // Two refusals, one for a statement that wasn't read and one for a wrong code. The right pair
    // still works afterwards, so neither of them decides the contract.
    await expect(consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId: 'KFS-1' })).rejects.toThrow('statement');
    await expect(consent({ action: 'APPROVED', otp: '000000', kfsId: data.kfsId })).rejects.toThrow('not right');
    await consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId: data.kfsId });
    await expect(consent({ action: 'REJECTED' })).rejects.toThrow('decided already');
    // Right after the consent the loan is BLOCKED and the buyer owes nothing. The debt of 164000
    // begins when the lender has paid the seller, ten seconds later.
    expect(await detail(9101)).toMatchObject({ loan: { loanStatus: 'BLOCKED' }, payable: { totalAmount: 0 } });
    platform.dev.clock({ by: 10 });
    expect(await detail(9101)).toMatchObject({ loan: { loanStatus: 'ACTIVE' }, payable: { totalAmount: 164000 } });
    expect((await history('venkat'))[0]).toMatchObject({
      amount: 164000,
      transactionType: 'CREDIT',
      createdOrgName: 'Palar Dry Fruit Imports',
    });
    await expect(as('meena', run('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId: 'CT-9101' } })).rejects.toThrow(
      '404',
    );
  });

  it('are offered for each guaranteed order, over what its buyer has not paid themselves', async () => {
    await as('divya', 'POST PARTNER/transactions/code', { orderId: 5005 });
    // Agreeing to the guaranteed order with `isLoanAgreed` is what creates the offer, which is why
    // it is the newest drawing in the next line.
    await as('divya', 'POST PARTNER/transactions/consent', { orderId: 5005, otp: FOUR_DIGITS, isLoanAgreed: true });
    const offer = drawings(platform.world).all().at(-1)!;
    const order = async () => (await as('anila', 'GET OMS/order/sale-orders/50052')).data;
    const contractId = offer.contract.id;
    const read = async () => (await as('divya', run('calculate-save-kfs-data'), { input: { contractId } })).data;
    expect(offer).toMatchObject({ principal: 1700000, contract: { buyer: 'PENDING' } });
    const { kfsId } = await read();
    await as('divya', 'POST OMS/payment-made', { orderId: 5005, amount: 200000.5, paymentDate: new Date() });
    // Else the buyer would owe more than the lender pays.
    await expect(read()).rejects.toThrow('paying this order yourself');
    await expect(consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId }, contractId)).rejects.toThrow('paying this order yourself');
    await as('anila', 'PATCH OMS/payment-statuses', { id: (await order()).payments[0].id, status: 'Accepted' });
    // 1700000 - 200000.5: the seller's answer lowers the offer by what has really arrived.
    expect(offer.principal).toBe(1499999.5);
    await ask(contractId);
    // The costs that they have read were those of another amount.
    await expect(consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId }, contractId)).rejects.toThrow(
      'has changed. Close this and read the new statement',
    );
    await consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId: (await read()).kfsId }, contractId);
    // The consent alone doesn't pay the order. Its debt of 1499999.50 stays until the lender has
    // paid, and then passes from the order to the loan of the buyer.
    expect((await order()).order_data.paymentDueAmount).toBe(1499999.5);
    platform.dev.clock({ by: 10 });
    expect((await order()).order_data.paymentDueAmount).toBe(0);
    expect(await detail(Number(offer._id))).toMatchObject({ payable: { totalAmount: 1499999.5 } });
  });

  it('pay a seller in the currency of the order, whatever the buyer borrows in', () => {
    const { world } = platform;
    const order = orders(world).find(o => o.currencyCode === 'USD' && o.state === 'created')!;
    // A copy of a drawing that points to an order in dollars. The result follows the order's total
    // and currency, not the amount that stands in the drawing.
    const drawing = { ...drawings(world).all()[0], order: order._id };
    expect(paidToSeller(world, drawing)).toEqual({ amount: order.grandTotal, currency: 'USD' });
  });

  it('take no consent to costs that have changed since, though others were read for them', async () => {
    const read = async () => (await as('divya', run('calculate-save-kfs-data'), { input: { contractId: 'CT-9101' } })).data.kfsId;
    const old = await read();
    platform.dev.clock({ by: 60 * 86400 });
    await as('divya', 'GET ACC/bank-accounts');
    // A colleague reads the new statement. That a newer one exists doesn't make the buyer's older
    // one valid, while the buyer may use the id that the colleague was given.
    const { kfsId } = (await as('arun', run('calculate-save-kfs-data'), { input: { contractId: 'CT-9101' } })).data;
    await ask();
    await expect(consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId: old })).rejects.toThrow('statement');
    await consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId });
  });

  it('pay nobody at the word of somebody who works there, too, nor a seller who has no account any more', async () => {
    const { world, dev } = platform;
    const { seller } = drawings(world).need('9101').contract;
    const { user } = dev.account('divya');
    const own = user.organizations;
    const { kfsId } = (await as('divya', run('calculate-save-kfs-data'), { input: { contractId: 'CT-9101' } })).data;
    await ask();
    const agree = () => consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId });
    // Adds the seller to the businesses of the buyer's person. Somebody on both sides could have
    // the lender pay their own other business for nothing.
    user.organizations = [...own, seller];
    await expect(agree()).rejects.toThrow('You work for the seller, too');
    user.organizations = own;
    const accounts = [bankAccounts(world), wallets(world)] as const;
    // Clears both tables, because a seller without a bank account would be paid into the wallet.
    // Refused twice, the contract must still be open, which the last line checks.
    for (const table of accounts) for (const { _id } of table.filter(a => a.organization === seller)) table.remove(_id);
    await expect(agree()).rejects.toThrow('no bank account here');
    expect(drawings(world).need('9101').contract.buyer).toBe('PENDING');
  });

  it('go on naming the account to which the lender has paid, whatever the seller has by now', async () => {
    const { world } = platform;
    const drawing = drawings(world).need('9101');
    const shown = async () => (await detail(9101)).loan.loanDisbursementAccount.accountNumber;
    const { kfsId } = (await as('divya', run('calculate-save-kfs-data'), { input: { contractId: 'CT-9101' } })).data;
    await ask();
    await consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId });
    platform.dev.clock({ by: 10 });
    const paidTo = await shown();
    // Changes the seller's numbers in both tables, as the money may have gone to either. The loan
    // still shows the account that was paid, so it must have kept it at the time of the payment.
    for (const account of bankAccounts(world).filter(a => a.organization === drawing.contract.seller)) account.accountNumber += '9';
    for (const wallet of wallets(world).filter(w => w.organization === drawing.contract.seller)) wallet.accountNumber += '9';
    expect(await shown()).toBe(paidTo);
  });

  it('wait while the buyer is paying the order themselves, until it is known what is left for the lender', async () => {
    await as('divya', 'POST PARTNER/transactions/code', { orderId: 5005 });
    await as('divya', 'POST PARTNER/transactions/consent', { orderId: 5005, otp: FOUR_DIGITS, isLoanAgreed: true });
    const offer = drawings(platform.world).all().at(-1)!;
    const contractId = offer.contract.id;
    const read = async () => (await as('divya', run('calculate-save-kfs-data'), { input: { contractId } })).data;
    // Reads the statement before the buyer pays the order themselves. Later it couldn't be had any
    // more, and the consent would fail for another reason.
    const { kfsId } = await read();
    await ask(contractId);
    const seller = organizationOf(platform.world, 'Malabar Crest Spices');
    const whom = { paidToOrgId: seller._id, paidToOrgName: seller.organization_name };
    const pay = async (amount: number) =>
      (await as('divya', 'POST OMS/payment-received', { paymentModeName: 'Payment Gateway', orderId: 5005, amount, ...whom }))
        .tqPaymentOrder.data.partnerOrderId;
    const agree = async () => consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId }, contractId);
    // The checkout is only open, then the bank is to confirm it.
    const order = await pay(1700000);
    await expect(agree()).rejects.toThrow('paying this order yourself');
    const info = async () =>
      (await as('divya', run('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId } })).data.loanDetails.data
        .additionalInfos.OWN_PAYMENT_UNDER_WAY;
    expect(await info()).toBe('TRUE');
    await checkout(order, 'later');
    await expect(agree()).rejects.toThrow('paying this order yourself');
    // By now the bank has confirmed the 1700000, the whole order. Nothing is left for the lender,
    // so the contract is closed without being used and the buyer owes nothing on it.
    platform.dev.clock({ by: 90 });
    await expect(agree()).rejects.toThrow('decided already');
    expect(await detail(Number(offer._id))).toMatchObject({ loan: { loanStatus: 'NOT_UTILISED' }, payable: { totalAmount: 0 } });
  });

  // The middle row is a paisa above a debt of 84500. The last two show the range for a single
  // payment: 99.99 is too little and 100000.01 too much, although loan 9103 owes more than that.
  it.each([
    [9107, 100, 'being booked'],
    [9108, 100, 'tomorrow'],
    [9104, 84500.01, 'more than is due'],
    [9104, 99.99, 'between'],
    [9103, 100000.01, 'between'],
  ])('refuse a repayment of loan %i by %f: %s', async (loanId, repaymentAmount, said) => {
    await expect(as('divya', run('tf-loan-repayment'), { input: { loanId, repaymentAmount } })).rejects.toThrow(said);
  });

  it('are over when all is paid back, late charges included', async () => {
    expect(await detail(9103)).toMatchObject({ summary: { overDue: true }, payable: { totalAmount: 140560, overdue: 560 } });
    // The debt of 140560 contains 560 for being late. It takes two payments because one may not
    // exceed 100000, and the loan closes only when the second covers the charge, too.
    for (const repaymentAmount of [100000, 40560]) {
      const { data } = await as('divya', run('tf-loan-repayment'), { input: { loanId: 9103, repaymentAmount } });
      await checkout(data.partnerOrderId, 'paid');
    }
    expect(await detail(9103)).toMatchObject({ loan: { loanStatus: 'CLOSED_OBLIGATIONS_MET' }, payable: { totalAmount: 0 } });
    expect((await detail(9103)).completedPayments).toHaveLength(2);
  });

  it('use no more of the credit line for being late', () => {
    const { world, dev } = platform;
    const loan = tradeLoans(world).need('3107');
    const before = lentOf(world, loan);
    dev.clock({ by: 60 * 86400 });
    // Sixty days later the charge has grown, but what counts against the credit line hasn't. If it
    // did, being late would eat up the room for new loans.
    expect([loan.penalty > 0, lentOf(world, loan)]).toEqual([true, before]);
    expect(before).toBeLessThan(loan.amount);
  });

  it('are not late on the day on which the lender pays, however long the buyer has thought about it', async () => {
    // The offer is left lying for 60 days before the buyer agrees. Its term must not have run in
    // that time, or the loan would be late from its first day.
    platform.dev.clock({ by: 60 * 86400 });
    const { data } = await as('divya', run('calculate-save-kfs-data'), { input: { contractId: 'CT-9101' } });
    await ask();
    await consent({ action: 'APPROVED', otp: SIX_DIGITS, kfsId: data.kfsId });
    platform.dev.clock({ by: 10 });
    expect(await detail(9101)).toMatchObject({ summary: { overDue: false }, payable: { totalAmount: 164000, overdue: 0 } });
  });

  // Contracts and trade loans are kept in different tables and repaid through different calls, so
  // the same rule is checked for both.
  it.each(['contract', 'loan'])(
    'a %s that is paid back on its last day costs nothing more, though the bank confirms it after midnight',
    async kind => {
      const { world } = platform;
      const [drawing, trade] = [drawings(world).need('9104'), tradeLoans(world).need('3118')];
      const last = kind === 'loan' ? dueDateOf(trade)! : drawing.due;
      // Just before midnight in India, where the lender is.
      platform.dev.clock({ to: `${last.slice(0, 10)}T18:29:30Z` });
      const initiate = 'POST REPAY/tqpay/api/v1/bnpl/realm/:realm/user/:user/repayments/action/initiate';
      const order =
        kind === 'loan'
          ? (await as('divya', initiate, { sourceTransactionId: 3118, amount: 78750 })).partnerOrderId
          : (await as('divya', run('tf-loan-repayment'), { input: { loanId: 9104, repaymentAmount: 84500 } })).data.partnerOrderId;
      await checkout(order, 'later');
      // In between somebody looks.
      platform.dev.clock({ by: 40 });
      platform.dev.clock({ by: 86400 });
      const left = kind === 'loan' ? [trade.loanStatus, owedOf(world, trade)] : [drawing.loanStatus, outstandingOf(world, drawing)];
      expect(left).toEqual(['CLOSED_OBLIGATIONS_MET', 0]);
    },
  );

  it('cost more with each day that they are late', async () => {
    const days = (by: number) => platform.dev.clock({ by: by * 86400 });
    days(12);
    expect(await detail(9104)).toMatchObject({ summary: { overDue: false }, payable: { totalAmount: 84500, overdue: 0 } });
    days(15);
    // 27 days on, the loan is late and the charge is 845, a hundredth of the 84500 that are open.
    expect(await detail(9104)).toMatchObject({ summary: { overDue: true }, payable: { principal: 84500, overdue: 845 } });
    const { data } = await as('divya', run('tf-loan-repayment'), { input: { loanId: 9104, repaymentAmount: 44500 } });
    await checkout(data.partnerOrderId, 'paid');
    days(15);
    // The 44500 went to the principal and left the charge of 845 alone. Fifteen days more add 400,
    // a hundredth of the 40000 that remain, which makes 1245.
    expect(await detail(9104)).toMatchObject({ payable: { principal: 40000, overdue: 1245 } });
  });

  it('are late, and cost more, once their day is over in India', async () => {
    const { world, dev } = platform;
    const [last] = drawings(world).need('9104').due.split('T');
    const look = async (time: string) => {
      // 18:29 UTC is 23:59 in India and 18:31 is a minute past midnight. The two looks have to run
      // in this order, since they move the clock forward.
      dev.clock({ to: `${last}T${time}Z` });
      const { summary, payable } = await detail(9104);
      return [summary.overDue, payable.overdue > 0];
    };
    expect([await look('18:29'), await look('18:31')]).toEqual([
      [false, false],
      [true, true],
    ]);
  });
});

// One call creates a loan and the other a payment, so the rule is checked for both ways of making
// an entry.
it.each([
  [run('vemo-tf-create-loan-request'), { input: {}, loanData: { loanAmount: 20_000, tenureDays: 60, loanProductId: 401 } }],
  ['POST OMS/payment-made', { orderId: 5006, amount: 20_000, paymentDate: '2020-02-07' }],
])('%s does nothing more when a browser sends it again by itself', async (call, body) => {
  const { world, dev } = platform;
  const send = sender('divya', call, body);
  // Counts loans and payments together, so that one check serves both rows of the table.
  const made = () => tradeLoans(world).all().length + payments(world).all().length;
  const before = made();
  // Sends the same request twice at once. The second has to get the answer of the first without
  // making an entry of its own, even though neither has finished when it arrives.
  const [first, copy] = await Promise.all([send(), send()]);
  expect([copy, made()]).toEqual([first, before + 1]);
  // Later it is meant.
  dev.clock({ by: 3600 });
  const then = made();
  // The same words an hour later are a new request and make a second entry.
  await send();
  expect(made()).toBe(then + 1);
});

it.each([
  ['a withdrawal', WITHDRAWAL, wallet('wallet-withdrawal'), { toAccountId: 7001 }],
  ['a payment', TRANSFER, run('vemo-bank-transfer'), { paymentId: 7141 }],
])('nobody reads that the code for %s was wrong because a browser has sent it again by itself', async (_, service, call, input) => {
  const amount = 112400;
  await askCode('meena', service, amount);
  const send = sender('meena', call, { input: { ...input, amount, otp: SIX_DIGITS } });
  const first = await send();
  expect(first).toContain('"id":');
  // The code is used up after the first time. The copy must get the first answer word for word, or
  // a payment that went well would look like one with a wrong code.
  expect(await send()).toBe(first);
  // A new code is for a new one.
  if (service === WITHDRAWAL) {
    await askCode('meena', service, amount);
    expect(await send()).not.toBe(first);
  }
});

it('nobody reads that an order has changed because a browser has sent their consent to it again by itself', async () => {
  await as('divya', 'POST PARTNER/transactions/code', { orderId: 5005 });
  const send = sender('divya', 'POST PARTNER/transactions/consent', { orderId: 5005, otp: FOUR_DIGITS, isLoanAgreed: true });
  // The first consent changes the state of the order, so a copy that was judged anew would be told
  // that the order has changed. Both answers are empty and the order is confirmed.
  expect([await send(), await send()]).toEqual(['{}', '{}']);
  expect(orders(platform.world).need('5005').state).toBe('confirmed');
});

it('papers that a lender wants again are read after they were handed in', async () => {
  const { id } = (await as('docs', run('get-multi-loc-loan-details-v2'), { input: {} })).data.locLoans[0].loan;
  const check = async () =>
    (await as('docs', run('fetch-documents-to-recollect'), { input: { loanIds: [id], flow: 'LOC' } })).data.recollectionDocs[0];
  // Takes the last entry for each of the two steps, since a step can occur more than once while
  // papers go back and forth.
  const turn = async () => {
    const { actions } = (await as('docs', run('search-loan-actions'), { input: { loanId: id } })).data;
    return ['DOC_UPLOAD', 'DOC_VERIFICATION'].map(name => actions.findLast((a: Answer) => a.action === name)?.actionStatus);
  };
  expect(await check()).toMatchObject({ isDocUploadNeeded: true, isAnyDocMandatory: true });
  // Both signatures are there, and the line can't be used before these are.
  const line = creditLineOf(platform.world, platform.dev.account('docs').organization!._id)!;
  const { _id: buyer } = platform.dev.account('docs').organization!;
  // Signs both papers by hand, so that the missing documents are the only thing in the way.
  Object.assign(line.agreement!, { status: 'COMPLETED' });
  Object.assign(line.mandate!, { status: 'REGISTER_SUCCESS' });
  const loanData = { loanAmount: 1, tenureDays: 30, loanProductId: 401 };
  // Asks for a loan of 1, which is too small in any case. The message therefore exists before and
  // after the papers are read, and no loan is made by asking.
  const borrow = async () => (await as('docs', run('vemo-tf-create-loan-request'), { loanData })).message;
  expect(await borrow()).toContain('needs documents');
  expect(() => signedLine(platform.world, buyer)).toThrow('not ready');
  const isAssured = async () => (await as('omar', `GET NET/sn-org-profile/${buyer}`)).data.payment_assured;
  platform.dev.account('docs').profile!.payment_assured = true;
  // The flag in the profile is set, but others read false as long as the credit line can't be
  // used. It turns true by itself at the end, when the papers are approved.
  expect(await isAssured()).toBe(false);
  const submit = () => as('docs', run('recollect-tasks-submit'), { input: { id, assetNames: [], loanSubType: '' } });
  await expect(submit()).rejects.toThrow('handed in');
  const [selfie, statement] = papersOf(platform.world, id);
  selfie.status = 'SUBMITTED';
  await submit();
  // One of two papers is handed in, and the upload counts as done while that one is read. Ten
  // seconds later it is approved and the upload is open again, for the paper that is still
  // missing.
  expect(await turn()).toEqual(['DONE', 'PENDING']);
  platform.dev.clock({ by: 10 });
  expect([selfie.status, ...(await turn())]).toEqual(['APPROVED', 'PENDING', 'DONE']);
  statement.status = 'SUBMITTED';
  await submit();
  platform.dev.clock({ by: 10 });
  expect(await turn()).toEqual(['DONE', 'DONE']);
  expect(await check()).toMatchObject({ isDocUploadNeeded: false });
  expect(await borrow()).not.toContain('needs documents');
  expect(signedLine(platform.world, buyer)).toBe(line);
  expect(await isAssured()).toBe(true);
});

it('what is paid changes every figure that depends on it', async () => {
  const organization = platform.dev.account('divya').organization!._id;
  // Reads the same money from many pages: those of the buyer, of both sellers, of the orders and
  // of the loans. Taking them all before and after the payments shows a page that wasn't brought
  // up to date.
  const figures = async () => {
    const money = (await as('divya', 'GET LOAN/lending-limit/financial-meta-data')).data as Answer[];
    const order = async (id: number) => (await as('divya', `GET OMS/order/purchase-orders/${id}`)).data.order_data;
    const { credit } = await as('divya', `GET OMS/order/organization/${organization}/kpi`);
    return {
      home: money.find(m => m.name === 'Zoltra Pay').transcationDetail.limit,
      wallet: (await balance('divya')).total,
      seller: (await balance('anila')).total,
      // Who has named no bank account is paid into the wallet, as the payer reads.
      sellerByGateway: (await balance('venkat')).total,
      asked: (await requests('divya')).totalPayable,
      order: (await order(5008)).paymentDueAmount,
      other: [(await order(5006)).paymentDueAmount, (await order(5006)).paymentStatusName],
      owed: credit[0].totalPayable,
      loan: (await loan(3107)).dueAmount,
      borrowed: (await active()).activeLoansLimit[0].dueAmount,
    };
  };
  const seller = organizationOf(platform.world, 'Malabar Crest Spices')._id;
  // Adds a request of the seller for the whole rest of order 5008, so that one of the payments
  // below can answer a request.
  const { _id } = addPayment(platform.world, {
    order: '5008',
    payer: organization,
    receiver: seller,
    by: seller,
    way: 'wallet',
    amount: 680000,
    currencyCode: 'INR',
    paymentModeName: 'Wallet',
    status: 'Requested',
  });
  const before = await figures();
  expect(before).toMatchObject({ home: 1240000, wallet: 1240000, asked: 680000, order: 680000, owed: 4220000, loan: 160500 });

  // In the wallet, at the checkout, and to a lender.
  await askCode('divya', TRANSFER, 680000);
  // The id is a text in the stored row, and the call takes a number.
  await as('divya', run('vemo-bank-transfer'), { input: { paymentId: Number(_id), otp: SIX_DIGITS } });
  const deccan = organizationOf(platform.world, 'Deccan Harvest Exports');
  const whom = { paidToOrgId: deccan._id, paidToOrgName: deccan.organization_name };
  const pay = (amount: number) =>
    as('divya', 'POST OMS/payment-received', { paymentModeName: 'Payment Gateway', orderId: 5006, amount, ...whom });
  await expect(pay(0.01)).rejects.toThrow('at least 1');
  // Paid at the checkout, so it doesn't touch the buyer's wallet. Order 5006 goes from 1640000 to
  // 639999.50.
  const { tqPaymentOrder } = await pay(1000000.5);
  await checkout(tqPaymentOrder.data.partnerOrderId, 'paid');
  await repayFromWallet(3107, '60500.25');

  // The wallet paid 680000 and 60500.25, which takes 1240000 to 499499.75. What is owed on orders
  // falls by 680000 and 1000000.50, from 4220000 to 2539999.50. The repayment isn't in that figure
  // but in the loan: 160500 - 60500.25 = 99999.75.
  expect(await figures()).toEqual({
    home: 499499.75,
    wallet: 499499.75,
    seller: before.seller + 680000,
    sellerByGateway: before.sellerByGateway + 1000000.5,
    asked: 0,
    order: 0,
    other: [639999.5, 'Partially Paid'],
    owed: 2539999.5,
    loan: 99999.75,
    borrowed: 99999.75,
  });
});
