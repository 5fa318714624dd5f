import { Component, inject } from '@angular/core';
import { MatDialogModule, MatDialogRef } from '@angular/material/dialog';
import { PipeModule } from '@app/pipe.module';
import { DialogComponent } from '@app/ui/dialog.component';

/** Somebody is looking at what the user has sent to prove who they are. */
@Component({
  selector: 'app-kyc-under-verification-dialog',
  imports: [DialogComponent, MatDialogModule, PipeModule],
  template: `<app-dialog [title]="'identity-is-checked' | notTranslate">
    {{ 'identity-is-checked-text' | notTranslate }}
    <button class="btn" type="button" (click)="dismiss()">{{ 'Okay' | notTranslate }}</button>
  </app-dialog>`,
})
export class KycUnderVerificationDialogComponent {
  private readonly dialog = inject<MatDialogRef<KycUnderVerificationDialogComponent>>(MatDialogRef);

  dismiss(): void {
    this.dialog.close();
  }
}
