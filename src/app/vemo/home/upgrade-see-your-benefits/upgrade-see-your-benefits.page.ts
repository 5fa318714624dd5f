import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { nextTierKey } from '@app/core/usage-limit';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { SlidesComponent } from '@app/ui/slides.component';

/** The benefits of the next tier as slides. */
@Component({
  selector: 'app-upgrade-see-your-benefits',
  imports: [BaseModule, SlidesComponent],
  host: { class: 'look-silver' },
  templateUrl: './upgrade-see-your-benefits.page.html',
  styleUrl: './upgrade-see-your-benefits.page.scss',
})
export class UpgradeSeeYourBenefitsPage {
  private readonly voriz = inject(VorizApiService);
  private readonly nav = inject(NavController);

  readonly task_key = inject(ActivatedRoute).snapshot.paramMap.get('task_key') || nextTierKey() || '';
  readonly silverBusinessSlides = () => this.voriz.getbenefitsSlides().pipe(map(slides => (slides.value?.length ? slides : undefined)));
  readonly getsilverBusinessSlides = new LoadedRecord(this.silverBusinessSlides);
  /** The slides of this tier, or all if none names it. */
  readonly getvalue = computed(() => {
    const slides = this.getsilverBusinessSlides.value()?.value ?? [];
    const own = slides.filter(({ bucket_key }) => bucket_key === this.task_key);
    return own.length ? own : slides;
  });
  /** The picture of the page, for slides without one of their own. */
  readonly getmedia = computed(() => this.getvalue().find(({ type }) => type === 'display_picture')?.mediaURL);

  navigateUpgradeBenefits(): void {
    void this.nav.navigateBack([`/${routingURL.UpgradeBenefitsPage}`, this.task_key]);
  }
}
