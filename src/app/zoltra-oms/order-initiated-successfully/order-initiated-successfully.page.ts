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
import type { NewOrderResponse } from '../oms-otp/oms-otp.page';

/** The success page after placing an order that the other side has yet to accept. */
@Component({
  selector: 'app-order-initiated-successfully',
  imports: [PipeModule, SuccessComponent],
  template: `
    <app-success
      [title]="'order-initiated' | notTranslate"
      [text]="text"
      [buttonText]="'order-detail' | notTranslate"
      (go)="orderDetail()"
    />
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

  readonly orderResponse = input<NewOrderResponse>();
  readonly orderCreateBody = input<OmsOrderBody>();

  async orderDetail(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.My_orders_section, { sourcePage: 'Oms Order Placed Successfully Page' });
    await this.overlays.close();
    const { purchaseOrderId, saleOrderId } = this.orderResponse()?.data?.vemo_order ?? {};
    // Replaces the choice of a partner in the back stack, so that going back from the order doesn't lead to it.
    const replaceUrl = location.pathname === `/${routingURL.OmsBusinessListPage}`;
    if (this.orderCreateBody()?.tradeType === 'Buy' && purchaseOrderId)
      await this.nav.navigateForward(['/' + routingURL.OmsMyPurchaseOrderDetailPage, purchaseOrderId], { replaceUrl });
    else if (saleOrderId) await this.nav.navigateForward(['/' + routingURL.OmsMySalesOrderDetailPage, saleOrderId], { replaceUrl });
  }
}
