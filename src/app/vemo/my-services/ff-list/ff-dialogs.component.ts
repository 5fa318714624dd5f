import { Component, inject } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { sentences } from '@app/core/words';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { OrdersService } from '@app/services/orders.service';
import { BusyComponent } from '@app/ui/busy.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { hoursText, type WorkingHoursConfig } from '../working-hours';
import { FreightDesk } from './freight-desk';

/** A lane with the names of its ports, as sent to the freight desk. */
export interface LaneNames {
  origin_port: string;
  destination_port: string;
  container_type: string;
}

/** For a lane without a price: offers to call the freight desk, to be called back, or to ask for quotes, which closes it with `true`. */
@Component({
  selector: 'app-ff-connect-call-dialog',
  imports: [BusyComponent, DialogComponent, NotTranslatePipe],
  template: `<app-dialog [title]="'tell-us-your-lane' | notTranslate" [close]="() => onNoClick()">
    @if (lane.origin_port && lane.destination_port) {
      {{ 'desk-finds-your-lane' | notTranslate: { from: lane.origin_port, to: lane.destination_port } }}
    }
    <button class="btn line" type="button" (click)="onClickGetCallus()">{{ 'call-us' | notTranslate }}</button>
    <button class="btn line" type="button" [appBusy]="desk.callbackRequest.isBusy()" (click)="getCallBack()">
      {{ 'call-me-back' | notTranslate }}
    </button>
    <button class="btn" type="button" (click)="askForQuotes()">{{ 'ask-for-freight' | notTranslate }}</button>
  </app-dialog>`,
})
export class FfConnectCallDialogComponent {
  private readonly dialog = new Dialog<LaneNames>();
  readonly lane = this.dialog.data;
  readonly desk = new FreightDesk();
  private readonly orders = inject(OrdersService);
  private readonly _aws = inject(AwsEventService);

  constructor() {
    this.desk.load();
  }
  onClickGetCallus(): void {
    this.report();
    this.desk.call();
  }
  getCallBack(): void {
    this.report();
    void this.desk.callBack(this.orders.triggerTellUsMailFFList(this.lane));
  }
  askForQuotes(): void {
    this.dialog.close(true);
  }
  onNoClick(): void {
    this.dialog.close();
  }
  private report(): void {
    this._aws.triggerTraderEvent(TraderEventType.FF_price_actions, { sourcePage: 'FF Connect Call dialogue Page' });
  }
}

/** Confirms that the freight desk has received the callback request. */
@Component({
  selector: 'app-ff-call-received-dialog',
  imports: [DialogComponent, NotTranslatePipe],
  template: `<app-dialog>
    {{ text }}
    <button class="btn" type="button" (click)="onNoClick()">{{ 'okay' | notTranslate }} !</button>
  </app-dialog>`,
})
export class FfCallReceivedDialogComponent {
  private readonly dialog = new Dialog<{ isLater: boolean }>();
  readonly text = sentences(
    'your-callback-request-has-been-received',
    this.dialog.data.isLater ? 'please-expect-a-call-when-we-are-back' : 'please-expect-a-call-from-us-in-next-30mins',
  );
  onNoClick(): void {
    this.dialog.close();
  }
}

/** Shows the working hours when the freight desk is closed. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'working-hour-dialog',
  imports: [DialogComponent, NotTranslatePipe],
  template: `<app-dialog [title]="'nobody-at-the-desk' | notTranslate">
    {{ hours }}
    <button class="btn" type="button" (click)="onNoClick()">{{ 'okay' | notTranslate }}</button>
  </app-dialog>`,
})
export class WorkingHourDialogComponent {
  private readonly dialog = new Dialog<WorkingHoursConfig>();
  readonly hours = hoursText(this.dialog.data);
  onNoClick(): void {
    this.dialog.close();
  }
}
