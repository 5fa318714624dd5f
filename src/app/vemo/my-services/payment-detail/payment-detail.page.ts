import { Component, inject, input, type OnInit, signal } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { Checkout, type CheckoutError, type CheckoutReceipt } from '@app/device/checkout';
import { BaseModule } from '@app/ui/base.module';

export interface PaymentResult {
  status: 'PAID' | 'FAILED' | null;
  payment_data: object | null;
  payment_order_id?: string;
}

/** The gateway's checkout for a booking. Closes with a `PaymentResult`. */
@Component({
  selector: 'app-payment-detail',
  imports: [BaseModule],
  template: `<app-head leave="cross" [title]="'complete-your-payment' | notTranslate" [back]="() => closeWithoutTransaction()" />
    <ion-content>
      <div id="drop_in_container">
        @if (error(); as error) {
          <app-error [title]="'checkout-did-not-load' | notTranslate" [error]="error" (retry)="open()" />
        } @else {
          <app-skeleton class="sec" [count]="3" />
        }
      </div>
    </ion-content>`,
})
export class PaymentDetailPage implements OnInit {
  readonly paymentOrderId = input('');
  readonly orderId = input('');
  readonly orderToken = input('');

  readonly error = signal<unknown>(undefined);
  private hasLeft = false;
  private readonly checkout = inject(Checkout);
  private readonly overlays = inject(Overlays);

  ngOnInit(): void {
    void this.open();
  }
  ionViewWillLeave(): void {
    this.hasLeft = true;
  }

  async open(): Promise<void> {
    this.error.set(undefined);
    try {
      await this.checkout.load();
      if (this.hasLeft) return;
      const outcome = await this.checkout.open({ key: this.orderToken(), order_id: this.orderId() });
      if ('paid' in outcome) this.captureSuccessPayment({ ...outcome.paid, order: { status: 'PAID' } });
      else if ('failed' in outcome) this.captureFailurePayment(outcome.failed);
      else this.closeWithoutTransaction();
    } catch (failure) {
      this.error.set(failure);
    }
  }
  captureSuccessPayment(payment_data: CheckoutReceipt & { order: { status: string } }): void {
    if (payment_data.order.status === 'PAID') this.close({ status: 'PAID', payment_data, payment_order_id: this.paymentOrderId() });
  }
  captureFailurePayment(payment_data: CheckoutError): void {
    this.close({ status: 'FAILED', payment_data, payment_order_id: this.paymentOrderId() });
  }
  closeWithoutTransaction(): void {
    this.close({ status: null, payment_data: null });
  }
  private close(result: PaymentResult): void {
    void this.overlays.close(result);
  }
}
