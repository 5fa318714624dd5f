import { computed, Directive, inject, input, type OnInit, output, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { tap } from 'rxjs';
import { businessPage } from '@app/core/address';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { isOwn } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { ReviewRecord } from '@app/records/network';
import type { BusinessRef, Profile } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UsageGate } from '@app/services/usage-gate.service';
import { WebService } from '@app/services/web.service';
const PAGE = 'Profile Page';
const INACTIVE = 'Inactive';

/** The base of the components that show the reviews of a business. They are part of its page and read its id from the URL. */
@Directive()
export abstract class BusinessReviews implements OnInit {
  /** The id of the reviewed organisation. */
  readonly organization_id = input.required<string>();
  readonly refProfileDetail = input<Profile>();
  /** Emitted when the form for a review has closed, as the rating may have changed. */
  readonly changed = output<void>();

  private readonly _aws = inject(AwsEventService);
  private readonly gate = inject(UsageGate);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly route = inject(ActivatedRoute);
  private readonly sheets = inject(ActionSheetController);
  private readonly web = inject(WebService);

  profiledetail_id = '';
  /** Whether the user has reviewed this business; undefined until the first page has loaded. */
  readonly is_reviewed = signal<boolean | undefined>(undefined);
  readonly is_respondable = signal(false);
  readonly list = new PagedList<ReviewRecord>(
    ({ skip, limit }) =>
      this.web.getReviewList(this.organization_id(), { skip, limit }).pipe(
        tap(({ is_reviewed, is_respondable }) => {
          this.is_reviewed.set(is_reviewed);
          this.is_respondable.set(!!is_respondable);
        }),
      ),
    10,
  );

  readonly getReviewDetails = () => this.web.getReviewRating(this.organization_id());
  readonly ratings = new LoadedRecord(this.getReviewDetails);
  readonly overall_rating = computed(() => this.ratings.value()?.overall_rating);

  ngOnInit(): void {
    this.profiledetail_id = this.route.snapshot.paramMap.get('id') ?? this.refProfileDetail()?._id ?? '';
  }

  readonly isOwn = computed(() => storage.record('organization')?._id === this.organization_id());
  /** Hidden on the user's own page until there is a rating. */
  getshow(): boolean {
    return !this.isOwn() || !!this.overall_rating()?.average_rating;
  }
  get countText(): string {
    const count = this.list.count();
    return translate(count === 1 ? 'one-review' : 'count-reviews', { count });
  }

  get ownReview(): ReviewRecord | undefined {
    return this.list.rows().find(({ reviewed_by }) => isOwn({ organization_id: reviewed_by }));
  }
  /** Opens the review form with the number of stars that the user tapped. */
  rate(stars: number): Promise<void> {
    const own = this.ownReview;
    return own ? this.openReviewForm(own._id, stars) : this.writeReview(stars);
  }
  async writeReview(stars?: number): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent(TraderEventType.Write_review);
    await this.openReviewForm(undefined, stars);
  }
  async reviewOption(id: string, status?: string): Promise<void> {
    if (status !== INACTIVE) await this.showMenu('Edit Review', () => void this.editReview(id));
  }
  async editReview(editId: string): Promise<void> {
    await this.openReviewForm(editId);
  }
  private async openReviewForm(editId?: string, stars?: number): Promise<void> {
    const isReviewed = await this.overlays.modal<boolean>('WriteReviewPage', { editId, stars, profileId: this.profiledetail_id });
    if (isReviewed) this.is_reviewed.set(true);
    this.list.restart();
    this.ratings.reload();
    this.changed.emit();
  }

  async reviewreply(reviewId: string, status?: string): Promise<void> {
    if (status === INACTIVE) return;
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_reply, { sourcePage: PAGE });
    await this.overlays.modal('ReviewReplyPage', { reviewId });
    this.list.reload();
  }
  async reviewReplyOption(id: string, status?: string): Promise<void> {
    if (status !== INACTIVE) await this.showMenu('edit', () => void this.replyEditReview(id));
  }
  async replyEditReview(reviewId: string): Promise<void> {
    await this.overlays.modal('ReviewReplyPage', { reviewId });
    this.list.reload();
  }

  detailReview(organization_id: string): void {
    void this.overlays.modal('DetailedReviewModelPage', { organization_id, profileId: this.profiledetail_id });
  }
  profileDetail(id: string | undefined, status: string | undefined, by: BusinessRef | undefined): void {
    if (status !== 'Active' || !id) return;
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_business_profile, { sourcePage: PAGE });
    void this.nav.navigateForward(businessPage(id, by?.organization_name));
  }

  private async showMenu(edit: string, handler: () => void): Promise<void> {
    const sheet = await this.sheets.create({
      buttons: [
        { text: translate(edit), icon: 'create-outline', handler },
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
}
