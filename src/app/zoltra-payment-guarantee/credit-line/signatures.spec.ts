import { translate } from '@app/core/words';
import type { CreditLine, LocLoan, Mandate } from '@app/records/credit';
import { progressSteps } from './credit-progress';
import { agreementOf, approveLineInUse, isLineActive, isLineSigned, loanOf, mandateOf, pickMandate, unsignedOf } from './signatures';

const NOW = Date.parse('2027-01-10');
const mandate = (amount: number, mandateStatus: string, more: Partial<Mandate> = {}): Mandate => ({
  id: amount,
  lenderId: 3,
  loanId: 9,
  active: true,
  mandateType: 'API_MANDATE',
  mandateId: 'm',
  transactionId: 't',
  amount,
  mandateStatus,
  ...more,
});
const line = (more: Partial<CreditLine>): CreditLine =>
  ({
    pgStatus: 'APPROVED',
    allowedLimit: 5000,
    loans: [{ id: 9, status: 'Approved', loanProductId: 301, lender: { id: 3 } }],
    mandates: [],
    ...more,
  }) as CreditLine;
const ref = (refId: string) => [{ loanId: 9, refId }];

it('uses the newest approved loan, or else the newest that wasn’t rejected', () => {
  const loans = (...all: [number, string][]) => line({ loans: all.map(([id, status]) => ({ id, status, loanProductId: 1 })) });
  expect(loanOf(loans([9, 'APPROVED'], [7, 'approved'], [11, 'REJECTED']))?.id).toBe(9);
  expect(loanOf(loans([7, 'SUBMITTED'], [8, 'SUBMITTED'], [11, 'REJECTED']))?.id).toBe(8);
  expect(loanOf(loans([11, 'REJECTED']))).toBeUndefined();
});

it.each([
  ['requested', undefined, 'REQUESTED'],
  ['REQUESTED', 'Success', 'INPROGRESS'],
  ['REQUESTED', 'failure', 'REQUESTED'],
  ['completed', 'success', 'COMPLETED'],
])('an agreement with status %s, from which the user came back with %s, shows as %s', (status, returned, shown) => {
  const agreement = { loanAgreementStatus: ref(status), loanAgreementRedirectionStatus: returned ? ref(returned) : [] };
  expect(agreementOf(line(agreement)).status).toBe(shown);
});

it.each<[Mandate[], number | undefined]>([
  [[mandate(5000, 'PARTIAL'), mandate(5000, 'REGISTER_SUCCESS', { id: 1 })], 1],
  [[mandate(6000, 'PARTIAL'), mandate(5000, 'DEST_REGISTER_SUCCESS')], 6000],
  [[mandate(6000, 'PARTIAL', { mandateType: 'physical' }), mandate(5000, 'register_success')], 5000],
  [[mandate(6000, 'PARTIAL', { active: false })], undefined],
  [[mandate(6000, 'PARTIAL', { lenderId: 4 })], undefined],
])('picks the mandate that counts from %j', (mandates, id) => expect(pickMandate(mandates, 3)?.id).toBe(id));

it.each([
  ['PARTIAL', 'cancel', 'PARTIAL'],
  ['FAILED', 'success', 'INPROGRESS'],
  ['REGISTER_FAILED', 'failure', 'FAILED'],
  ['REGISTER_SUCCESS', 'failure', 'REGISTER_SUCCESS'],
])('a mandate with status %s, from which the user came back with %s, shows as %s', (status, mandateRedirectionStatus, shown) => {
  const now = mandateOf(line({ mandates: [mandate(1, status, { mandateRedirectionStatus, expiryDate: '2027-01-09' })] }), NOW);
  expect(now).toMatchObject({ status: shown, isExpired: true });
});

it.each([
  ['APPROVED', 'REQUESTED', 'REGISTER_SUCCESS', ['agreement']],
  ['APPROVED', 'COMPLETED', 'PARTIAL', ['mandate']],
  ['APPROVED', undefined, 'PARTIAL', ['agreement', 'mandate']],
  ['verification_complete', 'completed', 'DEST_REGISTER_SUCCESS', []],
  // A new application makes a line in use "PENDING".
  ['PENDING', undefined, 'PARTIAL', ['agreement', 'mandate']],
  ['PENDING', 'COMPLETED', 'REGISTER_SUCCESS', []],
])('a line that is %s, with the agreement %s and the direct debit %s, still needs %j', (pgStatus, agreement, debit, papers) => {
  const now = line({ pgStatus, loanAgreementStatus: agreement ? ref(agreement) : null, mandates: [mandate(1, debit)] });
  approveLineInUse({ data: [{ name: 'Zoltra Credit', show: true, transcationDetail: { pgData: now } }] });
  expect(unsignedOf(now)).toEqual(papers);
  for (const none of [undefined, null, '']) expect(isLineActive(now, none)).toBe(!papers.length);
  // A signed mandate alone is enough if the limit reaches the smallest payment.
  expect(isLineActive(now, 5000)).toBe(!papers.includes('mandate'));
  expect(isLineActive(now, 5001)).toBe(isLineActive(now));
});

it('doesn’t take a new application for approved or ready to sign because of an old direct debit', () => {
  const now = line({ pgStatus: 'PENDING', allowedLimit: 0, mandates: [mandate(1, 'REGISTER_SUCCESS')] });
  approveLineInUse({ data: [{ name: 'Zoltra Credit', show: true, transcationDetail: { pgData: now } }] });
  expect([now.pgStatus, unsignedOf(now)]).toEqual(['PENDING', []]);
});

it('treats a credit line whose numbers come as texts like any other', () => {
  const loans = [9, 11].map(id => ({ id, status: 'APPROVED', loanProductId: 1, lender: { id: 3 } }));
  const loanAgreementStatus = [{ loanId: 11, refId: 'COMPLETED' }];
  const mandates = [mandate(10000, 'PARTIAL'), mandate(9000, 'REGISTER_SUCCESS')];
  const signed = line({ pgStatus: 'APPROVED', loans, loanAgreementStatus, mandates });
  const inTexts = <T>(value: T): T => JSON.parse(JSON.stringify(value), (_, v: unknown) => (typeof v === 'number' ? String(v) : v)) as T;
  expect(unsignedOf(signed)).toEqual(['mandate']);
  for (const now of [inTexts(signed), { ...signed, loans: inTexts(loans) }]) expect(unsignedOf(now)).toEqual(['mandate']);
  expect(loanOf(inTexts(signed))?.id).toBe('11');
});

it.each<[Record<string, string> | undefined, boolean, boolean]>([
  [undefined, true, false],
  [{ LOAN_AGREEMENT_STATUS: 'REQUESTED', CLICK_WRAP_AGREEMENT_CONSENT: 'COMPLETED' }, true, false],
  [{ LOAN_AGREEMENT_STATUS: 'completed' }, true, true],
  [{ LOAN_AGREEMENT_STATUS: 'completed' }, false, false],
  [{ CLICK_WRAP_AGREEMENT_CONSENT: 'Pending' }, true, true],
])('a credit line from the repayment services with %o, direct debit %s, is signed: %s', (additionalInfos, eligible, isSigned) => {
  expect(isLineSigned({ loan: { id: 1, additionalInfos }, mandate: { eligible } } as LocLoan)).toBe(isSigned);
});

it('says that an expired link is renewed only for documents that still have to be signed', () => {
  const expiryDate = '2020-01-01';
  const agreement = { loanAgreementStatus: ref('COMPLETED'), loanAgreementExpiryDateOn: ref(expiryDate) };
  const steps = progressSteps({ status: 'APPROVED', line: line({ ...agreement, mandates: [mandate(1, 'PARTIAL', { expiryDate })] }) });
  expect(steps.slice(3, 5)).toMatchObject([
    { look: 'done', text: translate('with-a-code') },
    { look: 'now', text: translate('link-is-renewed') },
  ]);
});
