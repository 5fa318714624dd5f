import { Component, inject } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { PipeModule } from '@app/pipe.module';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { DialogComponent } from '@app/ui/dialog.component';
import { kycPrompt, type KycStatus } from '../wallet-kyc';
import { WalletEvents } from '../wallet-events';

const NOTICES = {
  PENDING: { title: 'kyc-verification-is-under-progress', content: 'kyc-under-progress-text', button: 'okay' },
  added: { title: 'account-added-successfully', content: 'your-bank-account-has-been-added-successfully', button: 'okay' },
};

/** Says why money can't leave the wallet yet, or that a bank account was added. Closes with `true` when the user taps the main button. */
@Component({
  selector: 'app-account-add-sucessfully-dialog',
  imports: [DialogComponent, PipeModule],
  template: `<app-dialog [title]="notice.title | notTranslate">
    {{ notice.content | notTranslate }}
    @if (canStartCheck) {
      <button class="btn line" type="button" (click)="dialog.close()">{{ 'not-now' | notTranslate }}</button>
    }
    <button class="btn" type="button" (click)="dismiss()">{{ notice.button | notTranslate }}</button>
  </app-dialog>`,
})
export class AccountAddSucessfullyDialogPage {
  private readonly events = inject(WalletEvents);
  readonly dialog = new Dialog<{ kycStatus?: KycStatus } | null>();
  /** Without a status, a bank account was added. */
  private readonly kycStatus = this.dialog.data?.kycStatus;

  /** The identity check hasn't started, or was rejected; the user can start it now or later. */
  readonly canStartCheck = this.kycStatus === 'NULL';
  readonly notice = this.canStartCheck ? kycPrompt() : NOTICES[this.kycStatus === 'PENDING' ? 'PENDING' : 'added'];

  dismiss(): void {
    this.events.report(TraderEventType.Payments_account_added, 'Payments Bank account addition Page');
    this.dialog.close(true);
  }
}
