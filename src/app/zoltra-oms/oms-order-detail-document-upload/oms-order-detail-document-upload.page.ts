import { Component, inject, input, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { type Upload, Uploads } from '@app/core/uploads';
import { PageExit } from '@app/core/page-exit';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { Choice } from '@app/records/lists';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { RequirementsService } from '@app/services/requirements.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { DocumentsComponent } from '@app/ui/documents.component';
import { FieldComponent } from '@app/ui/field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SelectComponent } from '@app/ui/select.component';
import { preview } from '../proof';

const PAGE = 'Oms Order Detail Document Upload';

/** Adds one shipment document to an order. */
@Component({
  selector: 'app-oms-order-detail-document-upload',
  imports: [BaseModule, DocumentsComponent, FieldComponent, FormsModule, OutcomeComponent, SelectComponent],
  templateUrl: './oms-order-detail-document-upload.page.html',
})
export class OmsOrderDetailDocumentUploadPage {
  private readonly orders = inject(OrdersService);
  private readonly requirements = inject(RequirementsService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);

  readonly order_id = input.required<number>();

  readonly documentationList = new WholeList<Choice>(() => this.requirements.getIncoterm('shipment-required-documents'));
  readonly selectedDoc = signal('');
  readonly uploadedDocs = new Uploads(form => {
    this._aws.triggerTraderEvent(TraderEventType.Add_proof, { sourcePage: `${PAGE} Page` });
    return this.web.fileUpload(form);
  });
  private readonly exit = new PageExit({ isUnsaved: () => !!this.uploadedDocs.all().length });
  readonly sending = new Sending();

  private get typeName(): string | undefined {
    return this.documentationList.rows().find(type => type._id === this.selectedDoc())?.category_name;
  }

  /** Keeps the file picker closed until a document type is chosen. */
  triggerFilePicker(tap: Event): void {
    if (this.typeName) return;
    tap.preventDefault();
    void this.util.presentToast(translate('Select document type'));
  }
  previewFile(upload: Upload): void {
    preview(this.overlays, upload);
  }

  async uploadDocument(): Promise<void> {
    const [file] = this.uploadedDocs.sent;
    if (!file || this.sending.isBusy()) return;
    const userAction = 'Tap on Upload Button';
    this._aws.triggerTraderEvent(TraderEventType.Order_detail_actions, { userAction, sourcePage: `${PAGE} Page` });
    const documentType = this.typeName;
    if (!documentType) return void this.util.presentToast(translate('Select document type'));
    const { mediaURL: mediaUrl, media_id: mediaId } = file;
    // Nobody has to accept these documents.
    const document = { orderId: this.order_id(), documentType, mediaUrl, mediaId, status: 'Accepted' } as const;
    const sent = await this.sending.send(this.orders.omsDetailDocUpload(this.order_id(), document));
    if (sent !== undefined) void this.exit.done(true);
  }
  dismiss(): void {
    void this.exit.leave();
  }
}
