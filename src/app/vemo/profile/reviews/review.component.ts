import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { firstPicture } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import type { ReviewRecord } from '@app/records/network';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { LongTextComponent } from '@app/ui/long-text.component';
import { StarsComponent } from '@app/ui/stars.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';
import { DateAgoPipe } from '@app/services/date-ago.pipe';

/** A review of a business with its reply, and the actions for the reader. */
@Component({
  selector: 'app-review',
  imports: [DateAgoPipe, IonIcon, LongTextComponent, NotTranslatePipe, StarsComponent, StatusComponent, TileComponent],
  styles: `
    :host {
      display: block;
    }
    .ib {
      margin-right: -12px;
    }
    b,
    small {
      display: block;
      overflow-wrap: anywhere;
    }
    b {
      font-weight: 600;
    }
    small {
      font: var(--zg-t-s);
      color: var(--zg-ink-2);
    }
    .given {
      flex-wrap: wrap;
      gap: 0 8px;
    }
    app-long-text {
      margin-top: 8px;
    }
    .replied {
      margin-top: 8px;
    }
    .reply {
      display: flex;
      margin-top: 12px;
      padding: 8px 12px;
      border-left: 3px solid var(--zg-line);
    }
    .btn {
      margin-top: 12px;
    }
  `,
  template: `
    @let business = review().reviewed_by;
    <div class="row">
      <button class="row grow" type="button" [disabled]="review().doc_status !== 'Active'" (click)="opened.emit()">
        <app-tile [name]="business?.organization_name" [picture]="picture()" />
        <span class="grow">
          <b>{{ business?.organization_name }}</b>
          <span class="row given">
            @if (review().review_rating) {
              <app-stars [value]="review().review_rating" />
            }
            <small>{{ review().created_at | dateAgo }}</small>
          </span>
        </span>
      </button>
      @if (isOwn() && isActive()) {
        <button class="ib" type="button" [attr.aria-label]="'your-review' | notTranslate" (click)="options.emit()">
          <ion-icon name="ellipsis-vertical" class="s" aria-hidden="true" />
        </button>
      }
    </div>
    @if (!isActive()) {
      <app-status>{{ 'review-inactive' | notTranslate }}</app-status>
    }
    @if (review().review_comments) {
      <app-long-text isPlain [text]="review().review_comments" />
    }
    @if (isBrief() && review().review_reply) {
      <small class="replied">{{ 'business-has-replied' | notTranslate }}</small>
    } @else if (review().review_reply; as answer) {
      <div class="reply">
        <div class="grow">
          <small>{{ 'reply-of-the-business' | notTranslate }}</small>
          <app-long-text isPlain [text]="answer.review_reply" />
        </div>
        @if (isRespondable() && isActive()) {
          <button class="ib" type="button" [attr.aria-label]="'your-reply' | notTranslate" (click)="replyOptions.emit()">
            <ion-icon name="ellipsis-vertical" class="s" aria-hidden="true" />
          </button>
        }
      </div>
    } @else if (isRespondable() && isActive()) {
      <button class="btn soft slim auto" type="button" (click)="reply.emit()">{{ 'reply' | notTranslate }}</button>
    }
  `,
})
export class ReviewComponent {
  readonly review = input.required<ReviewRecord>();
  /** The user's business is the reviewed one, so it can reply. */
  readonly isRespondable = input(false, { transform: booleanAttribute });
  /** Hides the text of the reply. */
  readonly isBrief = input(false, { transform: booleanAttribute });
  /** Emitted when the user taps the reviewer. */
  readonly opened = output<void>();
  readonly options = output<void>();
  readonly reply = output<void>();
  readonly replyOptions = output<void>();

  readonly isActive = computed(() => this.review().doc_status !== 'Inactive');
  readonly isOwn = computed(() => !!this.review().reviewed_by && this.review().reviewed_by?._id === storage.record('organization')?._id);
  readonly picture = computed(() => firstPicture(this.review().reviewed_by?.org_detail?.media, 'display_picture'));
}
