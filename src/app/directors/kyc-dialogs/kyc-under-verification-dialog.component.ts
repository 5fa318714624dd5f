import { Component } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { PipeModule } from '@app/pipe.module';
import { DialogComponent } from '@app/ui/dialog.component';

/** The user's identity documents are being reviewed. */
@Component({
  selector: 'app-kyc-under-verification-dialog',
  imports: [DialogComponent, PipeModule],
  template: `<app-dialog [title]="'identity-is-checked' | notTranslate">
    {{ 'identity-is-checked-text' | notTranslate }}
    <button class="btn" type="button" (click)="dismiss()">{{ 'Okay' | notTranslate }}</button>
  </app-dialog>`,
})
export class KycUnderVerificationDialogComponent {
  private readonly dialog = new Dialog();

  dismiss(): void {
    this.dialog.close();
  }
}
