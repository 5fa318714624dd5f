import { Component, computed, effect, ElementRef, inject, signal, untracked, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { EMPTY, firstValueFrom, forkJoin, map, type Observable, of } from 'rxjs';
import { ignoreDoubleTap } from '@app/core/focus-and-taps';
import { LoadedRecord } from '@app/core/loaded-record';
import { isPublished } from '@app/core/existing-businesses';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { orElse } from '@app/core/pending-request';
import { pictureAddress } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import { nextTierLabel, isAboveBasic, nextTierKey } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import { Share } from '@app/device/share';
import type { SnPost } from '@app/records/feed';
import type { Media } from '@app/records/people';
import { ConnectionRequests } from '@app/services/connection-requests.service';
import { MalaysiaService } from '@app/services/malaysia.service';
import { PostService } from '@app/services/post.service';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import type { Fact } from '@app/ui/facts.component';
import { type Relation, relationOf } from '@app/vemo/business/connection-with';
import { MyRequirementsCardComponent } from '@app/vemo/requirements/my-requirements-card/my-requirements-card.component';
import { PostActions } from '@app/vemo/post/post-actions';
import { displayValuesOf } from './display-values';
import { ProfileActions } from './profile-actions';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { FactsComponent } from '@app/ui/facts.component';
import { FlagComponent } from '@app/ui/flag.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { LongTextComponent } from '@app/ui/long-text.component';
import { ProductListComponent, MyProductListComponent } from '@app/vemo/products/product-list/product-list.component';
import { PostCardComponent } from '@app/vemo/post/post-card.component';
import { StarsComponent } from '@app/ui/stars.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { ReviewListCardComponent } from '../reviews/review-list-card.component';
import { ReviewSlideListComponent } from '../reviews/review-slide-list.component';
import { RequirementsListCardComponent } from '@app/vemo/requirements/requirements-list-card/requirements-list-card.component';

/** The tabs of the page, by the translation keys of their labels. */
const TABS = ['overview', 'products', 'requirements', 'reviews', 'posts'] as const;
type Tab = (typeof TABS)[number];

/** The page of a business. Its owner also sees how to improve it. */
@Component({
  selector: 'app-profile-detail',
  imports: [
    BaseModule,
    BecomeSilverComponent,
    FactsComponent,
    FlagComponent,
    ListFrameComponent,
    LongTextComponent,
    MyProductListComponent,
    MyRequirementsCardComponent,
    PostCardComponent,
    ProductListComponent,
    RequirementsListCardComponent,
    ReviewListCardComponent,
    ReviewSlideListComponent,
    StarsComponent,
    TierComponent,
    TileComponent,
  ],
  templateUrl: './profile-detail.page.html',
  styleUrl: './profile-detail.page.scss',
})
export class ProfileDetailPage {
  private readonly web = inject(WebService);
  private readonly posts = inject(PostService);
  private readonly requirements = inject(RequirementsService);
  private readonly connectionRequests = inject(ConnectionRequests);
  private readonly directors = inject(MalaysiaService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly device = inject(Share);
  private readonly outside = inject(Outside);
  private readonly route = inject(ActivatedRoute).snapshot;
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  private readonly ownRequirements = viewChild(MyRequirementsCardComponent);

  readonly listPage = routingURL.BusinessListPage;
  readonly actions = new ProfileActions(this);
  readonly postActions = new PostActions({
    page: 'Home',
    hasPublicSheet: true,
    reportActions: ['Report'],
    onReport: () => this.actions.onPostReported(),
    list: () => this.postList,
  });

  private readonly requestedId = this.route.paramMap.get('id') ?? '';
  /** A link to the user's own page may contain the id of the organisation instead of the profile. */
  readonly id = (this.requestedId === storage.record('organization')?._id && storage.record('sn-org-profile')?._id) || this.requestedId;
  /** The data of the first screen. It includes the owner's number of products, so that the list of next steps doesn't jump. */
  readonly loadedProfile = new LoadedRecord(() =>
    forkJoin([this.web.getProfileDetail(this.id), this.countProducts()]).pipe(
      map(([{ data: profile }, productCount]) => (profile.organization_id && isPublished(profile) ? { profile, productCount } : undefined)),
    ),
  );
  readonly profileDetail = computed(() => this.loadedProfile.value()?.profile);
  readonly displayValues = computed(() => {
    const profile = this.profileDetail();
    return profile && displayValuesOf(profile);
  });
  readonly type = signal<Tab>('overview');

  // All other parts load and fail independently

  private readonly organizationId = computed(() => this.profileDetail()?.organization_id?._id);
  private loadForOrganization<T extends object>(load: (organization: string) => Observable<T>): LoadedRecord<T> {
    return new LoadedRecord(() => (this.organizationId() ? load(this.organizationId()!) : EMPTY), { params: this.organizationId });
  }
  private readonly getDeepLinkUrl = () => this.web.getDeepLinkUrl({ type: 'profile', id: this.id });
  readonly deeplink = new LoadedRecord(this.getDeepLinkUrl);
  readonly partnerList = this.loadForOrganization(organization => this.directors.getPartnersList(organization));
  readonly credits = this.loadForOrganization(organization => (this.hasReport ? this.web.getAvailableReportViews(organization) : EMPTY));
  /** The state of the owner's application for the next tier. */
  readonly taskDetail = this.loadForOrganization(() => {
    const key = this.myUser && nextTierKey();
    return key ? this.web.getTasksDetails(key) : EMPTY;
  });
  /** The average rating and the number of reviews. */
  readonly rating = this.loadForOrganization(organization =>
    forkJoin([this.web.getReviewRating(organization), this.web.getReviewList(organization, { skip: 0, limit: 10 })]).pipe(
      map(([{ overall_rating }, { count }]) => ({ average: overall_rating?.average_rating, count })),
    ),
  );
  /** Loads only for businesses that can have posts. */
  readonly postList = new PagedList<SnPost>(
    ({ skip, limit }) => this.posts.getMyPostLists({ skip, limit, organization_id: this.organizationId() ?? '' }),
    50,
  ).waitForRestart();

  constructor() {
    effect(() => this.hasPosts() && untracked(() => this.postList.restart()));
    effect(() => this.organizationId() && untracked(() => this.openRequestedTab()));
    // Accepting needs the request that the business has sent.
    effect(() => this.relation() === 'asked' && this.connectionRequests.refresh());
  }
  private openRequestedTab(): void {
    const wanted = this.route.queryParamMap.get('activeTab');
    if (wanted === 'Post' && this.hasPosts()) this.show('posts');
    if (wanted === 'Reviews') this.show('reviews');
  }
  ionViewWillEnter(): void {
    this.util.getBucketDetails();
  }
  private countProducts(): Observable<number | undefined> {
    const own = storage.record('organization')?._id;
    if (!own || this.id !== storage.record('sn-org-profile')?._id) return of(undefined);
    return orElse(this.requirements.getItemList(own, { skip: 0, limit: 1, search: '' }).pipe(map(({ count }) => count)), undefined);
  }

  // About the business

  get myUser(): boolean {
    const profile = this.profileDetail();
    return !!profile && !profile.connection_status && storage.has('accessToken');
  }
  /** Reports are available to signed-in users only, and only on other businesses. */
  get hasReport(): boolean {
    return !this.myUser && storage.has('accessToken');
  }
  readonly relation = computed<Relation | 'own'>(() => (this.myUser ? 'own' : relationOf(this.profileDetail()?.connection_status)));
  get isVerified(): boolean {
    return this.profileDetail()?.kycStatus === 'Approved';
  }
  get isPaymentAssured(): boolean {
    return !!this.profileDetail()?.payment_assured;
  }
  /** Only businesses above the basic tier can post. */
  readonly hasPosts = computed(() => isAboveBasic(this.profileDetail()?.bucket));
  /** How many directors are verified. Visitors see this only once all of them are. */
  readonly directorsText = computed(() => {
    const list = this.partnerList.value()?.invitationDataList ?? [];
    const all = list.length;
    const approved = list.filter(({ invitedUserDetails }) => invitedUserDetails?.user_kyc_status === 'Approved').length;
    if (!all || (!this.myUser && approved < all)) return '';
    return translate('directors-verified', { approved, all });
  });

  readonly tabs = computed(() => TABS.filter(tab => tab !== 'posts' || this.hasPosts() || this.myUser));
  onTabChanged(tab: Tab): void {
    if (tab === this.type()) return;
    this.show(tab);
    this.actions.report('Business_profile_tab');
    this.actions.onTabOpened(tab);
  }

  /** Shows a tab and scrolls to its button, because links below the tabs lead here too, and not all buttons fit on the screen. */
  private show(tab: Tab): void {
    this.type.set(tab);
    setTimeout(() => {
      const button = this.page.querySelector('.tabs .on');
      // On a small phone there would be hardly any room for the content below the tabs, so they move to the top.
      const isLow = !!button && button.getBoundingClientRect().bottom > 0.6 * innerHeight;
      if (isLow) ignoreDoubleTap();
      button?.scrollIntoView({ inline: 'nearest', block: isLow ? 'start' : 'nearest' });
    });
  }

  openLink(link: string): void {
    this.outside.open(link);
  }
  /** Like the e-mail address, a response may contain it although the business hides it. */
  get contactPhone(): string {
    return this.myUser || this.profileDetail()?.phone_visibility === false ? '' : (this.displayValues()?.phone ?? '');
  }
  get contactEmail(): string {
    return this.myUser || this.profileDetail()?.email_visibility === false ? '' : (this.displayValues()?.email ?? '');
  }
  address(media: Media): string {
    return pictureAddress(media) ?? '';
  }
  coverPreview(media: readonly Media[], at = 0): void {
    void this.overlays.modal('PostDetailViewPage', { media, at });
  }
  profilePreview(): void {
    const logo = (this.profileDetail()?.media ?? []).filter(entry => entry.type === 'display_picture');
    if (logo.length) this.coverPreview(logo);
  }

  /** What the owner has yet to add, with the action to add it. */
  readonly missingSteps = computed(() => {
    const p = this.profileDetail()!;
    const hasGoods = p.trader_type === 'Exporter' || p.trader_type === 'Supplier';
    const steps = [
      { word: 'improve-logo', isDone: !!this.displayValues()?.logo, go: () => this.actions.editprofile('photos') },
      { word: 'improve-about', isDone: !!p.about_us, go: () => this.actions.editprofile() },
      { word: 'add-cover-pictures', isDone: !!this.displayValues()?.covers.length, go: () => this.actions.profileCover() },
      {
        word: 'improve-products',
        isDone: !hasGoods || this.loadedProfile.value()?.productCount !== 0,
        go: () => void this.actions.addProducts(),
      },
      { word: 'improve-verification', isDone: this.isVerified, go: () => this.actions.verifyAccount() },
      { word: 'improve-guarantee', isDone: this.isPaymentAssured, go: () => this.actions.paymentAssured() },
    ];
    return steps.filter(({ isDone }) => !isDone);
  });

  readonly hasNextTier = computed(() => !!nextTierLabel());
  /** Whether the owner's application for the next tier is under review. */
  get hasApplied(): boolean {
    return this.taskDetail.value()?.task_response_data?.task_status === 'Submitted';
  }

  // Sheets and dialogs

  disclaimerSheet(): void {
    void this.overlays.modal('DisclaimerModelSheetPage');
  }
  businessInsights(insights: Fact[]): void {
    void this.overlays.modal('BusinessInsightsModelPage', { insights });
  }
  silverBadgePopup(name: string): void {
    this.actions.report('Expand_list', { sourcePage: 'Profile Detail Page', buttonName: `Tap On ${name}` });
    void this.overlays.modal('SilverBadgePopupPage');
  }
  pgBadgePopup(name: string): void {
    this.actions.report('Expand_list', { sourcePage: 'Profile Detail Page', buttonName: `Tap On ${name}` });
    void this.overlays.modal('PgBadgeDialogPage', { isOwn: this.myUser });
  }
  /** Tells the owner who can see the score. Visitors see the facts behind it. */
  score(): void {
    const score = this.profileDetail()?.business_score?.business_score;
    if (!this.myUser) return this.businessInsights([{ label: translate('score'), value: score }, ...this.displayValues()!.facts]);
    const [title, text] = score
      ? ['Public', 'Business Score will be visible to others in public mode.']
      : ['Private', 'Business Score is not visible to others in private mode.'];
    void this.overlays.ask({ title: translate(title), text: translate(text), yes: translate('OK') });
  }
  ownerDescription(description: string | undefined): void {
    void this.overlays.dialog('OwnerDescDialogComponent', description ?? '');
  }

  async share(): Promise<void> {
    await this.util.once('share', async () => {
      const { url: text } = this.deeplink.value() ?? (await firstValueFrom(this.getDeepLinkUrl()));
      const outcome = await this.device.send({ text });
      if (outcome === 'copied') void this.util.presentToast(translate('copied'));
    });
  }
  async createRequirement(): Promise<void> {
    await this.actions.createRequirementValidate();
    this.ownRequirements()?.requirementList.reload();
  }
  async createPost(): Promise<void> {
    this.actions.report('Add_post_CTA', { sourcePage: 'Profile Detail Page' });
    await this.overlays.modal('CreatePostPage');
    this.postList.reload();
    this.loadedProfile.reload();
  }
}
