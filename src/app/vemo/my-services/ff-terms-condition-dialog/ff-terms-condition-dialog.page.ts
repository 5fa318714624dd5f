import { Component, inject, signal } from '@angular/core';
import { Dialog } from '@app/core/dialog';
import type { Point } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { VorizApiService } from '@app/services/voriz-api.service';
import { DialogComponent } from '@app/ui/dialog.component';
import { ErrorComponent } from '@app/ui/error.component';
import { SkeletonComponent } from '@app/ui/skeleton.component';
import { TextComponent } from '@app/ui/text.component';

const OF = {
  FFLandingPage: { type: 'freight_forwarding_terms_conditions', sourcePage: 'FF-Landing Page' },
  BVLandingPage: { type: 'business_verification_terms_conditions', sourcePage: 'Business Verification Page' },
};

/** What holds for a service, as the platform has written it. */
@Component({
  selector: 'app-ff-terms-condition-dialog',
  imports: [DialogComponent, ErrorComponent, NotTranslatePipe, SkeletonComponent, TextComponent],
  template: `<app-dialog [title]="terms()?.title | notTranslate" [closed]="() => dismiss()">
    @if (terms(); as terms) {
      <app-text [text]="terms.text | notTranslate" />
    } @else if (error(); as error) {
      <app-error [error]="error" (retry)="termsConditions()" />
    } @else {
      <app-skeleton kind="text" [count]="5" />
    }
  </app-dialog>`,
})
export class FfTermsConditionDialogPage {
  private readonly voriz = inject(VorizApiService);
  private readonly _aws = inject(AwsEventService);
  private readonly dialog = new Dialog<{ type: keyof typeof OF }>();
  private readonly of = OF[this.dialog.data.type];

  readonly terms = signal<Point | undefined>(undefined);
  readonly error = signal<unknown>(undefined);

  constructor() {
    this.dialog.disableClose = true;
    this.termsConditions();
  }
  termsConditions(): void {
    this.error.set(undefined);
    this.voriz.vorizZoltraService<Point>({ type: this.of.type }).subscribe({
      next: ({ value }) => this.terms.set(value),
      error: (failure: unknown) => this.error.set(failure),
    });
  }
  dismiss(): void {
    this.dialog.close();
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: this.of.sourcePage, userAction: 'Tap on Close' });
  }
}
