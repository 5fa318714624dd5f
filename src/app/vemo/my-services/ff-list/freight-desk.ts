import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { rememberPage } from '@app/core/remember-page';
import { Sending } from '@app/core/sending';
import { tapMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { Hosted } from '@app/records/hosted';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { isAtWork, USUAL_HOURS, type WorkingHoursConfig } from '../working-hours';

/** How people reach the freight desk, and when somebody is there. */
export class FreightDesk {
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);

  hoursAndDay = USUAL_HOURS;
  defaultNumber = '';
  ffhelpcall?: { whatsapp_no?: string };
  readonly asking = new Sending({ say: tapMessage, waiting: new Patience() });

  load(): void {
    const ignore = () => undefined;
    this.voriz
      .vorizZoltraService<{ phone_no: string }>({ type: 'ff_help' })
      .subscribe({ next: ({ value }) => (this.defaultNumber = value?.phone_no ?? ''), error: ignore });
    this.voriz
      .zoltraSystemConfig<Hosted<WorkingHoursConfig>>({ key: 'working-hours' })
      .subscribe({ next: ({ value }) => (this.hoursAndDay = value ?? USUAL_HOURS), error: ignore });
    this.voriz
      .vorizZoltraService<{ whatsapp_no?: string }>({ type: 'ff_help_call' })
      .subscribe({ next: ({ value }) => (this.ffhelpcall = value), error: ignore });
  }

  /** Nobody is there now. */
  get isDisabled(): boolean {
    return !isAtWork(Date.now(), this.hoursAndDay);
  }
  call(): void {
    if (this.isDisabled) void this.overlays.dialog('WorkingHourDialogComponent', this.hoursAndDay);
    else if (this.defaultNumber) this.outside.call(this.defaultNumber);
    else this.miss();
  }
  whatsapp(): void {
    const chat = this.ffhelpcall?.whatsapp_no;
    if (chat) this.outside.whatsapp(chat);
    else this.miss();
  }
  /** The number isn't there. With the next tap it may be. */
  private miss(): void {
    void this.util.presentToast(translate('did-not-load'));
    this.load();
  }
  /** Says that somebody will call once the desk has heard of it. */
  async callBack(request: Observable<unknown>): Promise<void> {
    const isHere = rememberPage();
    if ((await this.asking.send(request)) === undefined) return;
    if (!isHere()) return this.util.presentToast(translate('your-callback-request-has-been-received'));
    void this.overlays.dialog('FfCallReceivedDialogComponent', { isLater: this.isDisabled });
  }
}
