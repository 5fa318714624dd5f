import { Component } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { PipeModule } from '@app/pipe.module';
import { DialogComponent } from '@app/ui/dialog.component';

/** Says that a request in a UPI app can't be cancelled from here. Nothing opens this dialog: the waiting page says it itself. */
@Component({
  selector: 'app-upi-waiting-cancel-dialog',
  imports: [DialogComponent, PipeModule],
  template: `<app-dialog [title]="'request-stays-open' | notTranslate">
    {{ 'you-may-leave' | notTranslate }}
    <button class="btn" type="button" (click)="close()">{{ 'okay' | notTranslate }}</button>
  </app-dialog>`,
})
export class UpiWaitingCancelDialogComponent {
  private readonly dialog = new Dialog();

  constructor() {
    this.dialog.disableClose = true;
  }
  close(): void {
    this.dialog.close();
  }
}
