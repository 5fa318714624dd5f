import { Component } from '@angular/core';
import { BusinessReviews } from './business-reviews';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { ReviewComponent } from './review.component';
import { StarsComponent } from '@app/ui/stars.component';

/** All reviews of a business, with a button to write one. */
@Component({
  selector: 'app-review-list-card',
  imports: [BaseModule, ListFrameComponent, ReviewComponent, StarsComponent],
  styles: `
    :host {
      display: block;
    }
    section {
      border-bottom: var(--zg-hair);
    }
    .sum {
      width: 100%;
      min-height: 56px;
      b {
        min-width: 48px;
        font: var(--zg-t-xxl);
      }
      small {
        display: block;
        font: var(--zg-t-s);
        color: var(--zg-ink-2);
      }
    }
    .write {
      display: flex;
      align-items: center;
      min-height: 48px;
      margin-top: 12px;
    }
  `,
  template: `
    @if (getshow()) {
      <section class="sec">
        @let stars = overall_rating()?.average_rating;
        <button class="row sum" type="button" (click)="detailReview(organization_id())">
          @if (stars) {
            <b>{{ stars }}</b>
          }
          <span class="grow">
            @if (stars) {
              <app-stars [value]="stars" />
            }
            <small>{{ list.count() ? countText : ('ratings-in-detail' | notTranslate) }}</small>
          </span>
          <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
        </button>
        @if (!isOwn()) {
          <div class="write">
            @if (is_reviewed()) {
              <p class="dim">{{ 'you-have-reviewed' | notTranslate }}</p>
            } @else if (is_reviewed() === false) {
              <button class="btn soft" type="button" (click)="writeReview()">{{ 'write-a-review' | notTranslate }}</button>
            }
          </div>
        }
      </section>
      <app-list-frame
        icon="star-outline"
        [list]="list"
        [emptyTitle]="'no-reviews' | notTranslate"
        [emptyText]="'no-reviews-text' | notTranslate"
        [errorTitle]="'reviews-failed' | notTranslate"
      >
        @for (review of list.rows(); track review._id) {
          @let by = review.reviewed_by;
          <app-review
            class="sec"
            [review]="review"
            [isRespondable]="is_respondable()"
            (opened)="profileDetail(by?.org_detail?._id, review.doc_status, by)"
            (options)="reviewOption(review._id, review.doc_status)"
            (reply)="reviewreply(review._id, review.doc_status)"
            (replyOptions)="reviewReplyOption(review._id, review.doc_status)"
          />
        }
      </app-list-frame>
    } @else if (ratings.value()) {
      <app-empty icon="star-outline" [title]="'no-reviews' | notTranslate" [text]="'no-own-reviews-text' | notTranslate" />
    } @else {
      <app-awaited [record]="ratings" [errorTitle]="'reviews-failed' | notTranslate" />
    }
  `,
})
export class ReviewListCardComponent extends BusinessReviews {}
