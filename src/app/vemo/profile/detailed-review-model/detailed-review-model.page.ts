import { Component, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Subscription } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { ReportCredits, ReviewRatingSummary } from '@app/records/network';
import type { Profile } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StarsComponent } from '@app/ui/stars.component';
import { ReportAccess } from '@app/vemo/business/report-access';

/** What the reviews of a business come to, one by one, and the way to the report on it. */
@Component({
  selector: 'app-detailed-review-model',
  imports: [BaseModule, RefreshComponent, StarsComponent],
  templateUrl: './detailed-review-model.page.html',
  styleUrl: './detailed-review-model.page.scss',
})
export class DetailedReviewModelPage {
  private readonly _aws = inject(AwsEventService);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly web = inject(WebService);
  private readonly access = new ReportAccess();

  readonly organization_id = input('');
  /** The business page that it is about. */
  readonly profileId = input('');

  readonly profileDetail = signal<Profile | undefined>(undefined);
  readonly overall_rating = signal<ReviewRatingSummary['overall_rating']>(undefined);
  readonly feature_rating = signal<NonNullable<ReviewRatingSummary['feature_rating']>>([]);
  credits?: ReportCredits;
  readonly showLoader = signal(true);
  /** What loading failed with. */
  readonly error = signal<unknown>(undefined);
  private loads = new Subscription();

  /** Reports are about others, and members alone read them. */
  get hasReport(): boolean {
    return this.auth.hasToken() && storage.record('organization')?._id !== this.organization_id();
  }

  ionViewWillEnter(): void {
    this.getUserProfile();
  }
  ionViewWillLeave(): void {
    this.loads.unsubscribe();
  }

  getUserProfile(): void {
    const failed = (error: unknown) => this.error.set(error);
    this.error.set(undefined);
    this.loads.unsubscribe();
    this.loads = new Subscription();
    this.loads.add(
      this.web.getProfileDetail(this.profileId()).subscribe({
        next: ({ data }) => {
          this.profileDetail.set(data);
          const organization_id = this.organization_id();
          if (this.hasReport) this.loads.add(this.askCredits(data.organization_id?._id ?? organization_id));
          this.loads.add(this.web.getReviewRating(organization_id).subscribe({ next: ratings => this.take(ratings), error: failed }));
        },
        error: failed,
      }),
    );
  }
  private take({ overall_rating, feature_rating }: ReviewRatingSummary): void {
    this.overall_rating.set(overall_rating);
    this.feature_rating.set((feature_rating ?? []).filter(f => f.average_rating));
    this.showLoader.set(false);
  }
  private askCredits(organization: string): Subscription {
    const asked = this.web.getAvailableReportViews(organization);
    return asked.subscribe({ next: credits => (this.credits = credits), error: () => undefined });
  }
  doRefresh(): void {
    this.showLoader.set(true);
    this.profileDetail.set(undefined);
    this.getUserProfile();
  }

  async downlaodReport(): Promise<void> {
    await this.access.open(this.credits, this.organization_id(), () => this.overlays.close());
  }
  async viewReport(): Promise<void> {
    await this.nav.navigateForward(`/${routingURL.BusinessReportPreviewPage}`);
    await this.overlays.close();
  }

  async dismiss(): Promise<void> {
    await this.overlays.close();
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: 'Detailed Review Page', userAction: 'Detailed Review' });
  }
}
