import { Component, computed } from '@angular/core';
import { map } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import type { Point } from '@app/records/hosted';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { ServiceLanding } from '../service-landing';
import { ServiceWays } from '../service-ways';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { ServiceRowsComponent } from '../service-rows.component';

const PAGE = 'Business Verification Landing Page';

/** Why to have a business verified before trading with it, and the way to ask for it. */
@Component({
  selector: 'app-business-verification',
  imports: [BaseModule, RefreshComponent, ServiceRowsComponent],
  templateUrl: './business-verification.page.html',
})
export class BusinessVerificationPage extends ServiceLanding {
  protected readonly own = {
    navigation: 'business_verification',
    sourcePage: 'Business Verification Page',
    terms: 'BVLandingPage' as const,
  };
  readonly ways = new ServiceWays(PAGE, { business_verification: () => this.businessVerification() });
  readonly home = routingURL.SecuredServicesPage;
  readonly parts = ['business_services', 'business_offer'].map(
    type =>
      new Loaded(() =>
        this.voriz.vorizZoltraService<{ business_services: Point[] }>({ type }).pipe(map(({ value }) => value?.business_services ?? [])),
      ),
  );
  /** They show together, or the second would push down what stands below the first. */
  readonly areSettled = computed(() => this.parts.every(part => part.isSettled()));
  readonly lost = computed(() => this.parts.find(part => !part.value()));

  businessVerification(): void {
    if (!this.ways.openForm('business_verification', this.source_id)) return;
    this._aws.triggerTraderEvent(TraderEventType.Create_service_request, { sourcePage: PAGE });
  }
}
