import { Component, inject } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { PipeModule } from '@app/pipe.module';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { CommitmentComponent } from '@app/ui/commitment.component';
import { DialogComponent } from '@app/ui/dialog.component';
import type { StatusChange } from './order-confirm-dialog';

/** Shows what is still open, such as the delivery, before a paid order is closed. Closes with the request that it was given, for the opener to send. */
@Component({
  selector: 'app-oms-close-order-dialog',
  imports: [CommitmentComponent, DialogComponent, PipeModule],
  template: `
    <app-dialog [title]="'you-are-closing-an-order' | notTranslate">
      @if (data.about) {
        <app-commitment [commitment]="data.about" />
      }
      <button class="btn line" type="button" data-way-out (click)="cancel()">{{ 'cancel' | notTranslate }}</button>
      <button class="btn" type="button" (click)="confirm()">{{ 'close-order' | notTranslate }}</button>
    </app-dialog>
  `,
})
export class OmsCloseOrderDialogComponent {
  private readonly _aws = inject(AwsEventService);
  private readonly dialog = new Dialog<StatusChange>();
  readonly data = this.dialog.data;

  cancel(): void {
    this.dialog.close();
    this.report('Tap on Close');
  }
  confirm(): void {
    this.dialog.close(this.data.bodyValue);
    this.report('Tap on Confirm');
  }
  private report(userAction: string): void {
    const sourcePage = 'Oms Close Order Dialogue';
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage, userAction });
  }
}
