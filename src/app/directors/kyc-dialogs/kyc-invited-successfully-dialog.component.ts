import { Component, inject } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { PipeModule } from '@app/pipe.module';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { DialogComponent } from '@app/ui/dialog.component';

/** Confirms that the directors were invited. Closes with `true` when the user confirms or starts their own check. */
@Component({
  selector: 'app-kyc-invited-successfully-dialog',
  imports: [DialogComponent, PipeModule],
  template: `<app-dialog [title]="(isAlone ? 'show-who-you-are' : 'directors-are-invited') | notTranslate">
    {{ text | notTranslate }}
    @if (isDirectorApplied) {
      <button class="btn line" type="button" data-way-out (click)="close()">{{ 'do-it-later' | notTranslate }}</button>
    }
    <button class="btn" type="button" (click)="getKycVerified()">
      {{ (isDirectorApplied ? 'start-my-check' : 'Ok') | notTranslate }}
    </button>
  </app-dialog>`,
})
export class KycInvitedSuccessfullyDialogComponent {
  private readonly dialog = new Dialog<boolean | 'alone'>();
  private readonly _aws = inject(AwsEventService);
  /** Whether the user is one of the directors, or 'alone' if they are the only one. */
  readonly isDirectorApplied = this.dialog.data;
  readonly isAlone = this.isDirectorApplied === 'alone';

  get text(): string {
    if (this.isAlone) return 'own-check-text';
    return this.isDirectorApplied ? 'directors-are-invited-your-turn' : 'directors-are-invited-text';
  }

  getKycVerified(): void {
    this.dialog.close(true);
    this._aws.triggerTraderEvent(TraderEventType.Start_your_KYC_verification_CTA, {
      buttonName: 'Tap on got-it',
      sourcePage: 'kyc invited successfully Page',
    });
  }
  close(): void {
    this.dialog.close();
  }
}
