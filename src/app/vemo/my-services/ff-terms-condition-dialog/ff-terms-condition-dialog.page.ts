import { Component, inject } from '@angular/core';
import { map } from 'rxjs';
import { Dialog } from '@app/core/dialog';
import { LoadedRecord } from '@app/core/loaded-record';
import type { TitledText } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { VorizApiService } from '@app/services/voriz-api.service';
import { AwaitedComponent } from '@app/ui/awaited.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { SkeletonComponent } from '@app/ui/skeleton.component';
import { TextComponent } from '@app/ui/text.component';

const TERMS_BY_PAGE = {
  FFLandingPage: { type: 'freight_forwarding_terms_conditions', sourcePage: 'FF-Landing Page' },
  BVLandingPage: { type: 'business_verification_terms_conditions', sourcePage: 'Business Verification Page' },
};

/** The terms and conditions of a service, as hosted by the platform. */
@Component({
  selector: 'app-ff-terms-condition-dialog',
  imports: [AwaitedComponent, DialogComponent, NotTranslatePipe, SkeletonComponent, TextComponent],
  template: `<app-dialog [title]="terms.value()?.title | notTranslate" [close]="() => dismiss()">
    @if (terms.value(); as terms) {
      <app-text [text]="terms.text | notTranslate" />
    } @else {
      <app-awaited [record]="terms"><app-skeleton kind="text" [count]="5" /></app-awaited>
    }
  </app-dialog>`,
})
export class FfTermsConditionDialogPage {
  private readonly voriz = inject(VorizApiService);
  private readonly _aws = inject(AwsEventService);
  private readonly dialog = new Dialog<{ type: keyof typeof TERMS_BY_PAGE }>();
  private readonly source = TERMS_BY_PAGE[this.dialog.data.type];

  readonly termsConditions = () => this.voriz.vorizZoltraService<TitledText>({ type: this.source.type }).pipe(map(({ value }) => value));
  readonly terms = new LoadedRecord(this.termsConditions);

  constructor() {
    this.dialog.disableClose = true;
  }
  dismiss(): void {
    this.dialog.close();
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: this.source.sourcePage, userAction: 'Tap on Close' });
  }
}
