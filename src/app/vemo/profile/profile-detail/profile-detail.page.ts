import { Component, computed, ElementRef, inject, type OnDestroy, type OnInit, signal, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { catchError, firstValueFrom, forkJoin, map, type Observable, of, type Subscription } from 'rxjs';
import { ignoreDoubleTap } from '@app/core/front';
import { Latest } from '@app/core/latest';
import { isActive } from '@app/core/of-businesses';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { pictureAddress } from '@app/core/pictures';
import { isMissing } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { becomeNextTier, nextTierKey } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import { Share } from '@app/device/share';
import type { SnPost } from '@app/records/feed';
import type { ReportCredits } from '@app/records/network';
import type { DirectorInvitation, Media, Profile } from '@app/records/people';
import type { UpgradeTaskRecord } from '@app/records/verification';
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
import { businessFacts } from './business-facts';
import { photosOf } from './photos';
import { ProfileWays } from './profile-ways';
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

/** The views of the page, by the words on their tabs. */
const TABS = ['overview', 'products', 'requirements', 'reviews', 'posts'] as const;
type Tab = (typeof TABS)[number];

/** The page of one business: for visitors, and with the means to improve it for its owner. */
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
export class ProfileDetailPage implements OnInit, OnDestroy {
  private readonly web = inject(WebService);
  private readonly posts = inject(PostService);
  private readonly requirements = inject(RequirementsService);
  private readonly directors = inject(MalaysiaService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly phone = inject(Share);
  private readonly outside = inject(Outside);
  private readonly route = inject(ActivatedRoute);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  private readonly ownRequirements = viewChild(MyRequirementsCardComponent);

  readonly home = routingURL.BusinessListPage;
  readonly ways = new ProfileWays(this);
  readonly postActions = new PostActions({
    page: 'Home',
    showsSheet: true,
    refusals: ['Report'],
    refused: () => this.ways.postRefused(),
    list: () => this.postList,
  });

  id = '';
  readonly profileDetail = signal<Profile | undefined>(undefined);
  readonly about = computed(() => {
    const profile = this.profileDetail();
    return profile && businessFacts(profile);
  });
  deeplink = '';
  readonly partnerList = signal<DirectorInvitation[] | undefined>(undefined);
  credits?: ReportCredits;
  /** How many products the owner has. It comes with the page, so that its list of next steps doesn't jump. */
  private readonly productCount = signal<number | undefined>(undefined);
  /** Where the owner stands on their way to the next tier. */
  readonly taskDetail = signal<UpgradeTaskRecord | undefined>(undefined);
  readonly rating = signal<{ average?: number; count?: number }>({});
  readonly showLoader = signal(true);
  readonly showNotFound = signal(false);
  readonly error = signal<unknown>(undefined);
  readonly type = signal<Tab>('overview');
  readonly postList = new PagedList<SnPost>(
    part => this.posts.getMyPostLists({ ...part, organization_id: this.profileDetail()?.organization_id?._id ?? '' }),
    50,
  );

  private asked: Subscription[] = [];
  private readonly following = new Latest();
  // Loading: the first screen stands on the profile alone, each other part comes and fails on its own

  ngOnInit(): void {
    this.following.run = this.route.paramMap.subscribe(parameters => {
      const asked = parameters.get('id') ?? '';
      // Links to one's own page name the organization.
      const isOwnLink = asked === storage.record('organization')?._id;
      const id = (isOwnLink && storage.record('sn-org-profile')?._id) || asked;
      // The same address comes again on the way back to the page.
      if (id === this.id && this.profileDetail()) return;
      this.id = id;
      this.profileDetail.set(undefined);
      this.partnerList.set(undefined);
      this.taskDetail.set(undefined);
      this.rating.set({});
      this.deeplink = '';
      this.postList.rows.set([]);
      this.showLoader.set(true);
      this.showNotFound.set(false);
      this.type.set('overview');
      this.reload();
    });
  }
  ionViewWillEnter(): void {
    this.util.getBucketDetails();
    // The owner may come back from changing it, others from a chat in which they were connected.
    if (this.profileDetail()) this.reload();
  }
  ngOnDestroy(): void {
    this.forget();
  }
  private forget(): void {
    for (const question of this.asked.splice(0)) question.unsubscribe();
  }
  private ask<T>(answer: Observable<T>, take: (answer: T) => void): void {
    this.asked.push(answer.subscribe({ next: take, error: () => undefined }));
  }

  /** Answers for the business before this one are dropped. */
  reload(): void {
    this.forget();
    this.error.set(undefined);
    // The report that they come back from has cost one.
    this.credits = undefined;
    if (!this.deeplink) this.ask(this.web.getDeepLinkUrl({ type: 'profile', id: this.id }), ({ url }) => (this.deeplink = url));
    this.asked.push(
      forkJoin([this.web.getProfileDetail(this.id), this.countProducts()]).subscribe({
        next: ([{ data }, count]) => {
          this.productCount.set(count);
          this.take(data);
        },
        error: (failure: unknown) => {
          this.showLoader.set(false);
          if (isMissing(failure)) this.showNotFound.set(true);
          if (!this.profileDetail() && !this.showNotFound()) this.error.set(failure);
        },
      }),
    );
  }
  private countProducts(): Observable<number | undefined> {
    const own = storage.record('organization')?._id;
    if (!own || this.id !== storage.record('sn-org-profile')?._id) return of(undefined);
    return this.requirements.getItemList(own, { skip: 0, limit: 1, search: '' }).pipe(
      map(({ count }) => count),
      catchError(() => of(undefined)),
    );
  }
  private take(profile: Profile): void {
    const isFirst = !this.profileDetail();
    this.profileDetail.set(profile);
    this.showLoader.set(false);
    const organization = profile.organization_id?._id;
    this.showNotFound.set(!organization || !isActive(profile));
    if (!organization) return;
    this.ask(this.directors.getPartnersList(organization), ({ invitationDataList }) => this.partnerList.set(invitationDataList));
    if (this.hasReport) this.ask(this.web.getAvailableReportViews(organization), credits => (this.credits = credits));
    if (this.myUser) this.getTaskDetail();
    this.getRating();
    if (isFirst && this.hasPosts) this.postList.restart();
    // Whoever has gone on to another tab stays there.
    const wanted = isFirst && this.route.snapshot.queryParamMap.get('activeTab');
    if (wanted === 'Post' && this.hasPosts) this.show('posts');
    if (wanted === 'Reviews') this.show('reviews');
  }
  private getTaskDetail(): void {
    const key = nextTierKey();
    if (key) this.ask(this.web.getTasksDetails(key), task => this.taskDetail.set(task));
  }
  /** What partners say of it, in two numbers. */
  getRating(): void {
    const organization = this.profileDetail()!.organization_id!._id;
    this.ask(this.web.getReviewRating(organization), ({ overall_rating }) =>
      this.rating.update(rating => ({ ...rating, average: overall_rating?.average_rating })),
    );
    this.ask(this.web.getReviewList(organization, { skip: 0, limit: 10 }), ({ count }) =>
      this.rating.update(rating => ({ ...rating, count })),
    );
  }
  retry(): void {
    this.showLoader.set(true);
    this.reload();
  }

  // Who it is

  get myUser(): boolean {
    const profile = this.profileDetail();
    return !!profile && !profile.connection_status && storage.has('accessToken');
  }
  /** Reports are about others, and members alone read them. */
  get hasReport(): boolean {
    return !this.myUser && storage.has('accessToken');
  }
  readonly relation = computed<Relation | 'own'>(() => (this.myUser ? 'own' : relationOf(this.profileDetail()?.connection_status)));
  get isVerified(): boolean {
    return this.profileDetail()?.kycStatus === 'Approved';
  }
  get hasGuarantee(): boolean {
    return !!this.profileDetail()?.payment_assured;
  }
  /** Only businesses of this tier post. */
  get hasPosts(): boolean {
    return this.profileDetail()?.bucket?.bucket_name === 'Silver';
  }
  /** Others see the directors once all of them are verified; the owner sees who is missing. */
  readonly partners = computed(() => {
    const list = this.partnerList() ?? [];
    const all = list.length;
    const approved = list.filter(({ invitedUserDetails }) => invitedUserDetails?.user_kyc_status === 'Approved').length;
    if (!all || (!this.myUser && approved < all)) return '';
    return translate('directors-verified', { approved, all });
  });

  readonly tabs = computed(() => TABS.filter(tab => tab !== 'posts' || this.hasPosts || this.myUser));
  onTabChanged(tab: Tab): void {
    if (tab === this.type()) return;
    this.show(tab);
    this.ways.report('Business_profile_tab');
    this.ways.tabOpened(tab);
  }

  /** The way to a tab can start below the tabs, and not all of them fit beside each other. */
  private show(tab: Tab): void {
    this.type.set(tab);
    setTimeout(() => {
      const button = this.page.querySelector('.tabs .on');
      // On a small phone there is hardly any room below them.
      const isLow = !!button && button.getBoundingClientRect().bottom > 0.6 * innerHeight;
      if (isLow) ignoreDoubleTap();
      button?.scrollIntoView({ inline: 'nearest', block: isLow ? 'start' : 'nearest' });
    });
  }

  openLink(link: string): void {
    this.outside.open(link);
  }
  get contactPhone(): string {
    return this.myUser ? '' : (this.about()?.phone ?? '');
  }
  get contactEmail(): string {
    return this.myUser ? '' : (this.about()?.email ?? '');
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

  /** What the owner has yet to add, with the way there. */
  readonly missing = computed(() => {
    const p = this.profileDetail()!;
    const hasGoods = p.trader_type === 'Exporter' || p.trader_type === 'Supplier';
    const steps = [
      { word: 'improve-logo', isDone: !!this.about()?.logo, go: () => this.ways.editprofile('photos') },
      { word: 'improve-about', isDone: !!p.about_us, go: () => this.ways.editprofile() },
      { word: 'improve-photos', isDone: photosOf(p, 'gallery').length > 0, go: () => this.ways.profileCover() },
      { word: 'improve-products', isDone: !hasGoods || this.productCount() !== 0, go: () => void this.ways.addProducts() },
      { word: 'improve-verification', isDone: this.isVerified, go: () => this.ways.verifyAccount() },
      { word: 'improve-guarantee', isDone: this.hasGuarantee, go: () => this.ways.paymentAssured() },
    ];
    return steps.filter(({ isDone }) => !isDone);
  });

  readonly hasNextTier = computed(() => !!becomeNextTier());
  /** The owner has applied for it. */
  get isInCheck(): boolean {
    return this.taskDetail()?.task_response_data?.task_status === 'Submitted';
  }

  // Small views over the page

  disclaimerSheet(): void {
    void this.overlays.modal('DisclaimerModelSheetPage');
  }
  businessInsights(insights: Fact[]): void {
    void this.overlays.modal('BusinessInsightsModelPage', { insights });
  }
  silverBadgePopup(name: string): void {
    this.ways.report('Expand_list', { sourcePage: 'Profile Detail Page', buttonName: `Tap On ${name}` });
    void this.overlays.modal('SilverBadgePopupPage');
  }
  pgBadgePopup(name: string): void {
    this.ways.report('Expand_list', { sourcePage: 'Profile Detail Page', buttonName: `Tap On ${name}` });
    void this.overlays.modal('PgBadgeDialogPage', { isOwn: this.myUser });
  }
  /** Whom the score is shown to; visitors read what stands behind it. */
  score(): void {
    const score = this.profileDetail()?.business_score?.business_score;
    if (!this.myUser) return this.businessInsights([{ label: translate('score'), value: score }, ...this.about()!.facts]);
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
      this.deeplink ||= (await firstValueFrom(this.web.getDeepLinkUrl({ type: 'profile', id: this.id }))).url;
      const outcome = await this.phone.send({ text: this.deeplink });
      if (outcome === 'copied') void this.util.presentToast(translate('copied'));
    });
  }
  async createRequirement(): Promise<void> {
    await this.ways.createRequirementValidate();
    this.ownRequirements()?.requirementList.renew();
  }
  async createPost(): Promise<void> {
    this.ways.report('Add_post_CTA', { sourcePage: 'Profile Detail Page' });
    await this.overlays.modal('CreatePostPage');
    this.postList.renew();
    this.reload();
  }
}
