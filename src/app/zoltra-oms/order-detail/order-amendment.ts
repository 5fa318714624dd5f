import { inject } from '@angular/core';
import { EMPTY } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { OmsAmendmentRecord, OmsOrderDetail } from '@app/records/orders';
import { OrdersService } from '@app/services/orders.service';
import { type Side, SIDES } from '../order-sides';
import { statusOf } from './order-status';

/** A change of an order that one side has proposed, and the decisions about it. */
export class OrderAmendment {
  private readonly orders = inject(OrdersService);
  private readonly overlays = inject(Overlays);

  readonly record: LoadedRecord<OmsAmendmentRecord>;

  /** `id` returns the id of the order's change, if there is one. */
  constructor(id: () => OmsOrderDetail['order_data']['amendmentId']) {
    const ask = (amendment = id()) => (amendment ? this.orders.getAmendment(amendment) : EMPTY);
    this.record = new LoadedRecord(ask, { params: id });
  }

  /** Whether this side has yet to accept or reject the change. */
  get hasToDecide(): boolean {
    const own = this.record.value()?.amendmentRequestStatusData.find(part => part.organizationId === storage.record('organization')?._id);
    return !!own && (own.status ?? 'Pending') === 'Pending';
  }

  /** Returns true if the change was accepted or rejected, or if it is outdated. */
  async openAmendment(orderData: OmsOrderDetail, side: Side): Promise<boolean> {
    const inputs = { amendmentData: this.record.value(), orderData, order_type: SIDES[side].order_type };
    const decision = await this.overlays.modal('OrderUpdateDetailsPage', inputs);
    this.record.reload();
    return !!decision;
  }
  /** Rejects the change without opening it. Returns true once that is done. */
  async rejectAmendment(order: OmsOrderDetail, side: Side): Promise<boolean> {
    const own = side === 'purchase' ? order.customerOrganizationId : order.vendorOrganizationId;
    const part = this.record.value()?.amendmentRequestStatusData.find(({ organizationId }) => organizationId === own);
    if (!part) return false;
    const input = { id: part.id, amendmentStatus: 'Rejected' };
    const data = { bodyValue: { input }, amendmentStatus: statusOf(order, side) };
    const locked = { disableClose: true };
    return !!(await this.overlays.dialog('OmsOrderRejectDialogComponent', data, locked));
  }
}
