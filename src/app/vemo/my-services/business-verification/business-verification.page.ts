import { Component } from '@angular/core';
import { forkJoin } from 'rxjs';
import { addIcons } from '@app/core/icons';
import type { Point } from '@app/records/hosted';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import playCircleOutline from '@icons/play-circle-outline.svg';
import { ServiceLanding } from '../service-landing';
import { ServiceWays } from '../service-ways';

const PAGE = 'Business Verification Landing Page';

/** Why to have a business verified before trading with it, and the way to ask for it. */
@Component({ selector: 'app-business-verification', standalone: false, templateUrl: './business-verification.page.html' })
export class BusinessVerificationPage extends ServiceLanding {
  protected readonly own = {
    navigation: 'business_verification',
    sourcePage: 'Business Verification Page',
    terms: 'BVLandingPage' as const,
    width: '450px',
  };
  readonly ways = new ServiceWays(PAGE, { business_verification: () => this.businessVerification() });
  readonly home = routingURL.SecuredServicesPage;
  why?: readonly Point[];
  offers: readonly Point[] = [];
  error?: unknown;

  constructor() {
    super();
    addIcons({ playCircleOutline });
  }

  load(): void {
    this.error = undefined;
    const ask = (type: string) => this.voriz.vorizZoltraService<{ business_services: Point[] }>({ type });
    // Together, or the second would push down what stands below the first.
    forkJoin([ask('business_services'), ask('business_offer')]).subscribe({
      next: ([why, offers]) => {
        this.why = why.value?.business_services ?? [];
        this.offers = offers.value?.business_services ?? [];
      },
      error: (failure: unknown) => (this.error = failure),
    });
  }
  businessVerification(): void {
    if (!this.ways.openForm('business_verification', this.source_id)) return;
    this._aws.triggerTraderEvent(TraderEventType.Create_service_request, { sourcePage: PAGE });
  }
}
