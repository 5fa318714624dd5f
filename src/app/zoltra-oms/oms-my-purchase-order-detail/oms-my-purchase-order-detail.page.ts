import { Component } from '@angular/core';
import { translate } from '@app/core/words';
import { GuaranteedOrderDetail } from '../order-detail/guaranteed-order-detail';
import { OrderDetailPartsModule } from '../order-detail/order-detail-parts.module';

/** An order as its buyer sees it. */
@Component({
  selector: 'app-oms-my-purchase-order-detail',
  imports: [OrderDetailPartsModule],
  templateUrl: '../order-detail/order-detail.html',
  styleUrl: '../order-detail/order-detail.scss',
})
export class OmsMyPurchaseOrderDetailPage extends GuaranteedOrderDetail {
  readonly side = 'purchase';
  protected readonly kind = 'commerce';

  protected reminded(message: string): void {
    void this.util.presentToast(translate(message));
  }
  protected async disputeRaised(docNumber: string): Promise<void> {
    await this.overlays.dialog('OmsMyOrderDisputeDialogComponent', docNumber, { panelClass: 'custom-dialog' });
    this.reload(true);
  }
}
