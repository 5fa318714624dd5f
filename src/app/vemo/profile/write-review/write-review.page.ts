import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { catchError, forkJoin, of } from 'rxjs';
import { changesOf } from '@app/core/changes';
import { Draft } from '@app/core/draft';
import { Loaded } from '@app/core/loaded';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import type { ReviewBody, ReviewFeature } from '@app/records/network';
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
  readonly profileId = input('');
  readonly editId = input<string>();
  /** Those that were tapped on the business page. */
  readonly stars = input<number>();

  readonly records = new Loaded(
    () => {
      const [none, editId] = [of({ data: [] }), this.editId()];
      const features = this.web.getReviewAttributes();
      return forkJoin({
        profile: this.web.getProfileDetail(this.profileId()),
        // A new review can do without them. One that was rated by them would lose its ratings.
        features: editId ? features : features.pipe(catchError(() => none)),
        review: editId ? this.web.getReviewDetail(editId) : none,
      });
    },
    { once: true },
  );
  readonly profileDetail = computed(() => this.records.value()?.profile.data);
  readonly reviewAttributes = signal<Rated[]>([]);
  readonly globalStarValue = signal(0);
  readonly writeReview = signal('');

  readonly saving = new Sending({ isQuiet: true, waiting: new Patience() });
  private isAway = false;

  private draft?: Draft<Partial<ReviewBody>>;
  readonly hasDraft = signal(false);
  /** The review as it was loaded. */
  private before: Partial<ReviewBody> = {};

  constructor() {
    effect(() => this.records.value() && untracked(() => this.begin()));
  }
  ionViewWillLeave(): void {
    this.isAway = true;
    // What was sent goes on without its form.
    if (!this.saving.isBusy()) this.saving.waiting.leave();
  }

  /** What the review says, and over it what was written and not sent. */
  private begin(): void {
    this.draft = new Draft(PAGE, this.editId() ?? this.profileId());
    const { features, review } = this.records.value()!;
    const [overall] = review.data;
    this.globalStarValue.set(overall?.review_rating ?? 0);
    this.writeReview.set(overall?.review_comments ?? '');
    this.reviewAttributes.set(
      features.data.map(feature => {
        const stored = review.data.find(({ review_feature_id }) => review_feature_id?._id === feature._id);
        return { ...feature, editId: stored?._id, starValue: stored?.review_rating };
      }),
    );
    this.before = this.body;
    const typed = this.draft.read();
    this.hasDraft.set(!!typed);
    this.globalStarValue.set(this.stars() ?? typed?.review_rating ?? this.globalStarValue());
    this.writeReview.set(typed?.review_comments ?? this.writeReview());
    for (const { review_feature_id, review_rating } of typed?.review_features ?? []) this.rate(review_feature_id, review_rating);
  }
  private rate(id: string, starValue: number): void {
    this.reviewAttributes.update(features => features.map(feature => (feature._id === id ? { ...feature, starValue } : feature)));
  }
  startAgain(): void {
    this.draft?.drop();
    this.begin();
  }
  keep(): void {
    this.draft?.keep(changesOf(this.body, this.before));
  }

  globalStarChange(star: number): void {
    this.globalStarValue.set(star);
    this.keep();
  }
  featureStar(star: number, index: number): void {
    this.rate(this.reviewAttributes()[index]._id, star);
    this.keep();
  }

  async reviewCreate(): Promise<void> {
    const [body, editId] = [this.body, this.editId()];
    const organization = body.source_id;
    if (!organization) return;
    await this.saving.send(async () => {
      await this.saving.waiting.answer(editId ? this.web.editReview(editId, changesOf(body, this.before)) : this.web.createReview(body));
      this.draft?.drop();
      const event = editId ? TraderEventType.Edit_review : TraderEventType.Post_review;
      this._aws.triggerTraderEvent(event, { sourcePage: PAGE });
      this.web.ratingPatch(organization).subscribe({ error: () => undefined });
      if (!this.isAway) await this.overlays.close(true);
      void this.util.presentToast(translate(editId ? 'Review Updated successfully' : 'Review Added successfully'));
    });
    const failure = this.saving.failure();
    if (this.isAway && failure) void this.util.presentToast(`${translate(editId ? 'edit-your-review' : 'write-a-review')}: ${failure}`);
  }

  private get body(): ReviewBody {
    return {
      review_type: 'overall',
      review_rating: this.globalStarValue(),
      review_comments: this.writeReview(),
      source_type: 'organization',
      source_id: this.profileDetail()?.organization_id?._id ?? '',
      review_features: this.reviewAttributes().map(feature => ({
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
