import { hasQuestion } from '@app/common/choose-bank-name/credit-report';
import type { User } from '@app/records/people';
import type { BankStatement, CreditReport } from '@app/records/verification';
import type { Prompt } from '../home-prompts';

/** The records of a business's checks, as far as they have loaded. */
export interface CheckRecords {
  isIndia: boolean;
  user?: Pick<User, 'user_kyc_status'>;
  /** The newest first. */
  statements?: readonly BankStatement[];
  report?: CreditReport;
  /** Until when the user has snoozed the prompts about a rejected KYC, a rejected bank statement and the credit bureau's questions. */
  kycSnoozedUntil?: string;
  statementSnoozedUntil?: string;
  questionsSnoozedUntil?: string;
}

const isSnoozeOver = (snoozedUntil = ''): boolean => !(Date.parse(snoozedUntil) > Date.now());

/** The prompts about the checks that are due, the most urgent first. */
export function duePrompts({ isIndia, user, statements, report, ...snoozes }: CheckRecords): Prompt[] {
  const isRejected = user?.user_kyc_status === 'Rejected';
  const due: [Prompt, boolean][] = [
    ['kyc-rejected', isRejected && isSnoozeOver(snoozes.kycSnoozedUntil)],
    // While the KYC is rejected, another bank statement wouldn't help.
    ['statement-rejected', !isRejected && statements?.[0]?.status === 'REJECTED' && isSnoozeOver(snoozes.statementSnoozedUntil)],
    ['credit-questions', isIndia && hasQuestion(report) && isSnoozeOver(snoozes.questionsSnoozedUntil)],
  ];
  return due.filter(([, isDue]) => isDue).map(([prompt]) => prompt);
}
