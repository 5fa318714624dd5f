import { Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map, tap } from 'rxjs';
import type { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { WholeList } from '@app/core/whole-list';
import type { ServiceDefinitionRecord } from '@app/records/services';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { UsageGate } from '@app/services/usage-gate.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';

/** The base of the landing pages for freight forwarding (FF) and business verification (BV), which the user reads before a request. */
@Directive()
export abstract class ServiceLanding {
  protected readonly orders = inject(OrdersService);
  protected readonly voriz = inject(VorizApiService);
  protected readonly overlays = inject(Overlays);
  protected readonly gate = inject(UsageGate);
  protected readonly _aws = inject(AwsEventService);
  private readonly web = inject(WebService);

  /** The service that the page presents, the page's name in analytics events, and the key of its terms. */
  protected abstract readonly landing: { navigation: string; sourcePage: string; terms: 'FFLandingPage' | 'BVLandingPage' };

  /** The hosted content about the service. */
  protected abstract readonly parts: readonly LoadedRecord<object>[];

  source_id?: string;
  /** The other services, which the page lists too. */
  readonly otherServices = new WholeList<ServiceDefinitionRecord>(() =>
    this.orders.getservicesList('service-request').pipe(
      // Links and videos open this page without the service's id, so it is looked up here.
      tap(services => (this.source_id ??= services.find(({ navigation }) => navigation === this.landing.navigation)?._id)),
      map(services => services.filter(({ navigation }) => navigation !== this.landing.navigation)),
    ),
  );

  constructor() {
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe(query => (this.source_id = query.get('source_id') ?? this.source_id));
  }
  doRefresh(): void {
    this.otherServices.restart();
    for (const part of this.parts) part.reload();
  }

  openDialog(): void {
    if (!this.gate.ensureSignedIn()) return;
    void this.overlays.dialog('FfTermsConditionDialogPage', { type: this.landing.terms });
    this.report('Tap on Terms Apply');
  }
  async openVideoPlayer(): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    this.report('Tap on Video');
    await this.overlays.modal('VideoPlayerPage', { video_type: `${this.landing.navigation}_detail_video` });
    // The player leaves this to the page that opened it.
    this.web.video?.pause();
  }
  private report(userAction: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Service_type_actions, { userAction, sourcePage: this.landing.sourcePage });
  }
}
