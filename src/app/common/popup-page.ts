import { Directive, inject } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { AwsEventService, type EventDetails } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';

/** A base class for pages that open over another page. */
@Directive()
export abstract class PopupPage {
  protected readonly util = inject(UtilService);
  protected readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);

  protected report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, details);
  }

  protected reportPopUp(sourcePage: string, userAction = 'Tap on Close'): void {
    this.report(TraderEventType.Pop_up_action, { sourcePage, userAction });
  }
}
