import { expect, it } from 'vitest';
import { environment } from '@env';
import type { CashTransaction } from '@app/records/wallet';
import { alikeOf, type Going, isAlike, unheard } from './sent-alike';

const DAY = 864e5;
const daysAgo = (days: number) => new Date(Date.now() - days * DAY).toISOString();
const moved = (more: Partial<CashTransaction>): CashTransaction => ({
  ...{ id: 1, cashTransactionId: 1, amount: 500, currencyCode: 'INR', createdOrgName: 'Palar', transactionType: 'DEBIT' },
  ...{ transactionRefType: 'PAYMENT', transactionDate: daysAgo(1), currentStatus: { cashTransactionStatusType: 'COMPLETED' } },
  ...more,
});
const status = (cashTransactionStatusType: string) => ({ currentStatus: { cashTransactionStatusType } });
const payment: Going = { transactionRefType: 'PAYMENT', amount: 500, createdOrgName: 'Palar', orderId: 5001 };
const withdrawal: Going = { transactionRefType: 'PARTY', amount: 500, transactionRefId: 7001 };
const toBank = { transactionRefType: 'PARTY', transactionRefId: 7001, createdOrgName: 'Canara' };

it.each<[string, boolean, Going, Partial<CashTransaction>]>([
  ['a payment to the same business', true, payment, {}],
  ['one that was made elsewhere', true, payment, { transactionRefType: 'Record_Cash' }],
  ['one for another order', false, payment, { orderId: 5002 }],
  ['the other half of an order', true, payment, { orderId: 5001 }],
  ['a half that was taken off already', false, { ...payment, isRest: true }, { orderId: 5001 }],
  ['an advance, which names nobody', true, payment, { createdOrgName: environment.default_payee_organization_name }],
  ['one to another business', false, payment, { createdOrgName: 'Nilgiri' }],
  ['what came from there', false, payment, { transactionType: 'CREDIT' }],
  ['another sum', false, payment, { amount: 501 }],
  ['one of last week', false, payment, { orderId: 5001, transactionDate: daysAgo(7) }],
  ['one of last month that named no order', true, payment, { transactionDate: daysAgo(30) }],
  [
    'the same invoice, sent again',
    true,
    { ...payment, remarks: 'Invoice 2612/88' },
    { transactionDate: daysAgo(7), remarks: 'Invoice 2612/88' },
  ],
  ['the rent of last week', false, { ...payment, orderId: undefined, remarks: 'Rent' }, { transactionDate: daysAgo(7), remarks: 'Rent' }],
  ['a withdrawal on its way to the same account', true, withdrawal, { ...toBank, ...status('PENDING') }],
  ['one that came back', false, withdrawal, { ...toBank, ...status('FAILED') }],
  ['one to another account', false, withdrawal, { ...toBank, transactionRefId: 7002 }],
  ['money added from anywhere', true, { transactionRefType: 'TOP_UP', amount: 500 }, { transactionRefType: 'TOP_UP', createdOrgName: 'M' }],
])('%s is asked about: %s', (_, isAsked, going, more) => expect(isAlike(moved(more), going)).toBe(isAsked));

const by = (systemUserId: string, days: number) => moved({ userCreds: { systemUserId }, transactionDate: daysAgo(days) });
it.each<[string, number, CashTransaction[]]>([
  ['what a colleague has moved', 1, [by('colleague', 3)]],
  ['what they have moved themselves just now', 1, [by('reader', 0)]],
  ['nothing of what they do every day', 0, [by('reader', 1), by('reader', 2)]],
  ['nothing of which they were told when they did the same last', 0, [by('reader', 1), by('colleague', 2)]],
  ['what a colleague has moved since', 1, [by('colleague', 0.1), by('reader', 1), by('colleague', 2)]],
])('somebody who moves as much once more hears of %s', (_, count, alike) => expect(unheard(alike, 'reader')).toHaveLength(count));

it('a bill that is sent again is asked about, and no rent that names its shop every month', () => {
  const paid = [30, 60].map(days => moved({ remarks: 'Shop 204', transactionDate: daysAgo(days) }));
  const going = { ...payment, orderId: undefined, remarks: 'Shop 204' };
  expect([alikeOf(paid.slice(0, 1), going).length > 0, alikeOf(paid, going).length > 0]).toEqual([true, false]);
});
