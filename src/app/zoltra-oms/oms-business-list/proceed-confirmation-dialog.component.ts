import { Component, inject, signal } from '@angular/core';
import { tap } from 'rxjs';
import { Dialog } from '@app/core/dialog';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { isDropped } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { Counterparty } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BusyComponent } from '@app/ui/busy.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { OutcomeComponent } from '@app/ui/outcome.component';

const PAGE = 'Proceed Confirmation Dialogue';

/** Opens before an order with an unconnected business, and offers to send it a connection request. Closes with true to continue. */
@Component({
  selector: 'app-proceed-confirmation-dialog',
  imports: [BusyComponent, DialogComponent, OutcomeComponent, PipeModule],
  template: `
    <app-dialog [title]="title">
      <p>{{ 'order-without-connection-text' | notTranslate }}</p>
      <label class="check">
        <input type="checkbox" [checked]="isSendRequest()" (change)="checkboxClick(!isSendRequest())" />
        <span>{{ 'send-a-connection-request-too' | notTranslate }}</span>
      </label>
      <app-outcome [sending]="sending" />
      <button class="btn line" type="button" data-way-out [disabled]="sending.isBusy()" (click)="popupClose()">
        {{ 'cancel' | notTranslate }}
      </button>
      <button class="btn" type="button" [appBusy]="sending.isBusy()" (click)="connectionRequestRes()">
        {{ 'continue' | notTranslate }}
      </button>
    </app-dialog>
  `,
})
export class ProceedConfirmationDialogComponent {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly dialog = new Dialog<Counterparty>();
  private readonly business = this.dialog.data;

  readonly title = translate('not-connected-yet', { name: this.business.business_name });
  readonly sending = new Sending({ waiting: new PendingRequest() });
  readonly isSendRequest = signal(true);

  checkboxClick(isTicked: boolean): void {
    this.isSendRequest.set(isTicked);
  }
  popupClose(): void {
    this.report('Tab On Cancel');
    this.dialog.close();
  }
  async connectionRequestRes(): Promise<void> {
    if (!this.isSendRequest()) return this.dialog.close(true);
    this.report('Tab On Confirm');
    // A refused connection request doesn't stop the order. The dialog only stays open if trying again can help: after a dropped
    // connection, or while the business may still send such requests.
    const orderAnyway = (failure: { error?: { addon_detail?: { remaining_count?: number } } }) => {
      const canTryAgain = isDropped(failure) || !!failure.error?.addon_detail?.remaining_count;
      if (!canTryAgain) this.dialog.close(true);
    };
    const request = this.web.connectionCreate(this.business.organization_id?._id ?? '').pipe(tap({ error: orderAnyway }));
    if ((await this.sending.send(request)) === undefined) return;
    void this.util.presentToast(translate('Connection sent successfully'));
    this.dialog.close(true);
  }

  private report(userAction: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Add_order_business, { userAction, sourcePage: `${PAGE} Page` });
  }
}
