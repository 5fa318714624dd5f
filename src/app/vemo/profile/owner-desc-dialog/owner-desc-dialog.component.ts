import { Component } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { DialogComponent } from '@app/ui/dialog.component';

/** An owner's description of themselves, as plain text. */
@Component({
  selector: 'app-owner-desc-dialog',
  imports: [DialogComponent, NotTranslatePipe],
  template: `<app-dialog [title]="'description' | notTranslate" [close]="() => onNoClick()">
    <p class="small">{{ data }}</p>
  </app-dialog>`,
})
export class OwnerDescDialogComponent {
  private readonly dialog = new Dialog<string>();
  readonly data = this.dialog.data;

  onNoClick(): void {
    this.dialog.close();
  }
}
