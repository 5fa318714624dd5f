import { inject } from '@angular/core';
import { EMPTY } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import type { AmendmentDecision, OmsAmendmentRecord, OmsOrderDetail } from '@app/records/orders';
import { OrdersService } from '@app/services/orders.service';
import { type Side, SIDES } from '../order-sides';
import { isUndecided, decisionOf, statusOf } from './order-status';

/** A change of an order that one side has proposed, and the decisions about it. */
export class OrderAmendment {
  private readonly orders = inject(OrdersService);
  private readonly overlays = inject(Overlays);

  readonly record: LoadedRecord<OmsAmendmentRecord>;

  /** `id` returns the id of the order's change, if there is one. */
  constructor(
    id: () => OmsOrderDetail['order_data']['amendmentId'],
    private readonly side: () => Side,
  ) {
    const load = () => {
      const amendmentId = id();
      return amendmentId ? this.orders.getAmendment(amendmentId) : EMPTY;
    };
    this.record = new LoadedRecord(load, { params: id });
  }

  /** Whether this side has yet to accept or reject the change. */
  get hasToDecide(): boolean {
    return !!this.ownDecision && isUndecided(this.ownDecision);
  }
  private get ownDecision(): AmendmentDecision | undefined {
    const record = this.record.value();
    return record && decisionOf(record, this.side());
  }

  /** Returns true if the change was accepted or rejected, or if it is outdated. */
  async openAmendment(orderData: OmsOrderDetail): Promise<boolean> {
    const inputs = { amendmentData: this.record.value(), orderData, order_type: SIDES[this.side()].order_type };
    const decision = await this.overlays.modal('OrderUpdateDetailsPage', inputs);
    this.record.reload();
    return !!decision;
  }
  /** Rejects the change without opening it. Returns true once that is done. */
  async rejectAmendment(order: OmsOrderDetail): Promise<boolean> {
    if (!this.ownDecision) return false;
    const input = { id: this.ownDecision.id, amendmentStatus: 'Rejected' };
    const data = { bodyValue: { input }, amendmentStatus: statusOf(order, this.side()) };
    const locked = { disableClose: true };
    return !!(await this.overlays.dialog('OmsOrderRejectDialogComponent', data, locked));
  }
}
