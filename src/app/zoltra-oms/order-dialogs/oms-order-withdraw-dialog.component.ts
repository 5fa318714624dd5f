import { Component } from '@angular/core';
import { PipeModule } from '@app/pipe.module';
import { BusyComponent } from '@app/ui/busy.component';
import { CommitmentComponent } from '@app/ui/commitment.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { OrderQuestion, type StatusChange } from './order-question';

/** Asks before an order, or the wish to close it, is taken back, and does so. */
@Component({
  selector: 'app-oms-order-withdraw-dialog',
  imports: [BusyComponent, CommitmentComponent, DialogComponent, OutcomeComponent, PipeModule],
  templateUrl: './order-question.html',
})
export class OmsOrderWithdrawDialogComponent extends OrderQuestion<StatusChange> {
  readonly yes = 'confirm';
  readonly text = this.data.bodyValue.status === 'Withdrawn' ? 'you-are-withdrawing-an-order' : 'you-are-withdrawing-a-closure';

  cancel(): void {
    this.leave();
  }
  confirm(): void {
    void this.change(this.data);
  }
}
