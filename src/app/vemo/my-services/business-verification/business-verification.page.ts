import { Component, computed } from '@angular/core';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import type { TitledText } from '@app/records/hosted';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { ServiceLanding } from '../service-landing';
import { ServiceNavigation } from '../service-navigation';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { ServiceRowsComponent } from '../service-rows.component';

const PAGE = 'Business Verification Landing Page';

/** The landing page of the service that checks a possible partner for the user: its benefits, and the button to request it. */
@Component({
  selector: 'app-business-verification',
  imports: [BaseModule, RefreshComponent, ServiceRowsComponent],
  templateUrl: './business-verification.page.html',
})
export class BusinessVerificationPage extends ServiceLanding {
  protected readonly landing = {
    navigation: 'business_verification',
    sourcePage: 'Business Verification Page',
    terms: 'BVLandingPage' as const,
  };
  readonly navigation = new ServiceNavigation(PAGE, { business_verification: () => this.businessVerification() });
  readonly fallbackPage = routingURL.SecuredServicesPage;
  readonly parts = ['business_services', 'business_offer'].map(
    type =>
      new LoadedRecord(() =>
        this.voriz
          .vorizZoltraService<{ business_services: TitledText[] }>({ type })
          .pipe(map(({ value }) => value?.business_services ?? [])),
      ),
  );
  /** The parts render together, because a late first part would push the second one down. */
  readonly areSettled = computed(() => this.parts.every(part => part.isSettled()));
  readonly failedPart = computed(() => this.parts.find(part => !part.value()));

  businessVerification(): void {
    if (!this.navigation.openForm('business_verification', this.source_id)) return;
    this._aws.triggerTraderEvent(TraderEventType.Create_service_request, { sourcePage: PAGE });
  }
}
