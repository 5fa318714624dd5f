import { Component, inject } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { PipeModule } from '@app/pipe.module';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { DialogComponent } from '@app/ui/dialog.component';
import type { KycStatus } from '../wallet-kyc';
import { WalletReport } from '../wallet-report';

/** What it is about, why, and the word on the button. */
const NOTICES = {
  NULL: ['kyc-verification-is-required', 'kyc-required-text', 'start'],
  PENDING: ['kyc-verification-is-under-progress', 'kyc-under-progress-text', 'okay'],
  added: ['account-added-successfully', 'your-bank-account-has-been-added-successfully', 'okay'],
} as const;

/** Why money can't leave the wallet yet, or that a bank account was added. Closes with true on its button. */
@Component({
  selector: 'app-account-add-sucessfully-dialog',
  imports: [DialogComponent, PipeModule],
  template: `<app-dialog [title]="title | notTranslate">
    {{ content | notTranslate }}
    @if (isOpen) {
      <button class="btn line" type="button" (click)="dialog.close()">{{ 'not-now' | notTranslate }}</button>
    }
    <button class="btn" type="button" (click)="dismiss()">{{ button | notTranslate }}</button>
  </app-dialog>`,
})
export class AccountAddSucessfullyDialogPage {
  private readonly report = inject(WalletReport);
  readonly dialog = new Dialog<{ kycStatus?: KycStatus } | null>();
  private readonly kycStatus = this.dialog.data?.kycStatus;

  /** The check hasn't begun, and the user may do it now or later. */
  readonly isOpen = this.kycStatus === 'NULL';
  readonly title: string;
  readonly content: string;
  readonly button: string;

  constructor() {
    const notice = this.kycStatus === 'NULL' || this.kycStatus === 'PENDING' ? this.kycStatus : 'added';
    [this.title, this.content, this.button] = NOTICES[notice];
  }
  dismiss(): void {
    this.report.tell(TraderEventType.Payments_account_added, 'Payments Bank account addition Page');
    this.dialog.close(true);
  }
}
