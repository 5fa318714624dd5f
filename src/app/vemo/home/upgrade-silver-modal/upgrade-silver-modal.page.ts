import { Component, computed, effect, type ElementRef, inject, signal, untracked, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { LoadedRecord } from '@app/core/loaded-record';
import { storage } from '@app/core/storage';
import { nextTierLabel, nextTierKey } from '@app/core/usage-limit';
import { PageExit } from '@app/core/page-exit';
import type { TierStep } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { TierComponent } from '@app/ui/tier.component';

interface Benefits {
  tier: string;
  benefits: string[];
}
interface TierDocument {
  value: { credibility_journey?: TierStep[] };
  benefits?: Benefits[];
}

/** All tiers side by side, with their benefits and the button to the next one. Opens as a modal or as a page. */
@Component({
  selector: 'app-upgrade-silver-modal',
  imports: [BaseModule, TierComponent],
  host: { class: 'look-silver' },
  templateUrl: './upgrade-silver-modal.page.html',
  styleUrl: './upgrade-silver-modal.page.scss',
})
export class UpgradeSilverModalPage {
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly exit = new PageExit();

  private readonly strip = viewChild<ElementRef<HTMLElement>>('strip');

  readonly BucketDetails = signal(storage.record('BucketDetails'));
  readonly businessTiers = new LoadedRecord(() => this.voriz.zoltraSystemConfig<TierDocument>({ key: 'user-bucket' }));
  readonly basicBusiness = computed(() => this.findTier('Basic Business'));
  readonly silverBusiness = computed(() => this.findTier('Silver Business'));
  readonly goldBusiness = computed(() => this.findTier('Gold Business'));
  readonly platinumBusiness = computed(() => this.findTier('Platinum Business'));
  readonly businessbenefits = computed(() => this.businessTiers.value()?.benefits ?? []);
  readonly getConfigurationHome = new LoadedRecord(() => this.voriz.zoltraSystemConfig<{ benefits?: Benefits[] }>({ key: 'home' }));
  readonly configuration = computed(() => this.getConfigurationHome.value()?.benefits ?? []);

  constructor() {
    effect(() => this.strip() && untracked(() => this.scrollToCurrentTier()));
  }
  private findTier(name: string): TierStep | undefined {
    return this.businessTiers.value()?.value.credibility_journey?.find(tier => tier.extension?.bucket_header_name === name);
  }
  ionViewWillEnter(): void {
    this.util.getBucketDetails();
    this.BucketDetails.set(storage.record('BucketDetails'));
  }

  ionViewDidEnter(): void {
    this.scrollToCurrentTier();
  }

  readonly tiers = computed(() =>
    [this.basicBusiness(), this.silverBusiness(), this.goldBusiness(), this.platinumBusiness()].filter(tier => !!tier),
  );
  benefitsOf(tier: TierStep): readonly string[] {
    const matchesTier = (entry: Benefits) => entry.tier === tier.bucket_name;
    return tier.benefits ?? this.businessbenefits().find(matchesTier)?.benefits ?? this.configuration().find(matchesTier)?.benefits ?? [];
  }
  isCurrentTier(tier: TierStep): boolean {
    return tier.bucket_name === this.BucketDetails()?.current_bucket?.bucket_name;
  }
  /** Scrolls to the current tier of the business, with the next one beside it. */
  private scrollToCurrentTier(): void {
    const strip = this.strip()?.nativeElement;
    const card = strip?.children[this.tiers().findIndex(tier => this.isCurrentTier(tier))] as HTMLElement | undefined;
    if (card) strip!.scrollTo({ left: card.offsetLeft - 16 });
  }

  /** Undefined if no higher tier is available. */
  get becomeNextTier(): string | undefined {
    return nextTierLabel();
  }
  async upgradeSilverBenefits(): Promise<void> {
    if (this.exit.isModal) await this.exit.leave();
    void this.nav.navigateForward([`/${routingURL.UpgradeBenefitsPage}`, nextTierKey(this.BucketDetails())]);
  }
  dismiss(): void {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: 'Upgrade Silver Modal', userAction: 'Tap on Close' });
    void this.exit.leave();
  }
}
