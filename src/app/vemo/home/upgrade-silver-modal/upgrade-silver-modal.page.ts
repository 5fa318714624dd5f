import { Component, computed, type ElementRef, inject, signal, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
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
  readonly businessTiers = signal<TierDocument | undefined>(undefined);
  readonly basicBusiness = signal<TierStep | undefined>(undefined);
  readonly silverBusiness = signal<TierStep | undefined>(undefined);
  readonly goldBusiness = signal<TierStep | undefined>(undefined);
  readonly platinumBusiness = signal<TierStep | undefined>(undefined);
  readonly businessbenefits = signal<readonly Benefits[]>([]);
  getConfigurationHome?: { benefits?: Benefits[] };
  readonly configuration = signal<readonly Benefits[]>([]);
  readonly error = signal<unknown>(undefined);

  constructor() {
    this.load();
  }
  load(): void {
    this.error.set(undefined);
    this.voriz.zoltraSystemConfig<TierDocument>({ key: 'user-bucket' }).subscribe({
      next: answer => {
        const named = (name: string) => answer.value.credibility_journey?.find(tier => tier.extension?.bucket_header_name === name);
        this.businessTiers.set(answer);
        this.basicBusiness.set(named('Basic Business'));
        this.silverBusiness.set(named('Silver Business'));
        this.goldBusiness.set(named('Gold Business'));
        this.platinumBusiness.set(named('Platinum Business'));
        this.businessbenefits.set(answer.benefits ?? []);
        setTimeout(() => this.showPresent());
      },
      error: (error: unknown) => this.error.set(error),
    });
    this.voriz.zoltraSystemConfig<{ benefits?: Benefits[] }>({ key: 'home' }).subscribe({
      next: answer => {
        this.getConfigurationHome = answer;
        this.configuration.set(answer.benefits ?? []);
      },
      error: () => undefined,
    });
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
