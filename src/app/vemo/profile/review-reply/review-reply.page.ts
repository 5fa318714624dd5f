import { Component, inject, input, signal } from '@angular/core';
import { Draft } from '@app/core/draft';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { FormsModule } from '@angular/forms';
import { map, tap } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { LongTextComponent } from '@app/ui/long-text.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { StarsComponent } from '@app/ui/stars.component';
import { DateAgoPipe } from '@app/services/date-ago.pipe';

const PAGE = 'Review Reply Page';

/** The form with which the reviewed business replies to a review, or edits its reply. */
@Component({
  selector: 'app-review-reply',
  imports: [BaseModule, DateAgoPipe, FieldComponent, FormsModule, LongTextComponent, OutcomeComponent, StarsComponent],
  styles: 'app-long-text { margin-top: 8px; }',
  templateUrl: './review-reply.page.html',
})
export class ReviewReplyPage {
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  readonly reviewId = input('');

  readonly replyReview = signal<string | undefined>(undefined);
  readonly reviewDetail = new LoadedRecord(
    () =>
      this.web.getReviewDetail(this.reviewId()).pipe(
        map(({ data: [review] }) => review),
        tap(review => {
          this.draft = new Draft(PAGE, this.reviewId());
          this.replyReview.set(this.draft.read() ?? review?.review_reply?.review_reply);
        }),
      ),
    { once: true },
  );
  readonly sending = new Sending({ isQuiet: true, waiting: new PendingRequest() });
  private hasLeft = false;

  private draft?: Draft<string>;

  ionViewWillLeave(): void {
    this.hasLeft = true;
    // A reply that is being sent continues after the form has closed.
    if (!this.sending.isBusy()) this.sending.waiting.cancel();
  }

  saveDraft(): void {
    this.draft?.save(this.replyReview() ?? '');
  }

  async reviewReply(): Promise<void> {
    const review = this.reviewDetail.value();
    if (!review) return;
    const { review_reply: earlier } = review;
    const body = { review_reply: this.replyReview() ?? '' };
    await this.sending.send(async () => {
      await this.sending.waiting.send(
        earlier?._id ? this.web.editReplyReview(earlier._id, body) : this.web.createReplyReview(this.reviewId(), body),
      );
      this.draft?.remove();
      this._aws.triggerTraderEvent(TraderEventType.Review_reply_submit);
      if (!this.hasLeft) await this.overlays.close();
      void this.util.presentToast(translate(earlier?._id ? 'Reply Updated successfully' : 'Reply Added successfully'));
    });
    const failure = this.sending.failure();
    if (this.hasLeft && failure) void this.util.presentToast(`${translate('reply-to-review')}: ${failure}`);
  }

  async dismiss(): Promise<void> {
    await this.overlays.close();
    // The trailing space is intended: analytics counts the action under exactly this value.
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: PAGE, userAction: 'Reply to Review ' });
  }
}
