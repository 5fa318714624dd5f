import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import { Sending } from '@app/core/sending';
import { BAR } from '@app/device/status-bar';
import type { Guide } from '@app/records/hosted';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { GuideComponent } from '@app/ui/guide.component';

/** What it means that an order was withdrawn, with the way to talk to the other side. */
@Component({ selector: 'app-oms-order-withdraw', imports: [BaseModule, GuideComponent], templateUrl: './oms-order-withdraw.page.html' })
export class OmsOrderWithdrawPage {
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);

  /** The business to talk to; some ways lead here without one. */
  readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id');
  readonly home = routingURL.OmsMyOrderListPage;
  readonly withdrawn = new Loaded(() => this.voriz.vorizZoltraService<Guide>({ type: 'OMS_Withdrawn' }).pipe(map(({ value }) => value)));
  readonly opening = new Sending();

  ionViewWillEnter(): void {
    this.colour();
  }
  ionViewWillLeave(): void {
    this.colour();
  }
  private colour(): void {
    this.util.getStatusBar(BAR.brand);
    this.util.getStatusBartext();
  }

  async chat(): Promise<void> {
    const { id } = this;
    if (id) await this.opening.send(() => this.util.chatDetail(id));
  }
}
