import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, type ParamMap } from '@angular/router';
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
import type { LaneNotice } from './ff-dialogs.component';
import { daysText } from '../service-look';
import { FreightDesk } from './freight-desk';
import { BaseModule } from '@app/ui/base.module';
import { LaneComponent } from '@app/ui/lane.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';

const PAGE = { sourcePage: 'FF List Page' };

/** What forwarders usually ask for one container on a lane, and the people who know more. */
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
  private readonly lane = signal<ParamMap | undefined>(undefined);

  readonly desk = new FreightDesk();
  readonly home = routingURL.FfLandingPage;
  readonly isGuest = !storage.has('accessToken');
  readonly ffList = new WholeList<FreightPriceRecord>(() => {
    const value = (name: string) => this.lane()?.get(name) ?? '';
    const asked = { skip: 0, limit: 1000, from: value('fromPort'), to: value('toPort'), product: this.lane()?.get('product') ?? undefined };
    return this.orders.getFFServiceList({ ...asked, container: value('container') }).pipe(map(({ filtered_data }) => filtered_data));
  });

  constructor() {
    this.desk.load();
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe(lane => {
        this.lane.set(lane);
        this.ffList.begin();
      });
  }

  get notice(): LaneNotice {
    const name = (key: string) => this.lane()?.get(key) ?? '';
    return { origin_port: name('fromPortName'), destination_port: name('toPortName'), container_type: name('containerName') };
  }
  days({ days }: FreightPriceRecord): string {
    return days ? daysText(days) : '';
  }

  dialogContent(): void {
    this._aws.triggerTraderEvent(TraderEventType.FF_price_actions, PAGE);
    this.desk.call();
  }
  /** Somebody has to be known to be called. */
  ffCallReceived({ _id }: FreightPriceRecord): void {
    if (!this.gate.isSignedIn()) return;
    void this.desk.callBack(this.orders.FFMailIndividualPrice(_id));
    this._aws.triggerTraderEvent(TraderEventType.FF_price_actions, PAGE);
  }
  ffConnectCall(): void {
    this._aws.triggerTraderEvent(TraderEventType.FF_Call_Action, PAGE);
    const { notice } = this;
    // The desk learns what is looked for, whoever looks.
    this.orders.triggerTellUsMailFFList(notice).subscribe({ error: () => undefined });
    if (this.gate.isSignedIn()) void this.overlays.dialog('FfConnectCallDialogComponent', notice);
  }
  getGuestUser(): void {
    void this.nav.navigateForward(`/${routingURL.LoginPage}`);
  }
  eventPriceAction(): void {
    this._aws.triggerTraderEvent(TraderEventType.FF_price_actions, PAGE);
    this.desk.whatsapp();
  }
}
