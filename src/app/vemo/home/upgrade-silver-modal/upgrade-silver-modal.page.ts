import { Component, computed, effect, type ElementRef, inject, signal, untracked, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Loaded } from '@app/core/loaded';
import { storage } from '@app/core/storage';
import { becomeNextTier, nextTierKey } from '@app/core/usage-limit';
import { WayOut } from '@app/core/way-out';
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

/** The tiers beside each other, with what each one brings and the way to the next. A page, too. */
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
  private readonly way = new WayOut();

  private readonly strip = viewChild<ElementRef<HTMLElement>>('strip');

  readonly BucketDetails = signal(storage.record('BucketDetails'));
  readonly businessTiers = new Loaded(() => this.voriz.zoltraSystemConfig<TierDocument>({ key: 'user-bucket' }));
  readonly basicBusiness = computed(() => this.named('Basic Business'));
  readonly silverBusiness = computed(() => this.named('Silver Business'));
  readonly goldBusiness = computed(() => this.named('Gold Business'));
  readonly platinumBusiness = computed(() => this.named('Platinum Business'));
  readonly businessbenefits = computed(() => this.businessTiers.value()?.benefits ?? []);
  readonly getConfigurationHome = new Loaded(() => this.voriz.zoltraSystemConfig<{ benefits?: Benefits[] }>({ key: 'home' }));
  readonly configuration = computed(() => this.getConfigurationHome.value()?.benefits ?? []);

  constructor() {
    effect(() => this.strip() && untracked(() => this.showPresent()));
  }
  private named(name: string): TierStep | undefined {
    return this.businessTiers.value()?.value.credibility_journey?.find(tier => tier.extension?.bucket_header_name === name);
  }
  ionViewWillEnter(): void {
    this.util.getBucketDetails();
    this.BucketDetails.set(storage.record('BucketDetails'));
  }

  ionViewDidEnter(): void {
    this.showPresent();
  }

  readonly tiers = computed(() =>
    [this.basicBusiness(), this.silverBusiness(), this.goldBusiness(), this.platinumBusiness()].filter(tier => !!tier),
  );
  benefitsOf(tier: TierStep): readonly string[] {
    const own = (entry: Benefits) => entry.tier === tier.bucket_name;
    return tier.benefits ?? this.businessbenefits().find(own)?.benefits ?? this.configuration().find(own)?.benefits ?? [];
  }
  isPresent(tier: TierStep): boolean {
    return tier.bucket_name === this.BucketDetails()?.current_bucket?.bucket_name;
  }
  /** The tier of the business first, the next one beside it. */
  private showPresent(): void {
    const strip = this.strip()?.nativeElement;
    const card = strip?.children[this.tiers().findIndex(tier => this.isPresent(tier))] as HTMLElement | undefined;
    if (card) strip!.scrollTo({ left: card.offsetLeft - 16 });
  }

  /** Nothing where there is no further tier. */
  get becomeNextTier(): string | undefined {
    return becomeNextTier();
  }
  async upgradeSilverBenefits(): Promise<void> {
    if (this.way.isModal) await this.way.out();
    void this.nav.navigateForward([`/${routingURL.UpgradeBenefitsPage}`, nextTierKey(this.BucketDetails())]);
  }
  dismiss(): void {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: 'Upgrade Silver Modal', userAction: 'Tap on Close' });
    void this.way.out();
  }
}
