import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Sending } from '@app/core/sending';
import type { Guide } from '@app/records/hosted';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { GuideComponent } from '@app/ui/guide.component';

/** Explains what a withdrawn order means, and lets the user chat with the other business. */
@Component({ selector: 'app-oms-order-withdraw', imports: [BaseModule, GuideComponent], templateUrl: './oms-order-withdraw.page.html' })
export class OmsOrderWithdrawPage {
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);

  /** The business to chat with. Some links to this page have none. */
  readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id');
  readonly fallbackPage = routingURL.OmsMyOrderListPage;
  readonly withdrawalGuide = new LoadedRecord(() =>
    this.voriz.vorizZoltraService<Guide>({ type: 'OMS_Withdrawn' }).pipe(map(({ value }) => value)),
  );
  readonly opening = new Sending();

  async chat(): Promise<void> {
    const { id } = this;
    if (id) await this.opening.send(() => this.util.chatDetail(id));
  }
}
