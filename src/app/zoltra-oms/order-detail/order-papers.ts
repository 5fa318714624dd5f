import { inject, signal } from '@angular/core';
import { Latest } from '@app/core/latest';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import { Files } from '@app/device/files';
import type { OrderDocument } from '@app/records/orders';
import { OrdersService } from '@app/services/orders.service';
import { UtilService } from '@app/services/util.service';

/** An order on paper: the documents that its two sides have added, and the order itself as a PDF. */
export class OrderPapers {
  private readonly orders = inject(OrdersService);
  private readonly files = inject(Files);
  private readonly util = inject(UtilService);

  readonly uploadedDocList = signal<OrderDocument[]>([]);
  readonly areDocumentsLost = signal(false);
  readonly downloading = new Sending({ say: () => translate('something-went-wrong') });
  private readonly loading = new Latest();

  load(orderId: number): void {
    this.areDocumentsLost.set(false);
    this.loading.run = this.orders.getOrderDocuments(orderId).subscribe({
      next: list => this.uploadedDocList.set(list ?? []),
      error: () => this.areDocumentsLost.set(!this.uploadedDocList().length),
    });
  }

  async downloadOrderPdf(orderId: number): Promise<void> {
    await this.downloading.send(async () => {
      const file = await this.downloading.waiting.answer(this.orders.downloadOrder(orderId));
      if (!file) return;
      await this.files.save(new Blob([file], { type: 'application/pdf' }), `OrderDetail - ${orderId}.pdf`, { isReplacing: true });
      void this.util.presentToast(translate('Downloaded successfully'));
    });
  }
}
