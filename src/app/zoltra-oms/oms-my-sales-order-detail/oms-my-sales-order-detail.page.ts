import { Component } from '@angular/core';
import type { OmsOrderDetail } from '@app/records/orders';
import { OrderDetail } from '../order-detail/order-detail';
import { OrderDetailPartsModule } from '../order-detail/order-detail-parts.module';

/** An order as its seller sees it. */
@Component({
  selector: 'app-oms-my-sales-order-detail',
  imports: [OrderDetailPartsModule],
  templateUrl: '../order-detail/order-detail.html',
  styleUrl: '../order-detail/order-detail.scss',
})
export class OmsMySalesOrderDetailPage extends OrderDetail {
  readonly side = 'sale';
  /** A seller who wasn't paid in time can complain for some days only. */
  isEnableRiseDisbute = false;

  override get canDispute(): boolean {
    return super.canDispute && this.isEnableRiseDisbute;
  }
  protected override loadMore(detail: OmsOrderDetail): void {
    super.loadMore(detail);
    this.also(
      this.orders.getAdvanceAmount('raise-dispute-pg-order-duration').subscribe({
        next: ({ value }) => (this.isEnableRiseDisbute = isWithin(detail.order_data.paymentDueDate, Number(value))),
        error: () => (this.isEnableRiseDisbute = false),
      }),
    );
  }

  protected reminded(): void {
    // The seller's page is silent about it.
  }
  protected async disputeRaised(docNumber: string): Promise<void> {
    const locked = { disableClose: true, panelClass: 'custom-dialog' };
    if (await this.overlays.dialog('OmsMyOrderDisputeDialogComponent', docNumber, locked)) this.reload();
  }
}

/** Whether now lies after that day, but no longer after it than so many milliseconds. */
export function isWithin(dueDate: string | undefined, duration: number): boolean {
  const since = Date.now() - Date.parse(dueDate ?? '');
  return since > 0 && since <= duration;
}
