import { Component, inject, Input, type OnInit } from '@angular/core';
import { map } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { tapMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CreditReport } from '@app/records/verification';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { reportStatus } from './credit-report';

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
      const { orderId = '', reportId = '' } = this.crifData ?? {};
      const input = { orderId, reportId, answer: this.answer, cbrAgency: 'crif' } as const;
      this.answered ??= (await this.waiting.answer(this.web.getCbReportQuestionary({ input })))?.data;
      if (this.answered) await this.crifStatusStoreProfile(this.answered);
    } catch (failure) {
      void this.util.presentToast((this.failure = tapMessage(failure)));
    }
    this.isSending = false;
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
