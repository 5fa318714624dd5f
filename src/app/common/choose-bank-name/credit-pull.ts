import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PagePendingRequest } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import { WebService } from '@app/services/web.service';
import { answerQuestions, reportRequest, reportStatus } from './credit-report';

/**
 * Requests a credit report about users in India who submit KYC documents. A page for such documents provides this
 * service, and calls `afterSubmit` once they are sent.
 */
@Injectable()
export class CreditPull {
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);

  readonly isPulling = signal(false);
  private readonly waiting = new PagePendingRequest();
  /** The report was requested, or the documents on record make it unnecessary. */
  updateCrifPullStatus = storage.text('updateCrifPullStatus') === 'true';

  /** Fails once the page is closed, so that no question of the bureau opens over the next page. */
  private async responseTo<T>(request: Observable<T>): Promise<T> {
    const answer = await this.waiting.send(request);
    if (this.waiting.isDestroyed) throw new Error('The page is gone');
    return answer as T;
  }

  /** Reads the verification status of the identity documents. Call this each time the page has loaded them. */
  crifPullStatusApiCheck(documents: readonly { name: string; status?: string | null }[]): void {
    const aadhaar = documents.find(({ name }) => name === 'Aadhar');
    const pan = documents.find(({ name }) => name === 'Pan Card');
    if (!aadhaar || !pan) return;
    const isMissing = [aadhaar, pan].some(({ status }) => status === 'NA' || status === 'Rejected');
    this.remember(!isMissing);
  }

  /** Errors and unanswered questions block nothing: the documents are submitted, and the home page asks again. */
  async afterSubmit(): Promise<void> {
    this.isPulling.set(true);
    try {
      if (await this.isNeeded()) await this.getCrifPullReport();
    } catch {
      // Ignored, see above.
    } finally {
      this.isPulling.set(false);
    }
  }
  private async isNeeded(): Promise<boolean> {
    if (this.updateCrifPullStatus || storage.record('organization')?.organization_country?.country_code !== 'IN') return false;
    const { value } = await this.responseTo(this.web.crifPullConfig<{ is_applicable?: boolean }>('show-crif'));
    return !!value?.is_applicable;
  }
  private async getCrifPullReport(): Promise<void> {
    const report = (await this.responseTo(this.web.getCbReportDetail(reportRequest()))).data;
    const profile = storage.record('sn-org-profile');
    await this.responseTo(this.web.crifScoreStoreProfile(profile?._id ?? '', { crif_status: reportStatus(report) ?? null }));
    await answerQuestions(this.overlays, report);
    await this.responseTo(this.web.updateCreditReportDetail(reportRequest()));
    this.remember(true);
  }

  private remember(isSettled: boolean): void {
    this.updateCrifPullStatus = isSettled;
    if (isSettled) storage.setText('updateCrifPullStatus', 'true');
    else storage.remove('updateCrifPullStatus');
  }
}
