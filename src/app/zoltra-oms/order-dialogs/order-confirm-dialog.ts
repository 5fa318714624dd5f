import { Directive, inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { Dialog } from '@app/core/dialog';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import type { OmsStatusUpdateRequest } from '@app/records/orders';
import { OrdersService } from '@app/services/orders.service';
import type { Commitment } from '@app/ui/commitment.component';

export interface StatusChange {
  bodyValue: OmsStatusUpdateRequest;
  sourcePage?: 'purchaseDetailPage' | 'saleDetailPage';
  actionType?: string;
  /** The summary of the order that the dialog shows. */
  about?: Commitment;
}

/** A confirmation dialog that changes the order itself. Closes with the response of the service, and stays open after a failure. */
@Directive()
export abstract class OrderConfirmDialog<T> {
  protected readonly orders = inject(OrdersService);
  protected readonly dialog = new Dialog<T>();
  readonly data = this.dialog.data;

  readonly about = (this.data as Partial<StatusChange>).about;
  readonly sending = new Sending({ waiting: new PendingRequest() });

  protected async send(request: Observable<unknown>): Promise<void> {
    const answer = await this.sending.send(request);
    if (answer !== undefined) this.dialog.close(answer);
  }
  /** After a failure the order may have changed, so the dialog closes with a result, which makes the page reload. */
  protected leave(): void {
    this.dialog.close(this.sending.failure() ? {} : undefined);
  }
  protected updateStatus({ bodyValue, sourcePage, actionType }: StatusChange): Promise<void> {
    const update = { ...bodyValue, actionType };
    const isPurchase = sourcePage === 'purchaseDetailPage';
    return this.send(isPurchase ? this.orders.omsUpdatePurchaseOrderStatus(update) : this.orders.omsUpdateSaleOrderStatus(update));
  }
}
