import { inject } from '@angular/core';
import { Subscription } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { translate } from '@app/core/words';
import { Files } from '@app/device/files';
import { webAddress } from '@app/device/outside';
import type { OmsOrderDetail, OrderDocument } from '@app/records/orders';
import type { EventDetails } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { UtilService } from '@app/services/util.service';
import { type Side, SIDES } from '../order-sides';

interface Host {
  readonly side: Side;
  readonly detail?: OmsOrderDetail;
  reload(isQuiet: boolean): void;
  report(type: TraderEventType, details?: EventDetails): void;
}

/** An order on paper: the documents that its two sides have added, and the order itself as a PDF. */
export class OrderPapers {
  private readonly orders = inject(OrdersService);
  private readonly overlays = inject(Overlays);
  private readonly files = inject(Files);
  private readonly util = inject(UtilService);

  uploadedDocList: OrderDocument[] = [];
  areDocumentsLost = false;
  isDownloadPdfClicked = false;
  private readonly waiting = new PagePatience();
  private loading = new Subscription();

  constructor(private readonly host: Host) {}

  load(): void {
    const id = this.host.detail?.order_data.id;
    if (id === undefined) return;
    this.stop();
    this.areDocumentsLost = false;
    this.loading = this.orders.getOrderDocuments(id).subscribe({
      next: list => (this.uploadedDocList = list ?? []),
      error: () => (this.areDocumentsLost = !this.uploadedDocList.length),
    });
  }
  /** The order is shown anew, and what was asked for the one before is dropped. */
  stop(): void {
    this.loading.unsubscribe();
  }
  leave(): void {
    this.stop();
    this.waiting.leave();
  }

  async documentUpload(): Promise<void> {
    this.host.report(TraderEventType.Add_proof, { sourcePage: SIDES[this.host.side].documentPage });
    await this.overlays.modal('OmsOrderDetailDocumentUploadPage', { order_id: this.host.detail?.order_data.id });
    this.host.reload(true);
  }
  previewFile({ mediaUrl }: OrderDocument): void {
    this.host.report(TraderEventType.View_proof_doc, { userAction: 'Tap on Preview Button' });
    // The other side has written this address.
    const address = webAddress(mediaUrl);
    if (!address) return void this.util.presentToast(translate('something-went-wrong'));
    void this.overlays.modal('PreviewFilePage', { file: { name: address, mediaURL: address }, localFile: address });
  }

  async downloadOrderPdf(): Promise<void> {
    const { detail } = this.host;
    if (!detail || this.isDownloadPdfClicked) return;
    this.host.report(TraderEventType.Order_menu_actions, { userAction: 'Download PDF' });
    this.isDownloadPdfClicked = true;
    try {
      const { id } = detail.order_data;
      const file = await this.waiting.answer(this.orders.downloadOrder(id));
      if (!file) return;
      await this.files.save(new Blob([file], { type: 'application/pdf' }), `OrderDetail - ${id}.pdf`, { isReplacing: true });
      void this.util.presentToast(translate('Downloaded successfully'));
    } catch {
      void this.util.presentToast(translate('something-went-wrong'));
    } finally {
      this.isDownloadPdfClicked = false;
    }
  }
}
