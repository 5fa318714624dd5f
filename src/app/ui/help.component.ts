import { Component, inject, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { Overlays } from '@app/core/overlays';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { UsageGate } from '@app/services/usage-gate.service';

/** The button in an `app-head` that opens customer support over the page. */
@Component({
  selector: 'app-help',
  imports: [IonIcon, NotTranslatePipe],
  template: `<button class="ib" type="button" [attr.aria-label]="'help' | notTranslate" (click)="helpSupport('Help')">
    <ion-icon name="help-circle-outline" aria-hidden="true" />
  </button>`,
})
export class HelpComponent {
  /** The page's name in analytics events. */
  readonly page = input.required<string>();

  private readonly _aws = inject(AwsEventService);
  private readonly gate = inject(UsageGate);
  private readonly overlays = inject(Overlays);

  async helpSupport(buttonName: string): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent(TraderEventType.Need_help_CTA, { buttonName, sourcePage: this.page() });
    await this.overlays.modal('HelpSupportPage');
  }
}
