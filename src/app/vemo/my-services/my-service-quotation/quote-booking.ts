import { inject } from '@angular/core';
import { catchError, map, of, throwError } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { isAnother, NEWEST } from '@app/core/colleagues';
import { Overlays } from '@app/core/overlays';
import { PagePatience, Patience } from '@app/core/patience';
import { Lasting } from '@app/core/sent-once';
import { isMissing, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Booking, ServiceRequestRecord } from '@app/records/services';
import { OrdersService } from '@app/services/orders.service';
import { UtilService } from '@app/services/util.service';
import { isOwnNext, isSameShipment, shipmentFacts } from '../../service-form/asked-for';
import type { PaymentResult } from '../payment-detail/payment-detail.page';

/**
 * Books a quote with its advance. The platform books it as soon as the money is there, so it is the quote itself that says
 * what became of a payment, not the checkout, nor the phone's report of it.
 */
export class QuoteBooking {
  private readonly orders = inject(OrdersService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  readonly waiting = new PagePatience();
  /**
   * The last quote whose checkout was shown and didn't say how it ended. Its user may have asked for the same goods anew since, from another
   * port or on another day.
   */
  private readonly unsure = new Lasting<{ quote: string; at: number }>('Checkout', 'booking');
  /** Asks until the quote is booked. After a checkout that was closed, the first answer says whether anything was paid. */
  readonly asking = new AskAgain({
    ask: () => this.isWon().pipe(map(isWon => isWon || (this.wasClosed ? false : null))),
    decided: isWon => {
      if (isWon) return this.tellBooked();
      this.paidAt = undefined;
      this.refused();
    },
  });

  isBooking = false;
  failure = '';
  /** Money may have gone out, and the quote isn't booked yet. */
  paidAt?: Date;
  /** The user has closed the checkout themselves. */
  wasClosed = false;
  private isGone = false;

  constructor(
    private readonly quotation_id: string,
    private readonly bid_id: string,
    private readonly booked: () => void,
    /** It came to nothing: the quote may have changed. */
    private readonly refused: () => void,
  ) {}

  async accept(request: ServiceRequestRecord, coupon_id: string | null): Promise<void> {
    if (this.isBooking) return;
    this.isBooking = true;
    this.failure = '';
    try {
      if ((await this.hasPaidOther()) !== false || !(await this.isAnother(request))) return;
      const booking = await this.waiting.answer(this.orders.bookQuotation(this.quotation_id, { bid_id: this.bid_id, coupon_id }));
      if (!booking) return;
      this.unsure.keep({ quote: this.quotation_id, at: Date.now() });
      const result = await this.paymentDetail(booking);
      if (result?.status) this.unsure.drop();
      await this.follow(booking, result, coupon_id);
    } catch (failure) {
      void this.util.presentToast((this.failure = serverMessage(failure)));
      this.refused();
    } finally {
      this.isBooking = false;
    }
  }
  /** Whether another quote was paid without their hearing of it. They do now. Nothing once the user has left. */
  private async hasPaidOther(): Promise<boolean | undefined> {
    const before = this.unsure.read();
    // What became of this one its own page says.
    if (!before || before.quote === this.quotation_id) return false;
    const paid = await this.waiting.answer(
      this.orders.getQuotationDetail(before.quote).pipe(
        map(({ service_bid }) => service_bid?.[0]),
        map(quote => (quote?.bid_id?.bid_status === 'Won' || !!quote?.source_id?.is_payment_pending) && quote),
        catchError((failure: unknown) => (isMissing(failure) ? of(false as const) : throwError(() => failure))),
      ),
    );
    if (!paid) return paid;
    this.unsure.drop();
    // A colleague may have paid it under their own checkout.
    await this.overlays.ask({
      title: translate('other-booking-is-paid'),
      text: translate('other-booking-is-paid-text'),
      facts: shipmentFacts(paid.source_id),
      yes: translate('okay'),
    });
    return true;
  }
  /** Two colleagues may have asked for the same goods, each on their own: they go or are inspected once, and would be paid for twice. */
  private isAnother(request: ServiceRequestRecord): Promise<boolean> {
    const organization_id = storage.record('organization')?._id ?? '';
    const asked = { organization_id, type: request.source_id.navigation, ...NEWEST };
    return isAnother(
      this.overlays,
      this.waiting,
      this.orders.getServiceList(asked).pipe(map(({ data }) => data)),
      other =>
        other._id !== request._id &&
        (other.request_status === 'Booked' || !!other.is_payment_pending) &&
        isSameShipment(other, request) &&
        !isOwnNext(other, request),
      other => ({
        title: translate('is-it-another-shipment'),
        text: translate('is-it-another-shipment-text'),
        facts: shipmentFacts(other),
        yes: translate('accept-and-pay'),
        no: translate('cancel'),
      }),
    );
  }
  private paymentDetail({ payment_order_id, payment_meta }: Booking): Promise<PaymentResult | undefined> {
    const { order_id: orderId, order_token: orderToken } = payment_meta;
    return this.overlays.modal<PaymentResult>('PaymentDetailPage', { paymentOrderId: payment_order_id, orderId, orderToken });
  }
  private async follow(booking: Booking, result: PaymentResult | undefined, coupon_id: string | null): Promise<void> {
    if (result?.status === 'FAILED') {
      void this.util.presentToast((this.failure = translate('Payment Failed!')));
      // Another quote may have been booked meanwhile.
      return this.refused();
    }
    const paidAt = new Date();
    this.wasClosed = result?.status !== 'PAID';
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
      if (!isWon && this.wasClosed) return this.refused();
    } catch {
      // Nobody knows yet.
    }
    // Whoever has gone on isn't called back.
    if (this.isGone) return;
    if (isWon) return this.tellBooked();
    this.paidAt = paidAt;
    this.asking.start();
  }
  /** Its user reads so now, whoever has paid. Of the next shipment they would take it for their own payment. */
  private tellBooked(): void {
    if (this.unsure.read()?.quote === this.quotation_id) this.unsure.drop();
    this.booked();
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
