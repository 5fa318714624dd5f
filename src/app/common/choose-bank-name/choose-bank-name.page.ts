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
 * Shows a question of the credit bureau, which verifies the user's identity before it releases a report. Closes with
 * the next report, which may contain another question.
 */
@Component({
  selector: 'app-choose-bank-name',
  imports: [BaseModule, OutcomeComponent],
  // Keeps this page out of session recordings.
  host: { 'data-clarity-mask': 'true' },
  templateUrl: './choose-bank-name.page.html',
})
export class ChooseBankNamePage {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);

  /** The report with the question. CRIF is the credit bureau. */
  readonly crifPullValue = input<CreditReport>();

  readonly snOrgProfile = storage.record('sn-org-profile');
  readonly crifData = computed(() => this.crifPullValue()?.crifResponse?.['crif-metadata']);
  readonly answer = signal<string | undefined>(undefined);
  /** The bureau's response to the answer. After that, only saving the status can fail, and a retry repeats only that. */
  readonly bureauResponse = signal<CreditReport | undefined>(undefined);
  readonly sending = new Sending({ messageFor: tapMessage });

  answerChange(answer: string): void {
    this.answer.set(this.crifData()?.answers?.find(known => known === answer));
  }

  async answerSubmit(): Promise<void> {
    const answer = this.answer();
    if (!answer) return void this.util.presentToast(translate('Choose any one option'));
    await this.sending.send(async () => {
      const { orderId = '', reportId = '' } = this.crifData() ?? {};
      const input = { orderId, reportId, answer, cbrAgency: 'crif' } as const;
      if (!this.bureauResponse()) {
        const response = await this.sending.waiting.send(this.web.getCbReportQuestionary({ input }));
        this.bureauResponse.set(response?.data);
      }
      const answered = this.bureauResponse();
      if (answered) await this.crifStatusStoreProfile(answered);
    });
  }
  async crifStatusStoreProfile(crifData: CreditReport): Promise<void> {
    const crif_status = reportStatus(crifData) ?? null;
    const stored = this.web.crifScoreStoreProfile(this.snOrgProfile?._id ?? '', { crif_status });
    // Without a result the user has closed this page, and `close` would hit whatever is open now.
    if (await this.sending.waiting.send(stored)) await this.overlays.close(crifData);
  }

  dismiss(): void {
    void this.overlays.close();
  }
}
