import { Component, inject } from '@angular/core';
import { PipeModule } from '@app/pipe.module';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { BusyComponent } from '@app/ui/busy.component';
import { CommitmentComponent } from '@app/ui/commitment.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { OrderQuestion, type StatusChange } from './order-question';

interface AmendmentRejection {
  bodyValue: { input: { id: number; amendmentStatus: 'Rejected' } };
  amendmentStatus?: string;
}

/** Asks before an order, its closure or a change of it is rejected, and does so. */
@Component({
  selector: 'app-oms-order-reject-dialog',
  imports: [BusyComponent, CommitmentComponent, DialogComponent, OutcomeComponent, PipeModule],
  templateUrl: './order-question.html',
})
export class OmsOrderRejectDialogComponent extends OrderQuestion<StatusChange | AmendmentRejection> {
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
    void (isAmendment(data) ? this.send(this.orders.amendmentUpdateStatus(data.bodyValue)) : this.change(data));
  }
  private report(userAction: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: 'Oms order reject dialog Page', userAction });
  }
}

/** A change of an order names its decision; an order that is rejected has no part in that. */
const isAmendment = (data: StatusChange | AmendmentRejection): data is AmendmentRejection =>
  !!data.bodyValue.input && 'amendmentStatus' in data.bodyValue.input;
