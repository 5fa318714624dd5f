import { Component, inject } from '@angular/core';
import { PipeModule } from '@app/pipe.module';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { BusyComponent } from '@app/ui/busy.component';
import { CommitmentComponent } from '@app/ui/commitment.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { OrderConfirmDialog, type StatusChange } from './order-confirm-dialog';

interface AmendmentRejection {
  bodyValue: { input: { id: number; amendmentStatus: 'Rejected' } };
  amendmentStatus?: string;
}

/** Asks for confirmation, and then rejects an order, its closure or a change of it. */
@Component({
  selector: 'app-oms-order-reject-dialog',
  imports: [BusyComponent, CommitmentComponent, DialogComponent, OutcomeComponent, PipeModule],
  templateUrl: './order-confirm-dialog.html',
})
export class OmsOrderRejectDialogComponent extends OrderConfirmDialog<StatusChange | AmendmentRejection> {
  private readonly _aws = inject(AwsEventService);

  private readonly keepsOpen = !isAmendment(this.data) && this.data.bodyValue.status === 'Confirmed';
  readonly yes = this.keepsOpen ? 'keep-order-open' : 'reject';
  get title(): string {
    if (isAmendment(this.data)) return 'you-are-sure-rejecting-an-amendment-request';
    return this.keepsOpen ? 'you-are-rejecting-an-closure-request' : 'you-are-rejecting-an-order-request';
  }

  cancel(): void {
    this.report('Tap on Cancel');
    this.leave();
  }
  confirm(): void {
    this.report('Tap on Confirm');
    const { data } = this;
    void (isAmendment(data) ? this.send(this.orders.amendmentUpdateStatus(data.bodyValue)) : this.updateStatus(data));
  }
  private report(userAction: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: 'Oms order reject dialog Page', userAction });
  }
}

/** Only the rejection of a change has an `amendmentStatus`. */
const isAmendment = (data: StatusChange | AmendmentRejection): data is AmendmentRejection =>
  !!data.bodyValue.input && 'amendmentStatus' in data.bodyValue.input;
