import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { storage } from '@app/core/storage';
import { WebService } from '@app/services/web.service';
import { answerQuestions, reportRequest, reportStatus } from './credit-report';

/**
 * Has the credit bureau look at whoever hands in KYC documents in India. A page that takes them in provides this, and
 * calls `afterSubmit` once they are sent.
 */
@Injectable()
export class CreditPull {
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);

  readonly isPulling = signal(false);
  private readonly waiting = new PagePatience();
  /** The bureau has been asked, or what is on record makes it needless. */
  updateCrifPullStatus = storage.text('updateCrifPullStatus') === 'true';

  /** No question opens over the next page. */
  private async ask<T>(request: Observable<T>): Promise<T> {
    const answer = await this.waiting.answer(request);
    if (this.waiting.isOver) throw new Error('The page is gone');
    return answer as T;
  }

  /** Looks at how the examination of the identity papers stands, each time that the page has loaded it. */
  crifPullStatusApiCheck(papers: readonly { name: string; status?: string | null }[]): void {
    const identity = ['Aadhar', 'Pan Card'].map(name => papers.find(paper => paper.name === name));
    if (identity.every(paper => paper)) this.remember(!identity.some(paper => paper?.status === 'NA' || paper?.status === 'Rejected'));
  }

  /** What fails here or is left open holds nothing up: the papers are in, and the home asks again. */
  async afterSubmit(): Promise<void> {
    this.isPulling.set(true);
    try {
      if (await this.isNeeded()) await this.getCrifPullReport();
    } catch {
      // See above.
    } finally {
      this.isPulling.set(false);
    }
  }
  private async isNeeded(): Promise<boolean> {
    if (this.updateCrifPullStatus || storage.record('organization')?.organization_country?.country_code !== 'IN') return false;
    const { value } = await this.ask(this.web.crifPullConfig<{ is_applicable?: boolean }>('show-crif'));
    return !!value?.is_applicable;
  }
  private async getCrifPullReport(): Promise<void> {
    const report = (await this.ask(this.web.getCbReportDetail(reportRequest()))).data;
    const profile = storage.record('sn-org-profile');
    await this.ask(this.web.crifScoreStoreProfile(profile?._id ?? '', { crif_status: reportStatus(report) ?? null }));
    await answerQuestions(this.overlays, report);
    await this.ask(this.web.updateCreditReportDetail(reportRequest()));
    this.remember(true);
  }

  private remember(isSettled: boolean): void {
    this.updateCrifPullStatus = isSettled;
    if (isSettled) storage.setText('updateCrifPullStatus', 'true');
    else storage.remove('updateCrifPullStatus');
  }
}
