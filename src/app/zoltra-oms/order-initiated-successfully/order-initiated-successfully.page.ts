import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { sentences } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { OmsOrderBody } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { SuccessComponent } from '@app/ui/success.component';
import type { NewOrderAnswer } from '../oms-otp/oms-otp.page';

/** A new order is on its way to the other side. */
@Component({
  selector: 'app-order-initiated-successfully',
  imports: [PipeModule, SuccessComponent],
  template: `
    <app-success [title]="'order-initiated' | notTranslate" [text]="text" [next]="'order-detail' | notTranslate" (go)="orderDetail()" />
  `,
})
export class OrderInitiatedSuccessfullyPage {
  readonly text = sentences(
    'you-have-successfully-initiated-the-order-process',
    'the-order-will-be-confirmed-when-the-other-party-accepts-the-order-as-well',
  );

  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);

  readonly orderResponse = input<NewOrderAnswer>();
  readonly orderCreateBody = input<OmsOrderBody>();

  async orderDetail(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.My_orders_section, { sourcePage: 'Oms Order Placed Successfully Page' });
    await this.overlays.close();
    const { purchaseOrderId, saleOrderId } = this.orderResponse()?.data?.vemo_order ?? {};
    // Back from the order leads to where it was wanted, not to the choice of a partner for the next one.
    const replaceUrl = location.pathname === `/${routingURL.OmsBusinessListPage}`;
    if (this.orderCreateBody()?.tradeType === 'Buy' && purchaseOrderId)
      await this.nav.navigateForward(['/' + routingURL.OmsMyPurchaseOrderDetailPage, purchaseOrderId], { replaceUrl });
    else if (saleOrderId) await this.nav.navigateForward(['/' + routingURL.OmsMySalesOrderDetailPage, saleOrderId], { replaceUrl });
  }
}
