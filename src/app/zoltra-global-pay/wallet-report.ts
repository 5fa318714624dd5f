import { inject, Injectable } from '@angular/core';
import { AwsEventService } from '@app/services/event/aws-event.service';
import type { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';

/** Reports what somebody does with the wallet, one line a tap: `this.report.tell(TraderEventType.Payments_home, 'Payments Footer')`. */
@Injectable({ providedIn: 'root' })
export class WalletReport {
  private readonly _aws = inject(AwsEventService);
  private readonly util = inject(UtilService);

  tell(type: TraderEventType, sourcePage: string, phoneNumber = this.util.getPaymentVerifiedPhoneNumber()): void {
    this._aws.triggerTraderEvent(type, { sourcePage, phoneNumber });
  }
}
