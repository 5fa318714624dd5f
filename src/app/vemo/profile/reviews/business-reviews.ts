import { computed, Directive, inject, input, type OnInit, output, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { tap } from 'rxjs';
import { businessPage } from '@app/core/address';
import { Loaded } from '@app/core/loaded';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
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

/** What partners say of a business, for the components that show it. They stand on its page and take its address. */
@Directive()
export abstract class BusinessReviews implements OnInit {
  /** Whose reviews they are. */
  readonly organization_id = input.required<string>();
  readonly refProfileDetail = input<Profile>();
  /** The user may have rated the business, or rated it anew. */
  readonly changed = output<void>();

  private readonly _aws = inject(AwsEventService);
  private readonly gate = inject(UsageGate);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly route = inject(ActivatedRoute);
  private readonly sheets = inject(ActionSheetController);
  private readonly web = inject(WebService);

  profiledetail_id = '';
  /** Whether the reader has reviewed this business is known with the first page. */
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
  readonly ratings = new Loaded(this.getReviewDetails);
  readonly overall_rating = computed(() => this.ratings.value()?.overall_rating);

  ngOnInit(): void {
    this.profiledetail_id = this.route.snapshot.paramMap.get('id') ?? this.refProfileDetail()?._id ?? '';
  }

  readonly isOwn = computed(() => storage.record('organization')?._id === this.organization_id());
  /** On one's own page there is nothing to see before the first rating. */
  getshow(): boolean {
    return !this.isOwn() || !!this.overall_rating()?.average_rating;
  }
  get says(): string {
    const count = this.list.count();
    return translate(count === 1 ? 'one-review' : 'count-reviews', { count });
  }

  /** What the reader has said of the business, which comes first. */
  get ownReview(): ReviewRecord | undefined {
    return this.is_reviewed() ? this.list.rows()[0] : undefined;
  }
  /** The stars were tapped: the form opens with them. */
  rate(stars: number): Promise<void> {
    const own = this.ownReview;
    return own ? this.write(own._id, stars) : this.writeReview(stars);
  }
  async writeReview(stars?: number): Promise<void> {
    if (!this.gate.isSignedIn()) return;
    this._aws.triggerTraderEvent(TraderEventType.Write_review);
    await this.write(undefined, stars);
  }
  async reviewOption(id: string, status?: string): Promise<void> {
    if (status !== INACTIVE) await this.sheet('Edit Review', () => void this.editReview(id));
  }
  async editReview(editId: string): Promise<void> {
    await this.write(editId);
  }
  private async write(editId?: string, stars?: number): Promise<void> {
    const isReviewed = await this.overlays.modal<boolean>('WriteReviewPage', { editId, stars, profileId: this.profiledetail_id });
    if (isReviewed) this.is_reviewed.set(true);
    this.list.restart();
    this.ratings.renew();
    this.changed.emit();
  }

  async reviewreply(reviewId: string, status?: string): Promise<void> {
    if (status === INACTIVE) return;
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_reply, { sourcePage: PAGE });
    await this.overlays.modal('ReviewReplyPage', { reviewId });
    this.list.restart();
  }
  async reviewReplyOption(id: string, status?: string): Promise<void> {
    if (status !== INACTIVE) await this.sheet('edit', () => void this.replyEditReview(id));
  }
  async replyEditReview(reviewId: string): Promise<void> {
    await this.overlays.modal('ReviewReplyPage', { reviewId });
    this.list.restart({ target: null });
  }

  detailReview(organization_id: string): void {
    void this.overlays.modal('DetailedReviewModelPage', { organization_id, profileId: this.profiledetail_id });
  }
  profileDetail(id: string | undefined, status: string | undefined, by: BusinessRef | undefined): void {
    if (status !== 'Active' || !id) return;
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_business_profile, { sourcePage: PAGE });
    void this.nav.navigateForward(businessPage(id, by?.organization_name));
  }

  private async sheet(edit: string, handler: () => void): Promise<void> {
    const sheet = await this.sheets.create({
      buttons: [
        { text: translate(edit), icon: 'create-outline', handler },
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
}
