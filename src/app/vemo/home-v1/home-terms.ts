import { inject, Injectable } from '@angular/core';
import { LatestRequest } from '@app/core/latest-request';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { ConsentStatus } from '@app/records/app';
import { WebService } from '@app/services/web.service';
import { HomePrompts } from './home-prompts';

/** Asks the user to accept new terms. */
@Injectable()
export class HomeTerms {
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  private readonly prompts = inject(HomePrompts);
  private readonly request = new LatestRequest();

  /**
   * Calls `welcome(true)` once the user has accepted new terms. If there are none, calls `welcome(false)` on the first visit.
   */
  getTermsStatus(welcome: (hasAccepted: boolean) => void = () => undefined): void {
    // The user has to update the app first.
    if (storage.has('app_update_is_mandatory')) return;
    this.request.latest = this.web.getTermsStatus().subscribe({
      next: status => {
        if (!status.isApproved) return this.prompts.offer('terms', () => this.acceptTermsDialog(status).then(() => welcome(true)));
        // `isTour` means that the user has been welcomed.
        const isFirstVisit = !storage.has('isTour');
        storage.setText('isTour', 'true');
        if (isFirstVisit) welcome(false);
      },
      error: () => undefined,
    });
  }

  private async acceptTermsDialog(termsConditionValue: ConsentStatus): Promise<void> {
    await this.overlays.dialog('AcceptTermsDialogComponent', { termsConditionValue }, { disableClose: true });
    storage.setText('isTour', 'true');
  }
}
