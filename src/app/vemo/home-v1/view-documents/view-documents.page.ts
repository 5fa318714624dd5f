import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { forkJoin, map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import { fileExtension, Files } from '@app/device/files';
import { webAddress } from '@app/device/outside';
import { isNativeApp } from '@app/device/phone';
import type { LogisticsOrder, ShipmentDocument } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { LaneComponent } from '@app/ui/lane.component';
import { StatusComponent } from '@app/ui/status.component';
import { laneOf } from '@app/zoltra-oms/order-detail/order-facts';
const PAGE = 'View Documents Page';

/** The shipping documents of an order, for download. The user has to accept some of them first. */
@Component({
  selector: 'app-view-documents',
  imports: [BaseModule, LaneComponent, StatusComponent],
  styles: `
    .wheel {
      margin: 2px;
    }
    .list {
      padding-top: 4px;
    }
  `,
  template: `
    @let order = orderDetail.value();
    <app-head
      [title]="'papers-of-shipments' | notTranslate"
      [subtitle]="order && translate('order-with-number', { number: order.docNumber })"
      [isSubtitleLoading]="!orderDetail.error()"
      [fallbackPage]="documentsPage"
    />
    <ion-content>
      @if (order) {
        @if (order.lane; as lane) {
          <section class="sec">
            <app-lane [from]="lane.from" [to]="lane.to" [mode]="lane.mode" [when]="lane.when" />
          </section>
        }
        <div class="sec list">
          @for (document of order.shipmentDocuments; track document.id) {
            @let isSaving = downloadingIds().includes(document.id);
            <button
              type="button"
              [disabled]="isSaving"
              [attr.aria-busy]="isSaving || null"
              (click)="documentDownloadEvent(order); getConsent(document)"
            >
              <ion-icon name="document-text-outline" aria-hidden="true" />
              <span class="grow">
                <b>{{ document.documentType | notTranslate }}</b>
                @if (needsConsent(document)) {
                  <app-status tone="wait">{{ 'accept-to-download' | notTranslate }}</app-status>
                } @else if (document.documentStatus === 'Accepted') {
                  <app-status tone="good">{{ 'document-accepted' | notTranslate }}</app-status>
                }
              </span>
              @if (isSaving) {
                <span class="wheel" aria-hidden="true"></span>
              } @else {
                <ion-icon name="download-outline" aria-hidden="true" />
              }
              <span class="heard">{{ 'download' | notTranslate }}</span>
            </button>
          } @empty {
            <app-empty icon="documents-outline" [title]="'no-papers-yet' | notTranslate" [text]="'no-papers-yet-text' | notTranslate" />
          }
        </div>
      } @else {
        <app-awaited [record]="orderDetail" [errorTitle]="'documents-failed' | notTranslate" [listPage]="documentsPage" />
      }
    </ion-content>
  `,
})
export class ViewDocumentsPage {
  private readonly orders = inject(OrdersService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly files = inject(Files);

  readonly documentsPage = routingURL.DocumentsListPage;
  readonly translate = translate;
  readonly orderId = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  readonly downloadingIds = signal<readonly number[]>([]);

  /** Waits until it is known which documents need consent. Otherwise a quick tap could download one without it. */
  readonly getUploadedDocs = () =>
    forkJoin({
      order: this.orders.logisticsOrderDetail(this.orderId),
      kinds: this.web.getRequiredDocumentsList('order-document-consent'),
    }).pipe(
      map(({ order: { data }, kinds }) => {
        const schedules = (data.convertedFrom ?? []).map(({ shipmentSchedulesRecords }) => shipmentSchedulesRecords?.[0]);
        const [shipmentDetail] = schedules;
        return {
          docNumber: data.docNumber,
          lane: shipmentDetail && laneOf(shipmentDetail),
          shipmentDocuments: schedules.flatMap(schedule => schedule?.shipmentDocuments ?? []).filter(d => d.userVisibility),
          /** The kinds of documents that need consent. */
          documentsData: kinds.map(({ category_name }) => category_name),
        };
      }),
    );
  readonly orderDetail = new LoadedRecord(this.getUploadedDocs);
  needsConsent({ documentStatus, documentType }: ShipmentDocument): boolean {
    return documentStatus === 'Pending' && !!this.orderDetail.value()?.documentsData.includes(documentType);
  }

  /** Downloads a document. If it needs consent, asks for that first. */
  async getConsent(document: ShipmentDocument): Promise<void> {
    if (this.needsConsent(document)) {
      const isAccepted = await this.overlays.dialog<boolean>('DownloadConfirmationComponent', document);
      if (isAccepted === false) this.orderDetail.reload();
      if (!isAccepted) return;
      const isSame = ({ id }: ShipmentDocument) => id === document.id;
      const accepted = (one: ShipmentDocument): ShipmentDocument => (isSame(one) ? { ...one, documentStatus: 'Accepted' } : one);
      this.orderDetail.value.update(order => order && { ...order, shipmentDocuments: order.shipmentDocuments.map(accepted) });
    }
    const name = `${translate(document.documentType)} ${this.orderDetail.value()?.docNumber}`;
    this.downloadingIds.set([...this.downloadingIds(), document.id]);
    await this.downloadFile(document.mediaUrl, `${name}.${fileExtension(document.mediaUrl) || 'pdf'}`);
    this.downloadingIds.set(this.downloadingIds().filter(id => id !== document.id));
  }
  /** Downloads a document and opens it. On phones the file gets a unique name that ends in ".pdf". */
  async downloadFile(fileUrl: string, name = 'document.pdf'): Promise<void> {
    try {
      const address = webAddress(fileUrl);
      if (!address) throw new Error('Not the address of a file');
      await this.files.open(await this.files.saveFrom(address, isNativeApp() ? `Document_${Date.now()}.pdf` : name));
      void this.util.presentToast(translate('Downloaded successfully'));
    } catch {
      void this.util.presentToast(translate('Failed to save file'));
    }
  }

  documentDownloadEvent({ docNumber: orderID }: Pick<LogisticsOrder, 'docNumber'>): void {
    this._aws.triggerTraderEvent(TraderEventType.Document_download, { buttonName: 'Tap On Document Download', sourcePage: PAGE, orderID });
  }
}
