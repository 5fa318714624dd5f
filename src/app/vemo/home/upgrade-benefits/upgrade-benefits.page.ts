import { Component, computed, type ElementRef, inject, signal, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, finalize, map, type Observable } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { tierName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { storage } from '@app/core/storage';
import { currentTier, nextTierKey } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import type { TierStep } from '@app/records/hosted';
import type { Tier } from '@app/records/people';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { Terms } from '@app/services/terms.service';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { upgradeProgress } from './upgrade-progress';
import { type ChecklistStep, stepsOf } from './upgrade-steps';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { QuestionsComponent } from '@app/ui/questions.component';
import { StatusComponent } from '@app/ui/status.component';

const PAGE = 'Upgrade Benefits Page';

/** The checklist for the next tier: what is complete, what is missing, and the button to apply. */
@Component({
  selector: 'app-upgrade-benefits',
  imports: [BaseModule, OutcomeComponent, QuestionsComponent, StatusComponent],
  host: { class: 'look-silver' },
  templateUrl: './upgrade-benefits.page.html',
  styleUrl: './upgrade-benefits.page.scss',
})
export class UpgradeBenefitsPage {
  private readonly web = inject(WebService);
  private readonly pg = inject(PgService);
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  readonly terms = inject(Terms);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  private readonly questions = viewChild<ElementRef<HTMLElement>>('questions');

  readonly task_key = inject(ActivatedRoute).snapshot.paramMap.get('task_key') || nextTierKey() || '';
  /** The tiers at the time when the page was created. */
  private readonly BucketDetails = storage.record('BucketDetails');
  private readonly nextKey = nextTierKey();
  private readonly tiers = signal(this.BucketDetails);
  readonly tier = computed(() => this.findTier(this.tiers()?.buckets));

  // The data that decides about the application. It may load in any order.

  private readonly pendingCount = signal(0);
  readonly getTaskDetail = () => this.trackPending(this.web.getTasksDetails(this.task_key));
  readonly taskDetail = new LoadedRecord(this.getTaskDetail);
  readonly getUserProfile = () =>
    this.trackPending(this.web.getProfileDetail(storage.record('sn-org-profile')?._id ?? '')).pipe(map(({ data }) => data));
  readonly profileDetail = new LoadedRecord(this.getUserProfile);
  private readonly legalTypeKey = computed(() => this.profileDetail.value()?.legalTypeId?.legal_type_key);
  readonly getPGBusinessType = () => {
    const key = this.legalTypeKey();
    return key ? this.trackPending(this.pg.getPGDocumentList(key)).pipe(map(({ configValue }) => configValue)) : EMPTY;
  };
  private readonly requiredDocuments = new LoadedRecord(this.getPGBusinessType, { params: this.legalTypeKey });
  readonly proof_documents = computed(() => this.requiredDocuments.value()?.documents_required?.config);
  readonly docFieldStatus = new LoadedRecord(() => this.web.getDocFieldStatus());
  readonly documentPercentageCalculate = () =>
    upgradeProgress({ profile: this.profileDetail.value(), proofs: this.proof_documents(), task: this.taskDetail.value() });
  readonly progress = computed(this.documentPercentageCalculate);

  /** The benefits, for stored tiers that have none. */
  readonly tierTexts = new LoadedRecord(() =>
    this.tier()?.benefits ? EMPTY : this.voriz.zoltraSystemConfig<{ value: { credibility_journey?: TierStep[] } }>({ key: 'user-bucket' }),
  );
  readonly benefits = computed(
    () => this.tier()?.benefits ?? this.findTier(this.tierTexts.value()?.value.credibility_journey)?.benefits ?? [],
  );
  private readonly faqs = new LoadedRecord(() => this.voriz.faqsList('silver_faq'));
  readonly faqList = computed(() => this.faqs.value()?.value ?? []);

  readonly applying = new Sending({ waiting: new PendingRequest() });
  private isAway = false;
  readonly checkTermAndCond = signal(false);
  readonly floor = Math.floor;

  private findTier(tiers?: readonly (Tier & { benefits?: string[] })[]) {
    return tiers?.find(({ bucket_key }) => bucket_key === this.task_key);
  }
  ionViewWillEnter(): void {
    this.isAway = false;
    this.tiers.set(storage.record('BucketDetails'));
  }
  ionViewWillLeave(): void {
    this.isAway = true;
  }

  // What shows

  getTotalpercent(): string {
    return `${this.progress().total}%`;
  }
  /** The business has the tier already, or a higher one. */
  readonly isReached = computed(() => {
    const current = currentTier();
    const tier = this.tier();
    return !!current && !!tier && (current.order ?? 0) >= (tier.order ?? Infinity);
  });
  /** The forms are disabled while the application is being checked. */
  get silver_form_btn(): boolean {
    return this.progress().isSubmitted;
  }
  /** The page shows old data while the data for an application reloads. */
  get isReloading(): boolean {
    return !!this.profileDetail.value() && this.pendingCount() > 0;
  }
  private trackPending<T>(answer: Observable<T>): Observable<T> {
    this.pendingCount.update(count => count + 1);
    return answer.pipe(finalize(() => this.pendingCount.update(count => count - 1)));
  }
  /** The business can't apply yet, or has already applied. */
  get showBecomeSilver_btn(): boolean {
    return !this.progress().canApply || !this.requiredDocuments.value()?.action_id;
  }
  private translateForTier(key: string): string {
    return translate(key, { tier: tierName(this.tier()?.bucket_name) });
  }
  get title(): string {
    if (!this.tier()) return translate('your-tier');
    return this.isReached() ? this.reached : this.translateForTier('become-tier');
  }
  get explore(): string {
    return this.translateForTier('explore-benefits');
  }
  get reached(): string {
    return this.translateForTier('you-are-this-tier');
  }

  readonly steps = computed(() =>
    stepsOf({
      progress: this.progress(),
      profile: this.profileDetail.value(),
      proofs: this.proof_documents(),
      documentStatuses: this.docFieldStatus.value() ?? [],
      isListMissing: !!this.requiredDocuments.error(),
    }),
  );

  // Navigation

  readonly stepActions: Record<ChecklistStep['name'], () => void> = {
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
    // The required documents depend on the legal type.
    if (!this.legalTypeKey()) return this.chooseLegalType();
    this.openStep('Tap on Submit Documents', 'ProfileVerificationPage');
  }
  /** Opens the page where the user chooses the legal type, which then leads back here. */
  private chooseLegalType(): void {
    void this.nav.navigateForward(`/${routingURL.PgOverviewStepsPage}`, { queryParams: { fromPage: 'bcjDocumentUpload' } });
  }
  private openStep(userAction: string, key: RouteKey): void {
    this.reportStep(userAction);
    void this.nav.navigateForward(`/${routingURL[key]}`, { queryParams: { task_key: this.nextKey ?? this.task_key } });
  }
  async openVideoPlayer(): Promise<void> {
    this.reportStep('Tap on How it works Video');
    await this.overlays.modal('VideoPlayerPage', { video_type: 'business_credibility_journey_video' });
    this.web.video?.pause();
  }
  exploreBenefits(): void {
    this.reportStep(`Tap on Explore ${this.nextName} Benefits`);
    void this.nav.navigateForward([`/${routingURL.UpgradeSeeYourBenefitsPage}`, this.task_key]);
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
    if (this.applying.isBusy() || this.silver_form_btn) return;
    if (!this.progress().isComplete)
      return this.util.presentToast(this.translateForTier('Please fill all the forms to apply for Silver Business '));
    if (!this.checkTermAndCond()) return this.util.presentToast(translate('Kindly accept terms & conditions '));
    if (!this.legalTypeKey()) return this.chooseLegalType();
    const { task_data, task_response_data } = this.taskDetail.value() ?? {};
    const action_id = this.requiredDocuments.value()?.action_id;
    if (!task_data || !action_id) {
      this.taskDetail.reload();
      this.requiredDocuments.reload();
      return this.util.presentToast(translate('did-not-load'));
    }
    const task = { task_key: task_data.task_key, task_response_id: task_response_data?._id, userTypeActionId: action_id };
    if ((await this.applying.send(this.web.getBecomeSilverBusiness({ type: 'User', ...task }))) === undefined) return;
    this.taskDetail.value.set({ task_data, task_response_data: { ...task_response_data, task_status: 'Submitted' } });
    this.reportStep(`Tap on Become ${this.nextName}`, TraderEventType.Business_credibility_submit);
    // A user who has left sees the result here on their next visit.
    if (this.isAway) return;
    await this.overlays.modal('UpgradeSuccessfullyPage');
  }

  private get nextName(): string {
    return this.BucketDetails?.current_bucket?.extension?.next_bucket_name ?? '';
  }
  private reportStep(userAction: string, type: TraderEventType = TraderEventType.Business_credibility_action): void {
    this._aws.triggerTraderEvent(type, { userAction, sourcePage: PAGE });
  }
}
