import { Component, inject } from '@angular/core';
import { storage } from '@app/core/storage';
import type { CreditLine } from '@app/records/credit';
import { WebService } from '@app/services/web.service';
import { guaranteeOf } from '../guarantee';
import { OrderDetail } from '../order-detail/order-detail';

/** An order as its buyer sees it. */
@Component({
  selector: 'app-oms-my-purchase-order-detail',
  standalone: false,
  templateUrl: '../order-detail/order-detail.html',
  styleUrl: '../order-detail/order-detail.scss',
})
export class OmsMyPurchaseOrderDetailPage extends OrderDetail {
  private readonly web = inject(WebService);

  readonly side = 'purchase';
  loanProduct?: string;
  pgData?: CreditLine;
  eSignStatus = '';
  eNachStatus = '';

  get productsDeta(): string | undefined {
    return this.pgData?.loans?.[0]?.product?.name;
  }

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.readGuarantee();
  }
  /** What the buyer's consent to a guaranteed order needs. */
  private readGuarantee(): void {
    const quietly = { error: () => undefined };
    this.web.getOrderConsentApi('order-consent').subscribe({ next: ({ value }) => (this.actions.orderConsent = value), ...quietly });
    this.web.getAnnexureType().subscribe({ next: ({ value }) => (this.loanProduct = value.commerce), ...quietly });
    this.web.getFinancialMetaDataRes().subscribe({
      next: products => {
        const guarantee = guaranteeOf(products);
        if (guarantee) Object.assign(this, guarantee);
        else if (storage.has('fetchPgErrorMessage')) void this.util.presentToast(storage.text('fetchPgErrorMessage'));
      },
      ...quietly,
    });
  }

  protected reminded(message: string): void {
    void this.util.presentToast(message);
  }
  protected async disputeRaised(docNumber: string): Promise<void> {
    await this.overlays.dialog('OmsMyOrderDisputeDialogComponent', docNumber, { panelClass: 'custom-dialog' });
    this.reload(true);
  }
}
