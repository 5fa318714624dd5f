import { Component, signal } from '@angular/core';
import { catchError, forkJoin, map, type Observable, of } from 'rxjs';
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
  readonly why = signal<readonly Point[] | undefined>(undefined);
  readonly offers = signal<readonly Point[]>([]);
  readonly error = signal<unknown>(undefined);

  load(): void {
    this.error.set(undefined);
    let failed: unknown;
    const ask = (type: string): Observable<Point[] | undefined> =>
      this.voriz.vorizZoltraService<{ business_services: Point[] }>({ type }).pipe(
        map(({ value }) => value?.business_services ?? []),
        catchError((failure: unknown) => {
          failed = failure;
          return of(undefined);
        }),
      );
    // Together, or the second would push down what stands below the first; but one shows without the other, too.
    forkJoin([ask('business_services'), ask('business_offer')]).subscribe(([why, offers]) => {
      if (why) this.why.set(why);
      if (offers) this.offers.set(offers);
      this.error.set(failed);
    });
  }
  businessVerification(): void {
    if (!this.ways.openForm('business_verification', this.source_id)) return;
    this._aws.triggerTraderEvent(TraderEventType.Create_service_request, { sourcePage: PAGE });
  }
}
