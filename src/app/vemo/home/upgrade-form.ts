import { Directive, ElementRef, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { type Observable } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import type { Leavable } from '@app/auth/guard/confirmation.guard';
import { Patience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { nextTierKey } from '@app/core/usage-limit';
import { WayOut } from '@app/core/way-out';
import { BAR } from '@app/device/status-bar';
import { AwsEventService, type EventDetails } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { refusedChange } from '@app/vemo/business-editor/refused-change';

/**
 * What the forms on the way to the next tier share. Each is sent, or saved as a draft on the platform, and then leads back to
 * the checklist. What was typed stays on the phone as well, until one of both has worked.
 */
@Directive()
export abstract class UpgradeForm implements Leavable {
  protected readonly web = inject(WebService);
  protected readonly util = inject(UtilService);
  protected readonly auth = inject(AuthService);
  protected readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  protected readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly task_key = inject(ActivatedRoute).snapshot.queryParamMap.get('task_key') || nextTierKey() || '';
  readonly checklist = `${routingURL.UpgradeBenefitsPage}/${this.task_key}`;
  readonly sending = new Sending({ say: refusedChange, waiting: new Patience() });

  /** Which of the two buttons is at work. */
  readonly working = signal<'draft' | 'submit' | undefined>(undefined);
  /** Leaving is asked about until the platform has what was typed. */
  isSaveAsDraftOrSubmit = true;
  private readonly way = new WayOut({ isUnsaved: () => this.isSaveAsDraftOrSubmit });

  private isAway = false;

  ionViewWillEnter(): void {
    this.isAway = false;
    this.util.getStatusBar(BAR.silver);
    this.util.getStatusBartext();
  }
  ionViewWillLeave(): void {
    this.isAway = true;
  }
  canDeactivate(): Promise<boolean> {
    return this.way.mayLeave();
  }

  /** Sends the form, or its draft, and leads back to the checklist. False when it stays. */
  protected async send(button: 'draft' | 'submit', request: Observable<unknown>, done: () => unknown): Promise<boolean> {
    this.working.set(button);
    const isSent = await this.sending.send(async () => {
      // Nobody is taken back who has gone on.
      if (!(await this.sending.waiting.answer(request))) return false;
      this.isSaveAsDraftOrSubmit = false;
      await done();
      // Whoever has gone on isn't taken elsewhere any more.
      if (!this.isAway) await this.nav.navigateBack([`/${routingURL.UpgradeBenefitsPage}`, this.task_key]);
      return true;
    });
    this.working.set(undefined);
    return !!isSent;
  }

  protected report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, details);
  }
}
