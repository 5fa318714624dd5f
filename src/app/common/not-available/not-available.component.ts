import { Component, inject } from '@angular/core';
import { MatDialogRef } from '@angular/material/dialog';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { DialogComponent } from '@app/ui/dialog.component';

/** Opens in place of a dialog that isn't there yet. */
@Component({
  selector: 'app-not-available-dialog',
  imports: [DialogComponent, NotTranslatePipe],
  template: `<app-dialog [title]="'not-available-yet' | notTranslate">
    {{ 'this-page-is-being-built' | notTranslate }}
    <button class="btn line" type="button" (click)="dialog.close()">{{ 'close' | notTranslate }}</button>
  </app-dialog>`,
})
export class NotAvailableComponent {
  readonly dialog = inject<MatDialogRef<NotAvailableComponent>>(MatDialogRef);
}
