import { Component, computed, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { sentences } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { OrderOutcome, OrderStatusResponse } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { SuccessComponent } from '@app/ui/success.component';
import type { OrderOnCard } from '../order-card.component';
import { OrderCardComponent } from '../order-card.component';

/** The success page after accepting an order. */
@Component({
  selector: 'app-oms-order-placed-successfully',
  imports: [OrderCardComponent, PipeModule, SuccessComponent],
  template: `
    <app-success
      [title]="'order-confirmed-successfully' | notTranslate"
      [text]="text"
      [buttonText]="'order-detail' | notTranslate"
      (go)="orderDetail()"
    >
      @for (order of cards(); track $index) {
        <app-order-card [order]="order" dateLabel="order-confirmed-on" />
      }
    </app-success>
  `,
})
export class OmsOrderPlacedSuccessfullyPage {
  readonly text = sentences('your-order-has-been-confirmed-successfully');

  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);

  readonly orderResponse = input<OrderStatusResponse>();
  readonly cards = computed((): OrderOnCard[] => {
    const card = (copy?: OrderOutcome, partner?: string) => (copy ? [{ ...copy, docNumber: copy.order?.docNumber, partner }] : []);
    const { saleOrder, purchaseOrder } = this.orderResponse() ?? {};
    return [...card(saleOrder, saleOrder?.customer_data), ...card(purchaseOrder, purchaseOrder?.vendor_data)];
  });

  async orderDetail(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.My_orders_section, { sourcePage: 'Oms Order Placed Successfully Page' });
    await this.overlays.close();
    const { saleOrderId, purchaseOrderId } = this.orderResponse() ?? {};
    const to = saleOrderId ? routingURL.OmsMySalesOrderDetailPage : routingURL.OmsMyPurchaseOrderDetailPage;
    const id = saleOrderId || purchaseOrderId;
    if (id) await this.nav.navigateForward(['/' + to, id], { replaceUrl: true });
  }
}
