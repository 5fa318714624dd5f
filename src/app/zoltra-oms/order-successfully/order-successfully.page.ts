import { Component, computed, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { sentences } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { PlacedOrder } from '@app/records/orders';
import { UtilService } from '@app/services/util.service';
import { SuccessComponent } from '@app/ui/success.component';
import type { OrderOnCard } from '../order-card.component';
import { OrderCardComponent } from '../order-card.component';

/** The success page after placing an order from a proposal or a quotation. */
@Component({
  selector: 'app-order-successfully',
  imports: [OrderCardComponent, PipeModule, SuccessComponent],
  template: `
    <app-success
      [title]="'order-placed-successfully' | notTranslate"
      [text]="text"
      [buttonText]="'take-me-to-order-detail' | notTranslate"
      (go)="orderDetail()"
    >
      <app-order-card [order]="card()" dateLabel="order-placed-on" />
    </app-success>
  `,
})
export class OrderSuccessfullyPage {
  readonly text = sentences('your-buy-order-is-successfully-created');

  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);

  readonly detail = input.required<PlacedOrder>();
  readonly card = computed((): OrderOnCard => {
    const order = this.detail();
    return {
      docNumber: `#${order.sales_document_number}`,
      partner: order.ref_org_id?.organization_name,
      createdAt: order.created_at,
      grandTotal: order.grand_total,
      currencyCode: order.currency_code,
    };
  });
  ionViewWillLeave(): void {
    // Loads again what the business's tier still allows.
    this.util.getBucketDetails();
  }

  async orderDetail(): Promise<void> {
    await this.nav.navigateForward(['/order-detail', this.detail()._id]);
    await this.overlays.close();
  }
}
