import { Component, inject } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { PipeModule } from '@app/pipe.module';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { DialogComponent } from '@app/ui/dialog.component';

/** Asks for confirmation before a recorded payment is rejected. Closes with true for yes. */
@Component({
  selector: 'app-transaction-reject-dialog',
  imports: [DialogComponent, PipeModule],
  template: `
    <app-dialog [title]="'reject-this-payment' | notTranslate">
      <p>{{ 'reject-this-payment-text' | notTranslate }}</p>
      @if (canStillArrive) {
        <p>{{ 'transfer-may-still-come' | notTranslate }}</p>
      }
      <button class="btn line" type="button" data-way-out (click)="popupClose()">{{ 'cancel' | notTranslate }}</button>
      <button class="btn bad" type="button" (click)="rejectTransaction()">{{ 'reject' | notTranslate }}</button>
    </app-dialog>
  `,
})
export class TransactionRejectDialogComponent {
  private readonly _aws = inject(AwsEventService);
  private readonly dialog = new Dialog<boolean>();
  /** Warns a seller that the transfer may still arrive. If they reject it too early, a lender may pay a second time. */
  readonly canStillArrive = this.dialog.data;

  popupClose(): void {
    this.dialog.close();
    this.report('Tap on Close');
  }
  rejectTransaction(): void {
    this.report('Tap on Accept');
    this.dialog.close(true);
  }
  private report(userAction: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: 'Transaction Reject Dialogue Page', userAction });
  }
}
