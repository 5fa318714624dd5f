import { inject, Injectable, type OnDestroy } from '@angular/core';
import type { Observable } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import type { CreditReport } from '@app/records/verification';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { answerQuestions, reportRequest, reportStatus } from './credit-report';

/**
 * Has the credit bureau look at whoever hands in KYC documents in India. A page that takes them in provides this, locks
 * its buttons while `isPulling`, and submits when `beforeSubmit` answers true.
 */
@Injectable()
export class CreditPull implements OnDestroy {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);

  isPulling = false;
  readonly waiting = new PagePatience();
  /** Why the last try came to nothing. */
  failure = '';
  private isLeft = false;
  crifPullDetail?: CreditReport;
  /** The bureau has been asked, or what is on record makes it needless. */
  updateCrifPullStatus = storage.text('updateCrifPullStatus') === 'true';

  /** The page is gone: no question opens over the next one, and nothing is submitted. */
  ngOnDestroy(): void {
    this.isLeft = true;
  }
  private async ask<T>(request: Observable<T>): Promise<T> {
    const answer = this.isLeft ? undefined : await this.waiting.answer(request);
    if (this.isLeft) throw new Error('The page is gone');
    return answer as T;
  }

  /** Looks at how the examination of the identity papers stands, each time that the page has loaded it. */
  crifPullStatusApiCheck(papers: readonly { name: string; status?: string | null }[]): void {
    const identity = ['Aadhar', 'Pan Card'].map(name => papers.find(paper => paper.name === name));
    if (identity.every(paper => paper)) this.remember(!identity.some(paper => paper?.status === 'NA' || paper?.status === 'Rejected'));
  }

  async beforeSubmit(): Promise<boolean> {
    if (this.isPulling) return false;
    this.isPulling = true;
    this.failure = '';
    try {
      if (await this.isNeeded()) await this.getCrifPullReport();
      return true;
    } catch (failure) {
      if (this.isLeft) return false;
      this.failure = serverMessage(failure);
      void this.util.presentToast(this.failure);
      return false;
    } finally {
      this.isPulling = false;
    }
  }
  private async isNeeded(): Promise<boolean> {
    if (this.updateCrifPullStatus || storage.record('organization')?.organization_country?.country_code !== 'IN') return false;
    const { value } = await this.ask(this.web.crifPullConfig<{ is_applicable?: boolean }>('show-crif'));
    return !!value?.is_applicable;
  }
  private async getCrifPullReport(): Promise<void> {
    // What is known already isn't asked again when only the rest failed: nobody answers the same question twice.
    const report = (this.crifPullDetail ??= (await this.ask(this.web.getCbReportDetail(reportRequest()))).data);
    const profile = storage.record('sn-org-profile');
    await this.ask(this.web.crifScoreStoreProfile(profile?._id ?? '', { crif_status: reportStatus(report) ?? null }));
    // Whoever leaves a question open may submit all the same: the lender judges.
    this.crifPullDetail = (await answerQuestions(this.overlays, report)) ?? report;
    await this.ask(this.web.updateCreditReportDetail(reportRequest()));
    this.remember(true);
  }

  private remember(isSettled: boolean): void {
    this.updateCrifPullStatus = isSettled;
    if (isSettled) storage.setText('updateCrifPullStatus', 'true');
    else storage.remove('updateCrifPullStatus');
  }
}
