import { Component, output } from '@angular/core';
import { translate } from '@app/core/words';
import { BusinessReviews } from './business-reviews';
import { BaseModule } from '@app/ui/base.module';
import { ListEndComponent } from '@app/ui/list-end.component';
import { RetryComponent } from '@app/ui/retry.component';
import { ReviewComponent } from './review.component';

/** The reviews of a business, to swipe through: the reader's own first, then the newest. */
@Component({
  selector: 'app-review-slide-list',
  imports: [BaseModule, ListEndComponent, RetryComponent, ReviewComponent],
  host: { '[class.sec]': 'getshow()' },
  styles: `
    .side {
      --per-view: 1.1;
    }
    app-review {
      padding: 14px;
      border: var(--zg-hair);
      border-radius: var(--zg-r-m);
    }
  `,
  template: `
    @if (getshow()) {
      <div class="sec-h">
        <h2>{{ 'what-partners-say' | notTranslate }}</h2>
        @if (list.count()) {
          <button class="link" type="button" (click)="goToReview()">{{ seeAll }}</button>
        }
      </div>
      @if (list.rows().length) {
        <div class="side cards">
          @for (review of list.rows(); track review._id) {
            @let by = review.reviewed_by;
            <app-review
              isBrief
              [review]="review"
              [isRespondable]="is_respondable()"
              (opened)="profileDetail(by?.org_detail?._id, review.doc_status, by)"
              (options)="reviewOption(review._id, review.doc_status)"
              (reply)="reviewreply(review._id, review.doc_status)"
            />
          }
          <app-list-end [list]="list" />
        </div>
      } @else if (list.state() === 'failed') {
        <app-retry [height]="124" (retry)="list.retry()" />
      } @else if (list.isEmpty) {
        <p class="dim">{{ 'no-reviews' | notTranslate }}</p>
      } @else {
        <app-skeleton [count]="2" />
      }
    }
  `,
})
export class ReviewSlideListComponent extends BusinessReviews {
  /** Emitted when the user wants to see all reviews. */
  readonly redirectEvent = output<true>();

  goToReview(): void {
    this.redirectEvent.emit(true);
  }
  get seeAll(): string {
    return translate('see-all-count', { count: this.list.count() });
  }
}
