import { Component, inject } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { PipeModule } from '@app/pipe.module';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { DialogComponent } from '@app/ui/dialog.component';
import { kycCall, type KycStatus } from '../wallet-kyc';
import { WalletReport } from '../wallet-report';

const NOTICES = {
  PENDING: { title: 'kyc-verification-is-under-progress', content: 'kyc-under-progress-text', button: 'okay' },
  added: { title: 'account-added-successfully', content: 'your-bank-account-has-been-added-successfully', button: 'okay' },
};

/** Why money can't leave the wallet yet, or that a bank account was added. Closes with true on its button. */
@Component({
  selector: 'app-account-add-sucessfully-dialog',
  imports: [DialogComponent, PipeModule],
  template: `<app-dialog [title]="notice.title | notTranslate">
    {{ notice.content | notTranslate }}
    @if (isOpen) {
      <button class="btn line" type="button" (click)="dialog.close()">{{ 'not-now' | notTranslate }}</button>
    }
    <button class="btn" type="button" (click)="dismiss()">{{ notice.button | notTranslate }}</button>
  </app-dialog>`,
})
export class AccountAddSucessfullyDialogPage {
  private readonly report = inject(WalletReport);
  readonly dialog = new Dialog<{ kycStatus?: KycStatus } | null>();
  private readonly kycStatus = this.dialog.data?.kycStatus;

  /** The check hasn't begun, and the user may do it now or later. */
  readonly isOpen = this.kycStatus === 'NULL';
  readonly notice = this.isOpen ? kycCall() : NOTICES[this.kycStatus === 'PENDING' ? 'PENDING' : 'added'];

  dismiss(): void {
    this.report.tell(TraderEventType.Payments_account_added, 'Payments Bank account addition Page');
    this.dialog.close(true);
  }
}
