import {
  colleagueRedirect,
  hasOpenApplication,
  primaryUserRedirect,
  nextCreditStep,
  type CreditState,
  type Redirect,
} from './next-credit-step';

const legal = { legalTypeId: { _id: 'l', legal_type_key: 'partnership' } };
const director = { _id: 'd' };
type Row = [
  kyc: string | null | undefined,
  status: string | null,
  statement: string | undefined,
  profile: object,
  redirect: string,
  more?: object,
];

const creditState = ([kyc, status, statement, profile, , more]: Row) =>
  ({
    status,
    user: { user_kyc_status: kyc },
    statements: statement ? [{ status: statement }, { status: 'REJECTED' }] : [],
    directors: [],
    profile,
    hasReadInfo: false,
    ...more,
  }) as CreditState;
/** "home, apply" opens the application over the home page, "-" leaves the user where they are. */
const inWords = ({ viaHome, step }: Redirect) => (viaHome ? 'home, ' : '') + (step ?? '-');

it.each<Row>([
  ['Approved', 'APPROVED', 'ACCEPTED', { bank_statement_action: null }, 'bank statement'],
  // With a bank statement, not applied yet
  [null, null, 'PENDING', {}, 'business type', { hasReadInfo: true }],
  [null, null, 'PENDING', {}, '-'],
  ['Pending', null, 'INITIATED', {}, 'home, apply'],
  ['Approved', '', 'REJECTED', {}, 'bank statement'],
  ['Approved', null, 'LOST', {}, '-'],
  ['Rejected', null, 'ACCEPTED', {}, 'home, KYC form'],
  // Applied
  ['Approved', 'pending', 'ACCEPTED', {}, 'home, processing'],
  ['Rejected', 'PENDING', 'REJECTED', {}, 'home, KYC form'],
  ['Pending', 'APPROVED', 'REJECTED', {}, 'home, bank statement'],
  ['Approved', 'VERIFICATION_COMPLETE', 'ACCEPTED', {}, 'home, activate'],
  ['Approved', 'VERIFICATION_COMPLETE', 'PENDING', {}, 'home, -'],
  ['Approved', 'REJECTED', 'ACCEPTED', {}, 'home, processing'],
  ['Pending', 'APPROVED', 'ACCEPTED', {}, 'home, processing'],
  ['Approved', 'APPROVED', 'INITIATED', {}, 'home, processing'],
  ['Rejected', 'APPROVED', 'ACCEPTED', {}, 'home, -'],
  // Without a statement
  ['Pending', null, undefined, { bank_statement_action: 'Submitted' }, 'home, bank statement'],
  ['Rejected', null, undefined, {}, 'home, KYC form'],
  ['Not Required', null, undefined, {}, '-'],
  [undefined, null, undefined, legal, 'home, KYC form', { directors: [director] }],
  [null, null, undefined, {}, 'business type', { hasReadInfo: true }],
  [null, null, undefined, {}, '-'],
  // The bank statement was skipped
  ['Approved', null, undefined, { bank_statement_action: 'Skipped' }, 'home, apply'],
  ['Approved', 'approved', undefined, { bank_statement_action: 'Skipped' }, 'home, processing'],
  ['Approved', 'APPROVED', undefined, { bank_statement_action: 'Skipped' }, 'home, activate'],
  ['Pending', 'APPROVED', undefined, { bank_statement_action: 'Skipped' }, 'home, -'],
  ['Rejected', 'PENDING', undefined, { bank_statement_action: 'Skipped' }, 'home, -'],
  ['Rejected', null, undefined, { bank_statement_action: 'Skipped' }, 'home, KYC form'],
])('the next step of the primary user: KYC %s, application %s, statement %s, %o', (...row) => {
  expect(inWords(primaryUserRedirect(creditState(row)))).toBe(row[4]);
});

const asked = { kycRequestedBy: { _id: 'u' } };
const applied = { ...asked, pgRequestedBy: { _id: 'u' } };
it.each<Row>([
  [null, null, undefined, legal, 'home, KYC form', { directors: [director] }],
  ['Rejected', null, undefined, {}, 'home, business type'],
  [undefined, null, undefined, {}, 'home, -'],
  ['Pending', null, undefined, applied, 'home, processing'],
  ['Pending', null, undefined, asked, 'home, directors'],
  ['Pending', null, undefined, {}, 'home, bank statement'],
  ['Approved', null, undefined, applied, 'home, processing'],
  ['Approved', 'approved', undefined, applied, 'home, activate'],
  ['Approved', 'APPROVED', undefined, asked, 'home, directors'],
  ['Not Required', null, undefined, {}, 'home, directors'],
  ['Not Required', 'VERIFICATION_COMPLETE', undefined, {}, 'home, activate'],
])('the next step of a colleague: KYC %s, application %s, statement %s, %o', (...row) => {
  expect(inWords(colleagueRedirect(creditState(row)))).toBe(row[4]);
});

it.each([
  [undefined, null, true, 'business type'],
  [undefined, null, false, undefined],
  [undefined, 'Pending', false, 'apply'],
  [undefined, 'Rejected', false, 'KYC form'],
  [undefined, 'Not Required', true, undefined],
  ['PENDING', 'Approved', false, 'processing'],
  ['PENDING', 'Rejected', false, 'KYC form'],
  ['APPROVED', 'Approved', false, 'activate'],
  ['APPROVED', 'Pending', false, 'processing'],
  ['APPROVED', 'Rejected', false, undefined],
  ['REJECTED', 'Approved', false, 'processing'],
  ['REJECTED', 'Pending', false, undefined],
  ['VERIFICATION_COMPLETE', 'Pending', false, undefined],
])('the next step from the page that explains the steps: application %s, KYC %s, info read %s → %s', (status, kyc, hasReadInfo, stop) => {
  expect(nextCreditStep(status, kyc, hasReadInfo)).toBe(stop);
});

it('a user without an identity check begins with that, even if the business has applied', () => {
  expect(hasOpenApplication('PENDING', null)).toBe(false);
  expect(hasOpenApplication('PENDING', 'Not Required')).toBe(true);
});
