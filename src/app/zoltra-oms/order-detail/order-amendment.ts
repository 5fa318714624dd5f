import { inject } from '@angular/core';
import { EMPTY } from 'rxjs';
import { Loaded } from '@app/core/loaded';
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

  readonly amendment: Loaded<OmsAmendmentRecord>;

  /** `id`: the one that the order names, if any. */
  constructor(id: () => OmsOrderDetail['order_data']['amendmentId']) {
    const ask = (amendment = id()) => (amendment ? this.orders.getAmendment(amendment) : EMPTY);
    this.amendment = new Loaded(ask, { params: id });
  }

  /** Whether this side has yet to say what it thinks of the change. */
  get hasToDecide(): boolean {
    const own = this.amendment
      .value()
      ?.amendmentRequestStatusData.find(part => part.organizationId === storage.record('organization')?._id);
    return !!own && (own.status ?? 'Pending') === 'Pending';
  }

  /** True once the change is accepted or rejected, or no longer the one to decide on. */
  async openAmendment(orderData: OmsOrderDetail, side: Side): Promise<boolean> {
    const inputs = { amendmentData: this.amendment.value(), orderData, order_type: SIDES[side].order_type };
    const decision = await this.overlays.modal('OrderUpdateDetailsPage', inputs);
    this.amendment.renew();
    return !!decision;
  }
  /** Rejects the change without a look at it; true once that is done. */
  async rejectAmendment(order: OmsOrderDetail, side: Side): Promise<boolean> {
    const own = side === 'purchase' ? order.customerOrganizationId : order.vendorOrganizationId;
    const part = this.amendment.value()?.amendmentRequestStatusData.find(({ organizationId }) => organizationId === own);
    if (!part) return false;
    const input = { id: part.id, amendmentStatus: 'Rejected' };
    const data = { bodyValue: { input }, amendmentStatus: statusOf(order, side) };
    const locked = { disableClose: true };
    return !!(await this.overlays.dialog('OmsOrderRejectDialogComponent', data, locked));
  }
}
