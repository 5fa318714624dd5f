import { inject, Injectable, type OnDestroy } from '@angular/core';
import { Subscription } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { ConsentStatus } from '@app/records/app';
import { WebService } from '@app/services/web.service';
import { HomePrompts } from './home-prompts';

/** New terms are to be read before anything else is done. */
@Injectable()
export class HomeTerms implements OnDestroy {
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  protected readonly prompts = inject(HomePrompts);
  private answer = Subscription.EMPTY;

  getTermsStatus(): void {
    if (storage.has('app_update_is_mandatory')) return;
    this.answer.unsubscribe();
    this.answer = this.web.getTermsStatus().subscribe({
      next: status => {
        if (!status.isApproved) this.prompts.offer('terms', () => this.acceptTermsDialog(status));
        else this.approved();
      },
      error: () => undefined,
    });
  }
  ngOnDestroy(): void {
    this.answer.unsubscribe();
  }

  protected async acceptTermsDialog(termsConditionValue: ConsentStatus): Promise<void> {
    await this.overlays.dialog('AcceptTermsDialogComponent', { termsConditionValue }, { width: '500px', disableClose: true });
    storage.setText('isTour', 'true');
  }
  protected approved(): void {
    storage.setText('isTour', 'true');
  }
}
