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
  private readonly isOrder = this.data.bodyValue.status === 'Withdrawn';
  readonly title = this.isOrder ? 'you-are-withdrawing-an-order' : 'you-are-withdrawing-a-closure';
  readonly yes = this.isOrder ? 'withdraw-order' : 'keep-order-open';

  cancel(): void {
    this.leave();
  }
  confirm(): void {
    void this.change(this.data);
  }
}
