import { inject, Injectable } from '@angular/core';
import { AwsEventService } from '@app/services/event/aws-event.service';
import type { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';

/** Reports what the user does in the wallet, together with the wallet's phone number. */
@Injectable({ providedIn: 'root' })
export class WalletEvents {
  private readonly _aws = inject(AwsEventService);
  private readonly util = inject(UtilService);

  report(type: TraderEventType, sourcePage: string, phoneNumber = this.util.getPaymentVerifiedPhoneNumber()): void {
    this._aws.triggerTraderEvent(type, { sourcePage, phoneNumber });
  }
}
