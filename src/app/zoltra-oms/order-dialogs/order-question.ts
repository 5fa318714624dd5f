import { Directive, inject, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { Dialog } from '@app/core/dialog';
import { Patience } from '@app/core/patience';
import { serverMessage } from '@app/core/server-message';
import type { OmsStatusUpdateRequest } from '@app/records/orders';
import { OrdersService } from '@app/services/orders.service';
import { UtilService } from '@app/services/util.service';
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
  protected readonly util = inject(UtilService);
  protected readonly dialog = new Dialog<T>();
  readonly data = this.dialog.data;

  /** Which order it is about, where the opener says so. */
  readonly about = (this.data as Partial<StatusChange>).about;
  readonly waiting = new Patience();
  readonly isSending = signal(false);
  /** Why the last try came to nothing. */
  readonly failure = signal('');

  protected async send(request: Observable<unknown>): Promise<void> {
    if (this.isSending()) return;
    this.isSending.set(true);
    this.failure.set('');
    try {
      this.dialog.close(await this.waiting.answer(request));
    } catch (failure) {
      this.isSending.set(false);
      this.failure.set(serverMessage(failure));
      void this.util.presentToast(this.failure());
    }
  }
  /** What was refused may have changed meanwhile, so its page has to look again. */
  protected leave(): void {
    this.dialog.close(this.failure() ? {} : undefined);
  }
  protected change({ bodyValue, sourcePage, actionType }: StatusChange): Promise<void> {
    const update = { ...bodyValue, actionType };
    const isPurchase = sourcePage === 'purchaseDetailPage';
    return this.send(isPurchase ? this.orders.omsUpdatePurchaseOrderStatus(update) : this.orders.omsUpdateSaleOrderStatus(update));
  }
}
