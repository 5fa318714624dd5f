import { Directive, ElementRef, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { type Observable } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import type { Leavable } from '@app/auth/guard/confirmation.guard';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { nextTierKey } from '@app/core/usage-limit';
import { PageExit } from '@app/core/page-exit';
import { AwsEventService, type EventDetails } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { editErrorMessage } from '@app/vemo/business-editor/edit-error-message';

/**
 * The base of the forms for the next tier. The user submits a form or saves it as a draft on the server, and gets back to the checklist.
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
  readonly checklistPage = `${routingURL.UpgradeBenefitsPage}/${this.task_key}`;
  readonly sending = new Sending({ messageFor: editErrorMessage, waiting: new PendingRequest() });

  /** The button whose request is running. */
  readonly busyButton = signal<'draft' | 'submit' | undefined>(undefined);
  /** Whether leaving the form needs a confirmation. */
  isSaveAsDraftOrSubmit = true;
  private readonly exit = new PageExit({ isUnsaved: () => this.isSaveAsDraftOrSubmit });

  private isAway = false;

  ionViewWillEnter(): void {
    this.isAway = false;
  }
  ionViewWillLeave(): void {
    this.isAway = true;
  }
  canDeactivate(): Promise<boolean> {
    return this.exit.canLeave();
  }

  /** Sends the form or its draft, and returns to the checklist. False if that has failed. */
  protected async send(button: 'draft' | 'submit', request: Observable<unknown>, done: () => unknown): Promise<boolean> {
    this.busyButton.set(button);
    const isSent = await this.sending.send(async () => {
      if (!(await this.sending.waiting.send(request))) return false;
      this.isSaveAsDraftOrSubmit = false;
      await done();
      // If the user has already left the form, they stay where they are.
      if (!this.isAway) await this.nav.navigateBack([`/${routingURL.UpgradeBenefitsPage}`, this.task_key]);
      return true;
    });
    this.busyButton.set(undefined);
    return !!isSent;
  }

  protected report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, details);
  }
}
