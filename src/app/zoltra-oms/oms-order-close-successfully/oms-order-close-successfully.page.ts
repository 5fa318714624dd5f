import { Component, computed, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { sentences } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { OrderStatusResponse } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { SuccessComponent } from '@app/ui/success.component';
import type { OrderSourcePage } from '../oms-otp/oms-otp.page';
import type { OrderOnCard } from '../order-card.component';
import { OrderCardComponent } from '../order-card.component';
import { sideOf } from '../order-sides';

/** The success page after both sides have closed an order. */
@Component({
  selector: 'app-oms-order-close-successfully',
  imports: [OrderCardComponent, PipeModule, SuccessComponent],
  template: `
    <app-success
      [title]="'order-closed-successfully' | notTranslate"
      [text]="text"
      [buttonText]="'order-detail' | notTranslate"
      (go)="orderDetail()"
    >
      <app-order-card [order]="card()" dateLabel="order-closed-on" />
    </app-success>
  `,
})
export class OmsOrderCloseSuccessfullyPage {
  readonly text = sentences('your-order-has-been-closed-successfully');

  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);

  readonly sourcePage = input<OrderSourcePage>();
  readonly orderResponse = input<OrderStatusResponse>();
  readonly card = computed((): OrderOnCard => {
    const order = this.orderResponse()?.order;
    return { ...order, partner: this.partnerOf(order) };
  });
  private partnerOf(order: OrderStatusResponse['order']): string | undefined {
    // Without a trade type it is unclear which of the two businesses is the partner.
    if (order?.tradeType !== 'Buy' && order?.tradeType !== 'Sell') return undefined;
    const partner = sideOf(order) === 'purchase' ? order.vendor_data : order.customer_data;
    return partner?.organization_id?.organization_name;
  }

  async orderDetail(): Promise<void> {
    await this.overlays.close();
    const { purchaseOrderId, saleOrderId } = this.orderResponse()?.order ?? {};
    const sourcePage = this.sourcePage();
    if (sourcePage === 'purchaseOrderDetailPage' && purchaseOrderId)
      await this.nav.navigateForward(['/' + routingURL.OmsMyPurchaseOrderDetailPage, purchaseOrderId]);
    else if (sourcePage === 'saleOrderDetailPage' && saleOrderId)
      await this.nav.navigateForward(['/' + routingURL.OmsMySalesOrderDetailPage, saleOrderId]);
  }
}
