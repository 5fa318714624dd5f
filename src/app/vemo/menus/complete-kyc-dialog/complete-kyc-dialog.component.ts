import { Component } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { PipeModule } from '@app/pipe.module';

/** Asks the user to complete the KYC of their business. Closes with true if they want to. */
@Component({
  selector: 'app-complete-kyc-dialog',
  imports: [PipeModule],
  template: `<div class="dialog">
    <h2>{{ 'complete-kyc' | notTranslate }}</h2>
    <p class="dialog-text">{{ 'complete-kyc-dialog-text' | notTranslate }}</p>
    <button class="btn" type="button" (click)="kycFormRedirection()">{{ 'complete-kyc' | notTranslate }}</button>
    <button class="btn text" type="button" data-way-out (click)="close()">{{ 'not-now' | notTranslate }}</button>
  </div>`,
})
export class CompleteKycDialogComponent {
  private readonly dialog = new Dialog();

  close(): void {
    this.dialog.close();
  }
  kycFormRedirection(): void {
    this.dialog.close(true);
  }
}
