import { Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { catchError, forkJoin, of } from 'rxjs';
import { changesOf } from '@app/core/changes';
import { Draft } from '@app/core/draft';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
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

interface RatedFeature extends ReviewFeature {
  starValue?: number;
  /** The id of the feature's stored rating, when a review is edited. */
  editId?: string;
}

/** The form for writing or editing a review of a business. */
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

  /** The profile id of the reviewed business. */
  readonly profileId = input('');
  readonly editId = input<string>();
  /** The number of stars that the user tapped on the business page. */
  readonly stars = input<number>();

  readonly records = new LoadedRecord(
    () => {
      const editId = this.editId();
      const none = of({ data: [] });
      const features = this.web.getReviewAttributes();
      return forkJoin({
        profile: this.web.getProfileDetail(this.profileId()),
        // A new review can do without the features. An edited one would lose its ratings for them.
        features: editId ? features : features.pipe(catchError(() => none)),
        review: editId ? this.web.getReviewDetail(editId) : none,
      });
    },
    { once: true },
  );
  readonly profileDetail = computed(() => this.records.value()?.profile.data);
  readonly reviewAttributes = signal<RatedFeature[]>([]);
  readonly globalStarValue = signal(0);
  readonly writeReview = signal('');

  readonly saving = new Sending({ isQuiet: true, waiting: new PendingRequest() });
  private hasLeft = false;

  private draft?: Draft<Partial<ReviewBody>>;
  readonly hasDraft = signal(false);
  private loadedBody: Partial<ReviewBody> = {};

  constructor() {
    effect(() => this.records.value() && untracked(() => this.fillForm()));
  }
  ionViewWillLeave(): void {
    this.hasLeft = true;
    // A review that is being sent continues after the form has closed.
    if (!this.saving.isBusy()) this.saving.waiting.cancel();
  }

  /** Fills the form with the stored review, then with the unsent draft. */
  private fillForm(): void {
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
    this.loadedBody = this.body;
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
    this.draft?.remove();
    this.fillForm();
  }
  saveDraft(): void {
    this.draft?.save(changesOf(this.body, this.loadedBody));
  }

  globalStarChange(star: number): void {
    this.globalStarValue.set(star);
    this.saveDraft();
  }
  featureStar(star: number, index: number): void {
    this.rate(this.reviewAttributes()[index]._id, star);
    this.saveDraft();
  }

  async reviewCreate(): Promise<void> {
    const { body } = this;
    const editId = this.editId();
    const organization = body.source_id;
    if (!organization) return;
    await this.saving.send(async () => {
      await this.saving.waiting.send(editId ? this.web.editReview(editId, body) : this.web.createReview(body));
      this.draft?.remove();
      const event = editId ? TraderEventType.Edit_review : TraderEventType.Post_review;
      this._aws.triggerTraderEvent(event, { sourcePage: PAGE });
      // Asks the platform to recalculate the average rating.
      this.web.ratingPatch(organization).subscribe({ error: () => undefined });
      if (!this.hasLeft) await this.overlays.close(true);
      void this.util.presentToast(translate(editId ? 'Review Updated successfully' : 'Review Added successfully'));
    });
    const failure = this.saving.failure();
    if (this.hasLeft && failure) void this.util.presentToast(`${translate(editId ? 'edit-your-review' : 'write-a-review')}: ${failure}`);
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
