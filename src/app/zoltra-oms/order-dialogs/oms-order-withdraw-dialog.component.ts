import { Component } from '@angular/core';
import { PipeModule } from '@app/pipe.module';
import { BusyComponent } from '@app/ui/busy.component';
import { CommitmentComponent } from '@app/ui/commitment.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { OrderConfirmDialog, type StatusChange } from './order-confirm-dialog';

/** Asks for confirmation, and then withdraws an order or the request to close it. */
@Component({
  selector: 'app-oms-order-withdraw-dialog',
  imports: [BusyComponent, CommitmentComponent, DialogComponent, OutcomeComponent, PipeModule],
  templateUrl: './order-confirm-dialog.html',
})
export class OmsOrderWithdrawDialogComponent extends OrderConfirmDialog<StatusChange> {
  private readonly isOrder = this.data.bodyValue.status === 'Withdrawn';
  readonly title = this.isOrder ? 'you-are-withdrawing-an-order' : 'you-are-withdrawing-a-closure';
  readonly yes = this.isOrder ? 'withdraw-order' : 'keep-order-open';

  cancel(): void {
    this.leave();
  }
  confirm(): void {
    void this.updateStatus(this.data);
  }
}
