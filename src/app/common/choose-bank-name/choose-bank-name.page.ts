import { Component, computed, inject, input, signal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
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
export class ChooseBankNamePage {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);

  readonly crifPullValue = input<CreditReport>();

  readonly snOrgProfile = storage.record('sn-org-profile');
  readonly crifData = computed(() => this.crifPullValue()?.crifResponse?.['crif-metadata']);
  readonly answer = signal<string | undefined>(undefined);
  /** What the bureau said to the answer. From then on only keeping its status can fail, and only that is tried again. */
  readonly answered = signal<CreditReport | undefined>(undefined);
  readonly sending = new Sending({ say: tapMessage });

  answerChange(answer: string): void {
    this.answer.set(this.crifData()?.answers?.find(known => known === answer));
  }

  async answerSubmit(): Promise<void> {
    const answer = this.answer();
    if (!answer) return void this.util.presentToast(translate('Choose any one option'));
    await this.sending.send(async () => {
      const { orderId = '', reportId = '' } = this.crifData() ?? {};
      const input = { orderId, reportId, answer, cbrAgency: 'crif' } as const;
      this.answered.set(this.answered() ?? (await this.sending.waiting.answer(this.web.getCbReportQuestionary({ input })))?.data);
      const answered = this.answered();
      if (answered) await this.crifStatusStoreProfile(answered);
    });
  }
  async crifStatusStoreProfile(crifData: CreditReport): Promise<void> {
    const crif_status = reportStatus(crifData) ?? null;
    const stored = this.web.crifScoreStoreProfile(this.snOrgProfile?._id ?? '', { crif_status });
    // Whoever has closed the page meanwhile may have another one before them.
    if (await this.sending.waiting.answer(stored)) await this.overlays.close(crifData);
  }

  dismiss(): void {
    void this.overlays.close();
  }
}
