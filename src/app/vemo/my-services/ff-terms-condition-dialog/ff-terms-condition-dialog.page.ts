import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { Dialog } from '@app/core/dialog';
import { Loaded } from '@app/core/loaded';
import type { Point } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { VorizApiService } from '@app/services/voriz-api.service';
import { AwaitedComponent } from '@app/ui/awaited.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { SkeletonComponent } from '@app/ui/skeleton.component';
import { TextComponent } from '@app/ui/text.component';

const OF = {
  FFLandingPage: { type: 'freight_forwarding_terms_conditions', sourcePage: 'FF-Landing Page' },
  BVLandingPage: { type: 'business_verification_terms_conditions', sourcePage: 'Business Verification Page' },
};

/** What holds for a service, as the platform has written it. */
@Component({
  selector: 'app-ff-terms-condition-dialog',
  imports: [AwaitedComponent, DialogComponent, NotTranslatePipe, SkeletonComponent, TextComponent],
  template: `<app-dialog [title]="terms.value()?.title | notTranslate" [closed]="() => dismiss()">
    @if (terms.value(); as terms) {
      <app-text [text]="terms.text | notTranslate" />
    } @else {
      <app-awaited [of]="terms"><app-skeleton kind="text" [count]="5" /></app-awaited>
    }
  </app-dialog>`,
})
export class FfTermsConditionDialogPage {
  private readonly voriz = inject(VorizApiService);
  private readonly _aws = inject(AwsEventService);
  private readonly dialog = new Dialog<{ type: keyof typeof OF }>();
  private readonly of = OF[this.dialog.data.type];

  readonly termsConditions = () => this.voriz.vorizZoltraService<Point>({ type: this.of.type }).pipe(map(({ value }) => value));
  readonly terms = new Loaded(this.termsConditions);

  constructor() {
    this.dialog.disableClose = true;
  }
  dismiss(): void {
    this.dialog.close();
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: this.of.sourcePage, userAction: 'Tap on Close' });
  }
}
