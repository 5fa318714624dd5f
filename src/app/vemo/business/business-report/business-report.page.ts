import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { forkJoin, map, of } from 'rxjs';
import { entriesOf } from '@app/core/entries';
import { LoadedRecord } from '@app/core/loaded-record';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { StarsComponent } from '@app/ui/stars.component';
import { StatusComponent } from '@app/ui/status.component';
import { TierComponent } from '@app/ui/tier.component';
import { displayValuesOf } from '@app/vemo/profile/profile-detail/display-values';

/** The report on a business: its verification checks, details and reviews. Without an id it is a sample about the user's own business. */
@Component({
  selector: 'app-business-report',
  imports: [BaseModule, FactsComponent, StarsComponent, StatusComponent, TierComponent],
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
      @if (report.value(); as report) {
        @let of = report.profile;
        <section class="sec" tabindex="0" [attr.aria-label]="'business-report' | notTranslate">
          @if (!id) {
            <p class="sample dim">{{ 'sample-report-text' | notTranslate }}</p>
          }
          <h2>{{ about?.name }}</h2>
          <p class="small dim">{{ about?.place }}</p>
          <div class="checks">
            <app-tier [name]="of.bucket?.bucket_name" />
            @let isVerified = of.kycStatus === 'Approved';
            <app-status [tone]="isVerified ? 'good' : 'off'">
              {{ (isVerified ? 'business-is-verified' : 'business-not-verified') | notTranslate }}
            </app-status>
            <app-status [tone]="of.payment_assured ? 'good' : 'off'">
              {{ (of.payment_assured ? 'ability-to-pay-checked' : 'ability-to-pay-not-checked') | notTranslate }}
            </app-status>
          </div>
        </section>
        <section class="sec"><app-facts [facts]="about?.facts ?? []" /></section>
        <section class="sec">
          <h2>{{ 'reviews' | notTranslate }}</h2>
          @if (report.stars; as stars) {
            <p class="row">
              <b>{{ stars }}</b>
              <app-stars [value]="stars" />
            </p>
            <app-facts [facts]="report.ratings" />
          } @else {
            <p class="dim">{{ 'no-ratings' | notTranslate }}</p>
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

  readonly fallbackPage = routingURL.BusinessListPage;
  /** The id of the organisation that the report is about. */
  readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id');
  readonly report = new LoadedRecord(() => {
    const id = this.id ?? storage.record('organization')?._id ?? '';
    const opened = this.id ? this.web.openReport(id) : of(undefined);
    return forkJoin([this.web.getProfileDetail(id), this.web.getReviewRating(id), opened]).pipe(
      map(([{ data: profile }, { overall_rating, feature_rating }]) => ({
        profile,
        stars: overall_rating?.average_rating,
        ratings: entriesOf(feature_rating)
          .filter(({ average_rating }) => average_rating)
          .map(({ feature_name, average_rating }) => ({ label: translate(feature_name) ?? '', value: average_rating })),
      })),
    );
  });
  readonly about = computed(() => {
    const report = this.report.value();
    return report && displayValuesOf(report.profile);
  });
}
