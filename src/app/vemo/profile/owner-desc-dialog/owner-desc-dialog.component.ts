import { Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { DialogComponent } from '@app/ui/dialog.component';

/** What an owner says of themselves, as it was typed. */
@Component({
  selector: 'app-owner-desc-dialog',
  imports: [DialogComponent, NotTranslatePipe],
  template: `<app-dialog [title]="'description' | notTranslate" (closed)="onNoClick()">
    <p class="small">{{ data }}</p>
  </app-dialog>`,
})
export class OwnerDescDialogComponent {
  readonly data = inject<string>(MAT_DIALOG_DATA);
  private readonly dialog = inject(MatDialogRef);

  onNoClick(): void {
    this.dialog.close();
  }
}
