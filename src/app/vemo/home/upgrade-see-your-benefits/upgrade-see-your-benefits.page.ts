import { Component, inject, type OnDestroy, type OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { Subscription } from 'rxjs';
import { nextTierKey } from '@app/core/usage-limit';
import { BAR } from '@app/device/status-bar';
import type { BenefitSlide } from '@app/records/hosted';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { SlidesComponent } from '@app/ui/slides.component';

/** What the next tier brings, one thing after the other. */
@Component({
  selector: 'app-upgrade-see-your-benefits',
  imports: [BaseModule, SlidesComponent],
  host: { class: 'look-silver' },
  templateUrl: './upgrade-see-your-benefits.page.html',
  styleUrl: './upgrade-see-your-benefits.page.scss',
})
export class UpgradeSeeYourBenefitsPage implements OnInit, OnDestroy {
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly route: Subscription;

  task_key = '';
  readonly getsilverBusinessSlides = signal<{ value?: BenefitSlide[] } | BenefitSlide[] | undefined>(undefined);
  readonly getvalue = signal<readonly BenefitSlide[]>([]);
  readonly error = signal<unknown>(undefined);
  readonly isLoading = signal(true);

  constructor() {
    this.route = inject(ActivatedRoute).paramMap.subscribe(asked => (this.task_key = asked.get('task_key') || nextTierKey() || ''));
  }
  ngOnInit(): void {
    this.silverBusinessSlides();
  }
  ngOnDestroy(): void {
    this.route.unsubscribe();
  }
  ionViewWillLeave(): void {
    this.util.getStatusBar(BAR.silver);
    this.util.getStatusBartext();
  }

  silverBusinessSlides(): void {
    this.isLoading.set(true);
    this.error.set(undefined);
    this.voriz.getbenefitsSlides(this.task_key).subscribe({
      next: answer => {
        this.isLoading.set(false);
        this.getsilverBusinessSlides.set(answer);
        this.getvalue.set(answer?.value ?? []);
      },
      error: (error: unknown) => {
        this.isLoading.set(false);
        this.error.set(error);
      },
    });
  }
  /** The picture of the page, for slides without one of their own. */
  getmedia(): string | undefined {
    const answer = this.getsilverBusinessSlides();
    const list = Array.isArray(answer) ? answer : answer?.value;
    return list?.find(entry => entry.type === 'display_picture')?.mediaURL;
  }

  navigateUpgradeBenefits(): void {
    void this.nav.navigateBack([`/${routingURL.UpgradeBenefitsPage}`, this.task_key]);
  }
}
