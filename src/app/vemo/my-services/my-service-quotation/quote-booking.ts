import { inject, signal } from '@angular/core';
import { map } from 'rxjs';
import { Poller } from '@app/core/poller';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { notPaidMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { Booking } from '@app/records/services';
import { OrdersService } from '@app/services/orders.service';
import type { PaymentResult } from '../payment-detail/payment-detail.page';

/**
 * Books a quote by paying its advance. The platform books the quote as soon as the money arrives, so the result of a payment is read from
 * the quote, not from the checkout or the phone's report.
 */
export class QuoteBooking {
  private readonly orders = inject(OrdersService);
  private readonly overlays = inject(Overlays);
  readonly paying = new Sending({ messageFor: notPaidMessage });
  private readonly waiting = this.paying.waiting;
  /** Polls until the quote is booked. After a closed checkout, the first response decides whether anything was paid. */
  readonly poller = new Poller({
    request: () => this.isWon().pipe(map(isWon => isWon || (this.wasClosed() ? false : null))),
    onDecision: isWon => {
      if (isWon) return this.page.onBooked();
      this.paidAt.set(undefined);
      this.page.onFailure();
    },
  });

  /** Set while money may have been paid but the quote isn't booked yet. */
  readonly paidAt = signal<Date | undefined>(undefined);
  /** The user has closed the checkout themselves. */
  readonly wasClosed = signal(false);
  private hasLeft = false;

  constructor(
    private readonly quotation_id: string,
    private readonly bid_id: string,
    /** `onFailure`: the quote may have changed. */
    private readonly page: { onBooked: () => void; onFailure: () => void },
  ) {}

  async accept(coupon_id: string | null): Promise<void> {
    await this.paying.send(async () => {
      const booking = await this.waiting.send(this.orders.bookQuotation(this.quotation_id, { bid_id: this.bid_id, coupon_id }));
      if (booking) await this.handlePayment(booking, await this.paymentDetail(booking), coupon_id);
    });
    if (this.paying.failure()) this.page.onFailure();
  }
  private paymentDetail({ payment_order_id, payment_meta }: Booking): Promise<PaymentResult | undefined> {
    const { order_id: orderId, order_token: orderToken } = payment_meta;
    return this.overlays.modal<PaymentResult>('PaymentDetailPage', { paymentOrderId: payment_order_id, orderId, orderToken });
  }
  private async handlePayment(booking: Booking, result: PaymentResult | undefined, coupon_id: string | null): Promise<void> {
    if (result?.status === 'FAILED') return this.paying.showFailure(translate('Payment Failed!'));
    const paidAt = new Date();
    this.wasClosed.set(result?.status !== 'PAID');
    let isWon = false;
    try {
      if (result?.status === 'PAID') {
        const payment = { payment_data: result.payment_data ?? {}, coupon_id };
        // A payment is reported even if the user has left the page.
        await (this.hasLeft ? new PendingRequest() : this.waiting).send(this.orders.payBooking(booking.payment_order_id, payment));
      }
      // The money may have been taken although the user closed the checkout.
      isWon = !!(await this.waiting.send(this.isWon()));
      // If the bank is still confirming a payment, the reloaded quote shows that.
      if (!isWon && this.wasClosed()) return this.page.onFailure();
    } catch {
      // The result is unknown, so polling starts below.
    }
    // The user has left the page and isn't brought back.
    if (this.hasLeft) return;
    if (isWon) return this.page.onBooked();
    this.paidAt.set(paidAt);
    this.poller.start();
  }
  private isWon() {
    return this.orders.getQuotationDetail(this.quotation_id).pipe(map(({ service_bid: [quote] }) => quote?.bid_id.bid_status === 'Won'));
  }

  /** To be called when the user leaves the page. If they have paid, the platform still books the quote. */
  leave(): void {
    this.hasLeft = true;
    this.waiting.cancel();
    this.poller.stop();
  }
}
