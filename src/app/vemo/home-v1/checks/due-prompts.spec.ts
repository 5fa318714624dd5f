import type { CreditReport } from '@app/records/verification';
import { type CheckRecords, duePrompts } from './due-prompts';

const hours = (count: number) => String(new Date(Date.now() + count * 3600_000));
const report = (status: string): CreditReport => ({ crifResponse: { 'crif-metadata': { status, orderId: 'o', reportId: 'r' } } });
const refused = [{ status: 'REJECTED' }, { status: 'ACCEPTED' }] as const;
const renewed = [{ status: 'PENDING' }, { status: 'REJECTED' }] as const;
const user = (user_kyc_status?: string | null) => ({ user_kyc_status });

const CASES: [what: string, records: Partial<CheckRecords>, due: string][] = [
  ['nothing loaded yet', {}, ''],
  ['all in order', { user: user('Approved'), statements: [{ status: 'ACCEPTED' }], report: report('S01') }, ''],
  ['rejected KYC', { user: user('Rejected') }, 'kyc-rejected'],
  ['rejected KYC, snoozed', { user: user('Rejected'), kycSnoozedUntil: hours(2) }, ''],
  ['rejected KYC, no longer snoozed', { user: user('Rejected'), kycSnoozedUntil: hours(-2) }, 'kyc-rejected'],
  ['rejected KYC and rejected statement', { user: user('Rejected'), statements: refused }, 'kyc-rejected'],
  ['rejected KYC and rejected statement, KYC snoozed', { user: user('Rejected'), statements: refused, kycSnoozedUntil: hours(2) }, ''],
  ['rejected statement', { user: user('Approved'), statements: refused }, 'statement-rejected'],
  ['rejected statement of a user without KYC', { user: user(null), statements: refused, kycSnoozedUntil: hours(2) }, 'statement-rejected'],
  ['rejected statement, snoozed', { statements: refused, statementSnoozedUntil: hours(23) }, ''],
  ['a new statement after a rejected one', { statements: renewed }, ''],
  ['a question of the credit bureau', { report: report('S11') }, 'credit-questions'],
  ['a question of the credit bureau, snoozed', { report: report('S11'), questionsSnoozedUntil: hours(2) }, ''],
  ['a question of the credit bureau outside India', { isIndia: false, report: report('S11') }, ''],
  ['a question and a rejected KYC', { user: user('Rejected'), report: report('S11') }, 'kyc-rejected credit-questions'],
  ['a question and a rejected statement', { statements: refused, report: report('S11') }, 'statement-rejected credit-questions'],
];
it.each(CASES)('%s', (_, records, due) => expect(duePrompts({ isIndia: true, ...records }).join(' ')).toBe(due));
