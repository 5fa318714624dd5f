import { Component, inject, Input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { catchError, forkJoin, of } from 'rxjs';
import { changesOf } from '@app/core/changes';
import { Draft } from '@app/core/draft';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { ReviewBody, ReviewFeature, ReviewRecord } from '@app/records/network';
import type { Profile } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { DraftNoteComponent } from '@app/ui/draft-note.component';
import { FieldComponent } from '@app/ui/field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { StarsComponent } from '@app/ui/stars.component';

const PAGE = 'Write Review Page';

interface Rated extends ReviewFeature {
  starValue?: number;
  /** Its rating in the review that is being edited. */
  editId?: string;
}

/** One business says what it is like to trade with another, or changes what it said. */
@Component({
  selector: 'app-write-review',
  imports: [BaseModule, DraftNoteComponent, FieldComponent, FormsModule, OutcomeComponent, StarsComponent],
  templateUrl: './write-review.page.html',
  styleUrl: './write-review.page.scss',
})
export class WriteReviewPage {
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  /** The business that is reviewed. */
  @Input() profileId = '';
  @Input() editId?: string;
  /** Those that were tapped on the business page. */
  @Input() stars?: number;

  profileDetail?: Profile;
  reviewAttributes: Rated[] = [];
  reviewDetail: ReviewRecord[] = [];
  globalStarValue = 0;
  writeReview = '';

  showLoader = true;
  /** What loading failed with. */
  error?: unknown;
  isSaving = false;
  readonly waiting = new Patience();
  /** Why nothing came of the last tap. */
  failure = '';
  private isAway = false;

  private draft?: Draft<Partial<ReviewBody>>;
  hasDraft = false;
  /** The review as it was loaded. */
  private before: Partial<ReviewBody> = {};

  ionViewWillEnter(): void {
    void this.load();
  }
  ionViewWillLeave(): void {
    this.isAway = true;
    // What was sent goes on without its form.
    if (!this.isSaving) this.waiting.leave();
  }

  async load(): Promise<void> {
    this.showLoader = true;
    this.error = undefined;
    const none = of({ data: [] });
    const features = this.web.getReviewAttributes();
    try {
      const answers = await this.waiting.answer(
        forkJoin({
          profile: this.web.getProfileDetail(this.profileId),
          // A new review can do without them. One that was rated by them would lose its ratings.
          features: this.editId ? features : features.pipe(catchError(() => none)),
          review: this.editId ? this.web.getReviewDetail(this.editId) : none,
        }),
      );
      if (!answers) return;
      this.profileDetail = answers.profile.data;
      this.reviewAttributes = answers.features.data;
      this.reviewDetail = answers.review.data;
      this.begin();
    } catch (error) {
      this.error = error;
    }
    this.showLoader = false;
  }

  /** What the review says, and over it what was written and not sent. */
  private begin(): void {
    this.draft = new Draft(PAGE, this.editId ?? this.profileId);
    const [overall] = this.reviewDetail;
    this.globalStarValue = overall?.review_rating ?? 0;
    this.writeReview = overall?.review_comments ?? '';
    for (const feature of this.reviewAttributes) {
      const stored = this.reviewDetail.find(({ review_feature_id }) => review_feature_id?._id === feature._id);
      feature.editId = stored?._id;
      feature.starValue = stored?.review_rating;
    }
    this.before = this.body;
    const typed = this.draft.read();
    this.hasDraft = !!typed;
    this.globalStarValue = this.stars ?? typed?.review_rating ?? this.globalStarValue;
    this.writeReview = typed?.review_comments ?? this.writeReview;
    for (const { review_feature_id, review_rating } of typed?.review_features ?? [])
      for (const feature of this.reviewAttributes) if (feature._id === review_feature_id) feature.starValue = review_rating;
  }
  startAgain(): void {
    this.draft?.drop();
    this.begin();
  }
  keep(): void {
    this.draft?.keep(changesOf(this.body, this.before));
  }

  globalStarChange(star: number): void {
    this.globalStarValue = star;
    this.keep();
  }
  featureStar(star: number, index: number): void {
    this.reviewAttributes[index].starValue = star;
    this.keep();
  }

  async reviewCreate(): Promise<void> {
    const { editId, body } = this;
    const organization = body.source_id;
    if (this.isSaving || !organization) return;
    this.isSaving = true;
    this.failure = '';
    try {
      await this.waiting.answer(editId ? this.web.editReview(editId, changesOf(body, this.before)) : this.web.createReview(body));
    } catch (failure) {
      this.failure = serverMessage(failure);
      if (this.isAway) void this.util.presentToast(`${translate(editId ? 'edit-your-review' : 'write-a-review')}: ${this.failure}`);
      this.isSaving = false;
      return;
    }
    this.draft?.drop();
    const event = editId ? TraderEventType.Edit_review : TraderEventType.Post_review;
    this._aws.triggerTraderEvent(event, { sourcePage: PAGE });
    this.web.ratingPatch(organization).subscribe({ error: () => undefined });
    if (!this.isAway) await this.overlays.close();
    void this.util.presentToast(translate(editId ? 'Review Updated successfully' : 'Review Added successfully'));
  }

  private get body(): ReviewBody {
    return {
      review_type: 'overall',
      review_rating: this.globalStarValue,
      review_comments: this.writeReview,
      source_type: 'organization',
      source_id: this.profileDetail?.organization_id?._id ?? '',
      review_features: this.reviewAttributes.map(feature => ({
        review_type: 'feature',
        review_feature_id: feature._id,
        review_rating: feature.starValue ?? 0,
        _id: feature.editId ?? null,
      })),
    };
  }

  async dismiss(): Promise<void> {
    await this.overlays.close();
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: PAGE, userAction: 'Tap on Close' });
  }
}
