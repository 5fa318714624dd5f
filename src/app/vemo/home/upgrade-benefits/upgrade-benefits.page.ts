import { Component, computed, type ElementRef, inject, type OnDestroy, signal, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { finalize, type Observable, Subscription } from 'rxjs';
import { tierName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { currentTier, nextTierKey } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import { BAR } from '@app/device/status-bar';
import type { Question, TierStep } from '@app/records/hosted';
import type { Profile } from '@app/records/people';
import type { FieldStatus, Proof, UpgradeTaskRecord } from '@app/records/verification';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { Terms } from '@app/services/terms.service';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { upgradeProgress } from './upgrade-progress';
import { type Step, stepsOf } from './upgrade-steps';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { QuestionsComponent } from '@app/ui/questions.component';
import { StatusComponent } from '@app/ui/status.component';

const PAGE = 'Upgrade Benefits Page';

/** The way to the next tier: what is there, what is missing, and the button that applies for it. */
@Component({
  selector: 'app-upgrade-benefits',
  imports: [BaseModule, OutcomeComponent, QuestionsComponent, StatusComponent],
  host: { class: 'look-silver' },
  templateUrl: './upgrade-benefits.page.html',
  styleUrl: './upgrade-benefits.page.scss',
})
export class UpgradeBenefitsPage implements OnDestroy {
  private readonly web = inject(WebService);
  private readonly pg = inject(PgService);
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  readonly terms = inject(Terms);
  private readonly nav = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly _aws = inject(AwsEventService);

  private readonly questions = viewChild<ElementRef<HTMLElement>>('questions');

  readonly task_key = signal('');
  taskDetail?: UpgradeTaskRecord;
  readonly profileDetail = signal<Profile | undefined>(undefined);
  readonly proof_documents = signal<Proof[] | undefined>(undefined);
  readonly action_id = signal<number | undefined>(undefined);
  /** Nobody knows which documents are asked for. */
  private readonly isListMissing = signal(false);
  readonly docFieldStatus = signal<readonly FieldStatus[]>([]);
  readonly progress = signal(upgradeProgress({}));
  /** Why the business itself did not load. */
  readonly error = signal<unknown>(undefined);

  readonly applying = new Sending({ waiting: new Patience() });
  private readonly isSent = signal(false);
  /** The business is shown as it is now. */
  private isCurrent = false;
  private isAway = false;
  readonly checkTermAndCond = signal(false);
  readonly floor = Math.floor;

  readonly benefits = signal<readonly string[]>([]);
  readonly faqList = signal<readonly Question[]>([]);

  /** As it was when the page was made: reports and the three forms go by it. */
  private readonly BucketDetails = storage.record('BucketDetails');
  private readonly nextKey = nextTierKey();
  private readonly tiers = signal(this.BucketDetails);
  private loads = new Subscription();
  private readonly awaited = signal(0);

  ionViewWillEnter(): void {
    this.isAway = false;
    this.util.getStatusBar(BAR.silver);
    this.util.getStatusBartext();
    this.task_key.set(this.route.snapshot.paramMap.get('task_key') || nextTierKey() || '');
    this.tiers.set(storage.record('BucketDetails'));
    this.load();
  }
  ionViewWillLeave(): void {
    this.isAway = true;
    this.loads.unsubscribe();
  }
  ngOnDestroy(): void {
    this.loads.unsubscribe();
  }

  // What decides, in whatever order it comes

  load(): void {
    this.loads.unsubscribe();
    this.loads = new Subscription();
    // What was there last time goes on showing, but nobody applies with it.
    this.isCurrent = false;
    this.error.set(undefined);
    this.action_id.set(undefined);
    this.taskDetail = undefined;
    this.loadBenefits();
    this.getTaskDetail();
    this.getUserProfile();
    this.loads.add(this.web.getDocFieldStatus().subscribe({ next: list => this.docFieldStatus.set(list ?? []), error: () => undefined }));
  }
  private loadBenefits(): void {
    const known = this.tier() as TierStep | undefined;
    if (known?.benefits) this.benefits.set(known.benefits);
    if (!this.benefits().length)
      this.loads.add(
        this.voriz.zoltraSystemConfig<{ value: { credibility_journey?: TierStep[] } }>({ key: 'user-bucket' }).subscribe({
          next: ({ value }) => this.benefits.set(value.credibility_journey?.find(t => t.bucket_key === this.task_key())?.benefits ?? []),
          error: () => undefined,
        }),
      );
    if (!this.faqList().length)
      this.loads.add(this.voriz.faqsList('silver_faq').subscribe({ next: ({ value }) => this.faqList.set(value), error: () => undefined }));
  }
  getTaskDetail(): void {
    this.loads.add(
      this.await(this.web.getTasksDetails(this.task_key())).subscribe({
        next: task => {
          this.taskDetail = task;
          this.isSent.set(false);
          this.documentPercentageCalculate();
        },
        error: () => undefined,
      }),
    );
  }
  getUserProfile(): void {
    this.loads.add(
      this.await(this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? '')).subscribe({
        next: ({ data }) => {
          this.profileDetail.set(data);
          this.isCurrent = true;
          this.documentPercentageCalculate();
          if (data.legalTypeId) this.getPGBusinessType(data.legalTypeId.legal_type_key);
        },
        error: (error: unknown) => this.error.set(error),
      }),
    );
  }
  private getPGBusinessType(legalTypeKey: string): void {
    this.isListMissing.set(false);
    this.loads.add(
      this.await(this.pg.getPGDocumentList(legalTypeKey)).subscribe({
        next: answer => {
          if (!answer?.configValue?.documents_required) return;
          this.proof_documents.set(answer.configValue.documents_required.config);
          this.action_id.set(answer.configValue.action_id);
          this.documentPercentageCalculate();
        },
        error: () => this.isListMissing.set(!this.proof_documents()),
      }),
    );
  }
  private documentPercentageCalculate(): void {
    this.progress.set(upgradeProgress({ profile: this.profileDetail(), proofs: this.proof_documents(), task: this.taskDetail }));
  }

  // What shows

  getTotalpercent(): string {
    return `${this.progress().total}%`;
  }
  readonly tier = computed(() => this.tiers()?.buckets?.find(tier => tier.bucket_key === this.task_key()));
  /** The business has the tier already, or a higher one. */
  readonly isReached = computed(() => {
    const [present, tier] = [currentTier(), this.tier()];
    return !!present && !!tier && (present.order ?? 0) >= (tier.order ?? Infinity);
  });
  /** The forms rest while somebody checks what they hold. */
  get silver_form_btn(): boolean {
    return this.progress().isSubmitted || this.isSent();
  }
  /** What shows is from last time, and what an application needs is still on its way. */
  get isReloading(): boolean {
    return !!this.profileDetail() && this.awaited() > 0;
  }
  private await<T>(answer: Observable<T>): Observable<T> {
    this.awaited.update(count => count + 1);
    return answer.pipe(finalize(() => this.awaited.update(count => count - 1)));
  }
  /** The application can't go out yet, or again. */
  get showBecomeSilver_btn(): boolean {
    return !this.progress().canApply || this.isSent() || !this.action_id();
  }
  /** What is said of the tier that the page is about. */
  private say(key: string): string {
    return translate(key, { tier: tierName(this.tier()?.bucket_name) });
  }
  get title(): string {
    return this.tier() ? (this.isReached() ? this.reached : this.say('become-tier')) : translate('your-tier');
  }
  get explore(): string {
    return this.say('explore-benefits');
  }
  get reached(): string {
    return this.say('you-are-this-tier');
  }

  readonly steps = computed(() =>
    stepsOf({
      progress: this.progress(),
      profile: this.profileDetail(),
      proofs: this.proof_documents(),
      checked: this.docFieldStatus(),
      isListMissing: this.isListMissing(),
    }),
  );

  // Its ways on

  readonly ways: Record<Step['name'], () => void> = {
    'business-details': () => this.silverBusinessFormNavigate(),
    'photos-and-links': () => this.uploadImageNavigate(),
    documents: () => this.profileDocVerifyNavigate(),
  };
  silverBusinessFormNavigate(): void {
    this.openStep('Tap on Fill Up Form', 'CreateBusinessFormPage');
  }
  uploadImageNavigate(): void {
    this.openStep('Tap on Upload Images', 'BusinessCreateUploadImagesPage');
  }
  profileDocVerifyNavigate(): void {
    // Which documents are asked for depends on the legal type.
    const profile = this.profileDetail();
    if (profile && !profile.legalTypeId) return this.askKind();
    this.openStep('Tap on Submit Documents', 'ProfileVerificationPage');
  }
  /** Only the kind of business is missing. Its page leads back here. */
  private askKind(): void {
    void this.nav.navigateForward(`/${routingURL.PgOverviewStepsPage}`, { queryParams: { fromPage: 'bcjDocumentUpload' } });
  }
  private openStep(userAction: string, key: RouteKey): void {
    this.reportStep(userAction);
    void this.nav.navigateForward(`/${routingURL[key]}`, { queryParams: { task_key: this.nextKey ?? this.task_key() } });
  }
  async openVideoPlayer(): Promise<void> {
    this.reportStep('Tap on How it works Video');
    await this.overlays.modal('VideoPlayerPage', { video_type: 'business_credibility_journey_video' });
    this.web.video?.pause();
  }
  exploreBenefits(): void {
    this.reportStep(`Tap on Explore ${this.nextName} Benefits`);
    void this.nav.navigateForward([`/${routingURL.UpgradeSeeYourBenefitsPage}`, this.task_key()]);
  }
  faqEvent(): void {
    this.reportStep('Tap on FAQ');
  }
  navigateFAQEvent(): void {
    this.questions()?.nativeElement.scrollIntoView({ behavior: 'smooth' });
    this._aws.triggerTraderEvent(TraderEventType.Know_more_FAQ, { sourcePage: PAGE, userAction: 'Tap on Frequently Asked Questions' });
  }

  // Applying

  async becomeSilver(): Promise<void> {
    const profile = this.profileDetail();
    if (this.applying.isBusy() || this.silver_form_btn || !this.isCurrent || !profile) return;
    if (!this.progress().isComplete) return this.util.presentToast(this.say('Please fill all the forms to apply for Silver Business '));
    if (!this.checkTermAndCond()) return this.util.presentToast(translate('Kindly accept terms & conditions '));
    if (!profile.legalTypeId) return this.askKind();
    const { task_data, task_response_data } = this.taskDetail ?? {};
    const action_id = this.action_id();
    if (!task_data || !task_response_data || !action_id) {
      this.load();
      return this.util.presentToast(translate('did-not-load'));
    }
    const task = { task_key: task_data.task_key, task_response_id: task_response_data._id, userTypeActionId: action_id };
    if ((await this.applying.send(this.web.getBecomeSilverBusiness({ type: 'User', ...task }))) === undefined) return;
    this.isSent.set(true);
    this.reportStep(`Tap on Become ${this.nextName}`, TraderEventType.Business_credibility_submit);
    // Whoever has gone on reads it here the next time.
    if (this.isAway) return;
    this.getTaskDetail();
    await this.overlays.modal('UpgradeSuccessfullyPage');
  }

  private get nextName(): string {
    return this.BucketDetails?.current_bucket?.extension?.next_bucket_name ?? '';
  }
  private reportStep(userAction: string, type: TraderEventType = TraderEventType.Business_credibility_action): void {
    this._aws.triggerTraderEvent(type, { userAction, sourcePage: PAGE });
  }
}
