import { InjectionToken } from '@angular/core';
import type { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { CreditReport, CreditReportRequest } from '@app/records/verification';

export const reportStatus = (report?: CreditReport): string | undefined => report?.crifResponse?.['crif-metadata']?.status;
/** The bureau wants a question answered before it hands out its report. */
export const asksQuestion = (report?: CreditReport): report is CreditReport => reportStatus(report) === 'S11';

export const reportRequest = (): CreditReportRequest => ({
  noop_EKycCompletionCreditScoreModel: { userId: storage.text('systemUserId') },
});

/** Who has seen a question of the bureau since the app started. The home asks them no second time: only lenders need the answer. */
export const ASKED_BY_BUREAU = new InjectionToken('ASKED_BY_BUREAU', { factory: () => new Set<string>() });

/** Asks the user as long as the bureau does. Nothing when they close a question without an answer. */
export async function answerQuestions(overlays: Overlays, report: CreditReport, asked: Set<string>): Promise<CreditReport | undefined> {
  let next: CreditReport | undefined = report;
  while (asksQuestion(next)) {
    asked.add(storage.text('systemUserId'));
    next = await overlays.modal<CreditReport>('ChooseBankNamePage', { crifPullValue: next });
  }
  return next;
}
