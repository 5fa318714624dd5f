import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { catchError, forkJoin, map, of, throwError } from 'rxjs';
import { entriesOf } from '@app/core/entries';
import { LoadedRecord } from '@app/core/loaded-record';
import type { Failure } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StarsComponent } from '@app/ui/stars.component';
import { StatusComponent } from '@app/ui/status.component';
import { TierComponent } from '@app/ui/tier.component';
import { displayValuesOf } from '@app/vemo/profile/profile-detail/display-values';

/** The report on a business: its verification checks, details and reviews. Without an id it is a sample about the user's own business. */
@Component({
  selector: 'app-business-report',
  imports: [BaseModule, FactsComponent, RetryComponent, StarsComponent, StatusComponent, TierComponent],
  styles: `
    .checks {
      display: grid;
      gap: 8px;
      margin-top: 12px;
    }
    .sample,
    .row {
      margin-bottom: 12px;
    }
  `,
  template: `
    <app-head [title]="'business-report' | notTranslate" [fallbackPage]="fallbackPage" />
    <ion-content>
      @let about = this.about();
      @if (report.value(); as profile) {
        <section class="sec" tabindex="0" [attr.aria-label]="'business-report' | notTranslate">
          @if (!id) {
            <p class="sample dim">{{ 'sample-report-text' | notTranslate }}</p>
          }
          <h2>{{ about?.name }}</h2>
          <p class="small dim">{{ about?.place }}</p>
          <div class="checks">
            <app-tier [name]="profile.bucket?.bucket_name" />
            @let isVerified = profile.kycStatus === 'Approved';
            <app-status [tone]="isVerified ? 'good' : 'off'">
              {{ (isVerified ? 'business-is-verified' : 'business-not-verified') | notTranslate }}
            </app-status>
            <app-status [tone]="profile.payment_assured ? 'good' : 'off'">
              {{ (profile.payment_assured ? 'ability-to-pay-checked' : 'ability-to-pay-not-checked') | notTranslate }}
            </app-status>
          </div>
        </section>
        <section class="sec"><app-facts [facts]="about?.facts ?? []" /></section>
        <section class="sec">
          <h2>{{ 'reviews' | notTranslate }}</h2>
          @if (rating.value(); as rating) {
            @if (rating.stars; as stars) {
              <p class="row">
                <b>{{ stars }}</b>
                <app-stars [value]="stars" />
              </p>
              <app-facts [facts]="rating.features" />
            } @else {
              <p class="dim">{{ 'no-ratings' | notTranslate }}</p>
            }
          } @else if (rating.error()) {
            <app-retry (retry)="rating.reload()" />
          } @else {
            <app-skeleton kind="text" />
          }
        </section>
      } @else {
        <app-awaited [record]="report"><app-skeleton class="sec" kind="text" [count]="9" /></app-awaited>
      }
    </ion-content>
  `,
})
export class BusinessReportPage {
  private readonly web = inject(WebService);
  private readonly route = inject(ActivatedRoute).snapshot;

  readonly fallbackPage = routingURL.BusinessListPage;
  /** The id of the organisation that the report is about. */
  readonly id = this.route.paramMap.get('id');
  private readonly organizationId = this.id ?? storage.record('organization')?._id ?? '';
  private readonly profileId = this.route.queryParamMap.get('profile') ?? this.id ?? storage.record('sn-org-profile')?._id ?? '';
  readonly report = new LoadedRecord(() => {
    const opened = (this.id ? this.web.openReport(this.id) : of(undefined)).pipe(
      // A service that doesn't count opened reports lacks this call.
      catchError((failure: Failure) => ([404, 405].includes(failure.status) ? of(undefined) : throwError(() => failure))),
    );
    return forkJoin([this.web.getProfileDetail(this.profileId), opened]).pipe(map(([{ data: profile }]) => profile));
  });
  readonly about = computed(() => {
    const profile = this.report.value();
    return profile && displayValuesOf(profile);
  });
  /** The average of all reviews, and that of each feature that they rate. */
  readonly rating = new LoadedRecord(() =>
    this.web.getReviewRating(this.organizationId).pipe(
      map(({ overall_rating, feature_rating }) => ({
        stars: overall_rating?.average_rating,
        features: entriesOf(feature_rating)
          .filter(({ average_rating }) => average_rating)
          .map(({ feature_name, average_rating }) => ({ label: translate(feature_name) ?? '', value: average_rating })),
      })),
    ),
  );
}
