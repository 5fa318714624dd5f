import { Directive, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map, tap } from 'rxjs';
import type { Loaded } from '@app/core/loaded';
import { Overlays } from '@app/core/overlays';
import { WholeList } from '@app/core/whole-list';
import { BAR } from '@app/device/status-bar';
import type { ServiceDefinitionRecord } from '@app/records/services';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';

/** What the two pages do that tell about a service before it is asked for. */
@Directive()
export abstract class ServiceLanding {
  protected readonly orders = inject(OrdersService);
  protected readonly voriz = inject(VorizApiService);
  protected readonly util = inject(UtilService);
  protected readonly overlays = inject(Overlays);
  protected readonly gate = inject(UsageGate);
  protected readonly _aws = inject(AwsEventService);
  private readonly web = inject(WebService);

  /** The service that it tells about, and its names in reports and among the terms. */
  protected abstract readonly own: { navigation: string; sourcePage: string; terms: 'FFLandingPage' | 'BVLandingPage' };

  /** What the platform says of it. */
  protected abstract readonly parts: readonly Loaded<object>[];

  source_id?: string;
  /** What else can be asked for. */
  readonly others = new WholeList<ServiceDefinitionRecord>(() =>
    this.orders.getservicesList('service-request').pipe(
      // Links and videos lead here without naming the service.
      tap(services => (this.source_id ??= services.find(({ navigation }) => navigation === this.own.navigation)?._id)),
      map(services => services.filter(({ navigation }) => navigation !== this.own.navigation)),
    ),
  );

  constructor() {
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe(query => (this.source_id = query.get('source_id') ?? this.source_id));
  }
  /** The tab below it is green; whatever lies ahead is white and has said so already. */
  ionViewWillLeave(): void {
    if (!location.pathname.startsWith(`/${routingURL.TabsPage}`)) return;
    this.util.getStatusBar(BAR.brand);
    this.util.getStatusBartext();
  }
  doRefresh(): void {
    this.others.restart();
    for (const part of this.parts) part.renew();
  }

  openDialog(): void {
    if (!this.gate.isSignedIn()) return;
    void this.overlays.dialog('FfTermsConditionDialogPage', { type: this.own.terms });
    this.report('Tap on Terms Apply');
  }
  async openVideoPlayer(): Promise<void> {
    if (!this.gate.isSignedIn()) return;
    this.report('Tap on Video');
    await this.overlays.modal('VideoPlayerPage', { video_type: `${this.own.navigation}_detail_video` });
    this.web.video?.pause();
  }
  private report(userAction: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Service_type_actions, { userAction, sourcePage: this.own.sourcePage });
  }
}
