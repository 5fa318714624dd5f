import { Component, inject } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import { Outside } from '@app/device/outside';
import { PipeModule } from '@app/pipe.module';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { DialogComponent } from '@app/ui/dialog.component';

/** Tells the user that they can't continue without an update of the app. */
@Component({
  selector: 'app-app-version-update-popup',
  imports: [DialogComponent, PipeModule],
  template: `<app-dialog [title]="'Update the app' | notTranslate">
    <p>{{ 'This version can no longer be used. The new one is in the store.' | notTranslate }}</p>
    <button class="btn" type="button" (click)="updateCTA()">{{ 'Get the update' | notTranslate }}</button>
  </app-dialog>`,
})
export class AppVersionUpdatePopupComponent {
  private readonly _aws = inject(AwsEventService);
  private readonly outside = inject(Outside);
  /** The address of the new version in the app store. */
  readonly data = new Dialog<string>().data;

  updateCTA(): void {
    this._aws.triggerTraderEvent(TraderEventType.Update_CTA);
    this.outside.open(this.data);
  }
}
