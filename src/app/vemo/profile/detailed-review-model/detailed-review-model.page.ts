import { Component, computed, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, map } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StarsComponent } from '@app/ui/stars.component';
import { ReportAccess } from '@app/vemo/business/report-access';

/** The average ratings of a business by feature, with a link to the report on it. */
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
  readonly profileId = input('');

  readonly getUserProfile = () => this.web.getProfileDetail(this.profileId()).pipe(map(({ data }) => data));
  readonly profileDetail = new LoadedRecord(this.getUserProfile);
  readonly ratings = new LoadedRecord(() => this.web.getReviewRating(this.organization_id()));
  readonly feature_rating = computed(() => (this.ratings.value()?.feature_rating ?? []).filter(f => f.average_rating));
  private readonly credits = new LoadedRecord(() => (this.hasReport ? this.web.getAvailableReportViews(this.organization_id()) : EMPTY));

  /** Reports are available to signed-in users only, and only on other businesses. */
  get hasReport(): boolean {
    return this.auth.hasToken() && storage.record('organization')?._id !== this.organization_id();
  }

  async downlaodReport(): Promise<void> {
    await this.access.open(this.credits.value(), this.organization_id(), this.profileId(), () => this.overlays.close());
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
