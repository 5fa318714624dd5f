import { asksQuestion } from '@app/common/choose-bank-name/credit-report';
import type { User } from '@app/records/people';
import type { BankStatement, CreditReport } from '@app/records/verification';
import type { Prompt } from '../home-prompts';

/** What is on record of a business's checks, as far as it has arrived. */
export interface CheckRecords {
  isIndia: boolean;
  user?: Pick<User, 'user_kyc_status'>;
  /** The newest first. */
  statements?: readonly BankStatement[];
  report?: CreditReport;
  /** Until when the user wants to hear no more of refused papers, of a refused statement, and of the bureau's questions. */
  kycMarker?: string;
  statementMarker?: string;
  questionsMarker?: string;
}

const isOver = (marker = ''): boolean => !(Date.parse(marker) > Date.now());

/** What the home has to ask about the checks, the most urgent first. */
export function duePrompts({ isIndia, user, statements, report, ...markers }: CheckRecords): Prompt[] {
  const isRejected = user?.user_kyc_status === 'Rejected';
  const due: [Prompt, boolean][] = [
    ['kyc-rejected', isRejected && isOver(markers.kycMarker)],
    // With refused papers another statement would help nobody.
    ['statement-rejected', !isRejected && statements?.[0]?.status === 'REJECTED' && isOver(markers.statementMarker)],
    ['credit-questions', isIndia && asksQuestion(report) && isOver(markers.questionsMarker)],
  ];
  return due.filter(([, isDue]) => isDue).map(([prompt]) => prompt);
}
