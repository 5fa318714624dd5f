import { Component, inject, type OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Latest } from '@app/core/latest';
import { Sending } from '@app/core/sending';
import { BAR } from '@app/device/status-bar';
import type { Guide, Hosted } from '@app/records/hosted';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { GuideComponent } from '@app/ui/guide.component';

/** What it means that an order was withdrawn, with the way to talk to the other side. */
@Component({ selector: 'app-oms-order-withdraw', imports: [BaseModule, GuideComponent], templateUrl: './oms-order-withdraw.page.html' })
export class OmsOrderWithdrawPage implements OnInit {
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);

  /** The business to talk to; some ways lead here without one. */
  readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id');
  readonly home = routingURL.OmsMyOrderListPage;
  readonly withdrawn = signal<Guide | undefined>(undefined);
  readonly failure = signal<unknown>(undefined);
  readonly opening = new Sending();
  private readonly loading = new Latest();

  ngOnInit(): void {
    this.load();
  }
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

  load(): void {
    this.failure.set(undefined);
    this.loading.run = this.voriz.vorizZoltraService<Guide>({ type: 'OMS_Withdrawn' }).subscribe({
      next: ({ value }: Hosted<Guide>) => this.withdrawn.set(value),
      error: (failure: unknown) => this.failure.set(failure),
    });
  }
  async chat(): Promise<void> {
    const { id } = this;
    if (id) await this.opening.send(() => this.util.chatDetail(id));
  }
}
