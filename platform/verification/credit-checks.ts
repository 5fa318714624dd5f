import type { CreditReport } from '@app/records/verification';
import { type Row, table } from '../world';

interface StatementRow extends Row {
  organization: string;
  status: 'PENDING' | 'INITIATED' | 'ACCEPTED' | 'REJECTED';
  created_at: string;
}

/** The bank statements that businesses have sent for their credit line. */
export const statements = table<StatementRow>('statement', 72);

interface BusinessCheckRow extends Row {
  organization: string;
  status: 'PENDING' | 'IN_PROGRESS' | 'COMPLETED';
  createdAt: string;
}

/** The lender's checks of businesses, one for each application. */
export const businessChecks = table<BusinessCheckRow>('business-check', 74);

interface CreditReportRow extends Row {
  organization: string;
  /** How many of the credit bureau's questions were answered. */
  answered: number;
}
export const creditReports = table<CreditReportRow>('credit-report', 73);

const QUESTIONS: [question: string, answers: string[]][] = [
  [
    'Which of these banks has given you a loan since 2022?',
    ['Canara Coastal Bank', 'Nilgiri Union Bank', 'Coromandel Traders Bank', 'None of these'],
  ],
  ['In which town was your business address in 2021?', ['Erode', 'Salem', 'Coimbatore', 'None of these']],
];

/** The credit bureau's report. The bureau asks two questions before it gives its result. */
export function viewReport(organization: string): CreditReport {
  const report = creditReports.find(r => r.organization === organization) ?? creditReports.add({ organization, answered: 0 });
  const ids = { orderId: `CB${report._id.slice(-6)}`, reportId: `RP${report._id.slice(-6)}` };
  const next = QUESTIONS.at(report.answered);
  if (!next) return { crifResponse: { 'crif-metadata': { status: 'S01', ...ids, answers: [] } } };
  const [question, answers] = next;
  return { crifResponse: { 'crif-metadata': { status: 'S11', ...ids, question, answers } } };
}
