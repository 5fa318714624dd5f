import { inject, signal } from '@angular/core';
import { Latest } from '@app/core/latest';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { OmsAmendmentRecord, OmsOrderDetail } from '@app/records/orders';
import { OrdersService } from '@app/services/orders.service';
import { type Side, SIDES } from '../order-sides';
import { statusOf } from './order-standing';

/** The change of an order that one side has asked for, and what the other one says to it. */
export class OrderAmendment {
  private readonly orders = inject(OrdersService);
  private readonly overlays = inject(Overlays);

  readonly amendment = signal<OmsAmendmentRecord | undefined>(undefined);
  readonly isAmendmentLost = signal(false);
  private readonly loading = new Latest();

  load({ order_data: { amendmentId } }: OmsOrderDetail): void {
    this.loading.stop();
    this.isAmendmentLost.set(false);
    if (!amendmentId) return this.amendment.set(undefined);
    this.loading.run = this.orders.getAmendment(amendmentId).subscribe({
      next: amendment => this.amendment.set(amendment),
      error: () => this.isAmendmentLost.set(!this.amendment()),
    });
  }

  /** Whether this side has yet to say what it thinks of the change. */
  get hasToDecide(): boolean {
    const own = this.amendment()?.amendmentRequestStatusData.find(part => part.organizationId === storage.record('organization')?._id);
    return !!own && (own.status ?? 'Pending') === 'Pending';
  }

  async openAmendment(orderData: OmsOrderDetail, side: Side): Promise<void> {
    const inputs = { amendmentData: this.amendment(), orderData, order_type: SIDES[side].order_type };
    await this.overlays.modal('OrderUpdateDetailsPage', inputs);
  }
  /** Rejects the change without a look at it; true once that is done. */
  async rejectAmendment(order: OmsOrderDetail, side: Side): Promise<boolean> {
    const own = side === 'purchase' ? order.customerOrganizationId : order.vendorOrganizationId;
    const part = this.amendment()?.amendmentRequestStatusData.find(({ organizationId }) => organizationId === own);
    if (!part) return false;
    const input = { id: part.id, amendmentStatus: 'Rejected' };
    const data = { bodyValue: { input }, amendmentStatus: statusOf(order, side) };
    const locked = { disableClose: true };
    return !!(await this.overlays.dialog('OmsOrderRejectDialogComponent', data, locked));
  }
}
