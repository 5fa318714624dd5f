import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, type ParamMap, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import type { FreightPriceRecord } from '@app/records/services';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import type { LaneNames } from './ff-dialogs.component';
import { daysText } from '../service-texts';
import { FreightDesk } from './freight-desk';
import { BaseModule } from '@app/ui/base.module';
import { LaneComponent } from '@app/ui/lane.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';

const EVENT_DETAILS = { sourcePage: 'FF List Page' };

/** Usual freight prices for one container on a lane, with ways to contact the freight desk. */
@Component({
  selector: 'app-ff-list',
  imports: [BaseModule, LaneComponent, ListFrameComponent, MoneyComponent, RefreshComponent],
  templateUrl: './ff-list.page.html',
  styleUrl: './ff-list.page.scss',
})
export class FfListPage {
  private readonly orders = inject(OrdersService);
  private readonly overlays = inject(Overlays);
  private readonly gate = inject(UsageGate);
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);
  private readonly query = signal<ParamMap | undefined>(undefined);
  /** What was chosen for the search, for the request for quotes. */
  private readonly known = inject(Router).currentNavigation()?.extras.state ?? {};

  readonly desk = new FreightDesk();
  readonly fallbackPage = routingURL.FfLandingPage;
  readonly isGuest = !storage.has('accessToken');
  readonly ffList = new WholeList<FreightPriceRecord>(() => {
    const value = (name: string) => this.query()?.get(name) ?? '';
    const query = {
      skip: 0,
      limit: 1000,
      from: value('fromPort'),
      to: value('toPort'),
      product: this.query()?.get('product') ?? undefined,
      container: value('container'),
    };
    return this.orders.getFFServiceList(query).pipe(map(({ filtered_data }) => filtered_data));
  });

  constructor() {
    this.desk.load();
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe(query => {
        this.query.set(query);
        this.ffList.clearAndRestart();
      });
  }

  get laneNames(): LaneNames {
    const name = (key: string) => this.query()?.get(key) ?? '';
    return { origin_port: name('fromPortName'), destination_port: name('toPortName'), container_type: name('containerName') };
  }
  days({ days }: FreightPriceRecord): string {
    return days ? daysText(days) : '';
  }

  dialogContent(): void {
    this._aws.triggerTraderEvent(TraderEventType.FF_price_actions, EVENT_DETAILS);
    this.desk.call();
  }
  /** Requests a callback. Guests have to sign in first, so that the desk knows whom to call. */
  ffCallReceived({ _id }: FreightPriceRecord): void {
    if (!this.gate.ensureSignedIn()) return;
    void this.desk.callBack(this.orders.FFMailIndividualPrice(_id));
    this._aws.triggerTraderEvent(TraderEventType.FF_price_actions, EVENT_DETAILS);
  }
  async ffConnectCall(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.FF_Call_Action, EVENT_DETAILS);
    const { laneNames } = this;
    // The desk is notified of the lane that was searched for, even by guests.
    this.orders.triggerTellUsMailFFList(laneNames).subscribe({ error: () => undefined });
    if (!this.gate.ensureSignedIn() || !(await this.overlays.dialog('FfConnectCallDialogComponent', laneNames))) return;
    this._aws.triggerTraderEvent(TraderEventType.Create_service_request, EVENT_DETAILS);
    void this.overlays.modal('FrieghtForwardingFormPage', { service: 'freight_forwarding', known: this.known });
  }
  getGuestUser(): void {
    void this.nav.navigateForward(`/${routingURL.LoginPage}`);
  }
  eventPriceAction(): void {
    this._aws.triggerTraderEvent(TraderEventType.FF_price_actions, EVENT_DETAILS);
    this.desk.whatsapp();
  }
}
