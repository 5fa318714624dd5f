import { Component, inject } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { DialogComponent } from '@app/ui/dialog.component';

/** Opens in place of a dialog that isn't there yet. */
@Component({
  selector: 'app-not-available-dialog',
  imports: [DialogComponent],
  template: `<app-dialog title="Not available yet">
    This part of the app is still being built.
    <button class="btn line" type="button" (click)="dialog.close()">Close</button>
  </app-dialog>`,
})
export class NotAvailableComponent {
  readonly dialog = inject<MatDialogRef<NotAvailableComponent>>(MatDialogRef);
}
