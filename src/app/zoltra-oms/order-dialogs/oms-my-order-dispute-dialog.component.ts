import { Component } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import { DialogComponent } from '@app/ui/dialog.component';

/** Says that a dispute was raised, and what comes next. */
@Component({
  selector: 'app-oms-my-order-dispute-dialog',
  imports: [DialogComponent, PipeModule],
  template: `
    <app-dialog [title]="'dispute-raised' | notTranslate">
      <p>{{ text }}</p>
      <button class="btn" type="button" (click)="dialog.close(true)">{{ 'okay' | notTranslate }}</button>
    </app-dialog>
  `,
})
export class OmsMyOrderDisputeDialogComponent {
  readonly dialog = new Dialog<string>();
  readonly text = translate('dispute-raised-text', { number: this.dialog.data });
}
