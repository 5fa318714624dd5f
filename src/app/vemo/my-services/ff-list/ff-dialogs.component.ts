import { Component, inject } from '@angular/core';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { sentences } from '@app/core/words';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { OrdersService } from '@app/services/orders.service';
import { BusyComponent } from '@app/ui/busy.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { hoursText, type WorkingHoursConfig } from '../working-hours';
import { FreightDesk } from './freight-desk';

/** A lane by its names, as the freight desk hears of it. */
export interface LaneNotice {
  origin_port: string;
  destination_port: string;
  container_type: string;
}

/** For a lane without a price: call the freight desk, or be called. */
@Component({
  selector: 'app-ff-connect-call-dialog',
  imports: [BusyComponent, DialogComponent, NotTranslatePipe],
  template: `<app-dialog [title]="'talk-to-the-freight-desk' | notTranslate" (closed)="onNoClick()">
    @if (lane.origin_port && lane.destination_port) {
      {{ 'desk-finds-your-lane' | notTranslate: { from: lane.origin_port, to: lane.destination_port } }}
    }
    <button class="btn line" type="button" (click)="onClickGetCallus()">{{ 'call-us' | notTranslate }}</button>
    <button class="btn" type="button" [appBusy]="desk.isAsking" (click)="getCallBack()">{{ 'call-me-back' | notTranslate }}</button>
  </app-dialog>`,
})
export class FfConnectCallDialogComponent {
  readonly lane = inject<LaneNotice>(MAT_DIALOG_DATA);
  readonly desk = new FreightDesk();
  private readonly dialog = inject<MatDialogRef<FfConnectCallDialogComponent>>(MatDialogRef);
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
  onNoClick(): void {
    this.dialog.close();
  }
  private report(): void {
    this._aws.triggerTraderEvent(TraderEventType.FF_price_actions, { sourcePage: 'FF Connect Call dialogue Page' });
  }
}

/** The desk has heard that somebody wants to be called. */
@Component({
  selector: 'app-ff-call-received-dialog',
  imports: [DialogComponent, NotTranslatePipe],
  template: `<app-dialog>
    {{ text }}
    <button class="btn" type="button" (click)="onNoClick()">{{ 'okay' | notTranslate }} !</button>
  </app-dialog>`,
})
export class FfCallReceivedDialogComponent {
  readonly text = sentences(
    'your-callback-request-has-been-received',
    inject<{ isLater: boolean }>(MAT_DIALOG_DATA).isLater
      ? 'please-expect-a-call-when-we-are-back'
      : 'please-expect-a-call-from-us-in-next-30mins',
  );
  private readonly dialog = inject<MatDialogRef<FfCallReceivedDialogComponent>>(MatDialogRef);
  onNoClick(): void {
    this.dialog.close();
  }
}

/** Nobody is at the desk now. */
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
  private readonly dialog = inject<MatDialogRef<WorkingHourDialogComponent>>(MatDialogRef);
  private readonly config = inject<WorkingHoursConfig>(MAT_DIALOG_DATA);
  readonly hours = hoursText(this.config);
  onNoClick(): void {
    this.dialog.close();
  }
}
