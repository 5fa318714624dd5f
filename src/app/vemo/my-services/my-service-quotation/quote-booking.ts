import { inject, signal } from '@angular/core';
import { map } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { Overlays } from '@app/core/overlays';
import { Patience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { moneyMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { Booking } from '@app/records/services';
import { OrdersService } from '@app/services/orders.service';
import type { PaymentResult } from '../payment-detail/payment-detail.page';

/**
 * Books a quote with its advance. The platform books it as soon as the money is there, so it is the quote itself that says
 * what became of a payment, not the checkout, nor the phone's report of it.
 */
export class QuoteBooking {
  private readonly orders = inject(OrdersService);
  private readonly overlays = inject(Overlays);
  readonly paying = new Sending({ say: moneyMessage });
  private readonly waiting = this.paying.waiting;
  /** Asks until the quote is booked. After a checkout that was closed, the first answer says whether anything was paid. */
  readonly asking = new AskAgain({
    ask: () => this.isWon().pipe(map(isWon => isWon || (this.wasClosed() ? false : null))),
    decided: isWon => {
      if (isWon) return this.booked();
      this.paidAt.set(undefined);
      this.refused();
    },
  });

  /** Money may have gone out, and the quote isn't booked yet. */
  readonly paidAt = signal<Date | undefined>(undefined);
  /** The user has closed the checkout themselves. */
  readonly wasClosed = signal(false);
  private isGone = false;

  constructor(
    private readonly quotation_id: string,
    private readonly bid_id: string,
    private readonly booked: () => void,
    /** It came to nothing: the quote may have changed. */
    private readonly refused: () => void,
  ) {}

  async accept(coupon_id: string | null): Promise<void> {
    await this.paying.send(async () => {
      const booking = await this.waiting.answer(this.orders.bookQuotation(this.quotation_id, { bid_id: this.bid_id, coupon_id }));
      if (booking) await this.follow(booking, await this.paymentDetail(booking), coupon_id);
    });
    if (this.paying.failure()) this.refused();
  }
  private paymentDetail({ payment_order_id, payment_meta }: Booking): Promise<PaymentResult | undefined> {
    const { order_id: orderId, order_token: orderToken } = payment_meta;
    return this.overlays.modal<PaymentResult>('PaymentDetailPage', { paymentOrderId: payment_order_id, orderId, orderToken });
  }
  private async follow(booking: Booking, result: PaymentResult | undefined, coupon_id: string | null): Promise<void> {
    if (result?.status === 'FAILED') return this.paying.refuse(translate('Payment Failed!'));
    const paidAt = new Date();
    this.wasClosed.set(result?.status !== 'PAID');
    let isWon = false;
    try {
      if (result?.status === 'PAID') {
        const payment = { payment_data: result.payment_data ?? {}, coupon_id };
        // What was paid is told also when its user has gone on.
        await (this.isGone ? new Patience() : this.waiting).answer(this.orders.payBooking(booking.payment_order_id, payment));
      }
      // A checkout that was closed may have taken the money all the same.
      isWon = !!(await this.waiting.answer(this.isWon()));
      // Nor does a bank that still confirms it: the quote says so.
      if (!isWon && this.wasClosed()) return this.refused();
    } catch {
      // Nobody knows yet.
    }
    // Whoever has gone on isn't called back.
    if (this.isGone) return;
    if (isWon) return this.booked();
    this.paidAt.set(paidAt);
    this.asking.start();
  }
  private isWon() {
    return this.orders.getQuotationDetail(this.quotation_id).pipe(map(({ service_bid: [quote] }) => quote.bid_id.bid_status === 'Won'));
  }

  /** The page is left; what was paid is booked without it. */
  leave(): void {
    this.isGone = true;
    this.waiting.leave();
    this.asking.stop();
  }
}
