import { Component, inject, type OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { forkJoin } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { translate } from '@app/core/words';
import { fileKind, Files } from '@app/device/files';
import { webAddress } from '@app/device/outside';
import { isPhone } from '@app/device/phone';
import type { LogisticsOrder, ShipmentDocument, ShipmentSchedule } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { LaneComponent } from '@app/ui/lane.component';
import { StatusComponent } from '@app/ui/status.component';
import { type Lane, laneOf } from '@app/zoltra-oms/order-detail/particulars';
const PAGE = 'View Documents Page';

/** The papers of an order's shipment, to be saved. Some need a yes before. */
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
    @let order = orderDetail();
    <app-head
      [title]="'papers-of-shipments' | notTranslate"
      [sub]="order && say('order-with-number', { number: order.docNumber })"
      [isSubComing]="!error()"
      [home]="list"
    />
    <ion-content>
      @if (order) {
        @if (lane(); as lane) {
          <section class="sec">
            <app-lane [from]="lane.from" [to]="lane.to" [mode]="lane.mode" [when]="lane.when" />
          </section>
        }
        <div class="sec list">
          @for (document of shipmentDocuments(); track document.id) {
            @let isSaving = saving().includes(document.id);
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
      } @else if (error()) {
        <app-error [title]="'documents-failed' | notTranslate" [error]="error()" [list]="list" (retry)="getUploadedDocs()" />
      } @else {
        <app-skeleton class="sec" [count]="4" />
      }
    </ion-content>
  `,
})
export class ViewDocumentsPage implements OnInit {
  private readonly orders = inject(OrdersService);
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly files = inject(Files);
  private readonly waiting = new PagePatience();

  readonly list = routingURL.DocumentsListPage;
  readonly say = translate;
  readonly orderId = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  readonly orderDetail = signal<LogisticsOrder | undefined>(undefined);
  shipmentDetail?: ShipmentSchedule;
  readonly lane = signal<Lane | undefined>(undefined);
  readonly shipmentDocuments = signal<ShipmentDocument[]>([]);
  /** The kinds that need consent. */
  readonly documentsData = signal<string[]>([]);
  readonly saving = signal<readonly number[]>([]);
  readonly error = signal<unknown>(undefined);

  ngOnInit(): void {
    void this.getUploadedDocs();
  }

  /** Nothing shows before it is known what needs consent, or a quick tap would get around it. */
  async getUploadedDocs(): Promise<void> {
    this.error.set(undefined);
    try {
      const answer = await this.waiting.answer(
        forkJoin({
          order: this.orders.logisticsOrderDetail(this.orderId),
          kinds: this.web.getRequiredDocumentsList('order-document-consent'),
        }),
      );
      if (!answer) return;
      const { data } = answer.order;
      const schedules = (data.convertedFrom ?? []).map(({ shipmentSchedulesRecords }) => shipmentSchedulesRecords?.[0]);
      this.documentsData.set(answer.kinds.map(({ category_name }) => category_name));
      this.shipmentDetail = schedules[0];
      this.lane.set(this.shipmentDetail && laneOf(this.shipmentDetail));
      this.shipmentDocuments.set(schedules.flatMap(schedule => schedule?.shipmentDocuments ?? []).filter(d => d.userVisibility));
      this.orderDetail.set(data);
    } catch (error) {
      this.error.set(error);
    }
  }
  needsConsent({ documentStatus, documentType }: ShipmentDocument): boolean {
    return documentStatus === 'Pending' && this.documentsData().includes(documentType);
  }

  async getConsent(document: ShipmentDocument): Promise<void> {
    if (this.needsConsent(document)) {
      const isAccepted = await this.overlays.dialog<boolean>('DownloadConfirmationComponent', document);
      if (isAccepted === false) void this.getUploadedDocs();
      if (!isAccepted) return;
      const isSame = ({ id }: ShipmentDocument) => id === document.id;
      this.shipmentDocuments.update(all => all.map(one => (isSame(one) ? { ...one, documentStatus: 'Accepted' } : one)));
    }
    const name = `${translate(document.documentType)} ${this.orderDetail()?.docNumber}`;
    this.saving.set([...this.saving(), document.id]);
    await this.downloadFile(document.mediaUrl, `${name}.${fileKind(document.mediaUrl) || 'pdf'}`);
    this.saving.set(this.saving().filter(id => id !== document.id));
  }
  /** Phones open what they save as a PDF, under a name of its own for each time. */
  async downloadFile(stored: string, name = 'document.pdf'): Promise<void> {
    try {
      const address = webAddress(stored);
      if (!address) throw new Error('Not the address of a file');
      await this.files.open(await this.files.saveFrom(address, isPhone() ? `Document_${Date.now()}.pdf` : name));
      void this.util.presentToast(translate('Downloaded successfully'));
    } catch {
      void this.util.presentToast(translate('Failed to save file'));
    }
  }

  documentDownloadEvent({ docNumber: orderID }: LogisticsOrder): void {
    this._aws.triggerTraderEvent(TraderEventType.Document_download, { buttonName: 'Tap On Document Download', sourcePage: PAGE, orderID });
  }
}
