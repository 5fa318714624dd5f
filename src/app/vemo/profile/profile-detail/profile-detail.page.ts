import { Component, computed, effect, ElementRef, inject, signal, untracked, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { catchError, EMPTY, firstValueFrom, forkJoin, map, type Observable, of } from 'rxjs';
import { ignoreDoubleTap } from '@app/core/front';
import { Loaded } from '@app/core/loaded';
import { isActive } from '@app/core/of-businesses';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { pictureAddress } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import { becomeNextTier, isAboveBasic, nextTierKey } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import { Share } from '@app/device/share';
import type { SnPost } from '@app/records/feed';
import type { Media } from '@app/records/people';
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
export class ProfileDetailPage {
  private readonly web = inject(WebService);
  private readonly posts = inject(PostService);
  private readonly requirements = inject(RequirementsService);
  private readonly directors = inject(MalaysiaService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly phone = inject(Share);
  private readonly outside = inject(Outside);
  private readonly route = inject(ActivatedRoute).snapshot;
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

  private readonly asked = this.route.paramMap.get('id') ?? '';
  /** Links to one's own page name the organization. */
  readonly id = (this.asked === storage.record('organization')?._id && storage.record('sn-org-profile')?._id) || this.asked;
  /** The first screen. How many products the owner has comes with it, so that the list of next steps doesn't jump. */
  readonly shown = new Loaded(() =>
    forkJoin([this.web.getProfileDetail(this.id), this.countProducts()]).pipe(
      map(([{ data: profile }, productCount]) => (profile.organization_id && isActive(profile) ? { profile, productCount } : undefined)),
    ),
  );
  readonly profileDetail = computed(() => this.shown.value()?.profile);
  readonly about = computed(() => {
    const profile = this.profileDetail();
    return profile && businessFacts(profile);
  });
  readonly type = signal<Tab>('overview');

  // Each other part comes and fails on its own

  private readonly organization = computed(() => this.profileDetail()?.organization_id?._id);
  private part<T extends object>(ask: (organization: string) => Observable<T>): Loaded<T> {
    return new Loaded(() => (this.organization() ? ask(this.organization()!) : EMPTY), { params: this.organization });
  }
  private readonly getDeepLinkUrl = () => this.web.getDeepLinkUrl({ type: 'profile', id: this.id });
  readonly deeplink = new Loaded(this.getDeepLinkUrl);
  readonly partnerList = this.part(organization => this.directors.getPartnersList(organization));
  readonly credits = this.part(organization => (this.hasReport ? this.web.getAvailableReportViews(organization) : EMPTY));
  /** Where the owner stands on their way to the next tier. */
  readonly taskDetail = this.part(() => {
    const key = this.myUser && nextTierKey();
    return key ? this.web.getTasksDetails(key) : EMPTY;
  });
  /** What partners say of it, in two numbers. */
  readonly rating = this.part(organization =>
    forkJoin([this.web.getReviewRating(organization), this.web.getReviewList(organization, { skip: 0, limit: 10 })]).pipe(
      map(([{ overall_rating }, { count }]) => ({ average: overall_rating?.average_rating, count })),
    ),
  );
  /** Not every business has posts. */
  readonly postList = new PagedList<SnPost>(
    part => this.posts.getMyPostLists({ ...part, organization_id: this.organization() ?? '' }),
    50,
  ).later();

  constructor() {
    effect(() => this.hasPosts() && untracked(() => this.postList.restart()));
    effect(() => this.organization() && untracked(() => this.openWanted()));
  }
  private openWanted(): void {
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
    return this.requirements.getItemList(own, { skip: 0, limit: 1, search: '' }).pipe(
      map(({ count }) => count),
      catchError(() => of(undefined)),
    );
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
  readonly hasPosts = computed(() => isAboveBasic(this.profileDetail()?.bucket));
  /** Others see the directors once all of them are verified; the owner sees who is missing. */
  readonly partners = computed(() => {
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
      { word: 'improve-products', isDone: !hasGoods || this.shown.value()?.productCount !== 0, go: () => void this.ways.addProducts() },
      { word: 'improve-verification', isDone: this.isVerified, go: () => this.ways.verifyAccount() },
      { word: 'improve-guarantee', isDone: this.hasGuarantee, go: () => this.ways.paymentAssured() },
    ];
    return steps.filter(({ isDone }) => !isDone);
  });

  readonly hasNextTier = computed(() => !!becomeNextTier());
  /** The owner has applied for it. */
  get isInCheck(): boolean {
    return this.taskDetail.value()?.task_response_data?.task_status === 'Submitted';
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
      const { url: text } = this.deeplink.value() ?? (await firstValueFrom(this.getDeepLinkUrl()));
      const outcome = await this.phone.send({ text });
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
    this.shown.renew();
  }
}
