import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { WholeList } from '@app/core/whole-list';
import type { Slide } from '@app/records/hosted';
import type { ServiceDefinitionRecord } from '@app/records/services';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { ServiceNavigation } from '../service-navigation';
import { BaseModule } from '@app/ui/base.module';
import { LookHeadComponent } from '@app/ui/look-head.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { ServiceRowsComponent } from '../service-rows.component';

/** The services that the platform offers around a trade, with a link to the business's own requests. */
@Component({
  selector: 'app-secured-services',
  imports: [BaseModule, LookHeadComponent, RefreshComponent, ServiceRowsComponent],
  templateUrl: './secured-services.page.html',
  styles: `
    .mine {
      padding-block: 4px;
    }
    .side {
      align-items: flex-start;
    }
  `,
})
export class SecuredServicesPage {
  private readonly orders = inject(OrdersService);
  private readonly voriz = inject(VorizApiService);
  private readonly nav = inject(NavController);
  private readonly gate = inject(UsageGate);
  private readonly _aws = inject(AwsEventService);

  readonly navigation = new ServiceNavigation('Secured Services Page', {}, 'Secured Services Page ');
  readonly services = new WholeList<ServiceDefinitionRecord>(() => this.orders.getservicesList('service-request'));
  /** Optional: the slides only advertise the services above them. */
  readonly businessWithZoltra = () => this.voriz.getHowitWorksDetail<Slide[]>('zoltra-services').pipe(map(({ value }) => value));
  readonly slides = new LoadedRecord(this.businessWithZoltra);

  doRefresh(): void {
    this.slides.reload();
    this.services.clearAndRestart();
  }

  searchPage(): void {
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent(TraderEventType.Search);
    void this.nav.navigateForward(`/${routingURL.SearchHistoryPage}`);
  }
  servicesEvents(): void {
    if (!this.gate.ensureSignedIn()) return;
    void this.nav.navigateForward(`/${routingURL.MyServiceListPage}`);
    this._aws.triggerTraderEvent(TraderEventType.View_service_request, { sourcePage: 'Secured Services' });
  }
}
