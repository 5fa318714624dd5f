import { tomorrow } from '@app/core/dates';
import type { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { CreditReport, CreditReportRequest } from '@app/records/verification';

export const reportStatus = (report?: CreditReport): string | undefined => report?.crifResponse?.['crif-metadata']?.status;
/** The bureau wants a question answered before it hands out its report. */
export const asksQuestion = (report?: CreditReport): report is CreditReport => reportStatus(report) === 'S11';

export const reportRequest = (): CreditReportRequest => ({
  noop_EKycCompletionCreditScoreModel: { userId: storage.text('systemUserId') },
});

/**
 * Asks the user as long as the bureau does. Nothing when they close a question without an answer: only lenders need it, and the
 * home waits a day before it asks again.
 */
export async function answerQuestions(overlays: Overlays, report: CreditReport): Promise<CreditReport | undefined> {
  let next: CreditReport | undefined = report;
  while (asksQuestion(next)) {
    storage.setText('credit-questions-popup', tomorrow());
    next = await overlays.modal<CreditReport>('ChooseBankNamePage', { crifPullValue: next });
  }
  return next;
}
