import { inject, Injectable } from '@angular/core';
import { Latest } from '@app/core/latest';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { ConsentStatus } from '@app/records/app';
import { WebService } from '@app/services/web.service';
import { HomePrompts } from './home-prompts';

/** New terms are to be read before anything else is done. */
@Injectable()
export class HomeTerms {
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  private readonly prompts = inject(HomePrompts);
  private readonly answer = new Latest();

  /** Calls `welcome` for who is new here: once they have accepted the terms, or at once if there is nothing to accept. */
  getTermsStatus(welcome: (hasAccepted: boolean) => void = () => undefined): void {
    if (storage.has('app_update_is_mandatory')) return;
    this.answer.run = this.web.getTermsStatus().subscribe({
      next: status => {
        if (!status.isApproved) return this.prompts.offer('terms', () => this.acceptTermsDialog(status).then(() => welcome(true)));
        const isNew = !storage.has('isTour');
        storage.setText('isTour', 'true');
        if (isNew) welcome(false);
      },
      error: () => undefined,
    });
  }

  private async acceptTermsDialog(termsConditionValue: ConsentStatus): Promise<void> {
    await this.overlays.dialog('AcceptTermsDialogComponent', { termsConditionValue }, { disableClose: true });
    storage.setText('isTour', 'true');
  }
}
