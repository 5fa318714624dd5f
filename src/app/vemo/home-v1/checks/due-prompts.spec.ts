import type { CreditReport } from '@app/records/verification';
import { type CheckRecords, duePrompts } from './due-prompts';

const hours = (count: number) => String(new Date(Date.now() + count * 3600_000));
const report = (status: string): CreditReport => ({ crifResponse: { 'crif-metadata': { status, orderId: 'o', reportId: 'r' } } });
const refused = [{ status: 'REJECTED' }, { status: 'ACCEPTED' }] as const;
const renewed = [{ status: 'PENDING' }, { status: 'REJECTED' }] as const;
const user = (user_kyc_status?: string | null) => ({ user_kyc_status });

const CASES: [what: string, records: Partial<CheckRecords>, due: string][] = [
  ['nothing known yet', {}, ''],
  ['all in order', { user: user('Approved'), statements: [{ status: 'ACCEPTED' }], report: report('S01') }, ''],
  ['refused KYC', { user: user('Rejected') }, 'kyc-rejected'],
  ['refused KYC, reminder for later', { user: user('Rejected'), kycMarker: hours(2) }, ''],
  ['refused KYC, reminder over', { user: user('Rejected'), kycMarker: hours(-2) }, 'kyc-rejected'],
  ['refused KYC and refused statement', { user: user('Rejected'), statements: refused }, 'kyc-rejected'],
  ['the same, reminder for later', { user: user('Rejected'), statements: refused, kycMarker: hours(2) }, ''],
  ['refused statement', { user: user('Approved'), statements: refused }, 'statement-rejected'],
  ['refused statement of a user without KYC', { user: user(null), statements: refused, kycMarker: hours(2) }, 'statement-rejected'],
  ['refused statement, reminder for later', { statements: refused, statementMarker: hours(23) }, ''],
  ['a new statement after a refused one', { statements: renewed }, ''],
  ['a question of the bureau', { report: report('S11') }, 'credit-questions'],
  ['a question of the bureau, for later', { report: report('S11'), questionsMarker: hours(2) }, ''],
  ['a question of the bureau outside India', { isIndia: false, report: report('S11') }, ''],
  ['a question and refused KYC', { user: user('Rejected'), report: report('S11') }, 'kyc-rejected credit-questions'],
  ['a question and a refused statement', { statements: refused, report: report('S11') }, 'statement-rejected credit-questions'],
];
it.each(CASES)('%s', (_, records, due) => expect(duePrompts({ isIndia: true, ...records }).join(' ')).toBe(due));
