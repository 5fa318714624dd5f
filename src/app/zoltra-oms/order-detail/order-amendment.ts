import { inject } from '@angular/core';
import { Subscription } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { OmsAmendmentRecord, OmsOrderDetail } from '@app/records/orders';
import { OrdersService } from '@app/services/orders.service';
import { type Side, SIDES } from '../order-sides';

interface Host {
  readonly side: Side;
  readonly detail?: OmsOrderDetail;
  readonly status: string;
  reload(isQuiet?: boolean): void;
  /** The change has come, and the order may wait for somebody else now. */
  findStops(detail: OmsOrderDetail): void;
}

/** The change of an order that one side has asked for, and what the other one says to it. */
export class OrderAmendment {
  private readonly orders = inject(OrdersService);
  private readonly overlays = inject(Overlays);

  amendment?: OmsAmendmentRecord;
  isAmendmentLost = false;
  private loading = new Subscription();

  constructor(private readonly host: Host) {}

  load(detail: OmsOrderDetail): void {
    this.leave();
    const { amendmentId } = detail.order_data;
    this.isAmendmentLost = false;
    if (!amendmentId) return;
    this.loading = this.orders.getAmendment(amendmentId).subscribe({
      next: amendment => {
        this.amendment = amendment;
        this.host.findStops(detail);
      },
      error: () => (this.isAmendmentLost = !this.amendment),
    });
  }
  leave(): void {
    this.loading.unsubscribe();
  }

  /** Whether this side has yet to say what it thinks of the change. */
  get hasToDecide(): boolean {
    const own = this.amendment?.amendmentRequestStatusData.find(part => part.organizationId === storage.record('organization')?._id);
    return !!own && (own.status ?? 'Pending') === 'Pending';
  }
  /** It is for the other side to decide. */
  get isWithPartner(): boolean {
    return !!this.amendment && !this.hasToDecide;
  }

  async openAmendment(): Promise<void> {
    const { amendment: amendmentData } = this;
    const { detail: orderData, side } = this.host;
    if (!amendmentData || !orderData) return;
    await this.overlays.modal('OrderUpdateDetailsPage', { amendmentData, orderData, order_type: SIDES[side].order_type });
    this.host.reload(true);
  }
  /** Rejects the change without a look at it. */
  async rejectAmendment(): Promise<void> {
    const { detail, side, status } = this.host;
    if (!detail) return;
    const own = side === 'purchase' ? detail.customerOrganizationId : detail.vendorOrganizationId;
    const part = this.amendment?.amendmentRequestStatusData.find(({ organizationId }) => organizationId === own);
    if (!part) return;
    const { amendmentId } = detail.order_data;
    const data = { bodyValue: { input: { id: part.id, amendmentStatus: 'Rejected' } }, amendmentStatus: status, amendmentId };
    const locked = { disableClose: true, panelClass: 'custom-dialog' };
    if (await this.overlays.dialog('OmsOrderRejectDialogComponent', data, locked)) this.host.reload();
  }
}
