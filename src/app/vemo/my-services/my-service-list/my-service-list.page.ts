import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { translateCountry } from '@app/core/names';
import { PagedList } from '@app/core/paged-list';
import { storage } from '@app/core/storage';
import type { ServiceRequestRecord } from '@app/records/services';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { SERVICE_FORMS } from '../../service-form/service-forms';
import { containersText, valueText, fieldValue } from '../../service-form/request-facts';
import { BUYER, SELLER, wasBuying } from '../../service-form/deal-sides';
import { requestPage } from '../request-page';
import { requestStatus } from '../request-status';
import { TimeLeft } from '../time-left';
import { BaseModule } from '@app/ui/base.module';
import { LaneComponent } from '@app/ui/lane.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RouterLink } from '@angular/router';
import { StatusComponent } from '@app/ui/status.component';

const PAGE = 'My Service List';

/** The service requests of the business, by type of service. */
@Component({
  selector: 'app-my-service-list',
  imports: [BaseModule, LaneComponent, ListFrameComponent, RefreshComponent, RouterLink, StatusComponent],
  templateUrl: './my-service-list.page.html',
  styleUrl: './my-service-list.page.scss',
})
export class MyServiceListPage {
  private readonly orders = inject(OrdersService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  readonly types = Object.keys(SERVICE_FORMS);
  readonly type = signal('freight_forwarding');
  readonly list = new PagedList<ServiceRequestRecord>(({ skip, limit }) => {
    const organization_id = storage.record('organization')?._id ?? '';
    return this.orders.getServiceList({ organization_id, type: this.type(), skip, limit });
  }, 10);
  readonly statusOf = requestStatus;
  readonly servicesPage = routingURL.SecuredServicesPage;
  private readonly countdown = new TimeLeft();

  ionViewWillEnter(): void {
    this.countdown.start();
  }
  ionViewWillLeave(): void {
    this.countdown.stop();
  }

  myServiceList(type: string): void {
    if (type === this.type()) return;
    this._aws.triggerTraderEvent(TraderEventType.My_services_tab, { sourcePage: PAGE });
    this.type.set(type);
    this.list.restart();
  }
  open(request: ServiceRequestRecord): void {
    const page = requestPage(request.source_id.navigation) ?? 'MyServiceDetailPage';
    void this.nav.navigateForward([`/${routingURL[page]}`, request._id]);
    this._aws.triggerTraderEvent(TraderEventType.View_service_request, { sourcePage: PAGE });
  }

  // The texts of a row

  /** The goods, or the business to verify. */
  title(request: ServiceRequestRecord): string {
    return valueText(fieldValue(request, 'product_name')) || valueText(fieldValue(request, 'organization_name'));
  }
  subtitle(request: ServiceRequestRecord): string {
    const text = (name: string) => valueText(fieldValue(request, name));
    const partner = wasBuying(name => fieldValue(request, name)) ? SELLER : BUYER;
    return [text(partner.name) || translateCountry(text('business_country')), containersText(text('display_containers'))]
      .filter(Boolean)
      .join('\u00a0· ');
  }
  getDate(request: ServiceRequestRecord): string {
    return this.countdown.of(request);
  }
}
