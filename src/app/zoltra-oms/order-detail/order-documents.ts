import { inject } from '@angular/core';
import { EMPTY, map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Sending } from '@app/core/sending';
import { translate } from '@app/core/words';
import { Files } from '@app/device/files';
import type { OrderDocument } from '@app/records/orders';
import { OrdersService } from '@app/services/orders.service';
import { UtilService } from '@app/services/util.service';

/** The documents that the two sides have added to an order, and the order itself as a PDF. */
export class OrderDocuments {
  private readonly orders = inject(OrdersService);
  private readonly files = inject(Files);
  private readonly util = inject(UtilService);

  readonly uploadedDocList: LoadedRecord<OrderDocument[]>;
  readonly downloading = new Sending({ messageFor: () => translate('something-went-wrong') });

  /** `id` returns the id of the order, once it is known. */
  constructor(id: () => number | undefined) {
    const load = () => {
      const orderId = id();
      return orderId ? this.orders.getOrderDocuments(orderId).pipe(map(list => list ?? [])) : EMPTY;
    };
    this.uploadedDocList = new LoadedRecord(load, { params: id });
  }

  async downloadOrderPdf(orderId: number): Promise<void> {
    await this.downloading.send(async () => {
      const file = await this.downloading.waiting.send(this.orders.downloadOrder(orderId));
      if (!file) return;
      await this.files.save(new Blob([file], { type: 'application/pdf' }), `OrderDetail - ${orderId}.pdf`, { isReplacing: true });
      void this.util.presentToast(translate('Downloaded successfully'));
    });
  }
}
