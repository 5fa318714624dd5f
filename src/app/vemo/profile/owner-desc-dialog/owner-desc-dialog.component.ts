import { Component } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { DialogComponent } from '@app/ui/dialog.component';

/** What an owner says of themselves, as it was typed. */
@Component({
  selector: 'app-owner-desc-dialog',
  imports: [DialogComponent, NotTranslatePipe],
  template: `<app-dialog [title]="'description' | notTranslate" [closed]="() => onNoClick()">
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
