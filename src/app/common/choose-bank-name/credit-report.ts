import { tomorrow } from '@app/core/dates';
import type { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { CreditReport, CreditReportRequest } from '@app/records/verification';

export const reportStatus = (report?: CreditReport): string | undefined => report?.crifResponse?.['crif-metadata']?.status;
/** Whether the bureau asks a question before it releases its report. */
export const hasQuestion = (report?: CreditReport): report is CreditReport => reportStatus(report) === 'S11';

export const reportRequest = (): CreditReportRequest => ({
  noop_EKycCompletionCreditScoreModel: { userId: storage.text('systemUserId') },
});

/**
 * Shows the bureau's questions until there are none left. Returns undefined if the user closes one without an answer:
 * only lenders need it, and the home page waits a day before it asks again.
 */
export async function answerQuestions(overlays: Overlays, report: CreditReport): Promise<CreditReport | undefined> {
  let next: CreditReport | undefined = report;
  while (hasQuestion(next)) {
    storage.setText('credit-questions-popup', tomorrow());
    next = await overlays.modal<CreditReport>('ChooseBankNamePage', { crifPullValue: next });
  }
  return next;
}
