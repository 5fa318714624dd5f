import { Component, inject, signal } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { shortDate } from '@app/core/dates';
import { Dialog } from '@app/core/dialog';
import { PendingRequest } from '@app/core/pending-request';
import { serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { OrderDocumentRecord, PaymentReceivedRecord } from '@app/records/orders';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BusyComponent } from '@app/ui/busy.component';
import { DialogComponent } from '@app/ui/dialog.component';
import { MoneyComponent } from '@app/ui/money.component';

/**
 * Lets a buyer confirm for several paid invoices at once that nothing more is due. Closes with true if all requests worked, and with false
 * if one failed.
 */
@Component({
  selector: 'app-acknowledgement-popup',
  imports: [BusyComponent, DialogComponent, IonIcon, MoneyComponent, PipeModule],
  templateUrl: './acknowledgement-popup.component.html',
  styleUrl: './acknowledgement-popup.component.scss',
})
export class AcknowledgementPopupComponent {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly dialog = new Dialog<{ acknowledgmentListData: OrderDocumentRecord[] }>();

  readonly invoices = this.dialog.data.acknowledgmentListData;
  /** The index of the invoice whose payments are visible. */
  readonly expandIndex = signal<number | undefined>(undefined);
  readonly btnDisabled = signal(false);
  readonly paymentReceivedList = signal<Partial<Record<number, PaymentReceivedRecord[]>>>({});
  readonly loading = signal<readonly number[]>([]);
  private tapped?: number;

  describe({ products, orderDate }: OrderDocumentRecord): string {
    return [products?.[0]?.itemName, shortDate(orderDate)].filter(Boolean).join(' · ');
  }
  paymentSummary({ paymentDate, paymentModeName }: PaymentReceivedRecord): string {
    return [shortDate(paymentDate), translate(paymentModeName)].filter(Boolean).join(' · ');
  }

  async acknowledgementSubmit(): Promise<void> {
    if (this.btnDisabled()) return;
    this.btnDisabled.set(true);
    // Each invoice has its own request. If one fails, the others stay confirmed.
    const sent = this.invoices.map(({ id, orderId, businessUnit, businessUnitId, orderDate, documentType }) =>
      new PendingRequest().send(
        this.web.acknowledgementAccept({
          id,
          orderId,
          dueAmountAcknowledgementStatus: 'Acknowledged',
          businessUnit,
          businessUnitId,
          orderDate,
          documentType,
        }),
      ),
    );
    this.dialog.close(
      await Promise.all(sent).then(
        () => true,
        () => false,
      ),
    );
  }

  handleExpand(index: number): void {
    this.tapped = index;
    if (this.paymentReceivedList()[index]) return this.toggleExpand(index);
    if (this.loading().includes(index)) return;
    this.loading.update(all => [...all, index]);
    const ended = () => this.loading.update(all => all.filter(other => other !== index));
    this.web.getPaymentReceivedData([this.invoices[index].orderId]).subscribe({
      next: ({ data }) => {
        ended();
        this.paymentReceivedList.update(all => ({ ...all, [index]: data }));
        if (this.tapped === index) this.toggleExpand(index);
      },
      error: (failure: unknown) => {
        ended();
        void this.util.presentToast(serverMessage(failure));
      },
    });
  }
  toggleExpand(index: number): void {
    this.expandIndex.update(open => (open === index ? undefined : index));
  }

  /** The dialog stays open while the requests run, because it has to close with their result. */
  onNoClick(): void {
    if (!this.btnDisabled()) this.dialog.close();
  }
}
