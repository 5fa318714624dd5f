import { Directive, inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { Dialog } from '@app/core/dialog';
import { Patience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import type { OmsStatusUpdateRequest } from '@app/records/orders';
import { OrdersService } from '@app/services/orders.service';
import type { Commitment } from '@app/ui/commitment.component';

export interface StatusChange {
  bodyValue: OmsStatusUpdateRequest;
  sourcePage?: 'purchaseDetailPage' | 'saleDetailPage';
  actionType?: string;
  /** Which order it is about. */
  about?: Commitment;
}

/** A question whose yes changes the order at once. Closes with the answer of the service; a refusal keeps it open. */
@Directive()
export abstract class OrderQuestion<T> {
  protected readonly orders = inject(OrdersService);
  protected readonly dialog = new Dialog<T>();
  readonly data = this.dialog.data;

  /** Which order it is about, where the opener says so. */
  readonly about = (this.data as Partial<StatusChange>).about;
  readonly sending = new Sending({ waiting: new Patience() });

  protected async send(request: Observable<unknown>): Promise<void> {
    const answer = await this.sending.send(request);
    if (answer !== undefined) this.dialog.close(answer);
  }
  /** What was refused may have changed meanwhile, so its page has to look again. */
  protected leave(): void {
    this.dialog.close(this.sending.failure() ? {} : undefined);
  }
  protected change({ bodyValue, sourcePage, actionType }: StatusChange): Promise<void> {
    const update = { ...bodyValue, actionType };
    const isPurchase = sourcePage === 'purchaseDetailPage';
    return this.send(isPurchase ? this.orders.omsUpdatePurchaseOrderStatus(update) : this.orders.omsUpdateSaleOrderStatus(update));
  }
}
