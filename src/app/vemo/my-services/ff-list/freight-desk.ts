import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { rememberPage } from '@app/core/remember-page';
import { Sending } from '@app/core/sending';
import { tapMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { Hosted } from '@app/records/hosted';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { isDeskOpen, DEFAULT_HOURS, type WorkingHoursConfig } from '../working-hours';

/** The contacts and working hours of the freight desk, the platform's team that helps to find a freight price. */
export class FreightDesk {
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);

  hoursAndDay = DEFAULT_HOURS;
  defaultNumber = '';
  ffhelpcall?: { whatsapp_no?: string };
  readonly callbackRequest = new Sending({ messageFor: tapMessage, waiting: new PendingRequest() });

  load(): void {
    const ignore = () => undefined;
    this.voriz
      .vorizZoltraService<{ phone_no: string }>({ type: 'ff_help' })
      .subscribe({ next: ({ value }) => (this.defaultNumber = value?.phone_no ?? ''), error: ignore });
    this.voriz
      .zoltraSystemConfig<Hosted<WorkingHoursConfig>>({ key: 'working-hours' })
      .subscribe({ next: ({ value }) => (this.hoursAndDay = value ?? DEFAULT_HOURS), error: ignore });
    this.voriz
      .vorizZoltraService<{ whatsapp_no?: string }>({ type: 'ff_help_call' })
      .subscribe({ next: ({ value }) => (this.ffhelpcall = value), error: ignore });
  }

  /** Whether the freight desk is closed now. */
  get isDisabled(): boolean {
    return !isDeskOpen(Date.now(), this.hoursAndDay);
  }
  call(): void {
    if (this.isDisabled) void this.overlays.dialog('WorkingHourDialogComponent', this.hoursAndDay);
    else if (this.defaultNumber) this.outside.call(this.defaultNumber);
    else this.handleMissingNumber();
  }
  whatsapp(): void {
    const chat = this.ffhelpcall?.whatsapp_no;
    if (chat) this.outside.whatsapp(chat);
    else this.handleMissingNumber();
  }
  /** The number hasn't loaded: says so, and loads it again for the next tap. */
  private handleMissingNumber(): void {
    void this.util.presentToast(translate('did-not-load'));
    this.load();
  }
  /** Sends a callback request and confirms it to the user. */
  async callBack(request: Observable<unknown>): Promise<void> {
    const isHere = rememberPage();
    if ((await this.callbackRequest.send(request)) === undefined) return;
    if (!isHere()) return this.util.presentToast(translate('your-callback-request-has-been-received'));
    void this.overlays.dialog('FfCallReceivedDialogComponent', { isLater: this.isDisabled });
  }
}
