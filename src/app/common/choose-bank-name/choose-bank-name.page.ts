import { Component, inject, Input, type OnInit } from '@angular/core';
import { map } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { isDropped, tapMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CreditReport } from '@app/records/verification';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { asksQuestion, reportRequest, reportStatus } from './credit-report';

/**
 * The credit bureau makes sure that it has the right person before it hands out a report: one question, one answer.
 * Closes with the next report, which may hold a further question.
 */
@Component({
  selector: 'app-choose-bank-name',
  imports: [BaseModule, OutcomeComponent],
  // Recordings of how the app is used show nothing of it.
  host: { 'data-clarity-mask': 'true' },
  templateUrl: './choose-bank-name.page.html',
})
export class ChooseBankNamePage implements OnInit {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);

  @Input() crifPullValue?: CreditReport;

  readonly snOrgProfile = storage.record('sn-org-profile');
  crifData?: NonNullable<CreditReport['crifResponse']>['crif-metadata'];
  answer?: string;
  /** What the bureau said to the answer. From then on only keeping its status can fail, and only that is tried again. */
  answered?: CreditReport;
  isSending = false;
  /** Nobody knows whether the bureau has heard the last answer. */
  private isUnsure = false;
  /** Why nothing came of the last tap. */
  failure = '';
  readonly waiting = new PagePatience();

  ngOnInit(): void {
    this.crifData = this.crifPullValue?.crifResponse?.['crif-metadata'];
  }

  answerChange(answer: string): void {
    this.answer = this.crifData?.answers?.find(known => known === answer);
  }

  async answerSubmit(): Promise<void> {
    if (this.isSending) return;
    if (!this.answer) return void this.util.presentToast(translate('Choose any one option'));
    this.isSending = true;
    this.failure = '';
    try {
      this.answered ??= await this.ask(this.answer);
      if (this.answered) await this.crifStatusStoreProfile(this.answered);
    } catch (failure) {
      void this.util.presentToast((this.failure = tapMessage(failure)));
    }
    this.isSending = false;
  }
  private async ask(answer: string): Promise<CreditReport | undefined> {
    if (this.isUnsure) {
      // Sent once more, it would answer the bureau's next question, and wrongly.
      const report = (await this.waiting.answer(this.web.getCbReportDetail(reportRequest())))?.data;
      if (!report) return undefined;
      const now = report.crifResponse?.['crif-metadata'];
      if (!asksQuestion(report) || now?.question !== this.crifData?.question || !now?.answers?.includes(answer)) return report;
      this.crifData = now;
      this.isUnsure = false;
    }
    const { orderId = '', reportId = '' } = this.crifData ?? {};
    try {
      return (await this.waiting.answer(this.web.getCbReportQuestionary({ input: { orderId, reportId, answer, cbrAgency: 'crif' } })))
        ?.data;
    } catch (failure) {
      this.isUnsure = isDropped(failure);
      throw failure;
    }
  }
  async crifStatusStoreProfile(crifData: CreditReport): Promise<void> {
    const crif_status = reportStatus(crifData) ?? null;
    const stored = this.web.crifScoreStoreProfile(this.snOrgProfile?._id ?? '', { crif_status }).pipe(map(() => true));
    // Whoever has closed the page meanwhile may have another one before them.
    if (await this.waiting.answer(stored)) await this.overlays.close(crifData);
  }

  dismiss(): void {
    void this.overlays.close();
  }
}
